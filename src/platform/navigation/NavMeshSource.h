#pragma once

#include "platform/math/Matrix4x4.h"
#include "platform/math/Mesh.h"
#include "platform/navigation/NavMeshSettings.h"
#include "platform/object/Object.h"

namespace platform {

class Component;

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
    Ref<Mesh> mesh;
    int area = NavMeshArea::Walkable;
    Ptr<Component> component;  // where it came from; its object has the name, the layer and the tag
};

}  // namespace platform
