#pragma once

#include "platform/task/CompletionSource.h"
#include "platform/template/Serialized.h"
#include "scenes/base/GameSceneBase.h"

namespace platform {
class RenderTexture;
class Timeline;
}  // namespace platform
namespace game::battle {
class BattleCameraController;
}
namespace game::screens {
struct IWorldMapWireFrame;
}
namespace game::ui {
struct ISystemSePlayer;
}
namespace game::world {
struct IInitializeWaiter;
}

// The short scenes that a new player sees before the main tutorial. Each plays the timeline of its engine
// scene and hands on.
namespace game::scenes {

// Over the first battle, when it begins.
class IntroductionTutorial_BattleStart final : public GameSceneBase {
protected:
    std::vector<Ref<IInstaller>> Installers() override { return {}; }
    std::string LoadSceneName() const override { return "Scenes/InGame/IntroductionTutorial_BattleStart"; }
    Task<> StartScene() override;

private:
    Inject<Timeline> _startDirector{"IntroductionTutorial_BattleStartDirector"};
    Inject<Camera> _uiCamera{"IntroductionTutorial_BattleStartUICamera"};
    Inject<RenderTexture> _cameraRT{"IntroductionTutorial_BattleStartCameraRT"};
};

struct IntroductionTutorial_BattleEndArgs {
    Ptr<battle::BattleCameraController> BattleCameraController;
};

// Could close the first battle; no way leads to it yet.
class IntroductionTutorial_BattleEnd final : public GameSceneBase {
protected:
    std::vector<Ref<IInstaller>> Installers() override { return {}; }
    std::string LoadSceneName() const override { return "Scenes/InGame/IntroductionTutorial_BattleEnd"; }
    Task<> StartScene() override;

private:
    Task<> Play();

    Inject<Timeline> _endDirector{"IntroductionTutorial_BattleEndDirector"};
};

// Over the world map, when the player comes there for the first time. The menu follows.
class IntroductionTutorial_WorldMapStart final : public GameSceneBase {
protected:
    std::vector<Ref<IInstaller>> Installers() override { return {}; }
    std::string LoadSceneName() const override { return "Scenes/InGame/IntroductionTutorial_WorldMapStart"; }
    Task<> StartScene() override;

private:
    Task<> Play(Ptr<ISceneTransition> transition);

    Inject<Timeline> _startDirector{"IntroductionTutorial_WorldMapStartDirector"};
    Inject<world::IInitializeWaiter> _initializeWaiter;
    Inject<screens::IWorldMapWireFrame> _worldMapWireFrame;
    Inject<ui::ISystemSePlayer> _sePlayer;
};

// What lies in their engine scenes.
class IntroductionTutorial_BattleStartInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Timeline> _startDirector{"startDirector"};
    Serialized<Camera> _uiCamera{"uiCamera"};
    Ref<RenderTexture> _cameraRT;
};
class IntroductionTutorial_BattleEndInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Timeline> _endDirector{"endDirector"};
};
class IntroductionTutorial_WorldMapStartInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Timeline> _startDirector{"startDirector"};
};

}  // namespace game::scenes
