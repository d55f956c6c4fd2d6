#pragma once

#include "battle/mapgen/MapGenTypes.h"

namespace game::data::mapgen {
class RoadsList;
class WallList;
struct Wall;
}  // namespace game::data::mapgen

namespace game::battle {

struct BasicParam;

// Covers a share of a floor's free cells with walls. Dense and open stretches alternate.
class RateBasedWallGenerator {
public:
    static void GenerateWall(BasicParam& context, const WallList& wallList);

    // How far the shares of the stretches may stray; always centred on the wall rate.
    static MinMax CalculateWallRateRange(float wallRate);
};

// Lays roads over a share of the free cells, the same everywhere.
class RateBasedRoadGenerator {
public:
    static void GenerateRoad(BasicParam& context, const RoadsList& roadsList);
};

// Scatters walls by their cost, the largest first, wherever they find room.
class WallGenerator {
public:
    static void GenerateWall(BasicParam& context, const WallList& wallList);
};

}  // namespace game::battle
