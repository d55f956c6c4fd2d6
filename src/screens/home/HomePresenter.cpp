/*
 * Runs a visit to the home screen as a chain of tasks. Start awaits the map's preparation, then
 * launches the rest: wait for the battle result, hold back map input, end the transition and play
 * the notifications one after another. The last part is launched separately, so the notifications
 * end without waiting for it. Cancelling the token ends the chain at the checks between steps, so
 * that nothing more opens over a screen that's gone. The flags on _homeWaiter tell others how far
 * the visit has come.
 */
#include "screens/home/HomePresenter.h"

#include "data/master/ConstAccessors.h"
#include "data/user/InGameNoticeDataCache.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/view/SessionRecords.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/log/Log.h"
#include "platform/widget/Button.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/EventStories.h"
#include "screens/home/HomeLimitedShopItemPresenter.h"
#include "screens/home/HomeMapTaps.h"
#include "screens/home/HomeMapUpdates.h"
#include "screens/home/InvitationBonusOpener.h"
#include "screens/home/UILayoutHomeContents.h"
#include "screens/home/VisitNotices.h"
#include "screens/routing/IHomeViewWireFrame.h"
#include "screens/routing/IHomeWaiter.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/tutorial/MissionTapShower.h"
#include "screens/worldmap/DungeonScenarios.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/SevenDayMissionUseCase.h"
#include "usecases/home/HomeUseCase.h"
#include "usecases/settings/InformationUseCases.h"
#include "world/manager/WorldMapInputController.h"
#include "world/manager/WorldMapManager.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/WorldMapContracts.h"
#include "world/map/WorldMapNotices.h"

namespace game::screens {

using ui::GameUIManager;

CancellationToken HomePresenter::ViewToken() const { return _viewController->ViewToken(); }

// The start

Task<> HomePresenter::OnStart() { return Start(Ptr<IAsyncActivityControl>(_screenInteractionControl)); }
Task<> HomePresenter::OnStartCoreWithoutScreenControl() { return Start(nullptr); }

// What follows the map's preparation goes on by itself.
Task<> HomePresenter::Start(Ptr<IAsyncActivityControl> control) {
    // Awaited, so a failure in the map's preparation reaches the caller and nothing below is
    // started.
    co_await DoStartSequence();
    // The transition is taken from the wire frame here and handed to PlayStartSequence, which ends
    // it only when the battle result is finished.
    const auto transition = _homeWireFrame->AbandonCurrentTransition();
    const auto sequence = PlayStartSequence(transition, ViewToken());
    if (control) {
        AsyncFlow::Run(sequence, control);
    } else {
        AsyncFlow::Run(sequence);
    }
    _missions->SetupMissionUpdateNotification();
    ListenToOwnTab();
}

Task<> HomePresenter::DoStartSequence() {
    _homeWaiter->IsOnStartCompleted = false;  // that was an earlier visit
    ShowOffers();
    AsyncFlow::Run(UpdateHomeContentsBadge());
    _viewController->UpdateShopRemainingTime();
    // The areas have to be in place before the landmarks and event symbols on the map are updated.
    co_await _mapUpdates->UpdateArea(ViewToken());
    co_await wait::Yield();
    co_await _worldMapManager->UpdateLandmarks();
    co_await _worldMapManager->UpdateEventSymbols();
    _homeWireFrame->SetUpWorldMapIndicatorUI();
    // Set only after areas, landmarks, symbols and indicators are done; anyone who reads it may
    // rely on them.
    _homeWaiter->IsPrepareHome = true;
    // Not awaited, so the preparation isn't held up; PlayStartSequence waits for the result and
    // discovery later.
    AsyncFlow::Run(_homeWireFrame->PlayDiscoveryIfInGameResultExists(_viewController));
    if (_args->IsFromArena) AsyncFlow::Run(_homeViewWireFrame->ToDuelBattlePortal(_viewController));
}

// Whoever has lost his way among the clouds comes back to his ship.
void HomePresenter::ListenToOwnTab() {
    const auto footer = GameUIManager::GetInstance()->GlobalMenuUIPresenter;
    const auto tab = footer ? footer->GetFooterButton(ui::GlobalUICategory::Home) : nullptr;
    if (tab)
        tab->Clicked().Subscribe(
            this, [this] { _worldMapManager->MoveCameraToPosition(_shipPosition->Position()); });
}

void HomePresenter::ShowOffers() {
    // The current time is read once for both offers. MinValue stands for no end date and gives an
    // empty text instead of a time long past.
    const auto remaining = [now = _timeProvider->TimeOffset()](DateTimeOffset end) {
        return end == DateTimeOffset::MinValue
                   ? std::string()
                   : TimeUtility::FormatRemainingTimeForSevenDayMissionButton(now, end);
    };
    const auto contents = _viewController->Contents();
    contents->SetSevenDayChallenge(_sevenDayMissionUseCase->IsShowSevenDayMission(),
                                   remaining(_sevenDayMissionUseCase->GetEndDate()),
                                   _sevenDayMissionUseCase->GetButtonAssetKey());
    const bool hasEngagement = _engagementUseCase->HasActiveEngagement();
    contents->SetEngagementButton(
        hasEngagement, hasEngagement ? remaining(_engagementUseCase->GetEngagementEndDate()) : std::string());
    contents->SetRaidDiscovered(_userDungeons->GetPlayableDiscoveryRaidDungeon() != nullptr);
}

Task<> HomePresenter::PlayStartSequence(Ptr<ISceneTransition> transition, CancellationToken token) {
    // Checked again and again until the battle result has ended; the token stops the wait if the
    // screen closes first.
    co_await wait::Until([this] { return _homeWaiter->IsFinishBattleResultEnd; }, LoopTiming::Update, token);
    // Held in a local until the coroutine ends, so it spans the awaited notifications but not the
    // part that PlayAsyncStartNotification launches.
    const auto input = _inputController->DisableInput();
    AsyncFlow::Run(_homeWireFrame->EndCurrentTransition(transition));
    // Off until ShowRest sets it again, so the player can't use it between the notifications.
    if (const auto menu = GameUIManager::GetInstance()->BtnMenuUIPresenter)
        menu->SetEnableHomeContentsButton(false);
    if (_args->IsFromTitle) co_await GameUIManager::GetInstance()->ComeIn();
    co_await _resultAndDiscovery->WaitFinishPlaying();
    _missions->UpdateMissionList(token);
    AsyncFlow::Run(_mapUpdates->UpdateFixedQuestBalloon(token));
    co_await PlayStartNotification(token, false);
}

// What the player is told

Task<> HomePresenter::PlayStartNotification(CancellationToken token, bool isSkipInformation) {
    // The steps are awaited in turn, so one finishes before the next opens. The token is checked
    // between them because the player may have left during a wait.
    co_await TellOfRoulette();
    co_await _invitationBonusOpener->OpenInvitationScreen(ViewToken());
    co_await TellOfChangedQuests();
    token.ThrowIfCancellationRequested();
    co_await PlayRewardStory(token);
    co_await _eventScenarioPlayer->Play(token);
    token.ThrowIfCancellationRequested();
    if (_loginBonusOpener) co_await _loginBonusOpener->Open(_viewController, token);
    token.ThrowIfCancellationRequested();
    co_await ShowInformation(isSkipInformation);
    _viewController->UpdateHomeContentsBadge();
    token.ThrowIfCancellationRequested();
    if (_inGameNotices->ExistsInGameNotice()) co_await _homeViewWireFrame->ToInGameNotice(_viewController);
    token.ThrowIfCancellationRequested();
    if (_notices->IsEndRaidQuest) {
        co_await _homeWireFrame->ToRaidResult(_viewController);
        ShowOffers();  // the giant may be gone
    }
    token.ThrowIfCancellationRequested();
    if (!_notices->ExistsEventSeasonRewardId.empty())
        co_await _homeWireFrame->ToEventRewardDialog(_viewController);
    token.ThrowIfCancellationRequested();
    PlayAsyncStartNotification(token, isSkipInformation);
}

Task<> HomePresenter::TellOfRoulette() {
    if (!_rouletteNotifier) co_return;
    co_await _rouletteNotifier->NotifyIfUnreadAsync(_viewController, ViewToken());
    co_await _rouletteNotifier->NotifyIfCumulativeRewardAsync(_viewController, ViewToken());
}

Task<> HomePresenter::TellOfChangedQuests() {
    // Reads and clears the flag in one step: the first call after a removed quest shows the
    // dialog, the next returns an empty task. As this isn't a coroutine, the flag is cleared at
    // the call itself, before anyone awaits the result.
    if (!std::exchange(_notices->NeedQuestUpdateConfirm, false)) return {};
    return _dialogs->PlayConfirmDialogAsync(_viewController, Localization::Get("dlg_mes_quest_update"));
}

Task<> HomePresenter::PlayRewardStory(CancellationToken token) {
    const auto story = _gameSessionStore->SessionRewardScenario();
    const auto dungeon = story ? _userDungeons->GetDungeonByUserDungeonId(story->DungeonId) : nullptr;
    if (!dungeon || dungeon->IsEmpty()) co_return;
    co_await _dungeonScenarioPlayer->Play(_worldMapManager->GetDungeonPresenter(*dungeon), dungeon,
                                          _viewController, false, token);
    token.ThrowIfCancellationRequested();
    // Removed only after the story has played to the end; a cancelled one stays in the store and
    // can be played on a later visit.
    _gameSessionStore->Remove();
}

// Once in a day of the game, when it starts.
bool HomePresenter::IsInformationDue() const {
    const auto lastOpened = _informationReadDateTimeStorage->Load().LastOpenWindow;
    // Counts from the last opening, not from now: a window opened on Monday falls due at the start
    // of the next game day, however often the title is passed before that.
    const auto dayAfter = TimeUtility::NextDayStartUniqueDateUtcTime(
        _mstConst->GetValueString("BORDER_TIME_DAY_START"), lastOpened);
    return _args->IsFromTitle && TimeUtility::IsAlreadyEnd(_timeProvider->TimeOffset(), dayAfter);
}
Task<> HomePresenter::ShowInformation(bool isSkipInformation) {
    if (isSkipInformation || !IsInformationDue()) co_return;
    const auto firstAfter = _mstConst->GetValueString("OPEN_INFORMATION_MAIN_DUNGEON_ID", "MD_001_005");
    const int level = data::UserManager::GetInstance()->Parameter->DifficultyLevel;
    // Until the player has cleared this dungeon at the current difficulty the window stays closed,
    // but the badge below is updated anyway.
    if (_userDungeons->IsClearMainDungeon(firstAfter, level))
        co_await _homeWireFrame->ToInformation(_viewController);
    _homeUseCase->UpdateInformationBadge();
}

void HomePresenter::PlayAsyncStartNotification(CancellationToken token, bool isSkipInformation) {
    AsyncFlow::Run(ShowRest(std::move(token), isSkipInformation));
}
Task<> HomePresenter::ShowRest(CancellationToken token, bool isSkipInformation) {
    // The flag is inverted: isSkipInformation true leaves the buttons off, false turns them back
    // on after PlayStartSequence switched them off.
    if (const auto menu = GameUIManager::GetInstance()->BtnMenuUIPresenter)
        menu->SetEnableHomeContentsButton(!isSkipInformation);
    co_await wait::Yield();
    token.ThrowIfCancellationRequested();
    co_await _viewController->Contents()->ShowLimitedItemButtons();
    co_await _missions->UpdateHomeContentsMission(token);
    co_await _missionTapShower->ShowTapUIIfNecessary(token);
    // Comes last, so a cancellation or an exception above leaves it false and the start counts as
    // unfinished.
    _homeWaiter->IsOnStartCompleted = true;
}

// What others have for the player, as far as the server knows.
Task<> HomePresenter::UpdateHomeContentsBadge() {
    // Shows the known values at once; the second call below replaces them when the server has
    // answered.
    _viewController->UpdateHomeContentsBadge();
    const auto token = ViewToken();
    try {
        co_await _homeUseCase->UpdateBadge(token);
        // The screen may have closed during the request, so the view isn't touched again until
        // this check is passed.
        token.ThrowIfCancellationRequested();
        _viewController->UpdateHomeContentsBadge();
    } catch (const OperationCanceledException&) {
    } catch (const std::exception& error) {
        Log::Warning(std::string("The home screen's badges stay as they were: ") + error.what());
    }
}

// The rest of its life

void HomePresenter::OnUpdate() {
    const auto& player = *data::UserManager::GetInstance()->Parameter;
    _viewController->UpdateStamina(_homeUseCase->GetStaminaInfo());
    _viewController->UpdateCoin(player.Money, _mstConst->GetValueLong("DISPLAY_LIMIT_COIN", 0));
    _viewController->UpdateDia(player.PaidDiamond, player.FreeDiamond,
                               _mstConst->GetValueLong("DISPLAY_LIMIT_DIAMOND", 0));
    _viewController->UpdateHomeContentsBadge();
    _missionTapShower->OnUpdate();
    // Launched and not awaited, since OnUpdate is an ordinary function and can't wait.
    AsyncFlow::Run(_limitedItems->UpdateLimitedItemButtonList());
}
void HomePresenter::OnUnLoad() {
    // The test lets an unload pass quietly when there's no use case.
    if (_homeUseCase) _homeUseCase->SetShipPosition();
}

void HomePresenter::OnSelectShip(Ptr<world::IShip> ship) { _mapTaps->OnSelectShip(std::move(ship)); }
void HomePresenter::OnSelectDungeon(Dungeon dungeon, Action onBack, Action onBattleStart) {
    _mapTaps->OnSelectDungeon(std::move(dungeon), std::move(onBack), std::move(onBattleStart));
}
Task<> HomePresenter::OnSelectEventPortal(std::string id) {
    return _mapTaps->OnSelectEventPortal(std::move(id));
}
void HomePresenter::OnSelectCloud(const world::CloudTouchResult& cloud) { _mapTaps->OnSelectCloud(cloud); }

}  // namespace game::screens
