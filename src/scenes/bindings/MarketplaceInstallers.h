#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

// The shop and the trades.
namespace game::scenes {

class MarketplaceListPageFactoryInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
