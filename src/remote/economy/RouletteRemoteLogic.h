/*
 * Declares the roulette requests. The methods are virtual so that a subclass can replace them, but
 * the default token comes from the static type of the call, so overrides should keep the same
 * default.
 */
#pragma once

#include "remote/economy/RouletteModels.h"
#include "remote/frame/RemoteLogic.h"

namespace game::remote {

class RouletteRemoteLogic : public Object {
public:
    virtual Task<RouletteDrawPostDefaultModel> DrawRoulette(std::string rouletteId, int ticketCount,
                                                            CancellationToken token = {});
    virtual Task<RouletteReadRewardPostDefaultModel> ReadReward(std::string rouletteId,
                                                                CancellationToken token = {});
    virtual Task<RouletteReceivedCumulativeRewardPostDefaultModel> ReceiveCumulativeReward(
        std::string rouletteId, CancellationToken token = {});
};

}  // namespace game::remote
