/*
 * Declares the scene that serves IRootScene by passing its calls to SceneBase. Updates, pausing,
 * notifications and entering are forwarded as they are, while starting and exiting do some work of
 * their own. StartRootScene stores the transition factory, which QuerySceneTransitionFactory then
 * gives to any scene that asks.
 */
#pragma once

#include "framework/scenes/BaseSceneManager.h"

namespace game::app {

// Travels as the first of the start parameter's arguments. It has to be stored there as exactly
// this type, or StartRootScene doesn't find it.
struct RootSceneArgument {
    Ptr<ISceneTransitionFactory> SceneTransitionFactory;
};

// Lives for a whole boot; every other scene is entered below it.
class Root final : public Implements<SceneBase, IRootScene> {
public:
    bool IsValidScene() const override { return IsAlive(); }
    Task<> StartRootScene(std::optional<EntrySceneParam> param) override;
    void UpdateRootScene() override { ExecuteUpdateScene(); }
    void LateUpdateRootScene() override { ExecuteLateUpdateScene(); }
    // An empty result means that the scene was not entered.
    Task<Ptr<SceneBase>> EntryRootSubScene(const Type& type, std::optional<EntrySubSceneParam> param,
                                           Ptr<ISceneTransition> takeOverTransition) override {
        return EntrySubScene(type, std::move(param), std::move(takeOverTransition));
    }
    Task<bool> PauseRootScene() override { return PauseAll(); }
    Task<bool> ResumeRootScene() override { return ResumeAll(); }
    void NotificationScene(SceneNotificationType notificationType, const SceneArguments& params) override {
        ExecuteNotification(notificationType, params);
    }
    // Both exits and DestroyRootScene call StopAll before Exit.
    Task<> ExitRootScene(Ptr<ISceneTransition> transition) override;
    Task<> ExitRootScene(const Type& transitionType, std::string transitionName) override;
    Task<> DestroyRootScene() override;
    Task<Ptr<ISceneTransition>> CreateAndStartRootTransition(const Type& transitionType,
                                                             std::string transitionName) override {
        return CreateAndStartTransition(transitionType, std::move(transitionName));
    }

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    std::string LoadSceneName() const override { return "Scenes/Root/Root"; }
    bool IsMeasureFpsInThisScene() const override { return false; }
    bool DoNotUnloadScene() const override { return true; }
    // The same factory whichever scene asks; null if the start brought none.
    Ptr<ISceneTransitionFactory> QuerySceneTransitionFactory(SceneBase&) override {
        return _sceneTransitionFactory;
    }
    Task<> OnCreateTransition(Ptr<ISceneTransition> transition) override;
    // Enters the scene that the one before it asks for.
    Task<> EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus endStatus,
                             SceneArgument resultParam) override;
    void OnApplicationPaused(bool isPaused) override;
    void OnApplicationQuit() override;

private:
    // Changes the status only from Run or Pause.
    void StopAll();

    // Held while the application is hidden; emptying it ends that pause.
    AutoReleaseHandle _pauseWhileHidden;
    // Replaced at each StartRootScene, also by null.
    Ptr<ISceneTransitionFactory> _sceneTransitionFactory;
};

}  // namespace game::app
