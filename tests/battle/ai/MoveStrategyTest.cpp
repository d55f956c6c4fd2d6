#include "battle/ai/ChaseStrategies.h"
#include "battle/ai/EscortStrategies.h"
#include "battle/ai/PointStrategies.h"
#include "battle/ai/StepStrategies.h"
#include "tests/battle/ai/UnitFixture.h"

namespace game::battle {
namespace {

using platform::test::Box;
using platform::test::Floor;
using Type = AIMoveActionType;

class MoveStrategyTest : public UnitFixture {
protected:
    // Moves the unit as its AI asks; a step of the AI every tenth of a second.
    AIMoveAction Follow(float speed = 5) {
        FrameLoop::RunFrame(0.1f);
        const auto action = unit->Step();
        if (action.ActionType == Type::ToPoint) Approach(action.Vector, speed);
        if (action.ActionType == Type::ToTarget)
            Approach(action.Target->TargetPosition() + action.Vector, speed);
        if (action.ActionType == Type::Step) unit->Place(unit->TargetPosition() + action.Vector);
        if (action.ActionType == Type::Warp) unit->Place(action.Vector);
        if (action.OptionFlags_UseRotation()) unit->GetTransform()->SetRotation(action.Rotation);
        return action;
    }
    void Approach(const Vector3& goal, float speed) {
        unit->Place(Vector3::MoveTowards(unit->TargetPosition(), goal, speed * 0.1f));
    }
    RangeGetter PointOf(const Ptr<Unit>& owner) {
        return [owner] { return world::RangePoint(owner->GetTransform()); };
    }

    Ptr<Unit> unit = Unit::Create({});
    Ptr<Unit> enemy = Unit::Create({10, 0, 0});
    Ptr<BaseAIController> ai = unit->ai;
};

TEST_F(MoveStrategyTest, AWalkLeadsThroughAllItsPoints) {
    MoveStrategyParam_ToPoint param;
    param.Points = {{10, 0, 0}, {20, 0, 0}, {30, 0, 0}};
    const auto walk = CreateStrategy<MoveStrategy_ToPoint>(param);
    ai->AddPriorityMoveStrategy(walk);
    unit->remainingDistance = 10;
    EXPECT_EQ(walk->MoveRemainingDistance(), 30);
    EXPECT_EQ(ai->MoveRemainingTime(), 15);

    unit->Place({9.5f, 0, 0});
    EXPECT_EQ(unit->Step().Vector, Vector3(20, 0, 0)) << "the next point at once";
    EXPECT_EQ(walk->MoveRemainingDistance(), 20);
    unit->Place({15, 0, 0});
    for (int i = 0; i < 4; ++i) {
        Pass(0.6f);
        unit->Step();
    }
    EXPECT_EQ(unit->Step().Vector, Vector3(30, 0, 0)) << "whoever is stuck turns to the next one";
    unit->Place({30, 0, 0});
    EXPECT_EQ(unit->Step().ActionType, Type::Stop);
    EXPECT_TRUE(walk->IsCompleted());
    EXPECT_TRUE(
        CreateStrategy<MoveStrategy_ToPoint>(MoveStrategyParam_ToPoint()).Get()->Execute().ActionType ==
        Type::Stop);
}

TEST_F(MoveStrategyTest, AWandererStaysNearItsHomeAndRestsAtEachGoal) {
    Build({Floor(60, 60)});
    MoveStrategyParam_ToHome param;
    param.Getter_EndRange = PointOf(unit);
    param.Getter_RandomHomeRange = [] { return 5.0f; };
    param.Getter_RandomInterval = [] { return MinMax{3, 3.5f}; };
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_ToHome>(param));
    ai->SetHomePosition(Vector3{8, 0, 0});
    int rests = 0;
    for (int i = 0; i < 400; ++i) rests += Follow().ActionType == Type::Stop;
    EXPECT_GT(rests, 100);
    EXPECT_LT(rests, 390);
    const auto way = unit->TargetPosition() - Vector3{8, 0, 0};
    EXPECT_LE(std::max(std::abs(way.x), std::abs(way.z)), 5.5f);

    ai->SetHomePosition(Vector3{-20, 0, 0});
    EXPECT_EQ(unit->Step().Vector, Vector3(-20, 0, 0)) << "first to the new home";
    NavMesh::RemoveAll();
    for (int i = 0; i < 200; ++i) Follow();
    EXPECT_LE(Vector3::Distance(unit->TargetPosition(), {-20, 0, 0}), 0.6f)
        << "without a floor it stays there";
}

TEST_F(MoveStrategyTest, AStopLastsItsTimeAndAWarpOneFrame) {
    MoveStrategyParam_Stop stop;
    stop.StopInterval = 0.5f;
    const auto standing = CreateStrategy<MoveStrategy_Stop>(stop);
    ai->AddPriorityMoveStrategy(standing);
    unit->Step();
    Pass(0.4f);
    unit->Step();
    EXPECT_FALSE(standing->IsCompleted());
    Pass(0.2f);
    unit->Step();
    EXPECT_TRUE(standing->IsCompleted());

    MoveStrategyParam_Warp warp;
    warp.TargetPos = {3, 0, 3};
    const auto warping = CreateStrategy<MoveStrategy_Warp>(warp);
    ai->AddPriorityMoveStrategy(warping);
    EXPECT_EQ(Follow().ActionType, Type::Warp);
    EXPECT_FALSE(warping->IsEnd());
    EXPECT_EQ(Follow().ActionType, Type::Stop);
    EXPECT_TRUE(warping->IsCompleted());
    EXPECT_EQ(unit->TargetPosition(), Vector3(3, 0, 3));
}

TEST_F(MoveStrategyTest, ATurnEndsWhenTheUnitFacesItsTarget) {
    MoveStrategyParam_AimToTarget param;
    param.flags = AIMoveOptionFlag::UseInterpolationToRotation;
    param.lookAtTargetFunc = [this] { return ai->CurrentTarget().Target(); };
    const auto aim = CreateStrategy<MoveStrategy_AimToTarget>(param);
    ai->SetCurrentTarget(enemy);
    ai->AddPriorityMoveStrategy(aim);
    const auto turn = unit->Step();
    EXPECT_EQ(turn.ActionType, Type::Aim);
    EXPECT_TRUE(turn.OptionFlags_UseInterpolationToRotation());
    EXPECT_EQ(turn.Rotation * Vector3::Forward, Vector3::Right);
    const auto same = turn.Rotation;
    unit->GetTransform()->SetRotation({-same.x, -same.y, -same.z, -same.w});
    unit->Step();
    EXPECT_TRUE(aim->IsCompleted());
}

TEST_F(MoveStrategyTest, AStepOfASkillCoversItsWay) {
    const auto run = [&](const Ref<BaseMoveStrategy>& move) {
        unit->Place({});
        ai->AddPriorityMoveStrategy(move);
        int frames = 0;
        for (; !move->IsEnd() && frames < 50; ++frames) Follow();
        return frames;
    };
    MoveStrategyParam_StepWithRotation step;
    step.Velocity = {0, 0, 4};
    step.Time = step.EndTime = 1.05f;
    EXPECT_EQ(run(CreateStrategy<MoveStrategy_StepWithRotation>(step)), 11);
    EXPECT_NEAR(unit->TargetPosition().z, 4 * 1.0f / 1.05f, 0.01f) << "the last frame only ends it";

    MoveStrategyParam_StraightByStep straight;
    straight.TargetPoint = {20, 0, 0};
    straight.Time = 1;
    EXPECT_LE(run(CreateStrategy<MoveStrategy_StraightByStep>(straight)), 11);
    EXPECT_LE(Vector3::Distance(unit->TargetPosition(), {20, 0, 0}), 0.001f);

    // Half a turn bends the arc by a fifth of the way, to one side whichever way the unit turns.
    const auto point = MoveStrategy_StraightByStep::GetPoint(0.5f, {}, {20, 0, 0}, 4);
    EXPECT_EQ(point, Vector3(10, 0, -2.25f));
    EXPECT_EQ(MoveStrategy_StraightByStep::GetPoint(0.5f, {}, {20, 0, 0}, -4), point);

    MoveStrategyParam_Step whole;
    whole.Velocity = {0, 0, 4};
    whole.Time = 1;
    whole.EndTime = 1.5f;
    const auto handed = CreateStrategy<MoveStrategy_Step>(whole);
    ai->AddPriorityMoveStrategy(handed);
    EXPECT_EQ(unit->Step().ActionType, Type::Step);
    unit->Step();
    EXPECT_FALSE(handed->IsEnd());
    unit->hasContinuationMove = false;
    unit->Step();
    EXPECT_TRUE(handed->IsCompleted()) << "the agent is through with it";
}

TEST_F(MoveStrategyTest, AChaserFirstGoesToItsPlaceAroundTheTarget) {
    Build({Floor(60, 60)});
    enemy->holders = std::make_unique<TargetHolderCollector>([this] {
        return TargetHolderCollector::OwnParam{enemy->TargetPosition(), 0.5f};
    });
    const auto rival = Unit::Create({0, 0, 5});
    for (const auto& each : {rival, unit}) {
        each->ai->SetTargetOffsetParam({3, 90});
        each->ai->SetCurrentTarget(enemy);
    }
    MoveStrategyParam_Chase param;
    param.Getter_OffsetEndChaseRange = param.Getter_OffsetEndTargetRange = PointOf(unit);
    const auto chase = CreateStrategy<MoveStrategy_Chase>(param);
    ai->AddPriorityMoveStrategy(chase);

    const auto offset = ai->CurrentTarget().TargetOffset;
    EXPECT_NEAR(offset.Magnitude(), 3.5f, 0.01f);
    EXPECT_LE(Vector3::Distance(unit->Step().Vector, offset), 0.2f);
    unit->Place(enemy->TargetPosition() + unit->Step().Vector);
    EXPECT_EQ(unit->Step().Vector, Vector3::Zero) << "it has been there";
    unit->Place({9.5f, 0, 0});
    unit->Step();
    EXPECT_TRUE(chase->IsCompleted());
}

TEST_F(MoveStrategyTest, AnEnemyWalksItsWayAroundAndAsksForAnotherWhenTheTargetMoves) {
    Build({Floor(60, 60), Box({20, 1, 0}, {2, 2, 20})});
    int asked = 0, lost = 0;
    std::vector<Vector3> way = {{-5, 0, 5}, {-2, 0, 2}};
    MoveStrategyParam_ChaseParty param;
    param.Getter_EndRange = [this] { return world::RangeSphere(1, unit->GetTransform()); };
    param.Getter_OffsetEndTargetRange = PointOf(unit);
    param.Getter_DynamicTargetOffsets = [&](auto&, auto&, std::vector<Vector3>& offsets) {
        ++asked;
        offsets = way;
        return true;
    };
    param.OnDynamicTargetOffsetReachFailed = [&](auto&) { ++lost; };
    ai->SetCurrentTarget(enemy);
    ai->AddMoveStrategy(CreateStrategy<MoveStrategy_ChaseToParty>(param));
    const auto chase = CreateStrategy<MoveStrategy_ChaseToParty>(param);
    ai->AddPriorityMoveStrategy(chase);

    EXPECT_EQ(unit->Step().Vector, way[0]);
    unit->Place({5, 0, 5});
    enemy->Place({10.9f, 0, 0});
    EXPECT_EQ(unit->Step().Vector, way[1]) << "a little way changes nothing";
    EXPECT_EQ(asked, 1);
    enemy->Place({12, 0, 0});
    EXPECT_EQ(unit->Step().Vector, way[0]);
    EXPECT_EQ(asked, 2);

    enemy->Place({25, 0, 0});
    way = {{1, 0, 0}};
    EXPECT_EQ(unit->Step().Vector, Vector3::Zero) << "a wall stands before the waypoint";
    EXPECT_EQ(lost, 1);

    unit->Place({24, 0, 0});
    unit->GetTransform()->SetRotation(Quaternion::Identity);
    const auto turn = Follow();
    EXPECT_EQ(turn.ActionType, Type::Stop);
    EXPECT_TRUE(turn.OptionFlags_UseRotation());
    EXPECT_FALSE(chase->IsEnd());
    Follow();
    EXPECT_TRUE(chase->IsCompleted());
}

TEST_F(MoveStrategyTest, AnEscortBrakesWhileItRunsAndTurnsAtItsPlace) {
    Build({Floor(60, 60)});
    int brakes = 0;
    const auto anchor = SceneObject::Create("Anchor")->GetTransform();
    anchor->SetPositionAndRotation({5, 0, 0}, Quaternion::Euler(0, 90, 0));
    MoveStrategyParam_Escort param;
    param.TargetTransform = anchor;
    param.StopDistance = 0.4f;
    param.Getter_EndRange = PointOf(unit);
    param.MoveBreakingParamProvider = [&] {
        ++brakes;
        return OnRelease([&] { --brakes; });
    };
    const auto escort = CreateStrategy<MoveStrategy_Escort>(param);
    ai->AddPriorityMoveStrategy(escort);
    const auto point = Follow();
    EXPECT_EQ(point.ActionType, Type::ToPoint);
    EXPECT_LE(Vector3::Distance(point.Vector, {5, 0, 0}), 0.2f);
    EXPECT_EQ(brakes, 1);
    for (int i = 0; i < 30 && !escort->IsEnd(); ++i) Follow();
    EXPECT_TRUE(escort->IsCompleted());
    EXPECT_EQ(unit->GetTransform()->Rotation() * Vector3::Forward, Vector3::Right);
    EXPECT_EQ(brakes, 0);

    anchor->SetPosition({500, 0, 0});
    escort->Execute();
    EXPECT_TRUE(escort->IsCompleted()) << "nobody can stand there";
}

TEST_F(MoveStrategyTest, WithoutAGoalOrTargetAMoveEndsAtOnce) {
    const Ref<BaseMoveStrategy> moves[] = {
        CreateStrategy<MoveStrategy_Escape>(MoveStrategyParam_Escape()),
        CreateStrategy<MoveStrategy_ToHome>(MoveStrategyParam_ToHome()),
        CreateStrategy<MoveStrategy_Chase>(MoveStrategyParam_Chase()),
        CreateStrategy<MoveStrategy_ChaseToParty>(MoveStrategyParam_ChaseParty()),
        CreateStrategy<MoveStrategy_AimToTarget>(MoveStrategyParam_AimToTarget()),
        CreateStrategy<MoveStrategy_Escort>(MoveStrategyParam_Escort())};
    ai->SetCurrentTarget(enemy);
    Destroy(enemy->GetSceneObject());
    Pass(0.1f);
    for (const auto& move : moves) {
        move->SetInterface(unit, ai);
        EXPECT_EQ(move->Execute().ActionType, Type::Stop) << move->StrategyName();
        EXPECT_TRUE(move->IsCompleted()) << move->StrategyName();
    }
}

}  // namespace
}  // namespace game::battle
