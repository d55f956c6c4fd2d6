#pragma once

#include "framework/Platform.h"
#include "platform/object/Event.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/ui/Rectangle.h"

namespace game::ui {

// Taps objects by code.
class EventSystemExecutor final : public Object {
public:
    // Or the nearest one above it that takes clicks.
    void ExecuteEventToObject(const Ptr<SceneObject>& target);
};

// Finds what is touched in a scene that is shown as a picture.
class RayCastExecutorOnRenderTexture final : public Object {
public:
    RayCastExecutorOnRenderTexture(Ptr<Rectangle> renderTexture, Ptr<Camera> renderCamera)
        : _renderTexture(std::move(renderTexture)), _renderCamera(std::move(renderCamera)) {}
    Ptr<SceneObject> GetRaycastHitObjectOnRenderTexture() const;

private:
    Ptr<Rectangle> _renderTexture;
    Ptr<Camera> _renderCamera;
};

// Tells when a particle of the system beside it meets something.
class ParticleCollideNotifier final : public Component, public IParticleListener {
public:
    Event<const Ptr<SceneObject>&>& OnParticleCollisionEvent() { return _collided; }
    void OnParticleCollided(const Ptr<SceneObject>& other) override { _collided.Raise(other); }

private:
    Event<const Ptr<SceneObject>&> _collided;
};

}  // namespace game::ui
