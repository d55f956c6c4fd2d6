#pragma once

#include "net/serialize/TimeProvider.h"
#include "platform/object/Implements.h"

namespace test {

// A summer's noon that lasts until the test sets another time.
struct StandingClock final : platform::Object, platform::Implements<game::net::ITimeProvider> {
    platform::DateTime now{2025, 6, 15, 12, 0, 0, platform::DateKind::Utc};
    bool isValid = true;
    bool IsValid() const override { return isValid; }
    platform::DateTime Time() const override { return now; }
    platform::DateTimeOffset TimeOffset() const override { return platform::DateTimeOffset(now); }
};

}  // namespace test
