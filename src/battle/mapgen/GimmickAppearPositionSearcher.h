#pragma once

#include <optional>
#include <vector>

#include "battle/mapgen/Terrain.h"

namespace game::data::mapgen {
struct MGGimmickParam;
}

namespace game::battle {

struct BasicParam;

// Places on the route between these two, both included.
struct RouteRange {
    int start = -1;
    int end = -1;
};

struct GimmickAppearPoint {
    Vector2Int Position;
    int RouteIndex = 0;  // 0 beside the route
};

// Decides where a gimmick appears. Draws from the current stream.
class GimmickAppearPositionSearcher {
public:
    // What lies between so many rows at both ends of the floor; an index is -1 when nothing does.
    static RouteRange GetStartAndEndRouteIndex(const BasicParam& context, int forbiddenStart,
                                               int forbiddenEnd);

    static std::vector<GimmickAppearPoint> GetGimmickAppearPoints(const MGGimmickParam& gimmickParam,
                                                                  BasicParam& context, RouteRange range);

private:
    using Point = std::optional<GimmickAppearPoint>;

    // Try places at random; none when the cells that they hit have one of the flags.
    static Point SearchRoutePosition(BasicParam& context, RouteRange range, TerrainGridFlag disallowed);
    static Point SearchRodeSidePosition(BasicParam& context, RouteRange range, TerrainGridFlag disallowed);
    static Point SearchSpecialEnemyPosition(const MGGimmickParam& gimmickParam, BasicParam& context,
                                            RouteRange range);
    static std::vector<GimmickAppearPoint> GetCrossingAppearPoints(const MGGimmickParam& gimmickParam,
                                                                   BasicParam& context, RouteRange range,
                                                                   TerrainGridFlag disallowed);
};

}  // namespace game::battle
