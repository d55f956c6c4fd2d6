/*
 * Describes the places of the world map and what can be played there, with small accessors over
 * the stored columns. Rows refer to one another by text ids, which are not resolved here.
 * Coordinates kept as a list are converted on each call by the Vector3 accessors, and dates pass
 * through Utc or IsInPeriod, with the current time supplied by the caller. Since nothing derived
 * is stored, no row here needs a Buildup step. Rows with an Empty object also have IsEmpty, and
 * the remaining ones have neither.
 */
#pragma once

#include "data/mapgen/GeneralParam.h"
#include "data/records/Periods.h"
#include "data/records/Positions.h"

// Areas and sections of the world map, their dungeons, quests and landmarks. Positions are x, y and z.
namespace game::data {

ENUM(EnumAreaListCategory, Main, Event, Collabo);
ENUM(EnumAreaType, Normal, Secret);
ENUM(EnumQuestRemoveType, None, LimitNum, LimitTime, Clear);
ENUM(EnumSecretAreaConditionType, ClearQuest, RegisterVignetteItem);
ENUM(EnumShowTimeLimitType, None, ToDay, ToEndDay);
ENUM(EnumStageStructureType, None, Normal, WallDelete, OnlyArea, FixedMap);
ENUM(EnumSurveyKind, Unknown, ClawMark, Sign);
// Powers of two let several rules share one value. A further rule needs the next free bit, 128,
// and also an entry in Rules and a case in GetConstraintName.
ENUM(QuestStartConstraintRuleFlag, None, Rarity = 1, ElementType = 2, AttackDistanceType = 4, MinLevel = 8,
     MaxLevel = 16, MinCharacterCount = 32, MaxCharacterCount = 64);

struct WorldMapArea {
    // May be absent, in which case the area counts as normal.
    std::optional<EnumAreaType> AreaType;
    // Also the source of the name's text key, so changing an id changes which text is looked up.
    std::string WorldMapAreaId;
    std::string ModelName;
    // The stored form of the position. VPosition and SetVPosition work on this list and keep no
    // second copy.
    std::vector<float> Position;
    std::vector<float> Rotation;
    int64_t AreaNo = 0;
    int64_t BaseDungeonLevel = 0;
    float GimmickRate = 0;
    // Either end may be missing. Both are handed to IsInPeriod still optional, so that function
    // decides what an open end means.
    std::optional<DateTime> StartAt;
    std::optional<DateTime> EndAt;
    int64_t ReleaseKey = 0;
    bool EventAreaFlag = false;

    static const WorldMapArea Empty;
    bool IsEmpty() const { return WorldMapAreaId.empty(); }
    // The icon has no column of its own and shares the name of the model.
    const std::string& IconName() const { return ModelName; }
    std::string LocalizeName() const;
    Vector3 VPosition() const { return LtoV3::ToVector3(Position); }
    // Replaces the stored list, so the next VPosition call already sees the new place.
    void SetVPosition(const Vector3& position) { Position = LtoV3::ToList(position); }
    Vector3 VRotation() const { return LtoV3::ToVector3(Rotation); }
    void SetVRotation(const Vector3& rotation) { Rotation = LtoV3::ToList(rotation); }
    // An absent date is passed to Utc as it is, and the result is optional too.
    std::optional<DateTimeOffset> StartAtOffset() const { return Utc(StartAt); }
    std::optional<DateTimeOffset> EndAtOffset() const { return Utc(EndAt); }
    bool IsValidDateTime(const DateTimeOffset& now) const { return IsInPeriod(now, StartAt, EndAt); }
    // An absent type is read as Normal, so this is true for a row that leaves AreaType out.
    bool IsNormal() const { return AreaType.value_or(EnumAreaType::Normal) == EnumAreaType::Normal; }
    // Comparing an empty optional with a value gives false, so an area without a type is not
    // secret. That fits IsNormal, and no area is both.
    bool IsSecret() const { return AreaType == EnumAreaType::Secret; }
    // Independent of AreaType: an event area can be normal or secret as well.
    bool IsEvent() const { return EventAreaFlag; }
    FIELDS(WorldMapArea, AreaType, WorldMapAreaId, ModelName, Position, Rotation, AreaNo, BaseDungeonLevel,
           GimmickRate, StartAt, EndAt, ReleaseKey, EventAreaFlag)
};

// Part of an area, tied to it by AreaId. Its key is Id, which is separate from SectionId.
struct WorldMapSection {
    std::string Id;
    std::string AreaId;
    std::string SectionId;
    int64_t AddDungeonLevel = 0;
    int64_t ReleaseKey = 0;
    std::string AssetKey;
    // Kept as raw text beside the single number in AddDungeonLevel. Splitting it is left to the
    // reader of the row.
    std::string AddDungeonLevelList;

    static const WorldMapSection Empty;
    // Tests Id alone, so a filled SectionId does not make the row count as present.
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(WorldMapSection, Id, AreaId, SectionId, AddDungeonLevel, ReleaseKey, AssetKey, AddDungeonLevelList)
};

// An area's place in the list of areas.
struct AreaList {
    std::optional<EnumAreaListCategory> Category;
    std::string Id;
    int64_t ReleaseKey = 0;
    // The area that the entry stands for, not the entry's own key, which is Id.
    std::string AreaId;
    // A plain number. Which end comes first is up to the code that sorts by it.
    int Priority = 0;
    std::string AreaNameTextId;
    std::string IconId;

    static const AreaList Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(AreaList, Category, Id, ReleaseKey, AreaId, Priority, AreaNameTextId, IconId)
};

// What opens a secret area.
struct SecretAreaCondition {
    // Tells how to read Value, so the two have to be changed together.
    std::optional<EnumSecretAreaConditionType> Type;
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string AreaId;
    std::string Value;  // the quest or the character

    static const SecretAreaCondition Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(SecretAreaCondition, Type, Id, ReleaseKey, AreaId, Value)
};

// A cloud that stays shut for a time.
struct RestrictCloud {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string RestrictCloudAreaId;
    // Both dates are plain values, not optional, so a cloud has a start and an end in any row.
    DateTime RestrictCloudStartAt;
    DateTime RestrictCloudEndAt;

    static const RestrictCloud Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset RestrictCloudStartAtOffset() const { return Utc(RestrictCloudStartAt); }
    DateTimeOffset RestrictCloudEndAtOffset() const { return Utc(RestrictCloudEndAt); }
    // True while the cloud's period lasts at the given time. It says nothing about the area, which
    // the caller has to match by RestrictCloudAreaId.
    bool IsHideCloudValidDate(const DateTimeOffset& currentTime) const {
        return IsInPeriod(currentTime, RestrictCloudStartAt, RestrictCloudEndAt);
    }
    FIELDS(RestrictCloud, Id, ReleaseKey, RestrictCloudAreaId, RestrictCloudStartAt, RestrictCloudEndAt)
};

struct Biome {
    // Optional as a column, yet Element() needs it.
    std::optional<EnumElementType> BaseElementType;
    std::string Id;
    std::string AreaId;
    std::string BiomeName;
    float EnemyPopRate = 0;
    std::string SubBiome;
    float GimmickBaseCountRate = 0;
    // Lower and upper ends of a range. Nothing here checks that the first is not above the second.
    float GimmickCountRangeRateMin = 0;
    float GimmickCountRangeRateMax = 0;
    float FieldBreakablePopRate = 0;

    static const Biome Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Requires BaseElementType to be set, because value() throws std::bad_optional_access on an
    // empty optional. Test the member first where a row may lack it.
    EnumElementType Element() const { return BaseElementType.value(); }
    FIELDS(Biome, BaseElementType, Id, AreaId, BiomeName, EnemyPopRate, SubBiome, GimmickBaseCountRate,
           GimmickCountRangeRateMin, GimmickCountRangeRateMax, FieldBreakablePopRate)
};

// Links a biome name and an element to a map resource for areas in general, as it has no AreaId.
struct BiomeMapResource {
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string BiomeName;
    std::string MapResourceId;
    FIELDS(BiomeMapResource, ElementType, Id, BiomeName, MapResourceId)
};

// The counterpart of BiomeMapResource for one area: it adds AreaId and so can differ from place to
// place.
struct BiomeOverrideMapResource {
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string AreaId;
    std::string MainBiomeName;
    std::string OverrideMapResourceId;

    static const BiomeOverrideMapResource Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(BiomeOverrideMapResource, ElementType, Id, AreaId, MainBiomeName, OverrideMapResourceId)
};

// The music of a map resource.
struct MapBgm {
    std::string Id;
    int64_t ReleaseKey = 0;
    // The resource whose music this is. Normal and boss music are two columns of the same row.
    std::string MapResourceId;
    std::string BgmName;
    std::string BossBgmName;

    static const MapBgm Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(MapBgm, Id, ReleaseKey, MapResourceId, BgmName, BossBgmName)
};

// A main dungeon's place and texts. What differs from floor to floor, such as level, stamina and
// enemies, is in MainDungeonParameter.
struct MainDungeon {
    std::string Id;
    std::string AreaId;
    std::string SectionId;
    int64_t MainDungeonNo = 0;  // within the area
    int64_t MaxFloorNo = 0;
    // Has no Vector3 accessor in this row, so a reader has to convert the list.
    std::vector<float> Position;
    // Used as a whole text key by LocalizeName, with no prefix added.
    std::string LocalizeId;
    std::string LabelTextId;
    int64_t ReleaseKey = 0;
    std::string AssetKey;
    std::string BeforeRewardScenarioMasterId;
    std::string AfterRewardScenarioMasterId;
    int DifficultyLevel = 0;

    static const MainDungeon Empty;
    bool IsEmpty() const { return Id.empty(); }
    std::string LocalizeName() const;
    FIELDS(MainDungeon, Id, AreaId, SectionId, MainDungeonNo, MaxFloorNo, Position, LocalizeId, LabelTextId,
           ReleaseKey, AssetKey, BeforeRewardScenarioMasterId, AfterRewardScenarioMasterId, DifficultyLevel)
};

// A main dungeon's floor.
struct MainDungeonParameter {
    // These four columns are optional, and no accessor supplies a default, so check them before
    // use.
    std::optional<EnumElementType> ElementType;
    std::optional<EnumClearConditionType> ClearCondition;
    std::optional<EnumStageStructureType> StageStructure;
    std::optional<mapgen::EnumAlgorithmType> AlgorithmType;
    std::string Id;
    // Ties the floor to its dungeon, and FloorNo then tells the floors of that dungeon apart.
    std::string MainDungeonId;
    int64_t FloorNo = 0;
    int64_t UseStamina = 0;
    int64_t Rank = 0;
    int64_t Level = 0;
    std::string BiomeName;
    std::string NextMainDungeonParameterId;
    int64_t PlayLimitTime = 0;
    std::string ModelName;
    std::string FieldName;
    std::string CameraAnimationListName;
    int64_t MapLength = 0;
    float WallRate = 0;
    int64_t CoinCount = 0;
    int BreakableCount = 0;
    float BreakableAloneRate = 0;
    float GimmickRate = 0;
    int64_t GimmickCount = 0;
    float DecorationMapLengthRate = 0;
    float LocatorDecorationMapLengthRate = 0;
    float LocatorDecorationWallRate = 0;
    int64_t ReleaseKey = 0;
    int EnemyGroupCount = 0;
    float HideRate = 0;
    // Stored as text and not converted here.
    std::string Seed;
    float StrongRate = 0;
    // Text, although its name sounds like a number. The neighbouring rates are numeric.
    std::string EnemyCountInNormalGroupRate;
    std::string MasterEnemyId;  // the boss
    int MasterEnemyLevel = 0;
    int BossDropRate = 0;
    int DropCountRate = 0;
    // Lists, so a floor may name several resources or none.
    std::vector<std::string> MapResourceIds;
    std::vector<std::string> DynamicIds;
    std::string ConfigId;

    static const MainDungeonParameter Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(MainDungeonParameter, ElementType, ClearCondition, StageStructure, AlgorithmType, Id,
           MainDungeonId, FloorNo, UseStamina, Rank, Level, BiomeName, NextMainDungeonParameterId,
           PlayLimitTime, ModelName, FieldName, CameraAnimationListName, MapLength, WallRate, CoinCount,
           BreakableCount, BreakableAloneRate, GimmickRate, GimmickCount, DecorationMapLengthRate,
           LocatorDecorationMapLengthRate, LocatorDecorationWallRate, ReleaseKey, EnemyGroupCount, HideRate,
           Seed, StrongRate, EnemyCountInNormalGroupRate, MasterEnemyId, MasterEnemyLevel, BossDropRate,
           DropCountRate, MapResourceIds, DynamicIds, ConfigId)
};

// Where a quest dungeon lies and how it looks. Its stamina, sizes, rates and removal are columns
// of QuestDungeonParameter.
struct QuestDungeon {
    std::optional<EnumDungeonType> DungeonType;
    std::string Id;
    std::string AreaId;
    std::string SectionId;
    // Kept as an id. Following it is left to the caller, who also has to handle an id that finds
    // nothing.
    std::string ParameterId;
    std::string ModelName;
    std::string FieldName;
    std::string CameraAnimationListName;
    int64_t ReleaseKey = 0;

    static const QuestDungeon Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(QuestDungeon, DungeonType, Id, AreaId, SectionId, ParameterId, ModelName, FieldName,
           CameraAnimationListName, ReleaseKey)
};

// The generation and removal settings of quest dungeons. Several columns share a name with
// MainDungeonParameter but not a type, so values cannot be copied across unthinkingly.
struct QuestDungeonParameter {
    std::optional<EnumQuestRemoveType> RemoveType;
    std::string Id;
    // A list here, where a main dungeon's floor has a single number.
    std::vector<int64_t> UseStamina;
    // A plain integer, while MainDungeonParameter holds an optional enumeration under this name.
    // StageStructure below differs in the same way.
    int64_t ClearCondition = 0;
    int64_t PlayLimitTime = 0;
    int64_t StageStructure = 0;
    // Minimum and maximum are separate lists. Nothing here checks that they have the same length.
    std::vector<int64_t> StageSizeMin;
    std::vector<int64_t> StageSizeMax;
    float HideRate = 0;
    float WallRate = 0;
    float CoinObtainRate = 0;
    std::string CoinAmountBaseId;
    std::string BreakableCountRate;
    float BreakableAloneRate = 0;
    float DecorationMapLengthRateMin = 0;
    float DecorationMapLengthRateMax = 0;
    float LocatorDecorationMapLengthRateMin = 0;
    float LocatorDecorationMapLengthRateMax = 0;
    float LocatorDecorationWallRateMin = 0;
    float LocatorDecorationWallRateMax = 0;
    // RemoveNum and RemoveAt are both present whatever RemoveType says, so read the type before
    // relying on either.
    int64_t RemoveNum = 0;
    int64_t PlayableTime = 0;
    float EnemyGroupCountRate = 0;
    std::string LocalizeId;
    float StrongRate = 0;
    std::string EnemyCountInNormalGroupRate;
    std::string EnemyCountInStrongGroupRate;
    float GimmickRate = 0;
    float BossDropRate = 0;
    std::optional<DateTime> RemoveAt;
    int64_t ReleaseKey = 0;

    static const QuestDungeonParameter Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Stays empty when the row has no removal date.
    std::optional<DateTimeOffset> RemoveAtOffset() const { return Utc(RemoveAt); }
    FIELDS(QuestDungeonParameter, RemoveType, Id, UseStamina, ClearCondition, PlayLimitTime, StageStructure,
           StageSizeMin, StageSizeMax, HideRate, WallRate, CoinObtainRate, CoinAmountBaseId,
           BreakableCountRate, BreakableAloneRate, DecorationMapLengthRateMin, DecorationMapLengthRateMax,
           LocatorDecorationMapLengthRateMin, LocatorDecorationMapLengthRateMax, LocatorDecorationWallRateMin,
           LocatorDecorationWallRateMax, RemoveNum, PlayableTime, EnemyGroupCountRate, LocalizeId, StrongRate,
           EnemyCountInNormalGroupRate, EnemyCountInStrongGroupRate, GimmickRate, BossDropRate, RemoveAt,
           ReleaseKey)
};

// Which teams a quest admits.
struct QuestStartConstraint {
    std::string Id;
    int64_t ReleaseKey = 0;
    // An empty list means that the row sets no rule of this kind, not that it admits nobody. The
    // two lists below follow the same rule.
    std::vector<int> CharacterRarities;
    std::vector<int> ElementTypes;
    std::vector<int> AttackDistanceTypes;
    // For this and the next three bounds, 0 or less means no rule. A minimum of 10 with a maximum
    // of 0 sets the lower bound only.
    int MinCharacterLevel = 0;
    int MaxCharacterLevel = 0;
    int MinCharacterCount = 0;
    int MaxCharacterCount = 0;

    static const QuestStartConstraint Empty;
    bool IsEmpty() const { return Id.empty(); }
    std::vector<QuestStartConstraintRuleFlag> Rules() const;  // those that the row sets
    // The same rules as Rules() in one value, for testing with a bit mask. To name them, go
    // through Rules() instead.
    QuestStartConstraintRuleFlag AllRules() const;
    // Expects a single flag. It is static because the text depends on the rule and not on the
    // row's numbers.
    static std::string GetConstraintName(QuestStartConstraintRuleFlag flag);
    FIELDS(QuestStartConstraint, Id, ReleaseKey, CharacterRarities, ElementTypes, AttackDistanceTypes,
           MinCharacterLevel, MaxCharacterLevel, MinCharacterCount, MaxCharacterCount)
};

// Weights for five ranks and factors for rewards. The ranks are separate columns here, not a list
// as in RewardQuestLottery.
struct AdvanceQuestLottery {
    std::string Id;
    // The first two weights are text and the other three are integers, so a loop over the ranks
    // cannot treat them alike.
    std::string Rank1Weight;
    std::string Rank2Weight;
    int Rank3Weight = 0;
    int Rank4Weight = 0;
    int Rank5Weight = 0;
    float BossAdjustRate = 0;
    float LotCoinAdjustRate = 0;
    float LotBreakableAdjustRate = 0;
    float LotEnemyAdjustRate = 0;
    float TreasureBoxAdjustRate = 0;
    int64_t ReleaseKey = 0;
    FIELDS(AdvanceQuestLottery, Id, Rank1Weight, Rank2Weight, Rank3Weight, Rank4Weight, Rank5Weight,
           BossAdjustRate, LotCoinAdjustRate, LotBreakableAdjustRate, LotEnemyAdjustRate,
           TreasureBoxAdjustRate, ReleaseKey)
};

// Weights by rank for one type of dungeon. Nothing here fixes the length of the list, so check it
// before indexing.
struct RewardQuestLottery {
    std::optional<EnumDungeonType> DungeonType;
    std::string Id;
    std::vector<float> RankWeights;
    FIELDS(RewardQuestLottery, DungeonType, Id, RankWeights)
};

// A type of its own in spite of the similar name: it differs from RewardQuestLottery by the
// SurveyKind column.
struct RewardQuestLotterie {
    std::optional<EnumDungeonType> DungeonType;
    std::optional<EnumSurveyKind> SurveyKind;
    std::string Id;
    std::vector<float> RankWeights;
    FIELDS(RewardQuestLotterie, DungeonType, SurveyKind, Id, RankWeights)
};

struct HardBossQuest {
    std::string Id;
    int64_t ReleaseKey = 0;
    int BaseLevel = 0;
    int MapSize = 0;
    float ColorDifferenceRate = 0;
    float StrongEnemyRate = 0;
    float GimmickBaseCountRate = 0;
    float AdditionalRoadRate = 0;
    int EncloseEnemyCount = 0;
    int EncloseEnemyWeight = 0;
    std::string DungeonDecorationModel;
    std::string AdditionalBossEffect;
    // The Override columns are plain text, so an empty one cannot be told from one left out.
    std::string OverrideUserDungeonLocalizeId;
    std::string OverrideBossNameLocalizeId;
    std::string OverrideMapResourceId;
    std::string DefaultSubBiome;

    static const HardBossQuest Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(HardBossQuest, Id, ReleaseKey, BaseLevel, MapSize, ColorDifferenceRate, StrongEnemyRate,
           GimmickBaseCountRate, AdditionalRoadRate, EncloseEnemyCount, EncloseEnemyWeight,
           DungeonDecorationModel, AdditionalBossEffect, OverrideUserDungeonLocalizeId,
           OverrideBossNameLocalizeId, OverrideMapResourceId, DefaultSubBiome)
};

// Adds values to a hard boss quest as rows of key, target and number, so one quest can have any
// count of them without new columns.
struct HardBossQuestVariadic {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string HardBossQuestId;
    std::string Key;
    std::string Target;
    int Value = 0;
    FIELDS(HardBossQuestVariadic, Id, ReleaseKey, HardBossQuestId, Key, Target, Value)
};

// A quest at a set place on the map. It carries its position, boss and removal settings itself and
// has no ParameterId.
struct FixedLocationQuest {
    std::string Id;
    std::string AreaId;
    std::string SectionId;
    // A bare integer, as are ElementType and RemoveType below, where other rows use optional
    // enumerations. Absence therefore shows as 0.
    int DungeonType = 0;
    int Rank = 0;
    int Level = 0;
    std::vector<float> Position;
    int ElementType = 0;
    std::string BiomeName;
    std::string BossId;
    int BossLevel = 0;
    int RemoveTimeoutHours = 0;
    int RemoveType = 0;
    int RemoveNum = 0;
    std::optional<DateTime> RemoveAt;
    // Refers to a further quest by id. The row neither checks that it exists nor guards against a
    // circle.
    std::string NextFixedLocationQuestId;
    int64_t ReleaseKey = 0;
    std::string BeforeRewardScenarioMasterId;
    std::string AfterRewardScenarioMasterId;
    bool IsUnknown = false;
    std::optional<DateTime> StartAt;
    int CreateDifficultyLevel = 0;
    bool CreateCloud = false;

    static const FixedLocationQuest Empty;
    bool IsEmpty() const { return Id.empty(); }
    std::optional<DateTimeOffset> StartAtOffset() const { return Utc(StartAt); }
    std::optional<DateTimeOffset> RemoveAtOffset() const { return Utc(RemoveAt); }
    // True whenever either date is absent; the time is compared only if both are set. The data::
    // prefix is needed because this method hides the function of the same name.
    bool IsInPeriod(const DateTimeOffset& now) const {
        return !StartAt || !RemoveAt || data::IsInPeriod(now, StartAt, RemoveAt);
    }
    // Needs at least three numbers: at() throws std::out_of_range on a shorter list, and numbers
    // past the third are ignored.
    Vector3 VPosition() const { return {Position.at(0), Position.at(1), Position.at(2)}; }
    FIELDS(FixedLocationQuest, Id, AreaId, SectionId, DungeonType, Rank, Level, Position, ElementType,
           BiomeName, BossId, BossLevel, RemoveTimeoutHours, RemoveType, RemoveNum, RemoveAt,
           NextFixedLocationQuestId, ReleaseKey, BeforeRewardScenarioMasterId, AfterRewardScenarioMasterId,
           IsUnknown, StartAt, CreateDifficultyLevel, CreateCloud)
};

struct InGameTutorialQuest {
    std::optional<EnumElementType> ElementType;
    std::string Id;
    std::string CharacterId;
    std::string VignetteDeliveryParameterId;
    // Three doubles and not a list, so the accessors below build the vector themselves.
    double PositionX = 0;
    double PositionY = 0;
    double PositionZ = 0;
    int64_t UseStamina = 0;
    std::string BeforeScenarioId;
    std::string AfterScenarioId;
    std::string UserDungeonJson;

    static const InGameTutorialQuest Empty;
    // Decided by the dungeon data, not by Id: a row with an id but no JSON counts as empty.
    bool IsEmpty() const { return UserDungeonJson.empty(); }
    // Goes through VPosition, so list and vector are narrowed to float in the same way.
    std::vector<float> PositionToFloat() const { return LtoV3::ToList(VPosition()); }
    Vector3 VPosition() const {
        // The casts are needed because braces do not allow a narrowing from double to float. Large
        // coordinates lose precision here.
        return {static_cast<float>(PositionX), static_cast<float>(PositionY), static_cast<float>(PositionZ)};
    }
    FIELDS(InGameTutorialQuest, ElementType, Id, CharacterId, VignetteDeliveryParameterId, PositionX,
           PositionY, PositionZ, UseStamina, BeforeScenarioId, AfterScenarioId, UserDungeonJson)
};

// A sight that can appear on the map during a period. Its position is given by id, either of a
// fixed position or of a group, and not by coordinates in the row.
struct Landmark {
    std::optional<EnumLandmarkType> LandmarkType;
    std::optional<EnumShowTimeLimitType> ShowTimeLimitType;
    std::string Id;
    std::string NameTextId;
    std::string FlavorTextId;
    std::string ModelAssetKey;
    float PopRate = 0;
    std::string FixedPositionId;
    std::string PositionGroupId;
    std::string LandmarkClueId;
    // Not optional, unlike the dates of WorldMapArea, so the period has two ends in any row.
    DateTime StartAt;
    DateTime EndAt;

    static const Landmark Empty;
    bool IsEmpty() const { return Id.empty(); }
    DateTimeOffset StartAtOffset() const { return Utc(StartAt); }
    DateTimeOffset EndAtOffset() const { return Utc(EndAt); }
    // Looks at the period only. PopRate and ShowTimeLimitType are left to the caller.
    bool IsValidDate(const DateTimeOffset& now) const { return IsInPeriod(now, StartAt, EndAt); }
    FIELDS(Landmark, LandmarkType, ShowTimeLimitType, Id, NameTextId, FlavorTextId, ModelAssetKey, PopRate,
           FixedPositionId, PositionGroupId, LandmarkClueId, StartAt, EndAt)
};

struct LandmarkClue {
    std::string Id;
    std::string HintTextId;

    static const LandmarkClue Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(LandmarkClue, Id, HintTextId)
};

// Pairs a landmark with a position by id. It has no id of its own and no test for emptiness.
struct LotLandmark {
    std::string LandmarkId;
    std::string PositionId;
    FIELDS(LotLandmark, LandmarkId, PositionId)
};

// A candidate position within a group. The group id lets several rows serve the same landmark.
struct LotLandmarkPosition {
    std::string Id;
    std::string GroupId;
    std::vector<float> Position;
    FIELDS(LotLandmarkPosition, Id, GroupId, Position)
};

// A position found by its own id, with no group. The coordinates stay a list and have no Vector3
// accessor.
struct FixedLandmarkPosition {
    std::string Id;
    std::vector<float> Position;

    static const FixedLandmarkPosition Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(FixedLandmarkPosition, Id, Position)
};

struct LotWorldMapPosition {
    std::string Id;
    // Text, not an enumeration, so a comparison has to match its exact spelling.
    std::string Type;
    std::string GroupId;
    std::vector<float> Position;

    static const LotWorldMapPosition Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Converts through LtoV3, unlike FixedLocationQuest, which indexes its list directly.
    Vector3 VPosition() const { return LtoV3::ToVector3(Position); }
    FIELDS(LotWorldMapPosition, Id, Type, GroupId, Position)
};

}  // namespace game::data
