/*
 * Keeps a story's values as texts, fills them into other texts and works out small expressions.
 * Calculate knows nothing of the memory, so names must have been replaced by their values before
 * it is called.
 */
#include "script/story/StoryMemory.h"

#include "framework/Platform.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::script {

std::string StoryMemory::Get(const std::string& name) const {
    const auto found = _values.find(name);
    return found == _values.end() ? std::string() : found->second;
}

// With name set to "Bo", "Hi ${name}!" copies "Hi ", adds "Bo" and then copies "!". Inserted
// values aren't searched again. Without a closing brace the "${" is dropped and the rest kept: "a
// ${b" gives "a b".
std::string StoryMemory::Replace(std::string_view text) const {
    std::string replaced;
    while (true) {
        const auto start = text.find("${");
        replaced += text.substr(0, start);
        if (start == std::string_view::npos) return replaced;
        text.remove_prefix(start + 2);
        const auto end = text.find('}');
        if (end == std::string_view::npos) return replaced.append(text);
        replaced += Get(std::string(text.substr(0, end)));
        text.remove_prefix(end + 1);
    }
}

std::string Calculate(std::string_view expression) {
    // The order of this list decides, not the place in the text. "<=" must come before "<", which
    // would otherwise match its first half.
    for (const std::string_view sign : {"==", "!=", "<=", ">=", "<", ">", "*", "/", "+", "-"}) {
        const auto at = expression.find(sign, sign == "+" || sign == "-" ? 1 : 0);  // "-5" is a number
        if (at == std::string_view::npos) continue;
        const auto left = Trim(expression.substr(0, at));
        const auto right = Trim(Split(expression.substr(at + sign.size()), sign)[0]);
        const auto truth = [](bool value) { return std::string(value ? "True" : "False"); };
        // Equality compares texts, so "1.0 == 1" is "False"; the comparisons by size below read
        // numbers.
        if (sign == "==") return truth(left == right);
        if (sign == "!=") return truth(left != right);
        if (sign == "<=") return truth(Parse<float>(left) <= Parse<float>(right));
        if (sign == ">=") return truth(Parse<float>(left) >= Parse<float>(right));
        if (sign == "<") return truth(Parse<float>(left) < Parse<float>(right));
        if (sign == ">") return truth(Parse<float>(left) > Parse<float>(right));
        const auto a = TryParse<float>(left), b = TryParse<float>(right);
        if (!a || !b) break;  // a text with a sign in it
        return ToText(sign == "*" ? *a * *b : sign == "/" ? *a / *b : sign == "+" ? *a + *b : *a - *b);
    }
    return std::string(expression);
}

}  // namespace game::script
