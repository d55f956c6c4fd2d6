/*
 * Works out the route as a list of cells and enters it into the terrain. Two added sine waves give
 * one column for each row between the end and start areas, and horizontal stretches join these
 * columns. For each ground, the rows around it are then replaced by a way that leads to its end
 * cell, through its own route cells and on from its start cell. The functions that splice lists
 * rely on cells being ordered from small to large rows.
 */
#include "battle/mapgen/RouteGenerator.h"

#include <algorithm>
#include <numbers>

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/Parameters.h"
#include "battle/mapgen/Terrain.h"
#include "platform/collection/Sort.h"

namespace game::battle {

namespace {

using Cells = std::vector<Vector2Int>;

void AppendCells(Cells& cells, const Cells& more) { cells.insert(cells.end(), more.begin(), more.end()); }

void MarkRouteArea(Terrain& terrain, const RectInt& area) {
    for (int y = area.y; y < area.y + area.height; ++y) {
        for (int x = area.x; x < area.x + area.width; ++x) terrain.AddRoute(x, y, false);
    }
}

// How far the phases of the two waves move in a row.
struct CurveParam {
    float Accel1;
    float Accel2;
};

CurveParam GetCurveParam(BasicParam& context) {
    const auto& param = context.Parameters.Config.Terrain;
    // The second wave builds on the first one's value. With a base of 0.1, a rate of 0.2 and two
    // draws of 0.5, the first is 0.2 and the second 0.1 + 0.2 + 0.1 = 0.4.
    const float accel1 = context.Environment.GetRandomFloat1() * param.RouteCurveRate + param.RouteCurveBase;
    const float accel2 =
        param.RouteCurveBase + (accel1 + context.Environment.GetRandomFloat1() * param.RouteCurveRate);
    return {accel1, accel2};
}

constexpr double c_pi = std::numbers::pi;

// Spreads a draw from 0 to 1 over a full turn.
float StartPhase(float draw) { return static_cast<float>(draw * c_pi + draw * c_pi); }
// Between accel and about 4.14 times accel, so a phase moves on even with a draw of 0. The sum is
// made in double and narrowed once; another form may round differently and shift cells.
float PhaseStep(float draw, float accel) { return static_cast<float>(draw * c_pi * accel + accel); }

}  // namespace

void RouteGenerator::GenerateRoute(BasicParam& context) {
    const auto stream = context.Environment.AutoReleaseRandomType(RandomType::Route);
    auto& terrain = context.Terrain;
    const auto& param = context.Parameters.Config.Terrain;
    const int startY = context.Parameters.MapSize().y - param.StartAreaSize.y;
    // The areas are marked without being listed. AddRoute passes over marked cells, so a route
    // cell inside them doesn't get into the list either.
    MarkRouteArea(terrain,
                  {param.EndAreaOffset.x, param.EndAreaOffset.y, param.EndAreaSize.x, param.EndAreaSize.y});
    MarkRouteArea(terrain, {param.StartAreaOffset.x, startY + param.StartAreaOffset.y, param.StartAreaSize.x,
                            param.StartAreaSize.y});

    auto route = GetSinCurveRoute(context);
    for (const auto& installation : context.Installations.EnumerateGround()) {
        // Each ground is joined to the route as the grounds before it left it.
        const auto& ground = context.Parameters.Share.Ground.Get(context, installation);
        OverrideRouteList(route, CreateGroundRoute(ground, route));
    }
    for (const auto cell : route) terrain.AddRoute(cell.x, cell.y, true);
    terrain.FixRoute();
}

Cells RouteGenerator::GetSinCurveRoute(BasicParam& context) {
    auto& environment = context.Environment;
    const auto& param = context.Parameters.Config.Terrain;
    const auto [mapWidth, mapLength] = context.Parameters.MapSize();
    const int endY = param.EndAreaSize.y;
    const int startY = mapLength - param.StartAreaSize.y;

    auto speed = GetCurveParam(context);
    float phase1 = StartPhase(environment.GetRandomFloat1());
    float phase2 = StartPhase(environment.GetRandomFloat1());
    const int center = mapWidth / 2;
    int previousX = -1;
    float changeRate = 0;
    Cells route;
    for (int y = endY; y < startY; ++y) {
        // The first and last rows swing within the width of the area they touch, so that the route
        // meets it. If there is just one row, the end area's width counts.
        const int width = y == endY         ? param.EndAreaSize.x
                          : y == startY - 1 ? param.StartAreaSize.x
                                            : mapWidth;
        const int half = width / 2;
        // The waves swing around the middle column: at a width of 20 with amplitude rates of 0.5
        // and 0.3, the position stays between 2 and 18.
        const double position = std::sin(double(phase1)) * half * param.AmplitudeRate1 + center +
                                std::sin(double(phase2)) * half * param.AmplitudeRate2;
        const int x = ToInt(RoundHalfAwayFromZero(position));
        // A row starts in the column where the last one ended, which keeps the cells 4-connected:
        // after column 4, a new column 7 gives 4, 5, 6, 7.
        AppendCells(route, GetHorizontalRoute(previousX < 0 ? x : previousX, x, y));
        previousX = x;

        const float draw1 = environment.GetRandomFloat1();
        const float draw2 = environment.GetRandomFloat1();
        // The chance of new speeds grows row by row until they change: with a step of 0.1 it is
        // 0.1, then 0.2, then 0.3.
        changeRate += param.RouteCurveChangeStep;
        auto nextSpeed = speed;
        if (environment.GetRandomFloat1() < changeRate) {
            nextSpeed = GetCurveParam(context);
            changeRate = 0;
        }
        // This step still uses the old speeds; newly drawn ones count from the next row on.
        phase1 += PhaseStep(draw1, speed.Accel1);
        phase2 += PhaseStep(draw2, speed.Accel2);
        speed = nextSpeed;
    }
    return route;
}

Cells RouteGenerator::GetHorizontalRoute(int startX, int endX, int y) {
    const int step = startX < endX ? 1 : -1;
    Cells cells;
    // With equal ends the loop doesn't run and the single cell is added below.
    for (int x = startX; x != endX; x += step) cells.push_back({x, y});
    cells.push_back({endX, y});
    return cells;
}

Cells RouteGenerator::GetLineRoute(Vector2Int from, Vector2Int to) {
    const auto way = to - from;
    const int rows = std::abs(way.y) - 1;
    Cells cells;
    if (rows > 0) {
        const float slope = static_cast<float>(way.x) / static_cast<float>(rows);
        // Rounded away from zero, so that the target column is reached by the last row between.
        // From (2, 10) to (7, 13) there are two rows and a slope of 2.5, so a step of 3: row 11
        // gets columns 2 to 5, row 12 gets 5 to 7, cut off at the target.
        const int step = way.x >= 0 ? Maths::CeilToInt(slope) : Maths::FloorToInt(slope);
        int x = from.x;
        for (int i = 1; i <= rows; ++i) {
            const int nextX = step >= 0 ? std::min(x + step, to.x) : std::max(x + step, to.x);
            AppendCells(cells, GetHorizontalRoute(x, nextX, way.y > 0 ? from.y + i : from.y - i));
            x = nextX;
        }
    } else if (way.x != 0) {
        // No row lies between, so the way runs along the row of from. From (2, 5) to (5, 6) that
        // leaves columns 3 to 5 of row 5; in the same row the last cell would be the target itself
        // and goes too.
        cells = GetHorizontalRoute(from.x, to.x, from.y);
        cells.erase(cells.begin());
        if (way.y == 0) cells.pop_back();
    }
    return cells;
}

Cells RouteGenerator::CreateGroundRoute(const GroundInGrid& ground, const Cells& mainRoute) {
    const auto start = ground.GetStartIndex(), end = ground.GetEndIndex();
    Cells route;
    if (!mainRoute.empty()) {
        // Leaves the main route at its last cell before the attract range. With the end in row 20
        // and a range of 4, that is the last cell in a row below 16.
        const int limit = end.y - ground.AttractRange();
        const auto beyond =
            std::find_if(mainRoute.rbegin(), mainRoute.rend(), [limit](auto cell) { return cell.y < limit; });
        const bool isFar = mainRoute.front().y < limit;
        // The search result is read only if the first cell lies before the limit, which proves
        // that something was found. Otherwise the route begins within the range, and its first
        // cell is added because the splice may cut it out.
        const auto from = isFar ? *beyond : mainRoute.front();
        if (!isFar) route.push_back(from);
        AppendCells(route, GetLineRoute(from, end));
    }

    route.push_back(end);
    auto inside = ground.GetRouteList();
    // Stable, so cells of the same row keep the order the ground gave them.
    StableSort(inside, By(&Vector2Int::y));
    AppendCells(route, inside);
    route.push_back(start);

    if (!mainRoute.empty()) {
        // The same towards larger rows: the way rejoins the first main cell beyond the range, or
        // the route's last cell.
        const int limit = start.y + ground.AttractRange();
        const auto beyond =
            std::find_if(mainRoute.begin(), mainRoute.end(), [limit](auto cell) { return cell.y > limit; });
        const bool isFar = limit < mainRoute.back().y;
        const auto to = isFar ? *beyond : mainRoute.back();
        AppendCells(route, GetLineRoute(start, to));
        if (!isFar) route.push_back(to);
    }
    return route;
}

void RouteGenerator::OverrideRouteList(Cells& source, const Cells& overrideList) {
    // Without cells there would be no smallest and largest row to read below.
    if (overrideList.empty()) return;
    const auto [first, last] = std::minmax_element(overrideList.begin(), overrideList.end(),
                                                   [](auto a, auto b) { return a.y < b.y; });
    const int minY = first->y, maxY = last->y;
    // For an override of rows 3 to 5, the source keeps its rows up to 2 and from 6 on. Finding the
    // cuts this way needs a source ordered by rows.
    const auto from =
        std::find_if(source.begin(), source.end(), [minY](auto cell) { return cell.y >= minY; });
    const auto to = std::find_if(from, source.end(), [maxY](auto cell) { return cell.y > maxY; });
    Cells spliced(source.begin(), from);
    AppendCells(spliced, overrideList);
    spliced.insert(spliced.end(), to, source.end());
    source = std::move(spliced);
}

}  // namespace game::battle
