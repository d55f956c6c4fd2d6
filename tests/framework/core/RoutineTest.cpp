/*
 * Drives small coroutines by hand, as tasks or on scene objects, and compares the steps they note
 * with an exact text. The helper routines write to one shared string, which a check usually takes
 * and empties, so each expectation covers only what happened since the last one. Routines advanced
 * by hand need no frames, while started ones move on with FrameLoop. The fixture uses virtual
 * time, collects failures nobody observed and clears the scene after each test.
 */
#include <gtest/gtest.h>

#include "framework/core/AwaitableEnumerator.h"
#include "platform/scene/EngineScene.h"

namespace game {
namespace {

std::string s_steps;
std::string TakenSteps() { return std::exchange(s_steps, {}); }

// Yields 0 to count - 1, one value a step, then ends with the given result. A count of 0 ends in
// the first step.
EnhancedEnumerator Frames(int count, std::any result = {}) {
    for (int i = 0; i < count; ++i) co_yield i;
    co_yield EndEnumerator{result};
}
// The name is taken by value because the coroutine outlives the caller's argument. The end action
// comes first, so "~name" is noted however the routine stops once it has begun.
EnhancedEnumerator Noting(std::string name, int frames) {
    co_yield AddEndActionEnumerator{[name] { s_steps += "~" + name + " "; }};
    for (int i = 0; i < frames; ++i) {
        s_steps += name + std::to_string(i) + " ";
        co_yield i;
    }
    // The tests count on this 7 as the result of each finished Noting.
    co_yield EndEnumerator{7};
}
EnhancedEnumerator Failing() {
    co_yield 3;
    throw FormatException("broken");
}
// Both handles refer to the same inner routine, so its result can be read here after it has ended:
// 7 + 1 = 8.
EnhancedEnumerator Nested(EnhancedEnumerator inner) {
    co_yield AddEndActionEnumerator{[] { s_steps += "~outer "; }};
    co_yield AutoRoutineEnumerator{inner};
    co_yield EndEnumerator{inner.Current<int>() + 1};
}
EnhancedEnumerator Critical(int steps, int milliseconds, int* done) {
    // The count rises only when the routine is resumed after its yield, so a step that is still
    // suspended is not yet counted.
    for (; *done < steps; ++*done) {
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
        co_yield BusyCriticalEnumerator();
    }
}

// Advances to the end and tells how often it stood still in between.
int FramesOf(EnhancedEnumerator routine) {
    // The last Advance returns false and is not counted, so Frames(3) gives 3.
    int frames = 0;
    while (routine.Advance()) ++frames;
    return frames;
}

class Routines : public testing::Test {
protected:
    void SetUp() override {
        Time::UseVirtualTime(true);
        SetUnobservedFailureHandler([this](std::exception_ptr error) { reported += MessageOf(error); });
    }
    void TearDown() override {
        // Singletons and scene go first, then the waits. The failure handler uses this fixture, so
        // it stays until they have ended and is removed before the fixture goes.
        SingletonHelper::CallEvent_DestroyAndReset("Reboot");
        EngineScene::EndAll();
        FrameLoop::EndAllWaits();
        SetUnobservedFailureHandler(nullptr);
        Time::UseVirtualTime(false);
        s_steps.clear();
    }
    std::string reported;
};

TEST_F(Routines, EndWithTheirResultAndRunTheirEndActions) {
    auto outer = Nested(Noting("inner", 2));
    EXPECT_TRUE(outer.Advance());
    EXPECT_EQ(outer.Current<int>(), 0) << "what the inner routine yielded";
    EXPECT_EQ(outer.BusyLoop<int>(), 8);
    EXPECT_EQ(TakenSteps(), "inner0 inner1 ~inner ~outer ");

    auto stopped = Nested(Noting("inner", 2));
    stopped.Advance();
    // Ends both routines at once, the inner one first, and replaces the result by 5.
    stopped.End(5);
    EXPECT_FALSE(stopped.Advance());
    EXPECT_EQ(stopped.Current<int>(), 5);
    EXPECT_EQ(TakenSteps(), "inner0 ~inner ~outer ");

    // The temporary is dropped after one step, and that alone must run its end action.
    Noting("forgotten", 1).Advance();
    EXPECT_EQ(TakenSteps(), "forgotten0 ~forgotten ");

    auto failing = Frames(1);
    // The first end action throws and the second must still run. The routine is started on a host,
    // so the failure reaches the fixture's handler.
    failing.AddEndAction([] { throw FormatException("broken"); });
    failing.AddEndAction([] { s_steps += "~last "; });
    AsStart({.Routine = failing});
    FrameLoop::RunFrames(2);
    EXPECT_EQ(TakenSteps(), "~last ") << "a failing end action keeps none of the others from running";
    EXPECT_EQ(reported, "broken");
}

TEST_F(Routines, AreAwaitedWithTheirResult) {
    // The first step runs within ToTask, so two more frames finish the routine.
    const auto task = ToTask<int>(Noting("r", 2));
    const auto text = ToTask<std::string>(Frames(0, 7));
    EXPECT_FALSE(task.IsCompleted());
    FrameLoop::RunFrames(2);
    EXPECT_EQ(task.GetResult(), 7);
    EXPECT_EQ(text.GetResult(), "") << "a result of another type";
    // Without a routine the task is complete at once and holds the default value.
    EXPECT_EQ(ToTask<int>(nullptr).GetResult(), 0);
}

TEST_F(Routines, WhoAwaitsOneAlwaysGoesOn) {
    CancellationTokenSource source;
    const auto cancelled = ToTask<int>(Noting("c", 9), source.Token());
    const auto failed = ToTask<int>(Failing());
    // Only the first routine notes anything, and it has done its first step before a frame has
    // run.
    EXPECT_EQ(TakenSteps(), "c0 ");
    source.Cancel();
    FrameLoop::RunFrames(2);
    EXPECT_EQ(TakenSteps(), "~c ");
    EXPECT_EQ(cancelled.GetResult(), 0) << "the last value";
    EXPECT_EQ(failed.GetResult(), 3);
    EXPECT_EQ(reported, "broken") << "the failure has gone to the fallback";

    // Static because a coroutine lambda refers to its closure even after it has been suspended.
    static auto run = [](bool isBG) -> Task<> {
        co_await AwaitableEnumerator(Noting("h", 9)).SetBG(isBG).SetName("Host");
    };
    const auto orphan = run(false);
    const auto background = run(true);
    FrameLoop::RunFrames(2);
    // Destroys the host of the one routine and then the manager's own object, which ends the
    // background one. Both awaiting tasks must end as cancelled instead of hanging.
    DestroyNow(FindSceneObject("/Routines/Host"));
    DestroyNow(RoutineManager::Instance()->GetSceneObject());
    FrameLoop::RunFrames(2);
    EXPECT_TRUE(orphan.IsCanceled());
    EXPECT_TRUE(background.IsCanceled());
    // One of the two is a frame behind the other: h0 to h2 against h0 and h1.
    EXPECT_EQ(TakenSteps(), "h0 h0 h1 h2 h1 ~h ~h ");
}

TEST_F(Routines, EndWithTheSceneUnlessTheyAreKept) {
    std::string completed;
    // Null adapts a lambda that returns nothing to a callback that has to return a value.
    const auto note = [&](const char* name) { return Null([&, name](auto&) { completed += name; }); };
    const auto bound = AsStart({.Routine = Noting("bound", 3), .CompleteCallback = note("bound")});
    const auto kept = AsStart({.Name = "Kept",
                               .Routine = Noting("kept", 3),
                               .CompleteCallback = note("kept"),
                               .RoutineFlag = RoutineFlag::KeepOnSceneLoad});
    EXPECT_EQ(bound->Name(), "Routine");
    // Drops the steps noted while starting, "bound0 kept0 ".
    TakenSteps();
    RoutineManager::Instance()->DestroyRoot();
    FrameLoop::RunFrames(1);
    EXPECT_TRUE(bound->IsDestroy());
    EXPECT_FALSE(bound->IsValid());
    FrameLoop::RunFrames(3);
    // The bound routine still takes one step in the frame after DestroyRoot and ends in it,
    // without its callback. The kept one runs to its end.
    EXPECT_EQ(TakenSteps(), "bound1 kept1 ~bound kept2 ~kept ");
    EXPECT_EQ(completed, "kept");
    EXPECT_TRUE(kept->IsCompleted());

    // A host whose routine has ended waits under this name for the next one.
    const auto idle = FindSceneObject("/Singleton")->FindDeep("[Empty]");
    ASSERT_TRUE(idle);
    AsStart({.Name = "Next", .Routine = Frames(2)});
    EXPECT_EQ(idle->Name(), "Next") << "hosts are used again";
}

EnhancedEnumerator Restarting(int* runs) {
    // The limit keeps the recursion finite if a start should ever run the routine at once. The
    // test would then see 100 runs instead of 3.
    if (++*runs < 100) AsStartBG({.Routine = Restarting(runs)});
    co_return;
}

TEST_F(Routines, OneThatStartsItselfAgainRunsOnceAFrame) {
    int runs = 0;
    AsStartBG({.Routine = Restarting(&runs)});
    FrameLoop::RunFrames(3);
    EXPECT_EQ(runs, 3);
}

EnhancedEnumerator FinishingItself(EnhancedEnumerator* self) {
    self->BusyLoop();
    co_return;
}

TEST_F(Routines, OneThatWaitsForItselfFails) {
    // Declared before it is assigned, so that the coroutine can be given the address of the handle
    // that drives it.
    EnhancedEnumerator routine;
    routine = FinishingItself(&routine);
    // The BusyLoop inside would advance a routine that is already advancing. It has to throw, and
    // the exception comes out through this Advance.
    EXPECT_THROW(routine.Advance(), InvalidOperationException);
}

TEST_F(Routines, WhatGoesOnAfterANotifiedEndIsUpToTheFlags) {
    using enum RoutineFlag;
    // The end action runs in all three cases, and only DestructionCompleteCallback lets the
    // completion callback run too.
    for (const auto& [flag, expected] : {std::pair(None, "~r "),
                                         {DestructionRoutine, "~r "},
                                         {DestructionCompleteCallback, "~r completed "}}) {
        const auto handle = AsStart({.Name = "Host",
                                     .Routine = Noting("r", 9),
                                     .CompleteCallback = Null([](auto&) { s_steps += "completed "; }),
                                     .RoutineFlag = flag});
        // Drops "r0 " from the start.
        TakenSteps();
        handle->NotifyDestroy();
        FrameLoop::RunFrames(2);
        EXPECT_EQ(TakenSteps(), expected);
        EXPECT_FALSE(handle->IsValid()) << "the host has gone too";
        EXPECT_FALSE(FindSceneObject("/Routines/Host"));
    }
}

TEST_F(Routines, CriticalStepsGoOnWhileTheFrameHasTime) {
    int quick = 0, slow = 0;
    AsStart({.Routine = Frames(1)});
    FrameLoop::RunFrame(1.0f / 60);  // gives the next steps their time
    ASSERT_FALSE(RoutineManager::Instance()->CheckCriticalLimit());
    FrameLoop::RunFrame(1.0f / 60);
    // Steps without a pause are repeated within the start itself, so the count is high before
    // another frame has run.
    AsStart({.Routine = Critical(1000, 0, &quick)});
    EXPECT_GT(quick, 100);
    // A frame of 1/60 second is about 16.7 ms, so not more than two whole steps of 7 ms fit in.
    AsStart({.Routine = Critical(1000, 7, &slow)});
    EXPECT_LT(slow, 5);

    FrameLoop::RunFrame(0.1f);  // a late frame
    int late = 0;
    AsStart({.Routine = Critical(1000, 0, &late)});
    // No time is left after a late frame, so the routine stops at its first yield and the count
    // stays 0. The next late frame resumes it once.
    EXPECT_EQ(late, 0);
    FrameLoop::RunFrame(0.1f);
    EXPECT_EQ(late, 1);
}

TEST_F(Routines, SequencesPassOutcomesOnUntilABreak) {
    const auto plusOne = [](const std::any& value) -> std::any { return std::any_cast<int>(value) + 1; };
    Serializer steps;
    // 7 becomes 8 by the first callback. The missing routine passes the 8 on, and the second
    // callback makes it 9.
    steps.Add(Frames(2, 7), plusOne).Add(nullptr, plusOne);
    EXPECT_EQ(EnhancedEnumerator(steps).BusyLoop<int>(), 9);
    // The Break ends the sequence with 3. The step after it is not even started, so it leaves no
    // end action either.
    steps.Add(Frames(1, Break{3})).Add(Noting("never", 1));
    EXPECT_EQ(EnhancedEnumerator(steps).BusyLoop<int>(), 3);
    EXPECT_EQ(TakenSteps(), "");

    // The lambda holds a copy, and both copies share one state, so SetComplete here lets the
    // routine go on.
    const DelayResult later;
    auto waiting = RoutineManager::Function([later] { return later; });
    EXPECT_TRUE(waiting.Advance());
    later.SetComplete(4);
    EXPECT_FALSE(waiting.Advance());
    EXPECT_EQ(waiting.Current<int>(), 4);
}

TEST_F(Routines, ABreakAsAnOutcomeSkipsTheCallback) {
    Serializer steps;
    steps.Add(Frames(1, Break{3}), Null([](const std::any&) { s_steps += "callback"; }));
    EXPECT_EQ(EnhancedEnumerator(steps).BusyLoop<int>(), 3);
    EXPECT_EQ(TakenSteps(), "");
}

TEST_F(Routines, SideBySideTheCallbacksComeAfterEveryoneHadHisTurn) {
    const auto note = Null(
        [](const std::any& value) { s_steps += "done" + std::to_string(std::any_cast<int>(value)) + " "; });
    Parallelizer both;
    // The first ends in the opening turn, but "done1" is noted only after the second has had its
    // step, "b0". The next turn ends the second: "~b", then "done7".
    both.Add(Frames(0, 1), note).Add(Noting("b", 1), note);
    EXPECT_EQ(FramesOf(both), 1);
    EXPECT_EQ(TakenSteps(), "b0 done1 ~b done7 ");
}

TEST_F(Routines, SideBySideTakeTheFramesOfTheLongest) {
    for (const bool fast : {true, false}) {
        Parallelizer both(nullptr, fast);
        both.Add(Frames(3)).Add(Frames(3));
        // With fast set, both advance in the same frame and need 3. Without it their frames add up
        // to 3 + 3 = 6.
        EXPECT_EQ(FramesOf(both), fast ? 3 : 6);
    }
}

TEST_F(Routines, LoopsAndConditions) {
    // The end value is included: 1 to 6 by 2 gives 1, 3 and 5. A start already beyond the end
    // gives no turn at all.
    const auto counted = [](int start, int end, int step) {
        RoutineManager::For(start, end, step, Null([](int counter) { s_steps += std::to_string(counter); }))
            .BusyLoop();
        return TakenSteps();
    };
    EXPECT_EQ(counted(1, 3, 1), "123");
    EXPECT_EQ(counted(3, 1, -1), "321");
    EXPECT_EQ(counted(1, 6, 2), "135");
    EXPECT_EQ(counted(1, 0, 1), "");

    int turns = 0;
    // Turns 1 and 2 each last one frame, and turn 3 returns a Break with 3 * 10 = 30, which
    // becomes the result.
    const auto loop = RoutineManager::While(
        [&]() -> std::any { return ++turns < 3 ? Frames(1, turns) : std::any(Break{turns * 10}); });
    EXPECT_EQ(FramesOf(loop), 2);
    EXPECT_EQ(loop.Current<int>(), 30);

    Serializer inner;
    inner.Add(Noting("inner", 1));
    // A loop body may return a whole sequence or a wrapped routine. Both must be run through, and
    // their 7 must remain the loop's result.
    for (const std::any& form : {std::any(inner), std::any(AutoRoutineEnumerator{Noting("inner", 1)})}) {
        const auto nested = RoutineManager::While([&, isFirst = true]() mutable -> std::any {
            return std::exchange(isFirst, false) ? form : EnhancedEnumerator();
        });
        EXPECT_EQ(EnhancedEnumerator(nested).BusyLoop<int>(), 7) << "no routine ends the loop";
        EXPECT_EQ(TakenSteps(), "inner0 ~inner ");
    }

    const auto chosen = [](bool condition) {
        return RoutineManager::If([=] { return condition; }, Frames(1, 1), Frames(1, 2)).BusyLoop<int>();
    };
    EXPECT_EQ(chosen(true), 1);
    EXPECT_EQ(chosen(false), 2);
    // A condition has to return a bool. An int is refused, not converted.
    EXPECT_THROW(RoutineManager::If([] { return 1; }, nullptr).BusyLoop(), InvalidCastException);

    // What the handler returns becomes the result, and the failure goes no further.
    const auto caught = RoutineManager::Catch(
        Failing(), [](const auto& error, const std::any&) -> std::any { return MessageOf(error); });
    EXPECT_EQ(EnhancedEnumerator(caught).BusyLoop<std::string>(), "broken");
}

TEST_F(Routines, WaitsTellTheirProgress) {
    // Notes the progress in whole percent and answers false from 60 percent on, which ends a timed
    // wait early.
    const auto progress = [](float value) -> std::optional<bool> {
        s_steps += std::to_string(static_cast<int>(value * 100)) + " ";
        return value < 0.6f;
    };
    // Sets the length of a frame. FramesOf runs no frames itself, so each Advance below counts as
    // 0.25 seconds.
    FrameLoop::RunFrame(0.25f);
    EXPECT_EQ(FramesOf(RoutineManager::WaitForFrames(2, progress)), 2);
    EXPECT_EQ(TakenSteps(), "0 50 100 ");
    // A whole second would need four such steps, but at 75 percent the callback ends the wait
    // after three.
    EXPECT_EQ(FramesOf(RoutineManager::ScaledWaitForSeconds(1, progress)), 3);
    EXPECT_EQ(TakenSteps(), "0 25 50 75 ");
    EXPECT_EQ(FramesOf(RoutineManager::ScaledWaitForSeconds(0.1f)), 2);
    // The first step already goes past 0.1 seconds, so the callback ends the wait there, one frame
    // earlier than without it.
    EXPECT_EQ(FramesOf(RoutineManager::ScaledWaitForSeconds(0.1f, progress)), 1);
}

}  // namespace
}  // namespace game
