/*
 * Lays a moving band of pearly light over a picture. Sheen::Of works out from the clock which part
 * of a repeating light texture the picture shows, and gives nothing while that part is dark. Draw
 * then tints a brightened copy of the picture with it, inside a layer.
 */
#include "platform/effect/Sheen.h"

#include <array>
#include <cmath>

#include "platform/camera/Material.h"
#include "platform/draw/Painter.h"
#include "platform/draw/Texture.h"
#include "platform/task/Time.h"

namespace platform {

namespace {

// Shares of the way from one light to the next, along a picture's falling diagonal.
constexpr float c_lit = 0.4f, c_seen = 0.45f;
constexpr double c_seconds = 9;  // for all of the way
// Smaller steps can't be told apart, and a picture that rests costs nothing.
constexpr double c_stepsPerSecond = 20;

Color LightAt(float way) {
    static const std::array c_colors{Color32(255, 120, 170), Color32(255, 180, 215), Color32(235, 240, 255),
                                     Color32(120, 205, 255), Color32(185, 125, 255)};
    if (way >= c_lit) return Color::Clear;
    // At way 0.1 share is 0.25 and place 1: the second colour, with alpha 0.71. The sine fades
    // both ends, and the return above keeps share below 1, so left + 1 stays inside the array.
    const float share = way / c_lit, place = share * (c_colors.size() - 1);
    const auto left = size_t(place);
    const Color color = Color::Lerp(c_colors[left], c_colors[left + 1], place - float(left));
    return color.WithAlpha(std::sin(share * Maths::PI));
}

// Fits to itself on all sides.
Texture& Light() {
    static const auto s_light = [] {
        constexpr int c_size = 256;
        Bitmap picture(c_size, c_size);
        for (int y = 0; y < c_size; ++y) {
            for (int x = 0; x < c_size; ++x)
                picture.Row(y)[x] = ToPixel(LightAt(float((x + y) % c_size) / c_size));
        }
        auto light = New<Texture>(std::move(picture), "Light");
        // A window that begins at 0.9 reads on to 1.125, past the edge.
        light->wrap = TextureWrap::Repeat;
        return light;
    }();
    return *s_light;
}

}  // namespace

std::optional<Sheen> Sheen::Of(const Material& material) {
    static const int intensity = PropertyId("_MaskReflectionIntensity"), mask = PropertyId("_MaskMap"),
                     start = PropertyId("_SheenStart");
    if (!material.Has(intensity)) return std::nullopt;
    const double seconds = Time::SinceStart() - material.GetFloat(start);
    const double ways = std::floor(seconds * c_stepsPerSecond) / c_stepsPerSecond / c_seconds;
    // At first it comes in at the upper left.
    const float begin = c_lit - float(ways - std::floor(ways));
    // After 4.5 seconds ways is 0.5 and begin -0.1, which wraps to 0.9.
    const Sheen sheen{material.GetFloat(intensity), material.GetTexture(mask), begin < 0 ? begin + 1 : begin};
    // The window spans 0.45 of the diagonal from begin, so with begin from 0.4 to 0.55 it meets no
    // light.
    const bool isLit = sheen.begin < c_lit || sheen.begin + c_seen > 1;
    return isLit && sheen.intensity > 0 ? std::optional(sheen) : std::nullopt;
}

void Sheen::Draw(Painter& painter, const Rect& area, const std::function<void()>& drawPicture) const {
    // Left before a layer is open; without its mask the light would cover the whole picture.
    if (mask && !mask->IsReady()) return;
    const auto drawLight = [&] {
        painter.DrawTexture(Light(), area, {begin, 0, c_seen / 2, c_seen / 2}, Color::White);
    };
    painter.BeginLayer(area);
    drawPicture();
    painter.SetBlend(BlendMode::Add);
    // Added to itself the picture gets brighter, while black stays black.
    drawPicture();
    painter.SetBlend(BlendMode::Multiply);
    drawLight();
    painter.BeginMask();
    drawLight();
    painter.SetBlend(BlendMode::Keep);
    if (mask) painter.DrawTexture(*mask, area);
    painter.EndLayer(intensity);
}

}  // namespace platform
