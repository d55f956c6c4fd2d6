#include "framework/scenes/SceneTransition.h"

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
    if (transition) {
        transition->OnTransition_Create(*this);
        co_await OnCreateTransition(transition);
    }
    co_return transition;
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
    const auto failure = co_await wait::Outcome(transition->OnTransition_End(this));
    if (!failure) _isTransitionEnded = true;
    if (destroyTransition && transition) transition->OnTransition_Destroy(*this);
    if (failure) std::rethrow_exception(failure);
    co_return true;
}

Task<Ptr<SceneBase>> SceneBase::ReplaceSubScene(Ptr<SceneBase> currentSubScene, const Type& type,
                                                std::optional<EntrySubSceneParam> param) {
    if (currentSubScene) co_await currentSubScene->Exit();
    co_return co_await EntrySubScene(type, std::move(param));
}

Task<Ptr<SceneBase>> SceneBase::ChangeSubScene(const Type& type, Ptr<SceneBase> currentSubScene,
                                               std::optional<EntrySubSceneParam> param,
                                               const Type* transitionType, std::string transitionName,
                                               Ptr<ISceneTransition> transition, SceneCall entryEnd) {
    // Whatever happens, the transition goes, the change is recorded, and last the back button works again.
    struct ChangeEnd {
        SceneBase& scene;
        Ptr<SceneBase> from;
        const Type& to;
        bool isRecorded;
        double start = Time::SinceStart();
        ~ChangeEnd() {
            scene.DestroyCurrentTransition();
            if (!isRecorded) return;
            ObservabilityKit::RecordLogger("Change Sub Scene",
                                           {{"totalTime", (Time::SinceStart() - start) * 1000},
                                            {"from", from ? from->Name() : std::string()},
                                            {"to", to.Name()}});
        }
    };
    _isTransitionEnded = false;
    const BackButtonHold backButton;
    const ChangeEnd changeEnd{*this, currentSubScene, type, transitionType != nullptr};
    if (transitionType) {
        _currentTransition = co_await CreateTransition(*transitionType, std::move(transitionName));
    } else {
        if (transition) {
            transition->OnTransition_Create(*this);
            co_await OnCreateTransition(transition);
        }
        SetCurrentTransition(transition);
    }
    if (_currentTransition) co_await _currentTransition->OnTransition_Begin(this);

    auto change = ReplaceSubScene(std::move(currentSubScene), type, std::move(param));
    const auto failure = co_await wait::Outcome(wait::WithoutResult(change));
    if (entryEnd) entryEnd();
    // The new sub-scene may have taken the transition over.
    if (_currentTransition) co_await _currentTransition->OnTransition_End(this);
    _isTransitionEnded = true;
    if (failure) std::rethrow_exception(failure);
    co_return change.GetResult();
}

}  // namespace game
