#include "remote/account/AccountManager.h"
#include "tests/play/Program.h"

namespace game::play {
namespace {

class Start : public Program {
protected:
    void TapTitle() {
        WaitForTitle();
        player.Tap("Tap");
    }
};

TEST_F(Start, ANewPlayerReadsAndGivesHisName) {
    TapTitle();
    ASSERT_TRUE(player.WaitToSee("While you begin, the game loads", c_patience));
    player.Wait(1);
    player.Tap("OK");
    ASSERT_TRUE(player.WaitToSee("Nobody finished the chart", c_patience));
    player.Wait(1);
    player.TakePicture("build/pictures/book.png");
    player.Tap("Next");
    ASSERT_TRUE(player.WaitToSee("Go aboard", c_patience));
    player.Tap("Go aboard");
    ASSERT_TRUE(player.WaitToSee("And what shall the sea call you?", c_patience));
    player.Wait(1);
    player.Type("Name", "  Tomas");
    player.Wait(0.1f);
    player.TakePicture("build/pictures/name.png");
    player.Tap("That's me!");
    player.WaitFor("the end of the form", [this] { return !player.Sees("That's me!"); });
    EXPECT_EQ(remote::AccountManager::GetInstance()->UserAccount().UserName, "Tomas");
}

}  // namespace
}  // namespace game::play
