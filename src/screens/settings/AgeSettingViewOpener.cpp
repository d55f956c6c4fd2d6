#include "screens/settings/AgeSettingViewOpener.h"

namespace game::screens {

Task<> AgeSettingViewOpener::OpenOnSystemCanvas(Ptr<ui::RZUIViewController> parent,
                                                std::function<void()> onClickBackButton,
                                                bool isParentDissWhenBack) {
    const auto controller = _ageSettingFactory->Create([=] {
        if (onClickBackButton) onClickBackButton();
        if (isParentDissWhenBack && parent) parent->Dismiss().Forget();
    });
    return _windows.ShowAndWait(parent, controller, WindowPlace::System);
}

}  // namespace game::screens
