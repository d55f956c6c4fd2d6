/*
 * Generates whole floors from sample dungeons and checks them as a player would meet them: the
 * route is walkable, things don't overlap and objects can be reached. Other tests compare the
 * floor's text, with kept files or between seeds, to show that generation repeats itself. The last
 * one damages the input data and expects either a refusal that names the row or a floor that is
 * generated to the end. One FloorGenerator is often used for many floors in a row, with SetupParam
 * before each Generate, so anything left over from an earlier floor would show as well.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <future>

#include "battle/mapgen/FloorCheck.h"
#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"
#include "tests/battle/mapgen/SampleFloors.h"

namespace game::battle {
namespace {

using Flag = TerrainGridFlag;
using test::SampleDungeon;
using test::SampleMaster;

// Lets warnings pass and turns an entry of another type into a test failure that shows its text.
class QuietLog final : public Object, public Implements<ILogHandler> {
public:
    void Handle(LogEntry entry) override { EXPECT_EQ(entry.type, LogType::Warning) << entry.Text(); }
};

// The log handler is global, so it is set for each test and taken away afterwards; otherwise it
// would stay in place for tests outside this fixture.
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
    // A flood fill with a stack, in four directions without diagonals. Neighbours are pushed
    // unchecked, so a cell can wait in the stack more than once.
    std::vector<Vector2Int> open{from};
    while (!open.empty()) {
        const auto cell = open.back();
        open.pop_back();
        const auto* grid = terrain.GetGrid(cell);
        // The order matters: a cell outside has no grid, and that must be known before its
        // coordinates become an index. The exchange marks the cell and tells whether it was marked
        // already, so each cell is expanded once and the loop ends.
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
    // Comes first because the walk below starts from the front of the route.
    if (!Terrain::ValidateFixedRoutes(route)) return "the route is broken";
    const int width = terrain.Size().x;
    const auto reached = Walkable(terrain, route.front());
    // Doesn't check bounds, so it may be asked only about cells that lie on the floor.
    const auto isReached = [&](Vector2Int cell) { return reached[cell.x + cell.y * width] != 0; };
    for (const auto cell : route) {
        if (!isReached(cell)) return "nobody can walk to the route's " + Name(cell);
    }
    const auto& areas = terrain.TerrainParam();
    // The start area touches the last row and the end area touches row 0, so a floor is played
    // towards smaller y.
    const Vector2Int start{areas.StartAreaOffset.x, terrain.Size().y - 1}, end{areas.EndAreaOffset.x, 0};
    if (!isReached(start) || !isReached(end)) return "the areas are not joined";
    if (!isReached(Vector2Int::Floor(terrain.EndPosition()))) return "nobody can walk to the end";

    // Holds for each cell the name of what lies there, or null while it is free. The names are
    // string literals, so the pointers stay valid.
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
                // A wall's size is a rectangle, but its shape may leave gaps; cells without
                // exactly the Hit flag don't block and are passed over.
                if (wall.Wall->GetFlags(x, y) != WallFlag::Hit) continue;
                const auto cell = wall.Position + Vector2Int{x, y};
                const bool isFiller = wall.Wall->Type == WallType::Unreachable;
                // Fillers may share cells with other things, so they don't claim them. They must
                // still keep off the route and be impassable.
                if (!isFiller) fault = take(cell, "a wall");
                if (terrain.GetGrid(cell)->IsFlag(Flag::Route))
                    fault = "a wall lies on the route at " + Name(cell);
                if (isReached(cell)) fault = "somebody can walk into the wall at " + Name(cell);
            }
        }
    }
    for (const auto& object : installations.EnumerateFieldObject()) {
        const auto type = object.FieldObject->Type;
        // This item takes no part in the overlap and reach checks.
        if (type == mapgen::FieldObjectType::GameClearItem) continue;
        for (int i = 0; i < object.CellCount() && fault.empty(); ++i) {
            // Turns the running number into a cell, row by row: in an object 3 wide, number 4 is
            // the offset {1, 1}.
            const auto cell =
                Vector2Int::Floor(object.Position) + Vector2Int{i % object.Size.x, i / object.Size.x};
            fault = take(cell, "a field object");
            // Decorations may stand where nobody can go. The check for an earlier fault also keeps
            // a cell outside the floor away from isReached.
            if (fault.empty() && type != mapgen::FieldObjectType::Decoration && !isReached(cell))
                fault = "nobody can reach the object at " + Name(cell);
        }
    }
    for (const auto& enemy : installations.EnumerateEnemy()) {
        for (const auto& spawn : enemy.Spawns) {
            // Spawns have fractional positions, and the far edge is already outside: on a width of
            // 7, 6.9 is in and 7 is not.
            const Vector2 size = terrain.Size();
            if (spawn.Position.x < 0 || spawn.Position.y < 0 || spawn.Position.x >= size.x ||
                spawn.Position.y >= size.y)
                fault = "an enemy stands outside";
        }
    }
    return fault;
}

// Gives the slow tests a suite name of their own, which a test filter can pick or leave out.
class LongFloors : public Floors {};

TEST_F(LongFloors, OfAnySeedCanBePlayed) {
    constexpr uint32_t c_seeds = 10'000;
    const auto findFault = [](const SampleDungeon& dungeon) -> std::string {
        // Each thread has its own generator and master data, so the dungeons share neither.
        FloorGenerator floor(std::make_shared<SampleMaster>());
        for (uint32_t seed = 0; seed < c_seeds; ++seed) {
            floor.SetupParam(dungeon.Request(test::SeedText(seed)));
            floor.Generate();
            // The text begins with the seed, so the faulty floor can be made again from the
            // dungeon's name and that number.
            if (const auto fault = FaultOf(floor); !fault.empty()) return std::to_string(seed) + ": " + fault;
        }
        return "none";
    };
    const auto dungeons = SampleDungeon::Read();
    std::vector<std::future<std::string>> faults;
    // std::async copies the dungeon for its thread. The results are collected in the order of the
    // dungeons, whichever finishes first.
    for (const auto& dungeon : dungeons) faults.push_back(std::async(std::launch::async, findFault, dungeon));
    for (size_t i = 0; i < dungeons.size(); ++i) EXPECT_EQ(faults[i].get(), "none") << dungeons[i].Name;
}

// Whoever changes them on purpose has them written anew: WRITE_KEPT_FLOORS=1.
TEST_F(Floors, ThatAreKeptStayTheSame) {
    // Being set is enough; the value isn't looked at, so 0 turns writing on too.
    const bool isWriting = std::getenv("WRITE_KEPT_FLOORS") != nullptr;
    for (const auto& floor : test::KeptFloors()) {
        const auto text = floor.Generate();
        // The file is written before the comparison, so a writing run compares the text with what
        // it has just stored.
        if (isWriting) File::WriteAllBytes(floor.Path(), BytesOf(text));
        EXPECT_EQ(text, File::ReadAllText(floor.Path())) << floor.Path();
    }
}

TEST_F(Floors, DependOnEveryPartOfTheSeed) {
    FloorGenerator floor(std::make_shared<SampleMaster>());
    const auto dungeon = SampleDungeon::Read().front();
    const auto generate = [&](const std::string& seed, const std::string& key) {
        auto request = dungeon.Request(seed);
        request.GeneralParam.Seed.Key = key;
        floor.SetupParam(std::move(request));
        floor.Generate();
        return test::FloorText(floor);
    };
    const auto text = generate(test::SeedText(1), "one key");
    // The same generator has already made this floor once, so equal text also shows that the first
    // run left nothing behind that changes the second.
    EXPECT_EQ(generate(test::SeedText(1), "one key"), text);
    EXPECT_NE(generate(test::SeedText(1), "another"), text);
    EXPECT_NE(generate(test::SeedText(2), "one key"), text);
}

TEST_F(Floors, EndInTheirMiddleForTwoPlayers) {
    FloorGenerator floor(std::make_shared<SampleMaster>());
    auto request = SampleDungeon::Read().front().Request(test::SeedText(1));
    request.InGameType = EnumInGameType::DuelBattle;
    Vector3 position, size;
    // Before any parameters are set there is no boss wall, and asking for one gives false instead
    // of failing.
    EXPECT_FALSE(floor.TryGetBossWallPositionAndSize(position, size));
    floor.SetupParam(std::move(request));
    floor.Generate();
    // 3.5 is the centre of cell 3 on both axes.
    EXPECT_EQ(floor.Terrain()->EndPosition(), Vector2(3.5f, 3.5f));
    EXPECT_TRUE(floor.TryGetBossWallPositionAndSize(position, size));
    EXPECT_EQ(position, Vector3(0, 0, 64.5f));
    EXPECT_EQ(size, Vector3(21, 3, 1.5f));
}

void CollectValues(Value& value, std::vector<Value*>& all) {
    // The pointers lead into the tree itself, parents before their children. Overwriting a list or
    // map destroys what lies below it, so after one replacement the others may dangle.
    all.push_back(&value);
    if (auto* list = value.As<Value::List>()) {
        for (auto& element : *list) CollectValues(element, all);
    } else if (auto* map = value.As<PropertyMap>()) {
        // The entries are const in this loop, so the value is looked up again by its key to get
        // one that can be changed.
        for (const auto& entry : *map) CollectValues((*map)[entry.key], all);
    }
}

// Puts something else in the place of any value.
std::string Break(const std::string& json, SeededRandom& random) {
    static const Value c_wrong[] = {nullptr,
                                    0,
                                    -1,
                                    -1000,
                                    7,
                                    1000,
                                    123'456,
                                    INT32_MAX,
                                    0.5f,
                                    -1.0e30f,
                                    3e38f,
                                    "",
                                    "x",
                                    Value::List(),
                                    PropertyMap(),
                                    true,
                                    Value::List{nullptr}};
    // Parsed anew on each call, so a result has one replaced value and damage doesn't add up over
    // the rounds.
    auto root = ReadJson<Value>(json);
    std::vector<Value*> all;
    // The root is in the list too, so the whole document can turn into a single number or null.
    CollectValues(root, all);
    *all[random.NextBelow(static_cast<int>(all.size()))] = c_wrong[random.NextBelow(std::size(c_wrong))];
    return WriteJson(root);
}

TEST_F(LongFloors, OfBrokenRowsAreRefusedOrStillWhole) {
    const auto rows = File::ReadAllText("tests/battle/mapgen/data/master.json");
    const auto dungeons = File::ReadAllText("tests/battle/mapgen/data/dungeons.json");
    // A fixed seed breaks the same values in the same order on each run, so a failure can be
    // repeated.
    SeededRandom random(1);
    std::set<std::string> refused;
    int whole = 0;
    for (int i = 0; i < 3000; ++i) {
        // Two rounds in three damage the master rows, the third the dungeons; the other document
        // stays intact.
        const bool isRow = random.NextBelow(3) > 0;
        try {
            auto master = std::make_shared<SampleMaster>(
                ReadJson<test::SampleRows>(isRow ? Break(rows, random) : rows));
            const auto broken =
                ReadJson<std::vector<SampleDungeon>>(isRow ? dungeons : Break(dungeons, random));
            FloorGenerator floor(master);
            for (const auto& dungeon : broken) {
                // SetupParam may also turn a request down by returning false, which counts neither
                // as whole nor as refused.
                if (!floor.SetupParam(dungeon.Request(test::SeedText(i)))) continue;
                floor.Generate();
                ++whole;
            }
        } catch (const MapGenerateException& error) {
            EXPECT_THAT(error.Message(), testing::HasSubstr("\"")) << "it names no row";
            refused.insert(error.Message());
        } catch (const JsonException&) {
        }
    }
    // Guards against a test that proves nothing: if nearly all input were refused, or hardly any
    // of it, one of these limits would fail. More than 5000 floors in 3000 rounds means more than
    // one a round on average.
    EXPECT_GT(whole, 5000);
    EXPECT_GT(refused.size(), 50u);
}

}  // namespace
}  // namespace game::battle
