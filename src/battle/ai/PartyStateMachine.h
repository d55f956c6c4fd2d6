#pragma once

#include <any>
#include <deque>

#include "battle/ai/StrategyHolder.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Event.h"

// A party as a whole searches or fights, and inside each of these states it is in a smaller one. Both levels
// are strategies that are switched by name.
namespace game::battle {

// The members' names are those of the states.
ENUM(PartyAIStateType, Search, Battle);
ENUM(PartyAISearchStateType, Idle, Move, Action);
ENUM(PartyAIBattleStateType, BattleContinue);

struct PartyAIStrategyCommand {};

// Asks for another state. Requests are served in order, one a frame. An immediate one drops those before it,
// and their cancel actions learn the new state's name.
struct IPartyAIStateRequestReceiver {
    using CancelAction = std::function<void(const std::string& newState)>;

    virtual ~IPartyAIStateRequestReceiver() = default;
    virtual void Request(PartyAIStateType state, std::any argument = {}, bool immediately = false,
                         CancelAction onCancel = nullptr) = 0;
    virtual void Request(PartyAISearchStateType state, std::any argument = {}, bool immediately = false,
                         CancelAction onCancel = nullptr) = 0;
    virtual void Request(PartyAIBattleStateType state, std::any argument = {}, bool immediately = false,
                         CancelAction onCancel = nullptr) = 0;
};

struct IPartyAIPrevStateProvider {
    virtual ~IPartyAIPrevStateProvider() = default;
    virtual const std::string& PrevStateName() const = 0;
    virtual const std::string& NextStateName() const = 0;
    virtual const std::any& TemporaryArgument() const = 0;
};

// A state of either level, a component of the party's own object. What it takes on entry ends with the stay.
class BasePartyStrategy : public CancellationComponent,
                          public Implements<IBaseStrategy<PartyAIStrategyCommand>> {
public:
    using Disposables = std::vector<AutoReleaseHandle>;

    const std::string& StrategyName() const override { return _strategyName; }
    bool IsCompleted() const override { return !_isEntered; }
    bool IsEnd() const override { return !_isEntered; }
    void OnEnterStrategy() override;
    void OnExitStrategy() override;

protected:
    explicit BasePartyStrategy(std::string strategyName) : _strategyName(std::move(strategyName)) {}
    void OnDestroyed() override;

    // Root states learn of no other state.
    virtual void OnEnter(const std::string& previousState, const std::any& argument,
                         Disposables& disposables) = 0;
    virtual void OnExit(const std::string& nextState) = 0;

private:
    friend class PartyStateStrategy;

    std::string _strategyName;
    Disposables _disposables;
    Ptr<IPartyAIPrevStateProvider> _stateProvider;  // none for a root state
    bool _isEntered = false;
};

class PartySubStateStrategy : public BasePartyStrategy {
public:
    PartyAIStrategyCommand Execute() override { return OnUpdateSubState(); }

protected:
    using BasePartyStrategy::BasePartyStrategy;
    void OnEnter(const std::string& previousState, const std::any& argument,
                 Disposables& disposables) override {
        OnEnterSubState(previousState, argument, disposables);
    }
    void OnExit(const std::string& nextState) override { OnExitSubState(nextState); }

    virtual PartyAIStrategyCommand OnUpdateSubState() { return {}; }
    virtual void OnEnterSubState(const std::string& previousState, const std::any& argument,
                                 Disposables& disposables) {}
    virtual void OnExitSubState(const std::string& nextState) {}
};

// A root state. It begins and ends in sub-states of its own; an empty name is none.
class PartyStateStrategy : public BasePartyStrategy, public Implements<IPartyAIPrevStateProvider> {
public:
    PartyAIStrategyCommand Execute() override;

    void AddSubStrategy(Ptr<BasePartyStrategy> strategy);
    void Request(std::string name, std::any argument, bool immediately);
    const std::string& CurrentStrategyName() const { return _subStates.CurrentStrategyName(); }
    const Ptr<BasePartyStrategy>& CurrentStrategy() const { return _subStates.CurrentStrategy(); }
    Event<const std::string&, const std::string&>& OnChangeEvent() { return _onChangeEvent; }  // old, new

    const std::string& PrevStateName() const override { return _prevStateName; }
    const std::string& NextStateName() const override { return _nextStateName; }
    const std::any& TemporaryArgument() const override { return _temporaryArgument; }

protected:
    PartyStateStrategy(std::string strategyName, std::string defaultEnterStrategy,
                       std::string defaultExitStrategy);
    void OnEnter(const std::string& previousState, const std::any& argument,
                 Disposables& disposables) override;
    void OnExit(const std::string& nextState) override;

    virtual void OnPreUpdateState() {}
    virtual PartyAIStrategyCommand OnPostUpdateState(PartyAIStrategyCommand command, bool isChanged) {
        return command;
    }
    virtual void OnEnterState(const std::string& previousState, const std::any& argument,
                              Disposables& disposables) {}
    virtual void OnExitState(const std::string& nextState) {}

private:
    void ChangeStrategy(const std::string& name, std::any argument);

    StrategyHolder<Ptr<BasePartyStrategy>> _subStates;
    std::deque<std::pair<std::string, std::any>> _requests;
    Event<const std::string&, const std::string&> _onChangeEvent;
    std::string _prevStateName, _nextStateName;
    std::any _temporaryArgument;
    std::string _defaultEnterStrategy, _defaultExitStrategy;
};

// The party calls UpdateRequest and UpdateStrategy once a frame, before its pivot's AI.
class PartyAIStateController final : public Object, public Implements<IPartyAIStateRequestReceiver> {
public:
    void Initialize(const std::vector<Ptr<PartyStateStrategy>>& strategies);  // begins with Search
    void Update();
    void UpdateRequest();
    void UpdateStrategy();
    bool IsInBattle() const;

    void Request(PartyAIStateType state, std::any argument = {}, bool immediately = false,
                 CancelAction onCancel = nullptr) override;
    void Request(PartyAISearchStateType state, std::any argument = {}, bool immediately = false,
                 CancelAction onCancel = nullptr) override;
    void Request(PartyAIBattleStateType state, std::any argument = {}, bool immediately = false,
                 CancelAction onCancel = nullptr) override;

private:
    struct StateRequest {
        std::string RootState;
        std::string SubState;  // empty: the root state alone
        bool Immediately = false;
        std::any Argument;
        CancelAction OnCancel;
    };
    void Add(StateRequest request);

    StrategyHolder<Ptr<PartyStateStrategy>> _states;
    std::deque<StateRequest> _requests;
};

}  // namespace game::battle
