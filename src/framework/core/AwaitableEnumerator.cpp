#include "framework/core/AwaitableEnumerator.h"

#include "framework/async/Cancellation.h"
#include "platform/task/Waits.h"

namespace game {

Task<> detail::RunRoutine(RoutineParam param, bool isBG) {
    if (param.Routine.IsCompleted()) co_return;
    const auto token = param.CancellationToken;
    // The callback is the last to know the source: when it goes uncalled, the task ends as cancelled.
    CompletionSource<> ended;
    const auto task = ended.Task();
    param.CompleteCallback = Null([ended](const std::any&) { ended.TrySetResult(); });
    ended = nullptr;
    if (isBG) {
        AsStartBG(std::move(param));
    } else {
        AsStart(std::move(param));
    }
    const auto error = co_await wait::Outcome(task);
    if (error && !token.IsCancellationRequested()) std::rethrow_exception(error);
}

Task<> ToTask(TaskManager::Job job, CancellationToken cancellationToken, std::optional<AppTask> appTask) {
    if (!job) return {};
    return appTask.value_or(GlobalTask::GetAppTask())
        .FastWaitUntil([job] { return job->IsCompleted(); }, std::move(cancellationToken));
}

}  // namespace game
