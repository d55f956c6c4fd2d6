/*
 * Drives each request as a coroutine from its first attempt to its result or error, and relays the
 * task's events to the hooks of the context. Request steps the task once per frame; after a
 * failure the error hook decides whether it is sent again, and HandleFailure passes on what
 * remains. Tasks that wait after a time-out or without network gather in two lists, and one
 * question to a hook covers a whole list. Aborting a waiting task makes its next step throw, which
 * brings the error back to Request.
 */
#include "net/http/RequestTaskManager.h"

#include "net/http/HttpErrors.h"
#include "net/http/ServerApi.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"

namespace game::net {
namespace {

// These were aborted to get this far.
bool IsEndOfWait(const std::exception_ptr& error) {
    // Rethrowing is the way to learn the type behind an exception_ptr.
    try {
        std::rethrow_exception(error);
    } catch (const InternetNotReachableException&) {
        return true;
    } catch (const NetworkTimeoutException&) {
        return true;
    } catch (...) {
        return false;
    }
}

}  // namespace

// Counts a task as running, and lets its connection go at the end.
class RequestTaskManager::Running {
public:
    Running(RequestTaskManager& manager, Ref<RequestTask> task) : _manager(manager), _task(std::move(task)) {
        _manager._requestTaskHandlers.push_back(_task);
    }
    Running(const Running&) = delete;
    // Runs however the coroutine ends, by return, by exception or by being destroyed. The handler
    // leaves the list before the task is disposed.
    ~Running() {
        std::erase(_manager._requestTaskHandlers, Ptr<IRequestTaskHandler>(_task));
        _task->Dispose();
    }
    RequestTask* operator->() const { return _task.Get(); }
    RequestTask& operator*() const { return *_task; }

private:
    RequestTaskManager& _manager;
    Ref<RequestTask> _task;
};

Task<> RequestTaskManager::Request(CancellationToken cancellationToken, std::string path, HTTPMethods method,
                                   RequestContent param, ResponseTarget result,
                                   ProgressReporter progressReporter, Ptr<Object> optionalData) {
    const Running task(*this, New<RequestTask>(*_context, _context->HostUri.Resolve(path), method,
                                               std::move(param), result));
    // Set before Run, which already tells the delegate about the start.
    task->TaskDelegate = this;
    task->Progress = std::move(progressReporter);
    task->OptionalData = optionalData;
    std::exception_ptr error;
    // Repeats as long as the hook asks for it. A cancellation ends the loop without a question.
    do {
        try {
            cancellationToken.ThrowIfCancellationRequested();
            // The first pass calls Run, a pass after an error RunAgain. The exchange also clears
            // the error, or a later success would still look like the old failure.
            std::exchange(error, nullptr) ? task->RunAgain() : task->Run();
            while (task->MoveNext()) co_await wait::Yield(LoopTiming::Update, cancellationToken);
        } catch (...) {
            // Kept for use behind the handler, since C++ forbids co_await inside a catch block.
            error = std::current_exception();
        }
    } while (error && !IsCancellation(error) && _context->ServerErrorDelegate &&
             co_await _context->ServerErrorDelegate->IsSentAgain(error, optionalData));
    if (error) HandleFailure(error, *task);
}

void RequestTaskManager::HandleFailure(const std::exception_ptr& error, RequestTask& task) {
    struct AbortAfterwards {
        RequestTask* task;
        ~AbortAfterwards() {
            if (task) task->Abort();
        }
    };
    // A cancellation, for example, can leave the request under way.
    const bool isRunning = !IsEndOfWait(error) && task.Status() < RequestTaskStatus::Success;
    // The destructor aborts the task after the hook has seen it, even if the hook itself throws.
    const AbortAfterwards abort{isRunning ? &task : nullptr};
    const auto& hook = _context->ServerErrorDelegate;
    if (hook && hook->OnServerError(error, task.OptionalData)) {
        // The caller gets an exception here too, so it can't take the request for a success.
        throw OperationCanceledException("The error was dealt with.");
    }
    std::rethrow_exception(error);
}

void RequestTaskManager::OnTaskStart(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object>) {
    if (const auto& watcher = _context->RequestTaskEventDelegate) watcher->OnRequestTaskStart(taskHandler);
}

void RequestTaskManager::OnTaskEnd(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object>) {
    if (const auto& watcher = _context->RequestTaskEventDelegate) watcher->OnRequestTaskEnd(taskHandler);
}

void RequestTaskManager::OnTaskComplete(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object>) {
    if (const auto& watcher = _context->RequestTaskEventDelegate) watcher->OnRequestTaskComplete(taskHandler);
}

void RequestTaskManager::OnTaskTimeout(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) {
    Collect(_currentTimeoutTaskHandlers, taskHandler, _context->TimeOutDelegate,
            [&](auto& hook) { return hook.OnTimeOut(taskHandler->Uri(), this, optionalData); });
}

void RequestTaskManager::OnTaskNetworkUnreachable(Ptr<IRequestTaskHandler> taskHandler,
                                                  Ptr<Object> optionalData) {
    Collect(_currentNetworkUnreachableTaskHandlers, taskHandler, _context->ServerErrorDelegate,
            [&](auto& hook) { return hook.OnNetworkUnreachable(taskHandler->Uri(), this, optionalData); });
}

// Only the first one to wait asks. When nobody takes it, nobody would ever end the wait.
template <class Hook, class Ask>
void RequestTaskManager::Collect(Handlers& waiting, Ptr<IRequestTaskHandler> taskHandler,
                                 const Ptr<Hook>& hook, Ask ask) {
    // With no one to ask, the wait ends at once, and the task's next step throws.
    if (!hook) return taskHandler->Abort();
    // Who was cancelled meanwhile waits no more, and his question may have gone with him.
    std::erase_if(waiting, [](const auto& handler) { return !handler; });
    waiting.push_back(std::move(taskHandler));
    // A longer list means that the question has been asked. Of three time-outs the first asks, and
    // the other two join and share the answer.
    if (waiting.size() > 1) return;
    bool isTaken = false;
    try {
        isTaken = ask(*hook);
    } catch (...) {
        const auto error = std::current_exception();
        Log::Warning("The decision on a network error failed: " + TypeNameOf(error) + ": " +
                     MessageOf(error));
    }
    // A refusal and a hook that threw both end the wait for the whole list.
    if (!isTaken) AbortAll(waiting);
}

void RequestTaskManager::AbortAll(Handlers& waiting) {
    // The list is emptied before the first abort, so a task that starts to wait from then on asks
    // its own question.
    for (const auto& handler : std::exchange(waiting, {})) {
        if (handler) handler->Abort();
    }
}

}  // namespace game::net
