#include "scenes/bindings/SurveyInstallers.h"

#include "screens/survey/ClueIcons.h"
#include "screens/survey/SurveyPlanTranslator.h"
#include "screens/survey/WorldMapSurveyPlanPresenter.h"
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

}  // namespace game::scenes
