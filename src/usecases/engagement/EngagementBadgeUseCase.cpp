/*
 * Reduces everything the player could pick up to one yes or no for the engagement badge. Four of
 * the checks take an ID from the active engagement and treat an empty one as nothing to receive;
 * the mission badge and the shop check don't ask for the engagement. All of them only read, so
 * they can be called in any order.
 */
#include "usecases/engagement/EngagementBadgeUseCase.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserFundPasses.h"
#include "data/user/UserItems.h"
#include "data/user/UserRouletteList.h"
#include "world/map/EngagementUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"

namespace game::usecases {

bool EngagementBadgeUseCase::ShouldShowEngagementBadge() const {
    // Stops at the first check that is true, so the later ones may not run at all.
    return CanReceiveRoulette() || CanReceiveCumulativeReward() || CanReceiveDailyReward() ||
           HasTermEventMissionBadge() || CanReceiveEngagementTrade() || HasFreeOrAdEventShopItems();
}

bool EngagementBadgeUseCase::CanReceiveRoulette() const {
    const auto& groupId = _engagementUseCase->GetActiveEngagement().GroupId;
    const auto* roulette = groupId.empty() ? nullptr : _mstRoulette->GetByGroupId(groupId);
    return roulette && !roulette->TicketId.empty() &&
           _userItems->GetByItemId(roulette->TicketId)->ItemNum > 0;
}

bool EngagementBadgeUseCase::CanReceiveCumulativeReward() const {
    const auto& groupId = _engagementUseCase->GetActiveEngagement().GroupId;
    const auto* roulette = groupId.empty() ? nullptr : _mstRoulette->GetByGroupId(groupId);
    const auto record = roulette ? _userRouletteList->GetByRouletteId(roulette->Id) : nullptr;
    // Without a record there is no draw count to compare with, so nothing is receivable.
    if (!record) return false;
    const auto& received = record->ReceivedCumulativeRewardIds;
    return std::ranges::any_of(
        data::Master<data::RouletteCumulativeRewardMasterData>().GetAll(), [&](const auto& row) {
            // With 10 draws, rewards at 5, 10 and 20 and the one at 5 already received, only the
            // one at 10 matches.
            return row.EngagementGroupId == groupId && row.Count <= record->DrawCount &&
                   std::ranges::find(received, row.Id) == received.end();
        });
}

bool EngagementBadgeUseCase::CanReceiveDailyReward() const {
    const auto& passId = _engagementUseCase->GetActiveEngagement().MasterFundPassId;
    const auto record = passId.empty() ? nullptr : _userFundPasses->GetCurrentFundPass(passId);
    // The pass is looked up by the ID in the record, not by passId, so that its levels belong to
    // the record whose points are compared.
    return record &&
           !_fundPassRewards->GetReceivable(_mstFundPasses->Get(record->EffectiveFundPassId()), record.get())
                .empty();
}

bool EngagementBadgeUseCase::HasTermEventMissionBadge() const {
    return _worldMapBadgeCollection->TermEventMissionBadge;
}

bool EngagementBadgeUseCase::CanReceiveEngagementTrade() const {
    const auto& tradeId = _engagementUseCase->GetActiveEngagement().OprTradeId;
    const auto menu = tradeId.empty() ? std::nullopt : _marketplaceGetter->GetTradeMenu(tradeId);
    // An item must be obtainable and also pass the consumption check; without a trade menu the
    // answer is false.
    return menu && std::ranges::any_of(_marketplaceGetter->FetchCurrent(*menu), [this](const auto& item) {
               return item.CanObtain && _consumptionChecker->CanConsume(item);
           });
}

bool EngagementBadgeUseCase::HasFreeOrAdEventShopItems() const {
    return _marketplaceGetter->ExistsFreeEvent();
}

}  // namespace game::usecases
