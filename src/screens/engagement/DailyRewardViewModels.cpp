/*
 * Turns a fund pass, the user's record of it and the master rows into plain data for the daily
 * reward screen. CreateViewModel reads the clock once, builds the days through CreateDays and
 * CreateRewards, and leaves prices and single rewards to the describer. For a purchase, Reached
 * picks rewards out of a finished view model, and the two public methods turn them into icons or
 * detail entries.
 */
#include "screens/engagement/DailyRewardViewModels.h"

#include <algorithm>

#include "data/master/ProgressionAccessors.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "usecases/engagement/EngagementDailyRewardUseCase.h"

namespace game::screens {

using namespace data;
using Creator = EngagementDailyRewardViewModelCreator;

UIDailyRewardViewModel Creator::CreateViewModel(const FundPass& fundPass,
                                                const UserFundPass& userFundPass) const {
    constexpr int minutesAfterEnd = 10;
    const auto now = _timeProvider->TimeOffset();
    const auto end = userFundPass.GetEffectiveEndAtOffset(fundPass.EndAtOffset());
    const bool isPurchased = userFundPass.IsExtraPricePurchased;
    // The extra track can still be bought for ten minutes after the end. With an end at 12:00 the
    // button works up to and including 12:10 and is disabled after that, or as soon as the track
    // has been purchased.
    return {.ElapsedDays = userFundPass.Point,
            .Rewards = CreateDays(fundPass, userFundPass),
            .CanReceiveRewards = _useCase->HasReceivableRewards(),
            .IsExtraButtonDisabled = isPurchased || end < now.AddMinutes(-minutesAfterEnd),
            .ExtraPriceText = _describer.GetPriceText(fundPass.ExtraPriceShopProductId, isPurchased),
            .Title = _useCase->GetFundPassName(),
            .BannerPath = _useCase->GetBannerPath(),
            .RewardInfoText = _useCase->GetCurrentFundPassRewardInfo(),
            .RemainingString = TimeUtility::FormatRemainingTimeForDailyRewardPage(now, end)};
}

std::vector<UIDailyRewardCellViewModel> Creator::CreateDays(const FundPass& fundPass,
                                                            const UserFundPass& userFundPass) const {
    auto days = _mstFundPassLevels->GetByGroupId(fundPass.FundPassLevelGroupId);
    // Puts the highest day first: 1, 2, 3 becomes 3, 2, 1. Days with equal points keep the order
    // in which the master data gave them.
    StableSort(days, [](const auto* a, const auto* b) { return a->Point > b->Point; });
    std::vector<UIDailyRewardCellViewModel> cells;
    for (const auto* day : days) {
        auto rewards = CreateRewards(fundPass, *day, userFundPass);
        // Worked out before the rewards are moved into the cell, since afterwards there would be
        // nothing left to search. One recommended reward is enough to mark the whole day.
        const bool isRecommended =
            day->IsRecommendLevel ||
            std::ranges::any_of(rewards, &UIDigMileageRewardViewModel::IsRecommendReward);
        cells.push_back({day->Point, std::move(rewards), isRecommended});
    }
    return cells;
}

Creator::Rewards Creator::CreateRewards(const FundPass& fundPass, const FundPassLevel& day,
                                        const UserFundPass& userFundPass) const {
    Rewards rewards;
    for (const auto* row : _mstFundPassLevelRewards->GetByFundPassLevelId(day.Id)) {
        // The describer may return nothing for a row, and such a row leaves no gap in the day's
        // rewards.
        if (auto reward = _describer.Describe(fundPass, day, *row, userFundPass))
            rewards.push_back(std::move(*reward));
    }
    return rewards;
}

// ---- a purchase

Creator::Rewards Creator::Reached(const UIDailyRewardViewModel& viewModel,
                                  EnumFundPassRewardType rewardType) {
    Rewards reached;
    for (const auto& day : viewModel.Rewards) {
        // The day just reached counts: with 5 elapsed days, days 1 to 5 are in and day 6 is out.
        // The result keeps the view model's order, so the latest day comes first.
        if (day.Point > viewModel.ElapsedDays) continue;
        std::ranges::copy_if(day.Rewards, std::back_inserter(reached),
                             [&](const auto& reward) { return reward.RewardType == rewardType; });
    }
    return reached;
}

Creator::Icons Creator::CreateCmnIconListViewModels(const UIDailyRewardViewModel& viewModel,
                                                    EnumFundPassRewardType rewardType) const {
    // Icons and detail entries both start from the same selection, so they describe the same
    // rewards in the same order.
    return _describer.IconsOf(Reached(viewModel, rewardType));
}
Creator::Details Creator::CreateDetailEntryModels(const UIDailyRewardViewModel& viewModel,
                                                  EnumFundPassRewardType rewardType) const {
    return _describer.DetailsOf(Reached(viewModel, rewardType));
}

}  // namespace game::screens
