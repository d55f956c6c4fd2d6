#pragma once

#include <string>
#include <string_view>

namespace platform {

// Text is UTF-8. Rules that count, cut or hash 16-bit units convert first; what is no valid text becomes
// U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view text);
std::string ToUtf8(char32_t character);

int Utf16Length(std::string_view text);
// The part with the given units; one that begins or ends inside a surrogate pair has U+FFFD there.
std::string Utf16Substring(std::string_view text, int start, int length);

bool IsValidUtf8(std::string_view text);
std::string RepairUtf8(std::string_view text);

// Takes the next character off the front; U+FFFD for bytes that are none. The text must not be empty.
char32_t NextCharacter(std::string_view& text);

// By the rules for any language's letters, one character for one.
char32_t ToLower(char32_t character);
char32_t ToUpper(char32_t character);
bool IsBlank(char32_t character);

// Without emoji, pictographs and everything else that takes two 16-bit units.
std::string RemoveEmoji(std::string_view text);

}  // namespace platform
