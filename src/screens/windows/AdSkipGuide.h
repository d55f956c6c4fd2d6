#pragma once

#include "platform/record/Fields.h"
#include "screens/windows/CommonWindow.h"

namespace game::assets {
struct IBannerSource;
}
namespace game::data {
class MstConst;
}

namespace game::screens {

// Whether the player has seen that advertisements can be left out.
struct AdSkipGuideData {
    bool IsRead = false;
    FIELDS(AdSkipGuideData, IsRead)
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

}  // namespace game::screens
