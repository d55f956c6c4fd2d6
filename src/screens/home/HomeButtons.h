#pragma once

#include "framework/settings/GameEnums.h"
#include "ui/viewkit/GlobalUIPresenters.h"
#include "ui/widgets/PictureSlot.h"
#include "ui/widgets/UIButton.h"

namespace game::ui {
class UIPartsSeaDangerLevelIcon;
}

// The buttons of the home screen.
namespace game::screens {

class HomeContentsLockable final : public Object, public Implements<ui::IHomeContentsLockable> {
public:
    explicit HomeContentsLockable(ui::HomeContentsCategory category) : _category(category) {}
    ui::HomeContentsCategory Category() const override { return _category; }
    bool IsLock() const override { return _isLock; }
    void SetIsLock(bool isLock) override { _isLock = isLock; }

private:
    const ui::HomeContentsCategory _category;
    bool _isLock = false;
};

// Leads to another screen. While it is locked it is grey and its badge waits.
class HomeContentsButton : public CancellationComponent {
public:
    Ptr<ui::UIButton> UIButton() const { return _uiButton; }
    void Setup(ui::UIButton::Action onTapEvent) { _uiButton->SetButtonEvent(std::move(onTapEvent)); }
    void SetBadge(bool isActive);
    void SetLock(bool isLock);
    void SetActive(bool isActive) { GetSceneObject()->SetActive(isActive); }

private:
    void ShowState();

    Serialized<ui::UIButton> _uiButton{"uiButton"};
    Serialized<SceneObject> _badge{"badge", Optional};
    bool _isLock = false;
    bool _isBadgeActive = false;
};

class UIEngagementButton final : public HomeContentsButton {
public:
    void SetRemainingTimeText(std::string_view remainingTime);

private:
    Serialized<Label> _remainingTimeText{"remainingTimeText", Optional};
};

class UISevenDayChallengeButton final : public HomeContentsButton {
public:
    void SetDeadlineText(std::string_view deadline);
    Task<> SetButtonImage(std::string buttonAssetKey);  // the last one counts

private:
    Serialized<Label> _deadlineText{"deadlineText", Optional};
    Serialized<Image> _buttonImage{"buttonImage", Optional};
    ui::PictureSlot _picture;
};

class UIPartsDigMileageButton final : public HomeContentsButton {
public:
    void SetAchievedBalloonActive(bool isActive);

private:
    Serialized<SceneObject> _achievedEffect{"achievedEffect"};
};

// Duels of the season. Their picture is that of the season's element.
class UIPartsDuelBattleButton final : public HomeContentsButton {
public:
    enum class TimeLimitStatus { None = -1, Open, LastDay, Totalling, Close };

    Task<> SetElements(EnumElementType elementType);
    void SetRotationDuelBattleStatus(TimeLimitStatus status);
    void ArenaButtonImageActive(bool active);

private:
    Serialized<Image> _buttonIcon{"buttonIcon"};
    Serialized<SceneObject> _timeLimitBalloon{"timeLimitBalloon"};
    Serialized<Label> _timeLimitBalloonText{"timeLimitBalloonText"};
    ui::PictureSlot _picture;
    TimeLimitStatus _timeLimitStatus = TimeLimitStatus::None;
};

// Leads to the raid that was found. It is locked, and unseen, without one.
class UIPartsRaidDiscoveryButton final : public CancellationComponent {
public:
    Ptr<ui::UIButton> UIButton() const { return _uiButton; }
    void Setup(ui::UIButton::Action onTapEvent) { _uiButton->SetButtonEvent(std::move(onTapEvent)); }
    void SetButtonActive(bool isActive);
    void SetLock(bool isLock);

private:
    void ShowState();

    Serialized<ui::UIButton> _uiButton{"uiButton"};
    bool _isLock = false;
    bool _isActive = false;
};

class UIPartsWorldMapAreaButton final : public HomeContentsButton {
public:
    void Setup(ui::UIButton::Action onTapEvent, int difficultyLevel);

private:
    Serialized<ui::UIPartsSeaDangerLevelIcon> _seaDangerLevelIcon{"seaDangerLevelIcon", Optional};
};

}  // namespace game::screens
