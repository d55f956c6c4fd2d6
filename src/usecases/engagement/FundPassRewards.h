#pragma once

#include "platform/container/Inject.h"
#include "remote/economy/ShopModels.h"
#include "services/analyzers/PurchaseAnalyzers.h"
#include "usecases/common/Grants.h"
#include "usecases/shop/Marketplace.h"

namespace game::data {
class MstFundPassLevelRewards;
class MstFundPassLevels;
struct FundPass;
struct UserFundPass;
}  // namespace game::data
namespace game::remote {
class ShopRemoteLogic;
}

namespace game::usecases {

// What the screens of all passes do: see what waits, take it, and pay for more.
class FundPassRewards final : public Object {
public:
    struct Collected {
        remote::ShopFundPassReceivePostDefaultModel Response;
        data::ExplorerGetEffectModel EffectModel;
    };
    // The rewards for analytics, each kind for itself.
    struct Log {
        std::vector<PropertyMap> Characters, Ornaments, Items;
    };

    // The rewards of the levels that the record has reached, the lowest level first.
    std::vector<std::string> GetReceivable(const data::FundPass* pass,
                                           const data::UserFundPass* record) const;
    Task<Collected> Collect(std::string fundPassId, std::vector<std::string> rewardIds,
                            services::EcosystemChangeReason reason, CancellationToken token);
    // None when the product can't be had at the moment.
    Task<std::optional<MarketplaceObtainResult>> Buy(std::string productId, std::string grade,
                                                     CancellationToken token);
    static Log LogOf(const std::vector<services::RewardInfo>& rewardInfos);

private:
    Inject<data::MstFundPassLevels> _mstFundPassLevels;
    Inject<data::MstFundPassLevelRewards> _mstFundPassLevelRewards;
    Inject<data::UserFundPasses> _userFundPasses;
    Inject<remote::ShopRemoteLogic> _shopRemoteLogic;
    Inject<GrantReceiver> _grantReceiver;
    Inject<IMarketplaceGetter> _marketplaceGetter;
    Inject<IMarketplaceObtainExecutor> _marketplaceObtainExecutor;
    Inject<services::IFundPassAnalyzer> _fundPassAnalyzer;
};

}  // namespace game::usecases
