#pragma once

#include <optional>
#include <vector>

#include "platform/navigation/NavMeshSource.h"
#include "platform/scene/SceneObject.h"

namespace platform {

// Says something else about an object and all below it; the nearest one above an object counts.
struct NavMeshMarkup {
    Ptr<SceneObject> root;
    bool isIgnored = false;
    std::optional<int> area;
};

enum class NavMeshGeometry { RenderMeshes, Colliders };

// What lies below the root, itself included, is on and on a layer of the mask: parents first, then in the
// order of the tree. Triggers are no ground.
std::vector<NavMeshSource> CollectNavMeshSources(const SceneObject& root, int layerMask,
                                                 int defaultArea = NavMeshArea::Walkable,
                                                 const std::vector<NavMeshMarkup>& markups = {},
                                                 NavMeshGeometry geometry = NavMeshGeometry::Colliders);

}  // namespace platform
