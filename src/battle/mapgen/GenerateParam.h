/*
 * Carries data into and out of floor generation: a request that is filled before set-up, and a
 * result that shares ownership of what was made. The result gives read-only access, but the
 * generator can still change the same objects.
 */
#pragma once

#include "battle/flow/InGameType.h"
#include "battle/mapgen/MapGenTypes.h"
#include "data/mapgen/MapGenerateParam.h"
#include "data/rows/EnemyMultiplierStatus.h"

namespace game::data {
struct MapResource;
}

namespace game::battle {

// Names are enough here, since the result only holds shared pointers to these types.
class Installations;
class Terrain;

// What a battle asks for.
struct GenerateParam {
    GenerateParam() = default;
    GenerateParam(const data::MapGenerateParam& param, EnumInGameType inGameType,
                  data::EnemyMultiplierStatus enemyMultiplierStatus, const std::string& mapName = {});

    std::string MapName = "BattleField";      // of the built floor's root
    std::vector<std::string> MapResourceIds;  // merged in this order
    // Applied one after another on top of the merged resource.
    std::vector<std::string> OverrideMapResourceUniqueIds;
    std::string ConfigId = "Default";
    MGGeneralParam GeneralParam;
    int DungeonLevel = 0;
    std::optional<data::HideParameter> HideParameter;
    EnumInGameType InGameType = EnumInGameType::None;
    data::EnemyMultiplierStatus EnemyMultiplierStatus;
};

// What was generated.
struct GeneratedDesignInfo {
    GeneratedDesignInfo() = default;
    GeneratedDesignInfo(std::shared_ptr<const battle::Terrain> terrain,
                        std::shared_ptr<const battle::Installations> installations,
                        std::shared_ptr<const data::MapResource> mapResource);

    std::shared_ptr<const battle::Terrain> Terrain;
    std::shared_ptr<const battle::Installations> Installations;
    std::shared_ptr<const data::MapResource> MapResource;
    Vector3 EndPosition;  // in the world

    // Looks at the terrain alone. A generator has one from its construction on, so its DesignInfo
    // isn't empty even before a floor has been generated.
    bool IsEmpty() const { return !Terrain; }
};

}  // namespace game::battle
