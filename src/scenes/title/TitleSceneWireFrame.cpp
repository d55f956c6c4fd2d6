#include "scenes/title/TitleSceneWireFrame.h"

#include "platform/container/Factory.h"
#include "platform/log/Log.h"
#include "scenes/title/Title.h"
#include "screens/routing/Windows.h"
#include "screens/title/SplashScreen.h"
#include "ui/resources/IGlobalResourceSource.h"
#include "ui/viewkit/ModalPresentationDelegates.h"

namespace game::scenes {

Task<> TitleSceneWireFrame::NotThereYet(std::string_view screen) {
    Log::Warning(std::string(screen) + " can't be opened from the title yet");
    return {};
}

Task<> TitleSceneWireFrame::ShowSplash(Parent parent) {
    return Show(std::move(parent), _globalResourceSource->GetUISplash(), 2);
}
Task<> TitleSceneWireFrame::ShowAttention(Parent parent) {
    return Show(std::move(parent), _globalResourceSource->GetUIAttention(), 5);
}

Task<> TitleSceneWireFrame::Show(Parent parent, Ptr<SceneObject> layout, float seconds) {
    const auto splash = _splashFactory->Create({layout, seconds});
    splash->PresentationDelegate = New<ui::RZPostModalPresentationDelegateWithoutBg>(
        Ptr<ui::IUIBlur>(_uiBlur), Ptr<ui::IUILayerRoot>(_uiLayerRoot), false);
    co_await screens::PresentAndWait(parent, splash);
}

Task<> TitleSceneWireFrame::EndTitleTransition() { co_await _titleScene->EndCurrentTransition(true); }

}  // namespace game::scenes
