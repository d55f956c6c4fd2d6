#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "data/mapgen/Values.h"
#include "data/rows/EnumDropItemType.h"
#include "data/rows/EnumElementType.h"

// The enemies that a floor holds. The records are shared and never change once a floor is made of them.
namespace game::data::mapgen {

struct EnemyVariant {
    std::string EnemyId;
    EnumElementType ElementType = EnumElementType::Unknown;
    bool ColorFlag = false;

    FIELDS(EnemyVariant, EnemyId, ElementType, ColorFlag)
};

ENUM(MGEnemySpawnFlag, None, ItemDrop = 1, Escape = 2, Summon = 4, Enclose = 8);
ENUM(MGEnemyGroupFlag, Boss = 1, Strong = 2);

struct MGEnemySpawnParam {
    std::string UID;  // none for a spawn that nobody tracks
    mapgen::EnemyVariant EnemyVariant;
    int Level = 0;
    float Rotation = 0;  // in degrees; below 0 any
    std::string ObjectLabel;
    float Weight = 0;
    std::optional<EnumDropItemType> DropItemType;
    std::string DropItemId;
    int DropItemRank = 1;
    int DropItemCount = 0;
    MGEnemySpawnFlag Flags = MGEnemySpawnFlag::None;
    bool IsHide = false;
    std::optional<int> OverrideMaxHp;
    std::optional<int> OverrideHp;

    bool IsFlag(MGEnemySpawnFlag flags) const;
    static MGEnemySpawnParam CreateForSummon(std::string uid, mapgen::EnemyVariant enemyVariant, int level);

    FIELDS(MGEnemySpawnParam, UID, EnemyVariant, Level, Rotation, ObjectLabel, Weight, DropItemType,
           DropItemId, DropItemRank, DropItemCount, Flags, IsHide, OverrideMaxHp, OverrideHp)
};

struct MGGimmickEntryParam {
    std::string GimmickId;
    SerializableVector3 Offset;  // from the group

    FIELDS(MGGimmickEntryParam, GimmickId, Offset)
};

struct MGEnemyGroupParam {
    std::string GroupId;
    float GroupRotation = 0;
    float Distance = 0;  // between the members
    int EnemyCount = 0;
    float FixedPositionRate = 0;  // above 0: how far along the route the group stands
    std::vector<MGGimmickEntryParam> GimmickEntries;
    float Weight = 0;
    MGEnemyGroupFlag Flags{};
    std::vector<MGEnemySpawnParam> Spawns;

    bool IsFlag(MGEnemyGroupFlag flags) const;
    std::vector<float> SpawnWeights() const;
    float SpawnTotalWeight() const;

    FIELDS(MGEnemyGroupParam, GroupId, GroupRotation, Distance, EnemyCount, FixedPositionRate, GimmickEntries,
           Weight, Flags, Spawns)
};

}  // namespace game::data::mapgen
