/*
 * Plays the in and out animations of a background and tells its delegate when it is gone. Exit
 * starts a wait that runs on by itself; when the out animation has ended, it switches the object
 * off, unless Enter has come in between.
 */
#include "ui/common/CommonBGView.h"

#include "framework/async/AsyncFlow.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/widgets/TopBackground.h"

namespace game::ui {

static const Template<CommonBGView> s_template{"Prefabs/UI/Common/UI_Common_BG"};

void CommonBGView::SetParent(const Ptr<SceneObject>& parent) { GetSceneObject()->SetParent(parent, false); }

void CommonBGView::Enter() {
    _isLeaving = false;
    GetSceneObject()->SetActive(true);
    TellDidDisappear();
    _animator->ResetTrigger("Out");
    _animator->SetTrigger("In");
}

void CommonBGView::Exit() {
    _isLeaving = true;
    _animator->ResetTrigger("In");
    _animator->SetTrigger("Out");
    AsyncFlow::Run(TellWhenGone());
}

Task<> CommonBGView::TellWhenGone() {
    co_await GetAppTask().WaitUntil([this] {
        return AnimationUtility::CheckAnimatorPlayEndMultiFrame(_animator, AnimationParam::AnimatorHash_Out);
    });
    // Unseen it would still keep the touches from what lies below.
    if (_isLeaving) GetSceneObject()->SetActive(false);
    TellDidDisappear();
}

void CommonBGView::TellDidDisappear() {
    // The delegate is taken out before the call, so it is told only once and may set a new one
    // from within the call.
    if (const auto told = std::exchange(_bgViewDelegate, nullptr)) told->OnDidDisappear();
}

}  // namespace game::ui
