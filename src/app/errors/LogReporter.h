#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::app {

// Collects what helps with an error: a picture of the screen, and lists of what happened.
struct ILogReporter : Implements<IDisposable> {
    virtual void Initialize() = 0;
    virtual void CreateReportList() = 0;
    virtual void CreateDropReportList() = 0;
    virtual void CreateMapReportList() = 0;
    virtual Task<> Send(CancellationToken cancellationToken) = 0;
    virtual Task<> CaptureOnce(CancellationToken cancellationToken) = 0;
    // Before anything covers the screen.
    virtual Task<> WaitForCapture(CancellationToken cancellationToken) = 0;
};

// Players' games report nothing.
class ProductionLogReporter final : public Object, public Implements<ILogReporter> {
public:
    void Initialize() override {}
    void CreateReportList() override {}
    void CreateDropReportList() override {}
    void CreateMapReportList() override {}
    Task<> Send(CancellationToken) override { return {}; }
    Task<> CaptureOnce(CancellationToken) override { return {}; }
    Task<> WaitForCapture(CancellationToken) override { return {}; }
    void Dispose() override {}
};

}  // namespace game::app
