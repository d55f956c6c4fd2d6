/*
 * Checks how a generated floor reaches the game: the gimmick and parameter rows that tell the
 * scripts of its ambushes, and the building of its scene over several frames. DynamicRows collects
 * the rows in memory and serves both fixtures. DynamicMasters runs the creator directly on a small
 * terrain and compares the texts it leaves. MapGeneration goes through the singleton manager with
 * a builder that records its decoration, and its tasks advance only while a test runs frames.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "battle/mapgen/DynamicMasterCreator.h"
#include "battle/mapgen/FloorCheck.h"
#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "data/definition/ExParam.h"
#include "platform/record/Json.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Transform.h"
#include "tests/battle/mapgen/SampleFloors.h"

namespace game::battle {
namespace {

using testing::ElementsAre;

// Gimmicks pile up in order of arrival, duplicates included, while a second parameter under the
// same key replaces the first.
class DynamicRows final : public IDynamicMaster {
public:
    void RemoveDynamicAll() override { gimmicks.clear(), exParams.clear(); }
    void AddDynamic(data::Gimmick gimmick) override { gimmicks.push_back(std::move(gimmick)); }
    void AddDynamicExParam(const std::string& key, data::KVExParam exParam) override {
        exParams[key] = std::move(exParam);
    }

    std::vector<data::Gimmick> gimmicks;
    std::map<std::string, data::KVExParam> exParams;
};

// The value of a key, whatever kind it has.
std::string ExParam(const DynamicRows& rows, const std::string& key) {
    // Throws when nothing was written under "Generate", so a creator that left no parameters fails
    // the test instead of passing as "none".
    const auto& exParam = rows.exParams.at("Generate");
    if (const auto text = exParam.GetParam_String(key)) return *text;
    if (const auto texts = exParam.GetParam_StringArray(key)) return WriteJson(*texts);
    if (const auto numbers = exParam.GetParam_IntArray(key)) return WriteJson(*numbers);
    return "none";
}

class DynamicMasters : public testing::Test {
protected:
    DynamicMasters() {
        TerrainParam param;
        param.MapWidth = 7;
        param.TerrainScale = {2, 1, 2};
        // 7 columns and 20 rows of 2 units each, centred on the origin: the map position (3.5, 10)
        // is the world's (0, 0, 0), and z falls as the row grows.
        terrain.Create(param, 20);
        group->GroupId = "ring";
        group->Spawns = {{.UID = "u1",
                          .EnemyVariant = {"wolf", data::EnumElementType::Red, true},
                          .Level = 5,
                          .Rotation = 22.5f,
                          .ObjectLabel = "leader",
                          .DropItemType = data::EnumDropItemType::Item,
                          .DropItemId = "gem",
                          .Flags = MGEnemySpawnFlag::Enclose},
                         {.UID = "u2", .EnemyVariant = {"wolf"}}};
    }

    void Create(const std::vector<InstallationGimmick>& gimmicks) {
        DynamicMasterCreator(terrain, master, rows).CreateDynamicMasterData(gimmicks);
    }
    InstallationGimmick Ambush(data::EnumMapGimmickType type) const {
        InstallationGimmick gimmick{"ambush", "7"};
        InstallationEnemy enemy{group, "ring@7"};
        // Both enemies get the same place and angle, so the entries of a list can differ only by
        // what the group's spawns say.
        for (size_t i = 0; i < 2; ++i) enemy.Spawns.push_back({{group, &group->Spawns[i]}, {1.25f, 2}, 90});
        gimmick.SpawnEnemy = InstallationGimmick_SpawnEnemy{enemy, type};
        return gimmick;
    }

    Terrain terrain;
    test::SampleMaster master;
    DynamicRows rows;
    std::shared_ptr<MGEnemyGroupParam> group = std::make_shared<MGEnemyGroupParam>();
};

TEST_F(DynamicMasters, TellTheScriptsOfAnAmbush) {
    Create({Ambush(data::EnumMapGimmickType::EncloseEnemy)});
    // The offset is the place times the scale with its row turned round: 1.25 * 2 = 2.5 and -(2 *
    // 2) = -4. The rotation is the spawn's own 22.5, not the 90 of the placed enemy. Fields that a
    // spawn leaves unset still get an entry, so index i means the same enemy in each list, and an
    // empty label gets no "@7".
    const struct {
        const char* key;
        const char* value;
    } cases[] = {
        {"EncloseEnemy@7.groupId", "ring"},
        {"EncloseEnemy@7.objectGroupLabel", "ring@7"},
        {"EncloseEnemy@7.enemyId", R"(["wolf","wolf"])"},
        {"EncloseEnemy@7.element", R"(["Red","Unknown"])"},
        {"EncloseEnemy@7.colorFlag", R"(["True","False"])"},
        {"EncloseEnemy@7.objectLabel", R"(["leader@7",""])"},
        {"EncloseEnemy@7.offsetPosition", R"(["2.5,0,-4","2.5,0,-4"])"},
        {"EncloseEnemy@7.level", "[5,0]"},
        {"EncloseEnemy@7.exParam", R"(["UID=u1|Type=Item|Id=gem","UID=u2|Type=|Id="])"},
        {"EncloseEnemy@7.rotation", R"(["[0,22.5,0]","[0,0,0]"])"},
        {"EncloseEnemy@7.flags", "[8,0]"},
        {"EncloseEnemy@7.position", "none"},
    };
    for (const auto& each : cases) EXPECT_EQ(ExParam(rows, each.key), each.value) << each.key;

    ASSERT_EQ(rows.gimmicks.size(), 1u);
    const auto& value = *rows.gimmicks[0].GimmickValue;
    EXPECT_EQ(rows.gimmicks[0].GimmickId, "ambush@7");
    EXPECT_EQ(value.Type, "SpawnEnemy");
    EXPECT_EQ(value.SpawnEnemy_GroupId, "ring");
    ASSERT_EQ(value.SpawnEnemy_Units.size(), 2u);
    // From the middle of the map: (1.25 - 3.5) * 2 = -4.5 and (10 - 2) * 2 = 16.
    EXPECT_EQ(Vector3(value.SpawnEnemy_Units[0].Position), Vector3(-4.5f, 0, 16));
    // The row has to carry the spawn without loss, since CreateCore must turn it back into an
    // equal one.
    EXPECT_EQ(value.SpawnEnemy_Units[0].SpawnParam.CreateCore(), group->Spawns[0]);
}

TEST_F(DynamicMasters, TellWhereAnEnemyFleesTo) {
    InstallationGimmick escape{"flight_end", "8"};
    escape.PositionEvent =
        InstallationGimmick_PositionEvent{{3.5f, 4}, "thief", data::EnumMapGimmickType::EscapeEnemy};
    // The last gimmick has neither an enemy nor an event and leaves no row, so three gimmicks give
    // two.
    Create({Ambush(data::EnumMapGimmickType::EscapeEnemy), escape, {"unknown", "9"}});
    EXPECT_EQ(ExParam(rows, "EscapeEnemy@7.position"), R"(["-4.5,0,16","-4.5,0,16"])");
    // (3.5 - 3.5) * 2 = 0 and (10 - 4) * 2 = 12.
    EXPECT_EQ(ExParam(rows, "EscapeEnemy@8.escapePosition"), "0,0,12");
    ASSERT_EQ(rows.gimmicks.size(), 2u);
    EXPECT_EQ(rows.gimmicks[1].TriggerParam, R"({"Label":"thief@8"})");

    // The gimmicks can only be gone through RemoveDynamicAll, which clears the parameters too. The
    // one entry left was therefore written anew, even for an empty list.
    Create({});
    EXPECT_TRUE(rows.gimmicks.empty());
    EXPECT_EQ(rows.exParams.size(), 1u);
}

class MapGeneration : public testing::Test {
protected:
    MapGeneration() {
        dungeon->MapResourceIds = {"Meadow"};
        dungeon->MapLength = 56;
        dungeon->SeedParam = {test::SeedText(1), "sample key"};
        // The builder returns at once with an inactive object, so the frames counted below are
        // those of the generation itself.
        MapGeneratorManager::GetInstance()->SetInterface(
            std::make_shared<test::SampleMaster>(), rows,
            [this](MapBuildParameter parameter, CancellationToken) -> Task<Ptr<SceneObject>> {
                built.push_back(parameter.DecorateParam);
                return Task<Ptr<SceneObject>>::FromResult(
                    SceneObject::CreateInactive(parameter.GenerateParam.MapName));
            });
    }
    ~MapGeneration() override {
        // The manager's builder captures this fixture, so the manager has to go before the members
        // do.
        MapGeneratorManager::Destroy();
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
    }

    Task<GeneratedInfo> Generate(MapGenerateMode mode, CancellationToken token = {}) {
        return MapSceneObjectGenerator::GenerateMapSceneObject(GenerateMapType::RandomGenerate,
                                                               std::move(mode), dungeon, std::move(token));
    }

    std::shared_ptr<data::MapGenerateParam> dungeon = std::make_shared<data::MapGenerateParam>();
    std::shared_ptr<DynamicRows> rows = std::make_shared<DynamicRows>();
    std::vector<DecorateParam> built;
};

TEST_F(MapGeneration, TakesAFrameForEachStepAndReplacesTheLastFloor) {
    auto first = Generate({.Type = EnumInGameType::Adventure});
    // The task ends in the twelfth or thirteenth frame. The other tests run 14, which is enough
    // for a whole generation.
    FrameLoop::RunFrames(11);
    EXPECT_FALSE(first.IsCompleted());
    FrameLoop::RunFrames(2);
    const auto floor = first.GetResult();
    EXPECT_EQ(floor.MapRoot->Name(), "Map");
    EXPECT_EQ(floor.BattleField->Name(), "BattleField");
    EXPECT_TRUE(floor.BattleField->IsActiveInHierarchy());
    EXPECT_TRUE(floor.IsGeneratedMap());
    EXPECT_EQ(built[0].Wall->AssetName, "boss_wall");
    EXPECT_EQ(built[0].Wall->Layer, 30);

    const auto second =
        Generate({.Type = EnumInGameType::DuelBattle, .Duel = MapGenerateMode::DuelAssets{"", ""}});
    FrameLoop::RunFrames(14);
    // The pointer turns false once its object is destroyed, which shows that the second floor
    // removed the first.
    EXPECT_FALSE(floor.BattleField);
    EXPECT_TRUE(second.GetResult().BattleField);
    EXPECT_FALSE(built[1].Wall) << "a duel without assets has none";
    EXPECT_FALSE(floor.DesignInfo.Terrain->FixedRoutes().empty()) << "who holds the old design keeps it";
}

TEST_F(MapGeneration, EndsWithItsToken) {
    CancellationTokenSource source;
    const auto task = Generate({}, source.Token());
    // Three frames end before the builder is called. The cancellation is noticed in the next frame
    // and comes out of GetResult as an exception.
    FrameLoop::RunFrames(3);
    source.Cancel();
    FrameLoop::RunFrames(1);
    EXPECT_THROW(task.GetResult(), OperationCanceledException);
    EXPECT_TRUE(built.empty());
}

TEST_F(MapGeneration, NeverGivesThePreviousFloorForAnUnknownRow) {
    const auto previous = Generate({});
    FrameLoop::RunFrames(14);
    const auto messageOf = [&] {
        const auto task = Generate({});
        FrameLoop::RunFrames(14);
        try {
            task.GetResult();
        } catch (const MapGenerateException& error) {
            return error.Message();
        }
        // Matches none of the expected texts, so a task that quietly returns a floor fails the
        // check.
        return std::string("none");
    };
    dungeon->ConfigId = "Unknown";
    EXPECT_THAT(messageOf(), testing::HasSubstr("\"Unknown\""));
    // Put back before the next case, so that the message has to come from the resource and not
    // from the config again.
    dungeon->ConfigId = "";
    dungeon->MapResourceIds = {"Nowhere"};
    EXPECT_THAT(messageOf(), testing::HasSubstr("\"Nowhere\""));
    dungeon->MapResourceIds = {};
    EXPECT_THAT(messageOf(), testing::HasSubstr("no map resources"));
    // Only the first floor got as far as the builder; the three failures stopped before it.
    EXPECT_EQ(built.size(), 1u);
}

TEST_F(MapGeneration, GivesARaidsHitPointsToItsBosses) {
    const auto add = [&](MGEnemyGroupFlag flags) {
        MGEnemyGroupParam group;
        group.Flags = flags;
        // Two spawns in each group show that only the first one of a boss group is changed.
        group.Spawns.resize(2);
        dungeon->EnemyGroups.push_back(std::make_shared<const MGEnemyGroupParam>(group));
    };
    add(MGEnemyGroupFlag::Boss);
    add({});
    add(MGEnemyGroupFlag::Boss);
    MapGenerateMode raid{.Type = EnumInGameType::Raid, .Raid = MapGenerateMode::RaidBoss{900, 300}};
    const auto param = MapSceneObjectGenerator::CreateGenerateParam(raid, *dungeon);
    std::vector<int> hitPoints;
    for (const auto& group : param->GeneralParam.EnemyGroups) {
        // A spawn without an override counts as 0, so the zeros below are the spawns left alone.
        for (const auto& spawn : group->Spawns) hitPoints.push_back(spawn.OverrideHp.value_or(0));
    }
    EXPECT_THAT(hitPoints, ElementsAre(300, 0, 0, 0, 300, 0));
    // Read from the dungeon, not from the returned parameters: the call also changes the dungeon
    // it is given.
    EXPECT_EQ(dungeon->EnemyGroups[0]->Spawns[0].OverrideMaxHp, 900);
    EXPECT_EQ(param->GeneralParam.AlgorithmType, EnumAlgorithmType::Default);
    // The dungeon names no config here, and the request falls back to this one.
    EXPECT_EQ(param->ConfigId, "Default");
}

}  // namespace
}  // namespace game::battle
