#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "platform/log/Log.h"
#include "platform/look/LayoutText.h"
#include "platform/math/Vector2.h"
#include "platform/object/Exception.h"
#include "platform/record/Json.h"
#include "platform/template/Serialized.h"

namespace platform {

class SceneObject;
struct AnimatorControllerData;

// Makes objects of one layout file, and notes what is wrong with the file.
class LayoutReader {
public:
    LayoutReader(std::shared_ptr<const LayoutText> file, LayoutNames given = {});
    ~LayoutReader();
    LayoutReader(const LayoutReader&) = delete;

    void Apply(SceneObject& root);
    static bool IsKey(std::string_view name);  // of an object in a file
    void AddMissingFields(SceneObject& object);

private:
    using Setter = void (LayoutReader::*)(SceneObject&, const Value&, const std::string& at);
    struct Key {
        std::string_view name;
        Setter set;
    };
    static const std::vector<Key>& Keys();

    void Apply(SceneObject& object, const Value& node, const std::string& at);
    void Warn(const std::string& at, const std::string& mistake) const;
    void WarnOfField(const std::string& name, const SceneObject& object, const std::string& at) const;
    template <class T>
    T Read(const Value& value, const std::string& at, T otherwise = {});
    void CheckKeys(const RecordType& type, const Value& value, const std::string& at);
    std::optional<Vector2> Direction(const std::string& words, const std::string& at) const;

    // Objects: LayoutReader.cpp
    void UsePart(SceneObject& object, const Value& node, const std::string& at);
    void SetChildren(SceneObject& object, const Value& children, const std::string& at);
    void SetChanges(SceneObject& object, const Value& changes, const std::string& at);
    void SetValues(SceneObject& object, const Value& values, const std::string& at);
    void SetActive(SceneObject& object, const Value& active, const std::string& at);
    void SetLayer(SceneObject& object, const Value& layer, const std::string& at);
    void SetTag(SceneObject& object, const Value& tag, const std::string& at);
    Ptr<SceneObject> AddChild(SceneObject& parent, const Value& node, const std::string& at,
                              const std::vector<Ptr<SceneObject>>& known);
    void AddWidget(SceneObject& object, const Type& type, const Type* whole, const std::string& at);
    static const Type* WidgetOfPart(const std::string& address);
    const Type* WidgetType(const std::string& name, const std::string& at) const;
    static void AddMissing(SceneObject& object, const Type& wanted);
    void Point(SerializedField& field, SceneObject& object, const std::string& at);
    void PointTo(SerializedField& field, SceneObject& object, const Value& paths, const std::string& at);
    bool ReadField(SerializedField& field, const Value& value);

    // What a screen shows: LayoutLooks.cpp
    void SetPlace(SceneObject& object, const Value& value, const std::string& at);
    void SetColor(SceneObject& object, const Value& value, const std::string& at);
    void SetPlate(SceneObject& object, const Value& value, const std::string& at);
    void SetImage(SceneObject& object, const Value& value, const std::string& at);
    void SetFill(SceneObject& object, const Value& value, const std::string& at);
    void SetText(SceneObject& object, const Value& value, const std::string& at);
    void SetFont(SceneObject& object, const Value& value, const std::string& at);
    void SetAlpha(SceneObject& object, const Value& value, const std::string& at);
    void SetMask(SceneObject& object, const Value& value, const std::string& at);
    void SetLayout(SceneObject& object, const Value& value, const std::string& at);
    void SetElement(SceneObject& object, const Value& value, const std::string& at);
    void SetFit(SceneObject& object, const Value& value, const std::string& at);

    // What moves, and what stands in the scene: LayoutThings.cpp
    void SetComponents(SceneObject& object, const Value& value, const std::string& at);
    void SetAt(SceneObject& object, const Value& value, const std::string& at);
    void SetShape(SceneObject& object, const Value& value, const std::string& at);
    void SetAnimator(SceneObject& object, const Value& value, const std::string& at);
    void SetTimeline(SceneObject& object, const Value& value, const std::string& at);
    void CheckAnimator(const AnimatorControllerData& data, const std::string& at) const;

    std::shared_ptr<const LayoutText> _file;
    LayoutNames _names;
    std::vector<Ptr<SceneObject>> _strangers;  // whose class isn't here, so that any value may be theirs
};

std::string Below(const std::string& at, std::string_view key);

template <class T>
T LayoutReader::Read(const Value& value, const std::string& at, T otherwise) {
    if constexpr (DescribedRecord<T>) CheckKeys(T::DescribeRecord(), value, at);
    try {
        return ReadJson<T>(WriteJson(value));
    } catch (const Exception& error) {
        Warn(at, error.Message());
        return otherwise;
    }
}

// Gives a new object the looks of its type, when that is a template with a file of its own.
bool DressAsTemplate(SceneObject& object, const Type& type);

}  // namespace platform
