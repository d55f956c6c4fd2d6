/*
 * Turns the text and number columns of the skill behaviour rows into the nested definitions kept
 * beside them. Each Buildup reads its own row's stored fields, parses names to enumerations,
 * gathers numbered columns into lists and writes the result to the row's derived members. Ids of
 * buffs and effects are copied as text and not looked up here. The helpers at the top hold the
 * conversions that take more than one step or serve several rows. Fields have to be filled before
 * Buildup runs, and a later change to them reaches the derived members only through another call.
 */
#include "data/rows/SkillBehaviorRows.h"

#include "platform/record/Records.h"
#include "platform/text/Number.h"
#include "platform/text/Text.h"

namespace game::data {

RECORDS(SkillSequence, SkillSequenceGroup, SkillCharacterMoveBehavior, SkillObjectActionBehavior,
        SkillObjectActionEffect, SkillObjectActionEffectFilter, SkillAdditionalVisualBehavior,
        SkillBehaviorVisual)

const SkillSequence SkillSequence::Empty;
// The Empty rows come from the member initialisers alone. Buildup is not run on them, so their
// derived members keep their default values.
const SkillSequenceGroup SkillSequenceGroup::Empty;
const SkillCharacterMoveBehavior SkillCharacterMoveBehavior::Empty;
const SkillObjectActionBehavior SkillObjectActionBehavior::Empty;
const SkillObjectActionEffect SkillObjectActionEffect::Empty;
const SkillObjectActionEffectFilter SkillObjectActionEffectFilter::Empty;
const SkillAdditionalVisualBehavior SkillAdditionalVisualBehavior::Empty;
const SkillBehaviorVisual SkillBehaviorVisual::Empty;

namespace {

// Collects the filled slots in order and closes the gaps: "a", "", "b", "" gives "a", "b". A place
// in the result is therefore not a column number, and repeated ids are kept.
std::vector<std::string> ValidIds(std::initializer_list<std::string_view> ids) {
    std::vector<std::string> valid;
    for (const auto id : ids) {
        if (!id.empty()) valid.emplace_back(id);
    }
    return valid;
}

// One type for all three collisions, or one for each.
std::vector<SkillObjectActionCollisionType> CreateCollisionTypes(std::string_view text) {
    auto types = ParseEnums<SkillObjectActionCollisionType>(text);
    // Without a parsed type, Default stands in and is then spread over all three places by the
    // next line.
    if (types.empty()) types.push_back(SkillObjectActionCollisionType::Default);
    // An integer does not convert implicitly to an enumeration, so these braces choose the
    // count-and-value constructor and not a list of two elements. A single type A gives A, A, A.
    if (types.size() == 1) return {3, types.front()};
    // Types past the third are dropped: A, B, C, D is cut to A, B, C.
    if (types.size() > 3) types.resize(3);
    return types;
}

// The delay is passed on whatever the type is, so a reader of the definition has to look at the
// type to know whether the delay counts.
SkillBehaviorEndConditionDefinition EndConditionOf(std::string_view type, float afterDelayTime) {
    return {ParseEnum<SkillBehaviorEndConditionType>(type), afterDelayTime};
}

}  // namespace

void SkillSequenceGroup::Buildup() {
    // Values are matched to the definition's members by position. Their order must follow its
    // declaration, because two neighbours of the same type could be swapped without a compile
    // error.
    StartCondition = {TriggerId,      ParseEnum<SkillSequenceStartConditionTriggerType>(TriggerType),
                      CheckTriggerId, TriggerProbability,
                      FireDelayTime,  ParseEnum<SkillBehaviorType>(FireBehaviorType),
                      FireBehaviorId, RepeatCount,
                      RepeatInterval};
    EndCondition = {EndCheckTriggerId};
}

void SkillCharacterMoveBehavior::Buildup() {
    Group = {ParseEnum<SkillCharacterMoveBehaviorTargetType>(TargetType)};
    // Designated initialisers must keep the declaration order of the definition. The row has two
    // sets of start angle, time and target angle, one plain and one prefixed with Move, and both
    // are passed on separately.
    Move = {.MoveType = ParseEnum<SkillCharacterMoveType>(MoveType),
            .MoveValues = {MvoeValue0, MvoeValue1},
            .GoalType = ParseEnum<SkillCharacterMoveGoalType>(GoalType),
            .GoalValues = {GoalValue0, GoalValue1},
            .StopConditionType = ParseEnum<SkillCharacterMoveStopConditionType>(StopConditionType),
            .StopConditionValues = {StopConditionValue0, StopConditionValue1},
            .CancelConditionType = ParseEnum<SkillCharacterMoveCancelConditionType>(CancelConditionType),
            .CancelConditionValues = {CancelConditionValue0, CancelConditionValue1},
            .RotateType = ParseEnum<SkillCharacterRotateType>(RotateType),
            .StartAngle = StartAngle,
            .RotateTime = RotateTime,
            .TargetAngle = TargetAngle,
            .MoveStartAngle = MoveStartAngle,
            .MoveRotateTime = MoveRotateTime,
            .MoveTargetAngle = MoveTargetAngle,
            .MoveRotateTweenType = ParseEnum<EasingType>(MoveRotateTweenType),
            .MoveTweenType = ParseEnum<EasingType>(MoveTweenType)};
    // Blank slots vanish, so a row without buffs yields an empty list.
    Effect = {ValidIds({BuffId0, BuffId1, BuffId2, BuffId3})};
}

void SkillObjectActionBehavior::Buildup() {
    Shape = {ParseEnum<SkillObjectActionShapeType>(ShapeType),
             ParseEnum<SkillObjectActionShapeAnchorType>(AnchorType),
             {ParseEnum<SkillObjectActionShapeOverrideType>(ShapeOverrideType), {ShapeValue0, ShapeValue1}}};
    // The row gives two coordinates. SpawnPositionY goes into the third component and the middle
    // one is 0, so X = 1 and Y = 2 become (1, 0, 2).
    SpawnPoint = {
        ParseEnum<SkillBehaviorPositionRootType>(SpawnRootType),
        {ParseEnum<SkillObjectActionPositionOverrideType>(SpawnPositionOverrideType),
         {SpawnPositionX, 0, SpawnPositionY}},
        {ParseEnum<SkillObjectActionDirectionOverrideType>(SpawnDirectionOverrideType), SpawnDirection}};
    Move = {ParseEnum<SkillObjectActionMoveType>(MoveType),
            {ParseEnum<SkillObjectActionMoveOverrideType>(MoveOverrideType),
             {MoveValue0, MoveValue1, MoveValue2, MoveValue3, MoveValue4}}};
    Collision = {CreateCollisionTypes(CollisionType),
                 {CollisionValue0, CollisionValue1, CollisionValue2, CollisionValue3},
                 ExplicitCollisionDuration};
    EndCondition = EndConditionOf(EndConditionType, AfterDelayTime);
    // Sets this one member and leaves whatever else Common holds untouched, whereas the
    // definitions above are replaced whole.
    Common.IsCharacterLocked = IsCharacterLocked;
    ActionEffectIds = ValidIds({ActionEffectId0, ActionEffectId1, ActionEffectId2, ActionEffectId3});
}

void SkillObjectActionEffect::Buildup() {
    TargetFlag = ParseFlags<SkillObjectActionEffectTargetFlag>(_TargetFlag);
    // DamageCalculateRefTarget goes in twice, once as its text and once parsed as a status type,
    // so the definition carries both forms.
    Damage = {Power,
              Critical,
              IsHeal,
              ParseEnum<SkillObjectActionEffectDamageCalculateType>(DamageCalculateType),
              DamageCalculateRefTarget,
              ParseEnum<SkillObjectActionEffectStatusType>(DamageCalculateRefTarget),
              {DamageCalculateValue0, DamageCalculateValue1, DamageCalculateValue2, DamageCalculateValue3}};
    Buff = {ParseEnum<SkillObjectActionEffectBuffScopeType>(BuffScopeType),
            ValidIds({Buffid0, Buffid1, Buffid2, Buffid3})};
    // The category starts as nullopt, so one set by an earlier Buildup does not survive when the
    // column is now absent.
    RemoveBuff = {std::nullopt, RemoveBuffEffectType, RemoveBuffCount};
    // This tests presence, not value: a stored 0 is still cast to a category.
    if (_RemoveBuffCategory)
        RemoveBuff.BuffEffectCategory = static_cast<EnumBuffEffectCategory>(*_RemoveBuffCategory);
    UniqueEffect = {ParseEnum<EnumKnockBackDirectionType>(KnockBackDirectionType), KnockBackPower,
                    KnockBackStopInterval, AddSurveyPoint};
}

void SkillObjectActionEffectFilter::Buildup() {
    // Type has to be set first, since the tests for tribe and buff filters below both ask about
    // it.
    Type = ParseEnum<SkillEffectFilterType>(FilterType);
    // Value0 is read as a number for a tribe filter alone, where "7" gives 7. For other kinds
    // TribeId is reset to nullopt.
    TribeId = SkillEffectFilterTypeExtension::IsTribeFilter(Type) ? TryParse<int>(Value0) : std::nullopt;
    // Cleared before the early return because the loop below only appends. Otherwise a second
    // Buildup would double the list, and a row changed to another kind of filter would keep its
    // old entries.
    BuffEffectTypes.clear();
    if (!SkillEffectFilterTypeExtension::IsBuffFilter(Type)) return;
    // Both values may hold several names: "A,B" and "C" give A, B, C in that order.
    for (const auto* value : {&Value0, &Value1}) {
        if (value->empty()) continue;
        for (const auto type : Split(*value, ",")) BuffEffectTypes.emplace_back(type);
    }
}

void SkillAdditionalVisualBehavior::Buildup() {
    // All three offsets are stored here and keep their order, unlike the two-coordinate spawn
    // position of an object action.
    Position = {ParseEnum<SkillBehaviorPositionRootType>(PositionRootType),
                {PositionOffsetX, PositionOffsetY, PositionOffsetZ}};
    EndCondition = EndConditionOf(EndConditionType, AfterDelayTime);
}

void SkillBehaviorVisual::Buildup() {
    // The plain, Pre and Post motion effects share this one conversion for their anchors.
    const auto anchorOf = [](const std::string& name) {
        return ParseEnum<EnumCharacterMotionEffectAnchorType>(name);
    };
    // In CameraShakeCreateType the enumeration is written with game:: because the row's text
    // member of the same name hides it inside this method. Its second argument also tells
    // ParseEnum which enumeration to use, so no template argument is given.
    Visual = {
        .Effect = {EffectName,
                   WaitForPlayCompletion,
                   ParseEnum<SkillBehaviorVisualizerType>(VisualizerType),
                   {VisualizerValue0, VisualizerValue1, VisualizerValue2, VisualizerValue3},
                   ParseEnum<SkillBehaviorVisualEffectAnchorType>(AnchorType)},
        .CharacterMotionName = CharacterMotionName,
        .CharacterMotionEffectName = CharacterMotionEffectName,
        .CharacterMotionEffectAnchorType = anchorOf(CharacterMotionEffectAnchorType),
        .IsCharacterMotionContinuously = IsCharacterMotionContinuously,
        .UseCharacterUniqueMotion = UseCharacterUniqueMotion,
        .PreCharacterMotionName = PreCharacterMotionName,
        .PreCharacterMotionEffectName = PreCharacterMotionEffectName,
        .PreCharacterMotionEffectAnchorType = anchorOf(PreCharacterMotionEffectAnchorType),
        .PostCharacterMotionName = PostCharacterMotionName,
        .PostCharacterMotionEffectName = PostCharacterMotionEffectName,
        .PostCharacterMotionEffectAnchorType = anchorOf(PostCharacterMotionEffectAnchorType),
        .SoundEffectName = SoundEffectName,
        .CameraShakeCreateType = ParseEnum(CameraShakeCreateType, game::CameraShakeCreateType::Explosion),
        .IsHitEffectToCharacter = IsHitEffectToCharacter,
        .HitEffectSmallName = HitEffectSmallName,
        .HitEffectBigName = HitEffectBigName,
        .CriticalEffectSmallName = CriticalEffectSmallName,
        .CriticalEffectBigName = CriticalEffectBigName};
}

}  // namespace game::data
