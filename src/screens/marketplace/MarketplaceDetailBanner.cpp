/*
 * Fills the large card from one view model: offer, condition, title, pass days, picture, and the
 * things that it contains. Where the layout has two places for the same text, both are filled and
 * their roots decide which is seen. The contents go to a fixed row of slots, each of which shows a
 * pack cell, a pass cell or nothing. The background loads on its own after SetViewModel has
 * returned, and the effects wait for StartEffect.
 */
#include "screens/marketplace/MarketplaceDetailBanner.h"

#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "framework/settings/SpriteTagDef.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPartsIcon.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

using data::EnumItemType;

static const ComponentType<UIPartsDetailedBannerItemPackCell> s_packCell;
static const ComponentType<UIPartsDetailedBannerItemPassCell> s_passCell;
static const Template<UIPartsDetailedBannerItem> s_bannerItem{
    "Prefabs/UI/OutGame/Marketplace/UI_Parts_DetailedBannerItem"};
static const ComponentType<UILayoutMarketplaceListCell_DetailBanner> s_detailBanner;

// ---- what is in it

Ptr<platform::Button> UIPartsDetailedBannerItemPackCell::Button() const { return _iconBtn->Button(); }

// The pointer is used only during the call and not kept. Null hides the cell and clears its icon;
// the rest can stay as it was, being out of sight.
void UIPartsDetailedBannerItemPackCell::SetUp(const MarketplaceDetailedBannerIconViewModel* viewModel) {
    GetSceneObject()->SetActive(viewModel != nullptr);
    if (!viewModel) return _icon->Clear();
    viewModel->Icon.ShowOn(*_icon, false);
    _iconBtn->SetInteractable(viewModel->IsIconButtonActive);
    _bargainBadge->SetActive(viewModel->BadgeType == data::EnumBannerIconBadgeType::GoodDeal);
}

void UIPartsDetailedBannerItemPassCell::SetUp(const MarketplaceDetailedBannerIconViewModel* viewModel) {
    // The base does the shared part, including hiding the cell on null, so only the labels of the
    // day are left to do here.
    UIPartsDetailedBannerItemPackCell::SetUp(viewModel);
    if (!viewModel) return;
    _firstTime->SetActive(viewModel->PassRewardType == EnumPassRewardType::FirstDay);
    _everyDay->SetActive(viewModel->PassRewardType == EnumPassRewardType::Everyday);
}

// The cell that doesn't fit gets null and so hides itself. A thing with a PassRewardType goes to
// the pass cell, one without to the pack cell, and null empties both.
void UIPartsDetailedBannerItem::SetUp(const MarketplaceDetailedBannerIconViewModel* viewModel) {
    const bool isOfPass = viewModel && viewModel->PassRewardType;
    GetSceneObject()->SetActive(viewModel != nullptr);
    _packItem->SetUp(isOfPass ? nullptr : viewModel);
    _passItem->SetUp(isOfPass ? viewModel : nullptr);
}

// ---- the card

using Card = UILayoutMarketplaceListCell_DetailBanner;

Ptr<platform::Button> Card::GachaDetailButton() const { return _gachaDetailButton->Button(); }
Vector2 Card::RenderTextureSize() const { return _characterRenderTexture->GetRectangle()->Size(); }

void Card::SetViewModel(const MarketplaceDetailedBannerViewModel& viewModel) {
    ShowOffer(viewModel);
    // Never with the ribbon, whatever the sale limit says; the plain cards choose it by that text.
    ShowSoldOut(viewModel, false);
    const bool hasCondition = !viewModel.ConditionText.empty();
    // The condition has one place beside a price and another for free products; without a text
    // both are off.
    _conditionTextRoot->SetActive(hasCondition && !viewModel.IsFree);
    _conditionTextNoPriceRoot->SetActive(hasCondition && viewModel.IsFree);
    _conditionText->SetText(viewModel.ConditionText);
    _conditionTextNoPrice->SetText(viewModel.ConditionText);
    _description->SetText(viewModel.FlavorText);
    _cmSkipRemainingTimeRoot->SetActive(viewModel.IsCmSkipProduct && viewModel.IsSoldOut);
    _cmSkipRemainingTimeText->SetText(viewModel.CmSkipRemainingTime);
    _randomWarningRoot->SetActive(viewModel.IsGachaTicket);
    _gachaDetailButtonText->SetText(viewModel.GachaTicketDetailButtonText);
    ShowTitle(viewModel);
    ShowPassDays(viewModel);
    ShowPicture(viewModel);

    // Items may be null, which counts as no contents.
    const size_t count = viewModel.Items ? viewModel.Items->Items.size() : 0;
    // Runs over the slots, not the things. With 3 things and 5 slots, slots 0 to 2 are filled and
    // 3 and 4 get null, which hides them; things beyond the last slot aren't shown.
    for (size_t i = 0; i < _items.size(); ++i)
        _items[i]->SetUp(i < count ? &viewModel.Items->Items[i] : nullptr);

    // Only decided here. Both effects are switched off below, so StartEffect has to be called
    // again after each SetViewModel.
    _isPlayEffect =
        !viewModel.IsSoldOut && viewModel.BannerEffectType == data::EnumBannerEffectType::SparklingAndHalo;
    _haloEffect->SetActive(false);
    _sparkleEffect->SetActive(false);
}

// Without a line about its time the title has more room.
void Card::ShowTitle(const MarketplaceDetailedBannerViewModel& viewModel) {
    const auto& text = viewModel.SaleLimitOrRemainingTime();
    // A sold-out product keeps its line only if it has a SaleLimitText. If the line would be
    // nothing but a remaining time, it goes, and the title moves to the roomier label.
    const bool hasLine = !text.empty() && !(viewModel.IsSoldOut && viewModel.SaleLimitText.empty());
    _saleLimitRoot->SetActive(hasLine);
    _saleLimitText->SetText(text);
    _titleText->GetSceneObject()->SetActive(hasLine);
    _titleTextNoSaleLimit->GetSceneObject()->SetActive(!hasLine);
    _titleText->SetText(viewModel.TitleText);
    _titleTextNoSaleLimit->SetText(viewModel.TitleText);
}

void Card::ShowPassDays(const MarketplaceDetailedBannerViewModel& viewModel) {
    // Negative days mean a pass without end: -1 shows the infinity sign and hides number and
    // label, while 30 shows the number. For other products the root hides it all.
    const bool isEternal = viewModel.PassDays < 0;
    _passDaysRoot->SetActive(viewModel.IsPass);
    _infinityPassDays->SetActive(isEternal);
    _passDays->GetSceneObject()->SetActive(!isEternal);
    _passDaysLabal->GetSceneObject()->SetActive(!isEternal);
    _passDays->SetText(data::UIUtility::NumToString(viewModel.PassDays));
}

// A banner, the thing's icon, or a model that somebody else draws.
void Card::ShowPicture(const MarketplaceDetailedBannerViewModel& viewModel) {
    const bool hasBanner = viewModel.IsUseSBannerToLBannerIcon;
    // An empty path makes ShowBanner hide the banner of the former product.
    ShowBanner(hasBanner ? viewModel.BannerURL : "");
    const bool hasIcon = !hasBanner && !viewModel.Icon.empty();
    _icon->SetActive(hasIcon);
    if (hasIcon) {
        // Characters and ornaments have icon types of their own; everything else is shown as an
        // item.
        const auto type = viewModel.IconType == EnumItemType::Character  ? UIIconType::Character
                          : viewModel.IconType == EnumItemType::Ornament ? UIIconType::Ornament
                                                                         : UIIconType::Item;
        _icon->SetIcon(type, viewModel.Icon);
    }
    // Zero or less means no rarity, and then no text is asked for.
    _rarity->GetSceneObject()->SetActive(viewModel.Rarity > 0);
    if (viewModel.Rarity > 0) _rarity->SetText(TextIcon::GetRarity(viewModel.Rarity));
    // The name alone decides whether the model's picture is seen, independent of banner and icon.
    // The texture is set in either case, so a former one doesn't stay.
    _characterRenderTexture->GetSceneObject()->SetActive(!viewModel.RenderTextureName.empty());
    _characterRenderTexture->SetTexture(viewModel.RenderTexture);
    AsyncFlow::Run(ShowBackground(viewModel.BackgroundImage));
}

// Takes the name by value, since it runs on after the view model may be gone. The old background
// is hidden and cleared first; an empty name or a failed load leaves it hidden.
Task<> Card::ShowBackground(std::string name) {
    _iconBg->GetSceneObject()->SetActive(false);
    _background.Clear(_iconBg);
    if (name.empty()) co_return;
    // The name is appended to the atlas path: "bg" gives that path followed by "/bg".
    const auto address = std::string(UIResources::Atlas::OutGame) + "/" + name;
    const bool isThere = co_await _background.Load(_iconBg, address, GetCancellationToken());
    _iconBg->GetSceneObject()->SetActive(isThere);
}

// Uses what the last SetViewModel decided; before the first one this leaves both effects off.
void Card::StartEffect() {
    _haloEffect->SetActive(_isPlayEffect);
    _sparkleEffect->SetActive(_isPlayEffect);
}

}  // namespace game::screens
