/*
 * Binds the screens that follow a battle, and the pause of a battle between players. Each page
 * factory gets a function or installer that fills the page's container, and the shared templates
 * build on one another: BindScreen binds a controller with its presenter, while BindResult and
 * BindOffer add what results and continue offers need. The dungeon result has an installer class
 * of its own, because its bindings depend on injected arguments and on the state of the tutorial.
 */
#include "scenes/bindings/BattleResultInstallers.h"

#include "data/master/TutorialQuests.h"
#include "platform/container/Container.h"
#include "remote/dungeon/DungeonRemoteLogic.h"
#include "remote/social/DuelBattleRemoteLogic.h"
#include "remote/worldmap/FriendBattleRemoteLogic.h"
#include "scenes/tutorial/TutorialServices.h"
#include "screens/battle/DefeatAttributeTipsViewController.h"
#include "screens/battle/DefeatSequences.h"
#include "screens/battle/DiamondDialog.h"
#include "screens/battle/InGameContinueViewController.h"
#include "screens/battle/InGamePvPPauseViewController.h"
#include "screens/battle/InGamePvPResultViewController.h"
#include "screens/battle/InGameRaidResultViewController.h"
#include "screens/battle/InGameResultViewController.h"
#include "screens/battle/InGameRetireViewController.h"
#include "screens/hud/IBattleStoryPlayer.h"
#include "services/analyzers/DungeonAnalyzer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/battles/InGameResultUseCase.h"
#include "usecases/common/Grants.h"
#include "usecases/social/EventUseCases.h"

namespace game::scenes {

using namespace screens;
using namespace usecases;

template <class Controller, class Presenter>
static void BindScreen(Container& page) {
    // The presenter is bound under its interfaces as well as its own type; the controller only
    // under its own type.
    page.BindWithInterfaces<Presenter>().Single();
    page.Bind<Controller>().Single();
}

// What every result reports with.
template <class Controller, class Presenter>
static void BindResult(Container& page) {
    BindScreen<Controller, Presenter>(page);
    // The block control is a template over the controller, so each result screen binds its own
    // version of it.
    page.BindInterfaces<ui::UIViewControllerBlockControl<Controller>>().Single();
    page.BindWithInterfaces<services::DungeonAnalyzer>().Single();
    // IfNotBound leaves an existing binding of these services in place, so a result page can share
    // what is already there.
    page.BindWithInterfaces<InGameResultRequestInfoTranslator, RankingUseCase, GrantReceiver>()
        .Single()
        .IfNotBound();
}

// Both screens after a defeat sell a continue.
template <class Controller, class Presenter>
static void BindOffer(Container& page) {
    BindScreen<Controller, Presenter>(page);
    page.Bind<remote::ContinueRemoteLogic>().Single();
    page.Bind<InGameContinueUseCase>().Single();
    page.Bind<DiamondDialog>().Single();
}

void BattleResultPagesInstaller::InstallBindings() {
    BindPageFactory<InGameResultViewController, InGameResultViewInstaller>();
    BindPageFactory<InGameRaidResultViewController>([](Container& page) {
        BindResult<InGameRaidResultViewController, InGameRaidResultPresenter>(page);
        page.Bind<InGameRaidResultUseCase>().Single();
    });
    BindPageFactory<InGamePvPResultViewController>([](Container& page) {
        BindResult<InGamePvPResultViewController, InGamePvPResultPresenter>(page);
        // Both kinds of battle between players end on this one page, so it binds the remote logic
        // of duels and of friend battles.
        page.BindWithInterfaces<remote::DuelBattleRemoteLogic, remote::FriendBattleRemoteLogic>()
            .Single()
            .IfNotBound();
        page.Bind<InGamePvPResultUseCase>().Single();
    });
    // Continue and retire differ only in their controller and presenter; a change to BindOffer
    // reaches both pages.
    BindPageFactory<InGameContinueViewController>(
        &BindOffer<InGameContinueViewController, InGameContinuePresenter>);
    BindPageFactory<InGameRetireViewController>(
        &BindOffer<InGameRetireViewController, InGameRetirePresenter>);
    BindFactory<DefeatAttributeTipsViewController>();
}

void InGamePvPPausePageFactoryInstaller::InstallBindings() {
    BindPageFactory<InGamePvPPauseViewController>(
        &BindScreen<InGamePvPPauseViewController, InGamePvPPausePresenter>);
}

void InGameResultViewInstaller::InstallBindings() {
    BindResult<InGameResultViewController, InGameResultPresenter>(GetContainer());
    // Bound under its concrete type whatever BindReport() chooses, since the ordinary case there
    // points the interface at this binding.
    Bind<InGameResultMainDungeonDefeatSequence>().Single();
    BindReport();
}

bool InGameResultViewInstaller::IsTutorialQuest() const {
    const auto& dungeon = _args->Param.UserDungeon;
    // The null test must stand before the dereference. Without a dungeon the answer is false, and
    // the result is reported in the ordinary way.
    return _tutorialTrigger->IsMain01_01_01() && dungeon && data::IsTutorialQuest(*dungeon);
}

void InGameResultViewInstaller::BindReport() {
    using Sequence = IInGameResultMainDungeonDefeatSequence;
    // Use case and defeat sequence are chosen together, and the early return keeps the ordinary
    // pair from being bound on top of them.
    if (IsTutorialQuest()) {
        Bind<ITutorialQuestGetter, TutorialQuestDungeonTranslator>().Single();
        Bind<IInGameResultUseCase, InGameResultUseCase_TutorialMain01_01_01>().Single();
        Bind<Sequence, InGameResultIntroductionDefeatSequence>().Single();
        return;
    }
    Bind<IInGameResultUseCase, InGameResultUseCase>().Single();
    // The free tutorial's sequence needs both its trigger active and a story player bound. With
    // the trigger active but no player, the ordinary sequence is used.
    if (_tutorialFreeTrigger->IsActiveFreeAddLevelUpCharacter() &&
        GetContainer().IsBound<IBattleStoryPlayer>()) {
        Bind<Sequence, InGameResultMainDungeonDefeatSequence_FreeTutorial>().Single();
    } else {
        // Resolves to the concrete single from InstallBindings(), so asking by interface or by
        // class gives the same object.
        Bind<Sequence>().From<InGameResultMainDungeonDefeatSequence>();
    }
}

}  // namespace game::scenes
