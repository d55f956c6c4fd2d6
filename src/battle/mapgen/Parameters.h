#pragma once

#include "battle/mapgen/GroundInGrid.h"
#include "battle/mapgen/HideLot.h"
#include "data/mapgen/ConfigParam.h"
#include "data/mapgen/GeneralParam.h"

namespace game::battle {

class Environment;
class Terrain;

// Places for decorations on the models around a floor.
struct MGLocatorParam {
    int OutCount = 0;
    int OutCornerCount_Start = 0;
    int OutCornerCount_End = 0;
};

// All that a floor is made from.
struct Parameters {
    struct ConfigParam {
        mapgen::TerrainParam Terrain;
        mapgen::FieldObjectParam FieldObject;
        mapgen::EnemyParam Enemy;
        mapgen::GimmickParam Gimmick;
        MGLocatorParam Locator;
        battle::HideLotInfo HideLotInfo;
    };
    struct ShareParam {
        GroundShareParam Ground;
    };

    ConfigParam Config;
    MGGeneralParam General;
    ShareParam Share;

    Vector2Int MapSize() const { return {Config.Terrain.MapWidth, General.MapLength}; }
};

// What every generator gets.
struct BasicParam {
    battle::Terrain& Terrain;
    battle::Installations& Installations;
    battle::Environment& Environment;
    battle::Parameters& Parameters;
};

}  // namespace game::battle
