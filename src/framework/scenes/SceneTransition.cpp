#include "framework/scenes/SceneTransition.h"

#include "framework/async/AsyncFlow.h"
#include "framework/core/CodeBlockObserver.h"
#include "framework/scenes/BackButton.h"
#include "framework/scenes/SceneBase.h"

namespace game {

Ptr<ISceneTransitionFactory> SceneBase::QuerySceneTransitionFactory(SceneBase& scene) {
    return _parentScene ? _parentScene->QuerySceneTransitionFactory(scene) : nullptr;
}

Task<Ptr<ISceneTransition>> SceneBase::CreateTransition(const Type& transitionType,
                                                        std::string transitionName) {
    const auto factory = QuerySceneTransitionFactory(*this);
    if (!factory) co_return nullptr;
    const auto transition =
        co_await factory->CreateTransition(transitionType, this, std::move(transitionName));
    co_await AnnounceTransition(transition);
    co_return transition;
}

Task<Ptr<ISceneTransition>> SceneBase::CreateAndStartTransition(const Type& transitionType,
                                                                std::string transitionName) {
    const auto transition = co_await CreateTransition(transitionType, std::move(transitionName));
    if (transition) {
        co_await DestroyedOnFailure(transition,
                                    AsyncFlow::Call([&] { return transition->OnTransition_Begin(this); }));
    }
    co_return transition;
}

Task<> SceneBase::AnnounceTransition(Ptr<ISceneTransition> transition) {
    if (!transition) co_return;
    co_await DestroyedOnFailure(transition, AsyncFlow::Call([&] {
                                    transition->OnTransition_Create(*this);
                                    return OnCreateTransition(transition);
                                }));
}

// Nobody holds a new transition yet, so one that fails would stay on the screen.
Task<> SceneBase::DestroyedOnFailure(Ptr<ISceneTransition> transition, Task<> step) {
    const auto failure = co_await wait::Outcome(std::move(step));
    if (!failure) co_return;
    if (transition) transition->OnTransition_Destroy(*this);
    std::rethrow_exception(failure);
}

void SceneBase::SetCurrentTransition(Ptr<ISceneTransition> transition) {
    _currentTransition = std::move(transition);
    SetFlags(SceneFlag::TakeOverCurrentTransition, false);
}

void SceneBase::SetTakeOverCurrentTransition(Ptr<ISceneTransition> transition) {
    _currentTransition = std::move(transition);
    SetFlags(SceneFlag::TakeOverCurrentTransition, true);
}

Ptr<ISceneTransition> SceneBase::AbandonCurrentTransition() {
    const auto transition = _currentTransition;
    ClearCurrentTransition();
    return transition;
}

bool SceneBase::DestroyCurrentTransition() {
    const auto transition = AbandonCurrentTransition();
    if (transition) transition->OnTransition_Destroy(*this);
    return static_cast<bool>(transition);
}

void SceneBase::DestroyCurrentTransitionSceneAll() {
    for (const auto& scene : EnumerateSceneAll()) {
        if (scene) scene->DestroyCurrentTransition();
    }
}

Task<bool> SceneBase::EndCurrentTransition(bool destroyTransition) {
    _isTransitionEnded = false;
    const auto transition = _currentTransition;
    if (!transition) co_return false;
    if (destroyTransition) ClearCurrentTransition();
    const auto failure =
        co_await wait::Outcome(AsyncFlow::Call([&] { return transition->OnTransition_End(this); }));
    if (!failure) _isTransitionEnded = true;
    if (destroyTransition && transition) transition->OnTransition_Destroy(*this);
    if (failure) std::rethrow_exception(failure);
    co_return true;
}

// A change or exit that still runs, or a start that took one over, loses its transition to the new one, and
// nobody else would take that off the screen.
void SceneBase::CoverWith(Ptr<ISceneTransition> transition) {
    const bool isInUse =
        _runningChangeCount + _runningExitCount > 0 || IsFlag(SceneFlag::TakeOverCurrentTransition);
    const auto before = isInUse ? _currentTransition : nullptr;
    SetCurrentTransition(transition);
    if (before && before != transition) before->OnTransition_Destroy(*this);
}

Task<Ptr<SceneBase>> SceneBase::ReplaceSubScene(Ptr<SceneBase> currentSubScene, const Type& type,
                                                std::optional<EntrySubSceneParam> param) {
    if (currentSubScene) co_await currentSubScene->Exit();
    co_return co_await EntrySubScene(type, std::move(param), nullptr, nullptr, TypedEntryName(type));
}

Task<> SceneBase::PrepareTransition(const Type* transitionType, std::string transitionName,
                                    Ptr<ISceneTransition> transition) {
    if (transitionType) {
        const auto created = co_await CreateTransition(*transitionType, std::move(transitionName));
        const bool tookOver = IsFlag(SceneFlag::TakeOverCurrentTransition);
        CoverWith(created);
        SetFlags(SceneFlag::TakeOverCurrentTransition, tookOver);
    } else {
        co_await AnnounceTransition(transition);
        CoverWith(transition);
    }
}

Task<Ptr<SceneBase>> SceneBase::ReplaceUnderTransition(Task<> prepared, Ptr<SceneBase> currentSubScene,
                                                       const Type& type,
                                                       std::optional<EntrySubSceneParam> param,
                                                       SceneCall entryEnd) {
    co_await std::move(prepared);
    struct Running {
        int& count;
        explicit Running(int& count) : count(++count) {}
        ~Running() { --count; }
    } running(_runningChangeCount);
    if (_currentTransition) co_await _currentTransition->OnTransition_Begin(this);
    const auto change = ReplaceSubScene(std::move(currentSubScene), type, std::move(param));
    co_await wait::Outcome(wait::WithoutResult(change));
    if (entryEnd) entryEnd();
    // The new sub-scene may have taken the transition over.
    if (_currentTransition) co_await _currentTransition->OnTransition_End(this);
    _isTransitionEnded = true;
    co_return change.GetResult();
}

Task<Ptr<SceneBase>> SceneBase::ChangeSubScene(const Type& type, Ptr<SceneBase> currentSubScene,
                                               std::optional<EntrySubSceneParam> param,
                                               const Type* transitionType, std::string transitionName,
                                               Ptr<ISceneTransition> transition, SceneCall entryEnd) {
    _isTransitionEnded = false;
    const double start = Time::SinceStart();
    const BackButtonHold backButton;
    const auto change = ReplaceUnderTransition(
        PrepareTransition(transitionType, std::move(transitionName), std::move(transition)), currentSubScene,
        type, std::move(param), std::move(entryEnd));
    // Whatever happened, the transition goes and the back button works again.
    co_await wait::Outcome(wait::WithoutResult(change));
    DestroyCurrentTransition();
    if (transitionType) {
        ObservabilityKit::RecordLogger("Change Sub Scene",
                                       {{"totalTime", (Time::SinceStart() - start) * 1000},
                                        {"from", currentSubScene ? currentSubScene->Name() : std::string()},
                                        {"to", type.Name()}});
    }
    co_return change.GetResult();
}

}  // namespace game
