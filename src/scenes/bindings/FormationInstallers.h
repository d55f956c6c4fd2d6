#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// The page where the player changes his teams.
class FormationViewInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
