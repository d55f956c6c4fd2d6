/*
 * Runs the real map manager over the sample area and checks what a player would notice: where the
 * ship starts and sails, which ships, landmarks and event symbols are shown, and which waters are
 * open. The tests follow one pattern: prepare records or the clock, generate the map, call an
 * update or let frames pass, then look at the scene. Those in which something has to sail also
 * build the navigation mesh.
 */
#include "tests/world/manager/SampleMapStage.h"

namespace game::world {
namespace {

using data::Master;
using WorldMapManagerTest = SampleMapStage;

TEST_F(WorldMapManagerTest, TheSampleAreaStartsWithItsDungeonsAndTakesTheShip) {
    BuildNavMesh();
    test::Await(map->GenerateObject());
    CodeBlockObserver observer("Map");
    const auto area = Get<world::WorldMapAreaList>()->GetWorldMapArea(WorldMapManager::FirstWorldMapAreaId);
    // An assertion rather than an expectation, since the lines below use the pointer.
    ASSERT_TRUE(area);
    EXPECT_EQ(area->DungeonMap().Count(), 5);
    const auto marker = area->GetDungeonController(AssetKey("MD_001_001"));
    ASSERT_TRUE(marker && marker->DungeonCloudLocator());
    EXPECT_EQ(marker->DungeonCloudLocator()->locatorList.size(), 6u);

    const auto& places = *ServiceLocator<data::IWorldMapPlaces>::Instance();
    EXPECT_EQ(places.GetBiomeName({0, 0, 0}), "Meadow");
    EXPECT_EQ(places.GetBiomeName({90, 0, 10}), "Cave");
    // This point lies far outside the area, so it shows what the lookup gives when no biome
    // matches.
    EXPECT_EQ(places.GetBiomeName({-4000, 0, 0}), "Meadow") << "the default one";
    EXPECT_EQ(places.GetGroundTag({-30, 2, -10}, 1.5f), "Sea");

    test::Await(map->ReInitializeShip());
    // Exactly one entry shows that GenerateObject alone makes no ship of the player;
    // ReInitializeShip does.
    ASSERT_EQ(map->ships.size(), 1u);
    const auto ship = map->ships[0];
    const Vector3 start{-6, 0, 11};
    // XZ leaves out the height, so the ship may float a little above or below the expected point.
    EXPECT_LE((ship->GetTransform()->Position() - start).XZ().Magnitude(), 0.1f) << "clouds lie where it was";
    EXPECT_EQ(Get<UserShipPosition>()->Position(), ship->GetTransform()->Position());
    EXPECT_EQ(around->collections, 1);

    map->StartMoveTo(marker->GetTransform()->Position(), 5);
    Sail(20);
    // The marker stands on land and the ship can't reach it, so coming within 20 units counts as
    // arrival.
    const float distance =
        (ship->GetTransform()->Position() - marker->GetTransform()->Position()).XZ().Magnitude();
    EXPECT_LT(distance, 20) << "it lands at the island";
    // This handle doesn't keep the ship alive. Once the ship is destroyed it turns false, which
    // the check after the next frame relies on.
    const auto before = ship;
    test::Await(map->ReInitializeShip());
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(before) << "a new one takes its place";
}

TEST_F(WorldMapManagerTest, TheShipFollowsTheViewUntilItGetsAnOrder) {
    BuildNavMesh();
    test::Await(map->GenerateObject());
    test::Await(map->ReInitializeShip());
    const auto ship = map->ships[0];
    // Reads the ship's position at each call, so the same helper serves after every move.
    const auto distanceTo = [&](const Vector3& place) {
        return (ship->GetTransform()->Position() - place).XZ().Magnitude();
    };
    const Vector3 viewed{-100, 0, 60};
    map->camera->MoveToTargetImmediate(viewed);
    Sail(0.1f);
    // No input scrolls the camera in a test, so the event is raised by hand after a few frames at
    // the new view.
    map->camera->OnCameraScrollStateChanged().Raise(CameraScrollStateType::Start);
    Sail(8);
    EXPECT_LT(distanceTo(viewed), 5);
    EXPECT_NEAR(ship->OriginalMoveSpeedRate, 3, 0.01f) << "as fast as the camera, which stands";

    // The camera still looks at z = 60, 30 units from this target. A ship that went on following
    // the view would fail the check below, which allows 3.
    map->StartMoveTo({-100, 0, 30}, 1);
    Sail(6);
    EXPECT_LT(distanceTo({-100, 0, 30}), 3);
    // No Sail follows, so the ship has to be there at once rather than travel.
    map->SetPosition(Vector3{-60, 0, 0});
    EXPECT_LT(distanceTo({-60, 0, 0}), 0.1f);
}

TEST_F(WorldMapManagerTest, PlacesOfAnAreaHaveADirection) {
    using Direction = data::EnumWorldMapDirection;
    test::Await(map->GenerateObject());
    // North is towards greater z and east towards greater x. The point (40, -40) still counts as
    // the centre, and (30, -130) is plain south because 30 to the side isn't enough for a corner.
    // The last point belongs to no area.
    const std::pair<Vector3, Direction> cases[] = {
        {{0, 0, 0}, Direction::Centre},    {{40, 0, -40}, Direction::Centre},
        {{0, 0, 130}, Direction::North},   {{130, 0, 130}, Direction::NorthEast},
        {{-130, 0, 0}, Direction::West},   {{-130, 0, -130}, Direction::SouthWest},
        {{30, 0, -130}, Direction::South}, {{-4000, 0, 0}, Direction::Unknown}};
    for (const auto& [place, direction] : cases)
        EXPECT_EQ(WorldMapAreaDirectionGetter::GetDirection(place), direction) << place.x << " " << place.z;
}

TEST_F(WorldMapManagerTest, ShipsOfOthersComeAndGoWithTheirRecords) {
    // Create compares model names, so the character's row is looked up for its model. It has to
    // differ from the model of CH_MossHare, or the other three ships would fail as well.
    around->failingModel = data::Master<data::CharacterMasterData>().Get("CH_TideCub")->ModelName;
    Arrive({Other("stays", "CH_MossHare"), Other("changes", "CH_MossHare"), Other("goes", "CH_MossHare"),
            Other("fails", "CH_TideCub")});
    test::Await(map->GenerateObject());
    EXPECT_EQ(map->GetValidOtherShips().size(), 3u) << "one that fails doesn't end the start";

    // Kept to tell later whether a ship is the same object, a new one or destroyed.
    const auto stays = ShipOf("stays"), changes = ShipOf("changes"), goes = ShipOf("goes");
    // From here on every model can be made, so the ship that failed may succeed at the next
    // update.
    around->failingModel.clear();
    // Against the first list, one record is unchanged, one has another character, one is missing
    // and one is new, while the failed one is simply sent again.
    Arrive({Other("stays", "CH_MossHare"), Other("changes", "CH_ReedPiper"), Other("new", "CH_MossHare"),
            Other("fails", "CH_TideCub")});
    // Cancelled before the update begins, so no new ship may appear; the call after it, without a
    // token, does the work.
    CancellationTokenSource cancelled;
    cancelled.Cancel();
    test::Await(map->UpdateOtherShips(cancelled.Token()));
    EXPECT_FALSE(ShipOf("new"));
    test::Await(map->UpdateOtherShips());
    // Destroyed ships need a frame to be gone; before it, the old handles could still be true.
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(ShipOf("stays"), stays);
    // A changed character means a new ship under the same user, not a change to the old one.
    EXPECT_TRUE(ShipOf("changes") && !changes);
    EXPECT_TRUE(ShipOf("new") && !ShipOf("goes") && !goes);
    EXPECT_TRUE(ShipOf("fails")) << "it gets another chance";

    // This takes away the record; the ship itself stays until the next update.
    map->RemoveOtherShip(*ShipOf("new")->OtherShip());
    EXPECT_TRUE(ShipOf("new"));
    test::Await(map->UpdateOtherShips());
    EXPECT_FALSE(ShipOf("new"));
}

TEST_F(WorldMapManagerTest, EventsAndLandmarksFollowTheCalendar) {
    using namespace data;
    const auto clock = Get<test::StandingClock>();
    const auto day = clock->now;
    // P_3 is given no position, so the symbol that refers to it has nowhere to stand.
    Master<LotWorldMapPositionMasterData>().SetAll(
        {{.Id = "P_1", .Position = {40, 0, 80}}, {.Id = "P_2", .Position = {-60, 0, 60}}, {.Id = "P_3"}});
    // The landmark runs for three more days, but its limit type is ToDay. The limit handed to the
    // initializer must therefore fall before day + 1, not at day + 3.
    Master<LandmarkMasterData>().SetAll({{.LandmarkType = EnumLandmarkType::Lot,
                                          .ShowTimeLimitType = EnumShowTimeLimitType::ToDay,
                                          .Id = "L_1",
                                          .ModelAssetKey = "Wor_QuestBaseL_Green",
                                          .StartAt = day.AddDays(-1),
                                          .EndAt = day.AddDays(3)}});
    // The second entry has no landmark row. It must neither stop the start nor leave a position or
    // a limit behind.
    Get<LotLandmarkInfo>()->Set({{.LandmarkId = "L_1", .PositionId = "P_1"}, {.LandmarkId = "gone"}});
    // All symbols share the same display time, from a day ago to a day ahead, so the calendar
    // can't be what tells them apart at first.
    const auto symbol = [&](const char* id, const char* model, const char* place) {
        return EventLandmarkSymbol{.Id = id,
                                   .ModelAssetKey = model,
                                   .FixedPositionId = place,
                                   .DisplayStartAt = day.AddDays(-1),
                                   .DisplayEndAt = day.AddDays(1)};
    };
    const std::string model = "Wor_QuestBaseL_Red";
    // Each symbol but the first lacks one thing: E_locked waits for a main quest, E_nowhere has no
    // usable place and E_without_row has no summary. That leaves E_open as the one shown.
    Master<EventLandmarkSymbolMasterData>().SetAll(
        {symbol("E_open", model.c_str(), "P_2"), symbol("E_locked", model.c_str(), "P_2"),
         symbol("E_nowhere", model.c_str(), "P_3"), symbol("E_without_row", model.c_str(), "P_2")});
    Master<EventSummaryMasterData>().SetAll(
        {{.Id = "E_open"},
         {.UnlockType = EnumEventUnlockType::MainQuest, .Id = "E_locked", .UnlockValue = "MD_001_005"},
         {.Id = "E_nowhere"}});

    test::Await(map->GenerateObject());
    EXPECT_EQ(map->GetLandmarkPosition("L_1"), Vector3(40, 0, 80));
    EXPECT_EQ(map->GetLandmarkPosition("gone"), Vector3::Zero);
    ASSERT_EQ(map->limits.size(), 1u);
    EXPECT_LT(map->limits[0].second, DateTimeOffset(day.AddDays(1))) << "until the day ends";
    ASSERT_EQ(map->GetEventSymbolViewModels().size(), 1u);
    const auto shown = map->GetEventSymbolViewModels()[0].Controller;
    EXPECT_EQ(shown->Id(), "E_open");
    EXPECT_EQ(shown->CenterPosition(), Vector3(-60, 0, 60));
    EXPECT_GT(shown->UiLocatorPosition().y, 1);

    // Five days on, both the symbol, which ended after one day, and the landmark, which ended
    // after three, are past their time.
    clock->now = day.AddDays(5);
    test::Await(map->UpdateEventSymbols());
    test::Await(map->UpdateLandmarks());
    EXPECT_FALSE(shown->IsActive());
    EXPECT_EQ(map->GetLandmarkPosition("L_1"), Vector3::Zero);
    // An expired symbol is switched off but stays in the list, so the count alone doesn't say what
    // is visible.
    EXPECT_EQ(map->GetEventSymbolViewModels().size(), 1u);
}

// As a new player gets on.
TEST_F(WorldMapManagerTest, AWayOpensFromDungeonToDungeon) {
    data::LoadWorldRows<data::MainDungeonParamMasterData>("main_dungeon_parameters");
    test::Await(map->GenerateObject());
    const auto clouds = Get<CloudManager>();
    test::Await(clouds->InitializeFromLoginData(false, false));
    // Never read, but named so that the returned object lives to the end of the test and not just
    // to the end of this line.
    const auto colliders = Get<CloudManipulator>()->EnableCloudCollider();
    // The mesh is built before the first clouds are hidden, so that opening has to reach it
    // through UpdateNavMeshDataWhenInValidCloud below.
    BuildNavMesh();
    test::Await(clouds->HideCloudFirstPosition());
    FrameLoop::RunFrame(0.1f);
    test::Await(clouds->UpdateNavMeshDataWhenInValidCloud());

    const auto placeOf = [&](const std::string& dungeon) {
        return Get<world::WorldMapAreaList>()
            ->GetDungeon(WorldMapManager::FirstWorldMapAreaId, dungeon)
            ->GetTransform()
            ->Position();
    };
    const auto canSail = [](const Vector3& from, const Vector3& to) {
        // A frame passes first so that changes to the mesh take effect before the path is asked
        // for.
        FrameLoop::RunFrame(0.1f);
        const auto path = GameUtility::CalcNavMeshSamplePath_Index(NavMeshAgentTypeIndex::SHIP, from, to);
        // No path, or one that ends short of the goal, counts as closed.
        return path && path->status == platform::NavMeshPathStatus::Complete;
    };
    std::string last = "MD_001_001";
    EXPECT_TRUE(canSail(Get<UserShipPosition>()->Position(), placeOf(last)));
    // Each dungeon must be out of reach before its clouds open and within reach after, which ties
    // the change to those clouds. The first round goes from MD_001_001 to MD_001_002, the next
    // starts from there.
    for (const std::string next : {"MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"}) {
        EXPECT_FALSE(canSail(placeOf(last), placeOf(next))) << next;
        const auto found =
            test::Await(Get<CloudGetter>()->FindMainDungeonHideCloudsForMainDungeon(last, next, {}));
        // Registering the clouds and updating the mesh are separate steps that need the same found
        // set; the second one is what lets the ship through.
        clouds->RegisterOpenClouds(found);
        test::Await(clouds->UpdateOpenCloudNavMesh(found, {}));
        EXPECT_TRUE(canSail(placeOf(last), placeOf(next))) << next;
        last = next;
    }
}

}  // namespace
}  // namespace game::world
