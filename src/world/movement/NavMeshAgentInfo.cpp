/*
 * Holds the settings of navigation agents: the values to set one up with, a backup of its
 * avoidance settings, and area costs that replace those of the mesh.
 */
#include "world/movement/NavMeshAgentInfo.h"

#include "platform/navigation/NavMeshAgent.h"

namespace game::world {

// Its cost map is empty, which is what makes IsValid false.
const NavMeshOverrideAreaCostParam NavMeshOverrideAreaCostParam::Invalid;

// An index is looked up here, once, so AgentTypeID holds an agent type's id whichever way the info
// was made.
NavMeshAgentInfo::NavMeshAgentInfo(IDType idType, int idValue, float speed, float radius, float height,
                                   float angularSpeed, int priority, bool useCollider,
                                   std::optional<int> overrideAreaMask, float rotationThresholdSpeedRate)
    : AgentTypeID(idType == IDType::Index ? NavMesh::SettingsByIndex(idValue).agentTypeId : idValue),
      Speed(speed),
      Radius(radius),
      Height(height),
      AngularSpeed(angularSpeed),
      AvoidancePriority(priority),
      UseCollider(useCollider),
      OverrideAreaMask(overrideAreaMask),
      RotationThresholdSpeedRate(rotationThresholdSpeedRate) {}

// Made from a null agent, the backup holds nothing and Restore leaves its agent alone.
NavMeshBackupParam::NavMeshBackupParam(const Ptr<NavMeshAgent>& agent) : _valid(agent) {
    if (!_valid) return;
    _obstacleAvoidanceType = agent->Avoidance();
    _avoidancePriority = agent->AvoidancePriority();
}

void NavMeshBackupParam::Restore(const Ptr<NavMeshAgent>& agent) const {
    if (!_valid || !agent) return;
    agent->SetAvoidance(_obstacleAvoidanceType);
    agent->SetAvoidancePriority(_avoidancePriority);
}

}  // namespace game::world
