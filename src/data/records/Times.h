#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/text/DateTime.h"

namespace game::data {

// Dates of records are universal times.
inline DateTimeOffset Utc(DateTime time) { return DateTimeOffset(time.WithKind(DateKind::Utc)); }
inline std::optional<DateTimeOffset> Utc(const std::optional<DateTime>& time) {
    return time ? std::optional(Utc(*time)) : std::nullopt;
}

}  // namespace game::data
