#include "data/user/OwnedCopies.h"
#include "data/user/UserDungeons.h"
#include "platform/event/EventSystem.h"
#include "platform/physics/Collider.h"
#include "platform/window/Input.h"
#include "remote/economy/GachaRemoteLogic.h"
#include "scenes/worldmap/WorldMap.h"
#include "tests/play/Visit.h"
#include "tests/support/Sight.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UILayoutCmnFooter.h"

namespace game::play {
namespace {

class ShellVisit : public Visit {
protected:
    static size_t CrewSize() { return data::UserCharacters().GetAll().size(); }
    // Who stands on the board can be touched, too.
    bool LiesOverSomebody(const char* button) const {
        const auto hits = EventSystem::HitsAt(test::Screenful().Look(*player.Find(button)).middle);
        return std::ranges::any_of(
            hits, [](const TouchHit& hit) { return hit.object->GetComponent<Collider>() != nullptr; });
    }
};

TEST_F(ShellVisit, WhoComesOutOfAShellJoinsTheCrew) {
    EnterMap({"Gacha"});
    const auto before = CrewSize();
    player.Tap("Gacha");
    ASSERT_TRUE(player.WaitToSee("Kite Festival", 30));
    player.Wait(1);
    player.TakePicture("build/pictures/shells_featured.png");
    player.Wait(3);
    player.TakePicture("build/pictures/shells.png");
    EXPECT_FALSE(LiesOverSomebody("leftButton") || LiesOverSomebody("rightButton"));
    player.TapAt({540, 1180});
    ASSERT_TRUE(player.WaitToSee("At the highest level"));
    player.Wait(2);
    player.PressBack();
    player.Wait(2);
    player.Tap("gachaDetailButton");
    EXPECT_TRUE(player.WaitToSee("Somebody waits in every shell"));
    player.Tap("Chances");
    EXPECT_TRUE(player.WaitToSee("Kite Dancer: "));
    player.PressBack();
    player.Wait(2);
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
    ASSERT_TRUE(player.WaitToSee("Tap to go on"));
    player.TakePicture("build/pictures/shells_who.png");
    player.Tap("tapArea");
    ASSERT_TRUE(player.WaitToSee("Welcome!"));
    player.Wait(3);
    player.TakePicture("build/pictures/shells_result.png");
    EXPECT_EQ(CrewSize(), before + 1);
    player.Tap("backButton");
    ASSERT_TRUE(player.WaitToSee("Kite Festival", 30));
    player.Tap("Home");
    player.WaitFor(
        "the map", [this] { return player.CanTap("Atlas"); }, 30);
}

TEST_F(ShellVisit, WhoWaitsForASilentServerSeesItAndCanLeave) {
    constexpr auto c_silence = std::chrono::seconds(5);
    constexpr const char* sign = "UI_Layout_Loading";
    EnterMap({"Gacha"});
    _server.Fail({.path = "/api/gacha/list", .delay = c_silence});
    player.Tap("Gacha");
    ASSERT_TRUE(player.WaitToSee(sign));
    EXPECT_TRUE(player.Sees("The shells are on their way."));
    EXPECT_FALSE(player.Sees("About")) << "of nothing";
    player.Wait(2);
    player.PressBack();
    player.WaitFor("the map", [this] { return player.CanTap("Atlas"); });
    player.Wait(3);
    EXPECT_FALSE(player.Sees(sign)) << "nobody waits any more";

    player.Tap("Gacha");
    ASSERT_TRUE(player.WaitToSee("Kite Festival", 30));
    player.Wait(5);
    _server.Fail({.path = "/api/gacha/rate-info", .delay = c_silence});
    player.Tap("gachaDetailButton");
    player.Tap("Chances");
    EXPECT_TRUE(player.WaitToSee(sign)) << "of a page that does nothing for it";
    player.WaitFor(
        "the odds", [this] { return player.Sees("Kite Dancer: ") && !player.Sees(sign); }, 1000);
}

TEST_F(ShellVisit, ThePlayerChoosesWhomAShellBrings) {
    EnterMap({"Gacha"});
    player.Tap("Gacha");
    ASSERT_TRUE(player.WaitToSee("Kite Festival", 30));
    player.Wait(5);
    player.Tap("rightButton");
    ASSERT_TRUE(player.WaitToSee("Whom do you wish for?"));
    player.Wait(2);
    player.TakePicture("build/pictures/shells_wish.png");
    player.Tap("gachaSelectPickupButton");
    ASSERT_TRUE(player.WaitToSee("Drag them onto the stands!"));
    player.Wait(2);

    const auto drag = [this](Vector2 from, Vector2 to) {
        player.DragAt(from, to);
        player.Wait(2.5f);
    };
    // The camera goes higher while somebody is dragged.
    const Vector2 piper(530, 700), witch(340, 700), fox(150, 440), list(540, 500);
    const Vector2 atTheFront(540, 1130), inTheMiddle(540, 1250), toTheFront(540, 970), toTheMiddle(540, 1110);
    drag(piper, toTheFront);
    drag(atTheFront, toTheMiddle);
    drag(witch, toTheMiddle);
    player.TapAt(inTheMiddle);
    EXPECT_TRUE(player.WaitToSee("Pearl Witch")) << "she has taken the piper's place";
    player.TakePicture("build/pictures/shells_choice.png");
    player.TapAt({60, 1700});
    player.Wait(1);
    drag(inTheMiddle, list);
    drag(fox, toTheFront);
    player.Tap("backBtn");
    player.Wait(3);
    player.TakePicture("build/pictures/shells_wished.png");

    const auto gachas = test::Await(Resolve<remote::GachaRemoteLogic>()->RequestGachaListGet()->Get({}));
    const auto wish = std::ranges::find(gachas.Gachas, "Wish", &remote::GachaModel::GachaId);
    ASSERT_NE(wish, gachas.Gachas.end());
    const auto& featured = wish->DioramaModel.GachaVignetteItems;
    ASSERT_EQ(featured.size(), 1);
    EXPECT_EQ(featured.front().VignetteItemId, "CH_CinderFox");

    player.Tap("gachaSelectPickupButton");
    ASSERT_TRUE(player.WaitToSee("Drag them onto the stands!"));
    player.Tap("Home");
    player.WaitFor(
        "the map", [this] { return player.CanTap("Atlas"); }, 30);
    EXPECT_FALSE(player.Sees("Drag them onto the stands!"));
}

// The map's own lessons lead there; here the tab is opened for the player.
TEST_F(ShellVisit, AHandLeadsThroughTheFirstDraw) {
    EnterMap({"FreeFormationEnd", "AddTeamMenuOrnament", "TeamMenu"});
    const auto map = GameSceneManager::GetInstance()->RootScene()->GetSubScene<scenes::WorldMap>();
    const auto dungeons = map->GetContainer()->Resolve<data::UserDungeons>();
    auto cleared = *dungeons->GetUserMainDungeon("MD_001_001");
    cleared.MainDungeonId = "MD_001_003";
    cleared.ClearCount = 1;
    dungeons->UpdateUserDungeon(cleared);
    const auto before = CrewSize();
    const auto footer = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    dynamic_cast<ui::UILayoutCmnFooter&>(*footer).OnSelected(static_cast<int>(ui::GlobalUICategory::Gacha));
    const auto listen = [&](const char* firstWords) {
        ASSERT_TRUE(player.WaitToSee(firstWords, 30));
        for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
            player.TapAt({540, 400});
            player.Wait(1);
        }
    };
    listen("When the tide goes out");
    player.TakePicture("build/pictures/shells_lesson.png");
    player.Tap("Open 1");
    ASSERT_TRUE(player.WaitToSee("Open 1 for free?"));
    player.Tap("Agree(Clone)");
    ASSERT_TRUE(player.WaitToSee("Touch the ship!", 30));
    player.Tap("skipButton");
    listen("Welcome aboard!");
    player.Tap("backButton(Clone)");
    player.WaitFor(
        "the map", [this] { return player.CanTap("Gacha"); }, 30);
    EXPECT_EQ(CrewSize(), before + 1);
    player.Wait(2);
    player.Tap("Gacha");
    EXPECT_TRUE(player.WaitToSee("Kite Festival", 30)) << "the tab is open from now on";
}

}  // namespace
}  // namespace game::play
