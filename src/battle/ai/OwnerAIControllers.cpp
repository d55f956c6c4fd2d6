#include "battle/ai/OwnerAIControllers.h"

#include "battle/units/UserCharacter.h"

namespace game::battle {

bool PlayerAIController::IsOwnerPlayerLeader() const { return _ownerPlayer && _ownerPlayer->IsLeader(); }

void PlayerAIController::OnDeadStart() {
    if (!IsOwnerPlayerLeader()) BaseAIController::OnDeadStart();
}

std::string_view PlayerAIController::NextMoveStrategyName() const {
    if (!_ownerPlayer) return BaseAIController::NextMoveStrategyName();
    return ValidTarget(_ownerPlayer->CurrentTarget()) ? MoveStrategyName::AimToTarget
                                                      : MoveStrategyName::Escort;
}

std::string_view EnemyAIController::NextMoveStrategyName() const {
    if (IsValidCurrentTarget()) return MoveStrategyName::Chase;
    return EscapePosition() ? MoveStrategyName::Escape : BaseAIController::NextMoveStrategyName();
}

std::string_view PartyAIController::NextMoveStrategyName() const {
    if (!_partyAgent) return BaseAIController::NextMoveStrategyName();
    switch (_partyAgent->PartyMoveState()) {
        case PartyMoveStateType::Stop:
            return MoveStrategyName::Stop;
        case PartyMoveStateType::ChaseTarget:
            return MoveStrategyName::Chase;
        default:
            return MoveStrategyName::ToHome;
    }
}

}  // namespace game::battle
