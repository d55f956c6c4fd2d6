#include "data/model/SkillBehaviorRows.h"

#include "platform/record/Records.h"

namespace game::data {

RECORDS(SkillSequence, SkillSequenceGroup, SkillCharacterMoveBehavior, SkillObjectActionBehavior,
        SkillObjectActionEffect, SkillObjectActionEffectFilter, SkillAdditionalVisualBehavior,
        SkillBehaviorVisual)

const SkillSequence SkillSequence::Empty;
const SkillSequenceGroup SkillSequenceGroup::Empty;
const SkillCharacterMoveBehavior SkillCharacterMoveBehavior::Empty;
const SkillObjectActionBehavior SkillObjectActionBehavior::Empty;
const SkillObjectActionEffect SkillObjectActionEffect::Empty;
const SkillObjectActionEffectFilter SkillObjectActionEffectFilter::Empty;
const SkillAdditionalVisualBehavior SkillAdditionalVisualBehavior::Empty;
const SkillBehaviorVisual SkillBehaviorVisual::Empty;

}  // namespace game::data
