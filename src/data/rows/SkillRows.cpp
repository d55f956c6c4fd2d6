/*
 * Derives what a skill needs from its stored text, answers questions about range and sequence, and
 * fetches localised names. Skill::Buildup splits parallel lists into one entry per sequence, and
 * GetSequenceId reads those entries. LeaderSkill::Buildup parses parameters for the skill first
 * and merges them into its effects. The range methods work on the stored numbers and need no
 * Buildup.
 */
#include "data/rows/SkillRows.h"

#include <algorithm>
#include <cmath>

#include "framework/localization/Localization.h"
#include "platform/record/Records.h"
#include "platform/text/Text.h"

namespace game::data {

RECORDS(Skill, SkillGroup, NormalAttackSkill, LeaderSkillEffect, LeaderSkill, DiscoverySkill)

const Skill Skill::Empty;
const SkillGroup SkillGroup::Empty;
const NormalAttackSkill NormalAttackSkill::Empty;
const LeaderSkill LeaderSkill::Empty;
const DiscoverySkill DiscoverySkill::Empty;

void Skill::Buildup() {
    SkillKind = ParseEnum<EnumSkillKind>(SkillKindString);
    SkillVariableRange = {SelectableLength,
                          UnselectableLength,
                          ParseEnum<SkillVariableRangeType>(RangeType),
                          {VariableMin, VariableMax},
                          VariableTime,
                          ParseEnum<SkillVariableRangeTimingCurveType>(VariableCurveType),
                          {FixedValue0, FixedValue1}};

    const auto justIds = SplitAny(JustTimingSkillSequenceId, ListSeparators);
    const auto values0 = SplitAny(SequenceValue0, ListSeparators);
    const auto values1 = SplitAny(SequenceValue1, ListSeparators);
    // The lists may be shorter than the list of sequences, so a missing piece becomes an empty
    // string. Sequences A and B with the single just-timing id J give A with J, and B with none.
    const auto pieceAt = [](const auto& pieces, size_t i) {
        return std::string(i < pieces.size() ? pieces[i] : std::string_view());
    };
    const auto type = ParseEnum(SelectSequenceType, data::SelectSequenceType::Loop);
    Sequences.clear();
    for (const auto id : SplitAny(SkillSequenceId, ListSeparators)) {
        // The size before the push is the index of the entry being added, which lines up the
        // parallel lists.
        const auto i = Sequences.size();
        Sequences.push_back(
            {type, std::string(id), pieceAt(justIds, i), pieceAt(values0, i), pieceAt(values1, i)});
    }
}

const std::string& Skill::GetSequenceId(int index, bool isJust) const {
    // Static because the method returns a reference, which must outlive the call.
    static const std::string s_none;
    if (index < 0 || index >= static_cast<int>(Sequences.size())) return s_none;
    const auto& sequence = Sequences[index];
    return isJust && !sequence.JustSkillSequenceId.empty() ? sequence.JustSkillSequenceId
                                                           : sequence.SkillSequenceId;
}

std::string Skill::LocalizeName() const { return Localization::Get(SkillNameTextId); }
std::string Skill::LocalizeDesc() const { return Localization::Get(SkillDescriptionTextId); }

float Skill::CircleRangeRadius() const {
    // The threshold is about 1.1e-44, so in practice only zero itself passes. VariableMax then
    // serves as the radius.
    const auto isZero = std::abs(SelectableLength) < 8 * std::numeric_limits<float>::denorm_min();
    return isZero ? VariableMax : SelectableLength;
}
// With SelectableLength 0 and VariableMax 10 this gives 9.5; with 12 and 10 it gives 11.4.
float Skill::AutoUseSkillRadius() const { return 0.95f * std::max(CircleRangeRadius(), VariableMax); }
float Skill::GetTimingLength(float timing) const {
    // For a range of 2 to 6, timing 0.5 gives 4, and 1.5 gives 8, which is cut to 6.
    return std::max(VariableMin, std::min(VariableMin + (VariableMax - VariableMin) * timing, VariableMax));
}

void LeaderSkill::Buildup() {
    // Comes before the loop because each effect merges these parameters with its own. A failed
    // parse counts as no parameters.
    ExParam = KVExParam::FromJson(_ExParam).value_or(KVExParam());
    for (auto& effect : EffectArray) {
        // Reset first, so a blank condition ends as nullopt and not as the result of an earlier
        // Buildup.
        effect.ConditionType = std::nullopt;
        if (!effect._ConditionType.empty())
            effect.ConditionType = ParseEnum<OrganizationCondition::ConditionType>(effect._ConditionType);
        effect.ExParam = ExParam.Merge(KVExParam::FromJson(effect._ExParam).value_or(KVExParam()));
    }
}

std::string LeaderSkill::LocalizeLeaderSkillName() const { return Localization::Get(LeaderSkillNameTextId); }
std::string LeaderSkill::LocalizeLeaderSkillDesc() const {
    return Localization::Get(LeaderSkillDescriptionTextId);
}
std::string LeaderSkill::LocalizeLeaderSkillCombineDesc() const {
    return Localization::Get("cmn_mes_square_brackets", LocalizeLeaderSkillName()) + "\n" +
           LocalizeLeaderSkillDesc();
}

std::string DiscoverySkill::LocalizeDiscoverySkillName() const {
    return Localization::Get(DiscoverySkillNameTextId);
}
std::string DiscoverySkill::LocalizeDiscoverySkillDesc() const {
    return Localization::Get(DiscoverySkillDetailTextId);
}

}  // namespace game::data
