/*
 * Runs the operations of one effect handle: each acts on the handle's own controller while that is
 * still valid, then repeats itself on the bound handles through EachBound or Any. Those walks come
 * to an end because BindEffect refuses a binding that would close a circle.
 */
#include "ui/effects/EffectInfo.h"

#include <algorithm>

#include "platform/scene/SceneObject.h"

namespace game::ui {

// A pointer that OnStop has cleared and a controller that the check finds invalid both come out as
// null, so the methods below need a single test.
Ptr<IEffectController> EffectInfo::Main_Controller() const {
    return IsNullOrInvalidEffect(_controller) ? nullptr : _controller;
}
Ptr<SceneObject> EffectInfo::Main_Node() const {
    const auto controller = Main_Controller();
    return controller ? controller->Node() : nullptr;
}
bool EffectInfo::Main_IsPlaying() const {
    const auto controller = Main_Controller();
    return controller && controller->IsPlaying();
}
bool EffectInfo::Main_IsAlive() const {
    const auto controller = Main_Controller();
    return controller && controller->IsAlive();
}

// The handle itself is tested first and the search ends at the first match: if it has ended but
// one bound effect is still alive, CheckAliveDeep gives true.
bool EffectInfo::Any(bool (EffectInfo::*check)() const) const {
    return (this->*check)() ||
           std::ranges::any_of(_bindList, [&](const auto& bound) { return bound->Any(check); });
}

// A copy, since what is called may bind others.
template <class F>
void EffectInfo::EachBound(bool deep, F&& f) {
    if (!deep || _bindList.empty()) return;
    // The copied list also shares ownership, so a bound handle outlives its call even if the call
    // unbinds it.
    for (const auto& bound : std::vector(_bindList)) f(*bound);
}

void EffectInfo::Play(bool deep, CancellationToken cancellationToken) {
    if (const auto controller = Main_Controller()) controller->Play(true, cancellationToken);
    EachBound(deep, [](EffectInfo& bound) { bound.Play(true); });
}
// EachBound still reads _bindList after the controller has stopped, so this handle has to survive
// the manager's dropping what may be the last reference.
void EffectInfo::Stop(bool immediate, bool deep) {
    const auto kept = shared_from_this();  // the manager may let it go
    if (const auto controller = Main_Controller()) controller->Stop(immediate);
    EachBound(deep, [=](EffectInfo& bound) { bound.Stop(immediate, true); });
}
void EffectInfo::Pause(bool deep) {
    if (const auto controller = Main_Controller()) controller->Pause();
    EachBound(deep, [](EffectInfo& bound) { bound.Pause(true); });
}
// Bound effects go directly below the same parent, not below this effect.
void EffectInfo::SetParent(const Ptr<SceneObject>& parent, bool deep) {
    if (const auto controller = Main_Controller()) controller->SetParent(parent, false);
    EachBound(deep, [&](EffectInfo& bound) { bound.SetParent(parent, true); });
}
void EffectInfo::DetachParent(bool deep) {
    if (const auto controller = Main_Controller()) controller->DetachParent();
    EachBound(deep, [](EffectInfo& bound) { bound.DetachParent(true); });
}
void EffectInfo::SetSpeed(EffectSpeedType type, float speed, bool deep) {
    if (const auto controller = Main_Controller()) controller->SetSpeed(type, speed);
    EachBound(deep, [=](EffectInfo& bound) { bound.SetSpeed(type, speed, true); });
}
// The type decides, even for an effect that has ended. A UI effect with one bound Object effect
// keeps its own speed and returns true. With |= the call is made for each bound effect, where ||
// would skip those after the first true.
bool EffectInfo::SetObjectSpeed(float speed, bool deep) {
    bool isObject = Type == EffectType::Object;
    if (isObject) SetSpeed(speed, false);
    EachBound(deep, [&](EffectInfo& bound) { isObject |= bound.SetObjectSpeed(speed, true); });
    return isObject;
}

// An empty std::function throws when it is called, so it is turned away before the walk.
void EffectInfo::ControllerAction(const std::function<void(IEffectController&)>& action, bool deep) {
    if (!action) return;
    if (const auto controller = Main_Controller()) action(*controller);
    EachBound(deep, [&](EffectInfo& bound) { bound.ControllerAction(action, true); });
}
void EffectInfo::NodeAction(const std::function<void(SceneObject&)>& action, bool deep) {
    if (!action) return;
    if (const auto node = Main_Node()) action(*node);
    EachBound(deep, [&](EffectInfo& bound) { bound.NodeAction(action, true); });
}
void EffectInfo::DelayAction(float seconds, TimeMode timeMode, std::function<void(EffectInfo&)> action,
                             bool deep, CancellationToken cancellationToken) {
    if (!action) return;
    if (const auto controller = Main_Controller()) {
        // Each effect waits on its own controller, and one that has ended schedules nothing. The
        // captured pointer keeps the handle alive for the action.
        controller->DelayAction(
            seconds, timeMode, [self = shared_from_this(), action] { action(*self); }, cancellationToken);
    }
    EachBound(deep, [&](EffectInfo& bound) {
        bound.DelayAction(seconds, timeMode, action, true, cancellationToken);
    });
}
void EffectInfo::DelayStop(float seconds, TimeMode timeMode, bool deep, CancellationToken cancellationToken) {
    DelayAction(
        seconds, timeMode, [](EffectInfo& info) { info.Stop(false, true); }, deep, cancellationToken);
}

// If A has B bound, directly or further down, B can't bind A, because HasBindedEffect finds B
// under A. Otherwise the deep calls would recurse without end.
bool EffectInfo::BindEffect(const EffectInfoRef& info) {
    if (!info || info.get() == this || info->HasBindedEffect(shared_from_this())) return false;
    _bindList.push_back(info);
    return true;
}
// The own list comes first; then the bound handles are asked in turn until one has removed an
// entry.
bool EffectInfo::UnbindEffect(const EffectInfoRef& info) {
    if (!info || info.get() == this) return false;
    const auto own = std::ranges::find(_bindList, info);
    if (own != _bindList.end()) return _bindList.erase(own), true;
    return std::ranges::any_of(_bindList, [&](const auto& bound) { return bound->UnbindEffect(info); });
}
bool EffectInfo::HasBindedEffect(const EffectInfoRef& info) const {
    return info && std::ranges::any_of(_bindList, [&](const auto& bound) {
               return bound == info || bound->HasBindedEffect(info);
           });
}

}  // namespace game::ui
