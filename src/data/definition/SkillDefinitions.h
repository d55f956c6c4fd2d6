/*
 * Plain records of a skill: the range a player aims with, the sequences to choose among, the
 * conditions that fire a behavior, and the moves, flying objects and visuals it can consist of.
 * Enums pick the kind of a move, shape or effect, and a list of floats beside them carries its
 * numbers. Small readers give names to the places of such a list, mostly through ValueAt. They
 * don't look at the enum, so a caller must check the type first and then use the readers that fit
 * it.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "data/definition/BuffDefinitions.h"
#include "framework/math/MathUtility.h"
#include "framework/math/Ranges.h"
#include "framework/settings/GameEnums.h"
#include "framework/settings/MotionParams.h"

// What skills do, as the battle reads it. The rows of the skills' tables make it of their texts.
namespace game::data {

ENUM(SelectSequenceType, None, Loop, Random, Accumulation);
ENUM(SkillVariableRangeType, Rectangle, Circle, FanRadius, FanAngle);
ENUM(SkillVariableRangeTimingCurveType, Constant);
ENUM(SkillBehaviorType, CharacterMove, ObjectAction, AdditionalVisual);
ENUM(SkillSequenceStartConditionTriggerType, AllWays, WithId, AfterCompletion, AfterHit, AfterHitDefeat,
     AfterHitCritical);
ENUM(SkillBehaviorEndConditionType, Immediately, Completed, WithId);
ENUM(SkillBehaviorPositionRootType, RootByRange, RootByTrigger, RootBySkillOwnerCenter, RootBySkillOwnerFront,
     AttachToSkillOwner, RootByBase);

ENUM(SkillCharacterMoveBehaviorTargetType, OwnerOnly, OwnerGroup);
ENUM(SkillCharacterMoveType, AI, Straight, Warp, Step, EndPointWarp, None);
ENUM(SkillCharacterMoveGoalType, Touch, RangeEnd, StartPosition, Relative, CheckTriggerId, EndCheckTriggerId);
ENUM(SkillCharacterMoveStopConditionType, ArrivePoint, Duration);
ENUM(SkillCharacterMoveCancelConditionType, None, PvpCharacter);
ENUM(SkillCharacterRotateType, None, Rotate, WithoutCharacter);

ENUM(SkillObjectActionShapeType, Rectangle, Circle, FullScreen);
ENUM(SkillObjectActionShapeAnchorType, Center, Back);
ENUM(SkillObjectActionShapeOverrideType, None, OverrideByRange, OverrideByTrigger);
ENUM(SkillObjectActionPositionOverrideType, None, UseRandom);
ENUM(SkillObjectActionDirectionOverrideType, None, EqualInterval);
ENUM(SkillObjectActionMoveType, Fixed, Straight, Homing, Orbit, Reflection);
ENUM(SkillObjectActionMoveOverrideType, None, OverrideByRange, OverrideByTouchPosition);
ENUM(SkillObjectActionCollisionType, Default, Continuous, Penetration, Single, None);

// The values are single bits, so one field can name several targets: Self and Enemy together are 1
// + 4 = 5. A new target needs a bit of its own, the next being 128.
ENUM(SkillObjectActionEffectTargetFlag, Self = 1, Party = 2, Enemy = 4, LeaderEnemy = 8, StrongEnemy = 16,
     Object = 32, Field = 64);
ENUM(SkillObjectActionEffectDamageCalculateType, Default, MaxHpRate, SelfHpRateLessEnhance,
     SelfHpRateMoreEnhance, TargetHpRateLessEnhance, TargetHpRateMoreEnhance, MemberLessEnhance,
     SelfStatusCountEnhance, TargetStatusCountEnhance, SelfHigherStatusEnhance, TargetHigherStatusEnhance);
ENUM(SkillObjectActionEffectStatusType, MaxHP, HP, Attack, Defence, Wisdom, Luck, Speed);
ENUM(SkillObjectActionEffectBuffScopeType, Default, Skill, Range);
ENUM(EnumKnockBackDirectionType, HitPosition, CharacterForward, CharacterPosition);

// The order matters: IsBuffFilter takes everything from Buff on, so a kind that has nothing to do
// with buffs must stand before Buff.
ENUM(SkillEffectFilterType, None, Tribe, Escape, Buff, Debuff, BadStatus, GoodStatus);
struct SkillEffectFilterTypeExtension {
    static bool IsTribeFilter(SkillEffectFilterType type) { return type == SkillEffectFilterType::Tribe; }
    static bool IsEscapeFilter(SkillEffectFilterType type) { return type == SkillEffectFilterType::Escape; }
    // True for Buff, Debuff, BadStatus and GoodStatus; None, Tribe and Escape lie below the bound.
    static bool IsBuffFilter(SkillEffectFilterType type) { return type >= SkillEffectFilterType::Buff; }
};

ENUM(SkillBehaviorVisualizerType, Fixed, Default, Beam, ThrowBomb, Jump, Fall, Wait, Hide);
ENUM(SkillBehaviorVisualEffectAnchorType, Center, Front, Back, Down);
ENUM(EnumCharacterMotionEffectAnchorType, Center, Front, Back, Up, Down, Unique);

// Numbers whose places mean something else for each type of move, shape or effect.
using SkillValues = std::vector<float>;
// A list may be shorter than its readers expect: a place past the end gives def instead of
// failing. With {2.5}, index 0 gives 2.5, and index 1 with a def of -1 gives -1. Places in the
// middle can't be left out, since the later numbers would move up and be read under other names.
inline float ValueAt(const SkillValues& values, size_t index, float def = 0) {
    return index < values.size() ? values[index] : def;
}

// A value in whose place the skill may put one from the situation: the aimed range, the touch, the trigger.
template <class Type, class T>
struct SkillOverrideValue {
    // Starts as the enumerator of value 0. In the override enums of this header that is None,
    // which has to stay first if an untouched record is to mean no override.
    Type OverrideType{};
    T Value{};
};

// ---- Aiming and sequences

struct SkillVariableRangeDefinition {
    float SelectableLength = 0;    // how far away the range may be put; 0 fixes it on the character
    float UnselectableLength = 0;  // where the virtual pad begins to aim
    SkillVariableRangeType RangeType = SkillVariableRangeType::Rectangle;
    MinMax VariableMinMax;  // of what grows while the player aims
    float VariableTime = 0;
    SkillVariableRangeTimingCurveType VariableCurveType = SkillVariableRangeTimingCurveType::Constant;
    // What stays the same while the player aims. Place 0 is a width, a fan's angle or a fan's
    // radius, so RangeType decides which reader makes sense.
    SkillValues FixedValues;

    // Unlike ValueAt, these four readers use at(): a list that lacks the place throws
    // std::out_of_range instead of giving a default. A fan needs two numbers, as its start angle
    // is at place 1.
    float Width() const { return FixedValues.at(0); }
    float FanAngle() const { return FixedValues.at(0); }
    float FanRadius() const { return FixedValues.at(0); }
    float FanStartAngle() const { return FixedValues.at(1); }
    // Negative lengths count as fixed too, and so does a record left at its defaults.
    bool IsFixedCenter() const { return SelectableLength <= 0; }
};

// One of the sequences among which a skill chooses.
struct SkillSequenceSelectDefinition {
    SelectSequenceType SequenceSelectType = SelectSequenceType::Loop;
    std::string SkillSequenceId;
    std::string JustSkillSequenceId;  // for an aim released at just the right time; may be empty
    std::string _value0;
    std::string _value1;

    int Weight() const;       // of a random choice
    int InvokeCount() const;  // how often it comes before the next one
};

struct SkillSequenceCommonDefinition {
    int CancelPower = 0;
    int CancelResistant = 0;
};

struct SkillSequenceStartConditionDefinition {
    std::string TriggerId;
    SkillSequenceStartConditionTriggerType TriggerType = SkillSequenceStartConditionTriggerType::AllWays;
    std::string CheckTriggerId;
    float TriggerProbability = 0;
    float FireDelayTime = 0;
    // Goes together with FireBehaviorId: the id doesn't tell by itself whether it names a move, an
    // object action or a visual.
    SkillBehaviorType FireBehaviorType = SkillBehaviorType::CharacterMove;
    std::string FireBehaviorId;
    int RepeatCount = 0;
    float RepeatInterval = 0;
};

struct SkillSequenceEndConditionDefinition {
    std::string EndCheckTriggerId;
};

struct SkillBehaviorEndConditionDefinition {
    SkillBehaviorEndConditionType EndConditionType = SkillBehaviorEndConditionType::Immediately;
    float AfterDelayTime = 0;
};

// ---- Moves of the character

struct SkillCharacterMoveGroupDefinition {
    SkillCharacterMoveBehaviorTargetType TargetType = SkillCharacterMoveBehaviorTargetType::OwnerOnly;
};

// Four choices describe a move: how it goes, where to, when it stops and what cancels it. Each has
// its own value list, so the places start again at 0 for each of them. MoveValues of {3, 0.5} read
// as a step give a power of 3 and a time of 0.5, whatever GoalValues holds.
struct SkillCharacterMoveDefinition {
    SkillCharacterMoveType MoveType = SkillCharacterMoveType::AI;
    SkillValues MoveValues;
    SkillCharacterMoveGoalType GoalType = SkillCharacterMoveGoalType::Touch;
    SkillValues GoalValues;
    SkillCharacterMoveStopConditionType StopConditionType = SkillCharacterMoveStopConditionType::ArrivePoint;
    SkillValues StopConditionValues;
    SkillCharacterMoveCancelConditionType CancelConditionType = SkillCharacterMoveCancelConditionType::None;
    SkillValues CancelConditionValues;
    SkillCharacterRotateType RotateType = SkillCharacterRotateType::None;
    float StartAngle = 0;  // of the character
    float RotateTime = 0;
    float TargetAngle = 0;
    // Kept apart from the three angles above, so the character can face one way while its path
    // bends another.
    float MoveStartAngle = 0;  // of the way it moves
    float MoveRotateTime = 0;
    float MoveTargetAngle = 0;
    EasingType MoveRotateTweenType = EasingType::None;
    EasingType MoveTweenType = EasingType::None;

    float StepPower() const { return ValueAt(MoveValues, 0); }
    float StepTime() const { return ValueAt(MoveValues, 1); }
    float GoalRelativeLength() const { return ValueAt(GoalValues, 0); }
    float GoalRelativeAngle() const { return ValueAt(GoalValues, 1); }
    // An empty list gives -1 and thereby no limit, while {1.5} gives a duration of 1.5.
    float StopDuration() const { return ValueAt(StopConditionValues, 0, -1); }  // 0 and less: no limit
    // The default of -1 keeps a radius that isn't given apart from a written 0.
    float CollisionRadius() const { return ValueAt(CancelConditionValues, 0, -1); }
};

struct SkillCharacterMoveEffectDefinition {
    std::vector<std::string> BuffIds;
};

// ---- Objects that fly and hit

struct SkillObjectActionCommonDefinition {
    std::string ElementName;
    bool IsCharacterLocked = false;
};

// Width and radius share place 0, so {4, 2} is a rectangle 4 wide and 2 high, and a circle needs
// just {4}. Read as a rectangle, that {4} would have a height of 0.
struct SkillObjectActionShapeDefinition {
    SkillObjectActionShapeType ShapeType = SkillObjectActionShapeType::Rectangle;
    SkillObjectActionShapeAnchorType AnchorType = SkillObjectActionShapeAnchorType::Center;
    SkillOverrideValue<SkillObjectActionShapeOverrideType, SkillValues> ShapeValues;

    // Radius, Width and Height don't heed this and return the stored numbers even when an override
    // is set. Ask for it before relying on them.
    SkillObjectActionShapeOverrideType OverrideType() const { return ShapeValues.OverrideType; }
    float Radius() const { return ValueAt(ShapeValues.Value, 0); }
    float Width() const { return ValueAt(ShapeValues.Value, 0); }
    float Height() const { return ValueAt(ShapeValues.Value, 1); }
};

// Position and direction carry separate overrides, so a random place can go with a fixed
// direction, or evenly spaced directions with a fixed place.
struct SkillObjectActionSpawnPointDefinition {
    SkillBehaviorPositionRootType RootType = SkillBehaviorPositionRootType::RootByRange;
    SkillOverrideValue<SkillObjectActionPositionOverrideType, Vector3> Position;
    SkillOverrideValue<SkillObjectActionDirectionOverrideType, float> Direction;
};

// The types of move share the places of one list. Take {3, 90, 2, 270, 0.5}: Radius gives 3,
// StartAngle 90, RotateTime 2, EndAngle 270 and EntryTime 0.5. MoveVelocity would return the same
// 3, and MaxLength and TurnVelocity the same 90, without any sign that they don't fit the type.
// Moving a number to another place therefore changes several readers at once.
struct SkillObjectActionMoveDefinition {
    SkillObjectActionMoveType MoveType = SkillObjectActionMoveType::Fixed;
    SkillOverrideValue<SkillObjectActionMoveOverrideType, SkillValues> MoveValue;

    SkillObjectActionMoveOverrideType OverrideType() const { return MoveValue.OverrideType; }
    float MoveVelocity() const { return ValueAt(MoveValue.Value, 0); }
    float Radius() const { return ValueAt(MoveValue.Value, 0); }
    float MaxLength() const { return ValueAt(MoveValue.Value, 1); }
    float TurnVelocity() const { return ValueAt(MoveValue.Value, 1); }
    float StartAngle() const { return ValueAt(MoveValue.Value, 1); }
    float RotateTime() const { return ValueAt(MoveValue.Value, 2); }
    float MaxLengthIncreaseValue() const { return ValueAt(MoveValue.Value, 2); }
    float EndAngle() const { return ValueAt(MoveValue.Value, 3); }
    float EntryTime() const { return ValueAt(MoveValue.Value, 4); }
};

struct SkillObjectActionCollisionDefinition {
    // A list, since several kinds of collision can hold for one object. They share the single
    // CollisionValues, so its places can't differ from kind to kind within a record.
    std::vector<SkillObjectActionCollisionType> CollisionTypes;
    SkillValues CollisionValues;
    float ExplicitDuration = 0;

    // Both numbers of the interval are 0 when the list is empty, so a caller that divides by the
    // time or loops on it has to handle 0.
    float IntervalTime() const { return ValueAt(CollisionValues, 0); }
    float IntervalFluctuationRate() const { return ValueAt(CollisionValues, 1); }
};

// ---- What a hit does

struct SkillObjectActionEffectDamageDefinition {
    float Power = 0;
    float Critical = 0;
    // Damage and healing use the same record and the same Power; this alone tells them apart.
    bool IsHeal = false;
    SkillObjectActionEffectDamageCalculateType DamageCalculateType =
        SkillObjectActionEffectDamageCalculateType::Default;
    std::string DamageCalculateRefTargetFilterId;
    // MaxHP is also what stands here when nobody has chosen a status. Look at DamageCalculateType
    // to learn whether a status counts at all.
    SkillObjectActionEffectStatusType DamageCalculateRefTargetStatus =
        SkillObjectActionEffectStatusType::MaxHP;
    SkillValues DamageCalculateValues;
};

struct SkillObjectActionEffectBuffDefinition {
    SkillObjectActionEffectBuffScopeType BuffScopeType = SkillObjectActionEffectBuffScopeType::Default;
    std::vector<std::string> BuffIds;
};

struct SkillObjectActionEffectRemoveBuffDefinition {
    std::optional<EnumBuffEffectCategory> BuffEffectCategory;
    std::string RemoveEffectType;
    // Absent is not the same as 0: it says that no count was given.
    std::optional<int> RemoveCount;

    // The category alone decides. A record with a RemoveCount of 2 or a RemoveEffectType but no
    // category still counts as empty.
    bool IsEmpty() const { return !BuffEffectCategory; }
};

struct SkillObjectActionUniqueEffectDefinition {
    // There is no value for "no knock back" among the directions, so this field can't tell whether
    // a hit pushes; KnockBackPower starts at 0.
    EnumKnockBackDirectionType KnockBackDirectionType = EnumKnockBackDirectionType::HitPosition;
    float KnockBackPower = 0;
    float KnockBackStopInterval = 0;
    int AddSurveyPoint = 0;
};

// ---- How it looks

struct SkillAdditionalVisualBehaviorPositionDefinition {
    SkillBehaviorPositionRootType RootType = SkillBehaviorPositionRootType::RootByRange;
    Vector3 Offset;
};

struct SkillBehaviorVisualEffectDefinition {
    std::string EffectName;
    bool WaitForPlayCompletion = false;
    SkillBehaviorVisualizerType VisualizerType = SkillBehaviorVisualizerType::Fixed;
    // Places 0 to 2 mean different things for each VisualizerType. With {0.5, 2}, BaseScale and
    // WaitTime both give 0.5, while PlaySpeed, FallSpeed and HideTime all give 2.
    SkillValues VisualizerValues;
    SkillBehaviorVisualEffectAnchorType AnchorType = SkillBehaviorVisualEffectAnchorType::Center;

    // Scale and speeds default to 1, because as factors they then change nothing; a 0 would shrink
    // the effect to nothing or make it stand still.
    float BaseScale() const { return ValueAt(VisualizerValues, 0, 1); }
    float PlaySpeed() const { return ValueAt(VisualizerValues, 1, 1); }
    float Gravity() const { return ValueAt(VisualizerValues, 2); }
    float FallSpeed() const { return ValueAt(VisualizerValues, 1, 1); }
    // A missing height comes back as -1, so that it differs from a start at 0.
    float FallStartY() const { return ValueAt(VisualizerValues, 2, -1); }
    float JumpHeight() const { return ValueAt(VisualizerValues, 2); }
    float WaitTime() const { return ValueAt(VisualizerValues, 0); }
    float HideTime() const { return ValueAt(VisualizerValues, 1); }
};

// Up to three motions, before, during and after the behavior, each with its own effect and anchor.
// An empty name stands for a motion that isn't there.
struct SkillBehaviorVisualDefinition {
    SkillBehaviorVisualEffectDefinition Effect;
    std::string CharacterMotionName;
    std::string CharacterMotionEffectName;
    EnumCharacterMotionEffectAnchorType CharacterMotionEffectAnchorType =
        EnumCharacterMotionEffectAnchorType::Center;
    bool IsCharacterMotionContinuously = false;
    bool UseCharacterUniqueMotion = false;
    std::string PreCharacterMotionName;
    std::string PreCharacterMotionEffectName;
    EnumCharacterMotionEffectAnchorType PreCharacterMotionEffectAnchorType =
        EnumCharacterMotionEffectAnchorType::Center;
    std::string PostCharacterMotionName;
    std::string PostCharacterMotionEffectName;
    EnumCharacterMotionEffectAnchorType PostCharacterMotionEffectAnchorType =
        EnumCharacterMotionEffectAnchorType::Center;
    std::string SoundEffectName;
    // The type is written with its namespace because the member has the same name and hides it
    // inside the struct.
    game::CameraShakeCreateType CameraShakeCreateType = game::CameraShakeCreateType::Explosion;
    bool IsHitEffectToCharacter = false;
    std::string HitEffectSmallName;
    std::string HitEffectBigName;
    std::string CriticalEffectSmallName;
    std::string CriticalEffectBigName;

    // 0 without a motion.
    int CharacterMotionHash() const;
    int PreCharacterMotionHash() const;
    int PostCharacterMotionHash() const;
    // The motion's name alone counts here and in the two checks below. An effect name without a
    // motion name doesn't make the motion valid.
    bool IsValidCharacterMotion() const { return !CharacterMotionName.empty(); }
    bool IsValidPreCharacterMotion() const { return !PreCharacterMotionName.empty(); }
    bool IsValidPostCharacterMotion() const { return !PostCharacterMotionName.empty(); }

    std::vector<std::string> ValidEffects() const;     // whose data is asked for; one may come twice
    std::vector<std::string> ValidHitFxNames() const;  // of which copies are made beforehand, each once
};

}  // namespace game::data
