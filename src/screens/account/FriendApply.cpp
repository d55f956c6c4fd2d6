/*
 * Finds a player by his code and remembers whom to ask. Search checks the code and has Ask send it
 * to the server; ShowPlayer then swaps the search part of the layout for the result. The request
 * button sends nothing: it stores the code in RequestFriendCode and closes the screen, where the
 * opener can pick it up.
 */
#include "screens/account/FriendApply.h"

#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "platform/widget/InputField.h"
#include "screens/friends/FriendRecordList.h"
#include "screens/routing/FriendRecordWireFrames.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/social/FriendUseCases.h"

namespace game::screens {

class UILayoutFriendApply final : public CancellationComponent {
public:
    Serialized<SceneObject> searchRoot{"searchRoot"}, resultRoot{"resultRoot"};
    Serialized<InputField> inputField{"inputField"};
    Serialized<ui::UIButton> sendButton{"sendButton"}, requestButton{"requestButton"};
    Serialized<ui::UIButton> backButton{"backButton"};
    Serialized<UIFriendRecordPanel> resultPanel{"resultPanel"};
};
static const Template<UILayoutFriendApply> s_friendApply{"Prefabs/UI/OutGame/FriendRecord/UI_Layout_Fade"};

Task<> FriendApplyViewController::ViewDidLoad() {
    _layout =
        co_await ui::CreateWidget<UILayoutFriendApply>(s_friendApply.Address(), View()->GetSceneObject());
    if (!_layout) co_return;
    const Ptr<InputField> field = _layout->inputField;
    // Codes are kept in capitals while typing. The silent setter is used so that the correction
    // does not set off this handler again.
    field->Changed().Subscribe(this,
                               [field](const std::string& text) { field->SetTextSilently(ToUpper(text)); });
    _layout->sendButton->SetButtonEvent({this, Tapped([this, field] { return Search(field->Text()); })});
    _layout->requestButton->SetButtonEvent({this, Tapped([this] { return Request(); })});
    _layout->backButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "FriendApplyBack");
    _layout->resultRoot->SetActive(false);
}

Task<> FriendApplyViewController::Search(std::string code) {
    using Error = usecases::HistoryFriendRecordApplicationErrorType;
    constexpr int c_codeLength = 10;
    const auto tell = [this](Error error) {
        _errorDialogs->ShowErrorDialog(this, error, HistoryFriendRecordApiType::Search, {});
    };
    // A code of another length, such as "ABC", is answered as an unknown player without asking the
    // server.
    if (Utf16Length(code) != c_codeLength) co_return tell(Error::PlayerNotFound);
    const auto found = co_await Ask(code);
    if (found.HasError) co_return tell(found.ErrorType);
    if (found.UserFriendModel) co_return ShowPlayer(*found.UserFriendModel);
    // The handler holds the layout, not the controller, and tests it, since the screen may be gone
    // when the dialog calls back.
    co_await _dialogs->ShowNotFoundDialog(this, [layout = _layout] {
        if (layout) layout->inputField->SetText({});
    });
}

// Separate from Search so that the touch guard ends with this frame, before an error or a result
// is shown.
Task<usecases::SearchFriendModel> FriendApplyViewController::Ask(std::string code) {
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_return co_await _useCase->RequestFriendSearchPost(code, ViewToken());
}

void FriendApplyViewController::ShowPlayer(const usecases::UserFriendModel& player) {
    _layout->searchRoot->SetActive(false);
    _layout->resultRoot->SetActive(true);
    _layout->resultPanel->SetViewModel(_translator.CreateFriendRecordViewModel(player, true), false);
}

Task<> FriendApplyViewController::Request() {
    // Must be set before the dismissal, after which the opener may read it. The back button leaves
    // it empty.
    RequestFriendCode = _layout->inputField->Text();
    return Dismiss();
}

}  // namespace game::screens
