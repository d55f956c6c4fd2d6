#pragma once

#include "data/records/User.h"
#include "data/view/DetailEntries.h"
#include "platform/container/Inject.h"
#include "screens/engagement/DigMileageReward.h"

namespace game::data {
class MstCharacters;
class MstFundPassLevelRewardOverwrites;
class MstOrnaments;
class MstVignetteDeliveryParameters;
}  // namespace game::data
namespace game::services {
struct RewardInfo;
}
namespace game::usecases {
class DetailEntryModelCreator;
class ItemIconNameGetter;
struct IMarketplaceGetter;
}  // namespace game::usecases

namespace game::screens {

// Describes what passes give and cost. A member of whatever a container makes.
struct PassRewardDescriber {
    using Reward = UIDigMileageRewardViewModel;
    using Rewards = std::vector<Reward>;
    using Icons = std::vector<ui::CmnItemIconListViewModel>;
    using Details = std::vector<std::shared_ptr<data::IDetailEntryModel>>;

    // The row's reward, or what this pass gives in its place. None when it isn't an item.
    std::optional<Reward> Describe(const data::FundPass& fundPass, const data::FundPassLevel& level,
                                   const data::FundPassLevelReward& row,
                                   const data::UserFundPass& userFundPass) const;
    // Adds how an item looks whose type and id are known.
    void DescribeItem(PassRewardItem& reward) const;
    std::string GetPriceText(const std::string& shopProductId, bool isPurchased) const;

    // For lists of what a purchase brings at once, and for analytics.
    Icons IconsOf(const Rewards& rewards) const;
    Details DetailsOf(const Rewards& rewards) const;
    std::vector<services::RewardInfo> InfosOf(const Rewards& rewards) const;

private:
    Inject<data::MstFundPassLevelRewardOverwrites> _mstFundPassLevelRewardOverwrites;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
};

}  // namespace game::screens
