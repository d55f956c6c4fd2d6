#include "framework/async/AppTask.h"

#include <algorithm>
#include <climits>

#include "framework/core/TimeEx.h"
#include "platform/math/Rounding.h"

namespace game {

CancellationToken CreateOptimizedLinkedToken(const CancellationToken& a, const CancellationToken& b) {
    if (!a.CanBeCanceled()) return b;
    if (!b.CanBeCanceled() || a == b) return a;
    return CancellationTokenSource::Linked(a, b).Token();
}

std::optional<Semaphore> AppTaskContext::GetSemaphore(Key key) {
    if (!key) return std::nullopt;
    std::lock_guard guard(_lock);
    return _semaphores.try_emplace(key, INT_MAX).first->second;
}

bool AppTaskContext::HasSemaphore(Key key) const {
    std::lock_guard guard(_lock);
    return _semaphores.contains(key);
}

namespace {

float DeltaOf(TimeMode timeMode) {
    switch (timeMode) {
        case TimeMode::GameTime:
            return TimeEx::GameDeltaTime();
        case TimeMode::GamePlayTime:
            return TimeEx::GamePlayDeltaTime();
        case TimeMode::IgnoreTimeScale:
            return TimeEx::ClampUnscaledDeltaTime();
        case TimeMode::IgnoreTimeScaleGameTime:
            return TimeEx::GameClampUnscaledDeltaTime();
        case TimeMode::IgnoreTimeScaleGamePlayTime:
            return TimeEx::GamePlayClampUnscaledDeltaTime();
        default:
            return Time::Delta();
    }
}

using BreakResult = AppTask::BreakableActionResult;

Task<BreakResult> StepForSeconds(float seconds, AppTask::StepFunction func, TimeMode timeMode,
                                 LoopTiming timing, CancellationToken token) {
    float count = 0;
    if (!func) {
        co_await wait::Yield(timing, token);
        while (count < seconds) {
            count += DeltaOf(timeMode);
            co_await wait::Yield(timing, token);
        }
        co_return BreakResult::Expired;
    }
    token.ThrowIfCancellationRequested();
    if (func(0) == false) co_return BreakResult::Breaked;
    while (true) {
        co_await wait::Yield(timing, token);
        count += DeltaOf(timeMode);
        const bool isLast = seconds <= count;
        if (func(isLast ? 1 : count / seconds) == false) co_return BreakResult::Breaked;
        if (isLast) co_return BreakResult::Expired;
    }
}

Task<BreakResult> StepForFrames(int frame, AppTask::StepFunction func, LoopTiming timing,
                                CancellationToken token) {
    if (!func) {
        co_await wait::Frames(frame, timing, token);
        co_return BreakResult::Expired;
    }
    token.ThrowIfCancellationRequested();
    for (int i = 0; i < frame; ++i) {
        if (func(static_cast<float>(i) / static_cast<float>(frame)) == false) co_return BreakResult::Breaked;
        co_await wait::Yield(timing, token);
    }
    co_return func(1) == false ? BreakResult::Breaked : BreakResult::Expired;
}

// Goes on until the task has succeeded.
AppTask::StepFunction UntilDone(Task<> task) {
    const auto completed = std::make_shared<bool>(false);
    static auto watch = [](Task<> task, std::shared_ptr<bool> completed) -> Task<> {
        co_await std::move(task);
        *completed = true;
    };
    watch(std::move(task), completed).Forget();
    return [completed](float) -> std::optional<bool> { return !*completed; };
}

AppTask::StepFunction Steps(AppTask::Action action) {
    if (!action) return nullptr;
    return [action = std::move(action)](float progress) -> std::optional<bool> {
        action(progress);
        return std::nullopt;
    };
}

Task<> CheckAfterwards(Task<> task, CancellationToken token) {
    co_await std::move(task);
    token.ThrowIfCancellationRequested();
}

std::optional<Semaphore> SemaphoreOf(const std::shared_ptr<AppTaskContext>& context,
                                     AppTaskContext::Key key) {
    if (!context) throw NullReferenceException("An AppTask without a context has no semaphores");
    return context->GetSemaphore(key);
}

Task<bool> Enter(std::shared_ptr<AppTaskContext> context, AppTaskContext::Key key, int size,
                 AppTask::TaskFunction taskFunc) {
    const auto semaphore = SemaphoreOf(context, key);
    Semaphore::AutoEntry entry;
    if (!semaphore || !semaphore->GetSemaphoreAutoEntry(entry, size)) co_return false;
    if (taskFunc) co_await taskFunc();
    co_return true;
}

Task<bool> EnterWhenFree(std::shared_ptr<AppTaskContext> context, AppTaskContext::Key key, int size,
                         AppTask::TaskFunction taskFunc, LoopTiming timing, CancellationToken token) {
    const auto semaphore = SemaphoreOf(context, key);
    if (!semaphore) co_return false;
    const auto entry = co_await semaphore->GetWaitSemaphoreAutoEntry(size, timing, token);
    struct Release {
        Semaphore::AutoEntry& entry;
        ~Release() { entry.Dispose(); }
    } release{*entry};
    if (taskFunc) co_await taskFunc();
    co_return true;
}

}  // namespace

Task<> AppTask::Yield(LoopTiming timing, CancellationToken cancellationToken) const {
    static auto run = [](LoopTiming timing, CancellationToken token) -> Task<> {
        co_await wait::Yield(timing, token);
    };
    return run(timing, LinkedToken(cancellationToken));
}

Task<> AppTask::DelayFrame(int delayFrameCount, LoopTiming delayTiming,
                           CancellationToken cancellationToken) const {
    return wait::Frames(delayFrameCount, delayTiming, LinkedToken(cancellationToken));
}

Task<> AppTask::Delay(int millisecondsDelay, bool ignoreTimeScale, LoopTiming delayTiming,
                      CancellationToken cancellationToken) const {
    return wait::Milliseconds(millisecondsDelay, ignoreTimeScale, delayTiming,
                              LinkedToken(cancellationToken));
}

Task<> AppTask::DelaySecond(float seconds, bool ignoreTimeScale, LoopTiming delayTiming,
                            CancellationToken cancellationToken) const {
    const double milliseconds = std::min<double>(seconds * 1000.0f, INT_MAX);
    return Delay(ToInt(milliseconds), ignoreTimeScale, delayTiming, cancellationToken);
}

Task<> AppTask::ActionForSeconds(float seconds, Action action, TimeMode timeMode, LoopTiming timing,
                                 CancellationToken cancellationToken) const {
    return wait::WithoutResult(
        StepForSeconds(seconds, Steps(std::move(action)), timeMode, timing, LinkedToken(cancellationToken)));
}

Task<> AppTask::ActionForFrames(int frame, Action action, LoopTiming timing,
                                CancellationToken cancellationToken) const {
    return wait::WithoutResult(
        StepForFrames(frame, Steps(std::move(action)), timing, LinkedToken(cancellationToken)));
}

Task<> AppTask::WaitUntil(std::function<bool()> predicate, LoopTiming timing,
                          CancellationToken cancellationToken) const {
    return wait::Until(std::move(predicate), timing, LinkedToken(cancellationToken));
}

Task<> AppTask::WaitWhile(std::function<bool()> predicate, LoopTiming timing,
                          CancellationToken cancellationToken) const {
    return wait::While(std::move(predicate), timing, LinkedToken(cancellationToken));
}

Task<> AppTask::FastWaitUntil(std::function<bool()> predicate, LoopTiming timing,
                              CancellationToken cancellationToken) const {
    cancellationToken.ThrowIfCancellationRequested();
    if (!predicate()) return WaitUntil(std::move(predicate), timing, cancellationToken);
    cancellationToken.ThrowIfCancellationRequested();
    return {};
}

Task<> AppTask::FastWaitWhile(std::function<bool()> predicate, LoopTiming timing,
                              CancellationToken cancellationToken) const {
    return FastWaitUntil([predicate = std::move(predicate)] { return !predicate(); }, timing,
                         cancellationToken);
}

Task<BreakResult> AppTask::BreakableActionForSeconds(float seconds, StepFunction func, TimeMode timeMode,
                                                     LoopTiming timing,
                                                     CancellationToken cancellationToken) const {
    return StepForSeconds(seconds, std::move(func), timeMode, timing, LinkedToken(cancellationToken));
}

Task<BreakResult> AppTask::BreakableActionForSeconds(float seconds, Task<> task, TimeMode timeMode,
                                                     LoopTiming timing,
                                                     CancellationToken cancellationToken) const {
    return BreakableActionForSeconds(seconds, UntilDone(std::move(task)), timeMode, timing,
                                     cancellationToken);
}

Task<BreakResult> AppTask::BreakableActionForFrames(int frame, StepFunction func, LoopTiming timing,
                                                    CancellationToken cancellationToken) const {
    return StepForFrames(frame, std::move(func), timing, LinkedToken(cancellationToken));
}

Task<BreakResult> AppTask::BreakableActionForFrames(int frame, Task<> task, LoopTiming timing,
                                                    CancellationToken cancellationToken) const {
    return BreakableActionForFrames(frame, UntilDone(std::move(task)), timing, cancellationToken);
}

Task<> AppTask::WhenAll(std::vector<Task<>> tasks, CancellationToken cancellationToken) const {
    return CheckAfterwards(wait::All(std::move(tasks)), LinkedToken(cancellationToken));
}

Task<size_t> AppTask::WhenAny(std::vector<Task<>> tasks, CancellationToken cancellationToken) const {
    return CheckAfter(wait::Any(std::move(tasks)), LinkedToken(cancellationToken));
}

Task<bool> AppTask::TryEntrySemaphore(AppTaskContext::Key key, int size, TaskFunction taskFunc) const {
    return Enter(_context, key, size, std::move(taskFunc));
}
Task<bool> AppTask::TryEntryMutex(AppTaskContext::Key key, TaskFunction taskFunc) const {
    return TryEntrySemaphore(key, INT_MAX, std::move(taskFunc));
}
Task<bool> AppTask::TryEntryReader(AppTaskContext::Key key, TaskFunction taskFunc) const {
    return TryEntrySemaphore(key, 1, std::move(taskFunc));
}
Task<bool> AppTask::TryEntryWriter(AppTaskContext::Key key, TaskFunction taskFunc) const {
    return TryEntryMutex(key, std::move(taskFunc));
}

Task<bool> AppTask::WaitEntrySemaphore(AppTaskContext::Key key, int size, TaskFunction taskFunc,
                                       LoopTiming timing, CancellationToken cancellationToken) const {
    return EnterWhenFree(_context, key, size, std::move(taskFunc), timing, LinkedToken(cancellationToken));
}
Task<bool> AppTask::WaitEntryMutex(AppTaskContext::Key key, TaskFunction taskFunc, LoopTiming timing,
                                   CancellationToken cancellationToken) const {
    return WaitEntrySemaphore(key, INT_MAX, std::move(taskFunc), timing, cancellationToken);
}
Task<bool> AppTask::WaitEntryReader(AppTaskContext::Key key, TaskFunction taskFunc, LoopTiming timing,
                                    CancellationToken cancellationToken) const {
    return WaitEntrySemaphore(key, 1, std::move(taskFunc), timing, cancellationToken);
}
Task<bool> AppTask::WaitEntryWriter(AppTaskContext::Key key, TaskFunction taskFunc, LoopTiming timing,
                                    CancellationToken cancellationToken) const {
    return WaitEntryMutex(key, std::move(taskFunc), timing, cancellationToken);
}

Task<std::shared_ptr<Semaphore::AutoEntry>> AppTask::GetWaitSemaphoreAutoEntry(
    std::optional<Semaphore> semaphore, int size, LoopTiming timing,
    CancellationToken cancellationToken) const {
    if (!semaphore) return Task<std::shared_ptr<Semaphore::AutoEntry>>::FromResult(nullptr);
    return semaphore->GetWaitSemaphoreAutoEntry(size, timing, LinkedToken(cancellationToken));
}

}  // namespace game
