#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/text/Unicode.h"

namespace platform {

enum class Pieces { All, NotEmpty };

// The pieces between separators, as views into the text; there is always one, except for an empty text
// without empty pieces. SplitAny takes each character of the list as a separator.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator,
                                    Pieces pieces = Pieces::All);
std::vector<std::string_view> SplitAny(std::string_view text, std::string_view separators,
                                       Pieces pieces = Pieces::All);

template <class Texts>
std::string Join(const Texts& texts, std::string_view separator) {
    std::string joined;
    bool isFirst = true;
    for (const auto& text : texts) {
        if (!isFirst) joined += separator;
        isFirst = false;
        joined += text;
    }
    return joined;
}

// Without blanks (of any language) at the ends, or without the given single-byte characters.
std::string_view Trim(std::string_view text);
std::string_view TrimStart(std::string_view text);
std::string_view TrimEnd(std::string_view text);
std::string_view Trim(std::string_view text, std::string_view characters);
std::string_view TrimStart(std::string_view text, std::string_view characters);
std::string_view TrimEnd(std::string_view text, std::string_view characters);
bool IsBlank(std::string_view text);  // also when empty

std::string Replace(std::string_view text, std::string_view what, std::string_view with);
bool Contains(std::string_view text, std::string_view what);

std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);
bool EqualsIgnoringCase(std::string_view a, std::string_view b);

// Undoes backslash escapes as regular expressions write them: \" \\ \n \t \x41 \u3042 \cA \101.
// A backslash at the end, or an escape that doesn't exist, throws ArgumentException.
std::string Unescape(std::string_view text);

}  // namespace platform
