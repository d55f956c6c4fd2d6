/*
 * Checks how a place for a quest is found: drawn around a centre, judged by the clouds and by the
 * quest grid, mirrored into limits and set on the ground. The tests control both judges: SeaClouds
 * can be given a fixed lot or a list of cell centres, and SmallGrid refuses one box. A refused
 * place is replaced by the grid's fixed answer, which makes that path easy to recognize.
 */
#include "platform/physics/Collider.h"
#include "tests/world/map/SeaStage.h"
#include "world/manager/IWorldMapQuestGrid.h"
#include "world/map/WorldMapPositionSearcher.h"

namespace game::world {
namespace {

// One box is taken; whoever asks for a place near it gets one beside.
struct SmallGrid final : Object, Implements<IWorldMapQuestGrid> {
    // Starts far away from the searches, so it refuses nothing until a test moves it.
    Bounds taken{{1000, 0, 0}, Vector3::One};
    std::vector<Cell> Cells() const override { return {}; }
    bool CanSet(const Bounds& box, const QuestGridValue&, Except) const override {
        return !box.Intersects(taken);
    }
    bool CanSet(const IWorldMapDungeonPresenter&) const override { return true; }
    Vector3 GetNearPosition(const IWorldMapDungeonPresenter&) const override { return {}; }
    std::vector<Ptr<DungeonController>> GetOverlappedDungeonControllers(const Bounds&) const override {
        return {};
    }
    std::vector<Ptr<DungeonController>> GetOverlappedDungeonControllers(
        const IWorldMapDungeonPresenter&) const override {
        return {};
    }
    std::vector<Ptr<DungeonController>> GetAllDungeonController() const override { return {}; }
    // A fixed place, unlike the lots used below, so a result of (50, 0, 50) can only come from
    // here.
    Vector3 GetNearPosition(const Bounds&, const QuestGridValue&) const override { return {50, 0, 50}; }
    Vector3 GetNearPositionWithoutDungeonController(const Bounds&, const QuestGridValue&) const override {
        return {};
    }
    std::vector<QuestGridValue> GetOverlapped(const Bounds&) const override { return {nullptr}; }
    std::vector<QuestGridValue> GetOverlapped(const DungeonController&) const override { return {}; }
};

class PositionSearcherTest : public SeaStage {
protected:
    PositionSearcherTest() { _container->BindWithInterfaces<SmallGrid, WorldMapPositionSearcher>().Cached(); }
    SearchPositionResult Search(const Vector3& center, bool containCloud) {
        return searcher()->SearchMovablePosition(center, 0, 30, containCloud, nullptr, false, {}, {});
    }
    // Resolved on demand: a member would be initialized before the constructor's body has bound
    // the class.
    Ref<WorldMapPositionSearcher> searcher() { return Get<WorldMapPositionSearcher>(); }
};

TEST_F(PositionSearcherTest, AQuestLiesInTheOpenOrInACloudAsItShould) {
    const auto clouds = Get<SeaClouds>();
    // z = 43 lies in cell 2, which reaches from 40 to 60 and is still covered.
    clouds->lot = {10, 0, 43};
    EXPECT_TRUE(Search({}, true).IsValid);
    EXPECT_FALSE(Search({}, false).IsValid) << "it is covered";
    Open({{0, 2}});
    EXPECT_FALSE(Search({}, false).IsValid) << "3 units behind a cloud";
    // Cell (0, 1) in front is covered up to z = 40. A lot at 43 was too close behind it, while 46
    // leaves 6 units and is accepted.
    clouds->lot = {10, 0, 46};
    EXPECT_TRUE(Search({}, false).IsValid);
    Get<SmallGrid>()->taken.center = {10, 0, 46};
    EXPECT_EQ(Search({}, false).Position, (Vector3{50, 0, 50}));
    // Without a fixed lot the places vary, hence the many rounds. The centre's height of 4 is
    // dropped, so distances are measured from height 0.
    clouds->lot.reset();
    for (int i = 0; i < 100; ++i) {
        const Vector3 place = Search({100, 4, -100}, true).Position;
        EXPECT_LE(Vector3::Distance(place, {100, 0, -100}), 30.001f);
    }
}

TEST_F(PositionSearcherTest, APlaceIsMirroredIntoItsLimitsOnce) {
    // -30 is mirrored at 0 to 30, and 130 at 100 to 70. 250 becomes 200 - 250 = -50 and stays
    // outside, as there is no second mirroring. The height isn't limited.
    const std::pair<float, float> cases[] = {{50, 50}, {-30, 30}, {130, 70}, {250, -50}};
    for (const auto& [x, limited] : cases)
        EXPECT_EQ(WorldMapPositionSearcher::LimitPosition({x, 3, x}, {}, {100, 0, 100}),
                  (Vector3{limited, 3, limited}));
}

TEST_F(PositionSearcherTest, ThingsStandOnTheGroundBelowThem) {
    EXPECT_EQ(WorldMapPositionSearcher::SetFloorPosition({3, 99, 4}), (Vector3{3, 0, 4}));
    const auto hill = SceneObject::Create("Hill");
    hill->SetLayer(Layers::Navigation);
    hill->AddComponent<BoxCollider>()->SetSize({10, 4, 10});
    // The box is 4 high around 0, so its top is at 2; the place is set 0.01 above it.
    EXPECT_NEAR(WorldMapPositionSearcher::SetFloorPosition({3, 99, 4}).y, 2.01f, 1e-3f);
}

TEST_F(PositionSearcherTest, CellsNearAPlaceOfferWhatIsAllowedOfThem) {
    const auto clouds = Get<SeaClouds>();
    clouds->centers = {{10, 0, 10}, {30, 0, 10}};
    const auto model = SceneObject::Create("Model");
    const auto subsets = searcher()->SearchSurroundCloudGrid(
        {-5, 0, 5}, 2, 3, model,
        [](const Bounds& cell) {
            // Offers two boxes for each cell. The first has no width and can't hold a place; the
            // second has a size only where x is beyond 20. The cell at 10 thus has nothing to
            // offer and drops out.
            return std::vector<Bounds>{{{20, 0, 5}, {0, 1, 1}},
                                       {cell.center, Vector3::One * (cell.center.x > 20 ? 1 : 0)}};
        },
        true);
    // The counts 2 and 3 give 2 * 20 + 10 = 50 and 3 * 20 + 10 = 70.
    EXPECT_EQ(clouds->asked, "50x70");
    ASSERT_EQ(subsets.size(), 1u);
    // The root at x = -5 is in cell -1 and the centre at 30 in cell 1, so they are 2 apart; in z
    // both are in cell 0.
    EXPECT_EQ(subsets[0].RelativeIndex, (Vector2Int{2, 0}));
    // 35 across and 5 in z, and another 5 that matches the height of cloud centres, make 1275 in
    // all.
    EXPECT_EQ(subsets[0].SqrDistanceFromSearchRoot, 35.0f * 35 + 25 + 25);
    const auto drawn = subsets[0].LotteryPosition(false, nullptr);
    EXPECT_TRUE(drawn.IsValid && Bounds({30, 0, 10}, Vector3::One).Contains(drawn.Position));
    // The test gave the model no collider, so the search has added this one; an empty model leaves
    // it without size.
    EXPECT_EQ(model->GetComponent<BoxCollider>()->Size(), Vector3::Zero);
}

}  // namespace
}  // namespace game::world
