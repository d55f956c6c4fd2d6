/*
 * Builds a message box from a model: the button type picks a list of answers, and each answer
 * picks a button of the prefab. Setup prepares the window, fills in texts and buttons, and then
 * grays out what the flags forbid. The panel grows when the message or attached parts need more
 * room. A tap reports the answer's place in the list, so the order of those lists is part of what
 * callers rely on.
 */
#include "ui/widgets/UILayoutCmnDialog.h"

#include <algorithm>
#include <map>

#include "data/view/UIUtility.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/LayoutSize.h"
#include "ui/widgets/UIButton.h"

namespace game::ui {

static const Template<UILayoutCmnDialog> s_cmnDialog{"Prefabs/UI/Common/UI_Layout_CmnDialog"};

void UILayoutCmnDialog::Setup(const data::UIDialogModel& param, CreateDialogFlag flags,
                              Ptr<ITapGuard> tapArea, Ptr<IUIBlur> uiBlur, bool enableBg) {
    SetupWindow(flags, std::move(tapArea), std::move(uiBlur), enableBg);
    _enableParts = HasFlag(flags, CreateDialogFlag::EnableParts);
    // Stays hidden until AttachParts, which therefore has to come after Setup.
    _partsPoint->SetActive(false);
    SetParam(param);
    if (HasFlag(flags, CreateDialogFlag::DisableAlert)) Disable(Answer::Alert);
    if (HasFlag(flags, CreateDialogFlag::DisableNegative)) {
        Disable(Answer::Negative);
        // The cross counts as a negative answer too, so both ways out are blocked together.
        Disable(Answer::Close);
    }
}

const std::vector<UILayoutCmnDialog::Answer>& UILayoutCmnDialog::AnswersOf(data::DialogButtonType type) {
    using Type = data::DialogButtonType;
    using enum Answer;
    // The place in a list is both the index of the button's text and the number told on a tap.
    // Negative is 1 for YesNo but 0 for NegativeClose, so reordering a list changes what callers
    // receive.
    static const std::map<Type, std::vector<Answer>> answers = {
        {Type::None, {}},
        {Type::Confirm, {Positive}},
        {Type::YesNo, {Positive, Negative}},
        {Type::YesNoSameColor, {Positive, SecondPositive}},
        {Type::CloseIcon, {Close}},
        {Type::NegativeClose, {Negative}},
        {Type::NegativeCloseSetting, {Alert, Negative, Setting}},
        {Type::NegativePositive2, {Positive, SecondPositive, Negative}},
        {Type::AlertNegative, {Alert, Negative}},
        {Type::CloseAlert, {Alert, Negative}},
        {Type::YesYesNo, {Positive, SecondPositive, Negative}},
    };
    const auto found = answers.find(type);
    // A type that isn't in the table is treated as None and shows no buttons.
    return found == answers.end() ? answers.at(Type::None) : found->second;
}

Ptr<UIButton> UILayoutCmnDialog::ButtonOf(Answer answer) const {
    switch (answer) {
        case Answer::Negative:
            return _negativeButton;
        case Answer::Alert:
            return _alertButton;
        case Answer::Positive:
            // The prefab may hold fewer positive buttons than a type asks for; the caller then
            // skips that answer.
            return _positiveButton.empty() ? nullptr : _positiveButton[0];
        case Answer::SecondPositive:
            return _positiveButton.size() < 2 ? nullptr : _positiveButton[1];
        case Answer::Setting:
            return _settingButton;
        case Answer::Close:
            return _closeButton;
    }
    return nullptr;
}

void UILayoutCmnDialog::SetParam(const data::UIDialogModel& param) {
    std::vector<Ptr<UIButton>> all{_negativeButton, _alertButton, _settingButton, _closeButton};
    all.insert(all.end(), _positiveButton.begin(), _positiveButton.end());
    // All buttons go off first, and only those of this type come back on below.
    for (const auto& button : all) {
        if (button) button->GetSceneObject()->SetActive(false);
    }

    const auto& answers = AnswersOf(param.Type);
    if (answers.empty() || answers.front() == Answer::Close) {  // the content gets the buttons' place
        const auto content = RectangleOf(*_partsPoint->Parent());
        // Makes the lower left inset mirror the upper right one: an OffsetMax of {-20, -80} gives
        // an OffsetMin of {20, 80}.
        content->SetOffsetMin(-content->OffsetMax());
    }
    SetTexts(param.Title, param.Message);
    if (param.IsMessageCenter)
        data::UIUtility::SetAlignment(Message(), HorizontalAlignment::Center, VerticalAlignment::Middle);
    const auto text = RectangleOf(*Message());
    // Measured after the text is set. A message that wants 260 in a text area 200 high makes the
    // panel 60 higher; one that wants 150 gives -50, which MakeRoom ignores.
    MakeRoom({0, Message()->Measure(LayoutAxis::Vertical).preferred - text->Height()});

    for (size_t i = 0; i < answers.size(); ++i) {
        const auto button = ButtonOf(answers[i]);
        // Skipping keeps i as it is, so the remaining answers keep their texts and numbers.
        if (!button) continue;
        button->Set(i < param.ButtonTexts.size() ? param.ButtonTexts[i] : "",
                    {this, [this, i] { InvokeCallback(CallbackType::Action, {static_cast<int>(i)}); }});
        button->GetSceneObject()->SetActive(true);
    }
}

void UILayoutCmnDialog::Disable(Answer answer) {
    const auto button = ButtonOf(answer);
    if (!button) return;
    button->SetGrayOut(true);
    button->SetInteractable(false);
}

void UILayoutCmnDialog::AttachParts(const Ptr<SceneObject>& parts) {
    _partsPoint->SetActive(true);
    parts->SetParent(_partsPoint, false);
    // Parts of 600 by 500 at a point of 640 by 300 lack {-40, 200}: the panel keeps its width and
    // gets 200 higher.
    MakeRoom(RectangleOf(*parts)->Size() - RectangleOf(*_partsPoint)->Size());
    // Without the EnableParts flag the parts keep the active state they came with.
    if (_enableParts) parts->SetActive(true);
}

void UILayoutCmnDialog::MakeRoom(Vector2 missing) {
    const auto panel = RectangleOf(*Panel());
    // Each axis is clamped by itself, so the panel never shrinks here, and repeated calls add up.
    panel->SetSize(panel->Size() + Vector2{std::max(missing.x, 0.0f), std::max(missing.y, 0.0f)});
}

}  // namespace game::ui
