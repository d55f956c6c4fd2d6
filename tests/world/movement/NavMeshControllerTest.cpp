/*
 * Walks movers over small meshes and checks where they get to, what their calls return and how
 * often their callbacks run. A test builds its mesh first, adds movers, gives orders through
 * Start, ForceMove or a continuation move, and then runs frames, since orders take effect as
 * frames pass. LinkTest adds two floors joined by a one-way link. Later tests hold handles that
 * override radius, mask, priority, cost or speed and check that the old value returns when a
 * handle is disposed. Distances and times follow from a speed of 5 units a second.
 */
#include "world/movement/NavMeshController.h"

#include "platform/navigation/NavMeshAgent.h"
#include "platform/physics/Collider.h"
#include "tests/world/movement/MoverFixture.h"
#include "world/movement/CustomNavMeshLink.h"

namespace game::world {
namespace {

using platform::test::Box;
using platform::test::Floor;
using Result = SetTargetPositionAndStartResult;

class NavMeshControllerTest : public MoverFixture {};

TEST_F(NavMeshControllerTest, AMoverReachesItsTargetAndStopsOnce) {
    Build({Floor(40, 40)});
    const auto mover = AddMover({0, 0, 0});
    Run(0.1f);
    EXPECT_FALSE(mover->controller->IsAgentMoving()) << "it has no target yet";

    int stops = 0;
    const auto onStop = [&](const Ptr<NavMeshController>& controller) {
        EXPECT_EQ(controller, mover->controller);
        ++stops;
    };
    // This move is replaced before it ends, and its callback must then stay silent; only the
    // callback of the second Start may run.
    mover->Start({0, 0, 5}, [](auto&) { FAIL() << "another target takes its place"; });
    EXPECT_EQ(mover->Start({10, 0, 0}, onStop), int(Result::Started));
    EXPECT_EQ(mover->Start({10, 0, 0}), int(Result::SamePosition));
    Run(1);
    // At speed 5 the mover covers at most about 5 units in this second, and somewhat less because
    // it has to pick up speed first. The bounds leave room for that.
    EXPECT_GT(mover->Position().x, 2);
    EXPECT_LT(mover->Position().x, 6);
    EXPECT_GT((mover->GetTransform()->Rotation() * Vector3::Forward).x, 0.9f) << "it looks where it goes";
    EXPECT_EQ(stops, 0);
    Run(3);
    EXPECT_EQ(stops, 1);
    EXPECT_FALSE(mover->controller->IsAgentMoving());
    EXPECT_LE(Apart(mover->Position(), {10, 0, 0}), 0.5f);
    EXPECT_EQ(mover->Start({10, 3, 0}), int(Result::InRange)) << "the height doesn't count";
}

TEST_F(NavMeshControllerTest, AStopMayBeTheStartOfTheNextMove) {
    Build({Floor(40, 40)});
    const auto mover = AddMover({0, 0, 0});
    int stops = 0;
    mover->Start({5, 0, 0}, [&](auto&) {
        ++stops;
        // Starting from inside the callback must give Started, so the finished move has to be
        // cleared before its callback runs. If it were cleared afterwards, the new target would be
        // lost and the count would stay at 1.
        EXPECT_EQ(mover->Start({5, 0, 5}, [&](auto&) { ++stops; }), int(Result::Started));
    });
    Run(4);
    EXPECT_EQ(stops, 2);
    EXPECT_LE(Apart(mover->Position(), {5, 0, 5}), 0.5f);
}

TEST_F(NavMeshControllerTest, TheStopRangeGrowsWithTheObject) {
    Build({Floor(40, 40)});
    const auto mover = AddMover({0, 0, 0});
    // Doubling the scale along x doubles the stop distance to 1, so a target 0.9 away already
    // counts as reached. Passing true as the third argument starts the move in spite of that.
    mover->GetTransform()->SetLocalScale({2, 1, 1});
    EXPECT_EQ(mover->controller->ScaledStopDistance(), 1);
    EXPECT_EQ(mover->Start({0.9f, 0, 0}), int(Result::InRange));
    EXPECT_EQ(mover->controller->SetTargetPositionAndStart({0.9f, 0, 0}, NavMeshMoveType::Normal, true),
              Result::Started);
    mover->controller->StopAndDisable();
    // Once the agent is disabled a far target is refused too, and there is no remaining distance
    // to ask for.
    EXPECT_EQ(mover->Start({9, 0, 0}), int(Result::AgentDisabled));
    EXPECT_FALSE(mover->controller->RemainingDistance().HasValue());
}

TEST_F(NavMeshControllerTest, AForcedMoveLastsWhileItIsRepeated) {
    Build({Floor(40, 40)});
    const auto mover = AddMover({0, 0, 0});
    Run(0.1f);
    // The action runs before each move and renews the order, which doesn't outlast its frame by
    // itself. The vector gives a direction, not a distance or speed: its length is 3, yet one
    // second brings the mover 5 units along z.
    mover->controller->PreMoveAction = [&] { mover->controller->ForceMove({0, 0, 3}); };
    Run(1);
    EXPECT_NEAR(mover->Position().z, 5, 0.3f);
    mover->controller->PreMoveAction = nullptr;
    // A few frames pass before the position is noted, so that the last forced step can't count as
    // drift in the comparison below.
    Run(0.1f);
    const float reached = mover->Position().z;
    Run(1);
    EXPECT_NEAR(mover->Position().z, reached, 0.01f);
    EXPECT_FALSE(mover->controller->IsAgentMoving());
}

TEST_F(NavMeshControllerTest, WaysAreMeasuredAlongTheMesh) {
    // The wall covers x from -0.5 to 0.5 and z from -10, the edge of the floor, to 2. The only way
    // round is past z = 2, about 8 units up to the corner and 8 down again, so roughly 16 where
    // the straight line is 8.
    Build({Floor(20, 20), Box({0, 1, -4}, {1, 2, 12}, NavMeshArea::NotWalkable)});
    const auto mover = AddMover({-4, 0, -5});
    Run(0.1f);
    EXPECT_GT(mover->controller->RootScan({4, 0, -5}).value_or(0), 14);
    // A target far outside the mesh gives no length at all, rather than the length of a way to the
    // nearest point.
    EXPECT_FALSE(mover->controller->RootScan({400, 0, -5}));
    NavMeshHit hit;
    EXPECT_TRUE(mover->controller->Raycast({4, 0, -5}, hit));
    // The ray ends at the edge of the mesh and not at the wall itself: the face at -0.5 less the
    // agent radius of 0.5 gives -1.
    EXPECT_NEAR(hit.position.x, -1, 0.3f);
}

TEST_F(NavMeshControllerTest, WhoIsOffTheMeshWalksBackToIt) {
    Build({Floor(10, 10)});
    // The floor ends at x = 5, so the mover begins 10 units outside. It heads back without any
    // order at its normal speed: half a second takes it 2.5 units, from 15 to 12.5.
    const auto mover = AddMover({15, 0, 0});
    Run(0.5f);
    EXPECT_NEAR(mover->Position().x, 12.5f, 0.3f);
    Run(3);
    EXPECT_LT(mover->Position().x, 5);
    // Back on the mesh it takes orders as usual, so the walk back must leave nothing behind that
    // blocks a start.
    EXPECT_EQ(mover->Start({0, 0, 0}), int(Result::Started));
    Run(2);
    EXPECT_LE(Apart(mover->Position(), {0, 0, 0}), 0.5f);
}

// Somebody set down on a rock: his leader pulls him on all the time, or a finger drags him.
TEST_F(NavMeshControllerTest, OrdersDontHoldAnybodyOffTheMesh) {
    using Order = std::function<void(NavMeshController&)>;
    for (const Order& order : {Order([](auto& mover) {
                                   mover.SetTargetPositionAndStart({0, 0, 3}, NavMeshMoveType::MovePending);
                               }),
                               Order([](auto& mover) {
                                   mover.ForceMove({-1, 0, 0});
                               })}) {
        Build({Floor(10, 10)});
        const auto mover = AddMover({8, 0, 0});
        // The order is given again before each move, so the way back has to win against it every
        // frame and not just once. From x = 8 there are 3 units to go, which 4 seconds allow
        // easily.
        mover->controller->PreMoveAction = [&] { order(*mover->controller); };
        Run(4);
        EXPECT_LT(mover->Position().x, 5);
        // The action refers to the local mover of this pass, so it is taken away before that
        // variable ends.
        mover->controller->PreMoveAction = nullptr;
    }
}

// ---- Links

class LinkTest : public MoverFixture {
protected:
    // Two floors with a gap of six, and a link across; what touches its box enters it.
    LinkTest() {
        // The floors reach from -13 to -3 and from 3 to 13 along x, which leaves the gap between
        // -3 and 3.
        Build({Floor(10, 10, {-8, 0, 0}), Floor(10, 10, {8, 0, 0})});
        const auto object = SceneObject::Create("Link");
        object->SetLayer(Layers::NavigationLink);
        // The quarter turn points the object's z axis along world x. The link therefore runs from
        // x = -3.5 to 3.5, both ends half a unit inside the floors, and its box is 6 wide along
        // world z and 0.5 thick along x.
        object->GetTransform()->SetPositionAndRotation({-3.5f, 0, 0}, Quaternion::Euler(0, 90, 0));
        object->AddComponent<platform::BoxCollider>()->SetSize({6, 2, 0.5f});
        object->AddComponent<platform::NavMeshLink>()->SetAgentTypeId(5);
        link = object->AddComponent<CustomNavMeshLink>();
        link->SetStartPoint({0, 0, 0});
        link->SetEndPoint({0, 0, 7});
        Run(0.1f);
    }
    Ptr<CustomNavMeshLink> link;
};

TEST_F(LinkTest, AMoverTravelsAcross) {
    const auto mover = AddMover({-8, 0, 0});
    int stops = 0;
    mover->Start({10, 0, 0}, [&](auto&) { ++stops; });
    float longestStep = 0;
    int framesBetween = 0;
    for (int frame = 0; frame < 180; ++frame) {
        const Vector3 before = mover->Position();
        Run(1.0f / 30);
        longestStep = std::max(longestStep, Vector3::Distance(before, mover->Position()));
        // Within 2.5 of the middle there is no floor, so a mover seen here is on the link.
        if (std::abs(mover->Position().x) < 2.5f) {
            ++framesBetween;
            // On the link the remaining distance is infinite. Close to the far end, beyond x = 2,
            // a finite one is accepted too, as the mover may be leaving the link there.
            EXPECT_TRUE(std::isinf(*mover->controller->RemainingDistance().Value()) ||
                        mover->Position().x > 2);
        }
    }
    // A normal step is 5 / 30, about 0.17 units. A jump over the gap would be 6, so 0.6 tells the
    // two apart.
    EXPECT_LT(longestStep, 0.6f) << "it never jumps";
    // The 5 units between -2.5 and 2.5 take about 30 frames at walking speed; 15 still proves that
    // the way was travelled.
    EXPECT_GT(framesBetween, 15);
    EXPECT_EQ(stops, 1);
    EXPECT_LE(Apart(mover->Position(), {10, 0, 0}), 0.5f);
}

TEST_F(LinkTest, ANegativeRateTakesNoTime) {
    link->SetMoveSpeedRate(-1);
    const auto mover = AddMover({-8, 0, 0});
    mover->Start({10, 0, 0});
    int framesBetween = 0;
    for (int frame = 0; frame < 150; ++frame) {
        Run(1.0f / 30);
        framesBetween += std::abs(mover->Position().x) < 2.5f;
    }
    // The crossing may show up in one frame at most, whereas the ordinary link keeps the mover in
    // the gap for more than 15.
    EXPECT_LE(framesBetween, 1);
    EXPECT_LE(Apart(mover->Position(), {10, 0, 0}), 0.5f);
}

TEST_F(LinkTest, APushEntersTheLinkWhereItMeetsIt) {
    const auto mover = AddMover({-5, 0, 2});
    Run(0.2f);
    // A push of 3 from x = -5 would end at -2, over the gap, but on its way it meets the link's
    // box. The link then carries the mover to x = 3.5 and keeps its z of 2, instead of drawing it
    // to the middle line at z = 0.
    mover->controller->GetContinuationMove().Set({3, 0, 0});
    Run(5);
    EXPECT_NEAR(mover->Position().x, 3.5f, 0.5f);
    EXPECT_NEAR(mover->Position().z, 2, 0.3f);

    mover->controller->GetContinuationMove().Set({-3, 0, 0});
    Run(3);
    EXPECT_GT(mover->Position().x, 2.9f) << "against its direction, the edge of the floor holds";

    const auto other = AddMover({-5, 0, -2});
    Run(0.2f);
    // The same push with WithoutLink passes through the box without entering, so the edge of the
    // floor at x = -3 stops it.
    other->controller->GetContinuationMove().Set({3, 0, 0}, 0.1f, 0.1f, nullptr,
                                                 ContinuationMoveFlag::WithoutLink);
    Run(3);
    EXPECT_LT(other->Position().x, -3);
}

// ---- Pushes and crowds

TEST_F(NavMeshControllerTest, WhoIsKnockedAgainstAWallStaysOnTheMesh) {
    Build({Floor(10, 10)});
    const auto mover = AddMover({0, 0, 0});
    mover->Start({-4, 0, 0});
    Run(0.2f);
    std::vector<ContinuationMoveStopType> ends;
    const auto note = [&](ContinuationMoveStopType type) { ends.push_back(type); };
    auto& moves = mover->controller->GetContinuationMove();
    // The second Set replaces the first before a frame has run. The first push reports Cancel at
    // that moment and the second reports Completed when it ends, which gives the order checked
    // below.
    moves.Set({9, 0, 0}, 0.1f, 0.1f, note);
    moves.Set({20, 0, 0}, 0.1f, 0.1f, note);
    Run(1.0f / 30);
    EXPECT_EQ(mover->controller->AgentMoveSpeed(), 0) << "meanwhile it doesn't walk";
    for (int frame = 0; frame < 30; ++frame) {
        Run(1.0f / 30);
        EXPECT_TRUE(mover->controller->NavigationAgent()->IsOnMesh());
        // The floor ends at 5 and the agent keeps its radius of 0.5 from the edge, so its centre
        // gets no further than about 4.5 although the push asks for 20.
        EXPECT_LT(mover->Position().x, 4.7f);
    }
    EXPECT_EQ(ends, (std::vector{ContinuationMoveStopType::Cancel, ContinuationMoveStopType::Completed}));
    // The push doesn't drop the target given before it: the mover walks the 8.5 units back to -4,
    // which takes less than two seconds.
    Run(3);
    EXPECT_LE(Apart(mover->Position(), {-4, 0, 0}), 0.5f) << "then it goes on";

    // While this handle holds, both calls to Add fail. A refused push normally doesn't run its
    // callback; only the second call, with CallStopEvenDisable, reports Disable, so there is one
    // entry and not two.
    const auto disabled = moves.AutoReleaseDisable();
    ends.clear();
    EXPECT_FALSE(moves.Add({1, 0, 0}, 0.1f, 0.1f, note));
    EXPECT_FALSE(moves.Add({1, 0, 0}, 0.1f, 0.1f, note, ContinuationMoveFlag::CallStopEvenDisable));
    EXPECT_EQ(ends, std::vector{ContinuationMoveStopType::Disable});
}

TEST_F(NavMeshControllerTest, TwentyMoversPassANarrowGate) {
    // The boxes leave a gate from x = -1.25 to 1.25. With a radius of 0.5 the centres have 1.5
    // units to pass through, and the gaps of 0.25 at the outer edges are too narrow to get round.
    Build({Floor(30, 30), Box({-8, 1, 0}, {13.5f, 2, 1}, NavMeshArea::NotWalkable),
           Box({8, 1, 0}, {13.5f, 2, 1}, NavMeshArea::NotWalkable)});
    std::vector<Ptr<Mover>> movers;
    int stops = 0;
    for (int i = 0; i < 20; ++i) {
        // Five columns from x = -4 to 4 and four rows from 3 to 9 start on the negative side.
        // Number 7, for instance, has x = 0 and z = 5 and walks from (0, -5) to (0, 7). Goals are
        // spread by 1.5 so that those who arrive don't block each other.
        const float x = static_cast<float>(i % 5 - 2) * 2, z = static_cast<float>(i / 5) * 2 + 3;
        movers.push_back(AddMover({x, 0, -z}));
        movers.back()->Start({x * 1.5f, 0, z + 2}, [&](auto&) { ++stops; });
    }
    Run(30);
    EXPECT_EQ(stops, 20);
    for (const auto& mover : movers) EXPECT_GT(mover->Position().z, 3) << mover->Position().x;
}

// ---- Overrides

TEST_F(NavMeshControllerTest, OverridesHoldUntilTheirHandlesEnd) {
    Build({Floor(20, 20)});
    const auto mover = AddMover({0, 0, 0});
    auto& controller = *mover->controller;
    const auto agent = controller.NavigationAgent();
    Run(0.1f);

    // The latest radius wins while both handles hold. Ending it brings back the one below, 1, and
    // ending that the 0.5 from the agent's own info.
    auto first = controller.AutoReleaseAgentRadius(1), second = controller.AutoReleaseAgentRadius(2);
    EXPECT_EQ(agent->Radius(), 2);
    second->Dispose();
    Run(0.1f);
    EXPECT_EQ(agent->Radius(), 1);
    first->Dispose();
    EXPECT_EQ(agent->Radius(), 0.5f);

    // Masks add up instead of replacing each other: 1 and 2 give 3. Without a handle the full mask
    // applies again.
    first = controller.AutoReleaseAreaMask(1), second = controller.AutoReleaseAreaMask(2);
    EXPECT_EQ(controller.AreaMask(), 3);
    first->Dispose(), second->Dispose();
    EXPECT_EQ(controller.AreaMask(), NavMeshArea::AllMask);

    // A negative override reads back as a positive priority: -100 as 99 and, further down, -265 as
    // 65. Avoidance is None under -100 and stays None under 40; it returns to High with the
    // default of 50 when both handles are gone.
    first = controller.AutoReleaseAvoidancePriority(40),
    second = controller.AutoReleaseAvoidancePriority(-100);
    EXPECT_EQ(controller.AvoidancePriority(), 99);
    EXPECT_EQ(agent->Avoidance(), NavMeshAvoidance::None);
    second->Dispose();
    EXPECT_EQ(controller.AvoidancePriority(), 40);
    EXPECT_EQ(agent->Avoidance(), NavMeshAvoidance::None);
    second = controller.AutoReleaseAvoidancePriority(-265);
    EXPECT_EQ(controller.AvoidancePriority(), 65);
    first->Dispose(), second->Dispose();
    EXPECT_EQ(controller.AvoidancePriority(), 50);
    EXPECT_EQ(agent->Avoidance(), NavMeshAvoidance::High);

    first = controller.AutoReleaseOverrideAreaCode(
        NavMeshOverrideAreaCostParam(std::vector<std::pair<int, float>>{{3, 9.0f}}));
    EXPECT_EQ(agent->AreaCost(3), 9);
    first->Dispose();
    EXPECT_EQ(agent->AreaCost(3), 1);

    first = controller.AutoReleaseDisableAgent();
    // Enabling by hand can't overrule the handle. The wish is remembered, though, and takes effect
    // once the handle is disposed.
    mover->controller->SetEnabled(false);
    mover->controller->SetEnabled(true);
    EXPECT_FALSE(controller.IsEnabled());
    first->Dispose();
    EXPECT_TRUE(controller.IsEnabled());
}

TEST_F(NavMeshControllerTest, SpeedsFollowTheirRates) {
    Build({Floor(60, 60)});
    const auto mover = AddMover({-25, 0, 0});
    auto& controller = *mover->controller;
    controller.SetSpeedRate(1);
    Run(0.1f);
    controller.SetSpeedRate(0.5f);
    EXPECT_EQ(controller.AgentMoveSpeed(), 2.5f);
    controller.SetSpeedRate(1);
    EXPECT_EQ(controller.AgentMoveSpeed(), 5);

    const auto agent = controller.NavigationAgent();
    const auto maximized = controller.AutoReleaseMaximizeAcceleration();
    // The move sets its own acceleration of 30 while the handle keeps 10000 in force. Disposing
    // must uncover that newer value, not the one from before the handle was taken.
    mover->Start({25, 0, 0});
    EXPECT_EQ(agent->Acceleration(), 10000);
    maximized->Dispose();
    EXPECT_EQ(agent->Acceleration(), 30) << "of the move that began meanwhile";
    Run(1.2f);
    EXPECT_EQ(agent->Acceleration(), 80) << "it has gone for a while";
    // The mover still runs at about 5 when its limit drops to 2.5, so the acceleration goes up to
    // brake it quickly.
    controller.SetSpeedRate(0.5f);
    Run(1.0f / 30);
    EXPECT_EQ(agent->Acceleration(), 10000) << "it is too fast";
}

TEST_F(NavMeshControllerTest, AMoveForAnotherAgentTypeIsDropped) {
    Build({Floor(20, 20)});
    const auto mover = AddMover({0, 0, 0});
    mover->Start({5, 0, 0});
    Run(0.5f);
    // UpdateScene is called here without the UpdateMove that normally follows, so a planned step
    // is left waiting. The type changes in between, and UpdateMove must discard that step because
    // it was worked out for another mesh.
    mover->controller->UpdateScene();
    const auto override = mover->controller->AutoReleaseAgentTypeIndex(1);
    const Vector3 before = mover->Position();
    mover->module->UpdateMove();
    EXPECT_EQ(mover->Position(), before);
    EXPECT_EQ(mover->controller->AgentTypeID(), NavMesh::SettingsByIndex(1).agentTypeId);
}

TEST_F(NavMeshControllerTest, WhatItTouchesMakesItSlim) {
    Build({Floor(20, 20)});
    const auto mover = AddMover({0, 0, 0}, NavMeshAgentInfo::Create_Index(0, 5, 0.8f));
    Ptr<SceneObject> boxes[2];
    for (auto& box : boxes) {
        // Neither box is given a position, so both lie where the mover stands and touch it from
        // the start.
        box = SceneObject::Create("Box");
        box->SetLayer(Layers::Placement);
        box->AddComponent<platform::BoxCollider>();
    }
    Run(0.2f);
    const auto agent = mover->controller->NavigationAgent();
    EXPECT_EQ(agent->Radius(), 0.5f);
    // One box leaves by moving away and the other by being switched off. The agent stays at 0.5
    // until the last contact ends and only then returns to its own 0.8.
    boxes[0]->GetTransform()->SetPosition({9, 0, 9});
    Run(0.2f);
    EXPECT_EQ(agent->Radius(), 0.5f);
    boxes[1]->SetActive(false);
    Run(0.2f);
    EXPECT_FLOAT_EQ(agent->Radius(), 0.8f);
}

}  // namespace
}  // namespace game::world
