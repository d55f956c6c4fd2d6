/*
 * Makes a new age screen for each call, shows it in the system place and returns the task that
 * ShowAndWait gives.
 */
#include "screens/settings/AgeSettingViewOpener.h"

#include "platform/container/Factory.h"
#include "screens/settings/AgeSetting.h"

namespace game::screens {

Task<> AgeSettingViewOpener::OpenOnSystemCanvas(Ptr<ui::RZUIViewController> parent,
                                                std::function<void()> onClickBackButton,
                                                bool isParentDissWhenBack) {
    const auto controller = _ageSettingFactory->Create();
    controller->OnClickBackButton = [=] {
        // The caller's callback runs before the parent is dismissed; an empty callback or a null
        // parent is skipped.
        if (onClickBackButton) onClickBackButton();
        if (isParentDissWhenBack && parent) parent->Dismiss().Forget();
    };
    return _windows.ShowAndWait(parent, controller, WindowPlace::System);
}

}  // namespace game::screens
