#pragma once

#include <optional>
#include <utility>

#include "framework/Platform.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/collection/HashMap.h"
#include "platform/navigation/NavMeshMover.h"

namespace platform {
class NavMeshAgent;
}

namespace game::world {

// How a moving thing's navigation agent is set up.
class NavMeshAgentInfo {
public:
    enum class IDType {
        // What the first number names: an agent type, or its place in the table.
        ID = 0,
        Index
    };

    NavMeshAgentInfo(IDType idType, int idValue, float speed, float radius, float height, float angularSpeed,
                     int priority, bool useCollider, std::optional<int> overrideAreaMask,
                     float rotationThresholdSpeedRate);

    static NavMeshAgentInfo Create_ID(
        int id, float speed = 5, float radius = 0.8f, float height = 2, float angularSpeed = 120,
        int priority = 50, bool useCollider = true, std::optional<int> areaMask = std::nullopt,
        float rotationThresholdSpeedRate = GameConfigParam::NavMesh_RotationThresholdSpeedRate) {
        return {IDType::ID,   id,       speed,       radius,   height,
                angularSpeed, priority, useCollider, areaMask, rotationThresholdSpeedRate};
    }
    static NavMeshAgentInfo Create_Index(
        int index, float speed = 5, float radius = 0.8f, float height = 2, float angularSpeed = 120,
        int priority = 50, bool useCollider = true, std::optional<int> areaMask = std::nullopt,
        float rotationThresholdSpeedRate = GameConfigParam::NavMesh_RotationThresholdSpeedRate) {
        return {IDType::Index, index,    speed,       radius,   height,
                angularSpeed,  priority, useCollider, areaMask, rotationThresholdSpeedRate};
    }

    int AgentTypeID;
    float Speed;
    float Radius;
    float Height;
    float AngularSpeed;     // degrees a second
    int AvoidancePriority;  // 0 to 99, or a special one of GameConfigParam
    bool UseCollider;
    std::optional<int> OverrideAreaMask;
    float RotationThresholdSpeedRate;
    // How well it looks for a way around others; a crowd far from the player does with little.
    NavMeshAvoidance Avoidance = NavMeshAvoidance::High;
};

// An agent's base speeds, or the rates that they are changed by.
struct SpeedInfo {
    float Speed = 0;
    float Acceleration = 0;
    float AngularSpeed = 0;
};

// The avoidance settings of an agent from before they were overridden.
class NavMeshBackupParam {
public:
    explicit NavMeshBackupParam(const Ptr<NavMeshAgent>& agent);
    void Restore(const Ptr<NavMeshAgent>& agent) const;

private:
    bool _valid = false;
    NavMeshAvoidance _obstacleAvoidanceType{};
    int _avoidancePriority = 0;
};

// What the ground costs an agent, by area. Without any cost it isn't valid, and the mesh's own costs count.
class NavMeshOverrideAreaCostParam {
public:
    static const NavMeshOverrideAreaCostParam Invalid;

    NavMeshOverrideAreaCostParam() = default;
    template <class Pairs>
    explicit NavMeshOverrideAreaCostParam(const Pairs& areaCosts) {
        for (const auto& [area, cost] : areaCosts) _areaCosts.Set(area, cost);
    }

    bool IsValid() const { return _areaCosts.Count() > 0; }
    const HashMap<int, float>& AreaCosts() const { return _areaCosts; }

private:
    HashMap<int, float> _areaCosts;
};

}  // namespace game::world
