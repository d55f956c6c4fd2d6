/*
 * Answers lookups on the loaded tables, mostly through indexes. PostLoad clears an index and fills
 * it again from the rows, so it must run after each load and before the first question. Most
 * indexes hold pointers into the rows rather than copies, so they are valid only as long as those
 * rows stay in place. Lookups that have no index scan the rows each time. What a missing entry
 * gives differs from table to table: nullptr, an empty list, a number or a default row.
 */
#include <algorithm>

#include "data/master/MasterTables.h"
#include "data/rows/AllRows.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/record/Records.h"

namespace game::data {

// Releases add up: rank 3 returns the contents of every row with rank 3 or lower, in table order
// and with repeats kept.
std::vector<EnumCharacterRankContent> CharacterRankContentReleaseMasterData::GetReleasedContents(
    int rank) const {
    std::vector<EnumCharacterRankContent> contents;
    for (const auto& row : GetAll()) {
        if (row.Rank <= rank) contents.push_back(static_cast<EnumCharacterRankContent>(row.Content));
    }
    return contents;
}

const ElementCharacter* ElementCharacterMasterData::GetElement(const std::string& characterId,
                                                               EnumElementType elementType) const {
    return GetAll().First(
        [&](const auto& row) { return row.CharacterId == characterId && row.ElementType == elementType; });
}
// An unknown pair of character and element gives an empty string, the same as a row whose
// DioramaId is empty.
std::string ElementCharacterMasterData::GetDioramaId(const std::string& characterId,
                                                     EnumElementType elementType) const {
    const auto* row = GetElement(characterId, elementType);
    return row ? row->DioramaId : "";
}

// Keeps the lowest difficulty for each character or ornament. For levels 30, 10 and 20 under one
// id, the entry starts at 30, drops to 10 and stays there.
void EnemyMasterData::PostLoad() {
    _map.Clear();
    for (const auto& enemy : GetAll()) {
        // The character id has priority; the ornament id counts only when there is no character.
        const auto& id = enemy.CharacterId.empty() ? enemy.OrnamentId : enemy.CharacterId;
        if (id.empty()) continue;
        auto& lowest = *_map.Emplace(id, enemy.DifficultyLevel).first;
        lowest = std::min(lowest, enemy.DifficultyLevel);
    }
}
// An id without an enemy gives the configured level, not 0.
int EnemyMasterData::GetMinDifficultyLevel(const std::string& vignetteId) const {
    return _map.GetOr(vignetteId, GameConfigParam::FirstRoundSeaDifficultyLevel);
}

// Turns the forward links around, so that a quest can find the one before it. If two quests lead
// to the same next quest, the later row wins.
void FixedLocationQuestMasterData::PostLoad() {
    _nextQuestIdToPreviousQuestMap.Clear();
    for (const auto& quest : GetAll()) {
        // Quests that lead nowhere would otherwise all land under the empty id.
        if (!quest.NextFixedLocationQuestId.empty())
            _nextQuestIdToPreviousQuestMap[quest.NextFixedLocationQuestId] = &quest;
    }
}
const FixedLocationQuest* FixedLocationQuestMasterData::GetPreviousQuest(const std::string& questId) const {
    return _nextQuestIdToPreviousQuestMap.GetOr(questId);
}

void FundPassLevelRewardMasterData::PostLoad() {
    _fundPassLevelIdMap.Clear();
    for (const auto& reward : GetAll()) _fundPassLevelIdMap[reward.FundPassLevelId].push_back(&reward);
}
// The list is a copy that belongs to the caller, but its pointers still lead into the table.
std::vector<const FundPassLevelReward*> FundPassLevelRewardMasterData::GetByFundPassLevelId(
    const std::string& levelId) const {
    return _fundPassLevelIdMap.GetOr(levelId);
}

// Joins both ids with an underscore, so group 7 and reward 12 become "7_12". The lookup below must
// build its key in exactly the same way. A repeated pair keeps the later row.
void FundPassLevelRewardOverwriteMasterData::PostLoad() {
    _groupIdAndRewardIdMap.Clear();
    for (const auto& row : GetAll())
        _groupIdAndRewardIdMap[row.Group_id + "_" + row.FundPassLevelRewardId] = &row;
}
const FundPassLevelRewardOverwrite* FundPassLevelRewardOverwriteMasterData::GetByGroupIdAndRewardId(
    const std::string& fundPassLevelRewardOverwriteGroupId, const std::string& levelRewardId) const {
    if (fundPassLevelRewardOverwriteGroupId.empty() || levelRewardId.empty()) return nullptr;
    return _groupIdAndRewardIdMap.GetOr(fundPassLevelRewardOverwriteGroupId + "_" + levelRewardId);
}

void GrowthGroupMasterData::PostLoad() {
    _map.Clear();
    for (const auto& row : GetAll()) _map[row.GrowthType][row.Level] = &row;
}
// The text of the enum value must equal GrowthType in the rows. The rarity is used as the index
// into GrowthRates with no offset. An unknown type or level gives 0.
float GrowthGroupMasterData::GetRate(StatusCurveType type, int rarity, int level) const {
    const auto* levels = _map.Find(EnumText(type));
    const auto* row = levels ? levels->GetOr(level) : nullptr;
    return row ? row->GrowthRates.at(rarity) : 0;
}

void LevelGroupMasterData::PostLoad() {
    _map.Clear();
    for (const auto& row : GetAll()) {
        auto& levels = _map[row.GroupId];
        // The end is only a hint that makes rows in ascending order cheap to add. A row out of
        // order still lands in its place, and a repeated level takes the later row.
        levels.insert_or_assign(levels.end(), row.Level, &row);  // they mostly come in their order
    }
}
const std::string& LevelGroupMasterData::GroupId(DioramaPlacementType type) {
    static const std::string s_groupIds[] = {"character", "ornament"};
    // The check has to come before the array access, because the enum value itself is the index.
    // The order of the two names must therefore match the values of Character and Ornament.
    if (type != DioramaPlacementType::Character && type != DioramaPlacementType::Ornament)
        throw ArgumentOutOfRangeException("type");
    return s_groupIds[static_cast<int>(type)];
}
int LevelGroupMasterData::GetNeedExp(DioramaPlacementType type, int level) const {
    const auto* levels = _map.Find(GroupId(type));
    if (!levels) return 0;
    const auto row = levels->find(level);
    return row == levels->end() ? 0 : row->second->Exp;
}
// Walks up the levels until one needs more than exp. With Exp 0, 100 and 300 for levels 1 to 3, an
// exp of 250 gives level 2, and exactly 100 gives level 2 as well. This relies on Exp growing with
// the level. Below the first threshold the answer is 1, past the last one it is the highest level,
// and without the group it is 0.
int LevelGroupMasterData::GetLevel(DioramaPlacementType type, int64_t exp) const {
    const auto* levels = _map.Find(GroupId(type));
    if (!levels) return 0;
    int reached = 1;
    for (const auto& [level, row] : *levels) {
        if (exp < row->Exp) break;
        reached = level;
    }
    return reached;
}

void MaxLevelMasterData::PostLoad() {
    _map.Clear();
    // Rows without a type are filed under -1, which keeps them apart from rows whose type has the
    // value 0.
    for (const auto& row : GetAll())
        _map[std::tuple(row.Type ? static_cast<int>(*row.Type) : -1, row.Rarity, row.Rank)] = &row;
}
// An unknown combination counts as a maximum of 1.
int MaxLevelMasterData::GetMaxLevel(EnumVignetteItemType type, int rarity, int rank) const {
    const auto* row = _map.GetOr(std::tuple(static_cast<int>(type), rarity, rank));
    return row ? row->Level : 1;
}

// Rows without an item type are left out, and so they are also missing from
// GetContentsByPictureBookId, which reads this index and not the rows.
void PictureBookContentMasterData::PostLoad() {
    _contentMap.Clear();
    for (const auto& row : GetAll()) {
        if (row.VignetteItemType)
            _contentMap[std::pair(row.PictureBookId, static_cast<int>(*row.VignetteItemType))].push_back(
                &row);
    }
}
std::vector<const PictureBookContent*> PictureBookContentMasterData::GetContentsByType(
    const std::string& pictureBookId, EnumVignetteItemType type) const {
    return _contentMap.GetOr(std::pair(pictureBookId, static_cast<int>(type)));
}
// The type is the second half of the key, so this goes through all entries. Contents come out
// grouped by type, not in plain table order.
std::vector<const PictureBookContent*> PictureBookContentMasterData::GetContentsByPictureBookId(
    const std::string& pictureBookId) const {
    std::vector<const PictureBookContent*> contents;
    for (const auto& [key, rows] : _contentMap) {
        if (key.first == pictureBookId) contents.insert(contents.end(), rows.begin(), rows.end());
    }
    return contents;
}

void PictureBookVignetteItemMasterData::PostLoad() {
    _typeCharacterMap.Clear();
    for (const auto& row : GetAll()) {
        if (row.VignetteItemType)
            _typeCharacterMap[std::pair(row.PictureBookVignetteId, static_cast<int>(*row.VignetteItemType))]
                .push_back(&row);
    }
}
// The type comes first among the arguments but second in the key.
std::vector<const PictureBookVignetteItem*> PictureBookVignetteItemMasterData::GetVignetteItemIdsByType(
    EnumVignetteItemType type, const std::string& pictureBookVignetteId) const {
    return _typeCharacterMap.GetOr(std::pair(pictureBookVignetteId, static_cast<int>(type)));
}

void StageDropMasterData::PostLoad() {
    _groupMap.Clear();
    for (const auto& row : GetAll()) {
        if (!row.GroupId.empty()) _groupMap[row.GroupId].push_back(&row);
    }
}
std::vector<const StageDrop*> StageDropMasterData::GetGroup(const std::string& groupId) const {
    return _groupMap.GetOr(groupId);
}

// Never nullptr: a rank without a row gets the default multiplier.
const VignetteCharacterMultiplier* VignetteCharacterMultiplierMasterData::GetByRank(int rank) const {
    const auto* row = GetAll().First([&](const auto& each) { return each.Rank == rank; });
    return row ? row : &VignetteCharacterMultiplier::Default;
}

}  // namespace game::data
