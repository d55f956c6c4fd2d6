/*
 * Runs the marketplace screen: it loads the layout, passes taps to the delegate, and looks after
 * the music, the world map beneath and the cameras for 3D pictures. Loading asks the delegate
 * first and, without a marketplace, creates no layout, so the teardown checks _ui for null.
 * Otherwise the layout, the bindings, the music and OnInitialize follow in this order. The content
 * arrives later through SetViewModel. How the screen was opened, as told by _fromArgs, decides
 * about the back button, the music and the map.
 */
#include "screens/marketplace/MarketplaceListViewController.h"

#include "framework/async/AsyncFlow.h"
#include "platform/scene/Layers.h"
#include "screens/marketplace/MarketplaceDetailBanner.h"
#include "screens/routing/TabWireFrames.h"
#include "screens/worldmap/WorldMapSceneView.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/common/RTCameraProvider.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/GlobalUIPresenters.h"
#include "usecases/shop/Marketplace.h"
#include "world/common/IPlacementCreator.h"

namespace game::screens {

Task<> MarketplaceListViewController::ViewDidLoad() {
    if (!_viewDelegate->IsMarketplaceAvailable()) {
        _viewDelegate->OnMarketplaceNotAvailable();
        co_return;
    }
    const bool isTab = _fromArgs->IsFromFooter;
    _ui = co_await UILayoutMarketplace::Create(View()->GetSceneObject(), _bannerSource, isTab);
    if (isTab) {
        EndShopScenesTransition();
        _ui->SetupBackKey();
    } else {
        co_await _ui->SetUpBackButton();
    }
    Bind();
    // A tab starts no music of its own, so its handle stays empty and BringBackMusic has nothing
    // to let go.
    if (!isTab) _bgmDisposable = _bgmPlayer->DisposablePlayBgm("Audio/BGM/bgm_shop_01");
    _viewDelegate->OnInitialize();
}

void MarketplaceListViewController::Bind() {
    // The plain handlers hold the delegate itself and don't need this object. The tab handler
    // captures this because it also reaches for _ui.
    const Ptr<IMarketplaceListViewDelegate> to = _viewDelegate;
    _ui->List()->OnSelect = [to](MarketplaceCellEvent event) { to->OnSelect(event); };
    _ui->OnPayment = [to] { to->OnPayment(); };
    _ui->OnLaw = [to] { to->OnLaw(); };
    _ui->OnMenu = [to] { to->OnMenu(); };
    _ui->OnBack = [to] { to->OnBack(); };
    _ui->Tabs()->OnTabSelected = [this](ShopType shopType) {
        // The tab changes first, so the delegate finds the new one in place.
        _ui->Tabs()->Change(shopType);
        _viewDelegate->OnTabChanged(shopType);
    };
    _ui->Tabs()->Init();
}

void MarketplaceListViewController::EndShopScenesTransition() {
    if (!_shopWireFrame) return;
    // The cover is taken off without waiting for it, so loading goes on meanwhile. With no
    // transition under way there is nothing to end.
    if (const auto cover = _shopWireFrame->AbandonCurrentTransition())
        AsyncFlow::Run(_shopWireFrame->EndCurrentTransition(cover));
}

Task<> MarketplaceListViewController::ViewWillAppear(bool animated) {
    if (_gameUIManager->GlobalMenuUIPresenter) _gameUIManager->GlobalMenuUIPresenter->ToLastSibling();
    return {};
}
Task<> MarketplaceListViewController::ViewDidAppear() {
    // The map is switched off only once the screen has appeared, and on again before it
    // disappears, so it is there during both transitions.
    if (_viewDelegate->IsMarketplaceAvailable()) EnableWorldMap(false);
    return {};
}
Task<> MarketplaceListViewController::ViewWillDisappear(bool animated) {
    EnableWorldMap(true);
    if (_fromArgs->IsFromHome && !_fromArgs->IsBuyInventoryExtension && _gameUIManager->BtnMenuUIPresenter)
        _gameUIManager->BtnMenuUIPresenter->Hide(true);
    BringBackMusic();
    return {};
}
void MarketplaceListViewController::ViewDidUnload() {
    // This may be the second call after ViewWillDisappear; clearing an empty handle changes
    // nothing.
    BringBackMusic();
    if (_ui) _ui->ReleaseResource();
    _viewDelegate->UnLoad();
    RZUIViewController::ViewDidUnload();
}

void MarketplaceListViewController::EnableWorldMap(bool isEnabled) {
    if (_fromArgs->IsFromHome && _worldMapSceneViewController)
        _worldMapSceneViewController->SetEnableWorldMap(isEnabled);
}
// Whoever leads on to another screen has that one's music.
void MarketplaceListViewController::BringBackMusic() {
    if (_dismissFromBackKey) _bgmDisposable = nullptr;
}

void MarketplaceListViewController::SetViewModel(MarketplaceViewModel viewModel, Cameras cameraProviders,
                                                 bool returnScrollToTop) {
    // This replaces only the pointers. The scene objects of former cameras go in
    // DestroyCameraProviders, which must therefore run before new ones are set.
    _cameraProviders = std::move(cameraProviders);
    _ui->SetViewModel(std::move(viewModel), returnScrollToTop);
}

void MarketplaceListViewController::SetupBadges() {
    // The values 0, 1 and 2 serve as tab indices, so the order here has to follow the tabs.
    enum EnumShopBadgeType { Pack, Pass, Event };  // as the tabs stand
    _ui->Tabs()->SetBadgeEnable(Pack, _marketplaceGetter->ExistsFreePack());
    _ui->Tabs()->SetBadgeEnable(Pass, _marketplaceGetter->ExistsFreePass());
    _ui->Tabs()->SetBadgeEnable(Event, _marketplaceGetter->ExistsFreeEvent());
}

Task<> MarketplaceListViewController::SetupDiorama(std::string modelName, DioramaPlacementType placementType,
                                                   Ptr<SceneObject> parent) {
    const auto model = co_await _placementCreator->CreateWithCmnBox(
        std::move(modelName), placementType, parent, _dioramaResourceSource, ViewToken());
    // Without a model the place stays empty. Otherwise its parts are moved to the UI's 3D layer
    // before it is made active.
    if (!model) co_return;
    for (const auto& part : model->GetComponentsInChildren<Transform>(true))
        part->GetSceneObject()->SetLayer(Layers::UIFront3D);
    model->SetActive(true);
}

void MarketplaceListViewController::DestroyCameraProviders() {
    // The member is emptied before the loop, so a second call, say from Dispose, finds no cameras
    // to destroy again.
    for (const auto& camera : std::exchange(_cameraProviders, {})) {
        if (camera) Destroy(camera->GetSceneObject());
    }
}
void MarketplaceListViewController::Dispose() {
    DestroyCameraProviders();
    if (_ui) _ui->Dispose();
}
Task<> MarketplaceListViewController::DismissFromBack() {
    // Set before Dismiss, because ViewWillDisappear reads it to decide whether the former music
    // returns.
    _dismissFromBackKey = true;
    return Dismiss();
}

}  // namespace game::screens
