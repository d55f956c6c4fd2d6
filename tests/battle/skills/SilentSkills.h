/*
 * Takes the place of the skill mediator where a test needs one but no skills: registering gives
 * back a null SkillData, and the other calls do nothing, so no state builds up between them.
 */
#pragma once

#include "battle/flow/BattleMediators.h"
#include "platform/object/Implements.h"

namespace game::battle {

// No skill is ever used.
struct SilentSkills : Implements<ISkillMediator> {
    SkillData RegisterSkill(const Ptr<ISkillOwner>&, const data::Skill&) override { return nullptr; }
    SkillData RegisterNormalSkill(const Ptr<ISkillOwner>&, const data::NormalAttackSkill&) override {
        return nullptr;
    }
    SkillData RegisterSpecialSkill(const Ptr<ISkillOwner>&, const data::Skill&) override { return nullptr; }
    void UnregisterSkill(const Ptr<ISkillOwner>&) override {}
    // Neither callback is ever called, nor is the one given to Execute, so a caller that waits for
    // one of them would wait forever.
    void ExecuteSkillFromScript(const Ptr<ISkillOwner>&, const data::Skill&, const Vector3&, float,
                                std::function<void(bool)>, std::function<void(bool)>, int) override {}
    void Execute(const Ptr<ISkillOwner>&, SkillSequenceType, const SkillRangeResult&, Completed,
                 int) override {}
    void ExecuteNormalAttackSkill(const Ptr<ISkillOwner>&, const Vector3&) override {}
    void CancelSkill(const Ptr<ISkillOwner>&, SkillSequenceType, bool) override {}
    void CancelAll(bool) override {}
    bool IsIgnoreSkillExecution() const override { return false; }
};

}  // namespace game::battle
