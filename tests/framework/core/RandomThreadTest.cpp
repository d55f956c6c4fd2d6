/*
 * Lets many threads use the same semaphore, cancellation source, observable value, log and job
 * manager at once, and checks the sums afterwards. In each of the first 40 frames the main thread
 * starts one Work on the thread pool and one Compute, and it goes on running frames until ended
 * has caught up with begun. Workers depend on those frames, because some of their steps wait for
 * the main thread. Only then are the counters in Shared compared.
 */
#include <gtest/gtest.h>

#include <random>

#include "framework/async/Cancellation.h"
#include "framework/collections/WorkList.h"
#include "framework/core/JobManager.h"
#include "platform/log/Log.h"
#include "platform/object/Event.h"
#include "platform/thread/ManualResetEvent.h"
#include "platform/thread/ThreadPool.h"
#include "tests/support/Seeds.h"

namespace game {
namespace {

// What threads share at the same time.
struct Shared {
    Semaphore semaphore{2};
    std::atomic<int> inside = 0;
    AppTaskContext context;
    CancellationTokenSource source;
    // Callbacks that ran, and callbacks that were registered. The two must agree after the last
    // Cancel.
    std::atomic<int> canceled = 0, registered = 0;
    ObservableValue<int> value;
    std::atomic<int> begun = 0, ended = 0;  // pieces of work
};

struct LogSilence final : Object, Implements<ILogHandler> {
    void Handle(LogEntry entry) override {}
};

// Takes a plain pointer. The test counts this as begun work and keeps Shared alive until ended has
// caught up.
Task<> Compute(Shared* shared, int size) {
    const int result = co_await wait::OnWorker([size] { return size * 2; });
    EXPECT_TRUE(IsMainThread());
    EXPECT_EQ(result, size * 2);
    ++shared->ended;
}

// Each call has a generator of its own, so the threads share no random state.
void Work(const std::shared_ptr<Shared>& shared, uint32_t seed) {
    std::mt19937 random(seed);
    for (int i = 0; i < 20; ++i) {
        switch (random() % 12) {
            case 0:
                if (auto entry = shared->semaphore.GetSemaphore()) {
                    // Counted up after entering and down before releasing. In the other order a
                    // third thread could enter early and push the count above 2.
                    EXPECT_LE(++shared->inside, 2);
                    --shared->inside;
                    shared->semaphore.ReleaseSemaphore(entry);
                }
                break;
            case 1: {
                ++shared->registered;
                // The registration goes out of scope without Dispose and its callback must still
                // run. If the source is already cancelled, the callback must run as well, or the
                // final counts would differ.
                auto registration = shared->source.Token().Register([shared] { ++shared->canceled; });
                break;
            }
            case 2: {
                auto registration = shared->source.Token().Register([] {});
                // Another thread may be cancelling the source at this very moment.
                registration.Dispose();
                break;
            }
            case 3: {
                const auto linked = CancellationTokenSource::Linked(shared->source.Token(),
                                                                    GlobalTask::GetCancellationToken());
                auto registration = linked.Token().Register([] {});
                break;
            }
            case 4:
                // One step in 12 * 50 = 600 cancels. Forty calls of 20 steps make 800 steps a
                // seed, so roughly one cancel falls somewhere in the middle.
                if (random() % 50 == 0) shared->source.Cancel();
                break;
            case 5:
                // Raised before the action is posted, and while this Work itself is still counted
                // as open, so the main loop cannot stop before the action has run.
                ++shared->begun;
                PostToMain([shared] { ++shared->ended; });
                break;
            case 6:
                shared->value.Set(static_cast<int>(random() % 5));
                break;
            case 7: {
                const WorkList<int> list;
                list->assign(10, 1);
                break;
            }
            case 8:
                if (const auto job = JobManager::GetInstance(false)->AddCreateTask<int>([] { return 3; })) {
                    job->WaitForCompletion();
                    // EndThread may hit the manager while the job waits. The job may then fail,
                    // but it must end, and in exactly one of the two states.
                    EXPECT_EQ(job->IsSucceeded(), !job->IsFailed());
                }
                break;
            case 9:
                // Waits for an Update on the main thread. The return value is ignored because
                // EndThread may refuse the action.
                TaskUtility::MainThreadAction([] { EXPECT_TRUE(IsMainThread()); });
                break;
            case 10:
                Log::Info("a line");
                break;
            default:
                shared->context.GetSemaphore(&shared->inside + random() % 3);
        }
    }
    ++shared->ended;
}

TEST(RandomThreads, ShareOnlyWhatIsMadeForIt) {
    // Made here first, as the workers pass false when they ask for it.
    JobManager::GetInstance();
    Log::SetHandler(New<LogSilence>());
    for (const auto seed : platform::Seeds(20)) {
        std::mt19937 random(seed);
        const auto shared = std::make_shared<Shared>();
        const auto token = shared->source.Token();
        // A plain int without a lock, so it relies on the subscriber not being called by two
        // threads at a time.
        int heard = 0;
        shared->value.Subscribe([&](int) { ++heard; });
        // At least 40 frames, then as many as the open work needs. The limit below turns a piece
        // that never ends into a failure instead of a hang.
        for (int frame = 0; frame < 40 || shared->ended < shared->begun; ++frame) {
            ASSERT_LT(frame, 100'000) << "with seed " << seed;
            if (frame < 40) {
                // One for Work and one for Compute, counted before either can end.
                shared->begun += 2;
                // The seed is drawn here on the main thread, so the generator is not touched by
                // the pool.
                ThreadManager::AddThreadPoolAction(
                    [shared, each = static_cast<uint32_t>(random())] { Work(shared, each); });
                Compute(shared.get(), frame).Forget();
            }
            // Swaps the handler while workers may be writing to the old one.
            if (frame % 10 == 0) Log::SetHandler(New<LogSilence>());
            // Ends the job threads in frames 0, 13, 26 and so on, while workers may be waiting for
            // jobs or main-thread actions. The manager must go on working afterwards.
            if (frame % 13 == 0) JobManager::GetInstance()->EndThread();
            JobManager::GetInstance()->Update();
            FrameLoop::RunFrame(0.02f);
        }
        // Runs the callbacks still registered, so that both counts can be compared even if no
        // worker has cancelled.
        shared->source.Cancel();
        EXPECT_EQ(shared->canceled, shared->registered);
        EXPECT_EQ(shared->semaphore.SemaphoreUsage(), 0);
        ASSERT_FALSE(testing::Test::HasFailure()) << "with seed " << seed;
    }
    Log::SetHandler(nullptr);
    JobManager::Destroy();
}

}  // namespace
}  // namespace game
