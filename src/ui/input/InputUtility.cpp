#include "ui/input/InputUtility.h"

#include <algorithm>
#include <optional>

#include "platform/camera/Camera.h"
#include "platform/task/Time.h"
#include "platform/window/Input.h"

namespace game::ui {

namespace {

TouchPhase PhaseOf(platform::TouchPhase phase) {
    switch (phase) {
        case platform::TouchPhase::Began:
            return TouchPhase::Began;
        case platform::TouchPhase::Moved:
        case platform::TouchPhase::Stationary:
            return TouchPhase::Moved;
        case platform::TouchPhase::Ended:
        case platform::TouchPhase::Canceled:
            return TouchPhase::Ended;
    }
    return TouchPhase::None;
}

TouchPhase MousePhase() {
    if (Input::IsMousePressed()) return TouchPhase::Began;
    if (Input::IsMouseReleased()) return TouchPhase::Ended;
    return Input::IsMouseHeld() ? TouchPhase::Moved : TouchPhase::None;
}

// The touch that the UI follows, found once a frame.
const std::optional<WrappedTouchInfo>& UITouch() {
    static FingerIdInfo followed;
    static std::optional<WrappedTouchInfo> found;
    static int64_t frame = -1;
    static std::vector<WrappedTouchInfo> touches;

    if (std::exchange(frame, Time::FrameCount()) == Time::FrameCount()) return found;
    InputUtility::GetTouchInfo(touches);
    auto touch = std::ranges::find(touches, followed, &WrappedTouchInfo::FingerId);
    if (touch == touches.end()) touch = touches.begin();
    found = touch == touches.end() ? std::nullopt : std::optional(*touch);
    followed = found ? found->FingerId : FingerIdInfo::Empty;
    return found;
}

}  // namespace

void InputUtility::GetTouchInfo(std::vector<WrappedTouchInfo>& list) {
    list.clear();
    for (const auto& touch : Input::Touches()) {
        list.push_back({PhaseOf(touch.phase), {FingerIdInfo::IdType::Touch, touch.fingerId}, touch.position});
    }
    if (!list.empty()) return;
    const auto phase = MousePhase();
    if (phase != TouchPhase::None)
        list.push_back({phase, {FingerIdInfo::IdType::Mouse, 0}, Input::MousePosition()});
}

bool InputUtility::IsUITouch() { return Input::TouchCount() > 0 || MousePhase() != TouchPhase::None; }

bool InputUtility::IsUISingleTouch() {
    return Input::TouchCount() == 1 || (Input::TouchCount() == 0 && MousePhase() != TouchPhase::None);
}

int InputUtility::GetUITouchCount() { return Input::TouchCount(); }

TouchPhase InputUtility::GetUITouch() {
    const auto& touch = UITouch();
    return touch ? touch->Phase : TouchPhase::None;
}

Vector2 InputUtility::GetUITouchPosition() {
    const auto& touch = UITouch();
    return touch ? touch->Position : Vector2();
}

Vector3 InputUtility::GetUITouchWorldPosition(const Ptr<Camera>& camera) {
    const Vector2 position = GetUITouchPosition();
    return camera->ScreenToWorldPoint({position.x, position.y, 0});
}

}  // namespace game::ui
