#pragma once

#include <functional>

#include "platform/object/Object.h"
#include "platform/task/Task.h"
#include "ui/effects/EffectInfo.h"

namespace game::world {

// A pillar of light, made when it is first to be seen. Once stopped, it never plays again.
class LightEffectInfo final : public Object {
public:
    using EffectFactory = std::function<Task<ui::EffectInfoRef>()>;

    explicit LightEffectInfo(EffectFactory effectFactory) : _effectFactory(std::move(effectFactory)) {}
    void Stop(bool immediate);
    void SetVisible(bool isVisible);

private:
    Task<> InitializeEffect();

    bool _isStopped = false, _isVisible = false, _isInitialized = false;
    ui::EffectInfoRef _effect;
    EffectFactory _effectFactory;
};

}  // namespace game::world
