/*
 * Fills the panel of the suggested mission from its view model. SetData writes the texts, the
 * reward and the progress, then has the tag and the button chosen, and keeps the model for
 * SetButtonEnableAll. Just one of the two buttons is visible at a time.
 */
#include "screens/home/GuideMissionItem.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/UIButton.h"
#include "ui/widgets/UIPlacementIcon.h"

namespace game::screens {

using data::UIUtility;

static const ComponentType<UIPartsGuideMissionItem> s_guideMission;

void UIPartsGuideMissionItem::SetData(Mission mission) {
    UIUtility::SetText(_title, mission->TitleText);
    mission->Reward().ShowIn(_icon);
    UIUtility::SetText(_iconNumber, UIUtility::NumToString(mission->RewardItemNum));
    UIUtility::SetText(_progressTxt, mission->ProgressText);
    _progress->SetFillAmount(mission->ProgressValue);
    UIUtility::SetText(_remainTime, mission->RemainTime);
    ShowTag(mission->MissionTagType);
    ShowButton(*mission);
    // Moved last, because every line above still reads through `mission`.
    _data = std::move(mission);
}

void UIPartsGuideMissionItem::ShowTag(std::optional<data::EnumMissionTagType> type) {
    using Tag = data::EnumMissionTagType;
    // An optional without a value equals none of the tags, so a mission without a type shows none
    // of the five.
    const std::tuple<Tag, Ptr<ui::UIText>, const char*> tags[] = {
        {Tag::Daily, _dailyMissionTag, "mission_tag_daily"},
        {Tag::Weekly, _weeklyMissionTag, "mission_tag_weekly"},
        {Tag::Monthly, _monthlyMissionTag, "mission_tag_monthly"},
        {Tag::TermEvent, _eventMissionTag, "mission_tag_event"},
        {Tag::Beginner, _beginnerMissionTag, "mission_tag_beginner"}};
    for (const auto& [tag, label, text] : tags) {
        // Sets the hidden labels as well, so that the tag of the previous mission disappears. For
        // a weekly mission one label goes on and four go off.
        label->GetSceneObject()->SetActive(type == tag);
        if (type == tag) label->SetText(Localization::Get(text));
    }
}

// The button

void UIPartsGuideMissionItem::ShowButton(const UIMissionViewModel& mission) {
    // Achieved but not received lights the receive button and its effect. Neither achieved nor
    // received shows the challenge button. Once received, the receive button stays, grey and with
    // the text for received, even if the mission does not count as achieved.
    const bool isReceivable = mission.IsAchieved() && !mission.IsReceived;
    const bool isChallenge = !mission.IsAchieved() && !mission.IsReceived;
    _receiveBtn->GetSceneObject()->SetActive(!isChallenge);
    _challengeBtn->GetSceneObject()->SetActive(isChallenge);
    _receivableButtonEffect->SetActive(isReceivable);
    // The receive button is hidden in this case, so its text and state are left as they were.
    if (isChallenge) return SetEnableChallengeButton(mission.ChallengeButtonEnable);
    _receiveBtn->SetText(Localization::Get(isReceivable ? "dlg_mission_receive" : "dlg_mission_received"));
    SetEnableReceiveButton(isReceivable);
}

void UIPartsGuideMissionItem::SetEnabled(const Ptr<ui::UIButton>& button, bool isEnabled) {
    button->SetInteractable(isEnabled);
    button->SetGrayOut(!isEnabled);
}
void UIPartsGuideMissionItem::SetButtonEnableAll(bool isEnabled) {
    _receiveBtn->SetEnable(isEnabled);
    _challengeBtn->SetEnable(isEnabled);
    // Switching everything on must not open a challenge that the mission itself keeps closed, so
    // its own flag is applied again. Before the first SetData there is no model to ask.
    if (isEnabled && _data) SetEnableChallengeButton(_data->ChallengeButtonEnable);
}

static Ptr<Rectangle> RectangleOfButton(const Ptr<ui::UIButton>& button) {
    // Null without a button, so callers must be ready for that.
    return button ? RectangleOf(*button) : nullptr;
}
Ptr<Rectangle> UIPartsGuideMissionItem::GetReceiveButtonRectTransform() const {
    return RectangleOfButton(_receiveBtn);
}
Ptr<Rectangle> UIPartsGuideMissionItem::GetChallengeButtonRectTransform() const {
    return RectangleOfButton(_challengeBtn);
}

}  // namespace game::screens
