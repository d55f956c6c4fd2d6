#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <unordered_map>

#include "framework/async/Semaphore.h"
#include "platform/task/Waits.h"

namespace game {

// The token that is cancelled with either of them; makes a new source only when both are real and differ.
CancellationToken CreateOptimizedLinkedToken(const CancellationToken& a, const CancellationToken& b);

// Which clock a timed wait counts; see TimeEx.
enum class TimeMode {
    Default = 0,                  // the engine's, with its time scale
    GameTime = 1,                 // stands while the game is paused, follows the game speed
    GamePlayTime = 2,             // also stands while the event function holds
    IgnoreTimeScale = 3,          // real time
    IgnoreTimeScaleGameTime = 4,  // real time, but stands while the game is paused
    IgnoreTimeScaleGamePlayTime = 5,
};

// Semaphores by key, made at first use; a key is the address of something.
class AppTaskContext {
public:
    using Key = const void*;
    std::optional<Semaphore> GetSemaphore(Key key);  // none for no key
    bool HasSemaphore(Key key) const;

private:
    mutable std::mutex _lock;
    std::unordered_map<Key, Semaphore> _semaphores;
};

// What an owner of work hands out: its token, with which every wait here can be cancelled, beside a token of
// the call.
class AppTask {
public:
    enum class BreakableActionResult { Expired = 0, Breaked = 1 };
    using Action = std::function<void(float progress)>;
    using StepFunction = std::function<std::optional<bool>(float progress)>;  // false stops
    using TaskFunction = std::function<Task<>()>;

    AppTask() = default;
    AppTask(std::shared_ptr<AppTaskContext> context, CancellationToken cancellationToken)
        : _context(std::move(context)), _token(std::move(cancellationToken)) {}

    const std::shared_ptr<AppTaskContext>& Context() const { return _context; }
    const CancellationToken& Token() const { return _token; }
    operator const CancellationToken&() const { return _token; }
    CancellationToken LinkedToken(const CancellationToken& cancellationToken) const {
        return CreateOptimizedLinkedToken(_token, cancellationToken);
    }
    CancellationToken LinkedToken(const CancellationTokenSource& source) const {
        return LinkedToken(source.Token());
    }
    friend CancellationToken operator+(const AppTask& a, const AppTask& b) { return a.LinkedToken(b._token); }
    friend CancellationToken operator+(const AppTask& a, const CancellationToken& b) {
        return a.LinkedToken(b);
    }
    friend CancellationToken operator+(const CancellationToken& a, const AppTask& b) {
        return b.LinkedToken(a);
    }
    void ThrowIfCancellationRequested() const { _token.ThrowIfCancellationRequested(); }
    void ThrowIfCancellationRequested(const CancellationToken& cancellationToken) const {
        LinkedToken(cancellationToken).ThrowIfCancellationRequested();
    }

    Task<> Yield(LoopTiming timing = LoopTiming::Update, CancellationToken cancellationToken = {}) const;
    Task<> Yield(CancellationToken cancellationToken) const {
        return Yield(LoopTiming::Update, cancellationToken);
    }
    Task<> DelayFrame(int delayFrameCount, LoopTiming delayTiming = LoopTiming::Update,
                      CancellationToken cancellationToken = {}) const;
    Task<> DelayFrame(int delayFrameCount, CancellationToken cancellationToken) const {
        return DelayFrame(delayFrameCount, LoopTiming::Update, cancellationToken);
    }
    Task<> Delay(int millisecondsDelay, bool ignoreTimeScale = false,
                 LoopTiming delayTiming = LoopTiming::Update, CancellationToken cancellationToken = {}) const;
    Task<> Delay(int millisecondsDelay, CancellationToken cancellationToken) const {
        return Delay(millisecondsDelay, false, LoopTiming::Update, cancellationToken);
    }
    // On the engine's clock, in whole milliseconds.
    Task<> DelaySecond(float seconds, bool ignoreTimeScale = false,
                       LoopTiming delayTiming = LoopTiming::Update,
                       CancellationToken cancellationToken = {}) const;
    Task<> DelaySecond(float seconds, CancellationToken cancellationToken) const {
        return DelaySecond(seconds, false, LoopTiming::Update, cancellationToken);
    }
    // On the clock of the time mode; completes one point after the time is reached.
    Task<> DelaySecond(float seconds, TimeMode timeMode, LoopTiming timing = LoopTiming::Update,
                       CancellationToken cancellationToken = {}) const {
        return ActionForSeconds(seconds, nullptr, timeMode, timing, cancellationToken);
    }
    Task<> DelaySecond(float seconds, TimeMode timeMode, CancellationToken cancellationToken) const {
        return DelaySecond(seconds, timeMode, LoopTiming::Update, cancellationToken);
    }

    // Calls the action with 0 at once, then once a frame, and last with exactly 1.
    Task<> ActionForSeconds(float seconds, Action action, TimeMode timeMode = TimeMode::Default,
                            LoopTiming timing = LoopTiming::Update,
                            CancellationToken cancellationToken = {}) const;
    Task<> ActionForSeconds(float seconds, Action action, CancellationToken cancellationToken) const {
        return ActionForSeconds(seconds, std::move(action), TimeMode::Default, LoopTiming::Update,
                                cancellationToken);
    }
    Task<> ActionForFrames(int frame, Action action, LoopTiming timing = LoopTiming::Update,
                           CancellationToken cancellationToken = {}) const;
    Task<> ActionForFrames(int frame, Action action, CancellationToken cancellationToken) const {
        return ActionForFrames(frame, std::move(action), LoopTiming::Update, cancellationToken);
    }

    // The first test comes at the next occurrence of the point. The fast forms also test at the call, and
    // then complete even when the owner's token is cancelled.
    Task<> WaitUntil(std::function<bool()> predicate, LoopTiming timing = LoopTiming::Update,
                     CancellationToken cancellationToken = {}) const;
    Task<> WaitUntil(std::function<bool()> predicate, CancellationToken cancellationToken) const {
        return WaitUntil(std::move(predicate), LoopTiming::Update, cancellationToken);
    }
    Task<> WaitWhile(std::function<bool()> predicate, LoopTiming timing = LoopTiming::Update,
                     CancellationToken cancellationToken = {}) const;
    Task<> WaitWhile(std::function<bool()> predicate, CancellationToken cancellationToken) const {
        return WaitWhile(std::move(predicate), LoopTiming::Update, cancellationToken);
    }
    Task<> FastWaitUntil(std::function<bool()> predicate, LoopTiming timing = LoopTiming::Update,
                         CancellationToken cancellationToken = {}) const;
    Task<> FastWaitUntil(std::function<bool()> predicate, CancellationToken cancellationToken) const {
        return FastWaitUntil(std::move(predicate), LoopTiming::Update, cancellationToken);
    }
    Task<> FastWaitWhile(std::function<bool()> predicate, LoopTiming timing = LoopTiming::Update,
                         CancellationToken cancellationToken = {}) const;
    Task<> FastWaitWhile(std::function<bool()> predicate, CancellationToken cancellationToken) const {
        return FastWaitWhile(std::move(predicate), LoopTiming::Update, cancellationToken);
    }
    template <class T, class F>
    auto WaitUntilValueChanged(Ptr<T> target, F monitorFunction,
                               LoopTiming monitorTiming = LoopTiming::Update,
                               CancellationToken cancellationToken = {}) const {
        using Value = std::decay_t<decltype(monitorFunction(*target))>;
        return wait::Changed<Value>([target, monitorFunction] { return monitorFunction(*target); },
                                    monitorTiming, LinkedToken(cancellationToken));
    }

    // Run the step function until it returns false or the time is over, and tell which it was. The task forms
    // wait for a task at most that long; a task that fails counts as still running, and its failure is
    // reported by itself.
    Task<BreakableActionResult> BreakableActionForSeconds(float seconds, StepFunction func,
                                                          TimeMode timeMode = TimeMode::Default,
                                                          LoopTiming timing = LoopTiming::Update,
                                                          CancellationToken cancellationToken = {}) const;
    Task<BreakableActionResult> BreakableActionForSeconds(float seconds, Task<> task,
                                                          TimeMode timeMode = TimeMode::Default,
                                                          LoopTiming timing = LoopTiming::Update,
                                                          CancellationToken cancellationToken = {}) const;
    Task<BreakableActionResult> BreakableActionForFrames(int frame, StepFunction func,
                                                         LoopTiming timing = LoopTiming::Update,
                                                         CancellationToken cancellationToken = {}) const;
    Task<BreakableActionResult> BreakableActionForFrames(int frame, Task<> task,
                                                         LoopTiming timing = LoopTiming::Update,
                                                         CancellationToken cancellationToken = {}) const;

    // Wait for all or the first of running tasks; a cancellation is raised only after that.
    Task<> WhenAll(std::vector<Task<>> tasks, CancellationToken cancellationToken = {}) const;
    template <class T>
    Task<std::vector<T>> WhenAll(std::vector<Task<T>> tasks, CancellationToken cancellationToken = {}) const {
        return CheckAfter(wait::All(std::move(tasks)), LinkedToken(cancellationToken));
    }
    Task<size_t> WhenAny(std::vector<Task<>> tasks, CancellationToken cancellationToken = {}) const;
    template <class T>
    Task<std::pair<size_t, T>> WhenAny(std::vector<Task<T>> tasks,
                                       CancellationToken cancellationToken = {}) const {
        return FirstResult(std::move(tasks), LinkedToken(cancellationToken));
    }

    // Run a task while holding units of the key's semaphore. Readers share, a mutex or writer is alone. The
    // try forms tell whether it was possible at once.
    Task<bool> TryEntrySemaphore(AppTaskContext::Key key, int size, TaskFunction taskFunc) const;
    Task<bool> TryEntryMutex(AppTaskContext::Key key, TaskFunction taskFunc) const;
    Task<bool> TryEntryReader(AppTaskContext::Key key, TaskFunction taskFunc) const;
    Task<bool> TryEntryWriter(AppTaskContext::Key key, TaskFunction taskFunc) const;
    Task<bool> WaitEntrySemaphore(AppTaskContext::Key key, int size, TaskFunction taskFunc,
                                  LoopTiming timing = LoopTiming::Update,
                                  CancellationToken cancellationToken = {}) const;
    Task<bool> WaitEntryMutex(AppTaskContext::Key key, TaskFunction taskFunc,
                              LoopTiming timing = LoopTiming::Update,
                              CancellationToken cancellationToken = {}) const;
    Task<bool> WaitEntryReader(AppTaskContext::Key key, TaskFunction taskFunc,
                               LoopTiming timing = LoopTiming::Update,
                               CancellationToken cancellationToken = {}) const;
    Task<bool> WaitEntryWriter(AppTaskContext::Key key, TaskFunction taskFunc,
                               LoopTiming timing = LoopTiming::Update,
                               CancellationToken cancellationToken = {}) const;
    // None without a semaphore.
    Task<std::shared_ptr<Semaphore::AutoEntry>> GetWaitSemaphoreAutoEntry(
        std::optional<Semaphore> semaphore, int size = 1, LoopTiming timing = LoopTiming::Update,
        CancellationToken cancellationToken = {}) const;

private:
    template <class T>
    static Task<T> CheckAfter(Task<T> task, CancellationToken token) {
        T result = co_await std::move(task);
        token.ThrowIfCancellationRequested();
        co_return result;
    }
    template <class T>
    static Task<std::pair<size_t, T>> FirstResult(std::vector<Task<T>> tasks, CancellationToken token) {
        std::vector<Task<>> plain;
        for (const auto& task : tasks) plain.push_back(wait::WithoutResult(task));
        const size_t first = co_await wait::Any(std::move(plain));
        token.ThrowIfCancellationRequested();
        co_return std::pair(first, tasks[first].GetResult());
    }

    std::shared_ptr<AppTaskContext> _context;
    CancellationToken _token;
};

}  // namespace game
