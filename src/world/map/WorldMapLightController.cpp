/*
 * Blends one directional light between the looks of map areas as the point of view moves, and
 * fades particles in step with it. Init gathers the areas and has to come first; after that
 * CheckAndSetLightController picks the area under the point and starts a change when it differs
 * from the last one. The light itself is moved on by the OnUpdate of the area that started the
 * blend, while the particles move on only inside the check. All areas write to the same light, so
 * the old area's blend is stopped before a new area takes over.
 */
#include "world/map/WorldMapLightController.h"

#include "framework/core/TimeEx.h"
#include "platform/camera/Renderer.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/template/Template.h"

namespace game::world {

static const ComponentType<WorldMapAreaLightController> s_areaLightControllerType;
static const ComponentType<WorldMapLightEffect> s_lightEffectType;
static const ComponentType<WorldMapLightEffectController> s_lightEffectControllerType;
static const ComponentType<WorldMapLightController> s_lightControllerType;

// ---- One area

void WorldMapAreaLightController::ChangeLightColor(const Ptr<DirectionalLight>& light) {
    // The first light handed in is kept; a later call with another one does not replace it.
    if (!_directionalLight) _directionalLight = light;
    Blend(_color, _intensity);
}
void WorldMapAreaLightController::ResetToDefaultColor(const Color& color, float intensity) {
    Blend(color, intensity);
}
void WorldMapAreaLightController::ChangeLightImmediately(const Ptr<DirectionalLight>& light) {
    if (!_directionalLight) _directionalLight = light;
    if (!_directionalLight) return;
    _directionalLight->SetColor(_color);
    _directionalLight->SetIntensity(_intensity);
}

// Starts from what the light shows now, not from the last target, so a change in the middle of a
// blend goes on without a jump.
void WorldMapAreaLightController::Blend(const Color& color, float intensity) {
    if (!_directionalLight) return;
    _initialColor = _directionalLight->GetColor();
    _initialIntensity = _directionalLight->Intensity();
    _targetColor = color;
    _targetIntensity = intensity;
    _elapsedTime = 0;
    _isChanging = true;
}

void WorldMapAreaLightController::OnUpdate() {
    if (!_isChanging || !_directionalLight) return;
    _elapsedTime += TimeEx::GameDeltaTime();
    // A duration of zero or less ends the blend in this frame and avoids the division. With
    // duration 1, 0.25 seconds gone and an intensity going from 0.8 to 0.4, t is 0.25 and the
    // light gets 0.7.
    const float t = _transitionDuration > 0 ? Maths::Clamp01(_elapsedTime / _transitionDuration) : 1;
    _isChanging = t < 1;
    _directionalLight->SetColor(_isChanging ? Color::Lerp(_initialColor, _targetColor, t) : _targetColor);
    _directionalLight->SetIntensity(_initialIntensity + (_targetIntensity - _initialIntensity) * t);
}

// ---- Effects

void WorldMapLightEffect::OnCreated() {
    // Filled once, here; WorldMapLightController::Init copies this list, so it has to be ready by
    // then.
    _particleSystems = GetSceneObject()->GetComponentsInChildren<ParticleSystem>();
}

void WorldMapLightEffectController::Init(std::vector<Ptr<ParticleSystem>> particleSystems) {
    _particleSystems = std::move(particleSystems);
    // The first system's alpha stands for all of them; without systems the value stays as it was.
    if (!_particleSystems.empty()) _alpha = _particleSystems.front()->StartColor().a;
    _initialAlpha = _alpha;
}
void WorldMapLightEffectController::StartFade(float target) {
    _elapsedTime = 0;
    _targetAlpha = target;
    // A fade turned around halfway starts from the alpha reached, say 0.6, and still takes the
    // full duration.
    _initialAlpha = _alpha;
    _isFading = true;
}
void WorldMapLightEffectController::UpdateParticleAlpha(float duration) {
    if (!_isFading || _particleSystems.empty()) return;
    _elapsedTime += TimeEx::GameDeltaTime();
    const float t = duration > 0 ? Maths::Clamp01(_elapsedTime / duration) : 1;
    _isFading = t < 1;
    SetAlpha(_initialAlpha + (_targetAlpha - _initialAlpha) * t);
}
void WorldMapLightEffectController::ChangeLightEffectImmediately() {
    // Without this a fade still under way would overwrite the full alpha on the next update.
    _isFading = false;
    SetAlpha(1);
}
void WorldMapLightEffectController::SetAlpha(float alpha) {
    _alpha = alpha;
    for (const auto& particles : _particleSystems) {
        if (particles) particles->SetStartColor(particles->StartColor().WithAlpha(alpha));
    }
}

// ---- The whole map

void WorldMapLightController::Init(Ptr<DirectionalLight> directionalLight, const Vector3& point) {
    _directionalLight = std::move(directionalLight);
    if (!_directionalLight) return;
    // Read before any area has touched the light, as this is the look that is restored outside the
    // areas.
    if (_defaultColor == Color()) {
        _defaultColor = _directionalLight->GetColor();
        _defaultIntensity = _directionalLight->Intensity();
    }
    // An area without a box can't be found by place and is left out. Both lists grow together, so
    // one index fits an area and its box.
    for (const auto& area : GetSceneObject()->GetComponentsInChildren<WorldMapAreaLightController>()) {
        const auto box = area->GetComponent<BoxCollider>();
        if (!box) continue;
        _lightControllers.push_back(area);
        _colliders.push_back(box);
    }
    if (_lightControllers.empty()) return;
    std::vector<Ptr<ParticleSystem>> particles;
    for (const auto& effect : GetSceneObject()->GetComponentsInChildren<WorldMapLightEffect>())
        particles.insert(particles.end(), effect->ParticleSystems().begin(), effect->ParticleSystems().end());
    if (_worldMapLightEffectController) _worldMapLightEffectController->Init(std::move(particles));
    ChangeWorldMapLightImmediately(point);
}

// Height is ignored by testing at the box's own centre height: for a box centred at (10, 3, 10)
// with extents of 5, the point (12, 40, 8) is tested as (12, 3, 8) and lies inside. Where boxes
// overlap, the first in the list wins. A box that is gone yields empty bounds, which the test of
// the extents turns away.
Ptr<WorldMapAreaLightController> WorldMapLightController::FindArea(const Vector3& point) const {
    for (size_t i = 0; i < _colliders.size(); ++i) {
        const Bounds box = _colliders[i] ? _colliders[i]->WorldBounds() : Bounds();
        if (box.extents.x > 0 && box.Contains({point.x, box.center.y, point.z})) return _lightControllers[i];
    }
    return nullptr;
}

void WorldMapLightController::CheckAndSetLightController(const Vector3& point) {
    if (_lightControllers.empty()) return;
    const auto area = FindArea(point);
    const auto object = area ? area->GetSceneObject() : nullptr;
    const auto effects = Ptr<WorldMapLightEffectController>(_worldMapLightEffectController);
    if (area && object != _currentTargetObject) {
        if (_currentAreaLightController) _currentAreaLightController->StopChangeLightColor();
        area->ChangeLightColor(_directionalLight);
        if (effects) effects->StartFadeIn();
        _currentAreaLightController = area;
    } else if (!area && _currentTargetObject) {
        // The area just left runs the blend back to the default, so it stays the current one, and
        // its duration also times the fade-out.
        _currentAreaLightController->ResetToDefaultColor(_defaultColor, _defaultIntensity);
        if (effects) effects->StartFadeOut();
    }
    // Remembering the object, or null outside, makes each change start once and not again every
    // frame.
    _currentTargetObject = object;
    if (_currentAreaLightController && effects)
        effects->UpdateParticleAlpha(_currentAreaLightController->TransitionDuration());
}

void WorldMapLightController::ChangeWorldMapLightImmediately(const Vector3& point) {
    if (!_directionalLight) return;
    const auto area = FindArea(point);
    if (!area) {
        // The view itself may still be in its area, as after a picture of another place: it enters it anew.
        if (_currentAreaLightController) _currentAreaLightController->StopChangeLightColor();
        // The light jumps to the default, but the particles only begin to fade here; later calls
        // of CheckAndSetLightController carry that on.
        if (std::exchange(_currentTargetObject, nullptr) && _worldMapLightEffectController)
            _worldMapLightEffectController->StartFadeOut();
        _directionalLight->SetColor(_defaultColor);
        _directionalLight->SetIntensity(_defaultIntensity);
        return;
    }
    // Already in this area: a blend towards its light may still be running and is left to finish.
    if (area->GetSceneObject() == _currentTargetObject) return;
    if (_currentAreaLightController) _currentAreaLightController->StopChangeLightColor();
    _currentTargetObject = area->GetSceneObject();
    _currentAreaLightController = area;
    area->ChangeLightImmediately(_directionalLight);
    if (_worldMapLightEffectController) _worldMapLightEffectController->ChangeLightEffectImmediately();
}

}  // namespace game::world
