#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

// The screens that open over the map and the home screen.
namespace game::scenes {

class WorldMapViewInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
