/*
 * Works out which pass rewards can be taken, claims them, buys passes through the marketplace and
 * prepares rewards for analytics. GetReceivable decides from master data and the record it is
 * given, and returns IDs of the kind that Collect sends to the server. The use cases for the
 * mileage and the daily reward pass share this code and differ in the reason and the grade they
 * hand in.
 */
#include "usecases/engagement/FundPassRewards.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "data/user/UserFundPasses.h"
#include "platform/collection/Sort.h"
#include "remote/economy/ShopRemoteLogic.h"

namespace game::usecases {
namespace {

// Each reward type has its own list of received IDs in the record, and a reward waits while its ID
// is missing from that list. The two paid types also need their purchase flag, so their rewards of
// levels already reached open up together once the pass is paid for.
bool IsReceivable(const data::FundPassLevelReward& reward, const data::UserFundPass& record) {
    const auto waits = [&reward](const std::vector<std::string>& received) {
        return std::ranges::find(received, reward.Id) == received.end();
    };
    // Without a type there is no list to check against, so such a reward is never offered.
    if (!reward.RewardType) return false;
    switch (*reward.RewardType) {
        case data::EnumFundPassRewardType::Free:
            return waits(record.FreeReceiveRewardIds);
        case data::EnumFundPassRewardType::Free2:
            return waits(record.Free2ReceiveRewardIds);
        case data::EnumFundPassRewardType::NormalPrice:
            return record.IsNormalPricePurchased && waits(record.NormalPriceReceiveRewardIds);
        case data::EnumFundPassRewardType::ExtraPrice:
            return record.IsExtraPricePurchased && waits(record.ExtraPriceReceiveRewardIds);
    }
    return false;
}

}  // namespace

std::vector<std::string> FundPassRewards::GetReceivable(const data::FundPass* pass,
                                                        const data::UserFundPass* record) const {
    // Callers may pass the results of their lookups unchecked: a missing pass or record gives an
    // empty list.
    if (!pass || !record || pass->FundPassLevelGroupId.empty()) return {};
    auto levels = _mstFundPassLevels->GetByGroupId(pass->FundPassLevelGroupId);
    // With 250 points, levels at 100, 200 and 250 stay and one at 300 goes. Only the local list
    // shrinks.
    std::erase_if(levels, [&](const auto* level) { return level->Point > record->Point; });
    StableSort(levels, [](const auto* a, const auto* b) { return a->Point < b->Point; });

    std::vector<std::string> receivable;
    for (const auto* level : levels) {
        for (const auto* reward : _mstFundPassLevelRewards->GetByFundPassLevelId(level->Id)) {
            if (IsReceivable(*reward, *record)) receivable.push_back(reward->Id);
        }
    }
    return receivable;
}

Task<FundPassRewards::Collected> FundPassRewards::Collect(std::string fundPassId,
                                                          std::vector<std::string> rewardIds,
                                                          services::EcosystemChangeReason reason,
                                                          CancellationToken token) {
    auto response = co_await _shopRemoteLogic->ShopFundPassReceivePost(fundPassId, rewardIds, token);
    Needed(response.UserParameter);
    // The grant has to be taken from the response before the next line moves it away.
    auto effects = _grantReceiver->Receive(GrantOf(response), reason);
    co_return Collected{std::move(response), std::move(effects)};
}

Task<std::optional<MarketplaceObtainResult>> FundPassRewards::Buy(std::string productId, std::string grade,
                                                                  CancellationToken token) {
    const auto item = _marketplaceGetter->Get(productId);
    // Ends before any purchase is started when the product is unknown, can't be obtained or has
    // reached its limit.
    if (!item || !item->CanObtain || item->IsLimitOver) co_return std::nullopt;
    // If this throws, no order is reported to analytics.
    auto result =
        co_await _marketplaceObtainExecutor->Obtain(MarketplaceObtainOption::Create(*item), std::move(token));
    // The new pass isn't in the store yet.
    _fundPassAnalyzer->SendOrderPass(grade, _userFundPasses->IsFirstPurchase(),
                                     _userFundPasses->GetPassPaymentNum());
    co_return result;
}

// Each info becomes one entry, without adding up equal IDs. Characters and ornaments have lists
// and property names of their own.
FundPassRewards::Log FundPassRewards::LogOf(const std::vector<services::RewardInfo>& rewardInfos) {
    Log log;
    for (const auto& info : rewardInfos) {
        if (info.ItemType == data::EnumItemType::Character) {
            log.Characters.push_back(
                {{"chara_id", info.Id}, {"chara_level", info.Level}, {"chara_num", info.Amount}});
        } else if (info.ItemType == data::EnumItemType::Ornament) {
            log.Ornaments.push_back(
                {{"ornament_id", info.Id}, {"ornament_level", info.Level}, {"ornament_num", info.Amount}});
        } else {
            // This list mixes all remaining types, so each entry also carries its type as a
            // number.
            log.Items.push_back({{"item_type", static_cast<int>(info.ItemType)},
                                 {"item_id", info.Id},
                                 {"num_item", info.Amount}});
        }
    }
    return log;
}

}  // namespace game::usecases
