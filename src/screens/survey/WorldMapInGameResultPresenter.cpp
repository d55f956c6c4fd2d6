#include "screens/survey/WorldMapInGameResultPresenter.h"

#include "data/master/EventAccessors.h"
#include "data/rows/DungeonObjectRows.h"
#include "data/user/UserDungeons.h"
#include "framework/localization/Localization.h"
#include "framework/scenes/SceneTransition.h"
#include "net/api/ServerErrors.h"
#include "platform/animation/Animator.h"
#include "platform/task/Waits.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/InGameWireFrames.h"
#include "screens/survey/ClueRedraw.h"
#include "screens/survey/SurveyResultViewModel.h"
#include "screens/survey/SurveyResultViewModelCreator.h"
#include "screens/survey/UILayoutSurveyResult.h"
#include "services/IAppService.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/common/UILayers.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/layouts/StarStampProviders.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/ResultInfos.h"
#include "usecases/map/SurveyUseCases.h"
#include "usecases/social/EventUseCases.h"
#include "usecases/social/WorldMapUseCases.h"
#include "world/manager/CloudManager.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/IInitializeWaiter.h"
#include "world/map/WorldMapScreenContracts.h"

namespace game::screens {

Ptr<IAsyncActivityControl> WorldMapInGameResultPresenter::Control() const {
    return _screenInteractionControl;
}

// The sequence

void WorldMapInGameResultPresenter::OnInitialize(std::shared_ptr<const data::UserDungeon> dungeon) {
    _token = _viewController->ViewToken();
    AsyncFlow::Run(_duelBattleHandlerSetupper->SetupHandler(GlobalTask::GetCancellationToken()));
    AsyncFlow::Run(Start(std::move(dungeon)));
}

Task<> WorldMapInGameResultPresenter::Start(std::shared_ptr<const data::UserDungeon> dungeon) {
    if (!dungeon) dungeon = _userDungeons->GetDungeonByUserDungeonId(Param().UserDungeonId);
    if (const auto& pictures = Param().DungeonClueResult->DungeonCandidateList) {
        world::WorldMapManager::DisposeTempShareCapture();
        world::WorldMapManager::TempShareCapture = pictures->MoveShareTexture();
    }
    if (const auto& transition = Param().CurrentTransaction) {
        const auto animator = transition->QueryTransitionAnimator();
        if (animator && animator->HasState(0, NameHash("IconZoom"))) animator->Play("IconZoom");
    }
    const auto layout = _viewController->Layout();
    _viewModel = std::make_shared<SurveyResultViewModel>(
        _viewModelCreator->CreateViewModel(Param(), dungeon ? *dungeon : data::UserDungeon::Empty));
    layout->Setting(*_viewModel);
    if (const auto& ranking = Param().EventRanking) {
        _leagueGauge.emplace(layout->RankGauge(), *_leagueRankTranslator, *_mstEventLeagues, *ranking,
                             Param().EventScores);
        _leagueGauge->ShowBefore();
    }
    co_await layout->PlayLayout(_leagueGauge.has_value(), _token);
    _token.ThrowIfCancellationRequested();  // the game may have started again meanwhile

    ui::PlaySystemSe("result_open");
    if (!_viewModel->IsOnlyPage2) co_await DoPage1();
    _homeWaiter->IsWaitInitializeWorldMap = false;
    co_await WaitForMap();
    co_await DoPage2();
    co_await Close();
}

Task<> WorldMapInGameResultPresenter::DoPage1() {
    const auto layout = _viewController->Layout();
    _viewController->BeginPage1();
    co_await layout->PlayAppearAnimation(_token);
    co_await layout->DelayStartResultAnim(_token);
    if (Param().TotalCoinCount() != Param().BaseCoinCount()) co_await layout->PlayCoinBonus(_token);
    if (_leagueGauge) co_await PlayRankProgress();
    co_await layout->PlayOpenRewards({_args->Param, &Param().EffectModel});
    _viewController->EndPage1();
    _homeWaiter->IsWaitInitializeWorldMap = false;
    _isTapNext = false;
    co_await wait::Until([this] { return _isTapNext; }, LoopTiming::Update, _token);
    ui::PlaySystemSe("result_page");
}

Task<> WorldMapInGameResultPresenter::PlayRankProgress() {
    co_await _leagueGauge->Play(_token, _viewController->Layout()->SkipToken());
    if (const auto* change = _leagueGauge->RankChange()) {
        co_await _commonWireFrame->ShowLeagueRankUp(_viewController, _uiLayerRoot, change->EventSummaryType,
                                                    change->BeforeLeagueId, change->AfterLeagueId);
    }
}

Task<> WorldMapInGameResultPresenter::WaitForMap() {
    _viewController->Layout()->SetEnableNextButton(UILayoutSurveyResult::Page::Rewards, false);
    _viewController->Layout()->GrayOutNextButton(true);
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_await wait::Until([this] { return _initializeWaiter->IsFinishWorldMapNavMeshBuild; },
                         LoopTiming::Update, _token);
}

// Once more when the clues were drawn again.
Task<> WorldMapInGameResultPresenter::DoPage2() {
    while (true) {
        _isTapNext = _clueSelecting = false;
        const bool canReload = !Param().ConfirmedDungeonClueResult()->IsReDraw && !_viewModel->IsOpenCloud();
        co_await _viewController->DoPage2Sequence(_viewModel, _reload == ReloadStatus::ReloadComplete,
                                                  canReload);
        _clueSelecting = true;
        if (_reload != ReloadStatus::IaaComplete) {
            co_await wait::Until([this] { return _isTapNext || _reload == ReloadStatus::IaaComplete; },
                                 LoopTiming::Update, _token);
        }
        if (_reload != ReloadStatus::IaaComplete) co_return;
        _reload = ReloadStatus::ReloadComplete;
    }
}

Task<> WorldMapInGameResultPresenter::Close() {
    const auto layout = _viewController->Layout();
    layout->SetEnableNextButton(UILayoutSurveyResult::Page::Clues, false);
    layout->GrayOutNextButton(true);
    if (_viewModel->IsClueSelectQuest() || _viewModel->IsOpenCloud()) {
        AsyncFlow::Run(layout->PlayReloadButton(false, _token));
        co_await wait::All(_viewController->DoClueSelectAnimationSequence(_viewModel), DecideClue());
    }
    if (!_viewModel->IsRewardQuest()) ui::PlaySystemSe("result_transition_02");
    if (Param().FinishSequenceAction) Param().FinishSequenceAction();
    co_await _viewController->Hide();
    if (_worldMapCaptureController) _worldMapCaptureController->DisposeWorldMapCaptureTexture();
    co_await _viewController->Dismiss();
}

// The clue that the player follows

Task<> WorldMapInGameResultPresenter::DecideClue() {
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_await SelectClue();
    if (Param().PreloadDungeonDiscoveryEffectFunc) co_await Param().PreloadDungeonDiscoveryEffectFunc();
}

Task<> WorldMapInGameResultPresenter::SelectClue() {
    const auto& result = *Param().ConfirmedDungeonClueResult();
    const auto& cards = *_viewModel->ClueList;
    const auto index =
        static_cast<size_t>(std::ranges::find(cards, true, &ClueIconViewModel::IsSelect) - cards.begin());
    const auto& clues = result.DungeonClueResultInfos();
    if (index >= cards.size() || index >= clues.size()) co_return;
    PrepareSelectClue(result, clues[index]);
    const auto clearDungeon = _userDungeons->GetDungeonByUserDungeonId(Param().UserDungeonId);
    ui::PlaySystemSe("result_circle");
    bool isOpen = true;
    try {
        co_await _mapInGameResultUseCase->SelectClue(clues[index].UserClueId(),
                                                     clearDungeon ? *clearDungeon : data::UserDungeon::Empty);
    } catch (const net::EventQuestNotOpenException&) {
        isOpen = false;
    } catch (const net::QuestNotOpenException&) {
        isOpen = false;
    }
    if (isOpen) co_return;
    co_await _commonConfirmDialogPlayer->PlayConfirmDialogAsync(_viewController,
                                                                Localization::Get("dlg_mes_quest_update"));
    _appInterface->Reboot();
}

// The map opens the cloud when the screen has gone.
void WorldMapInGameResultPresenter::PrepareSelectClue(const world::DungeonClueResult& result,
                                                      const world::DungeonClueResultInfo& clue) {
    if (!clue.Clue().IsContainsUnexploredLandType()) return;
    const auto cloud = TryParse<int>(clue.PositionCaptureId());
    const auto* place = cloud ? result.DungeonCandidateList->GetCloudPosition(*cloud) : nullptr;
    if (!place) return;
    result.DungeonCandidateList->SelectCloud(*cloud);
    _cloudManager->SelectCloudOpen(place->Position);
    _cloudManager->SetCloudOpen(true);
}

// The player's taps

void WorldMapInGameResultPresenter::OnNext() {
    if (!IsReloadPlaying()) _isTapNext = true;
}

void WorldMapInGameResultPresenter::OnClickClue(int index) {
    if (!_viewModel) return;
    auto& clues = *_viewModel->ClueList;
    for (size_t i = 0; i < clues.size(); ++i) clues[i].IsSelect = i == static_cast<size_t>(index);
    _viewController->Layout()->UpdateSelectedClue(clues);
}

void WorldMapInGameResultPresenter::OnTapReload() {
    if (_isTapNext || _reload != ReloadStatus::None) return;  // once is all
    _reload = ReloadStatus::TapReload;
    AsyncFlow::Run(Reload());
}

Task<> WorldMapInGameResultPresenter::Reload() {
    const auto giveUp = OnRelease([this] {
        if (_reload == ReloadStatus::TapReload) _reload = ReloadStatus::None;
    });
    const auto drawn = co_await _clueRedraw->Draw(Param().DungeonClueResult, !_clueSelecting);
    if (!drawn.Result) co_return;
    Param().ReloadDungeonClueResult = drawn.Result;
    co_await _viewController->CompleteReload();
    _viewModel->UpdateReloadClueViewModel(
        _viewModelCreator->GetClueIconViewModels(drawn.Result->DungeonClueResultInfos()));
    _reload = ReloadStatus::IaaComplete;
}

void WorldMapInGameResultPresenter::OnShowClue(bool isReloaded) {
    if (isReloaded) AsyncFlow::Run(_clueRedraw->ShowAdSKipGuideIfNecessary(), Control());
}

void WorldMapInGameResultPresenter::OnRewardSelected(const Model& model) {
    if (!_statusDetailPlayer || model.UIIconType == UIIconType::Item) return;
    AsyncFlow::Run(wait::WithoutResult(_statusDetailPlayer->PlayFromUserData(
                       _viewController, model.DioramaPlacementType(), model.UniqueId, false, false)),
                   Control());
}

// New characters and risen ranks

Task<> WorldMapInGameResultPresenter::OnRankUpRewardOpened(Model model, CancellationToken token) {
    auto& effects = Param().EffectModel;
    if (!effects.IsPlayRankUpEffect(model.MasterId, model.Rank)) co_return;
    const int stars = effects.GetRankUpStarCount(model.MasterId, model.Rank);
    effects.MarkAsRead(model.MasterId, model.Rank);
    const auto layout = _viewController->Layout();
    co_await _getStartStampIconEffectProvider->CreateAndAppear(layout->GetDropPosition(model), stars, token,
                                                               layout->GetSceneObject());
}

Task<> WorldMapInGameResultPresenter::OnRewardOpened(Model model, CancellationToken token) {
    auto& effects = Param().EffectModel;
    if (!effects.IsPlayDiscoveryEffect(model.MasterId)) co_return;
    const auto lock = _screenInteractionControl->Lock();
    effects.MarkAsRead(model.MasterId, model.Rank);
    if (model.UIIconType == UIIconType::Item || !Param().NewGetLazyDiscoveryPlayer) co_return;
    co_await Param().NewGetLazyDiscoveryPlayer->PlayDiscovery(_viewController, model.DioramaPlacementType(),
                                                              model.UniqueId, _token);
}

}  // namespace game::screens
