#pragma once

#include "platform/container/Installer.h"
#include "screens/battle/InGameViewController.h"

namespace game::data {
class MstConst;
}
namespace game::ui {
struct ITutorialFreeTrigger;
struct ITutorialTrigger;
}  // namespace game::ui

// The pages of a battle and of its start.
namespace game::scenes {

// Tutorials watch the battle that belongs to them.
class InGameViewInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    void BindPresenter();
    bool IsSecondQuest() const;
    template <class Presenter>
    void BindTutorial();

    Inject<screens::InGameViewController::Args> _args;
    Inject<ui::ITutorialTrigger> _tutorialTrigger;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<data::MstConst> _mstConst;
};

class InGameMenuViewInstaller final : public Installer {
public:
    void InstallBindings() override;
};

class InGameStartViewInstaller final : public Installer {
public:
    void InstallBindings() override;
};

}  // namespace game::scenes
