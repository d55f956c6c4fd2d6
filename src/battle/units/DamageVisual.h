#pragma once

#include "battle/units/Attack.h"

namespace game::battle {

struct DamageVisualParam {
    const battle::DamageParam& DamageParam;
    const battle::AttackAction& AttackAction;
    bool IsKnockBacked = false;
};

// The numbers that fly from those who are hit.
struct IDamageUIPresenter {
    virtual ~IDamageUIPresenter() = default;
    virtual void ShowDamageText(int64_t damage, const Vector3& position, ShowDamageType showDamageType,
                                bool isPlayer, bool critical) = 0;
};

// Shows what a hit did to somebody.
struct IDamageVisual {
    virtual ~IDamageVisual() = default;
    virtual void OnVisual(const AttackerInfo& attacker, const DamageVisualParam& param,
                          const Ptr<IDamageUIPresenter>& damageUIPresenter) = 0;
    virtual void HideHPGauge() = 0;
};

}  // namespace game::battle
