/*
 * Finds the parts of a model by name and turns the object above its root for a while. SetupBoneMap
 * walks the tree once into a map and notes that object's rotation. GetBone then reads the map
 * after swapping the name, and a restore goes back to the noted rotation, so the setup has to run
 * before either of them.
 */
#include "ui/common/ModelSetting.h"

#include "platform/template/Template.h"

namespace game::ui {

namespace {

const ComponentType<ModelSetting> s_modelSetting;
const ComponentType<CharacterModelSetting> s_characterModelSetting;
const ComponentType<OrnamentModelSetting> s_ornamentModelSetting;

void AddBones(SceneObject& object, const std::string& path,
              std::unordered_map<std::string, Ptr<Transform>>& bones) {
    // With two parts called hand below body, the first one met is found as hand, the second by its
    // path, such as body/right/hand. A later part with that same path takes the entry over.
    if (!bones.emplace(object.Name(), object.GetTransform()).second) bones[path] = object.GetTransform();
    for (const auto& child : object.Children()) AddBones(*child, path + "/" + child->Name(), bones);
}

}  // namespace

Ptr<Transform> ModelSetting::ModelRoot() const {
    return _effectRoot.GetComponent(GetSceneObject(), ModelRootObjName(), nullptr,
                                    ComponentCacheFlag::FindDeepChild);
}
Ptr<Transform> ModelSetting::ModelParent() const {
    const auto root = ModelRoot();
    const auto parent = root ? root->GetSceneObject()->Parent() : nullptr;
    return parent ? parent->GetTransform() : nullptr;
}

void ModelSetting::SetupBoneMap() {
    // Besides the wasted walk, a second run would take a rotation that was set in the meantime for
    // the original one.
    if (!_boneMap.empty() || !GetSceneObject()) return;
    AddBones(*GetSceneObject(), Name(), _boneMap);
    const auto parent = ModelParent();
    _originalRotationModelParent = parent ? parent->LocalRotation() : Quaternion::Identity;
}

Ptr<Transform> ModelSetting::GetBone(std::string_view boneName) const {
    const auto bone = _boneMap.find(GetBoneReplaceName(boneName));
    return bone == _boneMap.end() ? nullptr : bone->second;
}
std::string ModelSetting::GetBoneReplaceName(std::string_view name) const {
    std::string_view replaced = name;
    for (const auto& [wanted, other] : ReplaceNames()) {
        // Compares with the name as it was given, so replacements don't chain; of several pairs
        // for one name the last counts.
        if (wanted == name) replaced = other;
    }
    return std::string(replaced);
}

bool ModelSetting::SetLocalRotation_ModelParent(const Quaternion& rotation) {
    const auto parent = ModelParent();
    if (parent) parent->SetLocalRotation(rotation);
    return bool(parent);
}
void ModelSetting::RestoreRotation_ModelParent() {
    SetLocalRotation_ModelParent(_originalRotationModelParent);
}
AutoReleaseHandle ModelSetting::AutoReleaseSetLocalRotation_ModelParent(const Quaternion& rotation) {
    if (!_rotations) {
        _rotations = std::make_shared<AutoReleaseProvider<Quaternion>>(
            AutoValidationAdapter(this),
            [this](const Quaternion& wanted) { SetLocalRotation_ModelParent(wanted); },
            [this](const Quaternion&) { RestoreRotation_ModelParent(); });
    }
    return _rotations->CreateAutoRelease(rotation);
}

std::vector<Ptr<Transform>> ModelSetting::EnumerateAllDirectlyBelowBone() const {
    const auto root = ModelRoot();
    return root ? std::vector{root} : std::vector<Ptr<Transform>>();
}
std::vector<Ptr<Transform>> ModelSetting::BonesOf(std::span<const std::string_view> names) const {
    std::vector<Ptr<Transform>> bones;
    for (const auto name : names) {
        // Missing names are left out, so a position in the result need not match the one in names.
        if (const auto bone = GetBone(name)) bones.push_back(bone);
    }
    return bones;
}

}  // namespace game::ui
