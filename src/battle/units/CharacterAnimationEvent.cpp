/*
 * Turns the event argument "FieldElement" into an effect path parameter holding the element's
 * alias, and gives nullopt for other arguments or without an element function.
 */
#include "battle/units/CharacterAnimationEvent.h"

#include "framework/settings/ElementResources.h"

namespace game::battle {

std::optional<ui::EffectSetupParam> AnimationEvent_Character::GetEventSpecialEffectArgument(
    const std::string& argument) {
    if (argument != "FieldElement" || !_elementTypeFunc) return std::nullopt;
    return ui::EffectSetupParam::Create_PathFormat({ElementResources::GetElementAlias(_elementTypeFunc())});
}

}  // namespace game::battle
