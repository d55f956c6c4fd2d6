#include "platform/draw/Painter.h"

#include <gtest/gtest.h>
#include <sanitizer/allocator_interface.h>

#include <optional>

#include "platform/draw/Bitmap.h"
#include "platform/draw/Sprite.h"
#include "platform/draw/Texture.h"

namespace platform {

namespace {

// A red frame around a blue middle.
Ref<Texture> Framed(int size = 4) {
    Bitmap bitmap(size, size, Color::Red);
    for (int y = 1; y < size - 1; ++y)
        std::fill(bitmap.Row(y) + 1, bitmap.Row(y) + size - 1, ToPixel(Color::Blue));
    return New<Texture>(std::move(bitmap), "Framed");
}

int Count(const Bitmap& picture, const Color& color) {
    int count = 0;
    for (int y = 0; y < picture.Height(); ++y) {
        count += int(std::count(picture.Row(y), picture.Row(y) + picture.Width(), ToPixel(color)));
    }
    return count;
}

}  // namespace

TEST(Painter, TransparentColorsMixWithWhatIsThere) {
    struct Case {
        BlendMode mode;
        Color under, over, expected;
    };
    const Case cases[] = {
        {BlendMode::Normal, Color::White, Color::Black.WithAlpha(0.6f), {0.4f, 0.4f, 0.4f}},
        {BlendMode::Normal, Color::Clear, Color::Red.WithAlpha(0.6f), {1, 0, 0, 0.6f}},
        {BlendMode::Add, {0.2f, 0.2f, 0.2f}, {0.4f, 0, 1}, {0.6f, 0.2f, 1}},
        {BlendMode::Multiply, {0.5f, 1, 1}, {0.4f, 1, 0}, {0.2f, 1, 0}},
        {BlendMode::Keep, Color::Red, Color::White.WithAlpha(0.2f), {1, 0, 0, 0.2f}},
        {BlendMode::Cut, Color::Red, Color::White.WithAlpha(0.2f), {1, 0, 0, 0.8f}},
    };
    for (const auto& [mode, under, over, expected] : cases) {
        for (const int width : {1, 4, 7}) {  // odd ends are drawn in another way than whole groups
            Bitmap picture(width + 1, 1, under);
            Painter painter(picture);
            painter.SetBlend(mode);
            painter.FillRect({0, 0, float(width), 1}, over);
            for (int x = 0; x < width; ++x) {
                const Color drawn = picture.At(x, 0);
                EXPECT_NEAR(drawn.r, expected.r, 0.01f) << int(mode);
                EXPECT_NEAR(drawn.g, expected.g, 0.01f) << int(mode);
                EXPECT_NEAR(drawn.b, expected.b, 0.01f) << int(mode);
                EXPECT_NEAR(drawn.a, expected.a, 0.01f) << int(mode);
            }
            EXPECT_EQ(picture.Row(0)[width], ToPixel(under)) << "the neighbour was touched";
        }
    }
}

TEST(Painter, NothingIsDrawnOutsideTheInnermostClips) {
    auto texture = Framed();
    Bitmap picture(20, 20, Color::White);
    Painter painter(picture);
    std::optional<Painter::Clip> rows(std::in_place, painter, Rect{-5, 4, 15, 100}),
        columns(std::in_place, painter, Rect{6, -5, 100, 15});
    EXPECT_FALSE(painter.IsVisible({10, 4, 5, 5}));
    const auto everything = [&] {
        painter.FillRect({-9, -9, 99, 99}, Color::Green);
        painter.DrawTexture(*texture, {-9, -9, 99, 99});
        painter.FillRounded({-9, -9, 99, 99}, 9, Color::Green);
        painter.DrawShadow({-9, -9, 99, 99}, 9, 9, Color::Green);
        painter.BeginLayer({-9, -9, 99, 99});
        painter.FillRect({-9, -9, 99, 99}, Color::Green);
        painter.EndLayer();
    };
    everything();
    painter.SetTransform({{0.7f, 0.7f}, {-0.7f, 0.7f}, {10, -9}});
    everything();
    painter.SetTransform({});
    EXPECT_EQ(Count(picture, Color::White), 20 * 20 - 4 * 6);

    columns.reset();
    painter.FillRect({0, 0, 20, 20}, Color::Green);
    EXPECT_EQ(Count(picture, Color::White), 20 * 20 - 10 * 16);
}

TEST(Painter, NeighboursLeaveNoGapAndNoOverlap) {
    // Half transparent, so that a pixel drawn twice shows as well.
    const Color glass = Color::Black.WithAlpha(0.5f);
    for (const float angle : {0.0f, 0.3f, 1.1f}) {
        Bitmap picture(60, 60, Color::White);
        Painter painter(picture);
        painter.SetTransform(
            {{std::cos(angle), std::sin(angle)}, {-std::sin(angle), std::cos(angle)}, {30, 30}});
        for (float y = -15.5f; y < 15; y += 6.2f) {
            for (float x = -15.5f; x < 15; x += 6.2f) painter.FillRect({x, y, 6.2f, 6.2f}, glass);
        }
        const Pixel once = picture.Row(30)[30];
        for (int y = 24; y < 36; ++y) {
            for (int x = 24; x < 36; ++x)
                ASSERT_EQ(picture.Row(y)[x], once) << angle << ": " << x << ", " << y;
        }
    }
}

TEST(Painter, ASpritesBorderKeepsItsWidthWhenStretched) {
    const Sprite sprite(Framed(), "Framed", {0, 0, 4, 4}, {1, 1, 1, 1});
    Bitmap picture(40, 30);
    Painter painter(picture);
    painter.DrawSprite(sprite, {0, 0, 40, 30}, Color::White, 3);
    EXPECT_EQ(Count(picture, Color::Blue), 34 * 24);
    EXPECT_EQ(Count(picture, Color::Red), 40 * 30 - 34 * 24);

    Bitmap small(4, 4);
    Painter(small).DrawSprite(sprite, {0, 0, 4, 4}, Color::White, 3);  // no room for the middle
    EXPECT_EQ(Count(small, Color::Red), 16);
}

TEST(Painter, OneSpriteOfASheetTakesNothingFromItsNeighbours) {
    Bitmap sheet(8, 4, Color::Red);
    for (int y = 0; y < 4; ++y) std::fill_n(sheet.Row(y) + 4, 4, ToPixel(Color::Green));
    const Sprite left(New<Texture>(std::move(sheet)), "left", {0, 0, 4, 4});
    Bitmap picture(32, 32);
    Painter(picture).DrawSprite(left, {0, 0, 32, 32});
    EXPECT_EQ(Count(picture, Color::Red), 32 * 32);
}

TEST(Painter, GaugesShowTheirShare) {
    const Sprite sprite(New<Texture>(Bitmap(4, 4, Color::Red)));
    struct Case {
        ImageFill fill;
        float share;
        Vector2Int inside, outside;
    };
    const Case cases[] = {
        {{FillMethod::Horizontal, 0.25f}, 0.25f, {2, 2}, {38, 2}},
        {{FillMethod::Horizontal, 0.25f, true}, 0.25f, {38, 2}, {2, 2}},
        {{FillMethod::Vertical, 0.5f}, 0.5f, {2, 38}, {2, 2}},
        {{FillMethod::Vertical, 0.5f, true}, 0.5f, {2, 2}, {2, 38}},
        {{FillMethod::Radial, 0.25f}, 0.25f, {38, 2}, {2, 2}},
        {{FillMethod::Radial, 0.25f, true}, 0.25f, {2, 2}, {38, 2}},
        {{FillMethod::Radial, 0.9f}, 0.927f, {2, 2}, {17, 1}},
        {{FillMethod::Radial, 1}, 1, {20, 1}, {-1, -1}},
        {{FillMethod::Horizontal, 0}, 0, {-1, -1}, {2, 2}},
    };
    for (const auto& [fill, share, inside, outside] : cases) {
        Bitmap picture(40, 40);
        Painter(picture).DrawSprite(sprite, {0, 0, 40, 40}, Color::White, 1, fill);
        EXPECT_NEAR(Count(picture, Color::Red) / 1600.0f, share, 0.02f) << int(fill.method) << fill.fromEnd;
        if (inside.x >= 0) {
            EXPECT_EQ(picture.At(inside.x, inside.y), Color::Red) << int(fill.method) << fill.amount;
        }
        if (outside.x >= 0) {
            EXPECT_EQ(picture.At(outside.x, outside.y).a, 0) << int(fill.method) << fill.amount;
        }
    }
}

TEST(Painter, MasksKeepOrCutWhatTheyCover) {
    for (const bool isInverted : {false, true}) {
        Bitmap picture(40, 40, Color::White);
        Painter painter(picture);
        painter.BeginLayer({0, 0, 40, 40});
        painter.FillRect({0, 0, 40, 40}, Color::Red);
        painter.BeginMask(isInverted);
        painter.FillRect({10, 10, 20, 20}, Color::White);
        painter.EndLayer();
        EXPECT_EQ(Count(picture, Color::Red), isInverted ? 1200 : 400);
        EXPECT_EQ(picture.At(20, 20), isInverted ? Color::White : Color::Red);
    }
}

TEST(Painter, RoundedCornersAreSmooth) {
    Bitmap picture(40, 40, Color::Black);
    Painter(picture).FillRounded({0, 0, 40, 40}, 20, Color::White);
    float area = 0;
    for (int y = 0; y < 40; ++y) {
        for (int x = 0; x < 40; ++x) area += picture.At(x, y).r;
    }
    EXPECT_NEAR(area, Maths::PI * 400, 8);
    EXPECT_GT(40 * 40 - Count(picture, Color::White) - Count(picture, Color::Black), 60);
}

TEST(Painter, ReducedPicturesShowTheMeanAndNotSinglePixels) {
    Bitmap stripes(64, 64, Color::White);
    for (int y = 0; y < 64; ++y) {
        for (int x = 0; x < 64; x += 2) stripes.Row(y)[x] = ToPixel(Color::Black);
    }
    auto texture = New<Texture>(std::move(stripes));
    Bitmap picture(8, 8);
    Painter(picture).DrawTexture(*texture, {0, 0, 8, 8});
    for (int x = 0; x < 8; ++x) EXPECT_NEAR(picture.At(x, 4).r, 0.5f, 0.02f);
}

TEST(Painter, AMeshMixesTheColorsOfItsCorners) {
    const DrawVertex corners[] = {{{0, 0}, {}, Color::Black},
                                  {{101, 0}, {}, Color::White},
                                  {{101, 101}, {}, Color::White},
                                  {{0, 101}, {}, Color::Black}};
    const uint16_t triangles[] = {0, 1, 2, 0, 2, 3};
    Bitmap picture(101, 101);
    Painter(picture).DrawMesh(corners, triangles, nullptr);
    for (const int y : {0, 50, 100}) {
        EXPECT_NEAR(picture.At(25, y).g, 0.25f, 0.01f);
        EXPECT_NEAR(picture.At(75, y).g, 0.75f, 0.01f);
    }
}

TEST(Painter, OddPlacementsDoNoHarm) {
    auto texture = Framed();
    Bitmap picture(20, 20);
    Painter painter(picture);
    const float nan = std::numeric_limits<float>::quiet_NaN(), huge = 1e30f;
    for (const Rect area : {Rect{0, 0, 0, 0}, Rect{5, 5, -3, -3}, Rect{-huge, -huge, huge, huge},
                            Rect{nan, 0, 5, 5}, Rect{0, 0, huge, huge}, Rect{1e6f, 0, 5, 5}}) {
        for (const Transform2D& transform :
             {Transform2D{}, Transform2D{{0.5f, 0.5f}, {-0.5f, 0.5f}, {}}, Transform2D{{}, {}, {}}}) {
            painter.SetTransform(transform);
            painter.FillRect(area, Color::Red);
            for (const float length : {5.0f, -5.0f, huge, nan}) {
                painter.FillRounded(area, length, Color::Red);
                painter.StrokeRounded(area, 5, length, Color::Red);
                painter.DrawShadow(area, 5, length, Color::Red);
            }
            painter.DrawTexture(*texture, area);
            painter.BeginLayer(area);
            painter.BeginMask();
            painter.EndLayer();
        }
    }
}

static thread_local int64_t s_allocations = 0;  // workers may still read pictures of other tests

TEST(Painter, ARoundGaugeAllocatesNothing) {
    const auto sprite = New<Sprite>(Framed());
    Bitmap picture(32, 32);
    Painter painter(picture);
    const auto draw = [&](float amount) {
        painter.DrawSprite(*sprite, {0, 0, 32, 32}, Color::White, 1, {FillMethod::Radial, amount});
    };
    draw(1);
    static const int s_isCounting = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t) { ++s_allocations; }, [](const volatile void*) {});
    ASSERT_TRUE(s_isCounting);
    const int64_t before = s_allocations;
    for (const float amount : {0.05f, 0.4f, 0.99f}) draw(amount);
    EXPECT_EQ(s_allocations, before);
}

}  // namespace platform
