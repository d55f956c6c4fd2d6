#pragma once

#include <map>

#include "battle/ai/AutoMode.h"
#include "battle/parties/PartySkillPorts.h"
#include "data/rows/SkillRows.h"

namespace platform {
class Camera;
}
namespace game::data {
class MstConst;
}

namespace game::battle {

struct IInGameStatus;

// A skill that auto mode wants to be used.
struct UsableSkillInfo {
    data::Skill Skill;
    Ptr<ITarget> Invoker;      // none for the special skill, as the next one
    Ptr<ITarget> SkillTarget;  // whom it is aimed at
    bool IsSpecial = false;
    int SkillIndex = -1;  // the invoker's place in the party
};

// Orders candidates; the first one is taken.
struct AutoModeSkillUseConditionComparer {
    using Characters = std::vector<Ptr<BaseCharacterController>>;

    static void SortSkillEffectTarget_Attack(Characters& effectTargets);  // bosses first
    // Only those who have lost enough; of them the one who has lost least.
    static void SelectSkillEffectTarget_Heal(Characters& effectTargets, float hpRateCondition);
    // Who has most of what the buffs raise.
    static void SortSkillEffectTarget_Buff(Characters& effectTargets,
                                           const std::vector<std::string>& sortBaseEffectTypes);
};

// Finds skills that are worth their use right now. What counts depends on the kind of the skill.
class AutoUsableSkillSelector {
public:
    AutoUsableSkillSelector(Ptr<IInGameStatus> inGameStatus, Ptr<IPartyActionTargets> actionTargets,
                            const data::MstConst& mstConst);

    // When an enemy lies within reach of the point at which the camera looks.
    std::optional<UsableSkillInfo> CheckFeverSkillUsable(const BaseCharacterController& leaderPlayer,
                                                         const Camera& battleCamera) const;
    // The first member's who has one; the indices are places in the party.
    std::optional<UsableSkillInfo> SelectUsableCharacterSkill(
        const std::vector<Ptr<BaseCharacterController>>& members, const std::vector<int>& order,
        bool isEndAttackSkillCoolDown);

    // Whom the member's skill is for; none: it isn't worth it.
    Ptr<BaseCharacterController> FindSkillEffectTarget(const BaseCharacterController& invoker,
                                                       bool isEndAttackSkillCoolDown);
    static bool HasSelfDeathDamageSkill(const BaseCharacterController& character);

private:
    const std::vector<std::string>& GetBuffEffectTypeList(const BaseCharacterController& invoker);
    bool KeepActionTargets(std::vector<Ptr<ITarget>>& enemies) const;

    Ptr<IInGameStatus> _inGameStatus;
    Ptr<IPartyActionTargets> _actionTargets;
    float _hpRateCondition;
    std::map<std::string, std::vector<std::string>> _skillIdEffectTypeCache;  // by the skill's sequence
};

}  // namespace game::battle
