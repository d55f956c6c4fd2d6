/*
 * Declares the way from the title's presenters to their windows, so that they need to know neither
 * the factories nor the Title scene. Calls come in through ITitleSceneWireFrame with a parent, and
 * what they return is a task to wait on.
 */
#pragma once

#include "screens/routing/Windows.h"
#include "screens/title/TitleContracts.h"

namespace platform {
class SceneObject;
template <class T>
class IFactory;
}  // namespace platform
namespace game::screens {
class EmptyTopViewController;
class GameSettingViewController;
class InformationWindowViewController;
class SplashViewController;
class TitleMenuViewController;
class UserDeleteConfirmViewController;
class UserDeleteViewController;
}  // namespace game::screens
namespace game::ui {
struct IGlobalResourceSource;
}  // namespace game::ui

namespace game::scenes {

class Title;

class TitleSceneWireFrame final : public Object, public Implements<screens::ITitleSceneWireFrame> {
public:
    Task<> OpenInfo(Parent parent) override;
    Task<> OpenMenu(Parent parent) override;
    Task<> OpenGameSettings(Parent parent) override;
    Task<> OpenDataLink(Parent parent) override;
    // Token and model are taken by value because they are moved on into the new screen.
    Task<> OpenAutoDataLink(Parent parent, data::EnumDeviceLinkAuthType authType, std::string token,
                            usecases::DeviceLinkSocialLinkConfirmModel model) override;
    Task<> OpenUserDelete(Parent parent) override;
    Task<> OpenUserDeleteConfirm(Parent parent) override;
    Task<> ShowSplash(Parent parent) override;
    Task<> ShowAttention(Parent parent) override;
    Task<> EndTitleTransition() override;

private:
    // Shared by ShowSplash and ShowAttention, which differ in layout and time alone.
    Task<> Show(Parent parent, Ptr<SceneObject> layout, float seconds);

    // Factories and not finished view controllers, so that opening a window twice gives two
    // separate ones.
    Inject<IFactory<screens::InformationWindowViewController>> _infoFactory;
    Inject<IFactory<screens::TitleMenuViewController>> _menuFactory;
    Inject<IFactory<screens::GameSettingViewController>> _gameSettingFactory;
    Inject<IFactory<screens::EmptyTopViewController>> _linkFactory;
    Inject<IFactory<screens::UserDeleteViewController>> _userDeleteFactory;
    Inject<IFactory<screens::UserDeleteConfirmViewController>> _userDeleteConfirmFactory;
    Inject<IFactory<screens::SplashViewController>> _splashFactory;
    Inject<ui::IGlobalResourceSource> _globalResourceSource;
    // Needed for EndTitleTransition, since the scene holds the current transition.
    Inject<Title> _titleScene;
    // Held by value and used by every window opened here, so they go through the same Windows
    // object.
    screens::Windows _windows;
};

}  // namespace game::scenes
