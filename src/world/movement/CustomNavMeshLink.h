#pragma once

#include "platform/navigation/NavMeshLink.h"

namespace game::world {

// A link that is crossed at a speed of its own; at once when the rate is negative or infinite.
class CustomNavMeshLink final : public platform::NavMeshLink {
public:
    float MoveSpeedRate() const { return _moveSpeedRate; }
    void SetMoveSpeedRate(float rate) { _moveSpeedRate = rate; }

private:
    platform::Serialized<float> _moveSpeedRate{"MoveSpeedRate", 1.0f};
};

}  // namespace game::world
