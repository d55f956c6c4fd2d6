#include "data/user/UserManager.h"
#include "framework/core/ScopeEnd.h"
#include "framework/localization/Localization.h"
#include "platform/locale/Locales.h"
#include "tests/play/Visit.h"

namespace game::play {
namespace {

class Miles : public Visit {
protected:
    static constexpr float c_soon = 30;
    static constexpr int c_noRoom = 3501, c_tooLate = 3402, c_otherDate = 1000;

    void Refuse(const char* path, int errorCode) {  // once
        _server.Fail({.path = path, .answer = server::ApiAnswer::Error(errorCode)});
    }
    void CloseObtained() {
        for (int i = 0; i < 10 && player.Sees("You received"); ++i) {
            player.PressBack();
            player.Wait(1);
        }
    }
    void SeeHome() {
        player.WaitFor(
            "the map", [this] { return player.CanTap("Digging"); }, c_soon);
    }
    static int64_t Coins() { return data::UserManager::GetInstance()->Parameter->Money; }
};

TEST_F(Miles, BringRewardsAndMoreOfThemToWhoBuysATrack) {
    PrepareVisit({"ExplorerPowerStart", "ExplorerPowerEnd"});
    _server.OpenTheWorld();               // the first island would bring lessons
    Clear({"MD_001_002", "MD_001_003"});  // 11 of them
    SetSail();
    WaitForMap();
    const auto before = Coins();
    player.TakePicture("build/pictures/miles_home.png");
    player.Tap("Digging");
    ASSERT_TRUE(player.WaitToSee("survey miles begin", c_soon));
    player.Wait(2);
    player.TakePicture("build/pictures/miles_beginning.png");
    player.Tap("OK");
    player.Wait(2);
    player.TakePicture("build/pictures/miles.png");
    Refuse("/api/shop/fund-pass-receive", c_noRoom);
    player.Tap("Claim all");
    ASSERT_TRUE(player.WaitToSee("No room left", c_soon));
    player.Tap("Cancel");
    player.Tap("Claim all");
    ASSERT_TRUE(player.WaitToSee("You received", c_soon));
    player.Wait(1);
    player.TakePicture("build/pictures/miles_obtained.png");
    EXPECT_EQ(Coins(), before + 200);
    CloseObtained();
    EXPECT_FALSE(player.CanTap("Claim all"));

    player.Tap("purchaseSilverBtn");
    ASSERT_TRUE(player.WaitToSee("what stands under Silver", c_soon));
    player.Wait(1);
    player.TakePicture("build/pictures/miles_purchase.png");
    player.Tap("okButton");
    ASSERT_TRUE(player.WaitToSee("The rewards of Silver are open to you", c_soon));
    player.Wait(1);
    player.TakePicture("build/pictures/miles_bought.png");
    player.Tap("OK");
    player.Wait(0.8f);
    player.TakePicture("build/pictures/miles_unlock.png");
    player.WaitFor(
        "the silver rewards", [this] { return player.CanTap("Claim all"); }, c_soon);
    EXPECT_FALSE(player.CanTap("purchaseSilverBtn"));
    player.TakePicture("build/pictures/miles_silver.png");
    player.PressBack();
    SeeHome();

    player.Tap("Digging");
    player.WaitFor(
        "the miles", [this] { return player.CanTap("Claim all"); }, c_soon);
    player.Wait(2);
    EXPECT_FALSE(player.Sees("survey miles begin")) << "once a month";
}

TEST_F(Miles, AskForAnAgeWhereTheLawWantsOneAndLetNobodyInWithoutIt) {
    EnterMap();
    const ScopeEnd english([] { Locales::Select("en"); });
    Locales::Select("ja");
    test::Await(Localization::ReinitializeLocalization({}));
    player.Tap("Digging");
    ASSERT_TRUE(player.WaitToSee("over20Button", c_soon));
    player.Wait(1);
    player.TakePicture("build/pictures/miles_age.png");
    player.Tap("もどる");
    SeeHome();
    player.Wait(1);
    player.TakePicture("build/pictures/miles_left.png");
}

TEST_F(Miles, TheFirstWeekHasMissionsOfItsOwn) {
    EnterMap();
    const auto before = Coins();
    player.Tap("Week 1");
    ASSERT_TRUE(player.WaitToSee("Come aboard", c_soon));
    player.Wait(2);
    player.TakePicture("build/pictures/seven_days.png");
    Refuse("/api/mission/seven-days-mission-receive", c_tooLate);
    player.TapBeside("Come aboard", "Claim");
    ASSERT_TRUE(player.WaitToSee("It is too late to claim this reward", c_soon));
    player.Wait(1);
    player.PressBack();
    player.Wait(1);
    player.TapBeside("Come aboard", "Claim");
    ASSERT_TRUE(player.WaitToSee("You received", c_soon));
    EXPECT_EQ(Coins(), before + 500);
    CloseObtained();
    player.WaitFor(
        "the list", [this] { return !player.CanTap("Claim all"); }, c_soon);
    player.Wait(1);
    player.TakePicture("build/pictures/seven_days_taken.png");
    player.PressBack();
    SeeHome();

    Refuse("/api/mission/seven-days-mission-list", c_otherDate);
    player.ExpectError("ChangeDateErrorException");
    player.Tap("Week 1");
    player.Wait(3);
    player.PressBack();
    SeeHome();
}

}  // namespace
}  // namespace game::play
