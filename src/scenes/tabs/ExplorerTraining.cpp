/*
 * Runs the scene for the explorer's power: binds its camera and pages, opens on the search bonus
 * page and shows the detail page on request. TabScene::StartScene() calls PrepareStage() first and
 * FirstPage() after it. The back key is bound here only while the tutorial trigger does not claim
 * it.
 */
#include "scenes/tabs/ExplorerTraining.h"

#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "scenes/bindings/ExplorerTrainingInstallers.h"
#include "scenes/transitions/SceneTransitions.h"
#include "screens/power/ExplorerTrainingDetail.h"
#include "screens/power/SearchBonusViewController.h"
#include "screens/routing/Windows.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"

namespace game::scenes {

static const SceneType<ExplorerTraining> s_explorerTraining;
static const Template<ExplorerTrainingInstaller> s_explorerTrainingScene{"Scenes/OutGame/ExplorerTraining"};

void ExplorerTrainingInstaller::InstallBindings() {
    // The id has to equal the one given to the base in the constructor, through which TabScene
    // finds its camera.
    Bind<Camera>().Instance(Ptr<Camera>(_explorerTrainingCamera)).WithId("ExplorerTrainingCamera");
    Install<ExplorerTrainingPagesInstaller>();
}

Task<> ExplorerTraining::PrepareStage() {
    // Must come first: LetBackKeyLeadHome() hangs its key on the background loaded here and does
    // nothing without one.
    co_await LogbookScene::PrepareStage();
    // Its lesson does, at its end.
    if (!_tutorialFreeTrigger->IsActiveExplorerPowerEnd()) LetBackKeyLeadHome();
}
Ref<ui::RZUIViewController> ExplorerTraining::FirstPage() { return _searchBonusFactory->Create(); }

Task<> ExplorerTraining::ToExplorerTrainingDetail(Parent parent, int64_t receiveExplorerPowerFundPassLevel) {
    return screens::PresentAndWait(
        std::move(parent),
        _detailFactory->Create({.ReceiveExplorerPowerFundPassLevel = receiveExplorerPowerFundPassLevel}));
}
Task<> ExplorerTraining::ToExplorerTrainingDetail(Parent parent,
                                                  int64_t prevReceiveExplorerPowerFundPassLevel,
                                                  int64_t receiveExplorerPowerFundPassLevel) {
    // Filled by position, earlier level first. Both are int64_t, so swapped arguments would still
    // compile.
    return screens::PresentAndWait(
        std::move(parent),
        _detailFactory->Create({prevReceiveExplorerPowerFundPassLevel, receiveExplorerPowerFundPassLevel}));
}

Task<Ptr<ISceneTransition>> ExplorerTraining::CreateTransition() {
    const auto cover = co_await SceneBase::CreateTransition(DescribedType<MovePageMaskTransition>());
    // Awaited before the cover is handed out, so whoever receives the transition gets one that has
    // already begun.
    co_await cover->OnTransition_Begin(this);
    co_return cover;
}

}  // namespace game::scenes
