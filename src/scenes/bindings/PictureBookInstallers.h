#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// The pages and windows of the picture book, and the ways between them.
class PictureBookPagesInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
