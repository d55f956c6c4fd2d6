#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// The plans of duels, friend battles and raids, which open over the home screen.
class BattlePlanInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// Their results, which the map shows first of all.
class BattleResultInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
