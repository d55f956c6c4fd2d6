#pragma once

#include "framework/settings/GameConfigParam.h"

namespace game::battle {

// Fills a side's gauge for its special skills.
struct ITensionGaugeReceiver {
    virtual ~ITensionGaugeReceiver() = default;
    virtual void AddTensionNum(float value, GameConfigParam::TensionUpwardType type) = 0;
};

}  // namespace game::battle
