/*
 * Checks how a skill finds its place, its direction and its next sequence, without a manager. Most
 * tests share a context set up with a range and an owner, whose position and direction are plain
 * fields that a test can set. Publishing a player state to that context starts whatever waits for
 * it, and running frames moves it on. Trackers, the turn of the owner and running controllers meet
 * through the context, which also clears up when it ends.
 */
#include <gtest/gtest.h>

#include "battle/skills/BehaviorController.h"
#include "battle/skills/OwnerMediators.h"
#include "battle/skills/RootTracker.h"
#include "battle/skills/SkillSequenceSelector.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneObject.h"
#include "platform/scene/Transform.h"
#include "tests/battle/skills/SkillStage.h"

namespace game::battle {

TEST(SkillSequenceSelector, SequencesTakeTurnsAsTheFirstOneSays) {
    using data::SelectSequenceType;
    // Gives the indices as a string of digits, beginning with the one current before any
    // selection, so `count` digits take `count` - 1 selections. It can be read as long as there
    // are fewer than ten sequences.
    const auto play = [](SelectSequenceType type, const std::vector<std::string>& values, int count) {
        data::Skill skill;
        for (const auto& value : values) skill.Sequences.push_back({type, "S", "", value, value});
        SkillSequenceSelector selector(skill);
        std::string played = std::to_string(selector.CurrentIndex());
        for (int i = 1; i < count; ++i) played += std::to_string(selector.SelectSequenceIndex());
        return played;
    };
    EXPECT_EQ(play(SelectSequenceType::None, {"1", "1"}, 3), "000");
    EXPECT_EQ(play(SelectSequenceType::Loop, {"1", "1", "1"}, 5), "01201");
    // Each value says how often its sequence is played before the next one: 0 twice, 1 three
    // times, and then 2 for good, because the last one does not give way.
    EXPECT_EQ(play(SelectSequenceType::Accumulation, {"2", "3", "1"}, 8), "00111222");
    // The first sequence is current from the start, so it is played once even with a count of 0.
    EXPECT_EQ(play(SelectSequenceType::Accumulation, {"0", "1"}, 3), "011");
    EXPECT_EQ(play(SelectSequenceType::Accumulation, {"1"}, 3), "000");
    // The values are weights here, and 0 is never drawn. The first digit shows that the starting
    // index is drawn by weight too.
    EXPECT_EQ(play(SelectSequenceType::Random, {"0", "5", "0"}, 5), "11111");
}

class SkillAimTest : public testing::Test {
protected:
    // Base, touch and owner stand apart and the owner faces another way than the range, so a root
    // taken from the wrong one shows in the numbers. None of them is at height 0, which shows
    // whether a root comes down to the ground.
    SkillAimTest() {
        range.BasePosition = {1, 5, 1};
        range.TouchPosition = {4, 5, 1};
        range.Direction = 90;
        context->SetUp("S", 1, stage.owner, range, SkillSequenceType::Skill, {}, SkillSystemLogger());
        stage.owner->position = {10, 2, 0};
        stage.owner->direction = 180;
    }
    // Ends a run that a test has left open, so that it gives back what it holds while the stage is
    // still there.
    ~SkillAimTest() override { context->Cancel(true); }

    // A turn from 10 to 10 + 80 = 90 degrees, which begins when the player "a" publishes its
    // start.
    Ref<SkillOwnerRotationMediator> AddTurn(float rotateTime) {
        auto turn = New<SkillOwnerRotationMediator>(
            10.0f, rotateTime, 80.0f, data::SkillSequenceStartConditionDefinition{.TriggerId = "a"});
        context->AddAutoExecutor(SkillOwnerRotationMediator::Key, turn);
        return turn;
    }

    // Declared before the context and therefore destroyed after it, as the context works with the
    // owner of this stage.
    SkillStage stage;
    SkillRangeResult range;
    Ref<SkillContext> context = New<SkillContext>(nullptr, AppTask());
};

// The offset goes 2 forward along the root's own direction, and its height of 3 is lost on the
// ground. From the touch at x = 4, facing 90, that gives x = 6. From the owner's front, 1 ahead of
// his centre and facing 180, it gives z = -1 - 2 = -3. The trigger brings a position but no
// direction, so its root faces 0.
TEST_F(SkillAimTest, ARootStandsOnTheGroundWhereItsTypeSays) {
    using Type = data::SkillBehaviorPositionRootType;
    const struct {
        Type type;
        Vector3 position;
        float direction;
    } cases[] = {
        {Type::RootByRange, {6, 0, 1}, 90},
        {Type::RootByBase, {3, 0, 1}, 90},
        {Type::RootByTrigger, {7, 0, 9}, 0},
        {Type::RootBySkillOwnerCenter, {10, 0, -2}, 180},
        {Type::RootBySkillOwnerFront, {10, 0, -3}, 180},  // he is 2 deep
        {Type::AttachToSkillOwner, {10, 0, -2}, 180},
    };
    const auto object = SceneObject::Create("Root");
    for (const auto& [type, position, direction] : cases) {
        const auto tracker = SkillBehaviorPositionRootTrackerBuilder(type)
                                 .SetPositionOffset({0, 3, 2})
                                 .SetTriggerBehaviorPlayerResult(
                                     {{"t", 1}, SkillBehaviorPlayerStateType::Hit, Vector3(7, 7, 7)})
                                 .Build(context);
        tracker->UpdateTransform(*object->GetTransform());
        EXPECT_LT((object->GetTransform()->Position() - position).Magnitude(), 1e-5f) << EnumText(type);
        EXPECT_EQ(tracker->Direction(), direction) << EnumText(type);

        // The owner walks on after the root was built. The attached root must go with him, while
        // the others stay where they were first put.
        stage.owner->position.x = 20;
        tracker->UpdateTransform(*object->GetTransform());
        EXPECT_NEAR(object->GetTransform()->Position().x, type == Type::AttachToSkillOwner ? 20 : position.x,
                    1e-5f)
            << EnumText(type);
        // Back to where the next case expects him.
        stage.owner->position.x = 10;
    }
    DestroyNow(object);
}

TEST_F(SkillAimTest, AnAttachedRootTurnsWithTheOwnerAndKeepsTheTurn) {
    const auto turn = AddTurn(1);
    const auto tracker =
        SkillBehaviorPositionRootTrackerBuilder(data::SkillBehaviorPositionRootType::AttachToSkillOwner)
            .SetDirectionOffset(1)
            .Build(context);
    const auto object = SceneObject::Create("Root");
    const auto direction = [&] {
        tracker->UpdateTransform(*object->GetTransform());
        // Takes off the owner's 180 and the offset of 1, which leaves the angle of the turn alone.
        return tracker->Direction() - 181;
    };
    // An aim made before the turn already has to point where the owner will look in the end, so
    // the angle drops from 90 to 10 when the turn begins.
    EXPECT_EQ(direction(), 90) << "its end, as long as it has not begun";
    context->Publish({{"a", 1}, SkillBehaviorPlayerStateType::Start});
    EXPECT_EQ(direction(), 10);
    stage.RunFrames(4);
    // Half of the way is 10 + 40 = 50. The margin is there because frames need not fall on the
    // exact half.
    EXPECT_NEAR(direction(), 50, 3);
    stage.RunFrames(6);
    EXPECT_FALSE(turn->IsRunning());
    EXPECT_EQ(direction(), 90);
    context->Complete();
    // The turn is over and so is the run, yet the root must not swing back to the owner's own
    // direction.
    EXPECT_EQ(direction(), 90);
    DestroyNow(object);
}

TEST_F(SkillAimTest, ATurnWithoutTimeIsAtItsEndAtOnce) {
    const auto turn = AddTurn(0);
    // No frame is run after this: with a time of 0 there is no share of the way to work out, and
    // 10 + 80 must be there at once.
    context->Publish({{"a", 1}, SkillBehaviorPlayerStateType::Start});
    EXPECT_EQ(turn->GetCurrentAngle(), 90);
}

TEST_F(SkillAimTest, AFlyingObjectTellsWhereItIsUntilItsEnd) {
    using State = ISkillOwnerPositionMediator::ConnectSequenceState;
    const auto mediator = New<SkillOwnerPositionMediator>(data::SkillSequenceStartConditionDefinition());
    EXPECT_FALSE(mediator->IsConnected());
    EXPECT_EQ(mediator->GetCurrentState(), State::Wait);
    mediator->SetConnectInstanceId({"a", 1});
    mediator->SetPosition({1, 0, 0});
    EXPECT_EQ(mediator->GetCurrentState(), State::Running);
    mediator->SetComplete({2, 0, 0});
    // A position that comes after the end is still taken, but it must not set the state back to
    // running.
    mediator->SetPosition({3, 0, 0});
    EXPECT_EQ(mediator->GetCurrentState(), State::Completed);
    EXPECT_EQ(mediator->GetCurrentPosition(), Vector3(3, 0, 0));
    EXPECT_TRUE(mediator->IsConnected());
}

TEST_F(SkillAimTest, AControllerIsKnownToTheSkillAsLongAsItRuns) {
    // Its task ends when the test says so, by way of `end`, so success and cancellation can be
    // tried without frames.
    struct Controller final : Object, Implements<ISkillBehaviorController> {
        CompletionSource<> end;
        bool isDisposed = false;
        std::string Name() const override { return "Mover"; }
        Task<> Execute(SkillBehaviorPlayerResult, CancellationToken,
                       std::shared_ptr<SkillOwnerLocker>) override {
            return end.Task();
        }
        void Dispose() override { isDisposed = true; }
    };
    const auto execute = [&](const Ref<Controller>& controller) {
        return SkillBehaviorUtility::ExecuteControllerAsync(context, controller, {},
                                                            SkillOwnerLocker::Invalid(), {});
    };
    const auto finished = New<Controller>(), canceled = New<Controller>();
    const auto first = execute(finished);
    // While it runs, the controller can be found in the context under what `Name` returns.
    EXPECT_EQ(context->GetVariable<Controller>("Mover"), finished);
    finished->end.TrySetResult();
    // Success disposes of the controller and takes its name out of the context again, within the
    // call that ends its task.
    EXPECT_TRUE(first.IsSucceeded());
    EXPECT_TRUE(finished->isDisposed);
    EXPECT_FALSE(context->GetVariable<Controller>("Mover"));

    const auto second = execute(canceled);
    canceled->end.TrySetCanceled();
    EXPECT_TRUE(second.IsCanceled());
    // After a cancellation the controller stays undisposed until the context itself ends, which
    // then does it.
    EXPECT_FALSE(canceled->isDisposed);
    context->Cancel(true);
    EXPECT_TRUE(canceled->isDisposed);
}

}  // namespace game::battle
