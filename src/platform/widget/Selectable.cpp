/*
 * Keeps track of whether a widget is pressed, selected or under the pointer and shows the
 * resulting state. The event handlers only change a flag and call UpdateLook, which works out the
 * state anew and hands it to ShowState; that fades the tint of the graphic and, for widgets that
 * give way, starts the press spring. The flags are independent, and State decides which one wins.
 */
#include "platform/widget/Selectable.h"

#include "platform/event/EventSystem.h"
#include "platform/math/Stored.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"
#include "platform/widget/PressSpring.h"

namespace platform {

static const ComponentType<Selectable> s_selectableType;

RECORDS(ColorBlock)

Color ColorBlock::Of(SelectionState state) const {
    // Must stay in the order of SelectionState, whose value is the index.
    const Color* const colors[] = {&normal, &highlighted, &pressed, &selected, &disabled};
    return *colors[int(state)] * multiplier;
}

void Selectable::OnCreated() { RectangleOf(*this); }

void Selectable::OnEnabled() { UpdateLook(true); }
void Selectable::OnDisabled() {
    // Cleared so that no press or hover from before shows when the widget is enabled again.
    _isPressed = _isUnderPointer = _isSelected = false;
    UpdateLook(true);
}

bool Selectable::IsInteractable() const {
    return _isInteractable && CanvasGroup::AllowsInteraction(*GetSceneObject());
}

void Selectable::SetInteractable(bool interactable) {
    if (_isInteractable == interactable) return;
    _isInteractable = interactable;
    // Ends a press that is under way, so it does not come back when the widget is switched on
    // again. The hover is kept, as the pointer may still be there.
    if (!interactable) _isPressed = false;
    UpdateLook(false);
}

void Selectable::SetDisabledLook(bool disabled) {
    if (_hasDisabledLook == disabled) return;
    _hasDisabledLook = disabled;
    UpdateLook(false);
}

SelectionState Selectable::State() const {
    // The order matters: a widget both pressed and selected shows as pressed, and disabled covers
    // everything else.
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
    UpdateLook(true);
}
void Selectable::SetColors(const ColorBlock& colors) {
    _colors = colors;
    UpdateLook(true);
}
void Selectable::SetTransition(StateTransition transition) {
    _transition = transition;
    // ShowState leaves the graphic alone without a colour transition, so the last tint would stay
    // on it.
    if (const auto graphic = TargetGraphic()) graphic->SetStateTint(Color::White);
    UpdateLook(true);
}

void Selectable::ShowState(SelectionState state, bool isInstant) {
    if (GivesWay() && _transition != StateTransition::None) {
        const auto rectangle = RectangleOf(*this);
        isInstant ? ShowUntouched(*rectangle) : ShowPressed(*rectangle, state == SelectionState::Pressed);
    }
    const auto graphic = _transition == StateTransition::Color ? TargetGraphic() : nullptr;
    if (graphic) graphic->FadeStateTint(_colors->Of(state), isInstant ? 0 : _colors->fadeSeconds);
}

void Selectable::Select() {
    if (const auto system = EventSystem::Current()) system->SetSelected(GetSceneObject());
}

void Selectable::OnPointerDown(PointerEvent&) {
    if (!IsInteractable()) return;
    Select();
    _isPressed = true;
    UpdateLook(false);
}
void Selectable::OnPointerUp(PointerEvent&) {
    // Not tied to IsInteractable, so that a press also ends on a widget that was forbidden
    // meanwhile.
    _isPressed = false;
    UpdateLook(false);
}
void Selectable::OnPointerEnter(PointerEvent&) {
    _isUnderPointer = true;
    UpdateLook(false);
}
void Selectable::OnPointerExit(PointerEvent&) {
    _isUnderPointer = false;
    UpdateLook(false);
}
void Selectable::OnSelect() {
    _isSelected = true;
    UpdateLook(false);
}
void Selectable::OnDeselect() {
    _isSelected = false;
    UpdateLook(false);
}

void Selectable::CopyState(const Component& original) {
    // The pressed, hover and selected flags are not taken over, as they belong to the pointer's
    // dealings with the original.
    _hasDisabledLook = static_cast<const Selectable&>(original)._hasDisabledLook;
}

}  // namespace platform
