/*
 * Turns a survey's result into the parameter of its result window, by one of two paths: a won
 * battle or a stored session. Both work out the dungeon candidates from clues and clouds where
 * they are needed, build the clue result, and fill in points and logs. Rewards, coins and event
 * scores come from the battle path alone. A null parameter means that there is no window to show.
 */
#include "scenes/worldmap/WorldMapInGameResultParamCreator.h"

#include "data/master/TutorialQuests.h"
#include "data/records/Positions.h"
#include "data/user/UserDungeons.h"
#include "data/view/SessionRecords.h"
#include "framework/scenes/SceneBase.h"
#include "platform/collection/Sort.h"
#include "screens/routing/INewGetDiscoveryPlayer.h"
#include "screens/survey/WorldMapInGameResultParam.h"
#include "usecases/battles/InGameResultInfos.h"
#include "usecases/common/DisplayObtainInfoTranslator.h"
#include "world/manager/DungeonCandidateListCreator.h"

namespace game::scenes {

using data::SessionResult;
using usecases::InGameResultInfo;

WorldMapInGameResultParamCreator::ParamRef WorldMapInGameResultParamCreator::CreateWorldMapInGameResultParam(
    const SceneBase& scene, const usecases::SurveyResult& result, Preload preload) const {
    ParamRef param;
    if (const auto* session = std::get_if<SessionResult>(&result)) {
        param = CreateFromSession(*session);
    } else if (const auto* battle = std::get_if<InGameResultInfo>(&result);
               battle && battle->ResultType == usecases::InGameResultType::Clear) {
        param = CreateFromBattle(scene, *battle);
    }
    // The preload goes only to a parameter that exists; otherwise it is dropped unused.
    if (param) param->PreloadDungeonDiscoveryEffectFunc = std::move(preload);
    return param;
}

static std::vector<Vector3> ToPositions(const std::vector<std::vector<float>>& lists) {
    std::vector<Vector3> positions;
    for (const auto& list : lists) positions.push_back(data::LtoV3::ToVector3(list));
    return positions;
}

// Takes info by value because its clues, histories and logs are moved out below, which leaves the
// caller's result whole.
WorldMapInGameResultParamCreator::ParamRef WorldMapInGameResultParamCreator::CreateFromBattle(
    const SceneBase& scene, InGameResultInfo info) const {
    const auto dungeon = _userDungeons->GetDungeonByUserDungeonId(info.UserDungeonId);
    const bool isFirstQuest = info.ChallengedDungeon && data::IsTutorialQuest(*info.ChallengedDungeon);
    if (dungeon->IsEmpty() && !isFirstQuest) return nullptr;  // the first quests are in the tables alone

    // Candidates that came with the result are used as they are. Otherwise they are worked out
    // from the clues, which has to happen before those are moved away further down; without a
    // session in game the list of clouds is empty.
    auto candidates = info.DungeonCandidateList;
    if (!candidates) {
        const auto session = _gameSessionStore->SessionInGame();
        const auto clouds = session ? ToPositions(session->CloudPosition) : std::vector<Vector3>();
        candidates = _dungeonCandidateListCreator->CreateResumeDungeonCandidates(
            *dungeon, info.ResultAvailableClues, clouds);
    }

    auto param = std::make_shared<screens::WorldMapInGameResultParam>();
    param->CurrentTransaction = scene.CurrentTransition();
    param->UserDungeonId = info.UserDungeonId;
    param->BattleEndTime = info.BattleEndTime;
    param->CoinItemId = info.CoinItemId;
    param->Coin = info.Coin;
    param->EventItemBaseCount = info.EventItemBaseCount;
    param->EventItemObtainCount = info.EventItemObtainCount;
    param->ObtainSurveyMedal = info.ObtainSurveyMedal;
    for (auto& reward :
         _displayObtainInfoTranslator->TranslateToUIPlacementIconModels(info.DisplayObtainInfos)) {
        if (reward) param->DropRewards.push_back(std::move(*reward));
    }
    // Lowest Rarity first, and equals keep their order: 3, 1, 3 becomes 1, 3, 3 with the two
    // threes as they stood.
    StableSort(param->DropRewards, [](const auto& a, const auto& b) { return a.Rarity < b.Rarity; });
    param->EffectModel = info.EffectModel;
    param->EventRanking = info.EventRanking;
    param->EventScores = info.EventScores;
    for (const auto& drop : info.UserStageDrops) {
        // Drops of another kind add nothing: survey points of 10 and 5 with a different drop
        // between them add 15.
        if (const auto* point = std::get_if<data::UserStageDropParam_SurveyPoint>(&drop.Data))
            param->TotalSurveyPoint += point->Point();
    }
    param->DungeonClueResult = std::make_shared<world::DungeonClueResult>(
        std::move(info.ResultAvailableClues), std::move(info.ResultClueHistories), candidates, false);
    param->DungeonClueResult->SetUpDungeonClueResultInfo();
    param->SurveyLogs = std::move(info.SurveyLogModels);
    // Set for whatever dungeon was challenged, not only when isFirstQuest holds.
    param->TutorialDungeon = info.ChallengedDungeon;
    // The battle's own player of discoveries has ended with its scene.
    if (info.NewGetLazyPlayer) param->NewGetLazyDiscoveryPlayer = _newGetDiscoveryPlayer->CreateLazyPlayer();
    return param;
}

WorldMapInGameResultParamCreator::ParamRef WorldMapInGameResultParamCreator::CreateFromSession(
    const SessionResult& session) const {
    // A copy, since the session is const and the clues are moved into the clue result after the
    // candidates have been made from them.
    auto clues = session.UserClues;
    const auto candidates = _dungeonCandidateListCreator->CreateDungeonCandidatesForResultPage2(
        clues, ToPositions(session.CloudPosition));

    auto param = std::make_shared<screens::WorldMapInGameResultParam>();
    param->CurrentTransaction = session.SceneTransition;
    param->UserDungeonId = session.UserDungeonId;
    // Summed from the logs, not from stage drops as after a battle: logs of 3 and 4 points add 7.
    for (const auto& log : session.SurveyLogModels) param->TotalSurveyPoint += log.Point;
    param->DungeonClueResult = std::make_shared<world::DungeonClueResult>(
        std::move(clues), std::vector<data::UserClue>(), candidates, session.IsReDrawClue);
    param->DungeonClueResult->SetUpDungeonClueResultInfo();
    param->SurveyLogs = session.SurveyLogModels;
    param->IsInterrupted = true;
    return param;
}

}  // namespace game::scenes
