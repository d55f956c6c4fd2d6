#pragma once

#include <vector>

#include "data/definition/BuffIds.h"
#include "framework/Platform.h"

namespace game::screens {

// What the explorer power adds to one value of all characters of a team together.
struct PartyExplorerBuffValue {
    data::BuffEffectType BuffEffectType;
    int64_t BuffValue = 0;
};

struct IExplorerTrainingDetailViewModelCreator {
    virtual ~IExplorerTrainingDetailViewModelCreator() = default;
    // Of all levels of the explorer's pass up to this one.
    virtual std::vector<PartyExplorerBuffValue> CreatePartyExplorerBuffValues(
        int64_t receiveExplorerPowerFundPassLevel, int partyCount) const = 0;
};

}  // namespace game::screens
