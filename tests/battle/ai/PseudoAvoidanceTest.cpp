#include "battle/ai/PseudoAvoidance.h"

#include <gmock/gmock.h>

#include "tests/battle/ai/ListedTargets.h"
#include "tests/battle/units/TestCharacter.h"

namespace game::battle {
namespace {

class PseudoAvoidanceTest : public CharacterFixture {
protected:
    PseudoAvoidanceTest() {
        TargetSearchService::SetCreator([this] { return New<ListSearch>(bodies); });
    }
    ~PseudoAvoidanceTest() override {
        TargetSearchService::SetCreator(nullptr);
        TargetSearchService::Destroy();
    }
    Ptr<TestCharacter> Add(const Vector3& position) {
        const auto body = TestCharacter::Create(position);
        bodies->units.push_back(body);
        return body;
    }

    Ref<ListedTargets> bodies = New<ListedTargets>();
};

TEST_F(PseudoAvoidanceTest, TheWayAroundABodyIsTheShorterOne) {
    const auto center = SceneObject::Create("center")->GetTransform();
    const auto route = New<PseudoAvoidanceRoute>(world::RangeSphere(2, center), 12);
    const auto ringPoint = [](int i, float radius) {
        const float angle = static_cast<float>(i) * 30 * Maths::Deg2Rad;
        return Vector3{std::cos(angle) * radius, 0, std::sin(angle) * radius};
    };
    const auto indices = [&](int from, int to) {
        std::vector<Vector3> way;
        std::string text;
        // A little off the middle, so that the line does not end at it.
        EXPECT_TRUE(route->TryGetRoute(ringPoint(from, 3), ringPoint(to, 3), way, 0, false, false));
        for (const auto& point : way) {
            for (int i = 0; i < 12; ++i) {
                if (point == ringPoint(i, 2)) text += std::to_string(i) + " ";
            }
        }
        return text;
    };
    EXPECT_EQ(indices(1, 6), "1 2 3 4 5 6 ");
    EXPECT_EQ(indices(1, 8), "1 0 11 10 9 8 ");
    EXPECT_EQ(indices(0, 6), "0 11 10 9 8 7 6 ") << "both are as long";
    std::vector<Vector3> way;
    EXPECT_FALSE(route->TryGetRoute({-5, 0, 2.5f}, {5, 0, 2.5f}, way, 0.4f, false));
    EXPECT_EQ(way, std::vector<Vector3>{Vector3(5, 0, 2.5f)});
    EXPECT_TRUE(route->TryGetRoute({-5, 0, 2.5f}, {5, 0, 2.5f}, way, 0.6f, false));
    EXPECT_THROW((void)New<PseudoAvoidanceRoute>(world::RangePoint(center), 12), NotImplementedException);
}

TEST_F(PseudoAvoidanceTest, AMoverStaysOutOfThoseWhoGoFirst) {
    const auto mover = TestCharacter::Create({}, TargetType::Player);
    const auto body = Add({1.2f, 0, 0}), dead = Add({0, 0, 1.2f});
    dead->CharacterStatus().SetHP(0);
    dead->SetCharacterStateFlag(CharacterStateFlag::DeadEnd, true);
    const auto avoidance = mover->GetSceneObject()->AddComponent<PseudoAvoidanceController>();
    int priority = 50;
    avoidance->Initialize({.NavMeshController = mover->NavMeshController(),
                           .OwnRangeProvider = [&] { return mover->TargetRange(); },
                           .OwnTarget = mover,
                           .RelativeTargetFlags = RelativeTargetFlags::OtherSideCharacter,
                           .AvoidanceProvider = [&] { return priority; }});
    const Vector3 step{0.5f, 0, 0};
    EXPECT_EQ(avoidance->CalcReflectionForce(step), Vector3::Zero) << "both are equal";
    priority = 60;
    EXPECT_EQ(avoidance->CalcReflectionForce(step), Vector3(-0.3f, 0, 0)) << "as deep as it would sink in";
    EXPECT_EQ(avoidance->CalcReflectionForce(step, body->TargetPosition()), Vector3(-1, 0, 0));
    EXPECT_EQ(avoidance->CalcReflectionForce({0, 0, 0.5f}), Vector3::Zero);
}

TEST_F(PseudoAvoidanceTest, BodiesPushAwayUnlessSomebodyIgnoresThem) {
    const auto mover = TestCharacter::Create({}, TargetType::Player);
    const auto body = Add({1.2f, 0, 0});
    const auto repulsion = mover->GetSceneObject()->AddComponent<RepulsiveForceController>();
    repulsion->DoPostAction();  // it is not set up yet
    repulsion->Initialize({.NavMeshController = mover->NavMeshController(),
                           .OwnRange = mover->TargetRange(),
                           .OwnTarget = mover,
                           .RelativeTargetFlags = RelativeTargetFlags::OtherSideCharacter,
                           .Distance = 2,
                           .ForcePower = 1,
                           .ForcePowerMax = 10,
                           .IsForceOnStop = true,
                           .AvoidanceProvider = [] { return 60; }});
    FrameLoop::RunFrame(0.1f);
    const auto push = [&] {
        mover->NavMeshController()->ClearMomentaryMoves();
        repulsion->DoPostAction();
        return mover->NavMeshController()->GetMomentaryMove(world::MoveVelocityType::WithoutLink);
    };
    const float most = 0.4f * mover->NavMeshController()->AgentMoveSpeed() * 0.1f;
    EXPECT_EQ(push(), Vector3(-most, 0, 0));
    using enum RelativeTargetFlags;
    auto first = repulsion->AutoReleaseIgnoreRepulsiveForceFlag(WithFlags(OtherSideCharacter, FieldObject));
    auto second = repulsion->AutoReleaseIgnoreRepulsiveForceFlag(OtherSideCharacter);
    first->Dispose();
    EXPECT_EQ(push(), Vector3::Zero);
    second->Dispose();
    EXPECT_NE(push(), Vector3::Zero);
    body->SetCharacterStateFlag(CharacterStateFlag::Invalid, true);
}

}  // namespace
}  // namespace game::battle
