#include "usecases/engagement/SearchBonusUseCase.h"

#include "remote/economy/ShopRemoteLogic.h"
#include "tests/usecases/UseCaseStage.h"

namespace game::usecases {
namespace {

using namespace data;

struct Cashier final : Object, Implements<IMarketplaceObtainExecutor> {
    Task<MarketplaceObtainResult> Obtain(MarketplaceObtainOption, CancellationToken) override {
        MarketplaceObtainResult result;
        result.UserFundPasses = bought;
        co_return result;
    }
    Task<MarketplaceObtainResult> ObtainIAAProduct(MarketplaceObtainOption, CancellationToken) override {
        co_return {};
    }
    std::vector<UserFundPass> bought;
};

class ExplorerPass : public UseCaseStage {
protected:
    ExplorerPass() {
        Master<FundPassMasterData>().SetAll({{.PassType = EnumFundPassType::RankUp,
                                              .Id = "pass",
                                              .FundPassLevelGroupId = "steps",
                                              .StartAt = DateTime(2025, 6, 1),
                                              .EndAt = DateTime(2025, 7, 1)}});
        Master<FundPassLevelMasterData>().SetAll(
            {{.Id = "s1", .GroupId = "steps", .Level = 1, .Point = 0},
             {.Id = "s2", .GroupId = "steps", .Level = 2, .Point = 50},
             {.Id = "s3", .GroupId = "steps", .Level = 3, .Point = 100},
             {.Id = "s4", .GroupId = "steps", .Level = 4, .Point = 150}});
        _container->BindWithInterfaces<Cashier>().Cached();
        Bind<remote::ShopRemoteLogic, ExplorerGetEffectModelCreator, GrantReceiver, FundPassRewards,
             SearchBonusUseCase>();
        Get<UserFundPasses>()->Set({{.UserId = "me", .FundPassId = "pass", .Point = 120}});
    }
    UserFundPass Own() { return *Get<SearchBonusUseCase>()->FindExplorerTrainingFundPass(); }
    void Collect() {
        test::Await(Get<SearchBonusUseCase>()->RankUpPassReceivePostRequest(
            "pass", {"a", "b"}, {{EnumItemType::Character, "wolf", 3, 1}, {EnumItemType::Coin, "rope", 0, 5}},
            {}));
    }
};

TEST_F(ExplorerPass, KeepsWhatWasTaken) {
    _server->answers["/api/shop/fund-rank-up-pass-receive"] =
        R"({"UserFundPass":{"UserId":"me","FundPassId":"pass","Point":120,"IsNormalPricePurchased":true,
            "FreeReceiveRewardIds":["a","b"]},"UserParameter":{"Money":90}})";
    Collect();
    EXPECT_EQ(Own().FreeReceiveRewardIds, (std::vector<std::string>{"a", "b"}));
    EXPECT_EQ(UserManager::GetInstance()->Parameter->Money, 90);
    EXPECT_NE(Get<Analytics>()->told.find("power:gold3,101 "), std::string::npos) << Get<Analytics>()->told;
}

TEST_F(ExplorerPass, ChangesNothingWhenTheServerRefuses) {
    _server->failures["/api/shop/fund-rank-up-pass-receive"] =
        std::make_exception_ptr(InvalidOperationException("no room"));
    const auto before = Everything();
    EXPECT_THROW(Collect(), InvalidOperationException);
    EXPECT_EQ(Everything(), before);
}

TEST_F(ExplorerPass, IsBoughtOnlyWhileItIsOnSale) {
    const auto buy = [this] {
        return test::Await(Get<SearchBonusUseCase>()->Obtain("pass", "gold", {})).has_value();
    };
    auto& products = Get<Surroundings>()->products;
    EXPECT_FALSE(buy());
    products.emplace_back().MarketplaceItem.MarketplaceItemId = "gold";
    products[0].CanObtain = true;
    products[0].IsLimitOver = true;
    EXPECT_FALSE(buy());
    EXPECT_EQ(Get<Analytics>()->told, "");
    products[0].IsLimitOver = false;
    EXPECT_THROW(buy(), InvalidOperationException) << "paid for nothing";
    Get<Cashier>()->bought = {{.UserId = "me", .FundPassId = "pass", .IsNormalPricePurchased = true}};
    EXPECT_TRUE(buy());
    EXPECT_NE(Get<Analytics>()->told.find("order:rank_gold bonus "), std::string::npos);
}

}  // namespace
}  // namespace game::usecases
