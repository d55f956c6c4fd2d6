#pragma once

#include "battle/ai/AIController.h"

// What the AI does by default, for each kind of owner.
namespace game::battle {

// Keeps a party member at its place, and turned to its target while it has one.
class PlayerAIController final : public BaseAIController {
public:
    void Setup(Ptr<UserCharacterController> ownerPlayer) { _ownerPlayer = std::move(ownerPlayer); }
    Ptr<UserCharacterController> OwnerPlayer() const { return _ownerPlayer ? _ownerPlayer : nullptr; }
    bool IsOwnerPlayerLeader() const;
    void OnDeadStart() override;  // a leader finishes what he does

protected:
    std::string_view NextMoveStrategyName() const override;

private:
    Ptr<UserCharacterController> _ownerPlayer;
};

// Chases, flees or goes home.
class EnemyAIController final : public BaseAIController {
protected:
    std::string_view NextMoveStrategyName() const override;
};

ENUM(PartyMoveStateType, Stop, ChaseTarget, MoveToHome);
struct IPartyAIAgent {
    virtual ~IPartyAIAgent() = default;
    virtual PartyMoveStateType PartyMoveState() const = 0;
};

// Moves a party's pivot as the party says.
class PartyAIController final : public BaseAIController {
public:
    template <class Agent>
    void Setup(Agent* agent) {
        _partyAgent = agent;
        BindAgent(agent);
    }

protected:
    std::string_view NextMoveStrategyName() const override;

private:
    Ptr<IPartyAIAgent> _partyAgent;
};

}  // namespace game::battle
