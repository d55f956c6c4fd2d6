#pragma once

#include <array>
#include <functional>
#include <map>
#include <memory>
#include <optional>

#include "framework/async/Cancellation.h"
#include "framework/math/Ranges.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/navigation/NavMesh.h"
#include "platform/object/Event.h"
#include "platform/object/Implements.h"
#include "platform/physics/RigidBody.h"
#include "world/movement/ContinuationMove.h"
#include "world/movement/INavMeshLinkMoveProcessor.h"
#include "world/movement/LastMove.h"
#include "world/movement/NavMeshAgentInfo.h"

namespace game::world {

struct IMoveCharacter;
class NavMeshLinkMoveModule;

// Drives the navigation agent of a moving thing: its targets, stops, links, pushes and speeds. The agent
// never moves the scene object; each update hands its next place to the owner's move module.
class NavMeshController final : public CancellationComponent,
                                public Implements<INavMeshLinkMoveProcessor, IContactListener> {
public:
    using StopEvent = std::function<void(const Ptr<NavMeshController>&)>;
    static constexpr float CollisionBufferRadius = 0.5f;

    NavMeshController();
    ~NavMeshController() override;

    // Once, after it was made.
    void Initialize(const NavMeshAgentInfo& navMeshAgentInfo);
    void SetInterface(Ptr<IMoveCharacter> moveCharacter) { _moveCharacter = std::move(moveCharacter); }
    void UpdateScene();  // once a frame, by the owner

    // Moving and stopping. The stop event is called once, when the mover next comes to a stop; another target
    // drops it. Without force, a target that is reached or headed for already changes nothing.
    SetTargetPositionAndStartResult SetTargetPositionAndStart(const Vector3& targetPosition,
                                                              NavMeshMoveType navMeshMoveType,
                                                              bool force = false,
                                                              StopEvent stopEvent = nullptr);
    bool SetDestination(const Vector3& pos);  // plans a way, but starts nothing
    void StopAgent();
    void StopAndDisable();
    void ResetPath();
    // For this frame, in a direction. Who doesn't repeat it stops.
    void ForceMove(const Vector3& direction, float speedScale = 1, bool resetVelocity = false);
    void Warp(const Vector3& position, std::optional<NavMeshWarpFlag> flags = std::nullopt);

    // Moves of this frame beside the agent's own.
    const Vector3& GetMomentaryMove(MoveVelocityType type) const {
        return _momentaryMoves.at(static_cast<size_t>(type));
    }
    const Vector3& SetMomentaryMove(MoveVelocityType type, const Vector3& move);
    const Vector3& AddMomentaryMove(MoveVelocityType type, const Vector3& move);
    void ClearMomentaryMoves() { _momentaryMoves = {}; }
    bool HasMomentaryMove() const;

    // In each update, before and after the agent's move is measured.
    std::function<void()> PreMoveAction;
    Event<>& PostMoveAction() { return _postMoveAction; }

    // Of the agent, unlike the component's own switch.
    bool IsEnabled() const;
    bool IsAgentMoving() const;
    int AgentTypeID() const;
    int AreaMask() const;
    float AgentMoveSpeed() const;
    int AvoidancePriority() const;
    Vector3 SteeringTarget() const;
    Vector3 DesiredVelocity() const;
    Vector3 Velocity() const;
    bool IsPathPending() const;
    bool IsPathStale() const;
    NavMeshPath Path() const;

    // Distances per update: of the agent's own steps, and of all moves together.
    const Vector3& AgentLastMoveVelocity() const { return _agentLastMove.Velocity; }
    const Vector3& AgentLastMoveVelocityAverage() const { return _agentLastMove.VelocityAverage; }
    const Vector3& PostLastMoveVelocity() const { return _postLastMove.Velocity; }
    const Vector3& PostLastMoveVelocityAverage() const { return _postLastMove.VelocityAverage; }
    bool HasContinuationMove() const { return _continuationMove.HasVelocity(); }

    std::optional<Vector3> NextPosition() const;  // none while the way is being looked for
    Vector3 RawNextPosition() const;
    Vector3 EstimateNextPositionOutSideNavMesh() const;
    WrappedFloat RemainingDistance() const;                              // none when the agent is off
    std::optional<float> RootScan(const Vector3& targetPosition) const;  // the way's length, if there is one
    // True when the straight way is blocked.
    bool Raycast(const Vector3& targetPosition, NavMeshHit& hit) const;

    float ScaledStopDistance() const;
    float StopDistance = GameConfigParam::NavMesh_StopDistance;
    // The share of a frame's way at full speed that is needed for turning towards it.
    float RotationThresholdSpeedRate = GameConfigParam::NavMesh_RotationThresholdSpeedRate;
    MoveAccelerationParam AccelerationParam = GameConfigParam::NavMesh_AccelerationParam_Default;
    int OriginalAgentTypeID = 0;
    int64_t AgentTypeIndexUpdateCounter = 0;
    NavMeshMoveType GetNavMeshMoveType() const { return _navMeshMoveType; }
    void SetNavMeshMoveType(NavMeshMoveType type) { _navMeshMoveType = type; }
    ContinuationMove& GetContinuationMove() { return _continuationMove; }

    void SetSpeedRate(float rate) { SetSpeedRate(rate, rate, rate); }
    void SetSpeedRate(float speedRate, float accelerationRate, float angularSpeedRate);
    void SetAvoidanceSpecialPriority(int specialPriority);
    void ApplyOverrideAreaCost();

    // Each changes a setting until its handle ends. The newest one counts, but of priorities the smallest and
    // of area masks all together.
    [[nodiscard]] AutoReleaseHandle AutoReleaseDisableAgent();
    [[nodiscard]] AutoReleaseHandle AutoReleaseAvoidancePriority(int priority);
    [[nodiscard]] AutoReleaseHandle AutoReleaseMaximizeAcceleration();
    [[nodiscard]] AutoReleaseHandle AutoReleaseAgentRadius(float radius);
    [[nodiscard]] AutoReleaseHandle AutoReleaseAreaMask(int areaMasks);
    [[nodiscard]] AutoReleaseHandle AutoReleaseAgentRotationThresholdSpeedRate(float speedRate);
    [[nodiscard]] AutoReleaseHandle AutoReleaseAgentTypeIndex(int agentTypeIndex);
    [[nodiscard]] AutoReleaseHandle AutoReleaseOverrideAreaCode(
        NavMeshOverrideAreaCostParam overrideAreaCostParam);

    void RecieveCommand(const NavMeshLinkMoveCommand& command) override;
    Ptr<NavMeshAgent> NavigationAgent() const override { return _navMeshAgent; }
    Vector3 CurrentPosition() const override;
    float LinkMoveSpeed() const override;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnContactBegan(const Ptr<Collider>& other) override;
    void OnContactEnded(const Ptr<Collider>& other) override;

private:
    class ValidationPositionAdapter;
    template <class T>
    using Overrides = std::shared_ptr<AutoReleaseStackProvider<T>>;

    bool IsInStopRange(const Vector3& target) const;
    void SetCurrentStopped(bool isStopped);
    void SyncStopped();
    void ResetLastMoves();
    void MoveBesideAgent(const Vector3& withLink, const Vector3& withoutLink);
    void HandNextPositionOver();
    void StopOnArrival();
    void UpdateContactRadius();
    void RemoveContact(int id);

    void UpdateSpeed();
    void RequestAcceleration(float acceleration);
    void SetFixedAcceleration(float acceleration);
    void ApplyAcceleration();
    void UpdateAccelerationTimer();
    void SetAgentRadius(float radius);
    void SwitchAgent(bool isOn);
    void UpdateAvoidancePriority();

    std::optional<NavMeshAgentInfo> _navMeshAgentInfo;
    Ptr<NavMeshAgent> _navMeshAgent;
    Ptr<CapsuleCollider> _capsuleCollider;
    Ptr<IMoveCharacter> _moveCharacter;
    std::unique_ptr<NavMeshLinkMoveModule> _linkMoveModule;

    bool _isCurrentStopped = false;
    std::optional<Vector3> _targetPosition;
    std::optional<Vector3> _lastDestination;
    NavMeshMoveType _navMeshMoveType = NavMeshMoveType::Normal;
    StopEvent _stopEvent;
    Event<> _postMoveAction;
    LastMove _agentLastMove, _postLastMove;
    ContinuationMove _continuationMove;
    std::array<Vector3, static_cast<size_t>(MoveVelocityType::_Max)> _momentaryMoves{};
    std::shared_ptr<ValidationPositionAdapter> _validationPositionAdapter;
    std::map<int, Subscription> _collisionObservations;  // contacts that go on, by the other object's id

    std::optional<SpeedInfo> _originalSpeed, _currentSpeedRate;
    std::optional<float> _currentAcceleration;  // asked for last
    std::optional<float> _fixedAcceleration;    // in force, before rates
    float _startAccelerationTimer = -1;         // when the move began

    int _originalAreaMask = NavMeshArea::AllMask;
    NavMeshOverrideAreaCostParam _overrideAreaCostParam;
    std::optional<NavMeshBackupParam> _navMeshBackup_AvoidancePriority;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_DisableAgent;
    std::shared_ptr<AutoReleaseProvider<>> _autoReleaseProvider_MaximizeAcceleration;
    Overrides<int> _autoReleaseProvider_AvoidancePriority;
    Overrides<float> _autoReleaseProvider_AgentRadius;
    Overrides<int> _autoReleaseProvider_AreaMask;
    Overrides<float> _autoReleaseProvider_RotationThresholdSpeedRate;
    Overrides<int> _autoReleaseProvider_AgentTypeIndex;
    Overrides<NavMeshOverrideAreaCostParam> _autoReleaseProviderOverrideAreaCode;
};

}  // namespace game::world
