#include "screens/battle/InGameResultViewController.h"

#include "battle/units/InGameTimer.h"
#include "data/user/InGameNoticeDataCache.h"
#include "data/user/OwnedCopies.h"
#include "data/user/UserDataManager.h"
#include "data/view/GameSessionStore.h"
#include "framework/async/AsyncFlow.h"
#include "remote/account/UserRemoteLogic.h"
#include "screens/battle/DefeatSequences.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/hud/UILayoutBattleResult.h"
#include "screens/routing/InGameWireFrames.h"
#include "services/observability/ProcessMeasurementModule.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/InGameResultUseCase.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/shop/Marketplace.h"
#include "world/map/WorldMapInfoRequester.h"

namespace game::screens {

using usecases::InGameResultInfo;

// The announcements

Task<> InGameResultViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    _resultPresenter = co_await UILayoutBattleResult::Create();
    _inGameResultViewDelegate->OnStart();
}

void InGameResultViewController::ViewDidUnload() {
    if (_resultPresenter) _resultPresenter->DestroyResult();
    RZUIViewController::ViewDidUnload();
}

Task<> InGameResultViewController::PlayGameClearEffect() { return _resultPresenter->ShowGameClear(); }
Task<> InGameResultViewController::PlayGameOverEffect() { return _resultPresenter->ShowGameOver(); }
Task<> InGameResultViewController::PlayTimeOverEffect() { return _resultPresenter->ShowTimeOver(); }

void InGameResultPresenter::OnStart() {
    ScreenToken().Register([lock = _screenInteractionControl->Lock()] { lock->Dispose(); });
    if (Param().Type == GameOverType::Lose) AsyncFlow::Run(ShowGameOver());
    if (Param().Type == GameOverType::Win) AsyncFlow::Run(ShowGameClear());
    _homeContentMissionDataCache->UpdateIfMissionTriggerIsBattle();
}

// A victory

Task<> InGameResultPresenter::ShowGameClear() {
    _battleHomeProcessMeasurementModule->Start();
    _battleHomeProcessMeasurementModule->Lap("GameClearStart");
    _timer->End();
    Param().InGameLog.ClearTime = static_cast<int>(_timer->EndTime());
    StopCamera();
    _bgmPlayer->PlayBgm("Audio/BGM/stage_clear");

    const auto clear = std::make_shared<Clear>();
    const auto covered = CoverAfter(_viewController->PlayGameClearEffect());
    clear->characterIds = _userCharacters->GetAcquiredCharacterIds();
    clear->ornamentIds = _userOrnaments->GetAcquiredOrnamentIds();
    clear->surveyLogModels = data::SurveyLogModelCreator::CreateSurveyLogModels(Param().UserStageDrops);
    co_await RunWhileOpen(FinishClear(clear, covered));
}

Task<> InGameResultPresenter::FinishClear(std::shared_ptr<Clear> clear, Task<> covered) {
    co_await wait::All(covered, Report(clear));
    _battleHomeProcessMeasurementModule->Lap("GameClearEffectAndAPI");
    PauseBattle();
    _dungeonAnalyzer->DungeonClear(Param().DungeonEndAnalyzeModel, *Param().UserDungeon, CurrentFormation(),
                                   Param().UserStageDrops, Param().InGameLog, clear->surveyLogModels,
                                   clear->result.AvailableClues, IsAutoMode());
    if (!clear->result.AddFormationUserCharacterId.empty())
        co_await _formationUseCase->RequestSaveFormationForTutorial(
            clear->result.AddFormationUserCharacterId);
    _wireFrame->EndResult(CreateClearInfo(*clear));
}

Task<> InGameResultPresenter::Report(std::shared_ptr<Clear> clear) {
    const auto& drops = Param().UserStageDrops;
    clear->result = co_await Answer(_inGameResultUseCase->RequestGameClear(
        *Param().UserDungeon, Param().InGameLogger->Log().Coin,
        _requestInfoTranslator->CreateSurveyPoint(drops), _requestInfoTranslator->FindDropItemIds(drops),
        Param().InGameLog,
        _requestInfoTranslator->LoadSurveyLog(clear->surveyLogModels, Param().DungeonCandidateList.get()),
        Param().UserClouds, Param().BattleLog, Param().InGameLogger->Log().DiscoverySkillIds));
    co_await TakeUpResult(clear);
}

// What the world map, the shop and the rankings have to know of it.
Task<> InGameResultPresenter::TakeUpResult(std::shared_ptr<Clear> clear) {
    const auto& result = clear->result;
    _gameResultHolder->SetCurrentClearedUserDungeonId(Param().UserDungeon->UserDungeonId);
    if (result.IsUpperSeaDifficultyLevel) {
        co_await _worldMapInfoRequester->Cache(true, GlobalTask::GetCancellationToken());
        if (const auto world = co_await _worldMapInfoRequester->GetLatestCache(ScreenToken()))
            data::UserDataManager::GetInstance()->UserCloudSheetData.UpdateHideCloud(world->UserClouds);
    } else {
        AsyncFlow::Run(_worldMapInfoRequester->Cache(false, GlobalTask::GetCancellationToken()));
    }
    if (result.IsAddShop) {
        const auto userData = co_await _userRemoteLogic->UserDataGet(ScreenToken());
        if (_marketplaceSetter) _marketplaceSetter->RegisterShopItem(userData.Shops);
        _inGameNoticeSetter->Put(userData.InGameNotices);
    }
    if (result.EventRanking)
        clear->eventScores = co_await FetchEventScores(result.EventRanking->BeforeLeagueId);
}

template <class Copies, class Id>
static std::set<std::string> NewIds(const Copies& copies, Id id, const std::set<std::string>& before) {
    std::set<std::string> ids;
    for (const auto& copy : copies) {
        if (!before.contains(copy.*id)) ids.insert(copy.*id);
    }
    return ids;
}
static data::ExplorerGetEffectModel::Ranks RanksOf(const std::map<std::string, int>& ranks) {
    data::ExplorerGetEffectModel::Ranks result;
    for (const auto& [id, rank] : ranks) result[id] = rank;
    return result;
}

InGameResultInfo InGameResultPresenter::CreateClearInfo(const Clear& clear) const {
    const auto& result = clear.result;
    return {.UserDungeonId = _args->DungeonId,
            .BattleEndTime = _timer->EndTime(),
            .CoinItemId = CoinItemId(*Param().UserDungeon),
            .Coin = Param().InGameLogger->Log().Coin,
            .ObtainSurveyMedal = result.ObtainSurveyMedal,
            .ChallengedDungeon = Param().UserDungeon,
            .UserStageDrops = Param().UserStageDrops,
            .Transition = _transition,
            .ResultAvailableClues = result.AvailableClues,
            .ResultClueHistories = result.ClueHistories,
            .DungeonCandidateList = Param().DungeonCandidateList,
            .SurveyLogModels = clear.surveyLogModels,
            .DisplayObtainInfos = result.DisplayObtainInfos,
            .EventItemBaseCount = result.EventItemBaseCount,
            .EventItemObtainCount = result.EventItemObtainCount,
            .EventRanking = result.EventRanking,
            .EventScores = clear.eventScores,
            .NewGetLazyPlayer = CreateLazyDiscoveryPlayer(),
            .EffectModel = data::ExplorerGetEffectModel(
                NewIds(result.AddUserCharacters, &data::UserCharacter::CharacterId, clear.characterIds),
                NewIds(result.AddUserOrnaments, &data::UserOrnament::OrnamentId, clear.ornamentIds),
                RanksOf(result.RankUpCharacterUserIds), RanksOf(result.RankUpOrnamentUserIds))};
}

// A defeat

Task<> InGameResultPresenter::ShowGameOver() {
    const auto token = ScreenToken();
    _bgmPlayer->SetBgmVolumeScale(0.1f);
    if (Param().JudgeType == GameOverJudgeType::PlayerPartyEliminated) co_await WaitUntilAllHaveFallen();
    PauseBattle();
    _jinglePlayer->PlayJingle("Audio/BGM/jingle_gameover");
    co_await (Param().JudgeType == GameOverJudgeType::TimeUpDefeated ? _viewController->PlayTimeOverEffect()
                                                                     : _viewController->PlayGameOverEffect());
    token.ThrowIfCancellationRequested();  // the game may have started again meanwhile
    if (co_await AskToContinue()) {
        DoContinue();
    } else {
        co_await GiveUp();
    }
}

// Twice: the second question shows what would be lost.
Task<bool> InGameResultPresenter::AskToContinue() {
    const auto dungeon = Param().UserDungeon;
    if (!dungeon->CanContinue()) co_return false;
    if (co_await _wireFrame->ShowContinueDialog(dungeon)) co_return true;
    if (!dungeon->CanContinue()) co_return false;
    co_return !co_await _wireFrame->ShowRetireDialog(dungeon, Param().InGameLogger);
}

void InGameResultPresenter::DoContinue() {
    if (Param().ResetTimeLimit) _timer->Retry();
    _timer->Resume();
    _wireFrame->ToContinue();
}

Task<> InGameResultPresenter::GiveUp() {
    _timer->End();
    const auto dungeon = Param().UserDungeon;
    std::optional<ui::GlobalUICategory> category;
    if (dungeon->IsMainDungeon() && !_tutorialFreeTrigger->IsActiveExplorerPowerEnd())
        category = co_await _defeatSequence->DoSequence(_viewController, ScreenToken());

    const auto transition = co_await _transitionWireFrame->CreateFailedTransition();
    co_await _inGameResultUseCase->RequestGameOver(dungeon);
    _dungeonAnalyzer->GameOver(*dungeon, CurrentFormation(), _timer->EndTime(), IsAutoMode());
    AsyncFlow::Run(_worldMapInfoRequester->NoUseCache(GlobalTask::GetCancellationToken()));
    auto info = InGameResultInfo::Retire(_args->DungeonId, dungeon, category);
    info.Transition = transition;
    _wireFrame->EndResult(std::move(info));
}

}  // namespace game::screens
