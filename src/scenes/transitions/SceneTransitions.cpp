/*
 * Registers the prefabs of the scene transitions by type and path, and plays those driven by an
 * animator. Several templates may share a type, and then the name picks one.
 * MovePageMaskTransition also keeps the screen covered for a minimum time: its begin notes when
 * the cover was complete, and its end waits for what is left.
 */
#include "scenes/transitions/SceneTransitions.h"

#include "platform/animation/Animator.h"
#include "platform/task/Time.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"

namespace game::scenes {

static const Template<MaskTransition> s_maskTransitions[]{
    Template<MaskTransition>{"SceneTransition/MaskTransition/MaskTransition"},
    Template<MaskTransition>{"SceneTransition/MaskTransition/MaskTransitionFI"},
    Template<MaskTransition>{"SceneTransition/MaskTransition/MaskTransitionGacha"},
};
static const Template<AnimationTransition> s_animationTransitions[]{
    Template<AnimationTransition>{"SceneTransition/AnimationTransition/AnimationTransition"},
    Template<AnimationTransition>{"SceneTransition/AnimationTransition/ResultTransition"},
};
static const Template<IntoDungeonTransition> s_intoDungeon{
    "SceneTransition/IntoDungeonTransition/IntoDungeonTransition"};
static const Template<TitleTransition> s_titleTransition{"SceneTransition/TitleTransition/TitleTransition"};
static const Template<TutorialTransition> s_tutorialTransitions[]{
    Template<TutorialTransition>{"SceneTransition/TutorialTransition/TutorialTransition"},
    Template<TutorialTransition>{"SceneTransition/TutorialTransition/TutorialTransition_1"},
    Template<TutorialTransition>{"SceneTransition/TutorialTransition/TutorialTransition_2"},
    Template<TutorialTransition>{"SceneTransition/TutorialTransition/TutorialTransition_3"},
};
static const Template<MovePageMaskTransition> s_movePage{
    "SceneTransition/MovePageMaskTransition/MovePageMaskTransition"};

Ptr<Animator> AnimatorTransition::QueryTransitionAnimator() {
    // Looked up at the first call and kept. While none is found, each call looks again.
    if (!_animator) _animator = GetComponent<Animator>();
    return _animator;
}

Task<> MovePageMaskTransition::OnTransition_Begin(Ptr<SceneBase> scene) {
    if (IsPlayFlag(PlayFlag::IgnorePlayBegin)) co_return;
    co_await AnimatorTransition::OnTransition_Begin(std::move(scene));
    // Taken after the animation was awaited, so the time it needs to appear doesn't count towards
    // the minimum.
    _coveredSince = Time::SinceStart();
}

Task<> MovePageMaskTransition::OnTransition_End(Ptr<SceneBase> scene) {
    if (IsPlayFlag(PlayFlag::IgnorePlayEnd)) co_return;
    // Emptied as it is read, so one begin makes for one wait. After a begin that was skipped there
    // is none, and the end plays at once.
    if (const auto since = std::exchange(_coveredSince, std::nullopt)) {
        // Covered at 10.00 and ended at 10.05 leaves 0.15 seconds to wait; after 0.2 seconds or
        // more there is no wait. The subtraction is done in double, before the result is narrowed.
        const float left = MinimumTime - static_cast<float>(Time::SinceStart() - *since);
        if (left > 0) co_await wait::Seconds(left);
    }
    co_await AnimatorTransition::OnTransition_End(std::move(scene));
}

}  // namespace game::scenes
