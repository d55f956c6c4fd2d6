#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "framework/Platform.h"

namespace game {

// A short formula over values that only the caller knows: names joined by "!" (not), "&" (and) and "|" (or),
// grouped by parentheses. "!" binds tightest, then "&". Blanks and characters that belong to no name don't
// count.
class DefinitionValueFormula {
public:
    // Throws FormatException for one that nests too deeply.
    explicit DefinitionValueFormula(std::string_view formula);

    // An operand is what strToValue makes of its text, also where there is none ("A||B"). What an operator
    // lacks at the end is the default value; an "|" without a right side is left out.
    template <class T, class ToValue, class And, class Or, class Not>
    T Eval(const ToValue& strToValue, const And& andValues, const Or& orValues, const Not& notValue) const {
        return _groups.empty() ? T()
                               : EvalGroup<T>(_groups.front(), strToValue, andValues, orValues, notValue);
    }

private:
    struct Operand {
        std::string text;
        int group = -1;  // in place of the text
    };
    struct Group {
        std::vector<Operand> operands;  // one before each operator, and perhaps a last one
        std::string operators;
    };

    template <class T, class ToValue, class And, class Or, class Not>
    T EvalGroup(const Group& group, const ToValue& strToValue, const And& andValues, const Or& orValues,
                const Not& notValue) const {
        const auto valueAt = [&](size_t index) {
            const Operand& operand = group.operands[index];
            if (operand.group < 0) return T(strToValue(operand.text));
            return EvalGroup<T>(_groups[static_cast<size_t>(operand.group)], strToValue, andValues, orValues,
                                notValue);
        };
        size_t next = 0;
        // An operand with the negations before it.
        const auto term = [&] {
            int negations = 0;
            while (next < group.operators.size() && group.operators[next] == '!') ++next, ++negations;
            T value = next < group.operands.size() ? valueAt(next) : T();
            while (negations-- > 0) value = notValue(value);
            return value;
        };
        const auto conjunction = [&] {
            T value = term();
            while (next < group.operators.size() && group.operators[next] == '&') {
                value = ++next < group.operands.size() ? andValues(value, term()) : T();
            }
            return value;
        };
        if (group.operands.empty()) return T();
        T value = conjunction();
        while (next < group.operators.size()) {
            if (++next < group.operands.size()) value = orValues(value, conjunction());
        }
        return value;
    }

    std::vector<Group> _groups;  // the first is the whole
};

template <class T>
struct EvalDefinitionValueFormula {
    template <class ToValue, class And, class Or, class Not>
    static T Eval(std::string_view formula, const ToValue& func_StrToValue, const And& func_And,
                  const Or& func_Or, const Not& func_Not) {
        return DefinitionValueFormula(formula).Eval<T>(func_StrToValue, func_And, func_Or, func_Not);
    }
};

}  // namespace game
