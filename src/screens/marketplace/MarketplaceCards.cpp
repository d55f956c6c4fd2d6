/*
 * Turns view models of products into what the marketplace's cards show. The base card decides on
 * buttons, price, marks, banner and the sold-out cover; the plain card adds the title and the
 * lines that vanish when empty; the small card and the banner add their own parts on top. Each
 * SetViewModel sets visibility both ways, so a card can be filled again with another product. Just
 * the small card's price icon comes later, from a load that nobody waits for.
 */
#include "screens/marketplace/MarketplaceCards.h"

#include "framework/async/AsyncFlow.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "ui/widgets/CommonBanner.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

static const ComponentType<UIMarketplaceSoldOut> s_soldOut;
static const ComponentType<UILayoutMarketplaceListCell_Banner> s_bannerCard;
static const Template<UILayoutMarketplaceItem> s_smallCard{
    "Prefabs/UI/OutGame/Marketplace/UI_Parts_MarketplaceItem"};

// An empty text hides the root, and the label is set all the same, so no earlier text stays
// behind.
static void ShowIf(const Ptr<SceneObject>& root, const Ptr<Label>& label, const std::string& text) {
    root->SetActive(!text.empty());
    label->SetText(text);
}

// The two looks exclude each other: the ribbon replaces the normal one. The date shows only if
// there is a text for it.
void UIMarketplaceSoldOut::SetSoldOut(bool isSoldOut, bool isRibbon, const std::string& repurchasableAt) {
    _root->SetActive(isSoldOut);
    _normal->SetActive(!isRibbon);
    _ribbon->SetActive(isRibbon);
    ShowIf(_purchasableDate->GetSceneObject(), _purchasableDate, repurchasableAt);
}

// All cards

void MarketplaceProductCard::Init(Ptr<assets::IBannerSource> bannerSource) {
    if (_banner) _banner->Inject(std::move(bannerSource));
}

Ptr<platform::Button> MarketplaceProductCard::ObtainButton() const { return _obtainButton->Button(); }
Ptr<platform::Button> MarketplaceProductCard::PlayAdButton() const { return _playAdButton->Button(); }
Ptr<platform::Button> MarketplaceProductCard::InfoButton() const { return _infoButton->Button(); }
Ptr<platform::Button> MarketplaceProductCard::InfoButtonPass() const { return _infoButtonPass->Button(); }

// IsAd chooses between the obtain and the ad button, IsPass between the two info buttons. For an
// unsold ad product that is no pass, the ad button and the plain info button can be tapped, and
// the other two are hidden.
void MarketplaceProductCard::ShowOffer(const MarketplaceProductViewModel& product) {
    const bool isLeft = !product.IsSoldOut;
    // A hidden button is made untappable as well.
    const auto offer = [](ui::UIButton& button, bool isShown, bool canTap) {
        button.GetSceneObject()->SetActive(isShown);
        button.SetInteractable(isShown && canTap);
    };
    // A product that costs too much keeps its button, but gray and without a tap.
    offer(*_obtainButton, !product.IsAd, isLeft && !product.IsOverCost);
    _obtainButton->SetGrayOut(product.IsOverCost);
    offer(*_playAdButton, product.IsAd, isLeft);
    offer(*_infoButton, !product.IsPass, isLeft);
    // The info of a pass can still be opened when the pass is sold out, unlike that of other
    // products.
    offer(*_infoButtonPass, product.IsPass, true);
    _newMark->SetActive(product.IsFree && isLeft);
    _newMarkAd->SetActive(product.IsAd && isLeft);
    _priceLine->SetActive(!product.IsFree);
    _priceText->SetText(product.PriceText);
    _obtainButtonText->GetSceneObject()->SetActive(product.IsFree);
    _obtainButtonText->SetText(product.PurchaseButtonText);
}

void MarketplaceProductCard::ShowSoldOut(const MarketplaceProductViewModel& product, bool isRibbon) {
    _soldOut->SetSoldOut(product.IsSoldOut, isRibbon, product.RepurchasableAt);
}

void MarketplaceProductCard::ShowBanner(const std::string& path) {
    if (!_banner) return;
    _banner->GetSceneObject()->SetActive(!path.empty());
    if (!path.empty()) _banner->LoadBannerFromServer(path);
}

void MarketplacePlainCard::ShowProduct(const MarketplaceProductViewModel& product) {
    ShowOffer(product);
    _titleText->SetText(product.TitleText);
    ShowIf(_conditionText->GetSceneObject(), _conditionText, product.ConditionText);
    ShowIf(_saleLimitRoot, _saleLimitText, product.SaleLimitText);
    ShowIf(_dateLimitRoot, _dateLimitText, product.DateLimitText);
    // The ribbon is used for products that have a sale limit line.
    ShowSoldOut(product, !product.SaleLimitText.empty());
}

// The small card

Ptr<UILayoutMarketplaceItem> UILayoutMarketplaceItem::Create(Ptr<SceneObject> parent) {
    return Instantiate<UILayoutMarketplaceItem>(s_smallCard.Address(), std::move(parent));
}

void UILayoutMarketplaceItem::SetViewModel(const MarketplaceItemViewModel& itemViewModel) {
    ShowProduct(itemViewModel);
    ShowBanner(itemViewModel.BannerURL);
    const auto& icon = itemViewModel.MarketplaceItemIconViewModel;
    // A banner wins over the icon, and a product may have neither.
    const bool hasIcon = !itemViewModel.HasBanner() && icon;
    _placementIcon->GetSceneObject()->SetActive(hasIcon);
    if (hasIcon) icon->ShowOn(*_placementIcon, false);

    // Hidden and cleared first, so that the former product's price icon isn't seen while the new
    // one loads, or when the new product is free or has no such icon.
    _priceIcon->GetSceneObject()->SetActive(false);
    _pricePicture.Clear();
    if (!itemViewModel.IsFree && itemViewModel.HasPriceIcon())
        AsyncFlow::Run(ShowPriceIcon(itemViewModel.PriceIcon));
}

// The name is taken by value, because the coroutine can outlive the view model that it came from.
// The icon appears only if the load brought a picture.
Task<> UILayoutMarketplaceItem::ShowPriceIcon(std::string iconName) {
    const bool isThere = co_await _pricePicture.Load(
        _priceIcon, UIResources::IconHelper::GetItemIconPath(iconName), GetCancellationToken());
    _priceIcon->GetSceneObject()->SetActive(isThere);
}

// The banner

void UILayoutMarketplaceListCell_Banner::SetViewModel(const MarketplaceBannerViewModel& viewModel) {
    ShowProduct(viewModel);
    ShowBanner(viewModel.BannerURL);
    // The remaining time matters only after the product has been used up, so it needs both
    // conditions.
    _cmSkipRemainingTimeRoot->SetActive(viewModel.IsCmSkipProduct && viewModel.IsSoldOut);
    _cmSkipRemainingTimeText->SetText(viewModel.CmSkipRemainingTime);
}

}  // namespace game::screens
