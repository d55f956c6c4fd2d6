#pragma once

#include <string_view>

#include "platform/script/ScriptValue.h"

namespace platform::script {

// Instructions work on a stack. A callee lies there with the object by which it was reached and the map that
// holds it, both null for others.
enum class Op : uint8_t {
    Const,
    Null,
    Pop,
    Dup,
    DupPair,
    Name,    // a callee by name
    Member,  // a callee by object and name
    Super,   // a callee by name, from the parent of the running function's map
    Value,   // turns a callee into its value alone
    Invoke,  // calls a callee that is a function without arguments, else takes its value
    Call,    // a: arguments; b: the names of the last ones
    Locals,
    Globals,
    Outer,
    Index,
    Slice,
    SetName,
    SetIndex,
    Add,
    Sub,
    Mul,
    Div,
    Mod,
    Pow,
    Neg,
    Not,
    Equal,
    Unequal,
    Less,
    LessEqual,
    Greater,
    GreaterEqual,

    Isa,
    New,
    AndJump,
    OrJump,
    AndEnd,
    OrEnd,
    Jump,
    JumpUnless,
    List,
    Map,
    Function,
    For,
    Next,
    Return,
};

struct Instruction {
    Op op;
    int a = 0;
    int b = 0;
    int line = 0;
};

struct FunctionCode {
    struct Parameter {
        Value name;
        Value otherwise;
    };
    std::vector<Parameter> parameters;
    std::vector<Instruction> code;
    std::vector<Value> constants;
    std::vector<std::vector<Value>> names;  // of arguments
    std::vector<std::shared_ptr<const FunctionCode>> functions;
};

// Throws a ScriptException that names the line.
std::shared_ptr<const FunctionCode> Compile(std::string_view source);

}  // namespace platform::script
