/*
 * Runs the footer bar: its tabs with their locks, badges, campaign balloons and animations. Tabs,
 * locks and balloons share one index, the value of GlobalUICategory. Setup makes a lockable for
 * each tab, and IsValidItem then guards most calls, so a locked tab can't be opened or given a
 * badge. Opening a tab goes through the base's Change into PlayActiveAnim here, which also redraws
 * the order of the bar. The functions at the end pass badge changes to whichever footer
 * GameUIManager currently holds.
 */
#include "ui/widgets/UILayoutCmnFooter.h"

#include "data/rows/ProgressionRows.h"
#include "data/view/UIUtility.h"
#include "framework/async/AsyncFlow.h"
#include "framework/rendering/FontBatcher.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/Button.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/InOutAnimation.h"
#include "ui/widgets/TextWidgets.h"
#include "ui/widgets/Widget.h"

namespace game::ui {

static const ComponentType<UILock> s_lock;
static const ComponentType<UIPartsShopButton> s_shopButton;
static const Template<UILayoutCmnFooter> s_cmnFooter{"Prefabs/UI/Common/UI_Layout_CmnFooter"};

// Its parts

void UILock::SetLockEnable(bool enable) {
    // Either icon may be missing; a tab can show just one of the two states.
    if (_lockIcon) _lockIcon->SetActive(enable);
    if (_offIcon) _offIcon->SetActive(!enable);
}

void UIPartsShopButton::SetRemainingTime(std::string_view remainingTime) {
    data::UIUtility::SetText(_remainingTime, remainingTime);
}
void UIPartsShopButton::SetRemainingTimeActive(bool isActive) {
    if (_remainingTimeRoot) _remainingTimeRoot->SetActive(isActive);
}

// Making it

Task<Ptr<UILayoutCmnFooter>> UILayoutCmnFooter::Create() {
    return CreateWidget<UILayoutCmnFooter>(s_cmnFooter.Address(), GameUIManager::GetInstance()->CanvasRoot());
}

bool UILayoutCmnFooter::Setup() {
    // Tabs beyond c_tabs get no lockable, and IsValidItem then treats them as locked.
    for (int i = 0; i < std::min(TabCount(), c_tabs); ++i) {
        const auto lock =
            Buttons()[i] ? Buttons()[i]->GetSceneObject()->GetComponentInChildren<UILock>(true) : nullptr;
        // The lock may be null for a tab without one; OnUpdate checks for that. The position in
        // _lockables must stay equal to the category, since it's used as an index.
        _lockables.push_back(New<GlobalMenuItemLockable>(lock, static_cast<GlobalUICategory>(i)));
    }
    return UIExtraGroupTab::Setup();
}

// Locks and switches

bool UILayoutCmnFooter::IsValidItem(int index) const {
    // Also false before Setup, while the list is still empty.
    return index >= 0 && index < static_cast<int>(_lockables.size()) && !_lockables[index]->IsLock();
}

std::vector<Ptr<IGlobalMenuItemLockable>> UILayoutCmnFooter::GlobalMenuItemLockableList() const {
    return {_lockables.begin(), _lockables.end()};
}

void UILayoutCmnFooter::OnUpdate() {
    for (size_t i = 0; i < _lockables.size(); ++i) {
        const bool isValid = !_lockables[i]->IsLock();
        if (_lockables[i]->Lock) _lockables[i]->Lock->SetLockEnable(!isValid);
        const auto forced = _forceInteractable.find(_lockables[i]->Category());
        // A forced value replaces the lock's verdict in both directions, but _isDisabled still
        // wins: a tab forced on and disabled stays off. The lock icon follows the real lock, not
        // the forced value.
        const bool isWanted = forced == _forceInteractable.end() ? isValid : forced->second;
        if (Buttons()[i]) Buttons()[i]->SetInteractable(isWanted && !_isDisabled[i]);
    }
}

void UILayoutCmnFooter::SetButtonEnable(GlobalUICategory category, bool enable) {
    // One that was locked meanwhile must not stay off for ever.
    if (enable || IsValidItem(category)) _isDisabled.at(static_cast<size_t>(category)) = !enable;
    OnUpdate();
}
void UILayoutCmnFooter::SetButtonEnableAll(bool enable) {
    _isDisabled.fill(!enable);
    OnUpdate();
}

AutoReleaseHandle UILayoutCmnFooter::ForceButtonInteractable(GlobalUICategory category, bool interactable) {
    // Takes effect at the next OnUpdate, as nothing is refreshed here.
    _forceInteractable[category] = interactable;
    return OnRelease([self = Ptr<UILayoutCmnFooter>(this)] {
        // Releasing a handle drops the forced values of all categories, not just its own. This is
        // how the one handle of ForceButtonInteractableAll can undo everything.
        if (self) self->_forceInteractable.clear();
    });
}
AutoReleaseHandle UILayoutCmnFooter::ForceButtonInteractableAll(bool interactable) {
    for (const auto& lockable : _lockables) _forceInteractable[lockable->Category()] = interactable;
    // Sets Formation once more with the same value, just to get the handle.
    return ForceButtonInteractable(GlobalUICategory::Formation, interactable);
}

Ptr<Button> UILayoutCmnFooter::GetFooterButton(GlobalUICategory category) const {
    // Gives the button even when its tab is locked, and throws when the index is out of range.
    return Buttons().at(static_cast<int>(category));
}
Ptr<Rectangle> UILayoutCmnFooter::GetButtonRectTransform(GlobalUICategory category) const {
    return IsValidItem(category) ? RectangleOf(*GetFooterButton(category)) : nullptr;
}

// The open tab

void UILayoutCmnFooter::SetActiveTab(GlobalUICategory category) {
    // A locked tab leaves the current one open, with no sign to the caller.
    if (IsValidItem(category)) Change(static_cast<int>(category), true);
}

void UILayoutCmnFooter::PlayActiveAnim(int index) {
    if (!IsValidItem(index)) return;
    // The fonts are unbatched while the tabs move; BatchFontsAfter batches them again.
    if (_fontBatcher) _fontBatcher->UnBatch();

    Ptr<Animator> watched;
    const auto play = [&](int tab, int32_t state) {
        const auto animator = AnimatorOf(tab);
        if (!animator || !animator->IsActiveAndEnabled()) return;
        animator->Play(state);
        // Keeps the animator played last: the opened tab's if it can play, otherwise that of the
        // tab being left.
        watched = animator;
    };
    // Still the old tab, because Change stores the new index only after this call.
    const int current = CurrentIndex();
    if (current < 0 || current == index) {
        // With no other tab to leave, the tab just plays On and no direction is needed.
        play(index, AnimationParam::AnimatorHash_On);
    } else if (current < index) {
        // The direction follows the indexes. From 1 to 3, tab 1 plays RightReverse and tab 3 plays
        // Left; from 3 back to 1, tab 3 plays LeftReverse and tab 1 plays Right.
        play(current, AnimationParam::AnimatorHash_UIFooter_RightReverse);
        play(index, AnimationParam::AnimatorHash_UIFooter_Left);
    } else {
        play(current, AnimationParam::AnimatorHash_UIFooter_LeftReverse);
        play(index, AnimationParam::AnimatorHash_UIFooter_Right);
    }
    AsyncFlow::Run(BatchFontsAfter(watched));
    BringToFront(index);
}

Task<> UILayoutCmnFooter::BatchFontsAfter(Ptr<Animator> animator) {
    if (animator) {
        // Also ends when the animator is destroyed, which would otherwise never finish its state.
        // A null animator skips the wait and batches at once.
        co_await GetAppTask().WaitUntil([animator] { return !animator || IsCurrentStateFinished(animator); });
    }
    if (_fontBatcher) _fontBatcher->Batch();
}

// The open tab is drawn over its neighbours, and the balloons over all of them. The bar's layout, which goes
// by the order of its tabs, is off otherwise.
void UILayoutCmnFooter::BringToFront(int index) {
    const auto bar = Buttons()[index] ? Buttons()[index]->GetSceneObject()->Parent() : nullptr;
    if (!bar) return;
    if (const auto layout = bar->GetComponent<LayoutGroup>()) {
        layout->SetEnabled(true);
        // Puts the buttons back in tab order first, since the last opened tab was left at the end.
        for (const auto& button : Buttons()) {
            if (button) button->GetSceneObject()->SetAsLastSibling();
        }
        Layout::RebuildNow(*RectangleOf(*bar));
        // Switched off again before the next reordering, or the layout would move the open tab to
        // the end of the bar. With four tabs and tab 1 open, the sibling order becomes 0, 2, 3, 1
        // while the places stay 0, 1, 2, 3.
        layout->SetEnabled(false);
    }
    Buttons()[index]->GetSceneObject()->SetAsLastSibling();
    for (const auto& balloon : _campaignGroups) {
        if (balloon) balloon->GetSceneObject()->SetAsLastSibling();
    }
}

// Badges

void UILayoutCmnFooter::SetBadgeEnable(GlobalUICategory category, bool enable, bool isNotCurrentCheck) {
    const int index = static_cast<int>(category);
    if (!IsValidItem(index)) return;
    // Remembered even when the badge is not shown, so that UpdateBadgeEnableAll can bring it up
    // once another tab is open.
    _badgeActive[index] = enable;
    // With isNotCurrentCheck true the badge shows on the open tab as well; with false it's held
    // back there.
    ShowBadge(Badges(), index, enable && (isNotCurrentCheck || index != CurrentIndex()));
}

void UILayoutCmnFooter::UpdateBadgeEnableAll() {
    for (int i = 0; i < static_cast<int>(_badgeActive.size()); ++i)
        ShowBadge(Badges(), i, _badgeActive[i] && i != CurrentIndex());
}

void UILayoutCmnFooter::ReplaceBadgeObject(GlobalUICategory category, TrainingBadgeType type) {
    const size_t index = static_cast<size_t>(category), other = static_cast<size_t>(type);
    if (type == TrainingBadgeType::None || !IsValidItem(category) || index >= Badges().size() ||
        !Badges()[index] || other >= AnotherBadges().size() || !AnotherBadges()[other])
        return;
    Badges()[index]->SetActive(false);
    // The new object takes over the slot, and later badge calls reach it instead. It isn't
    // switched on here; that takes a SetBadgeEnable or UpdateBadgeEnableAll afterwards.
    Badges()[index] = AnotherBadges()[other];
}

// Balloons

bool UILayoutCmnFooter::HasBalloon(GlobalUICategory category) const {
    using data::EnumCampaignType;
    const auto isAnyActive = [this](std::initializer_list<EnumCampaignType> campaigns) {
        // Without the IsActiveCampaign callback no campaign counts as active.
        return IsActiveCampaign && std::ranges::any_of(campaigns, IsActiveCampaign);
    };
    switch (category) {
        case GlobalUICategory::Training:
            return isAnyActive(
                {EnumCampaignType::TrainingCharacterBonus, EnumCampaignType::TrainingOrnamentBonus});
        case GlobalUICategory::Home:
            return isAnyActive({EnumCampaignType::CharacterPopRate, EnumCampaignType::OrnamentPopRate,
                                EnumCampaignType::Stamina, EnumCampaignType::ShareTicket});
        default:
            return false;
    }
}

void UILayoutCmnFooter::ShowBalloon(GlobalUICategory category, bool isShown, const std::string& text) {
    const size_t index = static_cast<size_t>(category);
    // Categories without a balloon are ignored, so callers may pass any of them.
    if (index >= _campaignGroups.size() || !_campaignGroups[index]) return;
    const auto& balloon = _campaignGroups[index];
    balloon->GetSceneObject()->SetActive(isShown);
    if (!isShown) return;
    balloon->SetText(text);
    balloon->RebuildLayout();
}

void UILayoutCmnFooter::SetupCampaignPop() {
    // If the callback isn't set, the tutorial counts as completed.
    const bool isTutorial = IsTutorialCompleted && !IsTutorialCompleted();
    for (int i = 0; i < c_tabs; ++i) {
        const auto category = static_cast<GlobalUICategory>(i);
        const bool isClosed = isTutorial || !IsValidItem(i);
        // The balloon of an open shop is left as it is; a closed shop falls through and has it
        // hidden.
        if (category == GlobalUICategory::Shop && !isClosed) continue;
        const bool isShown = !isClosed && HasBalloon(category);
        ShowBalloon(category, isShown, isShown && GetCampaignText ? GetCampaignText() : "");
    }
    SynchronizeBalloonAnimators();
}

void UILayoutCmnFooter::SetupLockedPop() {
    // Has to run after SetupCampaignPop, which hides the Gacha balloon because HasBalloon knows no
    // campaign for it. Nothing here asks whether the tab is locked, so the balloon can show on a
    // locked one.
    if (!IsGachaTutorialAwaited || !IsGachaTutorialAwaited() || !GetTutorialUnlockText) return;
    ShowBalloon(GlobalUICategory::Gacha, true, GetTutorialUnlockText(GlobalUICategory::Gacha));
}

AutoReleaseHandle UILayoutCmnFooter::HideBalloon(GlobalUICategory category) {
    ShowBalloon(category, false, {});
    // On release the balloons are worked out afresh rather than restored, so changes made in the
    // meantime count. The handle doesn't hold the balloon down: SetupCampaignPop may show it again
    // earlier.
    return OnRelease([self = Ptr<UILayoutCmnFooter>(this)] {
        if (!self) return;
        self->SetupCampaignPop();
        self->SetupLockedPop();
    });
}

// They all float in step.
void UILayoutCmnFooter::SynchronizeBalloonAnimators() {
    for (const auto& balloon : _campaignGroups) {
        const auto animator = balloon ? balloon->GetComponent<Animator>() : nullptr;
        // Inactive balloons are passed over, so this is called again after balloons have been
        // shown.
        if (animator && animator->GetSceneObject()->IsActiveInHierarchy())
            animator->Play(AnimationParam::AnimatorHash_Loop, 0, 0);
    }
}

void UILayoutCmnFooter::SetShopRemainingTime(const std::string& remainingTime) {
    if (!_shopButton) return;
    const bool isTutorial = IsTutorialCompleted && !IsTutorialCompleted();
    // An empty time hides the countdown, and so does the tutorial, which also leaves the old text
    // in place.
    _shopButton->SetRemainingTimeActive(!isTutorial && !remainingTime.empty());
    if (isTutorial) return;
    _shopButton->SetRemainingTime(remainingTime);
    SynchronizeBalloonAnimators();
}

// Coming and going

Ptr<Animator> UILayoutCmnFooter::GetAnimator() const {
    if (_animator) return _animator;
    return GetComponent<Animator>();
}
void UILayoutCmnFooter::Show(bool immediate) {
    // The balloons are settled before the bar comes in, campaigns first and then the Gacha one.
    SetupCampaignPop();
    SetupLockedPop();
    InOutAnimation::PlayIn(GetAnimator());
    // Loop replaces the entrance just started, so the bar stands in place at once.
    if (const auto animator = GetAnimator(); animator && immediate)
        animator->Play(AnimationParam::AnimatorHash_Loop);
}
Task<> UILayoutCmnFooter::Hide(bool immediate) {
    return InOutAnimation::Hide(GetAnimator(), immediate, GetCancellationToken());
}
bool UILayoutCmnFooter::IsHide() const { return InOutAnimation::IsHidden(GetAnimator()); }
Task<> UILayoutCmnFooter::PlayAppear() {
    return InOutAnimation::PlayEntrance(GetAnimator(), _appearTimeline, GetCancellationToken());
}

// Badges from anywhere

static Ptr<IGlobalMenuUIPresenter> Footer() {
    const auto manager = GameUIManager::GetInstance();
    return manager ? manager->GlobalMenuUIPresenter : nullptr;
}
void GlobalMenuBadgeManager::Update(GlobalUICategory category, bool isEnable) {
    // Without a footer the change is dropped and not kept for later, so it must be sent again once
    // one exists.
    if (const auto footer = Footer()) footer->SetBadgeEnable(category, isEnable);
}
void GlobalMenuBadgeManager::ReplaceBadgeObject(GlobalUICategory category, TrainingBadgeType type) {
    if (const auto footer = Footer()) footer->ReplaceBadgeObject(category, type);
}
// Four bools in a row: the compiler won't notice two swapped arguments, so check their order at
// each call.
void GlobalMenuBadgeManager::UpdateAllBadges(bool hasExplorerTrainingBadge, bool hasGachaBadge,
                                             bool hasShopBadge, bool hasTrainingBadge) {
    UpdateExplorerTrainingBadge(hasExplorerTrainingBadge);
    UpdateGachaBadge(hasGachaBadge);
    UpdateShopBadge(hasShopBadge);
    UpdateTrainingBadge(hasTrainingBadge);
}

}  // namespace game::ui
