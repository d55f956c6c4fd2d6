/*
 * Passes motion requests to the animator of an owner and remembers the last one for each layer.
 * Right after a request the animator may still report the old state, so the queries answer from
 * that record until LateUpdate marks it as reached, and from the animator afterwards. LateUpdate
 * must therefore keep running for the end of a motion to be noticed. Without an animator the
 * requests return false, while CheckPlayEnd counts the motion as ended.
 */
#include "screens/staging/MotionController.h"

#include <algorithm>

#include "framework/core/TimeEx.h"
#include "ui/animation/AnimationUtility.h"

namespace game::screens {

Ptr<platform::Animator> MotionController::Animator() {
    return _owner ? _animator.GetComponentInChildren(_owner) : nullptr;
}

bool MotionController::Play(int nameHash, int layer) {
    const auto animator = Animator();
    if (!animator) return false;
    animator->Play(nameHash, layer);
    EntryPlayInfo(nameHash, layer, 0);
    return true;
}

bool MotionController::CrossFadeInFixedTime(int nameHash, float fixedTransitionDuration, int layer,
                                            float fixedTimeOffset) {
    const auto animator = Animator();
    if (!animator) return false;
    animator->CrossFade(nameHash, fixedTransitionDuration, layer, fixedTimeOffset);
    EntryPlayInfo(nameHash, layer, fixedTransitionDuration);
    return true;
}

bool MotionController::SetTrigger(int triggerNameHash) {
    const auto animator = Animator();
    if (animator) animator->SetTrigger(triggerNameHash);
    return bool(animator);
}
bool MotionController::ResetTrigger(int triggerNameHash) {
    const auto animator = Animator();
    if (animator) animator->ResetTrigger(triggerNameHash);
    return bool(animator);
}
bool MotionController::SetSpeed(float speed) {
    const auto animator = Animator();
    if (animator) animator->SetSpeed(speed);
    return bool(animator);
}

int MotionController::GetLayerIndexFromName(const std::string& name) {
    const auto animator = Animator();
    if (name.empty() || !animator) return -1;
    // The result is kept by name, also when the animator does not know the layer, so it is asked
    // once for each name.
    const auto [known, isNew] = _layerNames.try_emplace(name, -1);
    if (isNew) known->second = animator->LayerIndex(name);
    return known->second;
}

// ---- What was asked for

void MotionController::EntryPlayInfo(int nameHash, int layer, float duration) {
    // A negative layer can't be an index here, so such a request is not recorded and the queries
    // go straight to the animator.
    if (layer < 0) return;
    if (size_t(layer) >= _playInfoList.size()) _playInfoList.resize(size_t(layer) + 1);
    _playInfoList[size_t(layer)] = {nameHash, duration, 0, false};
}

// Gives the record only while its state is still awaited; none means that the animator's own
// report can be used.
const MotionController::PlayInfo* MotionController::Unreached(int layer) const {
    if (layer < 0 || size_t(layer) >= _playInfoList.size()) return nullptr;
    const auto& info = _playInfoList[size_t(layer)];
    return info.IsTransitionCompleted ? nullptr : &info;
}

// A state that the animator never reports counts as reached after its transition's time.
void MotionController::LateUpdate() {
    if (_playInfoList.empty()) return;
    const auto animator = Animator();
    if (!animator) return;
    // Follows the animator's speed: at double speed the transition's time runs out in half the
    // time, and at speed 0 only the animator's report can complete a request.
    const float passed = animator->Speed() * TimeEx::ClampUnscaledDeltaTime();
    for (int layer = 0; layer < std::ssize(_playInfoList); ++layer) {
        auto& info = _playInfoList[size_t(layer)];
        // The time before this pass is compared, so even a request with duration 0 survives its
        // first pass. With 0.25 s and steps of 0.1 s the values are 0, 0.1, 0.2 and 0.3, and the
        // fourth pass completes it.
        const float before = std::exchange(info.ElapsedTime, info.ElapsedTime + passed);
        if (info.IsTransitionCompleted) continue;
        info.IsTransitionCompleted =
            animator->CurrentState(layer).shortNameHash == info.NameHash ||
            (animator->IsInTransition(layer) && animator->NextState(layer).shortNameHash == info.NameHash) ||
            info.Duration < before;
    }
}

AnimatorStateInfo MotionController::GetCurrentAnimatorStateInfo(int layer, int priorityNameHash) {
    const auto animator = Animator();
    if (!animator) return {};
    const auto current = animator->CurrentState(layer);
    // During a transition the next state is reported, unless the current one is the state the
    // caller asks about. A hash of 0 means no preference.
    const bool isWanted = priorityNameHash != 0 && current.shortNameHash == priorityNameHash;
    return isWanted || !animator->IsInTransition(layer) ? current : animator->NextState(layer);
}
int MotionController::GetLastPlayNameHash(int layer, int priorityNameHash) {
    const auto* unreached = Unreached(layer);
    return unreached ? unreached->NameHash
                     : GetCurrentAnimatorStateInfo(layer, priorityNameHash).shortNameHash;
}
std::optional<float> MotionController::GetLastPlayNormalizedTime(int layer, int priorityNameHash) {
    // No time is given while the state is awaited, as the animator's value would still belong to
    // the motion before.
    if (Unreached(layer)) return std::nullopt;
    return GetCurrentAnimatorStateInfo(layer, priorityNameHash).normalizedTime;
}

bool MotionController::CheckPlay(const std::vector<int>& hashNames, int layer) {
    // True as soon as a listed motion has been requested, even before the animator has reached it.
    return IsValidAnimator() && std::ranges::find(hashNames, GetLastPlayNameHash(layer)) != hashNames.end();
}
bool MotionController::CheckTrigger(const std::vector<int>& ids) {
    return ui::AnimationUtility::CheckAnimatorTrigger(Animator(), ids);
}
bool MotionController::CheckPlayEnd(int hashName, int layer, float normalizedTime) {
    if (!IsValidAnimator()) return true;
    const auto time = GetLastPlayNormalizedTime(layer, hashName);
    // A motion still awaited has not ended. Once reached, it ends at the given time or when
    // another state has taken over: with a limit of 1, a time of 0.6 in the same state gives
    // false, and 0.6 in another state gives true.
    return time && (normalizedTime <= *time || GetLastPlayNameHash(layer, hashName) != hashName);
}

AutoReleaseHandle MotionController::AutoReleaseAlwaysAnimate() {
    const auto enter = [this] {
        const auto animator = Animator();
        if (!animator) return;
        _originalAnimatorCullingMode = animator->Culling();
        animator->SetCulling(AnimatorCulling::AlwaysAnimate);
    };
    const auto exit = [this] {
        // The animator is looked up again on release, as it may be gone by then.
        if (const auto animator = Animator()) animator->SetCulling(_originalAnimatorCullingMode);
    };
    return TakeHandle(_autoReleaseProvider_AlwaysAnimate, this, enter, exit);
}

}  // namespace game::screens
