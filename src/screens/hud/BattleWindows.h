/*
 * Declares the layouts that lie over a battle and the windows they are made of. A layout such as
 * UILayoutBattle mostly hands out its parts, and callers work on those. The upper and under
 * windows derive from SlidingWindow, which asks them for their animator and keeps hiding and the
 * last request in one place. What is hidden or locked for a while is taken as an AutoReleaseHandle
 * and comes back through its release; these methods are nodiscard because a handle dropped at once
 * would end the effect at once.
 */
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "battle/flow/HudPorts.h"
#include "framework/async/AsyncFlow.h"
#include "framework/async/Cancellation.h"
#include "framework/pooling/AutoReleaseProvider.h"
#include "platform/template/Serialized.h"
#include "ui/viewkit/GlobalUIPresenters.h"

namespace platform {
class Animator;
class Image;
class Label;
class LayoutGroup;
class VirtualStick;
}  // namespace platform
namespace game::ui {
class ExButton;
class ExSwitchButton;
class UIPartsGradeGauge;
struct IGlobalBattleResourceSource;
struct IUILayerSafeAreaRoot;
}  // namespace game::ui

// What lies over a battle: a window above, one below with the party, and what is between them.
namespace game::screens {

class UIPartsCard;
class UIPartsCombo;
class UIPartsFever;

using battle::UnderWindowTrigger;
using battle::UpperWindowTrigger;

// Locked by the tutorials.
class ButtonLockable final : public Object, public Implements<ui::ILockable> {
public:
    bool IsLock() const override { return _isLock; }
    void SetIsLock(bool isLock) override { _isLock = isLock; }

private:
    // Setting it notifies nobody; the window that owns the lock reads it on its updates and at a
    // touch.
    bool _isLock = false;
};
using AutoButtonLockable = ButtonLockable;
using MenuButtonLockable = ButtonLockable;
using RetireButtonLockable = ButtonLockable;

// Slides a window in and out. While somebody hides it, requests are only remembered; the last one counts when
// it comes back.
template <class Trigger>
class SlidingWindow : public CancellationComponent {
public:
    // False until the first hide, as the provider does not exist before.
    bool IsHidden() const { return _hiding && _hiding->HasEnter(); }
    // The trigger is remembered either way. A waiting one is not replayed as such: Restore decides
    // from it whether the window returns and whether the boss follows.
    bool SetTrigger(Trigger trigger);  // false when it has to wait
    // The first handle hides the window, by the counterpart of its trigger; the last one brings it back.
    [[nodiscard]] AutoReleaseHandle AutoReleaseHide(Trigger inTrigger);

protected:
    // May give null; then nothing is played, but requests are still remembered.
    virtual Ptr<Animator> WindowAnim() const = 0;

private:
    // Goes straight to the animator, without a look at IsHidden and without changing the
    // remembered request.
    void Play(Trigger trigger);
    void Hide(Trigger inTrigger);
    void Restore(Trigger inTrigger);

    // Made by the first AutoReleaseHide and kept for all later ones.
    std::shared_ptr<AutoReleaseProvider<Trigger>> _hiding;
    // Empty until the first SetTrigger. Hide and Restore read it and do not write it, so it can
    // differ from what is on the screen.
    std::optional<Trigger> _lastTrigger;  // as requested
};

class UIPartsTimeLimit final : public CancellationComponent {
public:
    void EnableTimer();
    // Negative values count as zero. It may be called on every frame, as the label is written only
    // when the whole second changes.
    void SetRemainTime(float seconds);  // shows it, too

private:
    Serialized<Animator> _animator{"animator", Optional};
    Serialized<Label> _remainTime{"remainTime"};
    Serialized<SceneObject> _baseImage{"baseImage", Optional};
    // No clamped time equals -1, so the first time is written even when it is 0.
    int _shownSeconds = -1;
};

// What the upper windows of all battles have.
class BattleUpperWindow : public SlidingWindow<UpperWindowTrigger> {
public:
    // Needs EndStartInUpper afterwards, or another call that switches the menu on; nothing here
    // does it by itself when the animation ends.
    void PlayStartInUpper();  // the menu waits until the start has ended
    void EndStartInUpper() { SetInteractableMenuButton(true); }
    void SetInteractableMenuButton(bool enable);
    // For a pause of the menu during a battle. It shares the state of the button with
    // SetInteractableMenuButton, so the later call wins.
    [[nodiscard]] AutoReleaseHandle AutoReleaseUninteractableMenuButton();
    void PlayOutAnim();
    Ptr<UIPartsTimeLimit> TimeLimit() const { return _timeLimit; }

    // Called when the menu button is pressed; it may be empty and may be replaced at any time.
    std::function<void()> OnMenuInfo;

protected:
    void BindMenuButton();
    Ptr<Animator> WindowAnim() const override { return _upperWindowAnim; }

    Serialized<Animator> _upperWindowAnim{"upperWindowAnim"};
    Serialized<ui::ExButton> _menuButton{"menuButton"};
    Serialized<ui::ExSwitchButton> _autoButton{"autoButton"};
    Serialized<UIPartsTimeLimit> _timeLimit{"timeLimit"};

private:
    // Shared by all handles for the menu button, and filled when the first is taken.
    std::shared_ptr<AutoReleaseProvider<>> _menuLock;
};

// Adds to the common upper window what a battle against enemies needs: an auto button that can be
// switched, the two locks and the bar of the boss. SetupUpperWindowButtons has to be called once
// before the buttons react.
class UILayoutBattleUpperWindow : public BattleUpperWindow {
public:
    void SetupUpperWindowButtons();
    // The action carries out the switch and returns whether auto is on afterwards; the button then
    // shows that.
    void SetOnClickAutoButton(std::function<bool()> action) { _onClickAutoButton = std::move(action); }
    void OnClickAutoButtonAction();
    // Changes only the look of the button; the action is not called.
    void SetAuto(bool isAuto);
    Ptr<ui::ExSwitchButton> GetAutoButton() const { return _autoButton; }
    void DisableAutoButton();  // for the rest of the battle
    // Locking takes effect with the next update. Unlocking does not switch the button on; that is
    // left to the caller.
    Ptr<ui::ILockable> AutoButtonLockable() const { return _autoButtonLockable; }
    Ptr<ui::ILockable> MenuButtonLockable() const { return _menuButtonLockable; }

    // The bar of the boss.
    void EnemyStatus_Set(const battle::IEnemyStatusViewModel& boss);
    // For changes of HP after EnemyStatus_Set; it neither slides the window nor touches the name.
    void EnemyStatus_Update(const battle::IEnemyStatusViewModel& boss);
    Ptr<battle::ICharacterStatusIconPresenter> BossStatusIcon() const;
    // Null in layouts without a gauge.
    Ptr<ui::UIPartsGradeGauge> GradeGauge() const { return _gradeGauge; }

protected:
    // Enforces the locks, since others may switch the buttons on in between.
    void OnUpdate() override;

private:
    void UpdateAutoButton();
    // Says why it is off when it is touched; no reason, no answer.
    void AnswerWhileOff(const Ptr<ui::ExButton>& button, const Ptr<Label>& notice,
                        std::function<const char*()> reason);

    // Parts marked Optional can be absent from a layout, and the code tests them before use or
    // hands out null.
    Serialized<ui::UIPartsGradeGauge> _gradeGauge{"gradeGauge", Optional};
    Serialized<Label> _autoNotice{"autoNotice", Optional}, _menuNotice{"menuNotice", Optional};
    Serialized<Label> _bossName{"bossName"};
    Serialized<Image> _bossHPGauge{"bossHPGauge"};
    Serialized<SceneObject> _bossStatusIconList{"bossStatusIconList", Optional};

    // Both locks are created with the window, so their getters give a valid object even before the
    // setup.
    Ref<ButtonLockable> _autoButtonLockable = New<ButtonLockable>();
    Ref<ButtonLockable> _menuButtonLockable = New<ButtonLockable>();
    std::function<bool()> _onClickAutoButton;
    // Goes from true to false in DisableAutoButton and is not set back.
    bool _autoButtonInteractable = true;
    std::optional<int64_t> _oldHP;  // of the last boss, too
    // Belongs to the running change of the bar and is handed to the helper together with the old
    // HP on each update.
    AsyncFlow::CancellableTaskTokenSource _hpGaugeRun;
};

// The party's cards and its fever. It is used by the under window and, for the opponent, by the
// upper window between players.
class UIPartsCharacterStatus final : public CancellationComponent {
public:
    Ptr<platform::LayoutGroup> LayoutGroup() const { return _parentLayoutGroup; }
    const std::vector<Ptr<UIPartsCard>>& PlayerCardInfo() const { return _playerCardInfo; }
    Ptr<UIPartsFever> Fever() const { return _fever; }

private:
    Serialized<platform::LayoutGroup> _parentLayoutGroup{"parentLayoutGroup"};
    Serialized<std::vector<UIPartsCard>> _playerCardInfo{"playerCardInfo"};
    Serialized<UIPartsFever> _fever{"fever"};
};

// Against another player: his party, and nothing to switch.
class UILayoutPvPUpperWindow final : public BattleUpperWindow {
public:
    // Not virtual and separate from the one of UILayoutBattleUpperWindow: it binds the menu and
    // fixes the auto button in its off state.
    void SetupUpperWindowButtons();
    Ptr<UIPartsCharacterStatus> CharacterStatus() const { return _characterStatus; }
    Ptr<Label> OpponentName() const { return _opponentName; }

private:
    Serialized<UIPartsCharacterStatus> _characterStatus{"characterStatus"};
    Serialized<Label> _opponentName{"opponentName"};
};

class UILayoutBattleUnderWindow final : public SlidingWindow<UnderWindowTrigger> {
public:
    // One handle covers the skill buttons of all cards and the special skill together.
    [[nodiscard]] AutoReleaseHandle AutoReleaseUninteractableUnderWindowButton();
    void SetInteractableSkillButton(bool interactable);         // of those that can be used anyway
    void SetInteractableSpecialSkillButton(bool interactable);  // likewise
    Ptr<Animator> UnderWindowAnim() const { return _underWindowAnim; }
    Ptr<UIPartsCharacterStatus> CharacterStatus() const { return _characterStatus; }

protected:
    Ptr<Animator> WindowAnim() const override { return _underWindowAnim; }

private:
    Serialized<Animator> _underWindowAnim{"underWindowAnim"};
    Serialized<UIPartsCharacterStatus> _characterStatus{"characterStatus"};
    // Separate from the hiding in the base class, so the buttons can be locked while the window
    // stays in view.
    std::shared_ptr<AutoReleaseProvider<>> _buttonLock;
};

// Darkens the edges of the screen while a skill is aimed.
class UIPartsInGameFrame final : public CancellationComponent {
public:
    // Takes the name of a state in the animator and plays it directly, without a trigger.
    void PlayFrameAnim(std::string_view animName);

private:
    Serialized<Animator> _frameAnim{"frameAnim"};
};

// Only holds the parts and hands them out. The buttons of the upper window still have to be set up
// after Create.
class UILayoutBattle : public CancellationComponent {
public:
    using Source = Ptr<ui::IGlobalBattleResourceSource>;
    static Ptr<UILayoutBattle> Create(const Ptr<SceneObject>& parent,
                                      const Source& globalBattleResourceSource);

    Ptr<UILayoutBattleUpperWindow> UpperWindow() const { return _upperWindow; }
    Ptr<UILayoutBattleUnderWindow> UnderWindow() const { return _underWindow; }
    Ptr<UIPartsInGameFrame> Frame() const { return _frame; }
    Ptr<UIPartsCombo> ComboUI() const { return _comboUI; }
    Ptr<VirtualStick> Joystick() const { return _joystick; }

private:
    Serialized<UILayoutBattleUpperWindow> _upperWindow{"upperWindow"};
    Serialized<UILayoutBattleUnderWindow> _underWindow{"underWindow"};
    Serialized<UIPartsInGameFrame> _frame{"frame"};
    Serialized<UIPartsCombo> _comboUI{"comboUI"};
    Serialized<VirtualStick> _joystick{"joystick"};
};
// Has the same parts as a normal battle, so code for UILayoutBattle can work on it; only the
// original it is cloned from differs.
class UILayoutRaid final : public UILayoutBattle {
public:
    // Hides the Create of the base class, so the class named in the call decides which layout is
    // built.
    static Ptr<UILayoutRaid> Create(const Ptr<SceneObject>& parent, const Source& globalBattleResourceSource);
};

// Not derived from UILayoutBattle: its upper window is of another type, and it hands out no
// joystick.
class UILayoutPvP final : public CancellationComponent {
public:
    static Ptr<UILayoutPvP> Create(const Ptr<SceneObject>& parent,
                                   const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource);

    Ptr<UILayoutPvPUpperWindow> UpperWindow() const { return _upperWindow; }
    Ptr<UILayoutBattleUnderWindow> UnderWindow() const { return _underWindow; }
    Ptr<UIPartsInGameFrame> Frame() const { return _frame; }
    Ptr<UIPartsCombo> ComboUI() const { return _comboUI; }

private:
    Serialized<UILayoutPvPUpperWindow> _upperWindow{"upperWindow"};
    Serialized<UILayoutBattleUnderWindow> _underWindow{"underWindow"};
    Serialized<UIPartsInGameFrame> _frame{"frame"};
    Serialized<UIPartsCombo> _comboUI{"comboUI"};
};

// Tells that a battle between players begins.
class UILayoutGameStartAnimation final : public CancellationComponent {
public:
    // The layout comes back switched off, under the canvas root.
    static Ptr<UILayoutGameStartAnimation> Create(
        const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource);
    // Returns at once; the layout hides itself when the animation has ended.
    void Play();

private:
    Task<> PlayToEnd();

    Serialized<Animator> _animator{"animator"};
};

// Over the whole screen while the battle's dungeon lies in a cloud.
class UILayoutInGameCloud final : public CancellationComponent {
public:
    static Ptr<UILayoutInGameCloud> Create(
        const Ptr<ui::IUILayerSafeAreaRoot>& safeAreaRoot,
        const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource);
    // Switches the root inside the layout and not the layout's own object, so the component stays
    // active while the cloud is away.
    void EnableCloud(bool enable) { _root->SetActive(enable); }

protected:
    void OnDestroyed() override;

private:
    Serialized<SceneObject> _root{"root"};
    // Holds the place on the canvas that the cloud hangs in; setting it to null gives the place
    // back.
    AutoReleaseHandle _place;
};

}  // namespace game::screens
