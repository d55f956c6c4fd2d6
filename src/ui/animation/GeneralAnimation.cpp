/*
 * Drives one clip at a time through a clip player bound to the scene object, and moves a second
 * transform after a child object. A clip has to be set up before it can be played or moved in
 * time. Following is independent of that: the child must exist before a follower is run, and the
 * copying goes on until one of the two transforms is gone or the run is cancelled.
 */
#include "ui/animation/GeneralAnimation.h"

#include "platform/scene/Transform.h"
#include "platform/template/Template.h"

namespace game::ui {

static const ComponentType<GeneralAnimation> s_generalAnimation;

Ptr<platform::Animator> GeneralAnimation::Animator() {
    if (!_animator) _animator = GetSceneObject()->GetOrAddComponent<platform::Animator>();
    return _animator;
}

float GeneralAnimation::NormalizedPlayTime() const {
    const auto clip = _clip.Clip();
    // A clip of length 0 gives 0 instead of a division by zero. A 2-second clip at 3 seconds gives
    // 1.5.
    return clip && clip->Length() > 0 ? static_cast<float>(PlayTime() / clip->Length()) : 0;
}

bool GeneralAnimation::SetupAnimation(Ref<AnimationClip> clip) {
    DestroyAnimation();
    if (!clip) return false;
    // DestroyAnimation has just switched the animator off, so it must be enabled again for the new
    // clip.
    Animator()->SetEnabled(true);
    _clip = ClipPlayer(std::move(clip), GetSceneObject());
    return true;
}

bool GeneralAnimation::PlayAnimation(std::optional<double> time) {
    if (!IsValidAnimation()) return false;
    if (time) _clip.SetTime(*time);
    _clip.Play();
    return true;
}

bool GeneralAnimation::SetPlayTime(double time) {
    if (IsValidAnimation()) _clip.SetTime(time);
    return IsValidAnimation();
}

void GeneralAnimation::DestroyAnimation() {
    if (const auto animator = GetComponent<platform::Animator>()) animator->SetEnabled(false);
    _clip.Destroy();
}

void GeneralAnimation::SetupUpdateTranform(std::string name) {
    // A second call only renames the child, so a follower that is already running keeps its
    // source.
    if (_updateTransform) return _updateTransform->GetSceneObject()->SetName(std::move(name));
    const auto child = SceneObject::Create(std::move(name));
    child->SetParent(GetSceneObject());
    _updateTransform = child->GetTransform();
}

void GeneralAnimation::RunUpdateTranform(Ptr<Transform> follower, FollowAction onFollowed) {
    // The run before ends even when the new follower is null.
    CancelUpdateTranform();
    if (!follower || !_updateTransform) return;
    AsyncFlow::CancellableTaskRun(
        _following,
        [this, follower, onFollowed](CancellationToken token) { return Follow(follower, onFollowed, token); },
        GetCancellationToken());
}

Task<> GeneralAnimation::Follow(Ptr<Transform> follower, FollowAction onFollowed,
                                CancellationToken cancellationToken) {
    // Both transforms are tested again after each wait, since either may have gone in the
    // meantime.
    while (_updateTransform && follower) {
        follower->SetPositionAndRotation(_updateTransform->Position(), _updateTransform->Rotation());
        if (onFollowed) onFollowed(_updateTransform, follower);
        co_await wait::Yield(LoopTiming::PostLateUpdateEnd, cancellationToken);
    }
}

}  // namespace game::ui
