/*
 * Leads the player through deleting the account in two dialogs. The first keeps its delete button
 * locked until the page of notes has been opened, the second until a countdown has run out. The
 * deletion then goes from the server to the local data, and the app reboots after a closing
 * message. Both controllers keep their layout in a member, because they unlock the button long
 * after ViewDidLoad has set it up.
 */
#include "screens/account/UserDelete.h"

#include "framework/core/CodeBlockObserver.h"
#include "framework/localization/Localization.h"
#include "framework/settings/GameConfigParam.h"
#include "net/api/ExternalHost.h"
#include "net/api/ServerErrors.h"
#include "net/http/IDTokenStorage.h"
#include "net/storage/UserDeleteUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "remote/account/AccountManager.h"
#include "remote/account/UserRemoteLogic.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/title/TitleContracts.h"
#include "services/IAppService.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/login/LoginSequencer.h"

namespace game::screens {

// Changes the input state and the look together, so that a button that cannot be tapped also
// appears gray.
static void SetUsable(const Ptr<ui::UIButton>& button, bool isUsable) {
    button->SetInteractable(isUsable);
    button->SetGrayOut(!isUsable);
}

// First the page

class UILayoutUserDeleteDialog final : public CancellationComponent {
public:
    Serialized<ui::UIButton> confirmButton{"confirmButton"};  // the page
    Serialized<ui::UIButton> deleteButton{"deleteButton"}, closeButton{"closeButton"};
};
static const Template<UILayoutUserDeleteDialog> s_userDelete{"Prefabs/UI/OutGame/Menu/UI_Layout_UserDelete"};

Task<> UserDeleteViewController::ViewDidLoad() {
    _layout =
        co_await ui::CreateWidget<UILayoutUserDeleteDialog>(s_userDelete.Address(), View()->GetSceneObject());
    if (!_layout) co_return;
    _layout->confirmButton->SetButtonEvent({this, Tapped([this] { return ShowNotes(); })});
    _layout->deleteButton->SetButtonEvent(
        {this, Tapped([this] { return _titleSceneWireFrame->OpenUserDeleteConfirm(this); })});
    _layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onUserDeleteClose");
    // ShowNotes unlocks the button once the page has been shown.
    SetUsable(_layout->deleteButton, false);
}

// Builds the page's address for the current language, shows the page and then unlocks deletion. An
// exception while it opens leaves the button locked.
Task<> UserDeleteViewController::ShowNotes() {
    const auto page = LocalizeUtility::CreateFilePathWithLanguageSuffix(
        GameConfigUserDeleteDefine::UserDeleteConfirmURL, Localization::GetCurrentLocaleCode());
    co_await _commonWireFrame->ToCommonWebViewWindow(this, Localization::Get("dlg_user_delete_title"),
                                                     net::WebPageAddress(page), {.isSwitchWindow = true});
    // The layout is tested again because the dialog may have gone while the page was open.
    if (_layout) SetUsable(_layout->deleteButton, true);
}

// Then the end

class UILayoutUserDeleteConfirmDialog final : public CancellationComponent {
public:
    Serialized<Label> areatText{"areatText"};  // the seconds that are left
    Serialized<ui::UIButton> deleteButton{"deleteButton"}, closeButton{"closeButton"};
};
static const Template<UILayoutUserDeleteConfirmDialog> s_userDeleteConfirm{
    "Prefabs/UI/OutGame/Menu/UI_Layout_UserDeleteConfirm"};

Task<> UserDeleteConfirmViewController::ViewDidLoad() {
    _layout = co_await ui::CreateWidget<UILayoutUserDeleteConfirmDialog>(s_userDeleteConfirm.Address(),
                                                                         View()->GetSceneObject());
    if (!_layout) co_return;
    // One token serves both the countdown and the deletion, tying them to this view.
    const auto token = ViewToken();
    _layout->deleteButton->SetButtonEvent({this, Tapped([this, token] { return OnTapDelete(token); })});
    _layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onUserDeleteConfirmClose");
    // The countdown is started without an await, so that loading can finish while the seconds run.
    AsyncFlow::Run(CountDown(token));
}

Task<> UserDeleteConfirmViewController::CountDown(CancellationToken token) {
    SetUsable(_layout->deleteButton, false);
    // With a wait of 3 the label shows 3, 2 and 1 for a second each, then goes blank as the button
    // unlocks. A wait of 0 or less skips the loop and unlocks at once.
    for (int64_t left = GameConfigUserDeleteDefine::UserDeleteWaitSecond; left > 0; --left) {
        _layout->areatText->SetText(Localization::Get("dlg_user_delete_confirm_timer", left));
        co_await wait::Seconds(1, true, LoopTiming::Update, token);
    }
    _layout->areatText->SetText("");
    SetUsable(_layout->deleteButton, true);
}

// The order matters: local data goes only after DeleteAccount has returned. If that throws, the
// local data stays, and neither the report nor the closing message nor the reboot follows. The
// inner block ends the loading guard before the message is shown.
Task<> UserDeleteConfirmViewController::OnTapDelete(CancellationToken token) {
    {
        const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
        co_await DeleteAccount(token);
        net::UserDeleteUtility::DeleteLocalData();
        _menuAnalyzer->SendDeleteData();
    }
    co_await _dialogs->PlayConfirmDialogAsync(this, Localization::Get("dlg_user_delete_complete_title"),
                                              Localization::Get("dlg_user_delete_complete_msg"));
    _appService->Reboot();
}

// Nothing to ask the server for on a device without an account, or when it has moved to another one.
Task<> UserDeleteConfirmViewController::DeleteAccount(CancellationToken token) {
    // The delete request needs a session, so a player who is not logged in yet is logged in first.
    if (!remote::AccountManager::GetInstance()->IsLoggedIn()) {
        const auto hosts = net::ExternalHostHolder::ExternalHostInfo();
        // No known host or no stored ID token means there is no account to delete here. Returning
        // normally lets OnTapDelete go on to wipe the local data.
        if (!hosts || !net::IDTokenStorage(hosts->Env).Exists()) co_return;
        CodeBlockObserver observer("0-0-DoLoginSequence");
        try {
            // An account the server does not know counts as already deleted. Other login errors
            // pass through to OnTapDelete and stop it before local data is touched.
            co_await _loginSequencer->DoLoginSequence(observer, token);
        } catch (const net::UserNotFoundErrorException&) {
            co_return;
        }
    }
    co_await _userRemoteLogic->UserDeletePost(token);
}

}  // namespace game::screens
