#include "script/core/ScriptConverter.h"

#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::script {

namespace {

constexpr const char* c_names[] = {"x", "y", "z", "w"};

// The leading parts that are there, up to four.
struct Parts {
    std::optional<float> value[4];

    bool Has(int count) const {
        for (int i = 0; i < count; ++i) {
            if (!value[i]) return false;
        }
        return true;
    }
    float operator[](int i) const { return *value[i]; }
};

void ReadText(std::string_view text, Parts& parts) {
    constexpr std::string_view c_separators = ", ";
    for (auto& part : parts.value) {
        text.remove_prefix(std::min(text.find_first_not_of(c_separators), text.size()));
        if (text.empty()) return;
        const auto end =
            &part == &parts.value[3] ? text.size() : std::min(text.find_first_of(c_separators), text.size());
        part = TryParse<float>(text.substr(0, end)).value_or(0);
        text.remove_prefix(end);
    }
}

Parts PartsOf(const Value& value) {
    Parts parts;
    const auto map = value.AsMap();
    const auto list = value.AsList();
    if (!map && !list) {
        if (!value.IsNull()) ReadText(value.Text(), parts);
        return parts;
    }
    for (size_t i = 0; i < 4; ++i) {
        const Value* found = nullptr;
        if (map) {
            found = map->entries.Find(Value(c_names[i]));
        } else if (i < list->size()) {
            found = &(*list)[i];
        }
        if (found && !found->IsNull()) parts.value[i] = NumericReading(*found);
    }
    return parts;
}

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
    if (const auto* number = value.AsNumber()) return ToInt(*number);
    const auto* text = value.AsText();
    return text ? TryParse<int32_t>(*text).value_or(0) : 0;
}

std::vector<std::string> TextsOf(const Value& value) {
    if (const auto* text = value.AsText()) return {*text};
    std::vector<std::string> texts;
    if (const auto list = value.AsList()) {
        for (const auto& item : *list) {
            if (!item.IsNull()) texts.push_back(item.Text());
        }
    }
    return texts;
}

std::optional<Vector2> Converter_Vector::ValueToVector2(const Value& value) {
    const auto parts = PartsOf(value);
    return parts.Has(2) ? std::optional(Vector2{parts[0], parts[1]}) : std::nullopt;
}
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
    if (parts.Has(4)) return Quaternion{parts[0], parts[1], parts[2], parts[3]};
    return parts.Has(3) ? std::optional(Quaternion::Euler(parts[0], parts[1], parts[2])) : std::nullopt;
}

Value Converter_Vector::ToScriptMap(const std::optional<Vector2>& v) {
    return v ? MapOf({v->x, v->y}) : Value();
}
Value Converter_Vector::ToScriptMap(const std::optional<Vector3>& v) {
    return v ? MapOf({v->x, v->y, v->z}) : Value();
}
Value Converter_Vector::ToScriptMap(const std::optional<Vector4>& v) {
    return v ? MapOf({v->x, v->y, v->z, v->w}) : Value();
}

std::optional<Quaternion> Converter_Quaternion::ValueToQuaternion(const Value& value) {
    const auto map = value.AsMap();
    const auto list = value.AsList();
    if (!map && !list) return Converter_Vector::ValueToQuaternion(value);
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
    auto labels = TextsOf(value);
    return labels.empty() ? std::nullopt : std::optional(data::ObjectLabelParam(std::move(labels)));
}

Value Converter_ObjectLabelParam::ObjectLabelParamToScriptList(
    const std::optional<data::ObjectLabelParam>& labels) {
    if (!labels || !labels->HasLabel()) return {};
    return platform::script::List(labels->Enumerate().begin(), labels->Enumerate().end());
}

}  // namespace game::script
