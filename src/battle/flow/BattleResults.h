#pragma once

#include "battle/enemies/EnemyCreation.h"
#include "battle/flow/BattleMediators.h"
#include "battle/flow/InGameLogger.h"
#include "battle/flow/InGameParams.h"
#include "battle/units/BattleManager.h"
#include "data/records/DungeonPlay.h"
#include "data/records/UserDungeon.h"
#include "data/records/UserStageDrop.h"
#include "services/analyzers/DungeonAnalyzer.h"

namespace game::world {
class DungeonCandidateList;
}

// How a battle has ended. Scenes get one of these, by the kind of battle.
namespace game::battle {

class PartyBaseController;

struct SceneCustom_InGameResultParam {
    GameOverType Type{};
    GameOverJudgeType JudgeType{};
    std::shared_ptr<data::UserDungeon> UserDungeon;
    std::vector<data::UserStageDrop> UserStageDrops;  // in the order in which they came
    data::InGameLog InGameLog;
    data::BattleLog BattleLog;
    Ptr<battle::InGameLogger> InGameLogger;
    bool ResetTimeLimit = false;

    // The battle's scene adds these from what it was entered with.
    std::optional<services::DungeonEndAnalyzeModel> DungeonEndAnalyzeModel;
    std::shared_ptr<world::DungeonCandidateList> DungeonCandidateList;  // none after a resumed battle
    std::vector<data::UserCloud> UserClouds;
};

struct InGameRaidResultParam {
    GameOverType Type{};
    GameOverJudgeType JudgeType{};
    std::shared_ptr<data::UserDungeon> UserDungeon;
    int Coin = 0;
    int64_t TotalDamage = 0;  // that the boss has taken
    std::vector<data::UserStageDrop> UserStageDrops;
    data::InGameLog InGameLog;
    data::BattleLog BattleLog;
    Ptr<battle::InGameLogger> InGameLogger;
    battle::InGameModeParam InGameModeParam;
    Ptr<IInGameMediator> InGameMediator;
    Ptr<IEnemyMediator> EnemyMediator;
    Ptr<IBattleNotification> BattleNotification;
    Ptr<IBattlePresentationMediator> BattlePresentationMediator;
};

// Also made by the pause screen, when the player gives up: Lose and Retire.
struct InGamePvPResultParam {
    GameOverType Type{};
    GameOverJudgeType JudgeType{};
    battle::InGameModeParam InGameModeParam;
    Ptr<IInGameMediator> InGameMediator;
    Ptr<IBattleNotification> BattleNotification;
    Ptr<IBattlePresentationMediator> BattlePresentationMediator;
    Ptr<PartyBaseController> PlayerPartyGroup;
    Ptr<PartyBaseController> OpponentPartyGroup;
    Ptr<BaseCharacterController> LastDeadCharacterController;  // none when nobody has died
    Ptr<BaseCharacterController> LastKillCharacterController;
    data::InGameLog InGameLog;
    data::BattleLog BattleLog;
    std::shared_ptr<data::UserDungeon> UserDungeon;
};

// What the result of a duel or a friend battle needs of what the battle was entered with.
struct InGameDuelBattleResultParam {
    std::string BaseEventSummry;
    std::string AutoNumberingEventId;
    std::string OpponentUserName;
    data::EnumDuelBattleOpponentType OpponentType{};
};
struct InGameFriendBattleResultParam {
    std::string FriendBattleChallengerRewardId;
    std::string FriendName;
};

}  // namespace game::battle
