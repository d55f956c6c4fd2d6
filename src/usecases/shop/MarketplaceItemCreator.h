/*
 * Turns shop and trade products into the item models that MarketplaceModule keeps on its counters.
 * The module calls Create for each product while it registers shops or trades and stores the
 * result, so whatever depends on the time passed in is as of that moment. Apart from its injected
 * services the class holds no state, and its methods are const or static.
 */
#pragma once

#include "data/records/Shop.h"
#include "data/user/UserManager.h"
#include "data/view/MarketplaceModels.h"
#include "platform/container/Inject.h"
#include "usecases/common/DetailEntryModelCreator.h"

namespace game::data {
class MstConst;
}

namespace game::usecases {

// Declared only, which is enough for a pointer; code that reads a result needs the full type.
struct ShopProductResult;

// Makes what the server offers into what this player finds at the counter.
class MarketplaceItemCreator final : public Object {
public:
    // The result is none for what was never validated against the store.
    data::UserMarketplaceItemModel Create(const data::ShopProduct& product, const ShopProductResult* result,
                                          std::optional<data::EnumShopCategoryType> category,
                                          DateTimeOffset now) const;
    data::UserMarketplaceItemModel Create(const data::TradeProduct& product, const data::Trade& trade) const;

    // The game's own products, which more room for characters and ornaments costs.
    std::vector<data::ShopProduct> CreateInventoryExtensions(const data::Shop& shop) const;
    // UpdateInventoryExtensionItem finds the two extensions among the shop items by comparing
    // these ids, so the products from CreateInventoryExtensions must carry them.
    static constexpr const char* CharacterInventoryExtensionId = "shop_chara_extension";
    static constexpr const char* OrnamentInventoryExtensionId = "shop_ornament_extension";

private:
    using Entries = std::vector<data::MarketplaceObtainItemEntryModel>;

    bool CanObtain(const data::ShopProduct& product, DateTimeOffset now) const;
    data::PriceValue PriceOf(const data::ShopProduct& product, const ShopProductResult* result) const;
    data::PriceValue PriceOf(const data::TradeProduct& product) const;
    Entries RewardsOf(const data::ShopProduct& product) const;
    Entries RewardsOf(const data::ShopProductPass& pass, int day) const;
    void DescribePass(data::MarketplaceItemModel& item, const data::ShopProductPass& pass) const;
    static void DescribeBanner(data::MarketplaceItemModel& item, const data::ShopProductBanner& banner);
    data::ShopProduct CreateInventoryExtension(data::EnumPurchaseInventoryType type) const;
    // A member template: a source that calls it with a new Line type must see its body.
    template <class Line>
    data::MarketplaceObtainItemEntryModel EntryOf(const Line& line, const std::string& productId) const;

    Inject<data::MstConst> _mstConst;
    Inject<data::MstItems> _mstItems;
    Inject<IDetailEntryModelCreator> _detailEntryModelCreator;
    Inject<data::UserManager> _userManager;
};

}  // namespace game::usecases
