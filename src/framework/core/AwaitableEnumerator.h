#pragma once

#include "framework/async/AppTask.h"
#include "framework/core/RoutineManager.h"

namespace game {

namespace detail {

Task<> RunRoutine(RoutineParam param, bool isBG);

}  // namespace detail

// Lets a task run a routine and wait for its result: int count = co_await AwaitableEnumerator<int>(Build(3)).
// After a cancelled token and after a failure, which is reported by itself, that is the routine's last value;
// the loss of the host raises a cancellation. A result of another type counts as the default value.
template <class T = void>
class AwaitableEnumerator {
public:
    explicit AwaitableEnumerator(EnhancedEnumerator routine, CancellationToken cancellationToken = {}) {
        _param.Routine = std::move(routine);
        _param.CancellationToken = std::move(cancellationToken);
    }
    AwaitableEnumerator& SetBG(bool isBG = true) { return _isBG = isBG, *this; }
    AwaitableEnumerator& SetName(std::string name) { return _param.Name = std::move(name), *this; }
    AwaitableEnumerator& SetExceptionCallback(std::function<void(const std::exception_ptr&)> callback) {
        return _param.ExceptionCallback = std::move(callback), *this;
    }
    AwaitableEnumerator& SetRoutineFlag(RoutineFlag flags) { return _param.RoutineFlag = flags, *this; }

    auto operator co_await() const { return Run(_param, _isBG).operator co_await(); }

private:
    static Task<T> Run(RoutineParam param, bool isBG) {
        const auto routine = param.Routine;
        co_await detail::RunRoutine(std::move(param), isBG);
        if constexpr (!std::is_void_v<T>) co_return routine.template Current<T>();
    }

    RoutineParam _param;
    bool _isBG = false;
};

template <class T = void>
Task<T> ToTask(EnhancedEnumerator enumerator, CancellationToken cancellationToken = {}) {
    co_return co_await AwaitableEnumerator<T>(std::move(enumerator), std::move(cancellationToken));
}
// Looks once a frame whether the job has ended.
Task<> ToTask(TaskManager::Job job, CancellationToken cancellationToken = {},
              std::optional<AppTask> appTask = std::nullopt);

}  // namespace game
