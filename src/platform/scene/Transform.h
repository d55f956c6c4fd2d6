#pragma once

#include <vector>

#include "platform/math/Matrix4x4.h"
#include "platform/math/Quaternion.h"
#include "platform/math/Vector3.h"
#include "platform/scene/Component.h"

namespace platform {

// Hears at once when a transform's world placement changes, own or inherited. Further changes are told only
// after somebody has asked for the new placement.
class MoveListener {
public:
    virtual void OnMoved() = 0;

protected:
    ~MoveListener() = default;
};

// Where a scene object is: every object has one. Local values count from the parent, world values from the
// scene.
class Transform : public Component {
public:
    Vector3 LocalPosition() const { return _position; }
    Quaternion LocalRotation() const { return _rotation; }
    Vector3 LocalEulerAngles() const { return _rotation.EulerAngles(); }
    Vector3 LocalScale() const { return _scale; }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalEulerAngles(const Vector3& angles) { SetLocalRotation(Quaternion::Euler(angles)); }
    void SetLocalScale(const Vector3& scale);
    void ResetLocal();  // no offset, no turn, scale 1

    Vector3 Position() const;
    Quaternion Rotation() const;
    Vector3 EulerAngles() const { return Rotation().EulerAngles(); }
    Vector3 LossyScale() const;  // of the whole chain, without the skew that turned parents cause
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetEulerAngles(const Vector3& angles) { SetRotation(Quaternion::Euler(angles)); }
    void SetPositionAndRotation(const Vector3& position, const Quaternion& rotation);
    void SetLossyScale(const Vector3& scale);  // through the parent's

    Vector3 Forward() const { return Rotation() * Vector3::Forward; }
    Vector3 Right() const { return Rotation() * Vector3::Right; }
    Vector3 Up() const { return Rotation() * Vector3::Up; }

    void Translate(const Vector3& offset, bool local = true);
    void Rotate(const Vector3& angles, bool local = true);
    void RotateAround(const Vector3& point, const Vector3& axis, float angle);
    void LookAt(const Vector3& point, const Vector3& up = Vector3::Up);

    const Matrix4x4& LocalToWorld() const;
    Matrix4x4 WorldToLocal() const;
    Vector3 TransformPoint(const Vector3& local) const;
    Vector3 InverseTransformPoint(const Vector3& world) const;
    Vector3 TransformDirection(const Vector3& local) const { return Rotation() * local; }
    Vector3 InverseTransformDirection(const Vector3& world) const { return Rotation().Inverse() * world; }
    // As above, but the scale does not count.
    Vector3 TransformPointUnscaled(const Vector3& local) const { return Position() + Rotation() * local; }
    Vector3 InverseTransformPointUnscaled(const Vector3& world) const {
        return Rotation().Inverse() * (world - Position());
    }

    // The tree, as the scene objects have it.
    Ptr<Transform> Parent() const;
    void SetParent(Ptr<Transform> parent, bool keepWorldPlacement = true);
    size_t ChildCount() const;
    Ptr<Transform> Child(size_t index) const;
    Ptr<Transform> Find(std::string_view path) const;

    // Another one after any change of the world placement, own or inherited.
    uint32_t Version() const {
        LocalToWorld();
        return _version;
    }
    void AddMoveListener(MoveListener& listener);
    void RemoveMoveListener(MoveListener& listener) { std::erase(_moveListeners, &listener); }

    void CopyState(const Component& original) override;

protected:
    virtual void OnPlaced() {}   // the local values changed
    virtual void OnAdopted() {}  // it joined its object, or the object has another place in the tree
    void TellResized();          // calls the hook of all components on the object

private:
    friend class SceneObject;
    void TakeOver(const Transform& plain);
    void BeforeParentChange(bool keepWorldPlacement);
    void AfterParentChange(bool keepWorldPlacement);
    const Transform* ParentRaw() const;
    void MarkMoved();
    void MarkTree(const SceneObject* owner);

    Vector3 _position;
    Quaternion _rotation;
    Vector3 _scale{1, 1, 1};
    mutable Matrix4x4 _localToWorld;
    mutable bool _matrixValid = false;  // then those above it are valid too
    uint32_t _version = 1;
    std::vector<MoveListener*> _moveListeners;
    struct Placement {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale;
    } _kept;
};

}  // namespace platform
