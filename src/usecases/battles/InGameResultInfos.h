#pragma once

#include "battle/flow/InGameParams.h"
#include "data/records/UserStageDrop.h"
#include "data/view/SessionRecords.h"
#include "data/view/SurveyLog.h"
#include "ui/viewkit/GlobalUIPresenters.h"
#include "usecases/battles/BattleResult.h"
#include "usecases/battles/ResultInfos.h"
#include "world/manager/DungeonCandidateList.h"

namespace game::battle {
class InGameManager;
struct IInGameUIUnderWindowPresenter;
struct IInGameUIUpperWindowPresenter;
}  // namespace game::battle

// What the scenes of a battle hand to each other, and at last to the world map.
namespace game::usecases {

ENUM(InGameResultType, Clear, Retire);  // a defeat is a Retire as well

struct InGameResultInfo {
    InGameResultType ResultType = InGameResultType::Clear;
    std::string UserDungeonId;
    float BattleEndTime = 0;  // seconds
    std::string CoinItemId;   // what counted as coins; may be empty
    int Coin = 0;
    bool ObtainSurveyMedal = false;
    std::shared_ptr<const data::UserDungeon> ChallengedDungeon;  // as it was when the battle began
    std::vector<data::UserStageDrop> UserStageDrops;             // in the order in which they came
    Ptr<ISceneTransition> Transition;                            // out of the result
    std::vector<data::UserClue> ResultAvailableClues;
    std::vector<data::UserClue> ResultClueHistories;
    world::DungeonCandidateListRef DungeonCandidateList;  // none after a resumed battle
    std::vector<data::SurveyLogModel> SurveyLogModels;
    std::vector<data::DisplayObtainInfo> DisplayObtainInfos;
    std::optional<int> EventItemBaseCount;    // before bonuses
    std::optional<int> EventItemObtainCount;  // with them
    std::optional<data::EventRanking> EventRanking;
    std::vector<data::EventScore> EventScores;
    std::shared_ptr<INewGetLazyDiscoveryPlayer> NewGetLazyPlayer;
    std::optional<ui::GlobalUICategory> MoveGlobalUICategory;  // where the player wants to go after a defeat
    data::ExplorerGetEffectModel EffectModel;

    static InGameResultInfo Retire(std::string userDungeonId,
                                   std::shared_ptr<const data::UserDungeon> challengedDungeon,
                                   std::optional<ui::GlobalUICategory> globalUICategory = {}) {
        InGameResultInfo info;
        info.ResultType = InGameResultType::Retire;
        info.UserDungeonId = std::move(userDungeonId);
        info.ChallengedDungeon = std::move(challengedDungeon);
        info.MoveGlobalUICategory = globalUICategory;
        return info;
    }
    bool IsResume() const { return ResultType == InGameResultType::Clear && !DungeonCandidateList; }
};

ENUM(SceneFrom, Start, Result, Continued, Menu, IntroductionTutorial_BattleStart,
     IntroductionTutorial_BattleEnd, None);

struct IntroductionTutorial_BattleEndResultInfo {
    Ptr<ISceneTransition> Transition;  // out of the battle
};

// Which part of a battle has ended, with its result if it has one.
struct InGameSubSceneTransitionInfo {
    usecases::SceneFrom SceneFrom = usecases::SceneFrom::None;
    std::optional<BattleResult> Result;
    std::optional<IntroductionTutorial_BattleEndResultInfo> IntroductionTutorial_BattleEndResultInfo;
};

struct SceneParam_InGameStart {
    Ptr<battle::InGameManager> InGameManager;
    battle::InGameModeParam InGameModeParam;
    std::shared_ptr<const data::UserDungeon> UserDungeon;
    Ptr<battle::IInGameUIUpperWindowPresenter> UpperWindowPresenter;
    Ptr<battle::IInGameUIUnderWindowPresenter> UnderWindowPresenter;
};

// Scenes are told so when the player has given up a battle.
struct SceneCustom_InGameRetireParam {};

}  // namespace game::usecases
