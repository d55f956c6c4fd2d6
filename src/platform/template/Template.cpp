#include "platform/template/Template.h"

#include <algorithm>
#include <map>
#include <vector>

#include "platform/collection/ScratchList.h"
#include "platform/log/Log.h"
#include "platform/scene/Transform.h"

namespace platform {

namespace {

const ComponentType<SceneObject> s_sceneObjectType;  // fields may refer to one

using TemplateTable = std::map<std::string_view, const TemplateInfo*>;
TemplateTable& AllTemplates() {
    static auto* all = new TemplateTable;  // filled by static objects of other sources
    return *all;
}

using TemplatesByType = std::unordered_map<const Type*, std::vector<const TemplateInfo*>>;
TemplatesByType& ByType() {
    static auto* all = new TemplatesByType;
    return *all;
}

TemplateDresser s_dresser;
constexpr int c_maximumDepth = 8;  // a component that refers to its own kind would go on for ever

template <class F>
void EachField(const Object& object, F f) {
    for (auto* member = object.FirstMember(); member; member = member->Next()) {
        if (member->Kind() == MemberKind::Serialized) f(static_cast<SerializedField&>(*member));
    }
}

Ptr<Object> MakeReferred(const SerializedField& field, SceneObject& parent, const std::string& name,
                         int depth);

// What is made here isn't seen, so a file should name all that the code uses.
void FillEmpty(SceneObject& object, int depth, std::string_view file = {}) {
    const auto components = object.Components();
    for (const auto& component : components) {
        if (!component) continue;
        EachField(*component, [&](SerializedField& field) {
            if (field.Shape() != FieldShape::Reference || field.IsOptional() || field.References().front() ||
                depth >= c_maximumDepth)
                return;
            if (!file.empty()) {
                Log::Warning("The template " + std::string(file) + " finds no '" + std::string(field.Name()) +
                             "' for '" + object.Name() + "' in its file");
            }
            const auto made = MakeReferred(field, object, std::string(field.Name()), depth + 1);
            if (made) field.SetReferences({made});
        });
    }
    for (size_t i = 0; i < object.ChildCount(); ++i) FillEmpty(*object.Child(i), depth + 1, file);
}

Ptr<Object> MakeReferred(const SerializedField& field, SceneObject& parent, const std::string& name,
                         int depth) {
    const auto& type = field.ValueType();
    if (&type != &TypeOf<SceneObject>() && !type.IsCreatable()) {
        Log::Warning("No component type '" + std::string(type.FullName()) + "' for the field '" + name +
                     "' of '" + parent.Name() + "'");
        return nullptr;
    }
    const auto child = SceneObject::CreateInactive(name, &parent);
    child->SetLayer(parent.Layer());
    Ptr<Object> made = child;
    if (&type == &TypeOf<Transform>()) {
        made = child->GetTransform();
    } else if (&type != &TypeOf<SceneObject>()) {
        made = child->AddComponent(type);
    }
    child->SetActive(true);
    return made;
}

// Original and copy of each object and component in the tree, parents first.
struct CopiedObject {
    Life* original;
    Ptr<Object> copy;
};
struct Copies {
    // The latter so that references can be pointed into the copy.
    std::vector<CopiedObject> inOrder, byOriginal;
    Ptr<SceneObject> root;
    size_t next = 0;

    void Sort() {
        byOriginal.assign(inOrder.begin(), inOrder.end());
        std::ranges::sort(byOriginal, {}, &CopiedObject::original);
    }
    const Ptr<Object>* Find(Life* original) const {
        const auto found = std::ranges::lower_bound(byOriginal, original, {}, &CopiedObject::original);
        return found == byOriginal.end() || found->original != original ? nullptr : &found->copy;
    }
};

Ptr<SceneObject> CopyTree(const SceneObject& original, Ptr<SceneObject> parent, Copies& copies) {
    const auto copy = SceneObject::CreateInactive(original.Name(), parent);
    if (!copies.root) copies.root = copy;
    copy->SetLayer(original.Layer());
    copy->SetTag(original.Tag());
    copies.inOrder.push_back({original.GetLife(), copy});
    for (const auto& component :
         original.Components()) {                     // of an object that is ending, also those that have
        const auto transform = copy->GetTransform();  // there from the start, mostly of the right kind
        const bool isThere = &component->GetType() == &transform->GetType();
        const Ptr<Component> made =
            isThere ? Ptr<Component>(transform) : copy->AddComponent(component->GetType());
        copies.inOrder.push_back({component->GetLife(), made});
    }
    for (const auto& child : original.Children()) {
        if (child != copies.root) CopyTree(*child, copy, copies);  // the copy may lie below its original
    }
    return copy;
}

SerializedField* NextField(Member* member) {
    while (member && member->Kind() != MemberKind::Serialized) member = member->Next();
    return static_cast<SerializedField*>(member);
}

void CopyFields(const Component& original, Component& copy, const Copies& copies) {
    auto* target = NextField(copy.FirstMember());
    for (auto* field = NextField(original.FirstMember()); field && target;
         field = NextField(field->Next()), target = NextField(target->Next())) {
        if (field->Shape() == FieldShape::Value) {
            target->CopyValue(*field);
            continue;
        }
        auto references = field->References();
        for (auto& reference : references) {
            if (const auto* found = copies.Find(reference.GetLife())) reference = *found;
        }
        target->SetReferences(references);
    }
}

void FinishCopy(const SceneObject& original, Copies& copies) {
    ++copies.next;  // the object itself
    for (const auto& component : original.Components()) {
        auto& target = static_cast<Component&>(*copies.inOrder[copies.next++].copy);
        CopyFields(*component, target, copies);
        target.CopyState(*component);
        target.SetEnabled(component->IsEnabled());
    }
    for (const auto& child : original.Children()) {
        if (child != copies.root) FinishCopy(*child, copies);
    }
}

void ActivateLike(const SceneObject& original, SceneObject& copy) {
    for (size_t i = 0; i < copy.ChildCount() && i < original.ChildCount(); ++i) {
        ActivateLike(*original.Child(i), *copy.Child(i));
    }
    copy.SetActive(original.IsActiveSelf());
}

}  // namespace

TemplateInfo::TemplateInfo(std::string_view address, const Type& type) : _address(address), _type(type) {
    AllTemplates()[_address] = this;
    ByType()[&type].push_back(this);
}

const TemplateInfo* TemplateInfo::Find(std::string_view address) {
    const auto found = AllTemplates().find(address);
    return found == AllTemplates().end() ? nullptr : found->second;
}

std::vector<const TemplateInfo*> TemplateInfo::All() {
    std::vector<const TemplateInfo*> all;
    for (const auto& [address, info] : AllTemplates()) all.push_back(info);
    return all;
}

std::span<const TemplateInfo* const> TemplateInfo::Of(const Type& type) {
    const auto found = ByType().find(&type);
    if (found == ByType().end()) return {};
    return found->second;
}

void SetTemplateDresser(TemplateDresser dresser) { s_dresser = std::move(dresser); }

void FillEmptyReferences(SceneObject& root) { FillEmpty(root, 0); }

Ptr<SceneObject> Instantiate(std::string_view address, Ptr<SceneObject> parent, bool active) {
    const auto* info = TemplateInfo::Find(address);
    if (!info && !s_dresser) return nullptr;
    const auto root =
        SceneObject::CreateInactive(std::string(address.substr(address.rfind('/') + 1)), parent);
    if (parent) root->SetLayer(parent->Layer());
    if (info) root->AddComponent(info->MainType());
    const bool isDressed = s_dresser && s_dresser(std::string(address), info, *root);
    if (!isDressed && !info) {
        DestroyNow(root);
        return nullptr;
    }
    FillEmpty(*root, 0, isDressed ? address : "");
    if (active) root->SetActive(true);
    return root;
}

Ptr<SceneObject> Clone(const SceneObject& original, Ptr<SceneObject> parent) {
    Copies copies;
    const auto copy = CopyTree(original, parent, copies);
    copy->SetName(original.Name() + "(Clone)");
    copies.Sort();
    FinishCopy(original, copies);
    ActivateLike(original, *copy);
    return copy;
}

}  // namespace platform
