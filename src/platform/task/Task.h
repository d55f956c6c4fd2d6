#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <optional>

#include "platform/object/Object.h"
#include "platform/task/FramePool.h"
#include "platform/thread/MainThread.h"

namespace platform {

template <class T>
class Task;
template <class T>
class CompletionSource;

enum class TaskStatus : uint8_t { Pending, Succeeded, Faulted, Canceled };

namespace detail {

// A coroutine that waits for a task; lives in that coroutine's frame.
struct TaskWaiter {
    std::coroutine_handle<> handle;
    TaskWaiter* next = nullptr;
};

// The outcome of one piece of work and those who wait for it. Belongs to the main thread, unless the work was
// started on a worker.
class TaskCore {
public:
    TaskStatus Status() const { return _status; }
    void AddReference() { ++_references; }
    bool HasOneReference() const { return _references == 1; }
    bool IsAwaited() const { return _status == TaskStatus::Pending && _firstWaiter; }
    void Release() {
        if (--_references == 0) Free();
    }
    void Wait(TaskWaiter& waiter);
    void Observe() { _observed = true; }
    const std::exception_ptr& Error() const { return _error; }
    void ThrowUnlessSucceeded();

    // Fixes the outcome and gives back the waiter that is to run last, or a handle that does nothing; runs
    // the others.
    std::coroutine_handle<> Finish(TaskStatus status) {
        _status = status;
        if (status == TaskStatus::Succeeded && !_firstWaiter) return std::noop_coroutine();
        return ResumeWaiters();
    }
    void SetError(std::exception_ptr error);  // also tells whether it will count as cancelled

    bool TryCancel();
    // Gives up the reference of whoever should have ended the work. Those who wait hear of the cancellation
    // with the next frame, since it may come from the middle of an object's destruction.
    void Abandon();

protected:
    explicit TaskCore(void (*free)(TaskCore*)) : _free(free) {}
    ~TaskCore() = default;

private:
    void Free();
    std::coroutine_handle<> ResumeWaiters();

    void (*_free)(TaskCore*);
    TaskWaiter* _firstWaiter = nullptr;
    TaskWaiter* _lastWaiter = nullptr;
    std::exception_ptr _error;
    uint32_t _references = 1;
    TaskStatus _status = TaskStatus::Pending;
    bool _observed = false;
    bool _canceledError = false;
};

template <class T>
class TaskResult : public TaskCore {
public:
    T Take(bool last) {
        ThrowUnlessSucceeded();
        if constexpr (std::is_copy_constructible_v<T>) {
            if (!last) return *_value;
        }
        return std::move(*_value);
    }
    template <class U>
    void SetValue(U&& value) {
        _value.emplace(std::forward<U>(value));
    }

protected:
    using TaskCore::TaskCore;

private:
    std::optional<T> _value;
};

template <>
class TaskResult<void> : public TaskCore {
public:
    void Take(bool) { ThrowUnlessSucceeded(); }

protected:
    using TaskCore::TaskCore;
};

// Keeps the object whose coroutine runs, and the container that it uses.
class TaskHold {
public:
    TaskHold() = default;
    explicit TaskHold(const Object& object);
    TaskHold(const TaskHold&) = delete;
    ~TaskHold() { Release(); }
    void Release() {
        if (_life) Drop();
    }

private:
    void Drop();

    Life* _life = nullptr;
    Home* _home = nullptr;
};

// For the first argument of a coroutine, which is the object of a member coroutine.
template <class Self>
TaskHold HoldOf(Self& self) {
    if constexpr (std::is_convertible_v<Self*, const Object*>) {
        return TaskHold(self);
    } else {
        return TaskHold();
    }
}

struct FinalAwaiter {
    FinalAwaiter(TaskCore* core, TaskHold* hold, bool startedOnMain)
        : core(core), hold(hold), startedOnMain(startedOnMain) {}
    TaskCore* core;
    TaskHold* hold;  // ends with the work, since the object itself may keep the finished task
    bool startedOnMain;
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<>) noexcept {
        if (startedOnMain && !IsMainThread()) [[unlikely]]
            return FinishOnMain();
        const auto next = core->Finish(core->Error() ? TaskStatus::Faulted : TaskStatus::Succeeded);
        hold->Release();
        core->Release();  // the coroutine's own reference; its frame may be gone now
        return next;
    }
    void await_resume() const noexcept {}

private:
    std::coroutine_handle<> FinishOnMain() noexcept;
};

template <class T>
class TaskPromiseBase : public TaskResult<T> {
public:
    TaskPromiseBase() : TaskResult<T>(&Destroy) {}
    template <class Self, class... Args>
    explicit TaskPromiseBase(Self& self, Args&...) : TaskResult<T>(&Destroy), _hold(HoldOf(self)) {}

    static void* operator new(size_t size) { return FramePool::Allocate(size); }
    static void operator delete(void* memory, size_t size) { FramePool::Free(memory, size); }

    std::suspend_never initial_suspend() const noexcept { return {}; }
    FinalAwaiter final_suspend() noexcept { return {this, &_hold, _startedOnMain}; }
    void unhandled_exception() { this->SetError(std::current_exception()); }

protected:
    static void Destroy(TaskCore* core);

private:
    TaskHold _hold;
    bool _startedOnMain = IsMainThread();
};

template <class T>
class TaskPromise final : public TaskPromiseBase<T> {
public:
    using TaskPromiseBase<T>::TaskPromiseBase;
    Task<T> get_return_object();
    template <class U = T>
    requires std::is_constructible_v<T, U&&>
    void return_value(U&& value) { this->SetValue(std::forward<U>(value)); }
};

template <>
class TaskPromise<void> final : public TaskPromiseBase<void> {
public:
    using TaskPromiseBase<void>::TaskPromiseBase;
    Task<void> get_return_object();
    void return_void() const noexcept {}
};

template <class T>
void TaskPromiseBase<T>::Destroy(TaskCore* core) {
    std::coroutine_handle<TaskPromise<T>>::from_promise(*static_cast<TaskPromise<T>*>(core)).destroy();
}

template <class T>
class TaskAwaiter {
public:
    TaskAwaiter(Task<T> task, bool owned) : _task(std::move(task)), _owned(owned) {}
    bool await_ready() const { return _task.IsCompleted(); }
    void await_suspend(std::coroutine_handle<> handle) {
        _waiter.handle = handle;
        _task._core->Wait(_waiter);
    }
    T await_resume() { return _task.GetResult(_owned); }

private:
    Task<T> _task;
    TaskWaiter _waiter;
    bool _owned;
};

}  // namespace detail

// Work that has begun and will end on the main thread. Starts at once and runs to its first real wait.
// Handles are shared: a task can be kept, asked, and awaited later or twice. A failure that nobody awaits
// goes to the handler of unobserved failures, unless it comes from touching what has ended meanwhile: that
// ends the task like a cancellation, with a warning. Task<> without work, Task<>(), has ended.
template <class T = void>
class [[nodiscard]] Task {
public:
    using promise_type = detail::TaskPromise<T>;

    Task() = default;
    Task(const Task& other) : _core(other._core) {
        if (_core) _core->AddReference();
    }
    Task(Task&& other) noexcept : _core(std::exchange(other._core, nullptr)) {}
    Task& operator=(Task other) noexcept {
        std::swap(_core, other._core);
        return *this;
    }
    ~Task() {
        if (_core) _core->Release();
    }

    template <class U = T>
    requires(!std::is_void_v<T>) static Task FromResult(U value) { co_return std::move(value); }
    static Task FromException(std::exception_ptr error) {
        std::rethrow_exception(error);
        co_await std::suspend_never();
    }

    TaskStatus Status() const { return _core ? _core->Status() : TaskStatus::Succeeded; }
    bool IsCompleted() const { return Status() != TaskStatus::Pending; }
    bool IsSucceeded() const { return Status() == TaskStatus::Succeeded; }
    bool IsCanceled() const { return Status() == TaskStatus::Canceled; }
    bool IsFaulted() const { return Status() == TaskStatus::Faulted; }

    // The value of a task that has ended; throws what it failed with.
    T GetResult() const { return const_cast<Task*>(this)->GetResult(false); }

    // Lets it run on by itself.
    void Forget() && {}

    detail::TaskAwaiter<T> operator co_await() const& { return {*this, false}; }
    detail::TaskAwaiter<T> operator co_await() && { return {std::move(*this), true}; }

    bool operator==(const Task&) const = default;

private:
    friend detail::TaskPromise<T>;
    friend detail::TaskAwaiter<T>;
    friend CompletionSource<T>;
    explicit Task(detail::TaskResult<T>* core) : _core(core) { _core->AddReference(); }

    T GetResult(bool last) {
        if (!_core) {
            if constexpr (std::is_void_v<T>) {
                return;
            } else {
                throw InvalidOperationException("The task was never started");
            }
        }
        return _core->Take(last && _core->HasOneReference());
    }

    detail::TaskResult<T>* _core = nullptr;
};

template <class T>
Task<T> detail::TaskPromise<T>::get_return_object() {
    return Task<T>(this);
}
inline Task<void> detail::TaskPromise<void>::get_return_object() { return Task<void>(this); }

// Receives failures of work that nobody waits for, on the main thread; cancellations never come here. Without
// a handler they go to the log.
using UnobservedFailureHandler = std::function<void(std::exception_ptr)>;
void SetUnobservedFailureHandler(UnobservedFailureHandler handler);

}  // namespace platform
