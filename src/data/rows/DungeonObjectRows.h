/*
 * Carries dungeon object data from plain table values to typed answers. The fields hold what the
 * FIELDS lists name; FieldBreakable and StageDrop also have a Buildup that derives further values,
 * and it has to run before those are read. A breakable reaches its drop by StageDropGroupId, and
 * the drop's item id in turn gives the breakable its name. Rows with an Empty constant use an
 * empty id to mean that there is no row.
 */
#pragma once

#include "data/mapgen/FieldObject.h"
#include "data/mapgen/MapGenerateParam.h"
#include "data/rows/EnemyRows.h"

// What lies on a floor beside enemies, what it drops, and what a survey finds.
namespace game::data {

// SurveyPoint has no counterpart in EnumDropItemType, so StageDrop::Buildup never sets it.
ENUM(DropItemType, Character, Ornament, SurveyPoint, Item, Coin);
ENUM(EnumClueLotAdjustType, None, Enemy, FieldBreakable);

// Declared ahead because FieldBreakable returns a reference to it before its definition.
struct StageDrop;

// Holds what FieldBreakable::Buildup derives, apart from the table fields and outside the FIELDS
// list.
struct FieldBreakableBuildupInfo {
    mapgen::FieldObjectFlag FieldObjectFlags{};
    // Filled by Buildup; a biome that is not in it counts as rate 0.
    BiomeRates PopBiomeRateMap;
};

// An object that can be broken.
struct FieldBreakable {
    std::string FieldBreakableId;
    std::string StageDropGroupId;  // a StageDrop
    int SurveyPointObtainedCount = 0;
    // A plain number that EElementType casts without a range check.
    int ElementType = 0;
    bool PopElementMatch = false;
    // Areas where it may appear; an empty list means none.
    std::vector<std::string> PopArea;
    // Sections where it may not appear; an empty list excludes none.
    std::vector<std::string> PopExcludeSection;
    // JSON from biome to rate; an empty text gives no rates, so the object then appears in no
    // biome.
    std::string PopBiomeRate;
    std::string OrnamentId;
    int StageDropWeight = 0;
    std::string ModelName;
    std::vector<float> OffsetPosition;
    int RandomRotationMin = 0;
    int RandomRotationMax = 0;
    // Text that Buildup parses; read the result through FieldObjectFlags().
    std::string Flags;
    int64_t ReleaseKey = 0;
    // Either end of the period may be absent, and both go to IsInPeriod as they are.
    std::optional<DateTime> PopupStartAt;
    std::optional<DateTime> PopupEndAt;
    int DifficultyLevel = 0;

    // Only declared here, since the struct is still incomplete inside its own body; the definition
    // is in the .cpp.
    static const FieldBreakable Empty;
    bool IsEmpty() const { return FieldBreakableId.empty(); }
    FieldBreakableBuildupInfo BI;
    void Buildup();
    // Needs the data:: prefix because the method's own name hides the type inside this struct.
    const data::StageDrop& StageDrop() const;
    std::string LocalizeName() const;  // of what it drops
    EnumElementType EElementType() const { return static_cast<EnumElementType>(ElementType); }
    mapgen::FieldObjectFlag FieldObjectFlags() const { return BI.FieldObjectFlags; }
    // Gives 0 when the map has no entry for the biome. The map's comparator accepts a string_view,
    // so no temporary string is made for the search.
    float GetBiomeRate(std::string_view biomeName) const;
    // A listed rate of 0 shuts a biome out just as a missing entry does.
    bool IsPopFromBiome(std::string_view biomeName) const { return GetBiomeRate(biomeName) > 0; }
    bool IsPopFromArea(const std::string& worldMapAreaId) const;
    bool IsPopFromSection(const std::string& worldMapSectionId) const;
    // Section, area, biome and period must all pass. The sea's difficulty is not part of this, so
    // IsInPopupSeaDifficultyLevel has to be asked separately.
    bool IsPopFromDungeon(const std::string& worldMapSectionId, const std::string& worldMapAreaId,
                          std::string_view biomeName, const DateTimeOffset& now) const;
    std::optional<DateTimeOffset> PopupStartAtOffset() const { return Utc(PopupStartAt); }
    std::optional<DateTimeOffset> PopupEndAtOffset() const { return Utc(PopupEndAt); }
    bool IsInPopupPeriod(const DateTimeOffset& now) const {
        return IsInPeriod(now, PopupStartAt, PopupEndAt);
    }
    // The bound is inclusive: with DifficultyLevel 3, sea level 3 passes and 2 does not.
    bool IsInPopupSeaDifficultyLevel(int seaDifficultyLevel) const {
        return seaDifficultyLevel >= DifficultyLevel;
    }
    Vector3 VOffsetPosition() const { return LtoV3::ToVector3(OffsetPosition); }
    FIELDS(FieldBreakable, FieldBreakableId, StageDropGroupId, SurveyPointObtainedCount, ElementType,
           PopElementMatch, PopArea, PopExcludeSection, PopBiomeRate, OrnamentId, StageDropWeight, ModelName,
           OffsetPosition, RandomRotationMin, RandomRotationMax, Flags, ReleaseKey, PopupStartAt, PopupEndAt,
           DifficultyLevel)
};

// One of the things that a group may drop.
struct StageDrop {
    // May be absent in a row; Buildup then throws, as it does for Unknown.
    std::optional<EnumDropItemType> ItemType;
    std::string Id;
    std::string GroupId;
    std::string DropItemId;
    int64_t Amount = 0;
    int64_t Weight = 0;
    int64_t ReleaseKey = 0;

    static const StageDrop Empty;
    bool IsEmpty() const { return Id.empty(); }
    // Set by Buildup from ItemType; until then it reads Character whatever ItemType says. The
    // qualified name is needed because the member shares its name with the type.
    data::DropItemType DropItemType = data::DropItemType::Character;
    void Buildup();  // throws ArgumentOutOfRangeException for a kind that nobody can drop
    FIELDS(StageDrop, ItemType, Id, GroupId, DropItemId, Amount, Weight, ReleaseKey)
};

// A clue with up to ten effects, stored as numbered columns of type, grade and target instead of a
// list. A further slot would have to be added both to the members and to FIELDS.
struct Clue {
    std::optional<EnumDungeonType> DungeonType;
    std::string Id;
    int64_t ReleaseKey = 0;
    // Hides the struct of the same name inside Clue; Category() gives the typed value by an
    // unchecked cast.
    int ClueCategory = 0;
    std::string ClueType;
    std::string ClueIconName;
    std::string NameTextId;
    std::string DetailTextId;
    std::string SurveyLogTextId;
    int Quality = 0;
    std::string EffectType1;
    // Optional, so a slot with no grade differs from one with grade 0.
    std::optional<int> EffectGrade1;
    std::string EffectTarget1;
    std::string EffectType2;
    std::optional<int> EffectGrade2;
    std::string EffectTarget2;
    std::string EffectType3;
    std::optional<int> EffectGrade3;
    std::string EffectTarget3;
    std::string EffectType4;
    std::optional<int> EffectGrade4;
    std::string EffectTarget4;
    std::string EffectType5;
    std::optional<int> EffectGrade5;
    std::string EffectTarget5;
    std::string EffectType6;
    std::optional<int> EffectGrade6;
    std::string EffectTarget6;
    std::string EffectType7;
    std::optional<int> EffectGrade7;
    std::string EffectTarget7;
    std::string EffectType8;
    std::optional<int> EffectGrade8;
    std::string EffectTarget8;
    std::string EffectType9;
    std::optional<int> EffectGrade9;
    std::string EffectTarget9;
    std::string EffectType10;
    std::optional<int> EffectGrade10;
    std::string EffectTarget10;

    static const Clue Empty;
    bool IsEmpty() const { return Id.empty(); }
    static constexpr const char* UnexploredLandType = "UnexploredLand";
    static constexpr const char* LoopholeType = "Loophole";
    static constexpr const char* TraceType = "Trace";
    static constexpr const char* CoinClueIconName = "UI_ClueIcon_TreasureSmell";
    std::string Name() const;
    std::string EffectText() const;
    EnumClueCategory Category() const { return static_cast<EnumClueCategory>(ClueCategory); }
    // A substring match: "UnexploredLandA" passes here, whereas "LoopholeA" fails IsLoopholeType,
    // which compares the whole text. The static forms take a bare type text, so no Clue row is
    // needed; the member forms pass their own ClueType.
    static bool IsContainsUnexploredLandType(std::string_view clueType) {
        return clueType.find(UnexploredLandType) != clueType.npos;
    }
    static bool IsLoopholeType(std::string_view clueType) { return clueType == LoopholeType; }
    static bool IsTraceType(std::string_view clueType) { return clueType == TraceType; }
    bool IsContainsUnexploredLandType() const { return IsContainsUnexploredLandType(ClueType); }
    bool IsLoopholeType() const { return IsLoopholeType(ClueType); }
    bool IsTraceType() const { return IsTraceType(ClueType); }
    // Goes by the icon name and does not look at ClueType.
    bool IsCoinSearchClueIcon() const { return ClueIconName == CoinClueIconName; }
    FIELDS(Clue, DungeonType, Id, ReleaseKey, ClueCategory, ClueType, ClueIconName, NameTextId, DetailTextId,
           SurveyLogTextId, Quality, EffectType1, EffectGrade1, EffectTarget1, EffectType2, EffectGrade2,
           EffectTarget2, EffectType3, EffectGrade3, EffectTarget3, EffectType4, EffectGrade4, EffectTarget4,
           EffectType5, EffectGrade5, EffectTarget5, EffectType6, EffectGrade6, EffectTarget6, EffectType7,
           EffectGrade7, EffectTarget7, EffectType8, EffectGrade8, EffectTarget8, EffectType9, EffectGrade9,
           EffectTarget9, EffectType10, EffectGrade10, EffectTarget10)
};

struct ClueCategory {
    // Optional, so an absent value and None are separate states.
    std::optional<EnumClueLotAdjustType> ClueLotAdjustType;
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string ClueType;
    int Weight = 0;

    static const ClueCategory Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(ClueCategory, ClueLotAdjustType, Id, ReleaseKey, ClueType, Weight)
};

// Gives EffectValue for a type and a grade, the same pair that a slot of a Clue holds. It has no
// Empty row and no IsEmpty.
struct ClueEffect {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string EffectType;
    int EffectGrade = 0;
    int EffectValue = 0;
    FIELDS(ClueEffect, Id, ReleaseKey, EffectType, EffectGrade, EffectValue)
};

// A weight for a clue type, with up to ten conditions in numbered columns. The type and value
// texts with the same number belong together.
struct ClueLottery {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string ClueType;
    int Weight = 0;
    std::string PopConditionType1;
    std::string PopConditionValue1;
    std::string PopConditionType2;
    std::string PopConditionValue2;
    std::string PopConditionType3;
    std::string PopConditionValue3;
    std::string PopConditionType4;
    std::string PopConditionValue4;
    std::string PopConditionType5;
    std::string PopConditionValue5;
    std::string PopConditionType6;
    std::string PopConditionValue6;
    std::string PopConditionType7;
    std::string PopConditionValue7;
    std::string PopConditionType8;
    std::string PopConditionValue8;
    std::string PopConditionType9;
    std::string PopConditionValue9;
    std::string PopConditionType10;
    std::string PopConditionValue10;
    std::string ExplicitPopArea;
    FIELDS(ClueLottery, Id, ReleaseKey, ClueType, Weight, PopConditionType1, PopConditionValue1,
           PopConditionType2, PopConditionValue2, PopConditionType3, PopConditionValue3, PopConditionType4,
           PopConditionValue4, PopConditionType5, PopConditionValue5, PopConditionType6, PopConditionValue6,
           PopConditionType7, PopConditionValue7, PopConditionType8, PopConditionValue8, PopConditionType9,
           PopConditionValue9, PopConditionType10, PopConditionValue10, ExplicitPopArea)
};

// What a number of survey points is worth.
struct SurveyPointGrade {
    std::string Id;
    int64_t ReleaseKey = 0;
    int SurveyPoint = 0;
    int ClueNumReward = 0;
    int ClueNumLottery = 0;
    std::string Description_text_id;
    int QualityUpValue = 0;
    int SurveyMedalNum = 0;

    static const SurveyPointGrade Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(SurveyPointGrade, Id, ReleaseKey, SurveyPoint, ClueNumReward, ClueNumLottery, Description_text_id,
           QualityUpValue, SurveyMedalNum)
};

// Describes a gimmick for a generated map. The two kind fields are plain numbers and BiomeWeights
// is raw text; this row has no Buildup to turn them into typed values.
struct MapGimmick {
    std::string Id;
    int GimmickType = 0;
    int TriggerType = 0;
    int MaxCount = 0;
    std::vector<std::string> Areas;
    std::string BiomeWeights;
    // This and the two extensions may each be absent, so test them before reading.
    std::optional<MapGenerateGimmickCommon> Common;
    std::optional<MapGenerateGimmickExtensionArea> ExtensionArea;
    std::optional<MapGenerateGimmickExtensionFieldObject> ExtensionFieldObject;
    std::vector<MapGenerateGimmickEntry> Entries;
    std::string SpawnEnemyObjectLabel;
    int64_t ReleaseKey = 0;
    FIELDS(MapGimmick, Id, GimmickType, TriggerType, MaxCount, Areas, BiomeWeights, Common, ExtensionArea,
           ExtensionFieldObject, Entries, SpawnEnemyObjectLabel, ReleaseKey)
};

}  // namespace game::data
