/*
 * Declares one object that serves the generator through two interfaces: const lookups by string
 * id, and calls that add or remove entries at run time. Pointers and optionals leave a lookup room
 * to answer that it has nothing.
 */
#pragma once

#include "battle/mapgen/IMapMaster.h"

namespace game::battle {

// The fixed tables as the generator sees them.
class MapMaster final : public IMapMaster, public IDynamicMaster {
public:
    const data::MapGenerateConfig* FindConfig(const std::string& id) const override;
    const data::MapResource* FindMapResource(const std::string& id) const override;
    const data::OverrideMapResource* FindOverrideMapResource(const std::string& uniqueId) const override;
    const data::Gimmick* FindGimmick(const std::string& gimmickId) const override;

    std::optional<int> EnemyRarity(const std::string& enemyId) const override;
    std::optional<int> BreakableRarity(const std::string& fieldBreakableId) const override;
    int EnemyWisdom(const MGEnemySpawnParam& spawn,
                    const data::EnemyMultiplierStatus& multipliers) const override;

    // These three are the non-const members, so through a const MapMaster one can look up but not
    // change.
    void RemoveDynamicAll() override;
    void AddDynamic(data::Gimmick gimmick) override;
    void AddDynamicExParam(const std::string& key, data::KVExParam exParam) override;
};

}  // namespace game::battle
