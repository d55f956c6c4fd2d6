#include "platform/widget/VirtualStick.h"

#include <algorithm>
#include <utility>

#include "platform/template/Template.h"

namespace platform {

static const ComponentType<VirtualStick> s_virtualStickType;

void VirtualStick::SetParts(Ptr<Rectangle> base, Ptr<Rectangle> handle) {
    _base = std::move(base);
    _handle = std::move(handle);
}

float VirtualStick::Reach() const {
    const auto round = _base ? Ptr<Rectangle>(_base) : RectangleOf(*this);
    return std::max(std::min(round->Width(), round->Height()) / 2, 1.0f);
}

void VirtualStick::SetDirection(Vector2 direction) {
    _direction = direction;
    if (_handle) _handle->SetAnchoredPosition(direction * Reach() * _handleRange);
}

void VirtualStick::OnPointerDown(PointerEvent& event) {
    const auto point = RectangleOf(*this)->ScreenToLocalPoint(event.position, event.PressCamera());
    if (_pointer || !point) return;
    _pointer = &event;
    _start = *point;
    _isDragged = false;
    if (_base) {
        _baseAtRest = _base->AnchoredPosition();
        const auto finger = RectangleOf(*this)->TransformPoint(Vector3::From(_start));
        const auto middle = _base->TransformPoint(Vector3::From(_base->Area().Center()));
        _base->SetPosition(_base->Position() + finger - middle);
    }
    _pressed.Raise(event);
}

void VirtualStick::OnDragPrepare(PointerEvent& event) { event.usesDragThreshold = false; }

void VirtualStick::OnDrag(PointerEvent& event) {
    const auto point = RectangleOf(*this)->ScreenToLocalPoint(event.position, event.PressCamera());
    if (_pointer != &event || !point) return;
    Vector2 way = (*point - _start) / Reach();
    if (_axes == StickAxes::Horizontal) way.y = 0;
    if (_axes == StickAxes::Vertical) way.x = 0;
    const float length = way.Magnitude();
    SetDirection(length <= _deadZone ? Vector2{} : way / std::max(length, 1.0f));
    _isDragged = _isDragged || length > _deadZone;
    if (_isDragged) _dragged.Raise(event, _direction);
}

void VirtualStick::OnPointerUp(PointerEvent& event) {
    if (_pointer == &event) End(event.isCanceled);
}

void VirtualStick::Cancel() {
    if (_pointer) End(true);
}

void VirtualStick::End(bool isCanceled) {
    const auto pointer = std::exchange(_pointer, nullptr);
    SetDirection({});
    if (_base) _base->SetAnchoredPosition(_baseAtRest);
    _released.Raise(*pointer, isCanceled);
}

}  // namespace platform
