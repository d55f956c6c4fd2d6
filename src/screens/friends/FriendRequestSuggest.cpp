/*
 * Fills the dialog that suggests a friend request and sends the request when the player agrees.
 * ViewDidLoad creates the layout and ties its buttons to Close and Request. Request lets Send talk
 * to the server and then opens a second dialog with the result, which gets a callback that closes
 * this one.
 */
#include "screens/friends/FriendRequestSuggest.h"

#include "data/master/ConstAccessors.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/routing/FriendRecordWireFrames.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"
#include "usecases/social/FriendUseCases.h"

namespace game::screens {

struct UILayoutFriendRequestSuggest final : CancellationComponent {
    Serialized<ui::UIPartsCommonBanner> image{"image"};
    Serialized<Label> message{"message"};
    Serialized<ui::UIButton> closeButton{"closeButton"}, requestButton{"requestButton"};
};
static const Template<UILayoutFriendRequestSuggest> s_friendRequestSuggest{
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_FriendRequestSuggestDialog"};

Task<> FriendRequestSuggestViewController::ViewDidLoad() {
    const auto layout = co_await ui::CreateWidget<UILayoutFriendRequestSuggest>(
        s_friendRequestSuggest.Address(), View()->GetSceneObject());
    // Without a layout there is nothing to fill, so the window stays empty and no button is tied.
    if (!layout) co_return;
    layout->message->SetText(Localization::Get("dlg_friend_request_suggest_message", _args.UserName));
    layout->image->Init(_bannerSource);
    layout->image->Setup(_mstConst->GetValueString("FRIEND_REQUEST_SUGGEST_IMAGE_PATH"));
    layout->closeButton->SetButtonEventWithCancel({this, [this] { Close(); }}, "onCloseFriendRequestSuggest");
    layout->requestButton->SetButtonEvent({this, Tapped([this] { return Request(); })});
}

// The dialog that tells how it went takes this one along.
Task<> FriendRequestSuggestViewController::Request() {
    const auto friends = co_await Send();
    // The callback may run after this window is gone, so it holds a Ptr and tests it before
    // closing.
    const auto close = [self = Ptr<FriendRequestSuggestViewController>(this)] {
        if (self) self->Close();
    };
    if (friends.HasError) {
        _errorDialogs->ShowErrorDialog(this, friends.ErrorType, HistoryFriendRecordApiType::Request, close);
    } else {
        co_await _dialogs->ShowFriendRequestCompleteDialog(this, _args.UserName, close);
    }
}

Task<usecases::UserFriendListModel> FriendRequestSuggestViewController::Send() {
    // This guard lives as long as Send does. That is why sending is a coroutine of its own: the
    // loading screen is gone before Request opens its dialog.
    const auto loading = co_await _uiLoading->PlayLoadingAndTouchGuard();
    co_return co_await _useCase->RequestFriendRequest(_args.UserId, ViewToken());
}

}  // namespace game::screens
