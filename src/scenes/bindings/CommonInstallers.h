#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// The windows and services that the player needs wherever he is.
class CommonInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    void InstallWindows();
};

}  // namespace game::scenes
