/*
 * Checks when a map area counts as present, open or loaded. The stage provides a registered area
 * "A" with its dungeon, and a clock that the tests set. The list only reports which areas should
 * come or go; the caller then removes or creates them, so a change of season takes two steps.
 */
#include "data/rows/WorldMapRows.h"
#include "tests/world/manager/MapStage.h"

namespace game::world {
namespace {

class AreaListTest : public MapStage {
protected:
    void Init() { test::Await(areas->InitWorldMapAreas({})); }

    Ref<WorldMapAreaList> areas = Get<WorldMapAreaList>();
};

TEST_F(AreaListTest, AnAreaIsThereInItsSeason) {
    Init();
    EXPECT_EQ(areas->GetWorldMapArea("A"), area);
    EXPECT_EQ(areas->GetAreaBounds("A").Size(), (Vector3{200, 10, 200}));
    EXPECT_EQ(areas->GetDungeon("A", "MD_1"), first);
    EXPECT_EQ(areas->UpdateCurrentWorldMapArea(Vector3{50, 0, 50}), area);
    EXPECT_EQ(areas->UpdateCurrentWorldMapArea(Vector3{500, 0, 50}), area) << "nothing else is there";
    EXPECT_TRUE(areas->GetDiffArea().AdditionalAreaIds.empty() && areas->GetDiffArea().RemoveAreaIds.empty());

    const auto clock = Get<test::StandingClock>();
    clock->now = clock->now.AddDays(2);
    // Out of season the dungeon is no longer found, although the area's object stays until
    // RemoveArea is called.
    EXPECT_FALSE(areas->GetDungeon("A", "MD_1"));
    EXPECT_EQ(areas->GetDiffArea().RemoveAreaIds, std::vector<std::string>{"A"});
    areas->RemoveArea("A");
    EXPECT_FALSE(area->IsActive());
    clock->now = clock->now.AddDays(-2);
    EXPECT_EQ(areas->GetDiffArea().AdditionalAreaIds, std::vector<std::string>{"A"});
    // Back in season, the same area becomes active again.
    test::Await(areas->CreateAndRegisterWorldMap("A", {}));
    EXPECT_TRUE(area->IsActive());
}

TEST_F(AreaListTest, ASecretAreaOpensWithADungeon) {
    data::Master<data::SecretAreaConditionMasterData>().SetAll(
        {{.Type = data::EnumSecretAreaConditionType::ClearQuest, .Id = "1", .AreaId = "A", .Value = "MD_1"}});
    // The condition names dungeon MD_1, so a single clear of it is what opens the area.
    EXPECT_FALSE(areas->IsOpenWorldMapArea("A"));
    data::UserDungeon cleared("A", "1");
    cleared.MainDungeonId = "MD_1";
    cleared.MainDungeonNo = cleared.ClearCount = cleared.DifficultyLevel = 1;
    Get<data::UserDungeons>()->Add(cleared);
    EXPECT_TRUE(areas->IsOpenWorldMapArea("A"));
}

TEST_F(AreaListTest, TwoWhoNeedAnAreaGetTheSame) {
    Destroy(area->GetSceneObject());
    // The stage's own area has to be gone before loading is tried, and its destruction needs a
    // frame.
    FrameLoop::RunFrame(0.1f);
    data::Master<data::WorldMapAreaMasterData>().SetAll(
        {{.WorldMapAreaId = "A", .ModelName = "CloudCollider"},
         {.WorldMapAreaId = "B", .ModelName = "none"}});
    // Both requests run side by side and must share one load, or the area would stand there twice.
    const auto both = test::Await(areas->PreLoadWorldMapArea({"A", "A"}, {}));
    EXPECT_TRUE(both[0] && both[0] == both[1]);
    EXPECT_FALSE(test::Await(areas->LoadWorldMapArea("unknown", {})));
    EXPECT_FALSE(test::Await(areas->LoadDungeonCloudLocator("A", "MD_1", {})));
}

}  // namespace
}  // namespace game::world
