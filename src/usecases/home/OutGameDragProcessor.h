#pragma once

#include <functional>
#include <optional>

#include "framework/Platform.h"
#include "platform/event/PointerEvent.h"

namespace game::usecases {

// Tells what a finger does that goes down on a list or on a model that stands in a diorama: it drags the
// model, or takes an item out of the list upwards, or only scrolls. An index below 0 is none.
class OutGameDragProcessor final : public Object {
public:
    using IsValid = std::function<bool(int index)>;
    using OnStart = std::function<void(int index)>;
    using OnEnd = std::function<void(bool isCancel)>;

    explicit OutGameDragProcessor(float dragDistance = 4) : _dragDistance(dragDistance) {}

    OnStart OnDragItemStart, OnDragModelStart;
    OnEnd OnDragItemEnd, OnDragModelEnd;
    void SetDragItemValid(IsValid isValid) { _isDragItemValid = std::move(isValid); }    // none without it
    void SetDragModelValid(IsValid isValid) { _isDragModelValid = std::move(isValid); }  // all without it

    void SetDragItemEvent(bool dragging, int downItemIndex, Ptr<PointerEvent> eventData);
    void SetDragModelEvent(bool on, int anchorOrder, Ptr<PointerEvent> eventData);
    bool UpdateDragItem();    // each frame; whether an item is held
    bool CancelByMultiTap();  // a second finger ends every drag

    const Ptr<PointerEvent>& DragData() const { return _dragData; }  // the finger
    // Of what lies under the finger; none over nothing.
    std::optional<int> LayerUnderFinger() const;
    bool IsDragging() const { return _dragData != nullptr; }
    bool IsDragItemMode() const { return _isDragItemMode; }
    bool IsDragModelMode() const { return _isDragModelMode; }

private:
    static constexpr int c_none = std::numeric_limits<int>::min();

    float _dragDistance;  // pixels before a press can become a drag
    IsValid _isDragItemValid, _isDragModelValid;
    Ptr<PointerEvent> _dragData;
    Vector2 _dragStartPos;
    int _dragItemIndex = c_none;
    bool _isDragItemMode = false;
    bool _isDragModelMode = false;
};

}  // namespace game::usecases
