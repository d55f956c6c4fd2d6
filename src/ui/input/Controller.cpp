/*
 * Follows one finger and turns its path into touch flags and drag vectors. Each update first looks
 * for a pinch, which resets the single touch; otherwise the finger is followed and whatever began
 * over the UI is taken away. Only then are the drag vectors worked out, from the flags that are
 * left. The finger's id is kept between updates, and a lost one is replaced only by a finger that
 * has just touched down.
 */
#include "ui/input/Controller.h"

#include <algorithm>

#include "platform/event/EventSystem.h"
#include "platform/task/Time.h"
#include "platform/ui/Canvas.h"
#include "platform/window/Input.h"
#include "platform/window/Screen.h"

namespace game::ui {

bool InputArea::InArea(Vector2 position) const {
    switch (Type) {
        case InputAreaType::None:
            return true;
        case InputAreaType::Left:
            // The border itself belongs to the right: with 540, an x of 539 is left and 540 is
            // right.
            return position.x < static_cast<float>(Value_Int0);
        case InputAreaType::Right:
            return position.x >= static_cast<float>(Value_Int0);
    }
    return false;
}

Rect Controller::GetSafeArea() { return {0, 0, Screen::Size().x, Screen::Size().y}; }

bool Controller::CheckSafeArea(Vector2 position) {
    return position.x >= 0 && position.x <= Screen::Size().x && position.y >= 0 &&
           position.y <= Screen::Size().y;
}

void Controller::UpdateController(std::span<const FingerIdInfo> ignoreFingerIds) {
    _pinchVelocity = 0;
    if (UpdatePinch()) {
        Reset(ignoreFingerIds);
    } else {
        UpdateTouch(ignoreFingerIds);
    }
    // Makes all positions equal, so a new touch starts with no drag instead of a jump from the
    // last one.
    if (_isTouchDown || _isReset) {
        _firstTouchPos = _previousTouchPos = _currentTouchPos;
        _velocity = _totalVelocity = {};
        _isReset = false;
    }
    // _velocity isn't cleared here: it keeps the last drag's value until the next touch or reset.
    if (_isTouchUp) _totalVelocity = _normalizeVelocity = {};
    if (_isTouch) UpdateDrag();
}

void Controller::Reset(std::span<const FingerIdInfo> ignoreFingerIds) {
    // Runs first to bring the position up to date; the flags it sets are wiped right after. As the
    // finger is forgotten too, one that is still down after a pinch counts again only once it is
    // lifted and put down anew.
    UpdateTouch(ignoreFingerIds);
    _isTouchDown = _isTouchUp = _isTouch = _isLastTouch = _isIgnoreTouch = false;
    _touchTime = 0;
    _ctrlFingerId = FingerIdInfo::Empty;
    _velocity = _totalVelocity = _normalizeVelocity = {};
    _isReset = true;
}

// Turns the drag without changing its length: (3, 4) turned towards (0, 2) becomes (0, 5).
Vector2 Controller::SetVector(Vector2 direction) {
    direction = direction.Normalized();
    _totalVelocity = direction * _totalVelocity.Magnitude();
    return _velocity = direction * _velocity.Magnitude();
}

// True while two fingers work together; then no single one counts.
bool Controller::UpdatePinch() {
    // Emptied at each update, so a pinch that was interrupted doesn't measure against an old
    // distance.
    const auto before = std::exchange(_pinchDistance, std::nullopt);
    // A finger followed for longer than this limit keeps control when a second one comes down.
    const bool isLongTouch =
        !_ctrlFingerId.IsEmpty() && Time::SinceStart() - _touchTime > IgnorePinchTouchTime;
    if (!_isEnablePinch || Input::TouchCount() < 2 || isLongTouch) return false;
    if (_controllerState && !_controllerState->IsControllable()) return false;

    const auto &first = Input::Touches()[0], &second = Input::Touches()[1];
    const auto isOver = [](const Touch& touch) {
        return touch.phase == platform::TouchPhase::Ended || touch.phase == platform::TouchPhase::Canceled;
    };
    // A lifting finger still belongs to the pinch, so this update doesn't pass to the single
    // touch.
    if (isOver(first) || isOver(second)) return true;
    _pinchDistance = (first.position - second.position).Magnitude();
    // Positive as the fingers part: from 200 to 230 pixels gives 30. A second finger that has just
    // come down has nothing to compare with.
    if (before && second.phase != platform::TouchPhase::Began) _pinchVelocity = *_pinchDistance - *before;
    return true;
}

void Controller::UpdateTouch(std::span<const FingerIdInfo> ignoreFingerIds) {
    _previousTouchPos = _currentTouchPos;
    _isTouchDown = _isTouchUp = _isTouch = false;
    if (_controllerState && !_controllerState->IsControllable()) {
        // Losing control drops the finger without reporting a touch up.
        _touchTime = 0;
        _isLastTouch = _isIgnoreTouch = false;
        _ctrlFingerId = FingerIdInfo::Empty;
        return;
    }
    FollowFinger(ignoreFingerIds);
    ApplyUI();
}

void Controller::FollowFinger(std::span<const FingerIdInfo> ignoreFingerIds) {
    InputUtility::GetTouchInfo(_touchInfoList);
    const bool isTracking = !_ctrlFingerId.IsEmpty();
    const auto touch = std::ranges::find_if(_touchInfoList, [&](const WrappedTouchInfo& info) {
        if (std::ranges::find(ignoreFingerIds, info.FingerId) != ignoreFingerIds.end()) return false;
        // Once followed, a finger may leave the input area; the area matters only where it comes
        // down.
        if (isTracking) return info.FingerId == _ctrlFingerId;
        return info.Phase == TouchPhase::Began && CheckSafeArea(info.Position) &&
               _inputArea.InArea(info.Position);
    });
    if (touch != _touchInfoList.end() && touch->Phase != TouchPhase::Ended) {
        _isTouch = true;
        _currentTouchPos = touch->Position;
    }
    // _isTouch was cleared before this call, so here it proves that touch points to an entry.
    if (_isTouch && !isTracking) {
        _ctrlFingerId = touch->FingerId;
        _touchTime = Time::SinceStart();
        _isTouchDown = true;
    }
    if (!_isTouch && isTracking) {
        _ctrlFingerId = FingerIdInfo::Empty;
        _touchTime = 0;
        _isTouchUp = true;
    }
}

// Takes away what began over the UI.
void Controller::ApplyUI() {
    _isTouchUI = (_isTouch || _isTouchUp) && IsPointerOverUIObject();
    if (_isTouchDown) _isIgnoreTouch = _isTouchUI;
    // A touch that began outside the UI had _isLastTouch set, so it may be dragged across the UI
    // undisturbed.
    if (_isTouchUI && !_isLastTouch) _isTouch = _isTouchUp = _isTouchDown = false;
    // A finger that lands on a button and slides off stays ignored, and its lifting is swallowed
    // too.
    if (_isIgnoreTouch) {
        _isTouch = false;
        if (std::exchange(_isTouchUp, false)) _isIgnoreTouch = false;
    }
    _isLastTouch = _isTouch;
}

bool Controller::IsPointerOverUIObject() {
    if (!EventSystem::Current()) return false;
    _raycastResults.clear();
    EventSystem::CollectHits(_currentTouchPos, _raycastResults);
    if (!_controllerState) return !_raycastResults.empty();

    const int32_t layers = _controllerState->AllowTapUILayerMask();
    const std::string ignoredTag = _controllerState->IgnoreTapUITag();
    for (const auto& hit : _raycastResults) {
        // Hits that are passed over here don't block; the first one that remains is reported and
        // ends the search.
        if (layers > 0 && !Layers::Contains(layers, Canvas::LayerOf(*hit.object))) continue;
        if (!ignoredTag.empty() && hit.object->Tag() == ignoredTag) continue;
        _controllerState->NotificationTapUI(hit.object);
        return true;
    }
    return false;
}

void Controller::UpdateDrag() {
    const auto range = _controllerState ? _controllerState->ScaledInputRange() : MinMax();
    _currentVelocity = _currentTouchPos - _previousTouchPos;
    _totalVelocity = _currentTouchPos - _firstTouchPos;
    // Caps the length and keeps the direction: with a maximum of 150, a drag of 200 becomes 150.
    if (_totalVelocity.SqrMagnitude() >= range.Max * range.Max)
        _totalVelocity = _totalVelocity.Normalized() * range.Max;
    const bool isLongEnough = _totalVelocity.SqrMagnitude() >= range.Min * range.Min;
    _velocity = isLongEnough ? _totalVelocity : Vector2();
    const float size = range.Size();
    // Counts from the minimum on, so it grows from 0 without a jump: with 37.5 as minimum, a drag
    // of 100 gives 62.5 divided by the range's size.
    _normalizeVelocity =
        size == 0 ? Vector2()
                  : _totalVelocity.Normalized() *
                        (std::clamp(_totalVelocity.Magnitude() - range.Min, 0.0f, range.Max) / size);
}

}  // namespace game::ui
