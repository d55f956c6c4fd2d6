/*
 * Sets up two independent pages, each through a pair of installers: the outer one registers the
 * page's factory, and the inner one, named in that registration, binds the page's own objects.
 */
#include "scenes/bindings/MileageInstallers.h"

#include "scenes/bindings/EngagementInstallers.h"
#include "screens/engagement/DigMileage.h"
#include "screens/missions/SevenDayMission.h"
#include "usecases/engagement/DigMileageUseCase.h"

namespace game::scenes {

using namespace screens;

void DigMileageInstaller::InstallBindings() {
    BindPageFactory<DigMileageViewController, DigMileagePageInstaller>();
}

void DigMileagePageInstaller::InstallBindings() {
    BindWithInterfaces<DigMileageViewController, DigMileagePresenter, DigMileageViewModelCreator>().Single();
    Install<FundPassInstaller>();
    // Has to follow the install above: IfNotBound looks at what is bound so far, and keeps it
    // instead of adding a second binding.
    BindWithInterfaces<usecases::DigMileageUseCase, usecases::DigMileageBeginningDateLocalStorage>()
        .Cached()
        .IfNotBound();
}

void SevenDayMissionInstaller::InstallBindings() {
    BindPageFactory<SevenDayMissionViewController, SevenDayMissionPageInstaller>();
}

void SevenDayMissionPageInstaller::InstallBindings() {
    BindWithInterfaces<SevenDayMissionViewController, SevenDayMissionPresenter,
                       SevenDayMissionGroupViewModelCreator>()
        .Single();
}

}  // namespace game::scenes
