#include "platform/task/Task.h"

#include "platform/log/Log.h"
#include "platform/thread/MainThread.h"

namespace platform {

namespace {

UnobservedFailureHandler s_unobservedFailure;

// Its work was about something that the player has left meanwhile.
bool HasOutlivedItsWork(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const EndedReferenceException&) {
        return true;
    } catch (...) {
        return false;
    }
}

void ReportUnobserved(const std::exception_ptr& error) {
    if (!IsMainThread()) {
        PostToMain([error] { ReportUnobserved(error); });
    } else if (s_unobservedFailure) {
        s_unobservedFailure(error);
    } else {
        Log::Exception(error);
    }
}

}  // namespace

void SetUnobservedFailureHandler(UnobservedFailureHandler handler) {
    s_unobservedFailure = std::move(handler);
}

namespace detail {

void TaskCore::Wait(TaskWaiter& waiter) {
    (_lastWaiter ? _lastWaiter->next : _firstWaiter) = &waiter;
    _lastWaiter = &waiter;
}

void TaskCore::ThrowUnlessSucceeded() {
    _observed = true;
    if (_status == TaskStatus::Succeeded) return;
    if (_status == TaskStatus::Pending) throw InvalidOperationException("The task has not ended yet");
    std::rethrow_exception(_error);
}

std::coroutine_handle<> TaskCore::ResumeWaiters() {
    if (_status == TaskStatus::Faulted && _canceledError) _status = TaskStatus::Canceled;
    auto* waiter = std::exchange(_firstWaiter, nullptr);
    _lastWaiter = nullptr;
    if (!waiter) return std::noop_coroutine();
    while (waiter->next) {
        auto* next = waiter->next;  // the waiter is gone once its coroutine goes on
        waiter->handle.resume();
        waiter = next;
    }
    return waiter->handle;
}

void TaskCore::SetError(std::exception_ptr error) {
    _error = std::move(error);
    _canceledError = IsCancellation(_error) || HasOutlivedItsWork(_error);
}

bool TaskCore::TryCancel() {
    if (_status != TaskStatus::Pending) return false;
    SetError(std::make_exception_ptr(OperationCanceledException("The operation was canceled.")));
    Finish(TaskStatus::Canceled).resume();
    return true;
}

void TaskCore::Abandon() {
    const auto end = [this] {
        TryCancel();
        Release();
    };
    _firstWaiter ? PostToMain(end) : end();
}

void TaskCore::Free() {
    if (_observed || !_error) return _free(this);
    const auto unobserved = _error;
    const bool isFailure = _status == TaskStatus::Faulted;
    _free(this);
    if (isFailure) return ReportUnobserved(unobserved);
    if (HasOutlivedItsWork(unobserved)) Log::Warning("A task went on too long. " + MessageOf(unobserved));
}

TaskHold::TaskHold(const Object& object) : _life(object.GetLife()), _home(object.GetHome()) {
    _life->Own();
    if (_home) _home->Enter();
}

void TaskHold::Drop() {
    std::exchange(_life, nullptr)->Disown();
    if (auto* home = std::exchange(_home, nullptr)) home->Leave();
}

std::coroutine_handle<> FinalAwaiter::FinishOnMain() noexcept {
    PostToMain([core = core, hold = hold] {
        const auto next = core->Finish(core->Error() ? TaskStatus::Faulted : TaskStatus::Succeeded);
        hold->Release();
        core->Release();
        next.resume();
    });
    return std::noop_coroutine();
}

}  // namespace detail

}  // namespace platform
