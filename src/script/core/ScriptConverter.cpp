/*
 * Converts between script values and the engine's vectors, rotations and labels. Reading a vector
 * goes through PartsOf, which brings maps, lists and texts into one form of up to four optional
 * components; each target type then asks whether enough leading ones are there. Writing goes
 * through MapOf, which uses the same component names, so what is written can be read back. A
 * missing component makes the whole result none, whereas one that is present but no number counts
 * as 0.
 */
#include "script/core/ScriptConverter.h"

#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::script {

namespace {

// The order is that of the components: index 2 is z both in reading and in writing.
constexpr const char* c_names[] = {"x", "y", "z", "w"};

// The leading parts that are there, up to four.
struct Parts {
    std::optional<float> value[4];

    // To be asked before the operator below, which reads a component without checking that it is
    // there.
    bool Has(int count) const {
        for (int i = 0; i < count; ++i) {
            if (!value[i]) return false;
        }
        return true;
    }
    float operator[](int i) const { return *value[i]; }
};

Parts PartsOf(const Value& value) {
    Parts parts;
    const auto map = value.AsMap();
    const auto list = value.AsList();
    if (!map && !list) {
        Vector4 read;
        const int count = value.IsNull() ? 0 : Converter_Vector::getStringToVector4(value.Text(), read);
        const float components[] = {read.x, read.y, read.z, read.w};
        // Only the components found in the text are copied; the rest stay none. So "1, 2" can be a
        // Vector2 but not a Vector3 with z 0.
        std::copy_n(components, count, parts.value);
        return parts;
    }
    for (int i = 0; i < 4; ++i) {
        parts.value[i] = map ? ConverterHelper::GetMapFloatValue(value, c_names[i])
                             : ConverterHelper::GetListFloatValue(value, i);
    }
    return parts;
}

// At most four components, as there are no more names.
Value MapOf(std::initializer_list<float> components) {
    const auto map = std::make_shared<platform::script::Map>();
    size_t i = 0;
    for (const float component : components)
        map->entries.Set(Value(c_names[i++]), Value(static_cast<double>(component)));
    return map;
}

}  // namespace

float NumericReading(const Value& value) {
    if (const auto* number = value.AsNumber()) return static_cast<float>(*number);
    const auto* text = value.AsText();
    return text ? TryParse<float>(*text).value_or(0) : 0;
}

int IntegerReading(const Value& value) {
    // Numbers and texts go different ways: a number is turned by ToInt, a text is parsed as a
    // whole number from the start.
    if (const auto* number = value.AsNumber()) return ToInt(*number);
    const auto* text = value.AsText();
    return text ? TryParse<int32_t>(*text).value_or(0) : 0;
}

std::vector<std::string> TextsOf(const Value& value) {
    if (const auto* text = value.AsText()) return {*text};
    std::vector<std::string> texts;
    if (const auto list = value.AsList()) {
        for (const auto& item : *list) {
            // Null elements are left out, so the result can be shorter than the list.
            if (!item.IsNull()) texts.push_back(item.Text());
        }
    }
    return texts;
}

// Each character of separators counts by itself, and a run of them counts as one. With ", " and
// most 2, "a, b, c" gives "a" and "b, c". The pieces are views into the text, which must outlive
// them.
std::vector<std::string_view> SplitWithRest(std::string_view text, std::string_view separators, size_t most) {
    std::vector<std::string_view> pieces;
    while (pieces.size() < most) {
        // When nothing but separators is left the search finds no position; the minimum then cuts
        // away the whole rest and the loop ends.
        text.remove_prefix(std::min(text.find_first_not_of(separators), text.size()));
        if (text.empty()) break;
        const bool isLast = pieces.size() + 1 == most;
        const auto end = isLast ? text.size() : std::min(text.find_first_of(separators), text.size());
        pieces.push_back(text.substr(0, end));
        text.remove_prefix(end);
    }
    return pieces;
}

// Absent and null are both none, but a value of another kind is read as a number: "2" gives 2,
// "abc" gives 0.
static std::optional<float> Component(const Value* value) {
    return value && !value->IsNull() ? std::optional(NumericReading(*value)) : std::nullopt;
}
std::optional<float> ConverterHelper::GetMapFloatValue(const Value& map, const std::string& name) {
    const auto entries = map.AsMap();
    return Component(entries ? entries->entries.Find(Value(name)) : nullptr);
}
std::optional<float> ConverterHelper::GetListFloatValue(const Value& list, int index) {
    const auto items = list.AsList();
    return Component(items && index >= 0 && index < std::ssize(*items) ? &(*items)[index] : nullptr);
}

// A piece that can't be parsed still counts: "1, a, 3" gives 3 components, 1, 0 and 3. An empty
// place does not: "1,,3" gives only 2, and the 3 lands in y.
int Converter_Vector::getStringToVector4(std::string_view text, Vector4& vector) {
    vector = {};
    float* const components[] = {&vector.x, &vector.y, &vector.z, &vector.w};
    int count = 0;
    for (const auto part : SplitWithRest(text, SplitSeparator, 4))
        *components[count++] = TryParse<float>(part).value_or(0);
    return count;
}
std::optional<Vector2> Converter_Vector::ValueToVector2(const Value& value) {
    const auto parts = PartsOf(value);
    return parts.Has(2) ? std::optional(Vector2{parts[0], parts[1]}) : std::nullopt;
}
// Surplus components are ignored, so [1, 2, 3, 4] gives (1, 2, 3). A gap is not closed: {x: 1, z:
// 3} gives none.
std::optional<Vector3> Converter_Vector::ValueToVector3(const Value& value) {
    const auto parts = PartsOf(value);
    return parts.Has(3) ? std::optional(Vector3{parts[0], parts[1], parts[2]}) : std::nullopt;
}
std::optional<Vector4> Converter_Vector::ValueToVector4(const Value& value) {
    const auto parts = PartsOf(value);
    return parts.Has(4) ? std::optional(Vector4{parts[0], parts[1], parts[2], parts[3]}) : std::nullopt;
}
std::optional<Quaternion> Converter_Vector::ValueToQuaternion(const Value& value) {
    const auto parts = PartsOf(value);
    // Four parts are tried first, since a value with four also has the leading three and would
    // otherwise be read as angles.
    if (parts.Has(4)) return Quaternion{parts[0], parts[1], parts[2], parts[3]};
    return parts.Has(3) ? std::optional(Quaternion::Euler(parts[0], parts[1], parts[2])) : std::nullopt;
}

Value Converter_Vector::Vector2ToScriptMap(const std::optional<Vector2>& v) {
    return v ? MapOf({v->x, v->y}) : Value();
}
Value Converter_Vector::Vector3ToScriptMap(const std::optional<Vector3>& v) {
    return v ? MapOf({v->x, v->y, v->z}) : Value();
}
Value Converter_Vector::Vector4ToScriptMap(const std::optional<Vector4>& v) {
    return v ? MapOf({v->x, v->y, v->z, v->w}) : Value();
}

Value Converter_Vector::Vector3ToNormalized(const std::optional<Vector3>& vector) {
    return Vector3ToScriptMap(vector ? std::optional(vector->Normalized()) : std::nullopt);
}
// 0 also stands for a missing position, so a script can't tell that from two equal ones.
float Converter_Vector::Vector3ToDistance(const std::optional<Vector3>& a, const std::optional<Vector3>& b) {
    return a && b ? Vector3::Distance(*a, *b) : 0;
}

std::optional<Quaternion> Converter_Quaternion::ValueToQuaternion(const Value& value) {
    const auto map = value.AsMap();
    const auto list = value.AsList();
    if (!map && !list) return Converter_Vector::ValueToQuaternion(value);
    // The shape decides here, not how many components can be read. [0, 90, 0] is angles and [0, 0,
    // 0, 1] the four parts; [0, 90, 0, null] is none, while Converter_Vector would take it as
    // angles.
    const bool isAngles = map ? !map->entries.Contains(Value("w")) : list->size() == 3;
    if (!isAngles) {
        const auto parts = Converter_Vector::ValueToVector4(value);
        return parts ? std::optional(Quaternion{parts->x, parts->y, parts->z, parts->w}) : std::nullopt;
    }
    const auto angles = Converter_Vector::ValueToVector3(value);
    return angles ? std::optional(Quaternion::Euler(*angles)) : std::nullopt;
}

Value Converter_Quaternion::QuaternionToScriptMap(const std::optional<Quaternion>& rotation) {
    return rotation ? MapOf({rotation->x, rotation->y, rotation->z, rotation->w}) : Value();
}

std::optional<data::ObjectLabelParam> Converter_ObjectLabelParam::ValueToObjectLabelParam(
    const Value& value) {
    if (const auto* text = value.AsText()) return data::ObjectLabelParam(*text, true);
    // Numbers, maps, empty lists and lists of nulls all come out empty here and give none.
    auto labels = TextsOf(value);
    return labels.empty() ? std::nullopt : std::optional(data::ObjectLabelParam(std::move(labels)));
}

Value Converter_ObjectLabelParam::ObjectLabelParamToScriptList(
    const std::optional<data::ObjectLabelParam>& labels) {
    if (!labels || !labels->HasLabel()) return {};
    return platform::script::List(labels->Enumerate().begin(), labels->Enumerate().end());
}

}  // namespace game::script
