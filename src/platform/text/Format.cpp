/*
 * Fills the numbered placeholders of a pattern with the texts of arguments. Both public functions
 * run the same loop, Fill, and differ in what becomes of a placeholder that can't be filled: the
 * strict one throws, the lenient one keeps it as written. Fill copies up to the next brace, has
 * ReadPlaceholder parse from there, asks the argument for its text and lets AppendPadded bring it
 * to the width.
 */
#include "platform/text/Format.h"

#include <algorithm>
#include <charconv>
#include <cstdlib>
#include <optional>

#include "platform/object/Exception.h"
#include "platform/text/Unicode.h"

namespace platform {

namespace {

// The format is a view into the pattern, so a placeholder must not outlive the pattern.
struct Placeholder {
    int index = 0;
    int width = 0;  // below 0: blanks stand behind the text
    std::string_view format;
    size_t length = 0;  // in the pattern, braces included
};

// The placeholder at the beginning of the text: {index[,width][:format]}.
std::optional<Placeholder> ReadPlaceholder(std::string_view text) {
    constexpr int most = 1000;  // a slip could fill the memory with blanks
    Placeholder placeholder;
    size_t at = 1;
    // Where nothing but blanks is left the search gives npos; the minimum turns that into the end,
    // where next() yields '\0'.
    const auto skipBlanks = [&] { at = std::min(text.find_first_not_of(' ', at), text.size()); };
    const auto readNumber = [&](int& number) {
        const auto [stop, error] = std::from_chars(text.data() + at, text.data() + text.size(), number);
        if (error != std::errc()) return false;
        at = stop - text.data();
        skipBlanks();
        return number < most && number > -most;
    };
    const auto next = [&] { return at < text.size() ? text[at] : '\0'; };

    // from_chars would read a minus, and a negative index would slip past Fill's check, which
    // looks at the upper bound alone.
    if (next() == '-' || !readNumber(placeholder.index)) return std::nullopt;
    if (next() == ',') {
        ++at;
        skipBlanks();
        if (!readNumber(placeholder.width)) return std::nullopt;
    }
    if (next() == ':') {
        // An opening brace ends the format too and then fails the test for '}', so a format can't
        // hold braces. In "{0:N0}" the format starts at 3 and ends at 5, which makes the length 6.
        const auto end = text.find_first_of("{}", ++at);
        if (end == std::string_view::npos) return std::nullopt;
        placeholder.format = text.substr(at, end - at);
        at = end;
    }
    if (next() != '}') return std::nullopt;
    placeholder.length = at + 1;
    return placeholder;
}

void AppendPadded(std::string& target, const std::string& text, int width) {
    // A text longer than the width is never cut.
    const int missing = width == 0 ? 0 : std::abs(width) - Utf16Length(text);
    if (missing > 0 && width > 0) target.append(missing, ' ');
    target += text;
    if (missing > 0 && width < 0) target.append(missing, ' ');
}

std::string Fill(std::string_view pattern, std::span<const FormatArgument> arguments, bool isStrict) {
    std::string result;
    while (!pattern.empty()) {
        const auto brace = std::min(pattern.find_first_of("{}"), pattern.size());
        result += pattern.substr(0, brace);
        pattern.remove_prefix(brace);
        if (pattern.empty()) break;
        // Doubled braces have to be looked for before placeholders: "{{0}}" becomes "{0}" and uses
        // no argument. A single '}' goes on to be handled as malformed.
        if (pattern.size() > 1 && pattern[1] == pattern[0]) {
            result += pattern[0];
            pattern.remove_prefix(2);
            continue;
        }

        const auto placeholder = pattern[0] == '{' ? ReadPlaceholder(pattern) : std::nullopt;
        if (!placeholder || placeholder->index >= static_cast<int>(arguments.size())) {
            if (isStrict) {
                throw FormatException("The placeholder at \"" + std::string(pattern.substr(0, 20)) +
                                      "\" is malformed or beyond the arguments.");
            }
            // Just the brace is copied, so a placeholder further on still counts: "{x {0}" keeps
            // "{x " and fills the rest.
            result += pattern[0];
            pattern.remove_prefix(1);
            continue;
        }
        const auto& argument = arguments[placeholder->index];
        std::string text;
        try {
            text = argument.Text(placeholder->format);
        } catch (const FormatException&) {
            if (isStrict) throw;
            // The argument refused the format, so its default form is used. An exception from this
            // second call goes to the caller.
            text = argument.Text({});
        }
        AppendPadded(result, text, placeholder->width);
        pattern.remove_prefix(placeholder->length);
    }
    return result;
}

}  // namespace

std::string FormatWith(std::string_view pattern, std::span<const FormatArgument> arguments) {
    return Fill(pattern, arguments, true);
}

std::string FormatLenientlyWith(std::string_view pattern, std::span<const FormatArgument> arguments) {
    return Fill(pattern, arguments, false);
}

}  // namespace platform
