/*
 * Implements a slider, which picks a value from a range, and a scroll bar, which holds a place
 * from 0 to 1 and a handle size. Both turn a pointer into a share of a track with ShareAt and show
 * themselves by setting anchors with SetSpan, so direction is dealt with only in these helpers.
 * Values are limited and shown before Changed is raised, so a listener finds the widget up to
 * date. The silent ways in leave the event out, which lets an owner update a widget without
 * hearing back from it.
 */
#include "platform/widget/Slider.h"

#include <algorithm>
#include <optional>

#include "platform/template/Template.h"

namespace platform {

static const ComponentType<Slider> s_sliderType;
static const ComponentType<ScrollBar> s_scrollBarType;

namespace {

// Relies on the order of BarDirection: the vertical ones come last, from BottomToTop on.
bool IsVertical(BarDirection direction) { return direction >= BarDirection::BottomToTop; }
bool IsBackwards(BarDirection direction) {
    return direction == BarDirection::RightToLeft || direction == BarDirection::TopToBottom;
}

// Puts a part of a bar between two shares of its length.
void SetSpan(Rectangle& part, BarDirection direction, float from, float to) {
    // Mirrors the span: 0 to 0.3 becomes 0.7 to 1. The swap keeps from the lower of the two.
    if (IsBackwards(direction)) {
        std::swap(from, to);
        from = 1 - from;
        to = 1 - to;
    }
    const Vector2 min = part.AnchorMin(), max = part.AnchorMax();
    IsVertical(direction) ? part.SetAnchors({min.x, from}, {max.x, to})
                          : part.SetAnchors({from, min.y}, {to, max.y});
}

// Where a pointer is along a bar; none when the bar is seen from the side.
std::optional<float> ShareAt(const Rectangle& track, BarDirection direction, const PointerEvent& event) {
    const auto point = track.ScreenToLocalPoint(event.position, event.PressCamera());
    if (!point) return {};
    // At least 1 in size, so that a track without width or height does not divide by zero.
    const Vector2 place = (*point - track.Area().Position()) / Vector2::Max(track.Size(), {1, 1});
    const float share = IsVertical(direction) ? place.y : place.x;
    return IsBackwards(direction) ? 1 - share : share;
}

}  // namespace

void Slider::OnEnabled() {
    Selectable::OnEnabled();
    Show();
}

void Slider::OnAnimated() {
    const float before = _shown;
    // An animation has written _value already, so Change sees no difference. What was last shown
    // is compared instead, after the new value has been limited.
    Change(_value, false);
    if (_shown != before) _changed.Raise(_shown);
}

void Slider::SetRange(float min, float max, bool isWhole) {
    _min = min;
    _max = max;
    _isWhole = isWhole;
    Change(_value, true);
}

float Slider::Share() const { return _max > _min ? (_value - _min) / (_max - _min) : 0; }

void Slider::Change(float value, bool isTold) {
    // A maximum below the minimum counts as the minimum, since clamp needs its limits in order: a
    // range from 5 to 3 always gives 5.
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

void Slider::SetDirection(BarDirection direction) {
    _direction = direction;
    Show();
}

void Slider::Show() {
    _shown = _value;
    if (_fill) SetSpan(*_fill, _direction, 0, Share());
    // Both ends are the same share, so the handle's anchors meet at one point along the bar.
    if (_handle) SetSpan(*_handle, _direction, Share(), Share());
}

void Slider::Follow(const PointerEvent& event) {
    if (!IsInteractable()) return;
    // The handle's anchors are shares of its parent, so the pointer is measured against that same
    // rectangle.
    const auto track =
        _handle && _handle->ParentRectangle() ? _handle->ParentRectangle() : RectangleOf(*this);
    if (const auto share = ShareAt(*track, _direction, event))
        SetValue(_min + (_max - _min) * Maths::Clamp01(*share));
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
    // Compared after limiting, so pushing on beyond an end raises nothing.
    if (_value != before) _changed.Raise(_value);
}
void ScrollBar::SetHandleSize(float size) {
    _size = std::clamp(size, 0.05f, 1.0f);
    Show();
}
void ScrollBar::SetDirection(BarDirection direction) {
    _direction = direction;
    Show();
}
void ScrollBar::SetHandle(Ptr<Rectangle> handle) {
    _handle = std::move(handle);
    Show();
}

void ScrollBar::Show() {
    if (!_handle) return;
    // The handle travels only through what it leaves free: size 0.2 at value 0.5 spans 0.4 to 0.6,
    // and value 1 ends exactly at 1.
    const float start = _value * (1 - _size), end = start + _size;
    // Fills the bar first, because SetSpan changes the anchors along the bar and keeps those
    // across it.
    _handle->SetAnchors({0, 0}, {1, 1});
    SetSpan(*_handle, _direction, start, end);
}

float ScrollBar::PlaceOf(const PointerEvent& event) const {
    return ShareAt(*RectangleOf(*this), _direction, event).value_or(0);
}

void ScrollBar::OnPointerDown(PointerEvent& event) {
    Selectable::OnPointerDown(event);
    if (!IsInteractable()) return;
    const float start = _value * (1 - _size), place = PlaceOf(event);
    const bool isOnHandle = place >= start && place <= start + _size;
    // Remembers where in the handle it was taken, so it does not jump. A press beside it centres
    // the handle there: at 0.7 with size 0.2 the value becomes (0.7 - 0.1) / 0.8 = 0.75, a span
    // from 0.6 to 0.8.
    _grabbed = isOnHandle ? place - start : _size / 2;
    if (!isOnHandle) OnDrag(event);
}
void ScrollBar::OnDragPrepare(PointerEvent& event) { event.usesDragThreshold = false; }
void ScrollBar::OnDrag(PointerEvent& event) {
    // A handle of full size has nowhere to go, and the division would be by zero.
    if (IsInteractable() && _size < 1) SetValue((PlaceOf(event) - _grabbed) / (1 - _size));
}

}  // namespace platform
