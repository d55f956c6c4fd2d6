#include "data/model/Gimmick.h"

#include "data/mapgen/Flags.h"
#include "data/model/MapGenerateConfig.h"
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

void Gimmick::SetTriggerParam(const std::string& label) {
    TriggerParam = WriteJson(GimmickTriggerParam{label});
}

}  // namespace game::data
