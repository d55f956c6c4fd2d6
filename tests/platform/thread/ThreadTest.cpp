/*
 * Checks how work crosses threads: calls posted to the main thread, work handed to the pool, an
 * event that threads wait on, and a thread's priority. Posted calls stay queued until the test
 * calls RunPostedCalls, so the thread that runs the tests has to count as the main one. Lambdas
 * capture locals by reference, which is why the tests join or wait before they return.
 */
#include "platform/thread/Thread.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <vector>

#include "platform/object/Exception.h"
#include "platform/thread/MainThread.h"
#include "platform/thread/ManualResetEvent.h"
#include "platform/thread/ThreadPool.h"

namespace platform {
namespace {

using namespace std::chrono_literals;

TEST(MainThread, RunsPostedCallsInOrderAndOnlyThoseOfBefore) {
    std::vector<int> ran;
    PostToMain([&] {
        ran.push_back(1);
        // Posted while a round is already running, so it waits for the next RunPostedCalls and 4
        // appears in the second check alone.
        PostToMain([&] { ran.push_back(4); });
        throw InvalidOperationException("the next call runs all the same");
    });
    Thread worker("poster", [&] {
        EXPECT_FALSE(IsMainThread());
        PostToMain([&] { ran.push_back(IsMainThread() ? 2 : -1); });
    });
    worker.Join();
    PostToMain([&] { ran.push_back(3); });
    RunPostedCalls();
    EXPECT_EQ(ran, (std::vector{1, 2, 3}));
    RunPostedCalls();
    EXPECT_EQ(ran, (std::vector{1, 2, 3, 4}));
}

TEST(MainThread, APostedCallMayRunTheOthersItself) {
    std::vector<int> ran;
    PostToMain([&] {
        // The inner round takes the call that is still queued, so 2 lands before 1.
        RunPostedCalls();
        ran.push_back(1);
    });
    PostToMain([&] { ran.push_back(2); });
    RunPostedCalls();
    EXPECT_EQ(ran, (std::vector{2, 1}));
}

TEST(ThreadPool, WorkThatBlocksDoesNotStarveTheRest) {
    ManualResetEvent open, done;
    std::atomic<int> blocked = 0;
    // Twelve pieces of work block at the same time, and the thirteenth must still get a thread.
    for (int i = 0; i < 12; ++i) {
        ThreadPool::Run([&] {
            open.Wait();
            if (++blocked == 12) done.Set();
        });
    }
    ManualResetEvent ran;
    ThreadPool::Run([&] { ran.Set(); });
    EXPECT_TRUE(ran.Wait(10s));
    open.Set();
    EXPECT_TRUE(done.Wait(10s));
}

TEST(ThreadPool, AFailureEndsOnlyItsOwnWork) {
    ManualResetEvent ran;
    ThreadPool::Run([] { throw InvalidOperationException("only this one"); });
    ThreadPool::Run([&] { ran.Set(); });
    EXPECT_TRUE(ran.Wait(10s));
}

TEST(ManualResetEvent, StaysOpenUntilReset) {
    ManualResetEvent event;
    EXPECT_FALSE(event.Wait(1ms));
    event.Set();
    event.Wait();
    EXPECT_TRUE(event.Wait(0ms));
    event.Reset();
    EXPECT_FALSE(event.IsSet());
}

TEST(Thread, RunsAtItsOwnPriority) {
    constexpr int c_lowest = 19;  // where the tests may run themselves beside other work
    int niceness = -1;
    Thread("a name that is far too long", [&] { niceness = nice(0); }).Join();
    // From niceness 0 this expects 5; from 17 the limit holds it at 19.
    EXPECT_EQ(niceness, std::min(nice(0) + 5, c_lowest));
}

}  // namespace
}  // namespace platform
