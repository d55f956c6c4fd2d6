#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "screens/marketplace/MarketplaceLayout.h"
#include "ui/viewkit/RZUIViewController.h"

namespace game::ui {
class GameUIManager;
class RuntimeRTCameraProvider;
struct IBgmPlayer;
struct IDioramaResourceSource;
}  // namespace game::ui
namespace game::usecases {
struct IMarketplaceGetter;
}
namespace game::world {
struct IPlacementCreator;
}

namespace game::screens {

class WorldMapSceneViewController;
struct IShopWireFrame;

struct IMarketplaceListViewDelegate {
    virtual ~IMarketplaceListViewDelegate() = default;
    virtual bool IsMarketplaceAvailable() const = 0;
    virtual void OnMarketplaceNotAvailable() = 0;
    virtual void OnInitialize() = 0;  // the screen is there
    virtual void OnSelect(MarketplaceCellEvent cellButtonEventInfo) = 0;
    virtual void OnBack() = 0;
    virtual void OnPayment() = 0;  // the laws about it
    virtual void OnLaw() = 0;
    virtual void OnMenu() = 0;
    virtual void OnTabChanged(ShopType shopType) = 0;
    virtual void UnLoad() = 0;
};

// The shop and the trades: a tab of the global menu, or a page over another screen.
class MarketplaceListViewController final : public ui::RZUIViewControllerOf<ui::RZUIView> {
public:
    // What it opens on; without anything on its first menu.
    struct Args {
        std::optional<data::MarketplaceModel> MarketplaceModel;
        std::optional<data::UserMarketplaceItemModel> UserMarketplaceItemModel;
        bool IsFromHome = false;  // it lies over the map
        bool IsBuyInventoryExtension = false;
        bool IsFromFooter = false;  // it is a tab
        bool IsToEvent = false;
    };
    using Cameras = std::vector<Ptr<ui::RuntimeRTCameraProvider>>;

    void SetViewModel(MarketplaceViewModel viewModel, Cameras cameraProviders,
                      bool returnScrollToTop = false);
    void SetupBadges();  // for what is free
    Task<> SetupDiorama(std::string modelName, DioramaPlacementType placementType, Ptr<SceneObject> parent);
    void DestroyCameraProviders();
    void Dispose();  // when the player goes back
    Task<> DismissFromBack();
    Ptr<UILayoutMarketplace> Layout() const { return _ui; }

    std::function<void()> OnBackToHome;

    void ViewDidUnload() override;

protected:
    Task<> ViewDidLoad() override;
    Task<> ViewWillAppear(bool animated) override;
    Task<> ViewDidAppear() override;
    Task<> ViewWillDisappear(bool animated) override;

private:
    void Bind();
    void EndShopScenesTransition();
    void EnableWorldMap(bool isEnabled);
    void BringBackMusic();

    Inject<IMarketplaceListViewDelegate> _viewDelegate;
    Inject<Args> _fromArgs;
    Inject<assets::IBannerSource> _bannerSource;
    Inject<usecases::IMarketplaceGetter> _marketplaceGetter;
    Inject<WorldMapSceneViewController> _worldMapSceneViewController{Optional};
    Inject<ui::IBgmPlayer> _bgmPlayer;
    Inject<ui::GameUIManager> _gameUIManager;
    Inject<ui::IDioramaResourceSource> _dioramaResourceSource;
    Inject<world::IPlacementCreator> _placementCreator;
    Inject<IShopWireFrame> _shopWireFrame{Optional};

    Ptr<UILayoutMarketplace> _ui;
    AutoReleaseHandle _bgmDisposable;  // brings back what was played before
    Cameras _cameraProviders;
    bool _dismissFromBackKey = false;
};

}  // namespace game::screens
