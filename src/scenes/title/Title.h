/*
 * Declares the title scene, which readies fonts and sound behind the splash before it shows its
 * page. The services are injected, and forward declarations keep their headers out of whoever
 * includes this one.
 */
#pragma once

#include "scenes/base/GameSceneBase.h"

namespace platform {
class Camera;
template <class T>
class IFactory;
}  // namespace platform
namespace game::assets {
struct IFontController;
struct IFontLoader;
}  // namespace game::assets
namespace game::screens {
class TitleViewController;
}
namespace game::ui {
struct IAudioInitializer;
struct IAudioVolumeControl;
struct ISystemSePlayer;
}  // namespace game::ui
namespace game::usecases {
class SplashUseCase;
}

namespace game::scenes {

class DefaultCameraRemover;

// The scene of the title. It waits for the splash to end.
class Title final : public GameSceneBase {
public:
    // Makes a MaskTransition without a name and hands it to the caller; the scene's own start
    // doesn't use it.
    Task<Ptr<ISceneTransition>> CreateTitleTransition();

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    std::string LoadSceneName() const override { return "Scenes/Title/Title"; }
    Task<> StartScene() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    // Must run before the title page is pushed, as it sets the volumes from the saved settings and
    // plays a first sound at volume 0.
    Task<> InitializeSound();

    Inject<IFactory<screens::TitleViewController>> _titleViewControllerFactory;
    Inject<assets::IFontLoader> _fontLoader;
    Inject<assets::IFontController> _fontController;
    Inject<ui::IAudioVolumeControl> _audioVolumeControl;
    Inject<ui::IAudioInitializer> _audioInitializer;
    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<DefaultCameraRemover> _defaultCameraRemover;
    // Asked at each update by StartScene, which goes no further until it reports the end of the
    // splash.
    Inject<usecases::SplashUseCase> _splashWaiter;
    Inject<ui::IUICameraProvider> _uiCameraProvider;
    Inject<Camera> _sceneCamera{"TitleCamera"};
};

}  // namespace game::scenes
