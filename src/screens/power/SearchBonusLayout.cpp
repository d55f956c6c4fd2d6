/*
 * Builds the page of the explorer's power and keeps its widgets in step with the view model.
 * Create loads the prefab and wires the buttons before anyone gets the layout; taps are then
 * passed on to the public callbacks. SetSearchBonusViewModel refreshes the list, the texts and the
 * state of the buttons in one go. The skip button stays hidden except while a handle from
 * StartSkipButton is held.
 */
#include "screens/power/SearchBonusLayout.h"

#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "screens/formation/TeamStatus.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

using PowerLayout = UILayoutSearchBonus;

static const Template<PowerLayout> s_searchBonus{"Prefabs/UI/OutGame/PictorialBook/UI_Layout_SearchBonus"};

Task<Ptr<PowerLayout>> PowerLayout::Create(Ptr<SceneObject> parent) {
    const auto layout = co_await ui::CreateWidget<PowerLayout>(s_searchBonus.Address(), std::move(parent));
    // A widget that couldn't be made is passed on as an empty pointer, so callers have to be ready
    // for one.
    if (layout) layout->Setup();
    co_return layout;
}

void PowerLayout::Setup() {
    // Captures a reference to the callback member and not its present content. Callbacks can
    // therefore be set after Setup, as they are looked up at the tap, and one that is empty makes
    // the tap do nothing. Pass only members of this layout, since a reference to a local would
    // dangle.
    const auto raise = [this](std::function<void()>& event) {
        return ui::UIButton::Action{this, [&event] {
                                        if (event) event();
                                    }};
    };
    _infoBtn->SetButtonEvent(raise(OnInfo));
    _purchaseButton->SetButtonEvent(raise(OnPurchase));
    _collectAllButton->SetButtonEvent(raise(OnCollectAll));
    _pictureBookButton->SetButtonEvent(raise(OnPictureBook));
    _detailButton->SetButtonEvent(raise(OnDetail));
    _skipTapButton->GetSceneObject()->SetActive(false);
    _searchBonusCollectionList->Setup(
        {.OnRewardIconSelect =
             [this](auto itemType, const auto& itemId, const auto& vignetteParameterId) {
                 if (OnCellIconClick) OnCellIconClick(itemType, itemId, vignetteParameterId);
             },
         .OnPurchase = raise(OnPurchase)});
}

void PowerLayout::SetSearchBonusViewModel(const UISearchBonusViewModel& viewModel, bool isRebuild) {
    _searchBonusCollectionList->SetData(viewModel.GroupViewModel, isRebuild);
    // Whoever has the gold pass still sees the button with its text, but greyed out and without
    // taps.
    SetPurchaseButtonActive(!viewModel.HasGoldPass, viewModel.GoldPassPriceText);
    _searchRankBonusDescription->SetText(viewModel.SearchBonusDescription);
    _goldPassDescription->SetText(viewModel.GoldPassDescription);
    _goldPassPurchaseText->SetText(viewModel.GoldPassPurchaseText);
    SetCollectionButton(viewModel.CanReceive());
}
void PowerLayout::SetCollectionButton(bool canReceive) {
    _receivableEffect->SetActive(canReceive);
    _collectAllButtonBadge->SetActive(canReceive);
    _collectAllButton->SetInteractable(canReceive);
    _collectAllButton->SetGrayOut(!canReceive);
}
void PowerLayout::SetPurchaseButtonActive(bool isActive, const std::string& text) {
    _purchaseButton->SetText(text);
    _purchaseButton->SetInteractable(isActive);
    _purchaseButton->SetGrayOut(!isActive);
}

AutoReleaseHandle PowerLayout::StartSkipButton(std::function<void()> action) {
    _skipTapButton->SetButtonEvent({this, std::move(action)});
    _skipTapButton->GetSceneObject()->SetActive(true);
    // The handle can outlive the page, so its pointer to the button is tested before the button is
    // hidden.
    return OnRelease([button = Ptr<ui::UIButton>(_skipTapButton)] {
        if (button) button->GetSceneObject()->SetActive(false);
    });
}
Task<> PowerLayout::StartBuffUpEffect(int beforeValue, int afterValue, CancellationToken token) {
    return _powerUpEffectUI->ShowPowerUpEffect(beforeValue, afterValue, std::move(token));
}

}  // namespace game::screens
