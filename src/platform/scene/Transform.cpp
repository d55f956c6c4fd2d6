#include "platform/scene/Transform.h"

#include "platform/template/Template.h"

namespace platform {

namespace {

const ComponentType<Transform> s_type;

Vector3 Multiply(const Vector3& a, const Vector3& b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
// A flat parent (scale 0) leaves the value as it is instead of making it infinite.
Vector3 Divide(const Vector3& a, const Vector3& b) {
    return {b.x != 0 ? a.x / b.x : a.x, b.y != 0 ? a.y / b.y : a.y, b.z != 0 ? a.z / b.z : a.z};
}

// How a turn looks in a space that a negative scale mirrors.
Quaternion Mirror(const Quaternion& turn, const Vector3& scale) {
    const float x = std::copysign(1.0f, scale.x), y = std::copysign(1.0f, scale.y),
                z = std::copysign(1.0f, scale.z);
    return {turn.x * y * z, turn.y * x * z, turn.z * x * y, turn.w};
}
Quaternion Below(const Transform* parent, const Quaternion& rotation) {
    return parent ? Mirror(parent->Rotation().Inverse() * rotation, parent->LossyScale()) : rotation;
}

}  // namespace

const Transform* Transform::ParentRaw() const {
    const auto object = GetSceneObject();
    const auto* owner = object.Get();
    if (!owner) return nullptr;
    const auto* parent = owner->_parent.Get();
    return parent ? parent->_transform.Get() : nullptr;
}

// Animations move most things several times a frame. Where nobody has looked since the last time, nobody
// below has either, and all are marked already.
void Transform::MarkMoved() {
    if (_matrixValid) MarkTree(GetSceneObject().Get());
}

void Transform::MarkTree(const SceneObject* owner) {
    ++_version;
    _matrixValid = false;
    for (auto* listener : _moveListeners) listener->OnMoved();
    if (!owner) return;
    for (const auto& child : owner->_children) {
        auto* below = child->_transform.Get();
        if (below && below->_matrixValid) below->MarkTree(child.Get());
    }
}

void Transform::AddMoveListener(MoveListener& listener) {
    _moveListeners.push_back(&listener);
    LocalToWorld();
}

// Whoever stands still is often put into his place in each frame: nothing below him has moved then.
void Transform::SetLocalPosition(const Vector3& position) {
    const bool isMoved = !position.Equals(_position);
    _position = position;
    OnPlaced();
    if (isMoved) MarkMoved();
}

void Transform::SetLocalRotation(const Quaternion& rotation) {
    // Or what turns a little each frame would grow or shrink in time.
    const auto turn = rotation.Normalized();
    const bool isTurned = !turn.Equals(_rotation);
    _rotation = turn;
    OnPlaced();
    if (isTurned) MarkMoved();
}

void Transform::SetLocalScale(const Vector3& scale) {
    if (scale.Equals(_scale)) return;  // as most animations set it in most frames
    _scale = scale;
    OnPlaced();
    MarkMoved();
}

void Transform::ResetLocal() {
    _rotation = Quaternion::Identity;
    _scale = {1, 1, 1};
    _position = {0, 0, 0};
    OnPlaced();
    MarkMoved();
}

Vector3 Transform::Position() const {
    const auto* parent = ParentRaw();
    return parent ? parent->TransformPoint(_position) : _position;
}

Quaternion Transform::Rotation() const {
    auto rotation = _rotation;
    const auto owner = GetSceneObject();
    for (const auto* object = owner ? owner->_parent.Get() : nullptr; object;
         object = object->_parent.Get()) {
        if (const auto* parent = object->_transform.Get())
            rotation = parent->_rotation * Mirror(rotation, parent->_scale);
    }
    return rotation;
}

Vector3 Transform::LossyScale() const {
    auto scale = _scale;
    for (const auto* parent = ParentRaw(); parent; parent = parent->ParentRaw())
        scale = Multiply(scale, parent->_scale);
    return scale;
}

void Transform::SetPosition(const Vector3& position) {
    const auto* parent = ParentRaw();
    SetLocalPosition(parent ? parent->InverseTransformPoint(position) : position);
}

void Transform::SetRotation(const Quaternion& rotation) { SetLocalRotation(Below(ParentRaw(), rotation)); }

void Transform::SetPositionAndRotation(const Vector3& position, const Quaternion& rotation) {
    SetRotation(rotation);
    SetPosition(position);
}

void Transform::SetLossyScale(const Vector3& scale) {
    const auto* parent = ParentRaw();
    SetLocalScale(parent ? Divide(scale, parent->LossyScale()) : scale);
}

void Transform::Translate(const Vector3& offset, bool local) {
    SetPosition(Position() + (local ? TransformDirection(offset) : offset));
}

void Transform::Rotate(const Vector3& angles, bool local) {
    const auto turn = Quaternion::Euler(angles);
    if (local) {
        SetLocalRotation(_rotation * turn);
    } else {
        SetRotation(turn * Rotation());
    }
}

void Transform::RotateAround(const Vector3& point, const Vector3& axis, float angle) {
    const auto turn = Quaternion::AngleAxis(angle, axis);
    SetPositionAndRotation(point + turn * (Position() - point), turn * Rotation());
}

void Transform::LookAt(const Vector3& point, const Vector3& up) {
    SetRotation(Quaternion::LookRotation(point - Position(), up));
}

const Matrix4x4& Transform::LocalToWorld() const {
    if (!_matrixValid) {
        const auto local = Matrix4x4::TRS(_position, _rotation, _scale);
        const auto* parent = ParentRaw();
        _localToWorld = parent ? parent->LocalToWorld() * local : local;
        _matrixValid = true;
    }
    return _localToWorld;
}

Matrix4x4 Transform::WorldToLocal() const { return LocalToWorld().Inverse(); }
Vector3 Transform::TransformPoint(const Vector3& local) const { return LocalToWorld().MultiplyPoint(local); }

Vector3 Transform::InverseTransformPoint(const Vector3& world) const {
    const auto* parent = ParentRaw();
    const auto inParent = parent ? parent->InverseTransformPoint(world) : world;
    return Divide(_rotation.Inverse() * (inParent - _position), _scale);
}

Ptr<Transform> Transform::Parent() const {
    const auto parent = GetSceneObject()->Parent();
    return parent ? parent->GetTransform() : nullptr;
}

void Transform::SetParent(Ptr<Transform> parent, bool keepWorldPlacement) {
    GetSceneObject()->SetParent(parent ? parent->GetSceneObject() : nullptr, keepWorldPlacement);
}

size_t Transform::ChildCount() const { return GetSceneObject()->ChildCount(); }

Ptr<Transform> Transform::Child(size_t index) const {
    const auto child = GetSceneObject()->Child(index);
    return child ? child->GetTransform() : nullptr;
}

Ptr<Transform> Transform::Find(std::string_view path) const {
    const auto found = GetSceneObject()->Find(path);
    return found ? found->GetTransform() : nullptr;
}

void Transform::CopyState(const Component& original) { TakeOver(static_cast<const Transform&>(original)); }

void Transform::TakeOver(const Transform& plain) {
    _position = plain._position;
    _rotation = plain._rotation;
    _scale = plain._scale;
    OnPlaced();
    MarkTree(GetSceneObject().Get());  // what lies below has known another transform in this place
}

void Transform::TellResized() { GetSceneObject()->TellResized(); }

void Transform::BeforeParentChange(bool keepWorldPlacement) {
    if (keepWorldPlacement) _kept = {Position(), Rotation(), LossyScale()};
}

void Transform::AfterParentChange(bool keepWorldPlacement) {
    OnAdopted();
    MarkMoved();
    if (!keepWorldPlacement) return;
    SetLossyScale(_kept.scale);
    SetPositionAndRotation(_kept.position, _kept.rotation);
}

}  // namespace platform
