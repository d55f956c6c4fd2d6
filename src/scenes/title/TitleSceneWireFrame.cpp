#include "scenes/title/TitleSceneWireFrame.h"

#include "platform/container/Factory.h"
#include "scenes/title/Title.h"
#include "screens/title/SplashScreen.h"
#include "ui/resources/IGlobalResourceSource.h"

namespace game::scenes {

Task<> TitleSceneWireFrame::ShowSplash(Parent parent) {
    return Show(std::move(parent), _globalResourceSource->GetUISplash(), 2);
}
Task<> TitleSceneWireFrame::ShowAttention(Parent parent) {
    return Show(std::move(parent), _globalResourceSource->GetUIAttention(), 5);
}

Task<> TitleSceneWireFrame::Show(Parent parent, Ptr<SceneObject> layout, float seconds) {
    return _windows.ShowAndWait(parent, _splashFactory->Create({layout, seconds}),
                                screens::WindowPlace::PostWithoutBg);
}

Task<> TitleSceneWireFrame::EndTitleTransition() { co_await _titleScene->EndCurrentTransition(true); }

}  // namespace game::scenes
