#include "server/game/Dungeons.h"

#include <algorithm>
#include <random>

#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/crypto/Hash.h"
#include "platform/record/Json.h"
#include "platform/text/Guid.h"
#include "platform/text/Text.h"

namespace server {

using namespace game::data;

namespace {

constexpr float c_roads = 0.05f, c_specialGround = 0.5f;  // of a floor

int CountOf(const std::vector<Cleared>& list, const std::string& dungeonId) {
    const auto entry = std::ranges::find(list, dungeonId, &Cleared::DungeonId);
    return entry == list.end() ? 0 : entry->Count;
}
int& CountIn(std::vector<Cleared>& list, const std::string& dungeonId) {
    const auto entry = std::ranges::find(list, dungeonId, &Cleared::DungeonId);
    return entry == list.end() ? list.emplace_back(dungeonId).Count : entry->Count;
}

// Draws rows, each as often as the biome has it. The same seed draws the same ones.
template <class Row>
class Lot {
public:
    Lot(std::vector<Row> rows, const std::string& biome, const std::string& seed) : _rows(std::move(rows)) {
        std::vector<double> rates;
        std::erase_if(_rows, [&](Row& row) {
            row.Buildup();
            return !row.IsPopFromBiome(biome);
        });
        for (const auto& row : _rows) rates.push_back(row.GetBiomeRate(biome));
        _draw = {rates.begin(), rates.end()};
        std::seed_seq letters(seed.begin(), seed.end());
        _random.seed(letters);
    }
    bool IsEmpty() const { return _rows.empty(); }
    const Row& Draw() { return _rows[_draw(_random)]; }
    std::mt19937& Random() { return _random; }

private:
    std::vector<Row> _rows;
    std::discrete_distribution<size_t> _draw;
    std::mt19937 _random;
};

Lot<Enemy> LotOf(const Visit& visit, EnumEnemyType type, const MainDungeonParameter& row,
                 const std::string& seed) {
    auto enemies = visit.Table<Enemy>("enemies");
    std::erase_if(enemies, [&](const Enemy& enemy) { return enemy.GetEnemyType() != type; });
    return {std::move(enemies), row.BiomeName, seed};
}

// In groups as large as the row says ("1:40,2:60"). A strong one leads some of them.
std::vector<MapGenerateEnemyGroup> Wanderers(const Visit& visit, const MainDungeonParameter& row,
                                             const std::string& seed) {
    std::vector<int> sizes, weights;
    for (const auto rate : platform::SplitAny(row.EnemyCountInNormalGroupRate, ":,"))
        (sizes.size() == weights.size() ? sizes : weights).push_back(std::atoi(std::string(rate).c_str()));
    auto normal = LotOf(visit, EnumEnemyType::Normal, row, seed);
    auto strong = LotOf(visit, EnumEnemyType::Strong, row, seed);
    std::vector<MapGenerateEnemyGroup> groups;
    if (normal.IsEmpty() || sizes.empty() || sizes.size() != weights.size()) return groups;

    auto& random = normal.Random();
    std::discrete_distribution<size_t> size(weights.begin(), weights.end());
    std::bernoulli_distribution isLed(strong.IsEmpty() ? 0 : row.StrongRate);
    for (int i = 1; i <= row.EnemyGroupCount; ++i) {
        auto& group = groups.emplace_back(MapGenerateEnemyGroup{.GroupId = "Normal", .EnemyDistance = 1});
        const bool hasLeader = isLed(random);
        for (int count = sizes[size(random)]; count > 0; --count) {
            const auto& enemy = hasLeader && count == 1 ? strong.Draw() : normal.Draw();
            group.Spawns.push_back(
                {.Id = "Normal" + std::to_string(i) + "_" + std::to_string(count), .EnemyId = enemy.EnemyId});
        }
    }
    return groups;
}

// It joins whoever is the first to defeat it, and leaves a cube then.
MapGenerateEnemySpawn KeeperOf(const Visit& visit, const MainDungeonParameter& row, bool isFirst) {
    MapGenerateEnemySpawn keeper{.Id = "Boss", .EnemyId = row.MasterEnemyId, .Level = row.MasterEnemyLevel};
    const auto enemies = visit.Table<Enemy>("enemies");
    const auto kind = std::ranges::find(enemies, keeper.EnemyId, &Enemy::EnemyId);
    if (!isFirst || kind == enemies.end() || kind->CharacterId.empty()) return keeper;
    keeper.DropItemType = EnumDropItemType::Character;
    keeper.DropItemId = kind->CharacterId;
    keeper.DropItemRank = keeper.Amount = 1;
    return keeper;
}

// On the way up somebody large from the neighbourhood stands before the stairs.
MapGenerateEnemySpawn GuardOf(const Visit& visit, const MainDungeonParameter& row, const std::string& seed) {
    auto guards = LotOf(visit, EnumEnemyType::Boss, row, seed);
    if (guards.IsEmpty()) return KeeperOf(visit, row, false);
    return {.Id = "Boss", .EnemyId = guards.Draw().EnemyId, .Level = static_cast<int>(row.Level)};
}

std::vector<MapGenerateFieldBreakable> Breakables(const Visit& visit, const MainDungeonParameter& row,
                                                  const MapGenerateParam& floor) {
    Lot<FieldBreakable> kinds(visit.Table<FieldBreakable>("field_breakables"), row.BiomeName, floor.Seed);
    std::vector<MapGenerateFieldBreakable> breakables;
    for (int i = 1; i <= floor.BreakableCount && !kinds.IsEmpty(); ++i) {
        breakables.push_back(
            {.Id = "Breakable" + std::to_string(i), .FieldBreakableId = kinds.Draw().FieldBreakableId});
    }
    return breakables;
}

// The row has the same names as the records that are made of it. Each floor is a level above the one below.
UserDungeon MakeDungeon(const Visit& visit, const MainDungeon& place, MainDungeonParameter row) {
    const auto& player = visit.player;
    const int floorsBelow = CountOf(player.ClearedFloors, place.Id);
    const bool isTop = floorsBelow + 1 >= place.MaxFloorNo;
    row.Level += floorsBelow;
    row.MasterEnemyLevel += floorsBelow;

    UserDungeon dungeon;
    platform::ReadJson(platform::WriteJson(row), dungeon);
    dungeon.SetType(EnumDungeonType::Main);
    dungeon.SetStatus(EnumDungeonStatus::Playable);
    dungeon.UserDungeonId = place.Id;
    dungeon.MaxContinueCount = 3;
    dungeon.ClearCount = CountOf(player.ClearedDungeons, place.Id);
    dungeon.MainFloorNo = floorsBelow + 1;
    dungeon.MainDungeonNo = static_cast<int>(place.MainDungeonNo);
    dungeon.Position = place.Position;
    dungeon.WorldMapAreaId = place.AreaId;
    dungeon.WorldMapSectionId = place.SectionId;
    dungeon.DifficultyLevel = static_cast<int>(place.DifficultyLevel);
    dungeon.LocalizeID = place.LocalizeId;
    if (place.MaxFloorNo > 1) dungeon.LocalizeID += "_" + std::to_string(dungeon.MainFloorNo);

    auto& floor = dungeon.MapGenerateParam.emplace();
    platform::ReadJson(platform::WriteJson(row), floor);
    floor.RoadRate = c_roads;
    floor.GroundProbability = c_specialGround;
    if (floor.Seed.empty()) {
        floor.Seed = SeedOf(player.User.UserId + place.Id + std::to_string(dungeon.ClearCount) +
                            (floorsBelow ? "+" + std::to_string(floorsBelow) : ""));
    }
    floor.MapGenerateFieldBreakables = Breakables(visit, row, floor);
    floor.MapGenerateEnemyGroups = Wanderers(visit, row, floor.Seed);
    floor.MapGenerateEnemyGroups.push_back({.GroupId = "Boss",
                                            .Flags = "Boss",
                                            .Spawns = {isTop ? KeeperOf(visit, row, dungeon.ClearCount == 0)
                                                             : GuardOf(visit, row, floor.Seed)}});
    return dungeon;
}

}  // namespace

std::string SeedOf(const std::string& play) {
    platform::Guid seed;
    std::ranges::copy(platform::Md5(platform::BytesOf(play)), seed.bytes.begin());
    return ToText(seed, "D");
}

std::vector<UserDungeon> AllDungeons(const Visit& visit) {
    const auto rows = visit.Table<MainDungeonParameter>("main_dungeon_parameters");
    std::vector<UserDungeon> dungeons;
    for (const auto& place : visit.Table<MainDungeon>("main_dungeons")) {
        const auto row = std::ranges::find(rows, place.Id, &MainDungeonParameter::MainDungeonId);
        if (row != rows.end()) dungeons.push_back(MakeDungeon(visit, place, *row));
    }
    return dungeons;
}

bool ClearFloor(Visit& visit, UserDungeon& dungeon) {
    auto& player = visit.player;
    const auto places = visit.Table<MainDungeon>("main_dungeons");
    const auto place = std::ranges::find(places, dungeon.UserDungeonId, &MainDungeon::Id);
    if (place != places.end() && dungeon.MainFloorNo < place->MaxFloorNo) {
        CountIn(player.ClearedFloors, dungeon.UserDungeonId) = dungeon.MainFloorNo;
        return false;
    }
    std::erase_if(player.ClearedFloors,
                  [&](const Cleared& floors) { return floors.DungeonId == dungeon.UserDungeonId; });
    dungeon.ClearCount = ++CountIn(player.ClearedDungeons, dungeon.UserDungeonId);
    return true;
}

}  // namespace server
