#include "data/requests/UserRequests.h"
#include "data/user/UserManager.h"
#include "net/api/Endpoints.h"
#include "platform/record/Json.h"
#include "server/game/Player.h"
#include "tests/play/Visit.h"

namespace game::play {
namespace {

// A player who has met others: enough for the first levels of the explorer's power.
class PowerVisit : public Visit {
protected:
    void EnterMapWithStars(bool isFirstVisit) {
        PrepareVisit({"ExplorerPowerStart", "LevelUp"});
        const auto id = test::Await(net::UserApi().UserLoginPost({})).ResultData.User->UserId;
        auto memory = ReadJson<server::Player>(_server.Memory(id));
        memory.BookCharacters.push_back({.CharacterId = "CH_LampWhale", .CaptureMaxRank = 7});
        if (isFirstVisit)
            std::erase(memory.Tutorial.ConfirmedFreeTutorials, data::EnumTutorialFree::ExplorerPowerEnd);
        _server.Remember(id, WriteJson(memory));
        SetSail();
    }
    void Close(const char* window, const char* button) {
        ASSERT_TRUE(player.WaitToSee(window, 30)) << window;
        player.Wait(1);
        player.Tap(button);
        player.Wait(1);
    }
    void TakeEverything() {
        Close("All of your companions gain this", "Close");
        Close("You received", "OK");
    }
    static const data::UserParameter& Wallet() { return data::UserManager::GetInstance()->Parameter.value(); }
};

TEST_F(PowerVisit, BringsRewardsAndMoreOfThemWithThePass) {
    EnterMapWithStars(false);
    WaitForMap();
    player.Tap("Explorer");
    Close("adds to your explorer's power", "Close");
    player.Wait(2);
    player.TakePicture("build/pictures/power.png");
    const auto before = Wallet();
    _server.Fail({.path = "/api/shop/fund-rank-up-pass-receive", .delay = std::chrono::seconds(1)});
    player.Tap("Claim all");
    for (int i = 0; i < 8; ++i) {  // nobody leaves before he has seen what he gets
        player.Wait(0.2f);
        player.PressBackAtOnce();
    }
    TakeEverything();
    EXPECT_EQ(Wallet().Money, before.Money + 250);
    player.Wait(1);
    player.TakePicture("build/pictures/power_collected.png");
    EXPECT_FALSE(player.CanTap("Claim all"));

    player.Tap("purchaseButton");
    ASSERT_TRUE(player.WaitToSee("Gold pass", 30));
    player.Wait(1);
    player.TakePicture("build/pictures/power_pass.png");
    player.Tap("okButton");
    Close("The pass is yours", "OK");
    player.Wait(3);
    player.TakePicture("build/pictures/power_bought.png");
    player.Tap("Claim all");
    player.Tap("skipTapButton");
    Close("You received", "OK");
    EXPECT_EQ(Wallet().FreeDiamond, before.FreeDiamond + 70);

    player.Wait(1);
    player.Tap("Gains");
    player.Wait(1);
    player.TakePicture("build/pictures/power_gains.png");
    Close("All of your companions gain this", "Close");
    player.Tap("Book");
    EXPECT_TRUE(player.WaitToSee("Under way", 30));
}

TEST_F(PowerVisit, LeadsToTheTrainingWhenThereIsNoRoom) {
    constexpr int c_full = 3501;
    _server.Handle("POST", "/api/shop/fund-rank-up-pass-receive",
                   [](const auto&) { return server::ApiAnswer::Error(c_full); });
    EnterMapWithStars(false);
    WaitForMap();
    player.Tap("Explorer");
    Close("adds to your explorer's power", "Close");
    for (const char* answer : {"cancelButton", "trainingButton"}) {
        player.Tap("Claim all");
        ASSERT_TRUE(player.WaitToSee(answer, 30));
        player.Wait(1);
        player.Tap(answer);
        player.Wait(1);
    }
    ASSERT_TRUE(player.WaitToSee("Levels", 60));
    player.Wait(2);
    player.Tap("Explorer");
    EXPECT_TRUE(player.WaitToSee("Claim all", 60));
}

TEST_F(PowerVisit, GoesWithTheGameThatEndsOverAWindow) {
    EnterMapWithStars(false);
    WaitForMap();
    player.Tap("Explorer");
    Close("adds to your explorer's power", "Close");
    player.Tap("Claim all");
    ASSERT_TRUE(player.WaitToSee("All of your companions gain this", 30));
    player.Wait(1);
    Restart();  // a page that comes back is warned of
}

TEST_F(PowerVisit, BeginsWithALesson) {
    EnterMapWithStars(true);
    ASSERT_TRUE(player.WaitToSee("Open from now on!", c_patience));
    player.Wait(1);
    player.Tap("tapArea");
    ASSERT_TRUE(player.WaitToSee("UI_Parts_TapSet_Tutorial_Reverse(Clone)"));
    player.Wait(1);
    player.Tap("UI_Parts_TapSet_Tutorial_Reverse(Clone)/Tap");
    ASSERT_TRUE(player.WaitToSee("UI_Parts_TapSet_Tutorial(Clone)", 30));
    player.Wait(1);
    player.TakePicture("build/pictures/power_lesson.png");
    player.Tap("Claim all");
    TakeEverything();
    Close("adds to your explorer's power", "Close");
    ASSERT_TRUE(player.WaitToSee("UI_Parts_TapSet_Tutorial_Reverse(Clone)", 30));
    player.Wait(1);
    player.TakePicture("build/pictures/power_home.png");
    player.Tap("UI_Parts_TapSet_Tutorial_Reverse(Clone)/Tap");
    WaitForMap();
    EXPECT_TRUE(player.CanTap("Missions"));
    EXPECT_TRUE(player.CanTap("Explorer"));
}

}  // namespace
}  // namespace game::play
