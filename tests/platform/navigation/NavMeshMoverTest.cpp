/*
 * Sends movers over small baked grounds and checks where they end up, how long it takes and what
 * they report on the way. A mover has to join the mesh before it accepts a destination; after that
 * the steps of the fixture carry it along. Several tests change or remove the mesh under a walking
 * mover and expect it to keep its goal without being told again. Others cover avoidance between
 * movers, forbidden areas and links across gaps.
 */
#include "platform/navigation/NavMeshMover.h"

#include "platform/navigation/NavMeshLink.h"
#include "tests/platform/navigation/NavMeshFixture.h"

namespace platform::test {
namespace {

class Movers : public NavMeshFixture {
protected:
    static constexpr float c_delta = 1.0f / 60;

    // Steps until it stands still at the end of its way; how many steps it took.
    int Walk(const NavMeshMover& mover, int most = 3000) {
        for (int i = 1; i <= most; ++i) {
            Step(1);
            // Both conditions are needed: near the goal it may still be moving, and a low speed
            // alone is also true of a mover that has just set off.
            if (mover.RemainingDistance() <= mover.StoppingDistance() + 0.02f &&
                mover.Velocity().Magnitude() < 0.01f)
                return i;
        }
        // Reached after 50 seconds of steps by default. The callers ask for more than 0, so a
        // mover that does not arrive fails the test.
        return -1;
    }
};

// The wall reaches from x = -10 to x = 6 on a ground that ends at x = 10. From one side to the
// other there is just the gap at the right, so the ways in these tests are long and have corners.
const std::vector<NavMeshSource> c_pen{Floor(20, 20), Box({-2, 1, 0}, {16, 2, 1})};

TEST_F(Movers, ArriveWithinTheirStoppingDistance) {
    Build(c_pen);
    for (const float distance : {0.0f, 0.5f, 2.0f}) {
        for (const bool braking : {true, false}) {
            NavMeshMover mover;
            mover.SetStoppingDistance(distance);
            mover.SetBraking(braking);
            // Without braking, the acceleration has to end the speed: 10000 / 60 is about 167
            // units per second in a single step.
            mover.SetAcceleration(braking ? 8 : 10000);
            mover.Join({-8, 0, -8});
            ASSERT_TRUE(mover.SetDestination({-8, 0, 8}));
            EXPECT_EQ(mover.PathStatus(), NavMeshPathStatus::Complete);
            const float length = mover.RemainingDistance();
            const int steps = Walk(mover);
            ASSERT_GT(steps, 0);
            EXPECT_LE((mover.NextPosition() - mover.Destination()).Magnitude(), distance + 0.02f);
            // It must not stop too early either: with a distance of 2 it has to end between 1.6
            // and 2.02 from the goal.
            EXPECT_GE((mover.NextPosition() - mover.Destination()).Magnitude(), distance * 0.8f);
            // Compares the time taken with that of a walk at full speed; the 2 seconds leave room
            // for speeding up and slowing down.
            EXPECT_NEAR(static_cast<float>(steps) * c_delta, (length - distance) / mover.Speed(), 2);
        }
    }
}

TEST_F(Movers, ReadAndObeyWhileWalking) {
    Build(c_pen);
    NavMeshMover mover;
    // Not on a mesh yet, so there is nothing to search a way on.
    EXPECT_FALSE(mover.SetDestination({0, 0, 0}));
    mover.Join({-8, 0, -8});
    EXPECT_TRUE(mover.IsOnMesh());
    EXPECT_EQ(mover.RemainingDistance(), 0);
    ASSERT_TRUE(mover.SetDestination({-8, 0, 8}));
    Step(30);
    Vector3 corners[3];
    // The count is bounded by the room given: three places here, none below. The first corner is
    // where the mover stands, the second the one it steers to.
    ASSERT_EQ(mover.GetCorners(corners), 3);
    EXPECT_EQ(corners[0], mover.NextPosition());
    EXPECT_EQ(corners[1], mover.SteeringTarget());
    EXPECT_EQ(mover.GetCorners({}), 0);
    EXPECT_GT(Vector3::Dot(mover.Velocity(), corners[1] - corners[0]), 0);
    EXPECT_FALSE(mover.SetDestination({50, 0, 50}));  // the old way stays
    EXPECT_TRUE(mover.HasPath());

    mover.SetStopped(true);
    // A second to come to rest. Reading the place right away could catch it while it still slows
    // down.
    Step(60);
    const auto halted = mover.NextPosition();
    Step(10);
    EXPECT_EQ(mover.NextPosition(), halted);
    // Move takes effect at once, without a step, and also while the mover is stopped.
    mover.Move({0, 0, 0.5f});
    EXPECT_EQ(mover.NextPosition(), halted + Vector3(0, 0, 0.5f));
    mover.Move({0, 0, 30});  // up to the wall
    // The wall begins at z = -0.5, and the mesh ends a little before it to leave room for the
    // mover's body.
    EXPECT_NEAR(mover.NextPosition().z, -0.9f, 0.2f);
    mover.SetStopped(false);
    Step(10);
    // The way outlasted both the stop and the pushes, so it walks on without a new destination.
    EXPECT_NE(mover.NextPosition().x, halted.x);

    EXPECT_TRUE(mover.Warp({5, 0, 8}));
    EXPECT_FALSE(mover.HasPath());
    // The height is left out of the comparison, as it comes from the mesh.
    EXPECT_EQ(mover.NextPosition().XZ(), (Vector2{5, 8}));
    mover.SetAreaCost(4, 7);
    mover.Leave();
    mover.Join({0, 0, 5});
    // Area costs do not outlast leaving the mesh: the 7 is back to 1.
    EXPECT_EQ(mover.AreaCost(4), 1);
}

TEST_F(Movers, RepeatTheSamePlacesOnEveryRun) {
    Build(c_pen);
    // Thirty movers, six in a row and 0.8 apart, with the priorities 40, 50 and 60 in turn, walk
    // towards the far corner and get in each other's way. They are gone when the call returns, so
    // the second run starts with an empty mesh.
    const auto run = [&] {
        std::vector<std::unique_ptr<NavMeshMover>> movers;
        for (int i = 0; i < 30; ++i) {
            auto& mover = *movers.emplace_back(std::make_unique<NavMeshMover>());
            mover.SetAvoidancePriority(40 + i % 3 * 10);
            const auto x = static_cast<float>(i % 6), z = static_cast<float>(i / 6);
            mover.Join({x * 0.8f - 8, 0, z * 0.8f - 8});
            mover.SetDestination({8 - x, 0, 8 - z});
        }
        Step(600);
        std::vector<Vector3> places;
        for (const auto& mover : movers) places.push_back(mover->NextPosition());
        return places;
    };
    const auto first = run();
    const auto noise = std::make_unique<char[]>(12345);  // other addresses
    const auto second = run();
    // Equals instead of ==, because a difference that rounding would forgive already means that
    // the runs went apart.
    for (size_t i = 0; i < first.size(); ++i) EXPECT_TRUE(first[i].Equals(second[i])) << i;
}

TEST_F(Movers, GiveWayToALowerPriorityNumber) {
    Build({Floor(30, 30)});
    NavMeshMover first, second;
    first.SetAvoidancePriority(10);
    first.Join({-8, 0, 0});
    // Slightly off the other's line, so that the two do not meet exactly head on.
    second.Join({8, 0, 0.05f});
    first.SetDestination({8, 0, 0});
    second.SetDestination({-8, 0, 0.05f});
    float firstAside = 0, secondAside = 0, nearest = 100;
    for (int i = 0; i < 400; ++i) {
        Step(1);
        firstAside = std::max(firstAside, std::abs(first.NextPosition().z));
        secondAside = std::max(secondAside, std::abs(second.NextPosition().z));
        nearest = std::min(nearest, Vector3::Distance(first.NextPosition(), second.NextPosition()));
    }
    // The mover with the number 10 keeps its line, and the other one does the whole detour.
    EXPECT_LT(firstAside, 0.05f);
    EXPECT_GT(secondAside, 0.6f);
    EXPECT_GT(nearest, 0.85f);
    EXPECT_NEAR(second.NextPosition().x, -8, 0.1f);

    // Without avoidance nobody steps aside.
    first.SetAvoidance(NavMeshAvoidance::None);
    second.SetAvoidance(NavMeshAvoidance::None);
    first.SetDestination({0, 0, 5});
    second.SetDestination({0, 0, 5});
    Step(400);
    // Two movers can come this close on one goal just because nobody keeps a distance any more.
    EXPECT_LT(Vector3::Distance(first.NextPosition(), second.NextPosition()), 0.1f);
}

TEST_F(Movers, SqueezeThroughAGapAsWideAsThemselves) {
    // The blocks end at x = -0.5 and x = 0.5, which leaves a gap 1 wide, and they cover the rest
    // of the ground from side to side.
    Build({Floor(20, 20), Box({-5.5f, 1, 0}, {10, 2, 3}), Box({5.5f, 1, 0}, {10, 2, 3})});
    NavMeshMover mover;
    mover.Join({-4, 0, -7});
    ASSERT_TRUE(mover.SetDestination({-4, 0, 7}));
    ASSERT_GT(Walk(mover), 0);
    EXPECT_NEAR(mover.NextPosition().z, 7, 0.1f);
}

TEST_F(Movers, KeepTheirWayWhenTheMeshIsRebuiltBelowThem) {
    settings.tileSize = 32;
    Build(c_pen);
    NavMeshMover mover;
    mover.Join({-8, 0, -8});
    mover.SetDestination({-8, 0, 8});
    Step(60);
    const auto before = mover.NextPosition();
    // Two new blocks change the ground on both sides of the wall without closing the way around
    // it. The path must outlive that, and the mover must not jump.
    auto sources = c_pen;
    sources.push_back(Box({-8, 1, 4}, {1, 2, 1}));
    sources.push_back(Box({0, 1, -9}, {1, 2, 1}));
    NavMeshBuilder::Update(*data, settings, sources, c_everywhere);
    Step(1);
    EXPECT_FALSE(mover.IsPathStale());
    EXPECT_LT(Vector3::Distance(mover.NextPosition(), before), 0.1f);
    EXPECT_GT(Walk(mover), 0);
    EXPECT_NEAR(mover.NextPosition().z, 8, 0.1f);

    // The way is closed: it goes as far as it can, and on as soon as there is a way again.
    mover.SetDestination({-8, 0, -8});
    Step(10);
    // Spans x = 6 to x = 10, exactly the gap beside the wall.
    sources.push_back(Box({8, 1, 0}, {4, 2, 1}));
    NavMeshBuilder::Update(*data, settings, sources, c_everywhere);
    Step(1);
    EXPECT_EQ(mover.PathStatus(), NavMeshPathStatus::Partial);
    EXPECT_GT(Walk(mover), 0);
    // Still on the far side of the wall.
    EXPECT_GT(mover.NextPosition().z, 0.5f);
    // Opens the gap again. No destination is set after this; the mover has to remember the one it
    // could not reach.
    sources.pop_back();
    NavMeshBuilder::Update(*data, settings, sources, c_everywhere);
    EXPECT_GT(Walk(mover), 0);
    EXPECT_NEAR(mover.NextPosition().z, -8, 0.1f);

    // No mesh left: they say so, and find back when there is one.
    mover.SetDestination({8, 0, 8});
    Step(5);
    // Takes the mesh out of use but keeps its data, so the same mesh can be added again below.
    instance.Remove();
    Step(1);
    EXPECT_FALSE(mover.IsOnMesh());
    EXPECT_TRUE(mover.IsPathStale());
    EXPECT_FALSE(mover.SetDestination({8, 0, 8}));
    instance = NavMesh::Add(data);
    EXPECT_GT(Walk(mover), 0);
    // The refused call above did not replace the goal; the one set before the removal still
    // counts.
    EXPECT_NEAR(mover.NextPosition().x, 8, 0.1f);
}

TEST_F(Movers, SayThatTheirMeshIsGoneAndGoOnWithTheNextOne) {
    Build(c_pen);
    NavMeshMover mover;
    mover.Join({-8, 0, -8});
    mover.SetDestination({-8, 0, 8});
    Step(5);
    instance.Remove();
    // Here the data is given up as well. The mover must answer the next questions without reaching
    // into the old mesh.
    data.Reset();
    EXPECT_FALSE(mover.HasPath()) << "also before the next step";
    EXPECT_EQ(mover.RemainingDistance(), 0);
    Step(1);
    EXPECT_TRUE(mover.IsPathStale());
    // A newly baked mesh, and again no new destination: the mover joins it and finishes its old
    // way.
    Build(c_pen);
    EXPECT_GT(Walk(mover), 0);
    EXPECT_NEAR(mover.NextPosition().z, 8, 0.1f);
}

TEST_F(Movers, AWayThatWasGivenUpDoesNotComeBack) {
    std::vector<NavMeshSource> forest{Floor(120, 120)};
    for (int i = 0; i < 100; ++i)
        forest.push_back(Box({i % 10 * 12.0f - 54, 1, i / 10 * 12.0f - 54}, {6, 2, 6}, 1));
    Build(forest);
    std::vector<std::unique_ptr<NavMeshMover>> movers;
    // No step runs in this loop, so the searches pile up until one has to wait. The limit of 100
    // ends the loop if that does not happen, and the check after it then fails.
    while (movers.size() < 100 && (movers.empty() || !movers.back()->IsPathPending())) {
        auto& mover = *movers.emplace_back(std::make_unique<NavMeshMover>());
        mover.Join({-59, 0, -59});
        ASSERT_TRUE(mover.SetDestination({59, 0, 59}));
    }
    ASSERT_TRUE(movers.back()->IsPathPending());
    // Given up while the search is still waiting. Its result must not bring the path back in the
    // steps that follow.
    movers.back()->ResetPath();
    Step(3);
    EXPECT_FALSE(movers.back()->HasPath());
}

TEST_F(Movers, LeaveGroundThatTheyMayNoLongerWalkOn) {
    settings.tileSize = 32;  // so that the ground consists of several polygons
    // Area 5 covers x = -7 to 7 and x = 12 to 16. That leaves open ground on the left, a strip
    // from 7 to 12, and the right end.
    Build({Floor(40, 10), Modifier({0, 0, 0}, {14, 4, 20}, 5), Modifier({14, 0, 0}, {4, 4, 20}, 5)});
    const struct {
        float destination, end;
    } cases[] = {{-15, -15}, {10, 10}, {18, 12}};  // the last one behind more of that ground
    for (const auto& [destination, end] : cases) {
        NavMeshMover mover;
        mover.Join({3, 0, 0});
        // Taken away after joining at x = 3, so the mover stands on ground it may not use and has
        // to find its way out. Towards 18 it can get no farther than 12, where the second strip of
        // area 5 begins.
        mover.SetAreaMask(~(1 << 5));
        ASSERT_TRUE(mover.SetDestination({destination, 0, 0}));
        Step(600);
        EXPECT_NEAR(mover.NextPosition().x, end, 0.2f);
        EXPECT_EQ(mover.PathStatus(),
                  end == destination ? NavMeshPathStatus::Complete : NavMeshPathStatus::Partial);
    }
}

TEST_F(Movers, CrossLinksByThemselvesOrWithTheirOwner) {
    // The grounds end at z = 5 and begin again at z = 9, so the link is the one connection between
    // them. It is 4 wide, from x = -2 to 2, and the movers come from x = 3.
    Build({Floor(10, 10), Floor(10, 10, {0, 0, 14})});
    const auto link = SceneObject::Create("link")->AddComponent<NavMeshLink>();
    link->SetStartPoint({0, 0, 4.5f});
    link->SetEndPoint({0, 0, 9.5f});
    link->SetWidth(4);
    link->SetArea(2);
    link->SetBidirectional(false);
    // Lets the link enter the mesh before paths are asked for.
    Step(1);
    EXPECT_EQ(PathTo({3, 0, 0}, {3, 0, 14}, 1).status, NavMeshPathStatus::Partial);  // not over area 2
    for (const bool automatic : {true, false}) {
        NavMeshMover mover;
        mover.SetCrossingLinks(automatic);
        mover.Join({3, 0, 0});
        ASSERT_TRUE(mover.SetDestination({3, 0, 14}));
        ASSERT_EQ(mover.PathStatus(), NavMeshPathStatus::Complete);
        // Goes on until the mover is on the link, for ten seconds at the longest.
        for (int i = 0; i < 600 && !mover.CurrentLink(); ++i) Step(1);
        ASSERT_TRUE(mover.CurrentLink());
        EXPECT_EQ(mover.CurrentLink()->owner, link);
        EXPECT_NEAR(mover.CurrentLink()->end.z, 9.5f, 0.5f);
        EXPECT_GT(mover.CurrentLink()->end.x, 1);  // at the end of the width that is nearer
        if (!automatic) {
            // Without automatic crossing it waits on the near side, however long that takes, until
            // its owner completes the link.
            Step(200);
            EXPECT_LT(mover.NextPosition().z, 5);
            mover.CompleteLink();
        }
        EXPECT_GT(Walk(mover), 0);
        EXPECT_NEAR(mover.NextPosition().z, 14, 0.1f);
        // One way.
        EXPECT_FALSE(mover.SetDestination({3, 0, 0}) && mover.PathStatus() == NavMeshPathStatus::Complete);
    }
    link->SetEnabled(false);
    Step(1);
    EXPECT_EQ(PathTo({0, 0, 0}, {0, 0, 14}).status, NavMeshPathStatus::Partial);
}

}  // namespace
}  // namespace platform::test
