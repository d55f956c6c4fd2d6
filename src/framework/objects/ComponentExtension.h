#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/objects/SceneTarget.h"
#include "platform/scene/EngineScene.h"

namespace platform {
class Animator;
class Toggle;
class ToggleGroup;
}  // namespace platform

// What game code does with scene objects all the time. Each function takes the object itself or one of its
// components, and does nothing, or finds nothing, when that is gone.
namespace game {

// Components ----------------------------------------------------------------------------------------------

// The one that is there, or a new one. The callbacks run only around an addition.
template <class T>
Ptr<T> GetAddComponent(const SceneTarget& obj,
                       const std::function<void(const Ptr<SceneObject>&)>& onPreAddComponent = nullptr,
                       const std::function<void(const Ptr<T>&)>& onPostAddComponent = nullptr) {
    if (!obj) return nullptr;
    if (auto found = obj->GetComponent<T>()) return found;
    if (onPreAddComponent) onPreAddComponent(obj.Get());
    auto added = obj->AddComponent<T>();
    if (onPostAddComponent) onPostAddComponent(added);
    return added;
}
Ptr<Component> GetAddComponent(
    const SceneTarget& obj, const Type& componentType,
    const std::function<void(const Ptr<SceneObject>&)>& onPreAddComponent = nullptr,
    const std::function<void(const Ptr<Component>&)>& onPostAddComponent = nullptr);
template <class T>
bool HasComponent(const SceneTarget& obj) {
    return obj && obj->GetComponent<T>();
}
// On the child of that name.
template <class T>
Ptr<T> FindComponent(const SceneTarget& self, std::string_view name) {
    const auto child = self ? self->Find(name) : nullptr;
    return child ? child->GetComponent<T>() : nullptr;
}
template <class T>
Ptr<T> GetComponentInParent(const SceneTarget& obj, bool includeInactive = false) {
    return obj ? obj->GetComponentInParent<T>(includeInactive) : nullptr;
}
template <class T>
std::vector<Ptr<T>> GetComponentsInChildrenWithoutSelf(const SceneTarget& self,
                                                       bool includeInactive = false) {
    std::vector<Ptr<T>> all;
    if (!self || (!includeInactive && !self->IsActiveInHierarchy())) return all;
    for (const auto& child : self->Children()) child->CollectInChildren(all, includeInactive);
    return all;
}
template <class T>
void RemoveComponent(const SceneTarget& self) {
    if (self) Destroy(self->GetComponent<T>());
}
template <class T>
void RemoveComponentImmediate(const SceneTarget& self) {
    if (self) DestroyNow(self->GetComponent<T>());
}
template <class T>
void RemoveComponents(const SceneTarget& self) {
    if (!self) return;
    for (const auto& component : self->GetComponents<T>()) Destroy(component);
}
// Of active ones, and of the object itself.
template <class T>
void RemoveComponentsInChildren(const SceneTarget& self) {
    if (!self) return;
    for (const auto& component : self->GetComponentsInChildren<T>()) Destroy(component);
}
template <class T>
Ptr<T> ReAddingComponent(const SceneTarget& self) {
    RemoveComponentImmediate<T>(self);
    return self ? self->AddComponent<T>() : nullptr;
}
// What a template or an animation can set, and what the component copies itself. References go to the same
// objects.
void CopyComponentState(Component& component, const Component& source);
// Added when it is missing.
template <class T>
Ptr<T> CopyComponent(const SceneTarget& obj, const Ptr<T>& source) {
    const auto component = source ? GetAddComponent<T>(obj) : nullptr;
    if (component) CopyComponentState(*component, *source);
    return component;
}
void DestroyGO(const Ptr<Component>& self);  // the component's scene object

// The tree ------------------------------------------------------------------------------------------------

Ptr<Transform> FindTransform(const SceneTarget& self, std::string_view name);
using platform::FindSceneObject;  // by the name alone: in all scenes
Ptr<SceneObject> FindSceneObject(const SceneTarget& self, std::string_view name);
// Each object looks among its own children, by "A/B" as well, before its children look among theirs.
Ptr<SceneObject> FindDeepChild(const SceneTarget& self, std::string_view name);
Ptr<SceneObject> FindDeepParent(const SceneTarget& self, std::string_view name);  // the nearest one above
// "Root/Arm/Hand"; 0 names all parents.
std::string GetFullName(const SceneTarget& self, int parentLimit = 0);

// Everything below, parents first. The callbacks may change the tree.
std::vector<Ptr<SceneObject>> GetChildren(const SceneTarget& self, bool includeInactive = false);
std::vector<Ptr<SceneObject>> GetChildrenWithoutGrandchildren(const SceneTarget& self,
                                                              bool includeInactive = false);
std::vector<Ptr<Transform>> GetAllChild(const SceneTarget& parent);  // also inactive ones
using SceneObjectAction = std::function<void(const Ptr<SceneObject>&)>;
void ExecuteChildren(const SceneTarget& self, const SceneObjectAction& callback,
                     bool includeInactive = false);
void ExecuteChildrenWithoutGrandchildren(const SceneTarget& self, const SceneObjectAction& callback,
                                         bool includeInactive = false);

// Without a parent it becomes a root and stays where it is.
void SetParent(const SceneTarget& self, const SceneTarget& parent, bool worldPositionStays = false);
bool HasChild(const SceneTarget& self);
bool HasParent(const SceneTarget& self);
Ptr<SceneObject> GetChild(const SceneTarget& self, int index);  // throws when there is no such child
Ptr<SceneObject> GetParent(const SceneTarget& self);
Ptr<SceneObject> GetRoot(const SceneTarget& self);

// The object at the end of a path of names from the roots; what is missing is made, and told in its order.
Ptr<SceneObject> GetCreateSceneObjectPath(std::string_view pathName, std::string_view separator,
                                          std::vector<Ptr<SceneObject>>* createAllList = nullptr);
std::vector<Ptr<SceneObject>> FindRootObject();  // the active ones of all scenes

// An object that the check refuses keeps its layer, and its children are still asked.
using SceneObjectCheck = std::function<bool(SceneObject&)>;
void SetLayerRecursively(const SceneTarget& self, int layer, const SceneObjectCheck& checkFunc = nullptr);
void SetLayerRecursively(const SceneTarget& self, std::string_view layerName,
                         const SceneObjectCheck& checkFunc = nullptr);
void SetTagRecursively(const SceneTarget& self, const std::string& tag);
void DestroySelf(const SceneTarget& self);
void DestroySelfImmediate(const SceneTarget& self);

// Placement -----------------------------------------------------------------------------------------------

void SetPosition(const SceneTarget& tf, float x, float y, float z);
void SetPositionY(const SceneTarget& tf, float y);
void SetLocalPosition(const SceneTarget& tf, const Vector3& pos);
inline void SetLocalPosition(const SceneTarget& tf, float x, float y, float z) {
    SetLocalPosition(tf, Vector3{x, y, z});
}
void SetLocalScale(const SceneTarget& tf, float value);
void AddEulerAnglesY(const SceneTarget& tf, float y);
void ToLossyScale(const SceneTarget& self, const Vector3& scale);  // its scale in the world
void ResetLocal(const SceneTarget& self);

// Widgets -------------------------------------------------------------------------------------------------

bool IsCurrentStateFinished(const Ptr<platform::Animator>& animator);
const std::vector<Ptr<platform::Toggle>>& GetToggles(const Ptr<platform::ToggleGroup>& toggleGroup);

}  // namespace game
