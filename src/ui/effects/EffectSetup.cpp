/*
 * Combines setup functions into one parameter and finds the model for an effect's target.
 */
#include "ui/effects/EffectSetup.h"

namespace game::ui {

const EffectTarget EffectTarget::Invalid;

EffectSetupParam EffectSetupParam::PreAdd_PreSetupFunc(const std::optional<EffectSetupParam>& source,
                                                       PreSetup preSetupFunc) {
    if (!source) return Create_PreSetupFunc(std::move(preSetupFunc));
    EffectSetupParam combined = *source;
    if (!source->PreSetupFunc) {
        combined.PreSetupFunc = std::move(preSetupFunc);
    } else {
        // Both functions are held by copy, so the result doesn't depend on source. If the first
        // throws, the caller's own isn't reached.
        combined.PreSetupFunc = [first = std::move(preSetupFunc),
                                 then = source->PreSetupFunc](const PreSetupParam& param) {
            first(param);
            then(param);
        };
    }
    return combined;
}

EffectTarget EffectTarget::CreateWithGetComponent(const SceneTarget& target) {
    // An invalid target gives an empty EffectTarget, for which IsValid is false.
    if (!target) return {};
    return EffectTarget(target, target->GetComponentInChildren<game::ui::ModelSetting>());
}

}  // namespace game::ui
