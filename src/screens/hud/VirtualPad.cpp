/*
 * Turns the stick's press, drag and release into pad events and keeps the latest position,
 * direction and drag state for those who ask between events. Setup connects the three handlers. A
 * drag also starts a repeating loop, which raises the stored drag again in frames without a new
 * one and stops once a release clears _isDragged.
 */
#include "screens/hud/VirtualPad.h"

#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/ui/Canvas.h"

namespace game::screens {

using battle::VirtualPadState;

void VirtualPad::Setup(Ptr<VirtualStick> virtualPad, Ptr<IVirtualPadThroughButtonInputter>) {
    _virtualPad = std::move(virtualPad);
    if (!_virtualPad) return;
    _virtualPad->Pressed().Subscribe(this, [this](PointerEvent& event) { OnPressed(event); });
    _virtualPad->Dragged().Subscribe(
        this, [this](PointerEvent& event, Vector2 direction) { OnDragged(event, direction); });
    _virtualPad->Released().Subscribe(
        this, [this](PointerEvent& event, bool isCanceled) { OnReleased(event, isCanceled); });
}

void VirtualPad::OnPressed(const PointerEvent& event) {
    _isDragged = false;
    _eventAction.Raise({VirtualPadState::Down, {}, event.position, {}});
    _draggedVec = {};
    _touchedPos = event.position;
    _tappedPad = true;
}

void VirtualPad::OnDragged(const PointerEvent& event, Vector2 direction) {
    _isDragged = true;
    _drag = {VirtualPadState::Drag, direction, event.position, event.delta};
    _dragFrame = Time::FrameCount();
    _eventAction.Raise(_drag);
    _draggedVec = direction;
    _touchedPos = event.position;
    // The flag keeps later drags from starting a second loop beside the first.
    if (!std::exchange(_isRepeating, true)) RepeatDrag().Forget();
}
// A finger that rests still steers. The stick releases it at its own end, too.
Task<> VirtualPad::RepeatDrag() {
    while (_isDragged && IsAlive()) {
        co_await wait::Yield();
        // A drag in frame 10 is raised there; if none has come by the loop's turn in frame 11, the
        // stored one goes out again with its old direction and delta.
        if (_isDragged && _dragFrame != Time::FrameCount()) _eventAction.Raise(_drag);
    }
    _isRepeating = false;
}

void VirtualPad::OnReleased(const PointerEvent& event, bool isCanceled) {
    const bool wasDragged = std::exchange(_isDragged, false);
    _tappedPad = false;
    // A cancel reports the last known position, not the event's own.
    if (isCanceled) return _eventAction.Raise({VirtualPadState::Cancel, {}, _touchedPos, {}});
    // Raised before the direction is cleared, so a listener can still read the last DraggedVec.
    _eventAction.Raise(
        {wasDragged ? VirtualPadState::Up : VirtualPadState::NonDragUp, {}, event.position, event.delta});
    _draggedVec = {};
    _touchedPos = event.position;
}

void VirtualPad::SetActive(bool active) {
    if (!_virtualPad) return;
    if (!active) _virtualPad->Cancel();
    _virtualPad->GetSceneObject()->SetActive(active);
}
void VirtualPad::SetGreyOut(bool greyOut) {
    const auto group = _virtualPad ? _virtualPad->GetComponent<CanvasGroup>() : nullptr;
    if (group) group->SetAlpha(greyOut ? GreyOutAlpha : EnableAlpha);
}
AutoReleaseHandle VirtualPad::AutoReleaseDisable() {
    return TakeHandle(
        _disabling, this, [this] { SetActive(false); }, [this] { SetActive(true); });
}

}  // namespace game::screens
