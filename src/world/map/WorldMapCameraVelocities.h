#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/object/Implements.h"

namespace game::world {

// What moves the camera of the map: sources whose moves of a frame are added up. Two-dimensional vectors are
// (x, z).
struct IWorldMapCameraVelocity {
    virtual ~IWorldMapCameraVelocity() = default;
    virtual void Update() = 0;  // once a frame
    virtual Vector2 MoveDelta() const = 0;
    virtual void Reset() = 0;
    virtual bool IsMoving() const = 0;
    virtual Vector2 RemainVelocity() const = 0;
};

// A move as it was wanted, and as it is allowed.
struct WorldMapCameraMoveDelta {
    Vector2 Requested, Restricted;
    bool IsRestricted = false;

    static WorldMapCameraMoveDelta Free(Vector2 delta) { return {delta, delta, false}; }
    std::string ToString() const;
};

// Glides on after the finger was lifted.
class WorldMapCameraFlickMoveVelocity final : public Object, public Implements<IWorldMapCameraVelocity> {
public:
    explicit WorldMapCameraFlickMoveVelocity(std::function<float()> attenuationGetter)
        : _attenuationGetter(std::move(attenuationGetter)) {}
    void SetVelocity(Vector2 velocity);  // what is slow on an axis doesn't count

    void Update() override;
    Vector2 MoveDelta() const override;
    void Reset() override { _flickMoveRemainVelocity = {}; }
    bool IsMoving() const override { return !(_flickMoveRemainVelocity == Vector2()); }
    Vector2 RemainVelocity() const override { return _flickMoveRemainVelocity; }

private:
    std::function<float()> _attenuationGetter;
    Vector2 _flickMoveRemainVelocity;
};

// Keeps the place that was touched first under the finger. Where the way was blocked, it brakes.
class WorldMapCameraDragSyncVelocity final : public Object, public Implements<IWorldMapCameraVelocity> {
public:
    WorldMapCameraDragSyncVelocity(float stopVelocity, float brakeAttenuation)
        : _stopVelocity(stopVelocity), _brakeAttenuation(brakeAttenuation) {}
    void SetTargetPosition(const Vector3& position);
    void SetTouchPosition(const Vector3& position) { _touchPosition = position; }
    void SetRestriction(const WorldMapCameraMoveDelta& delta);

    void Update() override;
    Vector2 MoveDelta() const override { return _moveDelta; }
    void Reset() override;
    bool IsMoving() const override { return _targetPosition || _stopVelocity < _moveDelta.SqrMagnitude(); }
    Vector2 RemainVelocity() const override { return _moveDelta; }

private:
    float _stopVelocity;
    std::optional<Vector3> _targetPosition, _touchPosition;
    Vector2 _moveDelta;
    Vector3 _brakeTargetDirection;
    float _brakePower = 0;
    float _brakeAttenuation;
};

class WorldMapCameraVelocityCollection {
public:
    void Add(Ptr<IWorldMapCameraVelocity> velocity) { _velocities.push_back(std::move(velocity)); }
    Vector2 UpdateVelocity();  // gives the sum
    bool IsMoving() const;
    float CurrentVelocity() const { return _moveVelocity; }
    void ClearVelocity(const std::function<bool(const IWorldMapCameraVelocity&)>& filter = nullptr);
    float RemainVelocitySize() const;  // the sum of the squares

private:
    float _moveVelocity = 0;
    std::vector<Ptr<IWorldMapCameraVelocity>> _velocities;
};

}  // namespace game::world
