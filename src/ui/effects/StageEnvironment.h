#pragma once

#include "framework/Platform.h"
#include "platform/math/Color.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {
class ParticleSystem;
}

namespace game::ui {

// The light from everywhere while a stage is there.
class EnvironmentLighting final : public Component {
public:
    void Set();  // again, after somebody changed it

protected:
    void OnStarted() override;
    void OnDestroyed() override;

private:
    Serialized<Color> _color{"color", Color::Red};
    Color _originalAmbient = Color::White;
    bool _isSet = false;
};

// What a stage says to the effects that are shown on it.
class EnvironmentParam final : public Component {
public:
    Serialized<Color> EnvironmentParticleColor{"environmentParticleColor", Color::White};
};

// Particles that take the colour of the stage.
class EnvironmentParticle final : public Component {
public:
    void Setup(const Color& startColor);
    void CollectParticle();  // its own and those below

private:
    Serialized<std::vector<ParticleSystem>> _particles{"particles"};  // all of them when the file names none
};

}  // namespace game::ui
