#pragma once

#include "platform/container/Inject.h"
#include "usecases/engagement/FundPassRewards.h"

namespace game::data {
class MstFundPasses;
class MstRoulette;
class UserRouletteList;
}  // namespace game::data
namespace game::world {
class EngagementUseCase;
class WorldMapBadgeCollection;
}  // namespace game::world

namespace game::usecases {

// Whether something waits for the player in the running engagement.
class EngagementBadgeUseCase final : public Object {
public:
    bool ShouldShowEngagementBadge() const;  // any of these
    bool CanReceiveRoulette() const;         // there is a ticket
    bool CanReceiveCumulativeReward() const;
    bool CanReceiveDailyReward() const;
    bool HasTermEventMissionBadge() const;
    bool CanReceiveEngagementTrade() const;
    bool HasFreeOrAdEventShopItems() const;  // also without an engagement

private:
    Inject<world::WorldMapBadgeCollection> _worldMapBadgeCollection;
    Inject<data::UserRouletteList> _userRouletteList;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<data::UserItems> _userItems;
    Inject<data::MstRoulette> _mstRoulette;
    Inject<data::MstFundPasses> _mstFundPasses;
    Inject<world::EngagementUseCase> _engagementUseCase;
    Inject<FundPassRewards> _fundPassRewards;
    Inject<IMarketplaceGetter> _marketplaceGetter;
    Inject<IMarketplaceConsumptionChecker> _consumptionChecker;
};

}  // namespace game::usecases
