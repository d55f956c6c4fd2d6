/*
 * Declares the lookup through which skill behaviours get their executors by interface alone: each
 * method fills its out parameter and returns the handle that ends the executor's use.
 */
#pragma once

#include "battle/skills/Skill.h"

namespace game::battle {

// Gives behaviours their executors in the battle. Only battle characters, and parties, have any.
class SkillBehaviorResolver final : public Object,
                                    public Implements<ISkillBehaviorExternalDependencyResolver> {
public:
    AutoReleaseHandle GetSkillObjectActionExecutor(const Ptr<ISkillOwner>& owner,
                                                   Ptr<ISkillObjectActionExecutor>& actionExecutor) override;
    // The members are passed on to the party's move target. A null group, or one that is no
    // movable party, yields a null handle.
    AutoReleaseHandle GetSkillCharacterMoveExecutor(
        const Ptr<ISkillOwnerGroup>& group, const std::vector<Ptr<ISkillOwner>>& members,
        Ptr<ISkillCharacterMoveExecutor>& characterMoveExecutor) override;
    AutoReleaseHandle GetSkillCharacterMoveExecutor(
        const Ptr<ISkillOwner>& owner, Ptr<ISkillCharacterMoveExecutor>& characterMoveExecutor) override;
    AutoReleaseHandle GetSkillAdditionalVisualExecutor(
        const Ptr<ISkillOwner>& owner,
        Ptr<ISkillAdditionalVisualExecutor>& additionalVisualExecutor) override;
};

}  // namespace game::battle
