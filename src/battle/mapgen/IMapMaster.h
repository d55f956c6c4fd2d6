#pragma once

#include <optional>
#include <string>

#include "battle/mapgen/MapGenTypes.h"

namespace game::data {
struct EnemyMultiplierStatus;
struct Gimmick;
struct KVExParam;
struct MapGenerateConfig;
struct MapResource;
struct OverrideMapResource;
}  // namespace game::data

namespace game::data::mapgen {
struct MGEnemySpawnParam;
}

namespace game::battle {

// What the generator asks the master data. An unknown id gives none, or a row that is empty.
class IMapMaster {
public:
    virtual ~IMapMaster() = default;

    virtual const data::MapGenerateConfig* FindConfig(const std::string& id) const = 0;
    virtual const data::MapResource* FindMapResource(const std::string& id) const = 0;
    virtual const data::OverrideMapResource* FindOverrideMapResource(const std::string& uniqueId) const = 0;
    virtual const data::Gimmick* FindGimmick(const std::string& gimmickId) const = 0;

    virtual std::optional<int> EnemyRarity(const std::string& enemyId) const = 0;  // of its character
    // Of its ornament.
    virtual std::optional<int> BreakableRarity(const std::string& fieldBreakableId) const = 0;
    virtual int EnemyWisdom(const MGEnemySpawnParam& spawn,
                            const data::EnemyMultiplierStatus& multipliers) const = 0;
};

// Where the master rows go that exist only for the floor.
class IDynamicMaster {
public:
    virtual ~IDynamicMaster() = default;

    virtual void RemoveDynamicAll() = 0;  // of the gimmicks and the event parameters
    virtual void AddDynamic(data::Gimmick gimmick) = 0;
    virtual void AddDynamicExParam(const std::string& key, data::KVExParam exParam) = 0;
};

}  // namespace game::battle
