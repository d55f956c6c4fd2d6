/*
 * Declares the large card and the slots for its contents. A slot owns both a pack cell and a pass
 * cell and passes its view model to one of them, so its user needn't know which kind it shows. The
 * card builds directly on the base card, not on the plain one, because its title, condition and
 * limit lines are arranged differently. SetViewModel comes first, then StartEffect.
 */
#pragma once

#include "screens/marketplace/MarketplaceCards.h"

namespace platform {
class RawImage;
}
namespace game::ui {
class UIPartsIcon;
}

// The large card, which shows what it sells and what is in it.
namespace game::screens {

// One thing of a pack or, with its day, of a pass.
class UIPartsDetailedBannerItemPackCell : public CancellationComponent {
public:
    void SetUp(const MarketplaceDetailedBannerIconViewModel* viewModel);  // none hides it
    Ptr<platform::Button> Button() const;

private:
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<ui::UIButton> _iconBtn{"iconBtn"};
    Serialized<SceneObject> _bargainBadge{"bargainBadge"};
};
// SetUp isn't virtual: it hides the base's method and calls it. Call it through this type, or the
// labels of the day aren't updated.
class UIPartsDetailedBannerItemPassCell final : public UIPartsDetailedBannerItemPackCell {
public:
    void SetUp(const MarketplaceDetailedBannerIconViewModel* viewModel);

private:
    // At most one of them is on, by the PassRewardType.
    Serialized<SceneObject> _firstTime{"firstTime"}, _everyDay{"everyDay"};
};

class UIPartsDetailedBannerItem final : public CancellationComponent {
public:
    // Null hides the whole slot with both cells.
    void SetUp(const MarketplaceDetailedBannerIconViewModel* viewModel);
    // Both buttons exist whatever the slot shows, so handlers can be connected to each of them
    // once.
    Ptr<platform::Button> PackIconButton() const { return _packItem->Button(); }
    Ptr<platform::Button> PassIconButton() const { return _passItem->Button(); }

private:
    Serialized<UIPartsDetailedBannerItemPackCell> _packItem{"packItem"};
    Serialized<UIPartsDetailedBannerItemPassCell> _passItem{"passItem"};
};

class UILayoutMarketplaceListCell_DetailBanner final : public MarketplaceProductCard {
public:
    void SetViewModel(const MarketplaceDetailedBannerViewModel& viewModel);
    void StartEffect();  // once the card is in sight
    // The size of the area on the card in which the model's picture appears, for whoever draws it.
    Vector2 RenderTextureSize() const;

    Ptr<platform::Button> GachaDetailButton() const;
    // All slots, hidden ones included; slot i shows thing i of the view model's contents.
    const std::vector<Ptr<UIPartsDetailedBannerItem>>& Items() const { return _items; }

private:
    void ShowTitle(const MarketplaceDetailedBannerViewModel& viewModel);
    void ShowPassDays(const MarketplaceDetailedBannerViewModel& viewModel);
    void ShowPicture(const MarketplaceDetailedBannerViewModel& viewModel);
    // Started by ShowPicture, which doesn't wait for it.
    Task<> ShowBackground(std::string name);

    Serialized<SceneObject> _saleLimitRoot{"saleLimitRoot"};
    Serialized<Label> _saleLimitText{"saleLimitText"};
    // The same title in two labels; the second is used when there is no sale limit line.
    Serialized<Label> _titleText{"titleText"}, _titleTextNoSaleLimit{"titleTextNoSaleLimit"};
    Serialized<SceneObject> _conditionTextRoot{"conditionTextRoot"};
    Serialized<Label> _conditionText{"conditionText"};
    // Takes the place of _conditionTextRoot when the product is free.
    Serialized<SceneObject> _conditionTextNoPriceRoot{"conditionTextNoPriceRoot"};
    Serialized<Label> _conditionTextNoPrice{"conditionTextNoPrice"};
    Serialized<Label> _description{"description"};
    // The root is on for passes only; inside it, either the infinity sign or the number with its
    // label is seen.
    Serialized<SceneObject> _passDaysRoot{"passDaysRoot"}, _infinityPassDays{"infinityPassDays"};
    Serialized<Label> _passDays{"passDays"}, _passDaysLabal{"passDaysLabal"};
    Serialized<SceneObject> _randomWarningRoot{"randomWarningRoot"};
    Serialized<ui::UIButton> _gachaDetailButton{"gachaDetailButton"};
    Serialized<Label> _gachaDetailButtonText{"gachaDetailButtonText"};
    Serialized<SceneObject> _cmSkipRemainingTimeRoot{"cmSkipRemainingTimeRoot"};
    Serialized<Label> _cmSkipRemainingTimeText{"cmSkipRemainingTimeText"};
    Serialized<Label> _rarity{"rarity"};
    Serialized<ui::UIPartsIcon> _icon{"icon"};
    // Gets a finished texture from the view model; the card draws nothing into it.
    Serialized<RawImage> _characterRenderTexture{"characterRenderTexture"};
    Serialized<Image> _iconBg{"iconBg"};
    Serialized<SceneObject> _haloEffect{"haloEffect"}, _sparkleEffect{"sparkleEffect"};
    Serialized<std::vector<UIPartsDetailedBannerItem>> _items{"items"};
    // Kept from SetViewModel for StartEffect: true only for an unsold product with the sparkling
    // effect.
    bool _isPlayEffect = false;
    // Holds the loaded picture of _iconBg.
    ui::PictureSlot _background;
};

}  // namespace game::screens
