/*
 * Declares the contract that cuts a wanted camera move down to an opened area, and the spring that
 * brings the view back. A caller hands each move to AdjustMoveDelta and gets the wanted and the
 * allowed move back together. The spring is itself a velocity source, so its move can be added to
 * those of flicks and drags. It refers back to the restriction, whose AreaInForce also supplies
 * the focused area and the safe bounds given to callers.
 */
#pragma once

#include "platform/container/Inject.h"
#include "platform/math/Bounds.h"
#include "world/map/WorldMapCameraVelocities.h"

namespace game::world {

class CloudCalculator;
class CloudChecker;

enum class WorldMapCameraMoveRestrictionType { RestrictMovableArea = 0, AllowTemporaryMovableArea = 1 };

// An open cell, and how far the view may leave it: for the moment, and for good.
struct MoveArea {
    // All three have the same type, so a positional initializer with two of them swapped still
    // compiles; keep the order when building one.
    Bounds CloudArea, MovableArea, MovableSafeArea;
};

struct IWorldMapCameraCloudRepulsionVelocity {
    virtual ~IWorldMapCameraCloudRepulsionVelocity() = default;
    virtual void Setup(float stopVelocity) = 0;
    virtual bool StartRepulsion() = 0;  // false when the view is where it may stay
};

// Keeps the view over the open part of the sea.
struct IWorldMapCameraMoveRestriction {
    virtual ~IWorldMapCameraMoveRestriction() = default;
    virtual void SetupWorldCamera(const Vector3& startPosition, std::function<Vector3()> getCameraPosition,
                                  const std::function<Vector3()>& getCameraForward) = 0;
    virtual WorldMapCameraMoveDelta AdjustMoveDelta(Vector2 moveDelta,
                                                    WorldMapCameraMoveRestrictionType restrictionType) = 0;
    virtual void Reset() = 0;
    virtual Ptr<IWorldMapCameraCloudRepulsionVelocity> GetCloudRepulsionVelocity() const = 0;
    virtual Bounds FocusedOpenedCloudArea() const = 0;
};

class WorldMapCameraMoveRestriction final : public Object, public Implements<IWorldMapCameraMoveRestriction> {
public:
    static constexpr int CloudMaxSearchCount = 3;

    // Springs back into the open part.
    class WorldMapCameraCloudRepulsionVelocity final
        : public Object,
          public Implements<IWorldMapCameraVelocity, IWorldMapCameraCloudRepulsionVelocity> {
    public:
        explicit WorldMapCameraCloudRepulsionVelocity(const WorldMapCameraMoveRestriction& owner)
            : _owner(owner) {}
        void Setup(float stopVelocity) override { _stopVelocity = stopVelocity; }
        bool StartRepulsion() override;
        void Update() override;
        Vector2 MoveDelta() const override { return _moveDelta; }
        void Reset() override;
        // Both have to compare equal to zero before the spring counts as at rest. The stop
        // velocity isn't looked at here, so a small leftover still reads as movement.
        bool IsMoving() const override { return !(_moveVelocity == Vector2() && _moveDelta == Vector2()); }
        Vector2 RemainVelocity() const override { return _moveVelocity; }

    private:
        // A plain reference doesn't keep the owner alive: a pointer got from
        // GetCloudRepulsionVelocity must not be used to reach the area once the owner is gone.
        const WorldMapCameraMoveRestriction& _owner;  // which owns it
        Vector2 _moveVelocity, _moveDelta;
        float _stopVelocity = 0;
        // Empty means that there is no goal, which leaves the origin usable as a real one.
        std::optional<Vector3> _goalPosition;
    };

    void SetupWorldCamera(const Vector3& startPosition, std::function<Vector3()> getCameraPosition,
                          const std::function<Vector3()>& getCameraForward) override;
    WorldMapCameraMoveDelta AdjustMoveDelta(Vector2 moveDelta,
                                            WorldMapCameraMoveRestrictionType restrictionType) override;
    // Leaves the area and the base position as they are; the spring has a Reset of its own.
    void Reset() override {}
    Ptr<IWorldMapCameraCloudRepulsionVelocity> GetCloudRepulsionVelocity() const override {
        return _repulsionVelocity;
    }
    Bounds FocusedOpenedCloudArea() const override { return AreaInForce().CloudArea; }
    Vector3 TargetPosition() const;  // what the camera looks at
    Bounds NearestSafeBounds() const { return AreaInForce().MovableSafeArea; }

private:
    MoveArea AreaInForce() const;
    MoveArea AreaAt(const Vector3& position) const;
    MoveArea NearestOpenedArea(const Vector3& target) const;
    MoveArea RaycastMove(const MoveArea& area, Vector3 destination) const;

    Inject<CloudCalculator> _cloudCalculator;
    Inject<CloudChecker> _cloudChecker;
    Ref<WorldMapCameraCloudRepulsionVelocity> _repulsionVelocity;
    Vector3 _basePosition;
    // Kept for later calls, so whatever the function captures must live as long as this object may
    // ask it.
    std::function<Vector3()> _getCameraPosition;
    Vector3 _cameraToTargetOffset;
    MoveArea _focusedOpenedBounds;
};

}  // namespace game::world
