/*
 * Keeps enemy rows as plain table values and puts typed answers on top of them. Enemy::Buildup
 * parses the text fields into BI, and the accessors for flags, search target and biome rates read
 * only BI, so they give defaults until it has run. Whether an enemy appears is split over several
 * checks: place, period and sea difficulty are asked separately. The biome rate map and its parser
 * also serve the breakable objects.
 */
#pragma once

#include <map>

#include "data/mapgen/EnemyGroupParam.h"
#include "data/records/Periods.h"
#include "data/records/Positions.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/EnemyMultiplierStatus.h"

namespace game::data {

// Enough for the reference that OrnamentMaster returns; the .cpp includes the full type.
struct Ornament;

ENUM(EnemySearchTargetType, Auto, Normal, ActiveInfinity);
// The values are single bits, so that several can be joined: Escape with InorganicMatter is 6.
ENUM(EnemyMasterFlag, Boss = 1, Escape = 2, InorganicMatter = 4);

using BiomeRates = std::map<std::string, int, std::less<>>;  // how often something appears, by biome
BiomeRates ParseBiomeRates(const std::string& json);

// An event to start, as texts; the flags are names between separators.
struct EventEntryParamMaster {
    std::string EventName;
    std::string DynamicId;
    std::string EventFlags;
    std::string StopFlags;
    std::string ScriptSourceFlags;
};

// Results of Enemy::Buildup, kept apart from the table fields and outside the FIELDS list.
struct EnemyBuildupInfo {
    // The qualified name is needed because the member hides the type of the same name.
    data::EnemySearchTargetType EnemySearchTargetType = data::EnemySearchTargetType::Auto;
    EnemyMasterFlag Flags{};
    EventEntryParamMaster EventParam;  // of the script that steers it
    BiomeRates PopBiomeRateMap;

    static std::string ConvertEventName(const std::string& aiName) { return "AI/" + aiName; }
};

// An enemy is made from a character or an ornament.
struct Enemy {
    std::string EnemyId;
    int64_t ReleaseKey = 0;
    // Takes precedence for name and icon; the ornament is used only when this leads to an empty
    // character row.
    std::string CharacterId;
    std::string OrnamentId;
    int EnemyType = 0;  // an EnumEnemyType
    float CharacterRadius = 0;
    float HpMultiplier = 0;
    float AttackMultiplier = 0;
    float DefenseMultiplier = 0;
    float WisdomMultiplier = 0;
    float LuckMultiplier = 0;
    float SpeedMultiplier = 0;
    int TargetType = 0;
    std::string EnemySkillPatternId;
    int SkillCoolTime = 0;
    std::vector<float> ModelScale;
    std::string SummonEnemyId;
    int SummonNum = 0;
    std::string ObjectLabel;
    std::string AiName;
    int SurveyPointObtainedCount = 0;
    // Text that Buildup parses into BI; EnemySearchTargetType() returns the result.
    std::string _EnemySearchTargetType;
    std::string _Flags;
    bool PopElementMatch = false;
    std::vector<std::string> PopArea;  // "all" for every one
    std::vector<std::string> PopExcludeSection;
    std::string PopBiomeRate;  // JSON from biome to rate
    std::string SkillId;
    float TensionNum = 0;
    int StageDropWeight = 0;
    std::string Todo_MapDropID;
    std::optional<DateTime> PopupStartAt;
    std::optional<DateTime> PopupEndAt;
    int DifficultyLevel = 0;  // the lowest of the sea at which it appears

    static const Enemy Empty;
    bool IsEmpty() const { return EnemyId.empty(); }
    EnemyBuildupInfo BI;
    void Buildup();
    const Character& CharacterMaster() const;
    const Ornament& OrnamentMaster() const;
    const std::string& IconName() const;
    std::string LocalizeName() const;
    // Goes through the character row even for an enemy made from an ornament.
    const CharacterParameter& SubParam() const { return CharacterMaster().SubParam(); }
    EnumElementType ElementType() const;  // Unknown for an ornament
    // The cast has no range check, so an unlisted number comes through as an unnamed value.
    EnumEnemyType GetEnemyType() const { return static_cast<EnumEnemyType>(EnemyType); }
    data::EnemySearchTargetType EnemySearchTargetType() const { return BI.EnemySearchTargetType; }
    EnemyMasterFlag Flags() const { return BI.Flags; }
    // True when at least one of the given bits is set, not necessarily all. With Flags 6, a mask
    // of 3 passes on bit 2 alone, while a mask of 1 fails.
    bool IsFlag(EnemyMasterFlag flags) const {
        return (static_cast<int>(BI.Flags) & static_cast<int>(flags)) != 0;
    }
    bool IsFlag_Escape() const { return IsFlag(EnemyMasterFlag::Escape); }
    bool IsFlag_InorganicMatter() const { return IsFlag(EnemyMasterFlag::InorganicMatter); }
    // Goes by EnemyType and does not consult the Boss bit of EnemyMasterFlag. A raid enemy counts
    // as a boss too.
    bool IsBoss() const { return GetEnemyType() == EnumEnemyType::Boss || IsRaidEnemy(); }
    bool IsRaidEnemy() const { return GetEnemyType() == EnumEnemyType::Raid; }
    bool IsStrong() const { return GetEnemyType() == EnumEnemyType::Strong; }
    // Strong enemies count as mobs, so IsStrong and IsMob can both be true.
    bool IsMob() const { return GetEnemyType() == EnumEnemyType::Normal || IsStrong(); }
    // A weight of 0, which is the default, or below means no drop.
    bool IsNeverDrop() const { return StageDropWeight < 1; }

    float GetBiomeRate(std::string_view biomeName) const;
    bool IsPopFromBiome(std::string_view biomeName) const { return GetBiomeRate(biomeName) > 0; }
    bool IsPopFromArea(const std::string& worldMapAreaId) const;
    bool IsPopFromSection(const std::string& worldMapSectionId) const;
    // Unlike the method of this name in FieldBreakable, this leaves out the popup period, so
    // IsInPopupPeriod must be asked as well as IsInPopupSeaDifficultyLevel.
    bool IsPopFromDungeon(const std::string& worldMapSectionId, const std::string& worldMapAreaId,
                          std::string_view biomeName) const;
    std::optional<DateTimeOffset> PopupStartAtOffset() const { return Utc(PopupStartAt); }
    std::optional<DateTimeOffset> PopupEndAtOffset() const { return Utc(PopupEndAt); }
    bool IsInPopupPeriod(const DateTimeOffset& now) const {
        return IsInPeriod(now, PopupStartAt, PopupEndAt);
    }
    // An enemy of level 2 passes at sea level 2 and above, and fails at 1.
    bool IsInPopupSeaDifficultyLevel(int seaDifficultyLevel) const {
        return seaDifficultyLevel >= DifficultyLevel;
    }
    Vector3 VModelScale() const { return LtoV3::ToVector3(ModelScale); }
    mapgen::EnemyVariant OriginalVariant() const { return {EnemyId, ElementType(), false}; }
    FIELDS(Enemy, EnemyId, ReleaseKey, CharacterId, OrnamentId, EnemyType, CharacterRadius, HpMultiplier,
           AttackMultiplier, DefenseMultiplier, WisdomMultiplier, LuckMultiplier, SpeedMultiplier, TargetType,
           EnemySkillPatternId, SkillCoolTime, ModelScale, SummonEnemyId, SummonNum, ObjectLabel, AiName,
           SurveyPointObtainedCount, _EnemySearchTargetType, _Flags, PopElementMatch, PopArea,
           PopExcludeSection, PopBiomeRate, SkillId, TensionNum, StageDropWeight, Todo_MapDropID,
           PopupStartAt, PopupEndAt, DifficultyLevel)
};

struct EnemyGroup {
    std::string EnemyGroupId;
    bool IsDisabled = false;
    std::string Name;
    std::string ObjectLabel;
    float ReturnSpawnPositionDistance = 0;
    float Rotation = 0;
    float EnemyDistance = 0;
    std::string GimmickId;
    // Stays raw text here; this row has no Buildup to parse it.
    std::string Flags;
    int64_t ReleaseKey = 0;

    static const EnemyGroup Empty;
    bool IsEmpty() const { return EnemyGroupId.empty(); }
    FIELDS(EnemyGroup, EnemyGroupId, IsDisabled, Name, ObjectLabel, ReturnSpawnPositionDistance, Rotation,
           EnemyDistance, GimmickId, Flags, ReleaseKey)
};

// A place whose enemies are stronger from a difficulty level on.
struct EnemyMultiplierTarget {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string MainDungeonId;
    std::string SectionId;
    std::string FixedLocationQuestId;
    // Each of these three ids leads to an EnemyMultiplierValue row. There is no column for raid
    // enemies, and GetStatus returns null for them.
    std::string MultiplierValueIdForNormal;
    std::string MultiplierValueIdForStrong;
    std::string MultiplierValueIdForBoss;
    int DifficultyLevel = 0;

    static const EnemyMultiplierTarget Empty;
    bool IsEmpty() const { return Id.empty(); }
    FIELDS(EnemyMultiplierTarget, Id, ReleaseKey, MainDungeonId, SectionId, FixedLocationQuestId,
           MultiplierValueIdForNormal, MultiplierValueIdForStrong, MultiplierValueIdForBoss, DifficultyLevel)
};

// Of the sea.
struct DifficultyLevel {
    std::string Id;
    int Level = 0;
    // IsEmpty looks at Id alone, so a filled row can still lack this name.
    std::string LightPillarResourceName;

    static const DifficultyLevel Empty;
    bool IsEmpty() const { return Id.empty(); }
    bool IsLightPillarResourceNameEmpty() const { return LightPillarResourceName.empty(); }
    FIELDS(DifficultyLevel, Id, Level, LightPillarResourceName)
};

}  // namespace game::data
