#pragma once

#include "platform/container/Inject.h"
#include "screens/engagement/PassConfirmDialog.h"

namespace platform {
template <class T>
class IFactory;
}

namespace game::screens {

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

// The windows around the purchase of any pass. Each call ends when its window has gone.
class FundOpener final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    Task<bool> ToPassConfirm(Parent parent, PassConfirmDialogViewController::Args args);  // to be bought?
    Task<> ToExpired(Parent parent, std::string description, std::string remainingTime);

private:
    Inject<IFactory<PassConfirmDialogViewController>> _passConfirmFactory;
    Inject<IFactory<DigMileageExpiredViewController>> _expiredFactory;
};

}  // namespace game::screens
