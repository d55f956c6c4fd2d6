#pragma once

#include "framework/Platform.h"
#include "platform/record/Value.h"

namespace game::data {
struct MarketplaceModel;
struct UserMarketplaceItemModel;
struct UserParameter;
}  // namespace game::data

namespace game::services {

struct ShopLogHelper {
    // What was bought, what it cost and what the player has of both, before and after.
    static PropertyMap CreateShopLog(const data::MarketplaceModel& shopModel,
                                     const data::UserMarketplaceItemModel& marketItem,
                                     const data::UserParameter& userParameter);  // after the purchase
};

}  // namespace game::services
