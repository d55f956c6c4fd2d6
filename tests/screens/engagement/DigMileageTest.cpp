/*
 * Checks the mileage screen's model: which mark each reward gets, what a purchase adds, how the
 * gauge between two levels fills, where the list opens and when a month is announced. The fixture
 * supplies three levels at 10, 20 and 30 points and turns the model into a short string per level.
 * The plain tests at the end call static functions directly and need neither the container nor any
 * master data.
 */
#include "screens/engagement/DigMileage.h"

#include "tests/screens/engagement/PassStage.h"
#include "usecases/engagement/DigMileageUseCase.h"

namespace game::screens {
namespace {

using namespace data;
using Creator = DigMileageViewModelCreator;

class MilesOfMonth : public PassStage {
protected:
    MilesOfMonth() {
        Master<FundPassMasterData>().SetAll({_pass});
        std::vector<FundPassLevel> levels;
        std::vector<FundPassLevelReward> rewards;
        for (int level = 1; level <= 3; ++level) {
            const auto number = std::to_string(level);
            levels.push_back({.Id = number, .GroupId = "month", .Level = level, .Point = 10 * level});
            for (const auto track : {EnumFundPassRewardType::Free, EnumFundPassRewardType::ExtraPrice}) {
                // The id is the first letter of the track's name plus the level, so the free
                // reward of level 1 is "F1", the id used in the records below. The amount equals
                // the level.
                rewards.push_back({.RewardType = track,
                                   .RewardItemType = EnumItemType::Coin,
                                   .Id = std::string(EnumText(track).substr(0, 1)) + number,
                                   .FundPassLevelId = number,
                                   .RewardItemId = "rope",
                                   .RewardItemNum = level});
            }
        }
        rewards.pop_back();  // the last level has no gold
        Master<FundPassLevelMasterData>().SetAll(levels);
        Master<FundPassLevelRewardMasterData>().SetAll(rewards);
        Bind<Creator>();
    }
    // Create receives only the pass, so the record has to be stored first. Its pass id is filled
    // in here, which lets tests leave it out.
    UIDigMileageViewModel Show(UserFundPass record) {
        record.FundPassId = _pass.Id;
        Get<UserFundPasses>()->Set({std::move(record)});
        return Get<Creator>()->Create(_pass);
    }
    // Each level with its tracks: "." without a reward, "-" before its level, "$" to be bought, "+" taken,
    // "!" to be taken.
    std::string Levels(UserFundPass record) {
        std::string levels;
        for (const auto& level : Show(std::move(record)).Rewards) {
            levels += std::to_string(level.Point) + ":";
            for (const auto& reward : level.Rewards) {
                // The order of these checks decides the mark. An unbought reward of a level not
                // yet reached shows "$" rather than "-", because the purchase is asked about
                // before the points.
                levels += reward.IsEmpty()          ? "."
                          : reward.IsGet            ? "+"
                          : reward.IsNotPurchased   ? "$"
                          : reward.IsNotEnoughPoint ? "-"
                                                    : "!";
            }
            levels += " ";
        }
        return levels;
    }

    FundPass _pass{.PassType = EnumFundPassType::Season,
                   .Id = "miles",
                   .FundPassLevelGroupId = "month",
                   .StartAt = DateTime(2025, 6, 1),
                   .EndAt = DateTime(2025, 7, 1)};
};

TEST_F(MilesOfMonth, TheHighestLevelComesFirstAndEveryTrackKeepsItsPlace) {
    // Each level has four places, with the free reward in the first and the bought one in the
    // third. Places without a reward keep their ".", so the columns stay aligned, and level 30
    // shows only its free reward.
    EXPECT_EQ(Levels({}), "30:-... 20:-.$. 10:-.$. ");
    EXPECT_EQ(Levels({.Point = 25, .FreeReceiveRewardIds = {"F1"}}), "30:-... 20:!.$. 10:+.$. ");
    // "F1" is listed as received on the second free track only, so the first track's reward at
    // level 10 still reads "!". Received ids count for their own track.
    EXPECT_EQ(Levels({.Point = 30, .IsExtraPricePurchased = true, .Free2ReceiveRewardIds = {"F1"}}),
              "30:!... 20:!.!. 10:!.!. ");
}

TEST_F(MilesOfMonth, APurchaseBringsTheTracksRewardsOfTheReachedLevels) {
    const auto miles = Show({.Point = 30});
    // The points passed here set the limit, not the 30 in the record: 9 falls short of the first
    // level and gives nothing, while 10 reaches it exactly and gives one.
    const auto icons = [&](int points) {
        return Get<Creator>()
            ->CreateCmnIconListViewModels(miles, EnumFundPassRewardType::ExtraPrice, points)
            .size();
    };
    EXPECT_EQ(icons(9), 0u);
    EXPECT_EQ(icons(10), 1u);
    EXPECT_EQ(icons(30), 2u) << "the last level has none";
}

TEST(DigMileage, TheShipSailsFromLevelToLevel) {
    // The gauge's second value is the filled share: 15 between 10 and 20 gives (15 - 10) / (20 -
    // 10) = 0.5. The third flag holds from the level's points on, the fourth only until the next
    // level's are reached. A next level equal to the current one must give 1 although the distance
    // is zero, and a missing one gives 0.
    struct {
        int points, level;
        std::optional<int> next;
        GaugeInfo gauge;
    } const cases[] = {
        {9, 10, 20, {true, 0, false, false, false}},   {10, 10, 20, {true, 0, true, true, true}},
        {15, 10, 20, {true, 0.5f, true, true, false}}, {20, 10, 20, {true, 1, true, false, false}},
        {25, 10, 10, {true, 1, true, false, false}},   {29, 30, {}, {false, 0, false, false, true}},
        {30, 30, {}, {false, 0, true, true, true}}};
    for (const auto& [points, level, next, gauge] : cases)
        EXPECT_EQ(Creator::CreateGaugeInfo(points, level, next), gauge) << points << " at " << level;
}

TEST(DigMileage, OpensWhereTheNextLevelIsSeenBelowTwoOthers) {
    std::vector<UIDigMileageCellViewModel> levels;
    // Index 0 holds 100 points and index 9 holds 10, highest first as on the screen.
    for (int level = 10; level >= 1; --level) levels.push_back({.Point = 10 * level});
    EXPECT_EQ(Creator::GetFocusLevelIndex(levels, 0), 7);
    // With 45 points the next level is 50 at index 5, and two places above it is 3. With 0 points
    // it is 10 at index 9, giving 7. At 100 no level is left, so the list opens at the top.
    EXPECT_EQ(Creator::GetFocusLevelIndex(levels, 45), 3);
    EXPECT_EQ(Creator::GetFocusLevelIndex(levels, 100), 0);
}

TEST(DigMileage, AnnouncesEachMonthOnce) {
    // Builds the last day of the month at 14:59:59, so the first case is a date late in July that
    // must not yet count as August.
    const auto isNew = [](int year, int month, usecases::DigMileageBeginningDate announced) {
        return DigMileagePresenter::IsOverTargetBeginningOfTheMonth(
            {year, month, DateTime::DaysInMonth(year, month), 14, 59, 59, {}}, announced);
    };
    EXPECT_FALSE(isNew(2024, 7, {2024, 8}));
    EXPECT_TRUE(isNew(2024, 8, {2024, 8}));
    // The turn of the year shows that the year must be compared before the month: by month alone,
    // 12 would already lie past 1.
    EXPECT_FALSE(isNew(2024, 12, {2025, 1}));
    EXPECT_TRUE(isNew(2025, 1, {2025, 1}));
}

}  // namespace
}  // namespace game::screens
