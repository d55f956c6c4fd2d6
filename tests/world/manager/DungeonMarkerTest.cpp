/*
 * Checks the markers that stand for dungeons on the map, from their visuals to the grid that keeps
 * them apart. Markers are set up by hand in the first tests and by the creator in later ones,
 * which hands out one marker per dungeon and notifies an initializer. Quests can also have a
 * discoverer, an object of its own that follows or wanders near the quest. Visibility depends on
 * the dungeon's type, its status, the clouds and the camera, so a test fixes all but the one it
 * looks at.
 */
#include "platform/animation/Animator.h"
#include "platform/camera/Renderer.h"
#include "platform/navigation/NavMeshObstacle.h"
#include "tests/world/manager/MapStage.h"
#include "world/map/DungeonControllerCreator.h"
#include "world/map/OrnamentAnimator.h"
#include "world/map/QuestDiscovererController.h"

namespace game::world {
namespace {

using data::EnumDungeonStatus;
using data::EnumDungeonType;

class DungeonMarkerTest : public MapStage {
protected:
    // All of these share the id "quest" and the place {10, 0, 10}. A test that needs a second
    // dungeon has to change the id.
    static UserDungeonRef Dungeon(EnumDungeonType type,
                                  EnumDungeonStatus status = EnumDungeonStatus::Playable) {
        const auto dungeon = std::make_shared<data::UserDungeon>("A", "quest");
        dungeon->SetType(type);
        dungeon->SetStatus(status);
        dungeon->SetVPosition({10, 0, 10});
        return dungeon;
    }
    // Adds a marker and sets up its visuals in one go. This overload would hide the SetUp that the
    // test framework calls, which is why that one is named again below.
    Ptr<DungeonController> SetUp(const UserDungeonRef& dungeon, bool isUnderCloud = false) {
        const auto marker = AddMarker("quest", {10, 0, 10});
        marker->SetupVisual(dungeon, {}, isUnderCloud, Get<SeaPort>());
        return marker;
    }
    using MapStage::SetUp;
};

TEST_F(DungeonMarkerTest, AMarkerIsSeenWhenThePlayerMayGoThere) {
    // A main dungeon is seen even under a cloud and without a status. A boss quest needs both a
    // playable status and a clear sky, and a free quest isn't seen even with these.
    const struct {
        EnumDungeonType type;
        EnumDungeonStatus status;
        bool isUnderCloud, isActive;
    } cases[] = {{EnumDungeonType::Main, EnumDungeonStatus::None, true, true},
                 {EnumDungeonType::BossQuest, EnumDungeonStatus::Playable, false, true},
                 {EnumDungeonType::BossQuest, EnumDungeonStatus::Playable, true, false},
                 {EnumDungeonType::BossQuest, EnumDungeonStatus::PopupReady, false, false},
                 {EnumDungeonType::FreeQuest, EnumDungeonStatus::Playable, false, false}};
    for (const auto& [type, status, isUnderCloud, isActive] : cases)
        EXPECT_EQ(SetUp(Dungeon(type, status), isUnderCloud)->IsActive(), isActive)
            << int(type) << int(status);
}

TEST_F(DungeonMarkerTest, AMarkerCanBeTouchedAndIsInTheWay) {
    const auto quest = SetUp(Dungeon(EnumDungeonType::RaidQuest));
    EXPECT_EQ(quest->ModelBoxCollider()->Size(), DungeonController::DefaultSize);
    EXPECT_EQ(quest->GetSceneObject()->Tag(), "EventObject");
    EXPECT_EQ(quest->GetComponent<NavMeshObstacle>()->Size(), Vector3::One);
    EXPECT_EQ(quest->GetTransform()->LocalScale(), Vector3::One * 1.5f);
    const auto free = SetUp(Dungeon(EnumDungeonType::FreeQuest));
    // A free quest has nothing to touch and blocks no ship.
    EXPECT_FALSE(free->ModelBoxCollider() || free->GetComponent<NavMeshObstacle>());

    const auto solid = AddMarker("solid", {});
    const auto rock = SceneObject::Create("Rock", solid->GetSceneObject());
    rock->SetLayer(Layers::Placement);
    // The rock stands off the marker's centre. The obstacle goes on the rock itself, so its centre
    // stays zero, and its size is the sphere's diameter, 2 * 2 = 4.
    rock->GetTransform()->SetLocalPosition({5, 0, 0});
    rock->AddComponent<SphereCollider>()->SetRadius(2);
    solid->SetupVisual(Dungeon(EnumDungeonType::BossQuest), {}, false, nullptr);
    EXPECT_EQ(rock->GetComponent<NavMeshObstacle>()->Center(), Vector3::Zero);
    EXPECT_NEAR(rock->GetComponent<NavMeshObstacle>()->Size().x, 4, 0.1f);

    int clicks = 0;
    quest->SetOnClick([&] { ++clicks; });
    const auto event = New<PointerEvent>();
    IPointerClickHandler& handler = *quest;
    // The press position is left at its default, so these are the distances moved since the press.
    // 9 still counts as a click, 10 doesn't.
    for (const float way : {9.0f, 10.0f}) {
        event->position = {way, 0};
        handler.OnPointerClick(*event);
    }
    EXPECT_EQ(clicks, 1) << "the other one is a drag";
}

TEST_F(DungeonMarkerTest, ItsModelsAreThereOnlyNearTheCamera) {
    const auto marker = AddMarker("quest", {10, 0, 10});
    // Possible places for the model. For this dungeon it has to be put under locator02 and nowhere
    // else.
    for (const auto* name : {"locator00", "locator01", "locator02", "locator03"})
        SceneObject::Create(name, marker->GetSceneObject());
    const auto dungeon = Dungeon(EnumDungeonType::LotEnemyQuest);
    dungeon->SetModelType(data::EnumModelNameType::ModelName);
    dungeon->ModelName = "Things/Meadow/crate";
    marker->SetupVisual(dungeon, {}, false, Get<SeaPort>());
    const auto modelCount = [&] {
        // Inactive children are counted too, so 0 means that the model is gone and not merely
        // hidden.
        return marker->GetSceneObject()->GetComponentsInChildren<Renderer>(true).size();
    };
    EXPECT_EQ(modelCount(), 0u);
    marker->UpdateAnimatorsState({});
    // The camera is about 14 away, near enough to start loading, which takes some frames.
    EXPECT_TRUE(test::RunFramesUntil([&] { return modelCount() > 0; }));
    EXPECT_TRUE(marker->GetSceneObject()->Find("locator02")->ChildCount() == 1);
    EXPECT_TRUE(marker->GetSceneObject()->Find("locator00")->ChildCount() == 0);
    marker->UpdateAnimatorsState({500, 0, 0});
    // A model out of range is destroyed, and that needs a frame to take effect.
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(modelCount(), 0u);
}

TEST_F(DungeonMarkerTest, AMarkerVanishesInItsOwnTime) {
    const auto marker = SetUp(Dungeon(EnumDungeonType::BossQuest));
    // With true the marker is only put out of sight. Without it, below, the marker also notes that
    // it has disappeared.
    test::Await(marker->PlayDisappear(true));
    EXPECT_FALSE(marker->IsActive() || marker->IsDisappear());
    test::Await(marker->DoDungeonAppearEffectSequence(false));
    EXPECT_TRUE(marker->IsActive());
    test::Await(marker->PlayDisappear());
    EXPECT_TRUE(!marker->IsActive() && marker->IsDisappear());
    // None is no effect that could be played, and the error reaches the caller through the awaited
    // task.
    EXPECT_THROW(test::Await(marker->PlayAppearEffect(DungeonController::DiscoveryEffectType::None, 1)),
                 ArgumentOutOfRangeException);
}

TEST_F(DungeonMarkerTest, ItsDiscovererGoesWithIt) {
    const auto marker = AddMarker("quest", {10, 0, 10});
    const auto discoverer = SceneObject::Create("Discoverer")->AddComponent<QuestDiscovererController>();
    marker->SetQuestDiscovererPresenter(discoverer);
    // The discoverer isn't a child of the marker, so it wouldn't go with the object by itself. The
    // marker has to take it along.
    DestroyNow(marker->GetSceneObject());
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(discoverer);
}

// ---- Creation

struct Initializer final : Object, Implements<IDungeonInitializer> {
    int count = 0;
    void DungeonInitialize(const DungeonInitializerNotificationParam& param) override {
        ++count;
        param.Controller->SetInitialized(true);
    }
};

class MarkerCreationTest : public DungeonMarkerTest {
protected:
    MarkerCreationTest() {
        // Binding with interfaces lets the initializer be found under its own type and as
        // IDungeonInitializer. Cached gives one instance to all, so the count read in a test is
        // the one that was raised.
        _container
            ->BindWithInterfaces<DungeonControllerCreator, QuestDiscovererControllerCreator, Initializer>()
            .Cached();
    }
    Ptr<DungeonController> Create(const UserDungeonRef& dungeon) {
        return creator()->GetOrCreateDungeonController(dungeon, area, Get<Initializer>());
    }
    Ref<DungeonControllerCreator> creator() { return Get<DungeonControllerCreator>(); }
};

TEST_F(MarkerCreationTest, EachDungeonHasOneMarker) {
    const auto quest = Dungeon(EnumDungeonType::BossQuest);
    const auto marker = Create(quest);
    ASSERT_TRUE(marker);
    EXPECT_EQ(marker->Name(), "quest") << "there is no model for its base";
    EXPECT_EQ(marker->GetTransform()->Position(), (Vector3{10, 0, 10}));
    EXPECT_EQ(Create(quest), marker);
    // The second request found the marker that was there, so nothing was initialized twice.
    EXPECT_EQ(Get<Initializer>()->count, 1);
    // The creator has also registered the marker with the grid. A box without size at its place is
    // enough to meet it.
    EXPECT_FALSE(
        Get<WorldMapQuestGridModule>()->GetOverlappedDungeonControllers(Bounds{{10, 0, 10}, {}}).empty());
    marker->SetInitialized(false);
    EXPECT_EQ(Create(quest), marker) << "the one that isn't ready yet";

    EXPECT_FALSE(Create(Dungeon(EnumDungeonType::FreeQuest)));
    const auto nowhere = Dungeon(EnumDungeonType::BossQuest);
    // Without an id of its own this dungeon would get the marker that already exists. An empty
    // position leaves no place for a new one.
    nowhere->UserDungeonId = "nowhere";
    nowhere->Position.clear();
    EXPECT_FALSE(Create(nowhere));

    // Main dungeons aren't made but looked up in their area by MainDungeonId. The position given
    // above, {10, 0, 10}, is then replaced by the marker's own, and an unknown id gives nothing.
    const auto main = Dungeon(EnumDungeonType::Main);
    main->MainDungeonId = "MD_1";
    EXPECT_EQ(Create(main), first);
    EXPECT_EQ(main->VPosition(), (Vector3{70, 0, 70})) << "where the area has it";
    main->MainDungeonId = "other";
    EXPECT_FALSE(Create(main));
}

TEST_F(MarkerCreationTest, ADiscovererWaitsUnderItsCloud) {
    const auto dungeon = Dungeon(EnumDungeonType::BossQuest, EnumDungeonStatus::PopupReady);
    dungeon->AutoPopupParameter.emplace();
    // The discoverer needs a place on the mesh, so the mesh has to be built first.
    BuildNavMesh();
    const auto discoverer = creator()->GetOrCreateDependentPopupQuestDiscovererController(dungeon, area);
    ASSERT_TRUE(discoverer);
    EXPECT_EQ(creator()->GetOrCreateDependentPopupQuestDiscovererController(dungeon, area), discoverer);
    // The ornament is loaded in the background, so it isn't there when the creator returns.
    EXPECT_TRUE(test::RunFramesUntil([&] { return discoverer->OrnamentAnimator(); }));
    discoverer->SetUnderCloudState(true);
    // Under a cloud the discoverer can't be touched. The updates in between have to cope with
    // either state.
    EXPECT_FALSE(discoverer->GetComponent<SphereCollider>()->IsEnabled());
    discoverer->UpdateProcess();
    discoverer->SetUnderCloudState(false);
    EXPECT_TRUE(discoverer->GetComponent<SphereCollider>()->IsEnabled());
    discoverer->UpdateProcess();
    discoverer->OnChangeBaseDungeonPosition({-10, 0, 10});
    EXPECT_NEAR(discoverer->GetTransform()->Position().x, -10, 0.1f) << "an ornament follows its quest";
}

TEST_F(MarkerCreationTest, AWandererStaysWhereNoCloudHidesHim) {
    // The four open cells form a square from 0 to 40 each way.
    Open({{0, 0}, {1, 0}, {0, 1}, {1, 1}});
    const auto dungeon = Dungeon(EnumDungeonType::BossQuest, EnumDungeonStatus::PopupReady);
    dungeon->AutoPopupParameter.emplace();
    BuildNavMesh();
    const auto discoverer = creator()->GetOrCreateDependentPopupQuestDiscovererController(dungeon, area);
    ASSERT_TRUE(discoverer);
    discoverer->Setup(NavMeshAgentTypeIndex::SHIP, dungeon, nullptr);
    // Each centre is so near to one side that a distance of 10 would lead out of the allowed
    // range: 8 - 10 = -2, 32 + 10 = 42, and 13 - 10 = 3, which is below 7. The search has to keep
    // clear of the edge in each direction.
    for (const Vector3& center :
         {Vector3{8, 0, 20}, Vector3{32, 0, 20}, Vector3{20, 0, 13}, Vector3{20, 0, 32}}) {
        // Many calls for each centre, so that a place that differs from call to call is caught
        // when it falls outside.
        for (int i = 0; i < 20; ++i) {
            const Vector3 place = discoverer->GetNearTargetPos(center, 10);
            EXPECT_TRUE(place.x > 3 && place.x < 37 && place.z > 7 && place.z < 37)
                << "at " << place.x << ", " << place.z;
        }
    }
}

// ---- The grid

TEST_F(DungeonMarkerTest, MarkersTakePlacesThatOthersSee) {
    const auto grid = Get<WorldMapQuestGridModule>();
    const auto marker = SetUp(Dungeon(EnumDungeonType::BossQuest));
    // A child with this ending has a box of its own, 20 away from the marker. The marker takes
    // ground there as well, so both 10 and 32.5 are refused.
    const auto placement = SceneObject::Create("Dock_Placement", marker->GetSceneObject());
    placement->GetTransform()->SetPosition({30, 0, 10});
    placement->AddComponent<BoxCollider>()->SetSize({10, 1, 10});
    grid->RegisterQuest(marker);
    const auto box = [](float x) { return Bounds{{x, 0, 10}, {0.1f, 1, 0.1f}}; };
    EXPECT_FALSE(grid->CanSet(box(10)) || grid->CanSet(box(32.5f)));
    EXPECT_TRUE(grid->CanSet(box(37))) << "it takes three fifths of its box";
    // A marker isn't in its own way, or it could never be set where it already stands.
    EXPECT_TRUE(grid->CanSet(*marker));
    // The exception leaves dungeon markers out of the check, so the place counts as free.
    EXPECT_TRUE(grid->CanSet(box(10), nullptr, IWorldMapQuestGrid::Except::DungeonController));
    // The box touches the marker and its placement, but the marker is listed just once.
    EXPECT_EQ(grid->GetOverlappedDungeonControllers({{20, 0, 10}, {20, 1, 1}}).size(), 1u);
    EXPECT_GT(grid->GetAllDungeonController().size(), 1u);
    EXPECT_TRUE(grid->GetOverlapped(*marker).empty());

    // Only 1 away from the first marker, so the two overlap.
    const auto other = AddMarker("other", {11, 0, 10});
    const auto dungeon = Dungeon(EnumDungeonType::BossQuest);
    dungeon->UserDungeonId = "other";
    other->SetupVisual(dungeon, {}, false, nullptr);
    EXPECT_FALSE(grid->CanSet(*other));
    EXPECT_EQ(grid->GetOverlappedDungeonControllers(*other).size(), 1u);
    EXPECT_EQ(grid->GetNearPosition(*other), (Vector3{11, 2.75f, 10})) << "all is under clouds";
    // Opens all 100 cells. Only open water is offered as a place, so until now the search gave
    // back where the marker already was.
    for (int w = -5; w < 5; ++w) {
        for (int h = -5; h < 5; ++h) Open({{w, h}});
    }
    const Vector3 free = grid->GetNearPosition(*other);
    EXPECT_TRUE(grid->CanSet(Bounds::FromSize(free, DungeonController::DefaultSize)));
    // Removing the quest frees the ground of its placement along with its own.
    grid->RemoveQuest(marker);
    EXPECT_TRUE(grid->Cells().empty());
    grid->RegisterQuest(first);
    EXPECT_TRUE(grid->Cells().empty()) << "main dungeons take no place";
}

}  // namespace
}  // namespace game::world
