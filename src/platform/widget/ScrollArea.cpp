/*
 * Moves a content rectangle behind a viewport by dragging, wheel, bars or a set position. Drag and
 * wheel events move the content at once, while OnLateUpdate does what needs time: it measures the
 * speed of a drag, lets the content glide on afterwards, pulls it back from beyond its ends, then
 * updates the bars and raises Moved. Place applies the allowed directions and the clamping, and
 * Excess tells how far the content is off. Both work from ContentArea, which is in the viewport's
 * space.
 */
#include "platform/widget/ScrollArea.h"

#include <algorithm>

#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Slider.h"

namespace platform {

static const ComponentType<ScrollArea> s_scrollAreaType;

namespace {

constexpr float c_elasticSeconds = 0.1f;
constexpr float c_slowDown = 0.135f;  // of the speed is left after a second
constexpr float c_wheelStep = 60;
constexpr float c_restingSpeed = 1;

// Pulled over its end, the content follows less and less.
float Stretched(float over, float size) {
    // The result nears size but never reaches it: a pull of 100 in a window of 100 gives 1 - 1 /
    // 1.55 of it, about 35.
    return (1 - 1 / (std::abs(over) * 0.55f / std::max(size, 1.0f) + 1)) * size * Maths::Sign(over);
}

}  // namespace

Ptr<Rectangle> ScrollArea::Viewport() const {
    return _viewport ? Ptr<Rectangle>(_viewport) : RectangleOf(*this);
}

void ScrollArea::SetDirections(bool horizontal, bool vertical) {
    _isHorizontal = horizontal;
    _isVertical = vertical;
}

void ScrollArea::SetBars(Ptr<ScrollBar> horizontal, Ptr<ScrollBar> vertical) {
    const bool isOn = IsActiveAndEnabled();
    // Going through OnDisabled and OnEnabled moves the subscriptions from the old bars to the new
    // ones. It also ends a running drag and stops the movement.
    if (isOn) OnDisabled();
    _horizontalBar = std::move(horizontal);
    _verticalBar = std::move(vertical);
    if (isOn) OnEnabled();
}

void ScrollArea::OnEnabled() {
    if (_horizontalBar) {
        _horizontalMoved =
            _horizontalBar->Changed().Subscribe(this, [this](float v) { SetHorizontalPosition(v); });
    }
    if (_verticalBar) {
        _verticalMoved = _verticalBar->Changed().Subscribe(this, [this](float v) { SetVerticalPosition(v); });
    }
}

void ScrollArea::OnDisabled() {
    _horizontalMoved.Dispose();
    _verticalMoved.Dispose();
    _isDragging = false;
    StopMovement();
}

Rect ScrollArea::ContentArea() const {
    const auto viewport = Viewport();
    const auto corners = _content->WorldCorners();
    // Taking the extremes of all corners gives an upright box even when the content is turned or
    // scaled against the viewport.
    Vector2 min = viewport->InverseTransformPoint(corners[0]).XY(), max = min;
    for (const auto& corner : corners) {
        const Vector2 point = viewport->InverseTransformPoint(corner).XY();
        min = Vector2::Min(min, point);
        max = Vector2::Max(max, point);
    }
    return Rect::FromMinMax(min, max);
}

Vector2 ScrollArea::Position() const {
    if (!_content) return {};
    const Rect content = ContentArea(), window = Viewport()->Area();
    const auto share = [](float content, float contentSize, float window, float windowSize) {
        const float room = contentSize - windowSize;
        // Content that fits has no room to move, so the share can only say on which side of the
        // window's low edge it lies.
        if (room <= 0) return content < window ? 1.0f : 0.0f;
        // A window from 0 to 100 and a content from -50 to 250 leave a room of 200, which gives 50
        // / 200 = 0.25.
        return (window - content) / room;
    };
    return {share(content.x, content.width, window.x, window.width),
            share(content.y, content.height, window.y, window.height)};
}

void ScrollArea::SetPosition(Vector2 position) {
    if (!_content) return;
    const Rect content = ContentArea(), window = Viewport()->Area();
    const Vector2 room = Vector2::Max(content.Size() - window.Size(), {});
    // Position solved for the content's low corner: 0.25 of a room of 200 puts it 50 before the
    // window's.
    const Vector2 wanted = window.Position() - room * position;
    Vector2 move = wanted - content.Position();
    if (!_isHorizontal || room.x <= 0) move.x = 0;
    if (!_isVertical || room.y <= 0) move.y = 0;
    // Without this a glide would carry the content on from the place just set.
    _velocity = {};
    if (move.SqrMagnitude() > 0) Place(_content->AnchoredPosition() + move);
}

Vector2 ScrollArea::Excess() const {
    const Rect content = ContentArea(), window = Viewport()->Area();
    const auto excess = [](float low, float high, float windowLow, float windowHigh, bool isFromTop) {
        // Content smaller than the window is held to the top or to the left. Larger content is off
        // only if it leaves a gap: from 10 to 210 in a window from 0 to 100 it gives -10.
        if (high - low <= windowHigh - windowLow) return isFromTop ? windowHigh - high : windowLow - low;
        return low > windowLow ? windowLow - low : high < windowHigh ? windowHigh - high : 0;
    };
    return {_isHorizontal ? excess(content.x, content.Max().x, window.x, window.Max().x, false) : 0,
            _isVertical ? excess(content.y, content.Max().y, window.y, window.Max().y, true) : 0};
}

void ScrollArea::Place(Vector2 position) {
    const Vector2 before = _content->AnchoredPosition();
    if (!_isHorizontal) position.x = before.x;
    if (!_isVertical) position.y = before.y;
    _content->SetAnchoredPosition(position);
    if (_movement != ScrollMovement::Clamped) return;
    // Measured after the move, since Excess reads the content where it now stands.
    const Vector2 excess = Excess();
    if (excess.SqrMagnitude() > 0) _content->SetAnchoredPosition(position + excess);
}

void ScrollArea::OnDragPrepare(PointerEvent&) { StopMovement(); }

void ScrollArea::OnBeginDrag(PointerEvent& event) {
    if (!_content) return;
    _dragStart = Viewport()->ScreenToLocalPoint(event.position, event.PressCamera()).value_or(Vector2{});
    // _contentBefore is set too, so that the first speed measured covers only the drag.
    _contentStart = _contentBefore = _content->AnchoredPosition();
    _isDragging = true;
}

void ScrollArea::OnDrag(PointerEvent& event) {
    const auto viewport = Viewport();
    const auto point = viewport->ScreenToLocalPoint(event.position, event.PressCamera());
    if (!_isDragging || !point || !_content) return;
    // Counted from the start of the drag and not from the last event, so the stretching below does
    // not add up from one event to the next.
    Place(_contentStart + *point - _dragStart);
    if (_movement != ScrollMovement::Elastic) return;
    const Vector2 excess = Excess();
    // Adding the excess brings the content back to its end; taking off the stretched amount then
    // lets it out a little. In a window 400 wide, a pull of 100 beyond the end shows as about 48.
    Vector2 position = _content->AnchoredPosition() + excess;
    if (excess.x != 0) position.x -= Stretched(excess.x, viewport->Width());
    if (excess.y != 0) position.y -= Stretched(excess.y, viewport->Height());
    _content->SetAnchoredPosition(position);
}

void ScrollArea::OnEndDrag(PointerEvent&) { _isDragging = false; }

void ScrollArea::OnScroll(PointerEvent& event) {
    if (!_content) return;
    Vector2 turns = event.scroll;
    // Lets an ordinary wheel move an area that only goes sideways: a turn of -1 in y becomes 1 in
    // x and moves the content by -60.
    if (_isHorizontal && !_isVertical && turns.x == 0) turns = {-turns.y, 0};  // downwards goes on
    _velocity = {};
    Place(_content->AnchoredPosition() - turns * c_wheelStep);
    // The wheel does not stretch an elastic content; it is put back to its end at once.
    if (_movement == ScrollMovement::Elastic)
        _content->SetAnchoredPosition(_content->AnchoredPosition() + Excess());
}

void ScrollArea::OnLateUpdate() {
    if (!_content) return;
    const float seconds = Time::UnscaledDelta();
    Vector2 position = _content->AnchoredPosition();
    if (_isDragging && seconds > 0) {
        const Vector2 now = (position - _contentBefore) / seconds;
        // Blending towards the present speed, by a sixth at 60 frames a second, evens out jerks. A
        // finger that rests before it lifts brings the speed down towards zero.
        if (_hasInertia) _velocity = Vector2::Lerp(_velocity, now, seconds * 10);
    } else if (!_isDragging) {
        const Vector2 excess = Excess();
        // The power makes the slowing independent of the frame rate: a speed of 1000 is 135 after
        // a second, however many frames that took.
        const float slower = std::pow(c_slowDown, seconds);
        const auto move = [&](float& place, float& speed, float over) {
            if (_movement == ScrollMovement::Elastic && std::abs(over) > 0.01f) {
                place = Maths::SmoothDamp(place, place + over, speed, c_elasticSeconds, seconds);
                // Ends the spring once it is slow and near, as it would otherwise creep towards
                // the end for many frames.
                if (std::abs(speed) < c_restingSpeed && std::abs(over) < 0.5f) place += over, speed = 0;
                return;
            }
            speed *= slower;
            if (std::abs(speed) < c_restingSpeed) speed = 0;
            place += speed * seconds;
        };
        if (_velocity.SqrMagnitude() > 0 || excess.SqrMagnitude() > 0) {
            move(position.x, _velocity.x, excess.x);
            move(position.y, _velocity.y, excess.y);
            Place(position);
        }
    }
    // Taken after all movement of this frame, so that the next one measures only what a drag adds.
    _contentBefore = _content->AnchoredPosition();
    const Vector2 now = Position();
    // Comes before the early return because the content or window may have changed size while the
    // position stayed the same.
    ShowBars();
    if (now.Equals(_lastPosition)) return;
    _lastPosition = now;
    _moved.Raise(now);
}

void ScrollArea::ShowBars() {
    if (!_horizontalBar && !_verticalBar) return;
    const Vector2 content = ContentArea().Size(), window = Viewport()->Size(), position = Position();
    const auto show = [this](const Ptr<ScrollBar>& bar, float share, float place) {
        if (!bar) return;
        if (_hidesIdleBars) bar->GetSceneObject()->SetActive(share < 1);
        // Compared with the same limits that SetHandleSize applies; with the bare share, one below
        // 0.05 would set the handle anew every frame.
        if (bar->HandleSize() != std::clamp(share, 0.05f, 1.0f)) bar->SetHandleSize(share);
        // Silently, because Changed leads to SetPosition, which would clear the velocity and stop
        // the glide.
        if (bar->Value() != Maths::Clamp01(place)) bar->SetValueSilently(place);
    };
    show(_horizontalBar, window.x / std::max(content.x, 1.0f), position.x);
    show(_verticalBar, window.y / std::max(content.y, 1.0f), position.y);
}

}  // namespace platform
