/*
 * Declares the window that offers to befriend another player, given that player's id and name. The
 * id goes to the server and the name into the texts.
 */
#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::data {
class MstConst;
}
namespace game::ui {
struct IUILoading;
}
namespace game::usecases {
class FriendRequestSuggestUseCase;
struct UserFriendListModel;
}  // namespace game::usecases

namespace game::screens {

struct IHistoryFriendRecordDialogWireFrame;
struct IHistoryFriendRecordErrorDialogWireFrame;

// Suggests to befriend somebody who was met on the map.
class FriendRequestSuggestViewController final : public CommonWindow {
public:
    struct Args {
        std::string UserId;
        std::string UserName;
    };
    explicit FriendRequestSuggestViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> Request();
    Task<usecases::UserFriendListModel> Send();

    // Fixed for the window's lifetime, so the coroutines can read it after any wait and still mean
    // the same player.
    const Args _args;
    // Answers with a whole friend list, of which this window reads just the error state.
    Inject<usecases::FriendRequestSuggestUseCase> _useCase;
    Inject<IHistoryFriendRecordDialogWireFrame> _dialogs;
    Inject<IHistoryFriendRecordErrorDialogWireFrame> _errorDialogs;
    Inject<data::MstConst> _mstConst;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<ui::IUILoading> _uiLoading;
};

}  // namespace game::screens
