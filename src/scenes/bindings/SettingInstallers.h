#pragma once

#include "framework/Platform.h"
#include "platform/container/Installer.h"

// The screens around the player's account and the game's settings.
namespace game::scenes {

// The menu of the home screen and all that it leads to, but for the data link.
class OtherMenuInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// What the player may be asked anywhere: his age, and whether he accepts the terms.
class CommonSettingInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// An invitation, and the search for a friend.
class FriendWindowInstaller final : public Installer {
public:
    void InstallBindings() override;
};

class TitleMenuInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// The way to another device and back: a page with dialogs of its own.
class DataLinkInstaller final : public Installer {
public:
    void InstallBindings() override;
};
class DataLinkPageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
