/*
 * Finds the mileage pass of the current season and the player's record of it, sells its paid
 * grades and collects its rewards. Pass and record come from the season manager on each call, so
 * nothing is cached here. Buying and collecting go through FundPassRewards, and this class adds
 * the user property and the analytics event around them.
 */
#include "usecases/engagement/DigMileageUseCase.h"

#include "data/master/MasterAccessors.h"
#include "platform/record/Records.h"
#include "services/analyzers/CommonUserPropertiesSetter.h"
#include "usecases/common/SwitchOffDate.h"

namespace game::usecases {

RECORDS(DigMileageBeginningDate)

const data::FundPass* DigMileageUseCase::GetCurrentDigMileagePass() const {
    return _season->GetCurrentSeasonFundPass();
}
data::UserFundPasses::Shared DigMileageUseCase::GetCurrentUserDigMileagePass() const {
    return _season->GetCurrentSeasonUserFundPass();
}
bool DigMileageUseCase::IsNormalPassActive() const {
    const auto record = GetCurrentUserDigMileagePass();
    // A player without a record counts as not having paid, so the null check has to come before
    // the flag is read.
    return record && record->IsNormalPricePurchased;
}
bool DigMileageUseCase::IsExtraPassActive() const {
    const auto record = GetCurrentUserDigMileagePass();
    return record && record->IsExtraPricePurchased;
}
int DigMileageUseCase::GetCurrentPoint() const {
    const auto record = GetCurrentUserDigMileagePass();
    return record ? record->Point : 0;
}

Task<std::optional<data::UserFundPass>> DigMileageUseCase::Obtain(std::string fundPassId,
                                                                  std::string productId,
                                                                  data::EnumFundPassRewardType rewardType,
                                                                  CancellationToken token) {
    // The type only picks the grade name that Buy passes on to analytics; the product alone
    // decides what is bought. Anything but NormalPrice is named "gold".
    const bool isNormal = rewardType == data::EnumFundPassRewardType::NormalPrice;
    const auto result =
        co_await _fundPassRewards->Buy(std::move(productId), isNormal ? "silver" : "gold", std::move(token));
    if (!result) co_return std::nullopt;
    _commonUserPropertiesSetter->SetIsMileage(true);
    for (const auto& record : result->UserFundPasses) {
        if (record.EffectiveFundPassId() == fundPassId) co_return record;
    }
    co_return std::nullopt;
}

Task<FundPassRewards::Collected> DigMileageUseCase::CollectAll(std::string fundPassId,
                                                               std::vector<std::string> rewards,
                                                               std::vector<services::RewardInfo> rewardInfos,
                                                               CancellationToken token) {
    // Only the IDs in rewards go to the server, while rewardInfos serve the log alone. If Collect
    // throws, no event is sent.
    auto collected = co_await _fundPassRewards->Collect(std::move(fundPassId), std::move(rewards),
                                                        services::EcosystemChangeReason::Mileage, token);
    const auto log = FundPassRewards::LogOf(rewardInfos);
    _fundPassAnalyzer->SendMileage(_userFundPasses->GetDigMileageActiveGrades(),
                                   _userFundPasses->GetCurrentDigMileageLevel(), log.Characters,
                                   log.Ornaments, log.Items);
    co_return collected;
}

bool DigMileageDisableChecker::IsDigMileageDisabled() const {
    // The date is read from the constants on each call, so the answer can change while the game
    // runs.
    return HasDateCome(*_mstConst, data::MstConstKeyDef::DIG_MILEAGE_DISABLE_DATE, *_timeProvider);
}

}  // namespace game::usecases
