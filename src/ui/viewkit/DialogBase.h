#pragma once

#include "framework/async/AsyncFlow.h"
#include "framework/async/ExceptionHelper.h"
#include "ui/viewkit/UIComponentBase.h"
#include "ui/viewkit/UIEvent.h"

namespace game::ui {

// Base of all dialogs. The UI manager keeps them in a stack; the one in front is shown.
class DialogBase : public UIPartsRoot {
public:
    enum class Status { Idle = 0, Animation = 1, Display = 2, Finished = 3, Destroyed = 4 };
    enum class CallbackType { Opened = 0, Action = 1, Canceled = 2, Closed = 3, Destroyed = 4 };
    enum CallbackTypeFlag { Opened = 1, Action = 2, Canceled = 4, Closed = 8, Destroyed = 16 };
    enum class AnimationState { Stop = 0, Open = 1, Close = 2 };
    // An action has the index of the button that was tapped as its first parameter.
    using Callback = OwnedCallback<void(DialogBase& dialog, CallbackType type, const UIEventParams& params)>;

    // A copy of the template with a dialog of the type, hidden until it is displayed. None without a
    // template.
    template <class T>
    static Ptr<T> Create(const Ptr<SceneObject>& dialogTemplate, const Ptr<SceneObject>& parent,
                         float duration) {
        return Cast<T>(Create(platform::DescribedType<T>(), dialogTemplate, parent, duration));
    }
    static Ptr<DialogBase> Create(const Type& dialogType, const Ptr<SceneObject>& dialogTemplate,
                                  const Ptr<SceneObject>& parent, float duration);

    static float DefaultAnimationDuration;              // seconds
    static ExceptionDelegateType& ExceptionDelegate();  // for what no dialog's own callback takes

    Status NowStatus() const { return _nowStatus; }
    bool IsDisplay() const;  // shown, or on the way to it
    // Answered or closed for good, unlike one that only waits behind another.
    bool IsOver() const { return _nowStatus == Status::Destroyed; }

    void SetCallback(Callback callback, UIExceptionCallback exceptionCallback = nullptr);
    void SetCallbackFilter(int flags) { _callbackFilterFlag = flags; }  // CallbackTypeFlag, joined
    void InvokeCallback(CallbackType type, const UIEventParams& params = {});

    void StartDisplay();
    void EndDisplay(bool endWithDestroy = true);  // otherwise it waits behind the others
    void Finish();                                // closes it for good
    virtual bool Cancel();                        // as the back key does; false when it can't be cancelled

    bool IsCancelable = true;
    float AnimationDuration = 0;
    bool IsInactiveEndDisplayAnimation = false;  // closes with its animation even when it isn't seen
    UIExceptionCallback ExceptionCallback;       // takes the first failure of the callback

protected:
    void InitializeObject() override;
    void OnDestroyed() override;

    virtual Task<> StartDisplayProc(float duration, CancellationToken cancellationToken);
    virtual Task<> StartDisplayAnimation(float duration, CancellationToken cancellationToken) { return {}; }
    virtual Task<> EndDisplayProc(float duration, bool endWithDestroy, CancellationToken cancellationToken);
    virtual Task<> EndDisplayAnimation(float duration, CancellationToken cancellationToken) { return {}; }

private:
    Task<> EndDisplayHoldingBackKey(bool endWithDestroy, CancellationToken cancellationToken);

    Status _nowStatus = Status::Idle;
    AnimationState _animationState = AnimationState::Stop;
    int _callbackFilterFlag = 0;
    Callback _callbackMethod;
    bool _isDestroyed = false;  // told
    AsyncFlow::CancellableTaskTokenSource _displayCancellation;
};

}  // namespace game::ui
