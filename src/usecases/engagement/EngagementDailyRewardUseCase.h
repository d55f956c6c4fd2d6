#pragma once

#include "data/rows/ProgressionRows.h"
#include "data/user/UserFundPasses.h"
#include "usecases/engagement/FundPassRewards.h"

namespace game::usecases {

// The daily reward pass: its levels are days, and who pays gets more on each.
class EngagementDailyRewardUseCase final : public Object {
public:
    const data::FundPass* GetCurrentFundPass() const;
    data::UserFundPasses::Shared GetUserFundPass() const;
    bool HasReceivableRewards() const { return !GetReceivableRewardIds().empty(); }
    std::vector<std::string> GetReceivableRewardIds() const;

    Task<FundPassRewards::Collected> CollectAll(std::string fundPassId, std::vector<std::string> rewards,
                                                std::vector<services::RewardInfo> rewardInfos,
                                                CancellationToken token);
    // The pass as it is then, for the caller to store; none when it can't be bought at the moment.
    Task<std::optional<data::UserFundPass>> Obtain(std::string fundPassId, std::string productId,
                                                   data::EnumFundPassRewardType rewardType,
                                                   CancellationToken token);
    void SendEventRewardLog(const std::vector<services::RewardInfo>& rewardInfos);

    // Empty without a pass.
    std::string GetBannerPath() const;
    std::string GetFundPassName() const;
    std::string GetCurrentFundPassRewardInfo() const;

private:
    Inject<data::MstFundPasses> _mstFundPasses;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<FundPassRewards> _fundPassRewards;
    Inject<services::IFundPassAnalyzer> _fundPassAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
};

}  // namespace game::usecases
