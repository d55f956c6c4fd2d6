#include "data/master/MasterTables.h"

#include <algorithm>

#include "data/master/TableInfo.h"
#include "data/rows/AllRows.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::data {

namespace {

enum { Empty = 0, Silent = 1, None = 2, ByPlace = 4 };  // what a missing key gives, and how rows are found

template <class Row>
const void* EmptyRow() {
    if constexpr (requires { Row::Empty; }) {
        return &Row::Empty;
    } else {
        static const Row s_empty{};
        return &s_empty;
    }
}

// Rows that are stored in another form than the table's. One that can't be converted is left out.
template <class Row, class Stored, class Convert>
RowBatch Converted(net::MasterDataFile& file, Convert convert) {
    std::deque<Row> rows;
    file.EachRow<Stored>([&](const Stored& row) {
        try {
            rows.push_back(convert(row));
        } catch (const Exception& error) {
            Log::Warning(std::string(TypeOf<Row>().Name()) + " [" + row.Id +
                         "] is left out: " + error.what());
        }
    });
    return RowBatch::Of(std::move(rows));
}

template <class Row>
Row FromJson(const auto& stored) {
    auto row = ReadJson<Row>(stored.Json);
    row.Id = stored.Id;
    return row;
}

template <class Row>
RowBatch Read(net::MasterDataFile& file, const std::string& localeCode) {
    if constexpr (std::is_same_v<Row, LocalizedText>) {
        return Converted<Row, Text>(file,
                                    [&](const Text& text) { return Row(text.Id, text.In(localeCode)); });
    } else if constexpr (std::is_same_v<Row, MapResource> || std::is_same_v<Row, MapGenerateConfig>) {
        return Converted<Row, JsonMasterData>(file, [](const auto& stored) { return FromJson<Row>(stored); });
    } else if constexpr (std::is_same_v<Row, OverrideMapResource>) {
        return Converted<Row, OverrideMapResourceJsonMasterData>(file, [](const auto& stored) {
            auto row = FromJson<Row>(stored);
            row.SubBiomeName = stored.SubBiomeName;
            return row;
        });
    } else {
        return RowBatch::Of(file.ReadRows<Row>());
    }
}

// A key is a field, or a text that is made of several.
template <class Table, class Row, auto key, int flags>
TableInfo Describe(std::string_view tableName) {
    TableInfo info{.traits = {.tableName = tableName, .empty = EmptyRow<Row>()},
                   .row = TypeOf<Row>(),
                   .current = s_currentTable<Row>};
    if constexpr ((flags & ByPlace) == 0)
        info.traits.key = [](const void* row, std::string& made) -> std::string_view {
            if constexpr (std::is_reference_v<decltype(key(std::declval<const Row&>()))>)
                return key(*static_cast<const Row*>(row));
            else
                return made = key(*static_cast<const Row*>(row));
        };
    if constexpr (!std::is_same_v<Row, GrowthGroup> && !std::is_same_v<Row, LevelGroup>)
        info.traits.accepts = [](const void* row) { return !static_cast<const Row*>(row)->IsEmpty(); };
    if constexpr (requires(Row & row) { row.Buildup(); })
        info.traits.buildup = [](void* row) { static_cast<Row*>(row)->Buildup(); };
    info.traits.isNotFoundDefault = (flags & None) != 0;
    info.traits.isNotFoundSilent = (flags & Silent) != 0;
    info.create = [](const RowTraits& traits) -> std::unique_ptr<CommonBaseData> {
        return std::make_unique<Table>(traits);
    };
    info.read = Read<Row>;
    return info;
}

}  // namespace

// clang-format off: a table of tables, in the order in which they load
#define MASTER_TABLES(T)                                                                                    \
    T(ConstMasterData, Const, row.Key, Empty)                                                               \
    T(CharacterMasterData, Character, row.CharacterId, Empty)                                               \
    T(OrnamentMasterData, Ornament, row.OrnamentId, Empty)                                                  \
    T(CharacterParameterMasterData, CharacterParameter, row.ParameterId, Empty)                             \
    T(EnemyGroupMasterData, EnemyGroup, row.EnemyGroupId, Empty)                                            \
    T(EnemyMasterData, Enemy, row.EnemyId, Empty)                                                           \
    T(ItemMasterData, Item, row.Id, Empty)                                                                  \
    T(BuffMasterData, Buff, row.BuffId, Empty)                                                              \
    T(BuffVFXMasterData, BuffVfx, row.VfxId, Empty)                                                         \
    T(SkillMasterData, Skill, row.SkillId, Empty)                                                           \
    T(NormalAttackSkillMasterData, NormalAttackSkill, row.NormalAttackSkillId, Empty)                       \
    T(SkillSequenceMasterData, SkillSequence, row.SkillSequenceId, None)                                    \
    T(SkillSequenceGroupMasterData, SkillSequenceGroup, std::string(), ByPlace | None)                      \
    T(SkillObjectActionBehaviorMasterData, SkillObjectActionBehavior, row.ObjectActionId, None)             \
    T(SkillObjectActionEffectMasterData, SkillObjectActionEffect, row.ActionEffectId, None)                 \
    T(SkillObjectActionEffectFilterMasterData, SkillObjectActionEffectFilter, row.ActionEffectFilterId,     \
      None)                                                                                                 \
    T(SkillCharacterMoveBehaviorMasterData, SkillCharacterMoveBehavior, row.CharacterMoveId, None)          \
    T(SkillAdditionalVisualBehaviorMasterData, SkillAdditionalVisualBehavior, row.AdditionalVisualId, None) \
    T(SkillBehaviorVisualMasterData, SkillBehaviorVisual, row.VisualId, None)                               \
    T(StageDropMasterData, StageDrop, row.Id, Empty)                                                        \
    T(DioramaMasterData, Diorama, row.DioramaId, Empty)                                                     \
    T(GimmickMasterData, Gimmick, row.GimmickId, Silent)                                                    \
    T(WorldMapAreaMasterData, WorldMapArea, row.WorldMapAreaId, Empty)                                      \
    T(FieldBreakableMasterData, FieldBreakable, row.FieldBreakableId, Empty)                                \
    T(AmountConvertItemMasterData, AmountConvertItem, row.Id, Empty)                                        \
    T(EventExParamMasterData, EventExParam, row.Key, Empty)                                                 \
    T(EventSummaryMasterData, EventSummary, row.Id, Empty)                                                  \
    T(EventSpecialCharacterMasterData, EventSpecialCharacter, row.Id, Empty)                                \
    T(EventHarvestFestivalItemDropMasterData, EventHarvestFestivalItemDrop, row.Id, Empty)                  \
    T(EventHarvestFestivalSpecialCharacterMasterData, EventHarvestFestivalSpecialCharacter, row.Id, Empty)  \
    T(EventLandmarkSymbolMasterData, EventLandmarkSymbol, row.Id, Empty)                                    \
    T(EventLocalizeTextReplacementMasterData, EventLocalizeTextReplacement, row.Id, Empty)                  \
    T(SkillGroupMasterData, SkillGroup, row.SkillGroupId, Empty)                                            \
    T(MainDungeonMasterData, MainDungeon, row.Id, Empty)                                                    \
    T(MainDungeonParamMasterData, MainDungeonParameter, row.MainDungeonId, Empty)                           \
    T(LeaderSkillMasterData, LeaderSkill, row.Id, Empty)                                                    \
    T(BiomeMasterData, Biome, row.Id, Empty)                                                                \
    T(LevelGroupMasterData, LevelGroup, std::string(), ByPlace | Empty)                                     \
    T(GrowthGroupMasterData, GrowthGroup, std::string(), ByPlace | Empty)                                   \
    T(PictureBookMasterData, PictureBook, row.Id, Empty)                                                    \
    T(PictureBookVignetteMasterData, PictureBookVignette, row.Id, Empty)                                    \
    T(PictureBookVignetteItemMasterData, PictureBookVignetteItem, row.Id, Empty)                            \
    T(PictureBookRewardMasterData, PictureBookReward, row.Id, Empty)                                        \
    T(ReactionMasterData, Reaction, row.Id, Empty)                                                          \
    T(MaxLevelMasterData, MaxLevel, row.Id, Empty)                                                          \
    T(FriendshipRankMasterData, FriendshipRank, row.Id, Empty)                                              \
    T(MissionMasterData, Mission, row.Id, Empty)                                                            \
    T(MissionGroupMasterData, MissionGroup, row.Id, Empty)                                                  \
    T(ClientPathMasterData, ClientPath, row.Id, Empty)                                                      \
    T(TalentRankBonusMasterData, TalentRankBonus, row.Id, Empty)                                            \
    T(TrainingExpMasterData, TrainingExp, row.Id, Empty)                                                    \
    T(QuestDungeonParameterMasterData, QuestDungeonParameter, row.Id, Empty)                                \
    T(QuestDungeonMasterData, QuestDungeon, row.Id, Empty)                                                  \
    T(ClueMasterData, Clue, row.Id, Empty)                                                                  \
    T(ClueCategoryMasterData, ClueCategory, row.Id, Empty)                                                  \
    T(ActionLogMasterData, ActionLog, row.Id, Empty)                                                        \
    T(ElementCharacterMasterData, ElementCharacter, row.Id, Empty)                                          \
    T(ElementOrnamentMasterData, ElementOrnament, row.Id, Empty)                                            \
    T(SurveyPointGradeMasterData, SurveyPointGrade, row.Id, Silent)                                         \
    T(LoginBonusMasterData, LoginBonus, row.Id, Empty)                                                      \
    T(LoginBonusItemMasterData, LoginBonusItem, row.Id, Empty)                                              \
    T(VignetteDeliveryParameterMasterData, VignetteDeliveryParameter, row.Id, Empty)                        \
    T(LandmarkMasterData, Landmark, row.Id, Empty)                                                          \
    T(LandmarkClueMasterData, LandmarkClue, row.Id, Empty)                                                  \
    T(FixedLandmarkPositionMasterData, FixedLandmarkPosition, row.Id, Empty)                                \
    T(FixedLocationQuestMasterData, FixedLocationQuest, row.Id, Empty)                                      \
    T(WorldMapSectionMasterData, WorldMapSection, row.Id, Empty)                                            \
    T(RewardReactionMasterData, RewardReaction, row.Id, Empty)                                              \
    T(BiomeOverrideMapResourceMasterData, BiomeOverrideMapResource, row.Id, Empty)                          \
    T(PaidRecoveryStaminaMasterData, PaidRecoveryStamina, std::to_string(row.Count), Empty)                 \
    T(LotWorldMapPositionMasterData, LotWorldMapPosition, row.Id, Empty)                                    \
    T(SecretAreaConditionMasterData, SecretAreaCondition, row.Id, Empty)                                    \
    T(RestrictCloudMasterData, RestrictCloud, row.Id, Empty)                                                \
    T(TitleThemeMasterData, TitleTheme, row.Id, Empty)                                                      \
    T(TutorialMasterData, Tutorial, row.Id, Empty)                                                          \
    T(TutorialTipsMasterData, TutorialTips, row.Id, Empty)                                                  \
    T(InGameTutorialQuestsMasterData, InGameTutorialQuest, row.CharacterId, Empty)                          \
    T(DuelBattleChallengerRewardMasterData, DuelBattleChallengerReward, row.Id, Empty)                      \
    T(EventLeagueMasterData, EventLeague, row.Id, Empty)                                                    \
    T(EventDuelBattleMasterData, EventDuelBattle, row.Id, Empty)                                            \
    T(RewardScenarioMasterData, RewardScenario, row.Id, Empty)                                              \
    T(CharacterRankContentReleaseMasterData, CharacterRankContentRelease, row.Id, Empty)                    \
    T(CampaignMasterData, Campaign, row.Id, Empty)                                                          \
    T(AreaListMasterData, AreaList, row.Id, Empty)                                                          \
    T(PictureBookContentMasterData, PictureBookContent, row.Id, Empty)                                      \
    T(MapBgmMasterData, MapBgm, row.Id, Empty)                                                              \
    T(StoreProductMasterData, StoreProduct, row.ProductIdAndroid, Empty)                                    \
    T(HardBossQuestMasterData, HardBossQuest, row.Id, Empty)                                                \
    T(EventScenarioMasterData, EventScenario, row.Id, Empty)                                                \
    T(FundPassMasterData, FundPass, row.Id, Empty)                                                          \
    T(FundPassLevelMasterData, FundPassLevel, row.Id, Empty)                                                \
    T(FundPassLevelRewardMasterData, FundPassLevelReward, row.Id, Empty)                                    \
    T(FundPassLevelRewardOverwriteMasterData, FundPassLevelRewardOverwrite, row.Id, Empty)                  \
    T(QuestStartConstraintMasterData, QuestStartConstraint, row.Id, Silent)                                 \
    T(DiscoverySkillMasterData, DiscoverySkill, row.Id, Empty)                                              \
    T(FixedScheduleMasterData, FixedSchedule, row.Id, Empty)                                                \
    T(VignetteItemDiscoveryDataMasterData, VignetteItemDiscoveryData, row.VignetteItemId + row.AreaId,      \
      Empty)                                                                                                \
    T(DifficultyLevelMasterData, DifficultyLevel, row.Id, Empty)                                            \
    T(EnemyMultiplierValueMasterData, EnemyMultiplierValue, row.Id, Silent)                                 \
    T(EnemyMultiplierTargetMasterData, EnemyMultiplierTarget, row.Id, Silent)                               \
    T(OverrideVignetteItemDiscoveryDataMasterData, OverrideVignetteItemDiscoveryData,                       \
      row.VignetteItemId + row.AreaId, Empty)                                                               \
    T(SevenDaysMissionMasterData, SevenDaysMission, row.Id, Empty)                                          \
    T(SevenDaysMissionGroupMasterData, SevenDaysMissionGroup, row.Id, Empty)                                \
    T(VignetteCharacterMultiplierMasterData, VignetteCharacterMultiplier, row.Id, Empty)                    \
    T(EngagementMasterData, Engagement, row.Id, Empty)                                                      \
    T(RouletteMasterData, Roulette, row.Id, Empty)                                                          \
    T(RouletteRewardMasterData, RouletteReward, row.Id, Empty)                                              \
    T(RouletteCumulativeRewardMasterData, RouletteCumulativeReward, row.Id, Empty)                          \
    T(TextMasterData, LocalizedText, row.Id, Silent)                                                        \
    T(MapResourceMasterData, MapResource, row.Id, Empty)                                                    \
    T(MapGenerateConfigMasterData, MapGenerateConfig, row.Id, Empty)                                        \
    T(OverrideMapResourceMasterData, OverrideMapResource, row.Id + row.SubBiomeName, Empty)                 \
    T(InviteMasterData, Invite, row.Id, Empty)                                                              \
    T(InviteRewardMasterData, InviteReward, row.Id, Empty)
// clang-format on

#define DESCRIBE_TABLE(Table, Row, Key, flags) \
    Describe<Table, Row, +[](const Row& row) -> decltype(auto) { return (Key); }, flags>(#Table),

const std::vector<TableInfo>& MasterTableInfos() {
    static const std::vector<TableInfo> s_infos{MASTER_TABLES(DESCRIBE_TABLE)};
    return s_infos;
}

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
std::string ElementCharacterMasterData::GetDioramaId(const std::string& characterId,
                                                     EnumElementType elementType) const {
    const auto* row = GetElement(characterId, elementType);
    return row ? row->DioramaId : "";
}

void EnemyMasterData::PostLoad() {
    _map.Clear();
    for (const auto& enemy : GetAll()) {
        const auto& id = enemy.CharacterId.empty() ? enemy.OrnamentId : enemy.CharacterId;
        if (id.empty()) continue;
        auto& lowest = *_map.Emplace(id, enemy.DifficultyLevel).first;
        lowest = std::min(lowest, enemy.DifficultyLevel);
    }
}
int EnemyMasterData::GetMinDifficultyLevel(const std::string& vignetteId) const {
    return _map.GetOr(vignetteId, GameConfigParam::FirstRoundSeaDifficultyLevel);
}

void FixedLocationQuestMasterData::PostLoad() {
    _nextQuestIdToPreviousQuestMap.Clear();
    for (const auto& quest : GetAll()) {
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
std::vector<const FundPassLevelReward*> FundPassLevelRewardMasterData::GetByFundPassLevelId(
    const std::string& levelId) const {
    return _fundPassLevelIdMap.GetOr(levelId);
}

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
float GrowthGroupMasterData::GetRate(StatusCurveType type, int rarity, int level) const {
    const auto* levels = _map.Find(EnumText(type));
    const auto* row = levels ? levels->GetOr(level) : nullptr;
    return row ? row->GrowthRates.at(rarity) : 0;
}

void LevelGroupMasterData::PostLoad() {
    _map.Clear();
    for (const auto& row : GetAll()) {
        auto& levels = _map[row.GroupId];
        levels.insert_or_assign(levels.end(), row.Level, &row);  // they mostly come in their order
    }
}
const std::string& LevelGroupMasterData::GroupId(DioramaPlacementType type) {
    static const std::string s_groupIds[] = {"character", "ornament"};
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
    for (const auto& row : GetAll())
        _map[std::tuple(row.Type ? static_cast<int>(*row.Type) : -1, row.Rarity, row.Rank)] = &row;
}
int MaxLevelMasterData::GetMaxLevel(EnumVignetteItemType type, int rarity, int rank) const {
    const auto* row = _map.GetOr(std::tuple(static_cast<int>(type), rarity, rank));
    return row ? row->Level : 1;
}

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

const VignetteCharacterMultiplier* VignetteCharacterMultiplierMasterData::GetByRank(int rank) const {
    const auto* row = GetAll().First([&](const auto& each) { return each.Rank == rank; });
    return row ? row : &VignetteCharacterMultiplier::Default;
}

}  // namespace game::data
