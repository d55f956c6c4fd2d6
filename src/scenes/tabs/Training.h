#pragma once

#include "remote/home/TutorialRemoteLogic.h"
#include "scenes/tabs/TabScene.h"

namespace game::scenes {

// Lies in the scene itself.
class TrainingInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _trainingCamera{"trainingCamera"};
};

// The training ground.
class Training final : public Implements<TabScene, screens::ITrainingWireFrame> {
public:
    Training() : Implements("TrainingCamera") {}
    bool IsEndTransition() const override { return IsTransitionEnded(); }

protected:
    std::string LoadSceneName() const override { return "Scenes/OutGame/Training"; }
    Ref<ui::RZUIViewController> FirstPage() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    // Of the lesson about levels: the characters that it brings; none without it.
    Ptr<remote::ITutorialAddLevelUpCharacterHandler> AddedCharacters() const;
};

}  // namespace game::scenes
