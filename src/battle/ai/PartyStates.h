#pragma once

#include "battle/ai/AutoMode.h"
#include "battle/ai/PartyMoveState.h"

// When the player's party stands, walks, closes in on what it was sent to, and fights.
namespace game::battle {

struct IPartySubStateActionStrategyAgent {
    virtual ~IPartySubStateActionStrategyAgent() = default;
    // The nearest target, unless the party is after one of them already. False when none is usable.
    virtual bool SetChaseActionTargets(const TargetCollection& targets) = 0;
    [[nodiscard]] virtual AutoReleaseHandle ChaseOnRange() = 0;  // the formation chases
};
struct IPartyStateSearchStrategyAgent
    : Implements<IPartySubStateMoveStrategyAgent, IPartySubStateActionStrategyAgent> {
    // Nobody looks for targets by himself, and old ones are forgotten.
    [[nodiscard]] virtual AutoReleaseHandle StartPartySearchMode() = 0;
    virtual bool IsInBattleState() const = 0;
    // As QueryTargetInAttackRange, but only among these.
    virtual bool TryToAttackActionTargets(const TargetCollection& targets) = 0;
};

struct IPartySubStateBattleContinueAgent {
    using CheckList = std::vector<std::pair<Ptr<UserCharacterController>, Ptr<ITarget>>>;
    virtual ~IPartySubStateBattleContinueAgent() = default;
    [[nodiscard]] virtual AutoReleaseHandle LockPartyFormation() = 0;
    virtual bool QueryTargetInAttackRange(CheckList* checkList) = 0;
};
struct IPartyStateBattleStrategyAgent : Implements<IPartySubStateBattleContinueAgent> {
    virtual bool IsInBattleState() const = 0;
    virtual void ClearBattleTargets() = 0;
};

class PartySubStateIdleStrategy final : public PartySubStateStrategy {
public:
    PartySubStateIdleStrategy() : PartySubStateStrategy(EnumText(PartyAISearchStateType::Idle)) {}
    void Initialize(PartyStateStrategy& stateStrategy, Ptr<IPartySubStateIdleStrategyAgent> agent);

protected:
    void OnEnterSubState(const std::string& previousState, const std::any& argument,
                         Disposables& disposables) override;
    PartyAIStrategyCommand OnUpdateSubState() override;

private:
    Ptr<IPartySubStateIdleStrategyAgent> _agent;
};

// Chases what the party was sent to.
class PartySubStateActionStrategy final : public PartySubStateStrategy {
public:
    PartySubStateActionStrategy() : PartySubStateStrategy(EnumText(PartyAISearchStateType::Action)) {}
    void Initialize(PartyStateStrategy& stateStrategy, Ptr<IPartySubStateActionStrategyAgent> agent,
                    Ptr<IPartyAIStateRequestReceiver> requestReceiver,
                    Ptr<IActionTargetListProcessor> actionTargets);

protected:
    void OnEnterSubState(const std::string& previousState, const std::any& argument,
                         Disposables& disposables) override;
    PartyAIStrategyCommand OnUpdateSubState() override;

private:
    bool HasTask();

    Ptr<IPartySubStateActionStrategyAgent> _agent;
    Ptr<IPartyAIStateRequestReceiver> _requestReceiver;
    Ptr<IActionTargetListProcessor> _actionTargets;
};

// Roams the dungeon.
class PartyStateSearchStrategy final : public PartyStateStrategy {
public:
    PartyStateSearchStrategy();
    void Initialize(Ptr<IPartyStateSearchStrategyAgent> agent,
                    Ptr<IPartyAIStateRequestReceiver> requestReceiver, Ptr<ITapFlagEffect> tapFlagEffect,
                    Ptr<IActionTargetListProcessor> actionTargetListProcessor,
                    Ptr<IPartyAutoMode> autoModeProcessor,
                    Ptr<IVirtualPadEventProvider> virtualPadEventProvider);

    const TargetCollection& ActionTargetList() const { return _actionTargets->ActionTargetList(); }
    const TargetCollection& ValidEnemies() const { return _actionTargets->ValidEnemies(); }
    PartyAISearchStateType CurrentSubState() const;
    void ClearActionTargets() { _actionTargets->DisposeActionTargetList(); }
    void ForceStop();  // at once, whatever was asked for

protected:
    void OnEnterState(const std::string& previousState, const std::any& argument,
                      Disposables& disposables) override;
    void OnExitState(const std::string& nextState) override;
    PartyAIStrategyCommand OnPostUpdateState(PartyAIStrategyCommand command, bool isChanged) override;

private:
    // The first of them that has something to do ends the frame.
    bool EnterBattle(bool isChanged);
    bool AttackActionTargets();
    bool StopWhenUnmovable();
    bool FollowAutoMode();
    bool ChaseActionTargets();

    Ptr<PartySubStateMoveStrategy> _move;
    Ptr<PartySubStateActionStrategy> _action;
    Ptr<PartySubStateIdleStrategy> _idle;
    Ptr<IPartyStateSearchStrategyAgent> _agent;
    Ptr<IPartyAIStateRequestReceiver> _requestReceiver;
    Ptr<IActionTargetListProcessor> _actionTargets;
    Ptr<IPartyAutoMode> _autoMode;
};

// Fights on while somebody is in reach.
class PartySubStateBattleContinueStrategy final : public PartySubStateStrategy {
public:
    PartySubStateBattleContinueStrategy()
        : PartySubStateStrategy(EnumText(PartyAIBattleStateType::BattleContinue)) {}
    void Initialize(PartyStateStrategy& stateStrategy, Ptr<IPartyAIStateRequestReceiver> requestReceiver,
                    Ptr<IPartySubStateBattleContinueAgent> agent);

protected:
    void OnEnterSubState(const std::string& previousState, const std::any& argument,
                         Disposables& disposables) override;
    PartyAIStrategyCommand OnUpdateSubState() override;

private:
    Ptr<IPartyAIStateRequestReceiver> _requestReceiver;
    Ptr<IPartySubStateBattleContinueAgent> _agent;
};

class PartyStateBattleStrategy final : public PartyStateStrategy {
public:
    PartyStateBattleStrategy();
    void Initialize(Ptr<IPartyStateBattleStrategyAgent> agent,
                    Ptr<IPartyAIStateRequestReceiver> requestReceiver);
    PartyAIBattleStateType CurrentSubState() const { return PartyAIBattleStateType::BattleContinue; }

protected:
    void OnExitState(const std::string& nextState) override;
    PartyAIStrategyCommand OnPostUpdateState(PartyAIStrategyCommand command, bool isChanged) override;

private:
    Ptr<IPartyStateBattleStrategyAgent> _agent;
    Ptr<IPartyAIStateRequestReceiver> _requestReceiver;
};

}  // namespace game::battle
