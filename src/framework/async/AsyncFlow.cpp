/*
 * Starts tasks that nobody awaits, lets a newer run in a slot replace the older one, and cancels a
 * token when a time is over. A slot is a source shared by its copies: an Occupation puts a new
 * source there for the length of a run and cancels the source it displaces. A run with a control
 * also holds an activity, counted while it is open. A timeout handle and its counting coroutine
 * work on one shared State.
 */
#include "framework/async/AsyncFlow.h"

#include "framework/async/Cancellation.h"
#include "framework/async/RunningActivities.h"

namespace game {

namespace {

int s_runningActivities = 0;

class CountedActivity {
public:
    explicit CountedActivity(Ptr<IAsyncActivityControl> control) : _activity(std::move(control)) {
        ++s_runningActivities;
    }
    CountedActivity(const CountedActivity&) = delete;
    // The count falls before the member ends the activity, so ActivityEnd already sees the count
    // without this one.
    ~CountedActivity() { --s_runningActivities; }

private:
    AsyncActivity _activity;
};

Task<> WithActivity(Task<> task, Ptr<IAsyncActivityControl> control) {
    const CountedActivity activity(std::move(control));
    co_await std::move(task);
}

}  // namespace

int RunningActivities() { return s_runningActivities; }

void AsyncFlow::Run(Task<> task, Ptr<IAsyncActivityControl> control) {
    WithActivity(std::move(task), std::move(control)).Forget();
}

// The function is a by-value parameter and so lives in the coroutine frame: what it captured lasts
// until its task has ended.
Task<> AsyncFlow::Call(TaskFunction function) {
    if (function) co_await function();
}

void AsyncFlow::CancellableTaskTokenSource::Cancel() const {
    if (!_source || !*_source) return;
    // The slot is emptied before the cancel, so a run started by a cancellation callback finds it
    // free and keeps its place.
    std::exchange(*_source, nullptr).Cancel();
}

AsyncFlow::CancellableTaskTokenSource::Occupation::Occupation(const CancellableTaskTokenSource& slot,
                                                              const CancellationToken& callersToken)
    : Occupation(slot._source) {  // complete from here on: a failure below empties the slot again
    _token = callersToken;
    if (!_slot) return;
    _source = CancellationTokenSource();
    _token = CreateOptimizedLinkedToken(_source.Token(), callersToken);
    // The slot is taken first: whoever starts again at this cancellation is then the latest.
    if (const auto before = std::exchange(*_slot, _source)) before.Cancel();
}

AsyncFlow::CancellableTaskTokenSource::Occupation::~Occupation() {
    // If run B has replaced run A, the slot holds B's source when A ends, and A leaves it alone.
    // After a Cancel the slot is already empty, which also differs from this run's source.
    if (_slot && *_slot == _source) *_slot = nullptr;
}

Task<> AsyncFlow::CancellableTask(CancellableTaskTokenSource slot, CancellableFunction function,
                                  CancellationToken cancellationToken) {
    const CancellableTaskTokenSource::Occupation occupation(slot, cancellationToken);
    if (function) co_await function(occupation.Token());
}

Task<> AsyncFlow::CancellableTask(CancellableTaskTokenSource slot, CancellableFunction function,
                                  Ptr<IAsyncActivityControl> control, CancellationToken cancellationToken) {
    const CancellableTaskTokenSource::Occupation occupation(slot, cancellationToken);
    // A missing function still cancels the run before it, because the slot is taken first, but it
    // begins no activity.
    if (!function) co_return;
    const CountedActivity activity(std::move(control));
    co_await function(occupation.Token());
}

void AsyncFlow::CancellableTaskRun(CancellableTaskTokenSource slot, CancellableFunction function,
                                   CancellationToken cancellationToken) {
    CancellableTask(std::move(slot), std::move(function), std::move(cancellationToken)).Forget();
}

void AsyncFlow::CancellableTaskRun(CancellableTaskTokenSource slot, CancellableFunction function,
                                   Ptr<IAsyncActivityControl> control, CancellationToken cancellationToken) {
    // The activity encloses the whole task here, so it begins and ends even when the function is
    // missing.
    Run(CancellableTask(std::move(slot), std::move(function), std::move(cancellationToken)),
        std::move(control));
}

AsyncFlow::TimeoutOperation AsyncFlow::StartTimeout(float timeoutTime) {
    TimeoutOperation operation;
    TimeoutOperation::Count(operation._state, timeoutTime).Forget();
    return operation;
}

Task<> AsyncFlow::TimeoutOperation::Count(std::shared_ptr<State> state, float seconds) {
    const auto result = co_await GlobalTask::GetAppTask().BreakableActionForSeconds(
        seconds, [state](float) -> std::optional<bool> { return state->isProcessing; });
    // With 5 seconds and a Dispose after 2, the next step returns false, the result is Breaked and
    // the token stays live. The isDisposed test covers a count that expires before a step has seen
    // the change.
    if (result == AppTask::BreakableActionResult::Expired && !state->isDisposed) state->source.Cancel();
}

void AsyncFlow::TimeoutOperation::Dispose() {
    // A second call, or one on a moved-from handle, finds no state and does nothing.
    if (!_state) return;
    _state->isProcessing = false;
    _state->isDisposed = true;
    _state.reset();
}

}  // namespace game
