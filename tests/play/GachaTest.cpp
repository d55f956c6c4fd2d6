#include "data/user/OwnedCopies.h"
#include "platform/window/Input.h"
#include "tests/play/Visit.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UILayoutCmnFooter.h"

namespace game::play {
namespace {

class ShellVisit : public Visit {
protected:
    static size_t CrewSize() { return data::UserCharacters().GetAll().size(); }
};

TEST_F(ShellVisit, WhoComesOutOfAShellJoinsTheCrew) {
    EnterMap({"Gacha"});
    const auto before = CrewSize();
    player.Tap("Gacha");
    ASSERT_TRUE(player.WaitToSee("Kite Festival", 30));
    player.Wait(2);
    player.TakePicture("build/pictures/shells.png");
    player.Tap("leftDrawButton");
    ASSERT_TRUE(player.WaitToSee("Open 1 for free?"));
    player.Wait(1);
    player.TakePicture("build/pictures/shells_confirm.png");
    player.Tap("Agree");
    ASSERT_TRUE(player.WaitToSee("Touch the ship!", 30));
    player.Wait(2);
    player.TakePicture("build/pictures/shells_ship.png");
    player.Tap("tapArea");
    player.Wait(2.1f);
    player.TakePicture("build/pictures/shells_door.png");
    player.Wait(3);
    player.TakePicture("build/pictures/shells_who.png");
    player.Tap("tapArea");
    ASSERT_TRUE(player.WaitToSee("Welcome!"));
    player.Wait(3);
    player.TakePicture("build/pictures/shells_result.png");
    EXPECT_EQ(CrewSize(), before + 1);
    player.Tap("backButton");
    ASSERT_TRUE(player.WaitToSee("Kite Festival", 30));
}

// The map's own lessons lead there; here the tab is opened for the player.
TEST_F(ShellVisit, AHandLeadsThroughTheFirstDraw) {
    const auto consts = _content / "master/master_consts.json";
    const std::string place = R"("TUTORIAL_OPEN_GACHA_MAIN_DUNGEON_ID", "Value": "MD_001_00)";
    Write(consts, Replace(File::ReadAllText(consts), place + "2", place + "1"));
    EnterMap();
    const auto before = CrewSize();
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    dynamic_cast<ui::UILayoutCmnFooter&>(*footer).OnSelected(static_cast<int>(ui::GlobalUICategory::Gacha));
    const auto listen = [&](const char* firstWords) {
        ASSERT_TRUE(player.WaitToSee(firstWords, 30));
        for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
            Input::TouchDown(0, {540, 400});
            player.Wait(0.1f);
            Input::TouchUp(0, {540, 400});
            player.Wait(1);
        }
    };
    listen("When the tide goes out");
    player.TakePicture("build/pictures/shells_lesson.png");
    player.Tap("Open 1");
    ASSERT_TRUE(player.WaitToSee("Open 1 for free?"));
    player.Tap("Open");
    ASSERT_TRUE(player.WaitToSee("Touch the ship!", 30));
    player.Tap("skipButton");
    listen("Welcome aboard!");
    player.Tap("backButton");
    ASSERT_TRUE(player.WaitToSee("1-1", 30));
    EXPECT_EQ(CrewSize(), before + 1);
    player.Wait(2);
    player.Tap("Gacha");
    EXPECT_TRUE(player.WaitToSee("Kite Festival", 30)) << "the tab is open from now on";
}

}  // namespace
}  // namespace game::play
