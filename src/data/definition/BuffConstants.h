/*
 * Fixes the texts, numbers and groupings through which the rows of buffs and the code that acts on
 * them meet. Two templates declare their names once for any text type, so the same name can be had
 * as a raw text or as an interned id, and BuffConstants puts both forms under aliases beside the
 * special times, the keys of extra parameters, the category lists and the step factors. The
 * constexpr members are complete here. The static const ones and the functions without a body take
 * theirs from a source file, so a name added here needs a definition there as well.
 */
#pragma once

#include <array>
#include <optional>
#include <span>
#include <string_view>

#include "data/definition/BuffIds.h"

// The words that the rows of buffs and the code agree on.
namespace game::data {

// The words of the rows, as texts or as ids.
template <class Text>
struct BuffCreateIds {
    // These don't pair one to one with the effect types below: Condition_Frozen, for one, has no
    // Frozen here.
    static const Text AdjustmentKeyword, Invincible, SuperArmor, Monitoring, AIState, EventAction, Unregister,
        BoT, DoT, Assemble, Stun, Sleep, Paralysis, SkillSealed, Poison, Burn, Regen, Covering, SpreadDamage;
};
template <class Text>
struct BuffEffectTypes {
    // Seven conditions, among them Stun, Frozen and Burn, have a Condition_Resist_ counterpart in
    // this list; Covering and SpreadDamage have none.
    static const Text Setup_HP, Setup_Attack, Setup_Defense, Status_MaxHP, Status_MaxMP, Status_Attack,
        Status_Defense, Status_Wisdom, Status_Luck, Status_Speed, Status_MagicAttack, Status_MagicDefense,
        Param_MoveSpeed, Param_ActionSpeed, Param_MotionSpeed, Param_SurveyPoint_OwnerPointRate,
        Param_SkillCoolTimeDownRate, Param_NormalAttackDelayTime, Condition_Regen, Damage_Reduction,
        Invalid_ActionSpeed, Condition_Invincible, Condition_SuperArmor, Condition_EventAction,
        Condition_Monitoring, Condition_AIState, Condition_Assemble, Condition_Stun, Condition_Paralysis,
        Condition_Sleep, Condition_SkillSealed, Condition_Frozen, Condition_Poison, Condition_Burn,
        Condition_Covering, Condition_SpreadDamage, Condition_Resist_Stun, Condition_Resist_Paralysis,
        Condition_Resist_Sleep, Condition_Resist_Frozen, Condition_Resist_SkillSealed,
        Condition_Resist_Poison, Condition_Resist_Burn, Special_Unregister, Special_AdjustmentKeyword,
        Initialize_EffectTimePrefix, Group_SurveyPoint_LotteryRate, Group_SurveyPoint_PointRate;
};
// Keeps sources that include this header from instantiating the members themselves. One source
// must instantiate each of the four explicitly, or the program doesn't link.
extern template struct BuffCreateIds<std::string_view>;
// An id gets its text by interning, which can't happen at compile time. The id tables are
// therefore filled while the program starts, and a static initializer elsewhere that reads one may
// still find it empty.
extern template struct BuffCreateIds<BuffCreateId>;
extern template struct BuffEffectTypes<std::string_view>;
extern template struct BuffEffectTypes<BuffEffectType>;

// Inside this struct the plain names BuffCreateId and BuffEffectType mean the tables of constants,
// which is why the id types themselves are written with data:: in front.
struct BuffConstants {
    // BuffEffectData::IsPassive tests for less than 0, so any negative time counts as passive, not
    // just this one.
    static constexpr float EffectTime_Passive = -1;                  // never ends
    static constexpr float EffectTime_Instant = 0;                   // acts once
    // The smallest float above 0. It has to be above 0, since 0 would turn a timed buff into an
    // instant one and anything lower into a passive one; AddEffectTime uses it as its floor.
    static constexpr float EffectTime_Min = 1.401298464324817e-45f;  // no time left
    static constexpr int Priority_Default = 0;
    static constexpr std::string_view UnregisterKey_Almighty = "*";  // matches every keyword
    // Joins with a colon, while the unique id below joins with a hash, so the two kinds of
    // composed text stay distinguishable.
    static constexpr std::string_view ChildBuffIDFormat_Id = "{0}:{1}";
    static constexpr std::string_view BuffUniqueId_Format = "{0}#{1}";
    // The leading @ is shared with ExParamEffect and the built-in ids below and sets these texts
    // apart from ids written without it.
    static constexpr std::string_view BadStatus_ChildId_Invalid = "@Invalid";
    static constexpr std::string_view ExParamEffect = "@ExParamEffect";
    struct BuiltinBuffId {
        static constexpr std::string_view ElementMatch = "@ElementMatch";
        static constexpr std::string_view PictureBookMatch = "@PictureBookMatch";
    };

    // Where a row names no group, all bad statuses overwrite each other, and so do all good ones.
    static const BuffGroup BadStatusOverrideGroup_Default, GoodStatusOverrideGroup_Default;

    using BuffCreateId_Raw = BuffCreateIds<std::string_view>;
    using BuffCreateId = BuffCreateIds<data::BuffCreateId>;
    struct BuffEffectType_Raw : BuffEffectTypes<std::string_view> {
        // Exists as a text only. The id table below has no such member, so code that needs the id
        // has to make it from this text.
        static constexpr std::string_view Param_SkillCoolTimeDownSpeed = "Param_SkillCoolTimeDownSpeed";
    };
    using BuffEffectType = BuffEffectTypes<data::BuffEffectType>;

    // Of a row's extra parameters. One text may be read as a text, a number or a list.
    struct BuffExParamKey {
        // The prefix of a constant tells which kind of buff reads the key and isn't part of the
        // text. What must match the rows is the text on the right.
        static constexpr std::string_view Base_KeywordArray = "Keyword";
        static constexpr std::string_view Base_Keyword = "Keyword";
        static constexpr std::string_view IdList_Id = "Id";
        static constexpr std::string_view IdList_EffectType = "EffectType";
        static constexpr std::string_view IdList_EffectType_Buff = "EffectType_Buff";
        static constexpr std::string_view IdList_EffectType_Debuff = "EffectType_Debuff";
        static constexpr std::string_view EventKey_KeyType = "KeyType";
        static constexpr std::string_view EventKey_KeyTypeArray = "KeyType";
        static constexpr std::string_view EventKey_SubType = "SubType";
        // Monitor, DoT, AIState and Covering all use this same text, so a lookup by any of the
        // four finds the same entry of a row. A change to one of them leaves the other three as
        // they are.
        static constexpr std::string_view Monitor_Flags = "Flags";
        static constexpr std::string_view Monitor_LeftType = "LeftType";
        static constexpr std::string_view Monitor_LeftValue = "LeftValue";
        static constexpr std::string_view Monitor_RightType = "RightType";
        static constexpr std::string_view Monitor_RightValue = "RightValue";
        static constexpr std::string_view Monitor_Operator = "Operator";
        static constexpr std::string_view DoT_Flags = "Flags";
        static constexpr std::string_view DoT_EffectType = "EffectType";
        static constexpr std::string_view DoT_CalcType = "CalcType";
        static constexpr std::string_view AIState_Flags = "Flags";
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
        static constexpr std::string_view DurableBarrier_Interval = "Interval";
        static constexpr std::string_view Base_Target = "Target";
        static constexpr std::string_view Base_Buff = "Buff";
        static constexpr std::string_view Base_Debuff = "Debuff";
        static constexpr std::string_view EventAction_ActionBuffId = "ActionBuffId";
    };

    using Types = std::span<const data::BuffEffectType>;
    // A span only refers to its elements, so what these functions return must rest on storage that
    // outlives every caller's use of it.
    static Types GroupUniqueBuffTypes();
    // Of these the sign of the value decides whether it is good, of the inverted ones the other way round.
    static Types BuffDebuffCategoryTypes();
    static Types InvertBuffDebuffCategoryTypes();
    static Types BuffCategoryTypes();
    // Empty, so a search through it finds nothing and a loop over it doesn't run.
    static Types DebuffCategoryTypes() { return {}; }
    static Types GoodStatusCategoryTypes();
    static Types BadStatusCategoryTypes();
    static Types SystemCategoryTypes();

    // The factor of so many steps up or down; beyond 20 it grows no more.
    static constexpr int MaxStepBuffCount = 20;
    // Together with the upper limit this gives 20 + 1 + 20 = 41 steps, the size of
    // StepBuffEffects. Moving either limit needs new factors below and another array size.
    static constexpr int MinStepBuffCount = -20;
    struct StepBuffEffectValue {
        // Upwards each step adds a tenth: step 5 gives 1.5 and step 20 gives 3.0.
        static constexpr double StepBuffValue0 = 1.0, StepBuffValue1 = 1.1, StepBuffValue2 = 1.2,
                                StepBuffValue3 = 1.3, StepBuffValue4 = 1.4, StepBuffValue5 = 1.5,
                                StepBuffValue6 = 1.6, StepBuffValue7 = 1.7, StepBuffValue8 = 1.8,
                                StepBuffValue9 = 1.9, StepBuffValue10 = 2.0, StepBuffValue11 = 2.1,
                                StepBuffValue12 = 2.2, StepBuffValue13 = 2.3, StepBuffValue14 = 2.4,
                                StepBuffValue15 = 2.5, StepBuffValue16 = 2.6, StepBuffValue17 = 2.7,
                                StepBuffValue18 = 2.8, StepBuffValue19 = 2.9, StepBuffValue20 = 3.0;
        // Downwards the factor is the reciprocal of the same step up, rounded to three places:
        // step -5 is 1 / 1.5 = 0.667. Because of the rounding, a step up times its step down is
        // only nearly 1.
        static constexpr double StepBuffValueMinus1 = 0.909, StepBuffValueMinus2 = 0.833,
                                StepBuffValueMinus3 = 0.769, StepBuffValueMinus4 = 0.714,
                                StepBuffValueMinus5 = 0.667, StepBuffValueMinus6 = 0.625,
                                StepBuffValueMinus7 = 0.588, StepBuffValueMinus8 = 0.556,
                                StepBuffValueMinus9 = 0.526, StepBuffValueMinus10 = 0.5,
                                StepBuffValueMinus11 = 0.476, StepBuffValueMinus12 = 0.455,
                                StepBuffValueMinus13 = 0.435, StepBuffValueMinus14 = 0.417,
                                StepBuffValueMinus15 = 0.4, StepBuffValueMinus16 = 0.385,
                                StepBuffValueMinus17 = 0.37, StepBuffValueMinus18 = 0.357,
                                StepBuffValueMinus19 = 0.345, StepBuffValueMinus20 = 0.333;
    };
    // In this order a step sits at index step + 20: -20 at 0, no step at 20 and +20 at 40.
    static const std::array<double, 41> StepBuffEffects;  // from the lowest step to the highest
    static double StepBuffEffect(int step);

    // What resists a bad status; none for what can't be resisted.
    static std::optional<data::BuffEffectType> ConvertBadStatusResistType(data::BuffEffectType effectType);
};

}  // namespace game::data
