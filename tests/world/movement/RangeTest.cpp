/*
 * Places ranges on anchors and checks which of them meet. A range takes its position and direction
 * from its anchor's transform at the time of the check, so moving, turning or destroying the
 * anchor changes the answer. Touching counts as meeting.
 */
#include "world/movement/Range.h"

#include <gtest/gtest.h>

#include "platform/scene/SceneObject.h"

namespace game::world {

struct RangeTest : testing::Test {
    Ptr<Transform> At(const Vector3& position, float yaw = 0) {
        const auto node = SceneObject::Create("Anchor")->GetTransform();
        node->SetPosition(position);
        node->SetEulerAngles({0, yaw, 0});
        return node;
    }
};

TEST_F(RangeTest, MeetsWhatItTouches) {
    const RangeSphere ball(1, At({}));
    EXPECT_TRUE(ball.CheckCollision(RangeSphere(1, At({2, 0, 0}))));
    EXPECT_FALSE(ball.CheckCollision(RangeSphere(1, At({2.01f, 0, 0}))));
    EXPECT_TRUE(RangeHelper::CheckCollision(ball, RangeSphere(1, At({2.01f, 0, 0})), 0.02f));

    const RangeRectangle box({2, 2, 2}, {0, 0, 1}, At({0, 0, 0}, 90));  // its middle lies at x = 1
    // Measured from the anchor, not from the box's middle: the farthest corner lies 2, 1 and 1
    // away, and the root of 6 is 2.449. The anchor itself lies on a face, hence the smallest
    // radius of 0.
    EXPECT_NEAR(box.Radius(), 2.449f, 0.001f);
    EXPECT_EQ(box.MinRadius(), 0);
    EXPECT_TRUE(RangePoint(At({1.9f, 0, 0.9f})).CheckCollision(box));
    EXPECT_FALSE(RangePoint(At({0, 0, 1.9f})).CheckCollision(box));
    EXPECT_TRUE(RangeSphere(1, At({0, 0, 1.9f})).CheckCollision(box));
}

TEST_F(RangeTest, FansReachOnlyWhatLiesInTheirOpening) {
    const struct {
        float yaw;
        Vector3 target;
        float radius;
        bool meets;
    } cases[] = {
        {0, {0, 0, 3}, 0, true},    {0, {1, 0, 3}, 0, true},    {0, {3, 0, 0}, 0, false},
        {0, {-1, 0, 3}, 0, true},   {90, {3, 0, 0}, 0, true},   {90, {-3, 0, 0}, 0, false},
        {0, {3, 0, 2}, 1.7f, true},  // its edge is touched
        {0, {0, 0, 6}, 0, false},   {0, {0, 0, 5.5f}, 1, true},
    };
    for (const auto& each : cases) {
        const RangeFan fan(5, 60, At({}, each.yaw));
        EXPECT_EQ(fan.CheckCollision(RangeSphere(each.radius, At(each.target))), each.meets)
            << each.yaw << ": " << each.target.x << " " << each.target.z;
    }
}

TEST_F(RangeTest, NothingMeetsARangeWhoseAnchorIsGone) {
    const auto anchor = At({});
    const RangeSphere ball(1, anchor);
    EXPECT_TRUE(ball.CheckCollision(ball));
    DestroyNow(anchor->GetSceneObject());
    EXPECT_FALSE(ball.CheckCollision(ball));
    EXPECT_EQ(ball.GetSafeRadius(), 0);
}

}  // namespace game::world
