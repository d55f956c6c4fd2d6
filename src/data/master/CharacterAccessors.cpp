/*
 * Answers typed questions about characters, ornaments, levels and ranks by searching master
 * tables. Most searches go through the rows by their fields, and the level and rank limits fall
 * back to 1 when no row matches.
 */
#include "data/master/CharacterAccessors.h"

#include "data/master/RowSearch.h"
#include "data/rows/AllRows.h"

namespace game::data {

Found<Character> MstCharacters::GetFilteredByCharacterIds(
    const std::vector<std::string>& characterIds) const {
    Found<Character> rows;
    // Each id is looked up on its own, in the order given.
    for (const auto& id : characterIds) rows.push_back(Get(id));
    return rows;
}

Found<Ornament> MstOrnaments::GetFilteredByOrnamentIds(const std::vector<std::string>& ornamentIds) const {
    Found<Ornament> rows;
    for (const auto& id : ornamentIds) rows.push_back(Get(id));
    return rows;
}

int MstOrnaments::GetRarity(const std::string& ornamentId) const { return Get(ornamentId)->Rarity; }

int MstMaxLevels::GetMaxRank(EnumVignetteItemType type, int rarity) const {
    const auto* row =
        HighestRank(GetAll(), [&](const auto& each) { return each.Type == type && each.Rarity == rarity; });
    return row ? row->Rank : 1;
}

int MstMaxLevels::GetMaxLevel(EnumVignetteItemType type, int rarity) const {
    const auto* row =
        HighestRank(GetAll(), [&](const auto& each) { return each.Type == type && each.Rarity == rarity; });
    return row ? row->Level : 1;
}

int MstMaxLevels::GetMaxLevelWithRank(EnumVignetteItemType type, int rank) const {
    const auto* row =
        GetAll().First([&](const auto& each) { return each.Type == type && each.Rank == rank; });
    // Rarity plays no part here: the first row in table order with this type and rank decides.
    return row ? row->Level : 1;
}

int MstMaxLevels::GetMaxLevel(EnumVignetteItemType type, int rarity, int rank) const {
    // This overload asks the MaxLevelMasterData table instead of searching the rows of this one.
    return Master<MaxLevelMasterData>().GetMaxLevel(type, rarity, rank);
}

bool MstMaxLevels::IsLevelMax(EnumVignetteItemType type, int rank, int rarity, int level) const {
    // Rank comes before rarity in this signature but after it in GetMaxLevel; both are int, so a
    // swap would compile. A level above the limit counts as max too.
    return level >= GetMaxLevel(type, rarity, rank);
}

const TrainingExp* MstTrainingExp::Get(EnumTrainingExpType trainingExpType, int rarity, int rank) const {
    // All three fields must match; otherwise the result is none.
    return Master<TrainingExpMasterData>().GetAll().First([&](const auto& row) {
        return row.Type == trainingExpType && row.Rarity == rarity && row.Rank == rank;
    });
}

const FriendshipRank* MstFriendshipRanks::Get(int rank) const {
    // The rank is compared with a field, not used as a place in the table.
    return GetAll().First([&](const auto& row) { return row.Rank == rank; });
}

}  // namespace game::data
