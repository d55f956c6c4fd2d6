/*
 * Expands a script's text pass by pass: lines are cut off one at a time, those that begin with "#"
 * are parsed into a word and an argument, and the text that the executor loads takes their place.
 * Loaded text is not searched at once; the next pass reads it together with the rest. The set of
 * names already included lasts as long as the object, so it holds across passes.
 */
#include "world/events/EventPreprocessor.h"

#include "platform/text/Text.h"

namespace game::world {

// Takes the first line off the text; it ends with a carriage return, a line feed, or both.
static std::string_view TakeLine(std::string_view& text) {
    // The returned line is a view into the caller's text, which must stay unchanged while the line
    // is in use. "a\r\nb" gives "a" and leaves "b"; without a line end the whole text is taken and
    // nothing is left.
    const size_t end = std::min(text.find_first_of("\r\n"), text.size());
    const auto line = text.substr(0, end);
    text.remove_prefix(end);
    text.remove_prefix(text.starts_with("\r\n") ? 2 : text.empty() ? 0 : 1);
    return line;
}

// Text without any "#" comes back untouched; otherwise each line loses its indentation and ends in
// a plain "\n". A script that includes itself with a plain include stops at parseLimit, and
// directives still left then stay in the text.
Task<std::string> EventPreprocessor::Preprocess(std::string source, int parseLimit) {
    if (source.find(PreprocessorHeaderKey) == source.npos) co_return source;
    bool hasDirective = true;
    for (int pass = 0; pass < parseLimit && hasDirective; ++pass) {
        hasDirective = false;
        std::string result;
        for (std::string_view rest = source; !rest.empty();) {
            const auto line = TrimStart(TakeLine(rest));
            if (line.starts_with(PreprocessorHeaderKey)) {
                hasDirective = true;
                result += co_await Included(Parse(line.substr(1)));
            } else {
                result.append(line) += '\n';
            }
        }
        // Only now may the source be replaced, since rest and line point into it during the loop.
        source = std::move(result);
    }
    co_return source;
}

EventPreprocessor::Directive EventPreprocessor::Parse(std::string_view line) {
    size_t end = 0;
    // The word ends at a parenthesis or at white space, which shows by TrimStart making the
    // remainder shorter. include_once("Common/Doors") stops at 12, and the argument is what stands
    // between the quotes. Without an opening quote the argument is empty; without a closing one it
    // runs to the end of the line.
    while (end < line.size() && line[end] != LeftParenthesis &&
           TrimStart(line.substr(end)).size() == line.size() - end)
        ++end;
    auto argument = TrimStart(line.substr(end));
    const size_t open = argument.find(DoubleQuotation, argument.starts_with(LeftParenthesis) ? 1 : 0);
    argument = open == argument.npos ? std::string_view() : argument.substr(open + 1);
    argument = argument.substr(0, argument.find(DoubleQuotation));
    return {ToLower(line.substr(0, end)), std::string(argument)};
}

Task<std::string> EventPreprocessor::Included(Directive directive) {
    const bool once = directive.word == Keyword_IncludeOnce;
    if (!once && directive.word != Keyword_Include) co_return "";
    // Plain includes are entered too, so a later include_once of the same argument yields nothing,
    // while a plain include loads again each time. The name is entered before loading and stays
    // even when no text is found.
    const bool isNew = _onceHash.insert(directive.argument).second;
    if ((once && !isNew) || !_executor) co_return "";
    const auto text = co_await _executor->LoadInclude(_name, directive.argument);
    // The added line feed keeps the last included line from running into the line that follows.
    co_return text && !text->empty() ? *text + '\n' : "";
}

}  // namespace game::world
