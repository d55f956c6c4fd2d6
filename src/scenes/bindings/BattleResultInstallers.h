#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/container/Installer.h"
#include "screens/battle/InGameResultViewController.h"

namespace game::ui {
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
}  // namespace game::ui

// The pages after a battle, and the pause of one between players. The battle's scene installs them.
namespace game::scenes {

class BattleResultPagesInstaller final : public Installer {
public:
    void InstallBindings() override;
};

class InGamePvPPausePageFactoryInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// The result of a dungeon. The tutorial has a say in what is reported and advised.
class InGameResultViewInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    bool IsTutorialQuest() const;
    void BindReport();

    Inject<screens::InGameResultViewController::Args> _args;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

}  // namespace game::scenes
