#pragma once

#include "platform/object/Implements.h"
#include "platform/record/Value.h"

namespace platform {

// Enough for holding a Ref; code that makes or calls a sink includes Telemetry.h itself.
class ITelemetry;

// The service that watches how fast and how sound the program runs.
class IMonitoring {
public:
    static Ref<IMonitoring> StandIn();
    virtual ~IMonitoring() = default;
    virtual void Start(std::string_view token) = 0;  // the program's, for this kind of device
    virtual void SetUserId(std::string_view userId) = 0;
    virtual void RecordBreadcrumb(std::string_view name, const PropertyMap& attributes) = 0;
    virtual void NoticeHttpTransaction(const PropertyMap& transaction) = 0;
    virtual void SetMaxEventPoolSize(int size) = 0;
};

class LocalMonitoring final : public Object, public Implements<IMonitoring> {
public:
    explicit LocalMonitoring(Ref<ITelemetry> sink) : _sink(std::move(sink)) {}
    void Start(std::string_view token) override;
    void SetUserId(std::string_view userId) override;
    void RecordBreadcrumb(std::string_view name, const PropertyMap& attributes) override;
    void NoticeHttpTransaction(const PropertyMap& transaction) override;
    void SetMaxEventPoolSize(int size) override;

private:
    Ref<ITelemetry> _sink;
};

}  // namespace platform
