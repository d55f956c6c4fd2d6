/*
 * Reads constants and finds the rows for units, levels, skills, enemy multipliers and biomes. Most
 * searches scan a table, either for the first exact match or for the highest rank or difficulty
 * that does not exceed the one asked for. What comes back when nothing fits is part of each
 * method's contract: some return nullptr, some an empty row, some a neutral number such as 1.
 * Callers and the picker for enemy multipliers depend on that difference.
 */
#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/AllRows.h"
#include "platform/log/Log.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

// Constants, characters, skills and enemies.
namespace game::data {

// Text that does not parse as a number gives def, so a mistyped constant shows up as the default
// and not as an error. The row is used without a null test, which relies on Get returning a row
// for unknown keys too.
int MstConst::GetValue(const std::string& key, int def) const {
    return TryParse<int32_t>(Get(key)->Value).value_or(def);
}
// For constants that need more than the 32 bits of GetValue.
int64_t MstConst::GetValueLong(const std::string& key, int64_t def) const {
    return TryParse<int64_t>(Get(key)->Value).value_or(def);
}
float MstConst::GetValueFloat(const std::string& key, float def) const {
    return TryParse<float>(Get(key)->Value).value_or(def);
}
// Only an empty row gives def. The text is not tested, so a row that exists with an empty Value
// returns that empty text.
std::string MstConst::GetValueString(const std::string& key, const std::string& def) const {
    const auto* row = Get(key);
    return row->IsEmpty() ? def : row->Value;
}
Vector3 MstConst::GetLtoV3(const std::string& key) const {
    return LtoV3::ToVector3(GetValueConvertedJson<std::vector<float>>(key));
}
// Parses the constant as JSON into value, whose real type must be the one that type describes.
// Failures reported as Exception, from unescaping as well as from parsing, become false, so check
// the result before using value.
bool MstConst::ReadValue(const std::string& key, const ValueType& type, void* value) const {
    try {
        const auto text = Unescape(Get(key)->Value);
        const auto first = text.find_first_not_of('"');
        // Text that is empty or consists of quotes alone has nothing to parse, and substr below
        // would throw on this position.
        if (first == std::string::npos) return false;
        // Cuts the quotes around the JSON: "[1,2]" with its quotes has its first other character
        // at 1 and its last at 5, which leaves the 5 characters [1,2]. The view points into text,
        // so text has to live until the read is done.
        ReadJson(type, value, std::string_view(text).substr(first, text.find_last_not_of('"') + 1 - first),
                 {});
        return true;
    } catch (const Exception&) {
        return false;
    }
}

const std::string* MstTexts::FindText(std::string_view key) const {
    const auto* row = Master<TextMasterData>().Get(key, true, true);
    return row ? &row->Text : nullptr;
}

// Adds one entry for each id, in the order given and with repeats, so entry i belongs to
// characterIds[i]. Whatever Get returns for an unknown id is kept in the list.
Found<Character> MstCharacters::GetFilteredByCharacterIds(
    const std::vector<std::string>& characterIds) const {
    Found<Character> rows;
    for (const auto& id : characterIds) rows.push_back(Get(id));
    return rows;
}
Found<Ornament> MstOrnaments::GetFilteredByOrnamentIds(const std::vector<std::string>& ornamentIds) const {
    Found<Ornament> rows;
    for (const auto& id : ornamentIds) rows.push_back(Get(id));
    return rows;
}
int MstOrnaments::GetRarity(const std::string& ornamentId) const { return Get(ornamentId)->Rarity; }

// The matching row of the highest rank; the first among equals.
template <class Row, class Match>
static const Row* HighestRank(const Rows<Row>& rows, Match match) {
    const Row* highest = nullptr;
    for (const auto& row : rows) {
        // The first match is taken whatever its rank; after that only a strictly higher rank
        // replaces it.
        if (match(row) && (!highest || row.Rank > highest->Rank)) highest = &row;
    }
    return highest;
}

int MstMaxLevels::GetMaxRank(EnumVignetteItemType type, int rarity) const {
    const auto* row =
        HighestRank(GetAll(), [&](const auto& each) { return each.Type == type && each.Rarity == rarity; });
    return row ? row->Rank : 1;
}
// This is the level in the row of the highest rank, not the largest Level among the rows. Without
// a row it is 1.
int MstMaxLevels::GetMaxLevel(EnumVignetteItemType type, int rarity) const {
    const auto* row =
        HighestRank(GetAll(), [&](const auto& each) { return each.Type == type && each.Rarity == rarity; });
    return row ? row->Level : 1;
}
// Rarity plays no part, so if rows of one type and rank differ in Level, the first in the table
// decides.
int MstMaxLevels::GetMaxLevelWithRank(EnumVignetteItemType type, int rank) const {
    const auto* row =
        GetAll().First([&](const auto& each) { return each.Type == type && each.Rank == rank; });
    return row ? row->Level : 1;
}
// Uses the table's index instead of a scan, so for a repeated combination the last row counts, not
// the first.
int MstMaxLevels::GetMaxLevel(EnumVignetteItemType type, int rarity, int rank) const {
    return Master<MaxLevelMasterData>().GetMaxLevel(type, rarity, rank);
}
// Here rank comes before rarity, while GetMaxLevel takes rarity first. Both are int, so a mix-up
// compiles without complaint. A combination without a row has a maximum of 1, which makes any
// level from 1 up count as the maximum.
bool MstMaxLevels::IsLevelMax(EnumVignetteItemType type, int rank, int rarity, int level) const {
    return level >= GetMaxLevel(type, rarity, rank);
}

const TrainingExp* MstTrainingExp::Get(EnumTrainingExpType trainingExpType, int rarity, int rank) const {
    return Master<TrainingExpMasterData>().GetAll().First([&](const auto& row) {
        return row.Type == trainingExpType && row.Rarity == rarity && row.Rank == rank;
    });
}
const FriendshipRank* MstFriendshipRanks::Get(int rank) const {
    return GetAll().First([&](const auto& row) { return row.Rank == rank; });
}

// Looks for the highest rank that is not above the given one: with rows at 2 and 6, rank 5 gives
// 2, rank 9 gives 6, and rank 1 gives the empty row.
const LeaderSkill& LeaderSkillPicker::PickLowNearLeaderSkill(const std::string& leaderSkillId, int rank,
                                                             const Rows<LeaderSkill>& dataList) {
    const auto* row = HighestRank(
        dataList, [&](const auto& each) { return each.LeaderSkillId == leaderSkillId && each.Rank <= rank; });
    return row ? *row : LeaderSkill::Empty;
}
const DiscoverySkill& DiscoverySkillPicker::PickDiscoverySkill(const std::string& discoverySkillGroupId,
                                                               int rank,
                                                               const Rows<DiscoverySkill>& dataList) {
    const auto* row = HighestRank(dataList, [&](const auto& each) {
        return each.DiscoverySkillGroupId == discoverySkillGroupId && each.Rank <= rank;
    });
    return row ? *row : DiscoverySkill::Empty;
}

const LeaderSkill* MstLeaderSkills::Get(const std::string& leaderSkillId, int rank) const {
    return Master<LeaderSkillMasterData>().GetAll().First(
        [&](const auto& row) { return row.LeaderSkillId == leaderSkillId && row.Rank == rank; });
}
// The row may be of a lower rank than asked for, so read the rank from the row if it matters.
const LeaderSkill* MstLeaderSkills::GetUsable(const std::string& leaderSkillId, int rank) const {
    return &LeaderSkillPicker::PickLowNearLeaderSkill(leaderSkillId, rank,
                                                      Master<LeaderSkillMasterData>().GetAll());
}
bool MstLeaderSkills::CanObtainLeaderSkill(const std::string& masterDataLeaderSkillId) const {
    return Master<LeaderSkillMasterData>().GetAll().First(
        [&](const auto& row) { return row.LeaderSkillId == masterDataLeaderSkillId; });
}
std::optional<int> MstLeaderSkills::GetNextObtainableLeaderSkillRank(
    const std::string& masterDataLeaderSkillId, int rank) const {
    std::optional<int> next;
    for (const auto& row : Master<LeaderSkillMasterData>().GetAll()) {
        // For the first match, value_or supplies that row's own rank, so the minimum starts from a
        // real rank and needs no special case.
        if (row.LeaderSkillId == masterDataLeaderSkillId && row.Rank > rank)
            next = std::min(next.value_or(row.Rank), row.Rank);
    }
    return next;
}
const DiscoverySkill* MstDiscoverySkills::GetUsable(const std::string& discoverySkillGroupId,
                                                    int rank) const {
    return &DiscoverySkillPicker::PickDiscoverySkill(discoverySkillGroupId, rank, GetAll());
}

Found<SkillObjectActionEffectFilter> MstSkillObjectActionEffectFilters::GetFilters(
    const std::string& filterId) const {
    return GetAll().Where([&](const auto& row) { return row.FilterId == filterId; });
}
Found<SkillSequenceGroup> MstSkillSequenceGroups::FindBySequenceId(const std::string& masterId) const {
    return GetAll().Where([&](const auto& row) { return row.SkillSequenceId == masterId; });
}

// The member pointer chooses the column to compare, so one search serves dungeons, quests and
// sections. With rows at difficulty 1, 10 and 20, a difficulty of 15 gives the row for 10. If all
// matching rows lie above the given difficulty, the result is nullptr.
static const EnemyMultiplierTarget* FindTarget(std::string EnemyMultiplierTarget::*place,
                                               const std::string& id, int difficultyLevel) {
    // An empty id would otherwise match every row that leaves this column blank.
    if (id.empty()) return &EnemyMultiplierTarget::Empty;
    const EnemyMultiplierTarget* found = nullptr;
    for (const auto& row : Master<EnemyMultiplierTargetMasterData>().GetAll()) {
        if (row.*place == id && row.DifficultyLevel <= difficultyLevel &&
            (!found || row.DifficultyLevel > found->DifficultyLevel))
            found = &row;
    }
    return found;
}
const EnemyMultiplierTarget* MstEnemyMultiplierTarget::GetByMainDungeonId(const std::string& mainDungeonId,
                                                                          int difficultyLevel) const {
    return FindTarget(&EnemyMultiplierTarget::MainDungeonId, mainDungeonId, difficultyLevel);
}
const EnemyMultiplierTarget* MstEnemyMultiplierTarget::GetByFixedLocationQuestId(
    const std::string& fixedLocationQuestId, int difficultyLevel) const {
    return FindTarget(&EnemyMultiplierTarget::FixedLocationQuestId, fixedLocationQuestId, difficultyLevel);
}
const EnemyMultiplierTarget* MstEnemyMultiplierTarget::GetBySectionId(const std::string& sectionId,
                                                                      int difficultyLevel) const {
    return FindTarget(&EnemyMultiplierTarget::SectionId, sectionId, difficultyLevel);
}

// Tries the dungeon first, then the quest, then the section, and moves on only when a step gives
// nullptr.
const EnemyMultiplierTarget* EnemyMultiplierTargetPicker::PickEnemyMultiplierTarget(
    const IMstEnemyMultiplierTarget* self, const std::string& mainDungeonId,
    const std::string& fixedLocationQuestId, const std::string& sectionId, int difficultyLevel) {
    if (!self) return nullptr;
    // The test for an empty id matters: the lookup answers an empty id with the empty row, which
    // is not nullptr and would end the search here.
    if (!mainDungeonId.empty()) {
        if (const auto* row = self->GetByMainDungeonId(mainDungeonId, difficultyLevel)) return row;
    }
    if (!fixedLocationQuestId.empty()) {
        if (const auto* row = self->GetByFixedLocationQuestId(fixedLocationQuestId, difficultyLevel))
            return row;
    }
    return sectionId.empty() ? nullptr : self->GetBySectionId(sectionId, difficultyLevel);
}

// Both name and area must match. A miss is logged as a warning and gives nullptr.
const Biome* MstBiomes::Get(const std::string& biome, const std::string& areaId) const {
    const auto* row =
        GetAll().First([&](const auto& each) { return each.BiomeName == biome && each.AreaId == areaId; });
    if (!row) Log::Warning("NotFound Biome [" + biome + "/" + areaId + "]");
    return row;
}
// Get serves only as a check that the area has this biome. If it has not, the rate is 0 whatever
// the enemy's own rate is, and each such call logs the warning.
float MstBiomes::GetBiomeRate(const Enemy& enemy, const std::string& biomeName,
                              const std::string& worldMapAreaId) const {
    return Get(biomeName, worldMapAreaId) ? enemy.GetBiomeRate(biomeName) : 0;
}
float MstBiomes::GetBiomeRate(const FieldBreakable& fieldBreakable, const std::string& biomeName,
                              const std::string& worldMapAreaId) const {
    return Get(biomeName, worldMapAreaId) ? fieldBreakable.GetBiomeRate(biomeName) : 0;
}

// Unlike the skill lookups of the same name, this one does not step down: a level without its own
// row gives nullptr.
const DifficultyLevel* MstDifficultyLevels::GetUsable(int difficultyLevel) const {
    return GetAll().First([&](const auto& row) { return row.Level == difficultyLevel; });
}

}  // namespace game::data
