#pragma once

#include <array>
#include <map>
#include <optional>

#include "ui/viewkit/GlobalUIPresenters.h"
#include "ui/widgets/UIGroupTab.h"

namespace platform {
class Label;
class Timeline;
}  // namespace platform
namespace game {
class FontBatcher;
}
namespace game::data {
enum class EnumCampaignType : int32_t;
}

namespace game::ui {

class UIText;

// Over a tab of the menu while it is locked.
class UILock final : public CancellationComponent {
public:
    void SetLockEnable(bool enable);

private:
    Serialized<SceneObject> _lockIcon{"lockIcon"};
    Serialized<SceneObject> _offIcon{"offIcon", Optional};  // seen while it is not locked
};

class GlobalMenuItemLockable final : public Object, public Implements<IGlobalMenuItemLockable> {
public:
    GlobalMenuItemLockable(Ptr<UILock> lock, GlobalUICategory category)
        : Lock(std::move(lock)), _category(category) {}
    GlobalUICategory Category() const override { return _category; }
    bool IsLock() const override { return _isLock; }
    void SetIsLock(bool isLock) override { _isLock = isLock; }

    const Ptr<UILock> Lock;

private:
    GlobalUICategory _category;
    bool _isLock = false;
};

// The shop's tab, with the time that its offers last.
class UIPartsShopButton final : public Component {
public:
    void SetRemainingTime(std::string_view remainingTime);
    void SetRemainingTimeActive(bool isActive);

private:
    Serialized<SceneObject> _remainingTimeRoot{"remainingTimeRoot", Optional};
    Serialized<Label> _remainingTime{"remainingTime", Optional};
};

// The six tabs along the bottom of the screens. A tap tells which one is wanted; whoever owns the footer
// changes the page and then calls SetActiveTab.
class UILayoutCmnFooter final : public Implements<UIExtraGroupTab, IGlobalMenuUIPresenter> {
public:
    static Task<Ptr<UILayoutCmnFooter>> Create();  // below the canvas root of the UI manager
    bool Setup() override;
    void SetActiveTab(GlobalUICategory category);

    void Show(bool immediate) override;
    Task<> Hide(bool immediate = false) override;
    bool IsHide() const override;
    Task<> PlayAppear() override;
    void ToFirstSibling() override { GetSceneObject()->SetAsFirstSibling(); }
    void ToLastSibling() override { GetSceneObject()->SetAsLastSibling(); }

    std::function<void(int tab)>& SelectedEvent() override { return OnSelected; }
    std::vector<Ptr<IGlobalMenuItemLockable>> GlobalMenuItemLockableList() const override;
    void SetButtonEnable(GlobalUICategory category, bool enable) override;
    void SetButtonEnableAll(bool enable) override;
    AutoReleaseHandle ForceButtonInteractable(GlobalUICategory category, bool interactable) override;
    AutoReleaseHandle ForceButtonInteractableAll(bool interactable) override;
    Ptr<Rectangle> GetButtonRectTransform(GlobalUICategory category) const override;
    Ptr<Button> GetFooterButton(GlobalUICategory category) const override;

    void SetBadgeEnable(GlobalUICategory category, bool enable, bool isNotCurrentCheck = false) override;
    void ReplaceBadgeObject(GlobalUICategory category, TrainingBadgeType type) override;
    void UpdateBadgeEnableAll() override;
    void SetShopRemainingTime(const std::string& remainingTime) override;

    // Balloons over the tabs: running campaigns, and what opens the gacha while it is locked.
    void SetupCampaignPop();
    void SetupLockedPop();
    AutoReleaseHandle HideBalloon(GlobalUICategory category);  // as long as something else is drawn there

    // Answered by its owner.
    std::function<bool(data::EnumCampaignType)> IsActiveCampaign;
    std::function<std::string()> GetCampaignText;
    std::function<std::string(GlobalUICategory)> GetTutorialUnlockText;
    std::function<bool()> IsTutorialCompleted;  // without it, it is
    // The tutorial has come so far that the gacha's condition is told.
    std::function<bool()> IsGachaTutorialAwaited;

protected:
    void PlayActiveAnim(int index) override;
    void OnUpdate() override;

private:
    static constexpr int c_tabs = 6;

    bool IsValidItem(int index) const;  // there is such a tab, and it isn't locked
    bool IsValidItem(GlobalUICategory category) const { return IsValidItem(static_cast<int>(category)); }
    Ptr<Animator> GetAnimator() const;
    bool HasBalloon(GlobalUICategory category) const;
    void ShowBalloon(GlobalUICategory category, bool isShown, const std::string& text);
    void SynchronizeBalloonAnimators();
    void BringToFront(int index);
    Task<> BatchFontsAfter(Ptr<Animator> animator);

    Serialized<Animator> _animator{"animator", Optional};  // else the one on its own object

    Serialized<Timeline> _appearTimeline{"appearTimeline"};
    Serialized<std::vector<UIText>> _campaignGroups{"campaignGroups"};
    Serialized<FontBatcher> _fontBatcher{"fontBatcher", Optional};
    Serialized<UIPartsShopButton> _shopButton{"shopButton", Optional};

    std::vector<Ref<GlobalMenuItemLockable>> _lockables;
    std::array<bool, c_tabs> _isDisabled{};  // by SetButtonEnable
    std::map<GlobalUICategory, bool> _forceInteractable;
};

// Sets the footer's badges, if there is a footer.
struct GlobalMenuBadgeManager {
    static void UpdateExplorerTrainingBadge(bool isEnable) {
        Update(GlobalUICategory::ExplorerTraining, isEnable);
    }
    static void UpdateGachaBadge(bool isEnable) { Update(GlobalUICategory::Gacha, isEnable); }
    static void UpdateShopBadge(bool isEnable) { Update(GlobalUICategory::Shop, isEnable); }
    static void UpdateTrainingBadge(bool isEnable) { Update(GlobalUICategory::Training, isEnable); }
    static void UpdateAllBadges(bool hasExplorerTrainingBadge, bool hasGachaBadge, bool hasShopBadge,
                                bool hasTrainingBadge);
    static void ReplaceBadgeObject(GlobalUICategory category, TrainingBadgeType type);

private:
    static void Update(GlobalUICategory category, bool isEnable);
};

}  // namespace game::ui
