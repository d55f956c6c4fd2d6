/*
 * Starts the bottom scene, ends it and leads from one scene below it to the next. A scene that
 * ends hands over an EntrySceneController as its result, and EndSubSceneNotify enters what it
 * names, carrying the transition along if asked.
 */
#include "app/scenes/Root.h"

#include "app/bindings/ApplicationInstaller.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/scenes/GameSceneManager.h"
#include "scenes/transitions/FadeImage.h"
#include "scenes/transitions/SceneTransitions.h"
#include "world/common/EntrySceneController.h"

namespace game::app {

static const SceneType<Root> s_root;

std::vector<Ref<IInstaller>> Root::Installers() {
    return {New<ApplicationInstaller>(), AssetInstaller::Load("Installers/TopBGInstaller"),
            AssetInstaller::Load("Installers/AudioInstaller")};
}

Task<> Root::StartRootScene(std::optional<EntrySceneParam> param) {
    // The pointer form of any_cast gives null for a wrong type instead of throwing. No parameter,
    // no arguments and a foreign first argument all mean no factory.
    const auto* argument = param && !param->Arguments.empty()
                               ? std::any_cast<RootSceneArgument>(&param->Arguments.front())
                               : nullptr;
    // Set before the scene starts, so that QuerySceneTransitionFactory can already serve it.
    _sceneTransitionFactory = argument ? argument->SceneTransitionFactory : nullptr;
    return ExecuteStartScene(param ? param->Flags : EntrySceneFlag::_Default, nullptr);
}

void Root::StopAll() {
    // Other states are left alone, so a scene that has ended isn't put back to paused.
    if (Status() == SceneStatus::Run || Status() == SceneStatus::Pause) SetStatus(SceneStatus::PauseAll);
}

Task<> Root::ExitRootScene(Ptr<ISceneTransition> transition) {
    StopAll();
    return Exit({}, std::move(transition));
}
Task<> Root::ExitRootScene(const Type& transitionType, std::string transitionName) {
    StopAll();
    return Exit(transitionType, std::move(transitionName));
}
Task<> Root::DestroyRootScene() {
    DestroyCurrentTransitionSceneAll();
    StopAll();
    return Exit();
}

Task<> Root::OnCreateTransition(Ptr<ISceneTransition> transition) {
    if (const auto mask = Cast<scenes::MaskTransition>(transition)) {
        if (const auto image = mask->GetSceneObject()->GetComponentInChildren<scenes::FadeImage>(true))
            image->SetColor(Color::Black);
    }
    return {};
}

Task<> Root::EndSubSceneNotify(Ptr<SceneBase> endScene, EndStatus, SceneArgument resultParam) {
    const auto* next = std::any_cast<Ref<world::EntrySceneController>>(&resultParam);
    // Any other kind of result, or a root that has ended, leads nowhere.
    if (Status() == SceneStatus::End || !next) co_return;
    const auto param = (*next)->Param();
    const auto transition = HasFlag(param.Flags, EntrySceneFlag::TakeOverTransition)
                                ? endScene->AbandonCurrentTransition()
                                : nullptr;
    const auto entered = co_await EntrySubScene((*next)->ObjectType(), param, transition);
    // The old scene has given its transition up and no new one took it, so it has to be destroyed
    // here or it would stay.
    if (!entered && transition) transition->OnTransition_Destroy(*endScene);
}

// No crew fights unseen in a minimised window. What is being loaded goes on.
void Root::OnApplicationPaused(bool isPaused) {
    // The pause lasts as long as the handle is kept; replacing it with null lets the game go on.
    _pauseWhileHidden = isPaused ? GameSceneManager::GetInstance()->AutoReleasePauseScene() : nullptr;
}

void Root::OnApplicationQuit() {
    SceneBase::OnApplicationQuit();
    SetApplicationQuit();
}

}  // namespace game::app
