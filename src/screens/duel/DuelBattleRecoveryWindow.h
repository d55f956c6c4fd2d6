/*
 * Declares a window that sets out the price of duel tickets and buys them once the player agrees;
 * its methods share the stored arguments and the layout.
 */
#pragma once

#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstConst;
class MstEventSummaries;
class UserItems;
class UserManager;
}  // namespace game::data
namespace game::services {
struct IAppService;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}
namespace game::usecases {
class DuelTicketRecovery;
}

namespace game::screens {

class DiamondDialog;
class UILayoutDuelBattleRecoveryWindow;
struct ICommonWireFrame;

// Sells tickets for duels.
class DuelBattleRecoveryWindowViewController final : public CommonWindow {
public:
    // Cost and AddTicket serve the displayed sums, and Cost also the check of the balance before
    // buying. The request itself carries only AutoNumberingEventId, so changing the two amounts
    // alters nothing that is sent.
    struct Args {
        std::string EventSummaryId;
        std::string AutoNumberingEventId;
        int64_t Cost = 0;
        std::string Text;
        int64_t AddTicket = 0;
        std::string TicketRecoverText;  // how often it is still possible today
    };
    explicit DuelBattleRecoveryWindowViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    void SetUp();
    Task<> OnYes();
    Task<> OnMissingDiamonds();
    Task<> Buy();

    const Args _args;
    Inject<usecases::DuelTicketRecovery> _useCase;
    Inject<data::UserManager> _userManager;
    Inject<data::UserItems> _userItems;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstEventSummaries> _mstEventSummaries;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<DiamondDialog> _diamondDialog;
    Inject<ui::ICommonConfirmDialogPlayer> _commonConfirmDialogPlayer;
    Inject<services::IAppService> _appService;
    // Null until ViewDidLoad has created it, so SetUp must not be called earlier.
    Ptr<UILayoutDuelBattleRecoveryWindow> _layout;
};

}  // namespace game::screens
