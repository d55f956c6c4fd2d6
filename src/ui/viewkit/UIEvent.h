#pragma once

#include <any>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/object/Event.h"
#include "platform/object/Object.h"

namespace platform {
class SceneObject;
}

namespace game::ui {

template <class Signature>
class OwnedCallback;

// A function that is no longer called once the object that it belongs to has gone. A bare function always is:
//   {this, [this] { Close(); }}        [] { ... }
template <class R, class... Args>
class OwnedCallback<R(Args...)> {
public:
    OwnedCallback() = default;
    OwnedCallback(std::nullptr_t) {}
    template <class F>
    requires std::is_invocable_r_v<R, F&, Args...> OwnedCallback(F call) : _call(std::move(call)) {}
    OwnedCallback(Ptr<Object> owner, std::function<R(Args...)> call)
        : _owner(std::move(owner)), _isOwned(true), _call(std::move(call)) {}

    bool IsSet() const { return _call != nullptr; }
    explicit operator bool() const { return _call && (!_isOwned || _owner); }
    R operator()(Args... args) const { return _call(std::forward<Args>(args)...); }

private:
    Ptr<Object> _owner;
    bool _isOwned = false;
    std::function<R(Args...)> _call;
};

using UIEventParams = std::vector<std::any>;
// True when it acted: the back key then goes no further.
using UIEventCallback = OwnedCallback<bool(const Ptr<SceneObject>& target, const UIEventParams& params)>;
using UIExceptionCallback = std::function<void(std::exception_ptr)>;

// A handler as the widget's listener and the back key share it.
struct UIEventHandlerInfo {
    std::string Name;
    Ptr<SceneObject> Target;
    UIEventParams Params;
    UIEventCallback Callback;
    UIExceptionCallback ExceptionCallback;
    bool ForceEnable = false;  // runs while UI events are disabled, too
};

// What a registration returns, kept to take it back.
struct UIEventInfo {
    std::shared_ptr<UIEventHandlerInfo> EventHandlerInfo;
    Subscription EventAction;  // the listener on the widget

    void SetForceEnable(bool isForce) { EventHandlerInfo->ForceEnable = isForce; }
};
using UIEventInfoRef = std::shared_ptr<UIEventInfo>;

}  // namespace game::ui
