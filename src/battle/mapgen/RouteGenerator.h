#pragma once

#include <vector>

#include "battle/mapgen/MapGenTypes.h"

namespace game::battle {

struct BasicParam;
class GroundInGrid;

// Draws the way through a floor: 4-connected cells from the end area to the start area, which swing like two
// added waves and lead through the floor's ground.
class RouteGenerator {
public:
    static void GenerateRoute(BasicParam& context);

    // Lists of cells run from small to large rows.
    static std::vector<Vector2Int> GetSinCurveRoute(BasicParam& context);
    static std::vector<Vector2Int> GetHorizontalRoute(int startX, int endX, int y);  // with both ends
    static std::vector<Vector2Int> GetLineRoute(Vector2Int from, Vector2Int to);     // without them
    static std::vector<Vector2Int> CreateGroundRoute(const GroundInGrid& ground,
                                                     const std::vector<Vector2Int>& mainRoute);
    // The rows of the override take the place of the source's.
    static void OverrideRouteList(std::vector<Vector2Int>& source,
                                  const std::vector<Vector2Int>& overrideList);
};

}  // namespace game::battle
