#pragma once

#include "framework/settings/GameEnums.h"
#include "world/models/AnimationEvent.h"

namespace game::battle {

// A character's clips play effects in the colour of the element that it stands on: "Arg=FieldElement".
class AnimationEvent_Character final : public world::AnimationEvent_Base {
public:
    AnimationEvent_Character(EffectTargetFunc effectTargetFunc,
                             std::function<EnumElementType()> elementTypeFunc)
        : AnimationEvent_Base(std::move(effectTargetFunc)), _elementTypeFunc(std::move(elementTypeFunc)) {}

protected:
    std::optional<ui::EffectSetupParam> GetEventSpecialEffectArgument(const std::string& argument) override;

private:
    std::function<EnumElementType()> _elementTypeFunc;
};

}  // namespace game::battle
