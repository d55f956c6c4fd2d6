#include "battle/ai/ChaseStrategies.h"

#include "battle/mapgen/InGameNavMesh.h"
#include "battle/units/Character.h"
#include "framework/collections/WorkList.h"
#include "framework/math/MathUtility.h"
#include "world/movement/RaycastHelper.h"

namespace game::battle {

// ---- Chase

AIStrategyExecute_Move MoveStrategy_Chase::Arrive() {
    OnEndChaseRange();
    return {};
}

AIStrategyExecute_Move MoveStrategy_Chase::RunTo(const Ptr<ITarget>& target, const Vector3& offset) {
    ClearCompleted();
    return AIMoveAction::Create_ToTarget(target, offset, AIMoveOptionFlag::MovePending);
}

AIStrategyExecute_Move MoveStrategy_Chase::Execute() {
    if (!BeginExecute()) return {};
    const auto info = Controller->CurrentTarget();
    auto endRange = GetEndRange();
    if (!info.IsValid() || !endRange.IsValidRange()) return Complete();

    const auto& target = info.HeldTarget;
    if (target != _oldTarget || info.TargetOffset != _oldTargetOffset) {
        _movedByTargetOffset = false;
        _oldTarget = target;
        _oldTargetOffset = info.TargetOffset;
    }
    const auto position = target->TargetPosition();
    auto targetRange = target->TargetRange();
    Vector3 offset;
    const bool isToOffset = info.TargetOffset != Vector3::Zero && !_movedByTargetOffset;
    if (isToOffset) {
        if (Param && Param->Getter_OffsetEndTargetRange) targetRange = Param->Getter_OffsetEndTargetRange();
        if (Param && Param->Getter_OffsetEndChaseRange) {
            if (const auto range = Param->Getter_OffsetEndChaseRange(); range.IsValidRange())
                endRange = range;
        }
        offset = CalcSafeOffset(position, info.TargetOffset);
    }
    if (IsInRange(endRange, targetRange, position + offset)) {
        if (!isToOffset) return Arrive();
        _movedByTargetOffset = true;
        offset = {};
    }
    return RunTo(target, offset);
}

Vector3 MoveStrategy_Chase::CalcSafeOffset(const Vector3& targetPosition, const Vector3& offset) const {
    auto safe = world::RaycastHelper::GetBetweenSafePositionRay(
        targetPosition, targetPosition + offset, Param ? Param->RaycastOffsetPositionY.value_or(0.2f) : 0.2f);
    if (!IsNullOrInvalidAgent(Agent)) {
        safe = Agent->PathSamplingParam().SamplePosition(safe).value_or(safe);
    }
    return safe - targetPosition;
}

// ---- With the party

AIStrategyExecute_Move MoveStrategy_ChaseFollow::Execute() {
    if (!BeginExecute()) return {};
    const auto target = Controller->CurrentTarget().Target();
    if (!target || CanPartyReachTarget()) return Arrive();
    if (TakeMoveStuck()) {
        OnEndChaseRangeStuck();
        return {};
    }
    return RunTo(target);
}

// Near the party's centre one member is enough, farther away it takes all who live.
bool MoveStrategy_ChaseFollow::CanPartyReachTarget() const {
    WorkList<Ptr<BaseCharacterController>> members;
    Param->Getter_PartyMembers(*members);
    const auto leader = members->empty() ? nullptr : members->front();
    const auto target = leader ? GetCharacterController(leader->CurrentTarget()) : nullptr;
    if (!target) return false;
    const auto way = target->TargetPosition() - Param->Getter_VignetteCenter();
    const bool isNear = way.SqrMagnitude() < 16;
    for (const auto& member : members) {
        if (!member || member->IsDead()) continue;
        if (member->AttackRange.CheckCollision(target->TargetRange()) == isNear) return isNear;
    }
    return !isNear;
}

void MoveStrategy_ChaseFollow::OnExitStrategy() {
    StrategyOf::OnExitStrategy();
    MoveStrategyState = MoveStrategyState_ChaseFollow::None;
}
void MoveStrategy_ChaseFollow::OnClearCompleted() {
    StrategyOf::OnClearCompleted();
    MoveStrategyState = MoveStrategyState_ChaseFollow::Running;
}
void MoveStrategy_ChaseFollow::OnEndChaseRange() {
    SetCompleted();
    MoveStrategyState = MoveStrategyState_ChaseFollow::End_Completed;
}
void MoveStrategy_ChaseFollow::OnEndChaseRangeStuck() {
    SetCompleted();
    MoveStrategyState = MoveStrategyState_ChaseFollow::End_Stuck;
}

// ---- Around obstacles

AIStrategyExecute_Move MoveStrategy_ChaseToParty::Execute() {
    if (!BeginExecute()) return {};
    const auto target = Controller->CurrentTarget().Target();
    const auto chaseRange = GetEndRange();
    if (!target || !chaseRange.IsValidRange()) return Complete();
    if (Param && Param->Getter_DynamicTargetOffsets) UpdateWay(target);

    const auto position = target->TargetPosition();
    if (!IsInRange(chaseRange, target->TargetRange(), position)) {
        return RunTo(target, NextOffset(target, chaseRange));
    }
    const auto look = Quaternion::LookRotation(position - chaseRange.Anchor()->Position());
    if (MathUtility::isNearEqual(chaseRange.Anchor()->Rotation(), look)) {
        _targetPositionCache = {};
        _offsets.clear();
        return Arrive();
    }
    ResumeIfEnded();
    return AIMoveAction::Create_Stop().WithRotation(look, AIMoveOptionFlag::UseInterpolationToRotation);
}

void MoveStrategy_ChaseToParty::UpdateWay(const Ptr<ITarget>& target) {
    const auto position = target->TargetPosition();
    const auto& cache = _targetPositionCache;
    if (cache.Target == target && (position - cache.Position).SqrMagnitude() <= PositionEpsilon) return;
    _offsets.clear();
    if (!Param->Getter_DynamicTargetOffsets(target, Agent, _offsets)) return;
    _targetPositionCache = {target, position, 0};
    if (!_offsets.empty() && !CheckTargetOffset(target, _offsets.front())) LoseWay(target);
}

// The waypoint to walk to; without one, straight to the target.
Vector3 MoveStrategy_ChaseToParty::NextOffset(const Ptr<ITarget>& target, const world::Range& chaseRange) {
    auto& index = _targetPositionCache.Index;
    if (!_targetPositionCache.Target || index >= _offsets.size()) return {};

    auto offset = _offsets[index];
    auto pointRange =
        Param->Getter_OffsetEndTargetRange ? Param->Getter_OffsetEndTargetRange() : world::Range();
    if (!pointRange.IsValidRange()) pointRange = target->TargetRange();
    if (IsInRange(chaseRange, pointRange, target->TargetPosition() + offset) && ++index < _offsets.size()) {
        offset = _offsets[index];
        if (!CheckTargetOffset(target, offset)) {
            LoseWay(target);
            offset = {};
        }
    }
    const auto state = Agent->QueryAIQueryState();
    if (!state || !state->IsMoveStuck()) return offset;
    LoseWay(target);
    return {};
}

bool MoveStrategy_ChaseToParty::CheckTargetOffset(const Ptr<ITarget>& target, const Vector3& offset) const {
    NavMeshHit hit;
    return !Agent->PathSamplingParam().Raycast(OwnerPosition(), target->TargetPosition() + offset, hit);
}

void MoveStrategy_ChaseToParty::LoseWay(const Ptr<ITarget>& target) {
    _offsets.clear();
    if (Param->OnDynamicTargetOffsetReachFailed) Param->OnDynamicTargetOffsetReachFailed(target);
}

}  // namespace game::battle
