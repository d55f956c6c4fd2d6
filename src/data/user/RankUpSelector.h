#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "framework/Platform.h"

// Plans all rank-ups that the player can do at once.
namespace game::data {

// The materials that a plan takes, or that there are, by rank.
using MaterialCounts = std::array<int, 6>;

// Raising a base of rank r takes r materials of rank r. One that is missing is made of r copies of the rank
// below.
struct DefaultRankCalculator {
    static constexpr int MaxRank = 5;  // no plan goes beyond

    // The highest rank that the base reaches; adds what it takes.
    static int CalculateMaxAchievableRank(int baseRank, MaterialCounts materials,
                                          MaterialCounts& consumption);
    // Takes so many copies of a rank. False when there are too few; both counts are of no use then.
    static bool ConsumeMaterialsForRank(MaterialCounts& materials, int targetRank, int requiredCount,
                                        MaterialCounts& consumption);
};

// An owned copy, as the planner sees it.
struct RankUpItem {
    std::string ItemId;
    int Rank = 0;
    int Level = 0;
    int64_t Stats = 0;  // the sum of all status values
    bool IsExperienced = false;
    int64_t AcquiredTicks = 0;
    bool CannotUseMaterial = false;
    bool IsInFormation = false;
    bool IsFavorite = false;
    bool IsColorVariant = false;
};

// Indexes of the items: what is raised, and what is spent on it.
struct RankUpCombination {
    size_t BaseItem = 0;
    std::vector<size_t> MaterialItems;
};

struct RankUpSelector {
    // The most valuable copy of a kind is its base, and the weakest ones are spent. No copy is used twice.
    // May run on any thread; the progress goes from 0 to 1.
    static std::vector<RankUpCombination> GetAllRankUpCombinations(
        const std::vector<RankUpItem>& allItems, const std::function<void(float)>& progressObserver = {});
};

}  // namespace game::data
