/*
 * Calls InParallel from two threads at once and checks that each index has been handled exactly
 * once when a call returns.
 */
#include "platform/thread/InParallel.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>
#include <vector>

namespace platform {

TEST(InParallel, DoesEachPieceOnceAlsoForSeveralAtATime) {
    const auto work = [] {
        for (int round = 0; round < 200; ++round) {
            // Sizes run from 0 to 16, so a call without work is covered too.
            std::vector<std::atomic<int>> done(size_t(round % 17));
            InParallel(int(done.size()), [&](int i) { ++done[size_t(i)]; });
            for (const auto& count : done) ASSERT_EQ(count, 1);
        }
    };
    std::thread other(work);
    work();
    other.join();
}

}  // namespace platform
