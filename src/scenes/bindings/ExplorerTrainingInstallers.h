#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// The page of the explorer's power and its window.
class ExplorerTrainingPagesInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
