#pragma once

#include "data/records/User.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class UserManager;
}
namespace game::remote {
class UserRemoteLogic;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
struct IUILoading;
}  // namespace game::ui

namespace game::screens {

class OtherTopMenuWireFrame;

// The player's diamonds, given and bought.
class PossessDiamondViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnDetail();

    Inject<data::UserManager> _userManager;
    Inject<remote::UserRemoteLogic> _userRemoteLogic;
    Inject<OtherTopMenuWireFrame> _wireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::IUILoading> _uiLoading;
    std::optional<std::vector<data::UserStoreProductHistory>> _histories;  // asked for once
};

// What the player has bought, and how much of each is left.
class PaidProductViewController final : public CommonWindow {
public:
    struct Args {
        std::vector<data::UserStoreProductHistory> Histories;
    };
    explicit PaidProductViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
};

}  // namespace game::screens
