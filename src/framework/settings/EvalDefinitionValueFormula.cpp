/*
 * Splits a formula, in one pass, into groups of operands and operators that Eval later walks.
 * Groups lie in one flat list and refer to each other by index, as pointers would break when the
 * list grows.
 */
#include "framework/settings/EvalDefinitionValueFormula.h"

#include "platform/object/Exception.h"
#include "platform/text/Unicode.h"

namespace game {

namespace {
constexpr size_t c_maxDepth = 100;

bool IsNamePart(char32_t character) {
    return character == U'_' || (character >= U'0' && character <= U'9') ||
           ToLower(character) != ToUpper(character) || (character > 127 && !IsBlank(character));
}
}  // namespace

DefinitionValueFormula::DefinitionValueFormula(std::string_view formula) {
    std::vector<size_t> open;  // the groups around the place
    const auto group = [&]() -> Group& { return _groups[open.back()]; };
    const auto operand = [&]() -> Operand& {
        auto& [operands, operators] = group();
        // Keeps operands equal to the operators in number or one ahead. "!A" is therefore stored
        // as an empty operand, "!" and "A".
        if (operands.size() == operators.size()) operands.emplace_back();
        return operands.back();
    };
    while (!formula.empty()) {
        const std::string_view rest = formula;
        const char32_t character = NextCharacter(formula);
        if (IsBlank(character)) continue;
        if (_groups.empty()) {
            _groups.emplace_back();
            open.push_back(0);
        }
        if (character == U'(') {
            if (open.size() > c_maxDepth) throw FormatException("The formula has too many parentheses");
            // The index is stored before the list grows, since growing may move the operand.
            operand().group = static_cast<int>(_groups.size());
            open.push_back(_groups.size());
            _groups.emplace_back();
        } else if (character == U')') {
            // The outermost group stays open, so a surplus ")" is ignored.
            if (open.size() > 1) open.pop_back();
        } else if (character == U'!' || character == U'&' || character == U'|') {
            operand();
            group().operators += static_cast<char>(character);
        } else if (IsNamePart(character)) {
            operand().text += rest.substr(0, rest.size() - formula.size());
        }
    }
}

}  // namespace game
