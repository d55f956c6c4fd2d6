/*
 * Turns script source into instructions for a stack machine in one pass over the tokens, without a
 * syntax tree. TokenReader first cuts the whole source up; Compiler then descends from statements
 * through the operators to atoms, and its methods append instructions to _function, the function
 * being written. A jump is written before its target is known and gets it later from Land. An
 * operand is first left as a callee of three stack places, so that an assignment or a call can
 * still use it, and Resolve makes it one value. An error throws and ends the compilation.
 */
#include <algorithm>
#include <cmath>
#include <optional>

#include "platform/script/ScriptCode.h"
#include "platform/text/Number.h"

namespace platform::script {

namespace {

struct Token {
    enum Kind { End, Line, Number, Text, Name, Word, Sign } kind = End;
    std::string text;
    int line = 1;
    // Tells f (x) from f(x) at the start of a statement, where Chain treats them differently.
    bool isAfterBlank = false;

    // Asks for the kind too, so that the text "end" in quotation marks doesn't close a block.
    bool Is(std::string_view word) const { return (kind == Word || kind == Sign) && text == word; }
};

// These can't name variables, but Chain takes them behind a dot. "locals", "globals", "outer" and
// "super" are missing since they are read as names, which Atom picks out.
constexpr std::string_view c_words[] = {"and",    "break", "continue", "else", "end",  "for",  "function",
                                        "if",     "in",    "isa",      "new",  "not",  "null", "or",
                                        "return", "then",  "while",    "true", "false"};

// Bytes from 128 on count, so names can hold UTF-8 letters. Digits count as well, which is why
// ReadNext has to try numbers before names.
bool IsNamePart(char c) {
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_' || static_cast<signed char>(c) < 0;
}

[[noreturn]] void Fail(const std::string& message, int line) {
    throw ScriptException("Compiler Error: " + message + " [line " + std::to_string(line) + "]");
}

// Checks the range itself, so callers may ask about places behind the end.
bool IsDigit(std::string_view text, size_t at) {
    return at < text.size() && std::isdigit(static_cast<unsigned char>(text[at]));
}

// How many characters a number has at the beginning of the text; 0 when there is none.
size_t NumberSize(std::string_view text) {
    // The text must not be empty, as its first character is read here unchecked.
    if (!IsDigit(text, 0) && !(text[0] == '.' && IsDigit(text, 1))) return 0;
    // Takes any number of dots, so "1.2.3" becomes one token; Atom has TryParse decide whether it
    // is a number.
    size_t size = 0;
    while (IsDigit(text, size) || (size < text.size() && text[size] == '.')) ++size;
    if (size == text.size() || (text[size] != 'e' && text[size] != 'E')) return size;

    size_t more = size + 1;
    if (more < text.size() && (text[more] == '+' || text[more] == '-')) ++more;
    // An exponent counts only with a digit: "2e-3" has four characters, but "2em" gives 1 and
    // leaves "em" to become a name.
    if (!IsDigit(text, more)) return size;
    while (IsDigit(text, more)) ++more;
    return more;
}

// Also of one with its module: "Core::Time".
size_t NameSize(std::string_view text) {
    size_t size = 0;
    while (size < text.size() && IsNamePart(text[size])) {
        ++size;
        // Passes over the colons only when a name goes on behind them. In "Core::Time" size is 4
        // here and moves to 6; in "a::" it stays 1 and the colons become signs.
        if (text.substr(size).starts_with("::") && size + 2 < text.size() && IsNamePart(text[size + 2]))
            size += 2;
    }
    return size;
}

// Cuts the source into words, signs and values, with the ends of the lines that end a statement.
class TokenReader {
public:
    // The source isn't copied and must outlive the reader. The tokens hold copies of their text.
    explicit TokenReader(std::string_view source) : _rest(source) {}

    // Hands its tokens over, so it works once for each reader.
    std::vector<Token> Read() {
        while (!_rest.empty()) ReadNext();
        // Closes the last statement like any other, even when the source has no newline at its
        // end. End must stay last, because Take and Ahead stop there.
        _tokens.push_back({Token::Line, "", _line, false});
        _tokens.push_back({Token::End, "the end", _line, false});
        return std::move(_tokens);
    }

private:
    // The order counts: a newline is also a space, "//" begins with a sign, ".5" begins with a
    // dot, and digits are also parts of names. The more special case has to come first each time.
    void ReadNext() {
        const char c = _rest[0];
        if (c == '\n' || c == ';') return ReadLineEnd();
        if (std::isspace(static_cast<unsigned char>(c))) {
            _isAfterBlank = true;
            return _rest.remove_prefix(1);
        }
        // Leaves the newline for ReadLineEnd, which ends the statement and counts the line.
        // Without a newline find gives npos, and min drops the whole rest.
        if (_rest.starts_with("//")) return _rest.remove_prefix(std::min(_rest.find('\n'), _rest.size()));
        if (c == '"') return ReadText();
        if (const size_t size = NumberSize(_rest)) return Add(Token::Number, size);
        if (const size_t size = NameSize(_rest)) {
            const bool isWord = std::ranges::find(c_words, _rest.substr(0, size)) != std::end(c_words);
            return Add(isWord ? Token::Word : Token::Name, size);
        }
        ReadSign();
    }

    // Lines go on within brackets and behind a sign.
    void ReadLineEnd() {
        const bool isNewLine = _rest[0] == '\n';
        // Closing brackets are left out since a statement can end with them: "x = 1 +" goes on in
        // the next line, "f(1)" doesn't.
        const bool isAfterSign = !_tokens.empty() && _tokens.back().kind == Token::Sign &&
                                 std::string_view(")]}").find(_tokens.back().text) == std::string_view::npos;
        // Only newlines are passed over; a semicolon gives a Line token even within brackets.
        if (isNewLine && (_openBrackets > 0 || isAfterSign)) {
            _rest.remove_prefix(1);
        } else {
            Add(Token::Line, 1, "");
        }
        // Counted last, so the Line token still bears the number of the line it ends.
        if (isNewLine) ++_line;
    }

    // A quotation mark within stands there twice.
    void ReadText() {
        std::string text;
        for (size_t i = 1;; ++i) {
            // A text can't run over several lines, so _line needs no counting here.
            if (i >= _rest.size() || _rest[i] == '\n') Fail("a text doesn't end", _line);
            // Moves i behind the mark before looking for a second one. In "a""b" the mark at 2 is
            // followed by one at 3, which is added to the text; the mark at 5 ends it with i at 6,
            // the size with both outer marks.
            if (_rest[i] == '"' && !_rest.substr(++i).starts_with('"'))
                return Add(Token::Text, i, std::move(text));
            text += _rest[i];
        }
    }

    void ReadSign() {
        const char c = _rest[0];
        size_t size = 1;
        for (const std::string_view two : {"==", "!=", "<=", ">=", "+=", "-=", "*=", "/=", "%=", "^="}) {
            if (_rest.starts_with(two)) size = 2;
        }
        const auto sign = _rest.substr(0, size);
        // "!" is in the list for the sake of "!=" and is refused alone.
        if (std::string_view("=!<>+-*/%^@.,:()[]{}").find(c) == std::string_view::npos || sign == "!")
            Fail("nothing begins with " + std::string(sign), _line);
        // The three kinds are counted together, as this only decides about line ends. Whether they
        // match is found by the compiler's Expect.
        if (c == '(' || c == '[' || c == '{') ++_openBrackets;
        if (c == ')' || c == ']' || c == '}') --_openBrackets;
        Add(Token::Sign, size);
    }

    void Add(Token::Kind kind, size_t size) { Add(kind, size, std::string(_rest.substr(0, size))); }
    // The text may be shorter than the size cut off, as with quotation marks. The exchange makes a
    // blank count for the next token only.
    void Add(Token::Kind kind, size_t size, std::string text) {
        _tokens.push_back({kind, std::move(text), _line, std::exchange(_isAfterBlank, false)});
        _rest.remove_prefix(size);
    }

    std::string_view _rest;
    std::vector<Token> _tokens;
    int _line = 1;
    int _openBrackets = 0;
    bool _isAfterBlank = false;
};

class Compiler {
public:
    explicit Compiler(std::string_view source) : _tokens(TokenReader(source).Read()) {}

    // Block also stops at an "end" or "else" that belongs to nothing, so what is left must be End.
    // The Null and Return behind it let a script that runs to its end return null.
    std::shared_ptr<const FunctionCode> Run() {
        _function = std::make_shared<FunctionCode>();
        Block({});
        if (Now().kind != Token::End) Unexpected();
        Add(Op::Null);
        Add(Op::Return);
        return _function;
    }

private:
    // Places of Jump instructions whose targets LoopBody fills in once the body is written.
    struct Loop {
        std::vector<int> breaks;
        std::vector<int> continues;
    };
    // Counts open levels for as long as it lives and turns the 401st into a compiler error. One
    // construct can cost several: a pair of parentheses takes two, one in Or and one in Chain.
    struct Deeper {
        Compiler& compiler;
        explicit Deeper(Compiler& c) : compiler(c) {
            if (++compiler._depth > 400) Fail("too much nesting", compiler.Now().line);
        }
        ~Deeper() { --compiler._depth; }
    };

    // ---- Tokens

    const Token& Now() const { return _tokens[_at]; }
    const Token& Ahead(size_t count = 1) const { return _tokens[std::min(_at + count, _tokens.size() - 1)]; }
    // Stays on End instead of moving past it, so Now has a token at any time.
    Token Take() { return _tokens[_at + 1 < _tokens.size() ? _at++ : _at]; }
    bool TakeIf(std::string_view word) {
        if (!Now().Is(word)) return false;
        Take();
        return true;
    }
    void Expect(std::string_view word) {
        if (!TakeIf(word))
            Fail("got " + Described() + " where " + std::string(word) + " is required", Now().line);
    }
    std::string ExpectName() {
        if (Now().kind != Token::Name) Fail("got " + Described() + " where a name is required", Now().line);
        return Take().text;
    }
    std::string Described() const { return Now().kind == Token::Line ? "the end of the line" : Now().text; }
    [[noreturn]] void Unexpected() const { Fail("unexpected " + Described(), Now().line); }
    void SkipLines() {
        while (Now().kind == Token::Line) Take();
    }
    // "else" counts, so that in "if a then f 1 else g 2" the arguments of f stop before it.
    bool IsEndOfStatement() const {
        return Now().kind == Token::Line || Now().kind == Token::End || Now().Is("else");
    }

    // ---- Code

    int Add(Op op, int a = 0, int b = 0) {
        _function->code.push_back({op, a, b, Now().line});
        return Here() - 1;
    }
    int Here() const { return static_cast<int>(_function->code.size()); }
    // Aims the jump at whatever is written next. Only a changes, so b can hold something else, as
    // in For.
    void Land(int jump) { _function->code[static_cast<size_t>(jump)].a = Here(); }
    int Constant(Value value) {
        _function->constants.push_back(std::move(value));
        return static_cast<int>(_function->constants.size()) - 1;
    }

    // A callee becomes a value: names and members call what they hold, places in lists don't.
    void Resolve() {
        auto& code = _function->code;
        // Two Nulls at the end are the filling Atom, Chain or Bracket put behind a finished value.
        // Dropping them leaves that value alone, and jumps landed before them still aim at the
        // right place.
        if (code.size() > 2 && code.back().op == Op::Null && code[code.size() - 2].op == Op::Null) {
            code.resize(code.size() - 2);
        } else {
            Add(code.back().op == Op::Index ? Op::Value : Op::Invoke);
        }
    }

    // ---- Statements

    // Ends before "else" or "end".
    void Block(std::string_view) {
        const Deeper deeper(*this);
        for (SkipLines(); Now().kind != Token::End && !Now().Is("end") && !Now().Is("else"); SkipLines()) {
            Statement();
            if (!IsEndOfStatement()) Unexpected();
        }
    }

    void Statement() {
        const Deeper deeper(*this);
        if (TakeIf("if")) return If();
        if (TakeIf("while")) return While();
        if (TakeIf("for")) return For();
        if (Now().Is("break") || Now().Is("continue")) {
            // _loop is null in a function within a loop too, as a jump can't leave the code of its
            // own function.
            if (!_loop) Fail(Now().text + " outside of a loop", Now().line);
            const bool isBreak = Take().text == "break";
            (isBreak ? _loop->breaks : _loop->continues).push_back(Add(Op::Jump));
            return;
        }
        if (TakeIf("return")) {
            IsEndOfStatement() ? static_cast<void>(Add(Op::Null)) : Expression();
            Add(Op::Return);
            return;
        }
        if (Now().kind == Token::Name || Now().Is("(") || Now().Is("@")) return AssignmentOrCall();
        Expression();
        Add(Op::Pop);
    }

    void If() {
        Expression();
        Expect("then");
        // Holds the test whose false case has no target yet, and -1 once it has one or a plain
        // "else" has come.
        int otherwise = Add(Op::JumpUnless);
        std::vector<int> ends;
        if (Now().kind != Token::Line) {  // all in one line
            // With one "if" in another on the same line, the inner one takes the "else", since it
            // is compiled completely in here.
            Statement();
            if (Now().Is("else") && TakeIf("else")) {
                ends.push_back(Add(Op::Jump));
                Land(otherwise);
                otherwise = -1;
                if (TakeIf("if"))
                    If();
                else
                    Statement();
            }
            if (otherwise >= 0) Land(otherwise);
            for (const int end : ends) Land(end);
            if (Now().Is("end") && Ahead().Is("if")) Take(), Take();
            return;
        }
        // Each pass compiles one branch. "if a", x, "else", y becomes: a, JumpUnless to y, x, Jump
        // to the end, y. An "else if" puts a new test before the next pass.
        for (;;) {
            Block("if");
            if (TakeIf("else")) {
                // Must be written before the landing, so that the false case arrives behind this
                // Jump and not on it.
                ends.push_back(Add(Op::Jump));
                Land(otherwise);
                otherwise = -1;
                if (TakeIf("if")) {
                    Expression();
                    Expect("then");
                    otherwise = Add(Op::JumpUnless);
                }
                continue;
            }
            break;
        }
        EndOf("if");
        if (otherwise >= 0) Land(otherwise);
        for (const int end : ends) Land(end);
    }

    void EndOf(std::string_view what) {
        Expect("end");
        Expect(what);
    }

    // Start is where the next pass begins, exit the instruction already written that leaves the
    // loop. Both kinds of loop share this.
    void LoopBody(int start, std::string_view what, int exit) {
        Loop loop;
        // The Loop lives on the stack here, so the outer one has to be back in _loop before this
        // returns.
        auto* outer = std::exchange(_loop, &loop);
        Block(what);
        _loop = outer;
        EndOf(what);
        // "continue" goes to the condition of a "while" and to the Next of a "for", so neither
        // skips the test for the end.
        for (const int jump : loop.continues) _function->code[static_cast<size_t>(jump)].a = start;
        Add(Op::Jump, start);
        // Lands behind the jump back; before it, leaving the loop would start it again.
        Land(exit);
        for (const int jump : loop.breaks) Land(jump);
    }

    void While() {
        // Taken before the condition, which is thereby worked out anew for each pass.
        const int start = Here();
        Expression();
        LoopBody(start, "while", Add(Op::JumpUnless));
    }

    // The list and the place in it lie in hidden variables.
    void For() {
        const int name = Constant(ExpectName());
        Expect("in");
        Expression();
        // The count is never set back, not even for a new function, so nested loops get different
        // variables: __for_1, then __for_2.
        const int hidden = Constant("__for_" + std::to_string(++_loopCount));
        Add(Op::For, hidden);
        const int start = Here();
        // Next is itself the exit of the loop: LoopBody lands its a behind the end, while b keeps
        // the hidden name.
        const int next = Add(Op::Next, 0, hidden);
        Add(Op::SetName, name);
        LoopBody(start, "for", next);
    }

    // Compiles the left side before it is known what the statement is. An "=" or a change like
    // "+=" then makes it a place to write to; anything else makes it the callee of a call.
    void AssignmentOrCall() {
        const size_t first = _function->code.size();
        Chain(true);
        static constexpr std::pair<std::string_view, Op> c_changes[] = {{"+=", Op::Add}, {"-=", Op::Sub},
                                                                        {"*=", Op::Mul}, {"/=", Op::Div},
                                                                        {"%=", Op::Mod}, {"^=", Op::Pow}};
        const auto* change =
            std::ranges::find_if(c_changes, [&](const auto& each) { return Now().Is(each.first); });
        if (Now().Is("=") || change != std::end(c_changes)) {
            const int line = Take().line;
            // What would read the value names the place to write to.
            if (_function->code.size() <= first) Fail("nothing to assign to", line);
            const auto read = _function->code.back();
            // Refuses calls, slices and literals, which end in a Null, and also super.x.
            if (read.op != Op::Name && read.op != Op::Member && read.op != Op::Index)
                Fail("this can't be assigned to", line);
            _function->code.pop_back();
            const bool isName = read.op == Op::Name;
            // The name was in the instruction just removed, so it goes on the stack as a key: a.b
            // = 1 is written like a["b"] = 1.
            if (read.op == Op::Member) Add(Op::Const, read.a);
            if (change != std::end(c_changes)) {
                if (isName) {
                    Add(Op::Name, read.a);
                    Add(Op::Value);
                } else {
                    // Reading uses up one pair of object and key, and SetIndex needs the other.
                    // For a.b += 2 the code behind a is: Const "b", DupPair, Index, Value, Const
                    // 2, Add, SetIndex.
                    Add(Op::DupPair);
                    Add(Op::Index);
                    Add(Op::Value);
                }
            }
            Expression();
            if (change != std::end(c_changes)) Add(change->second);
            Add(isName ? Op::SetName : Op::SetIndex, read.a);
            return;
        }
        // What follows is read as arguments and not as the rest of an expression, so the statement
        // "x - 1" calls x with -1.
        if (!IsEndOfStatement()) {
            Arguments("");
        } else {
            Add(Op::Invoke);
        }
        Add(Op::Pop);
    }

    // ---- Expressions

    void Expression() { Or(); }

    // The methods from here to Power call one another from the loosest operator to the tightest:
    // or, and, not, isa, comparisons, + and -, then * / %, the sign, new, ^. So -2 ^ 2 is -4.
    void Or() {
        const Deeper deeper(*this);
        And();
        while (TakeIf("or")) {
            // "or" is a word and not a sign, so TokenReader keeps the line end behind it. Without
            // this the right side couldn't stand in the next line.
            SkipLines();
            const int jump = Add(Op::OrJump);
            And();
            Add(Op::OrEnd);
            // Lands behind OrEnd, so a jump skips the right side and OrEnd alike; what then lies
            // on the stack must already be the answer. And works in the same way.
            Land(jump);
        }
    }
    void And() {
        Not();
        while (TakeIf("and")) {
            SkipLines();
            const int jump = Add(Op::AndJump);
            Not();
            Add(Op::AndEnd);
            Land(jump);
        }
    }
    // Reaches over a whole comparison: "not a == b" negates the answer of "==".
    void Not() {
        if (!TakeIf("not")) return IsA();
        const Deeper deeper(*this);
        Not();
        Add(Op::Not);
    }
    void IsA() {
        Comparison();
        if (!TakeIf("isa")) return;
        Comparison();
        Add(Op::Isa);
    }

    // a < b < c holds when both do; b is worked out once.
    void Comparison() {
        static constexpr std::pair<std::string_view, Op> c_comparisons[] = {
            {"==", Op::Equal},  {"!=", Op::Unequal},   {"<", Op::Less},
            {">", Op::Greater}, {"<=", Op::LessEqual}, {">=", Op::GreaterEqual}};
        const auto next = [&] {
            return std::ranges::find_if(c_comparisons,
                                        [&](const auto& each) { return Now().Is(each.first); });
        };
        Sum();
        const auto* comparison = next();
        if (comparison == std::end(c_comparisons)) return;
        bool isFirst = true;
        while (comparison != std::end(c_comparisons)) {
            Take();
            Sum();
            const auto op = comparison->second;
            // Looks ahead before the instruction is written, because that has to know whether
            // another comparison follows.
            comparison = next();
            // b 1 keeps the right side below the answer for the next comparison, b 2 finds an answer there
            const int keeps = comparison != std::end(c_comparisons) ? 1 : 0;
            // For 1 < x < 5 the first Less gets b 1 and the second b 2. A single comparison gets
            // 0, one in the middle of a longer chain 3.
            Add(op, 0, keeps | (isFirst ? 0 : 2));
            isFirst = false;
        }
    }

    // Writes each operator as soon as its right side is there, so equal ones group from the left:
    // 10 - 3 - 2 is 5.
    void Sum() {
        Product();
        while (Now().Is("+") || Now().Is("-")) {
            const auto op = Take().text == "+" ? Op::Add : Op::Sub;
            Product();
            Add(op);
        }
    }
    void Product() {
        Negative();
        while (Now().Is("*") || Now().Is("/") || Now().Is("%")) {
            const auto sign = Take().text;
            Negative();
            Add(sign == "*" ? Op::Mul : sign == "/" ? Op::Div : Op::Mod);
        }
    }
    void Negative() {
        if (!TakeIf("-")) return NewOne();
        const Deeper deeper(*this);
        Negative();
        Add(Op::Neg);
    }
    void NewOne() {
        if (!TakeIf("new")) return Power();
        NewOne();
        Add(Op::New);
    }
    void Power() {
        Operand();
        // Groups from the left as well: 2 ^ 3 ^ 2 is 64.
        while (TakeIf("^")) {
            const Deeper deeper(*this);
            // Operand knows no sign, so 2 ^ -1 needs this case of its own.
            if (TakeIf("-")) {
                Operand();
                Add(Op::Neg);
            } else {
                Operand();
            }
            Add(Op::Pow);
        }
    }
    // "@" spares only the last step from being called: in @a.b a function in a is still called by
    // Chain, while b is taken as it is.
    void Operand() {
        const bool isReference = TakeIf("@");
        Chain(false);
        isReference ? static_cast<void>(Add(Op::Value)) : Resolve();
    }

    // A name or a literal with what hangs on it; leaves a callee. At the start of a statement a bracket after
    // a blank belongs to the first argument.
    void Chain(bool isStatement) {
        const Deeper deeper(*this);
        Atom();
        for (;;) {
            if (Now().Is(".")) {
                Take();
                if (Now().kind != Token::Name && Now().kind != Token::Word) Unexpected();
                const int name = Constant(Take().text);
                // Atom left this marked Locals for "super". It is replaced, as Super finds its
                // callee without an object on the stack.
                if (_function->code.back().op == Op::Locals && _function->code.back().b == 1) {
                    _function->code.pop_back();
                    Add(Op::Super, name);
                } else {
                    // The object must be one value before Member can look into it, so a function
                    // met on the way is called here.
                    Resolve();
                    Add(Op::Member, name);
                }
            } else if (Now().Is("[") && !(isStatement && Now().isAfterBlank)) {
                Take();
                Resolve();
                Bracket();
            } else if (Now().Is("(") && !(isStatement && Now().isAfterBlank)) {
                Take();
                // The callee stays unresolved, so that Call still finds the object by which it was
                // reached.
                Arguments(")");
                // The result is a plain value. Two Nulls bring it to the three places of a callee,
                // so the chain can go on from it.
                Add(Op::Null);
                Add(Op::Null);
            } else {
                return;
            }
        }
    }

    // Leaves a callee for x[i], and a value with two Nulls for x[a:b]. Null stands for a bound
    // left out, so x[:] slices from Null to Null.
    void Bracket() {
        const bool isFromStart = Now().Is(":");
        if (isFromStart)
            Add(Op::Null);
        else
            Expression();
        if (!TakeIf(":")) {
            Expect("]");
            // Has to stay the last instruction, since Resolve and AssignmentOrCall recognize a
            // place in a list by it.
            Add(Op::Index);
            return;
        }
        Now().Is("]") ? static_cast<void>(Add(Op::Null)) : Expression();
        Expect("]");
        Add(Op::Slice);
        Add(Op::Null);
        Add(Op::Null);
    }

    // An empty end means a call without brackets, which stops where the statement does. Unlike in
    // lists, a comma behind the last argument is refused.
    void Arguments(std::string_view end) {
        int count = 0;
        std::vector<Value> names;
        while (end.empty() ? !IsEndOfStatement() : !Now().Is(end)) {
            if (count > 0) Expect(",");
            SkipLines();
            const bool isMarked = Now().Is("@") && Ahead().kind == Token::Name && Ahead(2).Is(":");
            if (isMarked || (Now().kind == Token::Name && Ahead().Is(":"))) {
                if (isMarked) Take();
                // The "@" stays part of the name, so "@x: 1" and "x: 1" give different names.
                names.emplace_back((isMarked ? "@" : "") + Take().text);
                Take();
            } else if (!names.empty()) {
                Fail("an argument without a name after one with a name", Now().line);
            }
            Expression();
            ++count;
            SkipLinesIn(end);
        }
        if (!end.empty()) Expect(end);
        // Counts from 1, so that 0 can mean no names. For f(1, x: 2) as the first such call, Call
        // gets 2 and 1, and names[0] holds "x".
        int named = 0;
        if (!names.empty()) {
            _function->names.push_back(std::move(names));
            named = static_cast<int>(_function->names.size());
        }
        Add(Op::Call, count, named);
    }
    // Without brackets the Line token is what ends the arguments, so it must stay.
    void SkipLinesIn(std::string_view end) {
        if (!end.empty()) SkipLines();
    }

    // Leaves a callee in every case. A variable returns early with Op::Name, which gives all three
    // places; most others fall through to the two Nulls at the end.
    void Atom() {
        const auto token = Take();
        if (token.Is("(")) {
            Expression();
            Expect(")");
        } else if (token.kind == Token::Number) {
            const auto number = TryParse<double>(token.text);
            if (!number) Fail(token.text + " is no number", token.line);
            Add(Op::Const, Constant(*number));
        } else if (token.kind == Token::Text) {
            Add(Op::Const, Constant(token.text));
        } else if (token.Is("null")) {
            Add(Op::Null);
        } else if (token.Is("true") || token.Is("false")) {
            Add(Op::Const, Constant(token.text == "true"));
        } else if (token.Is("[")) {
            int count = 0;
            for (SkipLines(); !TakeIf("]"); SkipLines(), ++count) {
                if (count > 0) Expect(","), SkipLines();
                // Allows a comma behind the last element. In [1, 2,] the third pass ends here
                // before counting, so List gets 2.
                if (TakeIf("]")) break;
                Expression();
            }
            Add(Op::List, count);
        } else if (token.Is("{")) {
            int count = 0;
            // Counts pairs, so twice as many values lie on the stack. A key is an expression too:
            // {a: 1} uses what a holds, not the text "a".
            for (SkipLines(); !TakeIf("}"); SkipLines(), ++count) {
                if (count > 0) Expect(","), SkipLines();
                if (TakeIf("}")) break;
                Expression();
                Expect(":");
                SkipLines();
                Expression();
            }
            Add(Op::Map, count);
        } else if (token.Is("function")) {
            FunctionBody();
        } else if (token.kind == Token::Name) {
            if (token.text == "locals")
                Add(Op::Locals);
            else if (token.text == "globals")
                Add(Op::Globals);
            else if (token.text == "outer")
                Add(Op::Outer);
            else if (token.text == "super" && Now().Is(".")) {
                // The 1 marks it for Chain, which sees the dot next. It returns without Nulls, as
                // Chain looks at the very last instruction. Without a dot "super" is an ordinary
                // name.
                Add(Op::Locals, 0, 1);
                return;
            } else {
                Add(Op::Name, Constant(token.text));
                return;
            }
        } else {
            --_at;
            Unexpected();
        }
        Add(Op::Null);
        Add(Op::Null);
    }

    // The brackets may be missing when there are no parameters.
    void FunctionBody() {
        auto code = std::make_shared<FunctionCode>();
        if (TakeIf("(")) {
            while (!TakeIf(")")) {
                if (!code->parameters.empty()) Expect(",");
                FunctionCode::Parameter parameter{ExpectName(), {}};
                if (TakeIf("=")) parameter.otherwise = Literal();
                code->parameters.push_back(std::move(parameter));
            }
        }
        // From here on all methods write into the new function. Its constants, names and places in
        // the code count from 0 again.
        auto outer = std::exchange(_function, code);
        auto* loop = std::exchange(_loop, nullptr);
        Block("function");
        EndOf("function");
        Add(Op::Null);
        Add(Op::Return);
        _loop = loop;
        // The outer function has to be back before the next lines, which add the finished one to
        // its list and write the instruction that refers to it by its place there.
        _function = std::move(outer);
        _function->functions.push_back(std::move(code));
        Add(Op::Function, static_cast<int>(_function->functions.size()) - 1);
    }

    // A default is stored as a finished Value with its parameter, so it can't be an expression, a
    // variable or a list.
    Value Literal() {
        const bool isNegative = TakeIf("-");
        const auto token = Take();
        if (token.kind == Token::Number)
            return (isNegative ? -1 : 1) * TryParse<double>(token.text).value_or(0);
        if (token.kind == Token::Text && !isNegative) return token.text;
        if (token.Is("null") && !isNegative) return {};
        if (token.Is("true") || token.Is("false")) return token.text == "true";
        Fail("a default must be a number, a text or null", token.line);
    }

    std::vector<Token> _tokens;
    size_t _at = 0;
    std::shared_ptr<FunctionCode> _function;
    // The innermost open loop of the current function, null outside of loops.
    Loop* _loop = nullptr;
    int _loopCount = 0;
    int _depth = 0;
};

}  // namespace

// Each call has a Compiler of its own, so compilations share no state. The source is needed only
// until this returns.
std::shared_ptr<const FunctionCode> Compile(std::string_view source) { return Compiler(source).Run(); }

}  // namespace platform::script
