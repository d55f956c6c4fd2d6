/*
 * Declares the training scene and the installer that hands it the objects lying in the scene. The
 * ground passes from the installer's field through the container to the scene, which initializes
 * it before the first page is made.
 */
#pragma once

#include "remote/home/TutorialRemoteLogic.h"
#include "scenes/tabs/TabScene.h"

namespace game::screens {
class DioramaMarkerController;
class TrainingGroundParent;
class TrainingPortalViewController;
}  // namespace game::screens

namespace game::scenes {

// Lies in the scene itself.
class TrainingInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _trainingCamera{"trainingCamera"};
    Serialized<screens::TrainingGroundParent> _trainingGroundParent{"trainingGroundParent"};
    Serialized<screens::DioramaMarkerController> _dioramaMarkerController{"dioramaMarkerController"};
    // Shares its type with other scene objects, so it is bound with an id.
    Serialized<SceneObject> _directionStageParent{"directionStageParent"};
};

// The training ground.
class Training final : public Implements<TabScene, screens::ITrainingWireFrame> {
public:
    Training() : Implements("TrainingCamera") {}
    // Opens the base's own state to screens, which know the scene only as ITrainingWireFrame.
    bool IsEndTransition() const override { return IsTransitionEnded(); }

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/Training"; }
    Task<> PrepareStage() override;
    Ref<ui::RZUIViewController> FirstPage() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    // Of the lesson about levels: the characters that it brings; none without it.
    Ptr<remote::ITutorialAddLevelUpCharacterHandler> AddedCharacters() const;

    // The very object that the installer bound, not a new one; PrepareStage() initializes it and
    // makes it the camera's target.
    Inject<screens::TrainingGroundParent> _trainingGroundParent;
    Inject<IFactory<screens::TrainingPortalViewController>> _trainingPortalFactory;
};

}  // namespace game::scenes
