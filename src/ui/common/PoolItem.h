#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"

namespace platform {
class Animator;
class ParticleSystem;
}  // namespace platform

namespace game::ui {

// An object that is used again and again; the source of a pool is one itself.
struct IPoolItem {
    virtual ~IPoolItem() = default;
    virtual Ptr<IPoolItem> Create(Ptr<SceneObject> parent) = 0;  // a copy, with the source's place
    virtual void Spawn() = 0;                                    // it is taken from the pool
    virtual void Release() = 0;                                  // it is back
    virtual void Destroy() = 0;
    virtual Ptr<SceneObject> PooledObject() const = 0;
};

class SceneObjectPoolItem final : public Component, public Implements<IPoolItem> {
public:
    Ptr<IPoolItem> Create(Ptr<SceneObject> parent) override;
    void Spawn() override;
    void Release() override;
    void Destroy() override;
    Ptr<SceneObject> PooledObject() const override { return GetSceneObject(); }
};

// An effect: it comes back as fast as it was made.
class FxPoolItem final : public Component, public Implements<IPoolItem> {
public:
    Ptr<IPoolItem> Create(Ptr<SceneObject> parent) override;
    void Spawn() override;
    void Release() override;
    void Destroy() override;
    Ptr<SceneObject> PooledObject() const override { return GetSceneObject(); }

    void SetSpeed(float speed);
    void SetWriteDefaultValuesOnDisable(bool writes);

private:
    void Collect();

    std::vector<Ptr<Animator>> _animators;
    std::vector<Ptr<ParticleSystem>> _particleSystems;
    float _defaultSpeed = 1;
};

}  // namespace game::ui
