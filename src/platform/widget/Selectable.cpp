#include "platform/widget/Selectable.h"

#include <algorithm>

#include "platform/event/EventSystem.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"
#include "platform/task/Time.h"
#include "platform/ui/Canvas.h"

namespace platform {

RECORDS(ColorBlock)

const Color& ColorBlock::Of(SelectionState state) const {
    switch (state) {
        case SelectionState::Normal:
            return normal;
        case SelectionState::Highlighted:
            return highlighted;
        case SelectionState::Pressed:
            return pressed;
        case SelectionState::Selected:
            return selected;
        case SelectionState::Disabled:
            return disabled;
    }
    return normal;
}

void Selectable::OnCreated() { RectangleOf(*this); }

void Selectable::OnEnabled() { ShowState(true); }
void Selectable::OnDisabled() {
    _isPressed = _isUnderPointer = _isSelected = false;
    ShowState(true);
}

bool Selectable::IsInteractable() const {
    return _isInteractable && CanvasGroup::AllowsInteraction(*GetSceneObject());
}

void Selectable::SetInteractable(bool interactable) {
    if (_isInteractable == interactable) return;
    _isInteractable = interactable;
    if (!interactable) _isPressed = false;
    ShowState(false);
}

void Selectable::SetDisabledLook(bool disabled) {
    _hasDisabledLook = disabled;
    ShowState(false);
}

SelectionState Selectable::State() const {
    if (_hasDisabledLook || !IsInteractable()) return SelectionState::Disabled;
    if (_isPressed) return SelectionState::Pressed;
    if (_isSelected) return SelectionState::Selected;
    return _isUnderPointer ? SelectionState::Highlighted : SelectionState::Normal;
}

Ptr<Graphic> Selectable::TargetGraphic() const {
    return _targetGraphic ? Ptr<Graphic>(_targetGraphic) : GetComponent<Graphic>();
}
void Selectable::SetTargetGraphic(Ptr<Graphic> graphic) {
    _targetGraphic = std::move(graphic);
    ShowState(true);
}
void Selectable::SetColors(const ColorBlock& colors) {
    _colors = colors;
    ShowState(true);
}
void Selectable::SetTransition(StateTransition transition) {
    _transition = transition;
    if (const auto graphic = TargetGraphic()) graphic->SetStateTint(Color::White);
    ShowState(true);
}

void Selectable::ShowState(bool isInstant) {
    const auto graphic = _transition == StateTransition::Color ? TargetGraphic() : nullptr;
    if (!graphic) return SetUpdating(false);
    _to = _colors->Of(State());
    _from = graphic->StateTint();
    _faded = 0;
    const bool isFading = !isInstant && IsActiveAndEnabled() && _colors->fadeSeconds > 0 && !(_from == _to);
    if (!isFading) graphic->SetStateTint(_to);
    SetUpdating(isFading);
}

void Selectable::OnUpdate() {
    const auto graphic = TargetGraphic();
    _faded += Time::UnscaledDelta() / std::max(_colors->fadeSeconds, 1e-3f);
    if (graphic) graphic->SetStateTint(Color::Lerp(_from, _to, _faded));
    if (_faded >= 1 || !graphic) SetUpdating(false);
}

void Selectable::Select() {
    if (const auto system = EventSystem::Current()) system->SetSelected(GetSceneObject());
}

void Selectable::OnPointerDown(PointerEvent&) {
    if (!IsInteractable()) return;
    Select();
    _isPressed = true;
    ShowState(false);
}
void Selectable::OnPointerUp(PointerEvent&) {
    _isPressed = false;
    ShowState(false);
}
void Selectable::OnPointerEnter(PointerEvent&) {
    _isUnderPointer = true;
    ShowState(false);
}
void Selectable::OnPointerExit(PointerEvent&) {
    _isUnderPointer = false;
    ShowState(false);
}
void Selectable::OnSelect() {
    _isSelected = true;
    ShowState(false);
}
void Selectable::OnDeselect() {
    _isSelected = false;
    ShowState(false);
}

void Selectable::CopyState(const Component& original) {
    _hasDisabledLook = static_cast<const Selectable&>(original)._hasDisabledLook;
}

}  // namespace platform
