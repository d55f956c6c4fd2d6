/*
 * Sorts pointer events into two exclusive drags, of a list item or of a model, and reports their
 * start and end through callbacks. A press on an item is only remembered at first; the update of
 * each frame measures its way and decides between a drag and scrolling. A model drag starts at
 * once.
 */
#include "usecases/home/OutGameDragProcessor.h"

#include <cmath>

#include "framework/settings/GameConfigParam.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Input.h"

namespace game::usecases {
namespace {

template <class Action, class Argument>
void TellDrag(const Action& action, Argument argument) {
    if (action) action(argument);
}

}  // namespace

void OutGameDragProcessor::SetDragItemEvent(bool dragging, int downItemIndex, Ptr<PointerEvent> eventData) {
    if (!dragging) {
        // A press that never became a drag ends without a callback.
        const bool wasDragged = _dragItemIndex >= 0 && _isDragItemMode;
        if (wasDragged) {
            // Told while the finger's data is still there, so the listener can ask what lies under
            // it.
            TellDrag(OnDragItemEnd, false);
            _isDragItemMode = false;
        }
        _dragData = nullptr;
        _dragItemIndex = c_none;
        return;
    }
    // While one item is held, a second press is ignored.
    if (!_isDragItemValid || !_isDragItemValid(downItemIndex) || _dragItemIndex >= 0) return;
    _dragData = std::move(eventData);
    _dragItemIndex = downItemIndex;
    _dragStartPos = _dragData->position;
}

bool OutGameDragProcessor::UpdateDragItem() {
    if (_dragItemIndex < 0) return false;
    if (_isDragItemMode || _isDragModelMode || !_dragData) return true;
    const Vector2 way = _dragData->position - _dragStartPos;
    // Squares are compared to spare the root. With a distance of 4, a way of (3, 2) gives 13
    // against 16 and waits on; (3, 3) gives 18 and is decided.
    if (way.x * way.x + way.y * way.y <= _dragDistance * _dragDistance) return true;

    // In degrees, with 0 to the right and 90 straight up: (3, 3) gives 45.
    const float angle = std::atan2(way.y, way.x) * 57.29578f;
    if (angle >= GameConfigParam::SelectPickUpDragMinAngle &&
        angle <= GameConfigParam::SelectPickUpDragMaxAngle) {
        TellDrag(OnDragItemStart, _dragItemIndex);
        _isDragItemMode = true;
    } else {
        _dragItemIndex = c_none;  // the list scrolls
    }
    return true;
}

void OutGameDragProcessor::SetDragModelEvent(bool on, int anchorOrder, Ptr<PointerEvent> eventData) {
    if (_isDragItemMode) return;
    if (!on) _dragData = nullptr;  // also when another finger has ended the drag before
    if (on == _isDragModelMode || (_isDragModelValid && !_isDragModelValid(anchorOrder))) return;
    if (on) _dragData = std::move(eventData);
    // Set before the callbacks, so a listener already sees the new mode.
    _isDragModelMode = on;
    if (on) {
        TellDrag(OnDragModelStart, anchorOrder);
    } else {
        TellDrag(OnDragModelEnd, false);
    }
}

// Acts as well as answers: the end callbacks run with isCancel true. It returns true for two
// touches even if nothing was being dragged.
bool OutGameDragProcessor::CancelByMultiTap() {
    if (Input::TouchCount() < 2) return false;
    if (_isDragModelMode) {
        TellDrag(OnDragModelEnd, true);
        _isDragModelMode = false;
    }
    if (_isDragItemMode) {
        TellDrag(OnDragItemEnd, true);
        _dragData = nullptr;
        _isDragItemMode = false;
        _dragItemIndex = c_none;
    }
    return true;
}

std::optional<int> OutGameDragProcessor::LayerUnderFinger() const {
    const auto under = _dragData ? _dragData->hit.object : nullptr;
    return under ? std::optional(Canvas::LayerOf(*under)) : std::nullopt;
}

}  // namespace game::usecases
