#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/object/Object.h"
#include "platform/script/ScriptValue.h"

// The scripting language: small, with numbers, texts, lists, maps and functions. A script runs in slices, can
// wait for what the host does, and never blocks the program.
namespace platform::script {

class Interpreter;

// What a host function is still waiting for. The script goes on once it has a value.
struct Pending {
    std::optional<Value> value;
    void Complete(Value result) { value = std::move(result); }
};
using PendingRef = std::shared_ptr<Pending>;

struct Result {
    Value value;
    PendingRef pending;

    Result() = default;
    template <class T>
    requires std::constructible_from<Value, T> Result(T result) : value(std::move(result)) {}
    Result(PendingRef waits) : pending(std::move(waits)) {}
};

// One call of a host function.
class CallContext {
public:
    Interpreter& Caller() const { return _interpreter; }
    Value Get(std::string_view parameter) const;  // null when it wasn't given and has no default
    double Number(std::string_view parameter, double otherwise = 0) const {
        return Get(parameter).Number(otherwise);
    }
    std::string Text(std::string_view parameter) const { return Get(parameter).Text(); }

private:
    friend class Interpreter;
    CallContext(Interpreter& interpreter, const Intrinsic& function, std::vector<Value> arguments)
        : _interpreter(interpreter), _function(function), _arguments(std::move(arguments)) {}

    Interpreter& _interpreter;
    const Intrinsic& _function;
    std::vector<Value> _arguments;
};

// A function of the host: "Core::Time". While its answer is pending it is called again at each step, with
// what it answered before.
struct Intrinsic {
    struct Parameter {
        std::string name;
        Value otherwise;
        bool isOptional = false;  // given by name only
    };
    using Code = std::function<Result(const CallContext& context, const PendingRef& pending)>;

    std::string name;
    std::vector<Parameter> parameters;
    Code code;

    Intrinsic& Takes(std::string parameter, Value otherwise = {}) {
        parameters.push_back({std::move(parameter), std::move(otherwise), false});
        return *this;
    }
    Intrinsic& TakesByName(std::string parameter, Value otherwise = {}) {
        parameters.push_back({std::move(parameter), std::move(otherwise), true});
        return *this;
    }
};

// All host functions, for every script of the program. Main thread only.
class Intrinsics {
public:
    static Intrinsic& Create(std::string name);  // replaces one of the same name for calls to come
    static std::shared_ptr<Intrinsic> Find(std::string_view name);
    static void Reset();  // only what belongs to the language remains

    // For an argument that is written "@key: text": gives values to the parameters that the call leaves open.
    // False for a key that doesn't begin with "@"; none removes it.
    using Fallback = std::function<std::vector<std::pair<std::string, Value>>(
        const std::string& text, const std::vector<std::string>& parameters)>;
    static bool SetFallback(const std::string& key, Fallback fallback);
    static const Fallback* FindFallback(std::string_view key);
};

class Interpreter {
public:
    using Output = std::function<void(const std::string& text)>;

    explicit Interpreter(std::string source = {}, Output standardOutput = nullptr,
                         Output errorOutput = nullptr);
    Interpreter(const Interpreter&) = delete;
    ~Interpreter();

    bool Compile();                            // mistakes go to the error output
    void RunCodeOf(const Interpreter& other);  // a new run of what the other one has compiled

    bool IsRunning() const { return !_frames.empty(); }
    // Until the script ends, yields or waits, or the time is over; then it goes on with the next call.
    void Run(double seconds);
    void Stop();

    Value GetGlobal(std::string_view name) const;  // null when there is none

    Ptr<Object> Host;  // whose script it is

private:
    friend class Intrinsics;
    friend struct Language;
    struct Frame {
        std::shared_ptr<const FunctionCode> code;
        size_t at = 0;
        MapRef locals;
        MapRef outer;
        MapRef owner;  // the map that holds the function, for "super"
    };
    struct HostCall {
        std::shared_ptr<const Intrinsic> function;
        std::vector<Value> arguments;
        PendingRef pending;
    };

    void Start();
    void Step();
    void Fail(const std::string& message);
    Value Pop();
    void Push(Value value) { _stack.push_back(std::move(value)); }
    void PushCallee(Value value, Value self = {}, Value owner = {});
    void CallTop(int argumentCount, const std::vector<Value>* names);
    void CallHost();
    Value FindName(const Value& name) const;
    void FindMember(const Value& object, const Value& name);
    void FindSuper(const Value& name);
    bool PushNext(const Value& loop);
    MapRef NewMap();
    ListRef Keep(List list);

    std::string _source;
    Output _standardOutput;
    Output _errorOutput;
    std::shared_ptr<const FunctionCode> _code;
    MapRef _globals;
    std::vector<Frame> _frames;
    std::vector<Value> _stack;
    std::optional<HostCall> _hostCall;
    bool _isYielding = false;
    bool _isInside = false;
    // Values may hold each other in circles: what nobody else has is emptied at the end.
    std::vector<std::weak_ptr<Map>> _maps;
    std::vector<std::weak_ptr<List>> _lists;
    size_t _sweepAt = 1000;
};

}  // namespace platform::script
