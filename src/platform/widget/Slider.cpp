#include "platform/widget/Slider.h"

#include <algorithm>

#include "platform/template/Template.h"

namespace platform {

static const ComponentType<Slider> s_sliderType;
static const ComponentType<ScrollBar> s_scrollBarType;

void Slider::OnEnabled() {
    Selectable::OnEnabled();
    Show();
}

void Slider::SetRange(float min, float max, bool isWhole) {
    _min = min;
    _max = max;
    _isWhole = isWhole;
    Change(_value, true);
}

float Slider::Share() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }

void Slider::Change(float value, bool isTold) {
    value = std::clamp(_isWhole ? std::round(value) : value, _min.Get(), std::max(_min.Get(), _max.Get()));
    const bool isChanged = value != _value;
    _value = value;
    Show();
    if (isChanged && isTold) _changed.Raise(value);
}

void Slider::SetParts(Ptr<Rectangle> fill, Ptr<Rectangle> handle) {
    _fill = std::move(fill);
    _handle = std::move(handle);
    Show();
}

void Slider::Show() {
    if (_fill) _fill->SetAnchors({0, _fill->AnchorMin().y}, {Share(), _fill->AnchorMax().y});
    if (_handle) _handle->SetAnchors({Share(), _handle->AnchorMin().y}, {Share(), _handle->AnchorMax().y});
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsInteractable()) return;
    const auto track =
        _handle && _handle->ParentRectangle() ? _handle->ParentRectangle() : RectangleOf(*this);
    const auto point = track->ScreenToLocalPoint(event.position, event.PressCamera());
    if (!point || track->Width() <= 0) return;
    SetValue(_min + (_max - _min) * Maths::Clamp01((point->x - track->Area().x) / track->Width()));
}

void Slider::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    Follow(event);
}
void Slider::OnDragPrepare(PointerEvent& event) { event.usesDragThreshold = false; }
void Slider::OnDrag(PointerEvent& event) { Follow(event); }

void ScrollBar::OnEnabled() {
    Selectable::OnEnabled();
    Show();
}

void ScrollBar::SetValueSilently(float value) {
    _value = Maths::Clamp01(value);
    Show();
}
void ScrollBar::SetValue(float value) {
    const float before = _value;
    SetValueSilently(value);
    if (_value != before) _changed.Raise(_value);
}
void ScrollBar::SetHandleSize(float size) {
    _size = std::clamp(size, 0.05f, 1.0f);
    Show();
}
void ScrollBar::SetVertical(bool vertical) {
    _isVertical = vertical;
    Show();
}
void ScrollBar::SetHandle(Ptr<Rectangle> handle) {
    _handle = std::move(handle);
    Show();
}

void ScrollBar::Show() {
    if (!_handle) return;
    const float start = _value * (1 - _size), end = start + _size;
    _isVertical ? _handle->SetAnchors({0, start}, {1, end}) : _handle->SetAnchors({start, 0}, {end, 1});
}

float ScrollBar::PlaceOf(const PointerEvent& event) const {
    const auto track = RectangleOf(*this);
    const auto point = track->ScreenToLocalPoint(event.position, event.PressCamera());
    if (!point) return 0;
    const Vector2 share = (*point - track->Area().Position()) / Vector2::Max(track->Size(), {1, 1});
    return _isVertical ? share.y : share.x;
}

void ScrollBar::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (!IsInteractable()) return;
    const float start = _value * (1 - _size), place = PlaceOf(event);
    const bool isOnHandle = place >= start && place <= start + _size;
    _grabbed = isOnHandle ? place - start : _size / 2;
    if (!isOnHandle) OnDrag(event);
}
void ScrollBar::OnDragPrepare(PointerEvent& event) { event.usesDragThreshold = false; }
void ScrollBar::OnDrag(PointerEvent& event) {
    if (IsInteractable() && _size < 1) SetValue((PlaceOf(event) - _grabbed) / (1 - _size));
}

}  // namespace platform
