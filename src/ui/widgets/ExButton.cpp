/*
 * Turns pointer events into presses, releases and long presses, and plays the animator state that
 * fits each. An accepted pointer down sets _isDown and switches the per-frame update on; the
 * update measures the hold, and pointer up clears the flag. Listeners are reached through three
 * triggers, which stay empty until InitIfNecessary has found the manager. The drag and switch
 * buttons build on this flow, the latter by overriding the three look hooks, while the tab button
 * only sets animator triggers.
 */
#include "ui/widgets/ExButton.h"

#include "framework/core/TimeEx.h"
#include "platform/template/Template.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

static const ComponentType<ExButton> s_exButton;
static const ComponentType<ExDragButton> s_dragButton;
static const ComponentType<ExSwitchButton> s_switchButton;
static const ComponentType<TabButton> s_tabButton;

// Button

void ExButton::OnCreated() {
    Button::OnCreated();
    if (GetAnimator()) SetTransition(StateTransition::None);  // the animator shows the states
}

void ExButton::OnDisabled() {
    Button::OnDisabled();
    // A flag left over from a press cut short would make OnPointerDown ignore the next press.
    _isDown = false;
    _longPressStart.reset();
}

void ExButton::RemoveButtonEvents() {
    _onLongPressed.Clear();
    _onDown.Clear();
    _onClickUp.Clear();
}

// The manager may begin after the first buttons.
bool ExButton::InitIfNecessary() {
    // The three triggers are set together, so one stands for all.
    if (_downTrigger) return true;
    const auto manager = GameUIManager::GetInstance();
    if (!manager) return false;
    // The manager gets a function that takes its listener, kept here as the trigger, and the
    // action that raises the event. Calling the trigger thus goes through the manager first. Both
    // references are to members of this button.
    const auto gate = [&](std::function<void()>& trigger, Event<>& event) {
        manager->SetEvent(
            this,
            [&trigger](std::function<void()> listener) {
                return trigger = std::move(listener), Subscription();
            },
            [&event] { event.Raise(); });
    };
    gate(_longPressTrigger, _onLongPressed);
    gate(_downTrigger, _onDown);
    gate(_clickUpTrigger, _onClickUp);
    return true;
}

void ExButton::OnUpdate() {
    // This comes before the update switches itself off, so a missing manager is looked for again
    // in each frame.
    if (!InitIfNecessary()) return;
    if (!_isDown) return SetUpdating(false);  // nothing to do until the next press
    // Pressed at 10.0, the button waits at 10.1 and tells of a long press at 10.25. An empty start
    // means that the press was already told as long or that the pointer has left.
    if (!IsInteractable() || !_longPressStart || TimeEx::GameTime() - *_longPressStart < c_longPressSeconds)
        return;
    // Emptied first, so one hold raises the event only once.
    _longPressStart.reset();
    _longPressTrigger();
}

void ExButton::OnPointerDown(PointerEvent& event) {
    Button::OnPointerDown(event);
    if (!IsActiveAndEnabled()) return;
    // Restarts the clock even when the button is already down, though such a second touch raises
    // no second press.
    _longPressStart = TimeEx::GameTime();
    if (_isDown || !IsInteractable()) return;
    _isDown = true;
    SetUpdating(true);
    OnPressed();
    if (_downTrigger) _downTrigger();
}

void ExButton::OnPointerUp(PointerEvent& event) {
    Button::OnPointerUp(event);
    // An up without an accepted down ends here; the exchange also lets the update stop.
    if (!std::exchange(_isDown, false)) return;
    if (!IsActiveAndEnabled() || !IsInteractable()) return OnDefault();  // switched off while it was held
    OnReleased();
    if (_clickUpTrigger) _clickUpTrigger();
}

void ExButton::OnPointerEnter(PointerEvent& event) {
    Button::OnPointerEnter(event);
    _isEntered = true;
}

void ExButton::OnPointerExit(PointerEvent& event) {
    Button::OnPointerExit(event);
    // Leaving gives up the long press, and coming back doesn't restart it. _isDown stays, so the
    // release is still told.
    _longPressStart.reset();
    _isEntered = false;
}

void ExButton::ShowState(SelectionState state, bool isInstant) {
    Button::ShowState(state, isInstant);
    // While the button is held, state changes of the base must not replace the pressed look.
    if (IsActiveAndEnabled() && !_isDown) OnDefault();
}

void ExButton::SetIsActiveDisable(bool isGrayOut) {
    // The flag only chooses among animator states; the pointer handlers don't test it.
    _isActiveDisable = isGrayOut;
    SetDisabledLook(isGrayOut);
}

void ExButton::PlayAnim(int32_t hash) {
    const auto animator = GetAnimator();
    if (animator && IsActiveAndEnabled()) animator->Play(hash, 0, 0);
}

void ExButton::OnPressed() { PlayAnim(NameHash(_isActiveDisable ? "DisabledPressed" : "Pressed")); }
void ExButton::OnDefault() { PlayAnim(NameHash(_isActiveDisable ? "Disabled" : "Normal")); }
void ExButton::OnReleased() {
    const int32_t release = NameHash(_isActiveDisable ? "DisabledRelease" : "UI_Parts_BtnRelease");
    const auto animator = GetAnimator();
    // An animator without the release state goes straight back to its resting look.
    animator && animator->HasState(0, release) ? PlayAnim(release) : OnDefault();
}

// With a finger that moves

void ExDragButton::OnPointerDown(PointerEvent& event) {
    ExButton::OnPointerDown(event);
    // The first drag measures its distance from here.
    if (IsActiveAndEnabled()) _currentTouchPos = event.position;
}

void ExDragButton::OnPointerUp(PointerEvent& event) {
    ExButton::OnPointerUp(event);
    if (IsActiveAndEnabled()) _currentInputVelocity = {};
}

void ExDragButton::OnDrag(PointerEvent& event) {
    if (!IsActiveAndEnabled() || !IsInteractable()) return;
    _isDragging = true;
    // From (100, 50) to (130, 50) gives (30, 0); the new position is then the base of the next
    // step.
    _currentInputVelocity = event.position - _currentTouchPos;
    _currentTouchPos = event.position;
}

// A finger that rests has no speed.
void ExDragButton::OnLateUpdate() {
    // OnDrag sets the flag and this clears it, so a velocity lasts until the first late update
    // without a drag before it.
    if (!std::exchange(_isDragging, false)) _currentInputVelocity = {};
}

// With two states

void ExSwitchButton::PlayState(std::string_view state) {
    // Greyed out, all three looks are the same state. Otherwise "Pressed" while off becomes
    // "PressedOff".
    PlayAnim(IsActiveDisable() ? NameHash("Disabled")
                               : NameHash(std::string(state) + (_enable ? "On" : "Off")));
}
void ExSwitchButton::OnDefault() { PlayState("Normal"); }
void ExSwitchButton::OnPressed() { PlayState("Pressed"); }
void ExSwitchButton::OnReleased() {
    if (!IsEntered()) PlayState("Release");  // else it is a tap, which changes the state
}

void ExSwitchButton::Setup(bool enable) {
    _enable = enable;
    OnDefault();
}

// From off to on plays "OfftoOn". From on to on plays "ReleaseOn", which ends the pressed look
// that OnReleased leaves in place after a tap. The old _enable is compared first, so it is
// overwritten last.
void ExSwitchButton::ChangeState(bool enable, bool immediate, bool needAnimationIfSame) {
    if (immediate) return Setup(enable);
    if (enable == _enable && !needAnimationIfSame) return;
    if (enable == _enable) {
        PlayAnim(NameHash(enable ? "ReleaseOn" : "ReleaseOff"));
    } else {
        PlayAnim(NameHash(enable ? "OfftoOn" : "OntoOff"));
    }
    _enable = enable;
}

// Of a tab

void TabButton::OnCreated() {
    Button::OnCreated();
    if (GetComponent<Animator>()) SetTransition(StateTransition::None);
}
void TabButton::InitializeState(bool enable) { enable ? SetTrigger("ON", "OFF") : SetTrigger("OFF", "ON"); }
void TabButton::ChangeState(bool enable) {
    enable ? SetTrigger("OFFtoON", "ONtoOFF") : SetTrigger("ONtoOFF", "OFFtoON");
}
void TabButton::SetTrigger(std::string_view set, std::string_view reset) {
    const auto animator = GetComponent<Animator>();
    // A request made while the tab is inactive is dropped, not kept for later.
    if (!animator || !IsActiveAndEnabled()) return;
    // A trigger stays set until a transition uses it, so the opposite one could still fire after a
    // quick change back.
    animator->ResetTrigger(reset);
    animator->SetTrigger(set);
}

}  // namespace game::ui
