#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
}

namespace game::ui {

// The finger that shows how to steer. Without an animator it stands still.
class UIPartsVirtualPadTutorialTapIcon final : public CancellationComponent {
public:
    void ResetTapSetAnimationLoop();
    void PlayBlinking();
    Task<> PlayFadeOut();

private:
    Serialized<Animator> _roopAnimator{"roopAnimator", Optional};
};

}  // namespace game::ui
