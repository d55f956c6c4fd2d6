#pragma once

#include <string>
#include <vector>

#include "battle/mapgen/MapGenTypes.h"
#include "data/mapgen/ConfigParam.h"
#include "framework/math/Flags.h"
#include "platform/math/Rect.h"

namespace game::data::mapgen {
class Ground;
struct Road;
struct Wall;
}  // namespace game::data::mapgen

namespace game::battle {

// What occupies a cell.
enum class TerrainGridFlag : uint32_t {
    None = 0,
    Route = 1,
    Hit = 2,
    Unreachable = 4,
    Coin = 8,
    Breakable = 16,
    Decoration = 32,
    EnemyGroup = 64,
    Enemy = 128,
    GimmickRoot = 256,
    GimmickEnemy = 512,
    EnemyRoute = 1024,
    SpecialGimmick = 2048,
    SpecialGround = 4096,  // covered by a ground
    Road = 8192,
    EnemyLane = 16384,
    WorkReached = 1u << 31,  // only while reachable cells are searched
    _FieldObject = Coin | Breakable | Decoration
};
constexpr TerrainGridFlag operator|(TerrainGridFlag a, TerrainGridFlag b) { return WithFlags(a, b); }

struct TerrainGrid {
    TerrainGridFlag Flags = TerrainGridFlag::None;

    bool IsFlag(TerrainGridFlag flags) const { return HasAny(Flags, flags); }  // any of them
    void SetFlags(TerrainGridFlag flags, bool value = true) { Flags = WithFlags(Flags, flags, value); }
};

// The cells of a floor. x runs across, y along it: row 0 lies behind the end area, the last row is the
// start's. A piece is put on either wholly or not at all.
class Terrain {
public:
    void Create(const TerrainParam& terrainParam, int mapLength);

    Vector2Int Size() const { return _size; }
    const mapgen::TerrainParam& TerrainParam() const { return _terrainParam; }
    Vector3 TerrainScale() const { return _terrainParam.TerrainScale; }

    const TerrainGrid* GetGrid(int x, int y) const { return IsInside(x, y) ? &At(x, y) : nullptr; }
    const TerrainGrid* GetGrid(Vector2Int cell) const { return GetGrid(cell.x, cell.y); }
    bool SetGridFlag(int x, int y, TerrainGridFlag flags);
    bool SetGridFlag(Vector2Int cell, TerrainGridFlag flags) { return SetGridFlag(cell.x, cell.y, flags); }
    bool CheckSetEnemy(int x, int y) const;  // whether an enemy may stand there

    // The route is added from the end to the start. Cells that are marked only, such as the areas, don't
    // belong to its list.
    bool AddRoute(int x, int y, bool addList);
    void FixRoute();
    const std::vector<Vector2Int>& FixedRoutes() const { return _fixedRoutes; }  // from the start to the end
    const std::vector<Vector2Int>& FixedRodeSide() const { return _fixedRodeSide; }  // neither route nor hit
    std::optional<int> SearchRoutesIndexFromY(int y) const;  // any cell of the route in that row
    static bool ValidateFixedRoutes(const std::vector<Vector2Int>& fixedRoutes);  // warns of what is broken

    Vector2 EndPosition() const { return _endPosition; }
    void SetEndPosition(Vector2 position) { _endPosition = position; }

    bool TryAddWall(const Wall& wall, Vector2Int position);
    bool TryAddRoad(const mapgen::Road& road, Vector2Int position);
    bool TryAddGround(const Ground& ground, int row);
    bool TryAddFieldObject(TerrainGridFlag flag, Vector2Int position, Vector2Int size);
    // Takes the flag from one cell of the area, when all of its cells have it.
    bool TryRemoveGridFlag(TerrainGridFlag flag, Vector2Int position, Vector2Int size, int sizeIndex);

    // The cells of the area that pass the filter, column by column.
    template <class Filter>
    std::vector<Vector2Int> QueryPositions(const RectInt& area, Filter filter,
                                           bool useRelativeCoordinates = false) const {
        std::vector<Vector2Int> positions;
        const int width = std::min(area.width, _size.x), height = std::min(area.height, _size.y);
        for (int x = 0; x < width; ++x) {
            for (int y = 0; y < height; ++y) {
                const Vector2Int cell{Maths::Clamp(area.x + x, 0, _size.x - 1),
                                      Maths::Clamp(area.y + y, 0, _size.y - 1)};
                if (filter(At(cell.x, cell.y)))
                    positions.push_back(useRelativeCoordinates ? cell - area.Position() : cell);
            }
        }
        return positions;
    }
    // Marks the free cells that nobody can walk to from the route, and tells which they are.
    std::vector<Vector2Int> SearchAndSetUnreachableGrid();

    RectInt NormalAreaRect() const;  // between the end and the start area; its height may be below 0
    // Slots for grounds and outer walls, counted from the start.
    int GroundSize() const;
    int OutWallSize() const;
    int GroundIndexToGridPositionY(int index) const;  // the slot's first row

    Vector3 MapPositionToWorld(Vector2 mapPosition, const Vector3& offset = {}) const;
    Vector2 WorldPositionToMap(const Vector3& worldPosition) const;
    Vector3 MapOffsetToWorld(Vector2 mapOffset) const;

    std::string ToText() const;  // the flags of each cell, a line for a row

private:
    bool IsInside(int x, int y) const { return x >= 0 && y >= 0 && x < _size.x && y < _size.y; }
    TerrainGrid& At(int x, int y) { return _grids[x + size_t(y) * _size.x]; }
    const TerrainGrid& At(int x, int y) const { return _grids[x + size_t(y) * _size.x]; }
    template <class Check, class Set>
    bool TrySetGrid(Vector2Int position, Vector2Int size, Check check, Set set);

    Vector2Int _size;
    mapgen::TerrainParam _terrainParam;
    std::vector<TerrainGrid> _grids;
    std::vector<Vector2Int> _routes;
    std::vector<Vector2Int> _fixedRoutes;
    std::vector<Vector2Int> _fixedRodeSide;
    Vector2 _endPosition;
    int _startRouteRow = 0;
};

}  // namespace game::battle
