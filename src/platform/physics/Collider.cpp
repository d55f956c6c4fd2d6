#include "platform/physics/Collider.h"

#include "platform/physics/ColliderWorld.h"
#include "platform/template/Template.h"

namespace platform {

namespace {

const ComponentType<Collider> s_collider;
const ComponentType<BoxCollider> s_boxCollider;
const ComponentType<SphereCollider> s_sphereCollider;
const ComponentType<CapsuleCollider> s_capsuleCollider;
const ComponentType<MeshCollider> s_meshCollider;

uint64_t s_lastOrder = 0;

float Largest(float a, float b) { return Maths::Max(std::abs(a), std::abs(b)); }

}  // namespace

Collider::Collider() : _order(++s_lastOrder) {}
Collider::~Collider() = default;

void Collider::OnEnabled() {
    _placed = std::make_unique<PlacedCollider>(*this);
    GetTransform()->AddMoveListener(*this);
}

void Collider::OnDisabled() {
    _placed.reset();
    if (const auto transform = GetTransform(); transform.Get()) transform.Get()->RemoveMoveListener(*this);
}

void Collider::OnMoved() {
    if (_placed) _placed->Moved();
}

void Collider::ShapeChanged() {
    if (_placed) _placed->Changed();
}

void Collider::SetTrigger(bool trigger) {
    _trigger = trigger;
    ShapeChanged();
}

Ptr<RigidBody> Collider::AttachedBody() const {
    return _placed ? ColliderWorld::Instance().FindBody(GetSceneObject().Get()) : nullptr;
}

Bounds Collider::WorldBounds() const {
    if (!_placed) return {};
    ColliderWorld::Instance().Refresh();
    return _placed->GetBounds();
}

bool Collider::Raycast(const Ray& ray, float maxDistance, RaycastHit& hit) const {
    if (!_placed) return false;
    ColliderWorld::Instance().Refresh();
    return _placed->Raycast({ray.origin, ray.direction.Normalized()}, maxDistance, hit);
}

Vector3 Collider::ClosestPoint(const Vector3& point) const {
    if (!_placed) return point;
    ColliderWorld::Instance().Refresh();
    const auto* shape = _placed->GetShape();
    if (!shape) return point;
    const Vector3 local = _placed->ToLocal(point);
    const Vector3 closest = shape->ClosestPoint(local);
    return closest.Equals(local) ? point : _placed->ToWorld(closest);
}

bool Collider::Contains(const Vector3& point) const {
    if (!_placed) return false;
    ColliderWorld::Instance().Refresh();
    const auto* shape = _placed->GetShape();
    if (!shape || !shape->IsConvex()) return false;
    const Vector3 local = _placed->ToLocal(point);
    return shape->ClosestPoint(local) == local;
}

void BoxCollider::SetCenter(const Vector3& center) {
    _center = center;
    ShapeChanged();
}
void BoxCollider::SetSize(const Vector3& size) {
    _size = size;
    ShapeChanged();
}
std::unique_ptr<ColliderShape> BoxCollider::MakeShape(const Vector3& scale) const {
    return ColliderShape::Box(Vector3::Scale(_size, scale));
}

void SphereCollider::SetCenter(const Vector3& center) {
    _center = center;
    ShapeChanged();
}
void SphereCollider::SetRadius(float radius) {
    _radius = radius;
    ShapeChanged();
}
std::unique_ptr<ColliderShape> SphereCollider::MakeShape(const Vector3& scale) const {
    return ColliderShape::Sphere(std::abs(_radius) * Largest(scale.x, Largest(scale.y, scale.z)));
}

void CapsuleCollider::SetCenter(const Vector3& center) {
    _center = center;
    ShapeChanged();
}
void CapsuleCollider::SetRadius(float radius) {
    _radius = radius;
    ShapeChanged();
}
void CapsuleCollider::SetHeight(float height) {
    _height = height;
    ShapeChanged();
}
std::unique_ptr<ColliderShape> CapsuleCollider::MakeShape(const Vector3& scale) const {
    const int axis = Maths::Clamp<int>(_axis, 0, 2);
    const float width = Largest(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
    return ColliderShape::Capsule(std::abs(_radius) * width, std::abs(_height * scale[axis]), axis);
}

void MeshCollider::SetMesh(Ref<Mesh> mesh) {
    _mesh = std::move(mesh);
    ShapeChanged();
}
void MeshCollider::SetConvex(bool convex) {
    _convex = convex;
    ShapeChanged();
}
void MeshCollider::CopyState(const Component& original) {
    SetMesh(static_cast<const MeshCollider&>(original)._mesh);
}

std::unique_ptr<ColliderShape> MeshCollider::MakeShape(const Vector3& scale) const {
    if (!_mesh) return nullptr;
    return _convex ? ColliderShape::Convex(*_mesh, scale) : ColliderShape::Surface(_mesh, scale);
}

}  // namespace platform
