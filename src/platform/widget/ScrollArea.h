/*
 * Declares an area that scrolls a content larger than its window. Callers see positions as shares
 * from 0 to 1, while inside the content is moved by its anchored position and its speed is in
 * units a second. The pointer handlers start, follow and end a drag; OnLateUpdate carries on from
 * the state they leave and raises Moved. The bars are tied in both ways: their changes set the
 * position, and the position is shown on them without raising their event.
 */
#pragma once

#include "platform/event/PointerEvent.h"
#include "platform/object/Event.h"
#include "platform/record/Enum.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"

namespace platform {

class ScrollBar;

// An elastic content may be pulled over its ends and comes back.
ENUM(ScrollMovement, Unrestricted = 0, Elastic = 1, Clamped = 2);

// Moves a large content behind a window. Positions run from 0 to 1: the left and the bottom are 0.
class ScrollArea final : public Component,
                         public IDragPrepareHandler,
                         public IBeginDragHandler,
                         public IDragHandler,
                         public IEndDragHandler,
                         public IScrollHandler {
public:
    Ptr<Rectangle> Content() const { return _content; }
    // Moves nothing by itself; the next OnLateUpdate shows the new content on the bars and raises
    // Moved if the position differs.
    void SetContent(Ptr<Rectangle> content) { _content = std::move(content); }
    Ptr<Rectangle> Viewport() const;  // the window; its own rectangle unless set
    void SetViewport(Ptr<Rectangle> viewport) { _viewport = std::move(viewport); }
    bool IsHorizontal() const { return _isHorizontal; }
    bool IsVertical() const { return _isVertical; }
    void SetDirections(bool horizontal, bool vertical);
    ScrollMovement Movement() const { return _movement; }
    void SetMovement(ScrollMovement movement) { _movement = movement; }
    Ptr<ScrollBar> HorizontalBar() const { return _horizontalBar; }
    Ptr<ScrollBar> VerticalBar() const { return _verticalBar; }
    void SetBars(Ptr<ScrollBar> horizontal, Ptr<ScrollBar> vertical);
    void SetHidesIdleBars(bool hides) { _hidesIdleBars = hides; }  // while all of the content is seen
    // Governs only whether a drag leaves a speed behind. One given to SetVelocity is used either
    // way, as soon as no drag is on.
    void SetInertia(bool inertia) { _hasInertia = inertia; }

    Vector2 Position() const;
    // Stops any movement. A direction that is switched off, or in which the content fits the
    // window, stays where it is.
    void SetPosition(Vector2 position);
    float HorizontalPosition() const { return Position().x; }
    float VerticalPosition() const { return Position().y; }
    // Passes on the present share of the other direction, so that only this one changes.
    void SetHorizontalPosition(float position) { SetPosition({position, Position().y}); }
    void SetVerticalPosition(float position) { SetPosition({Position().x, position}); }
    Event<Vector2>& Moved() { return _moved; }

    Vector2 Velocity() const { return _velocity; }  // units a second
    void SetVelocity(Vector2 velocity) { _velocity = velocity; }
    void StopMovement() { _velocity = {}; }
    bool IsDragging() const { return _isDragging; }

    void OnDragPrepare(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

protected:
    void OnCreated() override { RectangleOf(*this); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnLateUpdate() override;

private:
    Rect ContentArea() const;  // in the viewport's space
    // Zero in a direction that is switched off or has no gap. Its sign is that of the move needed,
    // so it is added to the position.
    Vector2 Excess() const;    // how far the content would have to move to fill the window again
    void Place(Vector2 anchoredPosition);
    void ShowBars();

    Serialized<Rectangle> _content{"content", Optional};
    Serialized<Rectangle> _viewport{"viewport", Optional};
    Serialized<bool> _isHorizontal{"horizontal", true}, _isVertical{"vertical", true};
    Serialized<ScrollMovement> _movement{"movement", ScrollMovement::Elastic};
    Serialized<bool> _hasInertia{"inertia", true};
    Serialized<bool> _hidesIdleBars{"hidesIdleBars"};
    Serialized<ScrollBar> _horizontalBar{"horizontalBar", Optional}, _verticalBar{"verticalBar", Optional};
    // Held from OnEnabled to OnDisabled, so a disabled area does not follow its bars.
    Subscription _horizontalMoved, _verticalMoved;
    Event<Vector2> _moved;
    Vector2 _velocity;
    // These are in different spaces: _dragStart is a point in the viewport, _contentStart and
    // _contentBefore are anchored positions, and _lastPosition is the share from 0 to 1 last told
    // to Moved.
    Vector2 _dragStart, _contentStart, _contentBefore, _lastPosition;
    Vector2 _springVelocity;
    bool _isDragging = false;
};

}  // namespace platform
