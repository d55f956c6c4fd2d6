#pragma once

#include "platform/object/Implements.h"
#include "platform/scene/SceneObject.h"
#include "ui/effects/EffectInfo.h"

namespace game::world {

// An effect that plays until it is stopped.
class SomeEffect final : public Object, public Implements<ui::IEffectController> {
public:
    bool isPlaying = true;
    bool isCut = false;  // stopped at once
    Event<> ended;

    std::string UniqueId() const override { return "effect"; }
    bool IsValidEffect() const override { return true; }
    float ElapsedTime() const override { return 0; }
    float ElapsedTimeRate() const override { return 0; }
    bool IsPlaying() const override { return isPlaying; }
    bool IsAlive() const override { return isPlaying; }
    Ptr<ui::IEffectControlModule> ControlModule() const override { return nullptr; }
    Ptr<ui::IEffectSeController> SeController() const override { return nullptr; }
    void Play(bool, CancellationToken) override {}
    void Stop(bool immediate) override {
        isCut = isPlaying && immediate;
        isPlaying = false;
    }
    void Pause() override {}
    Ptr<ParticleSystem> MainParticle() const override { return nullptr; }
    Ptr<Animator> AnimationDriver() const override { return nullptr; }
    Ptr<ui::BaseVolume> PostEffect() const override { return nullptr; }
    Ptr<SceneObject> Node() const override { return nullptr; }
    int AnimationLayer() const override { return 0; }
    void SetAnimationLayer(int) override {}
    void SetParent(const Ptr<SceneObject>&, bool) override {}
    void DetachParent() override {}
    void SetSpeed(ui::EffectSpeedType, float) override {}
    bool IsDecreaseParticlePriority() const override { return false; }
    void SetDecreaseParticlePriority(bool) override {}
    void DelayAction(float, TimeMode, std::function<void()>, CancellationToken) override {}
    void SetLayer(int) override {}
    Event<>& OnDestroyEvent() override { return ended; }
};

}  // namespace game::world
