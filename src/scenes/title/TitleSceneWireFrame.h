#pragma once

#include "screens/routing/Windows.h"
#include "screens/title/TitleContracts.h"

namespace platform {
class SceneObject;
template <class T>
class IFactory;
}  // namespace platform
namespace game::screens {
class SplashViewController;
}
namespace game::ui {
struct IGlobalResourceSource;
}  // namespace game::ui

namespace game::scenes {

class Title;

// The windows of the title whose screens exist lie over it.
class TitleSceneWireFrame final : public Object, public Implements<screens::ITitleSceneWireFrame> {
public:
    Task<> OpenInfo(Parent parent) override { return screens::NotThereYet("News"); }
    Task<> OpenMenu(Parent parent) override { return screens::NotThereYet("Menu"); }
    Task<> OpenGameSettings(Parent parent) override { return screens::NotThereYet("Settings"); }
    Task<> OpenDataLink(Parent parent) override { return screens::NotThereYet("Data link"); }
    Task<> OpenAutoDataLink(Parent parent, data::EnumDeviceLinkAuthType authType, std::string token,
                            usecases::DeviceLinkSocialLinkConfirmModel model) override {
        return screens::NotThereYet("Data link");
    }
    Task<> OpenUserDelete(Parent parent) override { return screens::NotThereYet("Account deletion"); }
    Task<> OpenUserDeleteConfirm(Parent parent) override { return screens::NotThereYet("Account deletion"); }
    Task<> ShowSplash(Parent parent) override;
    Task<> ShowAttention(Parent parent) override;
    Task<> EndTitleTransition() override;

private:
    Task<> Show(Parent parent, Ptr<SceneObject> layout, float seconds);

    Inject<IFactory<screens::SplashViewController>> _splashFactory;
    Inject<ui::IGlobalResourceSource> _globalResourceSource;
    Inject<Title> _titleScene;
    screens::Windows _windows;
};

}  // namespace game::scenes
