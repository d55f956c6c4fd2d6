#pragma once

#include "platform/container/Installer.h"
#include "screens/friends/LogAdventureViewController.h"

namespace game::scenes {

// The adventure log of the player that its arguments name.
class LogAdventureInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    Inject<screens::LogAdventureViewController::Args> _args;
};

// Cards of players, which open over the map.
class PlayerInfoInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// The list of friends and requests.
class FriendRecordInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
