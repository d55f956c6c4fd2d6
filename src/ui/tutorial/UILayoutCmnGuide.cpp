/*
 * Places a guide over a part of the screen, plays its transitions and passes its taps on. Create
 * makes the widget under the guide canvas and hands on the target and offset that Setup takes.
 * Setup keeps the target, so a later UpdateOffset needs only a new offset. Appearing and
 * disappearing share one path through Play, while the alpha and the letting through of touches
 * share one CanvasGroup on the guide's object.
 */
#include "ui/tutorial/UILayoutCmnGuide.h"

#include "data/view/UIUtility.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "ui/common/ScreenPlacement.h"
#include "ui/viewkit/ViewTransition.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

// The hand with and without a text, and the windows of the lessons in a fight.
static const Template<UILayoutCmnGuide> s_guides[]{
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Parts_TapSet_Tutorial"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Parts_TapSet_Tutorial_Reverse"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_TapsetFormation"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_TapsetSkill"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_TapsetSpecialSkill"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_Virtual_Pad_Window_01"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_Virtual_Pad_Window_02"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_Virtual_Pad_Window_02_After"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_Virtual_Pad_Window_03"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_Virtual_Pad_Window_03_After"},
    Template<UILayoutCmnGuide>{"Prefabs/UI/Common/UI_Layout_IngameTutorial_Virtual_Pad_Window_Skill"},
};

Task<Ptr<UILayoutCmnGuide>> UILayoutCmnGuide::Create(Ptr<Rectangle> uiPartsTransform, Vector3 offset,
                                                     std::string resourcePath, Ptr<Canvas> guideCanvas,
                                                     CancellationToken token) {
    // The canvas is followed at once to get the parent, so it must not be null, whereas the target
    // may be.
    return CreateWidget<UILayoutCmnGuide>(std::move(resourcePath), guideCanvas->GetSceneObject(),
                                          std::move(token), std::move(uiPartsTransform), offset);
}

void UILayoutCmnGuide::Setup(const Ptr<Rectangle>& uiPartsTransform, const Vector3& offset) {
    _target = uiPartsTransform;
    UpdateOffset(offset);
    _button->SetButtonEvent({this, [this] {
                                 // OnClick is looked up at the time of the tap, so it can be set
                                 // or replaced after Setup, and a tap without one does nothing.
                                 if (OnClick) OnClick();
                             }});
}

void UILayoutCmnGuide::UpdateOffset(const Vector3& offset) {
    ScreenPlacement::PlaceOver(*RectangleOf(*this), _target, offset);
}

Task<> UILayoutCmnGuide::Play(bool isAppearing, CancellationToken token) {
    // The token counts only here, before the start: it isn't handed to the transition, so a later
    // cancellation doesn't reach it through this call.
    if (!_timeLineSchema || token.IsCancellationRequested()) co_return;
    co_await _timeLineSchema->AppearanceTransition(isAppearing);
}

void UILayoutCmnGuide::SetAlpha(float alpha) {
    GetSceneObject()->GetOrAddComponent<CanvasGroup>()->SetAlpha(alpha);
}
void UILayoutCmnGuide::SetMessage(std::string_view text) { data::UIUtility::SetText(_messageText, text); }
void UILayoutCmnGuide::LetTouchesThrough() {
    const auto group = GetSceneObject()->GetOrAddComponent<CanvasGroup>();
    // Nothing in this class turns these two back on, so the button stays out of reach from here
    // on.
    group->SetInteractable(false);
    group->SetBlocksTouches(false);
}
Ptr<Rectangle> UILayoutCmnGuide::TapArea() const { return RectangleOf(*_button); }

}  // namespace game::ui
