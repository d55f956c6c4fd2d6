#pragma once

#include <atomic>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>

#include "platform/object/Implements.h"
#include "platform/record/Value.h"

namespace platform {

class FileStream;

// A service that only takes records: attribution, crash reports, monitoring. Taking one never fails for the
// caller, on any thread.
class ITelemetry {
public:
    virtual ~ITelemetry() = default;
    virtual void Record(std::string_view what, const PropertyMap& properties) = 0;
    virtual void Flush() = 0;
};

// Keeps the records on this machine: telemetry/NAME.log in the cache folder, a JSON text a line, at most two
// files of a megabyte.
class LocalTelemetry final : public Object, public Implements<ITelemetry> {
public:
    explicit LocalTelemetry(std::string_view name);
    ~LocalTelemetry() override;

    void Record(std::string_view what, const PropertyMap& properties) override;
    void Flush() override {}  // every record is written at once

private:
    void Write(const std::string& line);

    std::string _path;
    std::unique_ptr<FileStream> _file;
    std::mutex _lock;
    std::atomic<bool> _hasFailed = false;
};

}  // namespace platform
