#pragma once

#include <optional>
#include <span>
#include <string>

#include "framework/math/Ranges.h"
#include "platform/event/PointerEvent.h"
#include "platform/math/Rect.h"
#include "platform/object/Implements.h"
#include "ui/input/InputUtility.h"

namespace game::ui {

enum class InputAreaType { None = 0, Left = 1, Right = 2 };

// Where on the screen a touch may begin.
struct InputArea {
    InputAreaType Type = InputAreaType::None;
    int Value_Int0 = 0;  // pixels from the left

    static const InputArea None;  // anywhere
    bool IsNone() const { return Type == InputAreaType::None; }
    void SetLeft(int x) { *this = {InputAreaType::Left, x}; }
    void SetRight(int x) { *this = {InputAreaType::Right, x}; }
    bool InArea(Vector2 position) const;
};
inline constexpr InputArea InputArea::None{};

// What the game allows a controller.
struct IControllerState {
    virtual ~IControllerState() = default;
    virtual bool IsControllable() const = 0;
    virtual MinMax ScaledInputRange() const = 0;      // pixels: where a drag begins to count, and its longest
    virtual std::string IgnoreTapUITag() const = 0;   // UI objects with this tag don't count
    virtual int32_t AllowTapUILayerMask() const = 0;  // the layers of UI objects that count; 0 for all
    virtual void NotificationTapUI(const Ptr<SceneObject>& uiObject) = 0;
};

struct IController {
    virtual ~IController() = default;
    virtual float InputPinchVelocity() const = 0;   // pixels by which two fingers moved apart in this frame
    virtual Vector2 Velocity() const = 0;           // the drag from its start; zero while it is too short
    virtual Vector2 TotalVelocity() const = 0;      // the drag from its start, however short
    virtual Vector2 NormalizeVelocity() const = 0;  // its length is 0 to 1 across the range
    virtual Vector2 CurrentVelocity() const = 0;    // since the last frame
    virtual Vector2 FirstTouchPos() const = 0;
    virtual Vector2 CurrentTouchPos() const = 0;
    virtual Vector2 PreviousTouchPos() const = 0;
    virtual FingerIdInfo TrackingFingerId() const = 0;
    virtual bool IsTouchDown() const = 0;
    virtual bool IsTouchUp() const = 0;
    virtual bool IsTouch() const = 0;
    virtual bool IsTouchUI() const = 0;
    virtual bool IsEnablePinch() const = 0;
    virtual void SetEnablePinch(bool enable) = 0;
    virtual void SetupController(Ptr<IControllerState> controllerState) = 0;
    virtual void UpdateController(std::span<const FingerIdInfo> ignoreFingerIds) = 0;
    virtual Vector2 SetVector(Vector2 direction) = 0;  // turns the drag; gives its new velocity
    virtual void SetInputArea(const InputArea& area) = 0;
    virtual const InputArea& GetInputArea() const = 0;
    virtual void Reset(std::span<const FingerIdInfo> ignoreFingerIds) = 0;
};

// Follows one finger from its touch on the field to its release. A touch that begins over the UI is never
// seen, one that began on the field stays seen over the UI as well.
class Controller final : public Object, public Implements<IController> {
public:
    float InputPinchVelocity() const override { return _pinchVelocity; }
    Vector2 Velocity() const override { return _velocity; }
    Vector2 TotalVelocity() const override { return _totalVelocity; }
    Vector2 NormalizeVelocity() const override { return _normalizeVelocity; }
    Vector2 CurrentVelocity() const override { return _currentVelocity; }
    Vector2 FirstTouchPos() const override { return _firstTouchPos; }
    Vector2 CurrentTouchPos() const override { return _currentTouchPos; }
    Vector2 PreviousTouchPos() const override { return _previousTouchPos; }
    FingerIdInfo TrackingFingerId() const override { return _ctrlFingerId; }
    bool IsTouchDown() const override { return _isTouchDown; }
    bool IsTouchUp() const override { return _isTouchUp; }
    bool IsTouch() const override { return _isTouch; }
    bool IsTouchUI() const override { return _isTouchUI; }
    bool IsEnablePinch() const override { return _isEnablePinch; }
    void SetEnablePinch(bool enable) override { _isEnablePinch = enable; }

    void SetupController(Ptr<IControllerState> state) override { _controllerState = std::move(state); }
    void UpdateController(std::span<const FingerIdInfo> ignoreFingerIds) override;  // once a frame
    Vector2 SetVector(Vector2 direction) override;
    void SetInputArea(const InputArea& area) override { _inputArea = area; }
    const InputArea& GetInputArea() const override { return _inputArea; }
    void Reset(std::span<const FingerIdInfo> ignoreFingerIds) override;

    static Rect GetSafeArea();
    static bool CheckSafeArea(Vector2 position);

private:
    static constexpr double IgnorePinchTouchTime = 0.5;

    bool UpdatePinch();
    void UpdateTouch(std::span<const FingerIdInfo> ignoreFingerIds);
    void FollowFinger(std::span<const FingerIdInfo> ignoreFingerIds);
    void ApplyUI();
    void UpdateDrag();
    bool IsPointerOverUIObject();

    Ptr<IControllerState> _controllerState;
    InputArea _inputArea;
    FingerIdInfo _ctrlFingerId;
    double _touchTime = 0;  // when the finger came down
    Vector2 _velocity, _totalVelocity, _normalizeVelocity, _currentVelocity;
    Vector2 _firstTouchPos, _currentTouchPos, _previousTouchPos;
    float _pinchVelocity = 0;
    std::optional<float> _pinchDistance;  // of the last frame with two fingers
    bool _isEnablePinch = false;
    bool _isTouchDown = false, _isTouchUp = false, _isTouch = false, _isLastTouch = false;
    bool _isTouchUI = false;
    bool _isIgnoreTouch = false;  // it began over the UI
    bool _isReset = true;         // the next update begins the drag anew
    std::vector<WrappedTouchInfo> _touchInfoList;
    std::vector<TouchHit> _raycastResults;
};

}  // namespace game::ui
