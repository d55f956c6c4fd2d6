#include "platform/window/Input.h"
#include "tests/play/Visit.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::play {
namespace {

// The lessons between the islands, each of which opens something.
class Lessons : public Visit {
protected:
    void TapAt(Vector2 point) {
        Input::TouchDown(0, point);
        player.Wait(0.1f);
        Input::TouchUp(0, point);
        player.Wait(0.1f);
    }
    void ListenToTheCaptain() {
        ASSERT_TRUE(player.WaitToSee("Bell Captain", c_patience));
        for (int i = 0; i < 20 && player.Sees("Bell Captain"); ++i) {
            TapAt({540, 400});
            player.Wait(1);
        }
    }
    void Discover() {
        ASSERT_TRUE(player.WaitToSee("Discovered!", c_patience));
        player.Wait(3);
        TapAt({540, 960});
        player.WaitFor("the end of the discovery", [this] { return !player.Sees("Discovered!"); });
    }
    void SeeWhatOpens(const char* name, const std::string& picture) {
        ASSERT_TRUE(player.WaitToSee("Open from now on!", 30));
        player.Wait(1);
        player.TakePicture("build/pictures/lesson_opens_" + picture);
        EXPECT_TRUE(player.Sees(name));
        player.Tap("tapArea");
        ASSERT_TRUE(player.WaitToSee("UI_Parts_TapSet_Tutorial_Reverse(Clone)"));
        player.Wait(1);
        player.TakePicture("build/pictures/lesson_tab_" + picture);
        player.Tap("Tap");
    }
};

TEST_F(Lessons, TheSecondIslandOpensTheShells) {
    PrepareVisit();
    Clear({"MD_001_001", "MD_001_002"});
    SetSail();
    Discover();
    ListenToTheCaptain();
    SeeWhatOpens("Shells", "shells.png");
    ListenToTheCaptain();
    player.Wait(1);
    player.TakePicture("build/pictures/lesson_shells.png");
}

}  // namespace
}  // namespace game::play
