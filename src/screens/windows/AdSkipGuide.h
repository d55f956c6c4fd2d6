#pragma once

#include "net/serialize/TimeProvider.h"
#include "platform/record/Fields.h"
#include "screens/windows/CommonWindow.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::data {
class MstConst;
}
namespace game::net {
class LocalFileManager;
}
namespace game::usecases {
class PaymentDisableChecker;
}

namespace game::screens {

struct ICommonWireFrame;

// Whether the player has seen that advertisements can be left out.
struct AdSkipGuideData {
    bool IsRead = false;
    DateTimeOffset ShownAt;  // it comes once a day at most
    FIELDS(AdSkipGuideData, IsRead, ShownAt)
};

// Tells after an advertisement that they can be skipped.
class AdSkipGuideViewController final : public CommonWindow {
public:
    bool IsChecked = false;  // not again

protected:
    Task<> ViewDidLoad() override;

private:
    Inject<data::MstConst> _mstConst;
    Inject<assets::IBannerSource> _bannerSource;
};

// Opens it after an advertisement, until the player has ticked its box. A member of whatever a container
// makes.
struct AdSkipGuide {
    Task<> ShowIfNecessary(Ptr<ui::RZUIViewController> parent) const;

private:
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<net::LocalFileManager> _localFileManager;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
