#pragma once

#include "framework/core/Singleton.h"
#include "framework/math/Ranges.h"
#include "framework/pooling/CachedLinkedList.h"
#include "platform/collection/HashMap.h"
#include "world/movement/DynamicNavMeshMarker.h"
#include "world/movement/NavMeshBuildInfo.h"

namespace game::world {

// Builds and updates the navigation meshes while the game runs, one for each agent type. Without a record of
// the type, an operation does nothing and says so.
class NavMeshManager final : public SingletonGO<NavMeshManager>, public Implements<INavMeshVerifySource> {
public:
    static SingletonPolicy Declare() {
        return SingletonPolicy().ResetOn("Reboot").ResetOn("ExitInGame").ResetOn("ExitWorldMap");
    }

    Ptr<NavMeshBuildInfo> GetBuildInfo(int agentTypeIndex) const;
    Ptr<NavMeshData> GetNavMeshData(int agentTypeIndex) const;

    // Collects what lies below the root. An existing record is left alone, or replaced when that is forced.
    Ptr<NavMeshBuildInfo> CreateBuildInfo(int agentTypeIndex, const SceneObject& root, int layerMask,
                                          NavMeshGeometry geometry = NavMeshGeometry::Colliders,
                                          std::optional<int> defaultArea = std::nullopt,
                                          const NavMeshSourceFunc& func = nullptr,
                                          const std::vector<NavMeshMarkup>& markups = {},
                                          NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None,
                                          bool forceRecreate = true);
    // Takes the sources of another agent type's record.
    Ptr<NavMeshBuildInfo> CreateBuildInfo(int newAgentTypeIndex, int sourceAgentTypeIndex,
                                          const NavMeshSourceFunc& func = nullptr,
                                          NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None,
                                          bool forceRecreate = true);
    bool AddNavMeshSource(int agentTypeIndex, const SceneObject& root, int layerMask,
                          NavMeshGeometry geometry = NavMeshGeometry::Colliders,
                          std::optional<int> defaultArea = std::nullopt,
                          const NavMeshSourceFunc& func = nullptr,
                          const std::vector<NavMeshMarkup>& markups = {},
                          NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None);
    bool RemoveNavMeshSource(int agentTypeIndex, const NavMeshValidSourceFunc& validFunc,
                             NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None);
    bool UpdateNavMeshSource(int agentTypeIndex, const NavMeshUpdateSourceFunc& func,
                             NavMeshSourceFlag sourceflags = NavMeshSourceFlag::None);

    // Without bounds, DefaultNavMeshBounds count.
    bool BuildNavMesh(int agentTypeIndex, const Vector3& position, const Quaternion& rotation,
                      const NavMeshBuildSettings& settings, std::optional<Bounds> localBounds = std::nullopt);
    Task<> BuildNavMeshAsync(int agentTypeIndex, Vector3 position, Quaternion rotation,
                             NavMeshBuildSettings settings, std::optional<Bounds> localBounds = std::nullopt);
    Task<> BuildNavMeshFromBaseAsync(int agentTypeIndex, Ref<NavMeshData> baseData,
                                     NavMeshBuildSettings settings,
                                     std::optional<Bounds> localBounds = std::nullopt);
    // Drops sources for good, changes the others for this update alone, and brings the mesh to the result.
    Task<bool> UpdateNavMesh(int agentTypeIndex, std::optional<Bounds> localBounds = std::nullopt,
                             NavMeshValidSourceFunc removeValidFunc = nullptr,
                             NavMeshUpdateSourceFunc updateFunc = nullptr,
                             NavMeshSourceFlag removeSourceflags = NavMeshSourceFlag::None,
                             NavMeshSourceFlag updateSourceflags = NavMeshSourceFlag::None,
                             CancellationToken cancellationToken = {});

    NavMeshVerifySourceVerifyFlag Verify(const NavMeshSource& source, NavMeshSourceFlag sourceflags) override;

    // Which component's object has which marker, or none.
    void ClearMarkerCache();
    void SetMarkerCache(const Ptr<Component>& component, const Ptr<DynamicNavMeshMarker>& marker);
    bool RemoveMarkerCache(const Ptr<Component>& component);
    int MarkerCacheCount() const { return _markerCaches.Count(); }

    Bounds DefaultNavMeshBounds{{0, 0, 0}, {500, 500, 500}};

    // Each frame looks at a twentieth of the cache, within these limits, for components that are gone.
    static constexpr MinMaxInt CheckNodeSize{10, 100};
    static constexpr int CheckNodeSizeDivide = 20;

protected:
    void OnDestroyed() override;
    void OnUpdate() override;

private:
    using NodeRef = CachedLinkedList<Ptr<Component>>::NodeRef;
    struct CacheInfo {
        Ptr<DynamicNavMeshMarker> Marker;
        NodeRef Node;
    };

    bool Keeps(int agentTypeIndex, bool forceRecreate);
    Ptr<NavMeshBuildInfo> Store(int agentTypeIndex, Ref<NavMeshBuildInfo> info);

    HashMap<int, Ref<NavMeshBuildInfo>> _buildInfos;  // by agent type index
    HashMap<Ptr<Component>, CacheInfo> _markerCaches;
    CachedLinkedList<Ptr<Component>> _markerLinkedList;  // the cache's keys in the order of their coming
    NodeRef _updateCheckNode;                            // where the next frame goes on
};

}  // namespace game::world
