#include "services/device/DeviceSupport.h"

#include <gtest/gtest.h>

#include "platform/task/FrameLoop.h"
#include "platform/task/Time.h"
#include "services/device/SystemTime.h"

namespace game::services {
namespace {

TEST(DeviceSupport, WritesDatesAlikeOnEveryDevice) {
    EXPECT_EQ(DateTimeOffsetExtension::ToFixedCultureString({2024, 5, 1, 21, 0, 0, TimeSpan(9, 0, 0)}),
              "2024-05-01T12:00:00.0000000+00:00");
}

TEST(CalibratedClock, GoesOnFromTheTimeThatItWasTold) {
    Time::UseVirtualTime(true);
    const auto clock = New<UtcCalibrationDateTimeOffsetProvider>();
    clock->Calibration(1'700'000'000'000);
    for (int i = 0; i < 3; ++i) FrameLoop::RunFrame(0.5f);
    EXPECT_EQ(clock->Now().ToUnixTimeMilliseconds(), 1'700'000'001'500);
    Time::UseVirtualTime(false);
}

}  // namespace
}  // namespace game::services
