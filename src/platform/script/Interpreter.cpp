#include "platform/script/Interpreter.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <span>
#include <unordered_map>
#include <unordered_set>

#include "platform/script/Language.h"
#include "platform/script/ScriptCode.h"

namespace platform::script {

namespace {
constexpr size_t c_maxFrames = 1000;

// A list, a map or a function, and how many hold it; none for other values.
struct Container {
    const void* address = nullptr;
    long holders = 0;
};
Container ContainerOf(const Value& value) {
    const auto of = [](const auto& ref) { return Container{ref.get(), ref.use_count() - 1}; };
    if (const auto list = value.AsList()) return of(list);
    if (const auto map = value.AsMap()) return of(map);
    return of(value.AsFunction());
}

template <class F>
void EachHeld(const Value& value, F&& visit) {
    if (const auto list = value.AsList()) {
        for (const auto& item : *list) visit(item);
    } else if (const auto map = value.AsMap()) {
        for (const auto& [key, item] : map->entries) visit(key), visit(item);
    } else if (const auto function = value.AsFunction(); function && function->outer) {
        visit(Value(function->outer));
    }
}

// Empties what only these containers hold among themselves. Whatever the host or another script has got stays
// as it is, with all that it holds.
void EmptyCircles(List containers) {
    std::unordered_map<const void*, long> holders;  // of which the list here is one
    for (const auto& value : containers) holders[ContainerOf(value).address] = 1;
    for (size_t i = 0; i < containers.size(); ++i) {
        const auto holder = containers[i];  // the list grows
        EachHeld(holder, [&](const Value& held) {
            const auto* address = ContainerOf(held).address;
            if (!address || ++holders[address] > 1) return;
            ++holders[address];
            containers.push_back(held);
        });
    }

    List open;
    for (const auto& value : containers) {
        const auto [address, count] = ContainerOf(value);
        if (count > holders[address]) open.push_back(value);
    }
    std::unordered_set<const void*> isReachable;
    while (!open.empty()) {
        const auto value = std::move(open.back());
        open.pop_back();
        const auto* address = ContainerOf(value).address;
        if (!address || !isReachable.insert(address).second) continue;
        EachHeld(value, [&](const Value& held) { open.push_back(held); });
    }
    for (const auto& value : containers) {
        if (isReachable.contains(ContainerOf(value).address)) continue;
        if (const auto list = value.AsList()) list->clear();
        if (const auto map = value.AsMap()) map->entries.Clear();
    }
}

}  // namespace

Value CallContext::Get(std::string_view parameter) const {
    for (size_t i = 0; i < _function.parameters.size(); ++i) {
        if (_function.parameters[i].name == parameter) return _arguments[i];
    }
    return {};
}

Interpreter::Interpreter(std::string source, Output standardOutput, Output errorOutput)
    : _source(std::move(source)),
      _standardOutput(std::move(standardOutput)),
      _errorOutput(std::move(errorOutput)) {}

Interpreter::~Interpreter() {
    Stop();
    _globals = nullptr;
    List left;
    for (const auto& weak : _maps) {
        if (auto map = weak.lock()) left.emplace_back(std::move(map));
    }
    for (const auto& weak : _lists) {
        if (auto list = weak.lock()) left.emplace_back(std::move(list));
    }
    EmptyCircles(std::move(left));
}

bool Interpreter::Compile() {
    try {
        _code = script::Compile(_source);
        Start();
        return true;
    } catch (const Exception& mistake) {
        if (_errorOutput) _errorOutput(mistake.Message());
        return false;
    }
}

void Interpreter::RunCodeOf(const Interpreter& other) {
    _code = other._code;
    Start();
}

void Interpreter::Start() {
    Stop();
    if (!_code) return;
    _globals = NewMap();
    _frames.push_back({_code, 0, _globals, nullptr});
}

void Interpreter::Stop() {
    _frames.clear();
    _stack.clear();
    _hostCall.reset();
}

void Interpreter::Fail(const std::string& message) {
    int line = 0;
    if (!_frames.empty()) {
        const auto& frame = _frames.back();
        line = frame.code->code[frame.at > 0 ? frame.at - 1 : 0].line;
    }
    Stop();
    if (_errorOutput) _errorOutput("Runtime Error: " + message + " [line " + std::to_string(line) + "]");
}

void Interpreter::Run(double seconds) {
    if (_isInside) return;  // a host function may not run its own script
    _isInside = true;
    struct Leave {
        bool& flag;
        ~Leave() { flag = false; }
    } const leave{_isInside};
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    _isYielding = false;
    for (int steps = 0; IsRunning(); ++steps) {
        if (steps % 64 == 63 && Clock::now() >= end) return;
        try {
            if (_hostCall) {
                CallHost();
                if (_hostCall) return;
            } else {
                Step();
            }
        } catch (const Exception& failure) {
            return Fail(failure.Message());
        }
        if (_isYielding) return;
    }
}

Value Interpreter::GetGlobal(std::string_view name) const {
    const auto* value = _globals ? _globals->entries.Find(Value(name)) : nullptr;
    return value ? *value : Value();
}
MapRef Interpreter::NewMap() {
    if (_maps.size() + _lists.size() >= _sweepAt) {
        std::erase_if(_maps, [](const auto& map) { return map.expired(); });
        std::erase_if(_lists, [](const auto& list) { return list.expired(); });
        _sweepAt = std::max<size_t>(1000, 2 * (_maps.size() + _lists.size()));
    }
    auto map = std::make_shared<Map>();
    _maps.push_back(map);
    return map;
}

ListRef Interpreter::Keep(List list) {
    auto kept = std::make_shared<List>(std::move(list));
    _lists.push_back(kept);
    return kept;
}

Value Interpreter::Pop() {
    auto value = std::move(_stack.back());
    _stack.pop_back();
    return value;
}

void Interpreter::PushCallee(Value value, Value self, Value owner) {
    Push(std::move(value));
    Push(std::move(self));
    Push(std::move(owner));
}

Value Interpreter::FindName(const Value& name) const {
    const auto& frame = _frames.back();
    for (const auto& map : {frame.locals, frame.outer, _globals}) {
        const auto* found = map ? map->entries.Find(name) : nullptr;
        if (found) return *found;
    }
    if (const auto function = Intrinsics::Find(*name.AsText()))
        return std::make_shared<const Function>(Function{{}, function, {}});
    throw ScriptException("Undefined Identifier: '" + *name.AsText() + "' is unknown in this context");
}

// Whatever is not in the object comes from the map of its type.
void Interpreter::FindMember(const Value& object, const Value& name) {
    const Map* owner = nullptr;
    if (const auto map = object.AsMap()) {
        if (const auto* found = map->FindInherited(name, &owner)) {
            MapRef ownerRef = map;
            while (ownerRef.get() != owner) ownerRef = ownerRef->entries.At(Value("__isa")).AsMap();
            return PushCallee(*found, object, ownerRef);
        }
    }
    if (object.IsNull()) throw ScriptException("Null has no member '" + name.Text() + "'");
    if (const auto* found = Language::TypeMap(object)->entries.Find(name)) return PushCallee(*found, object);
    throw ScriptException("Key Not Found: '" + name.Text() + "' not found in map");
}

// From the parent of the running function's map, for the object that the function was called with.
void Interpreter::FindSuper(const Value& name) {
    const auto& frame = _frames.back();
    const auto* isa = frame.owner ? frame.owner->entries.Find(Value("__isa")) : nullptr;
    if (!isa) throw ScriptException("There is no super here");
    const auto* self = frame.locals->entries.Find(Value("self"));
    const Value selfValue = self ? *self : Value();
    FindMember(*isa, name);
    _stack[_stack.size() - 2] = selfValue;
}

// The next item of a loop, whose state lies in a variable; false when there was none, and the loop has ended.
bool Interpreter::PushNext(const Value& loop) {
    auto& locals = _frames.back().locals->entries;
    const auto state = locals.At(loop).AsList();
    const auto items = (*state)[0].AsList();
    const auto index = static_cast<size_t>((*state)[1].Number());
    if (index >= items->size()) {
        locals.Remove(loop);
        return false;
    }
    (*state)[1] = Value(static_cast<double>(index + 1));
    Push((*items)[index]);
    return true;
}

namespace {

// What a function is called with: a value for each of its parameters.
struct CallValues {
    std::vector<std::string> parameters;
    std::vector<Value> values;
    std::vector<bool> isGiven;

    void Add(std::string name, Value value, bool given) {
        parameters.push_back(std::move(name));
        values.push_back(std::move(value));
        isGiven.push_back(given);
    }
    size_t PlaceOf(const std::string& name) const {
        return static_cast<size_t>(std::ranges::find(parameters, name) - parameters.begin());
    }
};

// Those without a name go to the parameters in their order.
CallValues ValuesInOrder(const Function& function, const Value& self, std::span<const Value> positional) {
    CallValues call;
    size_t next = 0;
    const auto add = [&](const std::string& name, const Value& otherwise, bool isOptional) {
        const bool given = !isOptional && next < positional.size();
        call.Add(name, given ? positional[next++] : otherwise, given);
    };
    if (function.intrinsic) {
        // The object by which a function of the language is reached is its first argument.
        const auto& wanted = function.intrinsic->parameters;
        const bool takesSelf = !self.IsNull() && !wanted.empty() && wanted[0].name == "self";
        if (takesSelf) call.Add("self", self, true);
        for (size_t i = takesSelf ? 1 : 0; i < wanted.size(); ++i)
            add(wanted[i].name, wanted[i].otherwise, wanted[i].isOptional);
    } else {
        for (const auto& wanted : function.code->parameters)
            add(*wanted.name.AsText(), wanted.otherwise, false);
    }
    if (next < positional.size()) throw ScriptException("Too Many Arguments");
    return call;
}

// What a fallback offers fills only what nobody has given.
void SetNamed(CallValues& call, const std::vector<Value>& names, std::span<const Value> named) {
    std::vector<std::pair<std::string, Value>> open;
    for (size_t i = 0; i < named.size(); ++i) {
        const auto& name = *names[i].AsText();
        if (const auto* fallback = Intrinsics::FindFallback(name)) {
            for (auto& each : (*fallback)(named[i].Text(), call.parameters)) open.push_back(std::move(each));
            continue;
        }
        const size_t at = call.PlaceOf(name);
        if (at == call.parameters.size()) throw ScriptException("No parameter is called '" + name + "'");
        call.values[at] = named[i];
        call.isGiven[at] = true;
    }
    for (auto& [name, value] : open) {
        const size_t at = call.PlaceOf(name);
        if (at < call.parameters.size() && !call.isGiven[at]) call.values[at] = std::move(value);
    }
}

}  // namespace

void Interpreter::CallTop(int argumentCount, const std::vector<Value>* names) {
    std::vector<Value> arguments(static_cast<size_t>(argumentCount));
    for (size_t i = arguments.size(); i-- > 0;) arguments[i] = Pop();
    const auto owner = Pop();
    const auto self = Pop();
    const auto callee = Pop();
    const auto function = callee.AsFunction();
    if (!function) {
        if (argumentCount > 0) throw ScriptException("Too Many Arguments: this is no function");
        return Push(callee);
    }

    const size_t positional = arguments.size() - (names ? names->size() : 0);
    const std::span<const Value> given = arguments;
    auto call = ValuesInOrder(*function, self, given.first(positional));
    if (names) SetNamed(call, *names, given.subspan(positional));
    if (function->intrinsic) {
        _hostCall = HostCall{function->intrinsic, std::move(call.values), nullptr};
        return;
    }
    if (_frames.size() >= c_maxFrames) throw ScriptException("Stack Overflow");
    Frame frame{function->code, 0, NewMap(), function->outer};
    for (size_t i = 0; i < call.parameters.size(); ++i)
        frame.locals->entries.Set(Value(call.parameters[i]), call.values[i]);
    if (!self.IsNull()) frame.locals->entries.Set(Value("self"), self);
    frame.owner = owner.AsMap();
    _frames.push_back(std::move(frame));
}

void Interpreter::CallHost() {
    auto& call = *_hostCall;
    Result result;
    if (call.pending && call.pending->value) {
        result = *call.pending->value;
    } else {
        const auto function = call.function;
        const CallContext context(*this, *function, call.arguments);
        result = function->code(context, call.pending);
        if (!_hostCall) return;  // it has stopped the script
        if (result.pending && result.pending->value) result = Value(*result.pending->value);
    }
    if (result.pending) {
        call.pending = result.pending;
        return;
    }
    _hostCall.reset();
    Push(std::move(result.value));
}

namespace {

// Below 0 when the left one comes first.
int Order(const Value& left, const Value& right) {
    const auto *x = left.AsText(), *y = right.AsText();
    if (x && y) return x->compare(*y);
    if (x || y || !left.AsNumber() || !right.AsNumber()) throw ScriptException("These can't be compared");
    const double difference = *left.AsNumber() - *right.AsNumber();
    return difference < 0 ? -1 : difference > 0 ? 1 : 0;
}

bool Holds(Op comparison, const Value& left, const Value& right) {
    switch (comparison) {
        case Op::Equal:
            return left == right;
        case Op::Unequal:
            return !(left == right);
        case Op::Less:
            return Order(left, right) < 0;
        case Op::LessEqual:
            return Order(left, right) <= 0;
        case Op::Greater:
            return Order(left, right) > 0;
        default:
            return Order(left, right) >= 0;
    }
}

Value Calculate(Op op, const Value& left, const Value& right) {
    switch (op) {
        case Op::Add:
            return Language::Add(left, right);
        case Op::Sub:
            return Language::Subtract(left, right);
        case Op::Mul:
            return Language::Repeat(left, right.Number());
        case Op::Div:
            if (left.AsNumber()) return *left.AsNumber() / right.Number();
            return Language::Repeat(left, 1 / right.Number());
        case Op::Mod:
            return std::fmod(left.Number(), right.Number());
        case Op::Pow:
            return std::pow(left.Number(), right.Number());
        case Op::Isa:
            return Language::IsA(left, right);
        case Op::AndEnd:
            return left.Number() * right.Degree();
        default:  // OrEnd
            return left.Number() + right.Degree() - left.Number() * right.Degree();
    }
}

}  // namespace

void Interpreter::Step() {
    auto& frame = _frames.back();
    const auto& code = *frame.code;
    const auto [op, a, b, line] = code.code[frame.at++];
    const auto constant = [&](int index) -> const Value& {
        return code.constants[static_cast<size_t>(index)];
    };
    const auto jumpIf = [&](bool isJumping) {
        if (isJumping) frame.at = static_cast<size_t>(a);
    };
    switch (op) {
        case Op::Const:
            return Push(constant(a));
        case Op::Null:
            return Push({});
        case Op::Pop:
            Pop();
            return;
        case Op::Dup:
            return Push(_stack.back());
        case Op::DupPair: {
            const auto size = _stack.size();
            Push(Value(_stack[size - 2]));
            return Push(Value(_stack[size - 1]));
        }

        case Op::Name:
            return PushCallee(FindName(constant(a)));
        case Op::Member:
            return FindMember(Pop(), constant(a));
        case Op::Super:
            return FindSuper(constant(a));
        case Op::Value:
            _stack.resize(_stack.size() - 2);
            return;
        case Op::Invoke:
            return CallTop(0, nullptr);
        case Op::Call:
            return CallTop(a, b > 0 ? &code.names[static_cast<size_t>(b) - 1] : nullptr);
        case Op::Return: {
            auto value = Pop();
            _frames.pop_back();
            if (!_frames.empty()) Push(std::move(value));
            return;
        }

        case Op::Locals:
            return Push(frame.locals);
        case Op::Globals:
            return Push(_globals);
        case Op::Outer:
            return Push(frame.outer ? frame.outer : _globals);
        case Op::SetName:
            frame.locals->entries.Set(constant(a), Pop());
            return;
        case Op::Index: {
            const auto key = Pop();
            const auto object = Pop();
            return PushCallee(Language::GetElement(object, key));
        }
        case Op::Slice: {
            const auto to = Pop();
            const auto from = Pop();
            const auto object = Pop();
            return Push(Language::Slice(object, from, to));
        }
        case Op::SetIndex: {
            auto value = Pop();
            const auto key = Pop();
            const auto object = Pop();
            return Language::SetElement(object, key, std::move(value));
        }

        case Op::Add:
        case Op::Sub:
        case Op::Mul:
        case Op::Div:
        case Op::Mod:
        case Op::Pow:
        case Op::Isa:
        case Op::AndEnd:
        case Op::OrEnd: {
            const auto right = Pop();
            const auto left = Pop();
            return Push(Calculate(op, left, right));
        }
        case Op::Neg:
            return Push(-Pop().Number());
        case Op::Not:
            return Push(1 - Pop().Degree());
        case Op::Equal:
        case Op::Unequal:
        case Op::Less:
        case Op::LessEqual:
        case Op::Greater:
        case Op::GreaterEqual: {
            const auto right = Pop();
            const auto left = Pop();
            const double before = (b & 2) ? Pop().Number() : 1;
            Push(before * (Holds(op, left, right) ? 1.0 : 0.0));
            if (b & 1) Push(right);
            return;
        }

        case Op::Jump:
            return jumpIf(true);
        case Op::JumpUnless:
            return jumpIf(!Pop().Truth());
        case Op::AndJump: {
            const double degree = Pop().Degree();
            Push(degree);
            return jumpIf(degree == 0);
        }
        case Op::OrJump: {
            const double degree = Pop().Degree();
            Push(degree);
            return jumpIf(degree >= 1);
        }
        case Op::For: {
            auto items = Keep(Language::Items(Pop()));
            frame.locals->entries.Set(constant(a), Value(Keep({Value(items), Value(0)})));
            return;
        }
        case Op::Next:
            return jumpIf(!PushNext(constant(b)));

        case Op::New: {
            const auto parent = Pop();
            if (!parent.AsMap()) throw ScriptException("new needs a map");
            const auto made = NewMap();
            made->entries.Set(Value("__isa"), parent);
            return Push(made);
        }
        case Op::List: {
            List list(static_cast<size_t>(a));
            for (size_t i = list.size(); i-- > 0;) list[i] = Pop();
            return Push(Keep(std::move(list)));
        }
        case Op::Map: {
            const auto map = NewMap();
            const auto first = _stack.size() - 2 * static_cast<size_t>(a);
            for (size_t i = first; i < _stack.size(); i += 2) map->entries.Set(_stack[i], _stack[i + 1]);
            _stack.resize(first);
            return Push(map);
        }
        case Op::Function: {
            const auto& function = code.functions[static_cast<size_t>(a)];
            return Push(std::make_shared<const Function>(Function{function, {}, frame.locals}));
        }
    }
}

}  // namespace platform::script
