#include "battle/ai/AIController.h"
#include "battle/ai/PseudoAvoidance.h"
#include "battle/ai/TargetSearch.h"
#include "battle/field/FieldObject.h"
#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/BattleFormula.h"
#include "battle/units/BattleUtility.h"
#include "battle/units/Character.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/ElementResources.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/collection/ScratchList.h"
#include "world/movement/MoveCharacterModule.h"
#include "world/movement/NavMeshController.h"

// How a battle character moves.
namespace game::battle {

using world::NavMeshMoveType;

NavMeshMoveType CharacterControllerHelper::GetNavMeshMoveTypeFromFlag(MoveOptionFlag flags) {
    return HasAny(flags, MoveOptionFlag::MovePending) ? NavMeshMoveType::MovePending
                                                      : NavMeshMoveType::Normal;
}
NavMeshMoveType CharacterControllerHelper::GetNavMeshMoveTypeFromFlag(AIMoveOptionFlag flags) {
    return HasAny(flags, AIMoveOptionFlag::MovePending) ? NavMeshMoveType::MovePending
                                                        : NavMeshMoveType::Normal;
}

Ptr<world::NavMeshController> BaseCharacterController::NavMeshController() const {
    return _navMesh.GetAddComponent(const_cast<BaseCharacterController*>(this));
}

world::MoveCharacterModule& BaseCharacterController::MoveCharacterModule() {
    if (!_moveCharacterModule) _moveCharacterModule = CreateMoveCharacterModule();
    return *_moveCharacterModule;
}
Ref<world::MoveCharacterModule> BaseCharacterController::CreateMoveCharacterModule() {
    return New<world::MoveNavMeshCharacterModule>(GetTransform(), [this] { return NavMeshController(); });
}
void BaseCharacterController::UpdateMovePositionAndRotation() { MoveCharacterModule().UpdateMove(); }

// ---- Places

void BaseCharacterController::Warp(const Vector3& position, std::optional<Quaternion> rotation,
                                   std::optional<world::NavMeshWarpFlag> flags) {
    MoveCharacterModule().WarpPosition(position, rotation);
    NavMeshController()->Warp(position, flags);
}

void BaseCharacterController::SetRotation(const Quaternion& rotation, bool useInterpolation) {
    MoveCharacterModule().SetMoveRotation(rotation, useInterpolation
                                                        ? world::MoveCharacterRotationType::Interpolation
                                                        : world::MoveCharacterRotationType::Default);
}

Vector3 BaseCharacterController::SpawnPosition() const {
    return _spawnPosition ? *_spawnPosition : GetTransform()->Position();
}
void BaseCharacterController::SetSpawnPosition(std::optional<Vector3> position) {
    _spawnPosition = position ? *position : GetTransform()->Position();
}
void BaseCharacterController::SetSpawnPositionToHomePosition() { SetHomePosition(SpawnPosition()); }
void BaseCharacterController::SetHomePosition(std::optional<Vector3> position) {
    if (const auto ai = BaseAIController()) ai->SetHomePosition(position);
}

// ---- Whether it may and does

MovableStateType BaseCharacterController::GetMovableState() const {
    const auto ai = BaseAIController();
    if (!IsActive() || ai->IsStateFlag(AIStateFlag::IgnoreMove) ||
        IsCharacterStateFlag(CharacterStateFlag::StopAllAction)) {
        return MovableStateType::Unavailable;
    }
    if (IsDead()) {
        return ai->IsStateFlag(AIStateFlag::MovableDead) ? MovableStateType::DeadMoveOnly
                                                         : MovableStateType::Unavailable;
    }
    return ai->IsStopDefaultMove() ? MovableStateType::PriorityMoveOnly : MovableStateType::Available;
}

bool BaseCharacterController::IsMoving() const {
    const auto navMesh = NavMeshController();
    return navMesh && (navMesh->IsAgentMoving() || HasOtherMove());
}
bool BaseCharacterController::HasOtherMove() const {
    const auto navMesh = NavMeshController();
    if (!navMesh) return false;
    const auto ai = BaseAIController();
    return navMesh->HasContinuationMove() || (ai && ai->HasPriorityMoveStrategy());
}
bool BaseCharacterController::HasContinuationMove() const {
    const auto navMesh = NavMeshController();
    return navMesh && navMesh->HasContinuationMove();
}
bool BaseCharacterController::IsMoveStuck() const { return BaseAIController()->IsMoveStuck(); }
void BaseCharacterController::ClearMoveStuck() { BaseAIController()->ClearMoveStuck(); }
Ptr<PseudoAvoidanceRoute> BaseCharacterController::AvoidanceRoute() const { return _pseudoAvoidanceRoute; }

std::optional<float> BaseCharacterController::NavMeshRemainingDistance() const {
    return NavMeshController()->RemainingDistance().Value();
}
float BaseCharacterController::AgentMoveSpeed() const { return NavMeshController()->AgentMoveSpeed(); }
const InGameNavMeshPathSamplingParam& BaseCharacterController::PathSamplingParam() const {
    if (!_pathSamplingParam) _pathSamplingParam = std::make_unique<InGameNavMeshPathSamplingParam>();
    return *_pathSamplingParam = InGameNavMeshHelper::FromNavMeshController(NavMeshController());
}

// ---- Moves

void BaseCharacterController::MoveTargetPosition(std::optional<Vector3> targetPosition,
                                                 MoveTargetPositionType type, MoveOptionFlag optionFlags) {
    if (type == MoveTargetPositionType::AIMove) {
        BaseAIController()->SetHomePosition(targetPosition);
    } else if (!targetPosition) {
        NavMeshController()->StopAgent();
    } else {
        NavMeshController()->SetTargetPositionAndStart(
            *targetPosition, CharacterControllerHelper::GetNavMeshMoveTypeFromFlag(optionFlags));
    }
}

void BaseCharacterController::OnMoveAction(const AIMoveAction& action) {
    const auto navMesh = NavMeshController();
    if (action.ActionType != AIMoveActionType::Step && navMesh->HasContinuationMove()) return;

    const auto moveType = CharacterControllerHelper::GetNavMeshMoveTypeFromFlag(action.OptionFlags);
    switch (action.ActionType) {
        case AIMoveActionType::Stop:
            navMesh->StopAgent();
            break;
        case AIMoveActionType::ToTarget:
            navMesh->SetTargetPositionAndStart(action.Target->TargetPosition() + action.Vector, moveType);
            break;
        case AIMoveActionType::ToPoint:
            navMesh->SetTargetPositionAndStart(action.Vector, moveType);
            break;
        case AIMoveActionType::Step:
            navMesh->GetContinuationMove().Set(action.Vector, action.Time, 0.1f);
            break;
        case AIMoveActionType::Warp:
            navMesh->Warp(action.Vector);
            break;
        case AIMoveActionType::Aim:
            break;
    }
    if (action.OptionFlags_UseRotation())
        SetRotation(action.Rotation, action.OptionFlags_UseInterpolationToRotation());
}

void BaseCharacterController::OnCancelMoveSkill(bool forceStop) {
    if (!forceStop) return;
    NavMeshController()->StopAgent();
    NavMeshController()->GetContinuationMove().Clear();
}

std::optional<Quaternion> BaseCharacterController::GetMoveCharacterFallbackRotation() const {
    const auto target = ValidTarget(CurrentTarget());
    if (!target) return std::nullopt;
    return world::MoveCharacterHelper::CalcLookRotation_Target(
        target->TargetPosition(), GetTransform()->Position(), GetTransform()->Rotation());
}

// ---- Speeds

float BaseCharacterController::CalcMoveSpeedFromStatusSpeed(float speed) const {
    return CharacterMoveSpeedFormula::GetMoveSpeed(speed);
}
float BaseCharacterController::GetBaseStatusMoveSpeed() const {
    return static_cast<float>(BaseStatus().Speed());
}
void BaseCharacterController::UpdateStatus() {
    SpeedLayer().SetSpeed(SpeedLayerType::Status, SpeedLayerParam::Create_Move(GetMoveSpeed()));
}

void BaseCharacterController::UpdateMove() {
    const auto entered = [](const CounterProvider& provider) { return provider && provider->HasEnter(); };
    const auto& braking =
        _moveBrakingParam ? *_moveBrakingParam : GameConfigParam::MoveBrakingParam_Character;
    auto speed = SpeedLayerParam::None;
    if (entered(_autoReleaseProvider_MoveBrakingMinSpeed)) {
        speed = SpeedLayerParam::Create_Move(braking.MinSpeed);
    } else if (!entered(_autoReleaseProvider_IgnoreMoveBraking)) {
        const auto rate = BaseAIController()->TryCalcMoveBrakingSpeedRate(braking, OwnRange.GetSafeRadius());
        if (rate) {
            speed =
                SpeedLayerParam::Create_Move(std::min(std::max(*rate, braking.MinSpeed), braking.MaxSpeed));
        }
    }
    SpeedLayer().SetSpeed(SpeedLayerType::Move, speed);
}

// ---- Motions

void BaseCharacterController::UpdateMotion() {
    StartMotion(IsMoving() ? StartMotionType::Walk : StartMotionType::Idle);
}

void BaseCharacterController::StartMotion(StartMotionType type) {
    const auto motion = MotionPresenter();
    if (!motion) return;
    switch (type) {
        case StartMotionType::Idle:
            motion->SetMotionTrigger(AnimationParam::TriggerHash_WalkEnd);
            motion->SetMotionTrigger(AnimationParam::TriggerHash_DashEnd);
            motion->ResetMotionTrigger(AnimationParam::TriggerHash_Walk);
            motion->ResetMotionTrigger(AnimationParam::TriggerHash_Dash);
            break;
        case StartMotionType::Walk:
            motion->SetMotionTrigger(AnimationParam::TriggerHash_DashEnd);
            motion->ResetMotionTrigger(AnimationParam::TriggerHash_WalkEnd);
            motion->SetMotionTrigger(AnimationParam::TriggerHash_Walk);
            break;
        case StartMotionType::Dash:
            motion->SetMotionTrigger(AnimationParam::TriggerHash_WalkEnd);
            motion->ResetMotionTrigger(AnimationParam::TriggerHash_DashEnd);
            motion->SetMotionTrigger(AnimationParam::TriggerHash_Dash);
            break;
    }
}

void BaseCharacterController::PlayJumpMotion() {
    if (const auto motion = MotionPresenter()) motion->PlayMotion(AnimationParam::AnimatorHash_Jump);
}

// ---- The dust behind it

// It stays for a moment after a stop, so that a stuttering mover doesn't flicker.
bool BaseCharacterController::UpdateMoveEffectMoving() {
    if (IsMoving()) {
        _moveEffectStopTime = TimeEx::GameTime();
        return true;
    }
    if (_moveEffectStopTime < 0) return false;
    if (TimeEx::GameTime() - _moveEffectStopTime < MoveEffectStopAntiChatteringTime) return true;
    _moveEffectStopTime = -1;
    return false;
}

BaseCharacterController::MoveEffectCreateParam BaseCharacterController::QueryMoveEffectCreateParam() {
    if (IsInSkill()) return {};
    return {"Move_Smoke", FieldElement()};
}

void BaseCharacterController::MoveEffectParam::Invalidate() {
    CreateParam = {};
    if (const auto effect = std::exchange(EffectInfo, nullptr)) effect->Stop();
}

void BaseCharacterController::UpdateMoveEffect(bool moving) {
    if (!moving) {
        if (_moveEffect.CreateParam.IsValid()) _moveEffect.Invalidate();
        return;
    }
    const auto param = QueryMoveEffectCreateParam();
    if (param.EffectName == _moveEffect.CreateParam.EffectName) return;
    _moveEffect.Invalidate();
    if (!param.IsValid()) return;
    _moveEffect.CreateParam = param;
    StartMoveEffect(param).Forget();
}

Task<> BaseCharacterController::StartMoveEffect(MoveEffectCreateParam param) {
    const auto effect = co_await PlayEffect(
        std::string(param.EffectName), ui::EffectType::Game,
        ui::EffectSetupParam::Create_PathFormat({ElementResources::GetElementAlias(param.Element)}));
    if (!effect) co_return;
    // It may have stopped meanwhile, and even have begun again.
    if (_moveEffect.CreateParam.EffectName == param.EffectName && !_moveEffect.EffectInfo) {
        _moveEffect.EffectInfo = effect;
    } else {
        effect->Stop();
    }
}

// ---- Ground and surroundings

EnumElementType BaseCharacterController::FieldElement() const {
    return _fieldElement != EnumElementType::Unknown ? _fieldElement : _groundElement;
}

void BaseCharacterController::UpdateGroundElement() {
    const auto element = BattleObjectUtility::GetGroundElement(GetTransform()->Position());
    if (element != EnumElementType::Unknown) _groundElement = element;
}

Ptr<ITarget> BaseCharacterController::SearchTargetInternal(RelativeTargetFlags serviceFlag,
                                                           const TargetSearchParam& param) const {
    return TargetSearchService::GetInstance()->SearchTarget(
        TargetSeachOwnInfo::FromRange(OwnRange), TargetOwnerInfo().RelationChecker.get(), serviceFlag, param);
}

bool BaseCharacterController::CheckTargetIsInRange(RelativeTargetFlags flags, float radius,
                                                   std::vector<Ptr<ITarget>>& targets) const {
    targets.clear();
    TargetSearchService::GetInstance()->SearchTarget(TargetSeachOwnInfo::FromPosition(TargetPosition()),
                                                     TargetOwnerInfo().RelationChecker.get(), flags,
                                                     TargetSearchParam::CreateWithOWParam(radius), &targets);
    return !targets.empty();
}

bool BaseCharacterController::HasSpecifiedSideTarget(RelativeTargetFlags flags) const {
    const auto target = ValidTarget(CurrentTarget());
    const auto checker = TargetOwnerInfo().RelationChecker;
    return target && checker && checker->IsMatch(target, flags);
}

void BaseCharacterController::CheckHitFieldObject() {
    if (IsCharacterStateFlag(CharacterStateFlag::_DeadAll) || IsDead()) return;
    ScratchList<Ptr<ITarget>> touched;
    TargetSearchService::GetInstance()->SearchTarget(
        TargetSeachOwnInfo::FromRange(OwnRange), TargetOwnerInfo().RelationChecker.get(),
        RelativeTargetFlags::FieldObject, TargetSearchParam::CreateWithOWParam(FieldObjectSearchDistance),
        &touched);
    for (const auto& target : touched) {
        const auto fieldObject = GetFieldObjectController(target);
        if (fieldObject && fieldObject->IsValidHit()) OnHitFieldObject(fieldObject);
    }
}

}  // namespace game::battle
