/*
 * Stands between the game and the controller that follows a finger. The controller asks this
 * object through IControllerState what is allowed, and the answers come from the functions the
 * game has set. The scene calls UpdateInput and then reads the results through the getters, which
 * forward to the controller.
 */
#pragma once

#include <functional>

#include "framework/core/ServiceLocator.h"
#include "framework/core/Singleton.h"
#include "ui/input/Controller.h"

namespace game::ui {

// One finger's input for whoever plays with it: updated once a frame by the scene that reads it. The game
// says through the functions what is allowed; without one its default holds.
class BaseInputManager
    : public Implements<CancellationObject, IControllerState, ISingleton, IServiceLocator> {
public:
    // With these limits a drag shorter than 37.5 gives no velocity, and a longer one is capped at
    // 150.
    static constexpr MinMax DefaultInputRange{37.5f, 150};  // pixels

    std::function<MinMax()> ScaledInputRangeFunc;
    std::function<bool()> ControllableFunc;
    std::function<std::string()> IgnoreTapUITagFunc;
    // A mask of 0, the default, lets objects on every layer block a touch.
    std::function<int32_t()> AllowTapUILayerMaskFunc;
    // Called at each update that finds the touch over a blocking object, not once per tap.
    std::function<void(const Ptr<SceneObject>&)> NotificationTapUIFunc;

    virtual void Initialize();
    virtual void Uninitialize();
    // Waking and binding both lead to Initialize, and each call makes a new controller, which
    // forgets a touch in progress.
    void OnAwake() override { Initialize(); }
    void OnDestroyed() override;
    void OnBind() override { Initialize(); }
    void OnUnbind() override { Uninitialize(); }
    virtual void UpdateInput();
    virtual void ResetInput();

    // Zero and false while there is no controller.
    Ptr<IController> GetController() const { return _controller; }
    float InputPinchVelocity() const { return Read(&IController::InputPinchVelocity); }
    Vector2 InputVelocity() const { return Read(&IController::Velocity); }
    Vector2 CurrentInputVelocity() const { return Read(&IController::CurrentVelocity); }
    Vector2 CurrentTouchPos() const { return Read(&IController::CurrentTouchPos); }
    Vector2 FirstTouchPos() const { return Read(&IController::FirstTouchPos); }
    bool IsTouch() const { return Read(&IController::IsTouch); }
    bool IsTouchDown() const { return Read(&IController::IsTouchDown); }
    bool IsTouchUp() const { return Read(&IController::IsTouchUp); }
    bool IsTouchUI() const { return Read(&IController::IsTouchUI); }

    bool IsControllable() const override { return !ControllableFunc || ControllableFunc(); }
    // Asked again at each update of a drag, so the limits can change while the finger is down.
    MinMax ScaledInputRange() const override {
        return ScaledInputRangeFunc ? ScaledInputRangeFunc() : DefaultInputRange;
    }
    std::string IgnoreTapUITag() const override {
        return IgnoreTapUITagFunc ? IgnoreTapUITagFunc() : std::string();
    }
    int32_t AllowTapUILayerMask() const override {
        return AllowTapUILayerMaskFunc ? AllowTapUILayerMaskFunc() : 0;
    }
    void NotificationTapUI(const Ptr<SceneObject>& uiObject) override {
        if (NotificationTapUIFunc) NotificationTapUIFunc(uiObject);
    }

private:
    // Takes the getter as a member pointer, so that the test for a missing controller is written
    // once; T() is then the answer.
    template <class T>
    T Read(T (IController::*reading)() const) const {
        return _controller ? ((*_controller).*reading)() : T();
    }

    Ref<Controller> _controller;
};

}  // namespace game::ui
