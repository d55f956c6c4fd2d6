/*
 * Builds the layouts over a battle and drives their windows: sliding, the menu and auto buttons,
 * the remaining time, the bar of the boss and the locks on skills. A slide request goes through
 * SetTrigger, which remembers it and passes it to the animator unless the window is hidden; Hide
 * and Restore play triggers themselves and compare them with the remembered one. Buttons are
 * locked in two ways: handles call back when they are taken and released, while the ILockable
 * flags are polled in OnUpdate. Create only clones a layout; the buttons are bound by a separate
 * setup call.
 */
#include "screens/hud/BattleWindows.h"

#include "framework/localization/Localization.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "platform/ui/Layout.h"
#include "platform/widget/VirtualStick.h"
#include "screens/hud/HpGauges.h"
#include "screens/hud/UIPartsCard.h"
#include "screens/hud/UIPartsCombo.h"
#include "screens/hud/UIPartsFever.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/common/UILayers.h"
#include "ui/layouts/GradeGauge.h"
#include "ui/resources/IGlobalBattleResourceSource.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/ExButton.h"
#include "world/common/GameUtility.h"

namespace game::screens {

static const Template<UILayoutBattle> s_battle{"Prefabs/UI/InGame/Battle/UI_Layout_Battle"};
static const Template<UILayoutRaid> s_raid{"Prefabs/UI/InGame/Raid/UI_Layout_Raid"};
static const Template<UILayoutPvP> s_pvp{"Prefabs/UI/InGame/FriendBattle/UI_Layout_FriendBattle"};
static const Template<UILayoutGameStartAnimation> s_gameStart{
    "Prefabs/UI/InGame/FriendBattle/UI_Layout_AnnounceFriendBattleStart"};
static const Template<UILayoutInGameCloud> s_cloud{"Prefabs/UI/InGame/Battle/UI_Layout_Cloud"};
static const ComponentType<UILayoutBattleUpperWindow> s_upperWindow;
static const ComponentType<UILayoutPvPUpperWindow> s_pvpUpperWindow;
static const ComponentType<UILayoutBattleUnderWindow> s_underWindow;
static const ComponentType<UIPartsCharacterStatus> s_characterStatus;
static const ComponentType<UIPartsTimeLimit> s_timeLimit;
static const ComponentType<UIPartsInGameFrame> s_frame;

// Unlike the announcements, the clone keeps the active state of its original; whoever needs it
// hidden switches it off afterwards.
template <class T>
static Ptr<T> CreateLayout(const Ptr<SceneObject>& original, const Ptr<SceneObject>& parent) {
    return Clone(*original, parent)->GetOrAddComponent<T>();
}

// Sliding

// By which trigger a window leaves that came in by another one; none leave or have left.
static std::optional<UpperWindowTrigger> OutOf(UpperWindowTrigger in) {
    if (in == UpperWindowTrigger::AllIn) return UpperWindowTrigger::Out;
    if (in == UpperWindowTrigger::BossIn) return UpperWindowTrigger::BossOut;
    return std::nullopt;
}
static std::optional<UnderWindowTrigger> OutOf(UnderWindowTrigger in) {
    if (in == UnderWindowTrigger::In) return UnderWindowTrigger::Out;
    return std::nullopt;
}

// A trigger stays set in the animator until a transition uses it. So an incoming trigger clears a
// leftover "Out", and "BossIn" also a leftover "BossOut"; otherwise the window could slide away
// again right after it came. Comparing the text lets one body serve both trigger types.
template <class Trigger>
void SlidingWindow<Trigger>::Play(Trigger trigger) {
    const auto animator = WindowAnim();
    if (!animator) return;
    animator->SetTrigger(EnumText(trigger));
    if (OutOf(trigger)) animator->ResetTrigger("Out");
    if (EnumText(trigger) == "BossIn") animator->ResetTrigger("BossOut");
}

template <class Trigger>
bool SlidingWindow<Trigger>::SetTrigger(Trigger trigger) {
    // Remembered before the hidden check, because Restore decides by it what to do when the window
    // comes back.
    _lastTrigger = trigger;
    if (IsHidden()) return false;
    Play(trigger);
    return true;
}

template <class Trigger>
AutoReleaseHandle SlidingWindow<Trigger>::AutoReleaseHide(Trigger inTrigger) {
    // The provider is made once and shared by all handles of this window; IsHidden asks the same
    // one.
    if (!_hiding) {
        _hiding = std::make_shared<AutoReleaseProvider<Trigger>>(
            AutoValidationAdapter(this), [this](const Trigger& in) { Hide(in); },
            [this](const Trigger& in) { Restore(in); });
    }
    return _hiding->CreateAutoRelease(inTrigger);
}
// Calls Play and not SetTrigger, so the remembered request stays what others asked for. A window
// already requested out is left alone, and a trigger without a counterpart hides nothing.
template <class Trigger>
void SlidingWindow<Trigger>::Hide(Trigger inTrigger) {
    const auto out = OutOf(inTrigger);
    if (out && _lastTrigger != out) Play(*out);
}
// If the window was sent out while hidden, it stays out: with AllIn as inTrigger and Out
// remembered, nothing is played. With BossIn remembered, AllIn is played first and BossIn after
// it, since the bar of the boss has a trigger of its own.
template <class Trigger>
void SlidingWindow<Trigger>::Restore(Trigger inTrigger) {
    const auto out = OutOf(inTrigger);
    if (!out || _lastTrigger == out) return;
    Play(inTrigger);
    // The boss came while all of the window was away.
    if (_lastTrigger && _lastTrigger != inTrigger && EnumText(*_lastTrigger) == "BossIn") Play(*_lastTrigger);
}
// The member templates are defined in this source file, so other files can link only against the
// types instantiated here. A further trigger type needs a line here and its own OutOf above the
// templates.
template class SlidingWindow<UpperWindowTrigger>;
template class SlidingWindow<UnderWindowTrigger>;

// Above

void UIPartsTimeLimit::EnableTimer() {
    GetSceneObject()->SetActive(true);
    if (_baseImage) _baseImage->SetActive(true);
}
void UIPartsTimeLimit::SetRemainTime(float seconds) {
    // Checked first so that a running timer is not switched on again with each call.
    if (!GetSceneObject()->IsActiveSelf()) EnableTimer();
    seconds = std::max(seconds, 0.0f);
    // The text is renewed only when the whole second changes: 59.9 and 59.2 both give 59 and write
    // once, 58.9 writes again. The field starts at -1 and the clamped time is never negative, so
    // the first call writes in any case.
    if (std::exchange(_shownSeconds, static_cast<int>(seconds)) != static_cast<int>(seconds))
        _remainTime->SetText(world::GameUtility::FloatToFormatTime(seconds, false));
}

void BattleUpperWindow::BindMenuButton() {
    // OnMenuInfo is read at the press, so it may be set after the button was bound, and an empty
    // one does nothing.
    const auto open = [this] {
        if (OnMenuInfo) OnMenuInfo();
    };
    ui::GameUIManager::GetInstance()->SetButtonEventWithCancel(_menuButton, {this, open}, "onPauseBattle");
}
void BattleUpperWindow::PlayStartInUpper() {
    SetInteractableMenuButton(false);
    // Plays the state directly, past SetTrigger, so the start is not remembered as a request.
    if (_upperWindowAnim) _upperWindowAnim->Play("AllIn");
}
void BattleUpperWindow::SetInteractableMenuButton(bool enable) { _menuButton->SetInteractable(enable); }
// Releasing does not bring back an earlier state; it switches the button on.
AutoReleaseHandle BattleUpperWindow::AutoReleaseUninteractableMenuButton() {
    return TakeHandle(
        _menuLock, this, [this] { SetInteractableMenuButton(false); },
        [this] { SetInteractableMenuButton(true); });
}
// The order matters for a hidden window: Out has to be the remembered request, so that Restore
// with AllIn leaves the window away. With BossOut last, Restore would find no match and slide it
// in again.
void BattleUpperWindow::PlayOutAnim() {
    SetTrigger(UpperWindowTrigger::BossOut);
    SetTrigger(UpperWindowTrigger::Out);
}

void UILayoutBattleUpperWindow::SetupUpperWindowButtons() {
    BindMenuButton();
    ui::GameUIManager::GetInstance()->SetButtonEvent(_autoButton,
                                                     {this, [this] { OnClickAutoButtonAction(); }});
    // The reason is worked out at the touch, so a lock set later gives the right text. Without a
    // lock the auto button is taken to be off because the battle is played by hand.
    AnswerWhileOff(_autoButton, _autoNotice, [this] {
        return _autoButtonLockable->IsLock() ? "battle_auto_locked" : "battle_auto_by_hand";
    });
    // A menu that is off without being locked, as during the start, gives no answer.
    AnswerWhileOff(_menuButton, _menuNotice,
                   [this] { return _menuButtonLockable->IsLock() ? "battle_menu_locked" : nullptr; });
}
// Listens to clicks on the scene object itself, beside the button's own event, so that a button
// which is off can still answer. A layout without the label gets no listener.
void UILayoutBattleUpperWindow::AnswerWhileOff(const Ptr<ui::ExButton>& button, const Ptr<Label>& notice,
                                               std::function<const char*()> reason) {
    if (!notice) return;
    const auto answer = [button, notice, reason = std::move(reason)](PointerEvent&) {
        // While the button is on, its own event handles the touch and nothing is said here.
        const char* text = button->IsInteractableItself() ? nullptr : reason();
        if (!text) return;
        ui::PlaySystemSe("sys_tap_01");  // a button that is off keeps silent, but this one answers
        notice->SetText(Localization::Get(text));
        if (const auto motion = notice->GetComponent<Timeline>()) motion->Play();
    };
    button->GetSceneObject()
        ->GetOrAddComponent<EventTrigger>()
        ->On(PointerEventKind::Click)
        .Subscribe(this, answer);
}
void UILayoutBattleUpperWindow::OnClickAutoButtonAction() {
    // The callback returns the state to show, so it has the last word on whether auto is on.
    // Without a callback the button shows off.
    SetAuto(_onClickAutoButton && _onClickAutoButton());
}
void UILayoutBattleUpperWindow::SetAuto(bool isAuto) { _autoButton->ChangeState(isAuto); }
void UILayoutBattleUpperWindow::DisableAutoButton() {
    _autoButtonInteractable = false;
    UpdateAutoButton();
}

// Each setter is called only when something changes, as this runs on every update while a lock
// lasts.
static void Disable(ui::ExButton& button) {
    if (!button.IsActiveDisable()) button.SetIsActiveDisable(true);
    if (button.IsInteractableItself()) button.SetInteractable(false);
}
// Only ever switches off: when neither the flag nor the lock demands it, the button is left as it
// is. An inactive button is skipped and caught by a later update.
void UILayoutBattleUpperWindow::UpdateAutoButton() {
    if (_autoButtonInteractable && !_autoButtonLockable->IsLock()) return;
    if (_autoButton && _autoButton->GetSceneObject()->IsActiveInHierarchy()) Disable(*_autoButton);
}
void UILayoutBattleUpperWindow::OnUpdate() {
    UpdateAutoButton();
    // Repeated on each update because something else, such as a released menu handle, may have
    // switched the button on while it is locked.
    if (_menuButtonLockable->IsLock()) Disable(*_menuButton);
}

// Without a format of its own the boss has the usual one; one out of a box has no name.
void UILayoutBattleUpperWindow::EnemyStatus_Set(const battle::IEnemyStatusViewModel& boss) {
    // A hidden window only remembers this. Name and bar are filled regardless, so they are right
    // when it comes back.
    SetTrigger(UpperWindowTrigger::BossIn);
    const auto format = boss.OverrideEnemyNameFormat();
    _bossName->SetText(Localization::Get(format.empty() ? "boss_name_format" : format,
                                         boss.IsCubeBoxBoss() ? std::string() : boss.EnemyLocalizeName()));
    EnemyStatus_Update(boss);
}
void UILayoutBattleUpperWindow::EnemyStatus_Update(const battle::IEnemyStatusViewModel& boss) {
    InGameUIHpGaugeHelper::ProgressHpGauge(_bossHPGauge, GetCancellationToken(), _hpGaugeRun, _oldHP,
                                           boss.TotalHp(), boss.TotalMaxHp());
}
// Null when the layout has no icon list, so callers must check.
Ptr<battle::ICharacterStatusIconPresenter> UILayoutBattleUpperWindow::BossStatusIcon() const {
    return _bossStatusIconList ? _bossStatusIconList->GetComponent<battle::ICharacterStatusIconPresenter>()
                               : nullptr;
}

void UILayoutPvPUpperWindow::SetupUpperWindowButtons() {
    BindMenuButton();
    // Done once at setup; this window has neither a lock nor an update that would do it again.
    _autoButton->SetIsActiveDisable(true);
    _autoButton->SetInteractable(false);
    _autoButton->Setup(false);
}

// Below

AutoReleaseHandle UILayoutBattleUnderWindow::AutoReleaseUninteractableUnderWindowButton() {
    // Makes the two callbacks, one to lock and one to unlock. The inner closure copies its flag,
    // so it can outlive this local.
    const auto set = [this](bool interactable) {
        return [this, interactable] {
            SetInteractableSkillButton(interactable);
            SetInteractableSpecialSkillButton(interactable);
        };
    };
    return TakeHandle(_buttonLock, this, set(false), set(true));
}
void UILayoutBattleUnderWindow::SetInteractableSkillButton(bool interactable) {
    // The card takes a lock, the opposite of interactable, hence the negation; the same goes for
    // the fever below.
    for (const auto& card : _characterStatus->PlayerCardInfo()) card->SetSkillButtonLocked(!interactable);
}
void UILayoutBattleUnderWindow::SetInteractableSpecialSkillButton(bool interactable) {
    _characterStatus->Fever()->SetLocked(!interactable);
}

void UIPartsInGameFrame::PlayFrameAnim(std::string_view animName) { _frameAnim->Play(animName); }

// All of it

Ptr<UILayoutBattle> UILayoutBattle::Create(const Ptr<SceneObject>& parent,
                                           const Source& globalBattleResourceSource) {
    return CreateLayout<UILayoutBattle>(globalBattleResourceSource->GetUIBattleUILayoutBattle(), parent);
}
Ptr<UILayoutRaid> UILayoutRaid::Create(const Ptr<SceneObject>& parent,
                                       const Source& globalBattleResourceSource) {
    return CreateLayout<UILayoutRaid>(globalBattleResourceSource->GetUIBattleUILayoutRaid(), parent);
}
Ptr<UILayoutPvP> UILayoutPvP::Create(const Ptr<SceneObject>& parent,
                                     const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
    return CreateLayout<UILayoutPvP>(globalBattleResourceSource->GetUIBattleUILayoutFriendBattle(), parent);
}

Ptr<UILayoutGameStartAnimation> UILayoutGameStartAnimation::Create(
    const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
    const auto layout = CreateLayout<UILayoutGameStartAnimation>(
        globalBattleResourceSource->GetUIBattleUILayoutGameStartAnimation(),
        ui::GameUIManager::GetInstance()->CanvasRoot());
    // Hidden until Play, which can show the same instance again after PlayToEnd has switched it
    // off.
    layout->GetSceneObject()->SetActive(false);
    return layout;
}
void UILayoutGameStartAnimation::Play() {
    GetSceneObject()->SetActive(true);
    AsyncFlow::Run(PlayToEnd());
}
// Starts the state by name, waits until it has ended and puts the layout away again.
Task<> UILayoutGameStartAnimation::PlayToEnd() {
    constexpr auto state = AnimationParam::AnimatorHash_PvP_Start_Play;
    if (_animator) _animator->Play(state);
    co_await GetAppTask().FastWaitUntil(
        [this] { return ui::AnimationUtility::CheckAnimatorPlayEnd(_animator, state); });
    GetSceneObject()->SetActive(false);
}

Ptr<UILayoutInGameCloud> UILayoutInGameCloud::Create(
    const Ptr<ui::IUILayerSafeAreaRoot>& safeAreaRoot,
    const Ptr<ui::IGlobalBattleResourceSource>& globalBattleResourceSource) {
    // The place on the canvas is requested for this layout alone. The cloud hangs under its unsafe
    // root, so that it can reach beyond the safe area to the edges of the screen.
    const auto place = safeAreaRoot->RequestCanvasSafeRoot();
    const auto layout = CreateLayout<UILayoutInGameCloud>(
        globalBattleResourceSource->GetUIBattleUILayoutInGameCloud(), place->UnsafeRoot());
    // Kept by the layout, because the place is given back when the handle goes.
    layout->_place = place;
    layout->EnableCloud(false);
    return layout;
}
void UILayoutInGameCloud::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // Gives the place on the canvas back as soon as the layout is destroyed, without waiting for
    // the last reference to the component.
    _place = nullptr;
}

}  // namespace game::screens
