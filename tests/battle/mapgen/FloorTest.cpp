#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/mapgen/FloorCheck.h"
#include "platform/collection/Sort.h"
#include "platform/file/File.h"
#include "platform/log/Log.h"
#include "tests/battle/mapgen/SampleFloors.h"

namespace game::battle {
namespace {

using Flag = TerrainGridFlag;
using test::SampleDungeon;
using test::SampleMaster;

class QuietLog final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry entry) override { EXPECT_EQ(entry.type, LogType::Warning) << entry.Text(); }
};

class Floors : public testing::Test {
protected:
    Floors() { Log::SetHandler(New<QuietLog>()); }  // floors tell of every band that isn't filled
    ~Floors() override { Log::SetHandler(nullptr); }
};

std::string Name(Vector2Int cell) {
    return "(" + std::to_string(cell.x) + ", " + std::to_string(cell.y) + ")";
}

// Every cell that somebody who stands on the first one can walk to.
std::vector<char> Walkable(const Terrain& terrain, Vector2Int from) {
    const auto size = terrain.Size();
    std::vector<char> reached(size_t(size.x) * size.y);
    std::vector<Vector2Int> open{from};
    while (!open.empty()) {
        const auto cell = open.back();
        open.pop_back();
        const auto* grid = terrain.GetGrid(cell);
        if (!grid || grid->IsFlag(Flag::Hit) || std::exchange(reached[cell.x + cell.y * size.x], 1)) continue;
        for (const auto step : {Vector2Int::Left, Vector2Int::Right, Vector2Int::Up, Vector2Int::Down})
            open.push_back(cell + step);
    }
    return reached;
}

// What must hold on every floor; the first fault, or nothing.
std::string FaultOf(const FloorGenerator& floor) {
    const auto& terrain = *floor.Terrain();
    const auto& installations = *floor.Installations();
    const auto& route = terrain.FixedRoutes();
    if (!Terrain::ValidateFixedRoutes(route)) return "the route is broken";
    const int width = terrain.Size().x;
    const auto reached = Walkable(terrain, route.front());
    const auto isReached = [&](Vector2Int cell) { return reached[cell.x + cell.y * width] != 0; };
    for (const auto cell : route) {
        if (!isReached(cell)) return "nobody can walk to the route's " + Name(cell);
    }
    const auto& areas = terrain.TerrainParam();
    const Vector2Int start{areas.StartAreaOffset.x, terrain.Size().y - 1}, end{areas.EndAreaOffset.x, 0};
    if (!isReached(start) || !isReached(end)) return "the areas are not joined";
    if (!isReached(Vector2Int::Floor(terrain.EndPosition()))) return "nobody can walk to the end";

    std::vector<const char*> taken(reached.size());
    const auto take = [&](Vector2Int cell, const char* what) -> std::string {
        if (!terrain.GetGrid(cell)) return std::string(what) + " lies outside at " + Name(cell);
        auto& other = taken[cell.x + cell.y * width];
        if (other) return std::string(what) + " lies on " + other + " at " + Name(cell);
        other = what;
        return {};
    };
    std::string fault;
    for (const auto& wall : installations.EnumerateWall()) {
        for (int x = 0; x < wall.Wall->Size.x; ++x) {
            for (int y = 0; y < wall.Wall->Size.y && fault.empty(); ++y) {
                if (wall.Wall->GetFlags(x, y) != WallFlag::Hit) continue;
                const auto cell = wall.Position + Vector2Int{x, y};
                const bool isFiller = wall.Wall->Type == WallType::Unreachable;
                if (!isFiller) fault = take(cell, "a wall");
                if (terrain.GetGrid(cell)->IsFlag(Flag::Route))
                    fault = "a wall lies on the route at " + Name(cell);
                if (isReached(cell)) fault = "somebody can walk into the wall at " + Name(cell);
            }
        }
    }
    for (const auto& object : installations.EnumerateFieldObject()) {
        const auto type = object.FieldObject->Type;
        if (type == FieldObjectType::GameClearItem) continue;
        for (int i = 0; i < object.CellCount() && fault.empty(); ++i) {
            const auto cell =
                Vector2Int::Floor(object.Position) + Vector2Int{i % object.Size.x, i / object.Size.x};
            fault = take(cell, "a field object");
            if (fault.empty() && type != FieldObjectType::Decoration && !isReached(cell))
                fault = "nobody can reach the object at " + Name(cell);
        }
    }
    for (const auto& enemy : installations.EnumerateEnemy()) {
        for (const auto& spawn : enemy.Spawns) {
            const Vector2 size = terrain.Size();
            if (spawn.Position.x < 0 || spawn.Position.y < 0 || spawn.Position.x >= size.x ||
                spawn.Position.y >= size.y)
                fault = "an enemy stands outside";
        }
    }
    return fault;
}

TEST_F(Floors, OfAnySeedCanBePlayed) {
#if __has_feature(address_sanitizer)
    constexpr uint32_t c_seeds = 400;
#else
    constexpr uint32_t c_seeds = 10'000;
#endif
    FloorGenerator floor(std::make_shared<SampleMaster>());
    for (const auto& dungeon : SampleDungeon::Read()) {
        for (uint32_t seed = 0; seed < c_seeds; ++seed) {
            ASSERT_TRUE(floor.SetupParam(dungeon.Request(test::SeedText(seed))));
            floor.Generate();
            ASSERT_EQ(FaultOf(floor), "") << dungeon.Name << " " << seed;
        }
    }
}

}  // namespace
}  // namespace game::battle
