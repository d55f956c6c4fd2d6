#pragma once

#include "data/records/Times.h"

namespace game::data {

// Both ends belong to the period; one that is absent is open.
inline bool IsInPeriod(const DateTimeOffset& now, const std::optional<DateTime>& start,
                       const std::optional<DateTime>& end) {
    return Utc(start).value_or(DateTimeOffset::MinValue) <= now &&
           now <= Utc(end).value_or(DateTimeOffset::MaxValue);
}

}  // namespace game::data
