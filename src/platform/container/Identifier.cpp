#include "platform/container/Identifier.h"

#include <functional>

namespace platform {

size_t Identifier::Hash() const {
    return std::hash<std::string_view>()(_text) ^ std::hash<const void*>()(_enumeration) * 31 ^
           static_cast<size_t>(_value);
}

std::string Identifier::ToString() const {
    if (_enumeration) return std::string(_enumeration->Name()) + " " + std::to_string(_value);
    return _text.empty() ? std::string() : "\"" + std::string(_text) + "\"";
}

}  // namespace platform
