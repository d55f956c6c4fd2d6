/*
 * Answers questions about the floor's navigation mesh for one kind of walker: where he can stand,
 * how far he gets and how long his way is. The parameter's own agent type and areas go into the
 * queries, except that the strict path search plans with the areas and costs of auto mode and then
 * tests the stretches with its own. The helper's presets share agent index 0 and differ in their
 * areas and costs. They are built at the first call and handed out as references to the same
 * object afterwards.
 */
#include "battle/mapgen/InGameNavMesh.h"

#include "world/movement/NavMeshController.h"

namespace game::battle {

using Param = InGameNavMeshPathSamplingParam;

int Param::AgentTypeId() const { return NavMesh::SettingsByIndex(AgentTypeIndex).agentTypeId; }

NavMeshFilter Param::ToQueryFilter() const {
    NavMeshFilter filter;
    filter.agentTypeId = AgentTypeId();
    filter.areaMask = AreaMask;
    return filter;
}
NavMeshFilter Param::ToQueryFilterWithCost() const {
    auto filter = ToQueryFilter();
    if (AreaCostParam) {
        // Areas without an override keep the filter's cost. An area number beyond the filter's
        // array makes at() throw.
        for (const auto& [area, cost] : AreaCostParam->AreaCosts()) filter.areaCosts.at(area) = cost;
    }
    return filter;
}

std::optional<Vector3> Param::CalcStandingPosition(const Vector3& targetPosition) const {
    // An arrival point counts as good only with mesh within half a unit of it. Otherwise the
    // nearest mesh point within the default 5 units is taken, and with none there the result is
    // empty.
    constexpr float c_onMesh = 0.5f;
    const auto arrival = CalcArrivalSamplePosition(targetPosition);
    // No path begins beside the mesh: there the target comes back as it was.
    return arrival && SamplePosition(*arrival, c_onMesh) ? arrival : SamplePosition(targetPosition);
}

std::optional<Vector3> Param::CalcPathPartialPositionStrictly(const Vector3& source, const Vector3& target,
                                                              int areaMask,
                                                              const RaycastChecker& raycastChecker) const {
    // The corners come from auto mode's areas, which include breakables, so the way may lead
    // through places that this walker can't cross. The raycasts below use his own areas and find
    // where he is stopped.
    const auto path =
        NavMesh::CalculatePath(source, target, InGameNavMeshHelper::AutoPath().ToQueryFilterWithCost());
    if (path.status == NavMeshPathStatus::Invalid || path.corners.empty()) return std::nullopt;
    for (size_t i = 1; i < path.corners.size(); ++i) {
        const auto& from = path.corners[i - 1];
        const auto& to = path.corners[i];
        NavMeshHit hit;
        if (!Raycast(from, to, hit)) continue;
        // An edge of a wanted area ends the way at once. A hit that names no area goes to the
        // checker, and an edge of another area is passed over.
        if (hit.areaMask & areaMask) return hit.position;
        if (hit.areaMask != 0 || !raycastChecker) continue;
        if (const auto end = raycastChecker(*this, from, to)) return end;
    }
    return path.corners.back();
}

std::optional<float> Param::RootScan(const Vector3& source, const Vector3& target, bool allowPartial) const {
    const auto path = CalculatePath(source, target);
    if (!path || path->corners.empty() || path->status == NavMeshPathStatus::Invalid) return std::nullopt;
    if (path->status == NavMeshPathStatus::Partial && !allowPartial) return std::nullopt;
    // A path of one corner has no stretch to add up, so the straight distance to the target stands
    // in for it. Otherwise corners (0,0,0), (3,0,0) and (3,0,4) give 3 + 4 = 7.
    if (path->corners.size() == 1) return (target - path->corners[0]).Magnitude();
    float length = 0;
    for (size_t i = 1; i < path->corners.size(); ++i)
        length += (path->corners[i] - path->corners[i - 1]).Magnitude();
    return length;
}

AutoReleaseHandle Param::GetAutoReleaseObjectAreaMask(
    const Ptr<world::NavMeshController>& navMeshController) const {
    if (navMeshController->AgentTypeID() != AgentTypeId()) return nullptr;
    return navMeshController->AutoReleaseAreaMask(AreaMask);
}
AutoReleaseHandle Param::GetAutoReleaseObjectOverrideAreaCode(
    const Ptr<world::NavMeshController>& navMeshController) const {
    if (navMeshController->AgentTypeID() != AgentTypeId()) return nullptr;
    return navMeshController->AutoReleaseOverrideAreaCode(
        AreaCostParam.value_or(world::NavMeshOverrideAreaCostParam::Invalid));
}

namespace {

Param WalksOn(int areaMask, std::initializer_list<std::pair<int, float>> costs = {}) {
    Param param{0, areaMask, {}};
    if (costs.size() > 0) param.AreaCostParam = world::NavMeshOverrideAreaCostParam(costs);
    return param;
}

}  // namespace

int InGameNavMeshHelper::InGameCharacterId() { return NavMesh::SettingsByIndex(0).agentTypeId; }
const Param& InGameNavMeshHelper::Player() {
    static const auto s_param = WalksOn(PlayerWalkableMask);
    return s_param;
}
const Param& InGameNavMeshHelper::Enemy() {
    static const auto s_param = WalksOn(EnemyWalkableMask);
    return s_param;
}
const Param& InGameNavMeshHelper::PlayerSkill() {
    static const auto s_param = WalksOn(PlayerSkillWalkableMask);
    return s_param;
}
const Param& InGameNavMeshHelper::EnemySkill() {
    static const auto s_param = WalksOn(EnemySkillWalkableMask);
    return s_param;
}
const Param& InGameNavMeshHelper::PartyRoute() {
    static const auto s_param = WalksOn(Mask::PARTY_ROUTE);
    return s_param;
}
const Param& InGameNavMeshHelper::Party() {
    // Ten units along the route cost 10, as much as five units of plain floor, so a detour up to
    // twice as long still pays.
    static const auto s_param = WalksOn(
        PlayerWalkableMask, {{NavMeshAreaName::WALKABLE, 2.0f}, {NavMeshAreaName::PARTY_ROUTE, 1.0f}});
    return s_param;
}
const Param& InGameNavMeshHelper::PartyIgnoreRoute() {
    static const auto s_param = WalksOn(
        PlayerWalkableMask, {{NavMeshAreaName::WALKABLE, 1.0f}, {NavMeshAreaName::PARTY_ROUTE, 1.0f}});
    return s_param;
}
const Param& InGameNavMeshHelper::AllPath() {
    static const auto s_param = WalksOn(InGameAllWalkableMask);
    return s_param;
}
const Param& InGameNavMeshHelper::AutoPath() {
    // One unit through a breakable costs 4, the same as two units of plain floor or four of the
    // route.
    static const auto s_param = WalksOn(InGameAllWalkableMask, {{NavMeshAreaName::BREAKABLE, 4.0f},
                                                                {NavMeshAreaName::WALKABLE, 2.0f},
                                                                {NavMeshAreaName::PARTY_ROUTE, 1.0f}});
    return s_param;
}

Param InGameNavMeshHelper::FromNavMeshController(const Ptr<world::NavMeshController>& controller) {
    // The default parameter has agent index -1, which IsValid() refuses.
    if (controller->AgentTypeID() != InGameCharacterId()) return {};
    return {0, controller->AreaMask(), {}};
}

}  // namespace game::battle
