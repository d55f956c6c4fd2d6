/*
 * Shows a skill behaviour as an effect together with motions of its owner. PrepareVisualizer loads
 * the effects, makes the visualizer and plays the first motion; PlayVisualizer then runs sound,
 * main motion and visualizer side by side; StopVisualizer lets the visualizer finish and destroys
 * its object. Scope guards do the cleaning up, so it also happens when a wait is cancelled or
 * throws.
 */
#include "battle/skills/Visualizer.h"

#include "battle/skills/CharacterVisualizers.h"
#include "battle/units/Character.h"
#include "framework/async/AsyncFlow.h"
#include "framework/settings/AnimationParam.h"
#include "ui/effects/EffectManager.h"

namespace game::battle {

using SkillBehaviorExecutorUtility::ScopeChecker;

Ref<ISkillBehaviorVisualizer> SkillBehaviorVisualizerFactory::CreateVisualizer(
    const SkillBehaviorVisualizerData& visualizerData) {
    using Type = data::SkillBehaviorVisualizerType;
    switch (visualizerData.Visual.Effect.VisualizerType) {
        case Type::Fixed:
        case Type::Default:
            return New<SkillBehaviorDefaultVisualizer>();
        case Type::Beam:
            return New<SkillBehaviorBeamVisualizer>();
        case Type::ThrowBomb:
            return New<SkillBehaviorThrowBombVisualizer>();
        case Type::Jump:
            return New<SkillBehaviorJumpVisualizer>();
        case Type::Fall:
            return New<SkillBehaviorFallVisualizer>();
        case Type::Wait:
            return New<SkillBehaviorWaitVisualizer>();
        case Type::Hide:
            return New<SkillBehaviorHideVisualizer>();
    }
    // The switch has no default, so a value without a case arrives here.
    throw ArgumentOutOfRangeException("VisualizerType");
}

Task<Ref<ISkillBehaviorVisualizer>> SkillBehaviorVisualizerUtility::PrepareVisualizer(
    SkillVisualizerDataRef visualizerData, Vector3 effectSize, Ptr<BaseCharacterController> controller,
    CancellationToken token) {
    // Loading comes first, so the effect of the first motion is covered too. The visualizer is
    // handed back after that motion has ended, which keeps Play from overlapping it.
    co_await PreloadEffect(visualizerData, token);
    auto visualizer = SkillBehaviorVisualizerFactory::CreateVisualizer(*visualizerData);
    visualizer->Prepare(visualizerData, effectSize, controller);
    const auto& visual = visualizerData->Visual;
    if (visual.IsValidPreCharacterMotion()) {
        co_await PlayWholeMotion(visual.PreCharacterMotionHash(), visual.PreCharacterMotionEffectName,
                                 visual.PreCharacterMotionEffectAnchorType, controller);
    }
    co_return visualizer;
}

Task<> SkillBehaviorVisualizerUtility::PreloadEffect(SkillVisualizerDataRef visualizerData,
                                                     CancellationToken token) {
    // Without an effect manager there is nothing to load, and preparing goes on.
    const auto effects = ui::EffectManager::GetInstance();
    if (!effects) co_return;
    // The coroutine's own copy of the shared pointer keeps this reference valid across the wait.
    const auto& visual = visualizerData->Visual;
    std::vector<Task<>> loads;
    for (const auto* name : {&visual.Effect.EffectName, &visual.CharacterMotionEffectName,
                             &visual.PreCharacterMotionEffectName, &visual.PostCharacterMotionEffectName}) {
        if (!name->empty())
            loads.push_back(wait::WithoutResult(effects->PreloadEffect(*name, {}, {}, token)));
    }
    co_await wait::All(std::move(loads));
}

Task<> SkillBehaviorVisualizerUtility::PlayVisualizer(std::optional<ui::EffectTarget> effectTarget,
                                                      Ptr<BaseCharacterController> controller,
                                                      Ptr<ISkillBehaviorVisualizer> visualizer,
                                                      SkillVisualizerDataRef visualizerData,
                                                      CancellationToken token) {
    // Without a target or an owner nothing happens at all: no sound and no last motion either.
    if (!effectTarget || !controller) co_return;
    const auto& visual = visualizerData->Visual;
    controller->PlaySe(visual.SoundEffectName);
    const auto motionEffect = StartMotion(visual, controller);
    // Guards run in reverse order: endMotion stops the main motion and starts the last one, then
    // this one ends the main motion's effect.
    const ScopeChecker endEffect([&] {
        if (motionEffect) motionEffect->Dispose();
    });
    const ScopeChecker endMotion([&] {
        // Tested anew, because the waits below lie between this and the test at the top.
        if (!controller) return;
        StopMotion(visual, controller);
        if (!visual.IsValidPostCharacterMotion()) return;
        // A guard cannot await, so the last motion goes on by itself. It gets no token and
        // therefore also plays after a cancellation.
        AsyncFlow::Run(PlayWholeMotion(visual.PostCharacterMotionHash(), visual.PostCharacterMotionEffectName,
                                       visual.PostCharacterMotionEffectAnchorType, controller));
    });
    co_await visualizer->Play(*effectTarget, token);
    // Playing lasts as long as the longer of the two; leaving earlier would make the guard cut the
    // motion's effect short.
    if (motionEffect) co_await motionEffect->WaitForCompletion(token);
}

// ---- Motions of the owner

Ref<SafeEffectDisposable> SkillBehaviorVisualizerUtility::PlayEffect(
    const std::string& motionEffectName, Anchor anchorType, const Ptr<BaseCharacterController>& controller) {
    if (motionEffectName.empty()) return nullptr;
    // The lambda copies the name, anchor and controller, so it does not depend on the caller's
    // references if it runs later.
    return SafeEffectDisposable::CreateSafeEffect([=](CancellationToken token) {
        return controller->PlayAttach(motionEffectName, anchorType, ui::EffectType::Object, {}, {}, token);
    });
}

Ref<SafeEffectDisposable> SkillBehaviorVisualizerUtility::StartMotion(
    const data::SkillBehaviorVisualDefinition& visual, const Ptr<BaseCharacterController>& controller) {
    // With no main motion its effect is not shown either, even if one is named.
    if (!visual.IsValidCharacterMotion() && !visual.UseCharacterUniqueMotion &&
        !visual.IsCharacterMotionContinuously) {
        return nullptr;
    }
    auto motionEffect =
        PlayEffect(visual.CharacterMotionEffectName, visual.CharacterMotionEffectAnchorType, controller);
    const auto motion = controller->MotionPresenter();
    // The effect has begun by now and is returned, so an owner without a motion presenter still
    // shows it.
    if (!motion) return motionEffect;
    // Clears what an earlier behaviour may have left set; a leftover AttackKeepEnd, for instance,
    // could end the new motion at once.
    for (const int trigger :
         {AnimationParam::TriggerHash_Kyorokyoro, AnimationParam::TriggerHash_AttackKeep,
          AnimationParam::TriggerHash_SkillUnique, AnimationParam::TriggerHash_AttackKeepEnd,
          AnimationParam::TriggerHash_SkillUniqueEnd}) {
        motion->ResetMotionTrigger(trigger);
    }
    // The three kinds do not exclude each other; a visual may ask for several.
    if (visual.IsValidCharacterMotion()) motion->PlayMotion(visual.CharacterMotionHash());
    if (visual.IsCharacterMotionContinuously)
        motion->SetMotionTrigger(AnimationParam::TriggerHash_AttackKeep);
    if (visual.UseCharacterUniqueMotion) motion->SetMotionTrigger(AnimationParam::TriggerHash_SkillUnique);
    return motionEffect;
}

// A plain motion runs out by itself.
void SkillBehaviorVisualizerUtility::StopMotion(const data::SkillBehaviorVisualDefinition& visual,
                                                const Ptr<BaseCharacterController>& controller) {
    const auto motion = controller->MotionPresenter();
    if (!motion) return;
    if (visual.IsCharacterMotionContinuously) {
        motion->SetMotionTrigger(AnimationParam::TriggerHash_AttackKeepEnd);
    }
    if (visual.UseCharacterUniqueMotion) {
        // Withdraws a start that has not been taken up yet, so that it cannot follow the end.
        motion->ResetMotionTrigger(AnimationParam::TriggerHash_SkillUnique);
        motion->SetMotionTrigger(AnimationParam::TriggerHash_SkillUniqueEnd);
    }
}

// Name and controller are taken by value because the last motion runs on after PlayVisualizer has
// let go of its data.
Task<> SkillBehaviorVisualizerUtility::PlayWholeMotion(int motionHash, std::string motionEffectName,
                                                       Anchor anchorType,
                                                       Ptr<BaseCharacterController> controller) {
    const auto motion = controller->MotionPresenter();
    // Unlike in StartMotion, no presenter means no effect: here the effect lives exactly as long
    // as the motion is waited for.
    if (!motion) co_return;
    const auto effect = PlayEffect(motionEffectName, anchorType, controller);
    const ScopeChecker end([&] {
        if (effect) effect->Dispose();
    });
    co_await motion->WaitPlayMotion(motionHash);
}

// ---- The end

void SkillBehaviorVisualizerUtility::StopVisualizer(Ref<ISkillBehaviorVisualizer> visualizer,
                                                    Ptr<SceneObject> sceneObject, bool ignoreStopAnimation) {
    // The visualizer is moved into the coroutine, which keeps it until Stop is through, so the
    // caller may drop its own reference.
    AsyncFlow::Run(Stop(std::move(visualizer), std::move(sceneObject), ignoreStopAnimation));
}

Task<> SkillBehaviorVisualizerUtility::Stop(Ref<ISkillBehaviorVisualizer> visualizer,
                                            Ptr<SceneObject> sceneObject, bool immediately) {
    // Comes first, so that the visualizer's Stop is called on the main thread wherever the request
    // came from.
    co_await wait::MainThread();
    // Destroys the object after the visualizer has stopped, and also when there is none or its
    // Stop throws.
    const ScopeChecker end([&] {
        if (sceneObject) Destroy(sceneObject);
    });
    if (visualizer) co_await visualizer->Stop(immediately);
}

}  // namespace game::battle
