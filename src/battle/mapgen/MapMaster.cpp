/*
 * Answers lookups for the floor's generation from the master data tables and takes in the rows
 * that are made at run time. The Find methods pass on the table's own row, while the rarities
 * follow ids from one table to the next and give none where the chain breaks. Dynamic gimmicks go
 * into the same table that FindGimmick reads.
 */
#include "battle/mapgen/MapMaster.h"

#include "data/mapgen/MapGenerateConfig.h"
#include "data/mapgen/MapResource.h"
#include "data/master/Mst.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EventRows.h"
#include "data/rows/Gimmick.h"
#include "data/rows/OrnamentRows.h"
#include "data/user/StatusCalculators.h"

namespace game::battle {

using data::Master;

const data::MapGenerateConfig* MapMaster::FindConfig(const std::string& id) const {
    return Master<data::MapGenerateConfigMasterData>().Get(id);
}
const data::MapResource* MapMaster::FindMapResource(const std::string& id) const {
    return Master<data::MapResourceMasterData>().Get(id);
}
const data::OverrideMapResource* MapMaster::FindOverrideMapResource(const std::string& uniqueId) const {
    return Master<data::OverrideMapResourceMasterData>().Get(uniqueId);
}
const data::Gimmick* MapMaster::FindGimmick(const std::string& gimmickId) const {
    return Master<data::GimmickMasterData>().Get(gimmickId);
}

std::optional<int> MapMaster::EnemyRarity(const std::string& enemyId) const {
    const auto* enemy = Master<data::EnemyMasterData>().Get(enemyId);
    // A missing enemy shows as an empty row, not as a null pointer.
    if (enemy->IsEmpty()) return std::nullopt;
    return enemy->CharacterMaster().Rarity;
}

std::optional<int> MapMaster::BreakableRarity(const std::string& fieldBreakableId) const {
    const auto& ornamentId = Master<data::FieldBreakableMasterData>().Get(fieldBreakableId)->OrnamentId;
    // A breakable needn't have an ornament; it then has no rarity, which is different from a
    // rarity of 0.
    if (ornamentId.empty()) return std::nullopt;
    const auto* ornament = Master<data::OrnamentMasterData>().Get(ornamentId);
    if (ornament->IsEmpty()) return std::nullopt;
    return ornament->Rarity;
}

// Computed for the spawn's level with the multipliers of the enemy's type. There is no check for
// an empty row, so the spawn has to name an existing enemy.
int MapMaster::EnemyWisdom(const MGEnemySpawnParam& spawn,
                           const data::EnemyMultiplierStatus& multipliers) const {
    const auto& enemy = *Master<data::EnemyMasterData>().Get(spawn.EnemyVariant.EnemyId);
    return data::EnemyStatusCalculator(enemy.CharacterMaster(), enemy, spawn.Level,
                                       multipliers.GetStatus(enemy.GetEnemyType()))
        .CalcWisdom();
}

// Empties both tables of their dynamic rows at once, so it has to run before a new floor's rows
// are added.
void MapMaster::RemoveDynamicAll() {
    Master<data::GimmickMasterData>().RemoveDynamicAll();
    Master<data::EventExParamMasterData>().RemoveDynamicAll();
}
void MapMaster::AddDynamic(data::Gimmick gimmick) {
    Master<data::GimmickMasterData>().AddDynamic(std::move(gimmick));
}
void MapMaster::AddDynamicExParam(const std::string& key, data::KVExParam exParam) {
    Master<data::EventExParamMasterData>().AddDynamic(data::EventExParam::Create(key, std::move(exParam)));
}

}  // namespace game::battle
