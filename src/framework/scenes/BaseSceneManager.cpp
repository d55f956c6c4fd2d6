/*
 * Builds, drives and ends one tree of scenes at a time. CreateRootScene ends the previous root,
 * puts the new one together below a holder that outlasts scene loads, and starts it. Sub scenes,
 * updates and pauses are then handed to that root through RootInterface, and do nothing when there
 * is no valid one. The root can change during any co_await, so EntryBootScene fetches it again
 * after waiting.
 */
#include "framework/scenes/BaseSceneManager.h"

#include "platform/container/Container.h"
#include "platform/scene/EngineScene.h"

namespace game {

namespace {

Ptr<Container> s_applicationContainer;

}  // namespace

Ptr<Container> ApplicationContainer::Get() { return s_applicationContainer; }
void ApplicationContainer::Set(Ptr<Container> container) { s_applicationContainer = std::move(container); }

SceneObject& SceneTree::Holder() {
    if (!_scenes) {
        _scenes = SceneObject::Create(RootSceneName());
        EngineScene::KeepAcrossLoads(*_scenes);
    }
    return *_scenes;
}

// A root that is set but no longer reports itself valid counts as none.
Ptr<IRootScene> SceneTree::RootInterface() const {
    return _rootInterface && _rootInterface->IsValidScene() ? _rootInterface : nullptr;
}

// The callbacks look the root up when they run, so a pause held across a change of roots resumes
// whichever root is there then. Neither waits for the task it starts.
AutoReleaseHandle SceneTree::AutoReleasePauseScene() {
    return TakeHandle(
        _pauseProvider, this,
        [this] {
            if (const auto root = RootInterface()) root->PauseRootScene().Forget();
        },
        [this] {
            if (const auto root = RootInterface()) root->ResumeRootScene().Forget();
        });
}

Task<Ptr<SceneBase>> SceneTree::CreateRootScene(const Type& rootType, std::optional<EntrySceneParam> param) {
    co_await DestroyRootScene();
    const auto object = SceneObject::CreateInactive(std::string(rootType.Name()), &Holder());
    const auto context = object->AddComponent<SceneContext>();
    const auto root = object->AddComponent(rootType);
    _rootInterface = Cast<IRootScene>(root);
    _rootScene = Cast<SceneBase>(root);
    if (!_rootInterface || !_rootScene) {
        DestroyNow(object);
        throw ArgumentException(std::string(rootType.FullName()) + " is no root scene");
    }
    // Installers go in before Build, and Build comes before StartRootScene, so the root starts
    // with its container in place.
    for (const auto& installer : _rootScene->Installers()) context->Add(installer);
    object->SetActive(true);
    context->Build(ApplicationContainer::Get());
    if (const auto started = RootInterface()) co_await started->StartRootScene(std::move(param));
    // Read after the wait: if another call replaced the root meanwhile, the caller gets the newer
    // one, or null.
    co_return _rootScene;
}

// A tree that fails to end is destroyed as it is, so that nothing of it stays beside the next one.
Task<> SceneTree::DestroyRootScene() {
    const auto root = RootInterface();
    // The exception is held back until both pointers are cleared. Rethrown, it ends a waiting
    // CreateRootScene before that makes anything, and the next attempt finds no old root in its
    // way.
    const auto failure = root ? co_await wait::Outcome(root->DestroyRootScene()) : nullptr;
    if (failure && _rootScene) Destroy(_rootScene->GetSceneObject());
    _rootInterface = nullptr;
    _rootScene = nullptr;
    if (failure) std::rethrow_exception(failure);
}

Task<Ptr<SceneBase>> SceneTree::EntrySubScene(const Type& type, std::optional<EntrySubSceneParam> param,
                                              Ptr<ISceneTransition> transition) {
    const auto root = RootInterface();
    if (!root) co_return nullptr;
    co_return co_await root->EntryRootSubScene(type, std::move(param), std::move(transition));
}

Task<Ptr<SceneBase>> SceneTree::EntryBootScene(const Type& rootType, const Type& bootType,
                                               const Type& transitionType,
                                               std::optional<EntrySceneParam> rootParam,
                                               std::optional<EntrySubSceneParam> bootParam) {
    // The order matters: the root makes the transition, and the boot scene enters under it.
    co_await CreateRootScene(rootType, std::move(rootParam));
    const auto root = RootInterface();
    if (!root) co_return nullptr;  // another start has ended it meanwhile
    const auto transition = co_await root->CreateAndStartRootTransition(transitionType, "MaskTransitionFI");
    co_return co_await EntrySubScene(bootType, std::move(bootParam), transition);
}

void SceneTree::UpdateRootScene() {
    if (const auto root = RootInterface()) root->UpdateRootScene();
}
void SceneTree::LateUpdateRootScene() {
    if (const auto root = RootInterface()) root->LateUpdateRootScene();
}

void SceneTree::OnDestroyed() {
    CancellationObject::OnDestroyed();
    // The roots are children of the holder and go with it; with the pointer cleared as well, later
    // updates find no root.
    if (_scenes) Destroy(_scenes);
    _scenes = nullptr;
    _rootInterface = nullptr;
    if (_pauseProvider) _pauseProvider->Invalidate();
}

}  // namespace game
