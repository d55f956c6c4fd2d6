#pragma once

#include "platform/camera/Camera.h"
#include "platform/container/Installer.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Canvas.h"
#include "screens/title/CollaborationTitleController.h"
#include "screens/title/MembershipForm.h"

namespace game::services {
struct IAppService;
}

namespace game::scenes {

// What the title scene, its screens and the splash are made of.

class TitleInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    Inject<services::IAppService> _appService;
};

class TitleViewInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// Lies in the title scene itself.
class TitleSceneInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _sceneCamera{"sceneCamera"};
};

// Lies in the scene of the new player's form.
class IntroductionTutorial_MembershipFormInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _sceneCamera{"sceneCamera"};
    Serialized<Canvas> _canvas{"canvas"};
    Serialized<screens::MembershipTimelinePlayer> _timelinePlayer{"timelinePlayer"};
    Serialized<screens::UILayoutResourcesDLBookChange> _bookChange{"bookChange"};
    Serialized<screens::UILayoutResourcesDLBookContents> _bookContents{"bookContents"};
    Serialized<screens::UILayoutResourcesDLNext> _next{"next"};
    Serialized<screens::UILayoutResourcesDLMembership> _membership{"membership"};
};

class MembershipFormPageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

class SplashPageFactoryInstaller final : public Installer {
public:
    void InstallBindings() override;
};
class SplashPageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// For the pages on which the player ties his game to an account elsewhere.
class PlatformLoginSequenceInstaller final : public Installer {
public:
    void InstallBindings() override;
};

class CollaborationTitleInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
