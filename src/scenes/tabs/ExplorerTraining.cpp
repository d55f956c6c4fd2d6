#include "scenes/tabs/ExplorerTraining.h"

#include "platform/camera/Camera.h"
#include "platform/template/Template.h"
#include "scenes/transitions/SceneTransitions.h"
#include "screens/routing/Windows.h"

namespace game::scenes {

static const Template<ExplorerTrainingInstaller> s_explorerTrainingScene{"Scenes/OutGame/ExplorerTraining"};

void ExplorerTrainingInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_explorerTrainingCamera)).WithId("ExplorerTrainingCamera");
}

Ref<ui::RZUIViewController> ExplorerTraining::FirstPage() { return nullptr; }

Task<> ExplorerTraining::ToExplorerTrainingDetail(Parent parent, int64_t receiveExplorerPowerFundPassLevel) {
    return screens::NotThereYet("What the explorer's power brings");
}
Task<> ExplorerTraining::ToExplorerTrainingDetail(Parent parent,
                                                  int64_t prevReceiveExplorerPowerFundPassLevel,
                                                  int64_t receiveExplorerPowerFundPassLevel) {
    return screens::NotThereYet("What the explorer's power brings");
}

Task<Ptr<ISceneTransition>> ExplorerTraining::CreateTransition() {
    const auto cover = co_await SceneBase::CreateTransition(DescribedType<MovePageMaskTransition>());
    co_await cover->OnTransition_Begin(this);
    co_return cover;
}

}  // namespace game::scenes
