#pragma once

#include "framework/Platform.h"
#include "platform/animation/AnimationClip.h"

namespace game::world {

// Plays whole ways of a camera.
struct ICameraAnimationPresenter {
    virtual ~ICameraAnimationPresenter() = default;
    virtual bool IsPlayingAnimation() const = 0;
    virtual bool IsUnfinishedPlayingAnimation() const = 0;  // and not yet at its end
    virtual void PlayAnimation(Ref<AnimationClip> clip) = 0;
    virtual void StopAnimation() = 0;
};

}  // namespace game::world
