#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// What every screen of a pass needs to hand out its rewards and to sell it.
class FundPassInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// What the home opens of the running engagement: the roulette, and the pass of daily rewards.
class EngagementInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
