#include "ui/viewkit/ViewTransition.h"

#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<ViewTransitionSchema> s_animatorTransition;
static const ComponentType<RZViewTransitionTimeLineSchema> s_timelineTransition;

std::vector<Ptr<IRZViewTransitionSchema>> GetTransitionSchemas(const RZUIView& view) {
    return view.GetSceneObject()->GetComponentsInChildren<IRZViewTransitionSchema>();
}

std::vector<Task<>> StartTransitionSchemas(const RZUIView& view, bool isAppearing) {
    std::vector<Task<>> transitions;
    for (const auto& schema : GetTransitionSchemas(view))
        transitions.push_back(schema->AppearanceTransition(isAppearing));
    return transitions;
}

Task<> ViewTransitionBase::AppearanceTransition(bool isAppearing) {
    std::exchange(_cancellationTokenSource, CancellationTokenSource()).Cancel();
    return Run(isAppearing, _cancellationTokenSource.Token());
}

// With an animator

Task<> ViewTransitionSchema::Run(bool isAppearing, CancellationToken token) {
    if (!GetComponent<Animator>()) co_return;
    const auto isCompleted = std::make_shared<bool>(false);
    const auto observer = GetSceneObject()->GetOrAddComponent<RZUIAnimatorObserver>();
    observer->Animate(isAppearing ? "appear" : "disappear", [isCompleted] { *isCompleted = true; });
    co_await wait::Until([isCompleted] { return *isCompleted; }, LoopTiming::Update, token);
}

Ptr<Animator> RZUIAnimatorObserver::AnimatorReference() {
    if (!_animator) _animator = GetComponent<Animator>();
    return _animator;
}

void RZUIAnimatorObserver::Animate(std::string_view trigger, std::function<void()> completion) {
    const auto animator = AnimatorReference();
    if (!animator || !animator->HasParameter(trigger)) {
        Log::Warning("There is no trigger in the animator.");
        if (completion) completion();
        return;
    }
    if (completion) {
        _completion = std::move(completion);
        SetUpdating(true);
    }
    _currentStateInfo = animator->CurrentState();
    animator->SetTrigger(trigger);
}

void RZUIAnimatorObserver::OnUpdate() {
    const auto animator = AnimatorReference();
    if (!animator || !_completion) return SetUpdating(false);
    const auto state = animator->CurrentState();
    if (state == _currentStateInfo || !state.IsTag(c_completeTag)) return;
    SetUpdating(false);
    std::exchange(_completion, nullptr)();
}

// With a timeline

void RZViewTransitionTimeLineSchema::OnCreated() {
    if (const auto director = GetComponent<Timeline>()) {
        director->SetPlaysOnStart(false);
        director->SetAsset(nullptr);
    }
}

Task<> RZViewTransitionTimeLineSchema::Run(bool isAppearing, CancellationToken token) {
    const auto director = GetComponent<Timeline>();
    const auto& timeline = (isAppearing ? _appearTimeLine : _disappearTimeLine).Get();
    if (!director || (timeline.tracks.empty() && timeline.duration <= 0)) co_return;

    const auto isFinished = std::make_shared<bool>(false);
    director->Play(New<TimelineAsset>(timeline), TimelineWrap::None);
    auto stopped = director->Stopped().Subscribe([isFinished](Timeline&) { *isFinished = true; });
    try {
        co_await wait::Until([isFinished] { return *isFinished; }, LoopTiming::Update, token);
    } catch (...) {
        stopped.Dispose();
        throw;
    }
    stopped.Dispose();
}

}  // namespace game::ui
