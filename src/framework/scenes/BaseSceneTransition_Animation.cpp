/*
 * Plays the covering and uncovering of the screen: PlayAnimation fires a trigger and waits until
 * the animator is in a state with the end tag. Begin and end share that path, each with its own
 * play info, and a play flag can skip either. An object that is not marked as created when it
 * starts destroys itself.
 */
#include "framework/scenes/BaseSceneTransition_Animation.h"

#include "framework/objects/ObjectUtility.h"
#include "platform/animation/Animator.h"

namespace game {

void BaseSceneTransition_Animation::SetPlayFlag(PlayFlag flags, bool val) {
    const int bits = static_cast<int>(flags);
    _playFlags = val ? _playFlags | bits : _playFlags & ~bits;
}

Task<> BaseSceneTransition_Animation::PlayAnimation(PlayInfo playInfo, int layerNo) {
    const auto animator = QueryTransitionAnimator();
    if (!animator || playInfo.IsEmpty()) co_return;

    const auto start = animator->CurrentState(layerNo);
    animator->SetTrigger(playInfo.StartTriggerName);
    // Leaving the start state is awaited first, because a start state that carries the end tag
    // itself would satisfy the second wait at once.
    co_await GetAppTask().WaitWhile([&] { return animator && animator->CurrentState(layerNo) == start; });
    co_await GetAppTask().WaitWhile(
        [&] { return animator && !animator->CurrentState(layerNo).IsTag(playInfo.EndTagName); });
}

Task<> BaseSceneTransition_Animation::OnTransition_Begin(Ptr<SceneBase> scene) {
    return IsPlayFlag(PlayFlag::IgnorePlayBegin) ? Task<>() : PlayAnimation(QueryPlayInfo_Begin(scene));
}
Task<> BaseSceneTransition_Animation::OnTransition_End(Ptr<SceneBase> scene) {
    return IsPlayFlag(PlayFlag::IgnorePlayEnd) ? Task<>() : PlayAnimation(QueryPlayInfo_End(scene));
}

void BaseSceneTransition_Animation::OnTransition_Destroy(SceneBase& scene) {
    if (IsAutoDestroy()) SafeDestroySceneObject(this);
}

void BaseSceneTransition_Animation::OnStarted() {
    if (!_isCreated) SafeDestroySceneObject(this);
}

}  // namespace game
