#pragma once

#include <memory>
#include <span>

#include "platform/navigation/NavMesh.h"

namespace platform {

namespace detail {
class NavMeshCrowd;
}

// How well an agent looks for a way around others.
enum class NavMeshAvoidance { None = 0, Low, Medium, Good, High };

// The crossing that an agent stands at or goes along.
struct NavMeshLinkPassage {
    Ptr<Object> owner;  // the link
    Vector3 start;
    Vector3 end;
};

// Finds its way on the mesh of its agent type, step by step and clear of others. It has a place of its own:
// whoever owns it follows that place, or doesn't. Equal inputs give equal places on every run.
class NavMeshMover {
public:
    NavMeshMover();
    virtual ~NavMeshMover();
    NavMeshMover(const NavMeshMover&) = delete;
    NavMeshMover& operator=(const NavMeshMover&) = delete;

    // Takes part from now on, on the mesh when there is some near the position. Leaving forgets the path, the
    // destination and the area costs.
    void Join(const Vector3& position);
    void Leave();
    bool IsTakingPart() const { return _state != nullptr; }

    struct Settings {
        int agentTypeId = 0;
        float speed = 3.5f;
        float angularSpeed = 120;  // degrees a second, for whoever turns the owner
        float acceleration = 8;
        float radius = 0.5f;  // for keeping clear of others; to walls the agent type's counts
        float height = 2;
        float stoppingDistance = 0;
        int areaMask = NavMeshArea::AllMask;
        NavMeshAvoidance avoidance = NavMeshAvoidance::High;
        int avoidancePriority = 50;   // 0 to 99: it gives way to lower ones, and equals to each other
        bool isBraking = true;        // slows down in time before the destination
        bool isCrossingLinks = true;  // by itself; otherwise its owner completes them
    };
    int AgentTypeId() const { return _settings.agentTypeId; }
    void SetAgentTypeId(int id);
    float Speed() const { return _settings.speed; }
    void SetSpeed(float speed) { _settings.speed = speed; }
    float AngularSpeed() const { return _settings.angularSpeed; }
    void SetAngularSpeed(float speed) { _settings.angularSpeed = speed; }
    float Acceleration() const { return _settings.acceleration; }
    void SetAcceleration(float acceleration) { _settings.acceleration = acceleration; }
    float Radius() const { return _settings.radius; }
    void SetRadius(float radius) { _settings.radius = radius; }
    float Height() const { return _settings.height; }
    void SetHeight(float height) { _settings.height = height; }
    float StoppingDistance() const { return _settings.stoppingDistance; }
    void SetStoppingDistance(float distance) { _settings.stoppingDistance = distance; }
    int AreaMask() const { return _settings.areaMask; }
    void SetAreaMask(int mask);
    NavMeshAvoidance Avoidance() const { return _settings.avoidance; }
    void SetAvoidance(NavMeshAvoidance avoidance) { _settings.avoidance = avoidance; }
    int AvoidancePriority() const { return _settings.avoidancePriority; }
    void SetAvoidancePriority(int priority) { _settings.avoidancePriority = priority; }
    void SetBraking(bool isBraking) { _settings.isBraking = isBraking; }
    void SetCrossingLinks(bool isCrossing) { _settings.isCrossingLinks = isCrossing; }
    float AreaCost(int area) const;
    void SetAreaCost(int area, float cost);  // counts from the next path on
    void ResetAreaCosts();                   // to the world's own

    // False when there is no mesh near the target or below the agent; then the old path stays. The path is
    // there at once or, when many are asked for in one frame, some frames later.
    bool SetDestination(const Vector3& target);
    Vector3 Destination() const;  // where it ends up on the mesh; its own place without one
    void ResetPath();
    void Move(const Vector3& offset);    // at once, along the mesh and up to its edge
    bool Warp(const Vector3& position);  // forgets the path; false when there is no mesh near the position
    void SetStopped(bool isStopped);     // keeps the path
    bool IsStopped() const;
    void CompleteLink();  // goes on from the link's end
    bool Raycast(const Vector3& target, NavMeshHit& hit) const;
    NavMeshPath CalculatePath(const Vector3& target) const;

    bool IsOnMesh() const;
    Vector3 NextPosition() const;
    Vector3 Velocity() const;
    Vector3 DesiredVelocity() const;  // where it would go without inertia
    Vector3 SteeringTarget() const;   // the next corner; its own place without a path
    bool HasPath() const;
    bool IsPathPending() const;
    bool IsPathStale() const;  // the mesh changed below it and there is no other way yet
    NavMeshPathStatus PathStatus() const;
    NavMeshPath Path() const;                          // the rest of the way
    int GetCorners(std::span<Vector3> corners) const;  // the first ones of it; how many there were
    float RemainingDistance() const;  // along the path; 0 without one, infinite while its end isn't known
    std::optional<NavMeshLinkPassage> CurrentLink() const;

protected:
    virtual void OnMoved(float delta) {}    // after a step; the owner may follow
    void PlaceAt(const Vector3& position);  // keeps the path when the place is near

    Settings _settings;

private:
    friend class detail::NavMeshCrowd;
    struct State;

    std::unique_ptr<State> _state;  // only while it takes part
};

}  // namespace platform
