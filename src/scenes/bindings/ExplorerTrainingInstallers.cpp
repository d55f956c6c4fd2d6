#include "scenes/bindings/ExplorerTrainingInstallers.h"

#include "scenes/bindings/EngagementInstallers.h"
#include "screens/power/ExplorerTrainingDetail.h"
#include "screens/power/ExplorerTutorialPlayer.h"
#include "screens/power/SearchBonusPresenter.h"
#include "screens/power/SearchBonusTutorial.h"
#include "screens/training/TrainingLessons.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/engagement/SearchBonusUseCase.h"

namespace game::scenes {

using namespace screens;

class SearchBonusPageInstaller final : public Installer {
public:
    void InstallBindings() override {
        BindWithInterfaces<SearchBonusViewController, SearchBonusPresenter, ExplorerTutorialPlayer,
                           net::LocalDataSaveAndLoader<ExplorerTrainingTutorialData>,
                           usecases::SearchBonusUseCase>()
            .Cached();
        Install<FundPassInstaller>();
        BindInterfaces<ui::UIViewControllerBlockControl<SearchBonusViewController>>().Cached();
        if (_tutorialFreeTrigger->IsActiveExplorerPowerEnd())
            BindWithInterfaces<SearchBonusPresenter_TutorialFree, TrainingLessonGuide>().Cached();
    }

private:
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

void ExplorerTrainingPagesInstaller::InstallBindings() {
    BindPageFactory<SearchBonusViewController, SearchBonusPageInstaller>();
    BindFactory<ExplorerTrainingDetailViewController>();
}

}  // namespace game::scenes
