/*
 * Plays object actions of skills on a field stage: a test writes rows, lets the hero use the
 * skill, runs frames, and then compares the text the callbacks left in `told` and checks that
 * nothing still holds the hero. Rows are changed between uses through references, and the hero is
 * unregistered before a changed row is played again. Two tests go below the manager: one asks the
 * controller directly for collider and way, the other takes and gives back locks on the hero by
 * hand.
 */
#include "battle/skills/ObjectActionController.h"
#include "battle/skills/SkillContext.h"
#include "tests/battle/skills/FieldStage.h"

namespace game::battle {
namespace {

using Collision = data::SkillObjectActionCollisionType;
using EndCondition = data::SkillBehaviorEndConditionType;
using Travel = data::SkillObjectActionMoveType;
using Root = data::SkillBehaviorPositionRootType;
using Trigger = data::SkillSequenceStartConditionTriggerType;
using Visualizer = data::SkillBehaviorVisualizerType;

class ActionTest : public FieldStage {
protected:
    // One a frame away from the hero, so that it never touches him.
    data::SkillObjectActionBehavior& AddShot() {
        // The reference points into the map of rows, so it stays good while further actions are
        // added, and a test can go on changing the shot between two uses.
        auto& shot = AddAction("shot");
        // The circle of 0.5 starts 1.5 ahead of the base.
        shot.SpawnPoint = {Root::RootByBase, {{}, {0, 0, 1.5f}}, {}};
        shot.Move = {Travel::Straight, {{}, {10, 8}}};
        shot.EndCondition = {EndCondition::Completed};
        return shot;
    }
};

}  // namespace

TEST_F(ActionTest, AShotFliesOnWithoutItsOwnerAndBurstsWhereItHits) {
    AddShot();
    auto& burst = AddAction("burst", Trigger::AfterHit, "shot");
    burst.SpawnPoint.RootType = Root::RootByTrigger;
    burst.Shape.ShapeValues.Value = {2};
    burst.Collision.CollisionTypes = {Collision::Penetration, Collision::None, Collision::None};
    // The shot bursts at the first target, near z = 5. A circle of 2 around that place takes in
    // the targets at 5 and 6 but not the one at 9, hence two hits.
    for (const float z : {5.0f, 6.0f, 9.0f}) Add({0, 0, z});

    // The first callback comes inside `Use`, before a frame has run, because nothing here locks
    // the hero. The hits follow in the second callback, once the flight and the burst are over.
    EXPECT_TRUE(Use());
    EXPECT_EQ(told, "Completed ") << "the hero is free while it flies";
    RunFrames(30);
    EXPECT_EQ(told, "Completed hits 2") << "the third one stands too far away";
    ExpectAtRest("after the skill");
}

// Its owner's AI delivers a hit a little later than the skill has found it.
TEST_F(ActionTest, EveryTargetThatASkillReportsIsAttacked) {
    // Two counts must agree whatever the timing: the attacks that the hero's event announces, and
    // the targets that the skill lists in its last callback.
    rows->effects["hit"].Damage.Power = 1;
    int attacks = 0;
    hero->AddEventListener({world::EventSubscribeType::Character_AttackAction, {}},
                           world::EventListenerHelper::Func([&] { ++attacks; }));
    // The first target stands right where the shot appears, the others 1.5 apart, so the number a
    // penetrating shot reaches depends on how long it lives.
    for (const float z : {1.5f, 3.0f, 4.5f, 6.0f}) Add({0, 0, z});
    auto& shot = AddShot();
    for (const auto type : {Collision::Default, Collision::Penetration}) {
        shot.Collision.CollisionTypes = {type, Collision::None, Collision::None};
        // From 0 to 24 frames, that is 0 to 0.8 seconds, so that the end falls before, on and
        // after the moment of a hit. At 0 the timed and the untimed round are the same.
        for (int frames = 0; frames < 25; ++frames) {
            for (const bool isTimed : {false, true}) {
                const float time = static_cast<float>(frames) / 30;
                shot.EndCondition = {EndCondition::Immediately, time};
                shot.Collision.ExplicitDuration = isTimed ? time : 0;
                // The row has changed since the last use, so the hero is unregistered and the next
                // use starts from the row as it stands now.
                manager->Unregister(hero);
                attacks = 0;
                ASSERT_TRUE(Use());
                // The longest shot takes 24 frames, which leaves 16 for a hit that the AI delivers
                // late.
                RunFrames(40);
                EXPECT_EQ(told, "Completed hits " + std::to_string(attacks))
                    << EnumText(type) << " for " << frames << " frames" << (isTimed ? ", timed" : "");
            }
        }
    }
}

// The second action waits for a defeat by the shot, so the skill needs to know how the hit turned
// out. It must still end when the target is not defeated, and also when the AI drops the attack
// and no outcome ever comes.
TEST_F(ActionTest, AHitThatNobodyResolvesKeepsNoSkillWaiting) {
    rows->effects["hit"].Damage.Power = 1;
    AddShot().Common.IsCharacterLocked = true;
    AddAction("after a defeat", Trigger::AfterHitDefeat, "shot");
    Add({0, 0, 4});
    for (const bool isDropped : {false, true}) {
        ASSERT_TRUE(Use());
        for (int frame = 0; frame < 40; ++frame) {
            // Done before each frame, so the attack is dropped whichever frame the hit is found
            // in.
            if (isDropped) hero->BaseAIController()->CancelPriorityAttackStrategy();
            RunFrames(1);
        }
        // The hit counts once it is found, delivered or not.
        EXPECT_EQ(told, "Completed hits 1");
        ExpectAtRest(isDropped ? "a dropped hit" : "an attack without effect");
    }
}

// Cancels eight looks at five moments each, from before the first frame to 40 frames on, because a
// look may have moved or hidden the model in between and has to put it back.
TEST_F(ActionTest, TheLookHoldsTheOwnerOnlyAsLongAsTheSkillRuns) {
    const struct {
        Visualizer type;
        data::SkillValues values;
    } looks[] = {{Visualizer::Default, {}},       {Visualizer::Beam, {}},
                 {Visualizer::Fall, {1, 10}},     {Visualizer::ThrowBomb, {1, 5}},
                 {Visualizer::Jump, {1, 0.5, 3}}, {Visualizer::Hide, {1, 0.5}},
                 {Visualizer::Wait, {0.5}},       {Visualizer::Hide, {1, 0}}};
    auto& shot = AddShot();
    shot.Common.IsCharacterLocked = true;
    shot.VisualId = "look";
    for (const auto& [type, values] : looks) {
        for (const int frames : {0, 1, 2, 5, 40}) {
            // Overwrites the one row named "look", so the shot's `VisualId` stays as it is.
            AddLook("look", type, values);
            manager->Unregister(hero);
            const auto what = EnumText(type) + " cancelled after " + std::to_string(frames);
            ASSERT_TRUE(Use()) << what;
            EXPECT_TRUE(hero->IsInSkill());
            RunFrames(frames);
            // Both ways of cancelling get their turn: true after 0, 2 and 40 frames, false after 1
            // and 5. The hero must be free at once, while what is left in the scene has three more
            // frames to go.
            manager->CancelAll(frames % 2 == 0);
            EXPECT_FALSE(hero->IsInSkill()) << what;
            RunFrames(3);
            ExpectAtRest(what);
        }
    }
}

TEST_F(ActionTest, RowsThatNobodyCanPlayAreRefused) {
    auto& shot = AddShot();
    // A copy, not a reference, since the cases spoil the row itself.
    const auto good = shot;
    const struct {
        std::function<void()> spoil;
        const char* warning;
    } cases[] = {
        {[&] {
             shot.ActionEffectIds = {"hit", "nothing"};
         },
         "nothing"},
        {[&] { shot.VisualId = "unseen"; }, "unseen"},
        {[&] { rows->groups[0].StartCondition.FireBehaviorId = "gone"; }, "gone"},
    };
    // Just the shot is restored before a case. The case that spoils `groups[0]` is never undone,
    // so it has to stay the last one.
    for (const auto& [spoil, warning] : cases) {
        shot = good;
        rows->warnings.clear();
        spoil();
        EXPECT_FALSE(Use());
        EXPECT_EQ(told, "Failed ");
        ASSERT_FALSE(rows->warnings.empty()) << warning;
        // The first warning must name the id that could not be found, so that whoever writes rows
        // knows where to look.
        EXPECT_NE(rows->warnings.front().find(warning), std::string::npos) << rows->warnings.front();
    }
}

TEST_F(ActionTest, AShapeThatNobodyCanMakeEndsTheSkill) {
    // Making this shape fails in work that nobody awaits. The handler swallows that failure, and
    // it is reset at the end because it is not part of the fixture and would outlast the test.
    SetUnobservedFailureHandler([](std::exception_ptr) {});
    AddShot().Shape.ShapeType = data::SkillObjectActionShapeType::FullScreen;
    Use();
    RunFrames(5);
    ExpectAtRest("a full screen");
    SetUnobservedFailureHandler(nullptr);
}

TEST_F(ActionTest, TheTimeOfCollisionsAndTheEndAreTheirOwn) {
    Add({0, 0, 3});
    Add({0, 0, 7});
    auto& shot = AddShot();
    shot.Collision.CollisionTypes = {Collision::Penetration, Collision::None, Collision::None};
    // Collisions stop after 9 frames while the shot flies on to its end. It penetrates, so the
    // first target is not what keeps it from hitting the second.
    shot.Collision.ExplicitDuration = 0.3f;
    Use();
    RunFrames(40);
    EXPECT_EQ(told, "Completed hits 1") << "it passes the second one too late";

    // With no time of its own for collisions, the end of the action after 0.3 seconds is all that
    // can spare the second target.
    shot.Collision.ExplicitDuration = 0;
    shot.EndCondition = {EndCondition::Immediately, 0.3f};
    manager->Unregister(hero);
    Use();
    RunFrames(40);
    EXPECT_EQ(told, "Completed hits 1") << "it ends before it gets there";
}

// What the aim makes of shape and way.
TEST_F(ActionTest, TheFrontOfTheShapeEndsWhereTheAimDoes) {
    using Controller = SkillObjectActionController;
    using Shape = data::SkillObjectActionShapeType;
    using Anchor = data::SkillObjectActionShapeAnchorType;
    using ByShape = data::SkillObjectActionShapeOverrideType;
    using ByMove = data::SkillObjectActionMoveOverrideType;
    // `size` is what the collider should get, `length` and `radius` what the way should get.
    const struct {
        data::SkillObjectActionShapeDefinition shape;
        ByMove byMove;
        Vector2 size;
        float length, radius;
    } cases[] = {
        {{Shape::Rectangle, Anchor::Back, {ByShape::OverrideByRange, {}}},
         ByMove::OverrideByRange,
         {2, 9},
         0,
         0},
        {{Shape::Rectangle, Anchor::Center, {{}, {2, 2}}}, ByMove::OverrideByRange, {2, 2}, 8, 0},
        {{Shape::Rectangle, Anchor::Center, {{}, {2, 2}}}, ByMove::OverrideByTouchPosition, {2, 2}, 4, 6},
        {{Shape::Circle, Anchor::Center, {{}, {1.5f}}}, ByMove::None, {1.5f, 1.5f}, 11, 0},
        {{Shape::Circle, Anchor::Center, {ByShape::OverrideByRange, {}}}, ByMove::None, {}, 11, 0},
    };
    SkillRangeResult range(Vector3(), Vector3(0, 0, 6));
    range.SkillVariableRange.RangeType = data::SkillVariableRangeType::Rectangle;
    range.RectangleSize = {2, 10};
    const auto context = New<SkillContext>(nullptr, AppTask());
    context->SetUp("S", 1, hero, range, SkillSequenceType::Skill, {}, SkillSystemLogger(rows));
    const auto use = context->GetUseScope();
    // The root stands 1 ahead of the base, and every reach below is shorter by that 1.
    const auto tracker =
        SkillBehaviorPositionRootTrackerBuilder(Root::RootByBase).SetPositionOffset({0, 0, 1}).Build(context);
    // The range is 10 deep and the touch is at 6. A rectangle anchored at its back fills the
    // remaining 10 - 1 = 9 and does not travel. One centred and 2 deep reaches 1 ahead of its
    // middle, so it travels 10 - 1 - 1 = 8, or 6 - 1 - 1 = 4 to the touch. Without an override the
    // row's own 12 becomes 12 - 1 = 11.
    for (const auto& [shape, byMove, size, length, radius] : cases) {
        const auto collider = Controller::ResolveColliderData(*context, {}, shape, {}, *tracker);
        const auto tractor = Controller::ResolveTractorData(*context, {Travel::Straight, {byMove, {0, 12}}},
                                                            tracker, collider);
        EXPECT_EQ(collider.Shape.Size, size);
        EXPECT_FLOAT_EQ(tractor.MaxLength, length);
        EXPECT_FLOAT_EQ(tractor.Radius, radius);
    }
    // From the last case: a circle cannot take its size from a rectangular range, so it gets none
    // and a warning is logged.
    EXPECT_EQ(rows->warnings.back(), "Specified OverrideByRange param with Invalid SkillRangeResult.");
}

// ---- Locks of characters

TEST_F(ActionTest, TheFirstLockTakesControlAndTheLastOneGivesItBack) {
    // The first lock decides how the hero is held, and that lasts until no lock is left. So he
    // still counts as executing when just the second lock remains, though that one was taken with
    // false.
    const auto ai = hero->BaseAIController();
    const auto foe = Add({0, 0, 3});
    // Gives him a target to lose, or the check below would prove nothing.
    ai->SetCurrentTarget(foe);
    const auto first = hero->LockOnExecuting({true, SkillFlag::SuperArmor, SkillSequenceType::Skill});
    const auto second = hero->LockOnExecuting({false, {}, {}});
    EXPECT_TRUE(hero->IsInSkillExecuting());
    EXPECT_FALSE(hero->IsInSkillFollowing());
    EXPECT_TRUE(hero->IsSuperArmor());
    EXPECT_TRUE(ai->IsStopDefaultMove() && ai->IsStopDefaultAttack());
    EXPECT_TRUE(ai->IsStateFlag(AIStateFlag::FixedTarget) && ai->IsStateFlag(AIStateFlag::IgnoreIdleAction));
    EXPECT_FALSE(ai->IsValidCurrentTarget()) << "it looks at nobody";
    first->Dispose();
    EXPECT_TRUE(hero->IsInSkillExecuting());
    second->Dispose();
    ExpectAtRest("both are gone");
    EXPECT_FALSE(hero->IsSuperArmor() || ai->IsStateFlag(AIStateFlag::FixedTarget));

    // Taken with false while no other lock is there, the same kind of lock now makes him a
    // follower.
    const auto follower = hero->LockOnExecuting({false, {}, {}});
    EXPECT_TRUE(hero->IsInSkillFollowing());
    EXPECT_FALSE(hero->IsSuperArmor());
}

}  // namespace game::battle
