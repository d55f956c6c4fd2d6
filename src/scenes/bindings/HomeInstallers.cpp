#include "scenes/bindings/HomeInstallers.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/view/GameSessionStore.h"
#include "scenes/bindings/EngagementInstallers.h"
#include "scenes/bindings/EventInstallers.h"
#include "scenes/bindings/MileageInstallers.h"
#include "scenes/bindings/MissionInstallers.h"
#include "scenes/bindings/SeaInstallers.h"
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
#include "screens/lessons/HomeGuides.h"
#include "screens/lessons/MainRoadLessons.h"
#include "screens/lessons/NewsLessons.h"
#include "screens/lessons/SeaLessons.h"
#include "screens/lessons/TabLessons.h"
#include "screens/quickdig/QuickDigRoot.h"
#include "screens/tutorial/MissionTapShower.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/windows/InGameNoticeWindow.h"
#include "services/analyzers/ContactAnalyzers.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "usecases/engagement/EngagementBadgeUseCase.h"
#include "usecases/home/HomeUseCase.h"
#include "usecases/home/MissionUseCase.h"
#include "usecases/home/QuickDigUseCases.h"
#include "usecases/home/TutorialOrnamentRequest.h"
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
    Install<SevenDayMissionInstaller>();
    InstallNotices();
    Install<EngagementInstaller>();
    Install<EventPortalInstaller>();
    BindPageFactory<QuickDigRootViewController, QuickDigPageInstaller>();
}

void HomeViewInstaller::InstallPresenters() {
    BindWithInterfaces<HomeContentsPresenter>().Single();
    if (!InstallLesson()) BindWithInterfaces<HomePresenter>().Single();
}

bool HomeViewInstaller::InstallLesson() {
    const auto& main = *_tutorialTrigger;
    const auto& free = *_tutorialFreeTrigger;
    return BindIf<HomePresenter_TutorialMain01_01_01>(main.IsMain01_01_01()) ||
           BindIf<HomePresenter_TutorialMain02_01>(main.IsMain02_01() && !IsFirstIslandCleared()) ||
           BindIf<HomePresenter_TutorialMain02_03>(main.IsMain02_02()) ||
           BindIf<HomePresenter_TutorialFreeRankUp>(free.IsActiveAddRankupCharacters()) ||
           BindIf<HomePresenter_TutorialFreeRankUp_02>(free.IsActiveRankUp()) ||
           BindIf<HomePresenter_TutorialFreeGacha>(free.IsActiveFreeGacha()) ||
           BindIf<HomePresenter_TutorialFreeFormation>(free.IsActiveFreeFormationEnd()) ||
           BindIf<HomePresenter_TutorialFreeTeamMenu>(free.IsActiveAddTeamMenuOrnament()) ||
           BindIf<HomePresenter_TutorialFreeTeamMenu_02>(free.IsActiveTeamMenu()) ||
           BindIf<HomePresenter_TutorialFreeReview>(free.IsActiveReview()) ||
           BindIf<HomePresenter_FreeClue_02>(IsSecondClueDue()) ||
           BindIf<HomePresenter_TutorialFreeLevelUp>(free.IsActiveLevelUp() &&
                                                     !free.IsActiveFreeAddLevelUpCharacter()) ||
           BindIf<HomePresenter_TutorialFreeExplorerTraining>(free.IsActiveExplorerPowerEnd()) ||
           BindIf<HomePresenter_TutorialFreeClueLandmark>(free.IsActiveFreeClueLandmark()) ||
           BindIf<HomePresenter_TutorialFreeOpenCloud>(free.IsActiveFreeOpenCloud() ||
                                                       free.IsActiveFreeOpenCloudEnd()) ||
           BindIf<HomePresenter_TutorialFreeRotationDuelBattle>(free.IsActiveRotationDuelBattleOpen());
}

template <class Lesson>
bool HomeViewInstaller::BindIf(bool isDue) {
    if (!isDue) return false;
    Bind<HomePresenter>().Cached();
    BindWithInterfaces<Lesson>().Single();
    Bind<HomeGuides>().Single();
    Bind<ITutorialDungeonCreator, TutorialQuestDungeonTranslator>().Single().IfNotBound();
    Bind<usecases::FreeTeamMenuTutorialOrnamentRequest>().Single().IfNotBound();
    return true;
}

bool HomeViewInstaller::IsFirstIslandCleared() const {
    return _userDungeons->IsClearMainDungeon(_mstConst->GetValueString("MAIN_DUNGEON_ID_1_1", "MD_001_001"),
                                             data::UserManager::GetInstance()->Parameter->DifficultyLevel);
}
// Not while the dungeon that was just cleared is still talked about.
bool HomeViewInstaller::IsSecondClueDue() const {
    const bool comesFromBattle = _args->IsFromBattle || _gameSessionStore->HasSession();
    return _tutorialFreeTrigger->IsActiveFreeClue2() &&
           !(comesFromBattle && !_gameResultHolder->CurrentClearedUserDungeonId().empty());
}

void HomeViewInstaller::InstallNotices() {
    BindWithInterfaces<InvitationBonusOpener, usecases::InGameNoticeUseCase, services::InGameNoticeAnalyzer>()
        .Single();
    BindFactory<InGameNoticeViewController>();
}

}  // namespace game::scenes
