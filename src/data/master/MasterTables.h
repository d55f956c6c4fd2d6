/*
 * Names the row type and the table type of each fixed table, so that code can ask for a table
 * without including the rows. Most tables are plain aliases of BaseData; those that answer further
 * questions derive from it and inherit its constructors, through which Describe in
 * MasterTables.cpp creates them from their traits. The tables whose rows are found by place use
 * BaseDataList instead: SkillSequenceGroup, GrowthGroup and LevelGroup. Master() casts the current
 * table of a row type to the table type asked for, so the type named here and the one listed in
 * MASTER_TABLES have to agree.
 */
#pragma once

#include <map>

#include "data/master/BaseData.h"
#include "data/records/Enumerations.h"

// The game's fixed tables, a file each. Reach one with Master<CharacterMasterData>() (MasterDataManager.h).
namespace game::data {

// With the underlying type given, the enum is complete enough to be passed and returned by value,
// though its values aren't known here.
enum class EnumCharacterRankContent : int32_t;
enum class StatusCurveType : int32_t;

// Declared only, which is enough for the aliases and for pointers. Reading a row's fields takes
// its definition too. The classes below derive from BaseData of such a type, so BaseData itself
// has to manage with an incomplete row.
struct ActionLog;
struct AmountConvertItem;
struct AreaList;
struct Biome;
struct BiomeOverrideMapResource;
struct Buff;
// Its file is master_buff_vfxes.json, because the plural of a name in x takes "es".
struct BuffVfx;
struct Campaign;
struct Character;
struct CharacterParameter;
struct CharacterRankContentRelease;
struct ClientPath;
struct Clue;
struct ClueCategory;
// Found by its Key field rather than by an id, as EventExParam is.
struct Const;
struct DifficultyLevel;
struct Diorama;
struct DiscoverySkill;
struct DuelBattleChallengerReward;
struct ElementCharacter;
struct ElementOrnament;
struct Enemy;
struct EnemyGroup;
struct EnemyMultiplierTarget;
struct EnemyMultiplierValue;
struct Engagement;
struct EventDuelBattle;
struct EventExParam;
struct EventHarvestFestivalItemDrop;
struct EventHarvestFestivalSpecialCharacter;
struct EventLandmarkSymbol;
struct EventLeague;
struct EventLocalizeTextReplacement;
struct EventScenario;
struct EventSpecialCharacter;
struct EventSummary;
struct FieldBreakable;
struct FixedLandmarkPosition;
struct FixedLocationQuest;
struct FixedSchedule;
struct FriendshipRank;
struct FundPass;
struct FundPassLevel;
struct FundPassLevelReward;
struct FundPassLevelRewardOverwrite;
struct Gimmick;
// Has no key: its table is described with ByPlace, and GetRate goes by curve type, rarity and
// level instead.
struct GrowthGroup;
struct HardBossQuest;
struct InGameTutorialQuest;
struct Invite;
struct InviteReward;
struct Item;
struct Landmark;
struct LandmarkClue;
struct LeaderSkill;
struct LevelGroup;
// A text in one language. The file stores Text rows, from which the locale of the last Binding is
// picked, and it is named master_texts.json after the stored form.
struct LocalizedText;
struct LoginBonus;
struct LoginBonusItem;
struct LotWorldMapPosition;
struct MainDungeon;
// Its table has the shorter name MainDungeonParamMasterData, but the file follows the row:
// master_main_dungeon_parameters.json. Found by MainDungeonId.
struct MainDungeonParameter;
struct MapBgm;
struct MapGenerateConfig;
// Stored as a JSON text beside its id, like MapGenerateConfig and OverrideMapResource, and
// converted while the file is read.
struct MapResource;
struct MaxLevel;
struct Mission;
struct MissionGroup;
struct NormalAttackSkill;
struct Ornament;
// Found by Id followed directly by SubBiomeName, so the id alone isn't enough for a look-up.
struct OverrideMapResource;
struct OverrideVignetteItemDiscoveryData;
// Found by its Count written as a decimal text: the row with Count 2 has the key "2".
struct PaidRecoveryStamina;
struct PictureBook;
struct PictureBookContent;
struct PictureBookReward;
struct PictureBookVignette;
struct PictureBookVignetteItem;
struct QuestDungeon;
struct QuestDungeonParameter;
struct QuestStartConstraint;
struct Reaction;
struct RestrictCloud;
struct RewardReaction;
struct RewardScenario;
struct Roulette;
struct RouletteCumulativeReward;
struct RouletteReward;
struct SecretAreaCondition;
struct SevenDaysMission;
struct SevenDaysMissionGroup;
struct Skill;
struct SkillAdditionalVisualBehavior;
struct SkillBehaviorVisual;
struct SkillCharacterMoveBehavior;
struct SkillGroup;
struct SkillObjectActionBehavior;
struct SkillObjectActionEffect;
struct SkillObjectActionEffectFilter;
struct SkillSequence;
// Found by place, not by key, and without a class of its own: the table is a plain BaseDataList.
struct SkillSequenceGroup;
struct StageDrop;
// Found by ProductIdAndroid. The file has a prefix of its own: mst_store_products.json.
struct StoreProduct;
struct SurveyPointGrade;
struct TalentRankBonus;
// The one row type whose file starts with "opr_": opr_title_themes.json.
struct TitleTheme;
struct TrainingExp;
struct Tutorial;
struct TutorialTips;
struct VignetteCharacterMultiplier;
struct VignetteDeliveryParameter;
// Found by VignetteItemId followed directly by AreaId, as OverrideVignetteItemDiscoveryData is.
// Callers have to join the two in this order.
struct VignetteItemDiscoveryData;
struct WorldMapArea;
struct WorldMapSection;

using ActionLogMasterData = BaseData<ActionLog>;
using AmountConvertItemMasterData = BaseData<AmountConvertItem>;
using AreaListMasterData = BaseData<AreaList>;
using BiomeMasterData = BaseData<Biome>;
using BiomeOverrideMapResourceMasterData = BaseData<BiomeOverrideMapResource>;
using BuffMasterData = BaseData<Buff>;
using BuffVFXMasterData = BaseData<BuffVfx>;
using CampaignMasterData = BaseData<Campaign>;
using CharacterMasterData = BaseData<Character>;
using CharacterParameterMasterData = BaseData<CharacterParameter>;
using ClientPathMasterData = BaseData<ClientPath>;
using ClueCategoryMasterData = BaseData<ClueCategory>;
using ClueMasterData = BaseData<Clue>;
using ConstMasterData = BaseData<Const>;
using DifficultyLevelMasterData = BaseData<DifficultyLevel>;
using DioramaMasterData = BaseData<Diorama>;
using DiscoverySkillMasterData = BaseData<DiscoverySkill>;
using DuelBattleChallengerRewardMasterData = BaseData<DuelBattleChallengerReward>;
using ElementOrnamentMasterData = BaseData<ElementOrnament>;
using EnemyGroupMasterData = BaseData<EnemyGroup>;
using EnemyMultiplierTargetMasterData = BaseData<EnemyMultiplierTarget>;
using EnemyMultiplierValueMasterData = BaseData<EnemyMultiplierValue>;
using EngagementMasterData = BaseData<Engagement>;
using EventDuelBattleMasterData = BaseData<EventDuelBattle>;
using EventExParamMasterData = BaseData<EventExParam>;
using EventHarvestFestivalItemDropMasterData = BaseData<EventHarvestFestivalItemDrop>;
using EventHarvestFestivalSpecialCharacterMasterData = BaseData<EventHarvestFestivalSpecialCharacter>;
using EventLandmarkSymbolMasterData = BaseData<EventLandmarkSymbol>;
using EventLeagueMasterData = BaseData<EventLeague>;
using EventLocalizeTextReplacementMasterData = BaseData<EventLocalizeTextReplacement>;
using EventScenarioMasterData = BaseData<EventScenario>;
using EventSpecialCharacterMasterData = BaseData<EventSpecialCharacter>;
using EventSummaryMasterData = BaseData<EventSummary>;
using FieldBreakableMasterData = BaseData<FieldBreakable>;
using FixedLandmarkPositionMasterData = BaseData<FixedLandmarkPosition>;
using FixedScheduleMasterData = BaseData<FixedSchedule>;
using FriendshipRankMasterData = BaseData<FriendshipRank>;
using FundPassLevelMasterData = BaseData<FundPassLevel>;
using FundPassMasterData = BaseData<FundPass>;
using GimmickMasterData = BaseData<Gimmick>;
using HardBossQuestMasterData = BaseData<HardBossQuest>;
using InGameTutorialQuestsMasterData = BaseData<InGameTutorialQuest>;
using InviteMasterData = BaseData<Invite>;
using InviteRewardMasterData = BaseData<InviteReward>;
using ItemMasterData = BaseData<Item>;
using LandmarkClueMasterData = BaseData<LandmarkClue>;
using LandmarkMasterData = BaseData<Landmark>;
using LeaderSkillMasterData = BaseData<LeaderSkill>;
using LoginBonusItemMasterData = BaseData<LoginBonusItem>;
using LoginBonusMasterData = BaseData<LoginBonus>;
using LotWorldMapPositionMasterData = BaseData<LotWorldMapPosition>;
using MainDungeonMasterData = BaseData<MainDungeon>;
using MainDungeonParamMasterData = BaseData<MainDungeonParameter>;
using MapBgmMasterData = BaseData<MapBgm>;
using MapGenerateConfigMasterData = BaseData<MapGenerateConfig>;
using MapResourceMasterData = BaseData<MapResource>;
using MissionGroupMasterData = BaseData<MissionGroup>;
using MissionMasterData = BaseData<Mission>;
using NormalAttackSkillMasterData = BaseData<NormalAttackSkill>;
using OrnamentMasterData = BaseData<Ornament>;
using OverrideMapResourceMasterData = BaseData<OverrideMapResource>;
using OverrideVignetteItemDiscoveryDataMasterData = BaseData<OverrideVignetteItemDiscoveryData>;
using PaidRecoveryStaminaMasterData = BaseData<PaidRecoveryStamina>;
using PictureBookMasterData = BaseData<PictureBook>;
using PictureBookRewardMasterData = BaseData<PictureBookReward>;
using PictureBookVignetteMasterData = BaseData<PictureBookVignette>;
using QuestDungeonMasterData = BaseData<QuestDungeon>;
using QuestDungeonParameterMasterData = BaseData<QuestDungeonParameter>;
using QuestStartConstraintMasterData = BaseData<QuestStartConstraint>;
using ReactionMasterData = BaseData<Reaction>;
using RestrictCloudMasterData = BaseData<RestrictCloud>;
using RewardReactionMasterData = BaseData<RewardReaction>;
using RewardScenarioMasterData = BaseData<RewardScenario>;
using RouletteCumulativeRewardMasterData = BaseData<RouletteCumulativeReward>;
using RouletteMasterData = BaseData<Roulette>;
using RouletteRewardMasterData = BaseData<RouletteReward>;
using SecretAreaConditionMasterData = BaseData<SecretAreaCondition>;
using SevenDaysMissionGroupMasterData = BaseData<SevenDaysMissionGroup>;
using SevenDaysMissionMasterData = BaseData<SevenDaysMission>;
using SkillAdditionalVisualBehaviorMasterData = BaseData<SkillAdditionalVisualBehavior>;
using SkillBehaviorVisualMasterData = BaseData<SkillBehaviorVisual>;
using SkillCharacterMoveBehaviorMasterData = BaseData<SkillCharacterMoveBehavior>;
using SkillGroupMasterData = BaseData<SkillGroup>;
using SkillMasterData = BaseData<Skill>;
using SkillObjectActionBehaviorMasterData = BaseData<SkillObjectActionBehavior>;
using SkillObjectActionEffectFilterMasterData = BaseData<SkillObjectActionEffectFilter>;
using SkillObjectActionEffectMasterData = BaseData<SkillObjectActionEffect>;
using SkillSequenceGroupMasterData = BaseDataList<SkillSequenceGroup>;
using SkillSequenceMasterData = BaseData<SkillSequence>;
using StoreProductMasterData = BaseData<StoreProduct>;
using SurveyPointGradeMasterData = BaseData<SurveyPointGrade>;
using TalentRankBonusMasterData = BaseData<TalentRankBonus>;
using TextMasterData = BaseData<LocalizedText>;
using TitleThemeMasterData = BaseData<TitleTheme>;
using TrainingExpMasterData = BaseData<TrainingExp>;
using TutorialMasterData = BaseData<Tutorial>;
using TutorialTipsMasterData = BaseData<TutorialTips>;
using VignetteDeliveryParameterMasterData = BaseData<VignetteDeliveryParameter>;
using VignetteItemDiscoveryDataMasterData = BaseData<VignetteItemDiscoveryData>;
using WorldMapAreaMasterData = BaseData<WorldMapArea>;
using WorldMapSectionMasterData = BaseData<WorldMapSection>;

// Some tables answer more than a look-up by key. Their indexes hold the rows of the last load.

class CharacterRankContentReleaseMasterData final : public BaseData<CharacterRankContentRelease> {
public:
    using BaseData::BaseData;
    std::vector<EnumCharacterRankContent> GetReleasedContents(int rank) const;
};

// Keeps no index and doesn't override PostLoad, so a load leaves nothing here to be rebuilt.
class ElementCharacterMasterData final : public BaseData<ElementCharacter> {
public:
    using BaseData::BaseData;
    const ElementCharacter* GetElement(const std::string& characterId, EnumElementType elementType) const;
    std::string GetDioramaId(const std::string& characterId, EnumElementType elementType) const;
};

class EnemyMasterData final : public BaseData<Enemy> {
public:
    using BaseData::BaseData;
    // At which the character or ornament is met.
    int GetMinDifficultyLevel(const std::string& vignetteId) const;

private:
    // Has to fill the index anew for the rows of each load, as the override does in the other
    // classes here.
    void PostLoad() override;
    // Holds a number for each id, while the other indexes here hold pointers to rows. An entry
    // therefore can't dangle, but it is out of date once the rows change.
    HashMap<std::string, int> _map;
};

class FixedLocationQuestMasterData final : public BaseData<FixedLocationQuest> {
public:
    using BaseData::BaseData;
    // Looks against the direction in which the quests are linked, which is why the table needs an
    // index for it.
    const FixedLocationQuest* GetPreviousQuest(const std::string& questId) const;

private:
    void PostLoad() override;
    // The key is the id of the following quest: if quest "a" leads to "b", the entry is "b" with a
    // pointer to "a". There is room for one previous quest for each id.
    HashMap<std::string, const FixedLocationQuest*> _nextQuestIdToPreviousQuestMap;
};

class FundPassLevelRewardMasterData final : public BaseData<FundPassLevelReward> {
public:
    using BaseData::BaseData;
    // The vector belongs to the caller, but its pointers lead to rows of the table, so they
    // shouldn't be kept across another load.
    std::vector<const FundPassLevelReward*> GetByFundPassLevelId(const std::string& levelId) const;

private:
    void PostLoad() override;
    // Several rewards may share a level, hence a list for each id.
    HashMap<std::string, std::vector<const FundPassLevelReward*>> _fundPassLevelIdMap;
};

class FundPassLevelRewardOverwriteMasterData final : public BaseData<FundPassLevelRewardOverwrite> {
public:
    using BaseData::BaseData;
    const FundPassLevelRewardOverwrite* GetByGroupIdAndRewardId(
        const std::string& fundPassLevelRewardOverwriteGroupId, const std::string& levelRewardId) const;

private:
    void PostLoad() override;
    // Two ids go into a single string here, so PostLoad and the look-up have to join them in the
    // same way and order.
    HashMap<std::string, const FundPassLevelRewardOverwrite*> _groupIdAndRewardIdMap;
};

// Its rows have no key that the base could search by, so the index is the way to a rate.
class GrowthGroupMasterData final : public BaseDataList<GrowthGroup> {
public:
    using BaseDataList::BaseDataList;
    float GetRate(StatusCurveType type, int rarity, int level) const;  // throws for a rarity without a rate

private:
    void PostLoad() override;
    // Two steps, with an int for the inner one. The inner map is hashed, which suits exact
    // look-ups but gives no order to walk through.
    HashMap<std::string, HashMap<int, const GrowthGroup*>> _map;
};

// Converts between levels and experience for characters and ornaments, each with a group of rows
// of its own.
class LevelGroupMasterData final : public BaseDataList<LevelGroup> {
public:
    using BaseDataList::BaseDataList;
    // Throws for others than characters and ornaments.
    static const std::string& GroupId(DioramaPlacementType type);
    int GetNeedExp(DioramaPlacementType type, int level) const;
    // Takes 64 bits for the experience, while GetNeedExp returns an int: a sum above 2147483647
    // can still be passed.
    int GetLevel(DioramaPlacementType type, int64_t exp) const;

private:
    void PostLoad() override;
    // The inner map is ordered, unlike the one of GrowthGroupMasterData, so a group can be walked
    // in ascending order or searched for the nearest entry.
    HashMap<std::string, std::map<int, const LevelGroup*>> _map;
};

class MaxLevelMasterData final : public BaseData<MaxLevel> {
public:
    using BaseData::BaseData;
    int GetMaxLevel(EnumVignetteItemType type, int rarity, int rank) const;

private:
    void PostLoad() override;
    // The key matches the three arguments of GetMaxLevel. All parts are plain ints, so the
    // compiler wouldn't notice a swap: (1, 2, 3) and (1, 3, 2) are different entries. The order
    // has to be the same in PostLoad and in the look-up.
    HashMap<std::tuple<int, int, int>, const MaxLevel*> _map;
};

class PictureBookContentMasterData final : public BaseData<PictureBookContent> {
public:
    using BaseData::BaseData;
    std::vector<const PictureBookContent*> GetContentsByType(const std::string& pictureBookId,
                                                             EnumVignetteItemType type) const;
    // An id alone is no key of _contentMap, which wants a type with it.
    std::vector<const PictureBookContent*> GetContentsByPictureBookId(const std::string& pictureBookId) const;

private:
    void PostLoad() override;
    // The type is kept as an int beside the id. The standard library has no hash for pairs or
    // tuples, so HashMap has to supply one.
    HashMap<std::pair<std::string, int>, std::vector<const PictureBookContent*>> _contentMap;
};

class PictureBookVignetteItemMasterData final : public BaseData<PictureBookVignetteItem> {
public:
    using BaseData::BaseData;
    // Returns rows, not ids as the name suggests. The type comes first here, the other way round
    // than in GetContentsByType.
    std::vector<const PictureBookVignetteItem*> GetVignetteItemIdsByType(
        EnumVignetteItemType type, const std::string& pictureBookVignetteId) const;

private:
    void PostLoad() override;
    // The id comes first in the key, although the look-up takes it second.
    HashMap<std::pair<std::string, int>, std::vector<const PictureBookVignetteItem*>> _typeCharacterMap;
};

class StageDropMasterData final : public BaseData<StageDrop> {
public:
    using BaseData::BaseData;
    // The rows are pointed to, not copied, and hold for the current load.
    std::vector<const StageDrop*> GetGroup(const std::string& groupId) const;

private:
    void PostLoad() override;
    // One group has many rows, so each id leads to a list; the base finds single rows by their own
    // Id.
    HashMap<std::string, std::vector<const StageDrop*>> _groupMap;
};

class VignetteCharacterMultiplierMasterData final : public BaseData<VignetteCharacterMultiplier> {
public:
    using BaseData::BaseData;
    // The result can be applied without a check for the rank, as a rank that has no row gets a
    // neutral one.
    const VignetteCharacterMultiplier* GetByRank(int rank) const;  // one that changes nothing for others
};

}  // namespace game::data
