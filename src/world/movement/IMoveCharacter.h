#pragma once

#include <memory>
#include <optional>

#include "framework/Platform.h"
#include "framework/pooling/ValidationAdapter.h"
#include "platform/math/Quaternion.h"

namespace game::world {

enum class MoveCharacterRotationType {
    Default = 0,    // a requested rotation counts at once
    Interpolation,  // it is turned to bit by bit
};

// Places and turns a moving thing's scene object. A request holds for one update, and only while its adapter
// is valid.
struct IMoveCharacter {
    virtual ~IMoveCharacter() = default;
    // The direction is what the object turns to when it is longer than the threshold.
    virtual void SetMovePosition(std::optional<Vector3> position,
                                 std::optional<Vector3> directionVelocity = std::nullopt,
                                 float rotationThreshold = 0,
                                 std::shared_ptr<const IValidationAdapter> validationAdapter = nullptr) = 0;
    virtual void SetMoveRotation(std::optional<Quaternion> rotation,
                                 MoveCharacterRotationType type = MoveCharacterRotationType::Default,
                                 std::shared_ptr<const IValidationAdapter> validationAdapter = nullptr) = 0;
    virtual void WarpPosition(std::optional<Vector3> position = std::nullopt,
                              std::optional<Quaternion> rotation = std::nullopt) = 0;
};

}  // namespace game::world
