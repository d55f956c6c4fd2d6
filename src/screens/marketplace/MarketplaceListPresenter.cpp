/*
 * Drives the marketplace screen: it picks a menu, turns its products into a view model and reacts
 * to tabs, buttons and leaving. Opening runs in a fixed order, from finding the shops behind the
 * tabs to choosing the menu, building the list, scrolling to the wanted product and asking for the
 * player's age. Later tab changes go through the same Setup and BuildList, where a newer build
 * replaces one still running. The use case holds the current menu, while _products, _viewModel and
 * the list of items under maintenance are kept here between builds.
 */
#include "screens/marketplace/MarketplaceListPresenter.h"

#include <algorithm>

#include "assets/loader/ResourceLoader.h"
#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "framework/localization/Localization.h"
#include "framework/localization/TimeUtility.h"
#include "net/api/ExternalHost.h"
#include "net/serialize/TimeProvider.h"
#include "platform/container/Factory.h"
#include "platform/scene/Layers.h"
#include "platform/template/Template.h"
#include "screens/marketplace/MarketplaceMenu.h"
#include "screens/routing/ICommonWireFrame.h"
#include "screens/routing/Windows.h"
#include "screens/settings/AgeSettingViewOpener.h"
#include "screens/windows/PurchaseDialogs.h"
#include "services/analyzers/PurchaseAnalyzers.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/common/RTCameraProvider.h"
#include "ui/tutorial/ITutorialFreeTrigger.h"
#include "ui/tutorial/TutorialProgress.h"
#include "ui/tutorial/TutorialTipsModelConverter.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/GlobalUIPresenters.h"
#include "ui/widgets/InteractionLocks.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/shop/MarketplaceListUseCase.h"
#include "world/map/WorldMapBadgeCollection.h"
#include "world/map/WorldMapBadgeRequesters.h"

namespace game::screens {

using namespace data;

static const Template<ui::RuntimeRTCameraProvider> s_bannerCamera{
    "Prefabs/UI/OutGame/Marketplace/UI_RTCam_Marketplace"};

// Hands the task to the screen's interaction control. Work started with plain AsyncFlow::Run runs
// without it.
void MarketplaceListPresenter::Run(Task<> task) {
    AsyncFlow::Run(std::move(task), Ptr<IAsyncActivityControl>(_screenInteractionControl));
}

// ---- the beginning

bool MarketplaceListPresenter::IsMarketplaceAvailable() const { return !_useCase->CurrentMenuList().empty(); }

void MarketplaceListPresenter::OnMarketplaceNotAvailable() { Run(ShowNothingAvailable()); }
Task<> MarketplaceListPresenter::ShowNothingAvailable() {
    // The screen is dismissed after this await, so the message comes first.
    co_await _purchaseDialogs->Show(_viewController, Localization::Get("dlg_title_confirm"),
                                    Localization::Get("dlg_no_shop_product_available"));
    AsyncFlow::Run(_viewController->Dismiss());
}

void MarketplaceListPresenter::OnInitialize() { Run(ShowFirstMenu()); }
Task<> MarketplaceListPresenter::ShowFirstMenu() {
    using Mode = MarketplaceTabLayoutController::TabLayoutMode;
    _bgmPlayer->PlayBgm("Audio/BGM/bgm_shop_01");
    // Comes first because the tab mode depends on whether an event shop was found. The mode in
    // turn must be set before ChangeMenuFromOutSide, as the tabs ignore Change without one.
    SetUpShops();
    _viewController->Layout()->Tabs()->SetLayoutMode(_shops.contains(ShopType::Event) ? Mode::ThreeButtons
                                                                                      : Mode::TwoButtons);
    ChangeMenuFromOutSide();
    // Awaited because ScrollToWish reads the _products that the build stores.
    co_await Setup();
    ScrollToWish();
    // Trades don't ask for the age.
    if (!IsCurrentTrade()) co_await AskForAge();
    // Tied to the view, so that the two background tasks below can be cancelled with it.
    const auto token = _viewController->ViewToken();
    AsyncFlow::Run(MaintenanceCheck(token));
    AsyncFlow::Run(SetTradeBadgeHide(token));
    _purchaseAnalyzer->RequestShopView();
}

void MarketplaceListPresenter::SetUpShops() {
    static const std::map<EnumShopCategoryType, ShopType> s_tabs{
        {EnumShopCategoryType::Pack, ShopType::Shop},
        {EnumShopCategoryType::Diamond, ShopType::Diamond},
        {EnumShopCategoryType::Pass, ShopType::Pass},
        {EnumShopCategoryType::Event, ShopType::Event}};
    _shops.clear();
    for (auto& menu : _useCase->CurrentMenuList()) {
        // Trades and shops without a category have no tab and are left out; they can still be
        // shown as the current menu.
        if (menu.Type != MarketplaceType::Shop || !menu.ShopCategoryType) continue;
        const auto tab = s_tabs.find(*menu.ShopCategoryType);
        if (tab == s_tabs.end()) continue;
        // An event shop with nothing to sell gets no tab, which also leaves the screen in its mode
        // with two buttons.
        if (tab->second == ShopType::Event && !_marketplaceGetter->HasEventItems()) continue;
        // Copied beforehand, because emplace may take over the menu even when the insertion fails,
        // and the message still needs the id.
        const auto id = menu.Id;
        if (!_shops.emplace(tab->second, std::move(menu)).second)
            throw ArgumentException("There are two shops for one tab; the second is " + id);
    }
}

ShopType MarketplaceListPresenter::TabOf(const MarketplaceModel& menu) const {
    const auto tab =
        std::ranges::find_if(_shops, [&](const auto& shop) { return shop.second.Id == menu.Id; });
    // A menu that isn't behind a tab, such as a trade, falls back to the Shop tab.
    return tab == _shops.end() ? ShopType::Shop : tab->first;
}

void MarketplaceListPresenter::ChangeMenuFromOutSide() {
    const auto tabs = _viewController->Layout()->Tabs();
    // The wish for the event counts only if neither a menu nor an item was asked for. Without an
    // event shop, the current menu and tab stay as they are.
    if (_args->IsToEvent && !_args->MarketplaceModel && !_args->UserMarketplaceItemModel) {
        const auto event = _shops.find(ShopType::Event);
        if (event == _shops.end()) return;
        tabs->Change(ShopType::Event);
        return _useCase->ChangeMenu(event->second);
    }
    // A menu given directly wins over the one looked up from the item. With neither, the tabs stay
    // and ChangeMenu gets an empty value.
    auto menu = _args->MarketplaceModel;
    if (!menu && _args->UserMarketplaceItemModel) {
        const auto& id = _args->UserMarketplaceItemModel->MarketplaceItem.MarketplaceItemId;
        menu = _marketplaceGetter->GetMenuMatchToItem(id);
    }
    if (menu) tabs->Change(TabOf(*menu));
    _useCase->ChangeMenu(std::move(menu));
}

// To what the player was sent here for.
void MarketplaceListPresenter::ScrollToWish() {
    const auto list = _viewController->Layout()->List();
    if (_args->MarketplaceModel && _args->IsBuyInventoryExtension)
        return list->SetCollectionViewScrollBottom();
    if (!_args->UserMarketplaceItemModel) return;
    const auto& wish = _args->UserMarketplaceItemModel->MarketplaceItem.MarketplaceItemId;
    // Counts the products ahead of the wanted one, in the order in which the list counts its
    // cards. After a row of three cards, the product of the next row gives 3, and the list scrolls
    // to that row. This holds as long as a banner row stands for one product.
    int before = 0;
    for (const auto& section : _products) {
        for (const auto& row : section) {
            for (const auto& product : row) {
                if (product.MarketplaceItem.MarketplaceItemId == wish)
                    return list->SetCollectionViewScroll(before);
                ++before;
            }
        }
    }
    // The product isn't in the list, so the total is passed, which the list resolves to its last
    // row.
    list->SetCollectionViewScroll(before);
}

// ---- the list

bool MarketplaceListPresenter::IsCurrentTrade() const {
    const auto menu = _useCase->CurrentMarketplace();
    return menu && menu->Type == MarketplaceType::Trade;
}

Task<> MarketplaceListPresenter::Setup(bool returnScrollToTop,
                                       std::optional<MarketplaceModel> expectedModel) {
    const auto menu = _useCase->CurrentMarketplace();
    if (expectedModel && (!menu || menu->Id != expectedModel->Id)) co_return;  // the player has gone on
    try {
        // Runs under _setup, which UnLoad cancels too. Being cancelled is a normal end here; other
        // exceptions go on to the caller.
        co_await AsyncFlow::CancellableTask(
            _setup,
            [this, returnScrollToTop](CancellationToken token) {
                return BuildList(returnScrollToTop, token);
            },
            _viewController->ViewToken());
    } catch (const OperationCanceledException&) {  // a newer list is on its way
    }
}

Task<> MarketplaceListPresenter::BuildList(bool returnScrollToTop, CancellationToken token) {
    _marketplaceSetter->UpdateAdSkipCanObtain();
    auto products = _useCase->Current();
    // The ids come from MaintenanceCheck, so nothing is removed until its answer has arrived, and
    // the first list is usually unfiltered.
    std::erase_if(products, [this](const Product& product) {
        return std::ranges::find(_maintenanceItemIdList, product.MarketplaceItem.MarketplaceItemId) !=
               _maintenanceItemIdList.end();
    });
    // Without a current menu the list is built from an empty model instead of failing.
    const auto menu = _useCase->CurrentMarketplace().value_or(MarketplaceModel());
    _products = _viewModelCreator->CreateViewModelMapping(products);
    _viewModel = _viewModelCreator->CreateViewModelFromMapping(menu, _products, products);
    // Changes _viewModel in place by writing the textures into its banners, so it has to finish
    // before the view gets its copy.
    auto cameras = co_await SetUpRenderTexture(_viewModel, token);
    // A build cancelled during the await must not put its older list on the screen.
    token.ThrowIfCancellationRequested();

    // _viewModel is copied, not moved, because DoTutorial still reads its header.
    _viewController->SetViewModel(_viewModel, std::move(cameras), returnScrollToTop);
    _viewController->SetupBadges();
    // Not awaited, so the list counts as built while the tutorial is open.
    if (_tutorialFreeTrigger->IsActiveTrade()) AsyncFlow::Run(DoTutorial(_viewController->ViewToken()));
}

// Characters and ornaments stand before cameras of their own, far from each other.
Task<MarketplaceListViewController::Cameras> MarketplaceListPresenter::SetUpRenderTexture(
    MarketplaceViewModel& viewModel, CancellationToken token) {
    constexpr float modelPlacementInterval = 10;
    // Every build starts with new cameras, so those of the former list go first.
    _viewController->DestroyCameraProviders();
    MarketplaceListViewController::Cameras cameras;
    for (auto& section : viewModel.ContentsBySection) {
        for (auto& content : section) {
            auto* banner = std::get_if<MarketplaceDetailedBannerViewModel>(&content);
            // Other rows, and detailed banners without a texture name, need no camera.
            if (!banner || banner->RenderTextureName.empty()) continue;
            const auto object =
                co_await assets::ResourceLoader::InstantiateAsset(s_bannerCamera.Address(), nullptr, token);
            token.ThrowIfCancellationRequested();
            const auto camera = object->GetComponentInChildren<ui::RuntimeRTCameraProvider>(true);
            // Taken from the layout's hidden banner, and cut to whole pixels.
            const auto size = _viewController->Layout()->GetRenderTextureSize();
            const auto texture = New<RenderTexture>(static_cast<int>(size.x), static_cast<int>(size.y));
            camera->EnableRenderTexture(true, texture, Layers::UIFront3D);
            const auto kind = banner->IconType == EnumItemType::Character ? DioramaPlacementType::Character
                                                                          : DioramaPlacementType::Ornament;
            // Not awaited: the banner gets its texture now, and the model appears in it once it is
            // set up.
            AsyncFlow::Run(_viewController->SetupDiorama(banner->ModelName, kind,
                                                         camera->ModelPlacement()->GetSceneObject()));
            cameras.push_back(camera);
            // The camera is already in the vector, so the first one stands at 10, the second at 20
            // and the third at 30, and none at the origin.
            object->GetTransform()->Translate(
                {modelPlacementInterval * static_cast<float>(cameras.size()), 0, 0});
            // The banner is a pointer into the view model passed by reference, so the texture
            // reaches _viewModel.
            banner->RenderTexture = camera->RenderTexture();
        }
    }
    co_return cameras;
}

// Sees what others tell the player of it: that the screen takes medals, for instance.
Task<> MarketplaceListPresenter::DoTutorial(CancellationToken token) {
    const auto medal = _mstConst->GetValueString("SURVEY_MEDAL_ITEM_ID");
    const auto& counters = _viewModel.MarketplaceHeaderViewModel.Resources;
    // Leaves without completing the tutorial, which can therefore still come up with a menu whose
    // header shows the medal.
    if (std::ranges::find(counters, medal, &HeaderResourceViewModel::ItemId) == counters.end()) co_return;
    const auto pages = _mstTutorialTips->GetAllPageOfTargetTutorial(EnumTutorialType::TutorialFree, "4");
    // Without pages no dialog opens, but the tutorial is completed all the same.
    if (!pages.empty()) {
        co_await _commonWireFrame->ToTutorialTipsLLSizeDialog(
            ui::TutorialTipsModelConverter::ConvertList(pages));
    }
    co_await _tutorialFreeSetter->CompleteFreeTutorial(EnumTutorialFree::Trade, false, token);
}

// The next list lacks what can't be sold for now.
Task<> MarketplaceListPresenter::MaintenanceCheck(CancellationToken token) {
    // The old ids stay in force until the answer is here, since they are cleared after the await.
    const auto notices = co_await _useCase->CurrentMaintenanceCheckAPI(token);
    _maintenanceItemIdList.clear();
    for (const auto& notice : notices) {
        // Other kinds of notice don't remove products; the options of this one are read as item
        // ids.
        if (notice.Type == EnumMaintenanceType::ShopPartial)
            _maintenanceItemIdList.insert(_maintenanceItemIdList.end(), notice.Option.begin(),
                                          notice.Option.end());
    }
}

Task<> MarketplaceListPresenter::SetTradeBadgeHide(CancellationToken token) {
    if (!IsCurrentTrade() || !_worldMapBadges->TradeBadge) co_return;
    // Cleared before the request is sent, so a call in the meantime finds no badge and sends
    // nothing.
    _worldMapBadges->TradeBadge = false;
    co_await _worldMapSetBadgeRequester->RequestSetBadge(EnumBadgeType::Trade, token);
}

// ---- who may buy

Task<> MarketplaceListPresenter::AskForAge() {
    if (!_purchaseDialogs->IsAgeAskedFor()) co_return;
    // What the age window gets as its way out: a screen opened from the footer goes home through
    // OnBackToHome, any other is dismissed.
    const auto leave = [this] {
        if (!_args->IsFromFooter) return AsyncFlow::Run(_viewController->DismissFromBack());
        if (_viewController->OnBackToHome) _viewController->OnBackToHome();
    };
    co_await _ageSettingViewOpener->OpenOnSystemCanvas(_viewController, leave, false);
}

// ---- menus

bool MarketplaceListPresenter::IsOverDateTrade() const {
    const auto menu = _useCase->CurrentMarketplaceIgnoreEndAtModel();
    // A menu without an end is never over, nor is one that ends exactly at the compared time. The
    // type isn't checked, so this applies to shops as well.
    return menu && menu->EndAt && *menu->EndAt < _timeProvider->TimeOffset();
}

void MarketplaceListPresenter::OnTabChanged(ShopType shopType) {
    const auto shop = _shops.find(shopType);
    // A tab without a shop behind it is ignored.
    if (shop != _shops.end()) Run(ChangeMarketplaceList(shop->second));
}
Task<> MarketplaceListPresenter::ChangeMarketplaceList(MarketplaceModel model) {
    // Comes first, because both the check of the end date and Setup look at the current menu.
    _useCase->ChangeMenu(model);
    if (IsOverDateTrade()) co_return co_await ShowTimeOverDialogAndToTitle();
    // The model goes along as the expected menu, so Setup gives up if another has become current.
    // The task ends here without waiting for the list.
    AsyncFlow::Run(Setup(true, std::move(model)));
}

void MarketplaceListPresenter::OnMenu() {
    const auto menu = _useCase->CurrentMarketplace();
    // An empty id tells the menu window that no menu is current.
    Run(ToMarketplaceMenu(_viewController, menu ? menu->Id : ""));
}
Task<> MarketplaceListPresenter::ToMarketplaceMenu(Ptr<ui::RZUIViewController> parent,
                                                   std::string currentMarketplaceId) {
    return PresentAndWait(std::move(parent), _menuFactory->Create({std::move(currentMarketplaceId)}));
}

// ---- the end

void MarketplaceListPresenter::OnBack() { Run(GoBack()); }
Task<> MarketplaceListPresenter::GoBack() {
    // There is no co_await in this function, so it isn't a coroutine: these steps run during the
    // call itself, before Run receives the task of the dismissal.
    _viewController->Dispose();
    if (_viewController->OnBackToHome) _viewController->OnBackToHome();
    return _viewController->DismissFromBack();
}

void MarketplaceListPresenter::OnPayment() {
    Run(ShowWebPage("gacha_web_title_fund_settlement_law", "settlement_web_url"));
}
void MarketplaceListPresenter::OnLaw() {
    Run(ShowWebPage("gacha_web_title_specific_trade", "transaction_web_url"));
}
Task<> MarketplaceListPresenter::ShowWebPage(const char* title, const char* path) {
    // Both arguments are localization keys; the text found for the second one is turned into the
    // page address.
    return _commonWireFrame->ToCommonWebViewWindow(_viewController, Localization::Get(title),
                                                   net::WebPageAddress(Localization::Get(path)), {});
}

void MarketplaceListPresenter::UnLoad() {
    // Stops a list still being built, which would otherwise go on to fill the view.
    _setup.Cancel();
    if (!_timeProvider) return;  // the whole game ends, and nobody looks at its badges
    // One answer serves both badges, on the world map and in the global menu: they show while
    // something free is left in the marketplace.
    const bool isFree = _marketplaceGetter->ExistsFreeMarketplace();
    _worldMapBadges->ShopBadge = isFree;
    // The manager may have gone with the game.
    if (_gameUIManager && _gameUIManager->GlobalMenuUIPresenter)
        _gameUIManager->GlobalMenuUIPresenter->SetBadgeEnable(ui::GlobalUICategory::Shop, isFree, false);
}

}  // namespace game::screens
