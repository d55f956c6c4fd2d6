#pragma once

#include "battle/parties/CharacterGroup.h"
#include "battle/units/InGameTimer.h"

namespace game::battle {

struct InGameRuleParam;

// Whether what the party has to destroy is gone.
struct IBattleEndChecker {
    virtual ~IBattleEndChecker() = default;
    virtual bool IsDestroyBoss() const = 0;
    virtual bool IsDestroyItem() const = 0;
};

using UserCharacters = ICharacterControllerCollection<UserCharacterController>;

struct GameOverCheckerInfo {
    Ptr<UserCharacters> PlayerCharacterController;
    Ptr<UserCharacters> FriendCharacterController;  // the opponent's; none against enemies
};

struct GameOverRule {
    static bool IsAllDead(const UserCharacters& partyCharacters);
    static bool IsDestroyBossOrItem(const IBattleEndChecker& checker) {
        return checker.IsDestroyBoss() || checker.IsDestroyItem();
    }
    static bool IsTimeOver(const IInGameTimer& timer, float endTime) {
        return timer.IsStartedTimer() && endTime <= timer.TimeLimitElapsedTime();
    }
    static bool IsHpRateWin(const UserCharacters& player, const UserCharacters& opponent);  // a tie is won
    static int DiffAliveCount(const UserCharacters& player, const UserCharacters& opponent);
};

struct IGameOverChecker {
    virtual ~IGameOverChecker() = default;
    virtual void Setup(GameOverCheckerInfo info, const InGameRuleParam& rule) = 0;
    virtual void SetTimeLimit(float timeLimit) = 0;
    virtual GameOverType CheckGameOver() = 0;
    virtual GameOverJudgeType CheckGameOverJudgeType() = 0;
};

class GameOverChecker final : public Object, public Implements<IGameOverChecker> {
public:
    void Setup(GameOverCheckerInfo info, const InGameRuleParam& rule) override;
    void SetTimeLimit(float timeLimit) override { _timeLimit = timeLimit; }
    GameOverType CheckGameOver() override;
    GameOverJudgeType CheckGameOverJudgeType() override;

private:
    bool Holds(GameOverJudgeType judge) const;

    Inject<IInGameTimer> _timer;
    Inject<IBattleEndChecker> _battleEndChecker;
    GameOverCheckerInfo _info;
    std::vector<GameOverJudgeType> _judges;
    float _timeLimit = 0;
};

}  // namespace game::battle
