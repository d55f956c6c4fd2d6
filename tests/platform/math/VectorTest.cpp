/*
 * Checks vectors, matrices, boxes and planes at the places where such code tends to break: lengths
 * near zero, opposite directions, mirrored scales, and rays that start inside or behind their
 * target. Most expected values follow from simple geometry. Vectors have two comparisons, and the
 * tests choose between them: == forgives rounding, Equals does not.
 */
#include <gtest/gtest.h>

#include "platform/math/Bounds.h"
#include "platform/math/Matrix4x4.h"
#include "platform/math/Plane.h"

namespace platform {
namespace {

TEST(Vector, IsEqualWithinRounding) {
    EXPECT_EQ((Vector3{1, 2, 3}), (Vector3{1.000009f, 2, 3}));
    EXPECT_NE((Vector3{1, 2, 3}), (Vector3{1.00002f, 2, 3}));
    EXPECT_FALSE((Vector2{1, 2}.Equals({1.000009f, 2})));
}

TEST(Vector, HasNoDirectionWhenTooShort) {
    EXPECT_EQ((Vector3{0, 3, 4}.Normalized()), (Vector3{0, 0.6f, 0.8f}));
    // A length of 0.00001 is too short to divide by; the result is exactly zero.
    EXPECT_TRUE((Vector3{1e-5f, 0, 0}.Normalized().Equals(Vector3::Zero)));
}

TEST(Vector, SlerpTurnsEvenlyAndScalesTheLength) {
    // Halfway between the lengths 1 and 2 is 1.5, and halfway through the right angle x equals y.
    const Vector3 middle = Vector3::Slerp({1, 0, 0}, {0, 2, 0}, 0.5f);
    EXPECT_NEAR(middle.Magnitude(), 1.5f, 1e-5f);
    EXPECT_NEAR(middle.x, middle.y, 1e-5f);
    // A share above 1 counts as 1.
    EXPECT_EQ(Vector3::Slerp({1, 0, 0}, {0, 2, 0}, 7), (Vector3{0, 2, 0}));

    // Opposite vectors do not say which way to turn. Whatever way is taken, halfway must be at a
    // right angle to both, with the length (1 + 3) / 2.
    const Vector3 opposite = Vector3::Slerp({0, 1, 0}, {0, -3, 0}, 0.5f);
    EXPECT_NEAR(opposite.Magnitude(), 2, 1e-5f);
    EXPECT_NEAR(opposite.y, 0, 1e-5f);
}

TEST(Vector, SmoothDampStopsOnItsTarget) {
    Vector3 position, velocity;
    float last = 0;
    // Ten seconds of frames. The velocity is handed from call to call, and the position may
    // neither turn back nor overshoot on its way.
    for (int i = 0; i < 600; ++i) {
        position = Vector3::SmoothDamp(position, {10, 0, 0}, velocity, 0.3f, 1 / 60.0f);
        EXPECT_GE(position.x, last);
        EXPECT_LE(position.x, 10);
        last = position.x;
    }
    EXPECT_EQ(position, (Vector3{10, 0, 0}));

    float angle = 0, speed = 0;
    // One second with a top speed of 20 covers at most about 20, however far away the target is.
    for (int i = 0; i < 60; ++i) angle = Maths::SmoothDamp(angle, 100, speed, 0.1f, 1 / 60.0f, 20);
    EXPECT_GT(angle, 15);
    EXPECT_LE(angle, 20.5f);
}

TEST(Vector, MoveTowardsNeverPassesTheTarget) {
    EXPECT_EQ(Vector3::MoveTowards({0, 0, 0}, {0, 3, 4}, 1), (Vector3{0, 0.6f, 0.8f}));
    EXPECT_TRUE(Vector3::MoveTowards({0, 0, 0}, {0, 3, 4}, 9).Equals({0, 3, 4}));
    // Here the distance is zero, and dividing by it would give no number.
    EXPECT_TRUE(Vector2::MoveTowards({1, 1}, {1, 1}, 0).Equals({1, 1}));
}

TEST(Matrix, InverseUndoesAPlacement) {
    // The uneven scale with a negative part also covers mirroring, which a plain transposed
    // rotation would not undo.
    const auto placement = Matrix4x4::TRS({4, -2, 7}, Quaternion::Euler(20, 130, -45), {2, 0.5f, -3});
    const Vector3 point{1, 2, 3};
    EXPECT_NEAR(
        Vector3::Distance(placement.Inverse().MultiplyPoint(placement.MultiplyPoint3x4(point)), point), 0,
        1e-4f);
    EXPECT_EQ(placement.MultiplyPoint3x4(Vector3::Zero), (Vector3{4, -2, 7}));
    EXPECT_EQ(placement.MultiplyVector(Vector3::Zero), Vector3::Zero);
}

TEST(Bounds, TellWhereARayEnters) {
    // The box reaches from z = 4 to z = 6. A start inside it reports the entry behind the ray as a
    // negative distance, 4 - 5 = -1, and still counts as a hit.
    const auto box = Bounds::FromSize({0, 0, 5}, {2, 2, 2});
    float distance = 0;
    EXPECT_TRUE(box.IntersectRay({{0, 0, 0}, Vector3::Forward}, distance));
    EXPECT_FLOAT_EQ(distance, 4);
    EXPECT_TRUE(box.IntersectRay({{0, 0, 5}, Vector3::Forward}, distance));
    EXPECT_FLOAT_EQ(distance, -1);
    EXPECT_FALSE(box.IntersectRay({{0, 0, 7}, Vector3::Forward}, distance));
    EXPECT_FALSE(box.IntersectRay({{0, 1.5f, 0}, Vector3::Forward}, distance));
}

TEST(Plane, IsHitFromBothSidesButNotFromBehind) {
    const auto ground = Plane::Through({0, 1, 0}, {0, 1, 1}, {1, 1, 0});
    EXPECT_EQ(ground.normal, Vector3::Up);
    float distance = 0;
    EXPECT_TRUE(ground.Raycast({{0, 4, 0}, Vector3::Down}, distance));
    EXPECT_FLOAT_EQ(distance, 3);
    EXPECT_FALSE(ground.Raycast({{0, 4, 0}, Vector3::Up}, distance));
    // A ray parallel to the plane has no meeting point.
    EXPECT_FALSE(ground.Raycast({{0, 4, 0}, Vector3::Right}, distance));
}

}  // namespace
}  // namespace platform
