/*
 * Drives a pool of ints that logs its callbacks, which pins down their order, the limit of two
 * kept items and the reuse of the latest return.
 */
#include "platform/collection/ObjectPool.h"

#include <gtest/gtest.h>

#include <string>

namespace platform {
namespace {

TEST(ObjectPool, HandsOutWhatCameBackLastAndKeepsOnlySoMany) {
    std::string log;
    int last = 0;
    const auto note = [&log](const char* what) {
        return [&log, what](int item) { log += what + std::to_string(item) + " "; };
    };
    ObjectPool<int> pool({[&last] { return ++last; }, note("get"), note("release"), note("destroy")}, 2);
    pool.Preload(3);
    // Two items fit, so the third release is followed at once by its destruction.
    EXPECT_EQ(log, "get1 get2 get3 release1 release2 release3 destroy3 ");
    EXPECT_EQ(pool.Get(), 2);
    pool.Release(2);
    EXPECT_THROW(pool.Release(1), InvalidOperationException);
    log.clear();
    pool.Clear();
    EXPECT_EQ(log, "destroy1 destroy2 ");
    EXPECT_EQ(pool.Get(), 4);
}

}  // namespace
}  // namespace platform
