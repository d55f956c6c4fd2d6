#pragma once

#include "world/common/GameUtility.h"
#include "world/movement/NavMeshAgentInfo.h"

namespace game::battle {

// With whose feet somebody asks the floor's navigation mesh: the agent type, the areas that he may cross, and
// what each costs him (absent: what the mesh says).
struct InGameNavMeshPathSamplingParam {
    int AgentTypeIndex = -1;
    int AreaMask = 0;
    std::optional<world::NavMeshOverrideAreaCostParam> AreaCostParam;

    bool IsValid() const { return AgentTypeIndex >= 0 && AreaMask >= 0; }

    // The nearest point of the mesh, if it is near enough.
    std::optional<Vector3> SamplePosition(const Vector3& targetPosition, float maxDistance = 5) const {
        return world::GameUtility::GetNavMeshSamplePosition_Index(AgentTypeIndex, targetPosition, maxDistance,
                                                                  AreaMask);
    }
    // True when the straight way is blocked.
    bool Raycast(const Vector3& source, const Vector3& target, NavMeshHit& hit) const {
        return world::GameUtility::NavMeshRaycast_Index(AgentTypeIndex, source, target, hit, AreaMask);
    }
};

}  // namespace game::battle
