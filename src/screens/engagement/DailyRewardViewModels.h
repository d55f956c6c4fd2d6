/*
 * Defines the data that the daily reward screen shows and the creator that fills it. The view
 * models are plain snapshots without links to the pass, so a change in the user's record appears
 * only after CreateViewModel has run again. The same snapshot is later passed back to the creator
 * to find out what a purchase would bring.
 */
#pragma once

#include "screens/engagement/PassRewardDescriber.h"

namespace game::data {
class MstFundPassLevelRewards;
class MstFundPassLevels;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
class EngagementDailyRewardUseCase;
}

namespace game::screens {

struct UIDailyRewardCellViewModel {
    int Point = 0;  // the day
    std::vector<UIDigMileageRewardViewModel> Rewards;
    // True if the day itself or at least one of its rewards is marked as recommended.
    bool IsRecommendDay = false;
};

struct UIDailyRewardViewModel {
    // The points of the user's pass. They are compared directly with the Point of a day, so both
    // count in the same unit.
    int ElapsedDays = 0;
    std::vector<UIDailyRewardCellViewModel> Rewards;  // the last day first
    bool CanReceiveRewards = false;
    bool IsExtraButtonDisabled = false;  // there is nothing to buy, or not any more
    std::string ExtraPriceText;
    std::string Title;
    // May be empty, in which case the layout loads no banner.
    std::string BannerPath;
    std::string RewardInfoText;
    std::string RemainingString;
};

class EngagementDailyRewardViewModelCreator final : public Object {
public:
    using Icons = PassRewardDescriber::Icons;
    using Details = PassRewardDescriber::Details;

    UIDailyRewardViewModel CreateViewModel(const data::FundPass& fundPass,
                                           const data::UserFundPass& userFundPass) const;
    // What a purchase brings at once: the track's rewards of the days that the player has reached.
    Icons CreateCmnIconListViewModels(const UIDailyRewardViewModel& viewModel,
                                      data::EnumFundPassRewardType rewardType) const;
    Details CreateDetailEntryModels(const UIDailyRewardViewModel& viewModel,
                                    data::EnumFundPassRewardType rewardType) const;
    // The reference is to a member and is valid only as long as the creator lives.
    const PassRewardDescriber& Describer() const { return _describer; }

private:
    using Rewards = PassRewardDescriber::Rewards;

    std::vector<UIDailyRewardCellViewModel> CreateDays(const data::FundPass& fundPass,
                                                       const data::UserFundPass& userFundPass) const;
    Rewards CreateRewards(const data::FundPass& fundPass, const data::FundPassLevel& day,
                          const data::UserFundPass& userFundPass) const;
    // Static because it needs nothing but the view model: a reward counts by its day and its
    // track, whatever has been received so far.
    static Rewards Reached(const UIDailyRewardViewModel& viewModel, data::EnumFundPassRewardType rewardType);

    PassRewardDescriber _describer;
    Inject<data::MstFundPassLevels> _mstFundPassLevels;
    Inject<data::MstFundPassLevelRewards> _mstFundPassLevelRewards;
    Inject<usecases::EngagementDailyRewardUseCase> _useCase;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
