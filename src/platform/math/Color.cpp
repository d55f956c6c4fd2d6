#include "platform/math/Color.h"

#include <algorithm>
#include <charconv>

namespace platform {

namespace {

struct NamedColor {
    std::string_view name;
    uint32_t rgb;
};

constexpr NamedColor NamedColors[] = {
    {"aqua", 0x00ffff},    {"black", 0x000000},    {"blue", 0x0000ff},      {"brown", 0xa52a2a},
    {"cyan", 0x00ffff},    {"darkblue", 0x00008b}, {"fuchsia", 0xff00ff},   {"gray", 0x808080},
    {"green", 0x008000},   {"grey", 0x808080},     {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},
    {"magenta", 0xff00ff}, {"maroon", 0x800000},   {"navy", 0x000080},      {"olive", 0x808000},
    {"orange", 0xffa500},  {"pink", 0xffc0cb},     {"purple", 0x800080},    {"red", 0xff0000},
    {"silver", 0xc0c0c0},  {"teal", 0x008080},     {"white", 0xffffff},     {"yellow", 0xffff00},
};

Color32 FromBytes(uint32_t rgba) {
    return {static_cast<uint8_t>(rgba >> 24), static_cast<uint8_t>(rgba >> 16),
            static_cast<uint8_t>(rgba >> 8), static_cast<uint8_t>(rgba)};
}

std::optional<Color> FromDigits(std::string_view digits) {
    uint32_t value = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    if (error != std::errc() || end != digits.data() + digits.size()) return {};

    const auto digit = [&](int fromRight) {
        return static_cast<uint8_t>((value >> (4 * fromRight) & 15) * 17);
    };
    switch (digits.size()) {
        case 3:
            return Color32(digit(2), digit(1), digit(0));
        case 4:
            return Color32(digit(3), digit(2), digit(1), digit(0));
        case 6:
            return FromBytes(value << 8 | 255);
        case 8:
            return FromBytes(value);
        default:
            return {};
    }
}

uint8_t ToByte(float share) { return static_cast<uint8_t>(Maths::RoundToInt(Maths::Clamp01(share) * 255)); }

}  // namespace

std::optional<Color> Color::FromHtml(std::string_view text) {
    if (text.starts_with('#')) return FromDigits(text.substr(1));
    const auto sameLetter = [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + 32 : a) == b; };
    for (const auto& [name, rgb] : NamedColors) {
        if (std::ranges::equal(text, name, sameLetter)) return FromBytes(rgb << 8 | 255);
    }
    return {};
}

Color32::Color32(const Color& color)
    : r(ToByte(color.r)), g(ToByte(color.g)), b(ToByte(color.b)), a(ToByte(color.a)) {}

}  // namespace platform
