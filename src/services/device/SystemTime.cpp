/*
 * Tells the time by adding the ticks since the last calibration to the timestamp given then.
 */
#include "services/device/SystemTime.h"

#include <cmath>

#include "platform/task/Time.h"

namespace game::services {

int64_t SystemTime::TickCount() { return std::llrint(Time::SinceStart() * 1000); }

UtcCalibrationDateTimeOffsetProvider::UtcCalibrationDateTimeOffsetProvider() {
    // The device's clock serves as the starting point until somebody calibrates with another time.
    Calibration(DateTimeOffset::UtcNow().ToUnixTimeMilliseconds());
}

DateTimeOffset UtcCalibrationDateTimeOffsetProvider::Now() const {
    // Calibrated with 1000000 at tick 5000, it gives 1002500 at tick 7500.
    return DateTimeOffset::FromUnixTimeMilliseconds(SystemTime::TickCount() + _startTimestamp -
                                                    _startTickCount);
}

void UtcCalibrationDateTimeOffsetProvider::Calibration(int64_t timestamp) {
    _startTimestamp = timestamp;
    _startTickCount = SystemTime::TickCount();
}

}  // namespace game::services
