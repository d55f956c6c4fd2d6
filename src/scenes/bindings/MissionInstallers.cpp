/*
 * Registers the mission page and the present page, each with an inner installer for its own
 * objects. The outer installers also bind helpers beside the page factories, such as the login
 * bonus opener and the login bonus window's factory, so these do not depend on a page's own
 * bindings.
 */
#include "scenes/bindings/MissionInstallers.h"

#include "data/user/UserHolders.h"
#include "screens/loginbonus/LoginBonus.h"
#include "screens/missions/MissionGroupViewModelCreator.h"
#include "screens/missions/MissionViewController.h"
#include "screens/missions/OtherPageMover.h"
#include "screens/presents/PresentViewController.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "usecases/home/HomeNotices.h"
#include "usecases/home/PresentUseCase.h"

namespace game::scenes {

using namespace screens;

void MissionInstaller::InstallBindings() {
    BindWithInterfaces<OtherPageMover, LoginBonusOpener>().Cached();
    BindPageFactory<MissionViewController, MissionPageInstaller>();
}

void MissionPageInstaller::InstallBindings() {
    BindWithInterfaces<MissionViewController, MissionPresenter, MissionGroupViewModelCreator>().Single();
}

void PresentInstaller::InstallBindings() {
    BindPageFactory<PresentViewController, PresentPageInstaller>();
    // Both may have been bound by another installer of the same container, and then the earlier
    // binding stays.
    BindWithInterfaces<usecases::LoginBonusUseCase, services::MenuAnalyzer>().Cached().IfNotBound();
    BindFactory<LoginBonusViewController>();
}

void PresentPageInstaller::InstallBindings() {
    BindWithInterfaces<PresentViewController, PresentPresenter>().Single();
    BindWithInterfaces<usecases::PresentUseCase, data::UserPresentGroups>().Cached();
}

}  // namespace game::scenes
