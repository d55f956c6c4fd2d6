/*
 * Picks the cells where a gimmick may stand, from the route, the cells beside it, a band of rows
 * across it or a preferred ground. A caller first gets a range of route indices, then asks for
 * points within it; the gimmick's type and layout choose the search. The searches read the flags
 * that earlier steps and gimmicks have set on the grid, but set none themselves. Their random
 * draws come from the stream that the caller has made current, so the order of the calls affects
 * the floor.
 */
#include "battle/mapgen/GimmickAppearPositionSearcher.h"

#include <algorithm>

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/Parameters.h"

namespace game::battle {

namespace {

using Flag = TerrainGridFlag;
using data::EnumMapGimmickLayoutType;
using data::EnumMapGimmickType;

// Draws an index of the range until a cell of the list at that place may be taken.
std::optional<GimmickAppearPoint> SearchCell(BasicParam& context, RouteRange range,
                                             const std::vector<Vector2Int>& cells, Flag disallowed) {
    const int routeLength = static_cast<int>(context.Terrain.FixedRoutes().size());
    // The list beside the route may differ in length from the route, so the shorter of the two
    // sets the limit. With a route of 30 cells and a list of 12, a draw of 15 becomes index 11.
    const int last = std::min(routeLength, static_cast<int>(cells.size())) - 1;
    if (last < 0) return std::nullopt;
    // Each failed try uses up a draw, and the same cell may come up again. None is returned after
    // TryAddCount tries even if a free cell exists.
    for (int i = 0; i < context.Parameters.Config.Gimmick.TryAddCount; ++i) {
        const int index =
            std::clamp(context.Environment.GetRandomMinMaxInt({range.start, range.end}), 0, last);
        if (!context.Terrain.GetGrid(cells[index])->IsFlag(disallowed))
            return GimmickAppearPoint{cells[index], index};
    }
    return std::nullopt;
}

}  // namespace

// The route is searched from both ends, with its start at the high rows. For a length of 100, 10
// forbidden rows at the start and 8 at the end, with one cell per row from 99 down to 0, the start
// is row 89 at index 10 and the end is row 9 at index 90.
RouteRange GimmickAppearPositionSearcher::GetStartAndEndRouteIndex(const BasicParam& context,
                                                                   int forbiddenStart, int forbiddenEnd) {
    const auto& route = context.Terrain.FixedRoutes();
    const int firstRow = context.Parameters.General.MapLength - forbiddenStart;
    const auto start =
        std::find_if(route.begin(), route.end(), [firstRow](auto cell) { return cell.y < firstRow; });
    const auto end = std::find_if(route.rbegin(), route.rend(),
                                  [forbiddenEnd](auto cell) { return cell.y > forbiddenEnd; });
    // A reverse iterator to index i lies i + 1 before rend, hence the - 1; a search that finds
    // nothing gives 0 - 1 = -1.
    return {start == route.end() ? -1 : static_cast<int>(start - route.begin()),
            static_cast<int>(route.rend() - end) - 1};
}

std::vector<GimmickAppearPoint> GimmickAppearPositionSearcher::GetGimmickAppearPoints(
    const MGGimmickParam& gimmickParam, BasicParam& context, RouteRange range) {
    constexpr auto c_disallowed = Flag::Hit | Flag::Unreachable | Flag::SpecialGround;
    // The two ends are found independently, so on a short floor they can cross. The callers sort
    // out -1 themselves.
    if (range.start > range.end) return {};
    Point point;
    // The type is tested before the layout, so these two types never use their layout type.
    if (gimmickParam.Type == EnumMapGimmickType::EncloseEnemy ||
        gimmickParam.Type == EnumMapGimmickType::EscapeEnemy) {
        point = SearchSpecialEnemyPosition(gimmickParam, context, range);
    } else if (gimmickParam.LayoutType == EnumMapGimmickLayoutType::OutOfRoute) {
        // The layout is a preference: when the tries beside the route fail, the route itself is
        // tried, and the other way round below.
        point = SearchRodeSidePosition(context, range, c_disallowed);
        if (!point) point = SearchRoutePosition(context, range, c_disallowed);
    } else if (gimmickParam.LayoutType == EnumMapGimmickLayoutType::OnTheRoute) {
        point = SearchRoutePosition(context, range, c_disallowed);
        if (!point) point = SearchRodeSidePosition(context, range, c_disallowed);
    } else if (gimmickParam.LayoutType == EnumMapGimmickLayoutType::CrossingTheRoute) {
        // Only this layout can give more than one point.
        return GetCrossingAppearPoints(gimmickParam, context, range, c_disallowed);
    } else {
        throw ArgumentOutOfRangeException("Gimmick \"" + gimmickParam.GimmickID + "\" has no layout type");
    }
    return point ? std::vector{*point} : std::vector<GimmickAppearPoint>();
}

GimmickAppearPositionSearcher::Point GimmickAppearPositionSearcher::SearchRoutePosition(BasicParam& context,
                                                                                        RouteRange range,
                                                                                        Flag disallowed) {
    return SearchCell(context, range, context.Terrain.FixedRoutes(), disallowed);
}

GimmickAppearPositionSearcher::Point GimmickAppearPositionSearcher::SearchRodeSidePosition(
    BasicParam& context, RouteRange range, Flag disallowed) {
    auto point = SearchCell(context, range, context.Terrain.FixedRodeSide(), disallowed);
    // The place in the side list is dropped. Escaping enemies, which need a true route index,
    // don't come through this search.
    if (point) point->RouteIndex = 0;
    return point;
}

std::vector<GimmickAppearPoint> GimmickAppearPositionSearcher::GetCrossingAppearPoints(
    const MGGimmickParam& gimmickParam, BasicParam& context, RouteRange range, Flag disallowed) {
    const auto& layout = gimmickParam.GimmickLayoutTypeParams;
    // A missing layout or a negative height counts as 0, which gives no points.
    const int height = layout ? std::max(layout->GimmickLayoutTypeCrossing.Height, 0) : 0;
    std::vector<GimmickAppearPoint> points;
    if (height > range.end - range.start + 1) return points;
    // The range's ends count as rows here.
    const int firstRow = context.Environment.GetRandomMinMaxInt({range.start, range.end - height});
    // With a first row of 12 and a height of 3, rows 12 to 14 are taken over the full width.
    // Flagged cells are left out, so the band can have gaps.
    for (int x = 0; x < context.Terrain.Size().x; ++x) {
        for (int y = firstRow; y < firstRow + height; ++y) {
            const auto* grid = context.Terrain.GetGrid(x, y);
            if (grid && !grid->IsFlag(disallowed)) points.push_back({{x, y}});
        }
    }
    return points;
}

GimmickAppearPositionSearcher::Point GimmickAppearPositionSearcher::SearchSpecialEnemyPosition(
    const MGGimmickParam& gimmickParam, BasicParam& context, RouteRange range) {
    constexpr auto c_disallowed = Flag::EnemyGroup | Flag::GimmickRoot;
    const auto& route = context.Terrain.FixedRoutes();
    // A single place, such as FindRange gives for a fixed rate, is taken without a draw or a flag
    // test.
    if (range.start == range.end) return GimmickAppearPoint{route[range.start], range.start};

    const auto flag = gimmickParam.Type == EnumMapGimmickType::EncloseEnemy
                          ? GroundPreferentiallyAssignFlag::EncloseEnemy
                          : GroundPreferentiallyAssignFlag::EscapeEnemy;
    const auto isOnFreeRoute = [&](Vector2Int cell) {
        const auto* grid = context.Terrain.GetGrid(cell);
        return grid && !grid->IsFlag(c_disallowed) &&
               std::find(route.begin(), route.end(), cell) != route.end();
    };
    for (const auto& installation : context.Installations.EnumerateGround()) {
        auto& ground = context.Parameters.Share.Ground.Get(context, installation);
        // The lottery is held only for ground that can still be assigned.
        if (!ground.IsAssignable() || !ground.LotteryAssignable(context)) continue;
        const auto cell = ground.ChoiceAssignPosition(context, flag, isOnFreeRoute);
        // When a ground wins the lottery but has no fitting cell, the remaining grounds aren't
        // tried and the search goes on along the route.
        if (!cell) break;
        // The ground is claimed only once a cell has been found in it.
        ground.Assign(flag);
        // The condition accepts route cells only, so this index is a place from which an escape
        // route can be marked.
        const auto index = std::find(route.begin(), route.end(), *cell) - route.begin();
        return GimmickAppearPoint{*cell, static_cast<int>(index)};
    }
    // Unlike the search by ground, this one also keeps off special ground.
    return SearchRoutePosition(context, range, c_disallowed | Flag::SpecialGround);
}

}  // namespace game::battle
