#pragma once

#include <unordered_map>

#include "net/http/HttpInterfaces.h"

namespace game::net {

// Reports every request that ends with a response to the monitoring service.
class HttpLibraryObservability final : public Object, public Implements<IRequestTaskEventDelegate> {
public:
    void OnRequestTaskStart(Ptr<IRequestTaskHandler> handler) override;
    void OnRequestTaskEnd(Ptr<IRequestTaskHandler> handler) override;
    void OnRequestTaskComplete(Ptr<IRequestTaskHandler>) override {}

private:
    std::unordered_map<Uri, double> _taskStartTime;  // of the last request to each address
};

}  // namespace game::net
