/*
 * Builds the meshes that ships sail on and refreshes them when clouds change. A full build takes
 * in the whole world map and ends with the refresh, while opening or covering clouds needs the
 * refresh alone.
 */
#include "framework/settings/GameConstants.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/manager/WorldMapNavMeshBuilder.h"
#include "world/map/CloudChecker.h"
#include "world/map/NavMeshSurfaces.h"
#include "world/movement/NavMeshManager.h"

namespace game::world {

Task<> CloudManager::BuildNavMesh() {
    if (!_worldMapManager) co_return;
    // Held in a local until the coroutine ends, so it spans both the build and the refresh after
    // it.
    const auto colliders = CloudManipulator->EnableCloudCollider();
    co_await WorldMapNavMeshBuilder::BuildNavMesh(_worldMapManager->WorldMapRoot(),
                                                  _navMeshSurfaces->GetAll(), _navMeshSurfaces);
    co_await UpdateNavMeshDataWhenInValidCloud();
}

// The meshes of the other agent types know no clouds.
Task<> CloudManager::UpdateNavMeshDataWhenInValidCloud(CancellationToken token) {
    const auto meshes = NavMeshManager::GetInstance();
    if (!meshes) co_return;
    using Index = NavMeshAgentTypeIndex;
    for (const int index : {Index::SHIP, Index::SEA_SHIP, Index::LAND_SHIP}) {
        co_await meshes->UpdateNavMesh(
            index, std::nullopt, [](const NavMeshSource&) { return true; }, nullptr, NavMeshSourceFlag::None,
            NavMeshSourceFlag::None, token);
    }
}

Task<> CloudManager::UpdateOpenCloudNavMesh(CloudList clouds, CancellationToken token) {
    // The clouds are taken out of the mesh first, so that ships can already pass while the clouds
    // are still visible.
    for (const auto& cloud : clouds) cloud->InvalidNavMesh();
    co_await UpdateNavMeshDataWhenInValidCloud(token);
}

}  // namespace game::world
