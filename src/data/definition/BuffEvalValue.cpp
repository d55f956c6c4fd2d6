/*
 * Turns the texts of a buff's statements into records once and then runs these as often as a value
 * is needed. Parse settles operators, operands and skip counts and gives each variable name a
 * place, using one name table for all statements so that they share their variables. Eval walks
 * the records with a Run that holds the current value and the variables, and asks the IBuffReader
 * for other buffs. The Run is local to the call, so nothing carries over from one evaluation to
 * the next. Without statements Eval returns the base value.
 */
#include "data/definition/BuffEvalValue.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <span>

#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::data {

using namespace platform;

namespace {

// Both are views into the text that was split, which has to outlive them.
struct FirstWord {
    std::string_view word;
    std::string_view rest;
};

// Trims first, since a leading blank would otherwise yield an empty word. "if [B1] > 0 2" gives
// "if" and "[B1] > 0 2"; a single word leaves the rest empty.
FirstWord SplitFirstWord(std::string_view text) {
    text = Trim(text);
    const auto blank = text.find(' ');
    if (blank == std::string_view::npos) return {text, {}};
    return {text.substr(0, blank), Trim(text.substr(blank))};
}

// A missing count means 1, an unreadable one 0, which skips nothing.
int ParseCount(std::string_view text) { return text.empty() ? 1 : TryParse<int>(Trim(text)).value_or(0); }

// What stands between the brackets that the text begins with; none without both.
std::optional<std::string_view> Bracketed(std::string_view text, char open, char close) {
    // An empty view and none differ: "[]" has brackets with nothing between them, "B1" has no
    // brackets. Text after the closing bracket is ignored.
    if (text.empty() || text.front() != open) return std::nullopt;
    const auto end = text.find(close);
    return end == std::string_view::npos ? std::nullopt : std::optional(text.substr(1, end - 1));
}

}  // namespace

// Replaces the former program entirely, including its number of variables.
void BuffEvalValue::Parse(const std::vector<std::string>& values) {
    _statements.clear();
    Names names;
    for (const auto& value : values) {
        // Empty texts get no record and so don't count when statements are skipped. Those that
        // aren't understood do keep a record, which holds the skip counts of the others in step.
        if (!value.empty()) _statements.push_back(ParseStatement(Trim(value), names));
    }
    _variableCount = names.Count();
}

BuffEvalValue::Statement BuffEvalValue::ParseStatement(std::string_view text, Names& names) {
    // Must come before the search for '=', because conditions such as "@ifnot <a> = 3" contain one
    // too.
    if (text.starts_with('@')) return ParseSpecial(text.substr(1), names);
    const auto equals = text.find('=');
    if (equals == std::string_view::npos) return {Operator::Let, {}, ParseOperand(text, names)};

    constexpr std::string_view c_signs = "+-*/%";
    // Runs parallel to c_signs: the position of a sign there picks the operator here.
    constexpr Operator c_operators[] = {Operator::Add, Operator::Sub, Operator::Mul, Operator::Div,
                                        Operator::Mod};
    // The character before '=' decides. In "*=2" it is '*', so the operator is Mul, the left side
    // is empty and thus the value, and the right side is 2. "=5" has no character before it, hence
    // the test for 0.
    const auto sign = equals == 0 ? std::string_view::npos : c_signs.find(text[equals - 1]);
    const bool isCompound = sign != std::string_view::npos;
    Statement statement{isCompound ? c_operators[sign] : Operator::Let};
    statement.left = ParseOperand(Trim(text.substr(0, isCompound ? equals - 1 : equals)), names);
    statement.right = ParseOperand(Trim(text.substr(equals + 1)), names);
    return statement;
}

BuffEvalValue::Statement BuffEvalValue::ParseSpecial(std::string_view text, Names& names) {
    const auto [word, arguments] = SplitFirstWord(text);
    if (EqualsIgnoringCase(word, "if")) return ParseCondition(arguments, false, names);
    if (EqualsIgnoringCase(word, "ifnot")) return ParseCondition(arguments, true, names);
    if (EqualsIgnoringCase(word, "skip")) return {Operator::Skip, {}, {}, ParseCount(arguments)};
    return {Operator::Nop};
}

// Stores the opposite operator for a negated condition, so that running needs no negation: "@ifnot
// <a> = 3" becomes NotEqual, which fails and skips when the variable is 3.
BuffEvalValue::Statement BuffEvalValue::ParseCondition(std::string_view arguments, bool isNegated,
                                                       Names& names) {
    struct Comparison {
        std::string_view text;
        Operator op;
        Operator negated;
    };
    // Compared with a whole piece, so the order of the rows doesn't matter and ">=" is never taken
    // for ">".
    static constexpr Comparison c_comparisons[] = {
        {">", Operator::Greater, Operator::LessEqual},  {"<", Operator::Less, Operator::GreaterEqual},
        {">=", Operator::GreaterEqual, Operator::Less}, {"<=", Operator::LessEqual, Operator::Greater},
        {"=", Operator::Equal, Operator::NotEqual},     {"==", Operator::Equal, Operator::NotEqual},
        {"!=", Operator::NotEqual, Operator::Equal},    {"<>", Operator::NotEqual, Operator::Equal}};
    constexpr std::string_view c_separators = " ,";
    // Cuts the next piece off the front of the arguments, so the calls must follow the order of
    // the text. Pieces need a blank or comma between them: "[B1]>0" is a single piece and leaves
    // no operator.
    const auto takePiece = [&] {
        arguments = TrimStart(arguments, c_separators);
        const auto end = std::min(arguments.find_first_of(c_separators), arguments.size());
        const auto piece = arguments.substr(0, end);
        arguments = arguments.substr(end);
        return piece;
    };
    const auto left = takePiece();
    const auto comparison = std::ranges::find(c_comparisons, takePiece(), &Comparison::text);
    const auto [right, count] = SplitFirstWord(TrimStart(arguments, c_separators));
    // A condition that can't be read skips nothing; the statements after it run.
    if (comparison == std::end(c_comparisons) || right.empty()) return {Operator::Nop};

    Statement statement{isNegated ? comparison->negated : comparison->op};
    statement.left = ParseOperand(left, names);
    statement.right = ParseOperand(right, names);
    statement.skipCount = ParseCount(count);
    return statement;
}

BuffEvalValue::Operand BuffEvalValue::ParseOperand(std::string_view text, Names& names) {
    if (text.empty() || EqualsIgnoringCase(text, "value")) return {};
    if (const auto buff = Bracketed(text, '[', ']')) return ParseBuff(*buff);
    if (const auto variable = Bracketed(text, '<', '>')) return ParseVariable(*variable, names);
    // Read with the precision of a float though kept as a double, so 0.1 here isn't exactly the
    // double 0.1. This matters to the comparisons for equality.
    return {Target::Number, TryParse<float>(text).value_or(0)};
}

BuffEvalValue::Operand BuffEvalValue::ParseBuff(std::string_view text) {
    // Dot and colon end the id, so an id that contains either can't be named here. Pieces after
    // the second are ignored.
    const auto pieces = SplitAny(text, ".:");
    const auto suffix = pieces.size() < 2 ? std::string() : ToLower(pieces[1]);
    Operand operand{Target::Buff};
    if (!pieces.empty() && !EqualsIgnoringCase(pieces[0], "@this")) operand.buffId = pieces[0];
    // What Run::Read falls back on when the owner lacks the buff. With B1 missing,
    // "*=[B1.default1]" leaves the value as it is, while "*=[B1]" makes it 0.
    operand.number = suffix == "default1" || suffix == "rawdefault1" ? 1 : 0;
    // "default1" passes through this chain unchanged and keeps the Current reading. An unknown
    // suffix makes the whole operand the number 0.
    if (suffix == "rawvalue" || suffix == "rawdefault1")
        operand.reading = IBuffReader::Reading::Raw;
    else if (suffix == "elapsedtime")
        operand.reading = IBuffReader::Reading::ElapsedTime;
    else if (pieces.size() > 1 && suffix != "default1")
        return {Target::Number};
    return operand;
}

BuffEvalValue::Operand BuffEvalValue::ParseVariable(std::string_view text, Names& names) {
    static constexpr std::pair<std::string_view, Function> c_functions[] = {
        {"clampminus", Function::ClampMinus},
        {"clampplus", Function::ClampPlus},
        {"abs", Function::Abs},
        {"minus", Function::Minus}};
    // Names and functions ignore case: <A> and <a> are one variable.
    const auto lower = ToLower(text);
    const auto pieces = SplitAny(lower, ".:");
    const std::string name(pieces.empty() ? std::string_view() : pieces[0]);
    // The count before the insertion is the next free place: 0 for the first name, 1 for the
    // second.
    if (!names.Find(name)) names.Set(name, static_cast<int>(names.Count()));

    Operand operand{Target::Variable, 0, *names.Find(name)};
    if (pieces.size() < 2) return operand;
    const auto function =
        std::ranges::find(c_functions, pieces[1], [](const auto& each) { return each.first; });
    if (function == std::end(c_functions)) return {Target::Number};
    operand.function = function->second;
    return operand;
}

// One run of the statements.
struct BuffEvalValue::Run {
    double value;
    // Refers to storage in Eval and needs a slot for every place that Parse gave out.
    const std::span<double> variables;
    const IBuffReader& buffs;

    double Read(const Operand& operand) const {
        switch (operand.target) {
            case Target::Value:
                return value;
            case Target::Number:
                return operand.number;
            case Target::Variable:
                return ReadVariable(variables[operand.variable], operand.function);
            case Target::Buff:
                return buffs.Read(operand.buffId, operand.reading).value_or(operand.number);
        }
        return 0;
    }

    // ClampMinus turns -3 into 0 and keeps 3; ClampPlus turns 3 into 0 and keeps -3.
    static double ReadVariable(double variable, Function function) {
        switch (function) {
            case Function::None:
                return variable;
            case Function::ClampMinus:
                return variable < 0 ? 0 : variable;
            case Function::ClampPlus:
                return variable > 0 ? 0 : variable;
            case Function::Abs:
                return std::abs(variable);
            case Function::Minus:
                return -variable;
        }
        return 0;
    }

    // False when others have to be skipped.
    bool Execute(const Statement& statement) {
        // Both sides are read before anything is assigned, so "<a>+=<a>" doubles the old content.
        // It happens for every operator, so even a plain assignment to a buff asks the reader for
        // it.
        const double right = Read(statement.right);
        const double left = Read(statement.left);
        const auto assign = [&](double result) {
            // The binding has to name all members of Operand in their order; a new member there
            // must be added here. Results for a number, a buff or a variable with a function are
            // dropped.
            const auto& [target, number, variable, function, buffId, reading] = statement.left;
            if (target == Target::Value) value = result;
            if (target == Target::Variable && function == Function::None) variables[variable] = result;
            return true;
        };
        switch (statement.op) {
            case Operator::Nop:
                return true;
            case Operator::Let:
                return assign(right);
            case Operator::Add:
                return assign(left + right);
            case Operator::Sub:
                return assign(left - right);
            case Operator::Mul:
                return assign(left * right);
            case Operator::Div:
                return assign(right == 0 ? 0 : left / right);
            case Operator::Mod:
                // The remainder takes the sign of the left side: -7 and 3 give -1.
                return assign(right == 0 ? 0 : std::fmod(left, right));
            case Operator::Greater:
                return left > right;
            case Operator::Less:
                return left < right;
            case Operator::GreaterEqual:
                return left >= right;
            case Operator::LessEqual:
                return left <= right;
            case Operator::Equal:
                return left == right;
            case Operator::NotEqual:
                return left != right;
            case Operator::Skip:
                return false;
        }
        return true;
    }
};

double BuffEvalValue::Eval(double baseValue, const IBuffReader& buffs) const {
    // Starts zeroed, as does the vector, which gives variables their initial 0. Up to 16 variables
    // need no heap memory; 17 go to the vector.
    std::array<double, 16> few{};  // as many as programs usually have
    std::vector<double> many(_variableCount > few.size() ? _variableCount : 0);
    Run run{baseValue, many.empty() ? std::span<double>(few) : std::span<double>(many), buffs};
    for (size_t i = 0; i < _statements.size(); ++i) {
        if (run.Execute(_statements[i])) continue;
        const int skipCount = _statements[i].skipCount;
        if (skipCount < 0) break;
        // The loop's own step comes on top: a failed condition at 1 with a count of 2 moves to 3
        // and then 4, passing over 2 and 3. A count beyond the end just ends the loop.
        i += static_cast<size_t>(skipCount);
    }
    return run.value;
}

}  // namespace game::data
