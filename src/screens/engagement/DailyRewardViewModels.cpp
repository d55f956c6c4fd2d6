#include "screens/engagement/DailyRewardViewModels.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/serialize/TimeProvider.h"
#include "platform/collection/Sort.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"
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
    return {.ElapsedDays = userFundPass.Point,
            .Rewards = CreateDays(fundPass, userFundPass),
            .CanReceiveRewards = _useCase->HasReceivableRewards(),
            .IsExtraButtonDisabled = isPurchased || end < now.AddMinutes(-minutesAfterEnd),
            .ExtraPriceText = GetPriceText(fundPass.ExtraPriceShopProductId, isPurchased),
            .Title = _useCase->GetFundPassName(),
            .BannerPath = _useCase->GetBannerPath(),
            .RewardInfoText = _useCase->GetCurrentFundPassRewardInfo(),
            .RemainingString = TimeUtility::FormatRemainingTimeForDailyRewardPage(now, end)};
}

std::string Creator::GetPriceText(const std::string& productId, bool isPurchased) const {
    if (isPurchased) return Localization::Get("dlg_dig_mileage_btn_purchased");
    const auto product = _marketplaceGetter->Get(productId);
    return product ? product->MarketplaceItem.PriceValue.PriceForStore : "";
}

std::vector<UIDailyRewardCellViewModel> Creator::CreateDays(const FundPass& fundPass,
                                                            const UserFundPass& userFundPass) const {
    auto days = _mstFundPassLevels->GetByGroupId(fundPass.FundPassLevelGroupId);
    StableSort(days, [](const auto* a, const auto* b) { return a->Point > b->Point; });
    std::vector<UIDailyRewardCellViewModel> cells;
    for (const auto* day : days) {
        auto rewards = CreateRewards(fundPass, *day, userFundPass);
        const bool isRecommended =
            day->IsRecommendLevel ||
            std::ranges::any_of(rewards, &UIDigMileageRewardViewModel::IsRecommendReward);
        cells.push_back({day->Point, std::move(rewards), isRecommended});
    }
    return cells;
}

Creator::Rewards Creator::CreateRewards(const FundPass& fundPass, const FundPassLevel& day,
                                        const UserFundPass& userFundPass) const {
    const auto isIn = [](const std::vector<std::string>& ids, const std::string& id) {
        return std::ranges::find(ids, id) != ids.end();
    };
    Rewards rewards;
    for (const auto* row : _mstFundPassLevelRewards->GetByFundPassLevelId(day.Id)) {
        UIDigMileageRewardViewModel reward;
        reward.Id = row->Id;
        reward.RewardType = row->RewardType.value_or(EnumFundPassRewardType::Free);
        reward.IsNotEnoughPoint = userFundPass.Point < day.Point;
        reward.IsNotPurchased =
            reward.RewardType == EnumFundPassRewardType::ExtraPrice && !userFundPass.IsExtraPricePurchased;
        reward.IsGet = isIn(userFundPass.FreeReceiveRewardIds, row->Id) ||
                       isIn(userFundPass.ExtraPriceReceiveRewardIds, row->Id);
        reward.Level = day.Level;
        reward.IsRecommendLevel = day.IsRecommendLevel;
        const auto take = [&reward](const auto& source) {
            reward.RewardItemId = source.RewardItemId;
            reward.RewardItemNum = source.RewardItemNum;
            reward.VignetteDeliveryParameterId = source.RewardVignetteDeliveryParameterId;
            reward.RewardItemType = source.RewardItemType.value_or(EnumItemType{});
            return source.RewardItemType.has_value();
        };
        const auto* other = _mstFundPassLevelRewardOverwrites->GetByGroupIdAndRewardId(
            fundPass.FundPassLevelRewardOverwriteGroupId, row->Id);
        if (!(other ? take(*other) : take(*row))) continue;
        reward.IsRecommendReward = other && other->IsRecommendReward;
        Describe(reward);
        rewards.push_back(std::move(reward));
    }
    return rewards;
}

void Creator::Describe(UIDigMileageRewardViewModel& reward) const {
    const auto type = reward.RewardItemType;
    reward.IconName = _itemIconNameGetter->GetItemIconName(type, reward.RewardItemId);
    if (type != EnumItemType::Character && type != EnumItemType::Ornament) return;
    const auto parameter =
        _mstVignetteDeliveryParameters->Get(reward.VignetteDeliveryParameterId, type, reward.RewardItemId);
    reward.RewardItemRank = parameter.IsEmpty() ? 1 : parameter.Rank;
    if (type == EnumItemType::Ornament) {
        if (const auto* row = _mstOrnaments->Get(reward.RewardItemId)) reward.RewardItemRarity = row->Rarity;
        return;
    }
    if (const auto* row = _mstCharacters->Get(reward.RewardItemId)) reward.RewardItemRarity = row->Rarity;
    reward.RewardElementType = parameter.Element();
    reward.IsColorDiff = parameter.ColorFlag;
}

int Creator::LevelOf(const UIDigMileageRewardViewModel& reward) const {
    const auto parameter = _mstVignetteDeliveryParameters->Get(reward.VignetteDeliveryParameterId,
                                                               reward.RewardItemType, reward.RewardItemId);
    return parameter.IsEmpty() ? 1 : parameter.Level;
}

// ---- a purchase

Creator::Rewards Creator::Reached(const UIDailyRewardViewModel& viewModel,
                                  EnumFundPassRewardType rewardType) {
    Rewards reached;
    for (const auto& day : viewModel.Rewards) {
        if (day.Point > viewModel.ElapsedDays) continue;
        std::ranges::copy_if(day.Rewards, std::back_inserter(reached),
                             [&](const auto& reward) { return reward.RewardType == rewardType; });
    }
    return reached;
}

Creator::Icons Creator::CreateCmnIconListViewModels(const UIDailyRewardViewModel& viewModel,
                                                    EnumFundPassRewardType rewardType) const {
    Icons icons;
    for (const auto& reward : Reached(viewModel, rewardType)) icons.push_back(reward.Icon(LevelOf(reward)));
    return icons;
}

Creator::Details Creator::CreateDetailEntryModels(const UIDailyRewardViewModel& viewModel,
                                                  EnumFundPassRewardType rewardType) const {
    Details details;
    for (const auto& reward : Reached(viewModel, rewardType)) {
        details.push_back(reward.IsEmpty() ? nullptr
                                           : _detailEntryModelCreator->CreateDetailEntryModel(
                                                 reward.RewardItemType, reward.RewardItemId,
                                                 reward.VignetteDeliveryParameterId));
    }
    return details;
}

}  // namespace game::screens
