#include "platform/text/Unicode.h"

#include <wctype.h>

#include <algorithm>

namespace platform {

namespace {

constexpr char32_t kReplacement = 0xFFFD;

bool IsHighSurrogate(char16_t unit) { return unit >= 0xD800 && unit < 0xDC00; }
bool IsLowSurrogate(char16_t unit) { return unit >= 0xDC00 && unit < 0xE000; }

void AppendUtf8(std::string& text, char32_t c) {
    if (c < 0x80) {
        text += static_cast<char>(c);
    } else if (c < 0x800) {
        text += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 63))};
    } else if (c < 0x10000) {
        text += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 63)),
                 static_cast<char>(0x80 | (c & 63))};
    } else {
        text += {static_cast<char>(0xF0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 63)),
                 static_cast<char>(0x80 | (c >> 6 & 63)), static_cast<char>(0x80 | (c & 63))};
    }
}

// The bytes of the first character, and the character; the replacement character for the bytes that can't
// begin one.
std::pair<size_t, char32_t> Decode(std::string_view text) {
    const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
    const unsigned first = byte(0);
    if (first < 0x80) return {1, first};
    if (first < 0xC2 || first > 0xF4) return {1, kReplacement};

    const size_t length = first < 0xE0 ? 2 : first < 0xF0 ? 3 : 4;
    // The second byte's range keeps out long forms, surrogates and what lies beyond the last character.
    const unsigned least = first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
    const unsigned most = first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
    char32_t character = first & (0x7F >> length);
    for (size_t i = 1; i < length; ++i) {
        if (i == text.size() || byte(i) < (i == 1 ? least : 0x80) || byte(i) > (i == 1 ? most : 0xBF)) {
            return {i, kReplacement};
        }
        character = character << 6 | (byte(i) & 63);
    }
    return {length, character};
}

locale_t LetterRules() {
    static const locale_t rules = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return rules;
}

}  // namespace

char32_t NextCharacter(std::string_view& text) {
    const auto [length, character] = Decode(text);
    text.remove_prefix(length);
    return character;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string units;
    units.reserve(text.size());
    while (!text.empty()) {
        const auto c = NextCharacter(text);
        if (c >= 0x10000) {
            units += static_cast<char16_t>(0xD800 + ((c - 0x10000) >> 10));
            units += static_cast<char16_t>(0xDC00 + (c & 0x3FF));
        } else {
            units += static_cast<char16_t>(c);
        }
    }
    return units;
}

std::string ToUtf8(std::u16string_view units) {
    std::string text;
    text.reserve(units.size());
    for (size_t i = 0; i < units.size(); ++i) {
        char32_t c = units[i];
        if (IsHighSurrogate(units[i]) && i + 1 < units.size() && IsLowSurrogate(units[i + 1])) {
            c = 0x10000 + ((c - 0xD800) << 10) + (units[++i] - 0xDC00);
        } else if (IsHighSurrogate(units[i]) || IsLowSurrogate(units[i])) {
            c = kReplacement;
        }
        AppendUtf8(text, c);
    }
    return text;
}

std::string ToUtf8(char32_t character) {
    std::string text;
    const bool isValid = character < 0xD800 || (character >= 0xE000 && character <= 0x10FFFF);
    AppendUtf8(text, isValid ? character : kReplacement);
    return text;
}

int Utf16Length(std::string_view text) {
    int length = 0;
    while (!text.empty()) length += NextCharacter(text) >= 0x10000 ? 2 : 1;
    return length;
}

std::string Utf16Substring(std::string_view text, int start, int length) {
    const auto units = ToUtf16(text);
    const auto count = static_cast<int>(units.size());
    const int begin = std::clamp(start, 0, count);
    return ToUtf8(std::u16string_view(units).substr(begin, std::clamp(length, 0, count - begin)));
}

bool IsValidUtf8(std::string_view text) {
    while (!text.empty()) {
        const auto [length, character] = Decode(text);
        if (character == kReplacement && text.substr(0, length) != "\uFFFD") return false;
        text.remove_prefix(length);
    }
    return true;
}

std::string RepairUtf8(std::string_view text) {
    std::string repaired;
    repaired.reserve(text.size());
    while (!text.empty()) AppendUtf8(repaired, NextCharacter(text));
    return repaired;
}

char32_t ToLower(char32_t c) {
    if (c < 0x80) return c >= 'A' && c <= 'Z' ? c + 32 : c;
    return static_cast<char32_t>(towlower_l(static_cast<wint_t>(c), LetterRules()));
}
char32_t ToUpper(char32_t c) {
    if (c < 0x80) return c >= 'a' && c <= 'z' ? c - 32 : c;
    return static_cast<char32_t>(towupper_l(static_cast<wint_t>(c), LetterRules()));
}
bool IsBlank(char32_t c) {
    return c == ' ' || (c >= 0x09 && c <= 0x0D) || c == 0x85 || c == 0xA0 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200A) || c == 0x2028 || c == 0x2029 || c == 0x202F || c == 0x205F ||
           c == 0x3000;
}

}  // namespace platform
