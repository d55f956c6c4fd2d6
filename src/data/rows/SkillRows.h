#pragma once

#include "data/definition/ExParam.h"
#include "data/definition/OrganizationCondition.h"
#include "data/definition/SkillDefinitions.h"
#include "data/records/Enumerations.h"

// Skills: how they are aimed, and which sequences they run.
namespace game::data {

struct Skill {
    std::string SkillId;
    std::string SkillNameTextId;
    std::string SkillDescriptionTextId;
    std::string SkillKindString;  // an EnumSkillKind by name
    float CooldownTime = 0;       // seconds
    float InitialCooldownTimeCutRate = 0;
    float SelectableLength = 0;
    float UnselectableLength = 0;
    std::string RangeType;
    float VariableMin = 0;
    float VariableMax = 0;
    float VariableTime = 0;
    std::string VariableCurveType;
    float FixedValue0 = 0;
    float FixedValue1 = 0;
    std::string SkillSequenceId;  // ids between separators, as the next one and the values
    std::string JustTimingSkillSequenceId;
    float JustTimingThreshold = 0;
    std::string SelectSequenceType;
    std::string SequenceValue0;
    std::string SequenceValue1;
    float SkillUpRate = 0;
    std::optional<int> DisplaySkillPower;
    std::string SkillName;
    std::string Description;

    static const Skill Empty;
    bool IsEmpty() const { return SkillId.empty(); }
    EnumSkillKind SkillKind = EnumSkillKind::None;  // this and the next ones are made of the fields
    SkillVariableRangeDefinition SkillVariableRange;
    std::vector<SkillSequenceSelectDefinition> Sequences;
    void Buildup();
    std::string LocalizeName() const;
    std::string LocalizeDesc() const;
    // Empty beyond the last sequence. For an aim at the right time the sequence's own, where it has one.
    const std::string& GetSequenceId(int index, bool isJust) const;
    float CircleRangeRadius() const;
    float AutoUseSkillRadius() const;
    float CircleHoleRadius() const { return UnselectableLength; }
    bool IsSkillTiming() const { return VariableTime > 0 && VariableMax - VariableMin > 0; }
    float GetTimingLength(float timing) const;
    FIELDS(Skill, SkillId, SkillNameTextId, SkillDescriptionTextId, SkillKindString, CooldownTime,
           InitialCooldownTimeCutRate, SelectableLength, UnselectableLength, RangeType, VariableMin,
           VariableMax, VariableTime, VariableCurveType, FixedValue0, FixedValue1, SkillSequenceId,
           JustTimingSkillSequenceId, JustTimingThreshold, SelectSequenceType, SequenceValue0, SequenceValue1,
           SkillUpRate, DisplaySkillPower, SkillName, Description)
};

struct SkillGroup {
    std::string SkillGroupId;
    std::vector<std::string> SkillIds;
    int64_t ReleaseKey = 0;

    static const SkillGroup Empty;
    bool IsEmpty() const { return SkillGroupId.empty(); }
    FIELDS(SkillGroup, SkillGroupId, SkillIds, ReleaseKey)
};

struct NormalAttackSkill {
    std::string NormalAttackSkillId;
    float AttackInterval = 0;
    std::string SkillSequenceId;

    static const NormalAttackSkill Empty;
    bool IsEmpty() const { return NormalAttackSkillId.empty(); }
    FIELDS(NormalAttackSkill, NormalAttackSkillId, AttackInterval, SkillSequenceId)
};

// A buff that a leader skill grants while a condition holds.
struct LeaderSkillEffect {
    std::string _ConditionType;
    std::string ConditionValue;
    std::string BuffId;
    std::string _ExParam;

    std::optional<OrganizationCondition::ConditionType> ConditionType;
    KVExParam ExParam;  // with those of the skill, which come first
    FIELDS(LeaderSkillEffect, _ConditionType, ConditionValue, BuffId, _ExParam)
};

// One rank of a leader skill.
struct LeaderSkill {
    std::string Id;
    std::string LeaderSkillId;
    int Rank = 0;
    std::vector<LeaderSkillEffect> EffectArray;
    std::string _ExParam;
    int64_t ReleaseKey = 0;
    std::string LeaderSkillNameTextId;
    std::string LeaderSkillDescriptionTextId;

    static const LeaderSkill Empty;
    bool IsEmpty() const { return LeaderSkillId.empty(); }
    KVExParam ExParam;
    void Buildup();
    std::string LocalizeLeaderSkillName() const;
    std::string LocalizeLeaderSkillDesc() const;
    std::string LocalizeLeaderSkillCombineDesc() const;
    FIELDS(LeaderSkill, Id, LeaderSkillId, Rank, EffectArray, _ExParam, ReleaseKey, LeaderSkillNameTextId,
           LeaderSkillDescriptionTextId)
};

// One rank of a skill that finds clues.
struct DiscoverySkill {
    std::string Id;
    int64_t ReleaseKey = 0;
    std::string DiscoverySkillGroupId;
    int Rank = 0;
    std::string ClueType;
    int ClueWeight = 0;
    std::string DiscoverySkillNameTextId;
    std::string DiscoverySkillDetailTextId;

    static const DiscoverySkill Empty;
    bool IsEmpty() const { return Id.empty(); }
    std::string LocalizeDiscoverySkillName() const;
    std::string LocalizeDiscoverySkillDesc() const;
    FIELDS(DiscoverySkill, Id, ReleaseKey, DiscoverySkillGroupId, Rank, ClueType, ClueWeight,
           DiscoverySkillNameTextId, DiscoverySkillDetailTextId)
};

}  // namespace game::data
