#pragma once

#include "data/user/UserFundPasses.h"
#include "usecases/engagement/FundPassRewards.h"

namespace game::usecases {

// The explorer's pass: its levels are reached with the stars of whoever the player has met.
class SearchBonusUseCase final : public Object {
public:
    // Fails without changing anything when the server refuses.
    Task<FundPassRewards::Collected> RankUpPassReceivePostRequest(
        std::string fundPassId, std::vector<std::string> fundPassLevelRewardIds,
        std::vector<services::RewardInfo> rewardInfos, CancellationToken token);
    // The pass as it is then, for the caller to store; none when it can't be bought at the moment.
    Task<std::optional<data::UserFundPass>> Obtain(std::string fundPassId, std::string productId,
                                                   CancellationToken token);
    data::UserFundPasses::Shared FindExplorerTrainingFundPass() const;

private:
    void SendRankBonusLog(const std::vector<services::RewardInfo>& rewardInfos,
                          const data::UserFundPass* pass) const;
    int CurrentLevelOf(const data::UserFundPass& pass) const;  // 0 before the first one

    Inject<data::MstFundPasses> _mstFundPasses;
    Inject<data::MstFundPassLevels> _mstFundPassLevels;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<FundPassRewards> _fundPassRewards;
    Inject<GrantReceiver> _grantReceiver;
    Inject<remote::ShopRemoteLogic> _shopRemoteLogic;
    Inject<services::IFundPassAnalyzer> _fundPassAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::usecases
