#include "scenes/bindings/HomeInstallers.h"

#include "scenes/bindings/EngagementInstallers.h"
#include "scenes/bindings/MissionInstallers.h"
#include "scenes/bindings/WorldAndUIBlockControl.h"
#include "scenes/routing/ClientPathWireFrame.h"
#include "scenes/routing/HomeViewWireFrame.h"
#include "scenes/tutorial/TutorialServices.h"
#include "screens/home/CommonMissionPresenter.h"
#include "screens/home/FriendShipActions.h"
#include "screens/home/GuideMissionActions.h"
#include "screens/home/HomeContentsPresenter.h"
#include "screens/home/HomeLessons.h"
#include "screens/home/HomeLimitedShopItemPresenter.h"
#include "screens/home/HomeMapTaps.h"
#include "screens/home/HomeMapUpdates.h"
#include "screens/home/HomeMissionGuide.h"
#include "screens/home/HomePresenter.h"
#include "screens/home/InvitationBonusOpener.h"
#include "screens/home/ShipAutoShare.h"
#include "screens/home/ShipStories.h"
#include "screens/tutorial/MissionTapShower.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/windows/InGameNoticeWindow.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "usecases/engagement/EngagementBadgeUseCase.h"
#include "usecases/home/HomeUseCase.h"
#include "usecases/home/MissionUseCase.h"
#include "usecases/home/QuickDigUseCases.h"
#include "usecases/settings/InformationUseCases.h"

namespace game::scenes {

using namespace screens;

void HomeViewInstaller::InstallBindings() {
    BindInterfaces<WorldAndUIBlockControl<HomeViewController>>().Cached();
    BindWithInterfaces<HomeViewController, HomeViewWireFrame, HomeMapUpdates, HomeMapTaps, FriendShipActions,
                       ShipAutoShare, ShipStories, HomeMissionGuide, CommonMissionPresenter,
                       GuideMissionActions, MissionTapShower, HomeLimitedShopItemPresenter,
                       DungeonUIPositionGetter, CloudTutorialStoryPlayer, TutorialFunctionReleasePlayer,
                       usecases::CloudGuideStorage>()
        .Single();
    InstallPresenters();
    BindWithInterfaces<usecases::HomeUseCase, usecases::MissionUseCase, usecases::QuickDigBadgeUseCase,
                       usecases::EngagementBadgeUseCase, usecases::FundPassRewards, services::MissionAnalyzer,
                       ClientPathWireFrame, TutorialStoryPlayer>()
        .Cached()
        .IfNotBound();
    Install<MissionInstaller>();
    InstallNotices();
    Install<EngagementInstaller>();
}

void HomeViewInstaller::InstallPresenters() {
    BindWithInterfaces<HomePresenter, HomeContentsPresenter>().Single();
}

void HomeViewInstaller::InstallNotices() {
    BindWithInterfaces<InvitationBonusOpener, usecases::InGameNoticeUseCase, services::InGameNoticeAnalyzer>()
        .Single();
    BindFactory<InGameNoticeViewController>();
}

}  // namespace game::scenes
