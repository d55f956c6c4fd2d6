#include "data/view/MarketplaceModels.h"

namespace game::data {

MarketplaceModel MarketplaceModel::CreateForShop(std::string id, std::string name,
                                                 EnumShopCategoryType shopCategoryType) {
    MarketplaceModel model{std::move(id), MarketplaceType::Shop, std::move(name)};
    model.ShopCategoryType = shopCategoryType;
    return model;
}

MarketplaceModel MarketplaceModel::CreateForTrade(std::string id, std::string name, std::string iconName,
                                                  DateTimeOffset startAt, DateTimeOffset endAt,
                                                  std::vector<std::string> expectedCostIdList,
                                                  bool isHideIfNotHaveResource,
                                                  std::optional<DateTimeOffset> nextResetAt, int priority) {
    MarketplaceModel model{std::move(id), MarketplaceType::Trade, std::move(name)};
    model.IconName = std::move(iconName);
    model.StartAt = startAt;
    model.EndAt = endAt;
    model.ExpectedCostIdList = std::move(expectedCostIdList);
    model.IsHideIfNotHaveResource = isHideIfNotHaveResource;
    model.NextResetAt = nextResetAt;
    model.Priority = priority;
    return model;
}

}  // namespace game::data
