/*
 * Checks timed waits, locks, cancellation, activities and restartable runs by driving the frame
 * loop by hand, so that a duration becomes an exact number of frames. The fixture switches to
 * virtual time, and its frame counter steps the loop until a task is done. Failures that nobody
 * awaits go through a handler into a list that tests compare with the messages they expect. Time,
 * scenes, waits and the global task state outlive a test, so they are put back after it.
 */
#include <gtest/gtest.h>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/core/TimeEx.h"
#include "platform/object/Implements.h"
#include "platform/scene/EngineScene.h"

namespace game {
namespace {

using Result = AppTask::BreakableActionResult;

class Async : public testing::Test {
protected:
    void SetUp() override {
        Time::UseVirtualTime(true);
        SetUnobservedFailureHandler([this](std::exception_ptr e) { failures.push_back(MessageOf(e)); });
    }
    // The handler captures this fixture and has to go before the fixture does. It goes last, so a
    // failure that surfaces while scenes and waits are ended still finds a live list.
    void TearDown() override {
        TimeEx::SetGameTimeFunc();
        Time::SetScale(1);
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        GlobalTask::ResetTask();
        SetUnobservedFailureHandler(nullptr);
    }
    // Counts the frames a task still needs: 0 if it is already complete, 100 if it is not done by
    // then, which the tests read as never. The default step of 0.25 has an exact binary form, so
    // four frames make exactly one second.
    template <class T>
    static int FramesOf(const Task<T>& task, float delta = 0.25f) {
        int frames = 0;
        for (; !task.IsCompleted() && frames < 100; ++frames) FrameLoop::RunFrame(delta);
        return frames;
    }
    std::vector<std::string> failures;
};

TEST_F(Async, TimedActionsReportTheirProgress) {
    const AppTask app;
    std::vector<float> seen;
    const auto note = [&](float p) { seen.push_back(p); };
    EXPECT_EQ(FramesOf(app.ActionForSeconds(1, note)), 4);
    EXPECT_EQ(std::exchange(seen, {}), (std::vector<float>{0, 0.25f, 0.5f, 0.75f, 1}));
    EXPECT_EQ(FramesOf(app.DelaySecond(1, TimeMode::Default)), 5);
    EXPECT_EQ(FramesOf(app.ActionForFrames(4, note)), 4);
    EXPECT_EQ(std::exchange(seen, {}), (std::vector<float>{0, 0.25f, 0.5f, 0.75f, 1}));
    // With no frames to run, the action reports its end at once and skips the 0.
    EXPECT_EQ(FramesOf(app.ActionForFrames(0, note)), 0);
    EXPECT_EQ(seen, (std::vector<float>{1}));
    EXPECT_EQ(FramesOf(app.DelaySecond(0.5f)), 2);
    EXPECT_EQ(FramesOf(app.DelaySecond(1e9f)), 100) << "more milliseconds than an integer holds";
}

TEST_F(Async, EachTimeModeStandsStillForItsOwnReasons) {
    bool paused = false, inEvent = false;
    // The third function doubles the speed of game time. A frame of 0.25 s then counts as 0.5 s,
    // so one second is full after two frames and the delay ends in the third; without the doubling
    // four frames fill it and the fifth ends the delay.
    TimeEx::SetGameTimeFunc([&] { return paused; }, [&] { return inEvent; }, [] { return 2.0f; });
    const AppTask app;
    struct Case {
        TimeMode mode;
        int running, scaleZero, whilePaused, duringEvent;  // frames of 0.25 s for one second; 100 = never
    };
    const Case cases[] = {
        {TimeMode::Default, 5, 100, 5, 5},
        {TimeMode::GameTime, 3, 100, 100, 3},
        {TimeMode::GamePlayTime, 3, 100, 100, 100},
        {TimeMode::IgnoreTimeScale, 5, 5, 5, 5},
        {TimeMode::IgnoreTimeScaleGameTime, 5, 5, 100, 5},
        {TimeMode::IgnoreTimeScaleGamePlayTime, 5, 5, 100, 100},
    };
    for (const auto& c : cases) {
        const auto name = static_cast<int>(c.mode);
        EXPECT_EQ(FramesOf(app.DelaySecond(1, c.mode)), c.running) << name;
        Time::SetScale(0);
        EXPECT_EQ(FramesOf(app.DelaySecond(1, c.mode)), c.scaleZero) << name;
        Time::SetScale(1);
        paused = true;
        EXPECT_EQ(FramesOf(app.DelaySecond(1, c.mode)), c.whilePaused) << name;
        paused = false;
        inEvent = true;
        EXPECT_EQ(FramesOf(app.DelaySecond(1, c.mode)), c.duringEvent) << name;
        inEvent = false;
    }
}

TEST_F(Async, ABreakableActionTellsWhatEndedIt) {
    const AppTask app;
    EXPECT_EQ(
        app.BreakableActionForSeconds(1, [](float) -> std::optional<bool> { return false; }).GetResult(),
        Result::Breaked);
    // The function returns true for 0, 0.25, 0.5 and 0.75 and false at 1, so break and expiry fall
    // on the same frame, and the break wins.
    auto late = app.BreakableActionForSeconds(1, [](float p) -> std::optional<bool> { return p < 1; });
    EXPECT_EQ(FramesOf(late), 4);
    EXPECT_EQ(late.GetResult(), Result::Breaked);

    auto inTime = app.BreakableActionForSeconds(2, wait::Seconds(0.5f));
    FramesOf(inTime);
    EXPECT_EQ(inTime.GetResult(), Result::Breaked);
    static auto fail = []() -> Task<> {
        co_await wait::Yield();
        throw InvalidOperationException("broken");
    };
    // A breaking task that fails does not count as a break: the action runs its full four frames
    // and expires, and the error goes to the unobserved handler.
    auto failing = app.BreakableActionForSeconds(1, fail());
    EXPECT_EQ(FramesOf(failing), 4);
    EXPECT_EQ(failing.GetResult(), Result::Expired);
    EXPECT_EQ(failures, std::vector<std::string>{"broken"});
}

TEST_F(Async, AFastWaitCompletesAtOnceEvenForAnOwnerThatHasEnded) {
    CancellationTokenSource ended;
    ended.Cancel();
    const AppTask app(nullptr, ended.Token());
    // The fast wait lets a condition that already holds win over the owner's cancelled token; the
    // plain wait lets the token win, so the same condition gives two outcomes.
    EXPECT_TRUE(app.FastWaitUntil([] { return true; }).IsSucceeded());
    EXPECT_TRUE(app.WaitUntil([] { return true; }).IsCanceled());
    EXPECT_THROW(app.FastWaitWhile([] { return false; }, ended.Token()).Forget(), OperationCanceledException);
}

TEST_F(Async, ReadersShareAndAWriterIsAlone) {
    const AppTask app(std::make_shared<AppTaskContext>(), {});
    const int key = 0;
    std::string log;
    const auto hold = [&](const char* name) {
        return [&log, name]() -> Task<> {
            log += name;
            co_await wait::Frames(2);
            log += "/";
        };
    };
    // A coroutine lambda reads its captures from the lambda object even after a co_await, so these
    // objects are named and live to the end of the test.
    const auto r1 = hold("r"), r2 = hold("s"), w = hold("w"), r3 = hold("t");
    auto a = app.TryEntryReader(&key, r1);
    auto b = app.TryEntryReader(&key, r2);
    EXPECT_FALSE(app.TryEntryWriter(&key, w).GetResult());
    // The writer has to wait for both readers, and the reader started three frames later has to
    // wait for the writer. Hence the log: r and s overlap, then w and t follow one by one.
    auto c = app.WaitEntryWriter(&key, w);
    FrameLoop::RunFrames(3);
    auto d = app.WaitEntryReader(&key, r3);
    FrameLoop::RunFrames(8);
    EXPECT_EQ(log, "rs//w/t/");
    EXPECT_FALSE(app.TryEntryMutex(nullptr, w).GetResult());
    EXPECT_TRUE(AppTask().TryEntryMutex(&key, w).IsFaulted()) << "nobody's semaphores";
    EXPECT_TRUE(a.GetResult() && b.GetResult() && c.GetResult() && d.GetResult());
}

TEST_F(Async, ASemaphoreNeverGivesMoreThanItHas) {
    Semaphore semaphore(2);
    auto one = semaphore.GetSemaphore();
    EXPECT_FALSE(semaphore.GetSemaphore(2));
    EXPECT_FALSE(semaphore.GetSemaphore(0));
    semaphore.SetMaxSemaphore(1);
    EXPECT_EQ(semaphore.MaxSemaphore(), 2) << "not while units are in use";
    auto waiting = semaphore.GetWaitSemaphoreAutoEntry(2);
    FrameLoop::RunFrame(0.1f);
    EXPECT_FALSE(waiting.IsCompleted());
    EXPECT_TRUE(semaphore.ReleaseSemaphore(one));
    EXPECT_FALSE(semaphore.ReleaseSemaphore(one));
    FrameLoop::RunFrame(0.1f);
    auto entry = waiting.GetResult();
    EXPECT_EQ(semaphore.SemaphoreUsage(), 2);
    entry->Dispose();
    entry->Dispose();
    EXPECT_EQ(semaphore.SemaphoreUsage(), 0);
}

// Drops the entry whose release it hears of.
struct DroppingListener final : Object, Implements<ISemaphoreEvent> {
    void OnEntry(int) override {}
    // This destroys the entry while its own Dispose may still be on the call stack, so Dispose
    // must not touch its members after telling the listener.
    void OnRelease(int) override { entry = nullptr; }
    std::unique_ptr<Semaphore::AutoEntry> entry = std::make_unique<Semaphore::AutoEntry>();
};

struct FailingListener final : Object, Implements<ISemaphoreEvent> {
    void OnEntry(int) override {}
    void OnRelease(int) override { throw InvalidOperationException("release"); }
};

TEST_F(Async, AnEndWhoseListenerFailsIsAnEndNonetheless) {
    const auto listener = New<FailingListener>();
    const Semaphore semaphore(1, listener);
    {
        // Leaving the block releases the unit from the entry's destructor. An exception escaping
        // from there would terminate the program, so the listener's must be held back and the unit
        // still count as free.
        Semaphore::AutoEntry entry;
        ASSERT_TRUE(semaphore.GetSemaphoreAutoEntry(entry));
    }
    EXPECT_EQ(semaphore.SemaphoreUsage(), 0);

    auto owner = New<CancellationObject>();
    const auto token = owner->GetCancellationToken();
    token.Register([] { throw InvalidOperationException("cancelled"); });
    owner = nullptr;
    EXPECT_TRUE(token.IsCancellationRequested());
}

TEST_F(Async, AnEntryMayEndWithItsRelease) {
    const auto listener = New<DroppingListener>();
    const Semaphore semaphore(1, listener);
    ASSERT_TRUE(semaphore.GetSemaphoreAutoEntry(*listener->entry));
    listener->entry->Dispose();
    EXPECT_EQ(semaphore.SemaphoreUsage(), 0);
}

class Owner : public CancellationComponent {};

TEST_F(Async, AnOwnersTokenEndsWithItAndWithARestart) {
    auto owner = SceneObject::Create("owner")->AddComponent<Owner>();
    const auto first = owner->GetCancellationToken();
    EXPECT_EQ(owner->GetCancellationToken(), first) << "one link, however often it is asked for";
    owner->CancelAppTask();
    EXPECT_TRUE(first.IsCancellationRequested());
    const auto second = owner->GetCancellationToken();
    EXPECT_FALSE(second.IsCancellationRequested());
    // While the global state is cancelled, a newly requested token is cancelled from the start.
    // ResetTask lets new tokens live but does not revive old ones, as the second shows.
    GlobalTask::CancelTask();
    EXPECT_TRUE(owner->GetCancellationToken().IsCancellationRequested());
    GlobalTask::ResetTask();
    const auto third = owner->GetCancellationToken();
    EXPECT_FALSE(third.IsCancellationRequested());
    EXPECT_TRUE(second.IsCancellationRequested());
    DestroyNow(owner->GetSceneObject());
    EXPECT_TRUE(third.IsCancellationRequested());
    EXPECT_FALSE(owner->IsValidAppTask());

    const auto late = SceneObject::Create("late")->AddComponent<Owner>();
    DestroyNow(late->GetSceneObject());
    EXPECT_FALSE(late->GetCancellationToken().IsCancellationRequested()) << "nobody had asked for one before";
}

class Blocker : public Object, public Implements<IAsyncActivityControl> {
public:
    void ActivityBegin() override { ++active; }
    void ActivityEnd() override { --active; }
    int active = 0;
};

TEST_F(Async, AnActivityLastsAsLongAsTheWorkAlsoWhenThatFails) {
    auto blocker = New<Blocker>();
    AsyncFlow::Run(
        []() -> Task<> {
            co_await wait::Yield();
            throw InvalidOperationException("later");
        },
        blocker);
    EXPECT_EQ(blocker->active, 1);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(blocker->active, 0);
    AsyncFlow::Run([]() -> Task<> { throw InvalidOperationException("at once"); });
    AsyncFlow::Run(AsyncFlow::TaskFunction());
    AsyncFlow::Run([text = std::string("with a result")]() -> Task<int> { throw FormatException(text); },
                   blocker);
    EXPECT_EQ(blocker->active, 0);
    EXPECT_EQ(failures, (std::vector<std::string>{"later", "at once", "with a result"}));
}

TEST_F(Async, AnActivityInAMemberEndsWhenItIsReplaced) {
    auto first = New<Blocker>(), second = New<Blocker>();
    AsyncActivity activity;
    // The temporary is emptied by the move: if its destructor ended the activity too, the count
    // would be 0 here.
    activity = AsyncActivity(first);
    EXPECT_EQ(first->active, 1);
    activity = AsyncActivity(second);
    EXPECT_EQ(first->active, 0);
    activity = {};
    EXPECT_EQ(second->active, 0);
}

class ScreenBlocker : public Object, public Implements<IAsyncActivityControl> {
public:
    void ActivityBegin() override { button = SceneObject::Create("Button"); }
    void ActivityEnd() override { button->SetActive(true); }
    Ptr<SceneObject> button;
};

TEST_F(Async, WorkEndsWellWhenItsScreenWasLeftMeanwhile) {
    const auto blocker = New<ScreenBlocker>();
    // The control comes in as a parameter because the lambda object is a temporary: parameters are
    // copied into the coroutine, while captures would be gone after the first wait.
    const auto work = [](Ptr<IAsyncActivityControl> control) -> Task<int> {
        const AsyncActivity activity(control);
        co_await wait::Frames(2);
        co_return 7;
    }(blocker);
    DestroyNow(blocker->button);
    FrameLoop::RunFrames(3, 0.1f);
    EXPECT_EQ(work.GetResult(), 7);
}

TEST_F(Async, TheLatestRunInASlotWins) {
    std::string log;
    AsyncFlow::CancellableTaskTokenSource slot;
    const auto work = [&log](std::string name) {
        return [&log, name](CancellationToken token) -> Task<> {
            co_await wait::Frames(2, LoopTiming::Update, token);
            log += name;
        };
    };
    AsyncFlow::CancellableTaskRun(slot, work("a"));
    // Starting b cancels a, whose end may still be to come. That late end must not mark the slot
    // as free, because b holds it now.
    AsyncFlow::CancellableTaskRun(slot, work("b"));
    FrameLoop::RunFrame(0.1f);
    EXPECT_TRUE(slot.IsRunning()) << "the end of the first run leaves the slot to the second";
    FrameLoop::RunFrames(2);
    EXPECT_EQ(log, "b");
    EXPECT_FALSE(slot.IsRunning());
    AsyncFlow::CancellableTaskRun(slot, work("c"));
    slot.Cancel();
    FrameLoop::RunFrames(4);
    EXPECT_EQ(log, "b");
    EXPECT_TRUE(failures.empty());
}

TEST_F(Async, ARunThatIsStartedAgainWhenItIsCancelledStaysTheOnlyOne) {
    int running = 0, ended = 0;
    AsyncFlow::CancellableTaskTokenSource slot;
    const auto work = [&](CancellationToken token) -> Task<> {
        ++running;
        // Outcome hands the cancellation back as a value instead of throwing it, so running goes
        // down on both paths and ended counts just the uncancelled runs.
        const auto failure = co_await wait::Outcome(wait::Frames(3, LoopTiming::Update, token));
        --running;
        if (!failure) ++ended;
    };
    // This run reacts to its own cancellation by filling the slot again. The start below cancels
    // it, so two starts compete for one slot, and exactly one work may remain.
    AsyncFlow::CancellableTaskRun(slot, [&](CancellationToken token) -> Task<> {
        co_await wait::Outcome(wait::WithToken(wait::Frames(9), token));
        AsyncFlow::CancellableTaskRun(slot, work);
    });
    AsyncFlow::CancellableTaskRun(slot, work);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(running, 1);
    FrameLoop::RunFrames(5);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(slot.IsRunning());
}

TEST_F(Async, ATimeoutCancelsUnlessItWasStopped) {
    auto expiring = AsyncFlow::StartTimeout(0.5f);
    auto stopped = AsyncFlow::StartTimeout(0.5f);
    const auto stoppedToken = stopped.GetCancellationToken();
    FrameLoop::RunFrame(0.25f);
    stopped.CancelTimeout();
    FrameLoop::RunFrames(4, 0.25f);
    EXPECT_TRUE(expiring.GetCancellationToken().IsCancellationRequested());
    EXPECT_FALSE(stoppedToken.IsCancellationRequested());
    stopped.Dispose();
    stopped.OnTimeout();  // a late call finds nothing to do
    EXPECT_FALSE(stoppedToken.IsCancellationRequested());
}

TEST_F(Async, AFlowGoesFromStepToStep) {
    using Flow = FlowContinuation<int>;
    // The steps call the function by its name, which needs no capture because it is static. With
    // 10,000 steps, a loop that nested one call in the next could run out of stack.
    static std::function<Task<Flow>(int)> count = [](int n) -> Task<Flow> {
        if (n == 10'000) co_return Flow::Create(n);
        co_return Flow::Create([n] { return count(n + 1); });
    };
    EXPECT_EQ(Flow::Loop(count(0)).GetResult(), 10'000);
    CancellationTokenSource source;
    source.Cancel();
    // A cancelled token stops a flow that still has a step to go, while one whose first step
    // already gives its value still delivers it.
    EXPECT_TRUE(Flow::Loop(count(0), source.Token()).IsCanceled());
    EXPECT_EQ(Flow::Loop(count(10'000), source.Token()).GetResult(), 10'000);
}

TEST(ExceptionHelper, OnlyAnOrdinaryCancellationIsNoFailure) {
    const auto plain = std::make_exception_ptr(OperationCanceledException("x"));
    EXPECT_FALSE(ExceptionHelper::IsFatalException(plain));
    EXPECT_TRUE(ExceptionHelper::IsFatalException(ExceptionHelper::MakeFatalCanceledException()));
    EXPECT_TRUE(ExceptionHelper::IsFatalException(std::make_exception_ptr(TimeoutException("x"))));
    EXPECT_TRUE(ExceptionHelper::IsFatalException(nullptr));
    CrashReporter::Log("nobody listens");
}

TEST(TimerObject, ReversesFromWhereItIs) {
    Time::UseVirtualTime(true);
    TimerObject timer(2);
    FrameLoop::RunFrame(1);
    EXPECT_DOUBLE_EQ(timer.Current(), 0.5);
    // One of two seconds is gone, so the timer stands at 0.5. Reversing keeps that place and runs
    // down from it, to 0 a second later; running back from the far end would still read 0.5 then.
    timer.Reverse();
    EXPECT_DOUBLE_EQ(timer.Current(), 0.5);
    FrameLoop::RunFrame(1);
    EXPECT_TRUE(timer.IsCompleted());
    EXPECT_DOUBLE_EQ(timer.Current(), 0);
}

}  // namespace
}  // namespace game
