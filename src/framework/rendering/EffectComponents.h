#pragma once

#include "framework/Platform.h"
#include "platform/object/Event.h"
#include "platform/object/Implements.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/template/Serialized.h"

namespace platform {
class Graphic;
}

namespace game {

// Hands a number that an animation sets on to the material of its graphic, every frame.
class ControlWipeValue final : public Component {
protected:
    void OnUpdate() override;

private:
    Ptr<platform::Graphic> GetGraphic();  // looked up again when the one before is gone

    Ptr<platform::Graphic> _graphic;
    Serialized<float> _value{"value"};
};

// Tells when the particle system beside it has stopped.
class ParticleStopActionEvent final : public Component, public Implements<platform::IParticleListener> {
public:
    Event<>& StopAction() { return _stopAction; }
    void OnParticleSystemStopped() override { _stopAction.Raise(); }

private:
    Event<> _stopAction;
};

}  // namespace game
