#include <gtest/gtest.h>

#include "app/downloads/MasterFileTimeoutManager.h"

namespace game::app {
namespace {

TEST(MasterFileTimeout, LargeFilesGetMoreTimeAndFewerAttempts) {
    constexpr int64_t megabyte = 1024 * 1024;
    struct Case {
        int64_t size;
        int timeout, attempts, told;
    };
    for (const auto& [size, timeout, attempts, told] :
         {Case{0, 4, 4, 4}, Case{megabyte, 4, 4, 4}, Case{megabyte + 1, 5, 4, 4},
          Case{20 * megabyte, 23, 2, 2}, Case{100 * megabyte, 60, 1, 0}}) {
        MasterFileTimeoutManager timeouts;
        timeouts.InitializeFileTimeout("a", size);
        EXPECT_EQ(timeouts.GetFileTimeout("a"), timeout);
        EXPECT_EQ(timeouts.GetMaxRetryCount("a"), told);
        while (!timeouts.IsMaxRetryReached("a")) timeouts.IncrementTimeout("a");
        EXPECT_EQ(timeouts.GetRetryCount("a"), attempts) << size;
    }
}

TEST(MasterFileTimeout, UnknownFilesHaveTheShortestTime) {
    MasterFileTimeoutManager timeouts;
    timeouts.IncrementTimeout("b");
    EXPECT_EQ(timeouts.GetFileTimeout("b"), 3);
    EXPECT_EQ(timeouts.GetRetryCount("b"), 0);
    EXPECT_EQ(timeouts.GetMaxRetryCount("b"), 5);
}

}  // namespace
}  // namespace game::app
