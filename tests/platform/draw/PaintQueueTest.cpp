#include "platform/draw/PaintQueue.h"

#include <gtest/gtest.h>

#include <cmath>
#include <optional>
#include <random>

#include "platform/draw/SolidPainter.h"
#include "platform/draw/SolidShape.h"
#include "platform/draw/TextBlock.h"
#include "platform/draw/Texture.h"
#include "platform/math/Quaternion.h"
#include "tests/support/Seeds.h"

namespace platform {

namespace {

constexpr int c_width = 170, c_height = 300;

int GreatestDifference(const Bitmap& a, const Bitmap& b) {
    int greatest = 0;
    for (int i = 0; i < a.Width() * a.Height(); ++i) {
        for (int shift = 0; shift < 32; shift += 8) {
            const int part = int(a.Row(0)[i] >> shift & 255), other = int(b.Row(0)[i] >> shift & 255);
            greatest = std::max(greatest, std::abs(part - other));
        }
    }
    return greatest;
}

// All kinds of drawings, one over the other.
void DrawAnything(Bitmap& picture, uint32_t seed) {
    std::mt19937 random(seed);
    const auto below = [&](int end) { return float(random() % uint32_t(end)); };
    const auto color = [&] {
        return Color{below(9) / 8, below(9) / 8, below(9) / 8, below(3) > 0 ? 1 : 0.5f};
    };
    Bitmap tile(7, 9, Color::Red);
    tile.Row(3)[4] = 0;
    const auto texture = New<Texture>(tile);
    const DrawVertex corners[] = {
        {{5, 9}, {0, 0}, Color::Red}, {{90, 30}, {1, 0}, Color::Blue}, {{20, 200}, {0, 1}}};
    const uint16_t triangle[] = {0, 1, 2};
    TextBlock text;
    Painter painter(picture);
    painter.Clear(color());
    int layers = 0;
    for (int i = 0; i < 40; ++i) {
        const Rect area{below(c_width) - 20, below(c_height) - 20, below(120), below(200)};
        painter.SetTransform(below(4) > 0 ? Transform2D::At({below(9), below(9)}, 1 + below(2))
                                          : Transform2D{{0.8f, 0.6f}, {-0.6f, 0.8f}, {below(90), below(90)}});
        painter.SetOpacity(below(4) > 0 ? 1 : 0.7f);
        painter.SetBlend(below(5) > 0 ? BlendMode::Normal : BlendMode::Add);
        const int kind = int(below(9));
        std::optional<Painter::Clip> clip;
        if (kind < 7 && below(4) == 0) clip.emplace(painter, Rect{20, 30, 70, 200});
        switch (kind) {
            case 0:
                painter.FillRect(area, color());
                break;
            case 1:
                painter.FillRounded(area, below(30), color(), color());
                break;
            case 2:
                painter.StrokeRounded(area, below(30), 1 + below(9), color());
                break;
            case 3:
                painter.DrawShadow(area, below(30), 1 + below(20), color());
                break;
            case 4:
                painter.DrawTexture(*texture, area, color());
                break;
            case 5:
                painter.DrawMesh(corners, triangle, below(2) > 0 ? texture.Get() : nullptr);
                break;
            case 6:
                text.Set("Ahoy " + std::to_string(i), {.size = 10 + below(20), .outline = below(4)}, {});
                painter.DrawText(text, area.Position(), color());
                break;
            case 7:
                painter.BeginLayer(area);
                ++layers;
                break;
            default:
                if (layers == 0) break;
                if (below(2) > 0) {
                    painter.BeginMask(below(2) > 0);
                    painter.FillRounded(area, 20, Color::White);
                }
                painter.EndLayer();
                --layers;
        }
    }
    for (; layers > 0; --layers) painter.EndLayer();
}

void DrawShapes(Bitmap& picture, bool isHalved = false) {
    SolidPainter painter;
    const auto camera = Matrix4x4::TRS({0, 9, -9}, Quaternion::Euler(45, 0, 0), Vector3::One);
    painter.Begin(picture,
                  PerspectiveProjection(50, float(c_width) / c_height, 0.3f, 100) * camera.Inverse());
    if (isHalved) painter.Halve(Color::White);
    for (int i = 0; i < 60; ++i) {
        const Vector3 place{float(i % 6) * 1.5f - 4, float(i % 3), float(i / 6) * 1.7f - 7};
        const SolidShape* shapes[] = {&SolidShape::Sphere(), &SolidShape::Block(), &SolidShape::Cone()};
        painter.Draw(*shapes[i % 3], Matrix4x4::TRS(place, {}, Vector3::One), Color::Red);
    }
    painter.Draw(SolidShape::Ground(), Matrix4x4::TRS({}, {}, Vector3::One * 30), Color::Green);
    painter.DrawEdges(true);
    painter.Draw(SolidShape::Sphere(), Matrix4x4::TRS({0, 3, 0}, {}, Vector3::One * 3),
                 Color::Blue.WithAlpha(0.5f));
    painter.End();
}

}  // namespace

TEST(PaintQueue, ItsPictureIsThatOfDrawingsDoneAtOnce) {
    for (const auto seed : Seeds(40)) {
        SCOPED_TRACE("SEED=" + std::to_string(seed));
        Bitmap atOnce(c_width, c_height), together(c_width, c_height);
        DrawAnything(atOnce, seed);
        {
            const PaintQueue queue(together);
            DrawAnything(together, seed);
        }
        EXPECT_EQ(GreatestDifference(atOnce, together), 0);
    }
    Bitmap atOnce(c_width, c_height), together(c_width, c_height);
    DrawShapes(atOnce);
    {
        const PaintQueue queue(together);
        DrawShapes(together);
    }
    EXPECT_LT(GreatestDifference(atOnce, together), 12) << "lines round shapes take a little from each other";
}

TEST(PaintQueue, AHalvedViewIsASmallPictureEnlarged) {
    Bitmap small(c_width / 2, c_height / 2, Color::White), enlarged(c_width, c_height),
        halved(c_width, c_height);
    DrawShapes(small);
    for (int y = 0; y < c_height; ++y) {
        const PixelSource source{small.Row(0), small.Width(), 0, 0, small.Width(), small.Height()};
        SampleSpan(enlarged.Row(y), source, 0.25f, (float(y) + 0.5f) / 2, 0.5f, 0, c_width);
    }
    {
        const PaintQueue queue(halved);
        DrawShapes(halved, true);
    }
    EXPECT_LT(GreatestDifference(enlarged, halved), 12);
}

TEST(PaintQueue, DrawsOnlyWhereSomethingHasChanged) {
    Bitmap picture(c_width, c_height);
    PaintedPicture known;
    const auto draw = [&](float badge, const Color& hidden) {
        const PaintQueue queue(picture, &known);
        Painter painter(picture);
        painter.Clear(hidden);
        painter.FillRect({0, 0, c_width, c_height}, Color::Blue);
        painter.FillRounded({10, 200, badge, 20}, 4, Color::Red);
    };
    const auto changedPixels = [&] {
        int count = 0;
        for (const auto& area : known.changed) count += (area.right - area.left) * (area.bottom - area.top);
        return count;
    };
    draw(20, Color::White);
    EXPECT_EQ(changedPixels(), c_width * c_height);
    draw(20, Color::Black);
    EXPECT_EQ(changedPixels(), 0) << "what lies hidden doesn't count";
    draw(30, Color::Black);
    EXPECT_GT(changedPixels(), 0);
    EXPECT_LT(changedPixels(), c_width * c_height / 4);
    EXPECT_EQ(picture.At(35, 210), Color::Red);
    draw(20, Color::Black);
    EXPECT_EQ(picture.At(35, 210), Color::Blue);

    const auto drawBehindPlate = [&](const Color& hidden) {
        const PaintQueue queue(picture, &known);
        Painter painter(picture);
        painter.Clear(hidden);
        painter.FillRounded({-10, -10, c_width + 20, c_height + 20}, 30, Color::Green);
    };
    drawBehindPlate(Color::White);
    drawBehindPlate(Color::Black);
    EXPECT_EQ(changedPixels(), 0) << "its round corners lie outside";
}

// Lines round things reach over the border of what is drawn anew.
TEST(PaintQueue, WhatMovesAmongOthersLeavesNoTrace) {
    Bitmap picture(c_width, c_height);
    PaintedPicture known;
    const auto draw = [](Bitmap& target, float place) {
        Painter(target).Clear(Color::White);
        static SolidPainter painter;
        const Matrix4x4 view = PerspectiveProjection(40, float(c_width) / c_height, 1, 100) *
                               Matrix4x4::TRS({0, 0, 20}, {}, Vector3::One);
        painter.Begin(target, view);
        for (int i = 0; i < 20; ++i) {
            const Vector3 at{float(i % 5) * 2 - 4, float(i / 5) * 3 - 5, 0};
            painter.Draw(i % 2 == 0 ? SolidShape::Sphere() : SolidShape::Block(),
                         Matrix4x4::TRS(at, {}, Vector3::One * 2.5f), Color::Green);
        }
        painter.Draw(SolidShape::Sphere(), Matrix4x4::TRS({place, place / 2, -2}, {}, Vector3::One),
                     Color::Red);
        painter.DrawEdges();
        // What lies above: one stays, one changes now and then, and two need the colours below.
        Painter above(target);
        above.FillRounded({30, 30, 100, 30}, 8, Color::Blue.WithAlpha(0.5f));
        above.FillRounded({20, 90, 30 + std::floor(place * 2), 30}, 8, Color::Red);
        above.SetBlend(BlendMode::Add);
        above.FillRect({60, 120, 70, 40}, {0.2f, 0.1f, 0});
        above.SetBlend(BlendMode::Multiply);
        above.FillRect({60, 200, 70, 40}, {0.5f, 0.8f, 1});
    };
    for (int step = 0; step < 30; ++step) {
        const float place = float(step) * 0.23f - 3.5f;
        {
            const PaintQueue queue(picture, &known);
            draw(picture, place);
        }
        Bitmap anew(c_width, c_height);
        {
            const PaintQueue queue(anew);
            draw(anew, place);
        }
        ASSERT_LT(GreatestDifference(anew, picture), 12) << "at step " << step;
    }
}

TEST(PaintQueue, PicturesThatChangeOrEndMeanwhileAreDrawnAsTheyWere) {
    Bitmap picture(40, 40);
    {
        const PaintQueue queue(picture);
        Painter painter(picture);
        const auto changing = New<RenderTexture>(10, 10);
        Painter(*changing).Clear(Color::Red);
        painter.DrawTexture(*changing, {0, 0, 10, 10});
        Painter(*changing).Clear(Color::Green);
        painter.DrawTexture(*changing, {20, 0, 10, 10});
        painter.DrawTexture(*New<Texture>(Bitmap(9, 9, Color::Blue)), {0, 20, 10, 10});
    }
    EXPECT_EQ(picture.At(5, 5), Color::Red);
    EXPECT_EQ(picture.At(25, 5), Color::Green);
    EXPECT_EQ(picture.At(5, 25), Color::Blue);
}

TEST(PaintQueue, WhoeverReadsThePictureSeesWhatWaited) {
    Bitmap picture(40, 40);
    PaintedPicture known;
    for (int frame = 0; frame < 2; ++frame) {
        const PaintQueue queue(picture, &known);
        Painter(picture).Clear(Color::Red);
        PaintQueue::DrawNow(picture);
        EXPECT_EQ(picture.At(5, 5), Color::Red);
        std::fill_n(picture.Row(5), 40, ToPixel(Color::Green));
        Painter(picture).FillRect({0, 0, 10, 10}, Color::Blue);
    }
    EXPECT_EQ(picture.At(5, 5), Color::Blue);
    EXPECT_EQ(picture.At(15, 5), Color::Green);
}

}  // namespace platform
