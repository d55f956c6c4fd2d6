#pragma once

#include <cstdint>
#include <string_view>

namespace platform {

// The number that stands for the name of a state, a trigger or a parameter; 0 for none.
constexpr int32_t NameHash(std::string_view name) {
    uint32_t hash = ~0u;
    for (const char letter : name) {
        hash ^= static_cast<uint8_t>(letter);
        for (int bit = 0; bit < 8; ++bit) hash = hash >> 1 ^ (hash & 1 ? 0xEDB88320u : 0);
    }
    return hash == ~0u && !name.empty() ? 1 : static_cast<int32_t>(~hash);
}

}  // namespace platform
