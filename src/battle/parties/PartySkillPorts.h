#pragma once

#include "battle/ai/Target.h"

// What the automatic use of skills asks of its party.
namespace game::battle {

struct ITensionGaugeStatus {
    virtual ~ITensionGaugeStatus() = default;
    virtual bool IsFullTensionGaugeNum() const = 0;  // enough for the special skill
    virtual float TensionGaugeNum() const = 0;
};

struct IAutoSkillSelectSetting {
    virtual ~IAutoSkillSelectSetting() = default;
    virtual float AttackSkillUseCoolTimeDef() const = 0;  // seconds between attack skills
    virtual float SkillUseCoolTime() const = 0;           // seconds after any skill
    virtual bool IsExecuteSpecialSkillInBattleOnly() const = 0;
};

struct IPartyActionTargets {
    virtual ~IPartyActionTargets() = default;
    virtual std::vector<Ptr<ITarget>> ValidEnemies() const = 0;  // whom the party was sent against
};

}  // namespace game::battle
