/*
 * Turns the properties of a material into the numbers of an effect, and draws textures with it:
 * scrolling, waves, stripes and wipes, blur and shade away from a focus, contrast and saturation.
 * A drawing takes two copies of the texture, a sharp and a softer one, and mixes them for each
 * pixel. The same formulas exist twice, in C++ for drawing in memory and in a shader for the card,
 * and have to be changed together. In memory the drawing becomes a step that holds all it needs
 * and may wait before it is carried out.
 */
#include "platform/effect/PictureEffect.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/camera/Material.h"
#include "platform/card/Card.h"
#include "platform/card/CardPass.h"
#include "platform/draw/PaintSteps.h"
#include "platform/draw/Scan.h"
#include "platform/draw/Texture.h"
#include "platform/task/Time.h"

namespace platform {

namespace {

// The shader has this number written out as 0.002.
constexpr float c_sharpest = 0.002f;  // so wide is the edge of a wipe at least

float Value(const Material& material, std::string_view property, float otherwise) {
    return material.Has(property) ? material.GetFloat(property) : otherwise;
}

// Names are looked up once, since every picture with a material is asked.
template <size_t count>
bool HasAny(const Material& material, const std::array<int, count>& properties) {
    return std::ranges::any_of(properties, [&](int property) { return material.Has(property); });
}
template <class... Names>
auto Properties(Names... names) {
    return std::array{PropertyId(names)...};
}

// The time starts again each hour, so that as a float it keeps steps far below a millisecond. Of
// the way only the fraction counts: an offset of 0.25 with speed 0.5 is at 1.75 after three
// seconds, which gives 0.75. The floor makes this work backwards as well, where -0.25 becomes
// 0.75.
void ReadScroll(const Material& material, PictureEffect& effect) {
    const auto seconds = float(std::fmod(Time::SinceStart(), 3600));
    const auto moved = [&](const char* offset, const char* speed) {
        const float way = material.GetFloat(offset) + material.GetFloat(speed) * seconds;
        return way - std::floor(way);
    };
    effect.offset = {moved("_OffsetX", "_SpeedX"), moved("_OffsetY", "_SpeedY")};
    effect.tiling = {Value(material, "_TilingX", 1), Value(material, "_TilingY", 1)};
    // The wave divides by its size, so it can't be 0.
    effect.waveSize = std::max(Value(material, "_WaveSize", 1), 0.01f);
    effect.waveIntensity = material.GetFloat("_WaveIntensity");
    effect.wavePhase = material.GetFloat("_WaveSpeed") * seconds;
    // Leaves at least a hundredth of the height for the wave to grow in.
    effect.waveLine = std::min(material.GetFloat("_WaveLine"), 0.99f);
}

// A rotation of 0 gives the direction (1, 0), so distances are measured along the width and the
// stripe stands upright. The centre counts from the middle of the picture, and the size is the
// reach to either side of it.
void ReadStripe(const Material& material, PictureEffect& effect) {
    const float angle = material.GetFloat("_Rotation") * Maths::Deg2Rad;
    effect.across = {std::cos(angle), -std::sin(angle)};
    effect.center = material.GetFloat("_Center");
    effect.reach = material.GetFloat("_Size");
    effect.fade = material.GetFloat("_Smooth");
}

// A stripe that begins far to the left.
void ReadShare(const Material& material, PictureEffect& effect) {
    constexpr float c_far = -10;
    // The end runs a little past both sides so that the edge's own width doesn't show: a value of
    // 0 ends at -0.502, 0.5 at 0 and 1 at 0.502. With the narrowest edge, across an upright
    // picture, nothing is seen at 0 and everything at 1. Centre and reach follow from the two ends
    // of the stripe.
    const float end = material.GetFloat("_Value") * (1 + 2 * c_sharpest) - 0.5f - c_sharpest;
    effect.center = (c_far + end) / 2;
    effect.reach = (end - c_far) / 2;
}

// What the material lacks gets a value here, or keeps the one the effect began with. The softness
// is an exponent: 3 asks for a copy suited to 8 times as many texels per pixel. The height of the
// focus is turned over, so 0.2 becomes 0.8.
void ReadFocus(const Material& material, PictureEffect& effect) {
    effect.softness = Value(material, "_BlurStrength", 3);
    if (material.Has("_ForcusCenter")) {
        const Vector4 center = material.GetVector("_ForcusCenter");
        effect.focus = {center.x, 1 - center.y};
    }
    effect.focusSize = Value(material, "_ForcusSize", 0.7f);
    effect.focusFade = Value(material, "_ForcusSmooth", 0.3f);
    if (material.Has("_ShadowColor")) effect.shadow = material.GetColor("_ShadowColor");
    effect.shadowSize = Value(material, "_ShadowSize", 0.7f);
    effect.shadowFade = Value(material, "_ShadowSmooth", 0.3f);
    effect.contrast = Value(material, "_Contrast", 1);
    effect.saturation = Value(material, "_Saturation", 1);
}

// 0 up to a start, then evenly up to 1 over the width, and 1 from there on. The least width avoids
// a division by zero.
float Grown(float value, float from, float width) {
    return std::clamp((value - from) / std::max(width, c_sharpest), 0.0f, 1.0f);
}

// The same three functions for the processor and for the card.

float ShiftAt(const PictureEffect& e, float y) {
    // Above the line nothing moves; below it the wave gains strength down to the lower edge. With
    // the line at 0.5, a height of 0.75 gets half the intensity.
    return e.waveIntensity * Grown(y, e.waveLine, 1 - e.waveLine) *
           std::sin(y / e.waveSize * 2 * Maths::PI + e.wavePhase);
}

float OpacityAt(const PictureEffect& e, Vector2 at) {
    // The edge of the stripe is where the opacity is one half, and the fade lies evenly on both
    // sides of it: with a reach of 0.3 and a fade of 0.2 it is full up to 0.2 from the centre and
    // gone at 0.4.
    const float away = std::abs(Vector2::Dot(at - Vector2::One * 0.5f, e.across) - e.center);
    return std::clamp((e.reach - away) / std::max(e.fade, c_sharpest) + 0.5f, 0.0f, 1.0f);
}

// Blue, green, red and alpha, multiplied by it.
using Parts = std::array<float, 4>;
Parts ToneAt(const PictureEffect& e, Vector2 at, const Parts& sharp, const Parts& soft) {
    // Doubled, so that from a focus in the middle the nearest point of each side is at 1.
    const float away = 2 * Vector2::Distance(at, e.focus);
    const float blur = Grown(away, e.focusSize, e.focusFade), dark = Grown(away, e.shadowSize, e.shadowFade);
    const Color shade = Color::Lerp(Color::White, e.shadow, dark);
    Parts seen;
    for (size_t i = 0; i < 4; ++i) seen[i] = sharp[i] + (soft[i] - sharp[i]) * blur;
    // The weights stand in the order blue, green, red. Because colours are multiplied by alpha,
    // the middle gray that contrast turns around is half the alpha and not 0.5.
    const float gray = seen[0] * 0.11f + seen[1] * 0.59f + seen[2] * 0.3f, middle = seen[3] * 0.5f;
    const float shades[] = {shade.b, shade.g, shade.r};
    for (size_t i = 0; i < 3; ++i) {
        const float colored = gray + (seen[i] - gray) * e.saturation;
        // No part may exceed alpha, or the pixel would no longer be a valid multiplied one. Alpha
        // itself is left alone, so it can serve as the limit for all three.
        seen[i] = std::clamp((middle + (colored - middle) * e.contrast) * shades[i], 0.0f, seen[3]);
    }
    return seen;
}

// The twin of the functions above, reading twelve vectors in the order in which DrawOnCard lists
// them. Colours arrive as blue, green, red, so the gray weights have the same order here. The pass
// covers an upright area around the picture, which is why pixels outside a turned one are
// discarded. Texture reads stay half a texel of the chosen copy inside the part, so that
// neighbours in a shared texture don't shine through.
constexpr CardPass c_onCard(R"(
float grown(float value, float from, float width) { return clamp((value - from) / max(width, 0.002), 0.0, 1.0); }

float shiftAt(vec4 wave, float y) {
    return wave.y * grown(y, wave.w, 1.0 - wave.w) * sin(y / wave.x * 6.2831853 + wave.z);
}

float opacityAt(vec4 stripe, float fade, vec2 at) {
    float away = abs(dot(at - 0.5, stripe.xy) - stripe.z);
    return clamp((stripe.w - away) / max(fade, 0.002) + 0.5, 0.0, 1.0);
}

vec4 toneAt(vec4 focus, vec4 shadow, vec4 looks, vec2 at, vec4 sharp, vec4 soft) {
    float away = 2.0 * distance(at, focus.xy);
    float blur = grown(away, focus.z, focus.w), dark = grown(away, shadow.w, looks.x);
    vec4 seen = mix(sharp, soft, blur);
    float gray = dot(seen.rgb, vec3(0.11, 0.59, 0.3)), middle = seen.a * 0.5;
    vec3 colored = mix(vec3(gray), seen.rgb, looks.z);
    colored = (middle + (colored - middle) * looks.y) * mix(vec3(1), shadow.rgb, dark);
    return vec4(clamp(colored, vec3(0), seen.aaa), seen.a);
}

// A part of a texture, in texels, from the copy after so many halvings.
vec4 pictureAt(sampler2D picture, vec4 part, vec2 at, float halvings) {
    vec2 edge = min(vec2(0.5 * exp2(halvings)), part.zw * 0.5);
    vec2 texel = clamp(at * part.zw, edge, part.zw - edge) + part.xy;
    return textureLod(picture, texel / vec2(textureSize(picture, 0)), halvings);
}

void main() {
    vec3 pixel = vec3(gl_FragCoord.xy, 1);
    vec2 at = vec2(dot(pixel, values[0].xyz), dot(pixel, values[1].xyz));
    if (any(lessThan(at, vec2(0))) || any(greaterThanEqual(at, vec2(1)))) discard;
    vec2 moved = at * values[3].zw + values[3].xy + vec2(shiftAt(values[4], at.y), 0);
    if (values[1].w > 0.0) moved = fract(moved);
    vec4 sharp = pictureAt(first, values[9], moved, values[11].x);
    vec4 soft = pictureAt(second, values[10], moved, values[11].y);
    result = toneAt(values[6], values[7], values[8], at, sharp, soft) * values[2] *
             opacityAt(values[5], values[0].w, at);
}
)");

Parts PartsOf(Pixel pixel) {
    Parts parts;
    for (size_t i = 0; i < 4; ++i) parts[i] = float(pixel >> 8 * i & 255) / 255;
    return parts;
}

}  // namespace

// None means that the material has no property of any effect. Share is read after stripe because
// it replaces centre and reach, while direction and fade of the stripe stay; a material with both
// gets a wipe at an angle.
std::optional<PictureEffect> PictureEffect::Of(const Material& material) {
    static const auto scroll = Properties("_SpeedX", "_WaveSize"), stripe = Properties("_Size", "_Smooth");
    static const auto share = Properties("_Value");
    static const auto focus =
        Properties("_BlurStrength", "_ForcusCenter", "_ForcusSize", "_ForcusSmooth", "_ShadowColor",
                   "_ShadowSize", "_ShadowSmooth", "_Contrast", "_Saturation");
    const bool scrolls = HasAny(material, scroll), hasStripe = HasAny(material, stripe),
               hasShare = HasAny(material, share), hasFocus = HasAny(material, focus);
    if (!scrolls && !hasStripe && !hasShare && !hasFocus) return std::nullopt;
    PictureEffect effect;
    if (scrolls) ReadScroll(material, effect);
    if (hasStripe) ReadStripe(material, effect);
    if (hasShare) ReadShare(material, effect);
    if (hasFocus) ReadFocus(material, effect);
    return effect;
}

// Holds copies of the numbers and the places of the pixels, since it may be drawn after the call
// that made it has returned.
struct Painter::EffectStep {
    SourceStep sharp, soft;
    Rect sharpPart, softPart;
    Vector2 corners[4];
    Vector2 start, perX, perY;  // in the picture: at the first pixel, and for each
    PictureEffect effect;
    Pixel tint;
    int isUpright;

    void Draw(Painter& painter) const;
};

namespace {

// A picture's two copies, and where its pixels are seen.
struct ShownPicture {
    Vector2 start, perX, perY;  // in the picture: at the first pixel, and for each
    Texture::Shown sharp, soft;
    Rect sharpPart, softPart;
    bool isRepeated;
};

void DrawOnCard(const ShownPicture& shown, const PictureEffect& e, Pixel tint, BlendMode blend,
                const PixelArea& area, const CardPlane& plane) {
    const auto& [start, perX, perY, sharp, soft, sharpPart, softPart, isRepeated] = shown;
    auto& card = *Card::Current();
    // Once more below: the other may clean the atlas.
    card.Show(sharp.onCard, sharp.picture, false, true);
    // Both places are asked for after the first Show, and only these are used: an earlier place
    // might no longer hold.
    const auto softPlace = card.Show(soft.onCard, soft.picture, false, false);
    const auto sharpPlace = card.Show(sharp.onCard, sharp.picture, false, false);
    // A texture of 0 means that the picture lies in the shared atlas.
    const auto textureOf = [atlas = CardPictures::Instance().AtlasTexture()](const CardPlace& place) {
        return place.texture != 0 ? place.texture : atlas;
    };
    const auto partOn = [](const CardPlace& place, const Rect& part) {
        // Moves the part from the picture's own texels to where the picture lies in its texture.
        return Vector4{part.x + float(place.left), part.y + float(place.top), part.width, part.height};
    };
    // The shader counts pixels from the corner of the plane, while the start belongs to pixel 0, 0
    // of the target, so the plane's own place is added.
    const Vector2 first = start + perX * float(plane.left) + perY * float(plane.top);
    const auto tints = PartsOf(tint);
    c_onCard.Draw(
        plane, {area.left - plane.left, area.top - plane.top, area.right - area.left, area.bottom - area.top},
        {textureOf(sharpPlace), textureOf(softPlace)},
        {{perX.x, perY.x, first.x, e.fade},
         {perX.y, perY.y, first.y, isRepeated ? 1.0f : 0.0f},
         {tints[0], tints[1], tints[2], tints[3]},
         {e.offset.x, e.offset.y, e.tiling.x, e.tiling.y},
         {e.waveSize, e.waveIntensity, e.wavePhase, e.waveLine},
         {e.across.x, e.across.y, e.center, e.reach},
         {e.focus.x, e.focus.y, e.focusSize, e.focusFade},
         {e.shadow.b, e.shadow.g, e.shadow.r, e.shadowSize},
         {e.shadowFade, e.contrast, e.saturation, 0},
         partOn(sharpPlace, sharpPart),
         partOn(softPlace, softPart),
         {float(sharp.halvings), float(soft.halvings), 0, 0}},
        blend);
}

}  // namespace

void Painter::DrawTexture(Texture& texture, const Rect& to, const Rect& uv, const Color& color,
                          const PictureEffect& e) {
    const Pixel tint = Tint(color);
    const Vector2 right = _transform.right * to.width, down = _transform.down * to.height;
    // The area of the drawn shape in pixels, negative when it is mirrored. A flat shape has none
    // and couldn't be inverted below; the test after this also stops what isn't a number.
    const float size = right.x * down.y - right.y * down.x;
    if (tint == 0 || !(std::abs(size) > 0) || !IsVisible(to) || texture.Width() == 0 || !texture.IsReady())
        return;

    const Vector2 origin = _transform.Apply(to.Min());
    // The inverse of the transform, leading from pixels to 0..1 in the picture. A shape of 200 x
    // 100 at 50, 20 has the steps 0.005 and 0.01 and starts at -0.25, -0.2, so pixel 150, 70 is at
    // 0.5, 0.5.
    const Vector2 perX{down.y / size, -right.y / size}, perY{-down.x / size, right.x / size};
    const Vector2 start = -(perX * origin.x) - perY * origin.y;

    const Vector2 texels{float(texture.Width()), float(texture.Height())};
    const Rect part = Rect::From(uv.Position() * texels, uv.Size() * texels);
    // The square root of texels by pixels: 400 x 400 texels on 200 x 200 pixels give 2, and a
    // softness of 3 asks for the copy that fits 16.
    const float texelsPerPixel = std::sqrt(std::abs(part.width * part.height / size));
    Rect sharpPart = part, softPart = part;
    // The smaller copy first: making it may move the others.
    const auto soft = texture.Choose(softPart, texelsPerPixel * std::exp2(e.softness));
    const auto sharp = texture.Choose(sharpPart, texelsPerPixel);
    // Moved or tiled pictures start again at their edges. A wave alone doesn't do that, so the
    // edge goes on where it pushes past.
    const bool isRepeated = !(e.tiling == Vector2::One) || !(e.offset == Vector2::Zero);
    if (_onCard) {
        OpenMaskOnCard();
        return DrawOnCard({start, perX, perY, sharp, soft, sharpPart, softPart, isRepeated}, e, tint, _blend,
                          AreaAround(to).And(_clip), *_onCard);
    }

    const auto sourceOf = [&](const Bitmap& picture, const Rect& shown) {
        return SourceStep({picture.Row(0), picture.Width(), int(shown.x), int(shown.y),
                           std::min(int(std::ceil(shown.Max().x)), picture.Width()),
                           std::min(int(std::ceil(shown.Max().y)), picture.Height()), isRepeated},
                          texture.Version());
    };
    // The step refers to the texture's pixels and may wait, so the texture has to know of it
    // before it changes them.
    texture.ReadLater();
    const EffectStep step{sourceOf(sharp.picture, sharpPart),
                          sourceOf(soft.picture, softPart),
                          sharpPart,
                          softPart,
                          {origin, origin + right, origin + right + down, origin + down},
                          start,
                          perX,
                          perY,
                          e,
                          tint,
                          _transform.IsUpright()};
    // The area tells which part of the target the step can touch.
    Put(step, AreaAround(to));
}

void Painter::EffectStep::Draw(Painter& painter) const {
    const Area& clip = painter._clip;
    const PictureEffect& e = effect;
    // The scan keeps to the top and bottom of the clip; left and right are cut here.
    ScanConvex(corners, clip.top, clip.bottom, [&](int y, int from, int until) {
        from = std::max(from, clip.left);
        until = std::min(until, clip.right);
        const auto placeAt = [&](float x) { return start + perX * (x + 0.5f) + perY * (float(y) + 0.5f); };
        constexpr int c_most = 256, c_fewest = 8;
        // The shift depends on the height in the picture. Along a row that is constant when the
        // picture is upright, so long runs can share one shift; a turned picture with a wave is
        // cut into runs of 8 that each use the shift at their middle. The larger number is also
        // the size of the buffers.
        const int most = isUpright || e.waveIntensity == 0 ? c_most : c_fewest;
        for (int x = from; x < until; x += most) {
            const int count = std::min(most, until - x);
            const float shift = ShiftAt(e, placeAt(float(x) + float(count) / 2).y);  // the same for all
            Pixel row[c_most], softRow[c_most];
            const auto sample = [&](Pixel* out, const SourceStep& source, const Rect& shown) {
                // Tiling, offset and shift move only the place in the texture. Tone and opacity
                // further down use the place without them, so focus and stripe stand still while
                // the picture scrolls.
                const Vector2 moved = placeAt(float(x)) * e.tiling + e.offset + Vector2{shift, 0};
                const Vector2 texel = shown.Position() + moved * shown.Size(),
                              step = perX * e.tiling * shown.Size();
                // Both copies go through the same places, each scaled to its own part, so the two
                // rows match pixel by pixel.
                SampleSpan(out, source.Source(), texel.x, texel.y, step.x, step.y, count);
            };
            sample(row, sharp, sharpPart);
            sample(softRow, soft, softPart);
            for (int i = 0; i < count; ++i) {
                const Vector2 at = placeAt(float(x + i));
                const Parts seen = ToneAt(e, at, PartsOf(row[i]), PartsOf(softRow[i]));
                // Scaled to bytes here. Tone and opacity are at most 1, so even with the rounding
                // a part stays within 255 and can't spill into the next one.
                const float opacity = OpacityAt(e, at) * 255;
                row[i] = 0;
                for (size_t k = 0; k < 4; ++k) row[i] |= Pixel(seen[k] * opacity + 0.5f) << 8 * k;
            }
            // The tint is applied while blending, where the shader multiplies it in itself.
            BlendSpan(painter.At(x, y), row, tint, count, painter._blend);
        }
    });
}

}  // namespace platform
