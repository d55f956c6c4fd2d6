/*
 * Holds the floor's cells as flags, together with the route through them, and decides what may be
 * put where. Create comes first; route cells are then added, and FixRoute turns them into the list
 * that searches and enemy checks use. The functions that place or remove things share one helper,
 * which tests a whole rectangle before it changes a cell. The rest finds cells cut off from the
 * route, derives area sizes from the parameters and converts between map and world positions.
 */
#include "battle/mapgen/Terrain.h"

#include <algorithm>
#include <unordered_set>

#include "data/mapgen/FloorPiece.h"
#include "data/mapgen/Ground.h"
#include "platform/log/Log.h"
#include "platform/object/Exception.h"

namespace game::battle {

namespace {

using Flag = TerrainGridFlag;

// A length of 0 in the parameters thus means no pieces instead of a division by zero.
int DivideOrZero(int a, int b) { return b == 0 ? 0 : a / b; }

std::string CellText(Vector2Int cell) {
    return "(" + std::to_string(cell.x) + ", " + std::to_string(cell.y) + ")";
}

// Coins may lie on grounds and roads, decorations among enemies and behind walls.
bool CanSetFieldObject(const TerrainGrid& grid, Flag flag) {
    // Blocked cells and those that already hold a field object refuse every kind, coins and
    // decorations included.
    if (grid.IsFlag(Flag::Hit | Flag::_FieldObject)) return false;
    constexpr auto c_taken = Flag::Unreachable | Flag::Enemy | Flag::GimmickEnemy;
    if (flag == Flag::Coin) return !grid.IsFlag(c_taken);
    if (grid.IsFlag(Flag::SpecialGround | Flag::Road)) return false;
    return flag == Flag::Decoration || !grid.IsFlag(c_taken);
}

}  // namespace

void Terrain::Create(const mapgen::TerrainParam& terrainParam, int mapLength) {
    _size = {terrainParam.MapWidth, mapLength};
    _terrainParam = terrainParam;
    _grids.assign(size_t(_size.x) * _size.y, TerrainGrid());
    _routes.clear();
    _fixedRoutes.clear();
}

bool Terrain::SetGridFlag(int x, int y, Flag flags) {
    if (!IsInside(x, y)) return false;
    At(x, y).SetFlags(flags);
    return true;
}

bool Terrain::CheckSetEnemy(int x, int y) const {
    if (!IsInside(x, y)) return false;
    // Once the route is fixed, rows beyond its largest one take no enemies; before that the limit
    // doesn't apply.
    if (!_fixedRoutes.empty() && y > _startRouteRow) return false;
    return !At(x, y).IsFlag(Flag::Hit | Flag::Unreachable);
}

bool Terrain::AddRoute(int x, int y, bool addList) {
    if (!IsInside(x, y)) return false;
    auto& grid = At(x, y);
    // A cell that is already marked counts as success but isn't listed again, so the list holds a
    // cell once, at its first visit.
    if (grid.IsFlag(Flag::Route)) return true;
    grid.SetFlags(Flag::Route);
    if (addList) _routes.push_back({x, y});
    return true;
}

void Terrain::FixRoute() {
    if (_routes.empty()) throw InvalidOperationException("The floor has no route between its areas");
    // Routes are added from small to large rows; the fixed list is reversed and runs from the
    // start area to the end area.
    _fixedRoutes.assign(_routes.rbegin(), _routes.rend());
    _startRouteRow = 0;
    for (const auto cell : _routes) _startRouteRow = std::max(_startRouteRow, cell.y);

    _fixedRodeSide.clear();
    for (int y = 0; y < _size.y; ++y) {
        for (int x = 0; x < _size.x; ++x) {
            // Collects the cells beside the route that are not blocked, row by row.
            if (!At(x, y).IsFlag(Flag::Route | Flag::Hit)) _fixedRodeSide.push_back({x, y});
        }
    }
}

std::optional<int> Terrain::SearchRoutesIndexFromY(int y) const {
    // A binary search, which needs rows that never grow along the list. For rows 9, 9, 8, 7 a y of
    // 8 gives index 2, a y of 9 gives 0, the first of its cells, and a y of 6 gives none.
    const auto found =
        std::partition_point(_fixedRoutes.begin(), _fixedRoutes.end(), [y](auto cell) { return cell.y > y; });
    if (found == _fixedRoutes.end() || found->y != y) return std::nullopt;
    return static_cast<int>(found - _fixedRoutes.begin());
}

bool Terrain::ValidateFixedRoutes(const std::vector<Vector2Int>& fixedRoutes) {
    if (fixedRoutes.empty()) return false;
    const std::unordered_set<Vector2Int> route(fixedRoutes.begin(), fixedRoutes.end());
    std::unordered_set<Vector2Int> passed;
    for (size_t i = 0; i + 1 < fixedRoutes.size(); ++i) {
        const auto current = fixedRoutes[i], next = fixedRoutes[i + 1];
        // The current cell is entered after this test, so it finds returns to earlier cells.
        if (passed.contains(next)) {
            Log::Warning("Fixed Routes broken, " + CellText(next) + " is redundancy.");
            return false;
        }
        passed.insert(current);
        if ((next - current).SqrMagnitude() == 1) continue;

        const auto warn = [&] {
            Log::Warning("Fixed Routes broken, invalid route from " + CellText(current) + " to " +
                         CellText(next));
        };
        // A step that isn't to a direct neighbour may only lead to the next smaller row.
        if (current.y != next.y + 1) {
            warn();
            return false;
        }
        // The list may leave a row from another cell than the one that joins the rows. In (3, 5),
        // (4, 5), (3, 4) the last step is diagonal, but (3, 5) and (3, 4) touch.
        const bool isJoined = std::any_of(fixedRoutes.begin(), fixedRoutes.end(), [&](auto cell) {
            return cell.y == current.y && route.contains({cell.x, cell.y - 1});
        });
        if (!isJoined) warn();
    }
    return true;
}

template <class Check, class Set>
bool Terrain::TrySetGrid(Vector2Int position, Vector2Int size, Check check, Set set) {
    // The last cell inside the rectangle; with it and the position inside the map, all cells
    // between are too.
    const auto last = position + size - Vector2Int::One;
    if (position.x < 0 || position.y < 0 || !IsInside(last.x, last.y)) return false;
    // All checks run before the first change, so a refusal leaves the grid as it was. The
    // callbacks get x and y counted from the rectangle's corner.
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) {
            if (!check(std::as_const(At(position.x + x, position.y + y)), x, y)) return false;
        }
    }
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) set(At(position.x + x, position.y + y), x, y);
    }
    return true;
}

bool Terrain::TryAddWall(const Wall& wall, Vector2Int position) {
    const auto isHit = [&](int x, int y) { return wall.GetFlags(x, y) == WallFlag::Hit; };
    return TrySetGrid(
        position, wall.Size,
        [&](const TerrainGrid& grid, int x, int y) {
            // Only the wall's own hit cells are tested and marked. Its empty cells may overlap
            // anything, though the whole rectangle must lie inside the map.
            return !isHit(x, y) || !grid.IsFlag(Flag::Route | Flag::Hit | Flag::SpecialGround);
        },
        [&](TerrainGrid& grid, int x, int y) {
            if (isHit(x, y)) grid.SetFlags(Flag::Hit);
        });
}

bool Terrain::TryAddRoad(const mapgen::Road& road, Vector2Int position) {
    const auto isHit = [&](int x, int y) { return road.GetFlags(x, y) == RoadFlag::Hit; };
    return TrySetGrid(
        position, road.Size,
        [&](const TerrainGrid& grid, int x, int y) {
            // The route is no obstacle here, unlike for walls: roads may run along it.
            return !isHit(x, y) || !grid.IsFlag(Flag::Hit | Flag::SpecialGround | Flag::Road);
        },
        [&](TerrainGrid& grid, int x, int y) {
            if (isHit(x, y)) grid.SetFlags(Flag::Road);
        });
}

bool Terrain::TryAddGround(const Ground& ground, int row) {
    const auto isHit = [&](int x, int y) { return ground.GetFlags(x, y) == GroundFlag::Hit; };
    return TrySetGrid(
        {0, row}, ground.Size,
        [&](const TerrainGrid& grid, int x, int y) { return !isHit(x, y) || !grid.IsFlag(Flag::Hit); },
        [&](TerrainGrid& grid, int x, int y) {
            // The ground's free cells are marked as well, which keeps walls and roads off its
            // whole rectangle.
            grid.SetFlags(isHit(x, y) ? Flag::SpecialGround | Flag::Hit : Flag::SpecialGround);
        });
}

bool Terrain::TryAddFieldObject(Flag flag, Vector2Int position, Vector2Int size) {
    // There is no cell pattern here: the full rectangle is tested and taken.
    return TrySetGrid(
        position, size, [&](const TerrainGrid& grid, int, int) { return CanSetFieldObject(grid, flag); },
        [&](TerrainGrid& grid, int, int) { grid.SetFlags(flag); });
}

bool Terrain::TryRemoveGridFlag(Flag flag, Vector2Int position, Vector2Int size, int sizeIndex) {
    return TrySetGrid(
        position, size, [&](const TerrainGrid& grid, int, int) { return grid.IsFlag(flag); },
        [&](TerrainGrid& grid, int x, int y) {
            // All cells must carry the flag, but just one loses it, counted along x first. In a
            // size of 3 by 2, index 4 is the cell x = 1, y = 1.
            if (x + y * size.x == sizeIndex) grid.SetFlags(flag, false);
        });
}

std::vector<Vector2Int> Terrain::SearchAndSetUnreachableGrid() {
    std::vector<Vector2Int> open;
    const auto start =
        std::find_if(_grids.begin(), _grids.end(), [](const auto& grid) { return grid.IsFlag(Flag::Route); });
    if (start != _grids.end()) {
        const int index = static_cast<int>(start - _grids.begin());
        // Cells are stored row by row: at a width of 10, index 23 is the cell (3, 2).
        open.push_back({index % _size.x, index / _size.x});
    }
    // Spreads from the first route cell to all cells that can be reached without crossing a
    // blocked one. The list of open cells stands in for recursion, and marking a cell before it is
    // pushed keeps it from being spread again and again.
    while (!open.empty()) {
        const auto cell = open.back();
        open.pop_back();
        for (const auto step : {Vector2Int::Left, Vector2Int::Right, Vector2Int::Down, Vector2Int::Up}) {
            const auto next = cell + step;
            if (!IsInside(next.x, next.y)) continue;
            auto& grid = At(next.x, next.y);
            if (grid.IsFlag(Flag::WorkReached | Flag::Hit)) continue;
            grid.SetFlags(Flag::WorkReached);
            open.push_back(next);
        }
    }

    std::vector<Vector2Int> unreachable;
    for (int y = 0; y < _size.y; ++y) {
        for (int x = 0; x < _size.x; ++x) {
            auto& grid = At(x, y);
            // The mark is just for this search and is removed here, so that the next call starts
            // without it.
            if (grid.IsFlag(Flag::WorkReached)) {
                grid.SetFlags(Flag::WorkReached, false);
            } else if (!grid.IsFlag(Flag::Route | Flag::Hit)) {
                grid.SetFlags(Flag::Unreachable);
                unreachable.push_back({x, y});
            }
        }
    }
    return unreachable;
}

RectInt Terrain::NormalAreaRect() const {
    const auto& param = _terrainParam;
    // With an end area of offset 1 and size 5 and a start area of offset 1 and size 4, a length of
    // 40 leaves 29 rows, from row 6 on.
    const int top = param.EndAreaOffset.y + param.EndAreaSize.y;
    return {0, top, _size.x, _size.y - top - param.StartAreaOffset.y - param.StartAreaSize.y};
}

int Terrain::GroundSize() const {
    const auto& param = _terrainParam;
    // Divides the length without the start part by the ground length, rounded up: for 40, 5 and 10
    // this is 44 / 10 = 4, enough for the remaining 35 rows.
    return DivideOrZero(_size.y + param.GroundLength - param.StartLength - 1, param.GroundLength);
}

int Terrain::OutWallSize() const {
    const auto& param = _terrainParam;
    // Rounded up in the same way, with the corner's length taken off: 30, 6 and 8 give 31 / 8 = 3.
    return DivideOrZero(_size.y + param.OutLength - param.OutCornerLength - 1, param.OutLength);
}

int Terrain::GroundIndexToGridPositionY(int index) const {
    // Indices count from the start area towards row 0: with four grounds of length 10, index 0
    // lies at row 30 and index 3 at row 0.
    return (GroundSize() - 1 - index) * _terrainParam.GroundLength;
}

Vector3 Terrain::MapPositionToWorld(Vector2 mapPosition, const Vector3& offset) const {
    // The middle of the map becomes the world's origin, and growing rows run towards -z. In a map
    // of 20 by 40, position (0, 0) becomes x = -10 and z = 20 before scaling. The offset is added
    // before the scale, so it counts in cells.
    const Vector3 position{offset.x + (mapPosition.x + -static_cast<float>(_size.x) * 0.5f), offset.y,
                           offset.z + (static_cast<float>(_size.y) * 0.5f - mapPosition.y)};
    return Vector3::Scale(position, TerrainScale());
}

Vector2 Terrain::WorldPositionToMap(const Vector3& worldPosition) const {
    const auto scale = TerrainScale();
    // Undoes MapPositionToWorld for an offset of zero; the height is dropped.
    return {worldPosition.x / scale.x - -static_cast<float>(_size.x) * 0.5f,
            -(worldPosition.z / scale.z - static_cast<float>(_size.y) * 0.5f)};
}

Vector3 Terrain::MapOffsetToWorld(Vector2 mapOffset) const {
    // A distance, not a position, so the shift to the middle is left out and only the direction of
    // y turns.
    return Vector3::Scale({mapOffset.x, 0, -mapOffset.y}, TerrainScale());
}

std::string Terrain::ToText() const {
    std::string text;
    for (int y = 0; y < _size.y; ++y) {
        // Writes the flags of a cell as one number with a comma after it, a line for each row.
        for (int x = 0; x < _size.x; ++x) text += std::to_string(static_cast<int32_t>(At(x, y).Flags)) + ",";
        text += "\n";
    }
    return text;
}

}  // namespace game::battle
