#pragma once

#include "battle/units/Attack.h"
#include "framework/settings/GameConfigParam.h"

// What a party gets for its hits.
namespace game::battle {

// Fills a side's gauge for its special skills.
struct ITensionGaugeReceiver {
    virtual ~ITensionGaugeReceiver() = default;
    virtual void AddTensionNum(float value, GameConfigParam::TensionUpwardType type) = 0;
};

// Counts hits that follow each other quickly; the more, the harder the next ones strike.
struct IComboProcessor {
    virtual ~IComboProcessor() = default;
    virtual void AddComboCount(int count, const data::MultiValue& totalDamage) = 0;
    virtual void ResetComboTimer() = 0;
    virtual AttackRateParam CreateComboRate() const = 0;
    virtual void UpdateProcess() = 0;
    virtual int CurrentComboCount() const = 0;
    virtual int MaxComboCount() const = 0;
};

}  // namespace game::battle
