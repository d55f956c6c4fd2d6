#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "platform/collection/HashMap.h"
#include "platform/object/Exception.h"

// Values of the scripting language.
namespace platform::script {

class Value;
struct Intrinsic;
struct FunctionCode;
using List = std::vector<Value>;
using ListRef = std::shared_ptr<List>;
struct Map;
using MapRef = std::shared_ptr<Map>;

// A function with the variables around it: the script's own, or one of the host.
struct Function {
    std::shared_ptr<const FunctionCode> code;
    std::shared_ptr<const Intrinsic> intrinsic;
    MapRef outer;
};

class ScriptException : public Exception {
public:
    using Exception::Exception;
};

class Value {
public:
    using TextRef = std::shared_ptr<const std::string>;
    using FunctionRef = std::shared_ptr<const Function>;

    Value() = default;  // null
    Value(double number) : _value(number) {}
    Value(int number) : _value(static_cast<double>(number)) {}
    Value(bool truth) : _value(truth ? 1.0 : 0.0) {}
    Value(std::string text) : _value(Keep(std::move(text))) {}
    Value(std::string_view text) : Value(std::string(text)) {}
    Value(const char* text) : Value(std::string(text)) {}
    Value(TextRef text) : _value(std::move(text)) {}
    Value(ListRef list) : _value(std::move(list)) {}
    Value(List list) : _value(std::make_shared<List>(std::move(list))) {}
    Value(MapRef map) : _value(std::move(map)) {}
    Value(FunctionRef function) : _value(std::move(function)) {}

    bool IsNull() const { return _value.index() == 0; }
    const double* AsNumber() const { return std::get_if<double>(&_value); }
    const std::string* AsText() const {
        const auto* text = std::get_if<TextRef>(&_value);
        return text ? text->get() : nullptr;
    }
    ListRef AsList() const { return Get<ListRef>(); }
    MapRef AsMap() const { return Get<MapRef>(); }
    FunctionRef AsFunction() const { return Get<FunctionRef>(); }

    // Texts are read as numbers as far as they go; everything else is 0.
    double Number(double otherwise = 0) const;
    int Integer(int otherwise = 0) const { return static_cast<int>(Number(otherwise)); }
    bool Truth() const;                     // false are null, 0 and what is empty
    double Degree() const;                  // of truth, 0 to 1
    std::string Text() const;               // as it is printed
    std::string Code(int depth = 3) const;  // texts in quotes

    bool operator==(const Value& other) const {
        return Equals(other, 16);
    }  // lists and maps by what they hold
    bool Equals(const Value& other, int depth) const;
    int GetHashCode() const;

private:
    static TextRef Keep(std::string text);  // throws when all texts together grow too large

    template <class T>
    T Get() const {
        const auto* value = std::get_if<T>(&_value);
        return value ? *value : nullptr;
    }
    std::variant<std::monostate, double, TextRef, ListRef, MapRef, FunctionRef> _value;
};

struct Map {
    HashMap<Value, Value> entries;

    // Also in the maps that it is made from ("__isa"); none when nobody has the key.
    const Value* FindInherited(const Value& key, const Map** owner = nullptr) const;
};

}  // namespace platform::script
