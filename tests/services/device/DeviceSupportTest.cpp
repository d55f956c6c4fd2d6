/*
 * Tests small device helpers that share no state with each other: date text, a calibrated clock,
 * performance classes, platform login and the store review request. The clock test switches the
 * static Time to virtual and the login test fills a static service slot, and each puts its change
 * back at the end.
 */
#include "services/device/DeviceSupport.h"

#include <gtest/gtest.h>

#include "platform/sdk/GameServices.h"
#include "platform/sdk/Sdk.h"
#include "platform/task/FrameLoop.h"
#include "platform/task/Time.h"
#include "services/device/PerformanceEstimation.h"
#include "services/device/PlatformGameLogin.h"
#include "services/device/StoreReviewRequest.h"
#include "services/device/SystemTime.h"
#include "tests/support/Frames.h"

namespace game::services {
namespace {

TEST(DeviceSupport, WritesDatesAlikeOnEveryDevice) {
    // The text is in UTC: 21:00 at an offset of nine hours becomes 12:00 with offset +00:00, with
    // seven digits for the fraction.
    EXPECT_EQ(DateTimeOffsetExtension::ToFixedCultureString({2024, 5, 1, 21, 0, 0, TimeSpan(9, 0, 0)}),
              "2024-05-01T12:00:00.0000000+00:00");
}

TEST(CalibratedClock, GoesOnFromTheTimeThatItWasTold) {
    // With virtual time the clock moves by the frame lengths alone: three frames of 0.5 s add
    // exactly 1500 ms to the calibrated value.
    Time::UseVirtualTime(true);
    const auto clock = New<UtcCalibrationDateTimeOffsetProvider>();
    clock->Calibration(1'700'000'000'000);
    for (int i = 0; i < 3; ++i) FrameLoop::RunFrame(0.5f);
    EXPECT_EQ(clock->Now().ToUnixTimeMilliseconds(), 1'700'000'001'500);
    Time::UseVirtualTime(false);
}

TEST(PerformanceEstimation, KnowsTheModelOrCountsTheFigures) {
    using enum SpecEstimation;
    struct Case {
        DeviceInfo info;
        SpecEstimation expected;
    };
    // Known models are judged by name, and a name that ends before its number gives Low. The two
    // "Other" devices differ only in the fifth value, where 4100 still gives Middle and 4099 gives
    // Low.
    for (const Case& c :
         {Case{{.DeviceModel = "Google Pixel 3a"}, Low}, Case{{.DeviceModel = "Google Pixel 6 Pro"}, High},
          Case{{.DeviceModel = "Google Pixel 10"}, Low}, Case{{.DeviceModel = "Google Pixel "}, Low},
          Case{{"Other", "", 8, 2400, 4100, 2599}, Middle}, Case{{"Other", "", 8, 2400, 4099, 2599}, Low}}) {
        EXPECT_EQ(PerformanceEstimation::EstimateAndroid(c.info), c.expected) << c.info.DeviceModel;
    }
    // The number after the family name decides, and the families have different limits: iPad8 is
    // Middle while iPhone10 is Low. A family without a number, or an unfamiliar name, gives
    // Unknown.
    for (const auto& [model, expected] :
         std::initializer_list<std::pair<const char*, SpecEstimation>>{{"iPhone13,2", Middle},
                                                                       {"iPhone14,5", High},
                                                                       {"iPhone10,6", Low},
                                                                       {"iPad7,11", Low},
                                                                       {"iPad8,1", Middle},
                                                                       {"iPod9,1", Low},
                                                                       {"iPhone", Unknown},
                                                                       {"Toaster", Unknown}}) {
        EXPECT_EQ(PerformanceEstimation::EstimateIOS({.DeviceModel = model}), expected) << model;
    }
    // These figures come from the machine that runs the test, so only their being present can be
    // checked.
    EXPECT_GT(PerformanceEstimation::GetDeviceInfo().ProcessorCount, 0);
    EXPECT_GT(PerformanceEstimation::GetDeviceInfo().SystemMemorySize, 0);
    EXPECT_NE(New<PerformanceEstimation>()->DevicePerformanceEstimate(), Unknown);
}

TEST(GooglePlatformLogin, APlayerWhoClosesTheWindowIsNotSignedIn) {
    const auto services = New<LocalGameServices>();
    Sdk<IGameServices>::Set(services);
    const auto login = New<GooglePlatformLogin>();
    // The second attempt fails like the first, but the services are activated only once for both.
    for (int i = 0; i < 2; ++i) {
        const auto result = test::Await(login->PlatformLogin());
        EXPECT_FALSE(result.Success);
        EXPECT_EQ(MessageOf(result.Error), "PlayGames Not Authenticated");
    }
    EXPECT_EQ(services->activations, 1);
    Sdk<IGameServices>::Set(nullptr);
}

TEST(StoreReviewRequest, EndsAlsoWithoutAStore) {
    int ends = 0;
    New<StoreReviewRequest>()->RequestStoreReview([&] { ++ends; });
    // No frame runs in between, so the callback has to come before RequestStoreReview returns.
    EXPECT_EQ(ends, 1);
}

}  // namespace
}  // namespace game::services
