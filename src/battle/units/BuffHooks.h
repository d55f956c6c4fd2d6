#pragma once

#include "battle/units/Attack.h"

// What battle characters ask of buffs that do more than change a number.
namespace game::battle {

// Hears of every hit that its owner takes.
struct IBuffOwnerDamageReceiveDelegate {
    virtual ~IBuffOwnerDamageReceiveDelegate() = default;
    virtual void OnDamageReceive(const AttackAction& attackAction, const DamageParam& damageParam) = 0;
};

// Makes its owner take the hits of his allies.
struct ICoveringBuff {
    virtual ~ICoveringBuff() = default;
    virtual CoveringEffectTypeFlag GetCoveringEffectTypeFlag() const = 0;
    virtual CoveringStatusTargetType GetCoveringStatusTargetType() const = 0;
};

// Gathers those whom one run of a skill hit at one point.
struct IAssembleBuff {
    virtual ~IAssembleBuff() = default;
    virtual int64_t GroupId() const = 0;
    virtual void SetupAssemble(int64_t groupId, const Vector3& position, float effectTime) = 0;
};
// Passes a part of the damage on to those who stand near.
struct ISpreadDamageBuff {
    virtual ~ISpreadDamageBuff() = default;
    virtual void SetupSpreadDamage(const AttackerInfo& attacker, const DamageParam& damageParam,
                                   const AttackSkillParam& skillParam) = 0;
};
struct IDamageOverTimeBuff {
    virtual ~IDamageOverTimeBuff() = default;
    virtual void SetupFromSkill(const AttackerInfo& attacker) = 0;
};

}  // namespace game::battle
