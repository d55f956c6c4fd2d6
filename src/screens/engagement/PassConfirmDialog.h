#pragma once

#include "data/view/DetailEntries.h"
#include "screens/windows/CommonWindow.h"
#include "ui/widgets/UICmnItemIconList.h"

namespace game::ui {
struct IPaymentDisableDialogPlayer;
}
namespace game::usecases {
class PaymentDisableChecker;
}

namespace game::screens {

struct ICommonWireFrame;
struct UILayoutPassConfirm;

// Asks whether a pass shall be bought, and tells what it brings at once.
class PassConfirmDialogViewController final : public CommonWindow {
public:
    enum class DialogType { SearchRankBonus, DigMileage, DailyReward };  // differ in their ornaments

    struct Args {
        std::string ItemName;
        std::vector<ui::CmnItemIconListViewModel> ItemList;
        // Of the same things; some have none.
        std::vector<std::shared_ptr<data::IDetailEntryModel>> ItemDetailList;
        std::string EndDate;  // empty for none
        std::string Price;
        std::string Description;
        std::string DetailInfoURL;  // a page on the web host; empty for none
        bool IsPaymentWarningEnable = false;
        DialogType Type{};
    };
    explicit PassConfirmDialogViewController(Args args) : _args(std::move(args)) {}

    bool IsOk = false;  // to be bought

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    void Show();
    Task<> Buy();
    Task<> ShowDetail(int index);

    const Args _args;
    Ptr<UILayoutPassConfirm> _ui;
    bool _isItemDetailOpening = false;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
    Inject<ui::IPaymentDisableDialogPlayer> _paymentDisableDialogPlayer;
};

}  // namespace game::screens
