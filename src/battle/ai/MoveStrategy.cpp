#include "battle/ai/MoveStrategy.h"

#include "framework/math/MathUtility.h"

namespace game::battle {

std::optional<float> BaseMoveStrategy::MoveRemainingDistance() const {
    return Agent ? Agent->NavMeshRemainingDistance() : std::nullopt;
}

std::optional<float> BaseMoveStrategy::MoveRemainingTime() const {
    const float speed = Agent ? Agent->AgentMoveSpeed() : 0;
    const auto distance = MoveRemainingDistance();
    return speed > 0 && distance ? std::optional(*distance / speed) : std::nullopt;
}

bool BaseMoveStrategy::BeginExecute() {
    IsExecuted = true;
    return IsEnabled;
}

AIStrategyExecute_Move BaseMoveStrategy::Complete() {
    SetCompleted();
    return {};
}

void BaseMoveStrategy::ResumeIfEnded() {
    if (IsEnd()) ClearCompleted();
}

bool BaseMoveStrategy::TakeMoveStuck() {
    const auto state = Agent ? Agent->QueryAIQueryState() : nullptr;
    if (!state || !state->IsMoveStuck()) return false;
    state->ClearMoveStuck();
    return true;
}

world::Range BaseMoveStrategy::GetRangeFallback(const MoveStrategyParam_Basic* param) const {
    return param && param->Getter_EndRange ? param->Getter_EndRange() : OwnerRange();
}

AIStrategyExecute_Move MoveStrategy_BaseToPoint::Execute() {
    if (!BeginExecute()) return {};
    auto position = GetPosition();
    const auto endRange = GetEndRange();
    if (!position || !endRange.IsValidRange()) return Complete();

    if (CheckMoveCompleted(endRange, *position)) {
        OnEndRange(EndRangeType::Completed);
        if (IsEnd()) return {};
        position = GetPosition();  // it may lead on
        if (!position) return Complete();
    } else if (TakeMoveStuck()) {
        OnEndRange(EndRangeType::Stuck);
    } else {
        ClearCompleted();
    }
    return AIMoveAction::Create_ToPoint(*position, GetOptionFlags());
}

AIStrategyExecute_Move MoveStrategy_Aim::Execute() {
    if (!BeginExecute()) return {};
    const auto rotation = GetGoalRotation();
    const auto range = GetEndRange();
    if (!rotation || !range.IsValidRange() ||
        MathUtility::isNearEqual(range.Anchor()->Rotation(), *rotation)) {
        return Complete();
    }
    return AIMoveAction::Create_Aim(*rotation, Param ? Param->flags : AIMoveOptionFlag{});
}

void MoveStrategy_Aim::OnEnterStrategy() {
    BaseMoveStrategy::OnEnterStrategy();
    ClearCompleted();
}

std::optional<Quaternion> MoveStrategy_Aim::LookAt(const Vector3& point) const {
    const auto range = GetEndRange();
    if (!range.IsValidRange()) return std::nullopt;
    return Quaternion::LookRotation(point - range.Anchor()->Position());
}

std::optional<Quaternion> MoveStrategy_AimToPoint::GetGoalRotation() const {
    return LookAt(Param ? Param->lookAtPoint : Vector3::Zero);
}

std::optional<Quaternion> MoveStrategy_AimToTarget::GetGoalRotation() const {
    if (!Param) return std::nullopt;
    const auto target =
        Param->lookAtTarget || !Param->lookAtTargetFunc ? Param->lookAtTarget : Param->lookAtTargetFunc();
    return IsNullOrInvalidTarget(target) ? std::nullopt : LookAt(target->TargetPosition());
}

}  // namespace game::battle
