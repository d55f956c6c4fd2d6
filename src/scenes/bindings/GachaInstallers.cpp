#include "scenes/bindings/GachaInstallers.h"

#include "platform/container/Container.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "scenes/routing/GachaWireFrames.h"
#include "screens/formation/FormationInventory.h"
#include "screens/gacha/GachaConfirm.h"
#include "screens/gacha/GachaCutIn.h"
#include "screens/gacha/GachaDetailWeb.h"
#include "screens/gacha/GachaDioramaModule.h"
#include "screens/gacha/GachaDrawSequence.h"
#include "screens/gacha/GachaDrawWarningDialogPlayer.h"
#include "screens/gacha/GachaPlay.h"
#include "screens/gacha/GachaPlayAcquireCharacter.h"
#include "screens/gacha/GachaPlayDirectionSequencer.h"
#include "screens/gacha/GachaPlayResult.h"
#include "screens/gacha/GachaSelectPickup.h"
#include "screens/gacha/GachaSelectPickupDioramaModule.h"
#include "screens/gacha/GachaSelectPickupIcons.h"
#include "screens/gacha/GachaTopPresenter.h"
#include "screens/gacha/GachaTopViewModelTranslator.h"
#include "screens/gacha/GachaTopVignetteController.h"
#include "screens/gacha/GachaTutorials.h"
#include "screens/gacha/GachaViewModelTranslator.h"
#include "services/analyzers/PurchaseAnalyzers.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/gacha/DioramaFormationModule.h"
#include "usecases/gacha/GachaDrawChecker.h"
#include "usecases/gacha/GachaPickUpTimes.h"
#include "usecases/gacha/GachaUseCases.h"

namespace game::scenes {

using namespace screens;

static const Template<GachaTopInstaller> s_gachaTopScene{"Scenes/OutGame/GachaTop"};
static const Template<GachaPlayInstaller> s_gachaPlayScene{"Scenes/OutGame/GachaPlay"};

void GachaDetailInstaller::InstallBindings() {
    BindWithInterfaces<GachaDetailWireFrame, usecases::GachaDetailWebUseCase>().Single();
    BindFactory<GachaDetailWebViewController>();
}

// What a draw needs, wherever its button is.
class GachaDrawInstaller final : public Installer {
public:
    void InstallBindings() override {
        BindWithInterfaces<GachaWireFrame, GachaDrawSequence, GachaDrawWarningDialogPlayer,
                           GachaViewModelTranslator, usecases::GachaDrawChecker,
                           usecases::GachaPlayResultUseCase, services::GachaAnalyzer>()
            .Single();
        BindFactory<GachaConfirmViewController>();
        BindFactory<GachaCutInViewController>();
        if (!_tutorialFreeTrigger->IsActiveFreeGacha()) return;
        Bind<GachaTopPresenter_TutorialFreeGacha>().Single();
        Bind<GachaConfirmPresenter_TutorialFreeGacha>().Single();
        Bind<GachaPlayResultPresenter_TutorialFreeGacha>().Single();
    }

private:
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
};

void GachaTopInstaller::InstallBindings() {
    _backGroundRoot->SetCamera(_backCamera);
    Bind<Camera>().Instance(Ptr<Camera>(_baseCamera)).WithId("GachaTopCamera");
    Bind<Camera>().Instance(Ptr<Camera>(_frontCamera)).WithId("GachaTopFrontCamera");
    Bind<SceneObject>().Instance(Ptr<SceneObject>(_dioramaRoot)).WithId("GachaTopDiorama");
    BindWithInterfaces<GachaDioramaModule>().Single();
    Bind<GachaScenaViewBinding>().Instance(GachaScenaViewBinding{_backGroundRoot->GetSceneObject()});
    Install<GachaDrawInstaller>();
    Bind<GachaTopViewModelTranslator>().Single();
    BindPageFactory<GachaTopViewController, GachaTopPageInstaller>();
    BindPageFactory<GachaSelectPickupViewController, GachaSelectPickupPageInstaller>();
}

void GachaTopPageInstaller::InstallBindings() {
    BindWithInterfaces<GachaTopPresenter>().Single();
    Bind<usecases::GachaTopUseCase>().Cached();
    Bind<usecases::GachaTopPickUpTimeStorage>().Cached();
    BindWithInterfaces<GachaTopVignetteController, InventoryIconPreloader>().Single();
    BindWithInterfaces<GachaTopViewController>().Single();
    BindInterfaces<ui::UIViewControllerBlockControl<GachaTopViewController>>().Cached();
}

void GachaSelectPickupPageInstaller::InstallBindings() {
    std::vector<std::string> standing(static_cast<size_t>(_args->AnchorCount));
    for (const auto& hole : _args->VignetteHoles) {
        if (hole.DioramaHoleId >= 0 && hole.DioramaHoleId < _args->AnchorCount)
            standing[static_cast<size_t>(hole.DioramaHoleId)] = hole.DioramaPickupUniqueId;
    }
    Bind<usecases::DioramaFormationModule>().WithArguments(std::move(standing)).Single();
    BindWithInterfaces<GachaSelectPickupDioramaModule, GachaSelectPickupIconModelCreator, FormationSort,
                       usecases::GachaSelectPickupUseCase, GachaSelectPickupViewController>()
        .Single();
    BindInterfaces<ui::UIViewControllerBlockControl<GachaSelectPickupViewController>>().Cached();
}

void GachaPlayInstaller::InstallBindings() {
    _canvas->SetCamera(_baseCamera);
    Bind<Camera>().Instance(Ptr<Camera>(_baseCamera)).WithId("GachaPlayCamera");
    Bind<GachaPlayTimelineHolder>().Instance(Ptr<GachaPlayTimelineHolder>(_timelineHolder));
    Bind<GachaPlayDirectionProbabilityHolder>().Instance(
        Ptr<GachaPlayDirectionProbabilityHolder>(_probabilityHolder));
    Install<GachaDrawInstaller>();
    BindWithInterfaces<GachaPlayWireFrame>().Single();
    Bind<GachaPlayDirectionSequencer>().Transient();
    BindFactory<GachaPlayViewController>();
    BindFactory<GachaPlayResultViewController>();
    BindFactory<GachaPlayAcquireCharacterViewController>();
}

}  // namespace game::scenes
