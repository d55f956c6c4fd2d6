#pragma once

#include <functional>

#include "framework/settings/MotionParams.h"
#include "platform/object/Implements.h"
#include "platform/scene/Transform.h"
#include "world/movement/IMoveCharacter.h"

namespace game::world {

class NavMeshController;

// Places an object where the last request wants it, and turns it smoothly to where it goes. The owner calls
// UpdateMove once a frame; a frame without a request leaves the object where it is.
class MoveCharacterModule : public Object, public Implements<IMoveCharacter> {
public:
    using GetPosition = std::function<Vector3()>;
    using GetRotation = std::function<Quaternion()>;
    using SetPlacement = std::function<void(const std::optional<Vector3>&, const std::optional<Quaternion>&)>;
    // While there is nowhere to turn to.
    using GetFallbackRotation = std::function<std::optional<Quaternion>()>;

    MoveCharacterModule(GetPosition getCurrentPositionFunc, GetRotation getCurrentRotationFunc,
                        SetPlacement setPositionAndRotationFunc,
                        GetFallbackRotation getFallbackRotationFunc = nullptr)
        : _getCurrentPositionFunc(std::move(getCurrentPositionFunc)),
          _getCurrentRotationFunc(std::move(getCurrentRotationFunc)),
          _setPositionAndRotationFunc(std::move(setPositionAndRotationFunc)),
          _getFallbackRotationFunc(std::move(getFallbackRotationFunc)) {}

    void SetMovePosition(std::optional<Vector3> position,
                         std::optional<Vector3> directionVelocity = std::nullopt, float rotationThreshold = 0,
                         std::shared_ptr<const IValidationAdapter> validationAdapter = nullptr) override;
    void SetMoveRotation(std::optional<Quaternion> rotation,
                         MoveCharacterRotationType type = MoveCharacterRotationType::Default,
                         std::shared_ptr<const IValidationAdapter> validationAdapter = nullptr) override;
    void WarpPosition(std::optional<Vector3> position = std::nullopt,
                      std::optional<Quaternion> rotation = std::nullopt) override;
    void UpdateMove();

    float MoveRotationLerp = 8;  // the part of a turn that is made in a second
    bool IsIgnoreRotation = false;
    float RotationSpeedRate = 1;
    void SetRotationSpeedRate(float rate) { RotationSpeedRate = rate; }

private:
    struct Request {
        std::optional<Vector3> movePosition, directionVelocity;
        float rotationThreshold = 0;
        std::optional<Quaternion> moveRotation;
        std::shared_ptr<const IValidationAdapter> validationAdapter;  // the last writer's
    };

    void Place(const std::optional<Vector3>& position, const std::optional<Quaternion>& rotation) const;
    Quaternion RotationFor(const Request& request, const Vector3& way, const Quaternion& current) const;

    Request _request;
    MoveCharacterRotationType _moveRotationType = MoveCharacterRotationType::Default;
    GetPosition _getCurrentPositionFunc;
    GetRotation _getCurrentRotationFunc;
    SetPlacement _setPositionAndRotationFunc;
    GetFallbackRotation _getFallbackRotationFunc;
};

// For an object with a navigation agent, which is taken along to wherever the object is put.
class MoveNavMeshCharacterModule : public MoveCharacterModule {
public:
    using GetNavMeshController = std::function<Ptr<NavMeshController>()>;

    explicit MoveNavMeshCharacterModule(Ptr<Transform> transform,
                                        GetNavMeshController getNavMeshControllerFunc = nullptr,
                                        GetFallbackRotation getFallbackRotationFunc = nullptr);
};

// Where to look when going; none for a way too short to have a direction.
struct MoveCharacterHelper {
    static std::optional<Quaternion> CalcLookRotation_Velocity(const Vector3& velocity,
                                                               const Quaternion& currentRotation,
                                                               float minVelocity = 0.01f);
    static std::optional<Quaternion> CalcLookRotation_Target(const Vector3& target, const Vector3& current,
                                                             const Quaternion& currentRotation,
                                                             float minVelocity = 0.01f) {
        return CalcLookRotation_Velocity(target - current, currentRotation, minVelocity);
    }
};

}  // namespace game::world
