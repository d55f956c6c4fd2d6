/*
 * Builds the first area of the sample content as a scene in which ships can sail. SampleMap is the
 * map manager and also its own initializer for ships, dungeons and landmarks; SeaBooks hands quest
 * posts on to the server code; Surroundings supplies prefabs, models and screen services. The
 * stage's constructor binds these, loads the master rows, adds user records for the main dungeons
 * and initializes the map last. A test then calls GenerateObject itself, adds a navigation mesh if
 * ships must move, and lets time pass with Sail.
 */
#pragma once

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
#include "server/game/map/Expeditions.h"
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

// The map as a scene has it.
class SampleMap final
    : public Implements<WorldMapManager, IShipInitializer, IDungeonInitializer, ILandmarkInitializer> {
public:
    // The object is created inactive so that both components are on it before it wakes; the camera
    // goes on first, so the controller finds it when SetActive(true) starts them.
    Ptr<world::WorldMapCameraController> camera = [] {
        const auto object = SceneObject::CreateInactive("Camera");
        object->AddComponent<Camera>();
        const auto controller = object->AddComponent<world::WorldMapCameraController>();
        object->SetActive(true);
        return controller;
    }();
    // Grows with each ShipInitialize and is never trimmed, so ships[0] stays the first ship's
    // entry even after another ship has replaced it.
    std::vector<Ptr<ShipController>> ships;
    // Asset key and end of display for each landmark the map has initialized, in the order of the
    // calls.
    std::vector<std::pair<std::string, DateTimeOffset>> limits;

    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override { return camera; }
    // By returning itself here and in the next two queries, the map gets its own notifications
    // back as direct calls, with no separate initializer to bind.
    Ptr<IShipInitializer> QueryShipInitializer() override { return this; }
    Ptr<IDungeonInitializer> QueryDungeonInitializer() override { return this; }
    Ptr<ILandmarkInitializer> QueryLandmarkInitializer() override { return this; }

    void ShipInitialize(const ShipInitializerNotificationParam& param) override {
        ships.push_back(param.Controller);
        // The ship gets a null motion presenter, this map and the cloud mediator, so it can sail
        // without any character motion being loaded.
        param.Controller->SetInterface(ShipController::MotionPresenterGetterType(Ptr<IMotionPresenter>()),
                                       this, _clouds);
    }
    void DungeonInitialize(const DungeonInitializerNotificationParam& param) override {
        // The flag is set after the visual and within the same call, so markers count as
        // initialized once GenerateObject has notified them.
        param.Controller->SetupVisual(param.InitializeParam.UserDungeon, {}, false, nullptr);
        param.Controller->SetInitialized(true);
    }
    void LandmarkInitialize(const Ptr<LandmarkController>& landmark, const DateTimeOffset& limit) override {
        limits.emplace_back(landmark->AssetKey().Value, limit);
    }

private:
    Inject<IWorldMapCloudMediator> _clouds;
};
inline const ComponentType<SampleMap> s_sampleMapType;

// The server's side of one player: where the map has put his quests.
struct SeaBooks final : remote::SetDungeonInfoRemoteLogic {
    server::Player player;
    const std::string folder = "content";
    // Ids from position posts alone; quests placed through DungeonSetQuestDungeonInfosPost don't
    // appear here.
    std::vector<std::string> moved;

    server::Visit Visit() { return {player, folder}; }
    Task<remote::DungeonSetDungeonInfosPostDefaultModel> DungeonSetMainDungeonInfosPost(
        std::vector<data::UserDungeon> dungeons, std::vector<data::UserCloud>, CancellationToken) override {
        // Main dungeons come back just as they were sent and don't reach the server code; the
        // clouds are ignored.
        co_return {.UserDungeons = std::move(dungeons)};
    }
    Task<remote::DungeonSetDungeonInfosPostDefaultModel> DungeonSetQuestDungeonInfosPost(
        std::vector<data::UserDungeon> dungeons, std::vector<data::UserCloud>, CancellationToken) override {
        // The request carries just id, position, section and area of each quest. Any other field
        // the map has changed is lost on the way, and the answer consists of the records that
        // Place returns, not of those sent.
        data::DungeonSetQuestDungeonInfosPostRequest request;
        for (const auto& dungeon : dungeons) {
            request.SetDungeonInfos.push_back({.Id = dungeon.UserDungeonId,
                                               .Position = dungeon.Position,
                                               .SectionId = dungeon.WorldMapSectionId,
                                               .AreaId = dungeon.WorldMapAreaId});
        }
        auto visit = Visit();
        co_return {.UserDungeons = server::Place(visit, request).UserDungeons};
    }
    Task<remote::DungeonSetDungeonPositionPostDefaultModel> DungeonSetDungeonPositionPost(
        std::vector<data::DungeonPosition> positions, CancellationToken) override {
        // Noted before the server code runs, so the ids are in the list even if MoveQuests throws.
        for (const auto& position : positions) moved.push_back(position.UserDungeonId);
        auto visit = Visit();
        server::MoveQuests(visit, {.DungeonPositions = positions});
        co_return {};
    }
};

// What the screens around the map offer to it.
struct Surroundings final
    : Object,
      Implements<ui::ITapGuard, IInitializeWaiter, IWorldMapObjectCollection, IPlacementCreator,
                 IPopUpDungeonSearchGetter, IShareDungeonViewCreator, ui::IWorldMapResourceSource> {
    // Null until set. The stage fills in ship; a test that shows quests or discoverers has to
    // supply the other three itself.
    Ptr<SceneObject> ship, searchQuest, rewardQuest, questDiscoverer;
    // Name of the model whose creation is to fail, which is a model name and not a character id.
    std::string failingModel;
    int collections = 0;

    // Set from the start, so code that waits for this flag can go on without a test having to
    // raise it.
    Surroundings() { IsFinishWorldMap = true; }
    AutoReleaseHandle PostCanvasTapGuard() override { return OnRelease(nullptr); }
    AutoReleaseHandle CanvasTapGuard() override { return OnRelease(nullptr); }
    bool FromTitle() const override { return false; }
    void CollectionWorldMapObjects() override { ++collections; }
    void SetEnableChildComponent(bool) override {}
    Task<Ptr<SceneObject>> Create(std::string model, EnumElementType, DioramaPlacementType,
                                  Ptr<SceneObject> parent, Ptr<ui::IDioramaResourceSource>, bool,
                                  CancellationToken) override {
        // Thrown inside a coroutine, so the failure belongs to the task and meets the code that
        // awaits it.
        if (model == failingModel) throw InvalidOperationException("there is no such model");
        // The model is an empty object with the model's name under the given parent; no asset is
        // loaded for it.
        co_return SceneObject::Create(model, parent);
    }
    Task<Ptr<SceneObject>> CreateWithCmnBox(std::string, DioramaPlacementType, Ptr<SceneObject>,
                                            Ptr<ui::IDioramaResourceSource>, CancellationToken) override {
        co_return nullptr;
    }
    Ptr<SceneObject> CreateBase(EnumElementType, Ptr<SceneObject>, Ptr<ui::IDioramaResourceSource>) override {
        return nullptr;
    }
    Task<Ptr<IWorldMapDungeonUIPresenter>> Create(bool, Ptr<DungeonController>,
                                                  Ptr<ui::IGlobalResourceSource>,
                                                  Ptr<IWorldMapDungeonPresenter>,
                                                  Ptr<IWorldMapCameraMediator>, Ptr<SceneObject>,
                                                  CancellationToken) override {
        co_return nullptr;
    }
    Vector3 Center() const override { return {}; }
    // Around the origin that Center returns, this reaches from -30 to 30 along x and z.
    float Radius() const override { return 30; }
    Task<> Load(CancellationToken) override { co_return; }
    Ptr<SceneObject> GetSearchQuestPrefab(bool isSearchQuest, EnumElementType) const override {
        // The element type is ignored here and in GetShipRes, so quests and ships look alike
        // whatever their colour.
        return isSearchQuest ? searchQuest : rewardQuest;
    }
    Ptr<SceneObject> GetQuestDiscovererController() const override { return questDiscoverer; }
    Ptr<SceneObject> GetOrnamentAnimator() const override { return nullptr; }
    Ptr<SceneObject> GetSearchDungeonViewPrefab() const override { return nullptr; }
    Ptr<SceneObject> GetFreeQuestPinPrefab() const override { return nullptr; }
    Ptr<SceneObject> GetShipRes(EnumElementType) const override { return ship; }
};

// The first area of the sample game with its sea.
class SampleMapStage : public SeaStage {
protected:
    SampleMapStage() : SeaStage(1000, false) {
        using namespace data;
        Bind<CloudGetter, RestrictCloudLocatesGetter, MstSecretAreaCondition, UserOrnaments,
             MstDifficultyLevels, MstEventLandmarkSymbols, MstEventSummaries, MstLandmarks,
             MstLotWorldMapPositions, LotLandmarkInfo, UserFixedLocationQuestses,
             world::NewDifficultyCloudUpdateSequence, world::WorldMapDungeonPositionAdjuster, SeaBooks>();
        // Makes the map talk to the same SeaBooks that a test gets from the container, so player
        // and moved show what the map has sent.
        _container->Bind<remote::SetDungeonInfoRemoteLogic>().From<SeaBooks>();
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
        // Null instances for the next four interfaces let the container satisfy whoever asks for
        // them, though this stage has no such screens.
        _container->Bind<ui::IGlobalResourceSource>().Instance(Ptr<ui::IGlobalResourceSource>());
        _container->Bind<ui::IDioramaResourceSource>().Instance(Ptr<ui::IDioramaResourceSource>());
        _container->Bind<ITapPinPlayer>().Instance(Ptr<ITapPinPlayer>());
        _container->Bind<IWorldMapCaptureController>().Instance(Ptr<IWorldMapCaptureController>());
        _container->BindWithInterfaces<CloudManager>().OnNewSceneObject().Single();
        _container->BindWithInterfaces<SampleMap>().OnNewSceneObject().Single();
        _container->Bind<WorldMapManager>().From<SampleMap>();

        // Rows come before the loop below, which reads the main dungeons; with an empty table no
        // user record would be added.
        LoadWorldRows<WorldMapAreaMasterData>("world_map_areas");
        LoadWorldRows<MainDungeonMasterData>("main_dungeons");
        LoadWorldRows<ConstMasterData>("consts");
        LoadWorldRows<CharacterMasterData>("characters");
        const auto dungeons = Get<UserDungeons>();
        // Each row becomes one user record whose UserDungeonId is the same as its MainDungeonId,
        // so "MD_001_001" finds a dungeon whichever of the two ids a lookup uses. No status is
        // set, so the records keep the default one.
        for (const auto& row : MstMainDungeons().GetAll()) {
            UserDungeon dungeon;
            dungeon.DungeonType = EnumDungeonType::Main;
            dungeon.MainDungeonId = row.Id;
            dungeon.UserDungeonId = row.Id;
            dungeon.MainDungeonNo = row.MainDungeonNo;
            dungeon.WorldMapAreaId = row.AreaId;
            dungeons->Add(dungeon);
        }

        // Takes its name from the manager's own constant, and has to exist before the sea prefab
        // is placed under it.
        root = SceneObject::Create(WorldMapManager::RootObjName);
        around = Get<Surroundings>();
        map = Get<SampleMap>();
        test::Await(assets::ResourceLoader::InstantiateAsset("Prefabs/World/Wor_Sea_00", root));
        around->ship =
            test::Await(assets::ResourceLoader::GetAsset<SceneObject>("Prefabs/World/Wor_ShipNormal_Green"))
                ->GetOriginal(root);
        // Comes last, when the bindings, rows, user records, sea and ship prefab are in place.
        map->Initialize(around);
    }
    // The navigation manager is a singleton and outlives the stage, so without this the bounds and
    // mesh of one test would carry over to the next.
    ~SampleMapStage() override { NavMeshManager::Destroy(); }

    // Each traveller's name completes an asset path: "Ship" loads "Scenes/OutGame/NavMesh/NavMesh
    // Surface Ship". A name without such an asset, or one whose object has no NavMeshSurface,
    // can't be used.
    void BuildNavMesh(const Bounds& bounds = {{0, 0, 0}, {150, 20, 150}},
                      std::initializer_list<const char*> travellers = {"Ship", "Free Ship"}) {
        // The bounds aren't an argument of the build below, so they have to be in the manager
        // before it starts.
        NavMeshManager::GetInstance()->DefaultNavMeshBounds = bounds;
        INavMeshSurfaces::List surfaces;
        for (const char* name : travellers) {
            surfaces.push_back(test::Await(assets::ResourceLoader::InstantiateAsset(
                                               "Scenes/OutGame/NavMesh/NavMesh Surface " + std::string(name)))
                                   ->GetComponent<NavMeshSurface>());
        }
        test::Await(WorldMapNavMeshBuilder::BuildNavMesh(root, surfaces, Get<NavMeshSurfaces>()));
    }
    // Fills in no more than a ship needs here: an owner and a green leader character, whose id
    // decides the model.
    static data::OtherShip Other(const char* userId, const char* characterId) {
        data::OtherShip ship{.UserId = userId};
        // The leader is empty until this call, so it has to come before the two assignments
        // through the arrow.
        ship.FriendLeaderCharacter.emplace();
        ship.FriendLeaderCharacter->CharacterId = characterId;
        ship.FriendLeaderCharacter->ElementType = EnumElementType::Green;
        return ship;
    }
    // Changes the records alone. Ships on the map follow at the next GenerateObject or
    // UpdateOtherShips, which lets a test look at the state in between.
    void Arrive(std::vector<data::OtherShip> ships) {
        const auto repository = Get<remote::ShipDataRepository>();
        repository->SetOtherShips(std::move(ships));
        repository->FlushOtherShipData(false);
    }
    // Lets time pass in steps of a thirtieth of a second: 20 seconds make 600 steps. A part of a
    // step counts as a whole one, so 0.05 seconds, or 1.5 steps, run two.
    void Sail(float seconds) {
        for (int i = 0; i < seconds * 30; ++i) {
            // The scene updates are called by hand, and their order matters: map and clouds first,
            // then the map's late update, which can rely on both, and the frame itself at the end.
            map->UpdateScene();
            Get<CloudManager>()->UpdateScene();
            map->LateUpdateScene();
            FrameLoop::RunFrame(1.0f / 30);
        }
    }
    // Finds a ship by its owner among the valid ones and gives null if there is none, so tests
    // also use it to check that a ship has gone.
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

}  // namespace game::world
