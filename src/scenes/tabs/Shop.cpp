/*
 * Opens the marketplace page on what the scene's first argument names. That one slot can hold a
 * counter, a product or the arguments of a limited shop, and its type tells which. At most one of
 * Counter(), Product() and IsLimited() therefore answers for a given entry.
 */
#include "scenes/tabs/Shop.h"

#include "framework/async/AsyncFlow.h"
#include "platform/camera/Camera.h"
#include "platform/container/Factory.h"
#include "platform/template/Template.h"
#include "scenes/bindings/MarketplaceInstallers.h"
#include "scenes/routing/GlobalMenuWireFrame.h"
#include "screens/marketplace/MarketplaceListViewController.h"

namespace game::scenes {

static const SceneType<Shop> s_shop;
static const Template<ShopInstaller> s_shopScene{"Scenes/OutGame/Shop"};

void ShopInstaller::InstallBindings() {
    Bind<Camera>().Instance(Ptr<Camera>(_baseCamera)).WithId("ShopCamera");
    Install<MarketplaceListPageFactoryInstaller>();
}

std::vector<Ref<IInstaller>> Shop::Installers() {
    return {AssetInstaller::Load("Installers/UI_RT_Installer")};
}

template <class T>
static std::optional<T> FirstArgument(const SceneArguments& arguments) {
    // Matches only a std::optional<T>, not a bare T. An optional<MarketplaceModel> fills
    // Counter(), while Product() stays empty and IsLimited() false. The list must hold at least
    // one argument, even if that is an empty optional.
    const auto* argument = std::any_cast<std::optional<T>>(&arguments.at(0));
    return argument ? *argument : std::nullopt;
}
std::optional<data::MarketplaceModel> Shop::Counter() const {
    return FirstArgument<data::MarketplaceModel>(Arguments());
}
std::optional<data::UserMarketplaceItemModel> Shop::Product() const {
    return FirstArgument<data::UserMarketplaceItemModel>(Arguments());
}
bool Shop::IsLimited() const { return std::any_cast<LimitedShopArgs>(&Arguments().at(0)) != nullptr; }

Ref<ui::RZUIViewController> Shop::FirstPage() {
    const auto page = _marketplaceFactory->Create({.MarketplaceModel = Counter(),
                                                   .UserMarketplaceItemModel = Product(),
                                                   .IsFromFooter = !IsLimited(),
                                                   .IsToEvent = IsLimited()});
    // Captures the wire frame and not the scene, and tests it when called, since the page may call
    // back after the wire frame is gone.
    page->OnBackToHome = [home = Ptr<screens::IGlobalMenuWireFrame>(_globalMenuWireFrame)] {
        if (home) AsyncFlow::Run(home->ToHome());
    };
    return page;
}

Task<> Shop::DestroyScene(DestroySceneType type) {
    co_await TabScene::DestroyScene(type);
    SingletonHelper::CallEvent_DestroyAndReset("ExitPictureBook");
}

}  // namespace game::scenes
