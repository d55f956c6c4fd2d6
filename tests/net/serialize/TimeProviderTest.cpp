/*
 * Checks a clock that is given a time and then moves on with the frames, and the conversion
 * between dates and Unix seconds. The default provider is shared by the whole program, so the test
 * that sets one also takes it away.
 */
#include "net/serialize/TimeProvider.h"

#include <gtest/gtest.h>

#include "platform/scene/SceneObject.h"
#include "platform/task/FrameLoop.h"

namespace game::net {
namespace {

TEST(TimeProvider, GoesOnWithTheFramesFromAGivenTime) {
    const auto clock = New<TimeProvider>();
    EXPECT_FALSE(clock->IsValid());
    EXPECT_THROW(clock->Time(), InvalidOperationException);
    const DateTime start(2024, 2, 28, 23, 59, 59);
    clock->SetAuthorizedTime(start);
    clock->timeScale = 2;
    FrameLoop::RunFrame(0.25f);
    clock->Tick();
    clock->timeAdd = 10;
    // The frame of 0.25 s counts double and timeAdd brings 10 s more, which makes 10.5 s and
    // carries the clock over midnight into 29 February.
    EXPECT_EQ(clock->Time(), start + TimeSpan(0, 0, 0, 10, 500));
    EXPECT_EQ(clock->TimeOffset().Offset(), TimeSpan());
    clock->SetAuthorizedTime(start);
    // A new time drops the half second gathered so far, but timeAdd stays.
    EXPECT_EQ(clock->Time(), start + TimeSpan(0, 0, 10));
}

TEST(DateTimeUtil, ConvertsUnixSecondsToMilliseconds) {
    // The fractions are powers of two and thus exact: 1/4096 s is 0.24 ms and rounds to 0, 1/1024
    // s is 0.98 ms and rounds to 1, or to -1 below zero.
    const std::pair<double, int64_t> cases[] = {
        {0, 0}, {0.000244140625, 0}, {0.0009765625, 1}, {-0.0009765625, -1}, {86400, 86'400'000}};
    for (const auto& [seconds, milliseconds] : cases) {
        const auto date = DateTimeUtil::FromUnixTimeStamp(seconds);
        EXPECT_EQ(date - DateTime(1970, 1, 1), TimeSpan(milliseconds * TimeSpan::TicksPerMillisecond))
            << seconds;
        EXPECT_EQ(DateTimeUtil::ToUnixTimeStamp(date), static_cast<double>(milliseconds) / 1000);
    }
    // That many seconds are over 31 million years, far past the range of a DateTime.
    EXPECT_THROW(DateTimeUtil::FromUnixTimeStamp(1e15), Exception);
}

TEST(DateTimeUtil, ElapsedTimeGoesByTheUsualClock) {
    // These two special dates give zero without asking a provider; an ordinary date throws when
    // none is set, as the end of the test shows.
    EXPECT_EQ(DateTimeUtil::GetElapsed(DateTimeUtil::NotStarted), TimeSpan());
    EXPECT_EQ(DateTimeUtil::GetElapsed(DateTimeUtil::Default), TimeSpan());
    const auto clock = New<TimeProvider>();
    clock->SetAuthorizedTime(DateTime(2024, 1, 2));
    TimeProvider::SetDefaultProvider(clock);
    EXPECT_EQ(DateTimeUtil::GetElapsed(DateTime(2024, 1, 1)), TimeSpan(24, 0, 0));
    TimeProvider::UnsetDefaultProvider();
    EXPECT_THROW(DateTimeUtil::GetElapsed(DateTime(2024, 1, 1)), InvalidOperationException);
    TimeProvider::UnsetDefaultProvider();
}

}  // namespace
}  // namespace game::net
