#pragma once

#include <cstdint>
#include <string>

#include "platform/object/Exception.h"

namespace platform {

// A write for which there was no room. Its message begins with "Disk full.".
class DiskFullException : public IOException {
public:
    static constexpr int32_t StorageFull = static_cast<int32_t>(0x80070070);
    // This one file may not grow.
    static constexpr int32_t StorageFullHandler = static_cast<int32_t>(0x80070027);

    DiskFullException(const std::string& path, int32_t code);
    std::string_view TypeName() const override { return "IOException"; }
    int32_t Code() const { return _code; }

private:
    int32_t _code;
};

// Throws the exception that fits the system's error number (errno) for work on the path.
[[noreturn]] void ThrowFileError(int error, const std::string& path);

}  // namespace platform
