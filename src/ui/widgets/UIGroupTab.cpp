/*
 * Keeps one tab of a row open and animates the move between tabs. A tap passes OnClick, which only
 * tells OnSelected; the owner then calls Change, which animates and stores the new index. Setup
 * must come first, as it sizes the animator and badge lists to match the buttons, and Init then
 * sets the first tab without a transition.
 */
#include "ui/widgets/UIGroupTab.h"

#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/widget/Button.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

static const ComponentType<UIGroupTab> s_groupTab;
static const ComponentType<UIExtraGroupTab> s_extraGroupTab;

template <class List>
static bool IsIndex(const List& list, int i) {
    // Rejects -1 too, so the index before the first tab simply finds no animator.
    return i >= 0 && i < static_cast<int>(list.size());
}

bool UIGroupTab::Setup() {
    if (_buttons.empty()) return false;
    _badgeActive.assign(_buttons.size(), false);
    _animators.assign(_buttons.size(), nullptr);
    for (int i = 0; i < TabCount(); ++i) {
        // A missing button leaves a null animator in its place, which keeps the indexes of all the
        // lists in line.
        if (!_buttons[i]) continue;
        _animators[i] = _buttons[i]->GetComponent<Animator>();
        if (_animators[i]) _animators[i]->SetKeepsStateOnDisable(true);
        GameUIManager::GetInstance()->SetButtonEvent(_buttons[i], {this, [this, i] { OnClick(i); }});
    }
    return true;
}

void UIGroupTab::OnClick(int index) {
    // _currentIndex isn't changed by a tap. Until the owner calls Change, another tap on the same
    // tab is told again.
    if (index == _currentIndex || !CanClick(index)) return;
    PlaySystemSe(TabTapSe);
    if (OnSelected) OnSelected(index);
}

Ptr<Animator> UIGroupTab::AnimatorOf(int index) const {
    return IsIndex(_animators, index) ? _animators[index] : nullptr;
}

void UIGroupTab::Init(int initialTabIndex) {
    // Starting at normalized time 1 shows the end of the state at once.
    if (const auto tab = AnimatorOf(initialTabIndex)) tab->Play(AnimationParam::AnimatorHash_On, -1, 1);
    const auto before = AnimatorOf(_currentIndex);
    if (before && _currentIndex != initialTabIndex) before->Play(AnimationParam::AnimatorHash_Off, -1, 1);
    _currentIndex = initialTabIndex;
}

void UIGroupTab::Change(int index, bool needAnimationIfSame) {
    if (index == _currentIndex && !needAnimationIfSame) return;
    // Must run before the index is stored, because it reads _currentIndex as the tab to switch
    // off.
    PlayActiveAnim(index);
    _currentIndex = index;
}

void UIGroupTab::PlayActiveAnim(int index) {
    if (!IsActiveAndEnabled() || !IsIndex(_animators, index)) return;
    if (const auto tab = AnimatorOf(index)) tab->Play(AnimationParam::AnimatorHash_On);
    const auto before = AnimatorOf(_currentIndex);
    // With the same index only On is replayed; otherwise Off would follow on the very tab being
    // opened.
    if (before && _currentIndex != index) before->Play(AnimationParam::AnimatorHash_Off);
}

void UIGroupTab::SetTabBadge(int i, bool isActive) {
    if (!IsIndex(_badges, i) || !_badges[i]) return;
    if (IsIndex(_badgeActive, i)) _badgeActive[i] = isActive;
    ShowBadge(_badges, i, isActive);
}

void UIGroupTab::ShowBadge(const std::vector<Ptr<SceneObject>>& badges, int i, bool isActive) {
    if (IsIndex(badges, i) && badges[i]) badges[i]->SetActive(isActive);
}

}  // namespace game::ui
