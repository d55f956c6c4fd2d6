/*
 * Checks that jobs reach worker threads, end with a state or a result, and hand work back to the
 * main thread. The tests fix the order between threads with a gate, with counters they spin on, or
 * by waiting for a job's completion, and read shared values only after that. The main-thread test
 * uses the shared instance and drives it with Update. The others make a manager of their own, or a
 * bare queue stepped by hand.
 */
#include "framework/core/JobManager.h"

#include <gtest/gtest.h>

#include "framework/core/AwaitableEnumerator.h"
#include "platform/thread/ManualResetEvent.h"

namespace game {
namespace {

using Job = TaskManager::Job;

// Keeps its worker busy until the gate opens.
Job Blocked(ManualResetEvent& gate, std::atomic<int>& begun) {
    // The lambda holds gate and counter by reference, so a test must declare both before its
    // JobManager, which is then destroyed first.
    return std::make_shared<TaskManager::Task>([&](TaskManager::Task&) {
        ++begun;
        gate.Wait();
    });
}
// Spins without a time limit, so a condition that never comes true hangs the test instead of
// failing it.
void WaitFor(const std::function<bool()>& condition) {
    while (!condition()) std::this_thread::yield();
}

TEST(JobManager, StartsWorkersOnlyWhileAllHaveWaitingJobs) {
    ManualResetEvent gate;
    std::atomic<int> begun = 0;
    JobManager jobs;
    EXPECT_EQ(jobs.ActiveThreadCount(), 0);
    EXPECT_EQ(jobs.ThreadSizeMax(), 7);
    jobs.AddProcessThreadTask(Blocked(gate, begun));
    // Once the job has begun it has left the queue, so the next one finds a busy worker with
    // nothing waiting.
    WaitFor([&] { return begun == 1; });
    jobs.AddProcessThreadTask(Blocked(gate, begun));  // nothing waits at the busy worker
    EXPECT_EQ(jobs.ActiveThreadCount(), 1);
    // Each turn starts with one waiting job at every worker. For worker 2 the first add therefore
    // starts a second thread, whose job raises begun to 2, and the second add waits behind it
    // without starting a third.
    for (int worker = 2; worker <= JobManager::PROCESS_THREAD_COUNT; ++worker) {
        jobs.AddProcessThreadTask(Blocked(gate, begun));
        WaitFor([&] { return begun == worker; });
        jobs.AddProcessThreadTask(Blocked(gate, begun));
        EXPECT_EQ(jobs.ActiveThreadCount(), worker);
    }
    // Every process worker now has one running and one waiting job, yet the limit holds and this
    // job has to queue. The IO job below still gets a thread of its own.
    jobs.AddProcessThreadTask(Blocked(gate, begun));
    EXPECT_EQ(jobs.ActiveThreadCount(), JobManager::PROCESS_THREAD_COUNT);
    jobs.AddIOThreadTask(Blocked(gate, begun));
    EXPECT_EQ(jobs.ActiveThreadCount(), JobManager::PROCESS_THREAD_COUNT + 1);
    // Lets the held workers out of their jobs before jobs is destroyed.
    gate.Set();
}

TEST(JobManager, RunsAnUnfinishedJobAgainBehindTheOthers) {
    class Stubborn final : public TaskManager::Task {
    public:
        explicit Stubborn(std::string& log) : Task([&log](Task&) { log += "callback "; }), _log(log) {}
        bool Process() override {
            _log += "try ";
            // False on the first try and true on the second, so the job needs exactly two turns.
            return ++_tries == 2;
        }
        std::string& _log;
        int _tries = 0;
    };
    std::string log;
    TaskManager queue;
    const auto stubborn = std::make_shared<Stubborn>(log);
    queue.AddTask(stubborn);
    queue.AddTask(std::make_shared<TaskManager::Task>([&](auto&) { log += "other "; }));
    // Each call takes one job. The first try fails and puts the job behind the other one, so the
    // second call logs "other" and the third finishes the job. The callback runs after the
    // unfinished try as well.
    queue.TaskProcess();
    EXPECT_FALSE(stubborn->IsCompleted());
    queue.TaskProcess();
    queue.TaskProcess();
    EXPECT_TRUE(stubborn->IsCompleted());
    EXPECT_EQ(log, "try callback other try callback ");
}

TEST(JobManager, AFailingJobEndsAsFailedWithoutItsCallback) {
    bool called = false;
    JobManager jobs;
    // The exception is thrown on the worker and must become the job's state. The wait below has to
    // return for a failed job too.
    const auto job = jobs.AddCreateTask<int>(
        []() -> std::optional<int> { throw FormatException("no number"); }, [&](auto&) { called = true; });
    job->WaitForCompletion();
    EXPECT_TRUE(job->IsFailed());
    EXPECT_FALSE(job->IsSucceeded());
    EXPECT_FALSE(called);
}

TEST(JobManager, ReadyMadeJobsComputeOnAWorker) {
    // Starts as true, so the check below also fails if the callback never ran.
    std::atomic<bool> onMain = true;
    JobManager jobs;
    const auto md5 =
        jobs.AddCreateDataTaskMD5Text({'a', 'b', 'c'}, 0, [&](auto&) { onMain = IsMainThread(); });
    const auto json = jobs.AddCreateTaskJsonToObject<std::vector<int>>("[1,2,3]");
    const auto packed = jobs.AddCreateTaskSerializeObject(std::vector<int>{4, 5});
    const auto squeezed = jobs.AddCreateTaskGZDeflate(1000, Bytes(500, 7));
    // The jobs have different result types, and the cast to Job lets one list hold them. Results
    // are read only after this wait.
    for (const Job& job : {Job(md5), Job(json), Job(packed), Job(squeezed)}) job->WaitForCompletion();
    EXPECT_EQ(md5->Result(), "900150983cd24fb0d6963f7d28e17f72");
    // Holds only if the callback has run by the time WaitForCompletion returns.
    EXPECT_FALSE(onMain);
    EXPECT_EQ(json->Result(), (std::vector{1, 2, 3}));
    const auto xml = jobs.AddCreateTaskXmlSerializeObject(std::vector<int>{6});
    xml->WaitForCompletion();
    const auto fromXml = jobs.AddCreateTaskXmlDeserializeObject<std::vector<int>>(*xml->Result());
    const auto unpacked = jobs.AddCreateTaskDeserializeObject<std::vector<int>>(*packed->Result());
    const auto swollen = jobs.AddCreateTaskGZInflate(500, *squeezed->Result());
    // The data is 500 bytes long, so a size of 500 just suffices and 499 is one byte short.
    const auto tooLarge = jobs.AddCreateTaskGZInflate(499, *squeezed->Result());
    for (const Job& job : {Job(fromXml), Job(unpacked), Job(swollen), Job(tooLarge)})
        job->WaitForCompletion();
    EXPECT_EQ(fromXml->Result(), std::vector{6});
    EXPECT_EQ(unpacked->Result(), (std::vector{4, 5}));
    EXPECT_EQ(swollen->Result(), Bytes(500, 7));
    EXPECT_FALSE(tooLarge->IsSucceeded());
}

TEST(JobManager, BringsWorkToTheMainThreadOneItemAFrame) {
    auto& jobs = *JobManager::GetInstance();
    std::string log;
    std::atomic<int> returned = 0;
    // On the main thread the action needs no Update: its text comes before that of both workers.
    EXPECT_TRUE(TaskUtility::MainThreadAction([&] { log += "now "; }));
    for (int i = 0; i < 2; ++i) {
        TaskUtility::ThreadPoolAction([&] {
            // Holds the worker until an Update has run the action, so returned rises only
            // afterwards. The log is written on the main thread alone and needs no lock.
            if (TaskUtility::MainThreadAction([&] { log += IsMainThread() ? "main " : "elsewhere "; }))
                ++returned;
        });
    }
    for (int frame = 1; frame <= 2; ++frame) {
        const auto before = log.size();
        // Updates until one more entry appears. If an Update ran both waiting actions, the exact
        // comparison below would fail in the first frame.
        WaitFor([&] {
            jobs.Update();
            return log.size() > before;
        });
        EXPECT_EQ(log, frame == 1 ? "now main " : "now main main ");
        // The workers use returned by reference, so both must be past it before the test's locals
        // go.
        WaitFor([&] { return returned == frame; });
    }
}

TEST(JobManager, ItsEndLeavesNobodyWaiting) {
    ManualResetEvent isRunning;
    // Starts as true, so that only a refused callback can make it false.
    std::atomic<bool> wasRun = true;
    JobManager jobs;
    jobs.AddProcessThreadTask(std::make_shared<TaskManager::Task>([&](auto&) {
        isRunning.Set();
        wasRun = jobs.WaitMainThreadTaskCallback([](auto&) {});  // no frame comes any more
    }));
    // The worker must be inside its job before the next one is added, otherwise that one could run
    // instead of staying queued.
    isRunning.Wait();
    const auto queued = std::make_shared<TaskManager::Task>();
    jobs.AddProcessThreadTask(queued);
    // Has to release the worker from its wait and fail the queued job. The check of wasRun follows
    // directly, so the worker must have left its job when this returns.
    jobs.EndThread();
    EXPECT_FALSE(wasRun);
    queued->WaitForCompletion();
    EXPECT_TRUE(queued->IsFailed());
    EXPECT_EQ(jobs.ActiveThreadCount(), 0);
}

}  // namespace
}  // namespace game
