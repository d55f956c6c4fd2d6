/*
 * Checks the context that one run of a skill lives in: it holds locks on the owner, remembers how
 * far each player has come, keeps variables and disposables, and hands out traces of hits. A run
 * goes from `SetUp` through `Start` to `Complete` or `Cancel`, and the same context can then be
 * set up for another run. Most tests ask what happens at the borders of a run, before its start
 * and after its end.
 */
#include <gtest/gtest.h>

#include "battle/skills/HitTraceFactory.h"
#include "tests/battle/skills/SkillStage.h"

namespace game::battle {

using State = SkillBehaviorPlayerStateType;

class SkillContextTest : public testing::Test {
protected:
    // Remembers whether it was disposed of, which tells who took charge of it.
    struct Variable final : Object, Implements<ISkillContextVariable> {
        bool isDisposed = false;
        void Dispose() override { isDisposed = true; }
    };
    // Fits the same interface, for asking after a name with the wrong type.
    struct OtherVariable final : Object, Implements<ISkillContextVariable> {};

    SkillContextTest() { Begin(1); }
    // Also runs after tests that have completed the context themselves.
    ~SkillContextTest() override { context->Cancel(true); }
    void Begin(int64_t uuid) {
        context->SetUp("S", uuid, stage.owner, {}, SkillSequenceType::Skill, {}, SkillSystemLogger());
    }

    SkillStage stage;
    Ref<SkillContext> context = New<SkillContext>(nullptr, AppTask());
};

TEST_F(SkillContextTest, ALockThatIsGivenBackBeforeTheStartStaysUntilThen) {
    const auto lock = context->LockOwner(stage.owner);
    context->Publish({{"a", 1}, State::Created});
    lock->Dispose();
    EXPECT_EQ(stage.owner->locks, 1);
    // This is the start of a player, not of the run, so the lock has to stay.
    context->Publish({{"a", 1}, State::Start});
    EXPECT_EQ(stage.owner->locks, 1);
    // Now the lock that was given back earlier is really let go.
    context->Start();
    EXPECT_EQ(stage.owner->locks, 0);
}

TEST_F(SkillContextTest, WaitsEndWithTheStateOrAnyBeyondIt) {
    const SkillBehaviorPlayerInstanceId first{"a", 1}, second{"b", 2};
    // Asked for by name before the player exists. States are ordered, and the wait ends with the
    // first one at or beyond the one it names: `Hit` is too early for `Completed`, `Canceled` is
    // beyond it.
    const auto early = context->WaitForPlayerState("a", State::Completed, {});
    context->Publish({first, State::Hit});
    context->Start();
    EXPECT_FALSE(early.IsCompleted());
    context->Publish({first, State::Canceled});
    EXPECT_TRUE(early.IsCompleted());
    // A state that has already been passed is not waited for again.
    EXPECT_TRUE(context->WaitForPlayerState(first, State::Completed, {}).IsCompleted());
    EXPECT_FALSE(context->WaitForPlayerState(second, State::Start, {}).IsCompleted());

    // Both nodes have ended, and neither makes the other forgotten.
    context->Publish({{"c"}, State::Terminated});
    // Both ids leave out the number, so the name alone keeps the two apart.
    context->Publish({{"d"}, State::Terminated});
    EXPECT_TRUE(context->WaitForPlayerState("c", State::Completed, {}).IsCompleted());
}

TEST_F(SkillContextTest, ATimeOutEndsTheWorkAndIsNoFailure) {
    context->Start();
    const auto work = [this](float seconds) {
        return [this, seconds](CancellationToken token) { return context->DelaySecond(seconds, token); };
    };
    // The limit of 0.5 cancels the work of 2 seconds through its token, yet the task counts as
    // succeeded. In the second one the work is done long before its limit.
    const auto slow = context->WithTimeout(work(2), 0.5f, {});
    const auto fast = context->WithTimeout(work(0.5f), 2, {});
    stage.RunFrames(6);
    EXPECT_TRUE(slow.IsSucceeded());
    EXPECT_TRUE(fast.IsSucceeded());

    // The limit of 3 is not reached, so this cancellation comes from the context, and it must not
    // be mistaken for a time-out.
    const auto canceled = context->WithTimeout(work(2), 3, {});
    context->Cancel(true);
    stage.RunFrames(2);
    EXPECT_TRUE(canceled.IsCanceled());
}

TEST_F(SkillContextTest, VariablesAreKeptByNameAndEndWithTheRun) {
    const auto variable = New<Variable>();
    context->AddVariable("v", variable);
    EXPECT_THROW(context->AddVariable("v", New<Variable>()), ArgumentException);
    EXPECT_EQ(context->GetVariable<Variable>("v"), variable);
    EXPECT_FALSE(context->GetVariable<OtherVariable>("v"));
    EXPECT_EQ(context->GetOrCreateVariable<Variable>("v", New<Variable>), variable);
    // With the wrong type the caller gets nothing, but the name is free again. The variable is not
    // disposed of either, although true was passed, so the context no longer looks after it.
    EXPECT_FALSE(context->RemoveVariable<OtherVariable>("v", true));
    EXPECT_FALSE(context->GetVariable<Variable>("v")) << "taken out all the same";
    EXPECT_FALSE(variable->isDisposed);

    context->AddVariable("v", variable);
    context->Complete();
    EXPECT_TRUE(variable->isDisposed);
    // After the end nothing new is made, and the caller has to be ready for null.
    EXPECT_FALSE(context->GetOrCreateVariable<Variable>("w", New<Variable>));
}

TEST_F(SkillContextTest, WhatComesAfterTheEndIsGivenBackAtOnce) {
    context->Complete();
    bool isReleased = false;
    context->AddDisposable(OnRelease([&] { isReleased = true; }));
    EXPECT_TRUE(isReleased);
    EXPECT_EQ(stage.owner->locks, 0);
    context->LockOwner(stage.owner);
    EXPECT_EQ(stage.owner->locks, 0);
}

TEST_F(SkillContextTest, ATraceReportsOnceAndNeverToALaterRun) {
    EXPECT_FALSE(context->GetHitTraceObjectFactory({"a", 1})) << "nobody waits for it";
    context->EnableSkillHitTrace();
    const auto traces = context->GetHitTraceObjectFactory({"a", 1});
    // Stays open on purpose beyond the end of its run.
    const auto late = traces->CreateTraceObject(stage.target, {});
    {
        // Goes out of scope without `Complete`, after something was recorded.
        auto dropped = traces->CreateTraceObject(stage.target, {1, 2, 3});
        dropped->RecordCritical();
    }
    const auto done = traces->WaitForCompletion({});
    stage.RunFrames(2);
    // The wait is for all traces, and `late` is still open. The player has reached `HitTrace` all
    // the same, by the trace that was dropped.
    EXPECT_FALSE(done.IsCompleted());
    EXPECT_TRUE(context->WaitForPlayerState("a", State::HitTrace, {}).IsCompleted());
    // The end of the run ends the wait too, or an open trace would hold it for good.
    context->Complete();
    stage.RunFrames(1);
    EXPECT_TRUE(done.IsCompleted());

    Begin(2);
    context->EnableSkillHitTrace();
    EXPECT_EQ(context->GetHitTraceObjectFactory({"b", 1}), traces) << "used again";
    // The factory that made this trace now serves the second run, so nothing but the trace's own
    // run keeps its report away from "b".
    late->RecordDead();
    late->Complete();
    EXPECT_FALSE(context->WaitForPlayerState("b", State::HitTrace, {}).IsCompleted());
}

}  // namespace game::battle
