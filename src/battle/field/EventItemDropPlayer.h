#pragma once

#include "framework/async/Cancellation.h"
#include "platform/particle/ParticleSystem.h"

namespace game::ui {
class EffectManager;
struct ISystemSePlayer;
}  // namespace game::ui

namespace game::battle {

class FieldItemController;

// Tells of each living particle of a system, once a frame, after all updates.
class ParticleEventHandler : public CancellationComponent {
protected:
    void OnLateUpdate() override;
    virtual void OnParticleUpdate(const Particle& particle) {}
    const Ptr<ParticleSystem>& UpdateParticle() const { return _updateParticle; }

private:
    Serialized<ParticleSystem> _updateParticle{"updateParticle"};
};

// In the effect that throws the items of an event: each of its particles becomes an item to look at, which
// is collected when the particle's time is over.
class EventItemDropPlayer final : public ParticleEventHandler {
public:
    void Initialize(const Ptr<FieldItemController>& item, int amount, Ptr<ui::ISystemSePlayer> sePlayer,
                    Ptr<ui::EffectManager> effectManager);

protected:
    void OnParticleUpdate(const Particle& particle) override;

private:
    struct ParticleInfo {
        Ptr<FieldItemController> Item;
        std::optional<Particle> BoundParticle;  // as it was when the item began to follow it
    };

    Ptr<FieldItemController> FindItem(const Particle& particle);
    Task<> Collect(Ptr<FieldItemController> item, float seconds);

    Serialized<std::vector<ParticleSystem>> _particleSystems{"particleSystems"};  // throw one for each item
    Ptr<SceneObject> _coinParent;
    Ptr<ui::ISystemSePlayer> _sePlayer;
    Ptr<ui::EffectManager> _effectManager;
    std::vector<ParticleInfo> _infos;
};

}  // namespace game::battle
