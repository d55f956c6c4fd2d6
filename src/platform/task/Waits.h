#pragma once

#include <tuple>
#include <vector>

#include "platform/task/CompletionSource.h"
#include "platform/task/FrameLoop.h"
#include "platform/task/Task.h"

// What a coroutine can wait for. A token cancels at the wait's next frame point, not at the moment of
// cancelling.
namespace platform::wait {

inline YieldAwaiter Yield(LoopTiming timing = LoopTiming::Update,
                          const CancellationToken& token [[clang::lifetimebound]] = CancellationToken::None) {
    return {timing, token};
}

// The frame of the call does not count; 0 frames end at the next occurrence of the point.
Task<> Frames(int count, LoopTiming timing = LoopTiming::Update, CancellationToken token = {});
// Waits one frame first, then sums the deltas; 0 or less still takes one frame.
Task<> Milliseconds(int milliseconds, bool ignoreTimeScale = false, LoopTiming timing = LoopTiming::Update,
                    CancellationToken token = {});
Task<> Seconds(float seconds, bool ignoreTimeScale = false, LoopTiming timing = LoopTiming::Update,
               CancellationToken token = {});

// The first test comes at the next occurrence of the point, never inside the call.
Task<> Until(std::function<bool()> predicate, LoopTiming timing = LoopTiming::Update,
             CancellationToken token = {});
Task<> While(std::function<bool()> predicate, LoopTiming timing = LoopTiming::Update,
             CancellationToken token = {});
// Ends with the new value once it differs from the one at the call.
template <class T>
Task<T> Changed(std::function<T()> value, LoopTiming timing = LoopTiming::Update,
                CancellationToken token = {}) {
    const T first = value();
    while (true) {
        co_await Yield(timing, token);
        T now = value();
        if (!(now == first)) co_return now;
    }
}

// Never by itself; only the token ends it.
Task<> Canceled(CancellationToken token);

template <class T>
Task<> WithoutResult(Task<T> task) {
    co_await std::move(task);
}

// Ends as cancelled with the token, while the task itself goes on.
Task<> WithToken(Task<> task, CancellationToken token);
template <class T>
Task<T> WithTokenResult(Task<T> task, CancellationToken token) {
    co_await WithToken(WithoutResult(task), std::move(token));
    co_return task.GetResult();
}
// False when the seconds of real time passed first; the task itself goes on.
Task<bool> AtMost(Task<> task, float seconds, CancellationToken token = {});
// The failure or cancellation that ended it, or none: for clean-up that has to wait itself, which no catch
// block can.
Task<std::exception_ptr> Outcome(Task<> task);
// True when it was cancelled; failures still throw.
Task<bool> IgnoringCancellation(Task<> task);

// Ends when all have ended, or at once with the first failure, without waiting for the rest.
Task<> All(std::vector<Task<>> tasks);
template <class T>
Task<std::vector<T>> All(std::vector<Task<T>> tasks) {
    std::vector<Task<>> plain;
    for (const auto& task : tasks) plain.push_back(WithoutResult(task));
    co_await All(std::move(plain));
    std::vector<T> results;
    for (auto& task : tasks) results.push_back(task.GetResult());
    co_return results;
}
template <class... T>
requires(sizeof...(T) > 1) Task<> All(Task<T>... tasks) {
    std::vector<Task<>> plain;
    (plain.push_back(WithoutResult(std::move(tasks))), ...);
    return All(std::move(plain));
}
// The index of the first one that ended, or its failure; the others go on.
Task<size_t> Any(std::vector<Task<>> tasks);

// Goes on on the main thread; nothing happens when it is there already.
struct MainThreadAwaiter {
    CancellationToken token;
    bool await_ready() const;
    void await_suspend(std::coroutine_handle<> handle) const;
    void await_resume() const { token.ThrowIfCancellationRequested(); }
};
inline MainThreadAwaiter MainThread(CancellationToken token = {}) { return {std::move(token)}; }

// Goes on on a worker, for pure computation on values: objects and other waits stay on the main thread.
struct WorkerAwaiter {
    bool await_ready() const { return false; }
    void await_suspend(std::coroutine_handle<> handle) const;
    void await_resume() const {}
};
inline WorkerAwaiter Worker() { return {}; }

// Computes on a worker and comes back with the result.
template <class F>
auto OnWorker(F compute, CancellationToken token = {}) -> Task<decltype(compute())> {
    using T = decltype(compute());
    std::exception_ptr error;
    if constexpr (std::is_void_v<T>) {
        co_await Worker();
        try {
            compute();
        } catch (...) {
            error = std::current_exception();
        }
        co_await MainThread();
        if (error) std::rethrow_exception(error);
        token.ThrowIfCancellationRequested();
    } else {
        std::optional<T> result;
        co_await Worker();
        try {
            result.emplace(compute());
        } catch (...) {
            error = std::current_exception();
        }
        co_await MainThread();
        if (error) std::rethrow_exception(error);
        token.ThrowIfCancellationRequested();
        co_return std::move(*result);
    }
}

}  // namespace platform::wait
