#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "data/records/Events.h"
#include "data/view/ExplorerGetEffectModel.h"
#include "data/view/SurveyLog.h"
#include "data/view/UIPlacementIconModel.h"
#include "framework/Platform.h"
#include "platform/task/Task.h"
#include "world/manager/DungeonClueResult.h"

namespace game {
struct ISceneTransition;
}
namespace game::usecases {
struct INewGetLazyDiscoveryPlayer;
}

namespace game::screens {

// What the result of a survey shows. One that was interrupted after its battle names only the dungeon, the
// clues and the survey points: its screen begins with the second page.
struct WorldMapInGameResultParam {
    Ptr<ISceneTransition> CurrentTransaction;  // back from the battle, may be none
    std::string UserDungeonId;
    float BattleEndTime = 0;  // seconds
    std::string CoinItemId;
    int Coin = 0;
    // Of a harvest festival, in the coins' place.
    std::optional<int> EventItemBaseCount, EventItemObtainCount;
    bool ObtainSurveyMedal = false;
    std::vector<data::UIPlacementIconModel> DropRewards;  // the commonest first
    data::ExplorerGetEffectModel EffectModel;
    std::optional<data::EventRanking> EventRanking;
    std::vector<data::EventScore> EventScores;
    int TotalSurveyPoint = 0;
    std::shared_ptr<world::DungeonClueResult> DungeonClueResult;
    // None until the clues are drawn again.
    std::shared_ptr<world::DungeonClueResult> ReloadDungeonClueResult;
    std::vector<data::SurveyLogModel> SurveyLogs;
    bool IsInterrupted = false;
    std::function<Task<>()> PreloadDungeonDiscoveryEffectFunc;  // for the map after the screen
    std::function<void()> FinishSequenceAction;                 // the map may go on
    std::shared_ptr<const data::UserDungeon> TutorialDungeon;   // as it was when the battle began
    std::shared_ptr<usecases::INewGetLazyDiscoveryPlayer> NewGetLazyDiscoveryPlayer;

    int BaseCoinCount() const { return EventItemBaseCount.value_or(Coin); }
    int TotalCoinCount() const { return EventItemObtainCount.value_or(Coin); }
    const std::shared_ptr<world::DungeonClueResult>& ConfirmedDungeonClueResult() const {
        return ReloadDungeonClueResult ? ReloadDungeonClueResult : DungeonClueResult;
    }
};

}  // namespace game::screens
