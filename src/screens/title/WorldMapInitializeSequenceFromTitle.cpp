/*
 * Leads the player from the title to the world map, a resumed battle or the membership form.
 * Initialize starts DoSequence before any tap; it prepares what it can and then waits for _tapped,
 * which OnTapTitle completes. StartGame takes the phases strictly in turn: login, master data,
 * rewards, assets and resume. Progress goes out through the notifier's phases and the IsFinish
 * flags that others wait on. An exception from StartGame ends up in HandleFailure, which either
 * tells the player and reboots or throws it on.
 */
#include "screens/title/WorldMapInitializeSequenceFromTitle.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserDataManager.h"
#include "data/view/SessionRecords.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/localization/Localization.h"
#include "framework/memory/MemoryUtility.h"
#include "framework/scenes/BackButton.h"
#include "net/api/ExternalHost.h"
#include "net/api/ServerErrors.h"
#include "net/http/IDTokenStorage.h"
#include "net/storage/UserDeleteUtility.h"
#include "remote/account/AccountManager.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/resume/ResumeSequencers.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/title/Downloaders.h"
#include "screens/title/UserDataLoadSequence.h"
#include "services/IAppService.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "usecases/ads/AdvertisingCore.h"
#include "usecases/ads/GdprConsentHandler.h"
#include "usecases/login/CollaborationTitle.h"
#include "world/map/QuestUpdates.h"

namespace game::screens {

using Phases = DownloadSequenceDefinition;

// The sequence runs detached under the global token, so it doesn't end with the caller.
void WorldMapInitializeSequenceFromTitle::Initialize() {
    AsyncFlow::Run(DoSequence(GlobalTask::GetCancellationToken()));
}

void WorldMapInitializeSequenceFromTitle::OnTapTitle(
    Ptr<ITitleView> titleView, std::function<void()> onTitleLoadEnd,
    Ptr<ITitleAutoDataLinkChecker> titleAutoDataLinkChecker) {
    _titleView = std::move(titleView);
    _onTitleLoadEnd = std::move(onTitleLoadEnd);
    _titleAutoDataLinkChecker = std::move(titleAutoDataLinkChecker);
    // This must stay last: completing the result can resume DoSequence, which uses _titleView
    // right away. Once the result is set, another tap doesn't start the sequence again.
    _tapped.TrySetResult();
}

Task<> WorldMapInitializeSequenceFromTitle::DoSequence(CancellationToken token) {
    CheckLowSpecIfNecessary();
    // Read once and kept, because the flag may change during the wait for the tap. If it went from
    // false to true and were read again, neither branch would prepare the resources.
    const bool isServerKnown = net::ExternalHostHolder::Initialized;
    if (isServerKnown) DoPrepareResourceAndBannerInitialize();
    co_await wait::WithToken(_tapped.Task(), token);
    if (!isServerKnown) {
        co_await _connectionEnvRetrySetter->RetrySetConnectionEnv();
        DoPrepareResourceAndBannerInitialize();
    }
    // Neither this animation nor the loading of the master data is awaited, so both run beside the
    // steps below.
    AsyncFlow::Run(_titleView->PlayHideUI());
    AsyncFlow::Run(LoadMasterData(token));

    co_await SetAssetLoadPriority(LoadPriority::High);
    // The failure is held as a value so that the load priority goes back to normal on either path,
    // before any dialog of HandleFailure opens.
    const auto failure = co_await wait::Outcome(StartGame(token));
    AsyncFlow::Run(SetAssetLoadPriority(LoadPriority::Normal));
    if (failure) co_await HandleFailure(failure);
}

Task<> WorldMapInitializeSequenceFromTitle::StartGame(CancellationToken token) {
    CodeBlockObserver titleLoading("1-TitleLoading", ObserverDisplayProperty::Exclude);
    titleLoading.AddData("IsInitial", true);
    CodeBlockObserver observer("0-0-DoLoginSequence");
    observer.AddMarker("0-1-Start");
    AsyncFlow::Run(DoRemoteAssetPreloadSequence(token));

    co_await ComeAboard(observer, token);
    _missionDataCache->NeedUpdateMissionList = true;
    co_await ReadCharts(observer, titleLoading, token);
    // A new player leaves here, without the reward, resume and map steps. ToMembershipForm
    // announces the end of the title load itself.
    if (IsNewPlayer()) co_return co_await ToMembershipForm(token);

    co_await SettleRewards(observer, token);
    // Set after the rewards, so whoever waits for this flag can't get ahead of their dialogs.
    IsFinishTutorialCheck = true;
    observer.AddMarker("0-7(2)-TutorialTrigger");
    co_await DownloadAssets(observer, titleLoading, token);

    titleLoading.AddMarker("PreResume");
    auto phase = _notifier->StartSequence(Phases::Loading2Sequence());
    // True means that a battle has taken over, and the map is then neither awaited nor entered.
    const bool isResumed = co_await Step("battle_resume", [&] { return ResumeBattle(token); });
    observer.AddMarker("0-8-ResumeInGameSequencer");
    titleLoading.AddMarker("Resume", true);
    if (!isResumed) {
        co_await Step("worldmap", [&] {
            return wait::Until([this] { return IsFinishWorldMap; }, LoopTiming::Update, token);
        });
        // The old handle is let go first. Assigning the new phase directly would start it while
        // the old one was still held, because the right side is evaluated before the pointer
        // changes. The last phase has no work in it and is released at once.
        phase = nullptr;
        phase = _notifier->StartSequence(Phases::MaxSequence());
        phase = nullptr;
        co_await EnterWorldMap();
    }
    EndTitleLoad();
}

// The phases

Task<> WorldMapInitializeSequenceFromTitle::ComeAboard(CodeBlockObserver& observer, CancellationToken token) {
    const auto phase = _notifier->StartSequence(Phases::LoginSequence());
    // Holds the back button through login, rules and consent. The optional allows letting go
    // before the version check without another scope, and if a step throws, its destructor
    // releases the hold.
    auto hold = std::make_optional<BackButtonHold>();
    const auto login = co_await DoLoginSequence(observer, token);
    if (login.IsRulesVersionUp) {
        ui::PlaySystemSe(std::string(EnumText(ui::SystemSeCue::sys_pop_open)));
        co_await Step("rules", [&] { return _commonWireFrame->ShowRules(_titleView->ViewController()); });
    }
    co_await Step("gdpr", [&] { return _gdprConsentHandler->Initialize(); });
    hold.reset();
    observer.AddMarker("0-2-DoLoginSequence");
    co_await Step("version_check", [&] { return DoCheckVersionSequence(login); });
    observer.AddMarker("0-3-ShowVersionNoticeDialog");
    co_await Step("analytics", [&] { return StartAnalytics(observer, token); });
    observer.AddMarker("0-4-StartAnalytics");
    co_await Step("invitation", [&] { return DoCheckInvitationSequence(login); });
    observer.AddMarker("0-5-ShowInviteFriendDialog");
    // The preparation begun in DoSequence runs beside the login, and here the two meet. If it has
    // finished already, there is nothing to wait for.
    co_await Step("prepare_resource", [&] { return wait::WithToken(_resourcesPrepared.Task(), token); });
    observer.AddMarker("0-5(1)-WaitPrepareResource");
}

Task<> WorldMapInitializeSequenceFromTitle::ReadCharts(CodeBlockObserver& observer,
                                                       CodeBlockObserver& titleLoading,
                                                       CancellationToken token) {
    const auto phase = _notifier->StartSequence(Phases::FileCheckSequence());
    // Lasts to the end of the method, so the back button is held during the whole master data
    // step, also when that step throws.
    const BackButtonHold hold;
    co_await Step("master_download", [&] { return DoMasterDownloadSequence(titleLoading, token); });
    observer.AddMarker("0-5(1) master_data_download");
    // The start and end dates come from the master data, so this has to follow the download.
    SaveTitleInfo();
    observer.AddMarker("0-6-DownloadSequence");
}

void WorldMapInitializeSequenceFromTitle::SaveTitleInfo() const {
    using Keys = usecases::CollaborationTitleConstKeys;
    _titleInfoStorage->Save({_accountManager->UserAccount().PlayerCode, _resourceAssetGet.VersionNo,
                             _resourceMasterGet.VersionNo,
                             _mstConst->GetValueString(Keys::COLLAB_TITLE_START_DATE),
                             _mstConst->GetValueString(Keys::COLLAB_TITLE_END_DATE)});
}

// One of the three tutorial states is enough to send the player to the membership form.
bool WorldMapInitializeSequenceFromTitle::IsNewPlayer() const {
    return _tutorial->IsIntroduction() || _tutorial->IsDownload() || _tutorial->IsMembershipForm();
}

Task<> WorldMapInitializeSequenceFromTitle::ToMembershipForm(CancellationToken token) {
    IsWaitPostDungeonInfos = true;
    co_await _assetDownloader->DoBackgroundAssetDownloadSequence(_titleView->ViewController(), true, _dialogs,
                                                                 _notifier, token);
    co_await _titleView->PlayDisappear();
    co_await _worldMapWireFrame->ToMembershipForm();
    EndTitleLoad();
}

// What the player has paid or played for comes before the map.
Task<> WorldMapInitializeSequenceFromTitle::SettleRewards(CodeBlockObserver& observer,
                                                          CancellationToken token) {
    const auto phase = _notifier->StartSequence(Phases::LoadingSequence());
    // The lambdas below capture these locals by reference. That holds because each step is awaited
    // here, while the coroutine still keeps them.
    const auto parent = _titleView->ViewController();
    const Ptr<ICommonWireFrame> routes = _commonWireFrame;
    co_await Step("marketplace", [&] {
        return _userDataLoadSequence->InitializeMarketplace(parent, routes, _dialogs, token);
    });
    observer.AddMarker("0-7-InitializeMarketplace");
    {
        // One sub-step spans both restores, and the block ends it before the ads are set up.
        const auto step = _notifier->StartSubStep("iaa");
        co_await _userDataLoadSequence->RestoreShopIAARewards(parent, routes, token);
        co_await _userDataLoadSequence->RestoreOldShopIAARewards(parent, routes, token);
    }
    // Nobody needs an ad yet, so a failure can wait.
    AsyncFlow::Run(wait::WithoutResult(
        wait::Outcome(_advertisingCore->InitializeAndLoadAd(_accountManager->UserAccount().UserId))));
    observer.AddMarker("0-7(0)-AdvertisingCore");
    co_await Step("rewards", [&] {
        return _userDataLoadSequence->ReceiveLastMonthDigMileageRewards(parent, routes, token);
    });
    observer.AddMarker("0-7(1)-ReceiveLastMonthDigMileageRewards");
}

Task<> WorldMapInitializeSequenceFromTitle::DownloadAssets(CodeBlockObserver& observer,
                                                           CodeBlockObserver& titleLoading,
                                                           CancellationToken token) {
    const auto phase = _notifier->StartSequence(Phases::AssetCheckSequence());
    const bool isLoaded = co_await Step("asset_download", [&] {
        return _assetDownloader->DoAssetDownloadSequence(_titleView->ViewController(), _dialogs, _notifier,
                                                         titleLoading, token);
    });
    // If the download reports false, the flag is left as it was, yet StartGame goes on to the
    // resume step.
    if (isLoaded) IsFinishAssetLoad = true;
    observer.AddMarker("0-7(3) asset_download");
}

// Not a coroutine: it passes on the task of the chosen sequencer, hence the ready-made false at
// the end. A dungeon is checked before a duel, so it wins if both are stored.
Task<bool> WorldMapInitializeSequenceFromTitle::ResumeBattle(CancellationToken token) {
    const auto parent = _titleView->ViewController();
    if (_gameSessionStore->HasResumeDungeon()) {
        // Retiring needs a completed tutorial and no active free clue 2. With the tutorial
        // completed but that clue active, the value is false.
        const bool isEnableRetire = _tutorial->IsTutorialCompleted() && !_tutorialFree->IsActiveFreeClue2();
        return _resumeInGame->DoSequence(parent, std::move(token), isEnableRetire);
    }
    if (_gameSessionStore->HasResumeDuelBattle())
        return _resumeDuelBattle->DoSequence(parent, std::move(token));
    IsFinishBattleResume = true;
    return Task<bool>::FromResult(false);
}

Task<> WorldMapInitializeSequenceFromTitle::EnterWorldMap() {
    // The notice goes out before either way into the map, so it precedes the global UI.
    if (data::UserDataManager::GetInstance()->UserCloudSheetData.IsDirtyCloud())
        _fixQuestUpdateNotifier->NotifyFixQuestUpdate();
    // With a stored session the result UI opens without the title's disappear animation. Otherwise
    // the animation has to finish before the global UI comes.
    if (_gameSessionStore->HasSession()) {
        co_await _worldMapWireFrame->ToResultResumeGlobalUI();
    } else {
        co_await _titleView->PlayDisappear();
        co_await _worldMapWireFrame->ToGlobalUI();
    }
}

// Failures

void WorldMapInitializeSequenceFromTitle::EndTitleLoad() const {
    if (_onTitleLoadEnd) _onTitleLoadEnd();
}

// Some failures are the player's: he is told, and the game starts anew. All others have their dialogs.
Task<> WorldMapInitializeSequenceFromTitle::HandleFailure(std::exception_ptr failure) {
    // Takes the title as a text key but the message as finished text, since a ban brings its
    // message with the error.
    const auto tell = [this](const char* title, std::string message) {
        return _dialogs->PlayConfirmDialogAsync(_titleView->ViewController(), Localization::Get(title),
                                                std::move(message));
    };
    // C++ allows no co_await inside a catch handler, so the handlers only create the dialog's task
    // and it is awaited after them. An empty optional afterwards marks a failure that isn't
    // handled here.
    std::optional<Task<>> talk;
    try {
        std::rethrow_exception(failure);
    } catch (const net::AccountBanException& error) {
        talk = tell("dlg_title_warn", error.Message());
    } catch (const net::UserStatusDeletedException& error) {
        // The local data goes before the dialog opens, so it is gone even if the player quits
        // while reading.
        net::UserDeleteUtility::DeleteLocalData();
        talk = tell("dlg_title_error", Localization::Get("dlg_user_delete_signin_error_msg", error.Code));
    } catch (const net::DamagedIdentityException&) {
        talk = OfferToDeletePlayer();
    } catch (...) {
    }
    if (talk) co_await *talk;
    // The owner is told in both cases, and this has to come before the rethrow, which leaves the
    // method.
    EndTitleLoad();
    if (!talk) std::rethrow_exception(failure);
    _appService->Reboot();
}

// The reboot follows whatever the answer is. A player who declines keeps his local data and may
// meet the same question at the next start.
Task<> WorldMapInitializeSequenceFromTitle::OfferToDeletePlayer() {
    const bool isAgreed = co_await _dialogs->PlayConfirmYesNoDialogAsync(
        _titleView->ViewController(), Localization::Get("dlg_title_error"),
        Localization::Get("dlg_ask_delete_damaged_identity"), Localization::Get("cmn_mes_yes"));
    if (isAgreed) net::UserDeleteUtility::DeleteLocalData();
}

}  // namespace game::screens
