#include "platform/web/Headers.h"

#include <strings.h>

namespace platform {
namespace {

bool IsSameName(std::string_view a, std::string_view b) {
    return a.size() == b.size() && strncasecmp(a.data(), b.data(), a.size()) == 0;
}

}  // namespace

const std::string* Headers::Find(std::string_view name) const {
    for (const auto& line : _lines) {
        if (IsSameName(line.first, name)) return &line.second;
    }
    return nullptr;
}

void Headers::Set(std::string_view name, std::string value) {
    if (const auto* found = Find(name)) {
        const_cast<std::string&>(*found) = std::move(value);
    } else {
        _lines.emplace_back(name, std::move(value));
    }
}

void Headers::Append(std::string_view name, std::string_view value) {
    if (const auto* found = Find(name)) {
        const_cast<std::string&>(*found).append(", ").append(value);
    } else {
        _lines.emplace_back(name, value);
    }
}

}  // namespace platform
