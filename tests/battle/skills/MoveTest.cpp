/*
 * Moves a character by skill through a field and checks where he ends, what stops him and that he
 * is free afterwards. A test adds a behaviour row with AddMove, may change it through the returned
 * reference, starts the skill with Use and lets frames run before ExpectAtRest looks at what
 * remains. For moves of a whole group FormParty puts a Party in place, which answers the questions
 * of the skill and records what it was asked to do.
 */
#include "battle/ai/StepStrategies.h"
#include "battle/skills/CharacterMoveExecutor.h"
#include "tests/battle/skills/FieldStage.h"

namespace game::battle {
namespace {

using Goal = data::SkillCharacterMoveGoalType;
using MoveKind = data::SkillCharacterMoveType;
using Trigger = data::SkillSequenceStartConditionTriggerType;

// A party that can be moved as one, and writes down what is asked of it.
class Party final : public Component, public Implements<ISkillOwnerGroup, ISkillMovableParty> {
public:
    std::vector<Ptr<ISkillOwner>> members;
    Ptr<TestCharacter> leader;
    Ptr<ITarget> other;  // who may be in the way
    Vector3 facing;
    // How many members the skill controls at the moment; 0 again once the handle is released.
    int controlled = 0;

    std::vector<Ptr<ISkillOwner>> Members() const override { return members; }
    const data::ObjectLabel& GroupLabel() const override { throw NotSupportedException("no label"); }
    const data::IBaseObjectStatus* Status() const override { return nullptr; }
    bool IsGroupMovable() const override { return true; }
    int MaxMemberCount() const override { return 5; }

    Ptr<Transform> PivotTransform() const override { return leader->GetTransform(); }
    world::Range PartyRange() const override { return {}; }
    Ptr<IAIStrategyController> AIStrategyController() const override { return leader->BaseAIController(); }
    bool Raycast(const Vector3&, NavMeshHit&) const override { return false; }
    Vector3 CalcWarpPoint(const Vector3& point) const override { return point + Vector3(1, 0, 0); }
    // Measures from the leader, with the edge of the radius included, and takes no notice of the
    // flags, so it is left to the caller to tell one kind of target from another.
    bool CheckTargetIsInRange(RelativeTargetFlags, float radius,
                              std::vector<Ptr<ITarget>>& targets) const override {
        targets.clear();
        if (other && Vector3::Distance(other->TargetPosition(), leader->TargetPosition()) <= radius)
            targets.push_back(other);
        return !targets.empty();
    }
    void RequestRotation(const Vector3& forward) override { facing = forward; }
    // Adds 1 for each member the filter accepts. Members must be characters, since the result of
    // the cast is dereferenced at once.
    AutoReleaseHandle AutoReleasePartyControlFromSkill(
        const std::function<bool(const BaseCharacterController&)>& filter) override {
        for (const auto& member : members)
            controlled += filter(*platform::Cast<BaseCharacterController>(member));
        return OnRelease([self = Ptr<Party>(this)] { self->controlled = 0; });
    }
    void OnCancelPartyMoveSkill(bool) override {}
};

class MoveTest : public FieldStage {
protected:
    // Writes a node and a move row under the same id. The row stays open to the test through the
    // reference, and changes to it must be made before the skill is used.
    data::SkillCharacterMoveBehavior& AddMove(const std::string& id, MoveKind type, Goal goal = Goal::Touch,
                                              Trigger trigger = {}, const std::string& watched = {}) {
        AddNode(id, data::SkillBehaviorType::CharacterMove, trigger, watched);
        auto& move = rows->moves[id];
        move.CharacterMoveId = id;
        move.Move.MoveType = type;
        move.Move.GoalType = goal;
        return move;
    }
    // The hero leads in any case, but counts as a member only if the caller lists him. He alone is
    // given the group.
    void FormParty(std::vector<Ptr<ISkillOwner>> members) {
        party = SceneObject::Create("Party")->AddComponent<Party>();
        party->members = std::move(members);
        party->leader = hero;
        hero->group = party;
    }
    Ptr<Party> party;
};

}  // namespace

TEST_F(MoveTest, EachMoveTakesItsOwnerWhereItsGoalIs) {
    // The range touches at z = 6 and ends at z = 8, so the place reached shows which of the two
    // the goal took. Relative goes by distance and angle instead: 2 at 90 degrees is 2 to the
    // right. None, and an EndPointWarp with nothing to watch, leave him at the start.
    const struct {
        MoveKind type;
        Goal goal;
        data::SkillValues goalValues, moveValues;
        Vector3 end;
    } cases[] = {
        {MoveKind::AI, Goal::Touch, {}, {}, {0, 0, 6}},
        {MoveKind::Straight, Goal::Touch, {}, {}, {0, 0, 6}},
        {MoveKind::Straight, Goal::RangeEnd, {}, {0, 0.5f}, {0, 0, 8}},
        {MoveKind::Warp, Goal::RangeEnd, {}, {}, {0, 0, 8}},
        {MoveKind::Warp, Goal::Relative, {2, 90}, {}, {2, 0, 0}},
        {MoveKind::Step, Goal::Touch, {}, {1, 0.5f}, {0, 0, 6}},
        {MoveKind::None, Goal::Touch, {}, {}, {0, 0, 0}},
        {MoveKind::EndPointWarp, Goal::CheckTriggerId, {}, {}, {0, 0, 0}},
    };
    SkillRangeResult range(Vector3(), Vector3(0, 0, 6));
    range.RangeEndPosition = {0, 0, 8};
    auto& move = AddMove("move", {}).Move;
    for (const auto& [type, goal, goalValues, moveValues, end] : cases) {
        move.MoveType = type;
        move.GoalType = goal;
        move.GoalValues = goalValues;
        move.MoveValues = moveValues;
        // Lets go of what was registered for the case before, so that the changed row is taken up
        // by the next use.
        manager->Unregister(hero);
        hero->Warp({0, 0, 0}, Quaternion());
        RunFrames(2);
        ASSERT_TRUE(Use(range)) << EnumText(type);
        RunFrames(90);
        EXPECT_EQ(told, "Completed hits 0") << EnumText(type);
        // The tolerance leaves room for stopping a little short, yet still tells 6 from 8 and the
        // start from 2 to the right.
        EXPECT_LT(Apart(hero->GetTransform()->Position(), end), 1.1f)
            << EnumText(type) << " ends at " << testing::PrintToString(hero->GetTransform()->Position());
        ExpectAtRest(EnumText(type));
    }
}

TEST_F(MoveTest, AWalkEndsWithItsTimeOrItsCancellationAndLeavesNothingBehind) {
    auto& walk = AddMove("walk", MoveKind::AI);
    for (const bool isCancelled : {false, true}) {
        walk.Move.StopConditionType = isCancelled ? data::SkillCharacterMoveStopConditionType::ArrivePoint
                                                  : data::SkillCharacterMoveStopConditionType::Duration;
        walk.Move.StopConditionValues = {0.4f};
        manager->Unregister(hero);
        hero->Warp({0, 0, 0});
        ASSERT_TRUE(Use());
        RunFrames(12);
        // Proves that the walk is under way after 12 frames; otherwise a hero who had not moved at
        // all would pass the checks below. The 6 frames that follow take him past his 0.4 seconds.
        EXPECT_TRUE(hero->BaseAIController()->HasPriorityMoveStrategy());
        if (isCancelled) manager->CancelAll(false);
        RunFrames(6);
        // Short of 6 he has not arrived, so it was the time or the cancellation that ended the
        // walk.
        EXPECT_LT(hero->GetTransform()->Position().z, 6);
        ExpectAtRest(isCancelled ? "cancelled" : "its time is over");
    }
}

TEST_F(MoveTest, AnOpponentInTheWayStopsTheOwnerAndAnEnemyDoesNot) {
    FormParty({hero});
    auto& walk = AddMove("walk", MoveKind::Straight);
    walk.Group.TargetType = data::SkillCharacterMoveBehaviorTargetType::OwnerGroup;
    walk.Move.MoveValues = {0, 1};
    walk.Move.CancelConditionType = data::SkillCharacterMoveCancelConditionType::PvpCharacter;
    // With a radius of 1 and the other standing 0.5 to the side at z = 5, he comes into reach at 5
    // - sqrt(1 - 0.25), about 4.13, hence the stop near 4. An enemy in the same place lets him go
    // on to 10.
    walk.Move.CancelConditionValues = {1};
    for (const auto type : {TargetType::Friend, TargetType::Enemy}) {
        party->other = Add({0.5f, 0, 5}, type);
        hero->Warp({0, 0, 0});
        ASSERT_TRUE(Use());
        RunFrames(60);
        EXPECT_NEAR(hero->GetTransform()->Position().z, type == TargetType::Friend ? 4 : 10, 1);
        ExpectAtRest(EnumText(type));
    }
}

TEST_F(MoveTest, TheOwnerIsWhereHisShotHasEnded) {
    auto& shot = AddAction("shot");
    shot.SpawnPoint.RootType = data::SkillBehaviorPositionRootType::RootByBase;
    shot.Move = {data::SkillObjectActionMoveType::Straight, {{}, {10, 7}}};
    // Nothing may end the shot on its way, or the hero would be taken to a nearer point.
    shot.Collision.CollisionTypes = std::vector(3, data::SkillObjectActionCollisionType::None);
    shot.EndCondition = {data::SkillBehaviorEndConditionType::Completed};
    // WithId starts the move together with the shot, so the move itself has to wait for the end of
    // the flight before it warps.
    AddMove("follow", MoveKind::EndPointWarp, Goal::CheckTriggerId, Trigger::WithId, "shot");
    ASSERT_TRUE(Use());
    RunFrames(10);
    EXPECT_LT(hero->GetTransform()->Position().z, 0.1f) << "he stands as long as it flies";
    RunFrames(30);
    EXPECT_GT(hero->GetTransform()->Position().z, 6);
    ExpectAtRest("after the warp");
}

TEST_F(MoveTest, APartyMovesAsOneAndIsFreeAgain) {
    const auto friendly = Add({2, 0, 0}, TargetType::Player);
    FormParty({hero, friendly});
    AddMove("step", MoveKind::Step).Group.TargetType = data::SkillCharacterMoveBehaviorTargetType::OwnerGroup;
    rows->moves["step"].Move.MoveValues = {0.5f, 0.3f};

    ASSERT_TRUE(Use());
    RunFrames(3);
    // The control has to be seen at 2 first, or the 0 after the step would prove nothing.
    EXPECT_EQ(party->controlled, 2);
    EXPECT_EQ(party->facing, Vector3::Forward);
    EXPECT_TRUE(friendly->IsInSkillFollowing());
    RunFrames(60);
    EXPECT_EQ(party->controlled, 0);
    EXPECT_FALSE(friendly->IsInSkill());
    ExpectAtRest("the party");

    const auto data = manager->TryToGetRegisteredData("S");
    // A step of the group is marked as a party move but not as a warp.
    EXPECT_TRUE(data && data->IsIncludePartyMove && !data->IsIncludeWarp);
}

}  // namespace game::battle
