/*
 * Declares the panel of the suggested mission. SetData is the way in: it sets all that is shown
 * and decides which button is visible. The other setters only change whether a button can be used,
 * and the next SetData sets the visible button anew.
 */
#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "screens/battle/HomeContentMissionDataCache.h"
#include "screens/tutorial/MissionGuideSurroundings.h"

namespace platform {
class Image;
class Label;
}  // namespace platform
namespace game::ui {
class UIButton;
class UIPlacementIcon;
class UIText;
}  // namespace game::ui

namespace game::screens {

// The mission that the home screen suggests: its reward, how far it is, and a button to take or to try it.
class UIPartsGuideMissionItem final : public CancellationComponent, public Implements<IGuideMissionItem> {
public:
    using Mission = HomeContentMissionDataCache::Mission;

    void SetData(Mission mission);
    // Changes touch and grey look together, but does not make the button visible.
    void SetEnableReceiveButton(bool isEnabled) { SetEnabled(_receiveBtn, isEnabled); }
    void SetEnableChallengeButton(bool isEnabled) { SetEnabled(_challengeBtn, isEnabled); }
    void SetButtonEnableAll(bool isEnabled);
    // For those who need to know where the button is on the screen; null without a button.
    Ptr<Rectangle> GetReceiveButtonRectTransform() const override;
    Ptr<Rectangle> GetChallengeButtonRectTransform() const;

private:
    // Static, as it touches nothing but the button it is given.
    static void SetEnabled(const Ptr<ui::UIButton>& button, bool isEnabled);
    void ShowTag(std::optional<data::EnumMissionTagType> type);
    void ShowButton(const UIMissionViewModel& mission);

    // The string in braces is independent of the member's name, so renaming a member does not
    // change it.
    Serialized<Label> _title{"title"}, _remainTime{"remainTime"};
    Serialized<ui::UIPlacementIcon> _icon{"icon"};
    Serialized<Label> _iconNumber{"iconNumber"}, _progressTxt{"progressTxt"};
    Serialized<Image> _progress{"progress"};
    Serialized<ui::UIButton> _receiveBtn{"receiveBtn"}, _challengeBtn{"challengeBtn"};
    Serialized<SceneObject> _receivableButtonEffect{"receivableButtonEffect"};
    Serialized<ui::UIText> _beginnerMissionTag{"beginnerMissionTag"}, _eventMissionTag{"eventMissionTag"};
    Serialized<ui::UIText> _dailyMissionTag{"dailyMissionTag"}, _weeklyMissionTag{"weeklyMissionTag"};
    Serialized<ui::UIText> _monthlyMissionTag{"monthlyMissionTag"};
    // SetButtonEnableAll reads it to restore the challenge button's own state.
    Mission _data;  // none before the first one
};

}  // namespace game::screens
