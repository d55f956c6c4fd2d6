/*
 * Lets scripts read and write extra parameters, set speeds, and fill the open parameters of a call
 * from extra ones. Reads and writes are built from tables: an entry per value type holds the
 * KVExParam members that get, set and remove it, and generic lambdas turn it into script
 * functions. Reads exist for the static and the dynamic set, writes for the dynamic set alone. The
 * fallback part works apart from these: it registers a callback under its key, and at each lookup
 * parses the text, asks a getter for a parameter set and collects the values found there by name.
 */
#include "script/functions/FunctionParam.h"

#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::script {

using data::KVExParam;
using data::KVExParamKeyType;
using ParamSource = IFunctionListener_ExParam;

namespace {

template <class T>
T Read(const Value& value) {
    if constexpr (std::is_same_v<T, std::string>) {
        return value.Text();
    } else if constexpr (std::is_same_v<T, float>) {
        return NumericReading(value);
    } else if constexpr (std::is_same_v<T, bool>) {
        return value.Truth();
    } else {
        return IntegerReading(value);
    }
}
template <class T>
Value Written(const T& value) {
    // Floats are widened to double before they become a Value; the other types convert as they
    // are.
    if constexpr (std::is_same_v<T, float>) {
        return static_cast<double>(value);
    } else {
        return value;
    }
}
template <class T>
Value ListOf(const std::vector<T>& items) {
    platform::script::List list;
    for (const auto& item : items) list.push_back(Written(item));
    return list;
}

// How one type of value is read, written and removed.
template <class T>
struct Kind {
    // The member pointers below let one lambda serve each type without knowing which getter it
    // calls. The name becomes part of the script function's name, as in GetFloat.
    const char* name;
    std::optional<T> (KVExParam::*get)(std::string_view) const;
    void (KVExParam::*set)(const std::string&, T);
    bool (KVExParam::*remove)(std::string_view);
};
template <class T>
struct ArrayKind {
    KVExParamKeyType type;
    std::optional<std::vector<T>> (KVExParam::*get)(std::string_view) const;
    void (KVExParam::*set)(const std::string&, std::optional<std::vector<T>>);
    bool (KVExParam::*remove)(std::string_view);
    std::string name = std::string(EnumText(type));
};
template <class F>
void EachSingle(F&& f) {
    f(Kind<std::string>{"String", &KVExParam::GetParam_String, &KVExParam::SetParam_String,
                        &KVExParam::RemoveParam_String});
    f(Kind<float>{"Float", &KVExParam::GetParam_Float, &KVExParam::SetParam_Float,
                  &KVExParam::RemoveParam_Float});
    f(Kind<int>{"Int", &KVExParam::GetParam_Int, &KVExParam::SetParam_Int, &KVExParam::RemoveParam_Int});
    // An IntBool is removed as an Int, so RemoveIntBool and RemoveInt do the same to a key.
    f(Kind<bool>{"IntBool", &KVExParam::GetParam_IntBool, &KVExParam::SetParam_IntBool,
                 &KVExParam::RemoveParam_Int});
}
template <class F>
void EachArray(F&& f) {
    f(ArrayKind<std::string>{KVExParamKeyType::StringArray, &KVExParam::GetParam_StringArray,
                             &KVExParam::SetParam_StringArray, &KVExParam::RemoveParam_StringArray});
    f(ArrayKind<float>{KVExParamKeyType::FloatArray, &KVExParam::GetParam_FloatArray,
                       &KVExParam::SetParam_FloatArray, &KVExParam::RemoveParam_FloatArray});
    f(ArrayKind<int>{KVExParamKeyType::IntArray, &KVExParam::GetParam_IntArray, &KVExParam::SetParam_IntArray,
                     &KVExParam::RemoveParam_IntArray});
}

// Reads the value as the kind's own type before asking for it. IntBool has no such check and gives
// false, as does a lookup without an answer.
bool HasElement(const KVExParam& params, const std::string& kind, const std::string& key,
                const Value& value) {
    const auto exists = kind == "String"  ? params.GetParam_StringExists(key, value.Text())
                        : kind == "Float" ? params.GetParam_FloatExists(key, NumericReading(value))
                        : kind == "Int"   ? params.GetParam_IntExists(key, IntegerReading(value))
                                          : std::nullopt;
    return exists.value_or(false);
}

}  // namespace

void Function_ExParam::OnRegister() {
    RegisterReads("ExParam::", ExParam_ParamType::Static);
    RegisterReads("ExParamDYN::", ExParam_ParamType::Dynamic);
    RegisterWrites();
}

void Function_ExParam::RegisterReads(const std::string& prefix, ExParam_ParamType type) {
    // Wraps a read in the checks they share. The registered function copies type, failure and
    // read, because it is called after this registration has returned. Without a key or a
    // parameter set the read is skipped and the failure value returned, not the script's default.
    const auto add = [&](const std::string& name, const char* parameters, Value failure, auto read) {
        Add(
            prefix + name, parameters,
            [type, failure, read](ParamSource& l, const Ptr<ScriptModule>&, Context c) -> ScriptResult {
                const auto key = c.Text("key");
                const auto* params = key.empty() ? nullptr : l.GetKVExParam(type);
                return params ? read(*params, key, c) : failure;
            },
            failure);
    };
    EachSingle([&]<class T>(const Kind<T>& kind) {
        add(std::string("Get") + kind.name, "key default", {},
            [kind](const KVExParam& params, const std::string& key, Context c) {
                // The default goes through Read<T> as well, so GetInt answers an integer even if
                // the script gave its default as a text.
                return Written((params.*kind.get)(key).value_or(Read<T>(c.Get("default"))));
            });
        add(std::string(kind.name) + "Exists", "key value", 0,
            [kind](const KVExParam& params, const std::string& key, Context c) -> Value {
                const auto value = c.Get("value");
                return value.IsNull() ? (params.*kind.get)(key).has_value()
                                      : HasElement(params, kind.name, key, value);
            });
    });
    EachArray([&]<class T>(const ArrayKind<T>& kind) {
        add("Get" + kind.name, "key default", {},
            [kind](const KVExParam& params, const std::string& key, Context c) {
                const auto items = (params.*kind.get)(key);
                if (items) return ListOf(*items);
                // A key that is present without a list answers null; only a key that is not there
                // gives the default, which is returned unconverted.
                return params.HasParam(kind.type, key) ? Value() : c.Get("default");
            });
        add(kind.name + "Exists", "key value", 0,
            [kind](const KVExParam& params, const std::string& key, Context c) -> Value {
                const auto items = (params.*kind.get)(key);
                return items && c.Get("value").IsNull() ? static_cast<double>(items->size()) : 0.0;
            });
    });
    add("GetParamKeyType", "key", 0, [](const KVExParam& params, const std::string& key, Context) -> Value {
        return std::string(EnumText(params.GetParamKeyType(key)));
    });
}

void Function_ExParam::RegisterWrites() {
    const auto add = [&](const std::string& name, const char* parameters, ExParam_ModeType mode,
                         auto change) {
        Add("ExParamDYN::" + name, parameters,
            [mode, change](ParamSource& l, const Ptr<ScriptModule>&, Context c) -> ScriptResult {
                const auto key = c.Text("key");
                auto* params = key.empty() ? nullptr : l.GetKVDynamicExParam(mode);
                return params && change(*params, key, c.Get("value"));
            });
    };
    // Serves both Kind and ArrayKind, whose members share their names. The read passed in turns
    // the script value into what the setter takes.
    const auto addBoth = [&](const auto& kind, auto read) {
        add(std::string("Set") + kind.name, "key value", ExParam_ModeType::Write,
            [kind, read](KVExParam& params, const std::string& key, const Value& value) {
                (params.*kind.set)(key, read(value));
                return true;
            });
        add(std::string("Remove") + kind.name, "key", ExParam_ModeType::Remove,
            [kind](KVExParam& params, const std::string& key, const Value&) {
                return (params.*kind.remove)(key);
            });
    };
    EachSingle([&]<class T>(const Kind<T>& kind) { addBoth(kind, &Read<T>); });
    EachArray([&]<class T>(const ArrayKind<T>& kind) {
        // A single value is a list of one, and none an absent list.
        addBoth(kind, [](const Value& value) -> std::optional<std::vector<T>> {
            if (value.IsNull()) return std::nullopt;
            const auto list = value.AsList();
            if (!list) return std::vector<T>{Read<T>(value)};
            // An empty list is stored as a list without items, which stays distinct from the
            // absent list that null gives.
            std::vector<T> items;
            for (const auto& item : *list) items.push_back(Read<T>(item));
            return items;
        });
    });
}

void Function_Speed::OnRegister() {
    using SpeedListener = IFunctionListener_Speed;
    Add("Speed::SetGameSpeed", "name speed", [](SpeedListener& l, Module m, Context c) {
        return l.SetGameSpeed(m, c.Text("name"), Float(c, "speed").value_or(1));
    });
    Add("Speed::SetOwnerSpeed", "name speed priority", [](SpeedListener& l, Module m, Context c) {
        // One speed serves effect, motion and move; an absent one is passed on as absent and not
        // replaced by 1 as for the game speed.
        const auto speed = Float(c, "speed");
        return l.SetOwnerSpeed(m, c.Text("name"), speed, speed, speed, Int(c, "priority"));
    });
    Add("Speed::SetOwnerSpeedEx", "name effect motion move priority",
        [](SpeedListener& l, Module m, Context c) {
            return l.SetOwnerSpeed(m, c.Text("name"), Float(c, "effect"), Float(c, "motion"),
                                   Float(c, "move"), Int(c, "priority"));
        });
    Add("Speed::ClearSpeed", "name", [](SpeedListener& l, Module m, Context c) {
        // Null takes the overload without a name, which reports nothing, hence the fixed true. An
        // empty text is not null and goes to the overload by name.
        if (!c.Get("name").IsNull()) return l.ClearSpeed(m, c.Text("name"));
        l.ClearSpeed(m);
        return true;
    });
}

// ---- Open parameters

void FallbackArgument::Setup() {
    // The callback holds this, so the object must stay in place until Dispose has removed it.
    _isSetUp = Intrinsics::SetFallback(
        FallbackKey,
        [this](const std::string& text, const std::vector<std::string>& names) { return Find(text, names); });
}

void FallbackArgument::Dispose() {
    // The flag is cleared first, so a second call does nothing, and an object whose Setup failed
    // leaves the fallback under this key alone.
    if (std::exchange(_isSetUp, false)) Intrinsics::SetFallback(FallbackKey, nullptr);
}

// An empty getter removes its entry, so the map holds no empty ones and Find can call what it
// finds unchecked.
void FallbackArgument::SetKVExParamGetter(const std::string& key, Getter getter) {
    if (getter) {
        _getters[key] = std::move(getter);
    } else {
        _getters.erase(key);
    }
}

namespace {

// A whole list below 0, one element at 0, else so many.
template <class T>
Value Cut(const std::optional<std::vector<T>>& list, int index, int count) {
    if (!list) return {};
    const auto& items = *list;
    const auto first = static_cast<size_t>(std::max(index, 0));
    if (index >= 0 && first >= items.size()) return {};
    // The list can be empty here only with a negative index, as the check above has caught the
    // others.
    if (count == 0) return items.empty() ? Value() : Written(items[first]);
    const auto size = items.size() - first;
    // Clipped to what is left: with five items, index 3 and count 3, two remain and two are taken.
    const auto taken = count < 0 ? size : std::min(size, static_cast<size_t>(count));
    const auto begin = items.begin() + static_cast<ptrdiff_t>(first);
    return ListOf(std::vector<T>(begin, begin + static_cast<ptrdiff_t>(taken)));
}

// Null and nullopt differ here: an index past the end of a list gives null, which Find still
// passes on as a value, while a key of none of these types gives nullopt and leaves the parameter
// open.
std::optional<Value> ValueUnder(const KVExParam& params, const std::string& key, int index, int count) {
    switch (params.GetParamKeyType(key)) {
        case KVExParamKeyType::String:
            return Written(*params.GetParam_String(key));
        case KVExParamKeyType::Float:
            return Written(*params.GetParam_Float(key));
        case KVExParamKeyType::Int:
            return Written(*params.GetParam_Int(key));
        case KVExParamKeyType::StringArray:
            return Cut(params.GetParam_StringArray(key), index, count);
        case KVExParamKeyType::FloatArray:
            return Cut(params.GetParam_FloatArray(key), index, count);
        case KVExParamKeyType::IntArray:
            return Cut(params.GetParam_IntArray(key), index, count);
        default:
            return std::nullopt;
    }
}

}  // namespace

// Reads the text as prefix, index and count. "boss" gives -1 and -1, the whole list; "boss:2"
// gives 2 and 0, the third item alone; "boss:1:3" gives 1 and 3, up to three items from the second
// on. In "boss:x" the index is unreadable, so -1 and 0 give the first item.
std::vector<std::pair<std::string, Value>> FallbackArgument::Find(
    const std::string& text, const std::vector<std::string>& parameters) const {
    constexpr std::string_view c_separators = ":, ";
    const bool isWhole = text.find_first_of(c_separators) == std::string::npos;
    const auto pieces = SplitWithRest(text, c_separators, 3);
    if (pieces.empty()) return {};
    const auto number = [&](size_t piece, int otherwise) {
        return piece < pieces.size() ? TryParse<int32_t>(Trim(pieces[piece])).value_or(otherwise) : otherwise;
    };
    std::string prefix(pieces[0]);
    std::string getterName;
    // What follows the first point picks the getter: "boss.DYN" looks for boss in the set of DYN.
    // Without a point the name stays empty, which is the key of the plain getter; a point with
    // nothing after it finds nothing.
    if (const auto point = prefix.find('.'); point != std::string::npos) {
        getterName = prefix.substr(point + 1);
        if (getterName.empty()) return {};
        prefix.resize(point);
    }
    const auto getter = _getters.find(getterName);
    // The getter is called at each lookup, so the set is the one it gives at that moment.
    const auto* params = getter == _getters.end() ? nullptr : getter->second();
    std::vector<std::pair<std::string, Value>> values;
    for (const auto& name : parameters) {
        // With the prefix boss, a parameter named speed is looked up as boss.speed.
        const auto value =
            params ? ValueUnder(*params, prefix + "." + name, number(1, -1), isWhole ? -1 : number(2, 0))
                   : std::nullopt;
        if (value) values.emplace_back(name, *value);
    }
    return values;
}

}  // namespace game::script
