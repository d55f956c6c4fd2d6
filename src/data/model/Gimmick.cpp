/*
 * Turns the text columns of a gimmick row into typed values and converts enemy spawn parameters
 * from and to their mapgen counterparts.
 */
#include "data/model/Gimmick.h"

#include "data/mapgen/Flags.h"
#include "data/model/MapGenerateConfig.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(MapGenerateConfig)
RECORDS(MGEnemySpawnParam, GVSpawnEnemy_Unit, GimmickValue, GimmickRangeCreateParam, GimmickTriggerParam,
        Gimmick)

MGEnemySpawnParam MGEnemySpawnParam::CreateFromCore(const mapgen::MGEnemySpawnParam& spawn) {
    return {spawn.UID,    spawn.EnemyVariant, spawn.Level,      spawn.Rotation,     spawn.ObjectLabel,
            spawn.Weight, spawn.DropItemType, spawn.DropItemId, spawn.DropItemRank, spawn.DropItemCount,
            spawn.Flags,  spawn.IsHide,       spawn.OverrideHp, spawn.OverrideMaxHp};
}

mapgen::MGEnemySpawnParam MGEnemySpawnParam::CreateCore() const {
    return {UID,        EnemyVariant, Level,  Rotation, ObjectLabel, Weight,        DropItemType,
            DropItemId, DropItemRank, Ammout, Flags,    IsHide,      OverrideMaxHp, OverrideHp};
}

bool MGEnemySpawnParam::IsFlag(mapgen::MGEnemySpawnFlag flags) const { return mapgen::HasAny(Flags, flags); }

void Gimmick::Buildup() {
    // Filled by position, so the order must match the members of BI.
    BI = {ParseEnum<GimmickEventType>(_EventType), ParseEnum<GimmickTriggerType>(_TriggerType),
          ParseFlags<GimmickTriggerFlag>(_TriggerFlags),
          ParseFlags<EnumMapGimmickLayoutType>(LayoutTypeString), ParseFlags<GimmickFlag>(_Flags)};
    // Parsed only if absent, so a value already set survives and a second call does not parse
    // again.
    if (!RangeCreateParam && !RangeParam.empty())
        RangeCreateParam = ReadJson<GimmickRangeCreateParam>(RangeParam);
    // The member hides the type of the same name, hence the data:: prefix.
    if (!GimmickValue && !Value.empty()) GimmickValue = ReadJson<data::GimmickValue>(Value);
    if (LayoutType() != EnumMapGimmickLayoutType::CrossingTheRoute) return;
    // A bad layout parameter is only logged and the gimmick stays usable; errors in the range or
    // value JSON above are not caught here.
    try {
        GimmickLayoutTypeParams.GimmickLayoutTypeCrossing =
            ReadJson<mapgen::GimmickLayoutTypeCrossing>(_LayoutParam);
    } catch (const Exception& error) {
        Log::Warning("The gimmick " + GimmickId + " has no layout parameter: " + error.what());
    }
}

// Parses the JSON on each call; a blank text never reaches the parser.
std::string Gimmick::STriggerParam() const {
    return TriggerParam.empty() ? "" : ReadJson<GimmickTriggerParam>(TriggerParam).Label;
}

// Replaces the whole stored text, in the form that STriggerParam reads back.
void Gimmick::SetTriggerParam(const std::string& label) {
    TriggerParam = WriteJson(GimmickTriggerParam{label});
}

}  // namespace game::data
