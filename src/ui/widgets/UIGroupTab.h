#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"

namespace platform {
class Animator;
class Button;
}  // namespace platform

namespace game::ui {

// The tabs of a screen. A tap only tells which tab is wanted; the screen changes its page and then the tab:
//   Setup(), Init(first tab), OnSelected = ...; later Change(index, true)
class UIGroupTab : public CancellationComponent {
public:
    virtual bool Setup();            // false without buttons
    void Init(int initialTabIndex);  // at once
    void Change(int index, bool needAnimationIfSame);

    const std::vector<Ptr<Button>>& Buttons() const { return _buttons; }
    int TabCount() const { return static_cast<int>(_buttons.size()); }
    int CurrentIndex() const { return _currentIndex; }  // -1 before the first
    void SetTabBadge(int i, bool isActive);

    std::function<void(int index)> OnSelected;
    std::string TabTapSe = "sys_tab";

protected:
    virtual bool CanClick(int index) const { return true; }
    virtual void PlayActiveAnim(int index);  // from the current tab to the other

    Ptr<Animator> AnimatorOf(int index) const;  // none when it isn't there
    static void ShowBadge(const std::vector<Ptr<SceneObject>>& badges, int i, bool isActive);
    std::vector<Ptr<SceneObject>>& Badges() { return _badges; }

    std::vector<bool> _badgeActive;  // as asked for last

private:
    void OnClick(int index);

    Serialized<std::vector<Button>> _buttons{"buttons"};
    Serialized<std::vector<SceneObject>> _badges{"badges"};
    std::vector<Ptr<Animator>> _animators;
    int _currentIndex = -1;
};

// With a second badge for each tab.
class UIExtraGroupTab : public UIGroupTab {
public:
    void SetAnotherTabBadge(int i, bool isActive) { ShowBadge(_anotherBadges, i, isActive); }

protected:
    const std::vector<Ptr<SceneObject>>& AnotherBadges() const { return _anotherBadges; }

private:
    Serialized<std::vector<SceneObject>> _anotherBadges{"anotherBadges"};
};

}  // namespace game::ui
