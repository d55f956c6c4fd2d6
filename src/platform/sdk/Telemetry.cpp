/*
 * Appends each record as a line of JSON to a log file and moves a full file aside. Record builds
 * the line, takes the lock and calls Write, which opens the file on demand. The first failure ends
 * the recording for the life of the object.
 */
#include "platform/sdk/Telemetry.h"

#include "platform/file/Directory.h"
#include "platform/file/File.h"
#include "platform/file/Path.h"
#include "platform/file/Stream.h"
#include "platform/log/Log.h"
#include "platform/record/Json.h"

namespace platform {

namespace {

constexpr int64_t c_mostTelemetryBytes = 1 << 20;

}  // namespace

LocalTelemetry::LocalTelemetry(std::string_view name)
    : _path(Path::Combine(Folders::TemporaryCache(), "telemetry", std::string(name) + ".log")) {}
// Stands here because the header only declares FileStream, and unique_ptr needs the whole type to
// delete it.
LocalTelemetry::~LocalTelemetry() = default;

void LocalTelemetry::Record(std::string_view what, const PropertyMap& properties) {
    try {
        const auto line = WriteJson(Value(PropertyMap{{"record", what}, {"properties", properties}})) + "\n";
        std::lock_guard guard(_lock);
        if (!_hasFailed) Write(line);
    } catch (const Exception& error) {
        // Several threads may fail together; the exchange lets one of them warn. The lock is
        // already released by then.
        if (_hasFailed.exchange(true)) return;
        Log::Warning("Records are no longer kept in '" + _path + "': " + error.Message());
    }
}

void LocalTelemetry::Write(const std::string& line) {
    // The limit is 1048576 bytes. At 1048500, a line of 76 still fits, while one of 77 starts a
    // new file.
    if (_file && _file->Length() + static_cast<int64_t>(line.size()) > c_mostTelemetryBytes) {
        _file = nullptr;
        if (File::Exists(_path)) {  // else somebody has emptied the cache
            File::Delete(_path + ".old");
            File::Move(_path, _path + ".old");
        }
    }
    if (!_file) {
        Directory::Create(std::string(Path::Folder(_path)));
        _file = std::make_unique<FileStream>(_path, FileMode::Append);
    }
    _file->Write(BytesOf(line));
}

}  // namespace platform
