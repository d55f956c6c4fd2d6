#pragma once

#include "data/mapgen/ConfigParam.h"

namespace game::data {

// How the generator shapes the floors that name this row.
struct MapGenerateConfig {
    std::string Id;
    mapgen::TerrainParam Terrain;
    mapgen::FieldObjectParam FieldObject;
    mapgen::EnemyParam Enemy;
    mapgen::GimmickParam Gimmick;

    bool IsEmpty() const { return Id.empty(); }
    FIELDS(MapGenerateConfig, Id, Terrain, FieldObject, Enemy, Gimmick)
};

}  // namespace game::data
