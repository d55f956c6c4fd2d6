#include "platform/math/Quaternion.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

void ExpectNear(const Vector3& a, const Vector3& b, float distance = 1e-4f) {
    EXPECT_LT(Vector3::Distance(a, b), distance)
        << a.x << ' ' << a.y << ' ' << a.z << " is not " << b.x << ' ' << b.y << ' ' << b.z;
}

TEST(Quaternion, YawRunsFromForwardToTheRight) {
    ExpectNear(Quaternion::Euler(0, 90, 0) * Vector3::Forward, Vector3::Right);
    ExpectNear(Quaternion::Euler(0, 30, 0) * Vector3::Forward, {0.5f, 0, 0.8660254f});
    ExpectNear(Quaternion::Euler(90, 0, 0) * Vector3::Forward, Vector3::Down);
    ExpectNear(Quaternion::Euler(0, 0, 90) * Vector3::Right, Vector3::Up);
    // z, then x, then y: up tilts to the left, which the turn about y brings to the front.
    ExpectNear(Quaternion::Euler(0, 90, 90) * Vector3::Up, Vector3::Forward);
    ExpectNear(Quaternion::Euler(10, 20, 30) * Vector3{1, 2, 3},
               Quaternion::AngleAxis(20, Vector3::Up) *
                   (Quaternion::AngleAxis(10, Vector3::Right) *
                    (Quaternion::AngleAxis(30, Vector3::Forward) * Vector3{1, 2, 3})));
}

TEST(Quaternion, EulerAnglesComeBack) {
    const Vector3 cases[] = {{0, 0, 0},     {10, 20, 30}, {0, 270, 0},  {350, 181, 359}, {89, 10, 20},
                             {271, 10, 20}, {90, 40, 0},  {270, 40, 0}, {0, 180, 0},     {0, 0, 180}};
    for (const auto& angles : cases) ExpectNear(Quaternion::Euler(angles).EulerAngles(), angles, 0.01f);
    ExpectNear(Quaternion::Euler(0, -90, 0).EulerAngles(), {0, 270, 0}, 0.001f);
    // Straight down, yaw and roll are one turn.
    EXPECT_EQ(Quaternion::Euler(Quaternion::Euler(90, 30, 10).EulerAngles()), Quaternion::Euler(90, 20, 0));
}

TEST(Quaternion, LooksAlongADirection) {
    const Vector3 directions[] = {{1, 2, 3}, {-1, 0, 0}, {0, 0, -2}, {0, 1, 0}, {0, -1, 0}, {-3, 1, -2}};
    for (const auto& direction : directions) {
        ExpectNear(Quaternion::LookRotation(direction) * Vector3::Forward, direction.Normalized());
        ExpectNear(Quaternion::FromToRotation({3, -1, 2}, direction) * Vector3{3, -1, 2}.Normalized(),
                   direction.Normalized());
    }
    ExpectNear(Quaternion::LookRotation({1, 2, 3}) * Vector3::Right, Vector3{3, 0, -1}.Normalized());
    ExpectNear(Quaternion::FromToRotation(Vector3::Right, Vector3::Left) * Vector3::Right, Vector3::Left);
    EXPECT_EQ(Quaternion::LookRotation(Vector3::Zero), Quaternion::Identity);
}

TEST(Quaternion, InterpolatesOnTheShorterWay) {
    const auto from = Quaternion::Euler(0, 350, 0);
    const auto to = Quaternion::Euler(0, 30, 0);
    EXPECT_EQ(Quaternion::Slerp(from, to, 0.25f), Quaternion::Euler(0, 360, 0));
    EXPECT_NEAR(Quaternion::Angle(from, to), 40, 0.01f);
    EXPECT_NEAR(Quaternion::Angle(Quaternion::Lerp(from, to, 0.5f), Quaternion::Euler(0, 10, 0)), 0, 0.1f);
    EXPECT_NEAR(Quaternion::Angle(Quaternion::RotateTowards(from, to, 15), Quaternion::Euler(0, 5, 0)), 0,
                0.1f);
    EXPECT_TRUE(Quaternion::RotateTowards(from, to, 90) == to ||
                Quaternion::Angle(Quaternion::RotateTowards(from, to, 90), to) < 0.1f);
}

}  // namespace
}  // namespace platform
