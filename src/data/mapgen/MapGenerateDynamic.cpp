/*
 * Converts stored enemy groups and gimmicks into the generator's records and merges several sets
 * into one. A gimmick takes its layout from its master row and converts its own enemy group along
 * the way. Merging works on the stored forms, so conversion can follow on the merged set.
 */
#include "data/mapgen/MapGenerateDynamic.h"

#include "data/master/MasterDataManager.h"
#include "data/master/MasterTables.h"
#include "data/rows/MergeArray.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(MGEnemyGroupParam, MGGimmickParam, MapGenerateDynamic)

mapgen::MGEnemyGroupFlag MGEnemyGroupParam::Flags() const {
    return ParseEnum<mapgen::MGEnemyGroupFlag>(_Flags);
}

mapgen::MGEnemyGroupParam MGEnemyGroupParam::CreateGeneratorObject() const {
    // The values go in by position, so their order must follow the members of the generator's
    // record. The last one, Spawns, starts empty and is filled below.
    mapgen::MGEnemyGroupParam group{GroupId,        GroupRotation, Distance, EnemyCount, FixedPositionRate,
                                    GimmickEntries, Weight,        Flags(),  {}};
    for (const auto& spawn : Spawns) {
        group.Spawns.push_back({.EnemyVariant = spawn.EnemyVariant,
                                .Rotation = spawn.Rotation,
                                .ObjectLabel = spawn.ObjectLabel,
                                .Weight = spawn.Weight,
                                .IsHide = spawn.IsHide});
    }
    return group;
}

EnumMapGimmickType MGGimmickParam::Type() const { return ParseEnum<EnumMapGimmickType>(_Type); }

mapgen::MGGimmickParam MGGimmickParam::CreateGeneratorObject() const {
    const auto& row = *Master<GimmickMasterData>().Get(_GimmickId);
    mapgen::MGGimmickParam gimmick{_GimmickId, Type(),    row.LayoutType(), row.GimmickLayoutTypeParams,
                                   Common,     Extension, nullptr};
    if (EnemyGroup)
        gimmick.EnemyGroup =
            std::make_shared<const mapgen::MGEnemyGroupParam>(EnemyGroup->CreateGeneratorObject());
    return gimmick;
}

std::optional<MapGenerateDynamic> MapGenerateDynamic::Merge(
    const std::vector<const MapGenerateDynamic*>& sets) {
    if (sets.empty()) return std::nullopt;
    // A copy, so the sets passed in stay unchanged. It keeps the first set's Id, and the others
    // are merged in the order given.
    auto merged = *sets.front();
    for (size_t i = 1; i < sets.size(); ++i) {
        MergeById(merged.EnemyGroups, sets[i]->EnemyGroups);
        MergeById(merged.Gimmicks, sets[i]->Gimmicks);
    }
    return merged;
}

}  // namespace game::data
