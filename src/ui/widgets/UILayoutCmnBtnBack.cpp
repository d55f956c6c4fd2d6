/*
 * Loads the shared back button and controls its showing, its look and its action. The action is
 * registered with GameUIManager together with a cancel id, and the returned reference is kept so
 * that RemoveButtonEvent can undo it. Show activates the object and plays it in, while Hide only
 * starts the out animation.
 */
#include "ui/widgets/UILayoutCmnBtnBack.h"

#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Rectangle.h"
#include "platform/widget/Button.h"
#include "ui/audio/UIButtonSePlayer.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UILayoutCmnBtnBack> s_btnBack{"Prefabs/UI/Common/UI_Layout_CmnBtnBack"};

Task<Ptr<UILayoutCmnBtnBack>> UILayoutCmnBtnBack::Create(Ptr<SceneObject> parent) {
    return CreateWidget<UILayoutCmnBtnBack>(s_btnBack.Address(), std::move(parent));
}

Ptr<Animator> UILayoutCmnBtnBack::GetAnimator() const {
    return GetSceneObject()->GetComponentInChildren<Animator>(true);
}

void UILayoutCmnBtnBack::Show() {
    GetSceneObject()->SetActive(true);
    InOutAnimation::PlayIn(GetAnimator());
    // Moves it behind its siblings in order, so that it's drawn over them.
    SetAsLastSibling();
}
void UILayoutCmnBtnBack::Hide() { InOutAnimation::PlayOut(GetAnimator()); }
void UILayoutCmnBtnBack::Dispose() {
    // The check lets Dispose be called again after the object is gone.
    if (IsAlive()) Destroy(GetSceneObject());
}

void UILayoutCmnBtnBack::SetButtonEvent(OwnedCallback<void()> onSelected, const std::string& cancelId) {
    // The prefix is part of the id: "Shop" is registered as "CmnBtnBack_Shop". Removal builds the
    // same string, so both calls need the same cancelId.
    _buttonEvent = GameUIManager::GetInstance()->SetButtonEventWithCancel(
        _button->Button(), std::move(onSelected), "CmnBtnBack_" + cancelId);
}
void UILayoutCmnBtnBack::RemoveButtonEvent(const std::string& cancelId) {
    // The manager may be gone already, for instance on shutdown; then there is nothing to remove.
    if (const auto manager = GameUIManager::GetInstance(false))
        manager->RemoveButtonEventWithCancel(_buttonEvent, "CmnBtnBack_" + cancelId);
}

void UILayoutCmnBtnBack::SetGrayOut(bool grayOut) {
    // Graying out also blocks touches, and SetGrayOut(false) makes the button interactable again,
    // whatever SetInteractable was told before.
    _button->SetInteractable(!grayOut);
    _button->SetGrayOut(grayOut);
}
void UILayoutCmnBtnBack::SetSePlayerEnable(bool isEnable) {
    const auto player = _sePlayer ? _sePlayer : _button->GetComponent<UIButtonSePlayer>();
    if (player) player->SetEnabled(isEnable);
}
void UILayoutCmnBtnBack::SetInteractable(bool interactable) { _button->SetInteractable(interactable); }

void UILayoutCmnBtnBack::SetButtonPosition(Vector2 position) {
    RectangleOf(*_button)->SetAnchoredPosition(position);
}
void UILayoutCmnBtnBack::SetButtonPositionX(float x) {
    // Reads the other coordinate back, so only x moves: from {10, 20}, x = 50 gives {50, 20}.
    SetButtonPosition({x, RectangleOf(*_button)->AnchoredPosition().y});
}
void UILayoutCmnBtnBack::SetButtonPositionY(float y) {
    SetButtonPosition({RectangleOf(*_button)->AnchoredPosition().x, y});
}

}  // namespace game::ui
