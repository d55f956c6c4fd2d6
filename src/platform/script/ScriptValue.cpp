/*
 * Turns script values into numbers, truth, printed text and script notation, and compares and
 * hashes them. Equals and GetHashCode belong together, since a Map uses values as its keys. Lists
 * and maps are held by shared reference and may contain themselves, so Code and Equals carry a
 * depth that shrinks with each nested level, and FindInherited counts its steps.
 */
#include "platform/script/ScriptValue.h"

#include <cmath>

#include "platform/text/Number.h"

namespace platform::script {

// Texts under 256 bytes are not counted. A larger one adds its size to s_size, and its deleter
// takes the same size off again with the last reference. The limit is tested before adding, so a
// refused text leaves the sum as it was: with 63,999,900 bytes kept, another 300 throw.
Value::TextRef Value::Keep(std::string text) {
    constexpr size_t c_small = 256, c_most = 64'000'000;
    static size_t s_size = 0;  // of the larger ones; texts belong to the main thread
    if (text.size() < c_small) return std::make_shared<const std::string>(std::move(text));
    const size_t size = text.size();
    if (s_size + size > c_most) throw ScriptException("Limit Exceeded: the texts grow too large");
    s_size += size;
    return {new std::string(std::move(text)), [size](const std::string* kept) {
                s_size -= size;
                delete kept;
            }};
}

namespace {

std::string NumberText(double number) {
    // Zero and minus zero take this way too, so neither reaches the test for tiny numbers below.
    if (number == std::floor(number) && std::abs(number) < 1e15) return ToText(static_cast<int64_t>(number));
    char text[40];
    const double size = std::abs(number);
    if (size > 1e10 || size < 1e-6) {
        std::snprintf(text, sizeof text, "%.6E", number);
        return text;
    }
    std::snprintf(text, sizeof text, "%.6f", number);
    // 0.5 arrives as 0.500000 and leaves as 0.5; 2.9999999 is rounded to 3.000000 and loses its
    // point as well.
    std::string trimmed = text;
    while (trimmed.back() == '0') trimmed.pop_back();
    if (trimmed.back() == '.') trimmed.pop_back();
    return trimmed == "-0" ? "0" : trimmed;
}

}  // namespace

// The fallback is for null alone: a text that doesn't start with a number gives 0.
double Value::Number(double otherwise) const {
    if (IsNull()) return otherwise;
    if (const auto* number = AsNumber()) return *number;
    const auto* text = AsText();
    return text ? std::strtod(text->c_str(), nullptr) : 0;
}

bool Value::Truth() const {
    if (const auto* number = AsNumber()) return *number != 0;
    if (const auto* text = AsText()) return !text->empty();
    if (const auto list = AsList()) return !list->empty();
    if (const auto map = AsMap()) return !map->entries.IsEmpty();
    // Only null and functions get this far, so a function is true.
    return !IsNull();
}

double Value::Degree() const {
    const auto* number = AsNumber();
    // The sign is dropped before the cap: -0.25 gives 0.25 and 5 gives 1.
    return number ? std::min(std::abs(*number), 1.0) : Truth() ? 1 : 0;
}

std::string Value::Text() const {
    if (IsNull()) return "";
    const auto* text = AsText();
    // Only a text on its own is bare; inside a list it goes through Code and gets quotes.
    return text ? *text : Code();
}

std::string Value::Code(int depth) const {
    if (IsNull()) return "null";
    if (const auto* number = AsNumber()) return NumberText(*number);
    if (const auto* text = AsText()) {
        std::string quoted = "\"";
        // A quote within the text is doubled, as in "say ""hi""".
        for (const char c : *text) quoted.append(c == '"' ? 2 : 1, c);
        return quoted + "\"";
    }
    if (AsFunction()) return "FUNCTION";
    const auto list = AsList();
    // With the default depth of 3 the fourth nested list is cut short: [[[[1]]]] becomes
    // [[[[...]]]].
    if (depth == 0) return list ? "[...]" : "{...}";
    std::string code;
    // Code never returns an empty part, so an empty string here means that no comma is due yet.
    const auto add = [&](const std::string& part) { code += (code.empty() ? "" : ", ") + part; };
    if (list) {
        for (const auto& value : *list) add(value.Code(depth - 1));
        return "[" + code + "]";
    }
    for (const auto& [key, value] : AsMap()->entries) add(key.Code(depth - 1) + ": " + value.Code(depth - 1));
    return "{" + code + "}";
}

bool Value::Equals(const Value& other, int depth) const {
    // Kinds are not converted, so the number 0 equals neither null nor "0".
    if (_value.index() != other._value.index()) return false;
    if (const auto* text = AsText()) return *text == *other.AsText();
    const auto list = AsList();
    const auto map = AsMap();
    if (!list && !map) return _value == other._value;
    // The same list or map is equal at any depth; different ones that are still undecided at depth
    // 0 count as unequal.
    if (_value == other._value) return true;
    if (depth == 0) return false;
    if (list) {
        const auto otherList = other.AsList();
        return std::equal(list->begin(), list->end(), otherList->begin(), otherList->end(),
                          [depth](const auto& a, const auto& b) { return a.Equals(b, depth - 1); });
    }
    const auto otherMap = other.AsMap();
    // With equal counts and unique keys, finding each key of one map in the other is enough.
    if (map->entries.Count() != otherMap->entries.Count()) return false;
    for (const auto& [key, value] : map->entries) {
        const auto* found = otherMap->entries.Find(key);
        if (!found || !value.Equals(*found, depth - 1)) return false;
    }
    return true;
}

// Equal values must get equal hashes. Lists and maps give only their size, which needs no walk
// through the contents: three elements make 10, two entries 13. Adding to a list therefore changes
// its hash.
int Value::GetHashCode() const {
    if (const auto* text = AsText()) return static_cast<int>(HashText(*text));
    if (const auto* number = AsNumber()) return static_cast<int>(std::hash<double>()(*number));
    if (const auto list = AsList()) return 7 + static_cast<int>(list->size());
    if (const auto map = AsMap()) return 11 + map->entries.Count();
    return 1;
}

const Value* Map::FindInherited(const Value& key, const Map** owner) const {
    static const Value s_isa("__isa");
    MapRef parent;
    const Map* map = this;
    // The nearest map wins. The step limit ends a chain that leads back to itself, and an "__isa"
    // that is no map ends it too. The owner is written only on success.
    for (int depth = 0; map && depth < 256; ++depth) {
        if (const auto* found = map->entries.Find(key)) {
            if (owner) *owner = map;
            return found;
        }
        const auto* isa = map->entries.Find(s_isa);
        // Holds a reference to the map under search while the loop looks into it.
        parent = isa ? isa->AsMap() : nullptr;
        map = parent.get();
    }
    return nullptr;
}

}  // namespace platform::script
