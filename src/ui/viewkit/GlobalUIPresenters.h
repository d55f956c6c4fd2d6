#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "framework/pooling/AutoReleaseObject.h"
#include "platform/object/Implements.h"
#include "platform/record/Enum.h"
#include "platform/task/Task.h"

namespace platform {
class Button;
class Rectangle;
}  // namespace platform

namespace game::ui {

// The parts of the screen that all pages share, as others see them.

// Something that the tutorial can lock.
struct ILockable {
    virtual ~ILockable() = default;
    virtual bool IsLock() const = 0;
    virtual void SetIsLock(bool isLock) = 0;
};

// The tabs of the global menu, in their order.
ENUM(GlobalUICategory, Formation, Training, Home, ExplorerTraining, Gacha, Shop);
ENUM(TrainingBadgeType, RankUp, LevelUp, None);

struct IGlobalMenuItemLockable : Implements<ILockable> {
    virtual GlobalUICategory Category() const = 0;
};

// The entries of the home screen.
ENUM(HomeContentsCategory, Information, Present, Mission, Friend, InviteFriend, Trade, Setting,
     WorldMapAreaList, DigMileage, ShopLimitedItem, PictureBook, SevenDayMission, DuelBattle, Engagement,
     QuickDig);

struct IHomeContentsLockable : Implements<ILockable> {
    virtual HomeContentsCategory Category() const = 0;
};

// What the stamina gauge shows.
struct StaminaViewModel {
    float StaminaNormalize = 0;  // 0 to 1
    std::string TimerTxt;
    std::string CapacityTxt;
};

struct IGlobalUIPresenter {
    virtual ~IGlobalUIPresenter() = default;
    virtual void Show() = 0;
    virtual Task<> Hide(bool immediate = false) = 0;
    virtual void SetInformationButtonBadgeActive(bool isActive) = 0;
    virtual void SetPresentButtonBadgeActive(bool isActive) = 0;
    virtual void SetMissionButtonBadgeActive(bool isActive) = 0;
    virtual void SetFriendButtonBadgeActive(bool isActive) = 0;
    virtual void SetShopButtonBadgeActive(bool isActive) = 0;
    virtual void SetSettingButtonBadgeActive(bool isActive) = 0;
};

// The footer with the global menu.
struct IGlobalMenuUIPresenter {
    virtual ~IGlobalMenuUIPresenter() = default;
    virtual void Show(bool immediate) = 0;
    virtual Task<> Hide(bool immediate) = 0;
    virtual bool IsHide() const = 0;
    virtual Task<> PlayAppear() = 0;
    virtual void ToFirstSibling() = 0;
    virtual void ToLastSibling() = 0;

    virtual std::function<void(int tab)>& SelectedEvent() = 0;  // what a tap on a tab does
    virtual std::vector<Ptr<IGlobalMenuItemLockable>> GlobalMenuItemLockableList() const = 0;
    virtual void SetButtonEnable(GlobalUICategory category, bool enable) = 0;
    virtual void SetButtonEnableAll(bool enable) = 0;
    // For the tutorial: whether a tab can be tapped, whatever its lock says. Any handle ends them all.
    [[nodiscard]] virtual AutoReleaseHandle ForceButtonInteractable(GlobalUICategory category,
                                                                    bool interactable) = 0;
    [[nodiscard]] virtual AutoReleaseHandle ForceButtonInteractableAll(bool interactable) = 0;
    // None while it is locked.
    virtual Ptr<Rectangle> GetButtonRectTransform(GlobalUICategory category) const = 0;
    virtual Ptr<Button> GetFooterButton(GlobalUICategory category) const = 0;

    // The open tab hides its badge unless the check is skipped.
    virtual void SetBadgeEnable(GlobalUICategory category, bool enable, bool isNotCurrentCheck = false) = 0;
    virtual void ReplaceBadgeObject(GlobalUICategory category, TrainingBadgeType type) = 0;
    virtual void UpdateBadgeEnableAll() = 0;
    virtual void SetShopRemainingTime(const std::string& remainingTime) = 0;  // empty for none
};

struct ICmnHeaderUIPresenter {
    virtual ~ICmnHeaderUIPresenter() = default;
    virtual void Show() = 0;
    virtual Task<> Hide(bool immediate) = 0;
    virtual bool IsHide() const = 0;
    virtual Task<> PlayAppear() = 0;
    virtual void ToLastSibling() = 0;
    virtual void UpdateStamina(const StaminaViewModel& stamina) = 0;
    virtual void UpdateCoin(int64_t coin, int64_t limit) = 0;
    virtual void UpdateDia(int64_t paidDiamond, int64_t freeDiamond, int64_t limitDiamond) = 0;
    virtual Ptr<ILockable> WholeHeaderLockable() const = 0;
    virtual Ptr<ILockable> HeaderPlusButtonLockable() const = 0;
};

// The buttons beside the home screen.
struct IBtnMenuUIPresenter {
    virtual ~IBtnMenuUIPresenter() = default;
    virtual std::vector<Ptr<IHomeContentsLockable>> HomeContentsLockableList() const = 0;  // by category
    virtual bool IsVisible() const = 0;
    virtual bool IsHide() const = 0;
    virtual void Show(bool immediate) = 0;
    virtual void Hide(bool immediate) = 0;
    virtual Task<> ShowFromTitle() = 0;
    virtual void SetButtonEnableAll(bool enable) = 0;
    virtual void SetEnableHomeContentsButton(bool enable) = 0;  // those that fold the others away too
    virtual void SetDigMileageVisible(bool isVisible) = 0;
    virtual void SetInformationButtonBadgeActive(bool isActive) = 0;
    virtual void SetPresentButtonBadgeActive(bool isActive) = 0;
    virtual void SetMissionButtonBadgeActive(bool isActive) = 0;
    virtual void SetFriendButtonBadgeActive(bool isActive) = 0;
    virtual void SetTradeButtonBadgeActive(bool isActive) = 0;
    virtual void SetSettingButtonBadgeActive(bool isActive) = 0;
};

// The toast that answers a back key without effect. It goes with its disposal.
struct ICmnToastPresenter : Implements<IDisposable> {
    virtual void Show() = 0;
    virtual void ToLastSibling() = 0;
};

}  // namespace game::ui
