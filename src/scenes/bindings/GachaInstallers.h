#pragma once

#include "framework/Platform.h"
#include "platform/camera/Camera.h"
#include "platform/container/Inject.h"
#include "platform/container/Installer.h"
#include "platform/template/Serialized.h"

namespace platform {
class Canvas;
}
namespace game::screens {
class GachaPlayDirectionProbabilityHolder;
class GachaPlayTimelineHolder;
struct GachaSelectPickupArgs;
}  // namespace game::screens

// What the scenes of the gachas are made of.
namespace game::scenes {

// Whoever sells tickets shows what they bring.
class GachaDetailInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// Lies in the scene of the open gachas itself.
class GachaTopInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _backCamera{"backCamera"}, _baseCamera{"baseCamera"}, _frontCamera{"frontCamera"};
    Serialized<Canvas> _backGroundRoot{"backGroundRoot"};
    Serialized<SceneObject> _dioramaRoot{"dioramaRoot"};
};

class GachaTopPageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

class GachaSelectPickupPageInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    Inject<screens::GachaSelectPickupArgs> _args;
};

// Lies in the scene of a draw itself.
class GachaPlayInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _baseCamera{"baseCamera"};
    Serialized<Canvas> _canvas{"canvas"};
    Serialized<screens::GachaPlayTimelineHolder> _timelineHolder{"gachaPlayTimelineHolder"};
    Serialized<screens::GachaPlayDirectionProbabilityHolder> _probabilityHolder{
        "gachaPlayDirectionProbabilityHolder"};
};

}  // namespace game::scenes
