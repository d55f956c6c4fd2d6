/*
 * Implements the helpers that look up, walk and change scene objects, their components and their
 * transforms. Most functions test their target first, so a missing object gives null, an empty
 * list or no action, whereas a bad child index or an unknown layer name throws. The walks build on
 * each other: AddDescendants fills the list for GetChildren, which GetAllChild and ExecuteChildren
 * then use. Nothing is kept between calls.
 */
#include "framework/objects/ComponentExtension.h"

#include "platform/animation/Animator.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/Layers.h"
#include "platform/template/Serialized.h"
#include "platform/text/Text.h"
#include "platform/widget/Toggle.h"

namespace game {

namespace {

// Adds each child before its own descendants. Without includeInactive, an inactive child is
// skipped together with everything below it, because the recursion is never reached.
void AddDescendants(const SceneObject& parent, bool includeInactive, std::vector<Ptr<SceneObject>>& all) {
    for (const auto& child : parent.Children()) {
        if (!includeInactive && !child->IsActiveInHierarchy()) continue;
        all.push_back(child);
        AddDescendants(*child, includeInactive, all);
    }
}

}  // namespace

Ptr<Component> GetAddComponent(const SceneTarget& obj, const Type& componentType,
                               const std::function<void(const Ptr<SceneObject>&)>& onPreAddComponent,
                               const std::function<void(const Ptr<Component>&)>& onPostAddComponent) {
    if (!obj) return nullptr;
    for (const auto& component : obj->Components()) {
        // The first match in component order wins, and an instance of a derived type should count
        // as one, so the result need not be exactly componentType.
        if (component && componentType.IsInstance(*component)) return component;
    }
    if (onPreAddComponent) onPreAddComponent(obj.Get());
    const auto added = obj->AddComponent(componentType);
    if (onPostAddComponent) onPostAddComponent(added);
    return added;
}

// Pairs the serialized fields of both components by position, not by name, so the two should be of
// the same type. If one has fewer such fields, the copy stops at the shorter list.
void CopyComponentState(Component& component, const Component& source) {
    // Returns the given member itself if it is serialized, else the next one that is, or null at
    // the end. That is why the loop below passes Next() and not the current field.
    const auto nextField = [](Member* member) {
        while (member && member->Kind() != MemberKind::Serialized) member = member->Next();
        return static_cast<SerializedField*>(member);
    };
    auto* target = nextField(component.FirstMember());
    for (auto* field = nextField(source.FirstMember()); field && target;
         field = nextField(field->Next()), target = nextField(target->Next())) {
        if (field->Shape() == FieldShape::Value) {
            target->CopyValue(*field);
        } else {
            // Anything but a plain value is copied as references, so both components then point to
            // the same objects.
            target->SetReferences(field->References());
        }
    }
    component.CopyState(source);
}

void DestroyGO(const Ptr<Component>& self) { DestroySelf(self); }

Ptr<Transform> FindTransform(const SceneTarget& self, std::string_view name) {
    const auto child = FindSceneObject(self, name);
    return child ? child->GetTransform() : nullptr;
}

Ptr<SceneObject> FindSceneObject(const SceneTarget& self, std::string_view name) {
    return self ? self->Find(name) : nullptr;
}

// Goes down one branch completely before it tries the next, so the result need not be the nearest
// match. With A/X/Hand and B/Hand below self, and A before B, "Hand" gives the one under X.
Ptr<SceneObject> FindDeepChild(const SceneTarget& self, std::string_view name) {
    if (!self) return nullptr;
    if (auto found = self->Find(name)) return found;
    for (const auto& child : self->Children()) {
        if (auto found = FindDeepChild(child, name)) return found;
    }
    return nullptr;
}

Ptr<SceneObject> FindDeepParent(const SceneTarget& self, std::string_view name) {
    // Starts at the parent, so self is never the result, even when its own name matches.
    auto parent = GetParent(self);
    while (parent && parent->Name() != name) parent = parent->Parent();
    return parent;
}

std::string GetFullName(const SceneTarget& self, int parentLimit) {
    if (!self) return {};
    auto name = self->Name();
    int count = 0;
    for (auto parent = self->Parent(); parent; parent = parent->Parent()) {
        // The limit counts parents, not the object itself: for Root/Arm/Hand a limit of 1 adds
        // Arm, then stops at Root with count 2, giving "Arm/Hand". A negative limit works like 0.
        if (parentLimit > 0 && ++count > parentLimit) break;
        name = parent->Name() + "/" + name;
    }
    return name;
}

std::vector<Ptr<SceneObject>> GetChildren(const SceneTarget& self, bool includeInactive) {
    std::vector<Ptr<SceneObject>> all;
    if (self) AddDescendants(*self.Get(), includeInactive, all);
    return all;
}

std::vector<Ptr<SceneObject>> GetChildrenWithoutGrandchildren(const SceneTarget& self, bool includeInactive) {
    std::vector<Ptr<SceneObject>> children;
    if (!self) return children;
    for (const auto& child : self->Children()) {
        if (includeInactive || child->IsActiveInHierarchy()) children.push_back(child);
    }
    return children;
}

std::vector<Ptr<Transform>> GetAllChild(const SceneTarget& parent) {
    std::vector<Ptr<Transform>> all;
    for (const auto& child : GetChildren(parent, true)) all.push_back(child->GetTransform());
    return all;
}

void ExecuteChildren(const SceneTarget& self, const SceneObjectAction& callback, bool includeInactive) {
    // The list is complete before the first callback runs, so a callback that adds or moves
    // children doesn't disturb the loop, and objects it adds are not visited.
    for (const auto& child : GetChildren(self, includeInactive)) callback(child);
}

void ExecuteChildrenWithoutGrandchildren(const SceneTarget& self, const SceneObjectAction& callback,
                                         bool includeInactive) {
    for (const auto& child : GetChildrenWithoutGrandchildren(self, includeInactive)) callback(child);
}

void SetParent(const SceneTarget& self, const SceneTarget& parent, bool worldPositionStays) {
    // Without a parent the flag is forced to true, whatever the caller passed.
    if (self) self->SetParent(parent.Get(), worldPositionStays || !parent);
}

bool HasChild(const SceneTarget& self) { return self && self->ChildCount() > 0; }
bool HasParent(const SceneTarget& self) { return self && self->Parent(); }

Ptr<SceneObject> GetChild(const SceneTarget& self, int index) {
    if (!self) return nullptr;
    // Checked while still signed, since -1 cast to size_t would become a huge index. A missing
    // self gives null instead of an exception.
    if (index < 0 || index >= static_cast<int>(self->ChildCount())) {
        throw ArgumentOutOfRangeException("'" + self->Name() + "' has no child " + std::to_string(index));
    }
    return self->Child(static_cast<size_t>(index));
}

Ptr<SceneObject> GetParent(const SceneTarget& self) { return self ? self->Parent() : nullptr; }

// An object without a parent is its own root.
Ptr<SceneObject> GetRoot(const SceneTarget& self) {
    auto root = self.Get();
    while (root && root->Parent()) root = root->Parent();
    return root;
}

// Walks the path part by part and creates what it doesn't find under the object reached so far. If
// A exists without children, "A/B/C" split at "/" creates B, then C, lists them in that order and
// returns C. The list is cleared first, so it ends up empty when the whole path was there.
Ptr<SceneObject> GetCreateSceneObjectPath(std::string_view pathName, std::string_view separator,
                                          std::vector<Ptr<SceneObject>>* createAllList) {
    if (createAllList) createAllList->clear();
    Ptr<SceneObject> current;
    for (const auto part : Split(pathName, separator)) {
        const std::string name(part);
        // Only the first part is looked up from the roots; each later part is sought below the
        // object before it.
        auto next = current ? current->Find(name) : platform::FindSceneObject("/" + name);
        if (!next) {
            next = SceneObject::Create(name, current);
            if (createAllList) createAllList->push_back(next);
        }
        current = next;
    }
    return current;
}

std::vector<Ptr<SceneObject>> FindRootObject() {
    std::vector<Ptr<SceneObject>> roots;
    for (const auto& scene : EngineScene::All()) {
        for (const auto& root : scene->Roots()) {
            if (root->IsActiveInHierarchy()) roots.push_back(root);
        }
    }
    return roots;
}

void SetLayerRecursively(const SceneTarget& self, int layer, const SceneObjectCheck& checkFunc) {
    if (self) Layers::SetTree(*self.Get(), layer, checkFunc);
}

void SetLayerRecursively(const SceneTarget& self, std::string_view layerName,
                         const SceneObjectCheck& checkFunc) {
    const int layer = Layers::FromName(layerName);
    // The name is resolved before self is tested, so an unknown layer throws even when the object
    // is gone.
    if (layer < 0) throw ArgumentException("There is no layer '" + std::string(layerName) + "'");
    SetLayerRecursively(self, layer, checkFunc);
}

void SetTagRecursively(const SceneTarget& self, const std::string& tag) {
    if (self) self->Each([&](SceneObject& object) { object.SetTag(tag); });
}

void DestroySelf(const SceneTarget& self) { Destroy(self.Get()); }
void DestroySelfImmediate(const SceneTarget& self) { DestroyNow(self.Get()); }

void SetPosition(const SceneTarget& tf, float x, float y, float z) {
    if (tf) tf->GetTransform()->SetPosition({x, y, z});
}

void SetPositionY(const SceneTarget& tf, float y) {
    if (!tf) return;
    // Reads the world position and writes x and z back unchanged, so only the height moves.
    const auto position = tf->GetTransform()->Position();
    SetPosition(tf, position.x, y, position.z);
}

void SetLocalPosition(const SceneTarget& tf, const Vector3& pos) {
    if (tf) tf->GetTransform()->SetLocalPosition(pos);
}

void SetLocalScale(const SceneTarget& tf, float value) {
    if (tf) tf->GetTransform()->SetLocalScale({value, value, value});
}

void AddEulerAnglesY(const SceneTarget& tf, float y) {
    if (!tf) return;
    const auto transform = tf->GetTransform();
    transform->SetEulerAngles(transform->EulerAngles() + Vector3{0, y, 0});
}

void ToLossyScale(const SceneTarget& self, const Vector3& scale) {
    if (self) self->GetTransform()->SetLossyScale(scale);
}

void ResetLocal(const SceneTarget& self) {
    if (self) self->GetTransform()->ResetLocal();
}

// While a transition runs the answer is false, even if the current state has played through. The
// animator is used without a test, so the caller must pass a live one.
bool IsCurrentStateFinished(const Ptr<Animator>& animator) {
    return animator->CurrentState().normalizedTime >= 1 && !animator->IsInTransition();
}

// The list is handed out by reference, so the group must outlive its use.
const std::vector<Ptr<Toggle>>& GetToggles(const Ptr<ToggleGroup>& toggleGroup) {
    return toggleGroup->Toggles();
}

}  // namespace game
