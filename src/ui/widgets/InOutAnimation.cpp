/*
 * Plays the "In" and "Out" states of an animator and offers tasks that wait for them. The Play
 * methods start a state and return at once; In, Out and Hide start one through them and then poll
 * the animator in the update loop.
 */
#include "ui/widgets/InOutAnimation.h"

#include "framework/settings/AnimationParam.h"
#include "platform/task/Waits.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/widgets/TimelineHelper.h"

namespace game::ui {

void InOutAnimation::PlayIn(const Ptr<Animator>& animator) {
    if (!animator) return;
    // PlayEntrance leaves the animator disabled, so it is switched on before it plays.
    animator->SetEnabled(true);
    animator->Play(AnimationParam::AnimatorHash_In, 0, 0);
}

void InOutAnimation::PlayOut(const Ptr<Animator>& animator, bool immediate) {
    if (!animator) return;
    animator->SetEnabled(true);
    // The last argument is a share of the state's length: 0 plays it from the start, 1 jumps to
    // its end.
    animator->Play(AnimationParam::AnimatorHash_Out, 0, immediate ? 1 : 0);
}

bool InOutAnimation::IsHidden(const Ptr<Animator>& animator) {
    if (!animator) return false;
    // "Out" counts from its start, not only once it has finished. Without an animator the answer
    // is that it isn't hidden.
    const int32_t state = animator->CurrentState().shortNameHash;
    return state == AnimationParam::AnimatorHash_Out || state == AnimationParam::AnimatorHash_Disabled;
}

Task<> InOutAnimation::WaitForEnd(Ptr<Animator> animator, int32_t state, CancellationToken token) {
    return wait::Until([animator, state] { return AnimationUtility::CheckAnimatorPlayEnd(animator, state); },
                       LoopTiming::Update, std::move(token));
}

Task<> InOutAnimation::In(Ptr<Animator> animator, CancellationToken token) {
    PlayIn(animator);
    return WaitForEnd(animator, AnimationParam::AnimatorHash_In, std::move(token));
}

Task<> InOutAnimation::Out(Ptr<Animator> animator, CancellationToken token) {
    PlayOut(animator);
    return WaitForEnd(animator, AnimationParam::AnimatorHash_Out, std::move(token));
}

Task<> InOutAnimation::Hide(Ptr<Animator> animator, bool immediate, CancellationToken token) {
    if (!animator) co_return;
    PlayOut(animator, immediate);
    // Play takes effect when the animator is next evaluated, so the transition is asked for a
    // frame later.
    co_await wait::Yield(LoopTiming::Update, token);
    co_await wait::Until([animator] { return !animator || !animator->IsInTransition(); }, LoopTiming::Update,
                         token);
}

Task<> InOutAnimation::PlayEntrance(Ptr<Animator> animator, Ptr<Timeline> timeline, CancellationToken token) {
    // An enabled animator would write to the same objects as the timeline.
    if (animator) animator->SetEnabled(false);
    co_await TimelineHelper::PlayTimeline(timeline, token);
    // Sets "In" to its end; the animator stays disabled until PlayIn or PlayOut.
    if (animator) animator->Play(AnimationParam::AnimatorHash_In, 0, 1);
}

}  // namespace game::ui
