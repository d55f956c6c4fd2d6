#pragma once

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/records/Periods.h"
#include "framework/localization/Localization.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"
#include "platform/record/Json.h"

// How the game reads its fixed tables. An accessor keeps nothing: every call asks the table as it is. Members
// and arguments that are asked for by IMstX get the MstX; there is no other implementation, since tests can
// fill the tables themselves. Get gives the table's answer for a missing key (MasterTables.h), every other
// look-up none unless it says otherwise.
namespace game::data {

struct MapBgmPath;
struct UserCharacter;
struct UserDungeon;
enum class EnumCampaignType : int32_t;
enum class EnumEventSummaryType : int32_t;
enum class EnumFundPassType : int32_t;
enum class EnumTrainingExpType : int32_t;
enum class EnumTutorialType : int32_t;

template <class T>
using Found = std::vector<const T*>;

template <class Table>
class Mst : public Object {
public:
    using Row = typename Table::Row;

    const Row* Get(const std::string& masterId) const { return Master<Table>().Get(masterId); }
    Rows<Row> GetAll() const { return Master<Table>().GetAll(); }
};

using MstBiomeOverrideMapResources = Mst<BiomeOverrideMapResourceMasterData>;
using IMstBiomeOverrideMapResources = MstBiomeOverrideMapResources;
using MstBuffs = Mst<BuffMasterData>;
using IMstBuffs = MstBuffs;
using MstBuffVfxes = Mst<BuffVFXMasterData>;
using IMstBuffVfxes = MstBuffVfxes;
using MstCharacterParameters = Mst<CharacterParameterMasterData>;
using IMstCharacterParameters = MstCharacterParameters;
using MstClientPaths = Mst<ClientPathMasterData>;
using IMstClientPaths = MstClientPaths;
using MstClue = Mst<ClueMasterData>;
using IMstClue = MstClue;
using MstClueCategory = Mst<ClueCategoryMasterData>;
using IMstClueCategory = MstClueCategory;
using MstDioramas = Mst<DioramaMasterData>;
using IMstDioramas = MstDioramas;
using MstDuelBattleChallengerReward = Mst<DuelBattleChallengerRewardMasterData>;
using IMstDuelBattleChallengerReward = MstDuelBattleChallengerReward;
using MstElementOrnaments = Mst<ElementOrnamentMasterData>;
using IMstElementOrnaments = MstElementOrnaments;
using MstEnemyGroups = Mst<EnemyGroupMasterData>;
using IMstEnemyGroups = MstEnemyGroups;
using MstEnemyMultiplierValue = Mst<EnemyMultiplierValueMasterData>;
using IMstEnemyMultiplierValue = MstEnemyMultiplierValue;
using MstEngagement = Mst<EngagementMasterData>;
using IMstEngagement = MstEngagement;
using MstEventExParams = Mst<EventExParamMasterData>;
using IMstEventExParams = MstEventExParams;
using MstEventLandmarkSymbols = Mst<EventLandmarkSymbolMasterData>;
using IMstEventLandmarkSymbols = MstEventLandmarkSymbols;
using MstEventSpecialCharacters = Mst<EventSpecialCharacterMasterData>;
using IMstEventSpecialCharacters = MstEventSpecialCharacters;
using MstFieldBreakables = Mst<FieldBreakableMasterData>;
using IMstFieldBreakables = MstFieldBreakables;
using MstFixedLandmarkPositions = Mst<FixedLandmarkPositionMasterData>;
using IMstFixedLandmarkPositions = MstFixedLandmarkPositions;
using MstFixedSchedule = Mst<FixedScheduleMasterData>;
using IMstFixedSchedule = MstFixedSchedule;
using MstGimmicks = Mst<GimmickMasterData>;
using IMstGimmicks = MstGimmicks;
using MstHardBossQuests = Mst<HardBossQuestMasterData>;
using IMstHardBossQuests = MstHardBossQuests;
using MstInGameTutorialQuests = Mst<InGameTutorialQuestsMasterData>;
using IMstInGameTutorialQuests = MstInGameTutorialQuests;
using MstInviteRewardItems = Mst<InviteRewardMasterData>;
using IMstInviteRewardItems = MstInviteRewardItems;
using MstInvites = Mst<InviteMasterData>;
using IMstInvites = MstInvites;
using MstLandmarkClues = Mst<LandmarkClueMasterData>;
using IMstLandmarkClues = MstLandmarkClues;
using MstLoginBonuses = Mst<LoginBonusMasterData>;
using IMstLoginBonuses = MstLoginBonuses;
using MstLoginBonusItems = Mst<LoginBonusItemMasterData>;
using IMstLoginBonusItems = MstLoginBonusItems;
using MstLotWorldMapPositions = Mst<LotWorldMapPositionMasterData>;
using IMstLotWorldMapPositions = MstLotWorldMapPositions;
using MstMapGenerateConfigs = Mst<MapGenerateConfigMasterData>;
using IMstMapGenerateConfigs = MstMapGenerateConfigs;
using MstMapResources = Mst<MapResourceMasterData>;
using IMstMapResources = MstMapResources;
using MstMissions = Mst<MissionMasterData>;
using IMstMissions = MstMissions;
using MstNormalAttackSkills = Mst<NormalAttackSkillMasterData>;
using IMstNormalAttackSkills = MstNormalAttackSkills;
using MstOverrideMapResources = Mst<OverrideMapResourceMasterData>;
using IMstOverrideMapResources = MstOverrideMapResources;
using MstPaidRecoveryStamina = Mst<PaidRecoveryStaminaMasterData>;
using IMstPaidRecoveryStamina = MstPaidRecoveryStamina;
using MstPictureBooks = Mst<PictureBookMasterData>;
using IMstPictureBooks = MstPictureBooks;
using MstQuestDungeonParameters = Mst<QuestDungeonParameterMasterData>;
using IMstQuestDungeonParameters = MstQuestDungeonParameters;
using MstQuestStartConstraints = Mst<QuestStartConstraintMasterData>;
using IMstQuestStartConstraints = MstQuestStartConstraints;
using MstReactions = Mst<ReactionMasterData>;
using IMstReactions = MstReactions;
using MstRewardReaction = Mst<RewardReactionMasterData>;
using IMstRewardReaction = MstRewardReaction;
using MstRouletteCumulativeReward = Mst<RouletteCumulativeRewardMasterData>;
using IMstRouletteCumulativeReward = MstRouletteCumulativeReward;
using MstRouletteReward = Mst<RouletteRewardMasterData>;
using IMstRouletteReward = MstRouletteReward;
using MstSevenDaysMissionGroups = Mst<SevenDaysMissionGroupMasterData>;
using IMstSevenDaysMissionGroups = MstSevenDaysMissionGroups;
using MstSevenDaysMissions = Mst<SevenDaysMissionMasterData>;
using IMstSevenDaysMissions = MstSevenDaysMissions;
using MstSkillAdditionalVisualBehaviors = Mst<SkillAdditionalVisualBehaviorMasterData>;
using IMstSkillAdditionalVisualBehaviors = MstSkillAdditionalVisualBehaviors;
using MstSkillBehaviorVisuals = Mst<SkillBehaviorVisualMasterData>;
using IMstSkillBehaviorVisuals = MstSkillBehaviorVisuals;
using MstSkillCharacterMoveBehaviors = Mst<SkillCharacterMoveBehaviorMasterData>;
using IMstSkillCharacterMoveBehaviors = MstSkillCharacterMoveBehaviors;
using MstSkillGroups = Mst<SkillGroupMasterData>;
using IMstSkillGroups = MstSkillGroups;
using MstSkillObjectActionBehaviors = Mst<SkillObjectActionBehaviorMasterData>;
using IMstSkillObjectActionBehaviors = MstSkillObjectActionBehaviors;
using MstSkillObjectActionEffects = Mst<SkillObjectActionEffectMasterData>;
using IMstSkillObjectActionEffects = MstSkillObjectActionEffects;
using MstSkills = Mst<SkillMasterData>;
using IMstSkills = MstSkills;
using MstSkillSequences = Mst<SkillSequenceMasterData>;
using IMstSkillSequences = MstSkillSequences;
using MstStageDrops = Mst<StageDropMasterData>;
using IMstStageDrops = MstStageDrops;
using MstStoreProducts = Mst<StoreProductMasterData>;
using IMstStoreProducts = MstStoreProducts;
using MstSurveyPointGrade = Mst<SurveyPointGradeMasterData>;
using IMstSurveyPointGrade = MstSurveyPointGrade;
using MstTalentRankBonuses = Mst<TalentRankBonusMasterData>;
using IMstTalentRankBonuses = MstTalentRankBonuses;
using MstTitleThemes = Mst<TitleThemeMasterData>;
using IMstTitleThemes = MstTitleThemes;
using MstWorldMapSections = Mst<WorldMapSectionMasterData>;
using IMstWorldMapSections = MstWorldMapSections;

// ---- Constants and texts

struct MstConstKeyDef {
    static constexpr const char* RAID_BATTLE_TIME_LIMIT = "RAID_BATTLE_TIME_LIMIT";
    static constexpr const char* FRIEND_BATTLE_TIME_LIMIT = "FRIEND_BATTLE_TIME_LIMIT";
    static constexpr const char* GENERAL_GACHA_TICKET_ITEM_ID = "GENERAL_GACHA_TICKET_ITEM_ID";
    static constexpr const char* HIDE_TARGET_SEARCH_RANGE = "HIDE_TARGET_SEARCH_RANGE";
    static constexpr const char* SURVEY_POINT_HIDE_BONUS_BREAKABLE = "SURVEY_POINT_HIDE_BONUS_BREAKABLE";
    static constexpr const char* SURVEY_POINT_HIDE_BONUS_COIN = "SURVEY_POINT_HIDE_BONUS_COIN";
    static constexpr const char* SURVEY_POINT_HIDE_BONUS_ENEMY = "SURVEY_POINT_HIDE_BONUS_ENEMY";
    static constexpr const char* SURVEY_POINT_HIDE_BONUS_GIMMICK = "SURVEY_POINT_HIDE_BONUS_GIMMICK";
    static constexpr const char* PVP_CHARACTER_DEFEAT_REWARD_TENSION_NUM =
        "PVP_CHARACTER_DEFEAT_REWARD_TENSION_NUM";
    static constexpr const char* PVP_REWARD_TENSION_RATE = "PVP_REWARD_TENSION_RATE";
    static constexpr const char* PVP_INITIAL_SKILL_COOLDOWN_TIME = "PVP_INITIAL_SKILL_COOLDOWN_TIME";
    static constexpr const char* SURVEY_POINT_COMBO_RATE = "SURVEY_POINT_COMBO_RATE";
    static constexpr const char* HEAVILY_DAMAGE_THRESHOLED = "HEAVILY_DAMAGE_THRESHOLED";
    static constexpr const char* DUEL_BATTLE_TIME_LIMIT = "DUEL_BATTLE_TIME_LIMIT";
    static constexpr const char* DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_2 =
        "DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_2";
    static constexpr const char* DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_3 =
        "DUEL_BATTLE_OPPONENT_UPDATE_COST_DIA_NUM_3";
    static constexpr const char* DUEL_BATTLE_TICKET_COST_DIA_NUM_FORMAT =
        "DUEL_BATTLE_TICKET_COST_DIA_NUM_{0}";
    static constexpr const char* DUEL_BATTLE_TICKET_COST_RECOVERY_MAX =
        "DUEL_BATTLE_TICKET_COST_RECOVERY_MAX";
    static constexpr const char* DEFAULT_DIORAMA_ID = "DEFAULT_DIORAMA_ID";
    static constexpr const char* DUEL_BATTLE_TICKET_RECOVERY_NUM = "DUEL_BATTLE_TICKET_RECOVERY_NUM";
    static constexpr const char* EVENT_AREA_TRIGGER_MAINDUNGEON_ID = "NEW_EVENT_AREA_TRIGGER_MAINDUNGEON_ID";
    static constexpr const char* TRAINING_ELEMENT_MATCH_BONUS = "TRAINING_ELEMENT_MATCH_BONUS";
    static constexpr const char* RANKUP_EXP_RATE = "RANKUP_EXP_RATE";
    static constexpr const char* TUTORIAL_TAP_INTERRUPTER_DURATION = "TUTORIAL_TAP_INTERRUPTER_DURATION";
    static constexpr const char* TUTORIAL_TAP_SKILL_TARGET_INTERRUPTER_DURATION =
        "TUTORIAL_TAP_SKILL_TARGET_INTERRUPTER_DURATION";
    static constexpr const char* PICTURE_BOOK_SURVEY_RANK_UP_THRESHOLD =
        "PICTURE_BOOK_SURVEY_RANK_UP_THRESHOLD";
    static constexpr const char* PICTURE_BOOK_SURVEY_RANK_REWARD_DIAMOND_NUM =
        "PICTURE_BOOK_SURVEY_RANK_REWARD_DIAMOND_NUM";
    static constexpr const char* SET_DUNGEON_INFOS_PARTITION = "SET_DUNGEON_INFOS_PARTITION";
    static constexpr const char* SURVEY_POINT_RATE_STRONG_ENEMY = "SURVEY_POINT_RATE_STRONG_ENEMY";
    static constexpr const char* SURVEY_POINT_RATE_ENCLOSE_ENEMY = "SURVEY_POINT_RATE_ENCLOSE_ENEMY";
    static constexpr const char* SURVEY_POINT_RATE_ESCAPE_ENEMY = "SURVEY_POINT_RATE_ESCAPE_ENEMY";
    static constexpr const char* REMOVE_QUEST_ADD_ITEM_ID = "REMOVE_QUEST_ADD_ITEM_ID";
    static constexpr const char* REMOVE_QUEST_ADD_ITEM_COUNT = "REMOVE_QUEST_ADD_ITEM_COUNT";
    static constexpr const char* TUTORIAL_CLOUD_POSITION = "TUTORIAL_CLOUD_POSITION";
    static constexpr const char* QUICK_DIG_PASS_ICON_ID = "QUICK_DIG_PASS_ICON_ID";
    static constexpr const char* NEW_RELIC_MAX_EVENT_POOL_SIZE = "NEW_RELIC_MAX_EVENT_POOL_SIZE";
    static constexpr const char* PAYMENT_DISABLE_DATE = "PAYMENT_DISABLE_DATE";
    static constexpr const char* DIG_MILEAGE_DISABLE_DATE = "DIG_MILEAGE_DISABLE_DATE";
};

// Constants are texts. One that is missing or can't be read as the type gives the default.
class MstConst final : public Mst<ConstMasterData> {
public:
    int GetValue(const std::string& key, int def = 0) const;
    int64_t GetValueLong(const std::string& key, int64_t def = 0) const;
    float GetValueFloat(const std::string& key, float def = 0) const;
    std::string GetValueString(const std::string& key, const std::string& def = {}) const;
    Vector3 GetLtoV3(const std::string& key) const;  // zero unless there are three numbers
    // From JSON, which may be escaped and in quotes.
    template <class T>
    std::optional<T> GetList(const std::string& key) const {
        T value{};
        return ReadValue(key, ValueTypeOf<T>(), &value) ? std::optional(std::move(value)) : std::nullopt;
    }
    template <class T>
    T GetValueConvertedJson(const std::string& key, T def = {}) const {
        return GetList<T>(key).value_or(std::move(def));
    }

private:
    bool ReadValue(const std::string& key, const ValueType& type, void* value) const;
};
using IMstConst = MstConst;

class MstTexts final : public Mst<TextMasterData>, public ITextMaster {
public:
    const std::string* FindText(std::string_view key) const override;
};
using IMstTexts = MstTexts;

// ---- Characters, ornaments, and how they grow

class MstCharacters final : public Mst<CharacterMasterData> {
public:
    Found<Character> GetFilteredByCharacterIds(
        const std::vector<std::string>& characterIds) const;  // one for each id
};
using IMstCharacters = MstCharacters;

class MstOrnaments final : public Mst<OrnamentMasterData> {
public:
    Found<Ornament> GetFilteredByOrnamentIds(const std::vector<std::string>& ornamentIds) const;
    int GetRarity(const std::string& ornamentId) const;
};
using IMstOrnaments = MstOrnaments;

class MstElementCharacters final : public Mst<ElementCharacterMasterData> {
public:
    const ElementCharacter* GetElement(const std::string& characterId, EnumElementType elementType) const {
        return Master<ElementCharacterMasterData>().GetElement(characterId, elementType);
    }
};
using IMstElementCharacters = MstElementCharacters;

class MstCharacterRankContentReleases final : public Mst<CharacterRankContentReleaseMasterData> {
public:
    std::vector<EnumCharacterRankContent> GetReleasedContents(int rank) const {
        return Master<CharacterRankContentReleaseMasterData>().GetReleasedContents(rank);
    }
};
using IMstCharacterRankContentReleases = MstCharacterRankContentReleases;

class MstMaxLevels final : public Mst<MaxLevelMasterData> {  // 1 for what no row names
public:
    int GetMaxRank(EnumVignetteItemType type, int rarity) const;
    int GetMaxLevel(EnumVignetteItemType type, int rarity) const;  // at the highest rank
    int GetMaxLevelWithRank(EnumVignetteItemType type, int rank) const;
    int GetMaxLevel(EnumVignetteItemType type, int rarity, int rank) const;
    bool IsLevelMax(EnumVignetteItemType type, int rank, int rarity, int level) const;
};
using IMstMaxLevels = MstMaxLevels;

class MstTrainingExp final : public Object {
public:
    const TrainingExp* Get(EnumTrainingExpType trainingExpType, int rarity, int rank) const;
};
using IMstTrainingExp = MstTrainingExp;

class MstFriendshipRanks final : public Mst<FriendshipRankMasterData> {
public:
    using Mst::Get;
    const FriendshipRank* Get(int rank) const;
};
using IMstFriendshipRanks = MstFriendshipRanks;

class MstLevelGroups final : public Mst<LevelGroupMasterData> {
public:
    int GetNeedExp(DioramaPlacementType type, int level) const {
        return Master<LevelGroupMasterData>().GetNeedExp(type, level);
    }
};
using IMstLevelGroups = MstLevelGroups;

class MstGrowthGroups final : public Mst<GrowthGroupMasterData> {
public:
    GrowthGroupMasterData& Master() const { return data::Master<GrowthGroupMasterData>(); }
};
using IMstGrowthGroups = MstGrowthGroups;

class MstVignetteCharacterMultiplier final : public Mst<VignetteCharacterMultiplierMasterData> {
public:
    const VignetteCharacterMultiplier* GetByRank(int rank) const {
        return Master<VignetteCharacterMultiplierMasterData>().GetByRank(rank);
    }
};
using IMstVignetteCharacterMultiplier = MstVignetteCharacterMultiplier;

// ---- Skills

// The row for a rank: of that rank, or of the highest below it, or else the empty one.
struct LeaderSkillPicker {
    static const LeaderSkill& PickLowNearLeaderSkill(const std::string& leaderSkillId, int rank,
                                                     const Rows<LeaderSkill>& dataList);
};
struct DiscoverySkillPicker {
    static const DiscoverySkill& PickDiscoverySkill(const std::string& discoverySkillGroupId, int rank,
                                                    const Rows<DiscoverySkill>& dataList);
};

class MstLeaderSkills final : public Object {
public:
    const LeaderSkill* Get(const std::string& leaderSkillId, int rank) const;  // of exactly that rank
    const LeaderSkill* GetSpecificLeaderSKillText(const std::string& leaderSkillId, int rank) const {
        return Get(leaderSkillId, rank);
    }
    const LeaderSkill* GetUsable(const std::string& leaderSkillId, int rank) const;
    bool CanObtainLeaderSkill(const std::string& masterDataLeaderSkillId) const;
    std::optional<int> GetNextObtainableLeaderSkillRank(const std::string& masterDataLeaderSkillId,
                                                        int rank) const;
};
using IMstLeaderSkills = MstLeaderSkills;

class MstDiscoverySkills final : public Mst<DiscoverySkillMasterData> {
public:
    const DiscoverySkill* GetUsable(const std::string& discoverySkillGroupId, int rank) const;
};
using IMstDiscoverySkills = MstDiscoverySkills;

class MstSkillObjectActionEffectFilters final : public Mst<SkillObjectActionEffectFilterMasterData> {
public:
    Found<SkillObjectActionEffectFilter> GetFilters(const std::string& filterId) const;
};
using IMstSkillObjectActionEffectFilters = MstSkillObjectActionEffectFilters;

class MstSkillSequenceGroups final : public Mst<SkillSequenceGroupMasterData> {
public:
    Found<SkillSequenceGroup> FindBySequenceId(const std::string& masterId) const;
};
using IMstSkillSequenceGroups = MstSkillSequenceGroups;

// ---- Enemies and where they live

class MstEnemies final : public Mst<EnemyMasterData> {
public:
    int GetMinEncounterDifficultyLevel(const std::string& vignetteId) const {
        return Master<EnemyMasterData>().GetMinDifficultyLevel(vignetteId);
    }
};
using IMstEnemies = MstEnemies;

// The row of the place with the highest difficulty that is reached. An empty id gives the empty row.
class MstEnemyMultiplierTarget final : public Mst<EnemyMultiplierTargetMasterData> {
public:
    const EnemyMultiplierTarget* GetByMainDungeonId(const std::string& mainDungeonId,
                                                    int difficultyLevel = 1) const;
    const EnemyMultiplierTarget* GetByFixedLocationQuestId(const std::string& fixedLocationQuestId,
                                                           int difficultyLevel = 1) const;
    const EnemyMultiplierTarget* GetBySectionId(const std::string& sectionId, int difficultyLevel = 1) const;
};
using IMstEnemyMultiplierTarget = MstEnemyMultiplierTarget;

struct EnemyMultiplierTargetPicker {
    // By the dungeon, else by the quest, else by the section.
    static const EnemyMultiplierTarget* PickEnemyMultiplierTarget(const IMstEnemyMultiplierTarget* self,
                                                                  const std::string& mainDungeonId,
                                                                  const std::string& fixedLocationQuestId,
                                                                  const std::string& sectionId,
                                                                  int difficultyLevel);
};

class MstBiomes final : public Mst<BiomeMasterData> {
public:
    using Mst::Get;
    const Biome* Get(const std::string& biome, const std::string& areaId) const;
    float GetBiomeRate(const Enemy& enemy, const std::string& biomeName,
                       const std::string& worldMapAreaId) const;
    float GetBiomeRate(const FieldBreakable& fieldBreakable, const std::string& biomeName,
                       const std::string& worldMapAreaId) const;
};
using IMstBiomes = MstBiomes;

class MstDifficultyLevels final : public Mst<DifficultyLevelMasterData> {
public:
    const DifficultyLevel* GetUsable(int difficultyLevel) const;
};
using IMstDifficultyLevels = MstDifficultyLevels;

struct SurveyPointObtainedParam {
    float Rate = 0;
    int Count = 0;
    bool IsEmpty() const { return Rate == 0 && Count == 0; }
};

// ---- The world map

class MstWorldMapAreas final : public Mst<WorldMapAreaMasterData> {
public:
    const WorldMapArea* GetByAreaId(const std::string& areaId) const;
    const WorldMapArea* GetAvailableArea(const std::string& masterId, const DateTimeOffset& now) const;
};
using IMstWorldMapAreas = MstWorldMapAreas;

class MstAreaList final : public Mst<AreaListMasterData> {
public:
    const AreaList* GetByAreaId(const std::string& areaId) const;
};
using IMstAreaList = MstAreaList;

class MstRestrictClouds final : public Mst<RestrictCloudMasterData> {
public:
    Found<RestrictCloud> GetNonAlreadyEndAll(const DateTimeOffset& currentTime) const;
    std::vector<std::string> GetHideCloudAreaIds(const DateTimeOffset& currentTime) const;
    std::vector<std::string> GetShowCloudAreaIds(const DateTimeOffset& currentTime) const;
};
using IMstRestrictClouds = MstRestrictClouds;

class MstLandmarks final : public Mst<LandmarkMasterData> {
public:
    Found<Landmark> GetAllByFixedPositionId(const std::string& fixedPositionId) const;
};
using IMstLandmarks = MstLandmarks;

class MstMainDungeons final : public Mst<MainDungeonMasterData> {
public:
    Found<MainDungeon> GetByWorldMapAreaId(const std::string& worldMapAreaId) const;
    const MainDungeon* GetLatestNormalMainDungeon() const;  // the first that ends its chain in a normal area
    std::string GetNextMainDungeonId(const std::string& mainDungeonId) const;
    std::string GetPrevMainDungeonId(const std::string& mainDungeonId) const;
};
using IMstMainDungeons = MstMainDungeons;

class MstMainDungeonParams final : public Mst<MainDungeonParamMasterData> {
public:
    const MainDungeonParameter* GetByMainDungeonId(const std::string& mainDungeonId) const;
};
using IMstMainDungeonParams = MstMainDungeonParams;

class MstQuestDungeons final : public Mst<QuestDungeonMasterData> {
public:
    using Mst::Get;
    const QuestDungeon* Get(EnumDungeonType type, const std::string& areaId) const;  // else the empty row
};
using IMstQuestDungeons = MstQuestDungeons;

class MstFixedLocationQuests final : public Mst<FixedLocationQuestMasterData> {
public:
    const FixedLocationQuest* GetPreviousQuest(const FixedLocationQuest& fixedLocationQuest) const;
};
using IMstFixedLocationQuests = MstFixedLocationQuests;

class MstSecretAreaCondition final : public Mst<SecretAreaConditionMasterData> {
public:
    const SecretAreaCondition* GetByAreaId(const std::string& areaId) const;
};
using IMstSecretAreaCondition = MstSecretAreaCondition;

class MstMapBgms final : public Mst<MapBgmMasterData> {
public:
    MapBgmPath GetBgmPathByMapResourceId(const std::string& mapResourceId) const;
    MapBgmPath GetBgmPathByUserDungeon(const UserDungeon* userDungeon) const;
};
using IMstMapBgms = MstMapBgms;

// ---- Events

class MstEventSummaries final : public Mst<EventSummaryMasterData> {
public:
    using Mst::Get;
    // The first that is open, of whatever type.
    const EventSummary* Get(const DateTimeOffset& time, EnumEventSummaryType eventSummaryType = {}) const;
    const EventSummary* GetLeaguesByEventLeagueGroupId(const std::string& eventLeagueGroupId) const;
    const EventSummary* GetRotationDuelBattle() const;  // the latest, also one that is over
};
using IMstEventSummaries = MstEventSummaries;

class MstEventLeague final : public Mst<EventLeagueMasterData> {
public:
    Found<EventLeague> GetLeaguesByGroupId(const std::string& groupId) const;
    bool IsLeagueOpenByGroupId(const std::string& groupId) const;
};
using IMstEventLeague = MstEventLeague;

class MstEventDuelBattles final : public Mst<EventDuelBattleMasterData> {
public:
    const EventDuelBattle* GetByEventSummaryId(const std::string& eventSummaryId) const;
};
using IMstEventDuelBattles = MstEventDuelBattles;

class MstEventScenario final : public Mst<EventScenarioMasterData> {
public:
    const EventScenario* GetCurrent(const DateTimeOffset& time) const;
    Found<EventScenario> GetCurrentAll(const DateTimeOffset& time) const;  // the earliest first
};
using IMstEventScenario = MstEventScenario;

class MstEventHarvestFestivalItemDrop final : public Mst<EventHarvestFestivalItemDropMasterData> {
public:
    using Mst::Get;
    const EventHarvestFestivalItemDrop* Get(const std::string& eventSummaryId, const std::string& area,
                                            const std::string& section) const;
    const EventHarvestFestivalItemDrop* GetByItemId(const std::string& itemId) const;
    const EventHarvestFestivalItemDrop* GetByEventId(const std::string& eventId) const;
    // Empty without a row.
    std::string GetDropItemId(const std::string& eventSummaryId, const std::string& area,
                              const std::string& section) const;
    std::string GetDropItemId(const std::string& eventSummaryId) const;
    std::vector<std::string> GetDropItemIds(const std::string& eventSummaryId) const;
    bool IsEventItem(const std::string& itemId) const { return GetByItemId(itemId) != nullptr; }
};
using IMstEventHarvestFestivalItemDrop = MstEventHarvestFestivalItemDrop;

class MstEventHarvestFestivalSpecialCharacters final
    : public Mst<EventHarvestFestivalSpecialCharacterMasterData> {
public:
    using Mst::GetAll;
    Found<EventHarvestFestivalSpecialCharacter> GetAll(const DateTimeOffset& date,
                                                       const std::string& eventSummaryId) const;
    Found<EventHarvestFestivalSpecialCharacter> GetAll(const DateTimeOffset& date) const;
    Found<EventHarvestFestivalSpecialCharacter> GetAllOderByDescendingBonusRate(
        const DateTimeOffset& date, const std::string& eventSummaryId) const;
    // Each character adds its bonus at the best rank that it has reached.
    double GetItemCountBonusRate(const std::vector<UserCharacter>& userCharacters, const DateTimeOffset& date,
                                 const std::string& eventSummaryId) const;
};
using IMstEventHarvestFestivalSpecialCharacters = MstEventHarvestFestivalSpecialCharacters;

class MstEventLocalizeTextReplacements final : public Mst<EventLocalizeTextReplacementMasterData> {
public:
    std::string GetReplaceTextId(const std::string& eventSummaryId, const std::string& localizeId) const;
};
using IMstEventLocalizeTextReplacements = MstEventLocalizeTextReplacements;

// ---- The picture book

class MstPictureBookContents final : public Mst<PictureBookContentMasterData> {
public:
    Found<PictureBookContent> GetFilteredByPictureBookIds(
        const std::vector<std::string>& pictureBookIds) const;
    std::vector<std::string> GetCharacterIdsByPictureBookId(const std::string& pictureBookId) const;
    std::vector<std::string> GetOrnamentIdsByPictureBookId(const std::string& pictureBookId) const;
};
using IMstPictureBookContents = MstPictureBookContents;

class MstPictureBookRewards final : public Mst<PictureBookRewardMasterData> {
public:
    Found<PictureBookReward> GetFilteredByPictureBookId(const std::string& pictureBookId) const;
};
using IMstPictureBookRewards = MstPictureBookRewards;

class MstPictureBookVignettes final : public Mst<PictureBookVignetteMasterData> {
public:
    Found<PictureBookVignette> GetFilteredByPictureBookId(const std::string& pictureBookId) const;
    Found<PictureBookVignette> GetFilteredByPictureBookIds(
        const std::vector<std::string>& pictureBookIds) const;
    Found<PictureBookVignette> GetFilteredByVignetteIds(const std::vector<std::string>& vignetteIds) const;
    bool HasVignetteListByPictureBookId(const std::string& pictureBookId) const {
        return !GetFilteredByPictureBookId(pictureBookId).empty();
    }
};
using IMstPictureBookVignettes = MstPictureBookVignettes;

class MstPictureBookVignetteItems final : public Object {
public:
    Found<PictureBookVignetteItem> GetAll(EnumVignetteItemType type) const;
    Found<PictureBookVignetteItem> GetFilteredByVignetteIds(
        EnumVignetteItemType type, const std::vector<std::string>& vignetteIds) const;
};
using IMstPictureBookVignetteItems = MstPictureBookVignetteItems;

class MstVignetteDeliveryParameters final : public Mst<VignetteDeliveryParameterMasterData> {
public:
    using Mst::Get;
    // A character comes in its own element when the parameter names none.
    VignetteDeliveryParameter Get(const std::string& vignetteDeliveryId, EnumItemType itemType,
                                  const std::string& itemId) const;
};
using IMstVignetteDeliveryParameters = MstVignetteDeliveryParameters;

class MstVignetteItemDiscoveryDataList final : public Mst<VignetteItemDiscoveryDataMasterData> {
public:
    const VignetteItemDiscoveryData* GetYoungestAreaData(
        const std::string& masterId) const;  // of the first area
    const VignetteItemDiscoveryData* GetFilteredByAreaId(const std::string& masterId,
                                                         const std::string& areaId) const;
};
using IMstVignetteItemDiscoveryDataList = MstVignetteItemDiscoveryDataList;

class MstOverrideVignetteItemDiscoveryData final : public Mst<OverrideVignetteItemDiscoveryDataMasterData> {
public:
    const OverrideVignetteItemDiscoveryData* GetYoungestAreaData(const std::string& masterId) const;
    // Else the row that counts in every area.
    const OverrideVignetteItemDiscoveryData* GetFilteredByAreaId(const std::string& masterId,
                                                                 const std::string& areaId) const;
};
using IMstOverrideVignetteItemDiscoveryData = MstOverrideVignetteItemDiscoveryData;

// ---- Items, tutorials, logs, campaigns, passes

class MstItems final : public Mst<ItemMasterData> {
public:
    using Mst::Get;
    const Item* Get(EnumItemType type, const std::string& masterId) const;  // none of another type
    const Item* GetCoin() const;
    bool CheckItemType(EnumItemType type, const std::string& masterId) const {
        return Get(type, masterId) != nullptr;
    }
    std::string GetIconName(EnumItemType type, const std::string& masterId) const;
};
using IMstItems = MstItems;

class MstAmountConvertItems final : public Mst<AmountConvertItemMasterData> {
public:
    const AmountConvertItem* GetFromBaseItemId(const std::string& baseItemId) const;
};
using IMstAmountConvertItems = MstAmountConvertItems;

class MstTutorials final : public Mst<TutorialMasterData> {
public:
    bool IsAchieved(const std::string& masterId, const std::string& achievedMasterId) const;
    bool IsFinished(const std::string& targetId, const std::string& currentId) const;
};
using IMstTutorials = MstTutorials;

class MstTutorialTips final : public Mst<TutorialTipsMasterData> {
public:
    Found<TutorialTips> GetAllPageOfTargetTutorial(EnumTutorialType tutorialType,
                                                   const std::string& tutorialIdIndex) const;
};
using IMstTutorialTips = MstTutorialTips;

class MstActionLogs final : public Mst<ActionLogMasterData> {
public:
    Found<ActionLog> Gets(net::EnumActionLogType type) const;
};
using IMstActionLogs = MstActionLogs;

class MstRewardScenarios final : public Mst<RewardScenarioMasterData> {
public:
    const RewardScenario* GetByScenarioId(const std::string& scenarioId) const;
};
using IMstRewardScenarios = MstRewardScenarios;

class MstCampaign final : public Mst<CampaignMasterData> {
public:
    using Mst::Get;
    Found<Campaign> Get(EnumCampaignType type, const DateTimeOffset& now) const;
    bool NowCampaign(EnumCampaignType type, const DateTimeOffset& now) const {
        return !Get(type, now).empty();
    }
    const Campaign* GetStaminaCampaign(const DateTimeOffset& now, const std::string& areaId) const;
    int GetStaminaDiscountFraction(const DateTimeOffset& now,
                                   const std::string& areaId) const;  // 1 without a campaign
    Found<Campaign> GetByAreaId(const std::string& areaId, const DateTimeOffset& now) const;
};
using IMstCampaign = MstCampaign;

class MstFundPasses final : public Mst<FundPassMasterData> {
public:
    const FundPass* Find(EnumFundPassType type, const DateTimeOffset& now) const;
};
using IMstFundPasses = MstFundPasses;

class MstFundPassLevels final : public Mst<FundPassLevelMasterData> {
public:
    Found<FundPassLevel> GetByGroupId(const std::string& groupId) const;
};
using IMstFundPassLevels = MstFundPassLevels;

class MstFundPassLevelRewards final : public Mst<FundPassLevelRewardMasterData> {
public:
    Found<FundPassLevelReward> GetByFundPassLevelId(const std::string& levelId) const {
        return Master<FundPassLevelRewardMasterData>().GetByFundPassLevelId(levelId);
    }
};
using IMstFundPassLevelRewards = MstFundPassLevelRewards;

class MstFundPassLevelRewardOverwrites final : public Mst<FundPassLevelRewardOverwriteMasterData> {
public:
    const FundPassLevelRewardOverwrite* GetByGroupIdAndRewardId(
        const std::string& fundPassLevelRewardOverwriteGroupId, const std::string& levelRewardId) const {
        return Master<FundPassLevelRewardOverwriteMasterData>().GetByGroupIdAndRewardId(
            fundPassLevelRewardOverwriteGroupId, levelRewardId);
    }
};
using IMstFundPassLevelRewardOverwrites = MstFundPassLevelRewardOverwrites;

class MstMissionGroups final : public Mst<MissionGroupMasterData> {
public:
    const MissionGroup* GetByDate(const std::string& masterId, const DateTimeOffset& date) const;
};
using IMstMissionGroups = MstMissionGroups;

class MstRoulette final : public Mst<RouletteMasterData> {
public:
    const Roulette* GetByGroupId(const std::string& groupId) const;  // else the empty row
};
using IMstRoulette = MstRoulette;

}  // namespace game::data
