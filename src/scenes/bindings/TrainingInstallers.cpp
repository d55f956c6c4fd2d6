/*
 * Binds the classes of the training in two layers. TrainingServicesInstaller binds what the pages
 * share, along with the factories that open them. TrainingSelectMaterialViewInstaller then serves
 * the page for choosing materials: it first settles the presenter, the sort and the icons, which
 * depend on the free tutorial that is active, and then binds the page's helpers, checks, windows
 * and controller.
 */
#include "scenes/bindings/TrainingInstallers.h"

#include "remote/economy/TrainingRemoteLogic.h"
#include "scenes/routing/TrainingSceneWireFrame.h"
#include "screens/training/AllRankUp.h"
#include "screens/training/AllRankUpConfirm.h"
#include "screens/training/AllRankUpProgress.h"
#include "screens/training/BatchSelection.h"
#include "screens/training/TrainingDialogs.h"
#include "screens/training/TrainingDirectionViewController.h"
#include "screens/training/TrainingLessons.h"
#include "screens/training/TrainingMaterialList.h"
#include "screens/training/TrainingPickup.h"
#include "screens/training/TrainingPortal.h"
#include "screens/training/TrainingPreview.h"
#include "screens/training/TrainingRankUpConfirm.h"
#include "screens/training/TrainingSelectMaterialPresenter.h"
#include "screens/training/TrainingSelection.h"
#include "services/analyzers/TrainingAnalyzer.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/training/AllRankUpConfirmUseCase.h"
#include "usecases/training/BatchMaterialSelection.h"
#include "usecases/training/BulkRankUpPlanner.h"
#include "usecases/training/MaterialWarnings.h"
#include "usecases/training/TrainingBulkRankUpRequester.h"
#include "usecases/training/TrainingIconsEntity.h"
#include "usecases/training/TrainingResults.h"
#include "usecases/training/TrainingSelectMaterialSort.h"

namespace game::scenes {

using namespace screens;
using namespace usecases;

void TrainingServicesInstaller::InstallBindings() {
    // IfNotBound covers the whole list, so installing this where a class is already bound keeps
    // the present binding.
    BindWithInterfaces<TrainingSceneWireFrame, TrainingPickupInfoGetter, UIStatusLevelModelCalculator,
                       UIStatusLevelUpNeedCoinCalculator, TrainingPlacementInfoGetter,
                       UIPlacementIconModelGetter, remote::TrainingRemoteLogic, services::TrainingAnalyzer,
                       TrainingResults, TrainingDirectionUseCase, TrainingExecutor,
                       LeaderSkillRankUpTextGetter, TrainingBulkRankUpRequester,
                       TrainingDirectionDialogPlayer, AllRankUpConfirmUseCase, TrainingLessonGuide,
                       net::LocalDataSaveAndLoader<RankUpOverLimitData>, TrainingPortalLessons>()
        .Single()
        .IfNotBound();
    // This page brings its own installer; the three below have plain factories, so their classes
    // must be bound elsewhere, as in the list above.
    BindPageFactory<TrainingSelectMaterialViewController, TrainingSelectMaterialViewInstaller>();
    BindFactory<TrainingPortalViewController>();
    BindFactory<TrainingDirectionViewController>();
    BindFactory<TrainingRankUpConfirmViewController>();
}

// Presenter, sort and icons change together, so a further lesson has to settle all three. Rank up
// is asked first and wins if both lessons are active.
void TrainingSelectMaterialViewInstaller::BindPresenter() {
    if (_tutorialFreeTrigger->IsActiveRankUp()) {
        // BindBefore binds the usual class under its own type and the lesson with its interfaces
        // as well. Whoever asks for an interface thus meets the lesson, while the usual class can
        // still be had by its type.
        BindBefore<TrainingSelectMaterialPresenter_FreeRankUp_01, TrainingSelectMaterialPresenter>();
        BindBefore<TrainingSelectMaterialSort_Tutorial, TrainingSelectMaterialSort>();
        BindBefore<TrainingIconsEntity_Tutorial, TrainingIconsEntity>();
    } else if (_tutorialFreeTrigger->IsActiveLevelUp()) {
        BindBefore<TrainingSelectMaterialPresenter_FreeLevelUp_01, TrainingSelectMaterialPresenter>();
        BindBefore<TrainingSelectMaterialSort_FreeTutorialLevelUp, TrainingSelectMaterialSort>();
        BindBefore<TrainingIconsEntity_TutorialFreeLevelUp, TrainingIconsEntity>();
    } else {
        // With no lesson in front, the usual classes are bound with their interfaces themselves.
        BindWithInterfaces<TrainingSelectMaterialPresenter, TrainingSelectMaterialSort, TrainingIconsEntity>()
            .Single();
    }
}

void TrainingSelectMaterialViewInstaller::InstallBindings() {
    BindPresenter();
    // The type of training comes from the page's Args and is fixed at install. The holder lets
    // other classes have it injected without knowing the Args.
    Bind<TrainingSelectMaterialCurrentTrainingType>().Instance(
        New<TrainingSelectMaterialCurrentTrainingType>(_args->TrainingType));
    BindWithInterfaces<TrainingSelection, TrainingPickup, TrainingDioramaCreator, RankUpPlaceholder,
                       TrainingMaterialList, TrainingPlacementTypes, TrainingPreview, TrainingMaterialExp,
                       BulkRankUpCandidateCollection, OutGameDragProcessor>()
        .Cached();
    // This list stands apart because of IfNotBound: a batch selection or bulk rank up already
    // bound is kept, while the lists around it are bound regardless.
    BindWithInterfaces<BatchSelectionPlayer, BatchSelectionLocal, BatchSelectionExecutor,
                       BatchSelectionFilter, BatchSelectionPrioritySort, AllRankUp, AllRankUpConfirmOpener,
                       AllRankUpProgressViewOpener>()
        .Cached()
        .IfNotBound();
    BindWithInterfaces<TrainingSelectMaterialDialogPlayer, TrainingSetMaterialValidator,
                       PlacementStatusMaxChecker, PlacementNameGetter,
                       TrainingSelectMaterialReinforceValidator, TrainingMaterialWarnMessageCreator,
                       FormationContainTeamListGetter, ContainUnnecessaryExpMaterialChecker,
                       TrainingRankUpMaterialChecker, TrainingRankUpUsableChecker>()
        .Cached();
    // These three windows open through factories bound in the page's container, not among the
    // shared services, so they belong to this page.
    BindFactory<TrainingBatchSelectionViewController>();
    BindFactory<AllRankUpConfirmViewController>();
    BindFactory<AllRankUpProgressViewController>();
    BindInterfaces<ui::UIViewControllerBlockControl<TrainingSelectMaterialViewController>>().Cached();
    BindWithInterfaces<TrainingSelectMaterialViewController>().Single();
}

}  // namespace game::scenes
