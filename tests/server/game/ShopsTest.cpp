#include "data/requests/UserRequests.h"
#include "platform/text/ShiftedClock.h"
#include "tests/server/game/ServerStage.h"

namespace server {
namespace {

class ShopServer : public PlayerServerTest {
protected:
    Value Buy(const std::string& product) {
        return Post(_api, "/api/shop/purchase-with-resource", R"({"OprProductId":")" + product + "\"}");
    }
    void Prepare(const std::string& product) {
        Post(_api, "/api/shop/prepare-purchase", R"({"OprProductId":")" + product + "\"}");
    }
    Value Pay(const std::string& storeProduct, const char* transaction) {
        const auto receipt =
            WriteJson(Value(PropertyMap{{"TransactionId", transaction}, {"ProductId", storeProduct}}));
        return Post(_api, "/api/shop/purchase",
                    WriteJson(Value(
                        PropertyMap{{"Receipt", receipt}, {"ProductId", storeProduct}, {"Price", "160"}})));
    }
    void Pass(int days) {  // all that the server knows of the time
        Change([=](Player& player) {
            auto& end = player.FundPasses[0].PassEndAt;
            end = *end - TimeSpan::FromDays(days);
        });
    }
    Value Take(const char* reward) {
        return Post(
            _api, "/api/shop/fund-pass-receive",
            std::string(R"({"FundPassId":"pass_daily","FundPassLevelRewardIds":[")") + reward + "\"]}");
    }
};

TEST_F(ShopServer, SellsToWhoCanPayUntilTheLimit) {
    Change([](Player& player) { player.Wallet.Money = 1000; });
    for (int i = 0; i < 3; ++i) Buy("shop_bread");
    EXPECT_EQ(Remembered().Wallet.Money, 100);
    Change([](Player& player) { player.Wallet.Money = 1000; });
    EXPECT_ANY_THROW(Buy("shop_bread")) << "three a day";
    Change([](Player& player) { player.Purchases[0].Since = DateTime(); });
    Buy("shop_bread");

    Change([](Player& player) { player.Wallet.FreeDiamond = 19; });
    EXPECT_ANY_THROW(Buy("shop_coins"));
    EXPECT_ANY_THROW(Buy("shop_chest")) << "costs real money";
    EXPECT_ANY_THROW(Buy("shop_nowhere"));
    EXPECT_EQ(Remembered().Wallet.FreeDiamond, 19);
}

TEST_F(ShopServer, GrantsEachReceiptOnce) {
    const std::string chest = "com.pellmoor.captainschest";
    EXPECT_ANY_THROW(Pay("com.pellmoor.nothing", "1"));
    Prepare("shop_chest");
    Prepare("shop_shards10");  // before the first one was granted
    Pay(chest, "1");
    EXPECT_EQ(Remembered().Wallet.PaidDiamond, 60);
    EXPECT_ANY_THROW(Pay(chest, "1"));
    EXPECT_ANY_THROW(Prepare("shop_chest")) << "one a month";
    EXPECT_EQ(Remembered().Wallet.PaidDiamond, 60);

    Change([](Player& player) { player.Allowances.clear(); });
    Pay("com.pellmoor.shards10", "2");
    EXPECT_EQ(Remembered().Wallet.PaidDiamond, 70) << "what was paid is given without a permission as well";
}

TEST_F(ShopServer, TheYoungPaySoMuchInAMonth) {
    for (const char* age : {"1", "3"})  // the second one comes a year too early
        Post(_api, "/api/user/change-age-limit-type", std::string(R"({"AgeLimitType": )") + age + "}");
    Change([](Player& player) {
        player.Store.PaidPrice = 4800;
        player.LastPayment = DateTime::UtcNow();
    });
    Prepare("shop_shards10");
    Pay("com.pellmoor.shards10", "1");
    EXPECT_EQ(Remembered().Store.PaidPrice, 4960);
    EXPECT_ANY_THROW(Prepare("shop_shards10")) << "it costs more than is left of 5000";
    Change([](Player& player) { player.LastPayment = player.LastPayment - TimeSpan::FromDays(31); });
    Prepare("shop_shards10");
}

TEST_F(ShopServer, TellsHowManyDiamondsOfEachPurchaseAreLeft) {
    const auto buy = [this](const char* transaction) {
        Change([](Player& player) { player.Purchases.clear(); });
        Prepare("shop_chest");
        Pay("com.pellmoor.captainschest", transaction);
    };
    buy("1");
    buy("2");
    Change([](Player& player) { player.Wallet.PaidDiamond -= 70; });
    const auto answer = Get<game::data::UserStoreProductHistoriesGetDefaultResponse>(
        _api, "/api/user/store-product-histories");
    ASSERT_EQ(answer.UserStoreProductHistories.size(), 2u);
    EXPECT_EQ(answer.UserStoreProductHistories[0].Remain, 50);
    EXPECT_EQ(answer.UserStoreProductHistories[1].Remain, 0);
    EXPECT_EQ(answer.UserStoreProductHistories[1].Amount, 60);
}

TEST_F(ShopServer, APassGivesADayForEachDay) {
    const auto money = Remembered().Wallet.Money;
    Take("daily_1_1");
    EXPECT_GT(Remembered().Wallet.Money, money);
    EXPECT_ANY_THROW(Take("daily_1_1"));
    EXPECT_ANY_THROW(Take("daily_2_1")) << "tomorrow";
    EXPECT_ANY_THROW(Take("daily_1_2")) << "not bought";
    Prepare("shop_daily");
    Pay("com.pellmoor.dailypass", "1");
    Take("daily_1_2");
    EXPECT_ANY_THROW(Prepare("shop_daily")) << "he has it already";

    Pass(1);
    Take("daily_2_1");
    Pass(6);
    Prepare("shop_daily");
    Take("daily_1_1");
    EXPECT_ANY_THROW(Take("daily_1_2")) << "the new week's pass isn't bought yet";
}

TEST_F(ShopServer, TheCaptainsPassGivesSomethingOnEachDayThatWasPaidFor) {
    const auto countPresents = [this] {
        Post(_api, "/api/present/list", "{}");
        return Remembered().Presents.size();
    };
    const auto wait = [this](int days) {
        Change([=](Player& player) {
            auto& bought = player.Purchases[0];
            bought.Since = bought.Since - TimeSpan::FromDays(days);
            bought.LastGifts = bought.LastGifts - TimeSpan::FromDays(days);
        });
    };
    const auto buy = [this](const char* transaction) {
        Prepare("shop_pass");
        Pay("com.pellmoor.captainspass", transaction);
    };
    buy("1");
    const auto before = countPresents();
    wait(2);
    EXPECT_EQ(countPresents(), before + 2);
    EXPECT_EQ(countPresents(), before + 2) << "once a day";
    EXPECT_ANY_THROW(buy("2")) << "it has just begun";
    wait(28);
    EXPECT_EQ(countPresents(), before + 30);
    EXPECT_ANY_THROW(buy("3")) << "the shop says that it still runs on its last day";
    wait(1);
    EXPECT_EQ(countPresents(), before + 30);
    buy("4");
    EXPECT_ANY_THROW(buy("5"));
    const auto again = countPresents();
    wait(100);
    EXPECT_EQ(countPresents(), again + 30);
}

TEST_F(ShopServer, WhatWasPaidForWaitsForWhoHasBeenAwayForLong) {
    Prepare("shop_chest");
    Pay("com.pellmoor.captainschest", "1");
    platform::ShiftClock(TimeSpan::FromDays(40));
    Login();
    const auto presents = Post(_api, "/api/present/list", "{}")["userPresents"];
    platform::ShiftClock({});
    EXPECT_TRUE(std::ranges::any_of(*presents.As<Value::List>(), [](const Value& present) {
        return present["presentId"].ToText() == "Item_09_ticket" && present["presentNum"].ToInteger() == 2;
    })) << "the chest's lamps";
}

TEST_F(ShopServer, NobodyPaysTwiceForWhatLastsForEver) {
    Prepare("shop_quiet_sea");
    Pay("com.pellmoor.quietsea", "1");
    EXPECT_ANY_THROW(Prepare("shop_quiet_sea"));
}

TEST_F(ShopServer, TheExplorerGrowsWithEverybodyHeMeets) {
    const auto take = [this](const char* reward) {
        return Post(
            _api, "/api/shop/fund-rank-up-pass-receive",
            std::string(R"({"FundPassId":"pass_power","FundPassLevelRewardIds":[")") + reward + "\"]}");
    };
    EXPECT_ANY_THROW(take("power_1_1"));
    EXPECT_GE(Survey(_api, "MD_001_001")["explorerPowerFundPass"]["point"].ToInteger(), 6);
    take("power_1_1");
    EXPECT_ANY_THROW(take("power_1_1")) << "once";
    EXPECT_ANY_THROW(take("power_1_2")) << "not bought";
    EXPECT_ANY_THROW(take("miles_1_0")) << "of another pass";
    EXPECT_EQ(Remembered().Wallet.LastReceiveExplorerPowerFundPassLevel, 1);
    Change([](Player& player) { player.Surveys = 1000; });
    const auto medals = take("power_4_1");
    EXPECT_EQ(medals["userItems"].As<Value::List>()->size(), 1u) << "his at once, not sent as a present";
    EXPECT_EQ(medals["addPresentNum"].ToText(), "0");
    Prepare("shop_power_gold");
    Pay("com.pellmoor.powergold", "1");
    take("power_1_2");
}

}  // namespace
}  // namespace server
