#include "screens/settings/AgeSettingViewOpener.h"

#include "platform/task/CompletionSource.h"
#include "ui/viewkit/ModalPresentationDelegates.h"

namespace game::screens {

Task<> AgeSettingViewOpener::OpenOnSystemCanvas(Ptr<ui::RZUIViewController> parent,
                                                std::function<void()> onClickBackButton,
                                                bool isParentDissWhenBack) {
    const auto controller = _ageSettingFactory->Create([=] {
        if (onClickBackButton) onClickBackButton();
        if (isParentDissWhenBack && parent) parent->Dismiss().Forget();
    });
    controller->PresentationDelegate = New<ui::RZSystemModalPresentationDelegate>(
        _uiBlur, _systemCanvas, _uiLayerRoot, _topBGPresenter, false);
    co_await parent->PresentModally(controller);

    const CompletionSource<> gone;
    controller->OnUnLoad([gone] { gone.TrySetResult(); });
    co_await gone.Task();
}

}  // namespace game::screens
