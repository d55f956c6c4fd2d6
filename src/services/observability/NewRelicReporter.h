#pragma once

#include "framework/core/ObservabilityKit.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::services {

struct NewRelicReporterSetting {
    std::string iosToken;
    std::string androidToken;
    FIELDS(NewRelicReporterSetting, iosToken, androidToken)
};

// Sends the game's records to the monitoring service.
// Where it can't be set up, monitoring is off for the run.
class NewRelicReporter final : public Object, public Implements<IReporter, IDisposable> {
public:
    ~NewRelicReporter() override { _watch.Cancel(); }

    void SetUp() override;
    void ReportLogger(const std::string& message, const PropertyMap& attributes) override;
    void RecordHttpTransaction(const HttpTransaction& transaction) override;
    void SetMaxEventPoolSize(int size) override;
    void Dispose() override;

private:
    bool IsValid() const;
    static Task<> WatchUser(Ptr<NewRelicReporter> self, CancellationToken token);
    void DispatchUserIdIfNotDispatched(const std::string& userId);

    CancellationTokenSource _watch;
    std::string _dispatchedUserId;
    bool _isInitialized = false;
    bool _isDisposed = false;
};

}  // namespace game::services
