#include "screens/power/SearchBonusViewModels.h"

#include <cmath>

#include "tests/usecases/UseCaseStage.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"

namespace game::screens {
namespace {

using namespace data;
using enum EnumFundPassRewardType;

class ExplorerLevels : public usecases::UseCaseStage {
protected:
    ExplorerLevels() {
        Master<FundPassMasterData>().SetAll({{.PassType = EnumFundPassType::RankUp,
                                              .Id = "pass",
                                              .FundPassLevelGroupId = "steps",
                                              .FundPassLevelRewardOverwriteGroupId = "feast",
                                              .NormalPriceShopProductId = "gold"}});
        SetLevels({10, 20, 40, 80, 100});
        Master<BuffMasterData>().SetAll(
            {{.BuffId = "strong", .EffectType = "Status_Attack", .EffectValues = {1200.4}},
             {.BuffId = "fast", .EffectType = "Status_Speed", .EffectValues = {3}}});
        SetRewards({});
        Bind<MstFundPassLevelRewardOverwrites, MstBuffs, usecases::ItemIconNameGetter,
             usecases::DetailEntryModelCreator, SearchBonusViewModelCreator>();
        _container->BindWithInterfaces<usecases::ItemNumGetter>().Cached();
        _container->Bind<usecases::ICharacterHabitGetter>().Instance(nullptr);
        _container->Bind<usecases::IOrnamentHabitGetter>().Instance(nullptr);
    }
    void SetLevels(const std::vector<int>& points) {
        std::vector<FundPassLevel> levels;
        for (const int point : points) {
            const int level = static_cast<int>(levels.size()) + 1;
            levels.push_back(
                {.Id = "s" + std::to_string(level), .GroupId = "steps", .Level = level, .Point = point});
        }
        Master<FundPassLevelMasterData>().SetAll(levels);
    }
    // On each level something for all and something for the pass, on the first one more.
    void SetRewards(std::vector<FundPassLevelReward> rewards) {
        for (const std::string level : {"1", "2", "3", "4", "5"}) {
            for (const auto track : {NormalPrice, Free}) {
                rewards.push_back(
                    {.RewardType = track,
                     .RewardItemType = track == Free ? EnumItemType::Coin : EnumItemType::FreeDiamond,
                     .Id = (track == Free ? "free" : "gold") + level,
                     .FundPassLevelId = "s" + level,
                     .RewardItemId = "rope",
                     .RewardItemNum = 300});
            }
        }
        Master<FundPassLevelRewardMasterData>().SetAll(rewards);
    }
    UISearchBonusViewModel Screen(const UserFundPass& own) {
        return Get<SearchBonusViewModelCreator>()->CreateUISearchViewModel(own).value();
    }
    // From the highest level down: its stars, "*" where they are reached, "<" where the player is, and how
    // far the gauge has run in percent.
    std::string Rows(int points) {
        std::string rows;
        const auto screen = Screen({.FundPassId = "pass", .Point = points});
        for (const auto& row : screen.GroupViewModel) {
            rows +=
                std::to_string(row.Star) + (row.IsReached ? "*" : "") + (row.HasSearchRankIcon ? "<" : "");
            rows += ":" + std::to_string(std::lround(row.Progress * 100)) + " ";
        }
        return rows;
    }
    // What lies on the first level.
    std::string Places(const UserFundPass& own) {
        std::string places;
        const auto screen = Screen(own);
        for (const auto& slot : screen.GroupViewModel.back().CompositeRewardIconViewModels) {
            if (const auto& item = slot.RewardIconViewModel)
                places += item->Id + "x" + std::to_string(item->RewardItemNum);
            if (const auto& buff = slot.BuffIconViewModel)
                places += buff->Id + ":" + buff->BuffIconPath + buff->BuffValue;
            places += (slot.IsReceived ? "+" : "") + std::string(slot.CanReceive(false) ? "!" : "") + " ";
        }
        return places;
    }
};

TEST_F(ExplorerLevels, LieAboveEachOtherWithThePlayerInBetween) {
    EXPECT_EQ(Rows(0), "100<:0 80:0 40:0 20:0 10:0 ");
    EXPECT_EQ(Rows(20), "100:0 80:0 40:0 20*<:0 10*:100 ");
    EXPECT_EQ(Rows(50), "100:0 80:0 40*<:25 20*:100 10*:100 ");
    EXPECT_EQ(Rows(400), "100*<:100 80*:100 40*:100 20*:100 10*:100 ");
}

TEST_F(ExplorerLevels, OpenWhereThePlayerIs) {
    const auto focus = [this](int points) {
        return Screen({.FundPassId = "pass", .Point = points}).FocusRowIndex;
    };
    SetLevels({1, 2, 3, 4, 5, 6, 7, 8});
    EXPECT_EQ(focus(0), 2);
    EXPECT_EQ(focus(8), 2);
    EXPECT_EQ(focus(4), 4);
    EXPECT_EQ(focus(1), 5);
    SetLevels({1, 2});
    EXPECT_EQ(focus(1), 0);
    SetLevels({});
    EXPECT_EQ(focus(1), 0);
}

TEST_F(ExplorerLevels, HaveAnItemForAllOneForThePassAndABuff) {
    const UserFundPass own{.FundPassId = "pass", .Point = 10, .FreeReceiveRewardIds = {"free1"}};
    EXPECT_EQ(Places(own), "free1x300+ gold1x300  ");
    SetRewards({{.RewardType = Free2, .Id = "buff", .FundPassLevelId = "s1", .RewardBuffId = "strong"}});
    EXPECT_EQ(Places(own), "free1x300+ gold1x300 buff:UI_Icon_ATK+1,200! ");
    SetRewards({{.RewardType = Free2, .Id = "buff", .FundPassLevelId = "s1", .RewardBuffId = "fast"}});
    EXPECT_EQ(Places(own), "free1x300+ gold1x300  ") << "no value that the screen knows";
    SetRewards({{.RewardType = Free2,
                 .RewardItemType = EnumItemType::Coin,
                 .Id = "more",
                 .FundPassLevelId = "s1",
                 .RewardItemId = "rope"}});
    EXPECT_EQ(Places(own), "free1x300+ gold1x300  ") << "an item where only buffs lie";
    Master<FundPassLevelRewardOverwriteMasterData>().SetAll(
        {{.Id = "o", .Group_id = "feast", .FundPassLevelRewardId = "gold1", .RewardItemNum = 7}});
    EXPECT_EQ(Places(own), "free1x300+ gold1x7  ") << "today there is something else";
}

TEST_F(ExplorerLevels, GiveThePassOnlyToWhoHasBoughtIt) {
    const auto creator = Get<SearchBonusViewModelCreator>();
    UserFundPass own{.FundPassId = "pass", .Point = 10};
    EXPECT_TRUE(creator->CanReceive(own));
    own.FreeReceiveRewardIds = {"free1"};
    EXPECT_FALSE(creator->CanReceive(own));
    own.IsNormalPricePurchased = true;
    EXPECT_TRUE(creator->CanReceive(own));
    own.NormalPriceReceiveRewardIds = {"gold1"};
    EXPECT_FALSE(creator->CanReceive(own));
    own.Point = 19;
    EXPECT_FALSE(creator->CanReceive(own));
    own.Point = 20;
    EXPECT_TRUE(creator->CanReceive(own));
    EXPECT_FALSE(creator->CanReceive({.FundPassId = "last year's", .Point = 10}));
}

}  // namespace
}  // namespace game::screens
