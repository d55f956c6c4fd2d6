/*
 * Declares the marketplace's cards as layers: a base with buttons, price, banner and sold-out
 * cover, a plain card with title and limits, and two final cards on top of it. The protected Show
 * methods are building blocks, which a final card calls from its SetViewModel. Buttons are handed
 * out for the owner of the card to connect, since the cards themselves attach no handlers.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/marketplace/MarketplaceViewModels.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Button;
class Image;
class Label;
}  // namespace platform
namespace game::assets {
struct IBannerSource;
}
namespace game::ui {
class CommonBannerLoader;
class UIButton;
class UIPlacementIcon;
}  // namespace game::ui

// The cards of the marketplace's products.
namespace game::screens {

// Over a card when nothing is left of its product.
class UIMarketplaceSoldOut final : public CancellationComponent {
public:
    // isRibbon picks the look, and an empty repurchasableAt hides the date.
    void SetSoldOut(bool isSoldOut, bool isRibbon, const std::string& repurchasableAt);

private:
    Serialized<SceneObject> _root{"root"}, _normal{"normal"}, _ribbon{"ribbon"};
    Serialized<Label> _purchasableDate{"purchasableDate"};
};

// What all cards have: the ways to the product, and what it costs.
class MarketplaceProductCard : public CancellationComponent {
public:
    // Passes the source on to the banner; a card without one ignores the call.
    void Init(Ptr<assets::IBannerSource> bannerSource);

    Ptr<platform::Button> ObtainButton() const;
    Ptr<platform::Button> PlayAdButton() const;
    Ptr<platform::Button> InfoButton() const;
    Ptr<platform::Button> InfoButtonPass() const;

protected:
    // Sets the buttons, marks and price, but neither the title nor the sold-out cover.
    void ShowOffer(const MarketplaceProductViewModel& product);
    void ShowSoldOut(const MarketplaceProductViewModel& product, bool isRibbon);
    // Without a path there is no banner, either.
    void ShowBanner(const std::string& path);

private:
    // ShowOffer shows one button of each pair: by IsAd here, by IsPass below.
    Serialized<ui::UIButton> _obtainButton{"obtainButton"}, _playAdButton{"playAdButton"};
    Serialized<ui::UIButton> _infoButton{"infoButton"}, _infoButtonPass{"infoButtonPass"};
    Serialized<Label> _obtainButtonText{"obtainButtonText"};  // where no price stands on the button
    Serialized<Label> _priceText{"priceText"};
    Serialized<SceneObject> _priceLine{"priceLine"};
    Serialized<SceneObject> _newMark{"newMark"}, _newMarkAd{"newMarkAd"};
    Serialized<UIMarketplaceSoldOut> _soldOut{"soldOut"};
    // Optional, as not every card has a place for it; Init and ShowBanner therefore test it before
    // use.
    Serialized<ui::CommonBannerLoader> _banner{"banner", Optional};
};

// Adds the title and three lines, for condition, sale limit and date limit, each hidden when its
// text is empty.
class MarketplacePlainCard : public MarketplaceProductCard {
protected:
    void ShowProduct(const MarketplaceProductViewModel& product);

private:
    Serialized<Label> _titleText{"titleText"}, _conditionText{"conditionText"};
    Serialized<SceneObject> _saleLimitRoot{"saleLimitRoot"}, _dateLimitRoot{"dateLimitRoot"};
    Serialized<Label> _saleLimitText{"saleLimitText"}, _dateLimitText{"dateLimitText"};
};

class UILayoutMarketplaceItem final : public MarketplacePlainCard {
public:
    static Ptr<UILayoutMarketplaceItem> Create(Ptr<SceneObject> parent);
    void SetViewModel(const MarketplaceItemViewModel& itemViewModel);
    // Lets go of the price picture; a later SetViewModel can load one again.
    void Dispose() { _pricePicture.Clear(); }

private:
    Task<> ShowPriceIcon(std::string iconName);

    Serialized<ui::UIPlacementIcon> _placementIcon{"placementIcon"};
    Serialized<Image> _priceIcon{"priceIcon"};
    // Holds the loaded price picture for _priceIcon, and is cleared before each new one.
    ui::PictureSlot _pricePicture;
};

class UILayoutMarketplaceListCell_Banner final : public MarketplacePlainCard {
public:
    void SetViewModel(const MarketplaceBannerViewModel& viewModel);

private:
    // Shown only for a sold-out product with IsCmSkipProduct.
    Serialized<SceneObject> _cmSkipRemainingTimeRoot{"cmSkipRemainingTimeRoot"};
    Serialized<Label> _cmSkipRemainingTimeText{"cmSkipRemainingTimeText"};
};

}  // namespace game::screens
