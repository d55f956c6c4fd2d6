#include "data/definition/BuffConstants.h"

#include <algorithm>

namespace game::data {

const BuffGroup BuffConstants::BadStatusOverrideGroup_Default("BadStatusOverrideGroup_Default");
const BuffGroup BuffConstants::GoodStatusOverrideGroup_Default("GoodStatusOverrideGroup_Default");

const BuffCreateId BuffConstants::BuffCreateId::AdjustmentKeyword("AdjustmentKeyword");
const BuffCreateId BuffConstants::BuffCreateId::Invincible("Invincible");
const BuffCreateId BuffConstants::BuffCreateId::SuperArmor("SuperArmor");
const BuffCreateId BuffConstants::BuffCreateId::Monitoring("Monitoring");
const BuffCreateId BuffConstants::BuffCreateId::AIState("AIState");
const BuffCreateId BuffConstants::BuffCreateId::EventAction("EventAction");
const BuffCreateId BuffConstants::BuffCreateId::Unregister("Unregister");
const BuffCreateId BuffConstants::BuffCreateId::BoT("BoT");
const BuffCreateId BuffConstants::BuffCreateId::DoT("DoT");
const BuffCreateId BuffConstants::BuffCreateId::Assemble("Assemble");
const BuffCreateId BuffConstants::BuffCreateId::Stun("Stun");
const BuffCreateId BuffConstants::BuffCreateId::Sleep("Sleep");
const BuffCreateId BuffConstants::BuffCreateId::Paralysis("Paralysis");
const BuffCreateId BuffConstants::BuffCreateId::SkillSealed("SkillSealed");
const BuffCreateId BuffConstants::BuffCreateId::Poison("Poison");
const BuffCreateId BuffConstants::BuffCreateId::Burn("Burn");
const BuffCreateId BuffConstants::BuffCreateId::Regen("Regen");
const BuffCreateId BuffConstants::BuffCreateId::Covering("Covering");
const BuffCreateId BuffConstants::BuffCreateId::SpreadDamage("SpreadDamage");

using Effect = BuffConstants::BuffEffectType;
const BuffEffectType Effect::Setup_HP("Setup_HP");
const BuffEffectType Effect::Setup_Attack("Setup_Attack");
const BuffEffectType Effect::Setup_Defense("Setup_Defense");
const BuffEffectType Effect::Status_MaxHP("Status_MaxHP");
const BuffEffectType Effect::Status_MaxMP("Status_MaxMP");
const BuffEffectType Effect::Status_Attack("Status_Attack");
const BuffEffectType Effect::Status_Defense("Status_Defense");
const BuffEffectType Effect::Status_Wisdom("Status_Wisdom");
const BuffEffectType Effect::Status_Luck("Status_Luck");
const BuffEffectType Effect::Status_Speed("Status_Speed");
const BuffEffectType Effect::Status_MagicAttack("Status_MagicAttack");
const BuffEffectType Effect::Status_MagicDefense("Status_MagicDefense");
const BuffEffectType Effect::Param_MoveSpeed("Param_MoveSpeed");
const BuffEffectType Effect::Param_ActionSpeed("Param_ActionSpeed");
const BuffEffectType Effect::Param_MotionSpeed("Param_MotionSpeed");
const BuffEffectType Effect::Param_SurveyPoint_OwnerPointRate("Param_SurveyPoint_OwnerPointRate");
const BuffEffectType Effect::Param_SkillCoolTimeDownRate("Param_SkillCoolTimeDownSpeed");
const BuffEffectType Effect::Param_NormalAttackDelayTime("Param_NormalAttackDelayTime");
const BuffEffectType Effect::Condition_Regen("Condition_Regen");
const BuffEffectType Effect::Damage_Reduction("Damage_Reduction");
const BuffEffectType Effect::Invalid_ActionSpeed("Invalid_ActionSpeed");
const BuffEffectType Effect::Condition_Invincible("Condition_Invincible");
const BuffEffectType Effect::Condition_SuperArmor("Condition_SuperArmor");
const BuffEffectType Effect::Condition_EventAction("Condition_EventAction");
const BuffEffectType Effect::Condition_Monitoring("Condition_Monitoring");
const BuffEffectType Effect::Condition_AIState("Condition_AIState");
const BuffEffectType Effect::Condition_Assemble("Condition_Assemble");
const BuffEffectType Effect::Condition_Stun("Condition_Stun");
const BuffEffectType Effect::Condition_Paralysis("Condition_Paralysis");
const BuffEffectType Effect::Condition_Sleep("Condition_Sleep");
const BuffEffectType Effect::Condition_SkillSealed("Condition_SkillSealed");
const BuffEffectType Effect::Condition_Frozen("Condition_Frozen");
const BuffEffectType Effect::Condition_Poison("Condition_Poison");
const BuffEffectType Effect::Condition_Burn("Condition_Burn");
const BuffEffectType Effect::Condition_Covering("Condition_Covering");
const BuffEffectType Effect::Condition_SpreadDamage("Condition_SpreadDamage");
const BuffEffectType Effect::Condition_Resist_Stun("Condition_Resist_Stun");
const BuffEffectType Effect::Condition_Resist_Paralysis("Condition_Resist_Paralysis");
const BuffEffectType Effect::Condition_Resist_Sleep("Condition_Resist_Sleep");
const BuffEffectType Effect::Condition_Resist_Frozen("Condition_Resist_Frozen");
const BuffEffectType Effect::Condition_Resist_SkillSealed("Condition_Resist_SkillSealed");
const BuffEffectType Effect::Condition_Resist_Poison("Condition_Resist_Poison");
const BuffEffectType Effect::Condition_Resist_Burn("Condition_Resist_Burn");
const BuffEffectType Effect::Special_Unregister("Special_Unregister");
const BuffEffectType Effect::Special_AdjustmentKeyword("Special_AdjustmentKeyword");
const BuffEffectType Effect::Initialize_EffectTimePrefix("Initialize_EffectTime_");
const BuffEffectType Effect::Group_SurveyPoint_LotteryRate("Group_SurveyPoint_LotteryRate");
const BuffEffectType Effect::Group_SurveyPoint_PointRate("Group_SurveyPoint_PointRate");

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

double BuffConstants::StepBuffEffect(int step) {
    static constexpr double c_up[] = {1.0, 1.1, 1.2, 1.3, 1.4, 1.5, 1.6, 1.7, 1.8, 1.9, 2.0,
                                      2.1, 2.2, 2.3, 2.4, 2.5, 2.6, 2.7, 2.8, 2.9, 3.0};
    static constexpr double c_down[] = {1.0,   0.909, 0.833, 0.769, 0.714, 0.667, 0.625,
                                        0.588, 0.556, 0.526, 0.5,   0.476, 0.455, 0.435,
                                        0.417, 0.4,   0.385, 0.37,  0.357, 0.345, 0.333};
    const int bounded = std::clamp(step, MinStepBuffCount, MaxStepBuffCount);
    return bounded < 0 ? c_down[-bounded] : c_up[bounded];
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
