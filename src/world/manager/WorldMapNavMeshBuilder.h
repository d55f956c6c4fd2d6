#pragma once

#include "platform/math/Vector3.h"
#include "platform/task/Task.h"
#include "world/map/NavMeshSurfaces.h"

namespace platform {
class SceneObject;
}

namespace game::world {

// Builds the navigation meshes of the map, one for each agent type, from what lies below its root: with the
// clouds in the way or without them, for sea and land, or for one of them.
struct WorldMapNavMeshBuilder {
    static constexpr Vector3 CloudBoxExpandOffset{0, 20, 0};  // what clouds block beyond their boxes

    static Task<> BuildNavMesh(Ptr<SceneObject> rootObj, INavMeshSurfaces::List surfaces,
                               Ptr<INavMeshSurfaces> navMeshSurfaces);
};

}  // namespace game::world
