#pragma once

#include <vector>

#include "framework/pooling/CachedEnumerator.h"
#include "ui/effects/EffectController.h"

namespace game::ui {

class EffectInfo;
using EffectInfoRef = std::shared_ptr<EffectInfo>;

// A caller's handle on an effect and on those that are bound to it, which "deep" operations reach as well.
// After the effect's end it does nothing more itself.
class EffectInfo final : public std::enable_shared_from_this<EffectInfo> {
public:
    const std::string Id;
    const EffectType Type;
    const std::string OriginalPath;  // as the caller named it

    EffectInfo(std::string id, EffectType type, Ptr<IEffectController> controller, std::string effectName)
        : Id(std::move(id)),
          Type(type),
          OriginalPath(std::move(effectName)),
          _controller(std::move(controller)) {}

    Ptr<IEffectController> Main_Controller() const;  // none when it has ended
    Ptr<SceneObject> Main_Node() const;
    bool Main_IsValid() const { return bool(Main_Controller()); }
    bool Main_IsPlaying() const;
    bool Main_IsAlive() const;
    bool CheckValidDeep() const { return Any(&EffectInfo::Main_IsValid); }
    bool CheckPlayingDeep() const { return Any(&EffectInfo::Main_IsPlaying); }
    bool CheckAliveDeep() const { return Any(&EffectInfo::Main_IsAlive); }

    void Play(bool deep = true, CancellationToken cancellationToken = {});
    void Stop(bool immediate = false, bool deep = true);
    void Pause(bool deep = true);
    void SetParent(const Ptr<SceneObject>& parent, bool deep = true);
    void DetachParent(bool deep = true);
    void SetSpeed(EffectSpeedType type, float speed, bool deep = true);
    void SetSpeed(float speed, bool deep = true) { SetSpeed(EffectSpeedType::Individual, speed, deep); }
    // Of those that follow their object; false when there is none.
    bool SetObjectSpeed(float speed, bool deep = true);

    void ControllerAction(const std::function<void(IEffectController&)>& action, bool deep = true);
    void NodeAction(const std::function<void(SceneObject&)>& action, bool deep = true);
    void DelayAction(float seconds, TimeMode timeMode, std::function<void(EffectInfo&)> action,
                     bool deep = true, CancellationToken cancellationToken = {});
    void DelayStop(float seconds, TimeMode timeMode, bool deep = true,
                   CancellationToken cancellationToken = {});

    // Refuses itself, and what it is bound to.
    bool BindEffect(const EffectInfoRef& info);
    bool UnbindEffect(const EffectInfoRef& info);  // at any depth; the first one
    bool HasBindedEffect(const EffectInfoRef& info) const;
    CachedListEnumeratorGetter<EffectInfoRef> CachedEnumeratorBindedEffect() const {
        return CachedListEnumeratorGetter<EffectInfoRef>(&_bindList);
    }

    void OnStop() { _controller = nullptr; }  // the manager tells that the effect is over

private:
    bool Any(bool (EffectInfo::*check)() const) const;
    template <class F>
    void EachBound(bool deep, F&& f);

    Ptr<IEffectController> _controller;
    std::vector<EffectInfoRef> _bindList;
};

}  // namespace game::ui
