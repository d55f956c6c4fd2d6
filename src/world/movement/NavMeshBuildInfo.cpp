/*
 * Gathers the sources of a navigation mesh, builds the mesh from them and registers it in the
 * world. Sources are collected first, then filtered or changed through callers' functions, with
 * the verify source judging which are invalid. One of the three build methods makes the mesh;
 * UpdateNavMesh later refreshes the same data with the settings of that build. _navMeshData
 * decides whether the mesh counts as built, and Dispose clears it, after which a new build is
 * possible.
 */
#include "world/movement/NavMeshBuildInfo.h"

#include <algorithm>

#include "framework/collections/CollectionHelper.h"
#include "platform/navigation/NavMeshBuilder.h"

namespace game::world {

NavMeshBuildInfo::NavMeshBuildInfo(Ptr<INavMeshVerifySource> verifySource, int sourceCapacity)
    : _verifySource(std::move(verifySource)) {
    // The default of -1, like 0, reserves nothing.
    if (sourceCapacity > 0) _sources.reserve(static_cast<size_t>(sourceCapacity));
}

bool NavMeshBuildInfo::IsInvalid(const NavMeshSource& source, NavMeshSourceFlag sourceflags) const {
    return HasAny(_verifySource->Verify(source, sourceflags), NavMeshVerifySourceVerifyFlag::Invalid);
}

// ---- Sources

void NavMeshBuildInfo::CollectNavMesh(const SceneObject& root, int layerMask, NavMeshGeometry geometry,
                                      std::optional<int> defaultArea, const NavMeshSourceFunc& func,
                                      const std::vector<NavMeshMarkup>& markups,
                                      NavMeshSourceFlag sourceflags) {
    _sources.clear();
    AddCollectNavMesh(root, layerMask, geometry, defaultArea, func, markups, sourceflags);
}

void NavMeshBuildInfo::AddCollectNavMesh(const SceneObject& root, int layerMask, NavMeshGeometry geometry,
                                         std::optional<int> defaultArea, const NavMeshSourceFunc& func,
                                         const std::vector<NavMeshMarkup>& markups,
                                         NavMeshSourceFlag sourceflags) {
    auto collected = CollectNavMeshSources(root, layerMask, defaultArea.value_or(0), markups, geometry);
    _sources.reserve(_sources.size() + collected.size());
    for (auto& source : collected) {
        // Without a function the sources are taken as collected, with no check for invalid ones.
        // With one, invalid sources are dropped before the function sees them.
        if (!func) {
            _sources.push_back(std::move(source));
        } else if (!IsInvalid(source, sourceflags)) {
            if (auto changed = func(source)) _sources.push_back(std::move(*changed));
        }
    }
}

Ref<NavMeshBuildInfo> NavMeshBuildInfo::MakeNewInfo(const NavMeshSourceFunc& func,
                                                    NavMeshSourceFlag sourceflags) const {
    auto info = New<NavMeshBuildInfo>(_verifySource, static_cast<int>(_sources.size()));
    for (const auto& source : _sources) {
        // Unlike in AddCollectNavMesh, invalid sources are left out even when there is no
        // function.
        if (IsInvalid(source, sourceflags)) continue;
        // The function may return none to drop a source. This object's own list stays as it is,
        // and the copies keep its order.
        if (auto copy = func ? func(source) : source) info->_sources.push_back(std::move(*copy));
    }
    return info;
}

void NavMeshBuildInfo::RemoveSource(const NavMeshValidSourceFunc& validFunc, NavMeshSourceFlag sourceflags) {
    RemoveInvalidCollection(_sources, [&](const NavMeshSource& source) {
        // True for a source that is to stay. validFunc isn't asked about invalid ones, and without
        // it validity alone decides.
        return !IsInvalid(source, sourceflags) && (!validFunc || validFunc(source));
    });
}

void NavMeshBuildInfo::GetUpdateSources(std::vector<NavMeshSource>& newSources,
                                        const NavMeshUpdateSourceFunc& func,
                                        NavMeshSourceFlag sourceflags) const {
    if (!func) return;
    for (const auto& source : _sources) {
        // Invalid sources aren't skipped here: the function gets the result of the check and
        // decides itself, for example to keep one that is only inactive.
        if (auto changed = func(source, _verifySource->Verify(source, sourceflags)))
            newSources.push_back(std::move(*changed));
    }
}

void NavMeshBuildInfo::UpdateSource(const NavMeshUpdateSourceFunc& func, NavMeshSourceFlag sourceflags) {
    if (!func) return;
    // The results go to a list of their own, since GetUpdateSources is still reading _sources; the
    // swap comes when it has finished. Each source gives one result at most, so the reserved size
    // is enough.
    std::vector<NavMeshSource> changed;
    changed.reserve(_sources.size());
    GetUpdateSources(changed, func, sourceflags);
    _sources = std::move(changed);
}

// ---- The mesh

void NavMeshBuildInfo::Register(const Ptr<Object>& owner) {
    _navMeshInstance = NavMesh::Add(_navMeshData);
    _navMeshInstance.owner = owner;
}

void NavMeshBuildInfo::BuildNavMesh(const Ptr<Object>& owner, const Bounds& localBounds,
                                    const Vector3& position, const Quaternion& rotation,
                                    const NavMeshBuildSettings& settings) {
    if (IsBuilt()) return;
    _navMeshInstance.Remove();
    // Kept because UpdateNavMesh takes no settings and must work with those that the mesh was
    // built with.
    _settings = settings;
    _navMeshData = NavMeshBuilder::Build(settings, _sources, localBounds, position, rotation);
    Register(owner);
}

Task<> NavMeshBuildInfo::BuildNavMeshAsync(Ptr<Object> owner, Bounds localBounds, Vector3 position,
                                           Quaternion rotation, NavMeshBuildSettings settings) {
    if (IsBuilt()) co_return;
    _navMeshInstance.Remove();
    _settings = settings;
    // Set before the wait, so that IsBuilt is already true and a second build returns at once. The
    // local reference serves to recognise this build afterwards.
    const auto data = _navMeshData = New<NavMeshData>(settings.agentTypeId, position, rotation);
    co_await NavMeshBuilder::UpdateAsync(data, settings, _sources, localBounds);
    if (_navMeshData == data) Register(owner);  // unless it was disposed meanwhile
}

Task<> NavMeshBuildInfo::BuildNavMeshFromBaseAsync(Ptr<Object> owner, Bounds localBounds,
                                                   Ref<NavMeshData> baseData, NavMeshBuildSettings setting) {
    if (IsBuilt()) co_return;
    _navMeshInstance.Remove();
    _settings = setting;
    // Here _navMeshData stays empty during the wait, so IsBuilt is false and another build can
    // start; the first to finish is the one that is registered.
    co_await NavMeshBuilder::UpdateAsync(baseData, setting, _sources, localBounds);
    if (IsBuilt() || !IsAlive()) co_return;  // somebody was faster, or the world has ended
    _navMeshData = baseData;
    Register(owner);
}

Task<bool> NavMeshBuildInfo::UpdateNavMesh(Bounds localBounds,
                                           std::optional<std::vector<NavMeshSource>> prioritySources,
                                           CancellationToken cancellationToken) {
    if (!IsBuilt()) co_return false;
    // Holds on to the data across the wait, even if Dispose drops the member meanwhile.
    const auto data = _navMeshData;
    // Priority sources stand in for the collected ones in this update only; _sources isn't
    // changed.
    co_await NavMeshBuilder::UpdateAsync(data, _settings,
                                         prioritySources ? std::move(*prioritySources) : _sources,
                                         localBounds, cancellationToken);
    co_return true;
}

void NavMeshBuildInfo::Dispose() {
    _navMeshInstance.Remove();
    // With this cleared, a BuildNavMeshAsync that is still waiting finds other data than its own
    // and doesn't register.
    _navMeshData = nullptr;
    _sources.clear();
}

}  // namespace game::world
