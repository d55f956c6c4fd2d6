/*
 * Declares the presenter that stands between the marketplace screen and the use cases. The view
 * controller reaches it through IMarketplaceListViewDelegate, and the trade menu calls back into
 * it through IMarketplaceWireFrame, so a choice made in the menu ends up at the same object that
 * holds the list. The delegate's callbacks return void, while the work behind them is declared as
 * Task<> coroutines. The tab's menu, the product mapping, the view model and the items under
 * maintenance are kept as members, shared between building the list and handling a tap on it.
 */
#pragma once

#include "framework/async/AsyncFlow.h"
#include "screens/marketplace/MarketplaceItemViewModelCreator.h"
#include "screens/marketplace/MarketplaceListViewController.h"
#include "screens/windows/AdSkipGuide.h"
#include "usecases/shop/Marketplace.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::data {
class MstTutorialTips;
}  // namespace game::data
namespace game::net {
class LocalFileManager;
}
namespace game::services {
struct ICommonUserPropertiesSetter;
struct IIAAAnalyzer;
struct IPurchaseAnalyzer;
// PlayAd names this only within its return type, for which a declaration is enough. Code that
// defines or awaits PlayAd needs the complete type.
struct SSVVerificationData;
}  // namespace game::services
namespace game::ui {
struct ICommonPresentReceiver;
struct IIAAPlayFailedDialogPlayer;
struct IPaymentDisableDialogPlayer;
struct IScreenInteractionControl;
struct ISystemSePlayer;
struct ITutorialFreeSetter;
struct ITutorialFreeTrigger;
struct IUILoading;
}  // namespace game::ui
namespace game::usecases {
class AccountGetter;
class AdvertisingCore;
class DisplayObtainInfoTranslator;
class MarketplaceListUseCase;
}  // namespace game::usecases
namespace game::world {
class WorldMapBadgeCollection;
class WorldMapSetBadgeRequester;
}  // namespace game::world

namespace game::screens {

class HomeContentMissionDataCache;
class MarketplaceInventoryObtainConfirmViewController;
class MarketplaceMenuViewController;
class MarketplaceObtainConfirmViewController;
struct IAgeSettingViewOpener;
class PurchaseDialogs;
struct ICommonWireFrame;
struct IGachaDetailWireFrame;

// Where the marketplace's own pages lead.
struct IMarketplaceWireFrame {
    virtual ~IMarketplaceWireFrame() = default;
    virtual Task<> ToMarketplaceMenu(Ptr<ui::RZUIViewController> parent,
                                     std::string currentMarketplaceId) = 0;
    // The trade menu awaits this and dismisses itself afterwards, so the menu stays up until the
    // task has finished, and an exception from it skips the dismissal.
    virtual Task<> ChangeMarketplaceList(data::MarketplaceModel model) = 0;
    virtual Task<bool> ToConfirm(data::UserMarketplaceItemModel model) = 0;
};

// What the marketplace sells and how: it builds the list anew after every purchase and change of the menu.
// While it does what was tapped, the screen takes no touches.
class MarketplaceListPresenter final
    : public Object,
      public Implements<IMarketplaceListViewDelegate, IMarketplaceWireFrame> {
public:
    // Asked before the layout is created and again when the view has appeared, so the answer can't
    // depend on anything that OnInitialize prepares.
    bool IsMarketplaceAvailable() const override;
    // Comes in place of OnInitialize. The view controller has created no layout by then, so its
    // Layout() is still null.
    void OnMarketplaceNotAvailable() override;
    // The last step of the view's loading: the layout exists and its buttons are bound, so
    // Layout() may be used from here on.
    void OnInitialize() override;
    void OnSelect(MarketplaceCellEvent cellButtonEventInfo) override;
    void OnBack() override;
    void OnPayment() override;
    void OnLaw() override;
    void OnMenu() override;
    // The view controller has already switched the tab itself when this comes; what is left is the
    // content that belongs to it.
    void OnTabChanged(ShopType shopType) override;
    // Called when the view unloads, after the layout has released its resources. It also comes
    // when the marketplace wasn't available, so it can't rely on OnInitialize having run.
    void UnLoad() override;

    Task<> ToMarketplaceMenu(Ptr<ui::RZUIViewController> parent, std::string currentMarketplaceId) override;
    Task<> ChangeMarketplaceList(data::MarketplaceModel model) override;
    Task<bool> ToConfirm(data::UserMarketplaceItemModel model) override;

private:
    using Product = data::UserMarketplaceItemModel;
    using Entries = std::vector<data::ObtainItemEntryModel>;

    // Takes the task over from a callback that returns void and so can't await it.
    void Run(Task<> task);

    // The list
    Task<> ShowFirstMenu();
    void SetUpShops();
    void ChangeMenuFromOutSide();
    ShopType TabOf(const data::MarketplaceModel& menu) const;
    void ScrollToWish();
    // Called without arguments, it asks for no jump to the top and names no menu that is expected.
    Task<> Setup(bool returnScrollToTop = false, std::optional<data::MarketplaceModel> expectedModel = {});
    Task<> BuildList(bool returnScrollToTop, CancellationToken token);
    // The view model is passed by reference into a coroutine, so the caller has to keep it alive
    // until the task is done. The cameras returned are of the type that the view controller's
    // SetViewModel takes together with the view model.
    Task<MarketplaceListViewController::Cameras> SetUpRenderTexture(MarketplaceViewModel& viewModel,
                                                                    CancellationToken token);
    bool IsCurrentTrade() const;
    bool IsOverDateTrade() const;
    Task<> MaintenanceCheck(CancellationToken token);
    Task<> SetTradeBadgeHide(CancellationToken token);
    Task<> DoTutorial(CancellationToken token);
    Task<> AskForAge();
    Task<> ShowNothingAvailable();
    Task<> GoBack();
    // A coroutine keeps only the pointers, not the text, so both must stay valid until the task
    // ends, as string literals do.
    Task<> ShowWebPage(const char* title, const char* path);

    // Purchases
    const Product* Find(const MarketplaceCellEvent& event) const;
    // The purchase steps take the product by value: each coroutine then has its own copy across
    // its awaits, even if the list it came from is built anew meanwhile.
    Task<> OnBuyButton(Product model);
    Task<> OnObtain(Product model);
    Task<> OnPlayAd(Product model);
    Task<std::optional<services::SSVVerificationData>> PlayAd(Product model);  // none: the player knows why
    // C++ allows no co_await inside a catch block, so a failure is carried out of the handler as
    // an exception_ptr before a dialog about it can be awaited. ShowFailure takes its failure the
    // same way.
    Task<> ShowAdFailure(std::exception_ptr failure);
    Task<> OnInventoryExtension(Product model);
    Task<> OnInfo(Product model);
    Task<> Buy(Product model);
    Task<> OnGachaInfo(Product model);
    Task<> OnCellIconClick(MarketplaceCellEvent event);
    Task<> ShowItemObtain(usecases::MarketplaceObtainResult result, bool isAd);
    Task<> ShowFailure(std::exception_ptr failure);  // passes on what isn't the shop's
    Task<> ShowTimeOverDialogAndToTitle();

    Inject<MarketplaceListViewController> _viewController;
    Inject<MarketplaceListViewController::Args> _args;
    Inject<ui::IScreenInteractionControl> _screenInteractionControl;
    Inject<usecases::MarketplaceListUseCase> _useCase;
    Inject<MarketplaceItemViewModelCreator> _viewModelCreator;
    Inject<ICommonWireFrame> _commonWireFrame;
    Inject<IGachaDetailWireFrame> _gachaDetailWireFrame;
    Inject<IFactory<MarketplaceMenuViewController>> _menuFactory;
    Inject<IFactory<MarketplaceObtainConfirmViewController>> _confirmFactory;
    Inject<IFactory<MarketplaceInventoryObtainConfirmViewController>> _inventoryConfirmFactory;
    Inject<ui::IIAAPlayFailedDialogPlayer> _iaaPlayFailedDialogPlayer;
    Inject<ui::IPaymentDisableDialogPlayer> _paymentDisableDialogPlayer;
    Inject<ui::ICommonPresentReceiver> _commonPresentReceiver;
    Inject<ui::IUILoading> _uiLoading;
    Inject<ui::ISystemSePlayer> _sePlayer;
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<ui::GameUIManager> _gameUIManager;
    Inject<ui::ITutorialFreeTrigger> _tutorialFreeTrigger;
    Inject<ui::ITutorialFreeSetter> _tutorialFreeSetter;
    Inject<IAgeSettingViewOpener> _ageSettingViewOpener;
    Inject<PurchaseDialogs> _purchaseDialogs;
    Inject<HomeContentMissionDataCache> _homeContentMissionDataCache;
    Inject<world::WorldMapBadgeCollection> _worldMapBadges;
    Inject<world::WorldMapSetBadgeRequester> _worldMapSetBadgeRequester;
    Inject<usecases::IMarketplaceSetter> _marketplaceSetter;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<usecases::AdvertisingCore> _advertisingCore;
    Inject<usecases::AccountGetter> _accountGetter;
    Inject<usecases::PaymentDisableChecker> _paymentDisableChecker;
    Inject<usecases::DisplayObtainInfoTranslator> _displayObtainInfoTranslator;
    Inject<data::UserManager> _userManager;
    Inject<data::MstConst> _mstConst;
    Inject<data::MstTutorialTips> _mstTutorialTips;
    Inject<net::ITimeProvider> _timeProvider;
    Inject<net::LocalFileManager> _localFiles;
    // Held by value, not injected, which is why its header is included above and not just its name
    // declared.
    AdSkipGuide _adSkipGuide;
    Inject<services::IPurchaseAnalyzer> _purchaseAnalyzer;
    Inject<services::IIAAAnalyzer> _iaaAnalyzer;
    Inject<services::ICommonUserPropertiesSetter> _commonUserPropertiesSetter;

    // A tab has one menu at a time: storing another under the same ShopType replaces the former.
    // Looking up a missing tab with operator[] would add an empty menu.
    std::map<ShopType, data::MarketplaceModel> _shops;  // by tab
    // BuildList and the steps that take a CancellationToken can be stopped when a newer list makes
    // theirs obsolete.
    AsyncFlow::CancellableTaskTokenSource _setup;       // the latest list
    MarketplaceItemViewModelCreator::Mapping _products;
    MarketplaceViewModel _viewModel;
    std::vector<std::string> _maintenanceItemIdList;  // not sold for now
};

}  // namespace game::screens
