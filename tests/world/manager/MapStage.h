/*
 * Lays out a small sea for map tests: one object answers what the map asks of its surroundings,
 * and the fixture binds the map's services, fills the master rows and builds an area with two
 * markers. The bindings have to come before MakeArea, which takes the root from the container.
 * BuildNavMesh is not part of the constructor; a test calls it once the things that shape the mesh
 * are in place. The navigation manager is shared beyond the fixture, so the destructor destroys
 * it.
 */
#pragma once

#include "platform/camera/Camera.h"
#include "platform/navigation/NavMeshSurface.h"
#include "tests/world/map/SeaStage.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/manager/CloudManager.h"
#include "world/manager/IWorldMapRoot.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/manager/WorldMapNavMeshBuilder.h"
#include "world/manager/WorldMapQuestGridModule.h"
#include "world/map/CloudGetter.h"
#include "world/map/DungeonController.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapCameraController.h"
#include "world/map/WorldMapContracts.h"
#include "world/map/WorldMapPositionSearcher.h"
#include "world/movement/NavMeshManager.h"

namespace game::world {

// What the map asks of others.
struct SeaPort final : Object,
                       Implements<IWorldMapRoot, IUserShipPositionGetter, IWorldMapCameraMediator,
                                  ui::IWorldMapResourceSource> {
    Ptr<SceneObject> root = SceneObject::Create("WorldMapRoot");
    Ptr<world::WorldMapCameraController> camera = MakeCamera();
    // Starts at the origin; a test moves the ship by writing here.
    Vector3 ship;
    // Null until a test sets them. Whatever element is asked for, the same quest prefab is given.
    Ptr<SceneObject> questBase, discoverer;

    static Ptr<world::WorldMapCameraController> MakeCamera() {
        const auto object = SceneObject::Create("Camera");
        object->AddComponent<Camera>();
        return object->AddComponent<world::WorldMapCameraController>();
    }
    Ptr<SceneObject> WorldMapRoot() const override { return root; }
    Vector3 Position() const override { return ship; }
    Ptr<world::WorldMapCameraController> WorldMapCameraController() const override { return camera; }
    FrustumCullingInfo GetFrustumCullingInfo(bool) override { return {}; }
    // Ends at once, so whoever awaits the resources goes on without waiting for a frame.
    Task<> Load(CancellationToken) override { co_return; }
    Ptr<SceneObject> GetSearchQuestPrefab(bool, EnumElementType) const override { return questBase; }
    Ptr<SceneObject> GetQuestDiscovererController() const override { return discoverer; }
    // Null from here on means that the part doesn't exist in these tests, and the map has to
    // manage without it.
    Ptr<SceneObject> GetOrnamentAnimator() const override { return nullptr; }
    Ptr<SceneObject> GetSearchDungeonViewPrefab() const override { return nullptr; }
    Ptr<SceneObject> GetFreeQuestPinPrefab() const override { return nullptr; }
    Ptr<SceneObject> GetShipRes(EnumElementType) const override { return nullptr; }
};

// A small sea with everything that belongs to clouds, and one area of its own size with two main dungeons:
// "MD_1" at (70, 0, 70) and "MD_2" at (-70, 0, 70).
class MapStage : public SeaStage {
protected:
    MapStage() : SeaStage(200, false) {
        Bind<CloudGetter, RestrictCloudLocatesGetter, data::MstSecretAreaCondition, data::UserOrnaments>();
        // Cached bindings give the same object each time, so the root that MakeArea builds under
        // is the one BuildNavMesh later works on.
        _container
            ->BindWithInterfaces<SeaPort, NavMeshSurfaces, WorldMapAreaList, WorldMapQuestGridModule,
                                 WorldMapPositionSearcher>()
            .Cached();
        _container->BindWithInterfaces<CloudManager>().OnNewSceneObject().Single();

        using namespace data;
        // The area is open from a day before to a day after the standing clock's time, so it is in
        // season however that clock is set when the stage is made.
        const auto day = Get<test::StandingClock>()->now;
        Master<WorldMapAreaMasterData>().SetAll({{.WorldMapAreaId = "A",
                                                  .ModelName = "area",
                                                  .AreaNo = 1,
                                                  .StartAt = day.AddDays(-1),
                                                  .EndAt = day.AddDays(1)}});
        Master<MainDungeonMasterData>().SetAll(
            {{.Id = "MD_1", .AreaId = "A", .MainDungeonNo = 1, .AssetKey = "MD_1", .DifficultyLevel = 1},
             {.Id = "MD_2", .AreaId = "A", .MainDungeonNo = 2, .AssetKey = "MD_2", .DifficultyLevel = 1}});
        // The first dungeon leads on to the second, and the second names no successor, which ends
        // the chain.
        Master<MainDungeonParamMasterData>().SetAll(
            {{.Id = "MD_1", .MainDungeonId = "MD_1", .NextMainDungeonParameterId = "MD_2"},
             {.Id = "MD_2", .MainDungeonId = "MD_2"}});
        Master<ConstMasterData>().SetAll({{.Key = "INITIAL_SETTING_MAIN_DUNGEON", .Value = "MD_1"}});
        // Comes last because it needs the bindings above.
        MakeArea();
    }
    ~MapStage() override { NavMeshManager::Destroy(); }

    void MakeArea() {
        const auto root = Get<SeaPort>()->root;
        const auto ground = SceneObject::Create("ground", root);
        ground->SetLayer(Layers::Navigation);
        // Quests that are placed on this ground carry the tag as their WorldMapTagName, and
        // MapQuestTest checks for it.
        ground->SetTag("Sea");
        const auto sea = ground->AddComponent<BoxCollider>();
        sea->SetSize({200, 1, 200});
        // The box is 1 high and its centre lies at -0.5, so its upper face, the surface of the
        // water, is at height 0.
        sea->SetCenter({0, -0.5f, 0});

        const auto object = SceneObject::Create("area", root);
        const auto box = object->AddComponent<BoxCollider>();
        // Reaches from -100 to 100 on both ground axes, as the sea does, so the markers at 70 and
        // -70 lie well inside.
        box->SetSize({200, 10, 200});
        area = object->AddComponent<WorldMapAreaController>();
        first = AddMarker("MD_1", {70, 0, 70});
        second = AddMarker("MD_2", {-70, 0, 70});
    }
    Ptr<DungeonController> AddMarker(const char* key, const Vector3& place) {
        const auto marker =
            SceneObject::Create(key, area->GetSceneObject())->AddComponent<DungeonController>();
        marker->GetTransform()->SetPosition(place);
        // Being a child of the area is not enough: the area's map has to list the marker too,
        // under the same key, for those who look it up there.
        area->DungeonMap().Set(AssetKey(key), marker);
        return marker;
    }
    // The meshes of all agent types.
    void BuildNavMesh() {
        // Set before the build, with the same reach of 100 that the ground has from its middle.
        NavMeshManager::GetInstance()->DefaultNavMeshBounds = {{}, {100, 20, 100}};
        INavMeshSurfaces::List surfaces;
        // Each surface serves one agent type, whose id is looked up by its index in the settings,
        // so the ids themselves needn't be known here.
        for (const int index : {1, 2, 3, 4, 5, 7}) {
            surfaces.push_back(SceneObject::Create("Surface")->AddComponent<NavMeshSurface>());
            surfaces.back()->SetAgentTypeId(NavMesh::SettingsByIndex(index).agentTypeId);
        }
        // The handle is kept in a local until the function returns, so that the cloud colliders
        // stay on for the whole build.
        const auto colliders = Get<CloudManipulator>()->EnableCloudCollider();
        // Waiting here means that the meshes are ready for use when the function returns.
        test::Await(
            WorldMapNavMeshBuilder::BuildNavMesh(Get<SeaPort>()->root, surfaces, Get<NavMeshSurfaces>()));
    }

    Ptr<WorldMapAreaController> area;
    Ptr<DungeonController> first, second;
};

}  // namespace game::world
