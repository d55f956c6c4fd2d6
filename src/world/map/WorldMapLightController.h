#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/math/Color.h"
#include "platform/physics/Collider.h"

namespace platform {
class DirectionalLight;
class Material;
class ParticleSystem;
}  // namespace platform

namespace game::world {

// The light of one area; its box says where. Changes blend.
class WorldMapAreaLightController final : public Component {
public:
    float TransitionDuration() const { return _transitionDuration; }
    void ChangeLightColor(const Ptr<DirectionalLight>& light);
    void ResetToDefaultColor(const Color& color, float intensity);
    void StopChangeLightColor() { _isChanging = false; }
    void ChangeLightImmediately(const Ptr<DirectionalLight>& light);

protected:
    void OnUpdate() override;

private:
    void Blend(const Color& color, float intensity);

    Serialized<Color> _color{"color", Color::White};
    Serialized<float> _intensity{"intensity", 0.8f};
    Serialized<float> _transitionDuration{"transitionDuration", 1.0f};  // seconds
    Ptr<DirectionalLight> _directionalLight;
    bool _isChanging = false;
    Color _initialColor, _targetColor;
    float _initialIntensity = 0, _targetIntensity = 0;
    float _elapsedTime = 0;
};

// Particles that are seen only where an area has a light of its own.
class WorldMapLightEffect final : public Component {
public:
    const std::vector<Ptr<ParticleSystem>>& ParticleSystems() const { return _particleSystems; }

protected:
    void OnCreated() override;

private:
    std::vector<Ptr<ParticleSystem>> _particleSystems;
};

// Fades them, by how much of their look is there.
class WorldMapLightEffectController final : public Component {
public:
    void Init(std::vector<Ptr<ParticleSystem>> particleSystems);
    void StartFadeIn() { StartFade(1); }
    void StartFadeOut() { StartFade(0); }
    void UpdateParticleAlpha(float duration);
    void ChangeLightEffectImmediately();

private:
    void StartFade(float target);
    void SetAlpha(float alpha);

    std::vector<Ptr<ParticleSystem>> _particleSystems;
    float _alpha = 1, _initialAlpha = 1, _targetAlpha = 1;
    bool _isFading = false;
    float _elapsedTime = 0;
};

// Gives the sea the light of the area that the camera looks at.
class WorldMapLightController final : public Component {
public:
    bool IsInitialized() const { return static_cast<bool>(_directionalLight); }
    void Init(Ptr<DirectionalLight> directionalLight, const Vector3& point);
    void CheckAndSetLightController(const Vector3& point);  // once a frame
    void ChangeWorldMapLightImmediately(const Vector3& point);

private:
    Ptr<WorldMapAreaLightController> FindArea(const Vector3& point) const;

    Serialized<WorldMapLightEffectController> _worldMapLightEffectController{"worldMapLightEffectController",
                                                                             Optional};
    Ptr<DirectionalLight> _directionalLight;
    Color _defaultColor{0, 0, 0, 0};
    float _defaultIntensity = 0;
    Ptr<SceneObject> _currentTargetObject;
    Ptr<WorldMapAreaLightController> _currentAreaLightController;  // also after the view has left it
    std::vector<Ptr<WorldMapAreaLightController>> _lightControllers;
    std::vector<Ptr<BoxCollider>> _colliders;  // theirs
};

}  // namespace game::world
