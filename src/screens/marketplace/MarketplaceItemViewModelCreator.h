#pragma once

#include "data/user/UserManager.h"
#include "platform/container/Inject.h"
#include "screens/marketplace/MarketplaceViewModels.h"

namespace game::data {
class MstCharacters;
class MstConst;
class MstEventHarvestFestivalItemDrop;
class MstItems;
class MstOrnaments;
class MstVignetteDeliveryParameters;
class UserItems;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::usecases {
class ItemLimitCountGetter;
class PaymentDisableChecker;
struct IMarketplaceConsumptionChecker;
}  // namespace game::usecases

namespace game::screens {

// Decides which products of a menu are seen, in which order and how. It looks up the player and the time anew
// at every call.
class MarketplaceItemViewModelCreator final : public Object {
public:
    using Product = data::UserMarketplaceItemModel;
    using Products = std::vector<Product>;
    // By section of the shop and by row.
    using Mapping = std::vector<std::vector<Products>>;

    static constexpr int SectionCount = 7;

    Mapping CreateViewModelMapping(const Products& products) const;
    // The products are those of the mapping.
    MarketplaceViewModel CreateViewModelFromMapping(const data::MarketplaceModel& marketplace,
                                                    const Mapping& mapping, const Products& products) const;
    MarketplaceHeaderViewModel CreateMarketplaceHeaderViewModel(
        const data::MarketplaceModel& marketplace) const;
    std::string CreatePriceText(const data::PriceValue& priceValue) const;  // red when the player can't pay
    static std::string GetCategoryIconName(const data::MarketplaceModel& marketplace);

private:
    using Item = data::MarketplaceItemModel;
    using Menu = data::MarketplaceModel;
    using Entry = data::MarketplaceObtainItemEntryModel;
    struct DetailedBannerItemModel;

    Products FilterAndSort(const Products& products) const;
    bool IsPassExpired(const Product& product) const;
    std::vector<Products> MappingByGroup(const Products& section) const;
    bool IsShowCMTicketMarketplaceIcon(const Item& item) const;

    MarketplaceContentViewModel CreateContent(const Menu& menu, const Products& group,
                                              const Products& products) const;
    void Describe(MarketplaceProductViewModel& card, const Menu& menu, const Product& product,
                  const Products& products) const;
    MarketplaceItemViewModel CreateItem(const Menu& menu, const Product& product,
                                        const Products& products) const;
    MarketplaceBannerViewModel CreateBanner(const Menu& menu, const Product& product,
                                            const Products& products) const;
    MarketplaceDetailedBannerViewModel CreateDetailedBanner(const Menu& menu, const Product& product,
                                                            const Products& products) const;

    std::string CreateEndDate(const Menu& menu, const Item& item) const;
    std::string CreateEndDateFull(DateTimeOffset endAt) const;
    std::string GetRepurchasableDateText(const Product& product) const;
    std::string CreateCmSkipRemainingTime(const Item& item) const;
    int GetPassDays(const Item& item) const;
    std::string GetGachaTicketLotButtonText(const Item& item) const;
    std::string GetIconName(const Item& item) const;
    int GetIconRarity(const Item& item) const;
    std::string GetModelName(const Item& item) const;
    std::optional<MarketplaceDetailedBannerItemsViewModel> CreateDetailedBannerItems(const Item& item) const;
    HeaderResourceViewModel CreateHeaderResourceViewModel(const std::string& itemId) const;

    const data::UserParameter& Player() const { return _userManager->Parameter.value(); }
    DateTimeOffset Now() const;

    Inject<data::UserManager> _userManager;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstEventHarvestFestivalItemDrop> _mstEventHarvestFestivalItemDrops;
    Inject<data::MstCharacters> _mstCharacters;
    Inject<data::MstOrnaments> _mstOrnaments;
    Inject<data::MstVignetteDeliveryParameters> _mstVignetteDeliveryParameters;
    Inject<data::UserItems> _userItems;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<usecases::ItemLimitCountGetter> _itemLimitCountGetter;
    Inject<usecases::IMarketplaceConsumptionChecker> _consumptionChecker;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
};

}  // namespace game::screens
