#pragma once

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "framework/core/ComponentCache.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/math/Quaternion.h"
#include "platform/scene/Transform.h"

namespace game::ui {

// Stands on a model and knows its parts by name: where effects are attached, cameras aim and drops fall.
class ModelSetting : public Component {
public:
    Ptr<Transform> Root() const { return GetTransform(); }
    Ptr<Transform> ModelRoot() const;    // none when the model has none
    Ptr<Transform> ModelParent() const;  // what the model root lies below

    // Once, when it wakes up or when somebody needs it before that. What is added to the model later is not
    // found.
    void SetupBoneMap();
    // The first part of the name; later ones by their path from the model's own name on.
    Ptr<Transform> GetBone(std::string_view boneName) const;
    std::string GetBoneReplaceName(std::string_view name) const;

    bool SetLocalRotation_ModelParent(const Quaternion& rotation);  // false without one
    void RestoreRotation_ModelParent();
    // While the first of several handles and others are held, its rotation counts.
    [[nodiscard]] AutoReleaseHandle AutoReleaseSetLocalRotation_ModelParent(const Quaternion& rotation);

    virtual std::vector<Ptr<Transform>> EnumerateAllDirectlyBelowBone() const;

protected:
    // Empty when the model is the object itself.
    virtual std::string_view ModelRootObjName() const { return "model"; }
    // Names that stand for others.
    virtual std::vector<std::pair<std::string_view, std::string_view>> ReplaceNames() const { return {}; }

    void OnCreated() override { SetupBoneMap(); }
    std::vector<Ptr<Transform>> BonesOf(std::span<const std::string_view> names) const;  // those that exist

private:
    mutable GetComponentCache<Transform> _effectRoot;
    Quaternion _originalRotationModelParent;
    std::unordered_map<std::string, Ptr<Transform>> _boneMap;
    std::shared_ptr<AutoReleaseProvider<Quaternion>> _rotations;
};

class CharacterModelSetting final : public ModelSetting {
public:
    enum class Locator { Model, Effect, EffectTop, RootJT, Attack, Face };
    static constexpr std::array<std::string_view, 6> BoneNameArray{"model",  "loc_effect", "loc_effect_top",
                                                                   "rootJT", "loc_attack", "loc_face"};

    using ModelSetting::GetBone;
    Ptr<Transform> GetBone(Locator locator) const { return GetBone(BoneNameArray[size_t(locator)]); }
    std::vector<Ptr<Transform>> EnumerateAllLocatorBone() const { return BonesOf(BoneNameArray); }
    std::vector<Ptr<Transform>> EnumerateAllDirectlyBelowBone() const override {
        return BonesOf(BoneNameArray);
    }
};

class OrnamentModelSetting final : public ModelSetting {
public:
    enum class Locator { Model, Effect };
    static constexpr std::array<std::string_view, 2> BoneNameArray{"model", "loc_effect"};

    using ModelSetting::GetBone;
    Ptr<Transform> GetBone(Locator locator) const { return GetBone(BoneNameArray[size_t(locator)]); }
    std::vector<Ptr<Transform>> EnumerateAllLocatorBone() const { return BonesOf(BoneNameArray); }
    std::vector<Ptr<Transform>> EnumerateAllDirectlyBelowBone() const override {
        return BonesOf(BoneNameArray);
    }

protected:
    std::string_view ModelRootObjName() const override { return {}; }
};

}  // namespace game::ui
