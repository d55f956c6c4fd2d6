#pragma once

#include "platform/container/Inject.h"
#include "platform/container/Installer.h"
#include "screens/training/TrainingSelectMaterialViewController.h"

namespace game::ui {
struct ITutorialFreeTrigger;
}

namespace game::scenes {

// What all pages of the training share.
class TrainingServicesInstaller final : public Installer {
public:
    void InstallBindings() override;
};

// The page where the player chooses whom to train, and with what.
class TrainingSelectMaterialViewInstaller final : public Installer {
public:
    void InstallBindings() override;

private:
    // The lesson stands before the usual class.
    template <class Lesson, class Usual>
    void BindBefore() {
        Bind<Usual>().Cached();
        BindWithInterfaces<Lesson>().Single();
    }
    void BindPresenter();

    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<screens::TrainingSelectMaterialViewController::Args> _args;
};

}  // namespace game::scenes
