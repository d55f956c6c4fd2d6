#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::data {

// Binds every accessor of the fixed tables, one object each.
class MasterAccessorInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::data
