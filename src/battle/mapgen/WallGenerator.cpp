/*
 * Fills the floor between the end and the start area with walls and roads. The rate-based
 * generators cut that area into bands, collect the free cells of each and let a PieceScatter
 * choose pieces and places; WallGenerator draws random places until a cost budget is spent. In
 * both ways the terrain decides: a piece goes into the installations only after the terrain has
 * taken it. Wall generation ends by filling the cells that can no longer be reached, which has to
 * wait until the last wall stands.
 */
#include "battle/mapgen/WallGenerator.h"

#include <algorithm>

#include "battle/mapgen/Environment.h"
#include "battle/mapgen/Parameters.h"
#include "battle/mapgen/PieceScatter.h"
#include "battle/mapgen/Terrain.h"
#include "platform/log/Log.h"

namespace game::battle {

namespace {

constexpr float c_twoPi = 6.2831855f;

// The share of walls in one band after the other. They swing along whole sine periods of 3 to 5 bands, each
// beginning anywhere; one or two bands that are left at the end have their own.
class AmplitudeWallRates {
public:
    AmplitudeWallRates(const MinMax& range, int count) : _range(range), _remaining(count) {}

    // To be called once per band, in order. With the range 0.3 to 0.7, a period of 4 and no phase,
    // the samples 0, 1, 0, -1 give 0.5, 0.7, 0.5, 0.3. Over a whole period the samples cancel out,
    // so the average stays at the centre of the range.
    float Next(Environment& environment) {
        // Both are 0 at first, so the first call begins a period too.
        if (_index == _period) Begin(environment);
        const float sample =
            _period < 2 ? 0
                        : static_cast<float>(std::sin(double(_angle * static_cast<float>(_index) + _phase)));
        ++_index;
        return _range.Center() + sample * (_range.Length() * 0.5f);
    }

private:
    void Begin(Environment& environment) {
        _index = 0;
        // Never longer than what remains, so the periods add up to the band count. Of 7 bands a
        // first period of 5 leaves 2, which form their own; a single one left over gets the centre
        // rate.
        _period = _remaining < 3 ? _remaining : environment.GetRandomMinMaxInt({3, std::min(5, _remaining)});
        _remaining -= _period;
        if (_period < 2) return;
        _angle = c_twoPi / static_cast<float>(_period);
        _phase = _angle * environment.GetRandomFloat1();
    }

    MinMax _range;
    int _remaining;
    int _period = 0;
    int _index = 0;
    float _angle = 0;
    float _phase = 0;
};

// The cells are relative to the band, because the scatter knows only the band's size. Callers add
// the band's position again before they touch the terrain.
std::vector<Vector2Int> FreeCells(const Terrain& terrain, const RectInt& band, TerrainGridFlag taken) {
    return terrain.QueryPositions(
        band, [taken](const TerrainGrid& grid) { return !grid.IsFlag(taken); }, true);
}

// The search itself marks the cells in the terrain, so the walls are only recorded here and don't
// pass through TryAddWall.
void FillUnreachable(BasicParam& context) {
    for (const auto cell : context.Terrain.SearchAndSetUnreachableGrid())
        context.Installations.AddWall(Wall::Unreachable(), cell);
}

void PlaceWall(BasicParam& context, const std::shared_ptr<const Wall>& wall, Vector2Int position) {
    if (context.Terrain.TryAddWall(*wall, position)) {
        context.Installations.AddWall(wall, position);
    } else {
        Log::Warning("Wall installation failed " + wall->ModelName + " in (" + std::to_string(position.x) +
                     ", " + std::to_string(position.y) + ")");
    }
}

}  // namespace

// The range shrinks near 0 and 1 so that it stays centred: 0.5 gives 0.3 to 0.7, 0.1 gives 0 to
// 0.2, and 0.9 gives 0.8 to 1.
MinMax RateBasedWallGenerator::CalculateWallRateRange(float wallRate) {
    constexpr float c_deflection = 0.2f;
    if (wallRate <= 0) return {0, 0};
    if (wallRate >= 1) return {1, 1};
    if (wallRate - c_deflection < 0) return {0, wallRate * 2};
    if (wallRate + c_deflection > 1) return {wallRate - (1 - wallRate), 1};
    return {wallRate - c_deflection, wallRate + c_deflection};
}

void RateBasedWallGenerator::GenerateWall(BasicParam& context, const WallList& wallList) {
    constexpr float c_groundPerBandRate = 0.33333334f;
    auto& [terrain, installations, environment, parameters] = context;
    const float wallRate = parameters.General.WallRate;
    const auto area = terrain.NormalAreaRect();
    if (wallRate <= 0 || wallList.Walls.empty() || area.height < 0) return;

    // Held until the method returns, so that the draws for the rates and the scatter are made
    // under the wall type.
    const auto stream = environment.AutoReleaseRandomType(RandomType::Wall);
    const int groundLength = terrain.TerrainParam().GroundLength;
    // A band is about a third of the area, in whole grounds from 1 to 3. With grounds of 10 rows,
    // 45 rows give 1.5, rounded up to 2, so bands of 20 rows; 120 rows give 4, cut to 3. The lower
    // limit keeps an area of height 0 from asking for bands without rows.
    const int grounds = Maths::CeilToInt(static_cast<float>(area.height) * c_groundPerBandRate /
                                         static_cast<float>(groundLength));
    const auto bands = SplitNormalArea(area, groundLength * Maths::Clamp(grounds, 1, 3));
    AmplitudeWallRates rates(CalculateWallRateRange(wallRate), static_cast<int>(bands.size()));
    const PieceScatter scatter(wallList.Walls);
    for (const auto& band : bands) {
        const float rate = rates.Next(environment);
        // Asked anew for each band, so marks set by earlier pieces count. One of these flags is
        // enough to rule a cell out.
        const auto free = FreeCells(
            terrain, band, TerrainGridFlag::Route | TerrainGridFlag::Hit | TerrainGridFlag::SpecialGround);
        const bool isFilled =
            scatter.Fill(band.Size(), free, rate, environment, [&](int wall, Vector2Int position) {
                PlaceWall(context, wallList.Walls[wall], band.Position() + position);
            });
        if (!isFilled) Log::Warning("available wall is not found.");
    }
    FillUnreachable(context);
}

void RateBasedRoadGenerator::GenerateRoad(BasicParam& context, const RoadsList& roadsList) {
    constexpr int c_groundsPerBand = 3;
    auto& [terrain, installations, environment, parameters] = context;
    const float roadRate = parameters.General.RoadRate;
    const auto area = terrain.NormalAreaRect();
    if (roadRate <= 0 || roadsList.Roads.empty() || area.height < 0) return;

    const auto stream = environment.AutoReleaseRandomType(RandomType::Road);
    const PieceScatter scatter(roadsList.Roads);
    for (const auto& band : SplitNormalArea(area, terrain.TerrainParam().GroundLength * c_groundsPerBand)) {
        // Route isn't among the flags, so unlike walls, roads may be offered cells of the route.
        const auto free =
            FreeCells(terrain, band,
                      TerrainGridFlag::Hit | TerrainGridFlag::Breakable | TerrainGridFlag::SpecialGround);
        const bool isFilled =
            scatter.Fill(band.Size(), free, roadRate, environment, [&](int road, Vector2Int position) {
                const auto cell = band.Position() + position;
                if (terrain.TryAddRoad(*roadsList.Roads[road], cell))
                    installations.AddRoad(roadsList.Roads[road], cell);
            });
        if (!isFilled) Log::Warning("available Road is not found.");
    }
}

void WallGenerator::GenerateWall(BasicParam& context, const WallList& wallList) {
    auto& [terrain, installations, environment, parameters] = context;
    const auto& param = terrain.TerrainParam();
    const int areaRows = param.StartAreaSize.y + param.EndAreaSize.y;
    const float wallRate = parameters.General.WallRate;
    if (wallRate <= 0 || areaRows >= terrain.Size().y) return;

    const auto stream = environment.AutoReleaseRandomType(RandomType::Wall);
    // Each group of equally large walls gets this whole budget, not a share of it. A rate of 0.5,
    // 60 rows and a magnification of 2 give 60; walls that cost 7 are then drawn 9 times, as 4 is
    // still left after the eighth.
    const int budget = ToInt(wallRate * static_cast<float>(terrain.Size().y * param.WallCostMagnification));
    const auto& walls = wallList.Walls;
    // Only neighbours in the list form a group, so the list has to keep walls of the same MaxSize
    // together.
    for (size_t first = 0, end = 0; first < walls.size(); first = end) {
        while (end < walls.size() && walls[end]->MaxSize() == walls[first]->MaxSize()) ++end;
        for (int remaining = budget; remaining > 0;) {
            const auto& wall = walls[first + environment.GetRandom(static_cast<int>(end - first))];
            // Paid before a place is tried, so failed tries use up the budget as well and a full
            // floor can't keep the loop going. This relies on costs above 0.
            remaining -= wall->DeviationCost;
            const int columns = terrain.Size().x - wall->Size.x + 1;
            const int rows = terrain.Size().y - areaRows - wall->Size.y + 1;
            if (columns < 0 || rows < 0) continue;
            const int x = environment.GetRandom(columns);
            // With 50 rows, an end area of 6, a start area of 4 and a wall 2 long, there are 39
            // first rows, 6 to 44. The last one covers rows 44 and 45, just before the start area
            // at 46.
            const int y = param.EndAreaSize.y + environment.GetRandom(rows);
            if (terrain.TryAddWall(*wall, {x, y})) installations.AddWall(wall, {x, y});
        }
    }
    FillUnreachable(context);
}

}  // namespace game::battle
