/*
 * Forwards the playing, stopping and state of a camera animation to a GeneralAnimation that may be
 * none, in which case the queries answer false and the commands do nothing.
 */
#pragma once

#include "platform/object/Implements.h"
#include "ui/animation/GeneralAnimation.h"
#include "world/models/ICameraAnimationPresenter.h"

namespace game::screens {

// Lets a rig play whole ways of the battle's camera; without an animation it stands still.
class CameraAnimationPresenter final : public Object, public Implements<world::ICameraAnimationPresenter> {
public:
    explicit CameraAnimationPresenter(Ptr<ui::GeneralAnimation> generalAnimation)
        : _generalAnimation(std::move(generalAnimation)) {}

    bool IsPlayingAnimation() const override {
        return _generalAnimation && _generalAnimation->IsPlayingAnimation();
    }
    bool IsUnfinishedPlayingAnimation() const override {
        return _generalAnimation && _generalAnimation->IsUnfinishedPlayingAnimation();
    }
    void PlayAnimation(Ref<AnimationClip> clip) override {
        // Playing begins only if the clip could be set up; otherwise the call ends without a word
        // to the caller.
        if (_generalAnimation && _generalAnimation->SetupAnimation(std::move(clip)))
            _generalAnimation->PlayAnimation();
    }
    void StopAnimation() override {
        // Destroys the animation rather than pausing it, so going on means calling PlayAnimation
        // with a clip again.
        if (_generalAnimation) _generalAnimation->DestroyAnimation();
    }

private:
    Ptr<ui::GeneralAnimation> _generalAnimation;
};

}  // namespace game::screens
