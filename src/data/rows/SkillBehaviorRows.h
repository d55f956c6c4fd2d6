/*
 * Keeps the stored columns of each skill behaviour row together with the definitions made from
 * them. FIELDS lists name the stored columns; derived members stay out of them and hold defaults
 * until Buildup runs. SkillSequence has no Buildup and makes its definition on request. Some
 * columns, such as VisualId and FilterId, take no part in the definitions and are read from the
 * row itself. A new column needs its member, its place in FIELDS and, if a definition uses it, a
 * line in Buildup.
 */
#pragma once

#include "data/definition/SkillDefinitions.h"

// What a skill does: a sequence fires behaviours, a behaviour moves the character or sends an object whose
// hits have effects. Names stand for enumerations; Buildup makes of the fields what the battle reads.
namespace game::data {

// The one row here without derived members, so it can be used as soon as its fields are filled.
struct SkillSequence {
    std::string SkillSequenceId;
    int CancelResistant = 0;
    int CancelPower = 0;

    static const SkillSequence Empty;
    bool IsEmpty() const { return SkillSequenceId.empty(); }
    // Built anew on each call, with the power before the resistance. That is the reverse of the
    // order in which the fields are declared, so take care when editing either.
    SkillSequenceCommonDefinition Common() const { return {CancelPower, CancelResistant}; }
    FIELDS(SkillSequence, SkillSequenceId, CancelResistant, CancelPower)
};

// Fires one behaviour of its sequence when its trigger comes.
struct SkillSequenceGroup {
    std::string SkillSequenceId;
    std::string TriggerId;
    // The name of a trigger type. Buildup puts the parsed value next to TriggerId in
    // StartCondition.
    std::string TriggerType;
    std::string CheckTriggerId;
    // Copied as it stands, with no clamping to a range in Buildup.
    float TriggerProbability = 0;
    float FireDelayTime = 0;
    std::string FireBehaviorType;
    // Has to be read together with FireBehaviorType, which says what kind of behaviour the id
    // belongs to.
    std::string FireBehaviorId;
    int RepeatCount = 0;
    float RepeatInterval = 0;
    // The sole content of EndCondition. A blank id is passed on blank and not replaced.
    std::string EndCheckTriggerId;

    static const SkillSequenceGroup Empty;
    // The row has no id of its own, so the id of the sequence it belongs to decides.
    bool IsEmpty() const { return SkillSequenceId.empty(); }

    // Derived from the fields above and out of date as soon as one of them changes, until Buildup
    // is called again.
    SkillSequenceStartConditionDefinition StartCondition;
    SkillSequenceEndConditionDefinition EndCondition;
    void Buildup();
    FIELDS(SkillSequenceGroup, SkillSequenceId, TriggerId, TriggerType, CheckTriggerId, TriggerProbability,
           FireDelayTime, FireBehaviorType, FireBehaviorId, RepeatCount, RepeatInterval, EndCheckTriggerId)
};

// Stores a character's move as pairs of a type name and two numbers: how it moves, its goal, and
// what stops or cancels it. What the numbers mean depends on the type beside them, so Buildup
// keeps each pair together.
struct SkillCharacterMoveBehavior {
    std::string CharacterMoveId;
    std::string TargetType;
    std::string MoveType;
    float MvoeValue0 = 0;  // as stored data spells it
    float MvoeValue1 = 0;
    std::string GoalType;
    float GoalValue0 = 0;
    float GoalValue1 = 0;
    std::string StopConditionType;
    float StopConditionValue0 = 0;
    float StopConditionValue1 = 0;
    std::string CancelConditionType;
    float CancelConditionValue0 = 0;
    float CancelConditionValue1 = 0;
    std::string RotateType;
    // This angle, time and target angle go with RotateType. The set prefixed with Move further
    // down is independent of them.
    float StartAngle = 0;
    float RotateTime = 0;
    float TargetAngle = 0;
    // Four slots, of which any may be blank. Effect receives the filled ones only.
    std::string BuffId0;
    std::string BuffId1;
    std::string BuffId2;
    std::string BuffId3;
    // Not copied into a definition, so it has to be taken from the row.
    std::string VisualId;
    float MoveStartAngle = 0;
    float MoveRotateTime = 0;
    float MoveTargetAngle = 0;
    // Both tween columns name an EasingType, one for the rotation during the move and one for the
    // move itself.
    std::string MoveRotateTweenType;
    std::string MoveTweenType;

    static const SkillCharacterMoveBehavior Empty;
    bool IsEmpty() const { return CharacterMoveId.empty(); }

    SkillCharacterMoveGroupDefinition Group;
    SkillCharacterMoveDefinition Move;
    SkillCharacterMoveEffectDefinition Effect;
    void Buildup();
    FIELDS(SkillCharacterMoveBehavior, CharacterMoveId, TargetType, MoveType, MvoeValue0, MvoeValue1,
           GoalType, GoalValue0, GoalValue1, StopConditionType, StopConditionValue0, StopConditionValue1,
           CancelConditionType, CancelConditionValue0, CancelConditionValue1, RotateType, StartAngle,
           RotateTime, TargetAngle, BuffId0, BuffId1, BuffId2, BuffId3, VisualId, MoveStartAngle,
           MoveRotateTime, MoveTargetAngle, MoveRotateTweenType, MoveTweenType)
};

// An object that flies and hits.
struct SkillObjectActionBehavior {
    std::string ObjectActionId;
    std::string ShapeType;
    std::string AnchorType;
    // Names the override that the two shape values belong to. Buildup nests the three together
    // inside Shape.
    std::string ShapeOverrideType;
    float ShapeValue0 = 0;
    float ShapeValue1 = 0;
    std::string SpawnRootType;
    std::string SpawnPositionOverrideType;
    float SpawnPositionX = 0;
    // Becomes the third component of the spawn position, not the second.
    float SpawnPositionY = 0;
    std::string SpawnDirectionOverrideType;
    float SpawnDirection = 0;
    std::string MoveType;
    std::string MoveOverrideType;
    float MoveValue0 = 0;
    float MoveValue1 = 0;
    float MoveValue2 = 0;
    float MoveValue3 = 0;
    float MoveValue4 = 0;
    // May name several collision types. Blank text leads to Default in all three places of the
    // list.
    std::string CollisionType;
    float CollisionValue0 = 0;
    float CollisionValue1 = 0;
    float CollisionValue2 = 0;
    float CollisionValue3 = 0;
    float ExplicitCollisionDuration = 0;
    std::string EndConditionType;
    float AfterDelayTime = 0;
    bool IsCharacterLocked = false;
    // Slots for ids of effects. Use ActionEffectIds to go through them, since blank slots are
    // already left out there.
    std::string ActionEffectId0;
    std::string ActionEffectId1;
    std::string ActionEffectId2;
    std::string ActionEffectId3;
    std::string VisualId;
    // Stays outside the definitions, like VisualId, so changing it needs no new Buildup.
    int VanishHitLife = 0;

    static const SkillObjectActionBehavior Empty;
    bool IsEmpty() const { return ObjectActionId.empty(); }

    SkillObjectActionShapeDefinition Shape;
    SkillObjectActionSpawnPointDefinition SpawnPoint;
    SkillObjectActionMoveDefinition Move;
    SkillObjectActionCollisionDefinition Collision;
    SkillBehaviorEndConditionDefinition EndCondition;
    // Buildup fills only IsCharacterLocked in it.
    SkillObjectActionCommonDefinition Common;
    // Holds zero to four ids in slot order. Being compacted, its index does not tell which slot an
    // id came from.
    std::vector<std::string> ActionEffectIds;
    void Buildup();
    FIELDS(SkillObjectActionBehavior, ObjectActionId, ShapeType, AnchorType, ShapeOverrideType, ShapeValue0,
           ShapeValue1, SpawnRootType, SpawnPositionOverrideType, SpawnPositionX, SpawnPositionY,
           SpawnDirectionOverrideType, SpawnDirection, MoveType, MoveOverrideType, MoveValue0, MoveValue1,
           MoveValue2, MoveValue3, MoveValue4, CollisionType, CollisionValue0, CollisionValue1,
           CollisionValue2, CollisionValue3, ExplicitCollisionDuration, EndConditionType, AfterDelayTime,
           IsCharacterLocked, ActionEffectId0, ActionEffectId1, ActionEffectId2, ActionEffectId3, VisualId,
           VanishHitLife)
};

// What a hit does, and to whom.
struct SkillObjectActionEffect {
    std::string ActionEffectId;
    // The stored text. The underscore keeps it apart from the parsed TargetFlag below.
    std::string _TargetFlag;
    // The id of the filter stays on the row. Buildup neither resolves it nor applies a filter.
    std::string FilterId;
    float Power = 0;
    float Critical = 0;
    bool IsHeal = false;
    std::string DamageCalculateType;
    float DamageCalculateValue0 = 0;
    float DamageCalculateValue1 = 0;
    float DamageCalculateValue2 = 0;
    float DamageCalculateValue3 = 0;
    // Serves as plain text and as the name of a status type, and Damage carries both.
    std::string DamageCalculateRefTarget;
    std::string BuffScopeType;
    std::string Buffid0;  // as stored data spells it
    std::string Buffid1;
    std::string Buffid2;
    std::string Buffid3;
    float KnockBackPower = 0;
    float KnockBackStopInterval = 0;
    std::string KnockBackDirectionType;
    int AddSurveyPoint = 0;
    // Absent and 0 differ: absent leaves the category of RemoveBuff unset, while 0 is cast to a
    // category.
    std::optional<int> _RemoveBuffCategory;
    std::string RemoveBuffEffectType;
    // Handed to RemoveBuff still optional, so a missing count can be told from a count of 0.
    std::optional<int> RemoveBuffCount;
    // Remains text. Buildup does not parse it.
    std::string HitSkillEffectType;

    static const SkillObjectActionEffect Empty;
    bool IsEmpty() const { return ActionEffectId.empty(); }

    // The braces make this zero, so no target bit is set before Buildup.
    SkillObjectActionEffectTargetFlag TargetFlag{};
    SkillObjectActionEffectDamageDefinition Damage;
    SkillObjectActionEffectBuffDefinition Buff;
    SkillObjectActionEffectRemoveBuffDefinition RemoveBuff;
    SkillObjectActionUniqueEffectDefinition UniqueEffect;
    void Buildup();
    FIELDS(SkillObjectActionEffect, ActionEffectId, _TargetFlag, FilterId, Power, Critical, IsHeal,
           DamageCalculateType, DamageCalculateValue0, DamageCalculateValue1, DamageCalculateValue2,
           DamageCalculateValue3, DamageCalculateRefTarget, BuffScopeType, Buffid0, Buffid1, Buffid2, Buffid3,
           KnockBackPower, KnockBackStopInterval, KnockBackDirectionType, AddSurveyPoint, _RemoveBuffCategory,
           RemoveBuffEffectType, RemoveBuffCount, HitSkillEffectType)
};

// Whom an effect reaches.
struct SkillObjectActionEffectFilter {
    std::string ActionEffectFilterId;
    std::string FilterId;
    std::string FilterType;
    // What this holds depends on FilterType: a number for a tribe filter, names between commas for
    // a buff filter.
    std::string Value0;
    // Buildup reads this for buff filters only, where its names follow those of Value0.
    std::string Value1;
    // Not worked into the derived members. Code that applies the filter has to take account of it.
    bool IsNot = false;

    static const SkillObjectActionEffectFilter Empty;
    // Both ids are needed: a row with an id of its own but no FilterId still counts as empty.
    bool IsEmpty() const { return ActionEffectFilterId.empty() || FilterId.empty(); }

    SkillEffectFilterType Type = SkillEffectFilterType::None;
    std::optional<int> TribeId;                // of a tribe filter whose value is a number
    std::vector<std::string> BuffEffectTypes;  // of a filter for buffs
    // Asks about the parsed Type, so the answer has meaning only after Buildup.
    bool IsEscape() const { return SkillEffectFilterTypeExtension::IsEscapeFilter(Type); }
    void Buildup();
    FIELDS(SkillObjectActionEffectFilter, ActionEffectFilterId, FilterId, FilterType, Value0, Value1, IsNot)
};

// Places a further visual relative to a root and says when it ends. It shares its kind of end
// condition with object actions.
struct SkillAdditionalVisualBehavior {
    std::string AdditionalVisualId;
    std::string PositionRootType;
    float PositionOffsetX = 0;
    float PositionOffsetY = 0;
    float PositionOffsetZ = 0;
    std::string EndConditionType;
    float AfterDelayTime = 0;
    std::string VisualId;

    static const SkillAdditionalVisualBehavior Empty;
    // Decided by the visual, not by AdditionalVisualId: a row that names no visual is empty even
    // if it has an id.
    bool IsEmpty() const { return VisualId.empty(); }

    SkillAdditionalVisualBehaviorPositionDefinition Position;
    SkillBehaviorEndConditionDefinition EndCondition;
    void Buildup();
    FIELDS(SkillAdditionalVisualBehavior, AdditionalVisualId, PositionRootType, PositionOffsetX,
           PositionOffsetY, PositionOffsetZ, EndConditionType, AfterDelayTime, VisualId)
};

// How a behaviour looks and sounds.
struct SkillBehaviorVisual {
    std::string VisualId;
    std::string EffectName;
    bool WaitForPlayCompletion = false;
    std::string VisualizerType;
    // These numbers belong to VisualizerType and travel with it inside Visual.Effect.
    float VisualizerValue0 = 0;
    float VisualizerValue1 = 0;
    float VisualizerValue2 = 0;
    float VisualizerValue3 = 0;
    std::string AnchorType;
    // Motion, motion effect and effect anchor come three times: plain, Pre and Post. A change to
    // one set usually has to be made in the other two and in Buildup.
    std::string CharacterMotionName;
    std::string CharacterMotionEffectName;
    std::string CharacterMotionEffectAnchorType;
    bool IsCharacterMotionContinuously = false;
    bool UseCharacterUniqueMotion = false;
    std::string PreCharacterMotionName;
    std::string PreCharacterMotionEffectName;
    std::string PreCharacterMotionEffectAnchorType;
    std::string PostCharacterMotionName;
    std::string PostCharacterMotionEffectName;
    std::string PostCharacterMotionEffectAnchorType;
    std::string SoundEffectName;
    bool IsHitEffectToCharacter = false;
    std::string HitEffectSmallName;
    std::string HitEffectBigName;
    std::string CriticalEffectSmallName;
    std::string CriticalEffectBigName;
    // Inside this struct the name means the text, so the enumeration needs its namespace in front.
    std::string CameraShakeCreateType;

    static const SkillBehaviorVisual Empty;
    bool IsEmpty() const { return VisualId.empty(); }

    // Gathers all columns but VisualId, which stays on the row as its key.
    SkillBehaviorVisualDefinition Visual;
    void Buildup();
    FIELDS(SkillBehaviorVisual, VisualId, EffectName, WaitForPlayCompletion, VisualizerType, VisualizerValue0,
           VisualizerValue1, VisualizerValue2, VisualizerValue3, AnchorType, CharacterMotionName,
           CharacterMotionEffectName, CharacterMotionEffectAnchorType, IsCharacterMotionContinuously,
           UseCharacterUniqueMotion, PreCharacterMotionName, PreCharacterMotionEffectName,
           PreCharacterMotionEffectAnchorType, PostCharacterMotionName, PostCharacterMotionEffectName,
           PostCharacterMotionEffectAnchorType, SoundEffectName, IsHitEffectToCharacter, HitEffectSmallName,
           HitEffectBigName, CriticalEffectSmallName, CriticalEffectBigName, CameraShakeCreateType)
};

}  // namespace game::data
