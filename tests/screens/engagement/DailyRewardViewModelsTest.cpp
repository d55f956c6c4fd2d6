/*
 * Checks how the daily reward screen's view model is built from a pass, its levels and the
 * player's record. The fixture fills the master tables with three days of two rewards each, and
 * Days() flattens the resulting model into one string, so a single comparison covers order,
 * amounts and states. Further tests look at the purchase button around the end of the pass and at
 * the rewards a purchase would bring.
 */
#include "screens/engagement/DailyRewardViewModels.h"

#include "tests/screens/engagement/PassStage.h"
#include "usecases/engagement/EngagementDailyRewardUseCase.h"

namespace game::screens {
namespace {

using namespace data;
using enum EnumFundPassRewardType;

class DailyRewards : public PassStage {
protected:
    DailyRewards() {
        Master<FundPassMasterData>().SetAll({_pass});
        // Listed out of order on purpose of the check: the expected texts run 3, 2, 1, which can't
        // come from the order of this table.
        Master<FundPassLevelMasterData>().SetAll({{.Id = "d2", .GroupId = "week", .Point = 2},
                                                  {.Id = "d1", .GroupId = "week", .Point = 1},
                                                  {.Id = "d3", .GroupId = "week", .Point = 3}});
        std::vector<FundPassLevelReward> rewards;
        for (const std::string day : {"1", "2", "3"}) {
            // Yields two rewards a day, "free1" and "more1" up to "free3" and "more3", each a
            // single item. The ids are what the records below name as received.
            for (const auto track : {Free, ExtraPrice}) {
                rewards.push_back({.RewardType = track,
                                   .RewardItemType = EnumItemType::Coin,
                                   .Id = (track == Free ? "free" : "more") + day,
                                   .FundPassLevelId = "d" + day,
                                   .RewardItemId = "rope",
                                   .RewardItemNum = 1});
            }
        }
        // Has no item and belongs to day 1. The expected texts list only free1 and more1 there, so
        // a reward without an item has to be left out.
        rewards.push_back({.RewardType = Free, .Id = "nothing", .FundPassLevelId = "d1"});
        Master<FundPassLevelRewardMasterData>().SetAll(rewards);
        // Applies to this pass because Group_id equals the pass's overwrite group. It raises free2
        // from 1 to 9 and marks it as recommended, which is why day 2 reads "2!: free2x9" below.
        Master<FundPassLevelRewardOverwriteMasterData>().SetAll({{.RewardItemType = EnumItemType::Coin,
                                                                  .Id = "o",
                                                                  .Group_id = "other",
                                                                  .FundPassLevelRewardId = "free2",
                                                                  .RewardItemId = "rope",
                                                                  .RewardItemNum = 9,
                                                                  .IsRecommendReward = true}});
        Bind<usecases::EngagementDailyRewardUseCase, EngagementDailyRewardViewModelCreator>();
    }
    // Each day with its rewards: "-" for what waits for its day, "$" for what must be bought, "+" for what
    // was taken.
    std::string Days(const UserFundPass& record) {
        std::string days;
        for (const auto& day : Creator()->CreateViewModel(_pass, record).Rewards) {
            days += std::to_string(day.Point) + (day.IsRecommendDay ? "!" : "") + ":";
            for (const auto& reward : day.Rewards) {
                days += " " + reward.Id + "x" + std::to_string(reward.RewardItemNum);
                if (reward.IsNotEnoughPoint) days += "-";
                if (reward.IsNotPurchased) days += "$";
                if (reward.IsGet) days += "+";
            }
            days += " | ";
        }
        return days;
    }
    Ref<EngagementDailyRewardViewModelCreator> Creator() {
        return Get<EngagementDailyRewardViewModelCreator>();
    }

    // Initialised before the constructor body runs, which is what allows the body to put it into
    // the master table.
    FundPass _pass{.PassType = EnumFundPassType::DailyReward,
                   .Id = "daily",
                   .FundPassLevelGroupId = "week",
                   .FundPassLevelRewardOverwriteGroupId = "other",
                   .StartAt = DateTime(2025, 6, 1),
                   .EndAt = DateTime(2025, 7, 1),
                   .ExtraPriceShopProductId = "pass"};
};

TEST_F(DailyRewards, ShowWhatCanBeTakenTheLastDayFirst) {
    // With 2 points day 3 still waits, so both of its rewards carry "-". Every paid reward has "$"
    // as nothing was bought, and only free1 is marked as taken.
    EXPECT_EQ(Days({.FundPassId = "daily", .Point = 2, .FreeReceiveRewardIds = {"free1"}}),
              "3: free3x1- more3x1-$ | 2!: free2x9 more2x1$ | 1: free1x1+ more1x1$ | ");
    EXPECT_EQ(Days({.FundPassId = "daily",
                    .Point = 3,
                    .IsExtraPricePurchased = true,
                    .ExtraPriceReceiveRewardIds = {"more1"}}),
              "3: free3x1 more3x1 | 2!: free2x9 more2x1 | 1: free1x1 more1x1+ | ");
}

TEST_F(DailyRewards, CanBeBoughtUntilTheyAreOver) {
    const auto now = DateTime(2025, 6, 15, 12, 0, 0);
    // The record is a copy, so setting its end leaves the caller's untouched. Negative minutes
    // mean that the pass ended before now.
    const auto isOffered = [&](UserFundPass record, int minutesLeft) {
        record.PassEndAt = now + TimeSpan::FromMinutes(minutesLeft);
        return !Creator()->CreateViewModel(_pass, record).IsExtraButtonDisabled;
    };
    EXPECT_TRUE(isOffered({}, 60));
    // Five minutes past the end the button still works, eleven minutes past it doesn't, so the
    // limit lies somewhere between the two.
    EXPECT_TRUE(isOffered({}, -5));
    EXPECT_FALSE(isOffered({}, -11));
    EXPECT_FALSE(isOffered({.IsExtraPricePurchased = true}, 60));
}

TEST_F(DailyRewards, APurchaseBringsThoseOfThePastDaysAtOnce) {
    const auto screen = Creator()->CreateViewModel(_pass, {.FundPassId = "daily", .Point = 2});
    // Two points reach days 1 and 2, so more1 and more2 are counted, while more3 still waits for
    // its day.
    EXPECT_EQ(Creator()->CreateCmnIconListViewModels(screen, ExtraPrice).size(), 2u);
}

}  // namespace
}  // namespace game::screens
