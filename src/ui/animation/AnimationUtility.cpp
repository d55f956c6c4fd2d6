/*
 * Answers questions about an animator for code that polls it: which state plays on a layer,
 * whether it has ended, whether parameters are set and whether clips loop. Nothing is stored, so
 * each call reads the animator anew. Without an animator the end checks say true, so that a wait
 * for the end doesn't hang, while the play, trigger and loop checks say false.
 */
#include "ui/animation/AnimationUtility.h"

#include <algorithm>

namespace game::ui {

AnimatorStateInfo AnimationUtility::GetAnimatorStateInfo(const Ptr<Animator>& animator, int layer) {
    if (!animator) return {};
    // During a transition the state being entered counts, not the one being left.
    return animator->IsInTransition(layer) ? animator->NextState(layer) : animator->CurrentState(layer);
}

AnimatorStateInfo AnimationUtility::GetMatchingAnimatorStateInfo(const Ptr<Animator>& animator, int32_t hash,
                                                                 int layer) {
    if (!animator) return {};
    if (animator->IsInTransition(layer)) {
        // Takes the state being entered only if it is the wanted one. While the wanted state is
        // being left, the current state is returned, so it still matches.
        if (const auto next = animator->NextState(layer); next.shortNameHash == hash) return next;
    }
    return animator->CurrentState(layer);
}

bool AnimationUtility::CheckAnimatorPlay(const Ptr<Animator>& animator, int32_t hashName, int layer) {
    return CheckAnimatorPlay(animator, std::span(&hashName, 1), layer);
}

bool AnimationUtility::CheckAnimatorPlay(const Ptr<Animator>& animator, std::span<const int32_t> hashNames,
                                         int layer) {
    if (!animator) return false;
    const auto playing = GetAnimatorStateInfo(animator, layer).shortNameHash;
    return std::ranges::find(hashNames, playing) != hashNames.end();
}

bool AnimationUtility::CheckAnimatorCurrentState(const Ptr<Animator>& animator, std::string_view stateName,
                                                 int layer) {
    // Unlike CheckAnimatorPlay, this says true when there is no animator.
    return !animator || GetAnimatorStateInfo(animator, layer).IsName(stateName);
}

bool AnimationUtility::CheckAnimatorTrigger(const Ptr<Animator>& animator, int32_t id) {
    return animator && animator->GetBool(id);
}

bool AnimationUtility::CheckAnimatorTrigger(const Ptr<Animator>& animator, std::span<const int32_t> ids) {
    // An empty list gives false.
    return std::ranges::any_of(ids, [&](int32_t id) { return CheckAnimatorTrigger(animator, id); });
}

bool AnimationUtility::CheckAnimatorPlayEnd(const Ptr<Animator>& animator, int32_t hashName, int layer,
                                            float normalizedTime) {
    if (!animator) return true;
    const auto state = GetAnimatorStateInfo(animator, layer);
    // Any other state counts as ended, so this is true at once if the wanted state hasn't begun
    // yet, and also as soon as a transition out of it starts.
    return state.normalizedTime >= normalizedTime || state.shortNameHash != hashName;
}

bool AnimationUtility::CheckAnimatorPlayEndMultiFrame(const Ptr<Animator>& animator, int32_t hashName,
                                                      int layer, float normalizedTime) {
    if (!animator) return true;
    const auto state = GetAnimatorStateInfo(animator, layer);
    if (state.normalizedTime >= normalizedTime) return true;
    // Another state counts as the end only once its time has moved on: at 0 the answer is false,
    // at 0.1 it is true. This lets a caller begin to poll before the wanted state is entered.
    return state.normalizedTime > 0 && state.shortNameHash != hashName;
}

bool AnimationUtility::CheckAnimatorPlayEndWithMatchingName(const Ptr<Animator>& animator, int32_t hashName,
                                                            int layer, float timeoutLastTime) {
    if (!animator) return true;
    const auto state = GetMatchingAnimatorStateInfo(animator, hashName, layer);
    // Ends timeoutLastTime before the state does, in the same unit as its length: with a length of
    // 2 and 0.5 left to skip, the limit is 1 - 0.25 = 0.75. The length test comes first to avoid
    // dividing by zero.
    const bool isAtEnd = state.length > 0 && state.normalizedTime >= 1 - timeoutLastTime / state.length;
    return isAtEnd || state.shortNameHash != hashName;
}

bool AnimationUtility::CheckLoopCurrentAnimator(const Ptr<Animator>& animator, int layer, bool allClip) {
    if (!animator) return false;
    auto clips = animator->CurrentClips(layer);
    // Entries without a clip go first, because isLooping uses the clip untested.
    std::erase_if(clips, [](const AnimatorClipInfo& info) { return !info.clip; });
    const auto isLooping = [](const AnimatorClipInfo& info) { return info.clip->IsLooping(); };
    // all_of is true for an empty list, so a layer without clips needs the extra test to count as
    // not looping.
    if (allClip) return !clips.empty() && std::ranges::all_of(clips, isLooping);
    return std::ranges::any_of(clips, isLooping);
}

}  // namespace game::ui
