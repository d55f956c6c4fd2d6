#include <map>
#include <set>

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/mapgen/MapBuilder.h"
#include "battle/mapgen/MapManager.h"
#include "battle/mapgen/MapMaster.h"
#include "data/master/Mst.h"
#include "data/rows/AllRows.h"
#include "server/game/Visit.h"
#include "tests/data/master/ReleaseFolder.h"
#include "tests/ui/ContentStage.h"
#include "world/movement/NavMeshManager.h"

namespace game::battle {
namespace {

constexpr int c_players = 17;  // with thirty floors each, five hundred in all

// The islands' floors, as the server gives them to its players and a battle builds them.
class LongWorldFloors : public ui::ContentStage {
protected:
    LongWorldFloors() : ContentStage("content") { _release->LoadTables("content/master"); }
    ~LongWorldFloors() override {
        MapManager::Destroy();
        world::NavMeshManager::Destroy();
        data::MasterDataManager::Destroy();
    }

    // All floors of a water, as so many players find them.
    void Visit(const std::string& areaId) {
        for (int number = 0; number < c_players; ++number) {
            for (int floorsBelow = 0; floorsBelow < 3; ++floorsBelow) {
                server::Player player;
                player.User.UserId = "player" + std::to_string(number);
                player.ClearedFloors = {{"MD_002_004", std::min(floorsBelow, 1)},
                                        {"MD_003_003", floorsBelow},
                                        {"MD_102_004", std::min(floorsBelow, 1)},
                                        {"MD_103_003", floorsBelow}};
                for (auto& dungeon : server::AllDungeons({player, _folder})) {
                    if (dungeon.WorldMapAreaId != areaId || dungeon.MainFloorNo != floorsBelow + 1) continue;
                    if (dungeon.DifficultyLevel > 2) continue;  // laid out like the second round's
                    SCOPED_TRACE(dungeon.UserDungeonId + ", floor " + std::to_string(dungeon.MainFloorNo) +
                                 ", player " + std::to_string(number));
                    Build(dungeon);
                    CheckWays();
                    ++floors[dungeon.UserDungeonId];
                }
            }
        }
        for (const auto& [dungeon, count] : floors) {
            if (dungeon != "MD_001_001") EXPECT_GT(_surprises[dungeon], 0) << dungeon;
        }
    }

    std::map<std::string, int> floors;

private:
    void Build(data::UserDungeon& dungeon) {
        if (_map) DestroyNow(_map);
        dungeon.SetupMapGenerateParam();
        _floor.SetupParam({*dungeon.MapGenerateParam, EnumInGameType::Adventure, {}});
        _floor.Generate();
        const auto root =
            test::Await(MapBuilder::Build({_floor.Installations(), _floor.Terrain(), _floor.MapResource(),
                                           _floor.GenerateParam(), _floor.DecorateParam()},
                                          {}));
        _map = SceneObject::Create("Map");
        root->SetParent(_map, false);
        root->SetActive(true);
        test::Await(_manager->Initialize(nullptr, {_map->GetTransform(), root, _floor.DesignInfo()}));
        test::Await(_manager->InitializeAfterFixedMap());
        std::string ways;
        for (const auto cell : _floor.Terrain()->FixedRoutes()) ways += char('0' + cell.x);
        for (const auto& wall : _floor.Installations()->EnumerateWall())
            ways += " " + std::to_string(wall.Position.x) + "," + std::to_string(wall.Position.y);
        EXPECT_TRUE(_ways.insert(ways).second) << "the same floor again";
        _surprises[dungeon.UserDungeonId] += int(_floor.Installations()->EnumerateGimmick().size());
    }

    void CheckWays() {
        const auto& terrain = *_floor.Terrain();
        CheckWay("the end", _floor.DesignInfo().EndPosition);
        for (const auto& group : _floor.Installations()->EnumerateEnemy()) {
            for (const auto& spawn : group.Spawns)
                CheckEnemy(*spawn.SpawnParam, terrain.MapPositionToWorld(spawn.Position));
        }
        for (const auto& gimmick : _floor.Installations()->EnumerateGimmick()) {
            if (!gimmick.SpawnEnemy) continue;
            const bool isAmbush =
                gimmick.SpawnEnemy->ExtensionGimmick == data::EnumMapGimmickType::EncloseEnemy;
            // It springs up around whoever crosses that row.
            const auto leader =
                std::ranges::find(terrain.FixedRoutes(), int(gimmick.Position.y), &Vector2Int::y);
            ASSERT_NE(leader, terrain.FixedRoutes().end());
            const auto here = terrain.MapPositionToWorld(Vector2(*leader) + Vector2{0.5f, 0.5f});
            for (const auto& spawn : gimmick.SpawnEnemy->Enemy.Spawns) {
                CheckEnemy(*spawn.SpawnParam, isAmbush ? here + terrain.MapOffsetToWorld(spawn.Position)
                                                       : terrain.MapPositionToWorld(spawn.Position));
            }
        }
    }
    void CheckEnemy(const MGEnemySpawnParam& enemy, const Vector3& place) {
        const auto stand = InGameNavMeshHelper::Enemy().CalcStandingPosition(place);
        ASSERT_TRUE(stand) << enemy.EnemyVariant.EnemyId << " has no place to stand";
        CheckWay(enemy.EnemyVariant.EnemyId, *stand);
    }
    void CheckWay(const std::string& who, const Vector3& place) {
        const auto path =
            InGameNavMeshHelper::Player().CalculatePath(_manager->PlayerRoot()->Position(), place);
        EXPECT_TRUE(path && path->status == NavMeshPathStatus::Complete)
            << "nobody gets to " << who << " at " << place.x << ", " << place.y << ", " << place.z;
    }

    const std::string _folder = "content";
    Ref<test::ReleaseFolder> _release = New<test::ReleaseFolder>();
    FloorGenerator _floor{std::make_shared<MapMaster>()};
    Ptr<SceneObject> _map;
    Ptr<MapManager> _manager = MapManager::GetInstance();
    std::set<std::string> _ways;
    std::map<std::string, int> _surprises;
};

TEST_F(LongWorldFloors, OfTheFirstWaterVaryAndLeadToEverybody) {
    Visit("Area_000_001");
    EXPECT_EQ(floors.size(), 10u);
}
TEST_F(LongWorldFloors, OfTheSecondWaterVaryAndLeadToEverybody) {
    Visit("Area_000_002");
    EXPECT_EQ(floors.size(), 8u);
}
TEST_F(LongWorldFloors, OfTheThirdWaterVaryAndLeadToEverybody) {
    Visit("Area_000_003");
    EXPECT_EQ(floors.size(), 6u);
}

}  // namespace
}  // namespace game::battle
