/*
 * Thin static helpers over the platform layer for timestamp text, the device id and free storage.
 */
#include "services/device/DeviceSupport.h"

#include "platform/device/Device.h"
#include "platform/file/Directory.h"
#include "platform/text/DateTime.h"

namespace game::services {

std::string DateTimeOffsetExtension::ToFixedCultureString(const DateTimeOffset& value) {
    // Turned to UTC first, so the written offset doesn't depend on the one the value carries.
    return ToText(value.ToUniversalTime(), "O");
}

std::string DeviceIdentifier::GetUid() { return Device::Id(); }

uint64_t StorageSupport::GetAvailableFreeSpace() { return Directory::FreeBytes(Folders::PersistentData()); }

}  // namespace game::services
