/*
 * Checks the helpers that search and divide space: rays and spheres against boxes, the arithmetic
 * of bounds, and layers that are changed and put back. The ray tests place colliders in a scene
 * and compare hits with positions worked out from the box faces. Hits land in a static cache, so
 * the fixture clears it along with the scene after each test.
 */
#include <gtest/gtest.h>

#include "platform/physics/Collider.h"
#include "platform/scene/EngineScene.h"
#include "world/movement/BoundsUtility.h"
#include "world/movement/LayerUtility.h"
#include "world/movement/RaycastHelper.h"

namespace game::world {
namespace {

class RaycastHelperTest : public testing::Test {
protected:
    ~RaycastHelperTest() override {
        RaycastHelper::ClearCache();
        EngineScene::EndAll();
    }
    static Ptr<SceneObject> AddBox(const Vector3& center, const Vector3& size, int layer = Layers::Ground) {
        const auto box = SceneObject::Create("Box");
        box->SetLayer(layer);
        box->GetTransform()->SetPosition(center);
        box->AddComponent<platform::BoxCollider>()->SetSize(size);
        return box;
    }
};

TEST_F(RaycastHelperTest, ASafePositionLiesBeforeTheObstacle) {
    // This box has its face at x = 5, and a ray stops 0.01 before it, at 4.99. The second box
    // stands nearer, but its Player layer isn't an obstacle here.
    AddBox({5.5f, 1, 0}, {1, 2, 2});
    AddBox({2, 1, 0}, {1, 2, 2}, Layers::Player);
    const Vector3 target{10, 0.5f, 0}, origin{0, 0.5f, 0};
    const auto safe = [&](std::optional<float> pushBack) {
        return RaycastHelper::GetBetweenSafePositionRay(origin, target, 0, pushBack);
    };
    EXPECT_EQ(safe({}), (Vector3{4.99f, 0.5f, 0}));
    // A push back of 8 is more than the 5 units to the hit; the result stops at the origin instead
    // of landing behind it.
    EXPECT_EQ(safe(8), origin);
    EXPECT_EQ(RaycastHelper::GetBetweenSafePositionRay(origin, {3, 0.5f, 0}), (Vector3{3, 0.5f, 0}));
    // The ray is raised by 3 to y = 3.5 and passes over the box, whose top is at 2. The result
    // keeps the target's own height.
    EXPECT_EQ(RaycastHelper::GetBetweenSafePositionRay(origin, target, 3), target) << "above it";
    // The sphere's centre stops its radius earlier: 5 - 0.4 - 0.01 = 4.59. With radius 0 no
    // obstacle is found and the target comes back unchanged.
    EXPECT_NEAR(RaycastHelper::GetBetweenSafePositionSphere(origin, target, 0.4f).x, 4.59f, 0.01f);
    EXPECT_EQ(RaycastHelper::GetBetweenSafePositionSphere(origin, target, 0), target);
    EXPECT_EQ(RaycastHelper::GetHitCountBetweenRay(origin, target), 1);
    EXPECT_EQ(RaycastHelper::RaycastHitCache[0].distance, 5);
    EXPECT_EQ(RaycastHelper::GetHitCountBetweenSphere(origin, target, 0), 0);
}

TEST_F(RaycastHelperTest, GroundIsWhatLiesNearest) {
    AddBox({0, -2.5f, 0}, {10, 1, 10});
    AddBox({0, 4, 0}, {10, 1, 10});
    EXPECT_EQ(RaycastHelper::FindGroundHitRay({1, 0, 1}), (Vector3{1, -2, 1}));
    // Surfaces above count as well as those below. From y = 3 the upper top at 4.5 is 1.5 away and
    // the lower one at -2 is 5 away, so the upper wins until the limit of 1 rules it out.
    EXPECT_EQ(RaycastHelper::FindGroundHitRay({1, 3, 1}), (Vector3{1, 4.5f, 1}));
    EXPECT_EQ(RaycastHelper::FindGroundHitRay({1, 3, 1}, 1), (Vector3{1, -2, 1}))
        << "the ceiling is too high";
    // Ground was hit but lies above the limit, so the start position is returned; where nothing is
    // hit at all, the result is empty.
    EXPECT_EQ(RaycastHelper::FindGroundHitRay({1, 0, 1}, -9), (Vector3{1, 0, 1})) << "all is too high";
    EXPECT_FALSE(RaycastHelper::FindGroundHitRay({20, 0, 1}));
    // The centre is 0.2 beyond the edge at x = 5, so the sphere rests on the edge and sinks a
    // little past it. Its centre is 0.458 above the top, and its lowest point is at -2 + 0.458 -
    // 0.5 = -2.04.
    const auto rolled = RaycastHelper::FindGroundHitSphere({5.2f, 0, 0}, 0.5f, 1);
    ASSERT_TRUE(rolled);
    EXPECT_EQ(rolled->x, 5.2f);
    EXPECT_NEAR(rolled->y, -2.04f, 0.02f);
    EXPECT_TRUE(RaycastHelper::CheckOnGroundRay({0, 0, 0}));
    EXPECT_FALSE(RaycastHelper::CheckOnGroundRay({0, -9, 0}));
}

Bounds Between(float min, float max) { return Bounds::FromMinMax(Vector3::One * min, Vector3::One * max); }

TEST(BoundsUtility, BoxesShareAndLeave) {
    Bounds shared;
    EXPECT_TRUE(BoundsUtility::IntersectBounds(Between(0, 2), Between(1, 3), shared));
    EXPECT_EQ(shared, Between(1, 2));
    // Touching gives false but still writes the flat box they share. When the boxes are apart, the
    // output is the first box, so the return value must be checked before using it.
    EXPECT_FALSE(BoundsUtility::IntersectBounds(Between(0, 1), Between(1, 2), shared));
    EXPECT_EQ(shared, Between(1, 1)) << "they touch";
    EXPECT_FALSE(BoundsUtility::IntersectBounds(Between(0, 1), Between(2, 3), shared));
    EXPECT_EQ(shared, Between(0, 1));

    // A hole in the middle leaves six pieces. The first two span the full height and depth, later
    // ones only what is left between them, so none overlap and the volume is 27 - 1 = 26.
    const auto left = BoundsUtility::CutOutBounds(Between(0, 3), Between(1, 2));
    ASSERT_EQ(left.size(), 6u);
    EXPECT_EQ(left[1], Bounds::FromMinMax({2, 0, 0}, {3, 3, 3}));
    EXPECT_EQ(left[4], Bounds::FromMinMax({1, 1, 0}, {2, 2, 1}));
    EXPECT_EQ(BoundsUtility::Volume(left), 26);
    EXPECT_TRUE(BoundsUtility::CutOutBounds(Between(1, 2), Between(0, 3)).empty());
    EXPECT_EQ(BoundsUtility::CutOutBounds(Between(0, 1), Between(2, 3)), std::vector{Between(0, 1)});

    int large = 0;
    // The volumes are 0, 1 and 3, and a box is picked in proportion to them. Three of four points
    // should fall in the large box, 750 of 1000, and the flat one at 5 would show up as a y that
    // is too high.
    const std::vector boxes{Between(5, 5), Between(0, 1), Bounds::FromMinMax({2, 0, 0}, {5, 1, 1})};
    for (int i = 0; i < 1000; ++i) {
        const Vector3 point = BoundsUtility::Random(boxes);
        EXPECT_LT(point.y, 1.001f);
        large += point.x > 1.5f;
    }
    EXPECT_NEAR(large, 750, 75);
}

TEST(LayerUtility, PutsEveryLayerBack) {
    const auto root = SceneObject::Create("root"), a = SceneObject::Create("a", root),
               b = SceneObject::Create("b", root);
    a->SetLayer(4);
    const auto state = LayerUtility::SetLayerForChildren(root, 9);
    EXPECT_EQ(root->Layer(), 0);
    EXPECT_EQ(a->Layer(), 9);
    // One child disappears between the change and Restore, which has to skip it and still put back
    // the other.
    DestroyNow(b);
    state.Restore();
    EXPECT_EQ(a->Layer(), 4);
    EXPECT_EQ(LayerUtility::SetLayer(root, 9).Layers.size(), 2u);
    EngineScene::EndAll();
}

}  // namespace
}  // namespace game::world
