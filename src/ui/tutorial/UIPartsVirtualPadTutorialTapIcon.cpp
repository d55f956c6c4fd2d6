#include "ui/tutorial/UIPartsVirtualPadTutorialTapIcon.h"

#include "framework/settings/AnimationParam.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"

namespace game::ui {

static const Template<UIPartsVirtualPadTutorialTapIcon> s_icon{
    "Prefabs/UI/Common/UI_Layout_IngameTutorial_Virtual_Pad_Icon"};

void UIPartsVirtualPadTutorialTapIcon::ResetTapSetAnimationLoop() {
    if (_roopAnimator)
        _roopAnimator->Play(AnimationParam::AnimatorHash_UIParts_VirtualPad_TapIcon_Loop, 0, 0);
}
void UIPartsVirtualPadTutorialTapIcon::PlayBlinking() {
    if (_roopAnimator)
        _roopAnimator->Play(AnimationParam::AnimatorHash_UIParts_VirtualPad_TapIcon_Blinking, 0, 0);
}
Task<> UIPartsVirtualPadTutorialTapIcon::PlayFadeOut() {
    if (!_roopAnimator) co_return;
    constexpr auto fadeOut = AnimationParam::AnimatorHash_UIParts_VirtualPad_TapIcon_FadeOut;
    _roopAnimator->Play(fadeOut);
    co_await GetAppTask().WaitUntil(
        [this] { return AnimationUtility::CheckAnimatorPlayEndMultiFrame(_roopAnimator, fadeOut); });
}

}  // namespace game::ui
