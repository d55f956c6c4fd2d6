#pragma once

#include <functional>
#include <optional>

#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "platform/animation/Animator.h"

namespace game::ui {

// Plays a single clip on its object, and can have another transform follow an animated child.
class GeneralAnimation final : public CancellationComponent {
public:
    // Called each frame with the animated transform and the one that follows.
    using FollowAction = std::function<void(const Ptr<Transform>& animated, const Ptr<Transform>& follower)>;

    Ptr<platform::Animator> Animator();  // added when the object has none

    bool IsValidAnimation() const { return _clip.IsValid(); }
    bool IsPlayingAnimation() const { return _clip.IsPlaying(); }
    double PlayTime() const { return _clip.Time(); }  // seconds
    float NormalizedPlayTime() const;                 // goes on past 1
    bool IsUnfinishedPlayingAnimation() const { return IsPlayingAnimation() && NormalizedPlayTime() < 1; }

    // Replaces the clip; it waits for PlayAnimation. False without one.
    bool SetupAnimation(Ref<AnimationClip> clip);
    bool PlayAnimation(std::optional<double> time = std::nullopt);
    bool SetPlayTime(double time);
    void DestroyAnimation();

    void SetupUpdateTranform(std::string name);  // the child that the clip moves
    void RunUpdateTranform(Ptr<Transform> follower, FollowAction onFollowed = nullptr);
    void CancelUpdateTranform() { _following.Cancel(); }

protected:
    void OnDestroyed() override {
        CancellationComponent::OnDestroyed();
        DestroyAnimation();
    }

private:
    Task<> Follow(Ptr<Transform> follower, FollowAction onFollowed, CancellationToken cancellationToken);

    ClipPlayer _clip;
    Ptr<platform::Animator> _animator;
    Ptr<Transform> _updateTransform;
    AsyncFlow::CancellableTaskTokenSource _following;
};

}  // namespace game::ui
