#pragma once

#include <string>

#include "platform/collection/Key.h"

namespace game::world {

// Under which markers and discoverers are kept in their area: a main dungeon's asset, or a dungeon's id.
struct AssetKey {
    std::string Value;

    static const AssetKey Empty;
    AssetKey() = default;
    AssetKey(std::string value) : Value(std::move(value)) {}
    AssetKey(const char* value) : Value(value) {}
    operator const std::string&() const { return Value; }
    bool IsEmpty() const { return Value.empty(); }
    bool operator==(const AssetKey& other) const { return Value == other.Value; }
    size_t GetHashCode() const { return platform::HashText(Value); }
};
inline const AssetKey AssetKey::Empty;

}  // namespace game::world
