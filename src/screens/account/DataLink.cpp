/*
 * Leads the player through linking his game to another device: an explanation, the list of ways,
 * the form for id and password, and the setting of a password. One controller lies under all of
 * these; once it has appeared it sets up the connection and the login, then opens either the
 * explanation or a game found beforehand. The dialogs call back into it to go further, and it
 * keeps the screens shown through Open in a list, so that End can close them together with itself.
 * A dialog builds its layout in ViewDidLoad and hangs its handlers on the buttons there.
 */
#include "screens/account/DataLink.h"

#include "framework/core/CodeBlockObserver.h"
#include "framework/localization/Localization.h"
#include "net/api/ExternalHost.h"
#include "net/api/ServerErrors.h"
#include "platform/container/Factory.h"
#include "platform/sdk/GameServices.h"
#include "platform/sdk/Sdk.h"
#include "platform/template/Template.h"
#include "platform/text/Unicode.h"
#include "platform/widget/InputField.h"
#include "remote/account/AccountManager.h"
#include "screens/account/PlatformLogin.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/title/Downloaders.h"
#include "screens/title/PlatformLoginSequencer.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/login/LoginSequencer.h"

namespace game::screens {

using data::EnumDeviceLinkAuthType;

// Counts UTF-16 units, not bytes, so an umlaut counts once. Both bounds belong to the range: 8 and
// 16 pass, 7 and 17 do not. Only the length is judged, not which characters are used.
static bool IsPasswordLength(std::string_view password) {
    const int length = Utf16Length(password);
    return length >= 8 && length <= 16;
}

// The way through the dialogs

// Not before: what opens while this one comes would lie below it.
Task<> EmptyTopViewController::ViewDidAppear() {
    // Started and not waited for, so the appearing does not last as long as the login. Begin
    // therefore has to clean up after its own failures.
    AsyncFlow::Run(Begin(ViewToken()));
    return {};
}

// The order counts: the host is set up before the login, and both are done before a dialog opens,
// because the dialogs send requests of their own.
Task<> EmptyTopViewController::Begin(CancellationToken token) {
    try {
        // The handle lives to the end of the try block, so the loading display covers the
        // connection, the login and the opening. When something throws, it is released before the
        // handler runs.
        const auto loading = co_await _uiLoading->PlayLoading();
        if (!net::ExternalHostHolder::Initialized)
            co_await _connectionEnvRetrySetter->RetrySetConnectionEnv();
        if (!remote::AccountManager::GetInstance()->IsLoggedIn()) co_await LogIn(token);
        const auto& found = _args->AutoDataLinkInfo;
        // With a found game the explanation and the list are skipped, and the search result is the
        // first screen.
        co_await (found ? ToFoundGame(*found) : Open(this, _aboutFactory->Create()));
    } catch (...) {
        // A handler may not contain co_await, so the closing is only started here, and the error
        // travels on at once.
        Dismiss(false).Forget();  // nobody could touch what lies below
        throw;
    }
}

// A coroutine of its own, so that the observer stays alive in its frame until the sequence is
// done. Returning the sequence's task directly would destroy the observer while it is still in
// use.
Task<> EmptyTopViewController::LogIn(CancellationToken token) {
    CodeBlockObserver observer("0-0-DoLoginSequence");
    co_await _loginSequencer->DoLoginSequence(observer, token);
}

// When the answer has no account info, an empty one takes its place, and the screen opens with a
// default name and power. The values are put into the arguments before the method returns, so the
// reference is not needed later.
Task<> EmptyTopViewController::ToFoundGame(const DataLinkInfo& found) {
    const auto account = found.Result.AccountInfo.value_or(data::AccountInfo());
    const auto screen = _searchResultFactory->Create({{.AutoDataLink = true,
                                                       .PlayerName = account.Name,
                                                       .ExplorerPower = account.ExplorerPower,
                                                       .AuthType = found.AuthType,
                                                       .AuthToken = found.DataLinkToken}});
    // No other dialog lies below this screen, so going back means leaving the data link
    // altogether. The pointer is tested at the click, as the controller may be gone by then.
    screen->OnClickBackButton = [self = Ptr<EmptyTopViewController>(this)] {
        if (self) self->End();
    };
    return Open(this, screen);
}

// The screen is noted before it is shown, so End also reaches one that is still on its way in. The
// copy has to come before the move, or the list would get an emptied pointer. Nothing takes an
// entry out when a dialog closes by itself, which is why End tests each pointer.
Task<> EmptyTopViewController::Open(screens::Parent parent, Screen screen) {
    _opened.push_back(screen);
    return _windows.Show(std::move(parent), std::move(screen), WindowPlace::Post, true);
}

// Closes this controller as well as the noted screens. The exchange empties the list before the
// loop starts, so a further call finds no screens to dismiss again. Nothing is waited for, which
// lets plain button handlers call it.
void EmptyTopViewController::End() {
    Dismiss().Forget();
    for (const auto& screen : std::exchange(_opened, {})) {
        if (screen) screen->Dismiss().Forget();
    }
}

// The address of the page comes from the localized texts, so it can differ by language. The page
// does not go through Open, and End does not know of it.
Task<> EmptyTopViewController::ToDataLinkProcedure() {
    return _commonWireFrame->ToCommonWebViewWindow(
        this, Localization::Get("dlg_data_link_web_title"),
        net::WebPageAddress(Localization::Get("device_link_web_url")), {.isSwitchWindow = true});
}
// The caller passes itself as the parent, here and in the next two moves, so the new dialog
// belongs to the one it was opened from.
Task<> EmptyTopViewController::ToDataLinkList(screens::Parent parent) {
    return Open(std::move(parent), _dataLinkListFactory->Create());
}
Task<> EmptyTopViewController::ToIdInput(screens::Parent parent) {
    return Open(std::move(parent), _idInputFactory->Create());
}
Task<> EmptyTopViewController::ToPasswordSetting(screens::Parent parent) {
    return Open(std::move(parent), _passwordSettingFactory->Create());
}
Task<> EmptyTopViewController::ToPasswordSettingComplete(screens::Parent parent, std::string id,
                                                         std::string password) {
    // Shown without Open, because the caller wants to wait until it is closed. It is therefore
    // missing from the list that End goes through.
    const auto screen = _passwordSettingCompleteFactory->Create({std::move(id), std::move(password)});
    return _windows.ShowAndWait(std::move(parent), screen, WindowPlace::Post, true);
}

// What it is

struct UILayoutAboutPlayDataLink final : CancellationComponent {
    Serialized<ui::UIButton> procedureButton{"procedureButton"}, okButton{"okButton"};
    Serialized<ui::UIButton> backButton{"backButton"};
};
static const Template<UILayoutAboutPlayDataLink> s_aboutDataLink{
    "Prefabs/UI/OutGame/Menu/UI_Layout_AboutPlayDataLink"};

Task<> AboutPlayDataLinkViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutAboutPlayDataLink>(s_aboutDataLink.Address(),
                                                                             View()->GetSceneObject());
    // Without a layout there is nothing to wire, and the dialog stays without handlers.
    if (!layout) co_return;
    layout->procedureButton->SetButtonEvent(
        {this, Tapped([this] { return _dataLink->ToDataLinkProcedure(); })});
    layout->okButton->SetButtonEvent({this, Tapped([this] { return _dataLink->ToDataLinkList(this); })});
    // End rather than Close: if only this dialog went, the controller below would remain,
    // invisible and in the way of touches.
    layout->backButton->SetButtonEventWithCancel({this, [this] { _dataLink->End(); }}, "onAboutDataLinkBack");
}

// The ways

struct UILayoutDataLinkListDialog final : CancellationComponent {
    Serialized<ui::UIButton> tryIdsButton{"tryIdsButton"}, setPasswordButton{"setPasswordButton"};
    // The three platform buttons may be missing from the prefab, so the code tests them before
    // use.
    Serialized<ui::UIButton> loginGooglePlayGamesButton{"loginGooglePlayGamesButton", Optional};
    Serialized<ui::UIButton> loginAppleAccountButton{"loginAppleAccountButton", Optional};
    Serialized<ui::UIButton> loginGameCenterButton{"loginGameCenterButton", Optional};
    Serialized<ui::UIButton> closeButton{"closeButton"};
};
static const Template<UILayoutDataLinkListDialog> s_dataLinkList{
    "Prefabs/UI/OutGame/Menu/UI_Layout_DataLinkList_Android"};

Task<> DataLinkListViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutDataLinkListDialog>(s_dataLinkList.Address(),
                                                                              View()->GetSceneObject());
    if (!layout) co_return;
    layout->tryIdsButton->SetButtonEvent({this, Tapped([this] { return _dataLink->ToIdInput(this); })});
    layout->setPasswordButton->SetButtonEvent(
        {this, Tapped([this] { return _dataLink->ToPasswordSetting(this); })});
    // Coming from the title, the player can only fetch a game, not give the present one a
    // password. The button keeps its handler and is merely hidden.
    layout->setPasswordButton->GetSceneObject()->SetActive(!_dataLinkArgs->FromTitle);
    // The inner handler copies the type, since it runs long after this method has ended. The
    // sequencer gets End as a callback, by which it can close the whole data link.
    const auto bind = [this](const Ptr<ui::UIButton>& button, EnumDeviceLinkAuthType type) {
        if (!button) return;
        button->SetButtonEvent({this, Tapped([this, type] {
                                    return _platformLoginSequencer->DoPlatformLogin(
                                        type, [this] { _dataLink->End(); }, this);
                                })});
    };
    bind(layout->loginAppleAccountButton, EnumDeviceLinkAuthType::SignInWithApple);
    bind(layout->loginGameCenterButton, EnumDeviceLinkAuthType::GameCenter);
    bind(layout->loginGooglePlayGamesButton, EnumDeviceLinkAuthType::GooglePlayGames);
    // The button can exist while the device offers no games services; then it is hidden. The test
    // for null is repeated because the one in bind guards only bind.
    if (const Ptr<ui::UIButton> button = layout->loginGooglePlayGamesButton)
        button->GetSceneObject()->SetActive(Sdk<IGameServices>::Get()->IsOffered());
    // Closes the explanation below too, not just the list.
    layout->closeButton->SetButtonEventWithCancel({this, [this] { _dataLink->End(); }},
                                                  "onDataLinkListClose");
}

// By id and password

class UILayoutIdInputDialog final : public CancellationComponent {
public:
    Serialized<InputField> idInputField{"idInputField"}, passwordInputField{"passwordInputField"};
    Serialized<SceneObject> alertText{"alertText"};  // nothing was found
    Serialized<ui::UIButton> backButton{"backButton"}, loginButton{"loginButton"};
};
static const Template<UILayoutIdInputDialog> s_idInput{"Prefabs/UI/OutGame/Menu/UI_Layout_DataLink_ID_Input"};

Task<> IdInputViewController::ViewDidLoad() {
    // Kept in a member, unlike the layouts of the other dialogs, because the methods that run on
    // input and on login read the fields from it.
    _layout = co_await ui::CreateWidget<UILayoutIdInputDialog>(s_idInput.Address(), View()->GetSceneObject());
    if (!_layout) co_return;
    _layout->loginButton->SetButtonEvent({this, Tapped([this] { return OnLogin(); })});
    _layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onIdInputBack");
    // The button depends on both fields, so one handler serves both; it ignores the text it is
    // given and reads the two anew.
    const auto onChange = [this](const std::string&) { OnChangeIdAndPassword(); };
    _layout->idInputField->Changed().Subscribe(this, onChange);
    _layout->passwordInputField->Changed().Subscribe(this, onChange);
    _layout->passwordInputField->SetKeyboard(KeyboardKind::Ascii);
    _layout->alertText->SetActive(false);
    // Called once by hand, so the button is right before the first change is reported.
    OnChangeIdAndPassword();
}

// The grey button can be tapped too: the answer then says that something is wrong.
void IdInputViewController::OnChangeIdAndPassword() {
    // An id with a password of 7 characters leaves the button grey; the eighth lights it up, and a
    // seventeenth greys it again.
    _layout->loginButton->SetGrayOut(_layout->idInputField->Text().empty() ||
                                     !IsPasswordLength(_layout->passwordInputField->Text()));
}

Task<> IdInputViewController::OnLogin() {
    // Copies taken before the request, so the next screen gets the same id and password that were
    // searched for, even if the player types meanwhile.
    const auto id = _layout->idInputField->Text(), password = _layout->passwordInputField->Text();
    std::optional<usecases::DeviceLinkPasswordLinkConfirmModel> found;
    // Only empty fields are held back here. A password of 5 characters is still sent, and the
    // server's answer decides.
    if (!id.empty() && !password.empty()) found = co_await Search(id, password);
    // Also takes away the alert left by an earlier attempt once a game is found.
    _layout->alertText->SetActive(!found);
    if (!found) co_return;
    const auto account = found->AccountInfo.value_or(data::AccountInfo());
    co_await _wireFrame->ToSearchResult(
        this,
        {.PlayerName = account.Name, .ExplorerPower = account.ExplorerPower, .Id = id, .Password = password});
}

// Turns two refusals into an empty result after reporting them to the analyzer. Other errors pass
// through to the caller.
Task<std::optional<usecases::DeviceLinkPasswordLinkConfirmModel>> IdInputViewController::Search(
    std::string id, std::string password) {
    try {
        co_return co_await _useCase->RequestPasswordLinkConfirm(id, password);
    } catch (const net::DeviceLinkAuthFailedException&) {
        _menuAnalyzer->SendTransferData(EnumDeviceLinkAuthType::Password, false,
                                        "Search Failed For Id/Password Input");
        co_return std::nullopt;
    } catch (const net::DeviceLinkTargetIsSameAccountException&) {
        // Does not return like the handler above: the dialog needs co_await, which is allowed only
        // after the handler has ended.
        _menuAnalyzer->SendTransferData(EnumDeviceLinkAuthType::Password, false,
                                        "Search Failed For Same Account");
    }
    co_await _dialogs->PlayConfirmDialogAsync(this, Localization::Get("dlg_data_link_same_account_title"),
                                              Localization::Get("dlg_data_link_same_account_description"));
    co_return std::nullopt;
}

// The password of this game

struct UILayoutPasswordSettingDialog final : CancellationComponent {
    Serialized<InputField> passwordInputField{"passwordInputField"};
    Serialized<ui::UIButton> backButton{"backButton"}, okButton{"okButton"};
};
static const Template<UILayoutPasswordSettingDialog> s_passwordSetting{
    "Prefabs/UI/OutGame/Menu/UI_Layout_DataLinkPwSetting"};

Task<> PasswordSettingViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutPasswordSettingDialog>(s_passwordSetting.Address(),
                                                                                 View()->GetSceneObject());
    if (!layout) co_return;
    // The layout is local to this method, so the handlers hold their own pointers to the field and
    // the button.
    const Ptr<InputField> field = layout->passwordInputField;
    const Ptr<ui::UIButton> ok = layout->okButton;
    ok->SetButtonEvent({this, Tapped([this, field] { return OnOk(field->Text()); })});
    ok->SetGrayOut(true);
    field->SetKeyboard(KeyboardKind::Ascii);
    field->Changed().Subscribe(
        this, [ok](const std::string& password) { ok->SetGrayOut(!IsPasswordLength(password)); });
    layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onPassSetBack");
}

// The length is tested again because a grey button still answers taps: with "1234567" the player
// gets a dialog, nothing is sent, and the form stays open.
Task<> PasswordSettingViewController::OnOk(std::string password) {
    if (!IsPasswordLength(password)) {
        co_return co_await _dialogs->PlayConfirmDialogAsync(
            this, Localization::Get("dlg_data_link_invalid_pw_title"),
            Localization::Get("dlg_data_link_invalid_pw_description"),
            Localization::Get("dlg_data_link_invalid_pw_yes"));
    }
    usecases::DeviceLinkPasswordModel answer;
    std::string refusal;
    try {
        answer = co_await _useCase->RequestRegisterPassword(password);
    } catch (const net::DeviceLinkPasswordInvalidException& error) {
        // The code is carried out of the handler, as the next screen must be waited for. Even code
        // 0 gives the text "0", so an empty refusal means that none came.
        refusal = std::to_string(error.ErrorCode());
    }
    if (!refusal.empty()) co_return co_await _wireFrame->ToLinkFailed(this, refusal);
    // An answer without a status leaves the form open.
    if (!answer.RegisterStatus) co_return;
    // Waits until the player has closed the id and password, and only then does the form go. With
    // another status the form goes at once.
    if (answer.RegisterStatus == data::EnumDeviceLinkRegisterStatus::Registered)
        co_await _dataLink->ToPasswordSettingComplete(this, answer.Id, answer.Password);
    co_await Dismiss();
}

struct UILayoutPasswordSettingCompleteDialog final : CancellationComponent {
    Serialized<Label> idText{"idText"}, passwordText{"passwordText"};
    Serialized<ui::UIButton> closeButton{"closeButton"};
};
static const Template<UILayoutPasswordSettingCompleteDialog> s_passwordSettingComplete{
    "Prefabs/UI/OutGame/Menu/UI_Layout_DataLinkPwSetting_Complete"};

// "abcdefgh" has 8 units, so 6 become dots and "gh" remains. The test for fewer than 2 keeps the
// unsigned subtraction from wrapping around; texts of one or two units come back unchanged.
std::string PasswordSettingCompleteViewController::Masked(std::string_view password) {
    const auto units = ToUtf16(password);
    const size_t hidden = units.size() < 2 ? 0 : units.size() - 2;
    return ToUtf8(std::u16string(hidden, u'●') + units.substr(hidden));
}

Task<> PasswordSettingCompleteViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutPasswordSettingCompleteDialog>(
        s_passwordSettingComplete.Address(), View()->GetSceneObject());
    if (!layout) co_return;
    layout->idText->SetText(_args.Id);
    layout->passwordText->SetText(Masked(_args.Password));
    // Closing ends the wait in ToPasswordSettingComplete, after which the form below dismisses
    // itself.
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onPassSetCompClose");
}

}  // namespace game::screens
