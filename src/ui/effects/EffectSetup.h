#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "framework/objects/SceneTarget.h"
#include "ui/common/ModelSetting.h"
#include "ui/effects/EffectInfo.h"

namespace game::ui {

// What happens while an effect is made, and once it plays.
struct EffectSetupParam {
    struct PreSetupParam {
        Ptr<IEffectController> EffectController;
        Ptr<IEffectControlModule> ControlModule;  // may be none
    };
    using PostActionFunc = std::function<void(const EffectInfoRef&)>;
    using PreSetup = std::function<void(const PreSetupParam&)>;

    PostActionFunc PostAction;
    PreSetup PreSetupFunc;
    std::vector<std::string> PathFormatParams;  // for "{0}", "{1}" ... in the effect's path

    static EffectSetupParam Create(PostActionFunc postAction, PreSetup preSetupFunc = nullptr,
                                   std::vector<std::string> pathFormatParams = {}) {
        return {std::move(postAction), std::move(preSetupFunc), std::move(pathFormatParams)};
    }
    static EffectSetupParam Create_PreSetupFunc(PreSetup preSetupFunc) {
        return {nullptr, std::move(preSetupFunc), {}};
    }
    static EffectSetupParam Create_PathFormat(std::vector<std::string> pathFormatParams) {
        return {nullptr, nullptr, std::move(pathFormatParams)};
    }
    // The same with a function that comes before the caller's own.
    static EffectSetupParam PreAdd_PreSetupFunc(const std::optional<EffectSetupParam>& source,
                                                PreSetup preSetupFunc);
};

// Where an effect belongs: an object, and the model whose parts it looks for.
struct EffectTarget {
    Ptr<SceneObject> Target;
    Ptr<game::ui::ModelSetting> ModelSetting;

    EffectTarget() = default;
    explicit EffectTarget(const SceneTarget& target, Ptr<game::ui::ModelSetting> modelSetting = nullptr)
        : Target(target.Get()), ModelSetting(std::move(modelSetting)) {}

    static const EffectTarget Invalid;
    static EffectTarget CreateWithGetComponent(const SceneTarget& target);  // the first model that is on
    bool IsValid() const { return bool(Target); }
};

struct EffectTargetHelper {
    static bool IsValidTarget(const std::optional<EffectTarget>& target) { return target && target->Target; }
    static Ptr<SceneObject> GetTarget(const std::optional<EffectTarget>& target) {
        return IsValidTarget(target) ? target->Target : nullptr;
    }
    static bool IsValidModelSetting(const std::optional<EffectTarget>& target) {
        return target && target->ModelSetting;
    }
    static Ptr<ModelSetting> GetModelSetting(const std::optional<EffectTarget>& target) {
        return IsValidModelSetting(target) ? target->ModelSetting : nullptr;
    }
};

}  // namespace game::ui
