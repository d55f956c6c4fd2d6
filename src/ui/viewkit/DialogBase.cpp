#include "ui/viewkit/DialogBase.h"

#include "framework/scenes/BackButton.h"
#include "platform/template/Template.h"
#include "ui/viewkit/BackKeyCover.h"

namespace game::ui {

static const ComponentType<DialogBase> s_dialog;

float DialogBase::DefaultAnimationDuration = 0.15f;

ExceptionDelegateType& DialogBase::ExceptionDelegate() {
    static ExceptionDelegateType handlers;
    return handlers;
}

Ptr<DialogBase> DialogBase::Create(const Type& dialogType, const Ptr<SceneObject>& dialogTemplate,
                                   const Ptr<SceneObject>& parent, float duration) {
    if (!dialogTemplate) return nullptr;
    const auto object = Clone(*dialogTemplate, parent);
    BackKeyCover::Prepare(*object);
    BackKeyCover::Put(object);
    object->SetName(dialogTemplate->Name());
    const auto dialog = Cast<DialogBase>(GetAddComponent(object, dialogType));
    dialog->CallInitialize();
    dialog->AnimationDuration = duration;
    object->SetAsLastSibling();
    return dialog;
}

void DialogBase::InitializeObject() {
    GetSceneObject()->SetActive(false);
    IsCancelable = true;
    _callbackFilterFlag = Action;
    AnimationDuration = DefaultAnimationDuration;
}

bool DialogBase::IsDisplay() const {
    return _nowStatus == Status::Display ||
           (_nowStatus == Status::Animation && _animationState == AnimationState::Open);
}

// Callbacks

void DialogBase::SetCallback(Callback callback, UIExceptionCallback exceptionCallback) {
    _callbackMethod = std::move(callback);
    ExceptionCallback = std::move(exceptionCallback);
}

void DialogBase::InvokeCallback(CallbackType type, const UIEventParams& params) {
    const auto callback = _callbackMethod;
    if (!(_callbackFilterFlag & 1 << static_cast<int>(type)) || !callback) return;
    // The first answer counts: buttons can still be touched while the dialog closes.
    const bool isAnswered = _nowStatus >= Status::Finished || _animationState == AnimationState::Close;
    if (type == CallbackType::Action && isAnswered) return;
    try {
        callback(*this, type, params);
    } catch (...) {
        const auto error = std::current_exception();
        if (const auto receiver = std::exchange(ExceptionCallback, nullptr)) {
            receiver(error);
        } else if (ExceptionDelegate().HasSubscribers()) {
            ExceptionDelegate().Raise(error);
        } else {
            Log::Warning("The callback of " + Name() + " has failed: " + MessageOf(error));
        }
    }
}

// Opening and closing: the newest transition wins

void DialogBase::StartDisplay() {
    if (_nowStatus >= Status::Finished || _animationState == AnimationState::Open) return;
    _nowStatus = Status::Animation;
    _animationState = AnimationState::Open;
    AsyncFlow::CancellableTaskRun(
        _displayCancellation,
        [this](CancellationToken token) { return StartDisplayProc(AnimationDuration, token); },
        GetCancellationToken());
}

Task<> DialogBase::StartDisplayProc(float duration, CancellationToken cancellationToken) {
    GetSceneObject()->SetActive(true);
    co_await StartDisplayAnimation(duration, cancellationToken);
    cancellationToken.ThrowIfCancellationRequested();
    _animationState = AnimationState::Stop;
    _nowStatus = Status::Display;
    InvokeCallback(CallbackType::Opened);
}

void DialogBase::EndDisplay(bool endWithDestroy) {
    if (_nowStatus >= Status::Finished || _animationState == AnimationState::Close) return;
    _nowStatus = Status::Animation;
    _animationState = AnimationState::Close;
    AsyncFlow::CancellableTaskRun(
        _displayCancellation,
        [this, endWithDestroy](CancellationToken token) {
            return EndDisplayHoldingBackKey(endWithDestroy, token);
        },
        GetCancellationToken());
}

Task<> DialogBase::EndDisplayHoldingBackKey(bool endWithDestroy, CancellationToken cancellationToken) {
    const BackButtonHold hold;
    co_await EndDisplayProc(AnimationDuration, endWithDestroy, cancellationToken);
}

Task<> DialogBase::EndDisplayProc(float duration, bool endWithDestroy, CancellationToken cancellationToken) {
    if (GetSceneObject()->IsActiveInHierarchy() || IsInactiveEndDisplayAnimation) {
        co_await EndDisplayAnimation(duration, cancellationToken);
        cancellationToken.ThrowIfCancellationRequested();
    }
    _animationState = AnimationState::Stop;
    InvokeCallback(CallbackType::Closed);
    // The callback has opened it again, or ended it.
    if (cancellationToken.IsCancellationRequested()) co_return;
    if (endWithDestroy) {
        _nowStatus = Status::Destroyed;
        Destroy(GetSceneObject());
    } else {
        _nowStatus = Status::Idle;
        GetSceneObject()->SetActive(false);
    }
}

void DialogBase::Finish() {
    if (_nowStatus >= Status::Finished) return;
    _nowStatus = Status::Finished;
    _animationState = AnimationState::Close;
    AsyncFlow::CancellableTaskRun(
        _displayCancellation,
        [this](CancellationToken token) { return EndDisplayProc(AnimationDuration, true, token); },
        GetCancellationToken());
}

bool DialogBase::Cancel() {
    if (!IsCancelable) return false;
    InvokeCallback(_callbackFilterFlag & Canceled ? CallbackType::Canceled : CallbackType::Action);
    Finish();
    return true;
}

void DialogBase::OnDestroyed() {
    UIPartsRoot::OnDestroyed();
    if (!std::exchange(_isDestroyed, true)) InvokeCallback(CallbackType::Destroyed);
}

}  // namespace game::ui
