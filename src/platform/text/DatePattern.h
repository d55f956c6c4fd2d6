#pragma once

#include <optional>
#include <string_view>

namespace platform::detail {

inline constexpr std::string_view DayNames[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                "Thursday", "Friday", "Saturday"};
inline constexpr std::string_view MonthNames[] = {"January",   "February", "March",    "April",
                                                  "May",       "June",     "July",     "August",
                                                  "September", "October",  "November", "December"};

// A part of a pattern: a run of one letter that stands for a value, or literal text.
struct PatternPart {
    char letter = '\0';
    int count = 0;
    std::string_view literal;
};

// Takes parts off a pattern. Text is literal in quotes and after a backslash, and everything that isn't one
// of the letters; "%" only separates.
class PatternReader {
public:
    PatternReader(std::string_view pattern, std::string_view letters) : _rest(pattern), _letters(letters) {}

    std::optional<PatternPart> Next();  // throws FormatException for an open quote

private:
    std::string_view _rest;
    std::string_view _letters;
};

inline constexpr std::string_view DateLetters = "yMdHhmsfFtzK";

// "yyyy-MM-ddTHH:mm:ss" for "s" and so on; a pattern that isn't a single letter stays what it is.
std::string_view ExpandDateFormat(std::string_view format, bool hasOffset);

}  // namespace platform::detail
