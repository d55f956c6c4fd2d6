/*
 * Looks up the daily reward pass for the current time and the player's record of it, and builds
 * the rest on these two. Receivable rewards, collecting and buying are handed to FundPassRewards;
 * this class adds the user property and the analytics event. The pass is looked up anew on each
 * call, so two calls around a change of pass can give different answers.
 */
#include "usecases/engagement/EngagementDailyRewardUseCase.h"

#include "data/master/MasterAccessors.h"
#include "net/serialize/TimeProvider.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"

namespace game::usecases {

const data::FundPass* EngagementDailyRewardUseCase::GetCurrentFundPass() const {
    return _mstFundPasses->Find(data::EnumFundPassType::DailyReward, _timeProvider->TimeOffset());
}

data::UserFundPasses::Shared EngagementDailyRewardUseCase::GetUserFundPass() const {
    const auto* pass = GetCurrentFundPass();
    // The record is searched by the ID of the running pass, so without such a pass there is none.
    return pass ? _userFundPasses->GetCurrentFundPass(pass->Id) : nullptr;
}

std::vector<std::string> EngagementDailyRewardUseCase::GetReceivableRewardIds() const {
    // Neither value needs a check here, as GetReceivable returns an empty list when the pass or
    // the record is null.
    return _fundPassRewards->GetReceivable(GetCurrentFundPass(), GetUserFundPass().get());
}

Task<FundPassRewards::Collected> EngagementDailyRewardUseCase::CollectAll(
    std::string fundPassId, std::vector<std::string> rewards, std::vector<services::RewardInfo> rewardInfos,
    CancellationToken token) {
    auto collected = co_await _fundPassRewards->Collect(std::move(fundPassId), std::move(rewards),
                                                        services::EcosystemChangeReason::DailyReward, token);
    // Comes after the await, so a collection that throws isn't logged.
    SendEventRewardLog(rewardInfos);
    co_return collected;
}

void EngagementDailyRewardUseCase::SendEventRewardLog(const std::vector<services::RewardInfo>& rewardInfos) {
    const auto log = FundPassRewards::LogOf(rewardInfos);
    _fundPassAnalyzer->SetDailyReward(_userFundPasses->GetDigMileageActiveGrades(),
                                      _userFundPasses->GetCurrentDigMileageLevel(), log.Characters,
                                      log.Ornaments, log.Items);
}

// The reward type has no name because it isn't used: this pass is always reported with the grade
// "gold".
Task<std::optional<data::UserFundPass>> EngagementDailyRewardUseCase::Obtain(std::string fundPassId,
                                                                             std::string productId,
                                                                             data::EnumFundPassRewardType,
                                                                             CancellationToken token) {
    const auto result = co_await _fundPassRewards->Buy(std::move(productId), "gold", std::move(token));
    // Nothing was bought in this case, so the user property must stay as it is.
    if (!result) co_return std::nullopt;
    _commonUserPropertiesSetter->SetIsDailyReward(true);
    for (const auto& record : result->UserFundPasses) {
        if (record.EffectiveFundPassId() == fundPassId) co_return record;
    }
    // Reached only after Buy has returned a result that holds no record for this pass. Throwing
    // keeps this apart from the empty result, which means that nothing was bought.
    throw InvalidOperationException("The purchase has brought no pass " + fundPassId);
}

std::string EngagementDailyRewardUseCase::GetBannerPath() const {
    const auto* pass = GetCurrentFundPass();
    // BgId is returned as it stands, while the two getters below turn text IDs into localized
    // text.
    return pass ? pass->BgId : std::string();
}
std::string EngagementDailyRewardUseCase::GetFundPassName() const {
    const auto* pass = GetCurrentFundPass();
    return pass ? Localization::Get(pass->NameTextId) : std::string();
}
std::string EngagementDailyRewardUseCase::GetCurrentFundPassRewardInfo() const {
    const auto* pass = GetCurrentFundPass();
    return pass ? Localization::Get(pass->ExplanationTextId) : std::string();
}

}  // namespace game::usecases
