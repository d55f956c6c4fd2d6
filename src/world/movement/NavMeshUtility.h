#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/math/Mesh.h"

namespace game::world {

struct NavMeshUtility {
    struct ConvertedMesh {
        Ref<platform::Mesh> Mesh;
        std::vector<int> SubmeshIndexToArea;  // empty unless it was asked for
    };
    // The navigation meshes of the moment as something to draw: one part for each area, in the order of their
    // first triangles.
    static ConvertedMesh ConvertToMesh(bool needSubmeshIndexToArea);
    static Ref<platform::Mesh> ConvertToMesh();
};

}  // namespace game::world
