#pragma once

#include <array>
#include <optional>

#include "platform/animation/Timeline.h"
#include "screens/home/GuideMissionItem.h"
#include "screens/home/HomeButtons.h"
#include "screens/home/LimitedItemButtons.h"

namespace game::screens {

struct IHomeContentsDelegate;

// The buttons around the map, and the mission that comes next. Five of them fold away behind another one.
// What the tutorial has locked is grey or not there at all.
class UILayoutHomeContents final : public CancellationComponent, public Implements<ui::IBtnMenuUIPresenter> {
public:
    // Taps go to the delegate.
    static Task<Ptr<UILayoutHomeContents>> Create(Ptr<SceneObject> parent,
                                                  Ptr<IHomeContentsDelegate> delegate, int difficultyLevel);
    void Setup(const Ptr<IHomeContentsDelegate>& delegate, int difficultyLevel);

    std::vector<Ptr<ui::IHomeContentsLockable>> HomeContentsLockableList() const override;

    // The whole
    bool IsVisible() const override;
    bool IsHide() const override { return !_isShow.value_or(false); }
    void Show(bool immediate) override { SetShown(true, immediate); }
    void Hide(bool immediate) override { SetShown(false, immediate); }
    Task<> ShowFromTitle() override;
    void SetButtonEnableAll(bool enable) override;
    void SetEnableHomeContentsButton(bool enable) override;

    // Badges. Those of the five lie on the button in front of them while it hides them.
    enum class Badge {
        Information,
        Present,
        Friend,
        Trade,
        Setting,
        Mission,
        SevenDayMission,
        PictureBookCharacterList,
        Engagement,
        QuickDig,
        InviteFriend,
        Count
    };
    void SetBadgeActive(Badge badge, bool isActive);
    void SetInformationButtonBadgeActive(bool isActive) override {
        SetBadgeActive(Badge::Information, isActive);
    }
    void SetPresentButtonBadgeActive(bool isActive) override { SetBadgeActive(Badge::Present, isActive); }
    void SetMissionButtonBadgeActive(bool isActive) override { SetBadgeActive(Badge::Mission, isActive); }
    void SetFriendButtonBadgeActive(bool isActive) override { SetBadgeActive(Badge::Friend, isActive); }
    void SetTradeButtonBadgeActive(bool isActive) override { SetBadgeActive(Badge::Trade, isActive); }
    void SetSettingButtonBadgeActive(bool isActive) override { SetBadgeActive(Badge::Setting, isActive); }
    void SetDigMileageBalloonActive(bool isActive) { _digMileageButton->SetAchievedBalloonActive(isActive); }
    void SetArenaButtonBadgeActive(bool hasArenaBadge) { _duelBattleButton->SetBadge(hasArenaBadge); }

    // Offers for a time
    void SetEngagementButton(bool isVisible, std::string_view remainingTime);
    void SetDigMileageVisible(bool isVisible) override { _isDigMileageVisible = isVisible; }
    void SetSevenDayChallenge(bool isVisible, std::string_view deadline, std::string iconButtonAssetKey);
    void SetupDuelBattleButton(EnumElementType elementType);
    void SetRaidDiscovered(bool isDiscovered);
    void SetDuelButtonBalloonState(UIPartsDuelBattleButton::TimeLimitStatus status) {
        _duelBattleButton->SetRotationDuelBattleStatus(status);
    }
    void SetAreaButtonImageActive(bool active) { _duelBattleButton->ArenaButtonImageActive(active); }
    void SetLimitedItemButtonList(const UIPartsLimitedItemButtonList::ViewModels& viewModels) {
        _limitedItemButtonlist->SetViewModel(viewModels);
    }
    // Nothing while one of the two still plays.
    Task<> ShowLimitedItemButtons() { return PlayLimitedItems(_showLimitedItemsDirector); }
    Task<> HideLimitedItemButtons() { return PlayLimitedItems(_hideLimitedItemsDirector); }

    // The guide mission; none takes it away.
    void SetMissionData(UIPartsGuideMissionItem::Mission mission);
    void SetActiveHomeMission(bool isActive) {
        _missionCollectionCell->GetSceneObject()->SetActive(isActive);
    }
    void SetEnableMissionReceiveButton(bool enable) {
        _missionCollectionCell->SetEnableReceiveButton(enable);
    }
    void ShowGuideMission(bool immediate);
    Task<> HideGuideMission(bool immediate, CancellationToken cancellationToken);

protected:
    void OnCreated() override;
    void OnEnabled() override { _isShow = _isShow.value_or(true); }  // who was hidden stays so
    void OnUpdate() override;

private:
    void BindButtons(const Ptr<IHomeContentsDelegate>& delegate, int difficultyLevel);
    void BindBackKey(const Ptr<IHomeContentsDelegate>& delegate);

    std::array<Ptr<HomeContentsButton>, 5> Group() const;  // that folds away
    void ToggleGroup();
    void EndToggle();  // when its animation has
    void UpdateBadges();
    void ApplyLocks();
    bool IsLocked(ui::HomeContentsCategory category) const;

    void SetShown(bool isShown, bool immediate);
    Task<> PlayLimitedItems(Ptr<Timeline> director);

    Serialized<HomeContentsButton> _openCloseButton{"openCloseButton"};
    Serialized<HomeContentsButton> _informationButton{"informationButton"}, _presentButton{"presentButton"};
    Serialized<HomeContentsButton> _friendButton{"friendButton"}, _tradeButton{"tradeButton"};
    Serialized<HomeContentsButton> _settingButton{"settingButton"};
    Serialized<SceneObject> _contentsRoot{"contentsRoot"};  // around the group
    Serialized<Timeline> _expandDirector{"expandDirector"}, _collapseDirector{"collapseDirector"};

    Serialized<HomeContentsButton> _missionButton{"missionButton"}, _inviteFriendButton{"inviteFriendButton"};
    Serialized<HomeContentsButton> _pictureBookCharacterListButton{"pictureBookCharacterListButton"};
    Serialized<HomeContentsButton> _quickDigButton{"quickDigButton", Optional};
    Serialized<UIPartsWorldMapAreaButton> _worldMapAreaListButton{"worldMapAreaListButton"};
    Serialized<UISevenDayChallengeButton> _sevenDayChallengeButton{"sevenDayChallengeButton"};
    Serialized<UIEngagementButton> _engagementButton{"engagementButton"};
    Serialized<UIPartsDuelBattleButton> _duelBattleButton{"duelBattleButton"};
    Serialized<UIPartsRaidDiscoveryButton> _raidDiscoveryButton{"raidDiscoveryButton", Optional};
    Serialized<UIPartsDigMileageButton> _digMileageButton{"digMileageButton"};
    Serialized<UIPartsLimitedItemButtonList> _limitedItemButtonlist{"limitedItemButtonlist"};
    Serialized<Timeline> _showLimitedItemsDirector{"showLimitedItemsDirector"};
    Serialized<Timeline> _hideLimitedItemsDirector{"hideLimitedItemsDirector"};

    Serialized<UIPartsGuideMissionItem> _missionCollectionCell{"missionCollectionCell"};
    Serialized<ui::UIButton> _challengeButton{"challengeButton"}, _collectButton{"collectButton"};
    Serialized<ui::UIButton> _iconBtn{"iconBtn"};
    Serialized<Timeline> _missionAppearDirector{"missionAppearDirector"};
    Serialized<Timeline> _missionDisappearDirector{"missionDisappearDirector"};

    Serialized<Timeline> _showDirector{"showDirector", Optional}, _hideDirector{"hideDirector", Optional};
    Serialized<Timeline> _appearTimeline{"appearTimeline"};  // after the title

    std::vector<Ref<HomeContentsLockable>> _homeContentsLockableList;  // by category
    std::array<bool, static_cast<size_t>(Badge::Count)> _badges{};     // as they are wanted
    bool _isExpand = false;
    bool _isToggling = false;
    bool _isMissionShown = false;
    bool _engagementActiveSetting = false;
    bool _isDigMileageVisible = true;
    bool _limitedItemButtonsAnimationState = false;
    std::optional<bool> _isShow;
};

}  // namespace game::screens
