#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstConst;
class UserManager;
}  // namespace game::data

namespace game::screens {

class DiamondDialog;
class UILayoutDiamondUseWindow;
struct ICommonWireFrame;

// Asks whether diamonds may be spent.
class DiamondUseWindowViewController final : public CommonWindow {
public:
    struct Args {
        int64_t Cost = 0;
        std::string Text;  // on what
    };
    explicit DiamondUseWindowViewController(Args args) : _args(std::move(args)) {}

    bool IsUseDiamond = false;  // the answer; never without enough of them
    void Refresh();

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnYes();
    Task<> OnNo();

    const Args _args;
    Inject<data::UserManager> _userManager;
    Inject<data::MstConst> _mstConst;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<DiamondDialog> _diamondDialog;
    Ptr<UILayoutDiamondUseWindow> _layout;
};

}  // namespace game::screens
