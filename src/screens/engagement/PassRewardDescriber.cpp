#include "screens/engagement/PassRewardDescriber.h"

#include <algorithm>

#include "data/master/CharacterAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerEnums.h"
#include "services/analyzers/PurchaseAnalyzers.h"
#include "usecases/common/DetailEntryModelCreator.h"
#include "usecases/common/Items.h"
#include "usecases/shop/Marketplace.h"

namespace game::screens {

using namespace data;

static bool IsIn(const std::vector<std::string>& ids, const std::string& id) {
    return std::ranges::find(ids, id) != ids.end();
}

std::optional<PassRewardDescriber::Reward> PassRewardDescriber::Describe(
    const FundPass& fundPass, const FundPassLevel& level, const FundPassLevelReward& row,
    const UserFundPass& userFundPass) const {
    Reward reward;
    const auto take = [&reward](const auto& source) {
        reward.RewardItemId = source.RewardItemId;
        reward.RewardItemNum = source.RewardItemNum;
        reward.VignetteDeliveryParameterId = source.RewardVignetteDeliveryParameterId;
        reward.RewardItemType = source.RewardItemType.value_or(EnumItemType{});
        return source.RewardItemType.has_value();
    };
    const auto* other = _mstFundPassLevelRewardOverwrites->GetByGroupIdAndRewardId(
        fundPass.FundPassLevelRewardOverwriteGroupId, row.Id);
    if (!(other ? take(*other) : take(row))) return std::nullopt;

    reward.Id = row.Id;
    reward.RewardType = row.RewardType.value_or(EnumFundPassRewardType::Free);
    reward.IsNotEnoughPoint = userFundPass.Point < level.Point;
    reward.IsNotPurchased =
        (reward.RewardType == EnumFundPassRewardType::NormalPrice && !userFundPass.IsNormalPricePurchased) ||
        (reward.RewardType == EnumFundPassRewardType::ExtraPrice && !userFundPass.IsExtraPricePurchased);
    reward.IsGet = IsIn(userFundPass.FreeReceiveRewardIds, row.Id) ||
                   IsIn(userFundPass.NormalPriceReceiveRewardIds, row.Id) ||
                   IsIn(userFundPass.ExtraPriceReceiveRewardIds, row.Id);
    reward.Level = level.Level;
    reward.IsRecommendLevel = level.IsRecommendLevel;
    reward.IsRecommendReward = other && other->IsRecommendReward;
    DescribeItem(reward);
    return reward;
}

void PassRewardDescriber::DescribeItem(PassRewardItem& reward) const {
    const auto type = reward.RewardItemType;
    reward.IconName =
        _itemIconNameGetter->GetItemIconName(type, reward.RewardItemId, reward.VignetteDeliveryParameterId);
    if (net::IsItem(type)) return;
    const auto parameter =
        _mstVignetteDeliveryParameters->Get(reward.VignetteDeliveryParameterId, type, reward.RewardItemId);
    if (!parameter.IsEmpty()) {
        reward.RewardItemRank = parameter.Rank;
        reward.RewardItemLevel = parameter.Level;
    }
    if (type == EnumItemType::Ornament) {
        if (const auto* row = _mstOrnaments->Get(reward.RewardItemId)) reward.RewardItemRarity = row->Rarity;
        return;
    }
    if (const auto* row = _mstCharacters->Get(reward.RewardItemId)) reward.RewardItemRarity = row->Rarity;
    reward.RewardElementType = parameter.Element();
    reward.IsColorDiff = parameter.ColorFlag;
}

std::string PassRewardDescriber::GetPriceText(const std::string& shopProductId, bool isPurchased) const {
    if (isPurchased) return Localization::Get("dlg_dig_mileage_btn_purchased");
    const auto product = _marketplaceGetter->Get(shopProductId);
    return product ? product->MarketplaceItem.PriceValue.PriceForStore : "";
}

PassRewardDescriber::Icons PassRewardDescriber::IconsOf(const Rewards& rewards) const {
    Icons icons;
    for (const auto& reward : rewards) icons.push_back(reward.Icon());
    return icons;
}
PassRewardDescriber::Details PassRewardDescriber::DetailsOf(const Rewards& rewards) const {
    Details details;
    for (const auto& reward : rewards) {
        details.push_back(reward.IsEmpty() ? nullptr
                                           : _detailEntryModelCreator->CreateDetailEntryModel(
                                                 reward.RewardItemType, reward.RewardItemId,
                                                 reward.VignetteDeliveryParameterId));
    }
    return details;
}
std::vector<services::RewardInfo> PassRewardDescriber::InfosOf(const Rewards& rewards) const {
    std::vector<services::RewardInfo> infos;
    for (const auto& reward : rewards) {
        const int level = net::IsItem(reward.RewardItemType) ? 0 : reward.RewardItemLevel;
        infos.push_back({reward.RewardItemType, reward.RewardItemId, level, reward.RewardItemNum});
    }
    return infos;
}

}  // namespace game::screens
