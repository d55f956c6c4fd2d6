#pragma once

#include <memory>
#include <vector>

#include "platform/math/Matrix4x4.h"
#include "platform/navigation/NavMeshSettings.h"
#include "platform/object/Object.h"

namespace platform {

class Component;

// Three indices a triangle, clockwise as seen from its front.
struct NavMeshTriangles {
    std::vector<Vector3> vertices;
    std::vector<int> indices;
};

enum class NavMeshShape {
    Box,
    Sphere,
    Capsule,  // along its local y
    Mesh,
    ModifierBox,  // no ground of its own: gives its area to the ground inside
};

// One piece of the geometry that a mesh is built from.
struct NavMeshSource {
    NavMeshShape shape = NavMeshShape::Box;
    Matrix4x4 transform = Matrix4x4::Identity;  // local to world
    Vector3 size = Vector3::One;                // over all, without the transform's scale
    std::shared_ptr<const NavMeshTriangles> mesh;
    int area = NavMeshArea::Walkable;
    Ptr<Component> component;  // where it came from; its object has the name, the layer and the tag
};

}  // namespace platform
