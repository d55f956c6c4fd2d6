/*
 * Binds what the sea map opens: its small windows, the quick dig page and the enemy event page.
 * The first two are bound directly, while the enemy event goes through a page factory and an inner
 * installer. That inner installer asks the tutorial trigger which presenter the page gets, and
 * adds the story helpers only for the lessons.
 */
#include "scenes/bindings/SeaInstallers.h"

#include "remote/dungeon/DungeonRemoteLogic.h"
#include "scenes/tutorial/TutorialServices.h"
#include "screens/friends/FriendRequestSuggest.h"
#include "screens/home/CloudGuide.h"
#include "screens/quickdig/QuickDig.h"
#include "screens/quickdig/QuickDigResult.h"
#include "screens/quickdig/QuickDigRoot.h"
#include "screens/training/AllRankUpProgress.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/worldmap/AreaList.h"
#include "screens/worldmap/AreaListModels.h"
#include "screens/worldmap/CopyableTapArea.h"
#include "screens/worldmap/EnemyEventLesson.h"
#include "screens/worldmap/StoreReview.h"
#include "screens/worldmap/WorldMapWarp.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/home/QuickDigUseCases.h"
#include "usecases/home/Stamina.h"
#include "usecases/map/WorldMapEnemyEventUseCase.h"
#include "usecases/settings/MenuUseCases.h"
#include "usecases/social/FriendUseCases.h"
#include "usecases/social/WorldMapUseCases.h"

namespace game::scenes {

using namespace screens;

void SeaWindowInstaller::InstallBindings() {
    Bind<WorldMapWarp>().Single();
    Bind<WorldMapAreaViewModelCreator>().Single();
    Bind<usecases::WorldMapAreaUseCase>().Single();
    Bind<usecases::StoreReviewUseCase>().Single();
    Bind<usecases::FriendRequestSuggestUseCase>().Single();
    BindFactory<WorldMapAreaViewController>();
    BindFactory<CloudGuideViewController>();
    BindFactory<StoreReviewViewController>();
    BindFactory<FriendRequestSuggestViewController>();
}

void QuickDigPageInstaller::InstallBindings() {
    BindWithInterfaces<QuickDigRootViewController>().Single();
    // The root page and the windows made by the factories below draw on one set of use cases and
    // helpers, so these are bound once for the whole page.
    BindWithInterfaces<usecases::QuickDigUseCase, usecases::QuickDigRootUseCase,
                       usecases::StaminaUpdateNotifier, QuickDigViewModelCreator, AllRankUpProgressViewOpener,
                       CopyableTapArea>()
        .Single();
    BindFactory<QuickDigViewController>();
    BindFactory<QuickDigResultViewController>();
    BindFactory<AllRankUpProgressViewController>();
}

void WorldMapEnemyEventInstaller::InstallBindings() {
    BindPageFactory<WorldMapEnemyEventViewController, WorldMapEnemyEventPageInstaller>();
}
void WorldMapEnemyEventPageInstaller::InstallBindings() {
    // Both main lessons share one presenter. It replaces the plain one here, so just one of the
    // two is bound with the interfaces.
    if (_tutorialTrigger->IsMain01_01_01() || _tutorialTrigger->IsMain02_01()) {
        // The story player and the quest getter are bound in this branch alone; the plain
        // presenter's branch does without them. IfNotBound keeps those that are there already.
        BindInterfaces<TutorialStoryPlayer>().Single().IfNotBound();
        Bind<usecases::ITutorialQuestGetter, TutorialQuestDungeonTranslator>().Single().IfNotBound();
        BindWithInterfaces<WorldMapEnemyEventPresenter_TutorialMain01_01>().Cached();
    } else {
        BindWithInterfaces<WorldMapEnemyEventPresenter>().Cached();
    }
    BindInterfaces<ui::UIViewControllerBlockControl<WorldMapEnemyEventViewController>>().Cached();
    // Other installers may supply the remote logic too, so an existing binding is kept. The use
    // case below is bound without that condition, as it belongs to this page.
    Bind<remote::DungeonRemoteLogic>().Single().IfNotBound();
    Bind<usecases::WorldMapEnemyEventUseCase>().Cached();
    BindWithInterfaces<WorldMapEnemyEventViewController>().Single();
}

}  // namespace game::scenes
