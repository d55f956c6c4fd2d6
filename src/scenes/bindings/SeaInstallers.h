#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/container/Installer.h"

namespace game::ui {
struct ITutorialTrigger;
}

namespace game::scenes {

// The small windows over the map: where to sail, what clouds are, who could be a friend.
class SeaWindowInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// Digs without a battle: the page that carries them, with its windows.
class QuickDigPageInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// Who lies in wait on the sea shows his quest. In the first lessons a story tells of him.
class WorldMapEnemyEventInstaller final : public Installer {
public:
    void InstallBindings() override;
};
class WorldMapEnemyEventPageInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
};

}  // namespace game::scenes
