#include "scenes/bindings/SurveyInstallers.h"

#include "screens/survey/ClueIcons.h"
#include "screens/survey/ClueRedraw.h"
#include "screens/survey/HarvestFestivalItemTranslator.h"
#include "screens/survey/SurveyPlanTranslator.h"
#include "screens/survey/SurveyResultViewModelCreator.h"
#include "screens/survey/WorldMapInGameResultPresenter.h"
#include "screens/survey/WorldMapSurveyPlanPresenter.h"
#include "screens/worldmap/CopyableTapArea.h"
#include "screens/worldmap/DifficultySelection.h"
#include "screens/worldmap/DungeonStaminaCost.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/map/QuestStartConstraintChecker.h"
#include "usecases/map/SurveyUseCases.h"

namespace game::scenes {

void WorldMapSurveyPlanViewInstaller::InstallBindings() {
    using namespace screens;
    BindWithInterfaces<WorldMapSurveyPlanPresenter>().Single();
    BindInterfaces<DungeonStaminaCostProvider>().Single();
    BindWithInterfaces<SurveyPlanTranslator, ClueIconViewModelCreator, usecases::FormationLocalStorage,
                       usecases::QuestStartConstraintChecker, DifficultySelectionController>()
        .Single()
        .IfNotBound();
    BindWithInterfaces<usecases::WorldMapSurveyPlanUseCase>().Cached();
    BindWithInterfaces<WorldMapSurveyPlanViewController>().Single();
    BindInterfaces<ui::UIViewControllerBlockControl<WorldMapSurveyPlanViewController>>().Single();
}

void WorldMapInGameResultViewControllerInstaller::InstallBindings() {
    using namespace screens;
    BindInterfaces<WorldMapInGameResultPresenter>().Single();
    BindInterfaces<CopyableTapArea>().Cached();
    BindWithInterfaces<usecases::WorldMapInGameResultUseCase, SurveyResultViewModelCreator>().Cached();
    BindInterfaces<ClueRedraw>().Cached().IfNotBound();
    BindWithInterfaces<LeagueRankTranslator, HarvestFestivalItemTranslator>().Single().IfNotBound();
    BindWithInterfaces<WorldMapInGameResultViewController>().Single();
    BindInterfaces<ui::UIViewControllerBlockControl<WorldMapInGameResultViewController>>().Cached();
}

}  // namespace game::scenes
