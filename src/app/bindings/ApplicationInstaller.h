#pragma once

#include "platform/container/Installer.h"

namespace game::app {

// What lasts as long as the program, also through restarts.
class ProjectInstaller final : public platform::Installer {
public:
    void InstallBindings() override;
};

// What all scenes of one boot share.
class ApplicationInstaller final : public platform::Installer {
public:
    void InstallBindings() override;

private:
    void InstallUserData();
    void InstallRemoteLogic();
    void InstallUseCases();
    void InstallWorld();
    void InstallServices();
    void InstallAccount();
};

}  // namespace game::app
