/*
 * Takes the place of a visible effect where a test needs an IEffectController but no picture. One
 * flag is its whole state: it is set from construction, Stop clears it, and IsPlaying and IsAlive
 * both read it. The other answers are fixed, and every pointer handed out is null.
 */
#pragma once

#include "platform/object/Implements.h"
#include "ui/effects/EffectController.h"

namespace game::ui {

// An effect that nobody sees; it plays until it is stopped.
struct SilentEffect : Implements<IEffectController> {
    bool isPlaying = true;
    Event<> ended;

    std::string UniqueId() const override { return "effect"; }
    bool IsValidEffect() const override { return true; }
    float ElapsedTime() const override { return 0; }
    float ElapsedTimeRate() const override { return 0; }
    bool IsPlaying() const override { return isPlaying; }
    bool IsAlive() const override { return isPlaying; }
    Ptr<IEffectControlModule> ControlModule() const override { return nullptr; }
    Ptr<IEffectSeController> SeController() const override { return nullptr; }
    // Leaves the flag alone, so an effect that was stopped stays stopped.
    void Play(bool, CancellationToken) override {}
    void Stop(bool) override { isPlaying = false; }
    void Pause() override {}
    Ptr<ParticleSystem> MainParticle() const override { return nullptr; }
    Ptr<Animator> AnimationDriver() const override { return nullptr; }
    Ptr<BaseVolume> PostEffect() const override { return nullptr; }
    Ptr<SceneObject> Node() const override { return nullptr; }
    int AnimationLayer() const override { return 0; }
    void SetAnimationLayer(int) override {}
    void SetParent(const Ptr<SceneObject>&, bool) override {}
    void DetachParent() override {}
    void SetSpeed(EffectSpeedType, float) override {}
    bool IsDecreaseParticlePriority() const override { return false; }
    void SetDecreaseParticlePriority(bool) override {}
    // The action is dropped and not run, so nothing should wait for it.
    void DelayAction(float, TimeMode, std::function<void()>, CancellationToken) override {}
    void SetLayer(int) override {}
    // Hands out the member itself; a test may raise it through ended.
    Event<>& OnDestroyEvent() override { return ended; }
};

}  // namespace game::ui
