/*
 * Fills a fixed set of buttons with the shop's limited offers and reports a tap with the product's
 * id. The list hands view models to its buttons by position. Setup has to come first: it hides
 * each button and connects the tap, and SetViewModel shows the button again once it has an offer.
 */
#include "screens/home/LimitedItemButtons.h"

#include <algorithm>

#include "data/view/UIUtility.h"
#include "framework/settings/SpriteTagDef.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "ui/widgets/UIPartsIcon.h"

namespace game::screens {

using data::EnumItemType;
using data::UIUtility;

static const ComponentType<UIPartsLimitedItemButton> s_limitedItem;
static const ComponentType<UIPartsLimitedItemButtonList> s_limitedItems;

void UIPartsLimitedItemButton::Setup(Tap onTapEvent) {
    GetSceneObject()->SetActive(false);
    _icon->Setup();
    // The id is read at the time of the tap and not now, so one connection serves whatever product
    // SetViewModel puts in later.
    ui::GameUIManager::GetInstance()->SetButtonEvent(_button,
                                                     {this, [this, onTapEvent] { onTapEvent(_productId); }});
}

static UIIconType ToUIIconType(std::optional<EnumItemType> featureItemType) {
    // Characters and ornaments have icon types of their own. Anything else, a missing type
    // included, is shown as an item.
    if (featureItemType == EnumItemType::Character) return UIIconType::Character;
    return featureItemType == EnumItemType::Ornament ? UIIconType::Ornament : UIIconType::Item;
}

void UIPartsLimitedItemButton::SetViewModel(std::optional<LimitedItemButtonViewModel> viewModel) {
    GetSceneObject()->SetActive(viewModel.has_value());
    if (!viewModel) return _icon->Clear();
    _icon->SetIcon(ToUIIconType(viewModel->FeatureItemType), viewModel->IconName);
    _rarity->GetSceneObject()->SetActive(viewModel->Rarity > 0);
    if (viewModel->Rarity > 0) UIUtility::SetText(_rarity, TextIcon::GetRarity(viewModel->Rarity));
    const int count = static_cast<int>(_rankObjects.size());
    // A negative rank shows no rank object, and other ranks are drawn into the range from 1 to
    // count. With five objects, rank 0 lights the first, rank 3 the third and rank 9 the fifth.
    const int shown = viewModel->Rank < 0 ? 0 : std::clamp(viewModel->Rank, 1, count);
    for (int i = 0; i < count; ++i) _rankObjects[i]->SetActive(i + 1 == shown);
    UIUtility::SetText(_remainingTime, viewModel->RemainingTime);
    _productId = std::move(viewModel->ProductId);
}
void UIPartsLimitedItemButton::SetEnable(bool isEnabled) { _button->SetEnabled(isEnabled); }

void UIPartsLimitedItemButtonList::Setup(const UIPartsLimitedItemButton::Tap& onTapEvent) {
    for (const auto& button : _list) button->Setup(onTapEvent);
}
void UIPartsLimitedItemButtonList::SetViewModel(const ViewModels& viewModels) {
    // Buttons without a model are hidden, and models without a button are dropped. With three
    // buttons and two models the third button gets nullopt and disappears.
    for (size_t i = 0; i < _list.size(); ++i)
        _list[i]->SetViewModel(i < viewModels.size() ? viewModels[i] : std::nullopt);
}
void UIPartsLimitedItemButtonList::SetButtonEnableAll(bool isEnabled) {
    for (const auto& button : _list) button->SetEnable(isEnabled);
}

}  // namespace game::screens
