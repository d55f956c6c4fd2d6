#include "battle/ai/PartyStateMachine.h"

namespace game::battle {

void BasePartyStrategy::OnEnterStrategy() {
    static const std::string s_none;
    static const std::any s_noArgument;
    _isEntered = true;
    if (_stateProvider) {
        OnEnter(_stateProvider->PrevStateName(), _stateProvider->TemporaryArgument(), _disposables);
    } else {
        OnEnter(s_none, s_noArgument, _disposables);
    }
}

void BasePartyStrategy::OnExitStrategy() {
    for (const auto& each : std::exchange(_disposables, {})) {
        if (each) each->Dispose();
    }
    OnExit(_stateProvider ? _stateProvider->NextStateName() : std::string());
    _isEntered = false;
}

void BasePartyStrategy::OnDestroyed() {
    if (_isEntered) OnExitStrategy();
    CancellationComponent::OnDestroyed();
}

PartyStateStrategy::PartyStateStrategy(std::string strategyName, std::string defaultEnterStrategy,
                                       std::string defaultExitStrategy)
    : BasePartyStrategy(std::move(strategyName)),
      _defaultEnterStrategy(std::move(defaultEnterStrategy)),
      _defaultExitStrategy(std::move(defaultExitStrategy)) {
    _subStates.Setup(nullptr, [this](const std::string& previous, const std::string& current) {
        _onChangeEvent.Raise(previous, current);
    });
}

void PartyStateStrategy::AddSubStrategy(Ptr<BasePartyStrategy> strategy) {
    strategy->_stateProvider = this;
    _subStates.AddStrategy(std::move(strategy));
}

void PartyStateStrategy::Request(std::string name, std::any argument, bool immediately) {
    if (immediately) _requests.clear();
    _requests.emplace_back(std::move(name), std::move(argument));
}

void PartyStateStrategy::ChangeStrategy(const std::string& name, std::any argument) {
    _temporaryArgument = std::move(argument);
    _prevStateName = _subStates.CurrentStrategyName();
    _nextStateName = name;
    _subStates.ChangeCurrentStrategy(name);
    _temporaryArgument.reset();
}

PartyAIStrategyCommand PartyStateStrategy::Execute() {
    OnPreUpdateState();
    bool isChanged = false;
    if (!_requests.empty()) {
        auto [name, argument] = std::move(_requests.front());
        _requests.pop_front();
        ChangeStrategy(name, std::move(argument));
        isChanged = _prevStateName != _nextStateName;
    }
    const auto subState = _subStates.CurrentStrategy();
    return OnPostUpdateState(subState ? subState->Execute() : PartyAIStrategyCommand(), isChanged);
}

void PartyStateStrategy::OnEnter(const std::string& previousState, const std::any& argument,
                                 Disposables& disposables) {
    OnEnterState(previousState, argument, disposables);
    if (!_defaultEnterStrategy.empty()) Request(_defaultEnterStrategy, {}, false);
}

void PartyStateStrategy::OnExit(const std::string& nextState) {
    ChangeStrategy(_defaultExitStrategy, {});
    OnExitState(nextState);
    _requests.clear();
}

void PartyAIStateController::Initialize(const std::vector<Ptr<PartyStateStrategy>>& strategies) {
    for (const auto& strategy : strategies) _states.AddStrategy(strategy);
    _states.ChangeCurrentStrategy(EnumText(PartyAIStateType::Search));
}

void PartyAIStateController::Update() {
    UpdateRequest();
    UpdateStrategy();
}

void PartyAIStateController::UpdateRequest() {
    if (_requests.empty()) return;
    auto request = std::move(_requests.front());
    _requests.pop_front();
    _states.ChangeCurrentStrategy(request.RootState);
    const auto state = _states.CurrentStrategy();
    if (state && !request.SubState.empty()) {
        state->Request(std::move(request.SubState), std::move(request.Argument), request.Immediately);
    }
}

void PartyAIStateController::UpdateStrategy() {
    if (const auto state = _states.CurrentStrategy()) state->Execute();
}

bool PartyAIStateController::IsInBattle() const {
    return _states.CurrentStrategyName() == EnumText(PartyAIStateType::Battle);
}

void PartyAIStateController::Request(PartyAIStateType state, std::any argument, bool immediately,
                                     CancelAction onCancel) {
    Add({EnumText(state), {}, immediately, std::move(argument), std::move(onCancel)});
}
void PartyAIStateController::Request(PartyAISearchStateType state, std::any argument, bool immediately,
                                     CancelAction onCancel) {
    Add({EnumText(PartyAIStateType::Search), EnumText(state), immediately, std::move(argument),
         std::move(onCancel)});
}
void PartyAIStateController::Request(PartyAIBattleStateType state, std::any argument, bool immediately,
                                     CancelAction onCancel) {
    Add({EnumText(PartyAIStateType::Battle), EnumText(state), immediately, std::move(argument),
         std::move(onCancel)});
}

void PartyAIStateController::Add(StateRequest request) {
    if (request.Immediately) {
        const auto& name = request.SubState.empty() ? request.RootState : request.SubState;
        for (const auto& dropped : std::exchange(_requests, {})) {
            if (dropped.OnCancel) dropped.OnCancel(name);
        }
    }
    _requests.push_back(std::move(request));
}

}  // namespace game::battle
