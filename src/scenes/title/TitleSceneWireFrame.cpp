/*
 * Opens the windows that can be reached from the title. Each Open method has a factory make a
 * fresh view controller and gives it to the shared Windows member together with the caller's
 * parent. Splash and attention go through the private Show, which adds a layout and a time. Ending
 * the transition is passed on to the Title scene.
 */
#include "scenes/title/TitleSceneWireFrame.h"

#include "platform/container/Factory.h"
#include "scenes/title/Title.h"
#include "screens/account/DataLink.h"
#include "screens/account/TitleMenu.h"
#include "screens/account/UserDelete.h"
#include "screens/settings/GameSetting.h"
#include "screens/title/SplashScreen.h"
#include "screens/windows/InformationWindow.h"
#include "ui/resources/IGlobalResourceSource.h"

namespace game::scenes {

using screens::WindowPlace;

Task<> TitleSceneWireFrame::OpenInfo(Parent parent) {
    // The task comes from ShowAndWait, unlike the plain Show of the menu, for callers that go on
    // after the window is done.
    return _windows.ShowAndWait(std::move(parent), _infoFactory->Create(), WindowPlace::Post);
}
Task<> TitleSceneWireFrame::OpenMenu(Parent parent) {
    return _windows.Show(std::move(parent), _menuFactory->Create(), WindowPlace::Post);
}
Task<> TitleSceneWireFrame::OpenGameSettings(Parent parent) {
    return _windows.Show(std::move(parent), _gameSettingFactory->Create(), WindowPlace::Post, true);
}
Task<> TitleSceneWireFrame::OpenDataLink(Parent parent) {
    // Sets FromTitle and leaves the other fields at their defaults, so no link info goes along.
    // OpenAutoDataLink fills it in.
    return _windows.Show(std::move(parent), _linkFactory->Create({.FromTitle = true}), WindowPlace::Post,
                         true);
}
Task<> TitleSceneWireFrame::OpenAutoDataLink(Parent parent, data::EnumDeviceLinkAuthType authType,
                                             std::string token,
                                             usecases::DeviceLinkSocialLinkConfirmModel model) {
    using DataLinkInfo = screens::EmptyTopViewController::DataLinkInfo;
    // Token and model are moved into the link info, so neither may be read after this.
    const auto screen =
        _linkFactory->Create({DataLinkInfo{authType, std::move(token), std::move(model)}, true});
    return _windows.ShowAndWait(std::move(parent), screen, WindowPlace::Post);
}
Task<> TitleSceneWireFrame::OpenUserDelete(Parent parent) {
    return _windows.Show(std::move(parent), _userDeleteFactory->Create(), WindowPlace::Post, true);
}
Task<> TitleSceneWireFrame::OpenUserDeleteConfirm(Parent parent) {
    return _windows.Show(std::move(parent), _userDeleteConfirmFactory->Create(), WindowPlace::Post, true);
}

Task<> TitleSceneWireFrame::ShowSplash(Parent parent) {
    // The last argument is in seconds: 2 for the splash, 5 for the attention screen below.
    return Show(std::move(parent), _globalResourceSource->GetUISplash(), 2);
}
Task<> TitleSceneWireFrame::ShowAttention(Parent parent) {
    return Show(std::move(parent), _globalResourceSource->GetUIAttention(), 5);
}

Task<> TitleSceneWireFrame::Show(Parent parent, Ptr<SceneObject> layout, float seconds) {
    // The one place here that asks for PostWithoutBg; the layout fills in for the window's
    // background. The time goes to the view controller, which has to keep to it.
    return _windows.ShowAndWait(parent, _splashFactory->Create({layout, seconds}),
                                WindowPlace::PostWithoutBg);
}

// The transition belongs to the scene and not to this class, so the scene has to end it.
Task<> TitleSceneWireFrame::EndTitleTransition() { co_await _titleScene->EndCurrentTransition(true); }

}  // namespace game::scenes
