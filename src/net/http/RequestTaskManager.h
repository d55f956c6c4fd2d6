#pragma once

#include <vector>

#include "net/http/RequestTask.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::net {

class ServerApi;

// Runs the requests to one server. Requests that time out or find no network wait together while the error
// hook decides; it is asked once for all of them.
class RequestTaskManager final : public Object, public Implements<IRequestTaskDelegate, IRetryEventHandler> {
public:
    explicit RequestTaskManager(Ptr<ServerApi> context) : _context(std::move(context)) {}

    // Ends when the target is filled; an aborted request leaves it as it was. Failures go to the server-error
    // hook first.
    Task<> Request(CancellationToken cancellationToken, std::string path, HTTPMethods method,
                   RequestContent param, ResponseTarget result, ProgressReporter progressReporter,
                   Ptr<Object> optionalData);

    int RequestTaskCount() const { return static_cast<int>(_requestTaskHandlers.size()); }

    void OnTaskStart(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) override;
    void OnTaskEnd(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) override;
    void OnTaskComplete(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) override;
    void OnTaskTimeout(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) override;
    void OnTaskNetworkUnreachable(Ptr<IRequestTaskHandler> taskHandler, Ptr<Object> optionalData) override;
    void AbortTimeoutRequests() override { AbortAll(_currentTimeoutTaskHandlers); }
    void AbortNetworkUnreachableRequests() override { AbortAll(_currentNetworkUnreachableTaskHandlers); }

private:
    using Handlers = std::vector<Ptr<IRequestTaskHandler>>;
    class Running;

    void HandleFailure(const std::exception_ptr& error, RequestTask& task);
    template <class Hook, class Ask>
    void Collect(Handlers& waiting, Ptr<IRequestTaskHandler> taskHandler, const Ptr<Hook>& hook, Ask ask);
    static void AbortAll(Handlers& waiting);

    Ptr<ServerApi> _context;
    Handlers _requestTaskHandlers;
    Handlers _currentTimeoutTaskHandlers;
    Handlers _currentNetworkUnreachableTaskHandlers;
};

}  // namespace game::net
