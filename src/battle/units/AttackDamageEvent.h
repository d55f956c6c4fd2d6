#pragma once

#include "battle/units/Attack.h"

namespace game::world {
class BuffContainer_Base;
class BuffHolder;
}  // namespace game::world

namespace game::battle {

class FieldBreakableController;

// Goes along with an attack and has a say in what it does to each receiver.
struct IAttackDamageEvent {
    struct Hit {
        const AttackerInfo& Attacker;
        const DamageParam& Param;
        const AttackAction& Action;
        const Ptr<IDamageUIPresenter>& UIPresenter;
    };

    virtual ~IAttackDamageEvent() = default;
    // False: the damage does nothing, for the given reason.
    virtual bool OnPreDamage(BaseBattleObjectController& receiver, const Hit& hit,
                             DamageInvalidReasonType& invalidReasonType) {
        return true;
    }
    virtual void OnPostDamage(const Hit& hit) {}
    virtual bool OnPreRegisterCreateBuff(BaseCharacterController& receiver, int64_t value, const Hit& hit) {
        return true;
    }
    virtual void OnRegisterCreateBuff(world::BuffContainer_Base& container, int64_t value, const Hit& hit) {}
    // With the buffs that came; none when they were refused.
    virtual void OnPostRegisterCreateBuff(BaseCharacterController& receiver, int64_t value, const Hit& hit,
                                          const world::BuffHolder* buffHolder) {}
    virtual void OnBreakObject(FieldBreakableController& receiver, const Hit& hit) {}
};

}  // namespace game::battle
