#include "scenes/bindings/FormationInstallers.h"

#include "screens/formation/FormationInventory.h"
#include "screens/formation/FormationPresenter.h"
#include "screens/formation/FormationViewController.h"
#include "screens/formation/GlobalMenuEventOverrider.h"
#include "services/analyzers/FormationAnalyzer.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/home/FormationUseCase.h"

namespace game::scenes {

using namespace screens;

void FormationViewInstaller::InstallBindings() {
    BindWithInterfaces<FormationPresenter, FormationSort, FormationUIModelCreator>().Single();
    BindWithInterfaces<FormationViewController, FormationIconPreloader, GlobalMenuEventOverrider,
                       usecases::FormationUseCase, services::FormationAnalyzer>()
        .Single();
    BindWithInterfaces<ui::UIViewControllerBlockControl<FormationViewController>>().Cached();
}

}  // namespace game::scenes
