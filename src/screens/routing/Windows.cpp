#include "screens/routing/Windows.h"

#include "platform/log/Log.h"
#include "platform/task/CompletionSource.h"
#include "ui/viewkit/ModalPresentationDelegates.h"

namespace game::screens {

Task<> WaitForUnload(Screen screen) {
    const CompletionSource<> gone;
    screen->OnUnLoad([gone] { gone.TrySetResult(); });
    screen = nullptr;  // its view owns it
    co_await gone.Task();
}

Task<> PresentAndWait(Parent parent, Screen screen) {
    co_await parent->PresentModally(screen);
    co_await WaitForUnload(std::move(screen));
}

Task<> NotThereYet(std::string_view window) {
    Log::Warning(std::string(window) + " can't be opened yet");
    return {};
}

void Windows::Place(const Screen& screen, WindowPlace place, bool isSwitchWindow) const {
    using namespace ui;
    if (place == WindowPlace::Default) return;
    screen->PresentationStyle = RZUIModalPresentationStyle::Custom;
    switch (place) {
        case WindowPlace::Default:
            return;
        case WindowPlace::Post:
            screen->PresentationDelegate =
                New<RZPostModalPresentationDelegate>(UIBlur, UILayerRoot, TopBGPresenter, isSwitchWindow);
            return;
        case WindowPlace::PostWithoutBg:
            screen->PresentationDelegate =
                New<RZPostModalPresentationDelegateWithoutBg>(UIBlur, UILayerRoot, isSwitchWindow);
            return;
        case WindowPlace::PostBare:
            screen->PresentationDelegate =
                New<RZPostModalPresentationDelegateWithoutBlurAndBg>(UILayerRoot, isSwitchWindow);
            return;
        case WindowPlace::System:
            screen->PresentationDelegate = New<RZSystemModalPresentationDelegate>(
                UIBlur, SystemCanvas, UILayerRoot, TopBGPresenter, isSwitchWindow);
            return;
        case WindowPlace::SystemBare:
            screen->PresentationDelegate = New<RZSystemModalPresentationDelegateWithoutBlurAndBg>(
                SystemCanvas, UILayerRoot, isSwitchWindow);
            return;
    }
}

Task<> Windows::Show(Parent parent, Screen screen, WindowPlace place, bool isSwitchWindow) const {
    Place(screen, place, isSwitchWindow);
    return parent->PresentModally(screen);
}
Task<> Windows::ShowAndWait(Parent parent, Screen screen, WindowPlace place, bool isSwitchWindow) const {
    Place(screen, place, isSwitchWindow);
    return PresentAndWait(std::move(parent), std::move(screen));
}

}  // namespace game::screens
