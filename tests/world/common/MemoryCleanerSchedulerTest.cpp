/*
 * Drives the scheduler with a clock that moves only when the test moves it, so that an interval
 * can be met to the second.
 */
#include "world/common/MemoryCleanerScheduler.h"

#include <gtest/gtest.h>

namespace game::world {
namespace {

class Clock final : public Object, public Implements<net::ITimeProvider> {
public:
    DateTimeOffset now = DateTimeOffset::Now();
    bool IsValid() const override { return true; }
    platform::DateTime Time() const override { return platform::DateTime::Now(); }
    DateTimeOffset TimeOffset() const override { return now; }
};

class Cleaner final : public Object, public Implements<IMemoryCleaner> {
public:
    int runs = 0;
    bool fails = false;
    Task<> ClearAsync(bool, CancellationToken) override {
        ++runs;
        if (fails) throw InvalidOperationException("busy");
        co_return;
    }
};

TEST(MemoryCleanerScheduler, CleansWhenTheIntervalIsOver) {
    const auto clock = New<Clock>();
    const auto cleaner = New<Cleaner>();
    const auto scheduler = New<MemoryCleanerScheduler>(clock);
    scheduler->Register(cleaner, 600);
    const auto after = [&](int seconds) {
        clock->now = clock->now + TimeSpan::FromSeconds(seconds);
        scheduler->Execute().GetResult();
        return cleaner->runs;
    };
    EXPECT_EQ(after(599), 0);
    // A run is due at exactly 600 seconds and starts the interval anew, so another 599 aren't
    // enough.
    EXPECT_EQ(after(1), 1);
    EXPECT_EQ(after(599), 1);
    cleaner->fails = true;
    EXPECT_EQ(after(1), 2);
    // The exception doesn't come out of Execute, and a failed run starts no new interval: the
    // cleaner is due again with no time gone.
    EXPECT_EQ(after(0), 3) << "the last one failed";
    scheduler->Unregister(cleaner);
    EXPECT_EQ(after(1000), 3);
}

}  // namespace
}  // namespace game::world
