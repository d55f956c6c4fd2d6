/*
 * Runs a message and a tapping hand as two separately timed parts of one guide. The message is a
 * UILayoutCmnGuide on the same object, which does the creation, placing and first transition,
 * while the hand has its own optional timeline here. Both leave together through DisappearAll.
 */
#include "ui/tutorial/UILayoutMessageAndTapGuide.h"

#include "data/view/UIUtility.h"
#include "platform/animation/Animator.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "ui/viewkit/ViewTransition.h"

namespace game::ui {

static const Template<UILayoutMessageAndTapGuide> s_tapSet{"Prefabs/UI/Common/UI_Layout_Tapset"},
    s_tapSetDownward{"Prefabs/UI/Common/UI_Layout_Tapset_Downward"};
static const ComponentType<UILayoutSkillTargetMessageAndTapGuide> s_skillTarget;

Task<Ptr<UILayoutMessageAndTapGuide>> UILayoutMessageAndTapGuide::Create(Ptr<Rectangle> uiPartsTransform,
                                                                         Vector3 offset,
                                                                         std::string resourcePath,
                                                                         Ptr<Canvas> guideCanvas,
                                                                         CancellationToken token) {
    const auto message =
        co_await UILayoutCmnGuide::Create(std::move(uiPartsTransform), offset, std::move(resourcePath),
                                          std::move(guideCanvas), std::move(token));
    // Null also when the template was made into a guide but doesn't carry this component.
    co_return message ? message->GetComponent<UILayoutMessageAndTapGuide>() : nullptr;
}

Task<> UILayoutMessageAndTapGuide::PlayTapSet(bool isAppearing, CancellationToken token) {
    // The cancellation is looked at only before the start, as the transition doesn't get the
    // token.
    if (!_tapSetTimeLineSchema || token.IsCancellationRequested()) co_return;
    co_await _tapSetTimeLineSchema->AppearanceTransition(isAppearing);
}

Task<> UILayoutMessageAndTapGuide::DisappearAll(CancellationToken token) {
    // Both transitions start together, and the task ends when the message and the hand are done.
    return wait::All(PlayTapSet(false, token), Message()->Disappear(token));
}

void UILayoutMessageAndTapGuide::SetMessage(std::string_view text) {
    data::UIUtility::SetText(_balloonText, text);
    // The whole balloon is switched, not just its label, so a later text that isn't empty brings
    // it back.
    _messageRoot->SetActive(!text.empty());
}

void UILayoutSkillTargetMessageAndTapGuide::ResetTapSetAnimationLoop() {
    if (_tapSetLoopAnimator) _tapSetLoopAnimator->Play("Loop", 0, 0);
}
void UILayoutSkillTargetMessageAndTapGuide::SetTapSetIconOffset(const Vector3& offset) {
    // Only x and y are used; z is set to 0 whatever the offset says.
    _tapSetIcon->SetLocalPosition({offset.x, offset.y, 0});
}

}  // namespace game::ui
