/*
 * Puts together the wheel and the cumulative rewards for the active engagement, and sends spins
 * and claims to the server. RouletteRewardDataUseCase only reads master rows and the player's
 * record; EngagementRouletteUseCase takes the roulette and ticket IDs from it for its own calls.
 * Answers to spins and claims pass through Apply, which hands the grant to the receiver and stores
 * the new roulette record. As the data is rebuilt on each read, the next read after that shows the
 * new draw count and received rewards.
 */
#include "usecases/engagement/EngagementRouletteUseCase.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/PictureBookRows.h"
#include "data/user/UserItems.h"
#include "data/user/UserRouletteList.h"
#include "platform/collection/Sort.h"
#include "platform/record/Records.h"
#include "remote/economy/RouletteRemoteLogic.h"
#include "usecases/common/Items.h"
#include "world/map/EngagementUseCase.h"

namespace game::usecases {

RECORDS(RouletteSettingsData)

using data::EnumItemType;

// Picks the unreceived reward with the lowest required count, whatever the order of the list: with
// 30 received and 50 and 100 open, it is the one at 50. Of equal counts the first wins. The result
// is null when nothing is open, and otherwise points into Rewards, so it must not outlive that
// list or a change to it.
const TotalRewardItemData* TotalRewardData::GetNearestTotalReward() const {
    const TotalRewardItemData* nearest = nullptr;
    for (const auto& reward : Rewards) {
        if (!reward.IsReceived && (!nearest || reward.RequiredCount < nearest->RequiredCount))
            nearest = &reward;
    }
    return nearest;
}

Color RouletteItemColorExtension::ToColor(data::EnumRouletteRewardBgColor color) {
    switch (color) {
        case data::EnumRouletteRewardBgColor::Red:
            return {0.925f, 0.443f, 0.443f, 1};
        case data::EnumRouletteRewardBgColor::Gold:
            return {0.882f, 0.78f, 0.294f, 1};
        case data::EnumRouletteRewardBgColor::LightBlue:
            return {0.49f, 0.796f, 0.898f, 1};
        case data::EnumRouletteRewardBgColor::Gray:
            return {0.698f, 0.698f, 0.698f, 1};
        // Base has no case of its own and ends here, and with it the rows without a color, since
        // GetRouletteData gives them Base.
        default:
            return {0.98f, 0.941f, 0.843f, 1};
    }
}

const data::Roulette* RouletteRewardDataUseCase::FindRoulette() const {
    const auto& groupId = _engagementUseCase->GetActiveEngagement().GroupId;
    const auto* roulette = groupId.empty() ? nullptr : _mstRoulette->GetByGroupId(groupId);
    // An empty row counts as no roulette, so callers need only the null check.
    return roulette && !roulette->IsEmpty() ? roulette : nullptr;
}

RouletteData RouletteRewardDataUseCase::GetRouletteData() const {
    RouletteData wheel;
    wheel.CostItem.ItemType = EnumItemType::Ticket;
    const auto* roulette = FindRoulette();
    // Without a roulette the caller still gets something to show: a ticket icon for no particular
    // ticket, a sample title and an end seven days ahead. No items are added.
    if (!roulette) {
        wheel.CostItem.IconId = _itemIconNameGetter->GetItemIconName(EnumItemType::Ticket, {});
        wheel.EndAt = DateTimeOffset::UtcNow().AddDays(7);
        wheel.Title = "サンプルのタイトル";
        return wheel;
    }
    const auto& engagement = _engagementUseCase->GetActiveEngagement();
    const auto record = _userRouletteList->GetByRouletteId(roulette->Id);
    wheel.Id = roulette->Id;
    wheel.CurrentCount = record ? record->DrawCount : 0;
    wheel.GoalCount = roulette->MinGuaranteedCount;
    wheel.CostItem.Id = roulette->TicketId;
    wheel.CostItem.IconId = _itemIconNameGetter->GetItemIconName(EnumItemType::Ticket, roulette->TicketId);
    // The end date in the player's own record takes precedence; the engagement's end is used when
    // there is no record or the record has no such date.
    wheel.EndAt =
        (record ? record->RecurringEndDateOffset() : std::nullopt).value_or(data::Utc(engagement.EndAt));
    wheel.Title = roulette->TitleTextId;
    wheel.TradeId = engagement.OprTradeId;
    for (const auto& row : data::Master<data::RouletteRewardMasterData>().GetAll()) {
        // The table holds the rows of all engagements, so those of other groups are skipped, as
        // are empty rows and rows without a reward.
        if (row.EngagementGroupId != roulette->EngagementGroupId || row.IsEmpty() || !row.HasReward())
            continue;
        // A row that names no type is treated as coins, here and in GetTotalRewardData.
        const auto type = row.RewardItemType.value_or(EnumItemType::Coin);
        const auto& parameterId = row.VignetteDeliveryParameterId;
        // Only rewards with a delivery parameter have an element to look up; the others get 0.
        const int element =
            parameterId.empty()
                ? 0
                : _mstVignetteDeliveryParameters->Get(parameterId, type, row.RewardItemId).ElementType;
        wheel.Items.push_back({.Id = row.Id,
                               .MasterId = row.RewardItemId,
                               .ElementType = element,
                               .Amount = row.RewardItemNum,
                               .ItemType = type,
                               .VignetteDeliveryParameterId = parameterId,
                               .BackgroundColor = row.Color.value_or(data::EnumRouletteRewardBgColor::Base),
                               .IsGuaranteed = row.IsFixedReward,
                               .Priority = row.Priority,
                               .Weight = row.Weight});
    }
    return wheel;
}

TotalRewardData RouletteRewardDataUseCase::GetTotalRewardData() const {
    TotalRewardData total;
    const auto* roulette = FindRoulette();
    if (!roulette) return total;
    const auto record = _userRouletteList->GetByRouletteId(roulette->Id);
    // A player without a record has received nothing, so an empty list marks every reward as open.
    const auto received = record ? record->ReceivedCumulativeRewardIds : std::vector<std::string>();
    for (const auto& row : data::Master<data::RouletteCumulativeRewardMasterData>().GetAll()) {
        if (row.EngagementGroupId != roulette->EngagementGroupId || row.IsEmpty() || !row.HasReward())
            continue;
        TotalRewardItemData reward{.Id = row.Id,
                                   .MasterId = row.RewardItemId,
                                   .Amount = row.RewardItemNum,
                                   .RequiredCount = row.Count,
                                   .IsReceived = std::ranges::find(received, row.Id) != received.end(),
                                   .ItemType = row.RewardItemType.value_or(EnumItemType::Coin),
                                   .VignetteDeliveryParameterId = row.VignetteDeliveryParameterId};
        // Rewards without a delivery parameter keep the defaults of TotalRewardItemData for rank,
        // element, color and level.
        if (!row.VignetteDeliveryParameterId.empty()) {
            const auto parameter = _mstVignetteDeliveryParameters->Get(row.VignetteDeliveryParameterId,
                                                                       reward.ItemType, row.RewardItemId);
            // The rank is at least 1: a 0 in the parameter becomes 1, a 3 stays 3.
            reward.Rank = std::max(parameter.Rank, 1);
            reward.ElementType = parameter.ElementType;
            reward.IsColorDiff = parameter.ColorFlag;
            reward.Level = parameter.Level;
        }
        total.Rewards.push_back(std::move(reward));
    }
    // Puts the lowest required count first; rewards with equal counts keep the order of the master
    // table.
    StableSort(total.Rewards, [](const auto& a, const auto& b) { return a.RequiredCount < b.RequiredCount; });
    return total;
}

bool EngagementRouletteUseCase::HasReceivableCumulativeRewards() const {
    const auto record = _userRouletteList->GetByRouletteId(GetRouletteData().Id);
    // A reward counts once the draws reach its required count exactly or go beyond it. Without a
    // record the list isn't built at all.
    return record && std::ranges::any_of(GetTotalRewardDataAsync().Rewards, [&](const auto& reward) {
               return reward.RequiredCount <= record->DrawCount && !reward.IsReceived;
           });
}

int64_t EngagementRouletteUseCase::GetCurrentTicketCount() const {
    return _userItems->GetByItemId(GetRouletteData().CostItem.Id)->ItemNum;
}

UIIconType EngagementRouletteUseCase::GetUIIconType(EnumItemType itemType) {
    // Every type other than characters and ornaments shares the Item icon type.
    if (itemType == EnumItemType::Character) return UIIconType::Character;
    return itemType == EnumItemType::Ornament ? UIIconType::Ornament : UIIconType::Item;
}

// The pass that such an answer carries is left to those who ask for passes.
template <class Response>
data::ExplorerGetEffectModel EngagementRouletteUseCase::Apply(const Response& response) {
    Needed(response.UserParameter);
    auto grant = GrantOf(response);
    grant.UserFundPasses.clear();
    auto effects = _grantReceiver->Receive(grant, services::EcosystemChangeReason::Roulette);
    // The answer may come without a roulette record; the stored one then stays unchanged.
    if (response.UserRoulette) _userRouletteList->AddAndUpdate(*response.UserRoulette);
    return effects;
}

Task<RouletteSpinResult> EngagementRouletteUseCase::SpinRouletteAsync(int spinCount,
                                                                      CancellationToken token) {
    // With 3 tickets a request for 10 spins becomes 3. With 0 tickets the limit is raised to 1, so
    // the request still goes out with 1. The cast back to int can't overflow, because the smaller
    // value never exceeds spinCount.
    const auto tickets = std::max<int64_t>(1, GetCurrentTicketCount());
    const auto count = static_cast<int>(std::min<int64_t>(spinCount, tickets));
    const auto response = co_await _rouletteRemoteLogic->DrawRoulette(GetRouletteData().Id, count, token);
    // Runs before the result is built, so the draw record is already up to date when the caller
    // resumes. The returned effects aren't used here; the caller gets DisplayObtainInfos instead.
    Apply(response);
    RouletteSpinResult result{.DisplayObtainInfos = response.DisplayObtainInfos};
    // One entry for each ID, in the order of the answer; an ID that was drawn twice appears twice
    // if the answer lists it twice.
    for (const auto& id : response.ReceivedRouletteRewardIds) result.Results.push_back({id});
    co_return result;
}

Task<remote::RouletteReadRewardPostDefaultModel> EngagementRouletteUseCase::ReadRewardAsync(
    CancellationToken token) {
    auto response = co_await _rouletteRemoteLogic->ReadReward(GetRouletteData().Id, token);
    // Bypasses Apply: only the roulette record is stored, and no grant goes to the receiver.
    if (response.UserRoulette) _userRouletteList->AddAndUpdate(*response.UserRoulette);
    co_return response;
}

Task<EngagementRouletteUseCase::Received> EngagementRouletteUseCase::ReceiveCumulativeRewardAsync(
    CancellationToken token) {
    auto response = co_await _rouletteRemoteLogic->ReceiveCumulativeReward(GetRouletteData().Id, token);
    // Must come before the return, which moves the response away while Apply still has to read it.
    auto effects = Apply(response);
    co_return Received{std::move(response), std::move(effects)};
}

}  // namespace game::usecases
