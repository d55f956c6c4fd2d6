#pragma once

#include <optional>
#include <vector>

#include "framework/Platform.h"
#include "framework/settings/GameConfigParam.h"

namespace platform {
class NavMeshAgent;
}

namespace game::world {

// How far a mover went between two updates, and the mean of the last few times.
class LastMove {
public:
    Vector3 Velocity;         // distance per update
    Vector3 VelocityAverage;  // of the last VelocityAverageCount ones
    int VelocityAverageCount = GameConfigParam::NavMesh_LastMoveVelocityAverageCount;

    // Measures from the stored position, which is then the next one. Without an enabled agent, both forget.
    void UpdateVelocity(const NavMeshAgent& agent, const Vector3& nextPosition);
    void UpdateNextPosition(const NavMeshAgent& agent, const Vector3& nextPosition);
    void Reset();

private:
    std::optional<Vector3> _nextPosition;
    std::vector<Vector3> _velocityAverageQueue;  // oldest first
};

}  // namespace game::world
