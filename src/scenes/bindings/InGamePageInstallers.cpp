/*
 * Wires the battle page, its menu and its start page into the container. For the battle, the state
 * of the tutorials at install time decides which presenter takes the presenter's interfaces, while
 * the view controller and the use case stay the same. The menu's two objects are built by hand
 * from one shared set of arguments.
 */
#include "scenes/bindings/InGamePageInstallers.h"

#include "battle/flow/InGameManager.h"
#include "data/master/ConstAccessors.h"
#include "data/records/UserDungeon.h"
#include "data/user/UserDungeons.h"
#include "platform/container/Container.h"
#include "screens/battle/InGamePresenter.h"
#include "screens/battle/InGameStartViewController.h"
#include "screens/hud/InGameMenuViewController.h"
#include "screens/lessons/FirstQuestLessons.h"
#include "screens/lessons/SecondQuestLessons.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/battles/InGameMenuUseCase.h"

namespace game::scenes {

using namespace screens;

// ---- The battle

void InGameViewInstaller::InstallBindings() {
    BindPresenter();
    BindInterfaces<ui::ScreenInteractionControl>().Single();
    Bind<usecases::InGameUseCase>().Single();
    Bind<InGameViewController>().Single();
}

// The plain presenter is bound by its own type alone and stays available under it, while the
// lesson's presenter takes the interfaces. Binding both with interfaces would leave two candidates
// for them.
template <class Presenter>
void InGameViewInstaller::BindTutorial() {
    Bind<InGamePresenter>().Cached();
    BindWithInterfaces<Presenter>().Single();
}

// The trigger alone is not enough: the battle must also be dungeon 1 of the tutorial area. Number
// 2 there gives false, and the choice goes on to the free tutorials. The null check must stay
// ahead of the field reads.
bool InGameViewInstaller::IsSecondQuest() const {
    const auto dungeon = _args->InGameViewControllerParam.UserDungeon;
    return _tutorialTrigger->IsMain02_01() && dungeon && dungeon->MainDungeonNo == 1 &&
           dungeon->WorldMapAreaId == _mstConst->GetValueString("TUTORIAL_AREA_KEY");
}

void InGameViewInstaller::BindPresenter() {
    // The first match wins, so a main lesson takes precedence over a free one that is active too.
    if (_tutorialTrigger->IsMain01_01_01()) {
        Bind<LessonGuides>().Single();
        BindTutorial<InGamePresenter_TutorialMain01_01_01>();
    } else if (IsSecondQuest()) {
        BindTutorial<InGamePresenter_TutorialMain02_01>();
    } else if (_tutorialFreeTrigger->IsActiveFreeOpenCloud() ||
               _tutorialFreeTrigger->IsActiveFreeOpenCloudEnd()) {
        BindTutorial<InGamePresenter_TutorialFreeOpenCloudSurvey>();
    } else if (_tutorialFreeTrigger->IsActiveFreeClue1()) {
        BindTutorial<InGamePresenter_FreeClue_01>();
    } else if (_tutorialFreeTrigger->IsActiveFreeClue2()) {
        BindTutorial<InGamePresenter_FreeClue_02>();
    } else {
        BindWithInterfaces<InGamePresenter>().Single();
    }
}

void InGameMenuViewInstaller::InstallBindings() {
    // Built by a method because the constructor takes single members of InGameMenuArgs, which must
    // be resolvable when the use case is created.
    Bind<usecases::InGameMenuUseCase>()
        .FromMethod([](Container& container) {
            const auto args = container.Resolve<InGameMenuArgs>();
            return New<usecases::InGameMenuUseCase>(
                args->BattleCameraController, args->GameSettingControl,
                Ptr<ui::IAudioVolumeControl>(container.Resolve<ui::IAudioVolumeControl>()),
                args->AutoModeOptionControl,
                Ptr<data::UserDungeons>(container.Resolve<data::UserDungeons>()));
        })
        .Single();
    Bind<InGameMenuViewController>()
        .FromMethod([](Container& container) {
            return New<InGameMenuViewController>(*container.Resolve<InGameMenuArgs>());
        })
        .Single();
}

// ---- Its start

void InGameStartViewInstaller::InstallBindings() { Bind<InGameStartViewController>().Single(); }

}  // namespace game::scenes
