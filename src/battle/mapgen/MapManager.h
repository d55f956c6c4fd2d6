#pragma once

#include <array>

#include "battle/field/MapController.h"
#include "battle/mapgen/MapSceneObjectGenerator.h"
#include "framework/pooling/CachedEnumerator.h"
#include "platform/navigation/NavMeshSource.h"

namespace platform {
class BoxCollider;
class NavMeshLink;
class NavMeshObstacle;
}  // namespace platform
namespace game::data {
struct UserDungeon;
}

namespace game::battle {

struct IBattleCameraMediator;

enum class NavMeshSourceType { InGameCharacter, _Max };

// Somebody whose things stand in the navigation mesh. His counter grows whenever they change.
struct IUpdateNavMesh {
    virtual ~IUpdateNavMesh() = default;
    virtual int64_t UpdateDynamicNavMeshCounter() const = 0;
};

// Equips a floor with what the battle's scene knows.
struct IMapInitializer {
    virtual ~IMapInitializer() = default;
    virtual Task<> MapInitialize(Ptr<MapController> mapController, CancellationToken cancellationToken) = 0;
    virtual Task<> MapPostInitialize(Ptr<MapController> mapController,
                                     CancellationToken cancellationToken) = 0;
};

// SetLayer: the object goes to the layer of links. AddNavMeshSource: its colliders stand in the mesh.
ENUM(CreateWideNavMeshLinkFlag, ResultNavMeshLinkArray = 1, Bidirectional = 2, CreateCollider = 4,
     CreateObstacle = 8, CreateDebugObject = 16, SetLayer = 32, AutoUpdate = 64, AddNavMeshSource = 128);

struct CreateCreateWideNavMeshLinkParam {
    float ColliderHeight = 0;
    Vector3 ColliderPositionOffset;
    Vector3 ColliderSizeOffset;
    int AgentTypeIndex = 0;
    std::optional<int> DefaultArea;  // of the source; absent: not walkable
    int LinkArea = 0;
    std::function<void(const Ptr<NavMeshObstacle>&)> SetupObstacleFunc;
    std::function<void(const Ptr<BoxCollider>&)> SetupColliderFunc;
    std::function<void(const Ptr<NavMeshLink>&)> SetupLinkFunc;
};

// Owns the floor of the running battle and its navigation mesh, which follows what breaks. At its start a
// battle calls SetInterface and AddUpdateNavMesh, with the floor Initialize, and InitializeAfterFixedMap once
// the field objects stand.
class MapManager : public SingletonGO<MapManager> {
public:
    static SingletonPolicy Declare() { return SingletonPolicy().ResetOn("Reboot").ResetOn("ExitInGame"); }

    void SetInterface(Ptr<IBattleCameraMediator> battleCameraMediator);
    Task<> Initialize(std::shared_ptr<const data::UserDungeon> userDungeon,
                      battle::GeneratedInfo generatedInfo);
    Task<> InitializeAfterFixedMap();
    Task<> PostInitialize();

    void UpdateScene();
    void LateUpdateScene();
    void SetGameSpeed(float speed);
    virtual void OnGamePause() {}
    virtual void OnGameResume() {}
    virtual void OnUpdateGameSpeed() {}

    // False for none, and for a source that is there already or isn't there.
    bool AddUpdateNavMesh(NavMeshSourceType type, Ptr<IUpdateNavMesh> updateNavMesh);
    bool RemoveUpdateNavMesh(NavMeshSourceType type, const Ptr<IUpdateNavMesh>& updateNavMesh);
    void AddDynamicNavMeshCounter(NavMeshSourceType type) { ++Of(type).selfCounter; }  // has it rebuilt
    int64_t GetUpdateDynamicNavMeshCounter(NavMeshSourceType type) const;

    // Makes an opening crossable over its whole width, in the object's own space: a row of links, and what
    // the flags add. The links are only told when the flags ask for it.
    std::vector<Ptr<NavMeshLink>> CreateWideNavMeshLink(
        const Ptr<SceneObject>& obj, const Vector3& startPosition, const Vector3& endPosition, int divideSize,
        const CreateCreateWideNavMeshLinkParam* param = nullptr, CreateWideNavMeshLinkFlag flags = {});

    // The navigation meshes of the moment laid flat; of one area, or whole.
    static Ref<Mesh> CreateAreaMesh(std::optional<int> areaName = {});

    CachedListEnumeratorGetter<Ptr<MapController>> CachedEnumerateMap(bool includeNull = false) const;
    const std::shared_ptr<const data::UserDungeon>& UserDungeon() const { return _userDungeon; }
    const battle::GeneratedInfo& GeneratedInfo() const { return _generatedInfo; }
    const Ptr<SceneObject>& BattleField() const { return _generatedInfo.BattleField; }
    const Ptr<Transform>& MapRoot() const { return _generatedInfo.MapRoot; }
    Ptr<Transform> PlayerRoot() const;  // none when the floor has no such place
    Ptr<Transform> EnemyRoot() const;
    Ptr<IBattleCameraMediator> BattleCameraMediator() const { return _battleCameraMediator; }

    Vector3 MapOrigin;  // where the search for targets measures from

protected:
    void OnDestroyed() override;
    virtual Ptr<IMapInitializer> QueryMapInitializer() { return nullptr; }
    virtual Task<> UpdateDynamicNavMesh(NavMeshSourceType type, int64_t counter);

private:
    struct SourceState {
        std::vector<Ptr<IUpdateNavMesh>> updateNavMeshs;
        int64_t selfCounter = 0;
        int64_t takenUpCounter = -1;  // the first frame always builds
        bool isUpdating = false;
    };
    SourceState& Of(NavMeshSourceType type) { return _sources.at(static_cast<size_t>(type)); }
    void BuildNavMesh(const NavMeshBuildSettings& settings, bool withBreakables);
    Ptr<Transform> FindPlace(const char* generatedName, const char* fixedName) const;

    std::vector<Ptr<MapController>> _mapControllerList;
    std::shared_ptr<const data::UserDungeon> _userDungeon;
    battle::GeneratedInfo _generatedInfo;
    Ptr<IBattleCameraMediator> _battleCameraMediator;
    std::array<SourceState, static_cast<size_t>(NavMeshSourceType::_Max)> _sources;
    Ref<Mesh> _partyRouteMesh;
    Bounds _navMeshBounds;  // from the mesh's own corner
};

}  // namespace game::battle
