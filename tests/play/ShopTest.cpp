#include "data/user/UserManager.h"
#include "net/api/NetworkManager.h"
#include "remote/home/TutorialRemoteLogic.h"
#include "tests/play/Program.h"

namespace game::play {
namespace {

// A player who knows the game, on a new machine.
class ShopVisit : public Program {
protected:
    void EnterMap() {
        WaitForTitle();
        const auto token = GlobalTask::GetCancellationToken();
        test::Await(net::NetworkManager::GetInstance()->SigninPost(token));
        test::Await(Resolve<remote::TutorialRemoteLogic>()->TutorialSetProgressPost(
            "MAIN03_END_TUTORIAL_VERSION_2", token));
        player.Tap("Tap");
        ASSERT_TRUE(player.WaitToSee("The game has to load", c_patience));
        player.Tap("OK");
        ASSERT_TRUE(player.WaitToSee("Shells", c_patience));
        player.Wait(3);
    }

    // The window tells of the thing, or of a present.
    void TakeAndClose(const char* told) {
        ASSERT_TRUE(player.WaitToSee(told, c_patience)) << told;
        player.Tap("OK");
        player.Wait(1);
    }

    static const data::UserParameter& Wallet() { return data::UserManager::GetInstance()->Parameter.value(); }
};

TEST_F(ShopVisit, SellsForCoinsDiamondsAndMoney) {
    EnterMap();
    const auto before = Wallet();
    player.Tap("Shop");
    ASSERT_TRUE(player.WaitToSee("Captain's Chest", c_patience));
    player.TapBeside("Captain's Chest", "obtainButton");
    TakeAndClose("Coin");
    TakeAndClose("Sent to your presents");
    EXPECT_EQ(Wallet().Money, before.Money + 500);
    EXPECT_EQ(Wallet().PaidDiamond, before.PaidDiamond + 60);
    EXPECT_TRUE(player.WaitToSee("1,500", c_patience));

    player.Drag("More room", Vector2{0, 500});
    player.Wait(1);
    for (int i = 0; i < 3; ++i) {
        player.TapBeside("Warm bread", "obtainButton");
        TakeAndClose("Ship Bread");
    }
    EXPECT_EQ(Wallet().Money, before.Money + 500 - 3 * 300);
    EXPECT_TRUE(player.WaitToSee("Come again", c_patience) || player.Sees("Sold out"));

    player.TapBeside("Calling Lamp", "infoButton");
    ASSERT_TRUE(player.WaitToSee("Buy this?", c_patience));
    player.Tap("purchaseButton");
    TakeAndClose("Sent to your presents");
    EXPECT_EQ(Wallet().FreeDiamond, before.FreeDiamond - 50);
}

TEST_F(ShopVisit, TradesMedals) {
    EnterMap();
    player.Tap("Menu");
    player.Wait(1);
    player.Tap("Trade");
    ASSERT_TRUE(player.WaitToSee("The medal stall", c_patience));
    player.Tap("Close");
    player.Wait(1);
    player.TapBeside("Ship Bread", "obtainButton");
    TakeAndClose("Thank you");
    EXPECT_FALSE(player.CanTap("20")) << "the server gave ten medals";

    player.Tap("Other stalls");
    player.Wait(1);
    player.Tap("Coins");
    EXPECT_TRUE(player.WaitToSee("1,000", c_patience));
    player.Tap("UI_Layout_CmnBtnBack/button");
    EXPECT_TRUE(player.WaitToSee("Missions", c_patience));
}

}  // namespace
}  // namespace game::play
