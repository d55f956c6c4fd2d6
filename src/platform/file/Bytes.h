/*
 * Shows text as bytes and bytes as text without copying, so the result is valid only while the
 * memory behind it lives unmoved.
 */
#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace platform {

using Bytes = std::vector<uint8_t>;
using ByteView = std::span<const uint8_t>;  // takes Bytes as they are

inline ByteView BytesOf(std::string_view text) {
    return {reinterpret_cast<const uint8_t*>(text.data()), text.size()};
}
inline std::string_view TextOf(ByteView bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

}  // namespace platform
