/*
 * Makes, shows, hides and destroys the copies that a pool hands out. Both kinds switch the scene
 * object on when it is taken and off when it is back. An effect also gathers its animators and
 * particle systems once, right after it was copied, so that a speed set by its user can be undone
 * on release.
 */
#include "ui/common/PoolItem.h"

#include "platform/animation/Animator.h"
#include "platform/particle/ParticleSystem.h"
#include "platform/template/Template.h"

namespace game::ui {

namespace {

const ComponentType<SceneObjectPoolItem> s_sceneObjectPoolItem;
const ComponentType<FxPoolItem> s_fxPoolItem;

void SetActive(const Component& item, bool active) {
    if (const auto object = item.GetSceneObject()) object->SetActive(active);
}

}  // namespace

Ptr<IPoolItem> SceneObjectPoolItem::Create(Ptr<SceneObject> parent) {
    return Clone(*GetSceneObject(), parent)->GetComponent<SceneObjectPoolItem>();
}
void SceneObjectPoolItem::Spawn() { SetActive(*this, true); }
void SceneObjectPoolItem::Release() { SetActive(*this, false); }
void SceneObjectPoolItem::Destroy() { platform::Destroy(GetSceneObject()); }

Ptr<IPoolItem> FxPoolItem::Create(Ptr<SceneObject> parent) {
    const auto item = Clone(*GetSceneObject(), parent)->GetComponent<FxPoolItem>();
    // Run on the copy, so that it holds its own parts and not the source's. Collect appends, so a
    // second run would list them twice.
    item->Collect();
    return item;
}
void FxPoolItem::Spawn() { SetActive(*this, true); }
void FxPoolItem::Release() {
    SetSpeed(_defaultSpeed);
    // Set before the object goes inactive, since it concerns what animators do when they are
    // disabled.
    SetWriteDefaultValuesOnDisable(true);
    SetActive(*this, false);
}
void FxPoolItem::Destroy() { platform::Destroy(GetSceneObject()); }

void FxPoolItem::Collect() {
    GetSceneObject()->Each([this](SceneObject& object) {
        const auto animator = object.GetComponent<Animator>();
        // A disabled animator is left out, so SetSpeed doesn't reach it later.
        if (animator && animator->IsEnabled()) _animators.push_back(animator);
        if (const auto particles = object.GetComponent<ParticleSystem>())
            _particleSystems.push_back(particles);
    });
    // One speed stands for the whole effect: the first animator's, else the first particle
    // system's, else 1.
    if (!_animators.empty()) {
        _defaultSpeed = _animators.front()->Speed();
    } else if (!_particleSystems.empty()) {
        _defaultSpeed = _particleSystems.front()->SimulationSpeed();
    }
}

void FxPoolItem::SetSpeed(float speed) {
    for (const auto& animator : _animators) {
        if (animator) animator->SetSpeed(speed);
    }
    for (const auto& particles : _particleSystems) {
        if (particles) particles->SetSimulationSpeed(speed);
    }
}
void FxPoolItem::SetWriteDefaultValuesOnDisable(bool writes) {
    for (const auto& animator : _animators) {
        if (animator) animator->SetWritesDefaultsOnDisable(writes);
    }
}

}  // namespace game::ui
