/*
 * Drives a unit's AI controller update by update and checks when it acts, whom it targets, which
 * move strategy rules and when it counts as stuck or idle. The fixture gives each test a unit at
 * the origin, an enemy ten units away and the unit's own controller. Tests set state flags and the
 * unit's public fields, call UpdateAI and then read what the unit recorded. Time moves only
 * through Pass, so the order of Pass and UpdateAI decides what a timer has seen.
 */
#include "battle/ai/AIController.h"

#include "tests/battle/ai/UnitFixture.h"

namespace game::battle {
namespace {

// A move that somebody else ends.
class Walk final : public BaseMoveStrategy {
public:
    // The name is what tells one strategy from another in the unit's log.
    explicit Walk(std::string name) { OverwriteStrategyName = std::move(name); }
    AIStrategyExecute_Move Execute() override { return AIMoveAction::Create_ToPoint({5, 0, 0}); }
};

class AIControllerTest : public UnitFixture {
protected:
    Ptr<Unit> unit = Unit::Create({});
    Ptr<Unit> enemy = Unit::Create({10, 0, 0});
    Ptr<BaseAIController> ai = unit->ai;
};

TEST_F(AIControllerTest, OnlyALivingOwnerActs) {
    ai->AddMoveStrategy(New<Walk>("Stop"));
    const struct {
        bool isDead;
        AIStateFlag flags;
        int result;
        // The result is a set of bits. 2 is set in exactly those rows where no move is made; 1 is
        // set for an invalid controller and for a dead owner without IgnoreDead. A dead unit with
        // MovableDead thus gives 1 and still moves, and adding IgnoreMove makes it 3.
        size_t moves;
    } c_cases[] = {{false, {}, 0, 1},
                   {false, AIStateFlag::Invalid, 3, 0},
                   {false, AIStateFlag::IgnoreMove, 2, 0},
                   {true, {}, 3, 0},
                   {true, AIStateFlag::IgnoreDead, 0, 1},
                   {true, AIStateFlag::MovableDead, 1, 1},
                   {true, WithFlags(AIStateFlag::MovableDead, AIStateFlag::IgnoreMove), 3, 0}};
    for (const auto& each : c_cases) {
        unit->isDead = each.isDead;
        ai->StateFlags = each.flags;
        // The recorded moves pile up over updates, so each case has to start from an empty list.
        unit->moves.clear();
        EXPECT_EQ(static_cast<int>(ai->UpdateAI()), each.result) << static_cast<int>(each.flags);
        EXPECT_EQ(unit->moves.size(), each.moves) << static_cast<int>(each.flags);
    }
    unit->isDead = false;
    unit->isValid = false;
    EXPECT_EQ(ai->UpdateAI(), UpdateAIResultFlag::IgnoreMove);
    // An invalid owner does not only stand still: its controller also refuses new strategies.
    EXPECT_FALSE(ai->AddPriorityMoveStrategy(New<Walk>("Late")));
}

TEST_F(AIControllerTest, ATargetStaysUntilASearchIsDue) {
    ai->SetStateFlag(AIStateFlag::TargetSearchable, true);
    unit->found = enemy;
    ai->UpdateAI();
    EXPECT_EQ(ai->CurrentTarget().Target(), enemy);
    EXPECT_TRUE(ai->IsStateFlag(AIStateFlag::InBattle));
    ai->UpdateAI();
    EXPECT_EQ(unit->searches, 1) << "in battle, a living target stays";

    const auto other = Unit::Create({0, 0, 10});
    unit->found = other;
    // The flag asks for one search and is used up by it. Of the two updates that follow only one
    // searches, which brings the count from 1 to 2.
    ai->SetStateFlag(AIStateFlag::OnceSearchTarget, true);
    ai->UpdateAI();
    ai->UpdateAI();
    EXPECT_EQ(unit->searches, 2);
    EXPECT_EQ(ai->CurrentTarget().Target(), other);
    EXPECT_EQ(enemy->told, (std::vector<std::string>{"left"}));

    // A dead target is replaced at the next update without the flag being set again.
    other->isDead = true;
    unit->found = enemy;
    ai->UpdateAI();
    EXPECT_EQ(ai->CurrentTarget().Target(), enemy);

    ai->SetStateFlag(AIStateFlag::FixedTarget, true);
    EXPECT_FALSE(ai->SetCurrentTarget(other));
    // The second argument overrides FixedTarget; without it the change is refused and the call
    // returns false.
    EXPECT_TRUE(ai->SetCurrentTarget(other, true));
    // Keeps the update from finding a substitute, so the check sees what becomes of a target whose
    // object was destroyed.
    ai->SetStateFlag(AIStateFlag::TargetUnsearchable, true);
    Destroy(other->GetSceneObject());
    Pass(0.1f);
    ai->UpdateAI();
    EXPECT_FALSE(ai->CurrentTarget().IsValid());
}

TEST_F(AIControllerTest, TheBattleOutlivesALostTarget) {
    ai->SetCurrentTarget(enemy);
    ai->UpdateAI();
    ai->SetCurrentTarget(nullptr);
    ai->UpdateAI();
    // The battle lasts about three seconds beyond the loss of the target: it is still on after 2.9
    // s and over after 3.1 s.
    Pass(2.9f);
    ai->UpdateAI();
    EXPECT_TRUE(ai->IsStateFlag(AIStateFlag::InBattle));
    Pass(0.2f);
    ai->UpdateAI();
    EXPECT_FALSE(ai->IsStateFlag(AIStateFlag::InBattle));
    EXPECT_EQ(unit->told, (std::vector<std::string>{"battle", ">Stop", "peace"}));

    ai->SetCurrentTarget(enemy);
    ai->UpdateAI();
    ai->SetCurrentTarget(nullptr);
    // No time passes here. The battle ends at the very next update because the lost enemy is no
    // longer valid.
    enemy->isValid = false;
    ai->UpdateAI();
    EXPECT_FALSE(ai->IsStateFlag(AIStateFlag::InBattle)) << "nobody is left to fight with";
}

TEST_F(AIControllerTest, PriorityMovesGoBeforeDefaultOnes) {
    ai->AddMoveStrategy(New<Walk>("Stop"));
    ai->UpdateAI();
    const auto skill = New<Walk>("Skill");
    ai->AddPriorityMoveStrategy(skill);
    // The default move stays stopped for as long as this handle is not disposed. It has no effect
    // on priority strategies, so the skill still moves the unit.
    const auto stop = ai->AutoReleaseStopDefaultMoveStrategy();
    EXPECT_EQ(unit->Step().ActionType, AIMoveActionType::ToPoint) << "a skill moves who is to stand still";
    skill->SetCompleted();
    ai->UpdateAI();
    EXPECT_EQ(unit->Step().ActionType, AIMoveActionType::Stop);
    stop->Dispose();
    EXPECT_EQ(unit->Step().ActionType, AIMoveActionType::ToPoint);
    EXPECT_EQ(unit->told, (std::vector<std::string>{">Stop", "Stop>", ">Stop"}));

    const auto deadMove = New<Walk>("Dead"), other = New<Walk>("Other");
    // Both flags are needed to go on moving in death: this one on the strategy and MovableDead on
    // the controller. OnDeadStart cancels the strategy that lacks it, although that one was added
    // last.
    deadMove->SetStateFlag(MoveStrategyStateFlag::EnabledMovableDead, true);
    ai->SetStateFlag(AIStateFlag::MovableDead, true);
    ai->AddPriorityMoveStrategy(deadMove);
    ai->AddPriorityMoveStrategy(other);
    ai->OnDeadStart();
    EXPECT_TRUE(other->IsCanceled());
    EXPECT_EQ(ai->PeekPriorityMoveStrategy(), deadMove);
}

TEST_F(AIControllerTest, WhoGetsNowhereIsStuck) {
    ai->AddMoveStrategy(New<Walk>("Stop"));
    for (int i = 0; i < 3; ++i) {
        // The updates come at 0, 0.6 and 1.2 s, each asking for the same point, and 1.8 s have
        // passed when the question is put.
        ai->UpdateAI();
        Pass(0.6f);
    }
    EXPECT_TRUE(ai->IsMoveStuck());
    const auto stop = ai->AutoReleaseStopDefaultMoveStrategy();
    ai->UpdateAI();
    EXPECT_FALSE(ai->IsMoveStuck()) << "he stands";
}

TEST_F(AIControllerTest, AnIdleUnitActsNowAndThen) {
    ai->IdleProcessInterval = {3, 7};
    const auto waitForIdle = [&] {
        unit->told.clear();
        float waited = 0;
        // The limit of 20 s ends the loop when the unit never idles, and a result of 20 or more
        // means just that.
        while (std::ranges::find(unit->told, "idle") == unit->told.end() && waited < 20) {
            Pass(0.1f);
            ai->UpdateAI();
            waited += 0.1f;
        }
        return waited;
    };
    EXPECT_LE(waitForIdle(), 4.3f) << "the first time comes early";
    const float second = waitForIdle();
    // The bounds are those of the interval, 3 to 7 s, widened a little because time is counted in
    // steps of 0.1 s.
    EXPECT_GE(second, 2.9f);
    EXPECT_LE(second, 7.3f);
    unit->isMoving = true;
    EXPECT_GE(waitForIdle(), 20);
}

}  // namespace
}  // namespace game::battle
