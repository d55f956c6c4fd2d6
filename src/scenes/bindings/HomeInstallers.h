#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// The home screen. Each visit has one of its own.
class HomeViewInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    void InstallPresenters();  // a lesson that is due takes the place of the usual ones here
    void InstallNotices();     // what others tell at the start of a visit
};

}  // namespace game::scenes
