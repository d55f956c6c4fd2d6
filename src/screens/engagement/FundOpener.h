#pragma once

#include "platform/container/Inject.h"
#include "platform/text/DateTime.h"
#include "screens/engagement/PassConfirmDialog.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::net {
struct ITimeProvider;
}

namespace game::screens {

class DigMileageBeginningViewController;
class PurchaseDialogs;
struct IAgeSettingViewOpener;
struct UIDigMileageRewardViewModel;

// Says that a purchase comes too late: the pass ends in a moment.
class DigMileageExpiredViewController final : public CommonWindow {
public:
    struct Args {
        std::string Description;
        std::string RemainingTime;
    };
    explicit DigMileageExpiredViewController(Args args) : _args(std::move(args)) {}

protected:
    Task<> ViewDidLoad() override;

private:
    const Args _args;
};

// The windows around any pass and its purchase. Each call ends when its window has gone.
class FundOpener final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    // Who goes back without telling his age leaves the parent, too.
    Task<> ToAgeSetting(Parent parent, std::function<void()> onBack);
    Task<> ShowDigMileageBeginning(Parent parent, int month,
                                   std::vector<UIDigMileageRewardViewModel> recommendRewardList);
    Task<bool> ToPassConfirm(Parent parent, PassConfirmDialogViewController::Args args);  // to be bought?
    Task<> ToExpired(Parent parent, std::string description, std::string remainingTime);

    // A purchase takes a while, and the pass mustn't end meanwhile. True when the player was told that it is
    // too late.
    Task<bool> ShowExpiredIfNecessary(Parent parent, DateTimeOffset endAt, int minutesBeforeEnd,
                                      std::string description);
    std::string GetEndAtText(DateTimeOffset endAt) const;

    // Why it wasn't bought. Passes on what has nothing to do with it.
    Task<> ShowPurchaseFailure(Parent parent, std::exception_ptr failure);
    Task<> ToTitleForDownload(Parent parent, int errorCode);  // the game's data is too old

private:
    Inject<IFactory<DigMileageBeginningViewController>> _beginningFactory;
    Inject<IFactory<PassConfirmDialogViewController>> _passConfirmFactory;
    Inject<IFactory<DigMileageExpiredViewController>> _expiredFactory;
    Inject<IAgeSettingViewOpener> _ageSettingViewOpener;
    Inject<PurchaseDialogs> _purchaseDialogs;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
