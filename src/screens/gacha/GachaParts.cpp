/*
 * Fills the two prefab parts of the gacha screen, the draw button and the mileage gauge, from
 * values that the caller has prepared.
 */
#include "screens/gacha/GachaParts.h"

#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "screens/gacha/GachaTopViewModels.h"
#include "ui/widgets/UIButton.h"

namespace game::screens {

static const Template<UIPartsGachaBtn> s_gachaButton{"Prefabs/UI/OutGame/Gacha/UI_Parts_GachaBtn"};
static const Template<UIPartsGachaMileage> s_gachaMileage{"Prefabs/UI/OutGame/Gacha/UI_Parts_GachaMileage"};

static void SetShown(const std::vector<Ptr<SceneObject>>& objects, bool isShown) {
    for (const auto& object : objects) object->SetActive(isShown);
}

void UIPartsGachaBtn::Init(ui::OwnedCallback<void()> onClick) { _button->SetButtonEvent(std::move(onClick)); }

// Sets both plates' labels and switches every optional part on or off, so a button that is shown
// again keeps nothing of its former content. An empty icon or paid type hides its label.
void UIPartsGachaBtn::Show(const GachaDrawButtonViewModel& viewModel) {
    _paidPlate->SetActive(viewModel.IsPaidOnly);
    _normalPlate->SetActive(!viewModel.IsPaidOnly);
    _paidDrawCountTxt->SetText(viewModel.DrawCountTxt);
    _normalDrawCountTxt->SetText(viewModel.DrawCountTxt);
    _costIconTxt->SetText(viewModel.CostIconTxt);
    _costIconTxt->GetSceneObject()->SetActive(!viewModel.CostIconTxt.empty());
    _adObject->SetActive(viewModel.IsAd());
    _costCountTxt->SetText(viewModel.CostCountTxt);
    _costCountTxt->SetColor(viewModel.IsOverCost ? _overCostColor : _normalColor);
    _paidTypeTxt->SetText(viewModel.PaidTypeTxt);
    _paidTypeTxt->GetSceneObject()->SetActive(!viewModel.PaidTypeTxt.empty());
    _balloon->SetActive(viewModel.IsUseBalloon());
    _balloonTxt->SetText(viewModel.BalloonTxt);
    SetShown(_mileageMaxEffects, viewModel.IsMileageMax);
}

void UIPartsGachaBtn::SetEnableButton(bool enable) {
    _button->SetInteractable(enable);
    _button->SetGrayOut(!enable);
}

void UIPartsGachaMileage::Init(ui::OwnedCallback<void()> onClick) {
    _button->SetButtonEvent(std::move(onClick));
}

void UIPartsGachaMileage::Set(bool enable, int value, int maxValue, const std::string& text) {
    GetSceneObject()->SetActive(enable);
    _gachaMileageText->SetText(text);
    // Without a maximum there is nothing to divide by. Text and visibility are set by now; the
    // fill and the effects stay as they were.
    if (maxValue == 0) return;
    // The casts keep the fraction: 30 of 120 fills 0.25, where whole numbers would give 0.
    _gachaMileageImage->SetFillAmount(static_cast<float>(value) / static_cast<float>(maxValue));
    SetShown(_mileageMaxEffects, enable && value >= maxValue);
}

}  // namespace game::screens
