#pragma once

#include "platform/event/PointerEvent.h"
#include "platform/object/Event.h"
#include "platform/template/Serialized.h"
#include "platform/ui/Rectangle.h"

namespace platform {

ENUM(StickAxes, Both, Horizontal, Vertical);

// Steers with a finger that goes down anywhere on it and is dragged from there.
class VirtualStick final : public Component,
                           public IPointerDownHandler,
                           public IPointerUpHandler,
                           public IDragPrepareHandler,
                           public IDragHandler {
public:
    Vector2 Direction() const { return _direction; }  // up to a length of 1; zero in the dead zone
    void SetParts(Ptr<Rectangle> base, Ptr<Rectangle> handle);

    Event<PointerEvent&>& Pressed() { return _pressed; }
    Event<PointerEvent&, Vector2>& Dragged() { return _dragged; }  // once the finger has left the dead zone
    Event<PointerEvent&, bool>& Released() { return _released; }   // true for a touch that was cancelled
    void Cancel();                                                 // a touch in progress

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragPrepare(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

protected:
    void OnCreated() override { RectangleOf(*this); }
    void OnDisabled() override { Cancel(); }

private:
    float Reach() const;  // of a full turn of the stick, in units
    void SetDirection(Vector2 direction);
    void End(bool isCanceled);

    Serialized<float> _deadZone{"deadZone", 0.1f}, _handleRange{"handleRange", 1.0f};  // shares of the reach
    Serialized<StickAxes> _axes{"axes"};
    Serialized<Rectangle> _base{"base", Optional};  // stands under the finger while it is down
    Serialized<Rectangle> _handle{"handle", Optional};
    Event<PointerEvent&> _pressed;
    Event<PointerEvent&, Vector2> _dragged;
    Event<PointerEvent&, bool> _released;
    Ptr<PointerEvent> _pointer;  // of the finger that steers
    Vector2 _start, _baseAtRest;
    Vector2 _direction;
    bool _isDragged = false;
};

}  // namespace platform
