/*
 * Keeps one build record per agent type and passes collecting, building and updating on to it. A
 * record has to be created first; the other operations look it up by index and report its absence
 * through false or null, or just return. Beside the records runs a cache from component to marker,
 * which Verify fills on demand and OnUpdate clears of dead components a few at a time. The cache
 * is a map plus a linked list of its keys, and both must change together, along with the node
 * where the next check resumes.
 */
#include "world/movement/NavMeshManager.h"

#include "framework/collections/WorkList.h"
#include "framework/objects/ObjectUtility.h"
#include "platform/template/Template.h"

namespace game::world {

static const ComponentType<DynamicNavMeshMarker> s_dynamicNavMeshMarkerType;

void NavMeshManager::OnDestroyed() {
    SingletonGO::OnDestroyed();
    // Clear only empties the map, so the records are disposed while they can still be reached.
    for (const auto& [index, info] : _buildInfos) info->Dispose();
    _buildInfos.Clear();
}

// ---- Records

Ptr<NavMeshBuildInfo> NavMeshManager::GetBuildInfo(int agentTypeIndex) const {
    const auto* info = _buildInfos.Find(agentTypeIndex);
    return info ? Ptr<NavMeshBuildInfo>(*info) : nullptr;
}
Ptr<NavMeshData> NavMeshManager::GetNavMeshData(int agentTypeIndex) const {
    const auto info = GetBuildInfo(agentTypeIndex);
    return info ? info->NavigationData() : nullptr;
}

// False also when there was nothing; what is not kept is disposed.
bool NavMeshManager::Keeps(int agentTypeIndex, bool forceRecreate) {
    // After a forced disposal the old record still sits in the map, so the caller has to go on to
    // Store, which puts the new one in its place.
    const auto info = GetBuildInfo(agentTypeIndex);
    if (info && forceRecreate) info->Dispose();
    return info && !forceRecreate;
}
Ptr<NavMeshBuildInfo> NavMeshManager::Store(int agentTypeIndex, Ref<NavMeshBuildInfo> info) {
    return _buildInfos.Set(agentTypeIndex, std::move(info));
}

Ptr<NavMeshBuildInfo> NavMeshManager::CreateBuildInfo(int agentTypeIndex, const SceneObject& root,
                                                      int layerMask, NavMeshGeometry geometry,
                                                      std::optional<int> defaultArea,
                                                      const NavMeshSourceFunc& func,
                                                      const std::vector<NavMeshMarkup>& markups,
                                                      NavMeshSourceFlag sourceflags, bool forceRecreate) {
    // A kept record is returned as it is; root, func and the other arguments are then ignored.
    if (Keeps(agentTypeIndex, forceRecreate)) return GetBuildInfo(agentTypeIndex);
    auto info = New<NavMeshBuildInfo>(this);
    info->CollectNavMesh(root, layerMask, geometry, defaultArea, func, markups, sourceflags);
    return Store(agentTypeIndex, std::move(info));
}

Ptr<NavMeshBuildInfo> NavMeshManager::CreateBuildInfo(int newAgentTypeIndex, int sourceAgentTypeIndex,
                                                      const NavMeshSourceFunc& func,
                                                      NavMeshSourceFlag sourceflags, bool forceRecreate) {
    const auto source = GetBuildInfo(sourceAgentTypeIndex);
    // Checked before Keeps, so that a failed call leaves the target's record alone. Equal indices
    // are refused, as a forced Keeps would dispose the very record whose sources are to be taken.
    if (newAgentTypeIndex == sourceAgentTypeIndex || !source) return nullptr;
    if (Keeps(newAgentTypeIndex, forceRecreate)) return GetBuildInfo(newAgentTypeIndex);
    return Store(newAgentTypeIndex, source->MakeNewInfo(func, sourceflags));
}

// The result tells whether there was a record to add to, not whether anything was found below the
// root.
bool NavMeshManager::AddNavMeshSource(int agentTypeIndex, const SceneObject& root, int layerMask,
                                      NavMeshGeometry geometry, std::optional<int> defaultArea,
                                      const NavMeshSourceFunc& func,
                                      const std::vector<NavMeshMarkup>& markups,
                                      NavMeshSourceFlag sourceflags) {
    const auto info = GetBuildInfo(agentTypeIndex);
    if (info) info->AddCollectNavMesh(root, layerMask, geometry, defaultArea, func, markups, sourceflags);
    return static_cast<bool>(info);
}

bool NavMeshManager::RemoveNavMeshSource(int agentTypeIndex, const NavMeshValidSourceFunc& validFunc,
                                         NavMeshSourceFlag sourceflags) {
    const auto info = GetBuildInfo(agentTypeIndex);
    // An empty function counts as a failure, like a missing record. True does not say that a
    // source matched.
    if (!validFunc || !info) return false;
    info->RemoveSource(validFunc, sourceflags);
    return true;
}

bool NavMeshManager::UpdateNavMeshSource(int agentTypeIndex, const NavMeshUpdateSourceFunc& func,
                                         NavMeshSourceFlag sourceflags) {
    const auto info = GetBuildInfo(agentTypeIndex);
    if (!func || !info) return false;
    info->UpdateSource(func, sourceflags);
    return true;
}

// ---- Meshes

bool NavMeshManager::BuildNavMesh(int agentTypeIndex, const Vector3& position, const Quaternion& rotation,
                                  const NavMeshBuildSettings& settings, std::optional<Bounds> localBounds) {
    // True means that a record was there and the build was called; the outcome of the build itself
    // is not passed on.
    const auto info = GetBuildInfo(agentTypeIndex);
    if (info)
        info->BuildNavMesh(this, localBounds.value_or(DefaultNavMeshBounds), position, rotation, settings);
    return static_cast<bool>(info);
}

// The body awaits nothing, so the build runs through in one go, and the result of BuildNavMesh is
// dropped.
Task<> NavMeshManager::BuildNavMeshAsync(int agentTypeIndex, Vector3 position, Quaternion rotation,
                                         NavMeshBuildSettings settings, std::optional<Bounds> localBounds) {
    BuildNavMesh(agentTypeIndex, position, rotation, settings, localBounds);
    co_return;
}

// The arguments are taken by value, because the coroutine may be suspended at the await after the
// caller's own variables are gone.
Task<> NavMeshManager::BuildNavMeshFromBaseAsync(int agentTypeIndex, Ref<NavMeshData> baseData,
                                                 NavMeshBuildSettings settings,
                                                 std::optional<Bounds> localBounds) {
    const auto info = GetBuildInfo(agentTypeIndex);
    if (!info) co_return;
    co_await info->BuildNavMeshFromBaseAsync(this, localBounds.value_or(DefaultNavMeshBounds),
                                             std::move(baseData), settings);
}

Task<bool> NavMeshManager::UpdateNavMesh(int agentTypeIndex, std::optional<Bounds> localBounds,
                                         NavMeshValidSourceFunc removeValidFunc,
                                         NavMeshUpdateSourceFunc updateFunc,
                                         NavMeshSourceFlag removeSourceflags,
                                         NavMeshSourceFlag updateSourceflags,
                                         CancellationToken cancellationToken) {
    const auto info = GetBuildInfo(agentTypeIndex);
    if (!info) co_return false;
    // Removal comes first, so that the update function works on what is left. It also happens
    // before the await, and nothing here takes it back if the update fails.
    if (removeValidFunc) info->RemoveSource(removeValidFunc, removeSourceflags);
    // Stays empty without an update function. With one it holds a vector, even if no source was
    // put into it, so the record can tell the two cases apart.
    std::optional<std::vector<NavMeshSource>> prioritySources;
    if (updateFunc) info->GetUpdateSources(prioritySources.emplace(), updateFunc, updateSourceflags);
    co_return co_await info->UpdateNavMesh(localBounds.value_or(DefaultNavMeshBounds),
                                           std::move(prioritySources), LinkedToken(cancellationToken));
}

// ---- Markers

NavMeshVerifySourceVerifyFlag NavMeshManager::Verify(const NavMeshSource& source,
                                                     NavMeshSourceFlag sourceflags) {
    using Flag = NavMeshVerifySourceVerifyFlag;
    // A dead component is answered before the cache is touched; an entry it may still have is left
    // to OnUpdate.
    if (!IsValidComponent(source.component)) return Flag::Invalid;
    if (sourceflags == NavMeshSourceFlag::IgnoreMarker) return Flag::None;
    const auto* known = _markerCaches.Find(source.component);
    // The absence of a marker is cached too, which spares the component search next time. A marker
    // added to the object later is therefore not noticed until SetMarkerCache or RemoveMarkerCache
    // is called for this component.
    if (!known) {
        SetMarkerCache(source.component, source.component->GetComponent<DynamicNavMeshMarker>());
        // SetMarkerCache returns nothing, so the new entry is looked up again.
        known = _markerCaches.Find(source.component);
    }
    const auto& marker = known->Marker;
    if (!marker) return Flag::None;
    // The flags add up: a marker that is both invalid and inactive gives HasMarker, Invalid and
    // Inactive together.
    return Flag::HasMarker | (marker->IsInvalid() ? Flag::Invalid : Flag::None) |
           (marker->IsInactive ? Flag::Inactive : Flag::None);
}

void NavMeshManager::ClearMarkerCache() {
    _markerCaches.Clear();
    _markerLinkedList.Clear();
    // The node belonged to the list just emptied, so the next check has to begin at the front.
    _updateCheckNode = nullptr;
}

void NavMeshManager::SetMarkerCache(const Ptr<Component>& component,
                                    const Ptr<DynamicNavMeshMarker>& marker) {
    // A known component keeps its node and its place in the order, so that it is listed only once.
    if (auto* known = _markerCaches.Find(component)) {
        known->Marker = marker;
    } else {
        _markerCaches.Set(component, {marker, _markerLinkedList.AddLast(component)});
    }
}

bool NavMeshManager::RemoveMarkerCache(const Ptr<Component>& component) {
    const auto* known = _markerCaches.Find(component);
    if (!known) return false;
    // Copied out first, because known points into the map and must not be used after the entry is
    // removed.
    const auto node = known->Node;
    // The resume point moves on before its node leaves the list. If that was the last node it
    // becomes null, and the next check starts from the front.
    if (node == _updateCheckNode) _updateCheckNode = node->Next();
    _markerCaches.Remove(component);
    _markerLinkedList.Remove(node);
    return true;
}

void NavMeshManager::OnUpdate() {
    if (_markerCaches.IsEmpty()) return;
    // Dead components are gathered first and removed after the walk, since removing one at once
    // would take away the node the walk stands on.
    const WorkList<Ptr<Component>> gone;
    auto node = _updateCheckNode ? _updateCheckNode : _markerLinkedList.First();
    // 50 entries give 2, raised to 10; 1000 give 50, so a full pass takes 20 frames; 5000 give
    // 250, cut to 100. The walk stops at the end of the list even if some of the number is left,
    // and the next frame begins at the front.
    for (int rest = CheckNodeSize.Clamp(_markerCaches.Count() / CheckNodeSizeDivide); node && rest > 0;
         --rest) {
        if (!IsValidComponent(node->Value)) gone->push_back(node->Value);
        node = node->Next();
    }
    // Stored before the removals, so that RemoveMarkerCache works with the current resume point.
    _updateCheckNode = node;
    for (const auto& component : gone) RemoveMarkerCache(component);
}

}  // namespace game::world
