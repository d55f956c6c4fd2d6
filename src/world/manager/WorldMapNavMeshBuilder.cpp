/*
 * Collects the sources of the map's navigation meshes, then builds a mesh for each listed agent
 * type that has a surface. Collect takes the SHIP sources from the colliders below the root and
 * derives the other sets through small filters. BuildNavMesh pairs agent types with surfaces,
 * waits for all builds and only then hands the results to the surfaces.
 */
#include "world/manager/WorldMapNavMeshBuilder.h"

#include <algorithm>

#include "framework/settings/GameConstants.h"
#include "platform/navigation/NavMeshSurface.h"
#include "platform/scene/Layers.h"
#include "world/movement/NavMeshManager.h"

namespace game::world {
namespace {

using Index = NavMeshAgentTypeIndex;

// A source without a component has no tag: BlockByTag leaves it unchanged, Without keeps it, and
// OnlySea blocks it.
bool HasTag(const NavMeshSource& source, std::string_view tag) {
    return source.component && source.component->GetSceneObject()->Tag() == tag;
}

std::optional<NavMeshSource> BlockByTag(const NavMeshSource& source) {
    NavMeshSource changed = source;
    const bool isCloud = HasTag(source, TagName::CLOUD);
    if (isCloud || HasTag(source, TagName::INVALID_GROUND)) changed.area = NavMeshArea::NotWalkable;
    if (isCloud && source.shape == NavMeshShape::Box) {
        changed.shape = NavMeshShape::ModifierBox;
        // The offset is added to the full size, so a cloud box of (10, 4, 10) becomes (10, 24, 10)
        // around the same centre.
        changed.size += WorldMapNavMeshBuilder::CloudBoxExpandOffset;
    }
    return changed;
}
// An empty result leaves the source out altogether, whereas NotWalkable in the other filters keeps
// it as an obstacle.
NavMeshSourceFunc Without(std::string_view tag) {
    return [tag](const NavMeshSource& source) {
        return HasTag(source, tag) ? std::nullopt : std::optional(source);
    };
}
std::optional<NavMeshSource> OnlySea(const NavMeshSource& source) {
    NavMeshSource changed = source;
    if (!HasTag(source, TagName::SEA)) changed.area = NavMeshArea::NotWalkable;
    return changed;
}

void Collect(NavMeshManager& meshes, const SceneObject& root) {
    constexpr int c_layers = Layers::MaskOf(Layers::NavigationLink) | Layers::MaskOf(Layers::Navigation);
    constexpr auto c_asTheyAre = NavMeshSourceFlag::IgnoreMarker;
    meshes.CreateBuildInfo(Index::SHIP, root, c_layers, NavMeshGeometry::Colliders, std::nullopt, BlockByTag);
    // A derived set names the set it starts from, so SHIP comes first, and FREE_SHIP comes before
    // the two quest sets, which add no filter of their own.
    meshes.CreateBuildInfo(Index::FREE_SHIP, Index::SHIP, Without(TagName::CLOUD), c_asTheyAre);
    meshes.CreateBuildInfo(Index::LAND_SHIP, Index::SHIP, Without(TagName::SEA), c_asTheyAre);
    meshes.CreateBuildInfo(Index::SEA_SHIP, Index::SHIP, OnlySea, c_asTheyAre);
    meshes.CreateBuildInfo(Index::QUEST, Index::FREE_SHIP, nullptr, c_asTheyAre);
    meshes.CreateBuildInfo(Index::FREE_QUEST, Index::FREE_SHIP, nullptr, c_asTheyAre);
}

}  // namespace

Task<> WorldMapNavMeshBuilder::BuildNavMesh(Ptr<SceneObject> rootObj, INavMeshSurfaces::List surfaces,
                                            Ptr<INavMeshSurfaces> navMeshSurfaces) {
    const auto meshes = NavMeshManager::GetInstance();
    Collect(*meshes, *rootObj);

    std::vector<std::pair<int, Ptr<NavMeshSurface>>> matches;
    for (const int index : {Index::FREE_SHIP, Index::SHIP, Index::QUEST, Index::LAND_SHIP, Index::SEA_SHIP,
                            Index::FREE_QUEST}) {
        const int id = NavMesh::SettingsByIndex(index).agentTypeId;
        const auto surface =
            std::ranges::find(surfaces, id, [](const auto& each) { return each->AgentTypeId(); });
        // An agent type without a surface is skipped and gets no build.
        if (surface != surfaces.end()) matches.emplace_back(index, *surface);
    }
    std::vector<Task<>> builds;
    for (const auto& [index, surface] : matches)
        builds.push_back(meshes->BuildNavMeshFromBaseAsync(index, surface->Data(), surface->BuildSettings()));
    co_await wait::All(std::move(builds));
    for (const auto& [index, surface] : matches)
        surface->SetData(Ref<NavMeshData>::Share(meshes->GetNavMeshData(index)));
    // Moved only now, while matches holds pointers of its own. Surfaces that matched no agent type
    // are passed on too.
    navMeshSurfaces->Set(std::move(surfaces));
}

}  // namespace game::world
