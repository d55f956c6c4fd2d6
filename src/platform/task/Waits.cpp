#include "platform/task/Waits.h"

#include "platform/thread/MainThread.h"
#include "platform/thread/ThreadPool.h"

namespace platform {

void CancellationTokenSource::CancelAfter(double seconds) const {
    struct Timer {
        static Task<> Run(CancellationTokenSource source, double end) {
            while (!source.IsCancellationRequested() && Time::SinceStart() < end) co_await wait::Yield();
            source.Cancel();
        }
    };
    Timer::Run(*this, Time::SinceStart() + seconds).Forget();
}

namespace wait {

Task<> Frames(int count, LoopTiming timing, CancellationToken token) {
    if (count < 0)
        throw ArgumentOutOfRangeException("A wait can't take " + std::to_string(count) + " frames");
    const auto start = Time::FrameCount();
    co_await Yield(timing, token);
    if (count == 0) co_return;
    while (Time::FrameCount() == start) co_await Yield(timing, token);
    for (int passed = 1; passed < count; ++passed) co_await Yield(timing, token);
}

namespace {

Task<> Sum(float seconds, bool ignoreTimeScale, LoopTiming timing, CancellationToken token) {
    const auto start = Time::FrameCount();
    do {
        co_await Yield(timing, token);
    } while (Time::FrameCount() == start);
    float elapsed = 0;
    while (true) {
        elapsed += ignoreTimeScale ? Time::UnscaledDelta() : Time::Delta();
        if (elapsed >= seconds) co_return;
        co_await Yield(timing, token);
    }
}

struct AllState {
    CompletionSource<> done;
    size_t left;
};

Task<> Watch(Task<> task, std::shared_ptr<AllState> state) {
    try {
        co_await std::move(task);
        if (--state->left == 0) state->done.TrySetResult();
    } catch (...) {
        state->done.TrySetException(std::current_exception());
    }
}

Task<> WatchFirst(Task<> task, CompletionSource<size_t> first, size_t index) {
    try {
        co_await std::move(task);
        first.TrySetResult(index);
    } catch (...) {
        first.TrySetException(std::current_exception());
    }
}

}  // namespace

Task<> Milliseconds(int milliseconds, bool ignoreTimeScale, LoopTiming timing, CancellationToken token) {
    return Sum(static_cast<float>(milliseconds) / 1000.0f, ignoreTimeScale, timing, std::move(token));
}

Task<> Seconds(float seconds, bool ignoreTimeScale, LoopTiming timing, CancellationToken token) {
    return Sum(seconds, ignoreTimeScale, timing, std::move(token));
}

Task<> Until(std::function<bool()> predicate, LoopTiming timing, CancellationToken token) {
    do {
        co_await Yield(timing, token);
    } while (!predicate());
}

Task<> While(std::function<bool()> predicate, LoopTiming timing, CancellationToken token) {
    do {
        co_await Yield(timing, token);
    } while (predicate());
}

Task<> Canceled(CancellationToken token) {
    while (true) co_await Yield(LoopTiming::Update, token);
}

Task<> WithToken(Task<> task, CancellationToken token) {
    if (!token.CanBeCanceled() || task.IsCompleted()) co_return co_await std::move(task);
    CompletionSource<size_t> first;
    WatchFirst(std::move(task), first, 0).Forget();
    auto registration = token.Register([first]() mutable {
        if (IsMainThread()) {
            first.TrySetCanceled();
        } else {
            PostToMain([first = std::move(first)] { first.TrySetCanceled(); });
        }
    });
    struct Release {
        CancellationRegistration& registration;
        ~Release() { registration.Dispose(); }
    } release{registration};
    co_await first.Task();
}

Task<bool> AtMost(Task<> task, float seconds, CancellationToken token) {
    std::vector<Task<>> tasks;
    tasks.push_back(std::move(task));
    tasks.push_back(Seconds(seconds, true, LoopTiming::Update, token));
    co_return co_await Any(std::move(tasks)) == 0;
}

Task<std::exception_ptr> Outcome(Task<> task) {
    try {
        co_await std::move(task);
    } catch (...) {
        co_return std::current_exception();
    }
    co_return nullptr;
}

Task<bool> IgnoringCancellation(Task<> task) {
    try {
        co_await std::move(task);
    } catch (const OperationCanceledException&) {
        co_return true;
    }
    co_return false;
}

Task<> All(std::vector<Task<>> tasks) {
    if (tasks.empty()) co_return;
    const auto state = std::make_shared<AllState>(AllState{{}, tasks.size()});
    for (auto& task : tasks) Watch(std::move(task), state).Forget();
    co_await state->done.Task();
}

Task<size_t> Any(std::vector<Task<>> tasks) {
    if (tasks.empty()) throw ArgumentException("There is no task to wait for");
    CompletionSource<size_t> first;
    for (size_t i = 0; i < tasks.size(); ++i) WatchFirst(std::move(tasks[i]), first, i).Forget();
    co_return co_await first.Task();
}

bool MainThreadAwaiter::await_ready() const { return IsMainThread(); }
void MainThreadAwaiter::await_suspend(std::coroutine_handle<> handle) const {
    PostToMain([handle] { handle.resume(); });
}

void WorkerAwaiter::await_suspend(std::coroutine_handle<> handle) const {
    ThreadPool::Run([handle] { handle.resume(); });
}

}  // namespace wait
}  // namespace platform
