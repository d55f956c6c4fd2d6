/*
 * Checks the clouds over the sea map: which cells are covered, which have a model, and where ships
 * can sail. A cell has a state in the user's data, a view and a part in the navigation mesh, and
 * these don't change together, so the tests look at each by itself. The map has cells from -5 to 4
 * each way, 20 units wide, so cell 0 has its centre at 10. Data prepared with Open before Start is
 * there at login.
 */
#include "tests/world/manager/MapStage.h"
#include "world/common/GameUtility.h"
#include "world/manager/CloudPositionSearcher.h"
#include "world/manager/NewDifficultyCloudUpdateSequence.h"

namespace game::world {
namespace {

class CloudManagerTest : public MapStage {
protected:
    void Start(bool isFirst = false) { test::Await(clouds->InitializeFromLoginData(isFirst, false)); }
    bool IsCovered(int w, int h) const { return clouds->IsValidCloudViewByIndex(w, h); }
    // Counts the clouds that have their model now, not all that are covered.
    int ShownCount() const {
        int count = 0;
        for (const auto& cloud : clouds->GetCloudEnumerator()) count += cloud->IsShow();
        return count;
    }
    // A path can be found and still end early, so only a complete one counts. Index 1 respects the
    // clouds, while index 2 is used to see the sea without them.
    bool CanSail(const Vector3& from, const Vector3& to, int index = 1) const {
        const auto path = GameUtility::CalcNavMeshSamplePath_Index(index, from, to);
        return path && path->status == platform::NavMeshPathStatus::Complete;
    }

    Ref<CloudManager> clouds = Get<CloudManager>();
};

TEST_F(CloudManagerTest, CoveredCellsHaveAnObjectAndThoseNearTheCameraAModel) {
    Open({{0, 0}});
    Start();
    EXPECT_FALSE(IsCovered(0, 0));
    EXPECT_TRUE(IsCovered(-5, 4));
    EXPECT_FALSE(IsCovered(5, 5)) << "beyond the sea";
    Get<SeaPort>()->camera->MoveToTargetImmediate({});
    clouds->UpdateScene();
    EXPECT_EQ(ShownCount(), 6 * 9 - 1) << "columns -3 to 2 and rows -4 to 4, but for the open cell";
    Get<SeaPort>()->camera->MoveToTargetImmediate({85, 0, 85});
    clouds->UpdateScene();
    const auto shown = clouds->CloudMap().At(4).At(1);
    EXPECT_TRUE(shown->IsShow());
    EXPECT_EQ(shown->GetSceneObject()->ChildCount(), 1u);
    // This cell was near the camera's first place and is far from the second, so it has given up
    // its model.
    EXPECT_FALSE(clouds->CloudMap().At(-3).At(0)->IsShow());
    clouds->SetShowCloud(false);
    EXPECT_FALSE(shown->GetSceneObject()->IsActiveInHierarchy());
}

TEST_F(CloudManagerTest, ACellOpensForThePlayerAndCanBeCoveredAgain) {
    Start();
    clouds->UpdateScene();
    clouds->InvalidCloud(Vector3{5, 0, 5}, true);
    // The cell doesn't open at once, so frames are run until its view is gone.
    EXPECT_TRUE(test::RunFramesUntil([&] { return !IsCovered(0, 0); }));
    EXPECT_EQ(CloudManager::GetHiddenCloud(), (std::vector<data::UserCloud>{{0, 0}}));
    test::Await(clouds->ForceValidUpdateByIndex(0, 0));
    EXPECT_TRUE(IsCovered(0, 0) && Sheets().IsValidCloud(0, 0));
    // This cell is off the map. The call must still finish, and the one after it reports false.
    test::Await(clouds->ForceValidUpdateByIndex(99, 0));
    EXPECT_FALSE(clouds->ForceInValidUpdate(999, 0));
    // Changes the stored state alone. The view stays until something else takes it away, so the
    // two differ on purpose.
    clouds->SelectCloudOpen({5, 0, 5});
    EXPECT_TRUE(IsCovered(0, 0)) << "only for the data";
    EXPECT_FALSE(Sheets().IsValidCloud(0, 0));
}

TEST_F(CloudManagerTest, ACellThatWasOpenAtTheStartGetsItsCloudWhenItIsCovered) {
    Open({{1, 1}});
    Start();
    // The cell was open at login and had no cloud of its own yet, so covering it has to make one.
    test::Await(clouds->ForceValidUpdateByIndex(1, 1));
    EXPECT_TRUE(IsCovered(1, 1));
    EXPECT_EQ(clouds->CloudMap().At(1).At(1)->W(), 1);
}

// The player's first start, and the way on.
TEST_F(CloudManagerTest, CloudsOpenFromTheShipToTheFirstDungeonAndThenToTheNext) {
    // -70 / 20 rounds down to -4, so the ship lies in cell (-4, -4). The dungeon at 70 lies in
    // cell (3, 3), and the way between them runs along the diagonal.
    Get<SeaPort>()->ship = {-70, 0, -70};
    Start();
    BuildNavMesh();
    EXPECT_TRUE(CanSail({-70, 0, -70}, {70, 0, 70}, 2)) << "as if there were no clouds";
    EXPECT_FALSE(CanSail({-70, 0, -70}, {70, 0, 70}));
    test::Await(clouds->HideCloudFirstPosition());
    FrameLoop::RunFrame(0.1f);
    for (const auto cell : {-4, -2, 0, 2, 3}) EXPECT_FALSE(IsCovered(cell, cell)) << cell;
    EXPECT_TRUE(IsCovered(-4, 3));
    // Opening the clouds doesn't change the mesh. It has to be updated, and a frame must pass
    // before paths see it.
    test::Await(clouds->UpdateNavMeshDataWhenInValidCloud());
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(CanSail({-70, 0, -70}, {70, 0, 70}));
    EXPECT_FALSE(CanSail({70, 0, 70}, {-70, 0, 70}));

    const auto found =
        test::Await(Get<CloudGetter>()->FindMainDungeonHideCloudsForMainDungeon("MD_1", "MD_2", {}));
    EXPECT_FALSE(found.empty());
    clouds->RegisterOpenClouds(found);
    // The mesh takes the list of clouds that are about to open, so ships can sail before the views
    // have vanished.
    test::Await(clouds->UpdateOpenCloudNavMesh(found, {}));
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(CanSail({70, 0, 70}, {-70, 0, 70})) << "before the clouds have gone";
    // z = 400 is far beyond the sea, which ends at 100, so there is no way and nothing to collect.
    EXPECT_TRUE(test::Await(clouds->CollectCloudOnPath({-70, 0, -70}, {70, 0, 400})).empty());
    FrameLoop::RunFrame(0.1f);
    // Nothing of this name may stay behind under the manager once the searches are over.
    EXPECT_FALSE(clouds->GetSceneObject()->Find("DungeonDiscoveryShip"));
}

TEST_F(CloudManagerTest, AClosedPartOfTheSeaFollowsItsSeasons) {
    const auto clock = Get<test::StandingClock>();
    data::Master<data::RestrictCloudMasterData>().SetAll({{.Id = "1",
                                                           .RestrictCloudAreaId = "storm",
                                                           .RestrictCloudStartAt = clock->now.AddDays(1),
                                                           .RestrictCloudEndAt = clock->now.AddDays(2)}});
    data::Master<data::ConstMasterData>().SetAll(
        {{.Key = "NEW_EVENT_AREA_TRIGGER_MAINDUNGEON_ID", .Value = "MD_1"}});
    // The box lies around the centre of cell (0, 0), {10, 5, 10}, and closes it although the
    // user's data has it open.
    Restrict({{10, 5, 10}, {9, 20, 9}}, "storm");
    Open({{0, 0}});
    Start();
    const auto cloud = clouds->CloudMap().At(0).At(0);
    EXPECT_EQ(cloud->CloudType(), EnumCloudType::Restrict);
    // This is exactly the start of the season. Time alone isn't enough: MD_1 must be cleared too,
    // and with both the cell turns normal.
    clock->now = clock->now.AddDays(1);
    test::Await(clouds->UpdateRestrictClouds(false, {}));
    EXPECT_EQ(cloud->CloudType(), EnumCloudType::Restrict) << "the player hasn't come that far";

    data::UserDungeon cleared("A", "1");
    cleared.MainDungeonId = "MD_1";
    cleared.MainDungeonNo = cleared.ClearCount = cleared.DifficultyLevel = 1;
    Get<data::UserDungeons>()->Add(cleared);
    test::Await(clouds->UpdateRestrictClouds(false, {}));
    EXPECT_EQ(cloud->CloudType(), EnumCloudType::Normal);
    // Three days from the beginning the season, which ended after two, is over. The cloud is
    // closed and valid again.
    clock->now = clock->now.AddDays(2);
    test::Await(clouds->UpdateRestrictClouds(false, {}));
    EXPECT_EQ(cloud->CloudType(), EnumCloudType::Restrict);
    EXPECT_TRUE(cloud->IsValid());
}

TEST_F(CloudManagerTest, SearchesFindCellsAtTheEdgeOfTheOpenSea) {
    Start();
    EXPECT_TRUE(clouds->GetCloudCentersInRect({10, 0, 10}, 60, 60).empty()) << "no water anywhere";
    Open({{0, 0}});
    using Places = std::vector<Vector3>;
    // The rectangle reaches from -20 to 40 and holds nine cells. Only the four that share a side
    // with the open one are at the edge; the corners don't count.
    EXPECT_EQ(clouds->GetCloudCentersInRect({10, 0, 10}, 60, 60),
              (Places{{-10, 0, 10}, {10, 0, -10}, {10, 0, 30}, {30, 0, 10}}));
    EXPECT_EQ(clouds->GetCloudCentersInRect({10, 0, 10}, 0, 0, false), Places{});
    // The first distance is greater than the second, so no place can meet both.
    EXPECT_FALSE(clouds->LotteryCloudPosition({10, 0, 10}, 50, 40, true));
    const auto lot = clouds->LotteryCloudPosition({10, 0, 10}, 5, 30, true);
    ASSERT_TRUE(lot);
    // The lot must fall on a covered cell, and so not on the open one it was drawn from.
    EXPECT_NE(Get<CloudCalculator>()->CalcCloudGrid(*lot).Center, (Vector3{10, 5, 10}));

    Bind<CloudPositionSearcher>();
    const auto searcher = Get<CloudPositionSearcher>();
    const auto near = searcher->SearchCloudNearUserDungeonWithIndex({12, 0, 10});
    ASSERT_EQ(near.size(), 1u);
    EXPECT_EQ(near[0].second, (Vector2Int{0, -1})) << "further cells lie outside the rectangle";
}

TEST_F(CloudManagerTest, QuestsOfTheNewDifficultyLieUnderCloudsAgain) {
    using namespace data;
    Bind<NewDifficultyCloudUpdateSequence>();
    Master<MainDungeonMasterData>().SetAll(
        {{.Id = "a", .DifficultyLevel = 1}, {.Id = "b", .DifficultyLevel = 2}});
    // The first two quests share cell (0, 0), and the third, at x = 45, lies in cell (2, 0).
    Master<FixedLocationQuestMasterData>().SetAll(
        {{.Id = "1", .Position = {5, 0, 5}, .CreateDifficultyLevel = 1},
         {.Id = "2", .Position = {5, 0, 5}, .CreateDifficultyLevel = 1},
         {.Id = "3", .Position = {45, 0, 5}, .CreateDifficultyLevel = 2}});
    Open({{0, 0}, {2, 0}});
    Start();
    const auto sequence = Get<NewDifficultyCloudUpdateSequence>();
    const CloudList two{clouds->CloudMap().At(1).At(0), clouds->CloudMap().At(1).At(1)};
    // No quest lies in these two cells, so nothing is taken from the list, whether the difficulty
    // changes or not.
    EXPECT_EQ(sequence->ExcludeNewDifficultyClouds("a", "a", two), two);
    EXPECT_EQ(sequence->ExcludeNewDifficultyClouds("a", "b", two), two);
    // The order of the arguments counts. Levels 2 and 1 change nothing, while 1 and 2 cover the
    // cell with the quests of level 1. The quest of level 2 leaves its own cell open.
    test::Await(sequence->SetNewDifficultyClouds("b", "a"));
    EXPECT_FALSE(IsCovered(0, 0));
    test::Await(sequence->SetNewDifficultyClouds("a", "b"));
    EXPECT_TRUE(IsCovered(0, 0));
    EXPECT_FALSE(IsCovered(2, 0));
}

}  // namespace
}  // namespace game::world
