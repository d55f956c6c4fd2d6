#include "screens/title/TitleScreen.h"

#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "framework/scenes/BackButton.h"
#include "net/api/ExternalHost.h"
#include "net/api/ServerErrors.h"
#include "platform/device/Application.h"
#include "remote/account/AccountManager.h"
#include "screens/title/CollaborationTitleController.h"
#include "screens/title/UILayoutMenu.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InteractionLocks.h"

namespace game::screens {

// The view

Task<> TitleViewController::ViewDidLoad() {
    co_await RZUIViewController::ViewDidLoad();
    _uiLayoutMenu = co_await UILayoutMenu::Create(View()->GetSceneObject(), _collaborationTitleController);
    if (!_uiLayoutMenu) throw InvalidOperationException("The title has no layout");
    const auto call = [viewDelegate = Ptr<ITitleViewDelegate>(_titleViewDelegate)](auto operation) {
        return [viewDelegate, operation] { (viewDelegate.Get()->*operation)(); };
    };
    _uiLayoutMenu->OnOutGame = call(&ITitleViewDelegate::OnTapTitle);
    _uiLayoutMenu->OnOpenInformation = call(&ITitleViewDelegate::OnTapInformation);
    _uiLayoutMenu->OnOpenMenu = call(&ITitleViewDelegate::OnTapMenu);
    _uiLayoutMenu->OnBackKey = call(&ITitleViewDelegate::OnBackKey);
    co_await _titleViewDelegate->OnStart();
    _gameUIManager->CanCreateCmnToast = true;
}

Task<> TitleViewController::PlayDisappear() { return _uiLayoutMenu->PlayDisappearTimeline(); }
Task<> TitleViewController::PlayHideUI() { return _uiLayoutMenu->PlayHideUITimeline(); }
Task<> TitleViewController::PlayToTutorialTimeline() { return _uiLayoutMenu->PlayToTutorialTimeline(); }

void TitleViewController::SetViewModel(const TitleViewModel& model) const {
    _uiLayoutMenu->SetPlayerCode(model.PlayerCode);
    _uiLayoutMenu->SetApplicationVersion(model.ApplicationVersion);
    _uiLayoutMenu->SetAssetVersion(model.AssetVersion);
    _uiLayoutMenu->SetMasterDataVersion(model.MasterDataVersion);
    SetInformationButtonVisible(model.InformationButtonVisible);
    SetMenuButtonVisible(model.MenuButtonVisible);
}

void TitleViewController::ShowTitle() const { _uiLayoutMenu->ShowTitle(); }
void TitleViewController::SetInfoBadge(bool visible) const { _uiLayoutMenu->SetInfoBadge(visible); }
void TitleViewController::SetInformationButtonVisible(bool visible) const {
    _uiLayoutMenu->SetInformationButtonVisible(visible);
}
void TitleViewController::SetMenuButtonVisible(bool visible) const {
    _uiLayoutMenu->SetMenuButtonVisible(visible);
}

void TitleViewController::UpdateSequenceProgress(DownloadSequenceState, float stateProgress, float progress,
                                                 const std::string& displayText) const {
    _uiLayoutMenu->SetSequenceText(displayText);
    _uiLayoutMenu->SetSequenceRate(stateProgress);
    _uiLayoutMenu->SetSequencePartRate(progress);
}

// The start

Ptr<IAsyncActivityControl> TitlePresenter::Control() const { return _screenInteractionControl; }

Task<> TitlePresenter::OnStart() {
    AsyncFlow::Run(Start(_titleViewController->ViewToken()), Control());
    return {};
}

Task<> TitlePresenter::Start(CancellationToken token) {
    _titleBGMStrategyController->PlayTitleBGM();
    AsyncFlow::Run(_globalResourceSource->Load(GlobalTask::GetCancellationToken()));
    const auto listener = _downloadSequenceNotifier->SetListener(
        [view = Ptr<TitleViewController>(_titleViewController)](auto state, float stateProgress,
                                                                float progress, const auto& displayText) {
            if (view) view->UpdateSequenceProgress(state, stateProgress, progress, displayText);
        });
    token.Register([listener] { listener->Dispose(); });
    AsyncFlow::Run(SetInformationBadgeAsync(token));
    _titleViewController->SetViewModel(CreateViewModel());
    AsyncFlow::Run(_titleSceneWireFrame->EndTitleTransition());
    _titleViewController->ShowTitle();
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    loading->Dispose();
}

TitleViewModel TitlePresenter::CreateViewModel() const {
    const auto info = GetLocalTitleInfo();
    const auto hosts = net::ExternalHostHolder::ExternalHostInfo();
    return {.PlayerCode = info.PlayerCode,
            .ApplicationVersion = Application::Version(),
            .AssetVersion = info.AssetVersion,
            .MasterDataVersion = info.MasterDataVersion,
            .InformationButtonVisible = net::ExternalHostHolder::Initialized,
            .MenuButtonVisible = !hosts || !hosts->IsEnd};
}

// News

Task<> TitlePresenter::SetInformationBadgeAsync(CancellationToken token) {
    bool isVisible = false;
    try {
        isVisible = co_await IsInformationBadgeAsync(token);
    } catch (...) {
        // The badge isn't worth a dialog.
    }
    if (!token.IsCancellationRequested()) _titleViewController->SetInfoBadge(isVisible);
}

Task<bool> TitlePresenter::IsInformationBadgeAsync(CancellationToken token) {
    const auto lastUpdate =
        co_await _informationWindowUseCase->InformationLastUpdateGet(std::move(token), std::nullopt, true);
    if (!lastUpdate) co_return false;
    _lastUpdateModel = lastUpdate;
    co_return IsInformationBadge();
}

bool TitlePresenter::IsInformationBadge() const {
    if (!_lastUpdateModel) return false;
    const auto read = _informationReadDateTimeStorage->Load();
    const auto isUnread = [](const std::optional<DateTimeOffset>& updated, const DateTimeOffset& lastRead) {
        return updated && TimeUtility::IsAlreadyEnd(*updated, lastRead);
    };
    return isUnread(_lastUpdateModel->LastUpdateTopics, read.LastReadTopics) ||
           isUnread(_lastUpdateModel->LastUpdateEvent, read.LastReadEvent) ||
           isUnread(_lastUpdateModel->LastUpdateOperation, read.LastReadOperation);
}

void TitlePresenter::OnTapInformation() { AsyncFlow::Run(ShowInformation(), Control()); }

Task<> TitlePresenter::ShowInformation() {
    co_await _titleSceneWireFrame->OpenInfo(_titleViewController);
    _titleViewController->SetInfoBadge(IsInformationBadge());
}

// The other taps

void TitlePresenter::OnTapTitle() {
    // The sequence says several times that the title has ended, and gives back only once what the tap took.
    struct Hold {
        BackButtonHold backButton;
        AutoReleaseHandle screen;
    };
    const auto hold = std::make_shared<std::unique_ptr<Hold>>(std::make_unique<Hold>());
    (*hold)->screen = _screenInteractionControl->Lock();
    _worldMapInitializeSequenceDelegate->OnTapTitle(
        Ptr<TitleViewController>(_titleViewController), [hold] { hold->reset(); }, this);
}

void TitlePresenter::OnTapMenu() {
    AsyncFlow::Run(_titleSceneWireFrame->OpenMenu(_titleViewController), Control());
}

void TitlePresenter::OnBackKey() { AsyncFlow::Run(AskToQuit(), Control()); }

Task<> TitlePresenter::AskToQuit() {
    const bool isAgreed = co_await _commonConfirmDialogPlayer->PlayConfirmYesNoDialogAsync(
        _titleViewController, "", Localization::Get("dlg_ask_exit_game"), Localization::Get("cmn_mes_yes"));
    if (isAgreed) Application::Quit();
}

// The player's platform account

Task<> TitlePresenter::CheckAutoDataLink(CancellationToken cancellationToken) {
    const auto account = remote::AccountManager::GetInstance();
    if (!account->IsCheckAutoDataLink()) co_return;
    account->CheckedAutoDataLink();

    constexpr auto authType = data::EnumDeviceLinkAuthType::GooglePlayGames;
    const auto result = co_await _titleUseCase->AuthenticateDataLinkGooglePlayGames(cancellationToken);
    if (!result.Success) co_return;
    try {
        const auto model =
            co_await _titleUseCase->RequestSocialLinkConfirm(authType, result.LoginId, cancellationToken);
        if (model.RegisterStatus == data::EnumDeviceLinkRegisterStatus::Unregistered) {
            co_await _titleUseCase->RequestSocialRegister(authType, result.LoginId, cancellationToken);
        } else if (model.RegisterStatus == data::EnumDeviceLinkRegisterStatus::Registered) {
            co_await _titleSceneWireFrame->OpenAutoDataLink(_titleViewController, authType, result.LoginId,
                                                            model);
        }
    } catch (const net::DeviceLinkAuthFailedException&) {
        // The account stays as it is.
    }
}

}  // namespace game::screens
