#pragma once

#include "framework/async/AppTask.h"
#include "platform/scene/Hook.h"

namespace game {

// Something that shows or blocks while asynchronous work runs.
struct IAsyncActivityControl {
    virtual ~IAsyncActivityControl() = default;
    virtual void ActivityBegin() = 0;
    virtual void ActivityEnd() = 0;
};

// Begins an activity and ends it with its scope, also on a failure. What the end throws is logged. A member
// that holds one ends the activity when it gets another.
class AsyncActivity {
public:
    explicit AsyncActivity(Ptr<IAsyncActivityControl> control) : _control(std::move(control)) {
        _control->ActivityBegin();
    }
    AsyncActivity() = default;
    AsyncActivity(AsyncActivity&& other) noexcept : _control(std::exchange(other._control, nullptr)) {}
    AsyncActivity& operator=(AsyncActivity&& other) noexcept {
        AsyncActivity ending(std::move(*this));
        _control = std::exchange(other._control, nullptr);
        return *this;
    }
    ~AsyncActivity() {
        if (_control.Get()) RunHook([this] { _control->ActivityEnd(); });
    }

private:
    Ptr<IAsyncActivityControl> _control;
};

template <class F>
concept ValueFunction = !std::is_convertible_v<F, std::function<Task<>()>> && requires(F & function) {
    function().GetResult();
};

// Starts work that nobody awaits. Its failure goes to the handler of unobserved failures, a cancellation
// nowhere. The function forms also take what the function throws before its first wait.
class AsyncFlow {
public:
    using TaskFunction = std::function<Task<>()>;
    using CancellableFunction = std::function<Task<>(CancellationToken)>;
    class CancellableTaskTokenSource;
    class TimeoutOperation;

    static void Run(Task<> task) { std::move(task).Forget(); }
    static void Run(Task<> task, Ptr<IAsyncActivityControl> control);
    static void Run(TaskFunction function) { Call(std::move(function)).Forget(); }
    static void Run(TaskFunction function, Ptr<IAsyncActivityControl> control) {
        Run(Call(std::move(function)), std::move(control));
    }
    template <class T>
    static void Run(Task<T> task) {
        std::move(task).Forget();
    }
    // Functions whose task has a result, which nobody gets.
    template <ValueFunction F>
    static void Run(F function) {
        Run(WithoutResult(std::move(function)));
    }
    template <ValueFunction F>
    static void Run(F function, Ptr<IAsyncActivityControl> control) {
        Run(WithoutResult(std::move(function)), std::move(control));
    }

    // Awaits the function's task; a missing function ends at once.
    static Task<> Call(TaskFunction function);

    // The latest run in a slot wins: it cancels the one before and gets a fresh token.
    static Task<> CancellableTask(CancellableTaskTokenSource slot, CancellableFunction function,
                                  CancellationToken cancellationToken = {});
    static Task<> CancellableTask(CancellableTaskTokenSource slot, CancellableFunction function,
                                  Ptr<IAsyncActivityControl> control,
                                  CancellationToken cancellationToken = {});
    template <class T>
    static Task<T> CancellableTask(CancellableTaskTokenSource slot,
                                   std::function<Task<T>(CancellationToken)> function,
                                   CancellationToken cancellationToken = {});
    static void CancellableTaskRun(CancellableTaskTokenSource slot, CancellableFunction function,
                                   CancellationToken cancellationToken = {});
    static void CancellableTaskRun(CancellableTaskTokenSource slot, CancellableFunction function,
                                   Ptr<IAsyncActivityControl> control,
                                   CancellationToken cancellationToken = {});

    // A token that is cancelled after some seconds, unless the caller stops the timer first.
    [[nodiscard]] static TimeoutOperation StartTimeout(float timeoutTime);

private:
    template <class F>
    static TaskFunction WithoutResult(F function) {
        return [function = std::move(function)]() mutable { return wait::WithoutResult(function()); };
    }
};

// Where restartable work runs; its owner keeps it and cancels it at its own end. Copies are the same slot.
class AsyncFlow::CancellableTaskTokenSource {
public:
    CancellableTaskTokenSource() : _source(std::make_shared<CancellationTokenSource>(nullptr)) {}
    CancellableTaskTokenSource(std::nullptr_t) {}  // no slot: the work gets the caller's token as it is

    bool IsRunning() const { return _source && *_source; }
    void Cancel() const;

private:
    friend class AsyncFlow;
    class Occupation;
    std::shared_ptr<CancellationTokenSource> _source;
};

// Empties the slot at the end of the run, unless a newer run has it by then.
class AsyncFlow::CancellableTaskTokenSource::Occupation {
public:
    Occupation(const CancellableTaskTokenSource& slot, const CancellationToken& callersToken);
    Occupation(const Occupation&) = delete;
    ~Occupation();
    const CancellationToken& Token() const { return _token; }

private:
    explicit Occupation(std::shared_ptr<CancellationTokenSource> slot) : _slot(std::move(slot)) {}

    std::shared_ptr<CancellationTokenSource> _slot;
    CancellationTokenSource _source{nullptr};
    CancellationToken _token;
};

template <class T>
Task<T> AsyncFlow::CancellableTask(CancellableTaskTokenSource slot,
                                   std::function<Task<T>(CancellationToken)> function,
                                   CancellationToken cancellationToken) {
    const CancellableTaskTokenSource::Occupation occupation(slot, cancellationToken);
    if (!function) co_return T();
    co_return co_await function(occupation.Token());
}

class AsyncFlow::TimeoutOperation {
public:
    TimeoutOperation(TimeoutOperation&&) = default;
    ~TimeoutOperation() { Dispose(); }

    CancellationToken GetCancellationToken() const {
        return _state ? _state->source.Token() : CancellationToken();
    }
    bool IsProcessing() const { return _state && _state->isProcessing; }
    bool IsValid() const { return _state != nullptr; }
    void CancelTimeout() {
        if (_state) _state->isProcessing = false;
    }
    void OnTimeout() {
        if (_state) _state->source.Cancel();
    }
    void Dispose();

private:
    friend class AsyncFlow;
    struct State {
        CancellationTokenSource source;
        bool isProcessing = true;
        bool isDisposed = false;
    };
    TimeoutOperation() : _state(std::make_shared<State>()) {}
    static Task<> Count(std::shared_ptr<State> state, float seconds);

    std::shared_ptr<State> _state;
};

// One step of a flow that is told as a chain: either the next step or the final value.
template <class T = void>
struct FlowContinuation {
    std::function<Task<FlowContinuation>()> Func;
    T Value{};

    static FlowContinuation Create(std::function<Task<FlowContinuation>()> next) {
        return {std::move(next), T()};
    }
    static FlowContinuation Create(T value) { return {nullptr, std::move(value)}; }
    bool Completed() const { return !Func; }

    // Runs the steps one after the other; the token is looked at only between them.
    static Task<T> Loop(Task<FlowContinuation> first, CancellationToken cancellationToken = {}) {
        auto step = co_await std::move(first);
        while (!step.Completed()) {
            cancellationToken.ThrowIfCancellationRequested();
            const auto next = std::move(step.Func);
            step = co_await next();
        }
        co_return std::move(step.Value);
    }
};

template <>
struct FlowContinuation<void> {
    std::function<Task<FlowContinuation>()> Func;

    static FlowContinuation Create(std::function<Task<FlowContinuation>()> next = nullptr) {
        return {std::move(next)};
    }
    bool Completed() const { return !Func; }
};

}  // namespace game
