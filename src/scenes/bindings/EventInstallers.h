#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

namespace game::scenes {

// The portals of events and what they lead to, which open over the home screen.
class EventPortalInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// What the map tells of events by itself.
class EventNoticeInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
