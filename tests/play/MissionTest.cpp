#include "data/user/UserManager.h"
#include "tests/play/Visit.h"

namespace game::play {
namespace {

class Rewards : public Visit {
protected:
    static int64_t Coins() { return data::UserManager::GetInstance()->Parameter->Money; }
    // The window with what was obtained.
    void SeeIt(const char* picture) {
        player.WaitFor("what was obtained", [this] { return !player.CanTap("Take all"); });
        player.Wait(2);
        player.TakePicture(picture);
        player.PressBack();
        player.Wait(1);
    }
    void GoHome() {
        player.PressBack();
        player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
    }
};

TEST_F(Rewards, AMissionBringsItsRewardAndLeadsToWhereItIsDone) {
    EnterMap({"Gacha"});
    const auto before = Coins();
    player.Tap("Missions");
    ASSERT_TRUE(player.WaitToSee("Come aboard"));
    player.Wait(2);
    player.TakePicture("build/pictures/missions.png");
    player.TapBeside("Come aboard", "Take");
    SeeIt("build/pictures/missions_obtained.png");
    EXPECT_EQ(Coins(), before + 500);
    EXPECT_FALSE(player.CanTap("Take all"));
    player.Tap("Limited");
    ASSERT_TRUE(player.WaitToSee("Come aboard on ten days"));
    player.Wait(1);
    player.TakePicture("build/pictures/missions_limited.png");
    GoHome();

    player.Tap("Missions");
    ASSERT_TRUE(player.WaitToSee("Open a shell"));
    player.TapBeside("Open a shell", "Go");
    ASSERT_TRUE(player.WaitToSee("Kite Festival", 30));
}

TEST_F(Rewards, TheFirstVisitOfADayFillsThePresentBox) {
    PrepareVisit();
    SetSail();
    ASSERT_TRUE(player.WaitToSee("Thank you!", c_patience));
    player.Wait(2);
    player.TakePicture("build/pictures/login_bonus.png");
    player.Tap("Thank you!");
    ASSERT_TRUE(player.WaitToSee("Sent to your presents"));
    player.Wait(1);
    player.TakePicture("build/pictures/login_bonus_sent.png");
    player.PressBack();
    WaitForMap();

    const auto before = Coins();
    player.Tap("Menu");
    player.Tap("Presents");
    ASSERT_TRUE(player.WaitToSee("For coming back"));
    player.Wait(1);
    player.TakePicture("build/pictures/presents.png");
    player.TapBeside("For coming back", "Take");
    SeeIt("build/pictures/presents_obtained.png");
    EXPECT_EQ(Coins(), before + 1000);
    ASSERT_TRUE(player.WaitToSee("No presents wait for you."));
    player.TakePicture("build/pictures/presents_empty.png");
    GoHome();
}

}  // namespace
}  // namespace game::play
