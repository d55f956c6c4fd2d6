#include "battle/ai/EscortStrategies.h"

#include "battle/mapgen/InGameNavMesh.h"
#include "framework/math/MathUtility.h"

namespace game::battle {

AIStrategyExecute_Move MoveStrategy_Escort::Execute() {
    if (!BeginExecute()) return {};
    const auto endRange = GetEndRange();
    if (!endRange.IsValidRange() || !Param || !Param->TargetTransform) return Complete();

    const auto goal = Param->TargetTransform->Position();
    if (world::RangeHelper::CheckCollision(goal, endRange, Param->StopDistance)) {
        const auto rotation = Param->TargetTransform->Rotation();
        const bool isInBattle = Controller->IsStateFlag(AIStateFlag::InBattle);
        if (isInBattle || MathUtility::isNearEqual(endRange.Anchor()->Rotation(), rotation)) {
            OnEndRange();
            return {};
        }
        ResumeIfEnded();
        return AIMoveAction::Create_Stop().WithRotation(rotation,
                                                        AIMoveOptionFlag::UseInterpolationToRotation);
    }
    const auto point =
        IsNullOrInvalidAgent(Agent) ? std::nullopt : Agent->PathSamplingParam().SamplePosition(goal);
    if (!point) return Complete();
    ResumeIfEnded();
    return AIMoveAction::Create_ToPoint(*point, GetOptionFlags());
}

void MoveStrategy_Escort::Brake() {
    ReleaseBrake();
    if (Param && Param->MoveBreakingParamProvider) {
        _autoRelease_MoveBrakingParam = Param->MoveBreakingParamProvider();
    }
}

void MoveStrategy_Escort::OnEnterStrategy() {
    Brake();
    BaseMoveStrategy::OnEnterStrategy();
}
void MoveStrategy_Escort::OnClearCompleted() {
    Brake();
    BaseMoveStrategy::OnClearCompleted();
}
void MoveStrategy_Escort::OnExitStrategy() {
    BaseMoveStrategy::OnExitStrategy();
    ReleaseBrake();
}
void MoveStrategy_Escort::OnEnd(EndStrategyType type) {
    BaseMoveStrategy::OnEnd(type);
    ReleaseBrake();
}

}  // namespace game::battle
