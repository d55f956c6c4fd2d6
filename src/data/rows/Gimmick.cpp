/*
 * Turns gimmick rows, whose enums and parameters are stored as texts, into typed values.
 * Gimmick::Buildup does this for the row itself and must run before the typed getters, which read
 * what it leaves in BI and _triggerParam. The value and range objects parse their own type names
 * later, on each call. Spawn parameters are converted to and from the generator's own struct.
 */
#include "data/rows/Gimmick.h"

#include "data/mapgen/MapGenerateConfig.h"
#include "data/rows/EnemyRows.h"
#include "framework/math/Flags.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(MapGenerateConfig)
RECORDS(MGEnemySpawnParam, GVSpawnEnemy_Unit, GimmickValue, GimmickRangeCreateParam, GimmickTriggerParam,
        Gimmick)

MGEnemySpawnParam MGEnemySpawnParam::CreateFromCore(const mapgen::MGEnemySpawnParam& spawn) {
    // Filled by position, in the order in which the struct declares its fields. DropItemCount
    // lands in Ammout. A field added or moved in the header must be added or moved here too.
    return {spawn.UID,    spawn.EnemyVariant, spawn.Level,      spawn.Rotation,     spawn.ObjectLabel,
            spawn.Weight, spawn.DropItemType, spawn.DropItemId, spawn.DropItemRank, spawn.DropItemCount,
            spawn.Flags,  spawn.IsHide,       spawn.OverrideHp, spawn.OverrideMaxHp};
}

mapgen::MGEnemySpawnParam MGEnemySpawnParam::CreateCore() const {
    return {UID,        EnemyVariant, Level,  Rotation, ObjectLabel, Weight,        DropItemType,
            DropItemId, DropItemRank, Ammout, Flags,    IsHide,      OverrideMaxHp, OverrideHp};
}

bool MGEnemySpawnParam::IsFlag(mapgen::MGEnemySpawnFlag flags) const { return HasAny(Flags, flags); }

std::optional<Vector3> GVSpawnEnemy_Unit::GetPosition() const {
    // The flag decides, not the coordinates: a position of (0, 0, 0) with the flag set is a real
    // position, and without it the stored numbers are ignored.
    return ValidPosition ? std::optional<Vector3>(Position) : std::nullopt;
}
std::optional<Quaternion> GVSpawnEnemy_Unit::GetRotation() const {
    // The one stored angle goes in as the y component, so a unit can turn but not tilt.
    return ValidRotation ? std::optional(Quaternion::Euler(0, Rotation, 0)) : std::nullopt;
}

GimmickValueType GimmickValue::GetType() const { return ParseEnum<GimmickValueType>(Type); }
EventEntryParamMaster GimmickValue::GetEventEntryParamMaster() const {
    return {Script_EventName, Script_DynamicId, Script_EventFlags, Script_StopFlags,
            Script_ScriptSourceFlags};
}
// The return type is qualified because the method has the same name as the enum and hides it
// inside the class.
data::SpawnEnemyType GimmickValue::SpawnEnemyType() const {
    return ParseEnum<data::SpawnEnemyType>(SpawnEnemy_Type);
}
EnumElementType GimmickValue::ElementType() const {
    return ParseEnum<EnumElementType>(FieldElement_ElementType);
}

// Radius counts for a sphere alone and Size for a rectangle alone; a point uses neither.
RangeCreateParam GimmickRangeCreateParam::Create() const {
    switch (ParseEnum<RangeType>(Type)) {
        case RangeType::Point:
            return RangeCreateParam::Create_Point();
        case RangeType::Sphere:
            return RangeCreateParam::Create_Sphere(Radius);
        case RangeType::Rectangle:
            return RangeCreateParam::Create_Rectangle(Size, {});
        default:
            return {};
    }
}

void Gimmick::Buildup() {
    // Comes first, since the layout check further down reads BI through LayoutType(). The values
    // go in by position, in the field order of GimmickBuildupInfo.
    BI = {ParseEnum<GimmickEventType>(_EventType), ParseEnum<GimmickTriggerType>(_TriggerType),
          ParseFlags<GimmickTriggerFlag>(_TriggerFlags),
          ParseFlags<EnumMapGimmickLayoutType>(LayoutTypeString), ParseFlags<GimmickFlag>(_Flags)};
    // Replaced on every run, so an empty text clears an earlier label.
    _triggerParam =
        TriggerParam.empty() ? GimmickTriggerParam() : ReadJson<GimmickTriggerParam>(TriggerParam);
    // An object already in the row wins over the JSON text, and the text is parsed just when the
    // object is missing. A second Buildup therefore keeps the range and value of the first, even
    // if the texts have changed.
    if (!RangeCreateParam && !RangeParam.empty())
        RangeCreateParam = ReadJson<GimmickRangeCreateParam>(RangeParam);
    // The type is qualified because the member GimmickValue hides it in here.
    if (!GimmickValue && !Value.empty()) GimmickValue = ReadJson<data::GimmickValue>(Value);
    if (LayoutType() != EnumMapGimmickLayoutType::CrossingTheRoute) return;
    // A bad layout text costs the gimmick its crossing parameter and a warning, while the rest of
    // the row stays usable. The parses above are outside this guard, so an exception from them
    // leaves Buildup.
    try {
        GimmickLayoutTypeParams.GimmickLayoutTypeCrossing =
            ReadJson<mapgen::GimmickLayoutTypeCrossing>(_LayoutParam);
    } catch (const Exception& error) {
        Log::Warning("The gimmick " + GimmickId + " has no layout parameter: " + error.what());
    }
}

// Changes the parsed label and the stored text together. If the text were left behind, the next
// Buildup would bring the old label back.
void Gimmick::SetTriggerParam(const std::string& label) {
    _triggerParam = {label};
    TriggerParam = WriteJson(_triggerParam);
}

}  // namespace game::data
