/*
 * Flag tests, a factory for summoned enemies and the weights from which a spawn of a group can be
 * drawn.
 */
#include "data/mapgen/EnemyGroupParam.h"

#include "framework/math/Flags.h"
#include "platform/record/Records.h"

namespace game::data::mapgen {

RECORDS(EnemyVariant, MGEnemySpawnParam, MGGimmickEntryParam, MGEnemyGroupParam)

bool MGEnemySpawnParam::IsFlag(MGEnemySpawnFlag flags) const { return HasAny(Flags, flags); }

MGEnemySpawnParam MGEnemySpawnParam::CreateForSummon(std::string uid, mapgen::EnemyVariant enemyVariant,
                                                     int level) {
    MGEnemySpawnParam spawn;
    spawn.UID = std::move(uid);
    spawn.EnemyVariant = std::move(enemyVariant);
    spawn.Level = level;
    // The field's default is 0, which would give the summon no share in a draw by weight.
    spawn.Weight = 1;
    spawn.Flags = MGEnemySpawnFlag::Summon;
    return spawn;
}

bool MGEnemyGroupParam::IsFlag(MGEnemyGroupFlag flags) const { return HasAny(Flags, flags); }

// Keeps the order of Spawns, so an index drawn from the weights is also the index of the spawn.
std::vector<float> MGEnemyGroupParam::SpawnWeights() const {
    std::vector<float> weights;
    for (const auto& spawn : Spawns) weights.push_back(spawn.Weight);
    return weights;
}

float MGEnemyGroupParam::SpawnTotalWeight() const {
    // Summed in double so that rounding doesn't pile up; a group without spawns gives 0.
    double total = 0;
    for (const auto& spawn : Spawns) total += spawn.Weight;
    return static_cast<float>(total);
}

}  // namespace game::data::mapgen
