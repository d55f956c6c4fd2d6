#pragma once

#include <functional>
#include <span>
#include <string>

#include "platform/scene/SceneObject.h"
#include "platform/template/Serialized.h"

namespace platform {

// What an address stands for: a scene object with one main component whose serialised fields are filled.
class TemplateInfo {
public:
    TemplateInfo(std::string_view address, const Type& type);

    const std::string& Address() const { return _address; }
    const Type& MainType() const { return _type; }

    static const TemplateInfo* Find(std::string_view address);
    static std::vector<const TemplateInfo*> All();                     // sorted by address
    static std::span<const TemplateInfo* const> Of(const Type& type);  // that have it as their main one

private:
    std::string _address;
    const Type& _type;
};

// Registers a template: static const Template<UILayoutMenu>
// s_template{"Prefabs/UI/OutGame/Title/UI_Layout_Title"};
template <class T>
class Template : public TemplateInfo {
public:
    explicit Template(std::string_view address) : TemplateInfo(address, DescribedType<T>()) {}
};

// Makes a type known by name, so that templates can have components of it below their main one, and fields
// can refer to it when it is only the base of others.
template <class T>
struct ComponentType {
    ComponentType() { DescribedType<T>(); }
};

// Gives a new instance its looks: placement, widgets, texts, values. Called while the object is still
// inactive, with every reference that the dresser left empty filled afterwards by a plain child object. Files
// alone make objects too, without a template; false when there is neither.
using TemplateDresser =
    std::function<bool(const std::string& address, const TemplateInfo* info, SceneObject& root)>;
void SetTemplateDresser(TemplateDresser dresser);

// A new object from a template or a file, below the parent or as a root; none when the address is unknown.
// All fields are filled before the first hook runs. Inactive ones wait for SetActive(true).
Ptr<SceneObject> Instantiate(std::string_view address, Ptr<SceneObject> parent = nullptr, bool active = true);
template <class T>
Ptr<T> Instantiate(std::string_view address, Ptr<SceneObject> parent = nullptr, bool active = true) {
    const auto object = Instantiate(address, parent, active);
    return object ? object->GetComponentInChildren<T>(true) : nullptr;
}

// A copy of an object with all below it, named "NAME(Clone)". References inside the tree point into the copy.
Ptr<SceneObject> Clone(const SceneObject& original, Ptr<SceneObject> parent = nullptr);

// Fills the references that are still empty with new child objects named after their fields.
void FillEmptyReferences(SceneObject& root);

}  // namespace platform
