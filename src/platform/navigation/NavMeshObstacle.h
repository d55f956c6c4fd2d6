#pragma once

#include "platform/navigation/NavMeshParticipant.h"
#include "platform/record/Enum.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {

ENUM(NavMeshObstacleShape, Capsule, Box);

// Something in the way of all agents while it is enabled. Carving cuts it out of the meshes, so that ways
// lead around it; otherwise, and while it moves, agents only step aside.
class NavMeshObstacle final : public Component, private detail::NavMeshParticipant {
public:
    NavMeshObstacleShape Shape() const { return _shape; }
    void SetShape(NavMeshObstacleShape shape) { _shape = shape; }
    const Vector3& Center() const { return _center; }
    void SetCenter(const Vector3& center) { _center = center; }
    const Vector3& Size() const { return _size; }  // of a capsule: the diameter, the height over all
    void SetSize(const Vector3& size) { _size = size; }
    float Radius() const { return _size->x / 2; }
    void SetRadius(float radius) { _size = {radius * 2, _size->y, radius * 2}; }
    float Height() const { return _size->y; }
    void SetHeight(float height) { _size = {_size->x, height, _size->z}; }

    bool IsCarving() const { return _isCarving; }
    void SetCarving(bool isCarving) { _isCarving = isCarving; }
    void SetCarvingWhileMoving(bool isCarving) { _isCarvingWhileMoving = isCarving; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnNavigating(float delta) override;
    detail::NavMeshCut Placement() const;
    void StopCarving();

    Serialized<NavMeshObstacleShape> _shape{"shape", NavMeshObstacleShape::Capsule};
    Serialized<Vector3> _center{"center"};
    Serialized<Vector3> _size{"size", Vector3{1, 2, 1}};
    Serialized<bool> _isCarving{"carving"};
    Serialized<bool> _isCarvingWhileMoving{"carvingWhileMoving"};

    Vector3 _position;  // of the object, a frame ago
    Quaternion _rotation;
    detail::NavMeshCut _carved;
    detail::NavMeshBystander _bystander;
    float _restingTime = 0;
    int _cut = 0;
};

}  // namespace platform
