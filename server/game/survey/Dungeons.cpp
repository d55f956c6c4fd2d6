#include "server/game/survey/Dungeons.h"

#include <algorithm>
#include <cmath>
#include <random>
#include <tuple>

#include "data/rows/DungeonObjectRows.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/WorldMapRows.h"
#include "platform/crypto/Hash.h"
#include "platform/record/Json.h"
#include "platform/text/Guid.h"
#include "platform/text/Text.h"
#include "server/game/map/Stories.h"
#include "server/game/survey/Drops.h"
#include "server/game/survey/Rounds.h"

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

bool IsOpen(const Player& player, const game::Vector3& place) {
    return std::ranges::find(player.Clouds, CellOf(place)) != player.Clouds.end();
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

// In which an island is made like that.
int RoundOf(const Visit& visit, const MainDungeonParameter& row) {
    const auto places = visit.Table<MainDungeon>("main_dungeons");
    const auto place = std::ranges::find(places, row.MainDungeonId, &MainDungeon::Id);
    return place == places.end() ? 1 : place->DifficultyLevel;
}

// The characters who aren't to be met yet.
std::vector<std::string> Strangers(const Visit& visit) {
    std::vector<std::string> ids;
    for (const auto& kind : visit.Table<Character>("characters")) {
        if (!IsToBeMet(visit, kind)) ids.push_back(kind.CharacterId);
    }
    return ids;
}

Lot<Enemy> LotOf(const Visit& visit, EnumEnemyType type, const MainDungeonParameter& row,
                 const std::string& seed) {
    const int round = RoundOf(visit, row);
    const auto strangers = Strangers(visit);
    std::vector<Enemy> enemies;
    std::ranges::copy_if(visit.Table<Enemy>("enemies"), std::back_inserter(enemies), [&](const Enemy& enemy) {
        return enemy.GetEnemyType() == type && enemy.IsInPopupSeaDifficultyLevel(round) &&
               std::ranges::find(strangers, enemy.CharacterId) == strangers.end();
    });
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

// Ambushes and the like, with enemies of their own from the neighbourhood. The first is an ambush, which
// shuts the way on: nobody runs through a floor without a fight.
std::vector<MapGenerateGimmick> Gimmicks(const Visit& visit, const MainDungeonParameter& row,
                                         const std::string& seed) {
    constexpr int c_ambush = 4;
    auto enemies = LotOf(visit, EnumEnemyType::Normal, row, seed + "gimmicks");
    std::vector<MapGenerateGimmick> gimmicks;
    if (enemies.IsEmpty()) return gimmicks;
    std::vector<MapGimmick> kinds = visit.Table<MapGimmick>("map_gimmicks");
    const auto weightOf = [&](const MapGimmick& kind) {
        return kind.MaxCount > 0 ? ParseBiomeRates(kind.BiomeWeights)[row.BiomeName] : 0;
    };
    const auto isAmbush = [](const MapGimmick& kind) {
        return kind.GimmickType == static_cast<int>(EnumMapGimmickType::EncloseEnemy);
    };
    std::erase_if(kinds, [&](const MapGimmick& kind) { return weightOf(kind) <= 0; });
    for (int i = 1; i <= row.GimmickCount && !kinds.empty(); ++i) {
        const bool isForced = i == 1 && std::ranges::any_of(kinds, isAmbush);
        std::vector<int> weights;
        for (const auto& kind : kinds) weights.push_back(isForced && !isAmbush(kind) ? 0 : weightOf(kind));
        auto& kind =
            kinds[std::discrete_distribution<size_t>(weights.begin(), weights.end())(enemies.Random())];
        auto& gimmick = gimmicks.emplace_back(
            MapGenerateGimmick{.GimmickId = kind.Id, .GimmickType = kind.GimmickType, .Common = kind.Common});
        gimmick.Extension = {kind.ExtensionArea, kind.ExtensionFieldObject};
        auto& group = gimmick.EnemyGroup.emplace(
            MapGenerateEnemyGroup{.GroupId = "Normal", .EnemyDistance = 1, .GimmickEntries = kind.Entries});
        const bool isOne = kind.GimmickType == static_cast<int>(EnumMapGimmickType::EscapeEnemy);
        for (int n = isOne ? 1 : c_ambush; n > 0; --n) {
            group.Spawns.push_back({.Id = "Gimmick" + std::to_string(i) + "_" + std::to_string(n),
                                    .EnemyId = enemies.Draw().EnemyId,
                                    .ObjectLabel = kind.SpawnEnemyObjectLabel});
        }
        --kind.MaxCount;
        std::erase_if(kinds, [&](const MapGimmick& each) { return weightOf(each) <= 0; });
    }
    return gimmicks;
}

// The row has the same names as the records that are made of it.
UserDungeon MakeDungeon(const Visit& visit, const MainDungeonParameter& row, MapGenerateEnemySpawn boss) {
    UserDungeon dungeon;
    platform::ReadJson(platform::WriteJson(row), dungeon);
    dungeon.SetStatus(EnumDungeonStatus::Playable);
    dungeon.MaxContinueCount = 3;

    auto& floor = dungeon.MapGenerateParam.emplace();
    platform::ReadJson(platform::WriteJson(row), floor);
    floor.RoadRate = c_roads;
    floor.GroundProbability = c_specialGround;
    floor.HideParameter = HideParameter{.HideRate = row.HideRate,
                                        .HideRateRandomMin = -0.2f,
                                        .HideRateRandomMax = 0.2f,
                                        .HideBaseValueRandomMin = -0.3f,  // wise crews see more
                                        .HideBaseValueRandomMax = 0.5f};
    floor.MapGenerateFieldBreakables = Breakables(visit, row, floor);
    floor.MapGenerateEnemyGroups = Wanderers(visit, row, floor.Seed);
    floor.MapGenerateGimmicks = Gimmicks(visit, row, floor.Seed);
    floor.MapGenerateEnemyGroups.push_back({.GroupId = "Boss",
                                            .GroupRotation = 180,  // it looks at those who come
                                            .Flags = "Boss",
                                            .Spawns = {std::move(boss)}});
    FillFloor(visit, row, floor);
    dungeon.IsColorEnemy = floor.MapGenerateEnemyGroups.back().Spawns.front().ColorFlag;
    return dungeon;
}

// Each floor is a level above the one below.
UserDungeon MakeMainDungeon(const Visit& visit, const MainDungeon& place, MainDungeonParameter row) {
    const auto& player = visit.player;
    const int floorsBelow = CountOf(player.ClearedFloors, place.Id);
    const int clearCount = CountOf(player.ClearedDungeons, place.Id);
    const bool isTop = floorsBelow + 1 >= place.MaxFloorNo;
    row.Level += floorsBelow;
    row.MasterEnemyLevel += floorsBelow;
    if (row.Seed.empty()) {
        row.Seed = SeedOf(player.User.UserId + place.Id + std::to_string(clearCount) +
                          (floorsBelow ? "+" + std::to_string(floorsBelow) : ""));
    }

    const auto keeper = isTop ? KeeperOf(visit, row, clearCount == 0) : GuardOf(visit, row, row.Seed);
    // Whoever was beaten finds other ways next time: what was too hard once would be so for ever.
    if (const int lost = CountOf(player.LostFloors, place.Id))
        row.Seed = SeedOf(row.Seed + "-" + std::to_string(lost));

    auto dungeon = MakeDungeon(visit, row, keeper);
    dungeon.SetType(EnumDungeonType::Main);
    dungeon.UserDungeonId = place.Id;
    dungeon.ClearCount = clearCount;
    dungeon.MainFloorNo = floorsBelow + 1;
    dungeon.MainDungeonNo = static_cast<int>(place.MainDungeonNo);
    dungeon.Position = place.Position;
    dungeon.WorldMapAreaId = place.AreaId;
    dungeon.WorldMapSectionId = place.SectionId;
    dungeon.DifficultyLevel = static_cast<int>(place.DifficultyLevel);
    dungeon.LocalizeID = place.LocalizeId;
    if (place.MaxFloorNo > 1) dungeon.LocalizeID += "_" + std::to_string(dungeon.MainFloorNo);
    return dungeon;
}

// The area's row with the nearest level; one in the biome before all others.
MainDungeonParameter RowFor(const Visit& visit, const std::string& areaId, const std::string& biome,
                            int level) {
    const auto places = visit.Table<MainDungeon>("main_dungeons");
    const auto rows = visit.Table<MainDungeonParameter>("main_dungeon_parameters");
    const auto fitness = [&](const MainDungeonParameter& row) {
        const auto place = std::ranges::find(places, row.MainDungeonId, &MainDungeon::Id);
        const int apart = std::abs(static_cast<int>(row.Level) - level);
        return std::tuple(place != places.end() && place->AreaId == areaId, row.BiomeName == biome, -apart);
    };
    return *std::ranges::max_element(rows, {}, fitness);
}

}  // namespace

// A cell of the map is as wide as an island with the water around it.
UserCloud CellOf(const game::Vector3& place) {
    constexpr float c_cell = 20;
    return {static_cast<int>(std::floor(place.x / c_cell)), static_cast<int>(std::floor(place.z / c_cell))};
}

std::string SeedOf(const std::string& play) {
    platform::Guid seed;
    std::ranges::copy(platform::Md5(platform::BytesOf(play)), seed.bytes.begin());
    return ToText(seed, "D");
}

std::vector<UserDungeon> AllDungeons(const Visit& visit, const DungeonWish& isWanted) {
    const auto rows = visit.Table<MainDungeonParameter>("main_dungeon_parameters");
    std::vector<UserDungeon> dungeons;
    for (const auto& place : visit.Table<MainDungeon>("main_dungeons")) {
        const auto row = std::ranges::find(rows, place.Id, &MainDungeonParameter::MainDungeonId);
        if (row == rows.end()) continue;
        if (isWanted && !isWanted(place, CountOf(visit.player.ClearedDungeons, place.Id))) continue;
        dungeons.push_back(MakeMainDungeon(visit, place, *row));
    }
    return dungeons;
}

std::optional<UserDungeon> FindDungeon(const Visit& visit, const std::string& id) {
    auto found = AllDungeons(visit, [&id](const MainDungeon& place, int) { return place.Id == id; });
    return found.empty() ? std::nullopt : std::optional(std::move(found.front()));
}

std::set<std::string> ReachedAreas(const Visit& visit) {
    std::set<std::string> areas;
    for (const auto& place : visit.Table<MainDungeon>("main_dungeons")) {
        areas.insert(place.AreaId);
        if (CountOf(visit.player.ClearedDungeons, place.Id) == 0) break;
    }
    return areas;
}

UserDungeon NewPlace(const Visit& visit, const std::string& areaId, const std::string& biome, int level) {
    auto row = RowFor(visit, areaId, biome, level);
    row.Level = level;
    row.Seed = ToText(platform::Guid::New(), "D");
    auto place = MakeDungeon(visit, row, GuardOf(visit, row, row.Seed));
    place.UserDungeonId = ToText(platform::Guid::New(), "N");
    place.MainDungeonId.clear();
    place.ModelName.clear();  // that was the island's keeper
    place.WorldMapAreaId = areaId;
    place.DifficultyLevel = visit.player.Wallet.DifficultyLevel;  // or its plan would name nobody
    return place;
}

static MapGenerateEnemySpawn& KeeperOf(UserDungeon& place) {
    return place.MapGenerateParam->MapGenerateEnemyGroups.back().Spawns.front();
}

void GiveTo(const Visit& visit, UserDungeon& place, const Enemy& keeper) {
    MainDungeonParameter row;
    row.MasterEnemyId = keeper.EnemyId;
    row.MasterEnemyLevel = place.Level;
    KeeperOf(place) = KeeperOf(visit, row, true);
    place.SetModelType(EnumModelNameType::EnemyId);
    place.ModelName = keeper.EnemyId;
}

void Hide(UserDungeon& place, const std::string& ornamentId) {
    auto& keeper = KeeperOf(place);
    keeper.DropItemType = EnumDropItemType::Ornament;
    keeper.DropItemId = ornamentId;
    keeper.DropItemRank = keeper.Amount = 1;
    place.SetModelType(EnumModelNameType::OrnamentId);
    place.ModelName = ornamentId;
}

std::vector<UserDungeon> QuestsOnMap(const Visit& visit) {
    const auto& player = visit.player;
    const auto rows = visit.Table<FixedLocationQuest>("fixed_location_quests");
    const auto constraints = visit.Table<QuestStartConstraint>("quest_start_constraints");
    const auto isDone = [&](const std::string& id) { return CountOf(player.ClearedQuests, id) > 0; };
    std::vector<UserDungeon> quests;
    for (const auto& row : rows) {
        const auto before = std::ranges::find(rows, row.Id, &FixedLocationQuest::NextFixedLocationQuestId);
        const bool isFound = isDone(row.Id);
        if ((before != rows.end() && !isDone(before->Id)) || !IsOpen(player, row.VPosition()) ||
            row.CreateDifficultyLevel > player.Wallet.DifficultyLevel)
            continue;
        if (isFound && !IsStoryDue(player, row.AfterRewardScenarioMasterId)) continue;
        auto like = RowFor(visit, row.AreaId, row.BiomeName, row.Level);
        like.Level = row.Level;
        like.Rank = row.Rank;
        like.ElementType = static_cast<EnumElementType>(row.ElementType);
        like.MasterEnemyId = row.BossId;
        like.MasterEnemyLevel = row.BossLevel;
        like.Seed = SeedOf(player.User.UserId + row.Id);
        auto& quest = quests.emplace_back(MakeDungeon(visit, like, KeeperOf(visit, like, true)));
        quest.UserDungeonId = row.Id;
        quest.MainDungeonId.clear();
        quest.DungeonType = static_cast<EnumDungeonType>(row.DungeonType);
        quest.LocalizeID = "name_quest_on_map";
        quest.SetModelType(EnumModelNameType::EnemyId);
        quest.ModelName = row.BossId;
        quest.WorldMapAreaId = row.AreaId;
        quest.WorldMapSectionId = row.SectionId;
        quest.Position = row.Position;
        quest.DifficultyLevel = row.CreateDifficultyLevel;
        if (std::ranges::find(constraints, row.Id, &QuestStartConstraint::Id) != constraints.end())
            quest.QuestStartConstraintId = row.Id;
        const auto hard = visit.Table<HardBossQuest>("hard_boss_quests");
        if (std::ranges::find(hard, row.Id, &HardBossQuest::Id) != hard.end()) quest.HardBossQuestId = row.Id;
        AddStories(visit, row, quest);
        if (!isFound) continue;
        quest.ClearCount = 1;
        quest.SetStatus(EnumDungeonStatus::Disappear);
    }
    return quests;
}

std::vector<UserFixedLocationQuest> QuestRecords(const Visit& visit) {
    std::vector<UserFixedLocationQuest> records;
    for (const auto& quest : QuestsOnMap(visit)) {
        const auto& id = quest.UserDungeonId;
        if (!quest.IsDisappear()) records.push_back({id, id, id, false});
    }
    for (const auto& [id, count] : visit.player.ClearedQuests) records.push_back({id, id, id, true});
    return records;
}

bool IsQuestOnMap(const Visit& visit, const std::string& id) {
    const auto rows = visit.Table<FixedLocationQuest>("fixed_location_quests");
    return std::ranges::find(rows, id, &FixedLocationQuest::Id) != rows.end();
}
void ClearQuestOnMap(Visit& visit, const std::string& id) { ++CountIn(visit.player.ClearedQuests, id); }

void LoseFloor(Visit& visit, const std::string& dungeonId) { ++CountIn(visit.player.LostFloors, dungeonId); }

bool ClearFloor(Visit& visit, UserDungeon& dungeon) {
    auto& player = visit.player;
    std::erase_if(player.LostFloors,
                  [&](const Cleared& floors) { return floors.DungeonId == dungeon.UserDungeonId; });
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
