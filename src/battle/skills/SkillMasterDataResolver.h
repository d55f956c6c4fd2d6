/*
 * Puts the master tables behind two interfaces, one for sequences and one for behaviours, so that
 * the skill code asks for rows by id without knowing the tables. A resolver makes its own table
 * accessors when it is constructed and keeps them for life.
 */
#pragma once

#include "battle/skills/Skill.h"
#include "data/master/SkillAccessors.h"

namespace game::battle {

// Answers the skill system's questions from the master tables.
class SkillMasterDataResolver final
    : public Object,
      public Implements<ISkillSequenceMasterManager, ISkillBehaviorMasterManager> {
public:
    const data::SkillSequence* GetSkillSequence(const std::string& skillSequenceId) override;
    // The list is the caller's, but its elements are the pointers the table handed out.
    // SkillSequencePlayer copies the conditions out of them in its constructor and does not keep
    // them.
    std::vector<const data::SkillSequenceGroup*> GetSkillSequenceGroups(
        const std::string& skillSequenceId) override;
    const data::SkillCharacterMoveBehavior* GetCharacterMoveBehavior(const std::string& id) override;
    const data::SkillObjectActionBehavior* GetSkillObjectActionBehavior(const std::string& id) override;
    const data::SkillObjectActionEffect* GetSkillObjectActionEffect(const std::string& id) override;
    // Gives copies, unlike the other getters, so the result can be kept or changed freely.
    std::vector<data::SkillObjectActionEffectFilter> GetSkillObjectObjectActionEffectFilters(
        const std::string& filterId) override;
    const data::SkillAdditionalVisualBehavior* GetSkillAdditionalVisualBehavior(
        const std::string& id) override;
    const data::SkillBehaviorVisual* GetSkillBehaviorVisual(const std::string& id) override;

private:
    // The references are const and set by their initialisers, so they exist before the first
    // lookup and cannot be exchanged later.
    const Ref<data::MstSkillSequences> _skillSequences = New<data::MstSkillSequences>();
    const Ref<data::MstSkillSequenceGroups> _skillSequenceGroups = New<data::MstSkillSequenceGroups>();
    const Ref<data::MstSkillObjectActionBehaviors> _skillObjectActionBehaviors =
        New<data::MstSkillObjectActionBehaviors>();
    const Ref<data::MstSkillObjectActionEffects> _skillObjectActionEffects =
        New<data::MstSkillObjectActionEffects>();
    const Ref<data::MstSkillObjectActionEffectFilters> _skillObjectActionEffectFilters =
        New<data::MstSkillObjectActionEffectFilters>();
    const Ref<data::MstSkillCharacterMoveBehaviors> _skillCharacterMoveBehaviors =
        New<data::MstSkillCharacterMoveBehaviors>();
    const Ref<data::MstSkillBehaviorVisuals> _skillBehaviorVisuals = New<data::MstSkillBehaviorVisuals>();
    const Ref<data::MstSkillAdditionalVisualBehaviors> _skillAdditionalVisualBehaviors =
        New<data::MstSkillAdditionalVisualBehaviors>();
};

}  // namespace game::battle
