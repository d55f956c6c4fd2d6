/*
 * Collects what callers want of an object's position and rotation in one pending request and
 * carries it out in UpdateMove, through the functions given at construction. The request is used
 * up by each update, so callers renew it for as long as they want to steer. Rotation comes from an
 * explicit request, else from the direction of the way, else from the fallback, and is mostly
 * approached gradually. WarpPosition skips all this and places the object at once.
 */
#include "world/movement/MoveCharacterModule.h"

#include "framework/core/TimeEx.h"
#include "world/movement/NavMeshController.h"

namespace game::world {

void MoveCharacterModule::SetMovePosition(std::optional<Vector3> position,
                                          std::optional<Vector3> directionVelocity, float rotationThreshold,
                                          std::shared_ptr<const IValidationAdapter> validationAdapter) {
    _request.movePosition = position;
    _request.directionVelocity = directionVelocity;
    _request.rotationThreshold = rotationThreshold;
    // One adapter covers the whole request: a later SetMoveRotation replaces it, even with null,
    // and the new one then decides on the position too.
    _request.validationAdapter = std::move(validationAdapter);
}

void MoveCharacterModule::SetMoveRotation(std::optional<Quaternion> rotation, MoveCharacterRotationType type,
                                          std::shared_ptr<const IValidationAdapter> validationAdapter) {
    _request.moveRotation = rotation;
    _moveRotationType = type;
    _request.validationAdapter = std::move(validationAdapter);
}

void MoveCharacterModule::WarpPosition(std::optional<Vector3> position, std::optional<Quaternion> rotation) {
    Place(position, rotation);
    // Drops the pending request, or the next UpdateMove would take the object away from where it
    // was just put.
    _request = {};
}

void MoveCharacterModule::Place(const std::optional<Vector3>& position,
                                const std::optional<Quaternion>& rotation) const {
    if (_setPositionAndRotationFunc) _setPositionAndRotationFunc(position, rotation);
}

void MoveCharacterModule::UpdateMove() {
    // Taken out before the checks, so a refused request is gone too and isn't tried again in the
    // next frame.
    const Request request = std::exchange(_request, {});
    if (!_getCurrentPositionFunc || !_getCurrentRotationFunc) return;
    if (request.validationAdapter && !request.validationAdapter->IsValid()) return;

    const Vector3 current = _getCurrentPositionFunc();
    const Vector3 target = request.movePosition.value_or(current);
    if (IsIgnoreRotation) return Place(target, std::nullopt);
    Place(target, RotationFor(request, request.directionVelocity.value_or(target - current),
                              _getCurrentRotationFunc()));
}

Quaternion MoveCharacterModule::RotationFor(const Request& request, const Vector3& way,
                                            const Quaternion& current) const {
    Quaternion wanted = current;
    if (request.moveRotation) {
        wanted = *request.moveRotation;
        // Default turns at once; any other type goes on to the gradual turn below.
        if (_moveRotationType == MoveCharacterRotationType::Default) return wanted;
    } else if (way.SqrMagnitude() > request.rotationThreshold * request.rotationThreshold) {
        // A way above the threshold can still be too short for a look rotation. The current one is
        // then kept, and the fallback isn't asked.
        wanted = MoveCharacterHelper::CalcLookRotation_Velocity(way, current).value_or(current);
    } else if (_getFallbackRotationFunc) {
        wanted = _getFallbackRotationFunc().value_or(current);
    }
    constexpr float c_same = 0.999999f;
    // Close enough to end the turn exactly on the wanted rotation instead of creeping towards it.
    if (Quaternion::Dot(current, wanted) > c_same) return wanted;
    // With a MoveRotationLerp of 8, a rate of 1 and a frame of 0.02 s the factor is 0.16: each
    // frame covers that part of what is left, so the turn slows towards its end.
    return Quaternion::Lerp(current, wanted,
                            MoveRotationLerp * RotationSpeedRate * TimeEx::GameClampUnscaledDeltaTime());
}

MoveNavMeshCharacterModule::MoveNavMeshCharacterModule(Ptr<Transform> transform,
                                                       GetNavMeshController getNavMeshControllerFunc,
                                                       GetFallbackRotation getFallbackRotationFunc)
    : MoveCharacterModule(
          [transform] { return transform->Position(); }, [transform] { return transform->Rotation(); },
          [transform, getNavMeshControllerFunc = std::move(getNavMeshControllerFunc)](
              const std::optional<Vector3>& position, const std::optional<Quaternion>& rotation) {
              if (rotation) transform->SetRotation(*rotation);
              if (!position) return;
              transform->SetPosition(*position);
              const auto controller = getNavMeshControllerFunc ? getNavMeshControllerFunc() : nullptr;
              // A position that the controller itself supplied matches and needs no warp. For any
              // other the agent is taken along, or it would go on from its old place.
              if (controller && controller->RawNextPosition() != *position) controller->Warp(*position);
          },
          std::move(getFallbackRotationFunc)) {}

std::optional<Quaternion> MoveCharacterHelper::CalcLookRotation_Velocity(const Vector3& velocity,
                                                                         const Quaternion& currentRotation,
                                                                         float minVelocity) {
    // With a GameTimeRate of 0.5 and a minimum of 0.01, a way of up to 0.005 has no direction.
    // Height counts here but not in the rotation: a way straight up passes and keeps the current
    // one.
    const float least = TimeEx::GameTimeRate() * minVelocity;
    if (velocity.SqrMagnitude() <= least * least) return std::nullopt;
    const Vector3 forward{velocity.x, 0, velocity.z};
    return forward == Vector3::Zero ? currentRotation : Quaternion::LookRotation(forward);
}

}  // namespace game::world
