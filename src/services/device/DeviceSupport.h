#pragma once

#include <cstdint>
#include <string>

#include "framework/Platform.h"

namespace platform {
class DateTimeOffset;
}

namespace game::services {

struct DateTimeOffsetExtension {
    // The same for every language of the device: 2024-05-01T12:34:56.7890000+00:00
    static std::string ToFixedCultureString(const DateTimeOffset& value);
};

struct DeviceIdentifier {
    static std::string GetUid();  // stays the same for this device
};

struct StorageSupport {
    static uint64_t GetAvailableFreeSpace();  // bytes, for the game's own files
};

}  // namespace game::services
