#pragma once

#include "battle/skills/ExecutorUtility.h"
#include "battle/units/SafeEffect.h"
#include "ui/effects/EffectSetup.h"

// How a behaviour of a skill is shown: an effect by its visualizer, and motions of the skill's owner.
namespace game::battle {

class BaseCharacterController;
using SkillVisualizerDataRef = std::shared_ptr<const SkillBehaviorVisualizerData>;

// Prepared, played and stopped once.
struct ISkillBehaviorVisualizer {
    virtual ~ISkillBehaviorVisualizer() = default;
    virtual void Prepare(SkillVisualizerDataRef visualizerData, const Vector3& size,
                         Ptr<BaseCharacterController> controller) = 0;
    virtual Task<> Play(ui::EffectTarget target, CancellationToken token) = 0;  // until there is no more
    virtual Task<> Stop(bool immediately) = 0;                                  // what it still shows
};

struct SkillBehaviorVisualizerFactory {
    static Ref<ISkillBehaviorVisualizer> CreateVisualizer(const SkillBehaviorVisualizerData& visualizerData);
};

struct SkillBehaviorVisualizerUtility {
    // Loads the effects and plays the owner's first motion to its end.
    static Task<Ref<ISkillBehaviorVisualizer>> PrepareVisualizer(SkillVisualizerDataRef visualizerData,
                                                                 Vector3 effectSize,
                                                                 Ptr<BaseCharacterController> controller,
                                                                 CancellationToken token);
    // Together with its sound and the owner's main motion and its effect. Its last motion begins however that
    // ends.
    static Task<> PlayVisualizer(std::optional<ui::EffectTarget> effectTarget,
                                 Ptr<BaseCharacterController> controller,
                                 Ptr<ISkillBehaviorVisualizer> visualizer,
                                 SkillVisualizerDataRef visualizerData, CancellationToken token);
    // Goes on by itself until the visual has faded out; then the object ends.
    static void StopVisualizer(Ref<ISkillBehaviorVisualizer> visualizer, Ptr<SceneObject> sceneObject,
                               bool ignoreStopAnimation);

private:
    using Anchor = data::EnumCharacterMotionEffectAnchorType;

    static Task<> PreloadEffect(SkillVisualizerDataRef visualizerData, CancellationToken token);
    static Ref<SafeEffectDisposable> PlayEffect(const std::string& motionEffectName, Anchor anchorType,
                                                const Ptr<BaseCharacterController>& controller);
    static Ref<SafeEffectDisposable> StartMotion(const data::SkillBehaviorVisualDefinition& visual,
                                                 const Ptr<BaseCharacterController>& controller);
    static void StopMotion(const data::SkillBehaviorVisualDefinition& visual,
                           const Ptr<BaseCharacterController>& controller);
    static Task<> PlayWholeMotion(int motionHash, std::string motionEffectName, Anchor anchorType,
                                  Ptr<BaseCharacterController> controller);
    static Task<> Stop(Ref<ISkillBehaviorVisualizer> visualizer, Ptr<SceneObject> sceneObject,
                       bool immediately);
};

}  // namespace game::battle
