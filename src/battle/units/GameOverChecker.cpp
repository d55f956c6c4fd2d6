#include "battle/units/GameOverChecker.h"

#include <algorithm>
#include <numeric>

#include "battle/flow/InGameParams.h"
#include "battle/units/UserCharacter.h"

namespace game::battle {

bool GameOverRule::IsAllDead(const UserCharacters& partyCharacters) {
    return std::ranges::all_of(partyCharacters.GetControllers(),
                               [](const auto& character) { return character->IsDead(); });
}

bool GameOverRule::IsHpRateWin(const UserCharacters& player, const UserCharacters& opponent) {
    const auto sum = [](const UserCharacters& characters) {
        int64_t hp = 0;
        for (const auto& character : characters.GetControllers()) hp += character->BaseStatus().HP();
        return hp;
    };
    return sum(player) >= sum(opponent);
}

int GameOverRule::DiffAliveCount(const UserCharacters& player, const UserCharacters& opponent) {
    const auto alive = [](const UserCharacters& characters) {
        return static_cast<int>(std::ranges::count_if(
            characters.GetControllers(), [](const auto& character) { return !character->IsDead(); }));
    };
    return alive(player) - alive(opponent);
}

void GameOverChecker::Setup(GameOverCheckerInfo info, const InGameRuleParam& rule) {
    _info = std::move(info);
    _judges = rule.Judges;
    _timeLimit = rule.TimeLimit;
}

bool GameOverChecker::Holds(GameOverJudgeType judge) const {
    switch (judge) {
        case GameOverJudgeType::PlayerPartyEliminated:
            return GameOverRule::IsAllDead(*_info.PlayerCharacterController);
        case GameOverJudgeType::OpponentPartyEliminated:
            return GameOverRule::IsAllDead(*_info.FriendCharacterController);
        case GameOverJudgeType::DestroyBossOrItem:
            return GameOverRule::IsDestroyBossOrItem(*_battleEndChecker);
        case GameOverJudgeType::TimeUpEscape:
        case GameOverJudgeType::TimeUpHpRate:
        case GameOverJudgeType::TimeUpAliveCount:
        case GameOverJudgeType::TimeUpDefeated:
            return GameOverRule::IsTimeOver(*_timer, _timeLimit);
        default:
            throw ArgumentOutOfRangeException("judge");
    }
}

GameOverJudgeType GameOverChecker::CheckGameOverJudgeType() {
    for (const auto judge : _judges) {
        if (Holds(judge)) return judge;
    }
    return GameOverJudgeType::None;
}

GameOverType GameOverChecker::CheckGameOver() {
    const auto won = [](bool isWin) { return isWin ? GameOverType::Win : GameOverType::Lose; };
    const auto hasMoreHp = [this] {
        return GameOverRule::IsHpRateWin(*_info.PlayerCharacterController, *_info.FriendCharacterController);
    };
    switch (CheckGameOverJudgeType()) {
        case GameOverJudgeType::OpponentPartyEliminated:
        case GameOverJudgeType::DestroyBossOrItem:
        case GameOverJudgeType::TimeUpEscape:
            return GameOverType::Win;
        case GameOverJudgeType::PlayerPartyEliminated:
        case GameOverJudgeType::TimeUpDefeated:
            return GameOverType::Lose;
        case GameOverJudgeType::TimeUpHpRate:
            return won(hasMoreHp());
        case GameOverJudgeType::TimeUpAliveCount: {
            const int more = GameOverRule::DiffAliveCount(*_info.PlayerCharacterController,
                                                          *_info.FriendCharacterController);
            return won(more > 0 || (more == 0 && hasMoreHp()));
        }
        default:
            return GameOverType::None;
    }
}

}  // namespace game::battle
