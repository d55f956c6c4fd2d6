/*
 * Turns the current navigation triangles into one mesh with a submesh per area, all of them
 * sharing the same vertices.
 */
#include "world/movement/NavMeshUtility.h"

#include <algorithm>

#include "platform/navigation/NavMesh.h"

namespace game::world {

NavMeshUtility::ConvertedMesh NavMeshUtility::ConvertToMesh(bool needSubmeshIndexToArea) {
    const auto triangulation = NavMesh::Triangulate();
    std::vector<int> areas;
    std::vector<std::vector<int32_t>> submeshes;
    // Areas come one per triangle and indices three. Areas 0, 3, 0 give the list {0, 3}: submesh 0
    // takes indices 0-2 and 6-8, submesh 1 takes 3-5.
    for (size_t i = 0; i < triangulation.areas.size(); ++i) {
        const auto place = std::ranges::find(areas, triangulation.areas[i]);
        // Worked out before push_back, which may invalidate place; for a new area it is already
        // the index the area will get.
        const auto part = static_cast<size_t>(place - areas.begin());
        if (place == areas.end()) {
            areas.push_back(triangulation.areas[i]);
            submeshes.emplace_back();
        }
        const auto corners = triangulation.indices.begin() + static_cast<std::ptrdiff_t>(i * 3);
        submeshes[part].insert(submeshes[part].end(), corners, corners + 3);
    }
    ConvertedMesh converted;
    converted.Mesh = New<platform::Mesh>("NavMesh", triangulation.vertices, submeshes);
    if (needSubmeshIndexToArea) converted.SubmeshIndexToArea = std::move(areas);
    return converted;
}

Ref<Mesh> NavMeshUtility::ConvertToMesh() { return ConvertToMesh(false).Mesh; }

}  // namespace game::world
