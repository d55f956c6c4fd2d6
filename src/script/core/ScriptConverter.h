#pragma once

#include <optional>
#include <vector>

#include "data/definition/ObjectLabel.h"
#include "platform/math/Quaternion.h"
#include "platform/math/Vector4.h"
#include "platform/script/ScriptValue.h"

// Scripts write positions, rotations and labels as maps ({x: 1, y: 2, z: 3}), lists ([1, 2, 3]) or texts ("1,
// 2, 3"). What can't be read is none.
namespace game::script {

using platform::script::Value;

// One component; none where there is none.
struct ConverterHelper {
    static std::optional<float> GetMapFloatValue(const Value& map, const std::string& name);
    static std::optional<float> GetListFloatValue(const Value& list, int index);
};

struct Converter_Vector {
    static constexpr std::string_view SplitSeparator = ", ";
    // How many components the text has; the others are 0.
    static int getStringToVector4(std::string_view text, Vector4& vector);
    static std::optional<Vector2> ValueToVector2(const Value& value);
    static std::optional<Vector3> ValueToVector3(const Value& value);
    static std::optional<Vector4> ValueToVector4(const Value& value);
    static std::optional<Quaternion> ValueToQuaternion(const Value& value);  // without w: angles in degrees

    static Value Vector2ToScriptMap(const std::optional<Vector2>& vector);
    static Value Vector3ToScriptMap(const std::optional<Vector3>& vector);
    static Value Vector4ToScriptMap(const std::optional<Vector4>& vector);
    static Value Vector3ToNormalized(const std::optional<Vector3>& vector);
    static float Vector3ToDistance(const std::optional<Vector3>& a, const std::optional<Vector3>& b);
};

struct Converter_Quaternion {
    // A map without "w" and a list of three are angles in degrees, others the four parts.
    static std::optional<Quaternion> ValueToQuaternion(const Value& value);
    static Value QuaternionToScriptMap(const std::optional<Quaternion>& rotation);
};

struct Converter_ObjectLabelParam {
    // A text is split at its separators; the elements of a list are taken whole.
    static std::optional<data::ObjectLabelParam> ValueToObjectLabelParam(const Value& value);
    static Value ObjectLabelParamToScriptList(const std::optional<data::ObjectLabelParam>& labels);
};

float NumericReading(const Value& value);  // a text that is no number is 0
int IntegerReading(const Value& value);
// At most so many pieces, none of them empty; the last one keeps the rest, separators and all.
std::vector<std::string_view> SplitWithRest(std::string_view text, std::string_view separators, size_t most);
std::vector<std::string> TextsOf(const Value& value);  // of a text or a list; empty for others

template <class T>
Value ToScriptList(const std::vector<T>& items) {
    platform::script::List list;
    for (const auto& item : items) list.emplace_back(item);
    return list;
}

}  // namespace game::script
