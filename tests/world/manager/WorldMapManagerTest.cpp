#include "world/manager/WorldMapManager.h"

#include "assets/loader/ResourceLoader.h"
#include "data/master/EventAccessors.h"
#include "data/records/WorldMapPlaces.h"
#include "data/user/UserHolders.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/core/ServiceLocator.h"
#include "platform/camera/Camera.h"
#include "platform/navigation/NavMeshSurface.h"
#include "remote/dungeon/SetDungeonInfoRemoteLogic.h"
#include "remote/worldmap/ShipDataRepository.h"
#include "tests/data/WorldRows.h"
#include "tests/world/map/SeaStage.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/common/GameUtility.h"
#include "world/common/IPlacementCreator.h"
#include "world/manager/CloudManager.h"
#include "world/manager/NewDifficultyCloudUpdateSequence.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapCurrentAreaGetter.h"
#include "world/manager/WorldMapDungeonPositionAdjuster.h"
#include "world/manager/WorldMapNavMeshBuilder.h"
#include "world/manager/WorldMapQuestGridModule.h"
#include "world/map/CloudGetter.h"
#include "world/map/DungeonController.h"
#include "world/map/IInitializeWaiter.h"
#include "world/map/LandmarkController.h"
#include "world/map/QuestDiscovererController.h"
#include "world/map/ShipController.h"
#include "world/map/UserShipPosition.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapAreaDirectionGetter.h"
#include "world/map/WorldMapPositionSearcher.h"
#include "world/movement/NavMeshManager.h"

namespace game::world {
namespace {

using data::Master;

// The map as a scene has it.
class SampleMap final
    : public Implements<WorldMapManager, IShipInitializer, IDungeonInitializer, ILandmarkInitializer> {
public:
    Ptr<world::WorldMapCameraController> camera = [] {
        const auto object = SceneObject::CreateInactive("Camera");
        object->AddComponent<Camera>();
        const auto controller = object->AddComponent<world::WorldMapCameraController>();
        object->SetActive(true);
        return controller;
    }();
    std::vector<Ptr<ShipController>> ships;
    std::vector<std::pair<std::string, DateTimeOffset>> limits;

    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override { return camera; }
    Ptr<IShipInitializer> QueryShipInitializer() override { return this; }
    Ptr<IDungeonInitializer> QueryDungeonInitializer() override { return this; }
    Ptr<ILandmarkInitializer> QueryLandmarkInitializer() override { return this; }

    void ShipInitialize(const ShipInitializerNotificationParam& param) override {
        ships.push_back(param.Controller);
        param.Controller->SetInterface(ShipController::MotionPresenterGetterType(Ptr<IMotionPresenter>()),
                                       this, _clouds);
    }
    void DungeonInitialize(const DungeonInitializerNotificationParam& param) override {
        param.Controller->SetUserDungeon(param.InitializeParam.UserDungeon);
        param.Controller->SetInitialized(true);
    }
    void LandmarkInitialize(const Ptr<LandmarkController>& landmark, const DateTimeOffset& limit) override {
        limits.emplace_back(landmark->AssetKey().Value, limit);
    }

private:
    Inject<IWorldMapCloudMediator> _clouds;
};
const ComponentType<SampleMap> s_sampleMapType;

// What the screens around the map offer to it.
struct Surroundings final
    : Object,
      Implements<ui::ITapGuard, IInitializeWaiter, IWorldMapObjectCollection, IPlacementCreator,
                 IPopUpDungeonSearchGetter, ui::IWorldMapResourceSource> {
    Ptr<SceneObject> ship;
    std::string failingModel;
    int collections = 0;

    Surroundings() { IsFinishWorldMap = true; }
    AutoReleaseHandle PostCanvasTapGuard() override { return OnRelease(nullptr); }
    AutoReleaseHandle CanvasTapGuard() override { return OnRelease(nullptr); }
    bool FromTitle() const override { return false; }
    void CollectionWorldMapObjects() override { ++collections; }
    void SetEnableChildComponent(bool) override {}
    Task<Ptr<SceneObject>> Create(std::string model, EnumElementType, DioramaPlacementType,
                                  Ptr<SceneObject> parent, Ptr<ui::IDioramaResourceSource>, bool,
                                  CancellationToken) override {
        if (model == failingModel) throw InvalidOperationException("there is no such model");
        co_return SceneObject::Create(model, parent);
    }
    Task<Ptr<SceneObject>> CreateWithCmnBox(std::string, DioramaPlacementType, Ptr<SceneObject>,
                                            Ptr<ui::IDioramaResourceSource>, CancellationToken) override {
        co_return nullptr;
    }
    Ptr<SceneObject> CreateBase(EnumElementType, Ptr<SceneObject>, Ptr<ui::IDioramaResourceSource>) override {
        return nullptr;
    }
    Vector3 Center() const override { return {}; }
    float Radius() const override { return 30; }
    Task<> Load(CancellationToken) override { co_return; }
    Ptr<SceneObject> GetSearchQuestPrefab(bool, EnumElementType) const override { return nullptr; }
    Ptr<SceneObject> GetQuestDiscovererController() const override { return nullptr; }
    Ptr<SceneObject> GetOrnamentAnimator() const override { return nullptr; }
    Ptr<SceneObject> GetSearchDungeonViewPrefab() const override { return nullptr; }
    Ptr<SceneObject> GetFreeQuestPinPrefab() const override { return nullptr; }
    Ptr<SceneObject> GetShipRes(EnumElementType) const override { return ship; }
};

// The first area of the sample game with its sea.
class WorldMapManagerTest : public SeaStage {
protected:
    WorldMapManagerTest() : SeaStage(1000, false) {
        using namespace data;
        Bind<CloudGetter, RestrictCloudLocatesGetter, MstSecretAreaCondition, UserOrnaments,
             MstDifficultyLevels, MstEventLandmarkSymbols, MstEventSummaries, MstLandmarks,
             MstLotWorldMapPositions, LotLandmarkInfo, UserFixedLocationQuestses,
             world::NewDifficultyCloudUpdateSequence, world::WorldMapDungeonPositionAdjuster,
             remote::SetDungeonInfoRemoteLogic>();
        _container
            ->BindWithInterfaces<Surroundings, NavMeshSurfaces, world::WorldMapAreaList,
                                 WorldMapQuestGridModule, WorldMapPositionSearcher, UserShipPosition,
                                 remote::ShipDataRepository, WorldMapCurrentAreaGetter,
                                 WorldMapCameraMoveRestriction, world::DungeonControllerCreator,
                                 QuestDiscovererControllerCreator>()
            .Cached();
        _container->Bind<SceneObject>()
            .Instance(SceneObject::Create("Labels"))
            .WithId("WorldCanvasContentRoot");
        _container->Bind<IShareDungeonViewCreator>().Instance(Ptr<IShareDungeonViewCreator>());
        _container->Bind<ui::IGlobalResourceSource>().Instance(Ptr<ui::IGlobalResourceSource>());
        _container->Bind<ui::IDioramaResourceSource>().Instance(Ptr<ui::IDioramaResourceSource>());
        _container->Bind<ITapPinPlayer>().Instance(Ptr<ITapPinPlayer>());
        _container->Bind<IWorldMapCaptureController>().Instance(Ptr<IWorldMapCaptureController>());
        _container->BindWithInterfaces<CloudManager>().OnNewSceneObject().Single();
        _container->BindWithInterfaces<SampleMap>().OnNewSceneObject().Single();
        _container->Bind<WorldMapManager>().From<SampleMap>();

        LoadWorldRows<WorldMapAreaMasterData>("world_map_areas");
        LoadWorldRows<MainDungeonMasterData>("main_dungeons");
        LoadWorldRows<ConstMasterData>("consts");
        LoadWorldRows<CharacterMasterData>("characters");
        const auto dungeons = Get<UserDungeons>();
        for (const auto& row : MstMainDungeons().GetAll()) {
            UserDungeon dungeon;
            dungeon.DungeonType = EnumDungeonType::Main;
            dungeon.MainDungeonId = row.Id;
            dungeon.UserDungeonId = row.Id;
            dungeon.MainDungeonNo = row.MainDungeonNo;
            dungeon.WorldMapAreaId = row.AreaId;
            dungeons->Add(dungeon);
        }

        root = SceneObject::Create(WorldMapManager::RootObjName);
        around = Get<Surroundings>();
        map = Get<SampleMap>();
        test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/World/Wor_Sea_00", root));
        around->ship =
            test::Await(assets::ResourceLoader::GetAsset<SceneObject>("Prefabs/World/Wor_ShipNormal_Green"))
                ->GetOriginal(root);
        map->Initialize(around);
    }
    ~WorldMapManagerTest() override { NavMeshManager::Destroy(); }

    void BuildNavMesh() {
        NavMeshManager::GetInstance()->DefaultNavMeshBounds = {{0, 0, 0}, {150, 20, 150}};
        INavMeshSurfaces::List surfaces;
        for (const char* name : {"Ship", "Free Ship"}) {
            surfaces.push_back(test::Await(assets::ResourceLoader::InstantiateAsset(
                                               "Scenes/OutGame/NavMesh/NavMesh Surface " + std::string(name)))
                                   ->GetComponent<NavMeshSurface>());
        }
        test::Await(WorldMapNavMeshBuilder::BuildNavMesh(root, surfaces, Get<NavMeshSurfaces>()));
    }
    static data::OtherShip Other(const char* userId, const char* characterId) {
        data::OtherShip ship{.UserId = userId};
        ship.FriendLeaderCharacter.emplace();
        ship.FriendLeaderCharacter->CharacterId = characterId;
        ship.FriendLeaderCharacter->ElementType = EnumElementType::Green;
        return ship;
    }
    void Arrive(std::vector<data::OtherShip> ships) {
        const auto repository = Get<remote::ShipDataRepository>();
        repository->SetOtherShips(std::move(ships));
        repository->FlushOtherShipData(false);
    }
    void Sail(float seconds) {
        for (int i = 0; i < seconds * 30; ++i) {
            map->UpdateScene();
            Get<CloudManager>()->UpdateScene();
            map->LateUpdateScene();
            FrameLoop::RunFrame(1.0f / 30);
        }
    }
    Ptr<ShipController> ShipOf(const std::string& userId) const {
        for (const auto& ship : map->GetValidOtherShips()) {
            if (ship->OtherShip()->UserId == userId) return ship;
        }
        return nullptr;
    }

    Ptr<SceneObject> root;
    Ref<Surroundings> around;
    Ref<SampleMap> map;
};

TEST_F(WorldMapManagerTest, TheSampleAreaStartsWithItsDungeonsAndTakesTheShip) {
    BuildNavMesh();
    test::Await(map->GenerateObject());
    CodeBlockObserver observer("Map");
    const auto area = Get<world::WorldMapAreaList>()->GetWorldMapArea(WorldMapManager::FirstWorldMapAreaId);
    ASSERT_TRUE(area);
    EXPECT_EQ(area->DungeonMap().Count(), 5);
    const auto marker = area->GetDungeonController(AssetKey("MD_001_001"));
    ASSERT_TRUE(marker && marker->DungeonCloudLocator());
    EXPECT_EQ(marker->DungeonCloudLocator()->locatorList.size(), 6u);

    const auto& places = *ServiceLocator<data::IWorldMapPlaces>::Instance();
    EXPECT_EQ(places.GetBiomeName({0, 0, 0}), "Meadow");
    EXPECT_EQ(places.GetBiomeName({90, 0, 10}), "Cave");
    EXPECT_EQ(places.GetBiomeName({-4000, 0, 0}), "Meadow") << "the default one";
    EXPECT_EQ(places.GetGroundTag({-30, 2, -10}, 1.5f), "Sea");

    test::Await(map->ReInitializeShip());
    ASSERT_EQ(map->ships.size(), 1u);
    const auto ship = map->ships[0];
    const Vector3 start{-6, 0, 11};
    EXPECT_LE((ship->GetTransform()->Position() - start).XZ().Magnitude(), 0.1f) << "clouds lie where it was";
    EXPECT_EQ(Get<UserShipPosition>()->Position(), ship->GetTransform()->Position());
    EXPECT_EQ(around->collections, 1);

    map->StartMoveTo(marker->GetTransform()->Position(), 5);
    Sail(20);
    const float distance =
        (ship->GetTransform()->Position() - marker->GetTransform()->Position()).XZ().Magnitude();
    EXPECT_LT(distance, 20) << "it lands at the island";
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
    const auto distanceTo = [&](const Vector3& place) {
        return (ship->GetTransform()->Position() - place).XZ().Magnitude();
    };
    const Vector3 viewed{-100, 0, 60};
    map->camera->MoveToTargetImmediate(viewed);
    Sail(0.1f);
    map->camera->OnCameraScrollStateChanged().Raise(CameraScrollStateType::Start);
    Sail(8);
    EXPECT_LT(distanceTo(viewed), 5);
    EXPECT_NEAR(ship->OriginalMoveSpeedRate, 3, 0.01f) << "as fast as the camera, which stands";

    map->StartMoveTo({-100, 0, 30}, 1);
    Sail(6);
    EXPECT_LT(distanceTo({-100, 0, 30}), 3);
    map->SetPosition(Vector3{-60, 0, 0});
    EXPECT_LT(distanceTo({-60, 0, 0}), 0.1f);
}

TEST_F(WorldMapManagerTest, PlacesOfAnAreaHaveADirection) {
    using Direction = data::EnumWorldMapDirection;
    test::Await(map->GenerateObject());
    const std::pair<Vector3, Direction> cases[] = {
        {{0, 0, 0}, Direction::Centre},    {{40, 0, -40}, Direction::Centre},
        {{0, 0, 130}, Direction::North},   {{130, 0, 130}, Direction::NorthEast},
        {{-130, 0, 0}, Direction::West},   {{-130, 0, -130}, Direction::SouthWest},
        {{30, 0, -130}, Direction::South}, {{-4000, 0, 0}, Direction::Unknown}};
    for (const auto& [place, direction] : cases)
        EXPECT_EQ(WorldMapAreaDirectionGetter::GetDirection(place), direction) << place.x << " " << place.z;
}

TEST_F(WorldMapManagerTest, ShipsOfOthersComeAndGoWithTheirRecords) {
    around->failingModel = data::Master<data::CharacterMasterData>().Get("CH_TideCub")->ModelName;
    Arrive({Other("stays", "CH_MossHare"), Other("changes", "CH_MossHare"), Other("goes", "CH_MossHare"),
            Other("fails", "CH_TideCub")});
    test::Await(map->GenerateObject());
    EXPECT_EQ(map->GetValidOtherShips().size(), 3u) << "one that fails doesn't end the start";

    const auto stays = ShipOf("stays"), changes = ShipOf("changes"), goes = ShipOf("goes");
    around->failingModel.clear();
    Arrive({Other("stays", "CH_MossHare"), Other("changes", "CH_ReedPiper"), Other("new", "CH_MossHare"),
            Other("fails", "CH_TideCub")});
    CancellationTokenSource cancelled;
    cancelled.Cancel();
    test::Await(map->UpdateOtherShips(cancelled.Token()));
    EXPECT_FALSE(ShipOf("new"));
    test::Await(map->UpdateOtherShips());
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(ShipOf("stays"), stays);
    EXPECT_TRUE(ShipOf("changes") && !changes);
    EXPECT_TRUE(ShipOf("new") && !ShipOf("goes") && !goes);
    EXPECT_TRUE(ShipOf("fails")) << "it gets another chance";

    map->RemoveOtherShip(*ShipOf("new")->OtherShip());
    EXPECT_TRUE(ShipOf("new"));
    test::Await(map->UpdateOtherShips());
    EXPECT_FALSE(ShipOf("new"));
}

TEST_F(WorldMapManagerTest, EventsAndLandmarksFollowTheCalendar) {
    using namespace data;
    const auto clock = Get<test::StandingClock>();
    const auto day = clock->now;
    Master<LotWorldMapPositionMasterData>().SetAll(
        {{.Id = "P_1", .Position = {40, 0, 80}}, {.Id = "P_2", .Position = {-60, 0, 60}}, {.Id = "P_3"}});
    Master<LandmarkMasterData>().SetAll({{.LandmarkType = EnumLandmarkType::Lot,
                                          .ShowTimeLimitType = EnumShowTimeLimitType::ToDay,
                                          .Id = "L_1",
                                          .ModelAssetKey = "Wor_QuestBaseL_Green",
                                          .StartAt = day.AddDays(-1),
                                          .EndAt = day.AddDays(3)}});
    Get<LotLandmarkInfo>()->Set({{.LandmarkId = "L_1", .PositionId = "P_1"}, {.LandmarkId = "gone"}});
    const auto symbol = [&](const char* id, const char* model, const char* place) {
        return EventLandmarkSymbol{.Id = id,
                                   .ModelAssetKey = model,
                                   .FixedPositionId = place,
                                   .DisplayStartAt = day.AddDays(-1),
                                   .DisplayEndAt = day.AddDays(1)};
    };
    const std::string model = "Wor_QuestBaseL_Red";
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

    clock->now = day.AddDays(5);
    test::Await(map->UpdateEventSymbols());
    test::Await(map->UpdateLandmarks());
    EXPECT_FALSE(shown->IsActive());
    EXPECT_EQ(map->GetLandmarkPosition("L_1"), Vector3::Zero);
    EXPECT_EQ(map->GetEventSymbolViewModels().size(), 1u);
}

// As a new player gets on.
TEST_F(WorldMapManagerTest, AWayOpensFromDungeonToDungeon) {
    data::LoadWorldRows<data::MainDungeonParamMasterData>("main_dungeon_parameters");
    test::Await(map->GenerateObject());
    const auto clouds = Get<CloudManager>();
    test::Await(clouds->InitializeFromLoginData(false, false));
    const auto colliders = Get<CloudManipulator>()->EnableCloudCollider();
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
        FrameLoop::RunFrame(0.1f);
        const auto path = GameUtility::CalcNavMeshSamplePath_Index(NavMeshAgentTypeIndex::SHIP, from, to);
        return path && path->status == platform::NavMeshPathStatus::Complete;
    };
    std::string last = "MD_001_001";
    EXPECT_TRUE(canSail(Get<UserShipPosition>()->Position(), placeOf(last)));
    for (const std::string next : {"MD_001_002", "MD_001_003", "MD_001_004", "MD_001_005"}) {
        EXPECT_FALSE(canSail(placeOf(last), placeOf(next))) << next;
        const auto found =
            test::Await(Get<CloudGetter>()->FindMainDungeonHideCloudsForMainDungeon(last, next, {}));
        clouds->RegisterOpenClouds(found);
        test::Await(clouds->UpdateOpenCloudNavMesh(found, {}));
        EXPECT_TRUE(canSail(placeOf(last), placeOf(next))) << next;
        last = next;
    }
}

}  // namespace
}  // namespace game::world
