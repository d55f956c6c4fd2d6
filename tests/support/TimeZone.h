#pragma once

#include <time.h>

#include <optional>

#include "tests/support/TemporaryFolder.h"

namespace test {

// Runs a test in another place of the world, as in "Asia/Tokyo".
class TimeZone {
public:
    explicit TimeZone(const char* name) {
        _zone.emplace("TZ", name);
        tzset();
    }
    ~TimeZone() {
        _zone.reset();
        tzset();
    }

private:
    std::optional<Environment> _zone;
};

}  // namespace test
