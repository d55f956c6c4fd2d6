#include <gtest/gtest.h>

#include "platform/draw/Bitmap.h"
#include "platform/draw/SolidPainter.h"
#include "platform/draw/SolidShape.h"
#include "platform/math/Quaternion.h"

namespace platform {

namespace {

const Color c_sky{0, 0, 1};

Matrix4x4 At(const Vector3& position, const Vector3& scale = Vector3::One) {
    return Matrix4x4::TRS(position, Quaternion::Identity, scale);
}

// What the middle of the picture shows of red and green shapes on a blue sky.
char MiddleOf(const Bitmap& picture) {
    const Color middle = picture.At(picture.Width() / 2, picture.Height() / 2);
    return middle.b > 0.9f ? ' ' : middle.r > middle.g ? 'r' : 'g';
}

int Covered(const Bitmap& picture) {
    int count = 0;
    for (int y = 0; y < picture.Height(); ++y) {
        count += int(std::count_if(picture.Row(y), picture.Row(y) + picture.Width(),
                                   [](Pixel pixel) { return pixel != ToPixel(c_sky); }));
    }
    return count;
}

}  // namespace

TEST(SolidPainter, NearerShapesHideFartherOnesInAnyOrder) {
    for (const auto& projection :
         {PerspectiveProjection(60, 1, 0.3f, 1000), OrthographicProjection(3, 1, 0.3f, 1000)}) {
        for (const bool isRedFirst : {true, false}) {
            Bitmap picture(64, 64, c_sky);
            SolidPainter painter;
            painter.Begin(picture, projection);
            if (isRedFirst) painter.Draw(SolidShape::Box(), At({0, 0, 500}), Color::Red);
            painter.Draw(SolidShape::Sphere(), At({0, 0, 501}, Vector3::One * 500), Color::Green);
            if (!isRedFirst) painter.Draw(SolidShape::Box(), At({0, 0, 500}), Color::Red);
            EXPECT_EQ(MiddleOf(picture), 'g');
            painter.Draw(SolidShape::Box(), At({0, 0, 2}, {1, 1, 0.01f}), Color::Red);
            EXPECT_EQ(MiddleOf(picture), 'r');
        }
    }
}

TEST(SolidPainter, ShapesHaveTheSizeThatTheLensGivesThem) {
    Bitmap picture(200, 100, c_sky);
    SolidPainter painter;
    painter.Begin(picture, PerspectiveProjection(90, 2, 0.1f, 100));
    painter.Draw(SolidShape::Box(), At({0, 0, 10.5f}, {5, 5, 1}), Color::Red);
    EXPECT_EQ(Covered(picture), 25 * 25);
    EXPECT_NE(picture.Row(50)[100], ToPixel(c_sky));
}

TEST(SolidPainter, WhatReachesBehindTheCameraIsCut) {
    Bitmap picture(100, 100, c_sky);
    SolidPainter painter;
    const auto lens = PerspectiveProjection(60, 1, 0.3f, 100);
    painter.Begin(picture, lens);
    painter.Draw(SolidShape::Box(), At({0, 0, -5}), Color::Red);
    painter.Draw(SolidShape::Sphere(), At({50, 0, 5}), Color::Red);
    EXPECT_EQ(Covered(picture), 0);
    painter.Draw(SolidShape::Plane(), At({0, -1, 0}, {100, 1, 100}), Color::Green);  // goes under the camera
    EXPECT_NEAR(Covered(picture), 5000, 110);
    EXPECT_EQ(picture.Row(10)[50], ToPixel(c_sky));
    EXPECT_NE(picture.Row(95)[50], ToPixel(c_sky));

    Bitmap soft(100, 100, c_sky);
    painter.Begin(soft, lens);
    painter.Draw(SolidShape::SquarePatch(), At({0, -1, 0}, {100, 1, 100}), Color::Green);
    EXPECT_EQ(soft.Row(10)[50], ToPixel(c_sky));
    EXPECT_EQ(soft.Row(95)[50], soft.Row(60)[50]);
    EXPECT_NE(soft.Row(95)[50], ToPixel(c_sky));
}

TEST(SolidPainter, ClosedShapesShowTheirOutsideWithoutGaps) {
    const SolidShape turned = SolidShape::Turned({{0, 0.7f}, {0.3f, 0.4f}, {0.6f, -0.5f}, {0, -0.5f}}, 12),
                     sawn = SolidShape::Sawn({{-0.5f, -0.4f}, {0, 0.6f}, {0.5f, -0.4f}});
    const SolidShape* shapes[] = {&SolidShape::Box(),
                                  &SolidShape::Sphere(),
                                  &SolidShape::Capsule(),
                                  &SolidShape::Cylinder(),
                                  &SolidShape::Cone(),
                                  &SolidShape::Block(),
                                  &turned,
                                  &sawn};
    const auto check = [](const SolidShape& shape, int size, float mirror, float turn) {
        Bitmap picture(size, size, c_sky);
        SolidPainter painter;
        painter.Begin(picture, OrthographicProjection(1.5f, 1, 0, 10));
        painter.Draw(shape, Matrix4x4::TRS({0, 0, 5}, Quaternion::Euler(turn, turn / 2, 0), {mirror, 1, 1}),
                     Color::Red.WithAlpha(0.5f));
        // Every pixel is covered once: twice would show the back, and never would be a gap.
        for (int y = 0; y < size; ++y) {
            for (int x = 0; x < size; ++x) {
                const float blue = picture.At(x, y).b;
                ASSERT_TRUE(blue == 1 || std::abs(blue - 0.5f) < 0.01f) << blue << " at " << x << ", " << y;
            }
        }
        ASSERT_NE(picture.Row(size / 2)[size / 2], ToPixel(c_sky));
    };
    for (const auto* shape : shapes) {
        for (const int size : {80, 160}) {  // small ones have fewer triangles
            for (float turn = 0; turn < 360; turn += 40) check(*shape, size, turn > 180 ? -1.0f : 1.0f, turn);
        }
    }
}

TEST(SolidPainter, TheSideTowardsTheLightIsBrighter) {
    Bitmap picture(80, 80, c_sky);
    SolidPainter painter;
    painter.Begin(picture, OrthographicProjection(0.6f, 1, 0, 10), {{-1, 0, 1}});
    painter.Draw(SolidShape::Sphere(), At({0, 0, 5}), Color::Red);
    EXPECT_GT(picture.At(60, 40).r, picture.At(20, 40).r + 0.2f);
}

TEST(SolidPainter, AShadowLiesOnTheGroundAndNotOnWhatStandsThere) {
    Bitmap picture(80, 80, c_sky);
    SolidPainter painter;
    const auto above = Matrix4x4::TRS({0, 10, 0}, Quaternion::Euler(90, 0, 0), Vector3::One).Inverse();
    painter.Begin(picture, PerspectiveProjection(60, 1, 0.3f, 100) * above);
    painter.Draw(SolidShape::Ground(), At({}, {30, 1, 30}), Color::Green);
    const auto green = [&](int x) { return picture.At(x, 40).g; };
    const float ground = green(50);
    painter.Draw(SolidShape::Box(), At({0, 1, 0}), Color::Red);
    const Color box = picture.At(40, 40);
    painter.Draw(SolidShape::Shade(), At({0, 0.1f, 0}, {5, 1, 5}), Color::Black.WithAlpha(0.8f));
    EXPECT_EQ(picture.At(40, 40), box);
    EXPECT_LT(green(47), ground * 0.6f);
    EXPECT_LT(green(47), green(53)) << "it fades to its border";
    EXPECT_NEAR(green(70), ground, 0.1f);
}

TEST(SolidPainter, DrawsIntoItsViewportOnly) {
    Bitmap picture(80, 80, c_sky);
    SolidPainter painter;
    painter.Begin(picture, {20, 10, 40, 30}, OrthographicProjection(1, 1, 0, 10), {});
    painter.Draw(SolidShape::Box(), At({0, 0, 5}, Vector3::One * 9), Color::Red);
    EXPECT_EQ(Covered(picture), 40 * 30);
    EXPECT_NE(picture.Row(10)[20], ToPixel(c_sky));
}

// Pixels are drawn in groups, of which the last one of a row may be cut off.
TEST(SolidPainter, LinesAreDrawnUpToTheBorderOfAnyWidth) {
    for (const int width : {9, 64, 255, 509, 510, 511, 512, 513}) {
        Bitmap picture(width, 12, c_sky);
        SolidPainter painter;
        painter.Begin(picture, OrthographicProjection(6, float(width) / 12, 0, 10));
        painter.Draw(SolidShape::Box(), At({float(width) / 2, 0, 5}, {8, 6, 1}), Color::Red);  // four columns
        const Color box = picture.At(width - 2, 6);
        painter.DrawEdges();
        EXPECT_LT(picture.At(width - 4, 6).r, box.r) << "at a width of " << width;
        EXPECT_EQ(picture.At(width - 2, 6), box);
    }
}

// Its triangles reach far beyond the picture, and behind the eye.
TEST(SolidPainter, AWideGroundHasNoLinesWithin) {
    for (int place = 0; place < 60; ++place) {
        Bitmap picture(374, 665, c_sky);
        SolidPainter painter;
        const auto camera = Matrix4x4::TRS({float(place) * 3 - 90, 55, float(place % 7) * 11 - 40},
                                           Quaternion::Euler({58, 0, 0}), Vector3::One);
        painter.Begin(picture, PerspectiveProjection(35, 374.0f / 665, 0.3f, 1000) * camera.Inverse());
        painter.Draw(SolidShape::Ground(), At({}, {1000, 1, 1000}), Color::Green);
        const Bitmap before = picture;
        painter.DrawEdges();
        int inked = 0;
        for (int y = 0; y < picture.Height(); ++y)
            inked += !std::equal(picture.Row(y), picture.Row(y) + picture.Width(), before.Row(y));
        EXPECT_EQ(inked, 0) << "at place " << place;
    }
}

}  // namespace platform
