#include "ui/tutorial/UIPartsSkillGuides.h"

#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "ui/viewkit/ViewTransition.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const Template<UIPartsSkillTapIcon> s_skillTapIcon{
    "Prefabs/UI/Common/UI_Layout_IngameTutorial_TapsetSkillTap"};
static const Template<UIPartsSkillWindow> s_skillWindow{
    "Prefabs/UI/Common/UI_Layout_IngameTutorial_TapsetSkill02"};

void UIPartsSkillGuide::OnCreated() { GetSceneObject()->SetActive(false); }

Task<> UIPartsSkillGuide::Change(bool show, CancellationToken token) {
    if (token.IsCancellationRequested() || show == _isShow) co_return;
    _isShow = show;
    if (show) {
        GetSceneObject()->SetActive(true);
        OnAppear();
    }
    if (_timeLineSchema) co_await _timeLineSchema->AppearanceTransition(show);
    if (!_isShow) GetSceneObject()->SetActive(false);
}

Task<Ptr<UIPartsSkillTapIcon>> UIPartsSkillTapIcon::Create(Ptr<SceneObject> transform,
                                                           CancellationToken token) {
    return CreateWidget<UIPartsSkillTapIcon>(s_skillTapIcon.Address(), std::move(transform),
                                             std::move(token));
}
void UIPartsSkillTapIcon::OnAppear() {
    _animator->Play(AnimationParam::AnimatorHash_UILayout_TapSet_Tutorial_Skill_Target_Icon_Loop, 0, 0);
}

Task<Ptr<UIPartsSkillWindow>> UIPartsSkillWindow::Create(Ptr<SceneObject> transform,
                                                         CancellationToken token) {
    return CreateWidget<UIPartsSkillWindow>(s_skillWindow.Address(), std::move(transform), std::move(token));
}

}  // namespace game::ui
