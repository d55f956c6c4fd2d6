#include "battle/ai/PartyStates.h"

#include "framework/objects/ComponentExtension.h"

namespace game::battle {

// ---- Search

PartyStateSearchStrategy::PartyStateSearchStrategy()
    : PartyStateStrategy(EnumText(PartyAIStateType::Search), EnumText(PartyAISearchStateType::Idle), {}) {}

void PartyStateSearchStrategy::Initialize(Ptr<IPartyStateSearchStrategyAgent> agent,
                                          Ptr<IPartyAIStateRequestReceiver> requestReceiver,
                                          Ptr<ITapFlagEffect> tapFlagEffect,
                                          Ptr<IActionTargetListProcessor> actionTargetListProcessor,
                                          Ptr<IPartyAutoMode> autoModeProcessor,
                                          Ptr<IVirtualPadEventProvider> virtualPadEventProvider) {
    _agent = std::move(agent);
    _requestReceiver = std::move(requestReceiver);
    _actionTargets = std::move(actionTargetListProcessor);
    _autoMode = std::move(autoModeProcessor);
    _idle = GetAddComponent<PartySubStateIdleStrategy>(GetSceneObject());
    _action = GetAddComponent<PartySubStateActionStrategy>(GetSceneObject());
    _move = GetAddComponent<PartySubStateMoveStrategy>(GetSceneObject());
    _move->Initialize(*this, _agent, _requestReceiver, std::move(tapFlagEffect), _actionTargets,
                      std::move(virtualPadEventProvider));
    _action->Initialize(*this, _agent, _requestReceiver, _actionTargets);
    _idle->Initialize(*this, _agent);
}

PartyAISearchStateType PartyStateSearchStrategy::CurrentSubState() const {
    return CurrentStrategy() ? ParseEnum<PartyAISearchStateType>(CurrentStrategyName())
                             : PartyAISearchStateType::Idle;
}

void PartyStateSearchStrategy::ForceStop() {
    _requestReceiver->Request(PartyAISearchStateType::Idle, {}, true);
    ClearActionTargets();
    _autoMode->Resume();
}

void PartyStateSearchStrategy::OnEnterState(const std::string&, const std::any&, Disposables& disposables) {
    disposables.push_back(_agent->StartPartySearchMode());
}

void PartyStateSearchStrategy::OnExitState(const std::string&) {
    if (_autoMode) _autoMode->ClearTargetInfo();
}

PartyAIStrategyCommand PartyStateSearchStrategy::OnPostUpdateState(PartyAIStrategyCommand command,
                                                                   bool isChanged) {
    static_cast<void>(EnterBattle(isChanged) || AttackActionTargets() || StopWhenUnmovable() ||
                      FollowAutoMode() || ChaseActionTargets());
    return command;
}

bool PartyStateSearchStrategy::EnterBattle(bool isChanged) {
    if (isChanged || !_agent->IsInBattleState()) return false;
    _requestReceiver->Request(PartyAIStateType::Battle);
    return true;
}

bool PartyStateSearchStrategy::AttackActionTargets() {
    if (!_actionTargets->IsActive()) return false;
    _actionTargets->ValidateActionTargetList(false);
    const auto& targets = _actionTargets->ValidDestroyableTargets();
    return !targets.empty() && _agent->TryToAttackActionTargets(targets);
}

bool PartyStateSearchStrategy::StopWhenUnmovable() {
    if (CurrentStrategyName() == _idle->StrategyName() || _agent->IsMovable()) return false;
    _requestReceiver->Request(PartyAISearchStateType::Idle);
    return true;
}

bool PartyStateSearchStrategy::FollowAutoMode() {
    if (CurrentStrategy() != _idle || !_autoMode->IsActive()) return false;
    _autoMode->UpdateState();
    const auto position = _autoMode->TargetPosition();
    if (!position) return true;
    if (!_agent->IsMovable()) {
        const auto enemy = _autoMode->TargetEnemy();
        const auto& known = _actionTargets->ValidDestroyableTargets();
        if (!enemy || std::ranges::find(known, enemy) != known.end()) return false;
    }
    _move->SetTargetPosition(*position, true);
    _autoMode->PauseFromTime(0.1f);
    return true;
}

bool PartyStateSearchStrategy::ChaseActionTargets() {
    if (CurrentStrategy() != _idle || !_agent->IsMovable() || !_actionTargets->IsActive()) return false;
    _requestReceiver->Request(PartyAISearchStateType::Action);
    return true;
}

void PartySubStateIdleStrategy::Initialize(PartyStateStrategy& stateStrategy,
                                           Ptr<IPartySubStateIdleStrategyAgent> agent) {
    _agent = std::move(agent);
    stateStrategy.AddSubStrategy(this);
}

void PartySubStateIdleStrategy::OnEnterSubState(const std::string&, const std::any&,
                                                Disposables& disposables) {
    disposables.push_back(_agent->Stop());
}

PartyAIStrategyCommand PartySubStateIdleStrategy::OnUpdateSubState() {
    _agent->QueryTargetInAttackRange();
    return {};
}

void PartySubStateActionStrategy::Initialize(PartyStateStrategy& stateStrategy,
                                             Ptr<IPartySubStateActionStrategyAgent> agent,
                                             Ptr<IPartyAIStateRequestReceiver> requestReceiver,
                                             Ptr<IActionTargetListProcessor> actionTargets) {
    _agent = std::move(agent);
    _requestReceiver = std::move(requestReceiver);
    _actionTargets = std::move(actionTargets);
    stateStrategy.AddSubStrategy(this);
}

void PartySubStateActionStrategy::OnEnterSubState(const std::string&, const std::any&,
                                                  Disposables& disposables) {
    if (_actionTargets->IsActive() && !_actionTargets->ActionTargetList().empty()) {
        disposables.push_back(_agent->ChaseOnRange());
    }
}

PartyAIStrategyCommand PartySubStateActionStrategy::OnUpdateSubState() {
    if (!HasTask()) _requestReceiver->Request(PartyAISearchStateType::Idle);
    return {};
}

// What can only be destroyed is attacked from where the party stands.
bool PartySubStateActionStrategy::HasTask() {
    if (!_actionTargets->IsActive() || _actionTargets->ActionTargetList().empty()) return false;
    _actionTargets->ValidateActionTargetList(true);
    const auto& enemies = _actionTargets->ValidEnemies();
    const auto& objects = _actionTargets->ValidObjects();
    if (!enemies.empty() && _agent->SetChaseActionTargets(enemies)) return true;
    return objects.empty() ? enemies.empty() : _agent->SetChaseActionTargets(objects);
}

// ---- Battle

PartyStateBattleStrategy::PartyStateBattleStrategy()
    : PartyStateStrategy(EnumText(PartyAIStateType::Battle), EnumText(PartyAIBattleStateType::BattleContinue),
                         {}) {}

void PartyStateBattleStrategy::Initialize(Ptr<IPartyStateBattleStrategyAgent> agent,
                                          Ptr<IPartyAIStateRequestReceiver> requestReceiver) {
    _agent = std::move(agent);
    _requestReceiver = std::move(requestReceiver);
    GetAddComponent<PartySubStateBattleContinueStrategy>(GetSceneObject())
        ->Initialize(*this, _requestReceiver, _agent);
}

void PartyStateBattleStrategy::OnExitState(const std::string&) {
    if (_agent) _agent->ClearBattleTargets();
}

PartyAIStrategyCommand PartyStateBattleStrategy::OnPostUpdateState(PartyAIStrategyCommand command,
                                                                   bool isChanged) {
    if (!isChanged && !_agent->IsInBattleState()) _requestReceiver->Request(PartyAIStateType::Search);
    return command;
}

void PartySubStateBattleContinueStrategy::Initialize(PartyStateStrategy& stateStrategy,
                                                     Ptr<IPartyAIStateRequestReceiver> requestReceiver,
                                                     Ptr<IPartySubStateBattleContinueAgent> agent) {
    _requestReceiver = std::move(requestReceiver);
    _agent = std::move(agent);
    stateStrategy.AddSubStrategy(this);
}

void PartySubStateBattleContinueStrategy::OnEnterSubState(const std::string&, const std::any&,
                                                          Disposables& disposables) {
    disposables.push_back(_agent->LockPartyFormation());
}

PartyAIStrategyCommand PartySubStateBattleContinueStrategy::OnUpdateSubState() {
    if (!_agent->QueryTargetInAttackRange(nullptr)) _requestReceiver->Request(PartyAISearchStateType::Idle);
    return {};
}

}  // namespace game::battle
