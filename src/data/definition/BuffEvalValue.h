#pragma once

#include <optional>
#include <string>
#include <vector>

#include "platform/collection/HashMap.h"

namespace game::data {

// What a buff's statements ask of the buffs that its owner has.
class IBuffReader {
public:
    virtual ~IBuffReader() = default;

    enum class Reading {
        Current,     // as its own statements make it; 0 while these run
        Raw,         // as it is stored
        ElapsedTime  // seconds since it started
    };
    // An empty id is the buff whose statements run. None when the owner has no such buff.
    virtual std::optional<double> Read(const std::string& buffId, Reading reading) const = 0;
};

// Computes the value of a buff by statements, one after the other, which change the value or skip others:
//
//   *=2                  doubles the value; "value*=2" is the same, "5" or "=5" sets it
//   <a>+=[B1.rawvalue]   <a> is a variable, 0 at first; [B1] a buff, [@this] or [] the one that is computed
//   value=<a.abs>        also clampminus, clampplus, minus; for buffs rawvalue, default1, rawdefault1,
//                        elapsedtime
//   @if [B1] > 0 2       skips two statements unless it holds; one without a number
//   @ifnot <a> = 3       skips if it holds
//   @skip -1             skips always; a number below 0 ends the program
//
// Nothing in a text is an error: what isn't understood counts as 0 or does nothing.
class BuffEvalValue {
public:
    BuffEvalValue() = default;
    explicit BuffEvalValue(const std::vector<std::string>& values) { Parse(values); }

    void Parse(const std::vector<std::string>& values);
    double Eval(double baseValue, const IBuffReader& buffs) const;

private:
    enum class Operator {
        Nop,
        Let,
        Add,
        Sub,
        Mul,
        Div,
        Mod,
        Greater,
        Less,
        GreaterEqual,
        LessEqual,
        Equal,
        NotEqual,
        Skip
    };
    enum class Target { Value, Number, Variable, Buff };
    enum class Function { None, ClampMinus, ClampPlus, Abs, Minus };

    struct Operand {
        Target target = Target::Value;
        double number = 0;  // of a number; of a buff that is missing
        int variable = 0;
        Function function = Function::None;
        std::string buffId;
        IBuffReader::Reading reading = IBuffReader::Reading::Current;
    };
    struct Statement {
        Operator op = Operator::Let;
        Operand left;
        Operand right;
        int skipCount = 0;
    };
    struct Run;
    using Names = platform::HashMap<std::string, int>;  // the variables' places

    static Statement ParseStatement(std::string_view text, Names& names);
    static Statement ParseSpecial(std::string_view text, Names& names);
    static Statement ParseCondition(std::string_view arguments, bool isNegated, Names& names);
    static Operand ParseOperand(std::string_view text, Names& names);
    static Operand ParseBuff(std::string_view text);
    static Operand ParseVariable(std::string_view text, Names& names);

    std::vector<Statement> _statements;
    size_t _variableCount = 0;
};

}  // namespace game::data
