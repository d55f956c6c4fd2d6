#pragma once

#include <unordered_map>

#include "net/http/HttpInterfaces.h"

namespace game::net {

// Takes records of finished exchanges. Times are milliseconds since 1970.
struct IHttpTransactionRecorder {
    virtual ~IHttpTransactionRecorder() = default;
    virtual void RecordHttpTransaction(const std::string& urlString, const std::string& httpMethodString,
                                       double startMilliSecs, double endMilliSecs,
                                       const platform::Headers& headerDictionary, int statusCode,
                                       int bytesSent, int bytesReceived, const std::string& responseData) = 0;
};

// Reports every request that ends with a response.
class HttpLibraryObservability final : public Object, public Implements<IRequestTaskEventDelegate> {
public:
    explicit HttpLibraryObservability(Ptr<IHttpTransactionRecorder> recorder)
        : _recorder(std::move(recorder)) {}

    void OnRequestTaskStart(Ptr<IRequestTaskHandler> handler) override;
    void OnRequestTaskEnd(Ptr<IRequestTaskHandler> handler) override;
    void OnRequestTaskComplete(Ptr<IRequestTaskHandler>) override {}

private:
    Ptr<IHttpTransactionRecorder> _recorder;
    std::unordered_map<Uri, double> _taskStartTime;  // of the last request to each address
};

}  // namespace game::net
