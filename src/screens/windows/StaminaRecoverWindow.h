#pragma once

#include "data/records/Enumerations.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstConst;
class MstPaidRecoveryStamina;
class UserManager;
}  // namespace game::data
namespace game::ui {
class GameUIManager;
struct ICommonConfirmDialogPlayer;
}  // namespace game::ui
namespace game::usecases {
class StaminaRecoverUseCase;
}

namespace game::screens {

class UILayoutStaminaRecover;
struct ICommonWireFrame;
struct IHomeWireFrame;

struct StaminaRecoverViewModel {
    bool IsFree = false;  // a recovery for nothing is there
    int RecoveryStaminaCount = 0;
    int64_t PaidRecoveryUseDiamond = 0;
    int CurrentStamina = 0;
    int MaxStamina = 0;
    int64_t FreeDiamond = 0;
    int64_t PaidDiamond = 0;
    int PaidRecoveryTodayRemainingCount = 0;

    int64_t AllDiamond() const { return FreeDiamond + PaidDiamond; }
    bool IsLackOfDiamond() const { return AllDiamond() < PaidRecoveryUseDiamond; }
};

// Refills the stamina, once a day for nothing and else for diamonds.
class StaminaRecoverViewController final : public CommonWindow {
public:
    struct Args {
        bool IsLackOfStamina = false;  // something else needs it
    };
    explicit StaminaRecoverViewController(Args args) : _args(args) {}

    StaminaRecoverViewModel CreateViewModel() const;

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnTapRecover();
    Task<> Recover(data::EnumRecoveryType recoveryType);
    Task<> AskForShop(int64_t lackDiamond);
    Task<> OnTapClose();
    bool IsFriendLocked() const;

    const Args _args;
    Inject<usecases::StaminaRecoverUseCase> _useCase;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstPaidRecoveryStamina> _mstPaidRecoveryStamina;
    Inject<data::UserManager> _userManager;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IHomeWireFrame> _homeWireFrame;
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<ui::GameUIManager> _gameUIManager;
    Ptr<UILayoutStaminaRecover> _layout;
    StaminaRecoverViewModel _viewModel;
};

}  // namespace game::screens
