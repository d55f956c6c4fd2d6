#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "data/definition/BuffIds.h"

// The words that the rows of buffs and the code agree on.
namespace game::data {

struct BuffConstants {
    static constexpr float EffectTime_Passive = -1;                  // never ends
    static constexpr float EffectTime_Instant = 0;                   // acts once
    static constexpr float EffectTime_Min = 1.401298464324817e-45f;  // no time left
    static constexpr int Priority_Default = 0;
    static constexpr std::string_view UnregisterKey_Almighty = "*";  // matches every keyword
    static constexpr std::string_view ChildBuffIDFormat_Id = "{0}:{1}";
    static constexpr std::string_view BuffUniqueId_Format = "{0}#{1}";
    static constexpr std::string_view ElementMatch = "@ElementMatch";

    // Where a row names no group, all bad statuses overwrite each other, and so do all good ones.
    static const BuffGroup BadStatusOverrideGroup_Default, GoodStatusOverrideGroup_Default;

    struct BuffCreateId {
        static const data::BuffCreateId AdjustmentKeyword, Invincible, SuperArmor, Monitoring, AIState,
            EventAction, Unregister, BoT, DoT, Assemble, Stun, Sleep, Paralysis, SkillSealed, Poison, Burn,
            Regen, Covering, SpreadDamage;
    };
    struct BuffEffectType {
        static const data::BuffEffectType Setup_HP, Setup_Attack, Setup_Defense, Status_MaxHP, Status_MaxMP,
            Status_Attack, Status_Defense, Status_Wisdom, Status_Luck, Status_Speed, Status_MagicAttack,
            Status_MagicDefense, Param_MoveSpeed, Param_ActionSpeed, Param_MotionSpeed,
            Param_SurveyPoint_OwnerPointRate, Param_SkillCoolTimeDownRate, Param_NormalAttackDelayTime,
            Condition_Regen, Damage_Reduction, Invalid_ActionSpeed, Condition_Invincible,
            Condition_SuperArmor, Condition_EventAction, Condition_Monitoring, Condition_AIState,
            Condition_Assemble, Condition_Stun, Condition_Paralysis, Condition_Sleep, Condition_SkillSealed,
            Condition_Frozen, Condition_Poison, Condition_Burn, Condition_Covering, Condition_SpreadDamage,
            Condition_Resist_Stun, Condition_Resist_Paralysis, Condition_Resist_Sleep,
            Condition_Resist_Frozen, Condition_Resist_SkillSealed, Condition_Resist_Poison,
            Condition_Resist_Burn, Special_Unregister, Special_AdjustmentKeyword, Initialize_EffectTimePrefix,
            Group_SurveyPoint_LotteryRate, Group_SurveyPoint_PointRate;
    };
    // Of a row's extra parameters. One text may be read as a text, a number or a list.
    struct BuffExParamKey {
        static constexpr std::string_view Base_Keyword = "Keyword";
        static constexpr std::string_view IdList_Id = "Id";
        static constexpr std::string_view IdList_EffectType = "EffectType";
        static constexpr std::string_view IdList_EffectType_Buff = "EffectType_Buff";
        static constexpr std::string_view IdList_EffectType_Debuff = "EffectType_Debuff";
        static constexpr std::string_view EventKey_KeyType = "KeyType";
        static constexpr std::string_view EventKey_SubType = "SubType";
        static constexpr std::string_view Monitor_Flags = "Flags";
        static constexpr std::string_view Monitor_LeftType = "LeftType";
        static constexpr std::string_view Monitor_LeftValue = "LeftValue";
        static constexpr std::string_view Monitor_RightType = "RightType";
        static constexpr std::string_view Monitor_RightValue = "RightValue";
        static constexpr std::string_view Monitor_Operator = "Operator";
        static constexpr std::string_view DoT_Flags = "Flags";
        static constexpr std::string_view DoT_EffectType = "EffectType";
        static constexpr std::string_view DoT_CalcType = "CalcType";
        static constexpr std::string_view ActionInhibitio_Motion = "Motion";
        static constexpr std::string_view ActionInhibition_MotionPriority = "MotionPriority";
        static constexpr std::string_view Covering_EffectTypeFlags = "Flags";
        static constexpr std::string_view Covering_StatusTarget = "StatusTarget";
        static constexpr std::string_view OnTime_IntervalTime = "IntervalTime";
        static constexpr std::string_view OnTime_OffsetStartTime = "OffsetStartTime";
        static constexpr std::string_view SleepRemoveDamageRate = "RemoveDamageRate";
        static constexpr std::string_view Unregister_KeepSelf = "KeepSelf";
        static constexpr std::string_view Unregister_IgnoreKey = "IgnoreKey";
        static constexpr std::string_view BoT_ID = "ID";
        static constexpr std::string_view AdjustmentKeyword_AddKeyword = "AddKeyword";
        static constexpr std::string_view AdjustmentKeyword_RemoveKeyword = "RemoveKeyword";
    };

    using Types = std::span<const data::BuffEffectType>;
    static Types GroupUniqueBuffTypes();
    // Of these the sign of the value decides whether it is good, of the inverted ones the other way round.
    static Types BuffDebuffCategoryTypes();
    static Types InvertBuffDebuffCategoryTypes();
    static Types BuffCategoryTypes();
    static Types GoodStatusCategoryTypes();
    static Types BadStatusCategoryTypes();
    static Types SystemCategoryTypes();

    // The factor of so many steps up or down; beyond 20 it grows no more.
    static constexpr int MaxStepBuffCount = 20;
    static constexpr int MinStepBuffCount = -20;
    static double StepBuffEffect(int step);

    // What resists a bad status; none for what can't be resisted.
    static std::optional<data::BuffEffectType> ConvertBadStatusResistType(data::BuffEffectType effectType);
};

}  // namespace game::data
