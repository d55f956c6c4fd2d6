#include <algorithm>

#include "battle/ai/PointStrategies.h"
#include "battle/parties/Pivot.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/UserCharacter.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

// What others make of a party's pivot for a while, and how its AI moves it.
namespace game::battle {

namespace {

AutoReleaseHandle Bind(std::vector<AutoReleaseHandle> handles) {
    return std::make_shared<AutoReleaseObjectBinder>(std::move(handles));
}

}  // namespace

AutoReleaseHandle PivotController::AutoReleaseStopPartyFormation(bool forceStop, bool resetAngle) {
    if (!_stopPivot) {
        _stopPivot = std::make_shared<AutoReleaseProvider<bool>>(
            AutoValidationAdapter(this), [this](const bool& reset) {
                if (reset) GetTransform()->SetLocalRotation(Quaternion::Euler(_param.DefaultEulerAngles));
            });
    }
    const auto navMesh = NavMeshController();
    if (forceStop) {
        navMesh->StopAgent();
        navMesh->GetContinuationMove().Clear();
    }
    std::vector<AutoReleaseHandle> handles{_stopPivot->CreateAutoRelease(resetAngle),
                                           navMesh->AutoReleaseAgentRotationThresholdSpeedRate(
                                               GameConfigParam::NavMesh_RotationThresholdSpeedRateDisable)};
    if (forceStop) {
        handles.push_back(navMesh->AutoReleaseDisableAgent());
        for (const auto& member : PartyMembers()) {
            handles.push_back(member->AutoReleaseStopCharacterMove());
            handles.push_back(member->NavMeshController()->AutoReleaseDisableAgent());
        }
    }
    return Bind(std::move(handles));
}

AutoReleaseHandle PivotController::AutoReleaseChasePartyFormation() { return TakeHandle(_chasePivot, this); }

AutoReleaseHandle PivotController::AutoReleasePartyFormationMoveMode() {
    const auto goAround = [this](bool isOn) {
        return
            [this, isOn] { _pseudoAvoidance.GetAddComponent(this)->EnableCheckPseudoAvoidancePath = isOn; };
    };
    return Bind({TakeHandle(_moveMode, this, goAround(true), goAround(false)),
                 NavMeshController()->AutoReleaseAvoidancePriority(
                     GameConfigParam::NavMeshAvoidancePriority_PartyPivot_Move),
                 NavMeshController()->AutoReleaseMaximizeAcceleration()});
}

AutoReleaseHandle PivotController::AutoReleasePartyFormationSkillMode() {
    const auto navMesh = NavMeshController();
    return Bind(
        {navMesh->AutoReleaseAvoidancePriority(GameConfigParam::NavMeshAvoidancePriority_PartyPivot_Skill),
         navMesh->AutoReleaseMaximizeAcceleration(),
         InGameNavMeshHelper::PlayerSkill().GetAutoReleaseObjectAreaMask(navMesh),
         navMesh->AutoReleaseAgentRotationThresholdSpeedRate(
             GameConfigParam::NavMesh_RotationThresholdSpeedRate),
         AutoReleaseInSideRangeMode()});
}

AutoReleaseHandle PivotController::AutoReleaseInSideRangeMode() {
    return TakeHandle(
        _inSideRangeMode, this, [this] { UpdateAvoidanceSize(); }, [this] { UpdateAvoidanceSize(); });
}

AutoReleaseHandle PivotController::AutoReleaseObjectIgnoreAreaCost() {
    return InGameNavMeshHelper::PartyIgnoreRoute().GetAutoReleaseObjectOverrideAreaCode(NavMeshController());
}

AutoReleaseHandle PivotController::AutoReleaseControlPartyFormation(const MemberFilter& filter,
                                                                    bool keepCurrentAction) {
    if (!_controlParty) {
        _controlParty = std::make_shared<AutoReleaseStackProvider<Members>>(
            AutoValidationAdapter(this), nullptr, nullptr,
            [this](const Members&, const AutoReleaseStackProvider<Members>& provider) {
                _controlledCharacters.clear();
                for (const auto& members : provider.CachedEnumerateValue()) {
                    _controlledCharacters.insert(_controlledCharacters.end(), members.begin(), members.end());
                }
            });
    }
    Members chosen;
    for (const auto& member : PartyMembers()) {
        if (!filter || filter(*member)) chosen.push_back(member);
    }
    std::vector<AutoReleaseHandle> handles{_controlParty->CreateAutoRelease(chosen)};
    for (const auto& member : chosen)
        handles.push_back(member->AutoReleaseControlFromParty(keepCurrentAction));
    return Bind(std::move(handles));
}

PartyMoveStateType PivotController::PartyMoveState() const {
    if (_stopPivot && _stopPivot->HasEnter()) return PartyMoveStateType::Stop;
    return _chasePivot && _chasePivot->HasEnter() ? PartyMoveStateType::ChaseTarget
                                                  : PartyMoveStateType::MoveToHome;
}

// ---- Knock-back

bool PivotController::IsKnockBack(const Ptr<UserCharacterController>& member) const {
    return !CharacterIsInFullControl() ||
           std::ranges::find(_controlledCharacters, member) == _controlledCharacters.end();
}

bool PivotController::IsStopped() const {
    return IsKnockBacking() || (_knockBackStopStrategy && !_knockBackStopStrategy->IsEnd());
}

bool PivotController::OnKnockBack(const KnockBackParam& param, Members& knockBackedCharacters) {
    if (IsKnockBacking()) return true;
    if (CharacterIsInFullControl()) return false;
    // Taken before the flight, which may end at once.
    _partyKnockBack = AutoReleaseControlPartyFormation(nullptr, true);
    BattleUtility::ApplyKnockBack(NavMeshController(), nullptr, param,
                                  [this](float stopInterval, world::ContinuationMoveStopType type) {
                                      OnKnockBackStop(stopInterval, type);
                                  });
    for (const auto& member : PartyMembers()) {
        BattleUtility::PlayKnockBackMotion(member->MotionPresenter(), param);
        knockBackedCharacters.push_back(member);
    }
    return true;
}

void PivotController::OnKnockBackStop(float stopInterval, world::ContinuationMoveStopType type) {
    if (stopInterval > 0 && type == world::ContinuationMoveStopType::Completed) {
        const auto ai = PartyAIController();
        ai->CancelPriorityMoveStrategy(
            [before = _knockBackStopStrategy.Get()](const IMoveStrategy& strategy) {
                return before && dynamic_cast<const MoveStrategy_Stop*>(&strategy) == before;
            });
        MoveStrategyParam_Stop param;
        param.StopInterval = stopInterval;
        _knockBackStopStrategy = CreateStrategy<MoveStrategy_Stop>(param);
        ai->AddPriorityMoveStrategy(_knockBackStopStrategy);
    }
    DisposeAndNull(_partyKnockBack);
}

// ---- Its AI

void PivotController::SetTarget(const Ptr<ITarget>& target, bool isInBattle) {
    PartyAIController()->SetCurrentTarget(target);
    PartyAIController()->SetInBattle(isInBattle);
}
void PivotController::ClearTarget() {
    PartyAIController()->ResetTarget(true);
    PartyAIController()->SetInBattle(false);
}
Ptr<ITarget> PivotController::CurrentTarget() { return PartyAIController()->CurrentTarget().Target(); }
Ptr<ITarget> PivotController::SearchNearestTarget(const std::vector<Ptr<ITarget>>& targets) {
    return BattleUtility::SearchNearestTarget(NavMeshController(), targets);
}

bool PivotController::IsMoving() const { return Self()->NavMeshController()->IsAgentMoving(); }
bool PivotController::HasContinuationMove() const {
    return Self()->NavMeshController()->HasContinuationMove();
}
std::optional<float> PivotController::NavMeshRemainingDistance() const {
    return Self()->NavMeshController()->RemainingDistance().Value();
}
const InGameNavMeshPathSamplingParam& PivotController::PathSamplingParam() const {
    if (!_pathSamplingParam) _pathSamplingParam = std::make_unique<InGameNavMeshPathSamplingParam>();
    return *_pathSamplingParam = InGameNavMeshHelper::FromNavMeshController(Self()->NavMeshController());
}
float PivotController::AgentMoveSpeed() const { return Self()->NavMeshController()->AgentMoveSpeed(); }
bool PivotController::IsMoveStuck() const { return Self()->PartyAIController()->IsMoveStuck(); }
void PivotController::ClearMoveStuck() { PartyAIController()->ClearMoveStuck(); }

void PivotController::OnMoveAction(const AIMoveAction& action) {
    if (action.ActionType != AIMoveActionType::Step && HasContinuationMove()) return;
    switch (action.ActionType) {
        case AIMoveActionType::Stop:
            NavMeshController()->StopAgent();
            _moveCharacterModule->SetMovePosition(std::nullopt);
            PartyAIController()->SetHomePosition(GetTransform()->Position());
            ClearTarget();
            break;
        case AIMoveActionType::ToTarget:
            MoveToPoint(action.Target->TargetPosition() + action.Vector, action.OptionFlags);
            break;
        case AIMoveActionType::ToPoint:
            MoveToPoint(action.Vector, action.OptionFlags);
            break;
        case AIMoveActionType::Step:
            NavMeshController()->GetContinuationMove().Set(action.Vector, action.Time, 0.1f);
            if (action.OptionFlags_UseRotation()) GetTransform()->SetRotation(action.Rotation);
            break;
        case AIMoveActionType::Warp:
            WarpTo(action);
            break;
        default:
            throw ArgumentOutOfRangeException("ActionType");
    }
}

void PivotController::MoveToPoint(const Vector3& point, AIMoveOptionFlag flags) {
    const auto goal = CalcTargetPositionInNavMesh(GetTransform()->Position(), point, true, true);
    const auto navMesh = NavMeshController();
    navMesh->SetTargetPositionAndStart(goal, CharacterControllerHelper::GetNavMeshMoveTypeFromFlag(flags),
                                       !navMesh->IsAgentMoving() || navMesh->AgentMoveSpeed() == 0);
    PartyAIController()->SetHomePosition(goal);
}

void PivotController::WarpTo(const AIMoveAction& action) {
    const auto goal = CalcWarpPoint(action.Vector);
    const auto way = goal - GetTransform()->Position();
    const auto forward = action.OptionFlags_UseRotation() ? std::optional(action.Rotation * Vector3::Forward)
                         : way == Vector3::Zero           ? std::nullopt
                                                          : std::optional(way);
    Warp(goal, false, true, forward);
}

// ---- As a target

bool PivotController::IsValidTarget() const { return IsValidComponent(Self()); }
TargetState PivotController::TargetState() const {
    const auto members = PartyMembers();
    return {std::ranges::all_of(members, [](const auto& member) { return member->IsDead(); }),
            IsActiveAndEnabled()};
}
Vector3 PivotController::TargetPosition() const {
    return IsValidTarget() ? GetTransform()->Position() : Vector3();
}

}  // namespace game::battle
