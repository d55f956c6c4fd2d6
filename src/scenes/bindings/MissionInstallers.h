#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

// Missions, the present box and the login bonus.
namespace game::scenes {

// What can be opened from the home screen only.
class MissionInstaller final : public Installer {
public:
    void InstallBindings() override;
};
class MissionPageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// The boxes with what the player is given.
class PresentInstaller final : public Installer {
public:
    void InstallBindings() override;
};
class PresentPageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
