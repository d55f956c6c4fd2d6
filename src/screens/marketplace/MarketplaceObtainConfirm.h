/*
 * Declares the window that shows a marketplace product before it is bought. The presenter creates
 * it from a product and a menu type, presents it, waits until it has closed and then reads IsOk,
 * the one public result. The purchase itself or the playing of an ad follows in the presenter, not
 * here. Its layout is held in _ui, while _args stays unchanged for the window's whole life.
 */
#pragma once

#include "data/user/UserManager.h"
#include "data/view/MarketplaceModels.h"
#include "screens/windows/CommonWindow.h"

namespace game::data {
class MstConst;
class MstEventHarvestFestivalItemDrop;
class MstItems;
class UserItems;
}  // namespace game::data
namespace game::net {
struct ITimeProvider;
}
namespace game::ui {
struct CmnItemIconListViewModel;
}
namespace game::usecases {
class DetailEntryModelCreator;
class ItemLimitCountGetter;
struct IMarketplaceConsumptionChecker;
}  // namespace game::usecases

namespace game::screens {

class MarketplaceItemViewModelCreator;
class UILayoutMarketplaceObtainConfirm;
struct ICommonWireFrame;
struct IGachaDetailWireFrame;

// All about one product: what is in it, what it costs, and the page that its seller has written.
class MarketplaceObtainConfirmViewController final : public CommonWindow {
public:
    // The product is held by value, so the window needs nothing from the list in which it was
    // tapped.
    struct Args {
        data::UserMarketplaceItemModel Product;
        // The presenter passes Shop when it has no current menu.
        data::MarketplaceType Type{};  // of the menu that has it
    };
    explicit MarketplaceObtainConfirmViewController(Args args) : _args(std::move(args)) {}

    // It starts as false, so a window that closes without setting it counts as a refusal.
    bool IsOk = false;  // to be bought

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewDidAppear() override;

private:
    using Entries = std::vector<data::MarketplaceObtainItemEntryModel>;
    using Icons = std::vector<ui::CmnItemIconListViewModel>;

    // Gives a reference into _args, which is const and lives as long as the window. Copy whatever
    // has to outlast it.
    const data::MarketplaceItemModel& Item() const { return _args.Product.MarketplaceItem; }
    bool IsPass() const;
    void Bind();
    void End(bool isBought);
    void ShowProduct();
    void ShowPayment();
    Icons CreateIcons() const;
    std::string CreateEndDate() const;
    std::string CreatePassDuration() const;
    std::string CreateShortage() const;
    std::string CreatePaymentWarning() const;

    void Select(const Entries& entries, int index);
    // The entry comes by value, so a task that is still waiting does not lean on an element of a
    // list that belongs to someone else.
    Task<> ShowDetail(data::ObtainItemEntryModel entry);
    Task<> OnGachaInfo(data::MarketplaceGachaModel gachaModel);

    const Args _args;
    Ptr<UILayoutMarketplaceObtainConfirm> _ui;
    bool _isItemDetailOpening = false;

    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IGachaDetailWireFrame> _gachaDetailWireFrame;
    Inject<MarketplaceItemViewModelCreator> _viewModelCreator;
    Inject<usecases::IMarketplaceConsumptionChecker> _consumptionChecker;
    Inject<usecases::DetailEntryModelCreator> _detailEntryModelCreator;
    Inject<usecases::ItemLimitCountGetter> _itemLimitCountGetter;
    Inject<data::UserManager> _userManager;
    Inject<data::UserItems> _userItems;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstItems> _mstItems;
    Inject<data::MstEventHarvestFestivalItemDrop> _mstEventHarvestFestivalItemDrop;
    Inject<net::ITimeProvider> _timeProvider;
};

}  // namespace game::screens
