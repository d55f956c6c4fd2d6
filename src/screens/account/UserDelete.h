#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::remote {
class UserRemoteLogic;
}
namespace game::services {
struct IAppService;
struct IMenuAnalyzer;
}  // namespace game::services
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class LoginSequencer;
}

namespace game::screens {

class UILayoutUserDeleteConfirmDialog;
class UILayoutUserDeleteDialog;
struct ICommonWireFrame;
struct ITitleSceneWireFrame;

// Leads to the end of the player's account, once he has opened the page that says what that means.
class UserDeleteViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> ShowNotes();

    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<ITitleSceneWireFrame> _titleSceneWireFrame;
    Ptr<UILayoutUserDeleteDialog> _layout;
};

// Deletes the account, after some seconds to think about it. The game then starts as on a new device.
class UserDeleteConfirmViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> CountDown(CancellationToken token);
    Task<> OnTapDelete(CancellationToken token);
    Task<> DeleteAccount(CancellationToken token);

    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<services::IAppService> _appService;
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<ui::IUILoading> _uiLoading;
    Inject<usecases::LoginSequencer> _loginSequencer;
    Inject<services::IMenuAnalyzer> _menuAnalyzer;
    Ptr<UILayoutUserDeleteConfirmDialog> _layout;
};

}  // namespace game::screens
