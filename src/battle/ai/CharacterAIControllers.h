#pragma once

#include "battle/ai/AIController.h"

// AIs that differ in which default move they choose.
namespace game::battle {

ENUM(PlayerType, None, Leader, Member);

// A player's character keeps its place in the formation and faces its target when it has one.
class PlayerAIController final : public BaseAIController {
public:
    using PlayerTypeGetter = std::function<battle::PlayerType()>;

    void Setup(Ptr<BaseCharacterController> ownerPlayer, PlayerTypeGetter playerType);
    const Ptr<BaseCharacterController>& OwnerPlayer() const { return _ownerPlayer; }
    bool IsOwnerPlayerLeader() const;
    void OnDeadStart() override;  // a leader goes on with what he does

protected:
    void OnDestroyed() override;
    std::string_view NextMoveStrategyName() const override;

private:
    Ptr<BaseCharacterController> _ownerPlayer;
    PlayerTypeGetter _playerType;
};

// An enemy chases its target, flees when it is told to, and goes home.
class EnemyAIController final : public BaseAIController {
protected:
    std::string_view NextMoveStrategyName() const override;
};

ENUM(PartyMoveStateType, Stop, ChaseTarget, MoveToHome);
struct IPartyAIAgent : Implements<IAIAgent> {
    virtual PartyMoveStateType PartyMoveState() const = 0;
};

// A party's pivot moves as the party's state says.
class PartyAIController final : public BaseAIController {
public:
    void Setup(Ptr<IPartyAIAgent> agent);  // also binds it

protected:
    void OnDestroyed() override;
    std::string_view NextMoveStrategyName() const override;

private:
    Ptr<IPartyAIAgent> _partyAgent;
};

}  // namespace game::battle
