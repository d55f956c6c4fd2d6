#pragma once

#include "data/view/MarketplaceModels.h"
#include "scenes/tabs/TabScene.h"

namespace game::screens {
class MarketplaceListViewController;
struct IGlobalMenuWireFrame;
}  // namespace game::screens

namespace game::scenes {

// Lies in the scene itself.
class ShopInstaller final : public Component, public IInstaller {
public:
    void InstallBindings() override;

private:
    Serialized<Camera> _baseCamera{"baseCamera"};
};

class Shop final : public Implements<TabScene, screens::IShopWireFrame> {
public:
    Shop() : Implements("ShopCamera") {}

protected:
    std::vector<Ref<IInstaller>> Installers() override;
    std::string LoadSceneName() const override { return "Scenes/OutGame/Shop"; }
    Ref<ui::RZUIViewController> FirstPage() override;
    Task<> DestroyScene(DestroySceneType type) override;

private:
    // What the shop opens on: a counter, a product, the products of an event, or its own first page.
    std::optional<data::MarketplaceModel> Counter() const;
    std::optional<data::UserMarketplaceItemModel> Product() const;
    bool IsLimited() const;

    Inject<IFactory<screens::MarketplaceListViewController>> _marketplaceFactory;
    Inject<screens::IGlobalMenuWireFrame> _globalMenuWireFrame;
};

}  // namespace game::scenes
