/*
 * Carries out the commands that a clip writes into its event text and leaves other texts to the
 * caller. OnRecieveEvent splits the text into name and options, OnRecieveEvent_Special chooses by
 * the name, and OnRecieveEvent_Special_Effect plays the effect. Each step is virtual, so a
 * subclass can step in at any of them.
 */
#include "world/models/AnimationEvent.h"

#include "framework/settings/AnimationParam.h"
#include "platform/template/Template.h"
#include "platform/text/Text.h"
#include "ui/effects/EffectManager.h"

namespace game::world {

static const ComponentType<AnimationEventReciever> s_animationEventReceiver;

RecieveAnimationEventResult AnimationEvent_Base::OnRecieveEvent(const std::string& param) {
    if (!param.starts_with(AnimationParam::AnimatorEventKey_SpecialHeader))
        return RecieveAnimationEventResult::Unexecuted;
    // Cuts one character, so the header has to be one character long.
    const std::string text = param.substr(1);
    const size_t end = text.find_first_of(AnimationParam::AnimatorEventKey_SpecialSeparator);
    const auto options =
        end == text.npos ? OptionParams() : DecodeGeneralStrOptionParam(text.substr(end + 1));
    OnRecieveEvent_Special(std::string(Trim(text.substr(0, end))), options);
    // Also the answer for a name that nothing handles: the header alone decides.
    return RecieveAnimationEventResult::Executed;
}

void AnimationEvent_Base::OnRecieveEvent_Special(const std::string& name, const OptionParams& optionParam) {
    if (name == AnimationParam::AnimatorEventKey_Special_Effect) OnRecieveEvent_Special_Effect(optionParam);
}

void AnimationEvent_Base::OnRecieveEvent_Special_Effect(const OptionParams& optionParam) {
    const auto* path = optionParam.Find(AnimationParam::AnimatorEventKey_Special_Effect_Name);
    const auto* argument = optionParam.Find(AnimationParam::AnimatorEventKey_Special_Effect_Argument);
    const auto manager = ui::EffectManager::GetInstance();
    // The effect's name is required; target and argument may be missing.
    if (!path || !manager) return;
    manager->PlayTargetForget(ui::EffectType::None, *path,
                              _effectTargetFunc ? _effectTargetFunc() : std::nullopt,
                              argument ? GetEventSpecialEffectArgument(*argument) : std::nullopt);
}

}  // namespace game::world
