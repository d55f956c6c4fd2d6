/*
 * Claims rewards of the rank-up fund pass and buys its paid grade. A claim goes to the server
 * first, its answer is received as a grant, and only then is the analytics log sent. A purchase
 * runs through FundPassRewards, marks the player in the common user properties and hands the
 * matching pass record to the caller.
 */
#include "usecases/engagement/SearchBonusUseCase.h"

#include <algorithm>

#include "data/master/MasterAccessors.h"
#include "data/rows/ProgressionRows.h"
#include "net/serialize/TimeProvider.h"
#include "remote/economy/ShopRemoteLogic.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"

namespace game::usecases {

data::UserFundPasses::Shared SearchBonusUseCase::FindExplorerTrainingFundPass() const {
    // The pass is chosen by the time provider's clock; callers must expect null when no rank-up
    // pass is found for that moment.
    const auto* pass = _mstFundPasses->Find(data::EnumFundPassType::RankUp, _timeProvider->TimeOffset());
    return pass ? _userFundPasses->GetCurrentFundPass(pass->Id) : nullptr;
}

Task<FundPassRewards::Collected> SearchBonusUseCase::RankUpPassReceivePostRequest(
    std::string fundPassId, std::vector<std::string> fundPassLevelRewardIds,
    std::vector<services::RewardInfo> rewardInfos, CancellationToken token) {
    auto response = co_await _shopRemoteLogic->ShopFundRankUpPassReceivePost(
        fundPassId, std::move(fundPassLevelRewardIds), token);
    Needed(response.UserParameter);
    auto effects = _grantReceiver->Receive(GrantOf(response), services::EcosystemChangeReason::RankUpBonus);
    // Looked up after Receive, so the log doesn't use a pass fetched before the grant. The
    // rewardInfos serve only this log.
    SendRankBonusLog(rewardInfos, _userFundPasses->GetCurrentFundPass(fundPassId).get());
    co_return FundPassRewards::Collected{std::move(response), std::move(effects)};
}

void SearchBonusUseCase::SendRankBonusLog(const std::vector<services::RewardInfo>& rewardInfos,
                                          const data::UserFundPass* pass) const {
    const auto log = FundPassRewards::LogOf(rewardInfos);
    // A missing pass is logged without a grade and with level 0.
    const auto grade =
        pass && pass->IsNormalPricePurchased ? std::optional<std::string>("gold") : std::nullopt;
    _fundPassAnalyzer->SendRankBonus(grade, pass ? CurrentLevelOf(*pass) : 0, log.Characters, log.Ornaments,
                                     log.Items);
}

int SearchBonusUseCase::CurrentLevelOf(const data::UserFundPass& pass) const {
    const auto* row = _userFundPasses->GetCurrentMstRankUpFundPass();
    if (!row) return 0;
    int reached = 0;
    // Takes the highest level reached, so the order of the rows doesn't matter: with levels 1, 2
    // and 3 at 0, 10 and 30 points, 25 points give 2.
    for (const auto* level : _mstFundPassLevels->GetByGroupId(row->FundPassLevelGroupId)) {
        if (level->Point <= pass.Point) reached = std::max(reached, level->Level);
    }
    return reached;
}

Task<std::optional<data::UserFundPass>> SearchBonusUseCase::Obtain(std::string fundPassId,
                                                                   std::string productId,
                                                                   CancellationToken token) {
    const auto result = co_await _fundPassRewards->Buy(std::move(productId), "rank_gold", std::move(token));
    if (!result) co_return std::nullopt;
    // Set before the search below, so it holds even if the answer lacks the pass and this throws.
    _commonUserPropertiesSetter->SetIsRankBonus(true);
    for (const auto& record : result->UserFundPasses) {
        if (record.FundPassId == fundPassId) co_return record;
    }
    throw InvalidOperationException("The purchase has brought no pass " + fundPassId);
}

}  // namespace game::usecases
