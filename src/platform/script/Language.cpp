/*
 * Carries out what the script language does with values and supplies its built-in functions, next
 * to the program-wide tables of host functions and argument fallbacks. The operations work
 * directly on a Value and report a script's mistake by throwing ScriptException; several built-in
 * functions go through the same helpers, so positions and size limits follow one rule. A built-in
 * function reads its arguments by name from the CallContext and answers with a Result, either a
 * value or something to wait for. The function table fills itself through Install on first use and
 * again on Reset. Install also renews the type maps, which are shared by all scripts and need the
 * other functions to be in the table first.
 */
#include "platform/script/Language.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/collection/Sort.h"
#include "platform/math/Random.h"
#include "platform/task/Time.h"
#include "platform/text/Text.h"
#include "platform/text/Unicode.h"

namespace platform::script {

namespace {

// The most items or characters that one operation may build. It is a double because the sizes
// checked against it are computed as doubles, which can be far larger than a size_t holds.
constexpr double c_maxSize = 16'000'000;

// Positions in a script count characters, not UTF-8 bytes, so texts are unpacked before they are
// indexed or cut. The loop relies on NextCharacter taking what it reads off the front of the view.
// The whole text is decoded each time, so the cost grows with its length even for a single
// element.
std::u32string Characters(std::string_view text) {
    std::u32string characters;
    while (!text.empty()) characters += NextCharacter(text);
    return characters;
}
std::string Text(std::u32string_view characters) {
    std::string text;
    for (const char32_t character : characters) text += ToUtf8(character);
    return text;
}

size_t PlaceOf(const Value& key, size_t size) {
    double place = std::trunc(key.Number());
    if (place < 0) place += static_cast<double>(size);
    // Keys that aren't numbers are refused here, whatever Number() made of them above. The range
    // is tested as a negated "inside", so that NaN, for which every comparison is false, throws as
    // well instead of reaching the cast.
    if (!key.AsNumber() || !(place >= 0 && place < static_cast<double>(size)))
        throw ScriptException("Index Error: " + key.Code() + " is out of range");
    return static_cast<size_t>(place);
}

// The bounds of a slice, as first and one past the last. Unlike PlaceOf it never throws for a
// place outside but moves it to the nearest end. With size 5, from -3 and no end give 2 and 5;
// from 4 to 1 gives 4 and 4, an empty part.
std::pair<size_t, size_t> Part(const Value& from, const Value& to, size_t size) {
    const auto bound = [size](const Value& value, double otherwise) {
        double place = value.Number(otherwise);
        if (place < 0) place += static_cast<double>(size);
        return static_cast<size_t>(std::clamp(place, 0.0, static_cast<double>(size)));
    };
    const auto first = bound(from, 0);
    // The end is never before the start, so callers can subtract the two and build iterator ranges
    // without a further check.
    return {first, std::max(first, bound(to, static_cast<double>(size)))};
}

// Call it before the memory is taken wherever the size is known ahead. It takes a double so that a
// huge product can be compared before it is cast to an integer.
void CheckSize(double size) {
    if (size > c_maxSize) throw ScriptException("Limit Exceeded: this grows too large");
}

// Below zero, zero or above zero, as for std::string::compare. Numbers come before everything
// else; two values that aren't numbers are compared by their texts, byte by byte, so "Z" comes
// before "a".
int CompareForSort(const Value& a, const Value& b) {
    if (a.AsNumber() && b.AsNumber())
        return *a.AsNumber() < *b.AsNumber() ? -1 : *a.AsNumber() > *b.AsNumber() ? 1 : 0;
    // Both sides are negated to turn them into bools: this holds when exactly one of the two is a
    // number.
    if (!a.AsNumber() != !b.AsNumber()) return a.AsNumber() ? -1 : 1;
    return a.Text().compare(b.Text());
}

// One map for each type, holding its methods. The maps are told apart by identity, so a copy of
// one would not count as the type.
struct Types {
    MapRef list = std::make_shared<Map>(), map = std::make_shared<Map>(), text = std::make_shared<Map>(),
           number = std::make_shared<Map>(), function = std::make_shared<Map>();
};
Types& TheTypes() {
    static Types s_types;
    return s_types;
}

}  // namespace

// Null has no type of its own and ends up with the number map, as does everything that isn't a
// text, list, map or function. Callers for whom that matters have to ask for null themselves, as
// IsA does.
MapRef Language::TypeMap(const Value& value) {
    auto& types = TheTypes();
    if (value.AsText()) return types.text;
    if (value.AsList()) return types.list;
    if (value.AsMap()) return types.map;
    return value.AsFunction() ? types.function : types.number;
}

// Lists and texts take a position, which may be negative; a map takes any key and also finds
// inherited ones. An element of a text is a text of one character. A missing key throws rather
// than giving null.
Value Language::GetElement(const Value& object, const Value& key) {
    if (const auto list = object.AsList()) return (*list)[PlaceOf(key, list->size())];
    if (const auto* text = object.AsText()) {
        const auto characters = Characters(*text);
        return ToUtf8(characters[PlaceOf(key, characters.size())]);
    }
    const auto map = object.AsMap();
    if (!map) throw ScriptException("Null has no elements");
    if (const auto* found = map->FindInherited(key)) return *found;
    throw ScriptException("Key Not Found: " + key.Code() + " not found in map");
}

// A map gets the entry itself, even where the key was inherited so far; the map it inherits from
// stays as it is. A list can't grow this way, since PlaceOf refuses the place after the last.
// Texts can't be changed in place.
void Language::SetElement(const Value& object, const Value& key, Value value) {
    if (const auto list = object.AsList()) {
        (*list)[PlaceOf(key, list->size())] = std::move(value);
    } else if (const auto map = object.AsMap()) {
        map->entries.Set(key, std::move(value));
    } else {
        throw ScriptException("Only lists and maps can be changed");
    }
}

// Gives a new list or text and leaves the object alone. Null bounds mean the start and the end.
Value Language::Slice(const Value& object, const Value& from, const Value& to) {
    if (const auto list = object.AsList()) {
        const auto [first, end] = Part(from, to, list->size());
        return List(list->begin() + static_cast<ptrdiff_t>(first),
                    list->begin() + static_cast<ptrdiff_t>(end));
    }
    const auto* text = object.AsText();
    if (!text) throw ScriptException("Only lists and texts have parts");
    const auto characters = Characters(*text);
    const auto [first, end] = Part(from, to, characters.size());
    return Text(std::u32string_view(characters).substr(first, end - first));
}

// The cases are tried in order, and text comes first: as soon as one side is a text, the other is
// turned into text too, even a list or a map. Two lists or two maps give a new one, and the
// operands stay unchanged.
Value Language::Add(const Value& x, const Value& y) {
    if (x.AsText() || y.AsText()) {
        auto joined = x.Text() + y.Text();
        CheckSize(static_cast<double>(joined.size()));
        return joined;
    }
    const auto left = x.AsList();
    const auto right = y.AsList();
    if (left && right) {
        CheckSize(static_cast<double>(left->size() + right->size()));
        auto joined = *left;
        joined.insert(joined.end(), right->begin(), right->end());
        return joined;
    }
    if (x.AsMap() && y.AsMap()) {
        // Starts as a copy of x and then takes over the entries of y, so y wins where both have a
        // key.
        const auto merged = std::make_shared<Map>(*x.AsMap());
        for (const auto& [key, value] : y.AsMap()->entries) merged->entries.Set(key, value);
        return merged;
    }
    if (left || right || x.AsMap() || y.AsMap()) throw ScriptException("These can't be added");
    // Only numbers, null and functions get here, and each counts as what Number() gives for it.
    return x.Number() + y.Number();
}

// For a text, takes y off its end if it ends that way: "file.txt" minus ".txt" is "file".
// Otherwise the text comes back unchanged.
Value Language::Subtract(const Value& x, const Value& y) {
    const auto* text = x.AsText();
    if (!text) return x.Number() - y.Number();
    const auto ending = y.Text();
    return text->ends_with(ending) ? text->substr(0, text->size() - ending.size()) : *text;
}

// A factor needn't be whole: "abc" times 2.5 has floor(7.5) = 7 characters, "abcabca". Lists and
// texts share the same steps, and anything else is multiplied as a number.
Value Language::Repeat(const Value& x, double factor) {
    const auto list = x.AsList();
    const auto* text = x.AsText();
    if (!list && !text) return x.Number() * factor;
    const auto repeat = [factor](const auto& items) {
        // Copied and cleared just to get an empty container of the same type, since the lambda
        // serves lists as well as characters.
        auto all = items;
        all.clear();
        // The small addition makes up for rounding in the product: 100 items times 0.29 come out
        // just below 29 and would otherwise lose an item.
        const double size = std::floor(static_cast<double>(items.size()) * factor + 1e-9);
        CheckSize(size);
        while (static_cast<double>(all.size()) < size) {
            // A whole copy as long as one fits, then only the beginning for the rest. With no
            // items the size is 0 and the loop isn't entered, so it can't run on without progress.
            const auto more = std::min(items.size(), static_cast<size_t>(size) - all.size());
            all.insert(all.end(), items.begin(), items.begin() + static_cast<ptrdiff_t>(more));
        }
        return all;
    };
    // Zero, negative factors and NaN all give something empty of the same kind.
    if (!(factor > 0)) return list ? Value(List()) : Value("");
    if (list) return repeat(*list);
    // Repeated as characters, so that a fractional factor can't cut a character between its bytes.
    return Text(repeat(Characters(*text)));
}

// True for a value of a built-in type and for a map that reaches the wanted one through its chain
// of "__isa" entries. A map also counts as being itself.
bool Language::IsA(const Value& value, const Value& type) {
    const auto wanted = type.AsMap();
    // A type that isn't a map matches in one case only: null is a null.
    if (!wanted) return value.IsNull() && type.IsNull();
    // TypeMap puts null with the numbers, so null has to be taken out again here.
    if (TypeMap(value) == wanted) return !value.IsNull();
    auto map = value.AsMap();
    // A script can make a chain of "__isa" that leads back to itself; the limit ends the walk
    // then, with false for a type that isn't in it.
    for (int depth = 0; map && depth < 256; ++depth) {
        if (map == wanted) return true;
        const auto* isa = map->entries.Find(Value("__isa"));
        map = isa ? isa->AsMap() : nullptr;
    }
    return false;
}

// What a loop walks over, as a list of its own, so that adding to or removing from the original
// doesn't shift it. Texts give their characters, and maps give a small map with "key" and "value"
// for each entry. Numbers and null throw.
List Language::Items(const Value& sequence) {
    if (const auto list = sequence.AsList()) return *list;
    List items;
    if (const auto* text = sequence.AsText()) {
        for (const char32_t character : Characters(*text)) items.emplace_back(ToUtf8(character));
    } else if (const auto map = sequence.AsMap()) {
        for (const auto& [key, value] : map->entries) {
            const auto item = std::make_shared<Map>();
            item->entries.Set(Value("key"), key);
            item->entries.Set(Value("value"), value);
            items.emplace_back(item);
        }
    } else {
        throw ScriptException("There is nothing to walk over");
    }
    return items;
}

// ---- The functions of the language

class Language::Functions {
public:
    // Keeps only a reference to the table, which must outlive this object. Install uses it for the
    // length of one call.
    explicit Functions(HashMap<std::string, std::shared_ptr<Intrinsic>>& functions) : _functions(functions) {}

    void AddNumbers();
    void AddTexts();
    void AddQuestions();  // what a list, a map or a text has
    void AddChanges();
    void AddSequences();
    void AddSurroundings();  // output, time, names
    void AddTypes();         // with those of the functions that are their methods

private:
    using Context = const CallContext&;
    using Waits = const PendingRef&;

    Intrinsic& Add(const char* name, Intrinsic::Code code);

    HashMap<std::string, std::shared_ptr<Intrinsic>>& _functions;
};

// Writes only to the table it is given and never asks for the global one: it also runs while that
// one is still being built. AddTypes has to stay last, because it looks up functions that the
// others have added.
void Language::Install(HashMap<std::string, std::shared_ptr<Intrinsic>>& functions) {
    Functions added(functions);
    added.AddNumbers();
    added.AddTexts();
    added.AddQuestions();
    added.AddChanges();
    added.AddSequences();
    added.AddSurroundings();
    added.AddTypes();
}

// The reference stays good after the return because the table shares the function. Callers use it
// to add the parameters, whose order is the order of arguments in a call.
Intrinsic& Language::Functions::Add(const char* name, Intrinsic::Code code) {
    auto function = std::make_shared<Intrinsic>();
    function->name = name;
    function->code = std::move(code);
    _functions.Set(name, function);
    return *function;
}

void Language::Functions::AddNumbers() {
    // For functions of one number. The parameter is called "self" like that of the others that
    // serve as methods, since AddTypes offers these for numbers too.
    const auto number = [&](const char* name, double (*compute)(double)) {
        Add(name, [compute](Context c, Waits) { return compute(c.Number("self")); }).Takes("self", 0);
    };
    number("abs", [](double x) { return std::abs(x); });
    number("acos", [](double x) { return std::acos(x); });
    number("asin", [](double x) { return std::asin(x); });
    number("ceil", [](double x) { return std::ceil(x); });
    number("cos", [](double x) { return std::cos(x); });
    number("floor", [](double x) { return std::floor(x); });
    number("sign", [](double x) { return x < 0 ? -1.0 : x > 0 ? 1.0 : 0.0; });
    number("sin", [](double x) { return std::sin(x); });
    number("sqrt", [](double x) { return std::sqrt(x); });
    number("tan", [](double x) { return std::tan(x); });
    // With x left at 1 this is the plain arc tangent of y; with both given, their signs choose the
    // quadrant.
    Add("atan", [](Context c, Waits) { return std::atan2(c.Number("y"), c.Number("x", 1)); })
        .Takes("y", 0)
        .Takes("x", 1);
    Add("pi", [](Context, Waits) { return std::numbers::pi; });
    // The logarithm to any base as a quotient of two natural ones: for 8 and base 2 that is ln 8 /
    // ln 2 = 3.
    Add("log", [](Context c, Waits) { return std::log(c.Number("self")) / std::log(c.Number("base", 10)); })
        .Takes("self", 0)
        .Takes("base", 10);
    Add("round",
        [](Context c, Waits) {
            // Negative places round before the decimal point: 1234 with -2 is scaled by 0.01 to
            // 12.34, rounded to 12 and scaled back to 1200. The limits keep the scale from
            // becoming infinite or zero, which would make the result NaN.
            const double scale = std::pow(10, std::clamp(c.Number("decimalPlaces"), -15.0, 15.0));
            return std::round(c.Number("self") * scale) / scale;
        })
        .Takes("self", 0)
        .Takes("decimalPlaces", 0);
    Add("rnd", [](Context, Waits) { return static_cast<double>(Random::Value()); });
    // Script numbers are doubles, so both sides become integers for the bits and the result is
    // turned back: 6 and 3 give 2 with bitAnd, 7 with bitOr and 5 with bitXor.
    const auto bits = [&](const char* name, int64_t (*compute)(int64_t, int64_t)) {
        Add(name,
            [compute](Context c, Waits) {
                return static_cast<double>(compute(ToLong(c.Number("i")), ToLong(c.Number("j"))));
            })
            .Takes("i", 0)
            .Takes("j", 0);
    };
    bits("bitAnd", [](int64_t i, int64_t j) { return i & j; });
    bits("bitOr", [](int64_t i, int64_t j) { return i | j; });
    bits("bitXor", [](int64_t i, int64_t j) { return i ^ j; });
}

void Language::Functions::AddTexts() {
    Add("char", [](Context c, Waits) {
        return ToUtf8(static_cast<char32_t>(c.Number("codePoint", 65)));
    }).Takes("codePoint", 65);
    Add("code", [](Context c, Waits) -> Result {
        const auto text = c.Text("self");
        // NextCharacter moves the view it reads from, so it gets one of its own. Only the first
        // character counts, and an empty text gives 0.
        std::string_view rest = text;
        return text.empty() ? 0.0 : static_cast<double>(NextCharacter(rest));
    }).Takes("self");
    Add("str", [](Context c, Waits) { return c.Text("x"); }).Takes("x", "");
    Add("val", [](Context c, Waits) -> Result {
        const auto value = c.Get("self");
        // Anything that is neither a number nor a text gives null instead of 0.
        return value.AsNumber() || value.AsText() ? Value(value.Number()) : Value();
    }).Takes("self", 0);
    const auto letters = [&](const char* name, char32_t (*change)(char32_t)) {
        Add(name, [change](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            // Values that aren't texts come back as they are, without an error.
            if (!value.AsText()) return value;
            auto characters = Characters(*value.AsText());
            std::ranges::transform(characters, characters.begin(), change);
            return Text(characters);
        }).Takes("self");
    };
    letters("lower", &platform::ToLower);
    letters("upper", &platform::ToUpper);
    Add("hash", [](Context c, Waits) { return c.Get("obj").GetHashCode(); }).Takes("obj");
}

void Language::Functions::AddQuestions() {
    Add("len", [](Context c, Waits) -> Result {
        const auto value = c.Get("self");
        if (const auto list = value.AsList()) return static_cast<double>(list->size());
        if (const auto map = value.AsMap()) return map->entries.Count();
        // Characters are counted, not bytes. Numbers, functions and null have no length and give
        // null.
        return value.AsText() ? Value(static_cast<double>(Characters(*value.AsText()).size())) : Value();
    }).Takes("self");
    Add("indexes", [](Context c, Waits) -> Result {
        const auto value = c.Get("self");
        List keys;
        if (const auto map = value.AsMap()) {
            for (const auto& [key, each] : map->entries) keys.push_back(key);
        } else {
            for (size_t i = 0; i < Items(value).size(); ++i) keys.emplace_back(static_cast<double>(i));
        }
        // The new list is handed to Keep together with the interpreter that called, as values,
        // split and range do with theirs. A further function that builds a list should do the
        // same.
        return Keep(c.Caller(), std::move(keys));
    }).Takes("self");
    Add("values", [](Context c, Waits) -> Result {
        const auto value = c.Get("self");
        const auto map = value.AsMap();
        if (!map) return Keep(c.Caller(), Items(value));
        List values;
        for (const auto& [key, each] : map->entries) values.push_back(each);
        return Keep(c.Caller(), std::move(values));
    }).Takes("self");
    // Gives the key in a map and the position in a list or text, or null if nothing is found.
    // "after" is the last place already seen, so passing the previous answer finds the next match.
    Add("indexOf",
        [](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            const auto wanted = c.Get("value");
            const auto after = c.Get("after");
            if (const auto map = value.AsMap()) {
                bool isAfter = after.IsNull();
                for (const auto& [key, each] : map->entries) {
                    // The test comes before the flag is set, so the entry of "after" itself is
                    // never the answer. If that key isn't in the map, the result is null.
                    if (isAfter && each == wanted) return key;
                    if (key == after) isAfter = true;
                }
                return {};
            }
            // Searching for "a" in "banana" after 1 starts at 2 and finds 3. Negative values of
            // "after" below -1 start at the front, as -1 does.
            const size_t first = after.IsNull() ? 0 : static_cast<size_t>(std::max(after.Number() + 1, 0.0));
            if (const auto* text = value.AsText()) {
                const auto found = Characters(*text).find(Characters(wanted.Text()), first);
                return found == std::u32string::npos ? Value() : Value(static_cast<double>(found));
            }
            const auto list = value.AsList();
            for (size_t i = first; list && i < list->size(); ++i) {
                if ((*list)[i] == wanted) return static_cast<double>(i);
            }
            return {};
        })
        .Takes("self")
        .Takes("value")
        .Takes("after");
    Add("hasIndex",
        [](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            const auto index = c.Get("index");
            // Asks for the map's own entries only, while GetElement also finds inherited ones.
            if (const auto map = value.AsMap()) return map->entries.Contains(index);
            const auto size = static_cast<double>(Items(value).size());
            return index.AsNumber() && *index.AsNumber() >= -size && *index.AsNumber() < size;
        })
        .Takes("self")
        .Takes("index");
}

void Language::Functions::AddChanges() {
    Add("push",
        [](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            if (const auto map = value.AsMap()) {
                // A map serves as a set here: the value becomes a key, with 1 as its entry. Pop
                // and pull give such keys back.
                map->entries.Set(c.Get("value"), Value(1));
            } else if (const auto list = value.AsList()) {
                CheckSize(static_cast<double>(list->size()));
                list->push_back(c.Get("value"));
            }
            return value;
        })
        .Takes("self")
        .Takes("value");
    const auto take = [&](const char* name, bool isLast) {
        Add(name, [isLast](Context c, Waits) -> Result {
            if (const auto map = c.Get("self").AsMap()) {
                if (map->entries.IsEmpty()) return {};
                // A map has no last entry to speak of, so pop and pull both take the first in its
                // order. The key is copied because removing the entry ends the one in the map.
                const Value key = map->entries.begin()->first;
                map->entries.Remove(key);
                return key;
            }
            const auto list = c.Get("self").AsList();
            if (!list || list->empty()) return {};
            const auto at = isLast ? list->end() - 1 : list->begin();
            // Has to be taken out before the erase, which leaves the iterator invalid.
            Value value = *at;
            list->erase(at);
            return value;
        }).Takes("self");
    };
    take("pop", true);
    take("pull", false);
    Add("insert",
        [](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            const auto place = [&](size_t size) {
                const double index = c.Number("index");
                // Negative places count from behind the last item, so -1 appends: with size 3, -1
                // + 3 + 1 = 3. This is one more than PlaceOf would give, because there are size +
                // 1 gaps to insert into.
                const double at = index < 0 ? index + static_cast<double>(size) + 1 : index;
                if (!(at >= 0 && at <= static_cast<double>(size)))
                    throw ScriptException("Index Error: insert is out of range");
                return static_cast<size_t>(at);
            };
            if (const auto list = value.AsList()) {
                list->insert(list->begin() + static_cast<ptrdiff_t>(place(list->size())), c.Get("value"));
                return value;
            }
            // A list is changed in place and returned, but a text gives a new one. Any other value
            // is turned into text first.
            auto characters = Characters(value.Text());
            return Text(characters.insert(place(characters.size()), Characters(c.Text("value"))));
        })
        .Takes("self")
        .Takes("index")
        .Takes("value");
    Add("remove",
        [](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            const auto key = c.Get("k");
            if (const auto map = value.AsMap()) return map->entries.Remove(key);
            if (const auto list = value.AsList()) {
                list->erase(list->begin() + static_cast<ptrdiff_t>(PlaceOf(key, list->size())));
                return {};
            }
            // Takes out the first occurrence only, in a copy; without one the text comes back
            // unchanged.
            auto text = value.Text();
            const auto found = text.find(key.Text());
            return found == std::string::npos ? text : text.erase(found, key.Text().size());
        })
        .Takes("self")
        .Takes("k");
    // A text gives a new text, while lists and maps are changed in place and returned. In a map
    // the values are compared, not the keys.
    Add("replace",
        [](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            const auto old = c.Get("oldval");
            const auto fresh = c.Get("newval");
            double left = c.Number("maxCount", c_maxSize);
            if (const auto* text = value.AsText()) {
                const auto from = old.Text();
                // An empty text would be found at the same place again and again without moving
                // on.
                if (from.empty()) throw ScriptException("replace needs something to replace");
                std::string changed;
                size_t at = 0;
                // The search goes on behind the match in the old text, so what was put in is never
                // searched itself. With "a-b-c", "-" to "+" and maxCount 1, the first round gives
                // "a+" and moves to 2; the rest, "b-c", is added after the loop.
                for (size_t found; left-- > 0 && (found = text->find(from, at)) != std::string::npos;
                     at = found + from.size())
                    changed += text->substr(at, found - at) + fresh.Text();
                return changed + text->substr(at);
            }
            if (const auto list = value.AsList()) {
                for (auto& each : *list) {
                    if (left > 0 && each == old) each = fresh, --left;
                }
            } else if (const auto map = value.AsMap()) {
                for (auto&& [key, each] : map->entries) {
                    if (left > 0 && each == old) each = fresh, --left;
                }
            }
            return value;
        })
        .Takes("self")
        .Takes("oldval")
        .Takes("newval")
        .Takes("maxCount");
}

void Language::Functions::AddSequences() {
    Add("join",
        [](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            const auto list = value.AsList();
            if (!list) return value;
            std::vector<std::string> texts;
            for (const auto& each : *list) texts.push_back(each.Text());
            return Join(texts, c.Text("delimiter"));
        })
        .Takes("self")
        .Takes("delimiter", " ");
    Add("split",
        [](Context c, Waits) -> Result {
            const auto text = c.Text("self");
            const auto delimiter = c.Text("delimiter");
            const double most = c.Number("maxCount", -1);
            List parts;
            // Without a delimiter the text falls apart into its characters, and maxCount isn't
            // looked at.
            if (delimiter.empty()) return Keep(c.Caller(), Items(text));
            size_t at = 0;
            // maxCount limits the parts, and the last one keeps the rest: "a,b,c" with 2 gives "a"
            // and "b,c". A negative count means no limit. Because of the part added after the
            // loop, an empty text gives one empty part.
            for (size_t found; (most < 0 || static_cast<double>(parts.size()) + 1 < most) &&
                               (found = text.find(delimiter, at)) != std::string::npos;
                 at = found + delimiter.size())
                parts.emplace_back(text.substr(at, found - at));
            parts.emplace_back(text.substr(at));
            return Keep(c.Caller(), std::move(parts));
        })
        .Takes("self")
        .Takes("delimiter", " ")
        .Takes("maxCount", -1);
    Add("range",
        [](Context c, Waits) -> Result {
            const double from = c.Number("from");
            const double to = c.Number("to");
            // The parameter has no default of its own, so a missing step follows the direction:
            // from 3 to 1 gives 3, 2, 1.
            const double step = c.Number("step", to >= from ? 1 : -1);
            if (step == 0) throw ScriptException("range needs a step");
            // Checked before anything is built. A step that leads away from the end makes this
            // negative, which passes, and the loop below then gives an empty list. The end itself
            // is included when a step hits it.
            CheckSize((to - from) / step);
            List numbers;
            for (double x = from; step > 0 ? x <= to : x >= to; x += step) numbers.emplace_back(x);
            return Keep(c.Caller(), std::move(numbers));
        })
        .Takes("from", 0)
        .Takes("to", 0)
        .Takes("step");
    // Changes the list itself and answers null, unlike sort, which returns the list.
    Add("shuffle", [](Context c, Waits) -> Result {
        const auto list = c.Get("self").AsList();
        if (!list) throw ScriptException("This needs a list");
        for (size_t i = list->size(); i > 1; --i)
            std::swap((*list)[i - 1], (*list)[static_cast<size_t>(Random::Range(0, static_cast<int>(i)))]);
        return {};
    }).Takes("self");
    Add("slice", [](Context c, Waits) { return Slice(c.Get("seq"), c.Get("from"), c.Get("to")); })
        .Takes("seq")
        .Takes("from", 0)
        .Takes("to");
    // Sorts the list in place and returns it; other values come back untouched. With byKey the
    // items are compared by that element, and an item without it makes GetElement throw.
    Add("sort",
        [](Context c, Waits) -> Result {
            const auto value = c.Get("self");
            const auto list = value.AsList();
            if (!list) return value;
            const auto key = c.Get("byKey");
            const bool ascending = c.Get("ascending").Truth();
            const auto sortKey = [&](const Value& each) {
                return key.IsNull() ? each : GetElement(each, key);
            };
            StableSort(*list, [&](const Value& a, const Value& b) {
                const int order = CompareForSort(sortKey(a), sortKey(b));
                // Turning the comparison round, rather than the finished list, keeps equal items
                // in their old order when sorting downwards too.
                return ascending ? order < 0 : order > 0;
            });
            return value;
        })
        .Takes("self")
        .Takes("byKey")
        .Takes("ascending", 1);
    Add("sum", [](Context c, Waits) {
        const auto value = c.Get("self");
        double sum = 0;
        if (const auto map = value.AsMap()) {
            for (const auto& [key, each] : map->entries) sum += each.Number();
        } else if (const auto list = value.AsList()) {
            for (const auto& each : *list) sum += each.Number();
        }
        return sum;
    }).Takes("self");
}

void Language::Functions::AddSurroundings() {
    Add("print", [](Context c, Waits) -> Result {
        Print(c.Caller(), c.Text("s"));
        return {};
    }).Takes("s", "");
    Add("time", [](Context, Waits) { return Time::SinceStart(); });
    Add("yield", [](Context c, Waits) -> Result {
        Yield(c.Caller());
        return {};
    });
    // Called again at each step until the time is over, with its own last answer as "pending". A
    // wait of 2 seconds begun at 10 notes 12 as its end, answers pending at 11 and gives null from
    // 12 on. The script is held up, not the program.
    Add("wait", [](Context c, Waits pending) -> Result {
        struct Wait final : Pending {
            double end = 0;
        };
        // The cast is sound because this function answers with nothing but a Wait. On the first
        // call pending is null and stays null through the cast, which is how the start is
        // recognized.
        auto wait = std::static_pointer_cast<Wait>(pending);
        if (!wait) {
            wait = std::make_shared<Wait>();
            wait->end = Time::SinceStart() + c.Number("seconds", 1);
        }
        if (Time::SinceStart() >= wait->end) return {};
        return PendingRef(wait);
    }).Takes("seconds", 1);
    Add("varexists", [](Context c, Waits) {
        // A global that holds null can't be told from one that doesn't exist.
        return !c.Caller().GetGlobal(c.Text("name")).IsNull();
    }).Takes("name");
}

void Language::Functions::AddTypes() {
    auto& types = TheTypes();
    // Fresh maps with every Install, so that Reset also drops what scripts have added to the old
    // ones. This must come before the maps are filled and captured below.
    types = {};
    // Each name must already be in the table. The method keeps the function that is registered
    // now: a later Create with the same name puts another object in the table and leaves the
    // method as it is.
    const auto methods = [&](const MapRef& type, std::initializer_list<const char*> names) {
        for (const auto* name : names)
            type->entries.Set(Value(name),
                              Value(std::make_shared<const Function>(Function{{}, _functions.At(name), {}})));
    };
    methods(types.list, {"len", "indexes", "indexOf", "hasIndex", "insert", "join", "pop", "pull", "push",
                         "remove", "replace", "shuffle", "sort", "sum", "values"});
    methods(types.text, {"code", "hasIndex", "indexes", "indexOf", "insert", "len", "lower", "remove",
                         "replace", "split", "upper", "val", "values"});
    methods(types.map, {"hasIndex", "indexes", "indexOf", "len", "pop", "pull", "push", "remove", "replace",
                        "sum", "values"});
    methods(types.number, {"abs", "acos", "asin", "ceil", "cos", "floor", "log", "round", "sign", "sin",
                           "sqrt", "tan", "val"});
    // Each of these functions gives the very map that TypeMap returns, not a copy. IsA compares by
    // identity, and a method that a script adds has to reach the shared map.
    const auto type = [&](const char* name, MapRef map) { Add(name, [map](Context, Waits) { return map; }); };
    type("list", types.list);
    type("map", types.map);
    type("string", types.text);
    type("number", types.number);
    type("funcRef", types.function);
}

// ---- The table of all host functions

namespace {

using Functions = HashMap<std::string, std::shared_ptr<Intrinsic>>;

// Built on first use. Install gets the local table, because calling AllFunctions from within its
// own initialization would enter it again.
Functions& AllFunctions() {
    static Functions s_functions = [] {
        Functions functions;
        Language::Install(functions);
        return functions;
    }();
    return s_functions;
}
HashMap<std::string, Intrinsics::Fallback>& Fallbacks() {
    static HashMap<std::string, Intrinsics::Fallback> s_fallbacks;
    return s_fallbacks;
}

}  // namespace

// Puts a new object in the table instead of changing the old one, so a call that still holds the
// old function finishes with it. Use the reference right away to set the code and parameters; it
// isn't an owner, and a later Create of that name or a Reset can end it.
Intrinsic& Intrinsics::Create(std::string name) {
    auto function = std::make_shared<Intrinsic>();
    function->name = name;
    AllFunctions().Set(std::move(name), function);
    return *function;
}

// Shares ownership with the caller, so the function outlives its replacement in the table. Null if
// there is none.
std::shared_ptr<Intrinsic> Intrinsics::Find(std::string_view name) {
    const auto* found = AllFunctions().Find(name);
    return found ? *found : nullptr;
}

// The tables are emptied first, since Install only sets its own names and would leave those of the
// host in place. References from Create and pointers from FindFallback must not be used
// afterwards.
void Intrinsics::Reset() {
    AllFunctions().Clear();
    Fallbacks().Clear();
    Language::Install(AllFunctions());
}

// An empty function removes the key. The answer tells only whether the key is well formed:
// removing one that was never set gives true as well.
bool Intrinsics::SetFallback(const std::string& key, Fallback fallback) {
    if (!key.starts_with("@")) return false;
    if (fallback) {
        Fallbacks().Set(key, std::move(fallback));
    } else {
        Fallbacks().Remove(key);
    }
    return true;
}

// Points into the table, or is null if there is none. Don't keep it across SetFallback or Reset.
const Intrinsics::Fallback* Intrinsics::FindFallback(std::string_view key) { return Fallbacks().Find(key); }

}  // namespace platform::script
