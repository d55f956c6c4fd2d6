/*
 * Forwards lookups by id to the master table that holds that kind of row and hands the answer on.
 * The getters that give pointers pass them through as they come, with no check or log, so an id
 * without a row is the table's and the caller's affair.
 */
#include "battle/skills/SkillMasterDataResolver.h"

#include "data/rows/SkillBehaviorRows.h"

namespace game::battle {

const data::SkillSequence* SkillMasterDataResolver::GetSkillSequence(const std::string& skillSequenceId) {
    return _skillSequences->Get(skillSequenceId);
}
std::vector<const data::SkillSequenceGroup*> SkillMasterDataResolver::GetSkillSequenceGroups(
    const std::string& skillSequenceId) {
    return _skillSequenceGroups->FindBySequenceId(skillSequenceId);
}
const data::SkillCharacterMoveBehavior* SkillMasterDataResolver::GetCharacterMoveBehavior(
    const std::string& id) {
    return _skillCharacterMoveBehaviors->Get(id);
}
const data::SkillObjectActionBehavior* SkillMasterDataResolver::GetSkillObjectActionBehavior(
    const std::string& id) {
    return _skillObjectActionBehaviors->Get(id);
}
const data::SkillObjectActionEffect* SkillMasterDataResolver::GetSkillObjectActionEffect(
    const std::string& id) {
    return _skillObjectActionEffects->Get(id);
}
std::vector<data::SkillObjectActionEffectFilter>
SkillMasterDataResolver::GetSkillObjectObjectActionEffectFilters(const std::string& filterId) {
    // Copies the rows by value, in the order GetFilters gives them, so the caller's list no longer
    // depends on the table. The pointers are dereferenced untested, so GetFilters must not put
    // null among them.
    std::vector<data::SkillObjectActionEffectFilter> filters;
    for (const auto* row : _skillObjectActionEffectFilters->GetFilters(filterId)) filters.push_back(*row);
    return filters;
}
const data::SkillAdditionalVisualBehavior* SkillMasterDataResolver::GetSkillAdditionalVisualBehavior(
    const std::string& id) {
    return _skillAdditionalVisualBehaviors->Get(id);
}
const data::SkillBehaviorVisual* SkillMasterDataResolver::GetSkillBehaviorVisual(const std::string& id) {
    return _skillBehaviorVisuals->Get(id);
}

}  // namespace game::battle
