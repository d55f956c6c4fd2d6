#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/scenes/BackButton.h"
#include "framework/scenes/SceneBase.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneLoop.h"

namespace game {

namespace {

std::string TextOf(const SceneArgument& argument) {
    if (const auto* text = std::any_cast<std::string>(&argument)) return *text;
    return argument.has_value() ? Demangle(argument.type().name()) : std::string();
}

}  // namespace

Task<> SceneBase::Exit(SceneArgument resultParam, Ptr<ISceneTransition> transition) {
    CodeBlockObserver observer("SceneBase.Exit");
    observer.AddData("ResultParam", TextOf(resultParam));
    const BackButtonHold backButton;
    if (transition) CoverWith(transition);
    co_await DestroyTransitionAfter(ExitWithEndStatus(EndStatus::Exit, std::move(resultParam), true));
}

Task<> SceneBase::Exit(const Type& transitionType, std::string transitionName, SceneArgument resultParam) {
    if (!IsActive()) co_return;
    CodeBlockObserver observer("SceneBase.Exit " + TextOf(resultParam));
    observer.AddData("ResultParam", TextOf(resultParam));
    const BackButtonHold backButton;
    if (!_currentTransition) CoverWith(co_await CreateTransition(transitionType, std::move(transitionName)));
    co_await DestroyTransitionAfter(ExitWithEndStatus(EndStatus::Exit, std::move(resultParam), true));
}

// However the exit ends, the transition goes with it. Until then it is the exit's, also after the scene's
// object was destroyed.
Task<> SceneBase::DestroyTransitionAfter(Task<> exit) {
    ++_runningExitCount;
    const auto failure = co_await wait::Outcome(std::move(exit));
    --_runningExitCount;
    DestroyCurrentTransition();
    if (failure) std::rethrow_exception(failure);
}

Task<> SceneBase::ExitWithEndStatus(EndStatus endStatus, SceneArgument resultParam, bool withTransition) {
    _isTransitionEnded = false;
    if (_status == SceneStatus::End) co_return;
    RecordFrameRate();
    _resultParam = std::move(resultParam);
    _resultEndStatus = endStatus;
    _status = SceneStatus::End;

    const Ptr<SceneBase> self = this;
    const auto transition = withTransition ? _currentTransition : nullptr;
    if (transition) {
        co_await transition->OnTransition_Begin(self);
        const auto failure =
            co_await wait::Outcome([](Ptr<SceneBase> scene, Ptr<ISceneTransition> transition) -> Task<> {
                if (transition) co_await transition->OnTransition_PreRemoveSubScene(scene);
                co_await scene->RemoveSubScenes();
            }(self, transition));
        if (transition) co_await transition->OnTransition_PostRemoveSubScene(self);
        if (failure) std::rethrow_exception(failure);
    } else {
        co_await RemoveSubScenes();
    }
    co_await AsyncCallSceneWithTrapException([this, transition] { return DestroyRemove(transition); });
    if (const auto last = withTransition ? _currentTransition : nullptr)
        co_await last->OnTransition_End(self);
    _isTransitionEnded = true;
}

Task<> SceneBase::RemoveSubScenes() {
    std::vector<Task<>> exits;
    for (const auto& subScene : GetSubScenes()) {
        if (subScene) exits.push_back(subScene->ExitWithEndStatus(EndStatus::RemoveParent, {}, false));
    }
    co_await GetAppTask().WhenAll(std::move(exits));
    _subScenes.clear();
    _subSceneArray.reset();
}

Task<> SceneBase::DestroyRemove(Ptr<ISceneTransition> transition) {
    const Ptr<SceneBase> self = this;
    co_await GetAppTask().Yield(LoopTiming::PostLateUpdateEnd);
    if (transition) co_await transition->OnTransition_PreDestoryScene(self);
    co_await DestroyScene(DestroySceneType::Normal);
    if (transition) {
        co_await transition->OnTransition_PostDestoryScene(self);
        co_await transition->OnTransition_PreUnloadScene(self);
    }
    co_await UnloadScene();
    if (transition) {
        co_await transition->OnTransition_PostUnloadScene(self);
        co_await transition->OnTransition_PreEndNotification(self);
    }
    co_await RemoveAndEndNotification();
    if (transition) co_await transition->OnTransition_PostEndNotification(self);
    Destroy(GetSceneObject());
}

Task<> SceneBase::RemoveAndEndNotification() {
    const auto parent = _parentScene;
    if (!parent) co_return;
    const auto parentsScene = parent->LoadedScene();
    if (parentsScene && IsValidLoadSceneName()) EngineScene::SetActive(parentsScene);
    co_await parent->EndSubSceneNotify(this, _resultEndStatus, _resultParam);
    if (parent.Get()) parent->RemoveSubScene(*this);
}

Task<> SceneBase::UnloadScene() {
    CrashReporter::Log(Name() + " unloadScene");
    // One that was loaded alone goes with the next single load.
    if (!IsValidLoadSceneName() || IsLoadSceneSingle() || DoNotUnloadScene() || !IsValidLoadedScene())
        co_return;
    const auto entry = co_await _sceneManagementSemaphore.GetWaitSemaphoreAutoEntry();
    co_await UnloadEngineScene();
}

Task<> SceneBase::UnloadEngineScene() { return EngineScene::Unload(LoadedScene()); }

// The end of a scene whose object somebody destroyed.

void SceneBase::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    if (SceneLoop::IsQuitting()) return;
    ExitFromDestroy(EndStatus::Destroy);
    if (_runningExitCount == 0) EndCurrentTransition(true).Forget();
}

void SceneBase::ExitFromDestroy(EndStatus endStatus) {
    if (_status == SceneStatus::End) return;
    _resultParam = {};
    _resultEndStatus = endStatus;
    _status = SceneStatus::End;
    for (const auto& subScene : GetSubScenes()) {
        if (subScene) subScene->ExitFromDestroy(EndStatus::RemoveParent);
    }
    _subScenes.clear();
    _subSceneArray.reset();
    CallSceneWithTrapException([this] { EndFromDestroy().Forget(); });
}

Task<> SceneBase::EndFromDestroy() {
    const auto name = Name();
    co_await DestroyScene(DestroySceneType::Destroyed);
    if (_parentScene) {
        if (const auto parentsScene = _parentScene->LoadedScene()) EngineScene::SetActive(parentsScene);
        _parentScene->RemoveSubScene(*this);
    }
    CrashReporter::Log(name + " unloadScene");
    if (IsValidLoadSceneName() && !IsLoadSceneSingle() && !DoNotUnloadScene()) co_await UnloadEngineScene();
}

}  // namespace game
