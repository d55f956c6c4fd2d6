#pragma once

#include "framework/Platform.h"
#include "platform/container/Inject.h"
#include "platform/container/Installer.h"

namespace game::ui {
struct ITutorialFreeTrigger;
}

namespace game::scenes {

// The page where the player changes his teams.
class FormationViewInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    void BindPresenter();  // with the lesson that is due

    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

}  // namespace game::scenes
