/*
 * Declares the installer that binds the scene's camera and pages, and the scene that shows them.
 * The scene adds to LogbookScene its own transition and two ways to the detail page, which screens
 * call through IExplorerTrainingWireFrame.
 */
#pragma once

#include "scenes/tabs/LogbookScene.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class ExplorerTrainingDetailViewController;
class SearchBonusViewController;
}  // namespace game::screens

namespace game::ui {
struct ITutorialFreeTrigger;
}

namespace game::scenes {

// Lies in the scene itself.
class ExplorerTrainingInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _explorerTrainingCamera{"explorerTrainingCamera"};
};

// The explorer's power and its pass.
class ExplorerTraining final : public Implements<LogbookScene, screens::IExplorerTrainingWireFrame> {
public:
    ExplorerTraining() : Implements("ExplorerTrainingCamera") {}

    // For a caller with a single level to show; the other overload also takes the level before it.
    Task<> ToExplorerTrainingDetail(Parent parent, int64_t receiveExplorerPowerFundPassLevel) override;
    Task<> ToExplorerTrainingDetail(Parent parent, int64_t prevReceiveExplorerPowerFundPassLevel,
                                    int64_t receiveExplorerPowerFundPassLevel) override;
    Task<Ptr<ISceneTransition>> CreateTransition() override;

protected:
    // The same path stands in the Template line of the source file; change both together.
    std::string LoadSceneName() const override { return "Scenes/OutGame/ExplorerTraining"; }
    Task<> PrepareStage() override;
    Ref<ui::RZUIViewController> FirstPage() override;

private:
    // Read once in PrepareStage(), so a later change of the tutorial's state does not bind the
    // back key.
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<IFactory<screens::SearchBonusViewController>> _searchBonusFactory;
    Inject<IFactory<screens::ExplorerTrainingDetailViewController>> _detailFactory;
};

}  // namespace game::scenes
