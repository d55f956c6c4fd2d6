#pragma once

#include "data/rows/Gimmick.h"

// Enemy groups and gimmicks that a floor may draw from, beside those that the server chose for it.
namespace game::data {

// The stored forms of the generator's records of the same names.
struct MGEnemyGroupParam {
    std::string Id;
    std::string GroupId;
    float GroupRotation = 0;
    float Distance = 0;
    int EnemyCount = 0;
    float FixedPositionRate = 0;
    std::vector<mapgen::MGGimmickEntryParam> GimmickEntries;
    float Weight = 0;
    std::string _Flags;  // the name of one
    std::vector<MGEnemySpawnParam> Spawns;

    mapgen::MGEnemyGroupFlag Flags() const;
    // Of the spawns it takes who they are and how they stand; level and drops are the dungeon's.
    mapgen::MGEnemyGroupParam CreateGeneratorObject() const;
    FIELDS(MGEnemyGroupParam, Id, GroupId, GroupRotation, Distance, EnemyCount, FixedPositionRate,
           GimmickEntries, Weight, _Flags, Spawns)
};

struct MGGimmickParam {
    std::string Id;
    std::string _Type;
    std::string _GimmickId;
    std::optional<mapgen::MGGimmickCommonParam> Common;
    std::optional<mapgen::MGGimmickExtensionParam> Extension;
    std::optional<MGEnemyGroupParam> EnemyGroup;

    EnumMapGimmickType Type() const;
    mapgen::MGGimmickParam CreateGeneratorObject() const;  // laid out as the gimmick's own row says
    FIELDS(MGGimmickParam, Id, _Type, _GimmickId, Common, Extension, EnemyGroup)
};

struct MapGenerateDynamic {
    std::string Id;
    std::vector<MGEnemyGroupParam> EnemyGroups;
    std::vector<MGGimmickParam> Gimmicks;

    bool IsEmpty() const { return Id.empty(); }
    // The first set with what the others have under its ids; none of none.
    static std::optional<MapGenerateDynamic> Merge(const std::vector<const MapGenerateDynamic*>& sets);
    FIELDS(MapGenerateDynamic, Id, EnemyGroups, Gimmicks)
};

}  // namespace game::data
