/*
 * Holds the steps of the game's start from the sign-in up to the questions put to the player:
 * login, user data, a newer version, analytics and invitations. DoLoginSequence returns a
 * LoginResult on which DoCheckVersionSequence and DoCheckInvitationSequence act, and
 * StartAnalytics needs the user's parameters to be loaded. Within the login one step waits for the
 * other, except PrePostWorldMapInfo, which runs beside them. Markers and named steps record how
 * far the start has come.
 */
#include "data/user/UserFundPasses.h"
#include "data/user/UserManager.h"
#include "framework/async/AsyncFlow.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "platform/device/Application.h"
#include "platform/log/Log.h"
#include "remote/account/AccountManager.h"
#include "remote/account/VersionNoticeData.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/IInviteFriendDialog.h"
#include "screens/routing/IVersionNoticeDialog.h"
#include "screens/title/UserDataLoadSequence.h"
#include "screens/title/WorldMapInitializeSequenceFromTitle.h"
#include "services/IAppService.h"
#include "services/analytics/ThinkingEngineAgent.h"
#include "services/analyzers/BasicAnalyzer.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "services/crash/CrashReportCenter.h"
#include "services/device/DeviceSupport.h"
#include "services/notifications/LocalNotificationCenter.h"
#include "services/notifications/PushClickBridge.h"
#include "services/notifications/RemoteNotificationCenter.h"
#include "ui/common/VignetteSortFilter.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "usecases/login/InviteUseCases.h"
#include "usecases/social/EventUseCases.h"
#include "world/map/WorldMapInfoRequester.h"

// From the sign-in to what the player is told and asked before his game is loaded.
namespace game::screens {

// The login

Task<usecases::LoginResult> WorldMapInitializeSequenceFromTitle::DoLoginSequence(CodeBlockObserver& observer,
                                                                                 CancellationToken token) {
    co_await Step("signin", [&] { return _loginSequencer->DoSignin(token); });
    observer.AddMarker("0-2-2(1) SigninAccount");
    const auto login = co_await Step("login", [&] { return _loginSequencer->DoLogin(observer); });
    // Whoever waits for the login can go on from here, while this sequence still fetches the user
    // data. It has to stay behind DoLogin: if that throws, neither the source nor the flag is
    // touched.
    _loggedIn.TrySetResult();
    IsFinishLogin = true;
    observer.AddMarker("0-2-2(2) DoLogin");
    co_await Step("datalink", [&] { return _titleAutoDataLinkChecker->CheckAutoDataLink(token); });
    observer.AddMarker("0-2-2(2-1) CheckAutoDataLink");

    // Not awaited, and under the global token instead of this method's own, so a cancel of the
    // login sequence doesn't reach it through the token.
    AsyncFlow::Run(PrePostWorldMapInfo(GlobalTask::GetCancellationToken()));
    // Gives the map request a tenth of a second's start before the user data is asked for.
    co_await wait::Milliseconds(100, false, LoopTiming::Update, token);
    co_await Step("userdata", [&] { return _userDataLoadSequence->RequestUserData(observer, token); });
    observer.AddMarker("0-2-2(3) RequestUserData");
    {
        const auto step = _notifier->StartSubStep("postprocess");
        DoPostProcess(observer);
    }
    observer.AddMarker("0-2-3 DoPostProcess");
    // Read after the user data request and put into one value, so the later checks needn't ask
    // these objects again.
    co_return LoginResult{_noticeInviteFriend->IsInviteFriendClears,
                          _noticeInviteFriend->InviteFriendClearNames, _versionNotice->Load().IsNotice(),
                          login.IsUpdatableTermsVersion};
}

// The news of the sea, for the map that is built meanwhile.
Task<> WorldMapInitializeSequenceFromTitle::PrePostWorldMapInfo(CancellationToken token) {
    // An observer of its own, since this task may outlive DoLoginSequence and the observer that
    // was passed there by reference.
    CodeBlockObserver observer("1-Title WorldMapInfoGetter");
    co_await _worldMapInfoRequester->Cache(false, token);
    // Set before the duel handlers are ready: it speaks for the cached map info alone.
    IsFinishWorldInfo = true;
    observer.AddMarker("1-1 WorldMapInfoRequester.Cache");
    co_await _duelBattleHandlers->SetupHandler(token);
    observer.AddMarker("1-2 DuelBattleHandlerSetupper");
}

void WorldMapInitializeSequenceFromTitle::DoPostProcess(CodeBlockObserver& observer) {
    observer.AddMarker("0-2-3-1 Start");
    const auto& userId = _accountManager->UserAccount().UserId;
    _appService->CrashReportCenter()->SetUserId(userId);
    ObservabilityKit::UserMetaData().SetUserId(userId);
    _appService->AnalyticsCenter()->SetUserId(userId);
    observer.AddMarker("0-2-3-2 Set up Analytics");
    ui::VignetteSortFilterSettingGlobal::Load(_sortFilterSettings->Load());
    observer.AddMarker("0-2-3-3 VignetteSortFilterSettingGlobal.Load");
}

// A newer version

Task<> WorldMapInitializeSequenceFromTitle::DoCheckVersionSequence(LoginResult loginResult) {
    // There are two quiet ways out: no newer version, or the player declines. Otherwise the
    // exception ends the sequence, as a plain return would let the caller go on loading behind the
    // store.
    if (!loginResult.IsNoticeVersionUp) co_return;
    if (!co_await _versionNoticeDialog->ShowVersionNoticeDialog(_titleView->ViewController())) co_return;
    _commonWireFrame->ToStore();
    throw OperationCanceledException();  // the game starts anew
}

// Analytics and notifications

Task<> WorldMapInitializeSequenceFromTitle::StartAnalytics(CodeBlockObserver& observer,
                                                           CancellationToken token) {
    // The clock has to be valid first: CalibrateTime and the ad skip in
    // SetCommonUserPropertiesOnLogin both work with TimeOffset.
    co_await wait::Until([this] { return _timeProvider->IsValid(); }, LoopTiming::Update, token);
    observer.AddMarker("0-4-1 WaitUntil TimeProvider.IsValid");
    const auto analytics = _appService->AnalyticsCenter();
    const bool isAuthorized = co_await analytics->AuthorizationTracking(token);
    observer.AddMarker("0-4-2 AuthorizationTracking");
    // Properties and clock are set before Login, so that both are in place when it is made.
    SetCommonUserPropertiesOnLogin();
    analytics->GetAgent<services::ThinkingEngineAgent>()->CalibrateTime(
        _timeProvider->TimeOffset().ToUnixTimeMilliseconds());
    analytics->Login();
    observer.AddMarker("0-4-3 StartAnalytics");

    const auto notifications = _appService->LocalNotificationCenter();
    co_await notifications->Initialize();
    notifications->RegisterChannel({Application::PackageId(), "Lantern Isles", GetPlatformName()});
    const auto messages = _appService->RemoteNotificationCenter();
    co_await messages->Initialize(token);
    co_await messages->Start(token);
    _appService->FirebaseCloudMessagingAndThinkingEngineBridge()->Initialize(analytics, messages);
    // Comes after the notifications are initialized, as it asks whether they are enabled;
    // isAuthorized was kept from the tracking question for this call.
    _basicAnalyzer->SendRegistrar(notifications->AreNotificationsEnabled(), isAuthorized,
                                  _accountManager->UserAccount().UserName);
    observer.AddMarker("0-4-4 NotificationInitialized");
}

void WorldMapInitializeSequenceFromTitle::SetCommonUserPropertiesOnLogin() {
    // value() throws when there are no parameters, so this must not run before the user data is
    // there.
    const auto& parameter = data::UserManager::GetInstance()->Parameter.value();
    _commonUserProperties->SetEnv(net::ExternalHostHolder::ExternalHostInfo()->Env);
    _commonUserProperties->SetChannel();
    _commonUserProperties->SetUserName(_accountManager->UserAccount().UserName);
    _commonUserProperties->UpdateAssetsInfo(parameter);
    _commonUserProperties->SetIsMileage(_userFundPasses->IsSubscribedDigMileage());
    _commonUserProperties->SetIsRankBonus(_userFundPasses->IsSubscribedRankUpPass());
    _commonUserProperties->SetIsAdsBlocker(parameter.IsEnableAdSkip(_timeProvider->TimeOffset()));
    _commonUserProperties->UpdateMaxMainDungeon(parameter.DifficultyLevel);
}

// Invitations

Task<> WorldMapInitializeSequenceFromTitle::DoCheckInvitationSequence(LoginResult loginResult) {
    // A refusal dealt with in there comes back as a plain return, so the notice below is still
    // shown. Its names were taken at login, and an invitation accepted now doesn't change them.
    co_await CheckInviteFriend();
    if (loginResult.IsInviteFriendClears) {
        co_await _inviteFriendDialog->ShowInviteFriendClearNoticeDialog(_titleView->ViewController(),
                                                                        loginResult.InviteFriendClearNames);
    }
}

// The link that opened the game is there again after each restart, so a code that the server refuses must not
// end the start.
Task<> WorldMapInitializeSequenceFromTitle::CheckInviteFriend() {
    // A missing code and an empty one are the same from here on: nothing is asked.
    const auto inviteCode = _inviteEntry->RequestDeepLinkParameter().InviteCode.value_or("");
    if (inviteCode.empty()) co_return;
    // Carries the message out of the handlers, since co_await isn't allowed in them. Null means
    // that no dialog is due, which also holds for the refusal that is only logged.
    const char* refusal = nullptr;
    try {
        co_await AcceptInvitation(inviteCode);
    } catch (const net::FriendInviteCodeIsMineException&) {
        refusal = "dlg_mes_friend_invite_code_is_mine";
    } catch (const net::FriendInviteDuplicateInviteeUserException&) {
        refusal = "dlg_mes_friend_invite_duplicate_invitee_user";
    } catch (const net::DefaultApplicationErrorException& error) {
        // Among positive codes the whole-number division picks 3000 to 3999: 3120 / 1000 is 3 and
        // the start goes on, while 4001 gives 4 and is thrown on.
        const bool isAboutFriends = error.ErrorCode() / 1000 == 3;
        if (!isAboutFriends) throw;
        Log::Warning("The invitation was refused: " + error.Message());
    }
    if (refusal) {
        co_await _dialogs->PlayConfirmDialogAsync(
            _titleView->ViewController(), Localization::Get("dlg_title_error"), Localization::Get(refusal));
    }
}

// Takes the code by value, as a coroutine keeps its own copy across each co_await, where a
// reference might not last. It ends without a word when IsLimit is set, and sends the acceptance
// only after the player's yes.
Task<> WorldMapInitializeSequenceFromTitle::AcceptInvitation(std::string inviteCode) {
    const auto inviter = co_await _inviteEntry->RequestInviteEntry(inviteCode);
    if (inviter.IsLimit) co_return;
    const bool isAccepted = co_await _inviteFriendDialog->ShowInviteFriendNoticeDialog(
        _titleView->ViewController(), inviter.InviterUserName);
    if (!isAccepted) co_return;
    const auto answer =
        co_await _inviteEntry->RequestInviteAccept(inviteCode, services::DeviceIdentifier::GetUid());
    _inviteAnalyzer->RequestInviteAccept(answer.InviterUserId, _accountManager->UserAccount().UserId,
                                         inviteCode);
}

}  // namespace game::screens
