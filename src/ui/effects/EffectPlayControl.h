/*
 * Steers one effect by its table entry. Elements are read through PlayInfo, which lets a bind's
 * element stand in for the entry's, so the rest of the class needn't know whether the effect is
 * bound. A waiting delay counts in the answers of IsAlive and IsPlaying, so an effect that hasn't
 * begun yet isn't taken for a finished one.
 */
#pragma once

#include <array>
#include <memory>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "ui/effects/EffectControlModuleParam.h"
#include "ui/effects/EffectExtensionModules.h"
#include "ui/effects/EffectSetup.h"

namespace game::ui {

// Has an effect behave as its entry in the table says: when it begins, where it stays, how it sounds, and
// when it ends.
class EffectControlModule_PlayInfo final : public CancellationObject,
                                           public Implements<IEffectControlModule> {
public:
    using PlayInfoRef = std::shared_ptr<const EffectPlayInfo>;  // keep the whole table
    using BindInfoRef = std::shared_ptr<const BindInfo>;        // of a bound effect; else none

    // playInfo must not be null, for PlayInfo reads it unchecked. bindInfo may be, and then the
    // entry's own elements count.
    EffectControlModule_PlayInfo(PlayInfoRef playInfo, BindInfoRef bindInfo,
                                 Ptr<IEffectController> effectController, std::optional<EffectTarget> target);

    EffectControlModuleParam& ModuleParam() override;
    float GetPlayTime(PlayTimeType type) const override;
    bool HasPlayTime(PlayTimeType type) const override;
    // Can add a reason to live but never takes one away. Being kept alive doesn't count in
    // IsPlaying, so an effect can be alive without playing.
    bool IsAlive(bool isAlive) const override { return isAlive || IsKeepAlive() || IsDelayPlaying(); }
    bool IsPlaying(bool isPlaying) const override { return isPlaying || IsDelayPlaying(); }

    void OnSetup() override;
    void OnSetParent(const Ptr<SceneObject>&, bool) override {}
    void OnDetachParent() override {}
    void OnPlay(std::function<void()> playFunc, bool playSe, CancellationToken cancellationToken) override;
    StopResultType OnStop() override;
    void OnPause() override {}
    void OnDiscard() override { OnDestroyed(); }
    void OnSetSpeed(float) override {}
    void OnFrame() override;
    void OnLateFrame() override;

    std::string GetOverridableKeyword(const std::string& keyword) const;

private:
    // The values are indices into _following and _Max is its size, so a new element goes before
    // _Max.
    enum VectorElementType { Position, Rotation, Scale, _Max };
    struct VectorElementInfo {
        // Not owned: the table behind _playInfo or _bindInfo has to outlive it.
        const VectorElement* element = nullptr;
        Ptr<Transform> bone;
        Vector3 localValue;  // before it was placed
        std::vector<std::pair<const EffectExtensionModuleInfo*, Ref<EffectExtensionModule_Base>>> modules;
    };
    enum class Reflected { Succeeded, Failed, BoneGone };

    // The bind's element counts when it says so.
    template <class Element>
    const Element& PlayInfo(Element EffectElements::*element) const {
        // The whole element is replaced, never merged field by field. A bind's Delay with Override
        // true and Enabled false gives a disabled delay even where the entry has one enabled.
        const bool isOverridden = _bindInfo && (_bindInfo->OverrideInfo.*element).Override;
        return isOverridden ? _bindInfo->OverrideInfo.*element : (*_playInfo).*element;
    }
    Ptr<IEffectController> Controller() const;
    Ptr<Transform> FindBone(std::string name) const;
    bool IsKeepAlive() const;
    // A source left in _delay after the wait would keep the effect alive and playing.
    bool IsDelayPlaying() const { return bool(_delay); }

    bool SetupVectorElement(VectorElementType type, const VectorElement& element);
    Reflected Reflect(VectorElementType type, VectorElementInfo& info, bool isSetup);
    Vector3 ExecuteModules(const VectorElementInfo& info, bool isSetup);
    void Apply(VectorElementType type, const VectorElementInfo& info, const Vector3& value,
               Transform& effect) const;

    // element is a reference, so it must stay valid for as long as the task reads it; one from
    // PlayInfo does while the module lives.
    Task<> DelayPlay(const DelayElement& element, std::function<void()> playFunc);
    void PlaybackTiming(const std::function<void()>& playFunc);
    void PlaySeSequence(const SeListElement& list, bool isEnabled, CancellationToken token);
    Task<> PlaySe(SeInfo sound, CancellationToken sequence, CancellationToken token);
    void PlayAnimationElement(const AnimationElement& element);
    void StopWhenOver();

    PlayInfoRef _playInfo;
    BindInfoRef _bindInfo;
    Ptr<IEffectController> _effectController;
    std::optional<EffectTarget> _target;
    std::array<std::optional<VectorElementInfo>, _Max> _following;
    CancellationTokenSource _delay{nullptr}, _sounds{nullptr};
    bool _isManuallyStop = false;
    bool _keepAliveOnce = false;          // until it has played
    double _playStartTime_RealTime = -1;  // of the first start
    float _playStartTime_GameTime = -1;
    std::unique_ptr<EffectControlModuleParam> _moduleParam;
};

}  // namespace game::ui
