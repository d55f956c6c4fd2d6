/*
 * Declares the component that plays the parts of an effect and the one that holds its sounds.
 * Setup has to come before Play, since it finds the parts and stores the control module. After
 * that the update overrides drive the module frame by frame, and a subclass can swap all parts for
 * a volume by overriding GetVolume.
 */
#pragma once

#include <array>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectController.h"
#include "ui/effects/Volumes.h"

namespace game::ui {

// Plays what an effect is made of: its particles, its animation, or an effect over the whole picture. When
// nothing of it is left, it destroys its object.
class EffectController : public CancellationComponent, public Implements<IEffectController, IEffectSetupper> {
public:
    using IEffectController::SetSpeed;

    // onStop gets uniqueId when the effect destroys itself. An empty isAliveFunc selects IsAlive,
    // while one that is given replaces it, module included. False means that no part was found.
    bool Setup(const std::string& uniqueId, bool multi, std::function<void(const std::string&)> onStop,
               std::function<bool()> isAliveFunc, Ptr<IEffectControlModule> module) override;

    std::string UniqueId() const override { return _uniqueId; }
    // Object::IsAlive is named in full because this class's own IsAlive asks whether the effect
    // still runs, not whether the component exists.
    bool IsValidEffect() const override { return Object::IsAlive() && GetSceneObject(); }
    float ElapsedTime() const override;
    float ElapsedTimeRate() const override;
    bool IsPlaying() const override;
    bool IsAlive() const override;
    Ptr<IEffectControlModule> ControlModule() const override { return _controlModule; }
    Ptr<IEffectSeController> SeController() const override;

    // Without a control module both arguments go unused: the parts start at once and no sound is
    // requested.
    void Play(bool playSe = true, CancellationToken cancellationToken = {}) override;
    void Stop(bool immediate = false) override;
    void Pause() override;  // the particles

    Ptr<ParticleSystem> MainParticle() const override;
    Ptr<Animator> AnimationDriver() const override { return _animator; }
    Ptr<BaseVolume> PostEffect() const override { return _volume; }
    Ptr<SceneObject> Node() const override { return GetSceneObject(); }
    int AnimationLayer() const override { return _animationLayer; }
    // Picks the layer whose state ElapsedTime and ElapsedTimeRate read; it does not change what
    // the animator plays.
    void SetAnimationLayer(int layer) override { _animationLayer = layer; }

    void SetParent(const Ptr<SceneObject>& parent, bool worldPositionStays = false) override;
    void DetachParent() override;
    void SetSpeed(EffectSpeedType type, float speed) override;
    // Whether the animation says how far the effect is, and not the particles.
    bool IsDecreaseParticlePriority() const override { return _isDecreaseParticlePriority; }
    // Makes no difference while the effect has particles alone, which then still decide.
    void SetDecreaseParticlePriority(bool decrease) override { _isDecreaseParticlePriority = decrease; }
    void DelayAction(float seconds, TimeMode timeMode, std::function<void()> action,
                     CancellationToken cancellationToken = {}) override;
    void SetLayer(int layer) override;
    Event<>& OnDestroyEvent() override { return _onDestroyEvent; }

protected:
    virtual Ptr<BaseVolume> GetVolume() const { return nullptr; }  // takes the place of all other parts

    void OnUpdate() override;
    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    enum class PlayingType { None, Play, InactivePlay };  // the last waits until its object is active

    bool CollectParts();
    void PlayParts();
    void PlayParticles();
    bool IsLedByParticles() const;
    bool ArePartsPlaying() const;
    bool ArePartsAlive() const;
    Task<> DestroyAfterLife(std::function<bool()> isAliveFunc, CancellationToken token);
    void Destroy();
    void EndVolume();

    std::string _uniqueId;
    std::function<void(const std::string&)> _onStop;
    Event<> _onDestroyEvent;
    bool _isDestroyed = false;
    // Holds the task begun in Setup that waits for the end of the effect and then calls Destroy.
    AsyncFlow::CancellableTaskTokenSource _aliveWatch;
    Ref<IEffectControlModule> _controlModule;
    // SetSpeed multiplies these factors into _finalSpeed, so 2, 0.5 and 1 give 1.
    std::array<float, size_t(EffectSpeedType::_Max)> _speedLayer{1, 1, 1};
    float _finalSpeed = 1;

    std::vector<Ptr<ParticleSystem>> _particles;
    Ptr<Animator> _animator;
    Ptr<BaseVolume> _volume;
    AutoReleaseHandle _volumePlayback;
    bool _isMulti = false;  // every particle system is played by itself
    // Tells an effect that was stopped from one that was never played, since _playingType is None
    // in both cases.
    bool _isStopped = false;
    PlayingType _playingType = PlayingType::None;
    int _animationLayer = 0;
    bool _isDecreaseParticlePriority = false;
};

// The sounds of an effect; they end with it.
class EffectSeController final : public CancellationComponent, public Implements<IEffectSeController> {
public:
    void PlaySe(const PlaySeInfo& info, CancellationToken cancellationToken = {}) override;
    void Stop() override;
    void EndLoop() override;

protected:
    void OnDestroyed() override;

private:
    static Task<> Request(Ptr<EffectSeController> self, PlaySeInfo info, CancellationToken token);

    // Handles stay here after their sounds have ended, until Stop or destruction clears the list.
    std::vector<PlaybackSeHandlerRef> _playingInfos;
};

}  // namespace game::ui
