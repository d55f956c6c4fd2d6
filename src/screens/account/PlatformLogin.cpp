/*
 * Shows the dialogs that follow a search for the player's game, and holds the wire frame that
 * opens them. Each controller builds its layout in ViewDidLoad, hooks up its buttons and then
 * leaves through a callback or through the wire frame. Saying yes to the found game links it and
 * reboots the app. Saying no either backs out or, for an automatic link, offers to tie the account
 * to this device's game. A server refusal travels as the text of its error code, with an empty
 * text standing for success.
 */
#include "screens/account/PlatformLogin.h"

#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "services/IAppService.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using data::EnumDeviceLinkAuthType;

// Calling an empty std::function throws std::bad_function_call, so a callback that was never set
// is skipped.
static void Raise(const std::function<void()>& callback) {
    if (callback) callback();
}

// The game that was found

struct UILayoutSearchResultDialog final : CancellationComponent {
    Serialized<Label> infoText{"infoText"};
    Serialized<ui::UIButton> noButton{"noButton"}, yesButton{"yesButton"};
};
static const Template<UILayoutSearchResultDialog> s_searchResult{
    "Prefabs/UI/OutGame/Menu/UI_Layout_DataLink_SearchResult"};

Task<> SearchResultViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutSearchResultDialog>(s_searchResult.Address(),
                                                                              View()->GetSceneObject());
    // Without a layout there are no buttons to hook up, so loading ends here.
    if (!layout) co_return;
    layout->infoText->SetText(Localization::Get("dlg_data_link_search_name_explorer_power", _param.PlayerName,
                                                _param.ExplorerPower));
    layout->yesButton->SetButtonEvent({this, Tapped([this] { return OnYes(); })});
    layout->noButton->SetButtonEventWithCancel({this, Tapped([this] { return OnNo(); })}, "onSearchNo");
}

// With AutoDataLink a no is not the end: the next dialog offers to tie the account to this
// device's game, with this screen as its parent. Otherwise the back callback set in ToSearchResult
// dismisses this screen.
Task<> SearchResultViewController::OnNo() {
    if (_param.AutoDataLink) {
        co_await _wireFrame->ToDataDeleteConfirm(this, _param.PlayerName, _param.ExplorerPower,
                                                 _param.AuthType, _param.AuthToken, _param.Options);
    } else {
        Raise(OnClickBackButton);
    }
}

// Links the found game, reports the outcome and ends in the failure or the completion dialog. Only
// DeviceLinkAuthFailedException is turned into a refusal; any other exception leaves the method
// before the report is sent.
Task<> SearchResultViewController::OnYes() {
    // Holds the error code as text, because the follow-up needs co_await and C++ does not allow
    // that inside a catch block. Even code 0 becomes "0", which is not empty, so a refusal cannot
    // pass for a success.
    std::string refusal;
    try {
        // The guard lives until the end of the try block, so it is gone before a dialog below is
        // shown.
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        co_await RequestLink(ViewToken());
    } catch (const net::DeviceLinkAuthFailedException& error) {
        refusal = std::to_string(error.ErrorCode());
    }
    const bool isLinked = refusal.empty();
    // Reported before either dialog opens, since the way out of both leads to a reboot.
    _menuAnalyzer->SendTransferData(_param.AuthType, isLinked, isLinked ? "" : "Data Link API Failed");
    if (!isLinked) co_return co_await _wireFrame->ToLinkFailed(this, refusal);
    // The reboot in OnCompleteLink has to come after this await, or it would cut the completion
    // dialog short.
    co_await _wireFrame->ToLinkCompleteDialog(this);
    _wireFrame->OnCompleteLink();
}

// A password link sends the id and password, while the other types send the auth type with its
// token. This is not a coroutine: it hands on the use case's task, and a refusal surfaces at the
// co_await in OnYes, inside its try block.
Task<> SearchResultViewController::RequestLink(CancellationToken token) {
    constexpr auto platform = data::EnumPlatformType::Android;
    return _param.AuthType == EnumDeviceLinkAuthType::Password
               ? _useCase->RequestPasswordLink(_param.Id, _param.Password, platform, token)
               : _useCase->RequestSocialLink(_param.AuthType, _param.AuthToken, platform, token);
}

// This device's game instead

struct UILayoutDataReleaseConfirm final : CancellationComponent {
    Serialized<Label> description{"description"}, playerInfo{"playerInfo"};
    Serialized<ui::UIButton> noButton{"noButton"}, yesButton{"yesButton"};
};
static const Template<UILayoutDataReleaseConfirm> s_dataReleaseConfirm{
    "Prefabs/UI/OutGame/Menu/UI_Layout_DataLink_AutoLink_DataRelease"};

// Gives the display name of a games service. Password and other types have none and throw, so a
// caller must pass one of the three types below.
static std::string ServiceName(EnumDeviceLinkAuthType type) {
    switch (type) {
        case EnumDeviceLinkAuthType::SignInWithApple:
            return Localization::Get("dlg_data_link_auth_name_apple");
        case EnumDeviceLinkAuthType::GameCenter:
            return Localization::Get("dlg_data_link_auth_name_game_center");
        case EnumDeviceLinkAuthType::GooglePlayGames:
            return Localization::Get("dlg_data_link_auth_name_google_play_games");
        default:
            throw ArgumentException("This account belongs to no games service");
    }
}

Task<> DataReleaseConfirmViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutDataReleaseConfirm>(s_dataReleaseConfirm.Address(),
                                                                              View()->GetSceneObject());
    if (!layout) co_return;
    // The text names Google Play Games whatever _args.AuthType holds; the requests in OnYes send
    // the AuthType itself.
    layout->description->SetText(Localization::Get("dlg_data_link_release_confirm_description",
                                                   ServiceName(EnumDeviceLinkAuthType::GooglePlayGames)));
    layout->playerInfo->SetText(
        Localization::Get("dlg_data_link_search_name_rank", _args.PlayerName, _args.ExplorerPower));
    layout->yesButton->SetButtonEvent({this, Tapped([this] { return OnYes(); })});
    // This raises the callback and does not dismiss anything itself. ToDataDeleteConfirm has tied
    // that callback to the back callback of the search result screen.
    layout->noButton->SetButtonEventWithCancel({this, [this] { Raise(OnPushBackButton); }},
                                               "onDataReleaseNo");
}

// Revokes the account's other tie first and then registers it with this device's game. Both
// requests share one try block, so a refusal of the first skips the second.
Task<> DataReleaseConfirmViewController::OnYes() {
    const auto token = ViewToken();
    std::string refusal;
    try {
        co_await _useCase->RequestSocialRevokeOther(_args.AuthType, _args.AuthToken, token);
        co_await _useCase->RequestSocialRegister(_args.AuthType, _args.AuthToken, _args.Options, token);
    } catch (const net::DeviceLinkAuthFailedException& error) {
        refusal = std::to_string(error.ErrorCode());
    }
    // The failure dialog leads to a reboot, so the back callback is not raised on this path.
    if (!refusal.empty()) co_return co_await _wireFrame->ToLinkFailed(this, refusal);
    // There is no reboot after a success: this device keeps its own game, and the player is just
    // taken back.
    Raise(OnPushBackButton);
}

// No link

struct UILayoutDataLinkFailedDialog final : CancellationComponent {
    Serialized<Label> errorCode{"errorCode"};
    Serialized<ui::UIButton> closeButton{"closeButton"};
};
static const Template<UILayoutDataLinkFailedDialog> s_dataLinkFailed{
    "Prefabs/UI/OutGame/Menu/UI_Layout_DataLink_Failed"};

Task<> DataLinkFailedViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutDataLinkFailedDialog>(s_dataLinkFailed.Address(),
                                                                                View()->GetSceneObject());
    if (!layout) co_return;
    layout->errorCode->SetText(Localization::Get("dlg_data_link_failed_error", _args.ErrorCode));
    // Closing does not return to the search. OnFailedLink in the wire frame forwards to
    // OnCompleteLink, so a failed link restarts the app as a finished one does.
    layout->closeButton->SetButtonEventWithCancel({this, [this] { _wireFrame->OnFailedLink(); }},
                                                  "onLinkFailedClose");
}

// The ways to them

Task<> PlatformLoginWireFrame::ToSearchResult(Parent parent, usecases::DataLinkSearchParam param) {
    const auto screen = _idSearchResultFactory->Create({std::move(param)});
    // The callback returns void and cannot await, so the dismissal is started and left to run.
    screen->OnClickBackButton = [screen = Ptr<SearchResultViewController>(screen)] {
        screen->Dismiss().Forget();
    };
    return _windows.Show(std::move(parent), screen, WindowPlace::Post, true);
}

Task<> PlatformLoginWireFrame::ToLinkFailed(Parent parent, std::string errorCode) {
    return _windows.Show(std::move(parent), _dataLinkFailedFactory->Create({std::move(errorCode)}),
                         WindowPlace::Post, true);
}

// Opens the offer to keep this device's game on top of the search result. The player's rank given
// here becomes ExplorerPower in the new screen's Args.
Task<> PlatformLoginWireFrame::ToDataDeleteConfirm(Ptr<SearchResultViewController> parent,
                                                   std::string playerName, int64_t playerRank,
                                                   EnumDeviceLinkAuthType authType, std::string authToken,
                                                   std::string options) {
    // The values fill Args by position. The name, the token and the options are all strings, so
    // swapping two of them would still compile; keep the order in step with the struct.
    const auto screen = _dataReleaseConfirmFactory->Create(
        {std::move(playerName), playerRank, authType, std::move(authToken), std::move(options)});
    // Passes the back step on to the search result, so that one tap leads out of both dialogs: No
    // raises this callback, which raises the parent's OnClickBackButton, which dismisses the
    // parent. The parent is tested when the callback runs, not when it is set, as it may be gone
    // by then.
    screen->OnPushBackButton = [parent] {
        if (parent) Raise(parent->OnClickBackButton);
    };
    return _windows.Show(parent, screen, WindowPlace::Post, true);
}

// Asks a yes or no question and hands the answer to the caller. The type goes through ServiceName,
// so Password would throw here before a dialog opens.
Task<bool> PlatformLoginWireFrame::ToAlreadyDataLinkedDialog(Parent parent, EnumDeviceLinkAuthType type,
                                                             bool isAnotherLinked) {
    const auto* message =
        isAnotherLinked ? "dlg_data_link_already_another_description" : "dlg_data_link_already_description";
    return _dialogs->PlayConfirmYesNoDialogAsync(
        std::move(parent), Localization::Get("dlg_data_link_already_title"),
        Localization::Get(message, ServiceName(type)), Localization::Get("dlg_data_link_already_yes"),
        Localization::Get("dlg_data_link_already_no"));
}

Task<> PlatformLoginWireFrame::ToUnlinkedDialog(Parent parent) {
    return _dialogs->PlayConfirmDialogAsync(
        std::move(parent), Localization::Get("dlg_data_link_unlink_title"),
        Localization::Get("dlg_data_link_unlink_description"), Localization::Get("dlg_data_link_unlink_yes"));
}

Task<> PlatformLoginWireFrame::ToLinkCompleteDialog(Parent parent) {
    return _dialogs->PlayConfirmDialogAsync(std::move(parent),
                                            Localization::Get("dlg_data_link_complete_title"),
                                            Localization::Get("dlg_data_link_complete_description"),
                                            Localization::Get("dlg_data_link_complete_yes"));
}

// OnUnlinked and OnFailedLink forward here too, so a change to this method affects all three
// endings.
void PlatformLoginWireFrame::OnCompleteLink() { _appInterface->Reboot(); }

}  // namespace game::screens
