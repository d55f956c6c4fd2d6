#pragma once

#include <functional>
#include <map>
#include <memory>
#include <vector>

#include "battle/ai/CharacterAIControllers.h"
#include "battle/ai/PseudoAvoidance.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/parties/CharacterGroup.h"
#include "battle/parties/FormationKeeper.h"
#include "battle/units/Character.h"
#include "framework/core/ComponentCache.h"
#include "framework/pooling/AutoReleaseStackProvider.h"
#include "world/movement/ContinuationMove.h"

namespace game::battle {

// Whose pivot it is.
struct IPivotAgent {
    virtual ~IPivotAgent() = default;
    virtual Ptr<world::IBuffModule> BuffModule() = 0;
    virtual Ptr<world::IBuffModule> BuffModuleIfCreated() const = 0;
};

// A party moves as one point, and every member keeps its place around it. The point is as wide as the
// formation, as fast as its members, and comes back for those who can't follow. What handles change ends with
// them.
class PivotController final
    : public CancellationComponent,
      public Implements<ITarget, world::IEventOwner, ITargetPositionProvider, IAIQueryState, IPartyAIAgent> {
public:
    using Members = std::vector<Ptr<UserCharacterController>>;
    using MemberFilter = std::function<bool(const UserCharacterController&)>;

    struct InitializeParam {
        Vector3 CenterAnchor;
        Ptr<IPivotAgent> PivotAgent;
        Ptr<ICharacterControllerCollection<UserCharacterController>> Controllers;
        Vector3 DefaultPosition;
        Vector3 DefaultEulerAngles;  // in degrees
    };

    ~PivotController() override;
    void Initialize(InitializeParam param);
    void RegisterAnchorPosition(const Ptr<UserCharacterController>& member, const Vector3& position);
    void PostInitialize();  // once all members have their places
    Ptr<IFormationAnchor> GetAnchor(const Ptr<UserCharacterController>& member);

    void UpdateScene();
    void PostUpdateScene() { UpdateMovePositionAndRotation(); }
    void UpdateMovePositionAndRotation();
    void OnInGameStart(const Vector3& position);
    void OnInGameEnd();
    void OnGamePause();
    void OnGameResume();

    // Movement
    float Speed() const;  // the members' mean
    void MoveFormation(const Vector3& target, MoveOptionFlag flags);
    void ForceMove(Vector3 target, MoveOptionFlag flags);  // one step of a drag
    void RequestRotation(const Vector3& forward);
    void Warp(Vector3 position, bool withCharacters, bool checkAvoidance,
              std::optional<Vector3> forward = {});
    Vector3 CalcWarpPoint(const Vector3& target);
    bool Raycast(const Vector3& target, NavMeshHit& hit);
    battle::SpeedLayer& SpeedLayer();
    void OnUpdateMemberSpeed(const Ptr<UserCharacterController>& member, SpeedLayerType type,
                             const SpeedLayerParam& param);
    world::Range PartyRange() const { return IsInSideRangeMode() ? _inSidePartyRange : _outSidePartyRange; }
    Ptr<world::NavMeshController> NavMeshController();

    // How it moves for a while
    [[nodiscard]] AutoReleaseHandle AutoReleaseStopPartyFormation(bool forceStop, bool resetAngle);
    [[nodiscard]] AutoReleaseHandle AutoReleaseChasePartyFormation();
    [[nodiscard]] AutoReleaseHandle AutoReleasePartyFormationMoveMode();
    [[nodiscard]] AutoReleaseHandle AutoReleasePartyFormationSkillMode();
    [[nodiscard]] AutoReleaseHandle AutoReleaseInSideRangeMode();
    [[nodiscard]] AutoReleaseHandle AutoReleaseObjectIgnoreAreaCost();
    // These members stand still on their places and travel with it; without a filter, all.
    [[nodiscard]] AutoReleaseHandle AutoReleaseControlPartyFormation(const MemberFilter& filter,
                                                                     bool keepCurrentAction);
    bool CharacterIsInFullControl() const { return _controlParty && _controlParty->NodeCount() > 0; }

    // A knock-back takes the whole party along. False: it is the member's own.
    bool IsKnockBack(const Ptr<UserCharacterController>& member) const;
    bool IsKnockBacking() const { return _partyKnockBack != nullptr; }
    bool IsStopped() const;  // also for the moment after it
    bool OnKnockBack(const KnockBackParam& param, Members& knockBackedCharacters);

    void SetTarget(const Ptr<ITarget>& target, bool isInBattle);
    void ClearTarget();
    Ptr<ITarget> CurrentTarget();
    Ptr<ITarget> SearchNearestTarget(const std::vector<Ptr<ITarget>>& targets);
    Ptr<battle::PartyAIController> PartyAIController();

    // Of IAIAgent and IAIQueryState
    bool IsValidAgent() const override { return IsValidTarget(); }
    bool IsMoving() const override;
    bool HasContinuationMove() const override;
    Ptr<ITarget> AIOwner() const override { return Self(); }
    std::optional<float> NavMeshRemainingDistance() const override;
    const InGameNavMeshPathSamplingParam& PathSamplingParam() const override;
    float AgentMoveSpeed() const override;
    Ptr<world::IBuffModule> BuffModule() override { return _param.PivotAgent->BuffModule(); }
    Ptr<world::IBuffModule> BuffModuleIfCreated() const override {
        return _param.PivotAgent->BuffModuleIfCreated();
    }
    void OnMoveAction(const AIMoveAction& action) override;
    void OnAttackAction(const AttackAction& action) override {}
    void OnChangeInBattle(bool isInBattle) override {}
    void OnAIAction(AIActionType action) override {}
    Ptr<ITarget> SearchTarget(const TargetSearchParam* param = nullptr) override { return nullptr; }
    Ptr<IAIQueryState> QueryAIQueryState() const override { return Self(); }
    void OnChangeMoveStrategy(const std::string& currentName, const std::string& newName) override {}
    void OnChangeAttackStrategy(const std::string& currentName, const std::string& newName) override {}
    bool IsMoveStuck() const override;
    void ClearMoveStuck() override;
    PartyMoveStateType PartyMoveState() const override;

    // As a target
    bool IsValidTarget() const override;
    battle::TargetState TargetState() const override;
    battle::TargetOwnerInfo TargetOwnerInfo() const override { return {}; }
    Vector3 TargetPosition() const override;
    Quaternion TargetRotation() const override { return EventOwnerRotation(); }
    world::Range TargetRange() const override { return _targetRange; }
    Ptr<PseudoAvoidanceRoute> AvoidanceRoute() const override { return _avoidanceRoute; }
    Ptr<ITargetPositionProvider> TargetPositionProvider() const override { return Self(); }
    AttackerInfo QueryAttacker() const override { return nullptr; }
    Ptr<IAttackReceiver> QueryAttackReceiver() const override { return nullptr; }
    Ptr<world::IEventListenerController> QueryEventListener() const override { return nullptr; }
    Ptr<IAIController> QueryAIController() const override { return nullptr; }
    Ptr<world::IEventOwner> QueryEventOwner() const override { return Self(); }
    TargetHolderHandle OnEnterTarget(Ptr<ITargetHolder> holder) override { return {}; }
    void OnLeaveTarget(const Ptr<ITargetHolder>& holder) override {}
    bool IsValidEventOwner() const override { return IsValidTarget(); }
    Vector3 EventOwnerPosition() const override { return GetTransform()->Position(); }
    Quaternion EventOwnerRotation() const override { return GetTransform()->Rotation(); }
    Ptr<Transform> EventOwnerNode() const override { return GetTransform(); }
    ui::EffectTarget EventOwnerEffectTarget() const override { return {}; }
    std::optional<data::MultiValue> QueryEventOwer(world::QueryEventOwerType type) const override {
        return {};
    }

protected:
    void OnDestroyed() override;

private:
    using CounterProvider = std::shared_ptr<AutoReleaseProvider<>>;
    // The last answer of CalcTargetPositionInNavMesh, which is asked the same thing for many frames.
    struct ReachablePoint {
        Vector3 base, destination;
        bool allowPartial = false, sampleDestination = false;
        Vector3 result;
    };

    Ptr<PivotController> Self() const { return const_cast<PivotController*>(this); }
    Members PartyMembers() const { return _param.Controllers->GetControllers(); }
    bool IsInSideRangeMode() const { return _inSideRangeMode && _inSideRangeMode->HasEnter(); }

    void UpdateMove();
    void UpdateFormation();
    void CheckWarp();
    void SendMembers(const Vector3& target, MoveOptionFlag flags);
    Vector3 CalcMemberPosition(const Ptr<UserCharacterController>& member, const Vector3& position);
    Vector3 CalcTargetPositionInNavMesh(const Vector3& base, const Vector3& destination, bool allowPartial,
                                        bool sampleDestination);
    void UpdateAvoidanceSize();
    void MoveToPoint(const Vector3& point, AIMoveOptionFlag flags);
    void WarpTo(const AIMoveAction& action);
    void OnKnockBackStop(float stopInterval, world::ContinuationMoveStopType type);

    GetComponentCache<world::NavMeshController> _navMesh;
    GetComponentCache<battle::PartyAIController> _partyAI;
    GetComponentCache<PseudoAvoidanceController> _pseudoAvoidance;
    GetComponentCache<NavMeshPathResetController> _pathReset;
    GetComponentCache<FormationKeepController> _formationKeeper;
    InitializeParam _param;
    Ref<world::MoveCharacterModule> _moveCharacterModule;
    mutable std::unique_ptr<InGameNavMeshPathSamplingParam> _pathSamplingParam;
    std::vector<Subscription> _subscriptions;
    AutoReleaseHandle _areaCost;

    std::unique_ptr<battle::SpeedLayer> _speedLayer;
    std::map<SpeedLayerType, std::vector<std::pair<Ptr<UserCharacterController>, SpeedLayerParam>>>
        _memberSpeeds;
    world::Range _outSidePartyRange, _inSidePartyRange, _targetRange;
    Ref<PseudoAvoidanceRoute> _avoidanceRoute;
    std::optional<ReachablePoint> _reachablePoint;

    AutoReleaseHandle _navMeshRadius, _pause, _partyKnockBack;
    Ref<MoveStrategy_Stop> _knockBackStopStrategy;
    CounterProvider _chasePivot, _inSideRangeMode, _moveMode;
    std::shared_ptr<AutoReleaseProvider<bool>> _stopPivot;
    std::shared_ptr<AutoReleaseStackProvider<Members>> _controlParty;
    Members _controlledCharacters;  // of all live handles
};

}  // namespace game::battle
