#include "platform/task/Task.h"

#include <gtest/gtest.h>
#include <sanitizer/allocator_interface.h>

#include <thread>

#include "platform/task/Waits.h"
#include "platform/task/Watch.h"

namespace platform {
namespace {

class Tasks : public testing::Test {
protected:
    void SetUp() override {
        SetUnobservedFailureHandler(
            [this](std::exception_ptr error) { failures.push_back(MessageOf(error)); });
    }
    void TearDown() override {
        FrameLoop::EndAllWaits();
        SetUnobservedFailureHandler(nullptr);
    }
    std::vector<std::string> failures;
};

Task<int> Ready(int value) { co_return value; }
Task<int> Later(int value, int frames) {
    co_await wait::Frames(frames);
    co_return value;
}
Task<> Fail(std::string message, int frames) {
    if (frames > 0) co_await wait::Frames(frames);
    throw InvalidOperationException(message);
}

TEST_F(Tasks, WhoStillWaitsForAnAnswerAtTheEndIsLetGo) {
    // The question lives in the coroutine that waits for its answer, so nobody else could end it.
    const auto ask = []() -> Task<int> {
        const CompletionSource<int> answer;
        co_return co_await answer.Task();
    };
    const auto asked = ask();
    FrameLoop::EndAllWaits();
    EXPECT_TRUE(asked.IsCanceled());
}

// Else it would go on while the program ends around it, or come back in the next one.
TEST_F(Tasks, WhatAWorkerStillComputesIsWaitedForAtTheEnd) {
    const auto task = wait::OnWorker([] {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        return 7;
    });
    FrameLoop::EndAllWaits();
    EXPECT_TRUE(task.IsSucceeded());
}

TEST_F(Tasks, RunToTheirFirstRealWaitInsideTheCall) {
    std::string steps;
    static auto work = [](std::string& steps) -> Task<> {
        steps += "a";
        co_await Ready(1);
        steps += "b";
        co_await wait::Yield();
        steps += "c";
    };
    auto task = work(steps);
    EXPECT_EQ(steps, "ab");
    EXPECT_FALSE(task.IsCompleted());
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(steps, "abc");
    EXPECT_TRUE(task.IsSucceeded());
}

Task<int> SumOfReady(int count) {
    int sum = 0;
    for (int i = 0; i < count; ++i) sum += co_await Ready(1);
    co_return sum;
}
Task<int> Nested(int depth) {
    if (depth == 0) co_return co_await Later(7, 1);
    co_return co_await Nested(depth - 1);
}

TEST_F(Tasks, LongChainsDoNotGrowTheStack) {
    EXPECT_EQ(SumOfReady(100'000).GetResult(), 100'000);

    // Each source's completion resumes a coroutine that completes the next one.
    auto task = Nested(5'000);
    FrameLoop::RunFrame(0.1f);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(task.GetResult(), 7);
}

std::atomic<int> s_allocations{0};

TEST_F(Tasks, ASteadyFrameOfWaitingTasksAllocatesNothing) {
    static auto wait = [](CancellationToken token) -> Task<> {
        while (true) co_await wait::Yield(LoopTiming::Update, token);
    };
    CancellationTokenSource source;
    for (int i = 0; i < 10'000; ++i) wait(source.Token()).Forget();
    FrameLoop::RunFrames(3);
    static const int s_isCounting = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++s_allocations; }, [](const volatile void*) {});
    ASSERT_TRUE(s_isCounting);
    const int before = s_allocations;
    FrameLoop::RunFrames(3);
    EXPECT_EQ(s_allocations, before);
}

TEST_F(Tasks, WhoseWorkHasEndedMeanwhileIsNoFailure) {
    static int s_failures;
    s_failures = 0;
    SetUnobservedFailureHandler([](const std::exception_ptr&) { ++s_failures; });
    const auto touch = [](Ptr<Object> object) -> Task<> {
        co_await wait::Yield();
        (void)object->GetInstanceId();
    };
    auto object = New<Object>();
    const auto task = touch(object);
    touch(object).Forget();
    object = nullptr;
    FrameLoop::RunFrames(2);
    EXPECT_TRUE(task.IsCanceled());
    EXPECT_EQ(s_failures, 0);

    touch(nullptr).Forget();  // was never there
    FrameLoop::RunFrames(2);
    EXPECT_EQ(s_failures, 1);
    SetUnobservedFailureHandler(nullptr);
}

TEST_F(Tasks, CanBeAwaitedTwiceAndLater) {
    auto shared = Later(5, 1);
    static auto twice = [](Task<int> task) -> Task<int> { co_return co_await task + co_await task; };
    auto a = twice(shared);
    auto b = twice(shared);
    FrameLoop::RunFrames(2);
    EXPECT_EQ(a.GetResult() + b.GetResult(), 20);

    static auto text = []() -> Task<std::string> { co_return std::string(100, 'x'); };
    auto kept = text();
    wait::WithoutResult(kept).Forget();
    EXPECT_EQ(kept.GetResult().size(), 100u) << "an awaited copy leaves the value to the others";
    EXPECT_EQ(twice(shared).GetResult(), 10);
}

TEST_F(Tasks, ReportFailuresOnlyWhenNobodyAwaitsThem) {
    Fail("at once", 0).Forget();
    Fail("later", 1).Forget();
    FrameLoop::RunFrames(2);
    EXPECT_EQ(failures, (std::vector<std::string>{"at once", "later"}));

    failures.clear();
    static auto caller = []() -> Task<std::string> {
        try {
            co_await Fail("seen", 1);
        } catch (const InvalidOperationException& e) {
            co_return e.Message();
        }
        co_return "nothing";
    };
    auto task = caller();
    FrameLoop::RunFrames(2);
    EXPECT_EQ(task.GetResult(), "seen");

    CancellationTokenSource source;
    source.Cancel();
    wait::Frames(1, LoopTiming::Update, source.Token()).Forget();
    EXPECT_TRUE(failures.empty()) << "a cancellation is no failure";
}

class Worker : public Object {
public:
    explicit Worker(std::string& log) : _log(log) {}
    ~Worker() override { _log += "freed "; }
    Task<> Work() {
        co_await wait::Frames(2);
        _log += _name + " ";
    }
    void End() { MarkDestroyed(); }
    Task<> kept;

private:
    std::string& _log;
    std::string _name = "worked";
};

TEST_F(Tasks, KeepTheirObjectInMemory) {
    std::string log;
    auto worker = New<Worker>(log);
    worker->Work().Forget();
    Ptr<Worker> seen = worker;
    worker->End();
    worker.Reset();
    EXPECT_FALSE(seen);
    FrameLoop::RunFrames(3);
    EXPECT_EQ(log, "worked freed ");
}

TEST_F(Tasks, LetTheirObjectGoWhenTheyEndEvenIfItKeepsThem) {
    std::string log;
    auto worker = New<Worker>(log);
    worker->kept = worker->Work();
    worker.Reset();
    FrameLoop::RunFrames(3);
    EXPECT_EQ(log, "worked freed ");
}

TEST_F(Tasks, ComeBackFromAWorkerWithTheResult) {
    static auto work = []() -> Task<std::pair<bool, bool>> {
        const bool onWorker = !co_await wait::OnWorker([] { return IsMainThread(); });
        co_return std::pair(onWorker, IsMainThread());
    };
    auto task = work();
    while (!task.IsCompleted()) FrameLoop::RunFrame(0.01f);
    EXPECT_EQ(task.GetResult(), std::pair(true, true));
}

TEST_F(Tasks, EndWithACancellationWhenTheirSourceIsForgotten) {
    Task<int> task;
    {
        CompletionSource<int> source;
        task = source.Task();
    }
    EXPECT_TRUE(task.IsCanceled());

    CompletionSource<int> source;
    EXPECT_TRUE(source.TrySetResult(1));
    EXPECT_FALSE(source.TrySetResult(2));
    EXPECT_FALSE(source.TrySetCanceled());
    EXPECT_EQ(source.Task().GetResult(), 1);
}

struct Dialog : Object {
    CompletionSource<> closed;
    std::string answer = "long enough to lie in memory of its own";
};

TEST_F(Tasks, HearOfAForgottenSourceWhenItsOwnerIsWhollyGone) {
    auto dialog = New<Dialog>();
    std::string heard;
    static auto listen = [](Ptr<Dialog> dialog, std::string* heard) -> Task<> {
        if (co_await wait::IgnoringCancellation(dialog->closed.Task()))
            *heard = dialog.Get() ? dialog->answer : "gone";
    };
    listen(dialog, &heard).Forget();
    dialog.Reset();
    EXPECT_EQ(heard, "");
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(heard, "gone");
}

TEST_F(Tasks, AllKeepsOrderAndFailsAtTheFirstFailure) {
    std::vector<Task<int>> tasks;
    tasks.push_back(Later(1, 3));
    tasks.push_back(Later(2, 1));
    auto all = wait::All(std::move(tasks));
    FrameLoop::RunFrames(4);
    EXPECT_EQ(all.GetResult(), (std::vector<int>{1, 2}));

    auto failing = wait::All(wait::Frames(100), Fail("first", 1));
    FrameLoop::RunFrames(2);
    EXPECT_TRUE(failing.IsFaulted());
    EXPECT_THROW(failing.GetResult(), InvalidOperationException);

    auto any = wait::Any({wait::Frames(5), wait::Frames(2)});
    FrameLoop::RunFrames(3);
    EXPECT_EQ(any.GetResult(), 1u);
}

struct WaitCase {
    const char* name;
    std::function<Task<>()> start;
    int frames;  // after which it has ended, each 0.25 s long
};

TEST_F(Tasks, WaitsTakeTheirNumberOfFrames) {
    int calls = 0;
    const WaitCase cases[] = {
        {"yield", [] { return wait::Frames(0); }, 1},
        {"one frame", [] { return wait::Frames(1); }, 1},
        {"three frames", [] { return wait::Frames(3); }, 3},
        {"no time", [] { return wait::Seconds(0); }, 1},
        {"less than no time", [] { return wait::Milliseconds(-5); }, 1},
        {"a second", [] { return wait::Seconds(1); }, 4},
        {"less than a second in fixed steps",
         [] { return wait::Seconds(0.9f, false, LoopTiming::FixedUpdate); }, 4},
        {"second test", [&calls] { return wait::Until([&calls] { return ++calls == 2; }); }, 2},
    };
    for (const auto& c : cases) {
        auto task = c.start();
        int frames = 0;
        while (!task.IsCompleted() && frames < 10) {
            FrameLoop::RunFrame(0.25f);
            ++frames;
        }
        EXPECT_EQ(frames, c.frames) << c.name;
    }
}

TEST_F(Tasks, NoticeACancellationAtTheirNextPoint) {
    CancellationTokenSource source;
    auto task = wait::Frames(10, LoopTiming::Update, source.Token());
    source.Cancel();
    EXPECT_FALSE(task.IsCompleted());
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(task.IsCanceled());
    EXPECT_TRUE(wait::Frames(1, LoopTiming::Update, source.Token()).IsCanceled())
        << "cancelled before it began";
    EXPECT_TRUE(wait::WithToken(Fail("later", 1), source.Token()).IsCanceled());
    FrameLoop::RunFrames(2);
    EXPECT_TRUE(failures.empty()) << "of what was given up";
}

TEST_F(Tasks, ACancellationByAWorkerIsNoticedOnTheMainThread) {
    CancellationTokenSource source;
    const auto task = wait::WithToken(wait::Frames(10), source.Token());
    std::thread([source] { source.Cancel(); }).join();
    EXPECT_FALSE(task.IsCompleted());
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(task.IsCanceled());
}

TEST_F(Tasks, AWatchTellsChangesUntilItsOwnerIsGone) {
    struct Screen : Object {};
    auto screen = New<Screen>();
    int value = 1;
    std::vector<int> told;
    Watch(
        Ptr<Object>(screen), [&] { return value; }, [&](int now) { told.push_back(now); });
    FrameLoop::RunFrames(2);
    value = 2;
    FrameLoop::RunFrames(2);
    screen.Reset();
    value = 3;
    FrameLoop::RunFrames(2);
    EXPECT_EQ(told, (std::vector{1, 2}));
}

TEST(CancellationToken, LinkedSourcesAreCancelledWithEitherAndCostNothingAfterwards) {
    CancellationTokenSource a, b;
    auto linked = CancellationTokenSource::Linked(a.Token(), b.Token());
    int calls = 0;
    linked.Token().Register([&] { ++calls; });
    auto released = linked.Token().Register([&] { calls += 100; });
    released.Dispose();
    for (int i = 0; i < 1000; ++i) CancellationTokenSource::Linked(a.Token(), b.Token());
    b.Cancel();
    b.Cancel();
    EXPECT_TRUE(linked.IsCancellationRequested());
    EXPECT_FALSE(a.IsCancellationRequested());
    EXPECT_EQ(calls, 1);
    linked.Token().Register([&] { ++calls; });
    EXPECT_EQ(calls, 2) << "already cancelled: at once";
    EXPECT_FALSE(CancellationToken().CanBeCanceled());
    EXPECT_EQ(CancellationToken(), CancellationToken::None);
}

}  // namespace
}  // namespace platform
