#pragma once

#include <functional>

#include "framework/pooling/AutoReleaseObject.h"
#include "world/common/GameUtility.h"
#include "world/movement/NavMeshAgentInfo.h"

namespace game::world {
class NavMeshController;
}

namespace game::battle {

// The areas of a battle's floor, and their masks.
struct NavMeshAreaName {
    static constexpr int WALKABLE = 0, NOT_WALKABLE = 1, JUMP = 2, PLAYER_WALKABLE = 4, ENEMY_WALKABLE = 5,
                         PARTY_ROUTE = 6, BREAKABLE = 7;
};
struct NavMeshAreaMaskName {
    static constexpr int WALKABLE = 1, NOT_WALKABLE = 2, JUMP = 4, PLAYER_WALKABLE = 16, ENEMY_WALKABLE = 32,
                         PARTY_ROUTE = 64, BREAKABLE = 128;
};

// With whose feet somebody asks the floor's navigation mesh: the agent type, the areas that he may cross, and
// what each costs him (absent: what the mesh says).
struct InGameNavMeshPathSamplingParam {
    // Finds where a way ends that no edge of the mesh blocks, between two of its corners.
    using RaycastChecker = std::function<std::optional<Vector3>(const InGameNavMeshPathSamplingParam&,
                                                                const Vector3& from, const Vector3& to)>;

    int AgentTypeIndex = -1;
    int AreaMask = 0;
    std::optional<world::NavMeshOverrideAreaCostParam> AreaCostParam;

    bool IsValid() const { return AgentTypeIndex >= 0 && AreaMask >= 0; }
    int AgentTypeId() const;
    NavMeshFilter ToQueryFilter() const;
    NavMeshFilter ToQueryFilterWithCost() const;

    // The nearest point of the mesh, if it is near enough.
    std::optional<Vector3> SamplePosition(const Vector3& targetPosition, float maxDistance = 5) const {
        return world::GameUtility::GetNavMeshSamplePosition_Index(AgentTypeIndex, targetPosition, maxDistance,
                                                                  AreaMask);
    }
    // The nearest point that can also be reached from there.
    std::optional<Vector3> CalcArrivalSamplePosition(const Vector3& targetPosition,
                                                     float maxDistance = 5) const {
        return world::GameUtility::CalcNavMeshSamplePath_Index(AgentTypeIndex, targetPosition, maxDistance,
                                                               AreaMask);
    }
    // Where somebody stands who is set down there, also beside the mesh.
    std::optional<Vector3> CalcStandingPosition(const Vector3& targetPosition) const;
    std::optional<NavMeshPath> CalculatePath(const Vector3& source, const Vector3& target) const {
        return world::GameUtility::CalcNavMeshSamplePath_Index(AgentTypeIndex, source, target, AreaMask);
    }
    // The target, or how far one gets towards it.
    std::optional<Vector3> CalcPathPartialPosition(const Vector3& source, const Vector3& target) const {
        return world::GameUtility::CalcNavMeshSamplePath_IndexPosition(AgentTypeIndex, source, target,
                                                                       AreaMask);
    }
    // How far one gets on the way that auto mode would take, up to the first edge of one of the areas.
    std::optional<Vector3> CalcPathPartialPositionStrictly(
        const Vector3& source, const Vector3& target, int areaMask,
        const RaycastChecker& raycastChecker = nullptr) const;
    // True when the straight way is blocked.
    bool Raycast(const Vector3& source, const Vector3& target, NavMeshHit& hit) const {
        return world::GameUtility::NavMeshRaycast_Index(AgentTypeIndex, source, target, hit, AreaMask);
    }
    std::optional<NavMeshHit> FindClosestEdge(const Vector3& targetPosition) const {
        return NavMesh::FindClosestEdge(targetPosition, ToQueryFilter());
    }
    // The length of the way.
    std::optional<float> RootScan(const Vector3& source, const Vector3& target,
                                  bool allowPartial = false) const;

    // A mover of this agent type walks with these areas, or costs, while the handle lives; none for others.
    [[nodiscard]] AutoReleaseHandle GetAutoReleaseObjectAreaMask(
        const Ptr<world::NavMeshController>& navMeshController) const;
    [[nodiscard]] AutoReleaseHandle GetAutoReleaseObjectOverrideAreaCode(
        const Ptr<world::NavMeshController>& navMeshController) const;
};

struct InGameNavMeshHelper {
    using Param = InGameNavMeshPathSamplingParam;
    using Mask = NavMeshAreaMaskName;

    static constexpr int InGameDefaultWalkableMask = Mask::WALKABLE | Mask::PARTY_ROUTE;
    static constexpr int PlayerWalkableMask = InGameDefaultWalkableMask | Mask::PLAYER_WALKABLE;
    static constexpr int EnemyWalkableMask = InGameDefaultWalkableMask | Mask::ENEMY_WALKABLE;
    static constexpr int PlayerSkillWalkableMask = PlayerWalkableMask | Mask::BREAKABLE;
    static constexpr int EnemySkillWalkableMask = EnemyWalkableMask | Mask::BREAKABLE;
    static constexpr int InGameAllWalkableMask = PlayerSkillWalkableMask | Mask::ENEMY_WALKABLE;

    static int InGameCharacterId();
    static const Param& Player();
    static const Param& Enemy();
    static const Param& PlayerSkill();
    static const Param& EnemySkill();
    static const Param& PartyRoute();
    static const Param& Party();  // prefers the route
    static const Param& PartyIgnoreRoute();
    static const Param& AllPath();
    static const Param& AutoPath();  // prefers the route, and breaks things only to save a long way

    // As it walks now; invalid for an agent of another type.
    static Param FromNavMeshController(const Ptr<world::NavMeshController>& controller);
};

}  // namespace game::battle
