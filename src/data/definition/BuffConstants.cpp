#include "data/definition/BuffConstants.h"

#include <algorithm>

namespace game::data {

const BuffGroup BuffConstants::BadStatusOverrideGroup_Default("BadStatusOverrideGroup_Default");
const BuffGroup BuffConstants::GoodStatusOverrideGroup_Default("GoodStatusOverrideGroup_Default");

#define WORD(Words, name) \
    template <class Text> \
    const Text Words<Text>::name(#name)
WORD(BuffCreateIds, AdjustmentKeyword);
WORD(BuffCreateIds, Invincible);
WORD(BuffCreateIds, SuperArmor);
WORD(BuffCreateIds, Monitoring);
WORD(BuffCreateIds, AIState);
WORD(BuffCreateIds, EventAction);
WORD(BuffCreateIds, Unregister);
WORD(BuffCreateIds, BoT);
WORD(BuffCreateIds, DoT);
WORD(BuffCreateIds, Assemble);
WORD(BuffCreateIds, Stun);
WORD(BuffCreateIds, Sleep);
WORD(BuffCreateIds, Paralysis);
WORD(BuffCreateIds, SkillSealed);
WORD(BuffCreateIds, Poison);
WORD(BuffCreateIds, Burn);
WORD(BuffCreateIds, Regen);
WORD(BuffCreateIds, Covering);
WORD(BuffCreateIds, SpreadDamage);

WORD(BuffEffectTypes, Setup_HP);
WORD(BuffEffectTypes, Setup_Attack);
WORD(BuffEffectTypes, Setup_Defense);
WORD(BuffEffectTypes, Status_MaxHP);
WORD(BuffEffectTypes, Status_MaxMP);
WORD(BuffEffectTypes, Status_Attack);
WORD(BuffEffectTypes, Status_Defense);
WORD(BuffEffectTypes, Status_Wisdom);
WORD(BuffEffectTypes, Status_Luck);
WORD(BuffEffectTypes, Status_Speed);
WORD(BuffEffectTypes, Status_MagicAttack);
WORD(BuffEffectTypes, Status_MagicDefense);
WORD(BuffEffectTypes, Param_MoveSpeed);
WORD(BuffEffectTypes, Param_ActionSpeed);
WORD(BuffEffectTypes, Param_MotionSpeed);
WORD(BuffEffectTypes, Param_SurveyPoint_OwnerPointRate);
template <class Text>
const Text BuffEffectTypes<Text>::Param_SkillCoolTimeDownRate("Param_SkillCoolTimeDownSpeed");
WORD(BuffEffectTypes, Param_NormalAttackDelayTime);
WORD(BuffEffectTypes, Condition_Regen);
WORD(BuffEffectTypes, Damage_Reduction);
WORD(BuffEffectTypes, Invalid_ActionSpeed);
WORD(BuffEffectTypes, Condition_Invincible);
WORD(BuffEffectTypes, Condition_SuperArmor);
WORD(BuffEffectTypes, Condition_EventAction);
WORD(BuffEffectTypes, Condition_Monitoring);
WORD(BuffEffectTypes, Condition_AIState);
WORD(BuffEffectTypes, Condition_Assemble);
WORD(BuffEffectTypes, Condition_Stun);
WORD(BuffEffectTypes, Condition_Paralysis);
WORD(BuffEffectTypes, Condition_Sleep);
WORD(BuffEffectTypes, Condition_SkillSealed);
WORD(BuffEffectTypes, Condition_Frozen);
WORD(BuffEffectTypes, Condition_Poison);
WORD(BuffEffectTypes, Condition_Burn);
WORD(BuffEffectTypes, Condition_Covering);
WORD(BuffEffectTypes, Condition_SpreadDamage);
WORD(BuffEffectTypes, Condition_Resist_Stun);
WORD(BuffEffectTypes, Condition_Resist_Paralysis);
WORD(BuffEffectTypes, Condition_Resist_Sleep);
WORD(BuffEffectTypes, Condition_Resist_Frozen);
WORD(BuffEffectTypes, Condition_Resist_SkillSealed);
WORD(BuffEffectTypes, Condition_Resist_Poison);
WORD(BuffEffectTypes, Condition_Resist_Burn);
WORD(BuffEffectTypes, Special_Unregister);
WORD(BuffEffectTypes, Special_AdjustmentKeyword);
template <class Text>
const Text BuffEffectTypes<Text>::Initialize_EffectTimePrefix("Initialize_EffectTime_");
WORD(BuffEffectTypes, Group_SurveyPoint_LotteryRate);
WORD(BuffEffectTypes, Group_SurveyPoint_PointRate);
#undef WORD

template struct BuffCreateIds<std::string_view>;
template struct BuffCreateIds<BuffCreateId>;
template struct BuffEffectTypes<std::string_view>;
template struct BuffEffectTypes<BuffEffectType>;

using Effect = BuffConstants::BuffEffectType;

BuffConstants::Types BuffConstants::GroupUniqueBuffTypes() {
    static const data::BuffEffectType s_types[] = {Effect::Condition_Covering};
    return s_types;
}

BuffConstants::Types BuffConstants::BuffDebuffCategoryTypes() {
    static const data::BuffEffectType s_types[] = {Effect::Setup_HP,
                                                   Effect::Setup_Attack,
                                                   Effect::Setup_Defense,
                                                   Effect::Status_MaxHP,
                                                   Effect::Status_Attack,
                                                   Effect::Status_Defense,
                                                   Effect::Status_Wisdom,
                                                   Effect::Status_Luck,
                                                   Effect::Status_Speed,
                                                   Effect::Param_MoveSpeed,
                                                   Effect::Param_ActionSpeed,
                                                   Effect::Param_MotionSpeed,
                                                   Effect::Group_SurveyPoint_LotteryRate,
                                                   Effect::Group_SurveyPoint_PointRate};
    return s_types;
}

BuffConstants::Types BuffConstants::InvertBuffDebuffCategoryTypes() {
    static const data::BuffEffectType s_types[] = {
        Effect::Param_NormalAttackDelayTime, Effect::Param_SurveyPoint_OwnerPointRate,
        Effect::Param_SkillCoolTimeDownRate, Effect::Condition_Resist_Stun,
        Effect::Condition_Resist_Paralysis,  Effect::Condition_Resist_Sleep,
        Effect::Condition_Resist_Frozen,     Effect::Condition_Resist_SkillSealed,
        Effect::Condition_Resist_Poison,     Effect::Condition_Resist_Burn};
    return s_types;
}

BuffConstants::Types BuffConstants::BuffCategoryTypes() {
    static const data::BuffEffectType s_types[] = {Effect::Condition_Regen, Effect::Damage_Reduction};
    return s_types;
}

BuffConstants::Types BuffConstants::GoodStatusCategoryTypes() {
    static const data::BuffEffectType s_types[] = {Effect::Condition_Invincible, Effect::Condition_SuperArmor,
                                                   Effect::Condition_Covering};
    return s_types;
}

BuffConstants::Types BuffConstants::BadStatusCategoryTypes() {
    static const data::BuffEffectType s_types[] = {Effect::Invalid_ActionSpeed, Effect::Condition_AIState,
                                                   Effect::Condition_Stun,      Effect::Condition_Paralysis,
                                                   Effect::Condition_Sleep,     Effect::Condition_Frozen,
                                                   Effect::Condition_Assemble,  Effect::Condition_SkillSealed,
                                                   Effect::Condition_Poison,    Effect::Condition_Burn};
    return s_types;
}

BuffConstants::Types BuffConstants::SystemCategoryTypes() {
    static const data::BuffEffectType s_types[] = {
        Effect::Condition_EventAction, Effect::Condition_Monitoring, Effect::Special_Unregister,
        Effect::Special_AdjustmentKeyword, Effect::Initialize_EffectTimePrefix};
    return s_types;
}

using Step = BuffConstants::StepBuffEffectValue;
const std::array<double, 41> BuffConstants::StepBuffEffects = {
    Step::StepBuffValueMinus20, Step::StepBuffValueMinus19, Step::StepBuffValueMinus18,
    Step::StepBuffValueMinus17, Step::StepBuffValueMinus16, Step::StepBuffValueMinus15,
    Step::StepBuffValueMinus14, Step::StepBuffValueMinus13, Step::StepBuffValueMinus12,
    Step::StepBuffValueMinus11, Step::StepBuffValueMinus10, Step::StepBuffValueMinus9,
    Step::StepBuffValueMinus8,  Step::StepBuffValueMinus7,  Step::StepBuffValueMinus6,
    Step::StepBuffValueMinus5,  Step::StepBuffValueMinus4,  Step::StepBuffValueMinus3,
    Step::StepBuffValueMinus2,  Step::StepBuffValueMinus1,  Step::StepBuffValue0,
    Step::StepBuffValue1,       Step::StepBuffValue2,       Step::StepBuffValue3,
    Step::StepBuffValue4,       Step::StepBuffValue5,       Step::StepBuffValue6,
    Step::StepBuffValue7,       Step::StepBuffValue8,       Step::StepBuffValue9,
    Step::StepBuffValue10,      Step::StepBuffValue11,      Step::StepBuffValue12,
    Step::StepBuffValue13,      Step::StepBuffValue14,      Step::StepBuffValue15,
    Step::StepBuffValue16,      Step::StepBuffValue17,      Step::StepBuffValue18,
    Step::StepBuffValue19,      Step::StepBuffValue20};

double BuffConstants::StepBuffEffect(int step) {
    return StepBuffEffects[std::clamp(step, MinStepBuffCount, MaxStepBuffCount) - MinStepBuffCount];
}

std::optional<BuffEffectType> BuffConstants::ConvertBadStatusResistType(data::BuffEffectType effectType) {
    static const std::pair<data::BuffEffectType, data::BuffEffectType> s_resists[] = {
        {Effect::Condition_Stun, Effect::Condition_Resist_Stun},
        {Effect::Condition_Paralysis, Effect::Condition_Resist_Paralysis},
        {Effect::Condition_Sleep, Effect::Condition_Resist_Sleep},
        {Effect::Condition_Frozen, Effect::Condition_Resist_Frozen},
        {Effect::Condition_SkillSealed, Effect::Condition_Resist_SkillSealed},
        {Effect::Condition_Poison, Effect::Condition_Resist_Poison},
        {Effect::Condition_Burn, Effect::Condition_Resist_Burn},
    };
    const auto* found = std::ranges::find(s_resists, effectType,
                                          &std::pair<data::BuffEffectType, data::BuffEffectType>::first);
    return found == std::end(s_resists) ? std::nullopt : std::optional(found->second);
}

}  // namespace game::data
