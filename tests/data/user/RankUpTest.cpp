#include <gtest/gtest.h>

#include "data/user/RankUpSelector.h"
#include "data/user/RankUpUtility.h"

using namespace game::data;

TEST(RankUpUtility, CountsWhatCanBeMadeOfLowerRanks) {
    struct Case {
        const char* copies;  // of one kind, by rank; * can't be spent
        int rank;
        bool canBaseBeSpent;
        bool canRankUp;
    };
    for (const Case& c : {
             Case{"1", 1, true, false},
             Case{"11", 1, true, true},
             Case{"1*1", 1, false, true},
             Case{"1*1", 1, true, false},
             Case{"111112", 2, true, true},
             Case{"1112", 2, true, false},
             Case{"1112*", 2, false, false},
             Case{"11112*", 2, false, true},
             Case{"55", 5, true, false},
             Case{"7777", 7, true, false},
         }) {
        RankUpUtility utility;
        for (const char* at = c.copies; *at; ++at) {
            if (*at != '*') utility.Add("wolf", *at - '0', at[1] != '*');
        }
        EXPECT_EQ(utility.CanRankUp("wolf", c.rank, c.canBaseBeSpent), c.canRankUp)
            << c.copies << " to rise from " << c.rank;
        EXPECT_FALSE(utility.CanRankUp("bear", c.rank, true));
    }
}

TEST(RankUpUtility, HighRanksAlsoTakeCopiesOfOtherKinds) {
    RankUpUtility utility;
    for (const char* kind : {"wolf", "wolf", "bear"}) utility.Add(kind, 5, true);
    EXPECT_FALSE(utility.CanRankUpAny());
    utility.Add("lion", 5, true);
    EXPECT_TRUE(utility.CanRankUp("wolf", 5, true));
    EXPECT_TRUE(utility.CanRankUp("wolf", 5, false));
    EXPECT_FALSE(utility.CanRankUp("bear", 5, true));
    EXPECT_TRUE(utility.CanRankUpAny());
    EXPECT_FALSE(utility.CanRankUpAnyUnder5());
}

namespace {
std::vector<RankUpItem> Copies(int count, const char* kind = "wolf", int rank = 1) {
    return std::vector(static_cast<size_t>(count), RankUpItem{.ItemId = kind, .Rank = rank});
}
using Materials = std::vector<size_t>;
}  // namespace

TEST(RankUpSelector, TheBestCopyRisesAsHighAsItCan) {
    auto items = Copies(6);
    items[2].Level = 30;
    items[4].Stats = 9;
    auto plan = RankUpSelector::GetAllRankUpCombinations(items);
    ASSERT_EQ(plan.size(), 1u);
    EXPECT_EQ(plan[0].BaseItem, 2u);
    EXPECT_EQ(plan[0].MaterialItems, (Materials{0, 1, 3, 5, 4}));

    EXPECT_EQ(RankUpSelector::GetAllRankUpCombinations(Copies(4)).size(), 2u);

    items = Copies(4);
    items[0].Rank = items[1].Rank = 2;
    plan = RankUpSelector::GetAllRankUpCombinations(items);
    ASSERT_EQ(plan.size(), 1u);
    EXPECT_EQ(plan[0].BaseItem, 0u);
    EXPECT_EQ(plan[0].MaterialItems, (Materials{1, 2, 3}));
}

TEST(RankUpSelector, SpendsNothingThatIsDearOrOfAnotherKind) {
    auto items = Copies(2);
    items[0].CannotUseMaterial = items[0].IsFavorite = true;
    for (const auto& other : Copies(1, "bear")) items.push_back(other);
    for (const auto& top : Copies(4, "lion", 5)) items.push_back(top);
    std::vector<float> progress;
    const auto plan =
        RankUpSelector::GetAllRankUpCombinations(items, [&](float value) { progress.push_back(value); });
    ASSERT_EQ(plan.size(), 1u);
    EXPECT_EQ(plan[0].BaseItem, 0u);
    EXPECT_EQ(plan[0].MaterialItems, Materials{1});
    EXPECT_EQ(progress.front(), 0);
    EXPECT_EQ(progress.back(), 1);

    progress.clear();
    EXPECT_TRUE(RankUpSelector::GetAllRankUpCombinations({}, [&](float value) {
                    progress.push_back(value);
                }).empty());
    EXPECT_EQ(progress, std::vector<float>{1});
}
