/*
 * Measures a mover's step from the position stored at the last update and averages the newest
 * steps. UpdateNextPosition shifts that stored position without measuring, which keeps a
 * displacement out of the next step.
 */
#include "world/movement/LastMove.h"

#include <algorithm>

#include "platform/navigation/NavMeshAgent.h"

namespace game::world {

void LastMove::UpdateVelocity(const NavMeshAgent& agent, const Vector3& nextPosition) {
    if (!agent.IsActiveAndEnabled()) return Reset();
    // With no stored position the step is zero, not a jump from the origin.
    Velocity = _nextPosition ? nextPosition - *_nextPosition : Vector3::Zero;
    _nextPosition = nextPosition;

    auto& queue = _velocityAverageQueue;
    if (VelocityAverageCount > 0) queue.push_back(Velocity);
    // If the count was lowered, several go at once: 5 queued with a count of 3 drops the 2 oldest.
    // A count of 0 or less empties the queue.
    const int surplus = static_cast<int>(queue.size()) - std::max(VelocityAverageCount, 0);
    if (surplus > 0) queue.erase(queue.begin(), queue.begin() + surplus);
    VelocityAverage = Vector3::Zero;
    for (const Vector3& velocity : queue) VelocityAverage += velocity;
    if (!queue.empty()) VelocityAverage = VelocityAverage / static_cast<float>(queue.size());
}

void LastMove::UpdateNextPosition(const NavMeshAgent& agent, const Vector3& nextPosition) {
    _nextPosition = agent.IsActiveAndEnabled() ? std::optional(nextPosition) : std::nullopt;
}

void LastMove::Reset() {
    Velocity = VelocityAverage = Vector3::Zero;
    _nextPosition.reset();
    _velocityAverageQueue.clear();
}

}  // namespace game::world
