#pragma once

#include <functional>
#include <optional>
#include <string>

#include "framework/text/TextParameters.h"
#include "platform/animation/Callable.h"
#include "platform/scene/Component.h"
#include "ui/effects/EffectSetup.h"

namespace game::world {

// Stands beside a model's animator and passes on what its clips say: the text of each RecieveAnimationEvent.
class AnimationEventReciever final : public Component {
public:
    std::function<void(const std::string&)> OnRecieveAnimationEvent;

    void RecieveAnimationEvent(const std::string& param) {
        if (!param.empty() && OnRecieveAnimationEvent) OnRecieveAnimationEvent(param);
    }
    void DummyRecieveAnimationEvent() {}

private:
    Callable _recieve{"RecieveAnimationEvent",
                      [this](const std::string& param) { RecieveAnimationEvent(param); }};
    Callable _dummy{"DummyRecieveAnimationEvent", [this] { DummyRecieveAnimationEvent(); }};
};

enum class RecieveAnimationEventResult { Unexecuted, Executed };

// Does what a clip asks for by itself, "@Effect Name=Fire|Arg=FieldElement"; everything else is for the
// model's owner.
class AnimationEvent_Base {
public:
    using EffectTargetFunc = std::function<std::optional<ui::EffectTarget>()>;

    explicit AnimationEvent_Base(EffectTargetFunc effectTargetFunc)
        : _effectTargetFunc(std::move(effectTargetFunc)) {}
    virtual ~AnimationEvent_Base() = default;

    virtual RecieveAnimationEventResult OnRecieveEvent(const std::string& param);

protected:
    virtual void OnRecieveEvent_Special(const std::string& name, const OptionParams& optionParam);
    virtual void OnRecieveEvent_Special_Effect(const OptionParams& optionParam);
    virtual std::optional<ui::EffectSetupParam> GetEventSpecialEffectArgument(const std::string& argument) {
        return std::nullopt;
    }

private:
    EffectTargetFunc _effectTargetFunc;
};

}  // namespace game::world
