#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "platform/math/Vector4.h"

namespace platform {

// Red, green, blue and alpha from 0 to 1; transparent black unless given, opaque unless told otherwise.
struct Color {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 0;

    constexpr Color() = default;
    constexpr Color(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}

    static const Color White, Black, Clear, Gray, Red, Green, Blue, Yellow, Cyan, Magenta;

    // #RGB, #RGBA, #RRGGBB, #RRGGBBAA or a colour's name in any case; none for anything else.
    static std::optional<Color> FromHtml(std::string_view text);

    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr bool operator==(const Color& o) const {
        return ToVector() == o.ToVector();
    }  // but for rounding

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr Vector4 ToVector() const { return {r, g, b, a}; }

    static constexpr Color Lerp(const Color& from, const Color& to, float t) {
        return from + (to - from) * Maths::Clamp01(t);
    }
};

inline constexpr Color Color::White{1, 1, 1}, Color::Black{0, 0, 0}, Color::Clear{0, 0, 0, 0};
inline constexpr Color Color::Gray{0.5f, 0.5f, 0.5f}, Color::Red{1, 0, 0}, Color::Green{0, 1, 0};
inline constexpr Color Color::Blue{0, 0, 1}, Color::Yellow{1, 1, 0};
inline constexpr Color Color::Cyan{0, 1, 1}, Color::Magenta{1, 0, 1};

// The same in bytes, as pictures store it.
struct Color32 {
    uint8_t r = 0;
    uint8_t g = 0;
    uint8_t b = 0;
    uint8_t a = 0;

    constexpr Color32() = default;
    constexpr Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    Color32(const Color& color);  // values out of range become the nearest

    constexpr operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    constexpr bool operator==(const Color32&) const = default;
};

}  // namespace platform
