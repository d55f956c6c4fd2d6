#pragma once

#include "platform/container/Inject.h"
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
struct IUIBlur;
struct IUILayerRoot;
}  // namespace game::ui

namespace game::scenes {

class Title;

// The windows of the title whose screens exist lie over it.
class TitleSceneWireFrame final : public Object, public Implements<screens::ITitleSceneWireFrame> {
public:
    Task<> OpenInfo(Parent parent) override { return NotThereYet("News"); }
    Task<> OpenMenu(Parent parent) override { return NotThereYet("Menu"); }
    Task<> OpenGameSettings(Parent parent) override { return NotThereYet("Settings"); }
    Task<> OpenDataLink(Parent parent) override { return NotThereYet("Data link"); }
    Task<> OpenAutoDataLink(Parent parent, data::EnumDeviceLinkAuthType authType, std::string token,
                            usecases::DeviceLinkSocialLinkConfirmModel model) override {
        return NotThereYet("Data link");
    }
    Task<> OpenUserDelete(Parent parent) override { return NotThereYet("Account deletion"); }
    Task<> OpenUserDeleteConfirm(Parent parent) override { return NotThereYet("Account deletion"); }
    Task<> ShowSplash(Parent parent) override;
    Task<> ShowAttention(Parent parent) override;
    Task<> EndTitleTransition() override;

private:
    static Task<> NotThereYet(std::string_view screen);
    Task<> Show(Parent parent, Ptr<SceneObject> layout, float seconds);

    Inject<IFactory<screens::SplashViewController>> _splashFactory;
    Inject<ui::IGlobalResourceSource> _globalResourceSource;
    Inject<Title> _titleScene;
    Inject<ui::IUILayerRoot> _uiLayerRoot;
    Inject<ui::IUIBlur> _uiBlur;
};

}  // namespace game::scenes
