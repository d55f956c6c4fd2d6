/*
 * Fixes the results of static helpers for navigation sampling, sphere casts, motion conditions,
 * texts, weighted draws, line thinning, capsule measures, keywords and rank-up counts. The first
 * tests share a fixture, since they need a built mesh or colliders in a scene. The others pass
 * plain values, with lambdas in place of the random source and the rank lookup, so that each
 * result can be worked out by hand.
 */
#include "world/common/GameUtility.h"

#include "framework/settings/AnimationParam.h"
#include "platform/camera/Camera.h"
#include "platform/math/Random.h"
#include "platform/physics/Collider.h"
#include "tests/platform/navigation/NavMeshFixture.h"
#include "world/common/CharacterUtility.h"

namespace game::world {
namespace {

class GameUtilityTest : public platform::test::NavMeshFixture {};

TEST_F(GameUtilityTest, WaysEndWhereTheMeshDoes) {
    // The floors reach 5 from their centres, so one ends at x = 5 and the other starts at 15. The
    // mesh stops about 0.5 short of the edge, so a way to x = 20 ends near 4.5.
    Build({platform::test::Floor(10, 10), platform::test::Floor(10, 10, {20, 0, 0})});
    const auto reached = GameUtility::CalcNavMeshSamplePath_IndexPosition(0, {0, 0, 0}, {20, 0, 0});
    ASSERT_TRUE(reached);
    EXPECT_NEAR(reached->x, 4.5f, 0.3f);
    EXPECT_EQ(GameUtility::CalcNavMeshSamplePath_IndexPosition(0, {0, 0, 0}, {3, 0, 3}), (Vector3{3, 0, 3}));
    EXPECT_FALSE(GameUtility::CalcNavMeshSamplePath_IndexPosition(0, {0, 0, 50}, {3, 0, 3}));
    EXPECT_NEAR(GameUtility::GetNavMeshSamplePosition_Index(0, {7, 0, 0})->x, 4.5f, 0.3f);
    // From x = 7 the mesh is about 2.5 away, which is out of reach for 1.
    EXPECT_FALSE(GameUtility::GetNavMeshSamplePosition_Index(0, {7, 0, 0}, 1));
    EXPECT_FALSE(GameUtility::GetNavMeshSamplePosition_Index(0, {0, 0, 0}, 5, 2)) << "there is no such area";
}

TEST_F(GameUtilityTest, ASphereFindsTheNearestThatIsAccepted) {
    // The boxes stand at x = 2, 4 and so on up to 24. Those at 2, 4 and 6 are refused by accept,
    // so the nearest that counts is "4" at x = 8. A cast that ends at 6 must therefore find
    // nothing.
    for (int i = 1; i <= 12; ++i) {
        const auto box = SceneObject::Create(i < 4 ? "passed" : std::to_string(i));
        box->GetTransform()->SetPosition({static_cast<float>(i) * 2, 0, 0});
        box->AddComponent<platform::BoxCollider>();
    }
    const auto accept = [](const RaycastHit& hit) {
        return hit.GetSceneObject()->Name() == "passed" ? nullptr : hit.GetSceneObject();
    };
    const auto find = [&](const Vector3& to, float resolution) {
        return GameUtility::PhysicsSphereCast({}, to, 0.2f, resolution, accept);
    };
    EXPECT_EQ(find({30, 0, 0}, 0.5f)->Name(), "4");
    EXPECT_EQ(find({30, 0, 0}, 0)->Name(), "4") << "in one step";
    EXPECT_FALSE(find({6, 0, 0}, 0.5f));
    EXPECT_FALSE(find({0, 0, 0}, 0.5f));
}

TEST(GameUtility, MotionsDenyThoseThatRankHigher) {
    const auto denied = [](const char* name) {
        const auto& condition =
            GameUtility::GetAutoMotionConditionParam(MotionId::Create_Name(platform::NameHash(name)));
        // -1 tells an unknown motion from one whose list is empty.
        return condition ? static_cast<int>(condition->NameHashs.size()) : -1;
    };
    EXPECT_EQ(denied("Idle"), 12);
    EXPECT_EQ(denied("Walk"), 9);
    EXPECT_EQ(denied("EnemyDead"), 4);
    EXPECT_EQ(denied("Sneeze"), -1);
    EXPECT_EQ(denied("Sneeze"), -1);
    const auto& jump =
        GameUtility::GetAutoMotionConditionParam(MotionId::Create_Trigger(AnimationParam::TriggerHash_Jump));
    EXPECT_EQ(jump->NameHashs, std::vector{AnimationParam::AnimatorHash_Jump}) << "stated, not by its rank";
}

TEST(GameUtility, TextsAndDraws) {
    // 6000 seconds are 100 minutes, which don't fit two digits, so the text stops at its highest
    // value. Without hundredths the rest is cut, not rounded: 61.5 gives 01:01.
    EXPECT_EQ(GameUtility::FloatToFormatTime(6000), "99:59:99");
    EXPECT_EQ(GameUtility::FloatToFormatTime(90.25f), "01:30:25");
    EXPECT_EQ(GameUtility::FloatToFormatTime(61.5f, false), "01:01");
    EXPECT_EQ(GameUtility::StringToVector2("(1.5,2)"), (Vector2{1.5f, 2}));
    EXPECT_EQ(GameUtility::StringToVector2(""), Vector2::Zero);
    EXPECT_THROW(GameUtility::StringToVector2("7"), IndexOutOfRangeException);

    // Always draws the highest value below max. For weights 1, 2 and 0 that is 2 out of 3, which
    // passes the first weight and falls into the second.
    const auto last = [](int, int max) { return max - 1; };
    EXPECT_EQ(GameUtility::RandomSelectIndexFromWeight({}), -1);
    EXPECT_EQ(GameUtility::RandomSelectIndexFromWeight(std::vector{0, 5, 0}), 1);
    EXPECT_EQ(GameUtility::RandomSelectIndexFromWeight(std::vector{0, 0, 0}, last), 2);
    EXPECT_EQ(GameUtility::RandomSelectIndexFromWeight(std::vector{1, 2, 0}, last), 1);

    using Points = std::vector<Vector3>;
    // The middle point goes when both steps are equal. With steps of 1 and 2 it stays, although it
    // lies on the same line.
    EXPECT_EQ(GameUtility::OptimizeLinePoints(Points{{0, 0, 0}, {1, 0, 0}, {2, 0, 0}}).size(), 2u);
    EXPECT_EQ(GameUtility::OptimizeLinePoints(Points{{0, 0, 0}, {1, 0, 0}, {3, 0, 0}}).size(), 3u);
}

TEST(CharacterUtility, MeasuresAndKeywords) {
    const CharacterCapsule capsule{0.5f, 2, {0, 1, 0}, 0.1f};
    // The height grows with the y scale, 2 * 2 = 4. The hit radius takes the largest scale and
    // then adds the last value: 0.5 * 2 + 0.1 = 1.1.
    EXPECT_EQ(CharacterUtility::GetCharacterHeight(capsule, {1, 2, 1}), 4);
    EXPECT_FLOAT_EQ(CharacterUtility::GetCharacterHitRadius(capsule, {1, 2, 1}), 1.1f);
    EXPECT_EQ(CharacterUtility::GetCharacterGroundPosition(capsule, {3, 0, 0}, {1, 1, 1}),
              (Vector3{3, 0.1f, 0}));
    EXPECT_EQ(CharacterUtility::GetCharaScaleSize({}), 1);
    for (const char* keyword : {"a", "b", "c", "d"})
        EXPECT_TRUE(CharacterUtility::ExistsKeyword("a|b c,d", keyword));
    EXPECT_FALSE(CharacterUtility::ExistsKeyword("a|b c,d", "b c"));
    EXPECT_FALSE(CharacterUtility::ExistsKeyword("a||b", ""));
}

TEST(RankUpCalculator, MergedCharactersMergeAgain) {
    const auto count = [](int baseRank, const std::vector<std::string>& materials) {
        return RankUpCalculator::CalculateCountByRank("base", materials, [=](const std::string& id) {
            return id == "base" ? baseRank : std::stoi(id);
        });
    };
    // Ranks 0 and 6 lie outside the five slots and are ignored. The base joins the three others of
    // rank 1, and four make two merges.
    EXPECT_EQ(count(1, {"1", "1", "1", "0", "6"}), (std::array{2, 0, 0, 0, 0}));
    // Eight of rank 1 make four of rank 2. With the base these are five, enough for one more
    // merge.
    EXPECT_EQ(count(2, std::vector<std::string>(8, "1")), (std::array{4, 1, 0, 0, 0}));
}

}  // namespace
}  // namespace game::world
