#pragma once

#include "data/records/User.h"
#include "data/view/DetailEntries.h"
#include "platform/container/Inject.h"
#include "screens/engagement/DigMileageReward.h"

namespace game::data {
class MstCharacters;
class MstFundPassLevelRewardOverwrites;
class MstFundPassLevelRewards;
class MstFundPassLevels;
class MstOrnaments;
class MstVignetteDeliveryParameters;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
class DetailEntryModelCreator;
class EngagementDailyRewardUseCase;
class ItemIconNameGetter;
struct IMarketplaceGetter;
}  // namespace game::usecases

namespace game::screens {

struct UIDailyRewardCellViewModel {
    int Point = 0;  // the day
    std::vector<UIDigMileageRewardViewModel> Rewards;
    bool IsRecommendDay = false;
};

struct UIDailyRewardViewModel {
    int ElapsedDays = 0;
    std::vector<UIDailyRewardCellViewModel> Rewards;  // the last day first
    bool CanReceiveRewards = false;
    bool IsExtraButtonDisabled = false;  // there is nothing to buy, or not any more
    std::string ExtraPriceText;
    std::string Title;
    std::string BannerPath;
    std::string RewardInfoText;
    std::string RemainingString;
};

class EngagementDailyRewardViewModelCreator final : public Object {
public:
    using Icons = std::vector<ui::CmnItemIconListViewModel>;
    using Details = std::vector<std::shared_ptr<data::IDetailEntryModel>>;

    UIDailyRewardViewModel CreateViewModel(const data::FundPass& fundPass,
                                           const data::UserFundPass& userFundPass) const;
    // What a purchase brings at once: the track's rewards of the days that the player has reached.
    Icons CreateCmnIconListViewModels(const UIDailyRewardViewModel& viewModel,
                                      data::EnumFundPassRewardType rewardType) const;
    Details CreateDetailEntryModels(const UIDailyRewardViewModel& viewModel,
                                    data::EnumFundPassRewardType rewardType) const;
    int LevelOf(const UIDigMileageRewardViewModel& reward) const;  // 1 unless something else is said

private:
    using Rewards = std::vector<UIDigMileageRewardViewModel>;

    std::vector<UIDailyRewardCellViewModel> CreateDays(const data::FundPass& fundPass,
                                                       const data::UserFundPass& userFundPass) const;
    Rewards CreateRewards(const data::FundPass& fundPass, const data::FundPassLevel& day,
                          const data::UserFundPass& userFundPass) const;
    void Describe(UIDigMileageRewardViewModel& reward) const;
    std::string GetPriceText(const std::string& productId, bool isPurchased) const;
    static Rewards Reached(const UIDailyRewardViewModel& viewModel, data::EnumFundPassRewardType rewardType);

    Inject<data::MstFundPassLevels> _mstFundPassLevels;
    Inject<data::MstFundPassLevelRewards> _mstFundPassLevelRewards;
    Inject<data::MstFundPassLevelRewardOverwrites> _mstFundPassLevelRewardOverwrites;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<usecases::ItemIconNameGetter> _itemIconNameGetter;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<usecases::EngagementDailyRewardUseCase> _useCase;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
