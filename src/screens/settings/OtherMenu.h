#pragma once

#include "platform/text/DateTime.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class UserStoreInfoStore;
struct UserStoreInfo;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::services {
struct IAppService;
}
namespace game::usecases {
class PaymentDisableChecker;
}

namespace game::screens {

class OtherTopMenuWireFrame;
struct ICommonWireFrame;

// All that isn't the game itself: settings, help, the ways out.
class OtherMenuViewController final : public CommonWindow {
protected:
    Task<> ViewDidLoad() override;

private:
    Task<> ShowPage(const char* title, const char* address);

    Inject<OtherTopMenuWireFrame> _wireFrame;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<services::IAppService> _appService;
};

// The small print. Japanese players find more of it, and their age.
class OthersViewController final : public CommonWindow {
public:
    // Whether the player is to state his age, for the first time or again.
    static bool IsAgeSettingRequired(const std::optional<data::UserStoreInfo>& storeInfo,
                                     const DateTimeOffset& now);

protected:
    Task<> ViewDidLoad() override;

private:
    Task<> OnAgeSetting();

    Inject<OtherTopMenuWireFrame> _wireFrame;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<data::UserStoreInfoStore> _userStoreInfo;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
};

}  // namespace game::screens
