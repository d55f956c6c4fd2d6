#pragma once

#include <exception>

#include "platform/container/Inject.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::data {
class UserStoreInfoStore;
}
namespace game::net {
struct ITimeProvider;
}
namespace game::services {
struct IAppService;
}
namespace game::ui {
struct ICommonConfirmDialogPlayer;
}
namespace game::usecases {
class PaymentDisableChecker;
}

namespace game::screens {

// What every screen that sells something tells the player when it doesn't work.
class PurchaseDialogs final : public Object {
public:
    using Parent = Ptr<ui::RZUIViewController>;

    Task<> Show(Parent parent, std::string title, std::string message);
    Task<> ToTitle(Parent parent, std::string title, std::string message);
    Task<> ToTitle(Parent parent, int errorCode);
    // Of a purchase. Passes on what has nothing to do with it.
    Task<> ShowFailure(Parent parent, std::exception_ptr failure);

    // Japanese law wants to know how old a buyer is.
    bool IsAgeAskedFor() const;

private:
    Inject<ui::ICommonConfirmDialogPlayer> _dialogs;
    Inject<services::IAppService> _appService;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
    Inject<data::UserStoreInfoStore> _userStoreInfo;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
