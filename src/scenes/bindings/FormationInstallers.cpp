#include "scenes/bindings/FormationInstallers.h"

#include "screens/formation/FormationInventory.h"
#include "screens/formation/FormationPresenter.h"
#include "screens/formation/FormationTutorials.h"
#include "screens/formation/FormationViewController.h"
#include "screens/formation/GlobalMenuEventOverrider.h"
#include "screens/formation/TutorialInventory.h"
#include "services/analyzers/FormationAnalyzer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/training/PlacementGetters.h"

namespace game::scenes {

using namespace screens;

void FormationViewInstaller::InstallBindings() {
    BindPresenter();
    BindWithInterfaces<FormationViewController, FormationIconPreloader, GlobalMenuEventOverrider,
                       usecases::FormationUseCase, usecases::PlacementNameGetter,
                       services::FormationAnalyzer>()
        .Single();
    BindWithInterfaces<ui::UIViewControllerBlockControl<FormationViewController>>().Cached();
}

void FormationViewInstaller::BindPresenter() {
    const bool isTeamMenu = _tutorialFreeTrigger->IsActiveTeamMenu();
    if (!isTeamMenu && !_tutorialFreeTrigger->IsActiveFreeFormationEnd()) {
        BindWithInterfaces<FormationPresenter, FormationSort, FormationUIModelCreator>().Single();
        return;
    }
    Bind<FormationPresenter>().Cached();
    Bind<FormationSort>().Cached();
    Bind<FormationUIModelCreator>().Cached();
    if (isTeamMenu) {
        BindWithInterfaces<FormationPresenter_TutorialFreeTeam, FormationSort_Tutorial,
                           FormationUIModelCreator_Tutorial>()
            .Single();
    } else {
        BindWithInterfaces<FormationPresenter_TutorialFreeFormation, FormationSort_TutorialFreeFormation,
                           FormationUIModelCreator_TutorialFreeFormation>()
            .Single();
    }
}

}  // namespace game::scenes
