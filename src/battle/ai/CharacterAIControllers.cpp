/*
 * Chooses the default move from the state at the moment of asking; nothing is remembered between
 * calls. A player's character goes by its own flags and target, an enemy by its target and then
 * its escape position, a party by what its agent reports. Without an owner or agent, as before
 * Setup and after OnDestroyed, the base class decides.
 */
#include "battle/ai/CharacterAIControllers.h"

#include "battle/units/Character.h"

namespace game::battle {

void PlayerAIController::Setup(Ptr<BaseCharacterController> ownerPlayer, PlayerTypeGetter playerType) {
    _ownerPlayer = std::move(ownerPlayer);
    _playerType = std::move(playerType);
}

bool PlayerAIController::IsOwnerPlayerLeader() const {
    // The owner is checked first, so the getter isn't called before Setup or after OnDestroyed.
    return _ownerPlayer && _playerType() == PlayerType::Leader;
}

void PlayerAIController::OnDeadStart() {
    if (!IsOwnerPlayerLeader()) BaseAIController::OnDeadStart();
}

void PlayerAIController::OnDestroyed() {
    BaseAIController::OnDestroyed();
    _ownerPlayer = nullptr;
}

std::string_view PlayerAIController::NextMoveStrategyName() const {
    // After the battle there is no party to keep up with: everybody has a place of his own.
    if (!_ownerPlayer || _ownerPlayer->IsCharacterStateFlag(CharacterStateFlag::Clear))
        return BaseAIController::NextMoveStrategyName();
    return IsNullOrInvalidTarget(_ownerPlayer->CurrentTarget()) ? MoveStrategyName::Escort
                                                                : MoveStrategyName::AimToTarget;
}

std::string_view EnemyAIController::NextMoveStrategyName() const {
    // A valid target outranks an escape position; fleeing starts only once there is no target.
    if (IsValidCurrentTarget()) return MoveStrategyName::Chase;
    return EscapePosition() ? MoveStrategyName::Escape : BaseAIController::NextMoveStrategyName();
}

void PartyAIController::Setup(Ptr<IPartyAIAgent> agent) {
    // Copied before the move below, which leaves the parameter empty.
    _partyAgent = agent;
    BindAgent(std::move(agent));
}

void PartyAIController::OnDestroyed() {
    BaseAIController::OnDestroyed();
    _partyAgent = nullptr;
}

std::string_view PartyAIController::NextMoveStrategyName() const {
    if (!_partyAgent) return BaseAIController::NextMoveStrategyName();
    switch (_partyAgent->PartyMoveState()) {
        case PartyMoveStateType::Stop:
            return MoveStrategyName::Stop;
        case PartyMoveStateType::ChaseTarget:
            return MoveStrategyName::Chase;
        // Takes in MoveToHome and any state added later.
        default:
            return MoveStrategyName::ToHome;
    }
}

}  // namespace game::battle
