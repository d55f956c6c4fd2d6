/*
 * Wires the page for planning a survey and the page for its result. Each installer first picks a
 * presenter from the tutorial state and the dungeon at hand, then binds the use cases, translators
 * and view controller that do not depend on that choice. The planning page also picks who tells
 * the stamina cost, which differs only for the cloud lesson. The choices are made once, during
 * installation, so the page arguments and the user's dungeons must be ready by then.
 */
#include "scenes/bindings/SurveyInstallers.h"

#include "data/master/ConstAccessors.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "screens/survey/ClueIcons.h"
#include "screens/survey/ClueRedraw.h"
#include "screens/survey/HarvestFestivalItemTranslator.h"
#include "screens/survey/SurveyPlanTranslator.h"
#include "screens/survey/SurveyPlanTutorials.h"
#include "screens/survey/SurveyResultTutorials.h"
#include "screens/survey/SurveyResultViewModelCreator.h"
#include "screens/tutorial/TutorialStoryPlayer.h"
#include "screens/worldmap/CopyableTapArea.h"
#include "screens/worldmap/DifficultySelection.h"
#include "screens/worldmap/DungeonStaminaCost.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/ITutorialTrigger.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/map/QuestStartConstraintChecker.h"
#include "usecases/map/SurveyUseCases.h"
#include "world/map/CloudCalculator.h"
#include "world/map/CloudChecker.h"
#include "world/map/IWorldMapDungeonPresenter.h"

namespace game::scenes {

void WorldMapSurveyPlanViewInstaller::InstallBindings() {
    using namespace screens;
    BindPresenter();
    // These helpers can be shared with other installers and are kept if bound, unlike the use case
    // and view controller below, which are this page's own.
    BindWithInterfaces<SurveyPlanTranslator, ClueIconViewModelCreator, usecases::FormationLocalStorage,
                       usecases::QuestStartConstraintChecker, DifficultySelectionController>()
        .Single()
        .IfNotBound();
    Bind<ITutorialStoryPlayer, TutorialStoryPlayer>().Single().IfNotBound();
    BindWithInterfaces<usecases::WorldMapSurveyPlanUseCase>().Cached();
    BindWithInterfaces<WorldMapSurveyPlanViewController>().Single();
    BindInterfaces<ui::UIViewControllerBlockControl<WorldMapSurveyPlanViewController>>().Single();
}

// Binds one presenter and one provider of stamina costs. The order of the tests is the order of
// precedence: main lessons, then the two clue lessons, then the cloud lesson, then the plain
// presenter.
void WorldMapSurveyPlanViewInstaller::BindPresenter() {
    using namespace screens;
    using Presenter = WorldMapSurveyPlanPresenter;
    bool isFree = false;
    if (_tutorialTrigger->IsMain01_01_01()) {
        BindBefore<WorldMapSurveyPlanPresenter_TutorialMain01_01, Presenter>();
    } else if (_tutorialTrigger->IsMain02_01() && !IsClearFirstDungeon()) {
        // Once the first dungeon is cleared, this lesson no longer claims the page even while its
        // trigger holds, and the free tutorials get their turn.
        BindBefore<WorldMapSurveyPlanPresenter_TutorialMain02_01, Presenter>();
    } else if (_tutorialFreeTrigger->IsActiveFreeClue1()) {
        BindBefore<WorldMapSurveyPlanPresenter_FreeClue_01, Presenter>();
    } else if (_tutorialFreeTrigger->IsActiveFreeClue2()) {
        BindBefore<WorldMapSurveyPlanPresenter_FreeClue_02, Presenter>();
    } else if (IsTutorialOpenCloud()) {
        BindBefore<WorldMapSurveyPlanPresenter_TutorialFreeOpenCloud, Presenter>();
        isFree = true;
    } else {
        BindWithInterfaces<Presenter>().Single();
    }
    // Just one provider is bound, so the cost has a single source. The flag is set in the cloud
    // lesson's branch alone; a clue lesson, for example, leaves it false and gets the ordinary
    // provider.
    if (isFree) {
        BindInterfaces<TutorialDungeonStaminaCostProvider>().Single();
    } else {
        BindInterfaces<DungeonStaminaCostProvider>().Single();
    }
}

// Asks about the difficulty the user is on now, so a clear on another level need not count. The
// user manager and its parameter must be loaded before this installer runs.
bool WorldMapSurveyPlanViewInstaller::IsClearFirstDungeon() const {
    return _userDungeons->IsClearMainDungeon(_mstConst->GetValueString("MAIN_DUNGEON_ID_1_1", "MD_001_001"),
                                             data::UserManager::GetInstance()->Parameter->DifficultyLevel);
}

// True when the chosen dungeon lies in a cloud, shares a map cell with the configured tutorial
// position, and the checker accepts that cell as a normal cloud.
bool WorldMapSurveyPlanViewInstaller::IsTutorialOpenCloud() const {
    const auto& marker = _args->WorldMapSurveyPlanParam.WorldMapDungeonPresenter;
    const auto dungeon = marker ? marker->UserDungeon() : nullptr;
    const auto* place = data::MstConstKeyDef::TUTORIAL_CLOUD_POSITION;
    // Leaves early without a marker, a dungeon or a configured position, so that neither the
    // dungeon nor the position is used below when it is missing.
    if (!dungeon || !dungeon->InCloud || _mstConst->GetValueString(place).empty()) return false;
    // Height is left out: only x and z are turned into cell numbers. If two positions both give 4
    // for x and 7 for z, they share the cell (4, 7) however far apart their y values are.
    const auto cellOf = [this](const Vector3& position) {
        return std::pair(_cloudCalculator->ToWideHeightValue(position.x),
                         _cloudCalculator->ToWideHeightValue(position.z));
    };
    const auto cell = cellOf(dungeon->VPosition());
    return cell == cellOf(_mstConst->GetLtoV3(place)) &&
           _cloudChecker->IsValidNormalCloud(cell.first, cell.second);
}

void WorldMapInGameResultViewControllerInstaller::InstallBindings() {
    using namespace screens;
    BindPresenter();
    BindInterfaces<CopyableTapArea>().Cached();
    BindWithInterfaces<usecases::WorldMapInGameResultUseCase, SurveyResultViewModelCreator>().Cached();
    BindInterfaces<ClueRedraw>().Cached().IfNotBound();
    BindWithInterfaces<LeagueRankTranslator, HarvestFestivalItemTranslator>().Single().IfNotBound();
    BindWithInterfaces<WorldMapInGameResultViewController>().Single();
    BindInterfaces<ui::UIViewControllerBlockControl<WorldMapInGameResultViewController>>().Cached();
}

// Follows the same precedence as the planning page, but without a first lesson or a cloud lesson,
// so their results go on to the later tests.
void WorldMapInGameResultViewControllerInstaller::BindPresenter() {
    using namespace screens;
    using Presenter = WorldMapInGameResultPresenter;
    if (_tutorialTrigger->IsMain02_01()) {
        BindBefore<WorldMapInGameResultPresenter_Main_02_01, Presenter>();
    } else if (_tutorialFreeTrigger->IsActiveFreeClue1() && !IsTutorialDungeon()) {
        // The result of the tutorial dungeon is kept out of the first clue lesson, even while that
        // is active. It then goes on to the second clue test and, if that fails, to the plain
        // presenter.
        BindBefore<WorldMapInGameResultPresenter_FreeClue_01, Presenter>();
    } else if (_tutorialFreeTrigger->IsActiveFreeClue2()) {
        BindBefore<WorldMapInGameResultPresenter_FreeClue_02, Presenter>();
    } else {
        BindInterfaces<Presenter>().Single();
    }
}

// Compares ids, not objects: the result's dungeon must be number 3 of the tutorial area. The
// lookup may find nothing, so the pointer is tested before its id is read.
bool WorldMapInGameResultViewControllerInstaller::IsTutorialDungeon() const {
    const auto dungeon = _userDungeons->GetMainDungeon(_mstConst->GetValueString("TUTORIAL_AREA_KEY"), 3);
    return _args->Param->UserDungeonId == (dungeon ? dungeon->UserDungeonId : "");
}

}  // namespace game::scenes
