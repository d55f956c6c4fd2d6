/*
 * Pins down how places on the sea become cells of 20 units, which cells count as covered, open or
 * closed for a season, and how one cell handles its model and collider. The calculator is tested
 * alone, while the other tests run on SeaStage, whose Open and Restrict change the sea that the
 * checker is then asked about. Seasons take a fixed order: write the rows, let the checker read
 * them by Init or a refresh, then move the clock and ask.
 */
#include "platform/template/Template.h"
#include "tests/world/map/SeaStage.h"
#include "world/movement/DynamicNavMeshMarker.h"

namespace game::world {
namespace {

TEST(CloudCalculator, AnswersAgreeOnTheCellOfAPlace) {
    const auto grid = New<CloudCalculator>();
    EXPECT_EQ(grid->GridWidth, 50);
    // Below zero the quotient is cut toward zero and one is taken off, so cell 0 isn't twice as
    // wide: -0.5 gives 0 - 1 = -1. An exact border therefore goes to the outer cell: -20 gives -1
    // - 1 = -2. Nothing is clamped: 500 gives 25, one past the last of the 50 cells, which run
    // from -25 to 24.
    const std::pair<float, int> cases[] = {{0, 0},    {19.99f, 0}, {20, 1},   {-0.5f, -1},  {-19.99f, -1},
                                           {-20, -2}, {-25, -2},   {-40, -3}, {499.9f, 24}, {500, 25}};
    for (const auto& [xz, index] : cases) EXPECT_EQ(grid->ToWideHeightValue(xz), index) << xz;
    // x = -20 lies in cell -2, whose middle is -2 * 20 + 10 = -30. The height given is dropped for
    // 5.
    EXPECT_EQ(grid->CalcCloudGrid({-20, 3, 0}).Center, (Vector3{-30, 5, 10}));
    EXPECT_EQ(grid->ToCloudPos(-25, 24), (Vector3{-490, 5, 490}));
    // The argument type decides the meaning: ints are cell indices, floats are a place that keeps
    // its x and z.
    EXPECT_EQ(grid->ToCloudPos(3.7f, -8.2f), (Vector3{3.7f, 5, -8.2f}));
    // 1010 / 20 is 50.5, and the half cell doesn't count.
    EXPECT_EQ(New<CloudCalculator>(1010.0f)->GridWidth, 50);

    // The area isn't symmetric in z: 89 units ahead are still inside, 61 units back are not.
    const Bounds shown = grid->CalcShowAreaBounds({100, 0, 100});
    EXPECT_TRUE(shown.Contains({60, 5, 50}) && shown.Contains({149, 9, 189}));
    EXPECT_FALSE(shown.Contains({151, 5, 100}) || shown.Contains({100, 5, 39}));
    // The place is drawn by lot, so one draw proves little. In z it may fall 2.5 back but 5 ahead.
    for (int i = 0; i < 200; ++i) {
        const Vector3 place = grid->CalcScatteringPos({30, 50});
        EXPECT_TRUE(std::abs(place.x - 30) <= 5 && place.y == 0 && place.z >= 47.5f && place.z <= 55);
    }
}

class CloudCheckerTest : public SeaStage {
protected:
    Ref<CloudChecker> checker = Get<CloudChecker>();

    void AddSeason(const char* id, DateTime start, DateTime end) {
        _seasons.push_back(
            {.Id = id, .RestrictCloudAreaId = id, .RestrictCloudStartAt = start, .RestrictCloudEndAt = end});
        // Hands over the whole list again, so rows from earlier calls stay in force beside the new
        // one.
        data::Master<data::RestrictCloudMasterData>().SetAll(_seasons);
    }

private:
    std::vector<data::RestrictCloud> _seasons;
};

TEST_F(CloudCheckerTest, ACellIsCoveredUntilThePlayerOpensIt) {
    using Side = EnumOpenSpaceAroundCloud;
    EXPECT_TRUE(checker->IsValidCloud(0, 0));
    EXPECT_EQ(checker->GetSpaceAroundCloud(0, 0), Side::None);
    // Both sides are opened at once to show the order of precedence: left is reported before
    // right.
    Open({{-1, 0}, {1, 0}});
    EXPECT_EQ(checker->GetSpaceAroundCloud(0, 0), Side::Left);
    Open({{0, -1}});
    EXPECT_EQ(checker->GetSpaceAroundCloud(0, 0), Side::Front) << "the front counts first";
    // z = -5 falls in cell -1, which is open by now; the height of 100 plays no part.
    EXPECT_FALSE(checker->IsValidCloud(Vector3{5, 100, -5}));
    // Floats ask for a place, here in cell (0, 0). The ints 5 and 5 would ask about cell (5, 5).
    EXPECT_TRUE(checker->IsValidCloud(5.0f, 5.0f));
}

TEST_F(CloudCheckerTest, AClosedPartOfTheSeaStaysCoveredCellByCell) {
    // The storm spans 10.5 to 13.5 in x and z and so misses the middle at 10, which leaves cell
    // (0, 0) open. The veil sits on the middle of cell (1, 0) and keeps it covered.
    Restrict(Bounds::FromSize({12, 5, 12}, {3, 20, 3}), "storm");  // not the cell's centre
    Restrict(Bounds::FromSize({30, 5, 10}, {2, 20, 2}), "veil");
    Open({{0, 0}, {1, 0}});
    std::string areaId;
    EXPECT_TRUE(checker->CheckInsideBounds({12, 5, 12}, areaId));
    EXPECT_EQ(areaId, "storm");
    EXPECT_FALSE(checker->IsValidCloud(0, 0));
    EXPECT_TRUE(checker->IsValidCloud(1, 0));
    EXPECT_FALSE(checker->IsValidNormalCloud(1, 0));
    // (21, 1) is outside the veil itself, but the answer holds for the whole cell.
    EXPECT_TRUE(checker->IsValidRestrictCloud(Vector3{21, 0, 1}));
    // The veil reaches only from -5 to 15 in height. A miss also empties areaId, so "storm" from
    // the earlier question doesn't linger.
    EXPECT_FALSE(checker->CheckInsideBounds({30, 50, 10}, areaId));
    EXPECT_EQ(areaId, "");
    for (const auto& bounds : Get<RestrictCloudBoundsGetter>()->GetList())
        EXPECT_FALSE(bounds->Collider()->IsEnabled()) << "only for the moment of the question";
}

TEST_F(CloudCheckerTest, SeasonsCountFromTheLastRefresh) {
    // A reference to the clock's own field: assigning to it moves the time that the checker sees.
    auto& now = Get<test::StandingClock>()->now;
    AddSeason("gone", now.AddDays(-9), now.AddSeconds(-1));
    checker->Init();
    EXPECT_FALSE(checker->HasHideRestrictCloud() || checker->HasShowRestrictCloud());
    AddSeason("coming", now.AddDays(1), now.AddDays(2));
    checker->RefreshRestrictCloudTime();
    now = now.AddDays(1);
    EXPECT_TRUE(checker->HasHideRestrictCloud()) << "it begins now";
    now = now.AddDays(1);
    EXPECT_FALSE(checker->HasShowRestrictCloud()) << "its last moment";
    now = now.AddSeconds(1);
    EXPECT_TRUE(checker->HasShowRestrictCloud());

    EXPECT_FALSE(checker->IsNeedUpdateRestrictCloud()) << "the player hasn't come that far";
    // A season alone isn't enough for an update: the dungeon named by this constant must also have
    // been cleared.
    data::Master<data::ConstMasterData>().SetAll(
        {{.Key = "NEW_EVENT_AREA_TRIGGER_MAINDUNGEON_ID", .Value = "MD"}});
    data::Master<data::MainDungeonMasterData>().SetAll(
        {{.Id = "MD", .AreaId = "A", .MainDungeonNo = 1, .DifficultyLevel = 1}});
    data::UserDungeon cleared("A", "1");
    cleared.MainDungeonId = "MD";
    cleared.MainDungeonNo = cleared.ClearCount = cleared.DifficultyLevel = 1;
    Get<data::UserDungeons>()->Add(cleared);
    checker->Init();
    // The clock stood one second past the end of "coming"; a day earlier is one second after its
    // start, so the season is running at the refresh.
    now = now.AddDays(-1);
    checker->RefreshRestrictCloudTime();
    EXPECT_TRUE(checker->IsNeedUpdateRestrictCloud());
}

// ---- One cell

class CloudControllerTest : public SeaStage {
protected:
    // Plays the lender of models: lent goes up when the cell asks for one and down when it gives
    // one back, so it shows how many are out.
    CloudControllerTest() {
        cloud->CreateModelEvent = [this](const auto&) { return ++lent, SceneObject::Create("Model"); };
        cloud->RemoveModelEvent = [this](const auto&) { --lent; };
    }
    Ptr<CloudController> cloud = Instantiate<CloudController>("Prefabs/World/CloudCollider");
    int lent = 0;
};

TEST_F(CloudControllerTest, OnlyACoveredCellHasAModel) {
    cloud->Show();
    // A second Show must keep the model it has, or lent would be 2 and one model would never come
    // back.
    cloud->Show();
    EXPECT_EQ(lent, 1);
    test::Await(cloud->Hide(true));
    EXPECT_FALSE(cloud->IsShow());
    cloud->Invalid();
    cloud->Show();
    // Zero proves two things: Hide gave the model back, and Show on an open cell asked for none.
    EXPECT_EQ(lent, 0);
}

TEST_F(CloudControllerTest, AnOpenCellBlocksNothing) {
    const auto layer = [&] { return cloud->Collider()->GetSceneObject()->Layer(); };
    cloud->Invalid();
    // Has no effect while the cell is open; otherwise an invisible cloud would stop rays and
    // ships.
    cloud->SetEnabledCollider(true);
    EXPECT_FALSE(cloud->Collider()->IsEnabled());
    EXPECT_EQ(layer(), Layers::IgnoreRaycast);
    EXPECT_TRUE(cloud->GetComponent<DynamicNavMeshMarker>()->IsInvalid());
    cloud->Valid();
    EXPECT_TRUE(cloud->Collider()->IsEnabled());
    EXPECT_EQ(layer(), Layers::Navigation);
    // The marker exists only while the cell is open, so Valid has to take it away again.
    EXPECT_FALSE(cloud->GetComponent<DynamicNavMeshMarker>());
    cloud->SetEnabledCollider(false);
    EXPECT_FALSE(cloud->Collider()->IsEnabled());
    EXPECT_EQ(layer(), Layers::IgnoreRaycast);
}

}  // namespace
}  // namespace game::world
