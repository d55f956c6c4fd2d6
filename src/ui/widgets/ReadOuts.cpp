/*
 * Writes amounts, icons and gauge levels into the labels and images of small displays. The coin
 * and resource displays format their amounts with the same helper and renew their button's
 * callback with the values; parts that a template may leave out are checked before use.
 */
#include "ui/widgets/ReadOuts.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/widget/Button.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/UIButton.h"

namespace game::ui {

using data::UIUtility;

static const ComponentType<UICoinSet> s_coinSet;
static const ComponentType<UIHeaderResource> s_headerResource;
static const ComponentType<UISimpleBar> s_simpleBar;

// Coins

void UICoinSet::Set(int64_t value, int64_t limit, bool useLine, OwnedCallback<void()> onSelected) {
    if (_button) {
        // Set may be called again and again; without this, one tap would also run the callbacks of
        // earlier calls.
        _button->Clicked().Clear();
        GameUIManager::GetInstance()->SetButtonEvent(_button, std::move(onSelected));
    }
    Set(value, limit, useLine);
}
void UICoinSet::Set(int64_t value, int64_t limit, bool useLine) {
    // With useLine, 0 and negative amounts read as the "none" text; without it, 0 is written as a
    // number.
    UIUtility::SetText(
        _text, value < 1 && useLine ? UIUtility::DescNoneText() : UIUtility::NumToString(value, limit));
}
void UICoinSet::SetColor(const Color& color) { _text->SetColor(color); }
void UICoinSet::SetInteractable(bool value) {
    if (_button) _button->SetInteractable(value);
}
void UICoinSet::SetEnable(bool value) {
    if (_button) _button->SetEnabled(value);
}

// Any resource

void UIHeaderResource::Set(int64_t value, int64_t limit, std::string_view icon, const std::string& itemId) {
    // Show picks which of the two icon objects is active, the label here and the image in the
    // overload below.
    Show(value, limit, itemId, false);
    UIUtility::SetText(_icon, icon);
}
void UIHeaderResource::Set(int64_t value, int64_t limit, Ref<Sprite> icon, const std::string& itemId) {
    Show(value, limit, itemId, true);
    _spriteIcon->SetSprite(std::move(icon));
}
void UIHeaderResource::Show(int64_t value, int64_t limit, const std::string& itemId, bool isSprite) {
    _icon->GetSceneObject()->SetActive(!isSprite);
    _spriteIcon->GetSceneObject()->SetActive(isSprite);
    UIUtility::SetText(_text, UIUtility::NumToString(value, limit));
    if (!_infoButton) return;
    // The item id is copied into the callback, but OnInfo is looked up at the tap, so it can be
    // assigned after Set.
    _infoButton->SetButtonEvent({this, [this, itemId] {
                                     if (OnInfo) OnInfo(itemId);
                                 }});
}
void UIHeaderResource::SetActive(bool enable) {
    // Without a root of its own, the display switches its own object.
    const Ptr<SceneObject> root = _root;
    (root ? root : GetSceneObject())->SetActive(enable);
}

// Gauge

float UISimpleBar::Rate() const { return _gauge ? _gauge->FillAmount() : 0; }
void UISimpleBar::SetRate(float rate) {
    // The rate is passed on as it is, without a clamp here.
    if (_gauge) _gauge->SetFillAmount(rate);
}
// Without a front bar this reads 0, and setting it does nothing.
float UISimpleBar::RateFront() const { return _gaugeFront ? _gaugeFront->FillAmount() : 0; }
void UISimpleBar::SetRateFront(float rate) {
    if (_gaugeFront) _gaugeFront->SetFillAmount(rate);
}
void UISimpleBar::ShowTipLight() {
    if (_tipLight) _tipLight->GetSceneObject()->SetActive(true);
}
void UISimpleBar::HideTipLight() {
    if (_tipLight) _tipLight->GetSceneObject()->SetActive(false);
}

}  // namespace game::ui
