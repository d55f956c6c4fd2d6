#include "data/user/UserManager.h"
#include "tests/play/Visit.h"

namespace game::play {
namespace {

class ShopVisit : public Visit {
protected:
    void BuyChest() {
        player.TapBeside("Captain's Chest", "obtainButton");
        ASSERT_TRUE(player.WaitToSee("Buy this?", c_patience));
        player.Tap("purchaseButton");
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
    BuyChest();
    TakeAndClose("Coins");
    EXPECT_EQ(Wallet().Money, before.Money + 500);
    EXPECT_EQ(Wallet().PaidDiamond, before.PaidDiamond + 60);
    EXPECT_TRUE(player.WaitToSee("1,500", c_patience));

    player.Drag("More room", Vector2{0, 500});
    player.Wait(1);
    for (int i = 0; i < 3; ++i) {
        player.TapBeside("Warm bread", "obtainButton");
        ASSERT_TRUE(player.WaitToSee("Buy this?", c_patience));
        player.Tap("purchaseButton");
        TakeAndClose("Ship Bread");
    }
    EXPECT_EQ(Wallet().Money, before.Money + 500 - 3 * 300);
    EXPECT_TRUE(player.WaitToSee("Come again", c_patience) || player.Sees("Sold out"));

    player.TapBeside("Calling Lamp", "infoButton");
    ASSERT_TRUE(player.WaitToSee("Buy this?", c_patience));
    player.Tap("purchaseButton");
    TakeAndClose("in your present box");
    EXPECT_EQ(Wallet().FreeDiamond, before.FreeDiamond - 50);

    auto& purse = data::UserManager::GetInstance()->Parameter.value();
    purse.FreeDiamond = purse.PaidDiamond = 0;
    player.TapBeside("Calling Lamp", "infoButton");
    EXPECT_TRUE(player.WaitToSee("Not enough yet: diamonds"));
}

TEST_F(ShopVisit, ARefusedReceiptLeadsBackToTheTitle) {
    EnterMap();
    player.Tap("Shop");
    ASSERT_TRUE(player.WaitToSee("Captain's Chest", c_patience));
    _server.Fail({.path = "/api/shop/purchase", .answer = server::ApiAnswer::Error(10)});
    BuyChest();
    ASSERT_TRUE(player.WaitToSee("(10)", c_patience));
    player.Wait(1);
    player.Tap("OK");
    WaitForTitle();
}

TEST_F(ShopVisit, SellsRoomAndTakesAMomentForIt) {
    EnterMap();
    player.Tap("Shop");
    ASSERT_TRUE(player.WaitToSee("More bunks", c_patience));
    const auto before = Wallet();
    player.TapBeside("More bunks", "obtainButton");
    ASSERT_TRUE(player.WaitToSee("There is room for", c_patience));
    player.Wait(1);
    player.Tap("Buy");
    TakeAndClose("20 more places");
    EXPECT_EQ(Wallet().CharacterExtensionPurchasedCount, 1);
    EXPECT_EQ(Wallet().FreeDiamond, before.FreeDiamond - 30);

    player.Drag("More room", Vector2{0, 500});
    player.Wait(1);
    player.TapBeside("A short break", "infoButton");
    ASSERT_TRUE(player.WaitToSee("Claim this?", c_patience));  // nothing is bought
    player.Tap("Watch");
    TakeAndClose("Thanks for watching");
    EXPECT_EQ(Wallet().FreeDiamond, before.FreeDiamond - 30 + 5);
}

TEST_F(ShopVisit, LeavesTheBackKeyToTheWindowBelow) {
    EnterMap();
    auto& purse = data::UserManager::GetInstance()->Parameter.value();
    purse.FreeStaminaRecoverable = false;
    purse.FreeDiamond = 0;
    purse.PaidDiamond = 0;
    player.Tap("Stamina/Plus");
    player.Wait(1);
    player.Tap("Eat");
    player.Wait(1);
    purse.FreeDiamond = 1000;  // he has bought a chest
    player.Tap("To the shop");
    ASSERT_TRUE(player.WaitToSee("More bunks", c_patience));
    player.Wait(1);
    player.TapBeside("More bunks", "obtainButton");
    ASSERT_TRUE(player.WaitToSee("There is room for", c_patience));
    player.Wait(1);
    player.PressBack();
    player.Wait(1);
    EXPECT_FALSE(player.Sees("There is room for"));
    player.PressBack();
    player.Wait(2);
    EXPECT_FALSE(player.Sees("More bunks"));
    player.PressBack();
    player.Wait(2);
    EXPECT_FALSE(player.CanTap("Eat")) << "the back key closes the window";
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
    player.Wait(1);
    player.Tap("purchaseButton");
    TakeAndClose("Thank you");
    EXPECT_FALSE(player.CanTap("20")) << "the server gave ten medals";

    player.Tap("Other stalls");
    player.Wait(1);
    player.Tap("Coins");
    EXPECT_TRUE(player.WaitToSee("1,000", c_patience));
    player.Tap("UI_Layout_CmnBtnBack/button");
    player.WaitFor("the map", [this] { return player.CanTap("Missions"); });
}

TEST_F(ShopVisit, GivesSomethingEveryDay) {
    SailBeyondTheFirstWaters();
    player.Tap("Wheel");
    ASSERT_TRUE(player.WaitToSee("The compass wheel", c_patience));
    player.Wait(1);
    player.Tap("Spin × 3");
    TakeAndClose("You received");
    player.Wait(2);
    EXPECT_FALSE(player.CanTap("singleSpinButton"));
    player.Tap("exchangeButton");
    ASSERT_TRUE(player.WaitToSee("The medal stall", c_patience));
    player.Wait(1);
    player.Tap("Close");
    player.Wait(2);
    player.PressBack();
    ASSERT_TRUE(player.WaitToSee("The compass wheel", c_patience));
    player.Wait(2);
    player.Tap("Daily");
    ASSERT_TRUE(player.WaitToSee("Gifts of the day", c_patience));
    player.Wait(1);
    const auto before = Wallet();
    player.Tap("Claim all");
    TakeAndClose("You received");
    EXPECT_EQ(Wallet().Money, before.Money + 100);
    EXPECT_FALSE(player.CanTap("Claim all"));

    player.Tap("purchaseGoldBtn");
    ASSERT_TRUE(player.WaitToSee("Daily Pass", c_patience));
    player.Wait(1);
    player.Tap("okButton");
    TakeAndClose("Thank you");
    player.Wait(2);
    player.Tap("Claim all");
    TakeAndClose("You received");
    EXPECT_EQ(Wallet().FreeDiamond, before.FreeDiamond + 20);
    player.Tap("UI_Layout_CmnBtnBack/button");
    player.Wait(1);
    player.Tap("close");
    EXPECT_TRUE(player.WaitToSee("Shells", c_patience));
}

}  // namespace
}  // namespace game::play
