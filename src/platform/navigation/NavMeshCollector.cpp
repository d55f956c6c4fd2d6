/*
 * Walks a scene tree and gathers the pieces that a navigation mesh is built from, either colliders
 * or the meshes of renderers. Collect goes down the tree and decides which objects count, by
 * activity, layer and markup, while Describe and its helpers turn a single component into a shape
 * with a placement and a size. A helper fills the source it is given and returns whether it may be
 * used, so a refused source is dropped half filled.
 */
#include "platform/navigation/NavMeshCollector.h"

#include <algorithm>
#include <cmath>

#include "platform/camera/Renderer.h"
#include "platform/physics/Collider.h"
#include "platform/scene/Layers.h"

namespace platform {
namespace {

bool DescribeMesh(const Ptr<Mesh>& mesh, const Transform& transform, NavMeshSource& source) {
    source.shape = NavMeshShape::Mesh;
    source.transform = transform.LocalToWorld();
    source.mesh = Ref<Mesh>::Share(mesh);
    return static_cast<bool>(mesh);
}

// False for a shape that nobody can stand on.
bool DescribeCollider(const Collider& collider, NavMeshSource& source) {
    const auto& transform = *collider.GetTransform();
    const Vector3 lossy = transform.LossyScale();
    // A mirrored object has a negative scale, but a size has to stay positive.
    const Vector3 scale{std::abs(lossy.x), std::abs(lossy.y), std::abs(lossy.z)};
    if (const auto* box = dynamic_cast<const BoxCollider*>(&collider)) {
        source.shape = NavMeshShape::Box;
        // The matrix already holds the object's scale, so the size below is left unscaled.
        source.transform =
            transform.LocalToWorld() * Matrix4x4::TRS(box->Center(), Quaternion::Identity, Vector3::One);
        source.size = box->Size();
        return true;
    }
    if (const auto* sphere = dynamic_cast<const SphereCollider*>(&collider)) {
        source.shape = NavMeshShape::Sphere;
        source.transform =
            Matrix4x4::TRS(transform.TransformPoint(sphere->Center()), Quaternion::Identity, Vector3::One);
        // A sphere stays round under an uneven scale by taking the largest axis: radius 0.5 at
        // scale (1, 2, 3) gives a diameter of 3.
        source.size = Vector3::One * (sphere->Radius() * 2 * std::max({scale.x, scale.y, scale.z}));
        return true;
    }
    if (const auto* capsule = dynamic_cast<const CapsuleCollider*>(&collider)) {
        const int axis = capsule->Axis();
        Vector3 along;
        along[axis] = 1;
        // The two axes across share the larger of their scales. With axis 1, radius 0.5, height 2
        // and scale (1, 3, 2) the width is 2 and the size becomes (2, 6, 2).
        const float width = capsule->Radius() * 2 * std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
        source.shape = NavMeshShape::Capsule;
        // The size has its height along y, so the rotation turns up onto the capsule's own axis.
        source.transform = Matrix4x4::TRS(
            transform.TransformPoint(capsule->Center()),
            transform.Rotation() * Quaternion::FromToRotation(Vector3::Up, along), Vector3::One);
        source.size = {width, capsule->Height() * scale[axis], width};
        return true;
    }
    if (const auto* surface = dynamic_cast<const MeshCollider*>(&collider)) {
        return DescribeMesh(surface->GetMesh(), transform, source);
    }
    return false;
}

// False for a component that is no ground.
bool Describe(const Component& component, NavMeshGeometry geometry, NavMeshSource& source) {
    if (!component.IsActiveAndEnabled()) return false;
    if (geometry == NavMeshGeometry::Colliders) {
        const auto* collider = dynamic_cast<const Collider*>(&component);
        return collider && !collider->IsTrigger() && DescribeCollider(*collider, source);
    }
    const auto holder =
        dynamic_cast<const Renderer*>(&component) ? component.GetComponent<MeshHolder>() : nullptr;
    return holder && DescribeMesh(holder->GetMesh(), *component.GetTransform(), source);
}

// If several markups name the same object, the first in the list wins. The result points into the
// list.
const NavMeshMarkup* FindMarkup(const SceneObject& object, const std::vector<NavMeshMarkup>& markups) {
    for (const SceneObject* above = &object; above && !markups.empty(); above = above->Parent().Get()) {
        for (const auto& markup : markups) {
            if (markup.root.Get() == above) return &markup;
        }
    }
    return nullptr;
}

void Collect(const SceneObject& object, int layerMask, int defaultArea,
             const std::vector<NavMeshMarkup>& markups, NavMeshGeometry geometry,
             std::vector<NavMeshSource>& sources) {
    if (!object.IsActiveInHierarchy()) return;
    if (Layers::Contains(layerMask, object.Layer())) {
        const auto* markup = FindMarkup(object, markups);
        for (const auto& component : object.Components()) {
            // Only this object's own components are left out. Its children are still visited,
            // since a markup nearer to them may let them in again.
            if (markup && markup->isIgnored) break;
            NavMeshSource source;
            // This tests whether an area was given, not its value, so area 0 counts too.
            source.area = markup && markup->area ? *markup->area : defaultArea;
            source.component = component;
            if (Describe(*component, geometry, source)) sources.push_back(std::move(source));
        }
    }
    for (const auto& child : object.Children()) {
        Collect(*child, layerMask, defaultArea, markups, geometry, sources);
    }
}

}  // namespace

std::vector<NavMeshSource> CollectNavMeshSources(const SceneObject& root, int layerMask, int defaultArea,
                                                 const std::vector<NavMeshMarkup>& markups,
                                                 NavMeshGeometry geometry) {
    std::vector<NavMeshSource> sources;
    Collect(root, layerMask, defaultArea, markups, geometry, sources);
    return sources;
}

}  // namespace platform
