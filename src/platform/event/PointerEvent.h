#pragma once

#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"
#include "platform/object/Object.h"

namespace platform {

class Camera;
class SceneObject;

// What lies under a point of the screen.
struct TouchHit {
    Ptr<SceneObject> object;
    Ptr<Camera> camera;  // that sees it; none for an overlay canvas
    float distance = 0;  // from the camera, of a collider
    Vector3 point;       // in the world, of a collider
};

// One finger or the mouse, from its press to its release. The same object is passed on all the time and stays
// current, so a handler may keep it while it is dragged.
class PointerEvent final : public Object {
public:
    static constexpr int c_mouse = -1;

    int pointerId = c_mouse;
    Vector2 position;  // on the screen
    Vector2 delta;     // since the last frame
    Vector2 pressPosition;
    Vector2 scroll;
    TouchHit hit;              // now under the pointer
    TouchHit pressHit;         // when it went down
    Ptr<SceneObject> pressed;  // takes the release, wherever it happens
    Ptr<SceneObject> dragged;
    bool isDragging = false;
    bool usesDragThreshold = true;  // a handler that wants the first small moves too clears it on the press
    bool mayClick = false;          // cleared, the release is no click
    bool isCanceled = false;        // released, but not by the player

    Ptr<Camera> PressCamera() const { return pressHit.camera; }
    Ptr<Camera> HitCamera() const { return hit.camera; }
};

// What a component can do about pointers. The nearest object above the one that was hit and has such a
// component gets the call, on all its components that are on.
struct IPointerDownHandler {
    virtual ~IPointerDownHandler() = default;
    virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct IPointerUpHandler {
    virtual ~IPointerUpHandler() = default;
    virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct IPointerClickHandler {
    virtual ~IPointerClickHandler() = default;
    virtual void OnPointerClick(PointerEvent& event) = 0;
};
// These two come for every object on the way up.
struct IPointerEnterHandler {
    virtual ~IPointerEnterHandler() = default;
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct IPointerExitHandler {
    virtual ~IPointerExitHandler() = default;
    virtual void OnPointerExit(PointerEvent& event) = 0;
};
// Only an object with a drag handler is dragged; the others tell it more.
struct IDragHandler {
    virtual ~IDragHandler() = default;
    virtual void OnDrag(PointerEvent& event) = 0;
};
struct IDragPrepareHandler {  // pressed, and not yet moved
    virtual ~IDragPrepareHandler() = default;
    virtual void OnDragPrepare(PointerEvent& event) = 0;
};
struct IBeginDragHandler {
    virtual ~IBeginDragHandler() = default;
    virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct IEndDragHandler {
    virtual ~IEndDragHandler() = default;
    virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct IScrollHandler {
    virtual ~IScrollHandler() = default;
    virtual void OnScroll(PointerEvent& event) = 0;
};
struct ISelectHandler {
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() = 0;
};
struct IDeselectHandler {
    virtual ~IDeselectHandler() = default;
    virtual void OnDeselect() = 0;
};

}  // namespace platform
