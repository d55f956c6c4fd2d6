#pragma once

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/text/DateTime.h"

namespace game::services {

struct SystemTime {
    static int64_t TickCount();  // milliseconds since the program's start
};

struct IDateTimeOffsetProvider : Implements<IDisposable> {
    virtual DateTimeOffset Now() const = 0;
};

struct ICalibrationDateTimeOffsetProvider : Implements<IDateTimeOffsetProvider> {
    virtual void Calibration(int64_t timestamp) = 0;  // milliseconds since 1970
};

// Goes on from the time that it was told, whatever the player does to the device's clock.
class UtcCalibrationDateTimeOffsetProvider final : public Object,
                                                   public Implements<ICalibrationDateTimeOffsetProvider> {
public:
    UtcCalibrationDateTimeOffsetProvider();

    DateTimeOffset Now() const override;
    void Calibration(int64_t timestamp) override;
    void Dispose() override {}

private:
    int64_t _startTimestamp = 0;
    int64_t _startTickCount = 0;
};

}  // namespace game::services
