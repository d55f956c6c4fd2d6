#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "framework/Platform.h"
#include "platform/text/Format.h"

namespace game {

// A blank counts as content.
inline bool IsNullOrEmpty(std::string_view self) { return self.empty(); }
inline bool IsNullOrEmpty(const std::string& self) { return self.empty(); }
inline bool IsNullOrEmpty(const char* self) { return !self || !*self; }
inline bool IsNullOrEmpty(const std::optional<std::string>& self) { return !self || self->empty(); }
inline std::string Safety(std::optional<std::string> self) { return std::move(self).value_or(std::string()); }

// "{0}" is the first one.
template <class... Args>
std::string Replacement(std::string_view self, const Args&... args) {
    return Format(self, args...);
}
// Cuts after so many letters as a reader counts them: accents belong to their letter.
std::string TrancationString(std::string_view self, int remainSize, std::string_view suffix = {});
std::string InsertAllBetween(std::string_view self, std::string_view insert);  // "a-b-c"
std::string ReplaceFirst(std::string_view self, std::string_view search, std::string_view replace);

// The first letter in the other case: "ItemId" and "itemId".
std::string LowerHead(std::string_view self);
std::string UpperHead(std::string_view self);

// False, and the default value, for what can't be read.
template <class T>
bool ParseTo(std::string_view self, T& result) {
    const auto parsed = TryParse<T>(self);
    result = parsed.value_or(T());
    return parsed.has_value();
}

inline bool FastStartsWith(std::string_view text, std::string_view value) { return text.starts_with(value); }
inline bool FastEndsWith(std::string_view text, std::string_view value) { return text.ends_with(value); }

// "1,234,567".
template <class T>
std::string ToNumberFixedCultureString(T self) {
    return ToText(self, "N0");
}

}  // namespace game
