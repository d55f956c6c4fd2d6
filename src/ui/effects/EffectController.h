#pragma once

#include <functional>
#include <memory>
#include <string>

#include "framework/async/AppTask.h"
#include "platform/object/Event.h"
#include "platform/record/Enum.h"

namespace platform {
class Animator;
class ParticleSystem;
class SceneObject;
}  // namespace platform

namespace game::ui {

class BaseVolume;
class EffectControlModuleParam;
struct EffectTarget;

// Whose speed an effect follows.
ENUM(EffectType, None, Game, Object, UI, _Max);
// Its speed is the product of the three.
enum class EffectSpeedType { Master, Layer, Individual, _Max };
ENUM(PlayTimeType, None, RealTime, GameTime);
enum class StopResultType { Default, ForceImmediate };

struct PlaySeInfo {
    std::string CueName;
    bool ForcedLoop = false;
    bool EffectDestroyedWithStop = false;
};

// The sounds of one effect.
struct IEffectSeController {
    virtual ~IEffectSeController() = default;
    virtual void PlaySe(const PlaySeInfo& info, CancellationToken cancellationToken = {}) = 0;
    virtual void Stop() = 0;
    virtual void EndLoop() = 0;
};

// What one effect does besides being played: delays, sounds, what it follows.
struct IEffectControlModule {
    virtual ~IEffectControlModule() = default;
    virtual EffectControlModuleParam& ModuleParam() = 0;
    virtual float GetPlayTime(PlayTimeType type) const = 0;
    virtual bool HasPlayTime(PlayTimeType type) const = 0;
    // The controller's own answer goes in, the one that counts comes out.
    virtual bool IsAlive(bool isAlive) const = 0;
    virtual bool IsPlaying(bool isPlaying) const = 0;

    virtual void OnSetup() = 0;  // at the end of a successful one
    virtual void OnSetParent(const Ptr<SceneObject>& parent, bool worldPositionStays) = 0;  // before it
    virtual void OnDetachParent() = 0;
    // Decides when, and whether, to run the play function.
    virtual void OnPlay(std::function<void()> playFunc, bool playSe, CancellationToken cancellationToken) = 0;
    virtual StopResultType OnStop() = 0;
    virtual void OnPause() = 0;
    virtual void OnDiscard() = 0;
    virtual void OnSetSpeed(float speed) = 0;
    virtual void OnFrame() = 0;
    virtual void OnLateFrame() = 0;
};

// Drives one effect's root object, and destroys itself with it when the effect is over.
struct IEffectController {
    virtual ~IEffectController() = default;
    virtual std::string UniqueId() const = 0;  // empty before its set-up
    virtual bool IsValidEffect() const = 0;
    virtual float ElapsedTime() const = 0;
    virtual float ElapsedTimeRate() const = 0;  // 0 to 1 for one pass
    virtual bool IsPlaying() const = 0;
    virtual bool IsAlive() const = 0;  // there is still something to see
    virtual Ptr<IEffectControlModule> ControlModule() const = 0;
    virtual Ptr<IEffectSeController> SeController() const = 0;

    virtual void Play(bool playSe = true, CancellationToken cancellationToken = {}) = 0;
    virtual void Stop(bool immediate = false) = 0;
    virtual void Pause() = 0;

    virtual Ptr<ParticleSystem> MainParticle() const = 0;
    virtual Ptr<Animator> AnimationDriver() const = 0;
    virtual Ptr<BaseVolume> PostEffect() const = 0;
    virtual Ptr<SceneObject> Node() const = 0;
    virtual int AnimationLayer() const = 0;
    virtual void SetAnimationLayer(int layer) = 0;

    // Without keeping its place it lies at the parent's.
    virtual void SetParent(const Ptr<SceneObject>& parent, bool worldPositionStays = false) = 0;
    virtual void DetachParent() = 0;
    virtual void SetSpeed(EffectSpeedType type, float speed) = 0;
    void SetSpeed(float speed) { SetSpeed(EffectSpeedType::Individual, speed); }
    virtual bool IsDecreaseParticlePriority() const = 0;
    virtual void SetDecreaseParticlePriority(bool decrease) = 0;
    virtual void DelayAction(float seconds, TimeMode timeMode, std::function<void()> action,
                             CancellationToken cancellationToken = {}) = 0;
    virtual void SetLayer(int layer) = 0;
    virtual Event<>& OnDestroyEvent() = 0;
};

// The same component at its beginning.
struct IEffectSetupper {
    virtual ~IEffectSetupper() = default;
    // False when there is nothing to play. Multi: of several assets, all are played. The alive check takes
    // the place of the controller's own.
    virtual bool Setup(const std::string& uniqueId, bool multi,
                       std::function<void(const std::string& uniqueId)> onStop,
                       std::function<bool()> isAliveFunc, Ptr<IEffectControlModule> module) = 0;
};

// Something that a caller hands through to the provider, which knows its type.
using EffectProviderParam = std::shared_ptr<const void>;

// Knows the game's effects by name.
struct IEffectControlProvider {
    virtual ~IEffectControlProvider() = default;
    virtual Ref<IEffectControlModule> CreateModule(const std::string& effectName,
                                                   const Ptr<IEffectController>& controller,
                                                   const std::optional<EffectTarget>& target,
                                                   const EffectProviderParam& providerParam) = 0;
    virtual std::optional<std::string> GetEffectPath(const std::string& effectName,
                                                     const EffectProviderParam& providerParam) = 0;
};

inline bool IsNullOrInvalidEffect(const Ptr<IEffectController>& controller) {
    return !controller || !controller->IsValidEffect();
}

}  // namespace game::ui
