/*
 * Gives the buttons of the home screen their state, pictures and short texts. The usual button
 * stores badge and lock as flags and derives its look from both in ShowState, so the setters can
 * be called in any order; the raid button does the same with flags of its own. Pictures are loaded
 * in tasks that carry the component's cancellation token.
 */
#include "screens/home/HomeButtons.h"

#include "data/view/UIUtility.h"
#include "framework/localization/Localization.h"
#include "framework/settings/UIResources.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/widgets/SmallPictures.h"

namespace game::screens {

using data::UIUtility;
using IconHelper = UIResources::IconHelper;

static const ComponentType<HomeContentsButton> s_homeButton;
static const ComponentType<UIEngagementButton> s_engagementButton;
static const ComponentType<UISevenDayChallengeButton> s_sevenDayButton;
static const ComponentType<UIPartsDigMileageButton> s_digMileageButton;
static const ComponentType<UIPartsDuelBattleButton> s_duelButton;
static const ComponentType<UIPartsRaidDiscoveryButton> s_raidButton;
static const ComponentType<UIPartsWorldMapAreaButton> s_areaButton;

// The usual one

void HomeContentsButton::SetBadge(bool isActive) {
    _isBadgeActive = isActive;
    ShowState();
}
void HomeContentsButton::SetLock(bool isLock) {
    _isLock = isLock;
    ShowState();
}
void HomeContentsButton::ShowState() {
    // A lock hides the badge but does not forget it: SetBadge(true), SetLock(true) and
    // SetLock(false) end with the badge showing. The badge is optional, while the button itself
    // has to exist.
    if (_badge) _badge->SetActive(_isBadgeActive && !_isLock);
    _uiButton->SetInteractable(!_isLock);
    _uiButton->SetGrayOut(_isLock);
}

// Those that tell of a time

void UIEngagementButton::SetRemainingTimeText(std::string_view remainingTime) {
    // The label is optional; without one the text is dropped.
    if (_remainingTimeText) UIUtility::SetText(_remainingTimeText, remainingTime);
}

void UISevenDayChallengeButton::SetDeadlineText(std::string_view deadline) {
    if (_deadlineText) UIUtility::SetText(_deadlineText, deadline);
}
Task<> UISevenDayChallengeButton::SetButtonImage(std::string buttonAssetKey) {
    // An empty key leaves the present picture in place.
    if (!_buttonImage || buttonAssetKey.empty()) co_return;
    // Holds the image rather than the button, and checks it again when the picture arrives. If no
    // picture comes, the old one stays.
    const auto show = [image = Ptr<Image>(_buttonImage)](Ref<Sprite> picture) {
        if (picture && image) image->SetSprite(std::move(picture));
    };
    try {
        co_await _picture.Load(show, IconHelper::Get7DayMissonButtonIconPath(buttonAssetKey),
                               GetCancellationToken());
    } catch (const OperationCanceledException&) {  // another one is wanted
    }
}

void UIPartsDigMileageButton::SetAchievedBalloonActive(bool isActive) {
    SetBadge(isActive);
    // Follows isActive alone and takes no account of a lock.
    _achievedEffect->SetActive(isActive);
}

// Duels

Task<> UIPartsDuelBattleButton::SetElements(EnumElementType elementType) {
    // The old icon is dropped and hidden before loading, so that the wrong element is not shown
    // while the new one is on its way.
    _picture.Clear();
    ArenaButtonImageActive(false);
    const auto show = [this](Ref<Sprite> picture) {
        _buttonIcon->SetSprite(std::move(picture));
        ArenaButtonImageActive(true);
    };
    co_await _picture.Load(show, UIResources::GetDuelBattleIconName(elementType), GetCancellationToken());
}
void UIPartsDuelBattleButton::ArenaButtonImageActive(bool active) {
    // Needs a sprite as well: if loading brings none, the icon stays hidden even when asked to
    // show.
    _buttonIcon->GetSceneObject()->SetActive(active && _buttonIcon->GetSprite());
}

void UIPartsDuelBattleButton::SetRotationDuelBattleStatus(TimeLimitStatus status) {
    // An unchanged status touches nothing, not even the lock, so a lock set from elsewhere stays
    // until the status changes.
    if (status == _timeLimitStatus) return;
    _timeLimitStatus = status;
    // Totalling shows the balloon and locks the button, the last day shows the balloon and leaves
    // it open, Close locks it without a balloon. Any other status has neither.
    const bool isTotalling = status == TimeLimitStatus::Totalling,
               isLastDay = status == TimeLimitStatus::LastDay;
    _timeLimitBalloon->SetActive(isTotalling || isLastDay);
    if (isTotalling || isLastDay) {
        UIUtility::SetText(_timeLimitBalloonText,
                           Localization::Get(isTotalling ? "cmn_rotation_pvp_aggregate_balloon"
                                                         : "cmn_rotation_pvp_last_day_balloon"));
    }
    SetLock(isTotalling || status == TimeLimitStatus::Close);
}

// Raids

void UIPartsRaidDiscoveryButton::SetButtonActive(bool isActive) {
    _isActive = isActive;
    ShowState();
}
void UIPartsRaidDiscoveryButton::SetLock(bool isLock) {
    _isLock = isLock;
    ShowState();
}
void UIPartsRaidDiscoveryButton::ShowState() {
    // A lock removes the button from the screen, while an inactive one stays visible and just
    // takes no taps. Unlocking brings it back with the last value of SetButtonActive.
    GetSceneObject()->SetActive(!_isLock);
    _uiButton->SetInteractable(!_isLock && _isActive);
}

// The chart of the seas

void UIPartsWorldMapAreaButton::Setup(ui::UIButton::Action onTapEvent, int difficultyLevel) {
    // The class name is needed, as this Setup hides the one of the base.
    HomeContentsButton::Setup(std::move(onTapEvent));
    if (_seaDangerLevelIcon) _seaDangerLevelIcon->SetDifficultyLevelIcon(difficultyLevel, true);
}

}  // namespace game::screens
