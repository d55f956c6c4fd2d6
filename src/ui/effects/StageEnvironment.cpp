/*
 * Replaces the ambient light when a stage's lighting component starts, puts the former one back
 * when it is destroyed, and tints particle systems with a given colour.
 */
#include "ui/effects/StageEnvironment.h"

#include "platform/camera/Renderer.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/template/Template.h"

namespace game::ui {

namespace {

const ComponentType<EnvironmentLighting> s_lighting;
const ComponentType<EnvironmentParam> s_param;
const ComponentType<EnvironmentParticle> s_particle;

}  // namespace

void EnvironmentLighting::OnStarted() {
    // Has to be read before Set overwrites it.
    _originalAmbient = DirectionalLight::Ambient();
    _isSet = true;
    Set();
}
void EnvironmentLighting::Set() { DirectionalLight::SetAmbient(_color); }
void EnvironmentLighting::OnDestroyed() {
    // Without a start no light was saved, and the default white would be set.
    if (_isSet) DirectionalLight::SetAmbient(_originalAmbient);
}

void EnvironmentParticle::Setup(const Color& startColor) {
    if (_particles.empty()) CollectParticle();
    for (const auto& particle : _particles) {
        if (particle) particle->SetStartColor(startColor);
    }
}
void EnvironmentParticle::CollectParticle() {
    _particles = GetSceneObject()->GetComponentsInChildren<ParticleSystem>(true);
}

}  // namespace game::ui
