#pragma once

#include "framework/scenes/SceneTypes.h"
#include "platform/camera/Camera.h"
#include "platform/container/Installer.h"
#include "platform/template/Serialized.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "world/map/DungeonCloudLocator.h"
#include "world/map/RestrictCloudBounds.h"

namespace platform {
class Canvas;
class DirectionalLight;
class Timeline;
}  // namespace platform

// What the scene of the world map and those that lie over it are made of.
namespace game::scenes {

// Decides whether the map waits for the start of the game. The parameter is the scene's.
class WorldMapInitializeInstaller final : public Installer {
public:
    explicit WorldMapInitializeInstaller(SceneArgument entryParam) : _entryParam(std::move(entryParam)) {}
    void InstallBindings() override;

private:
    SceneArgument _entryParam;
};

// Lies in the map's scene itself.
class WorldMapInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    void InstallScene();
    void InstallManagers();
    void InstallClouds();
    void InstallPlayer();
    void InstallScreens();

    Serialized<Camera> _worldCamera{"worldCamera"};
    Serialized<Canvas> _worldCanvas{"worldCanvas"};
    Serialized<SceneObject> _worldCanvasContentRoot{"worldCanvasContentRoot"};
    Serialized<screens::WorldMapRootView> _worldMapRootView{"worldMapRootView"};
    Serialized<Timeline> _dungeonIntroPlayableDirector{"dungeonIntroPlayableDirector"};
    Serialized<Timeline> _fromTitleTimeline{"fromTitleTimeline"};
    Serialized<DirectionalLight> _worldLight{"worldLight"};
    Serialized<SceneObject> _lighthouse{"lighthouse", Optional};
    Serialized<std::vector<world::RestrictCloudBounds>> _restrictCloudBounds{"restrictCloudBounds"};
    Serialized<world::DungeonCloudLocator> _restrictCloudLocator{"restrictCloudLocator", Optional};
};

class GlobalMenuInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// Lies in the home scene itself.
class HomeInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _homeCamera{"homeCamera"};
};

}  // namespace game::scenes
