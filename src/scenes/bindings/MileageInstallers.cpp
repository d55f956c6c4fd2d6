#include "scenes/bindings/MileageInstallers.h"

#include "screens/engagement/DigMileage.h"
#include "screens/engagement/DigMileageBeginning.h"
#include "screens/engagement/FundOpener.h"
#include "screens/missions/SevenDayMission.h"
#include "screens/windows/PurchaseDialogs.h"
#include "usecases/engagement/DigMileageUseCase.h"

namespace game::scenes {

using namespace screens;

void DigMileageInstaller::InstallBindings() {
    BindPageFactory<DigMileageViewController, DigMileagePageInstaller>();
}

void DigMileagePageInstaller::InstallBindings() {
    BindWithInterfaces<DigMileageViewController, DigMileagePresenter, DigMileageViewModelCreator>().Single();
    BindWithInterfaces<usecases::DigMileageUseCase, usecases::FundPassRewards,
                       usecases::DigMileageBeginningDateLocalStorage, PurchaseDialogs, FundOpener>()
        .Cached()
        .IfNotBound();
    BindFactory<DigMileageBeginningViewController>();
    BindFactory<PassConfirmDialogViewController>();
    BindFactory<DigMileageExpiredViewController>();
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
