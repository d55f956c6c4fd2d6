#pragma once

#include "data/definition/RangeCreateParam.h"
#include "data/mapgen/EnemyGroupParam.h"
#include "data/mapgen/GeneralParam.h"
#include "platform/math/Quaternion.h"

// A triggered thing on a floor: a script, an ambush, an element of the field.
namespace game::data {

struct EventEntryParamMaster;

ENUM(GimmickEventType, None, ScriptSelf, ScriptTarget, ScriptIndividual, SpawnEnemy, FieldElement);
ENUM(GimmickTriggerType, None, Range, FieldObjectTarget, FieldObjectSelf);
struct GimmickTriggerHelper {
    static constexpr bool IsFieldObjectType(GimmickTriggerType type) {
        return type == GimmickTriggerType::FieldObjectTarget || type == GimmickTriggerType::FieldObjectSelf;
    }
};
ENUM(GimmickTriggerFlag, Leader = 1, Player = 2, Enemy = 4);
ENUM(GimmickFlag, DestroyOnBoot = 1, ContinuousBoot = 2, ExitBoot = 4, EvenDisabled = 8);
ENUM(GimmickValueType, None, Script, SpawnEnemy, FieldElement);
ENUM(SpawnEnemyType, Mob, Boss);

// The stored form of the generator's spawn.
struct MGEnemySpawnParam {
    std::string UID;
    mapgen::EnemyVariant EnemyVariant;
    int Level = 0;
    float Rotation = 0;
    std::string ObjectLabel;
    float Weight = 0;
    std::optional<EnumDropItemType> DropItemType;
    std::string DropItemId;
    int DropItemRank = 0;
    int Ammout = 0;  // of the dropped item
    mapgen::MGEnemySpawnFlag Flags = mapgen::MGEnemySpawnFlag::None;
    bool IsHide = false;
    std::optional<int> OverrideHp;
    std::optional<int> OverrideMaxHp;

    static MGEnemySpawnParam CreateFromCore(const mapgen::MGEnemySpawnParam& spawn);
    mapgen::MGEnemySpawnParam CreateCore() const;
    bool IsFlag(mapgen::MGEnemySpawnFlag flags) const;

    FIELDS(MGEnemySpawnParam, UID, EnemyVariant, Level, Rotation, ObjectLabel, Weight, DropItemType,
           DropItemId, DropItemRank, Ammout, Flags, IsHide, OverrideHp, OverrideMaxHp)
};

struct GVSpawnEnemy_Unit {
    mapgen::EnemyVariant EnemyVariant;
    bool ValidPosition = false;
    mapgen::SerializableVector3 Position;
    bool ValidRotation = false;
    float Rotation = 0;  // about the vertical axis, in degrees
    std::string ObjectLabel;
    MGEnemySpawnParam SpawnParam;

    std::optional<Vector3> GetPosition() const;  // from the gimmick; none where the unit leaves it open
    std::optional<Quaternion> GetRotation() const;
    FIELDS(GVSpawnEnemy_Unit, EnemyVariant, ValidPosition, Position, ValidRotation, Rotation, ObjectLabel,
           SpawnParam)
};

// What a gimmick does. Which fields count depends on the type, a GimmickValueType by name.
struct GimmickValue {
    std::string Type;
    std::string Script_EventName;
    std::string Script_DynamicId;
    std::string Script_EventFlags;
    std::string Script_StopFlags;
    std::string Script_ScriptSourceFlags;
    std::string SpawnEnemy_Type;
    std::string SpawnEnemy_GroupId;
    float SpawnEnemy_GroupRotation = 0;
    std::vector<GVSpawnEnemy_Unit> SpawnEnemy_Units;
    std::string FieldElement_ElementType;

    GimmickValueType GetType() const;  // None for an unknown one
    EventEntryParamMaster GetEventEntryParamMaster() const;
    data::SpawnEnemyType SpawnEnemyType() const;
    EnumElementType ElementType() const;
    FIELDS(GimmickValue, Type, Script_EventName, Script_DynamicId, Script_EventFlags, Script_StopFlags,
           Script_ScriptSourceFlags, SpawnEnemy_Type, SpawnEnemy_GroupId, SpawnEnemy_GroupRotation,
           SpawnEnemy_Units, FieldElement_ElementType)
};

struct GimmickRangeCreateParam {
    std::string Type;  // a RangeType by name
    float Radius = 0;
    mapgen::SerializableVector3 Size;

    RangeCreateParam Create() const;  // None but for points, spheres and rectangles
    FIELDS(GimmickRangeCreateParam, Type, Radius, Size)
};

struct GimmickTriggerParam {
    std::string Label;
    FIELDS(GimmickTriggerParam, Label)
};

struct GimmickBuildupInfo {
    GimmickEventType EventType = GimmickEventType::None;
    GimmickTriggerType TriggerType = GimmickTriggerType::None;
    GimmickTriggerFlag TriggerFlags{};
    EnumMapGimmickLayoutType LayoutType = EnumMapGimmickLayoutType::None;
    GimmickFlag Flags{};
};

// The parameter, value and layout may stand in the row as texts with JSON in them.
struct Gimmick {
    std::string GimmickId;
    std::string _EventType;
    std::string RangeParam;
    std::string Value;
    std::string _TriggerType;
    std::string _TriggerFlags;
    std::string TriggerParam;
    std::string _Flags;
    std::string LayoutTypeString;
    std::string _LayoutParam;
    int64_t ReleaseKey = 0;
    std::optional<data::GimmickRangeCreateParam> RangeCreateParam;
    std::optional<data::GimmickValue> GimmickValue;

    GimmickBuildupInfo BI;
    GimmickTriggerParam _triggerParam;
    mapgen::GimmickLayoutTypeParams GimmickLayoutTypeParams;

    bool IsEmpty() const { return GimmickId.empty(); }
    void Buildup();
    GimmickEventType EventType() const { return BI.EventType; }
    GimmickTriggerType TriggerType() const { return BI.TriggerType; }
    GimmickTriggerFlag TriggerFlags() const { return BI.TriggerFlags; }
    EnumMapGimmickLayoutType LayoutType() const { return BI.LayoutType; }
    GimmickFlag Flags() const { return BI.Flags; }
    // The label of the object that triggers it.
    const std::string& STriggerParam() const { return _triggerParam.Label; }
    void SetTriggerParam(const std::string& label);

    FIELDS(Gimmick, GimmickId, _EventType, RangeParam, Value, _TriggerType, _TriggerFlags, TriggerParam,
           _Flags, LayoutTypeString, _LayoutParam, ReleaseKey, RangeCreateParam, GimmickValue)
};

}  // namespace game::data
