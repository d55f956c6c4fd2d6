/*
 * Counts a combo up on the screen and shows its total damage once it is over. CountUp() stores a
 * target and starts a task that clears away the last total, steps towards the target and then
 * waits for a delayed Hide(). Hiding resets the count for the next combo and brings up the stored
 * total. Counting and hiding have a canceller each: a new hit calls off a pending hide, and a hide
 * that goes through ends the counting.
 */
#include "screens/hud/UIPartsCombo.h"

#include "data/view/UIUtility.h"
#include "framework/core/TimeEx.h"
#include "framework/settings/AnimationParam.h"
#include "platform/animation/Animator.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Label.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/widgets/Widget.h"

namespace game::screens {

static const Template<UIPartsCombo> s_combo{"Prefabs/UI/InGame/Battle/UI_Parts_Combo"};
static const ComponentType<UIPartsTotalDamage> s_totalDamage;

// The total

bool UIPartsTotalDamage::IsDisplayed() const {
    // A hash of 0 counts as nothing displayed, just like the disabled state.
    const auto state = _animator->CurrentState().shortNameHash;
    return state && state != AnimationParam::AnimationHash__UICombo_TotalDamage_Disable;
}
void UIPartsTotalDamage::Show(int64_t totalDamage) {
    // An old request or a leftover "Out" would send the new total away too early, so both are
    // cleared before "In".
    _isRequestHide = false;
    _animator->ResetTrigger("Out");
    _totalDamageNum->SetText(data::UIUtility::NumToString(totalDamage));
    _animator->SetTrigger("In");
    AsyncFlow::CancellableTaskRun(
        _showCanceller, [this](CancellationToken token) { return LeaveWhenAsked(token); },
        GetCancellationToken());
}
Task<> UIPartsTotalDamage::LeaveWhenAsked(CancellationToken token) {
    // The second starts only when "In" has been reached. A request made by its end triggers "Out"
    // and is used up; without one, this task sets no trigger.
    co_await GetAppTask().FastWaitUntil([this] { return _animator->CurrentState().IsName("In"); }, token);
    co_await GetAppTask().DelaySecond(LeastIdleTime, token);
    if (std::exchange(_isRequestHide, false)) _animator->SetTrigger("Out");
}

// The count

Task<Ptr<UIPartsCombo>> UIPartsCombo::Create() {
    return ui::CreateWidget<UIPartsCombo>(s_combo.Address(), ui::GameUIManager::GetInstance()->CanvasRoot());
}

void UIPartsCombo::CountUp(int comboNum, bool isForceShowDamageRate, ComboEvalulationType type) {
    // A hide that still waits would reset the count under the new hit.
    _hideCanceller.Cancel();
    // The count goes on from where it stands: at 3 with a new target of 5, it shows 4 and then 5.
    _targetComboCount = comboNum;
    AsyncFlow::CancellableTaskRun(
        _countCanceller,
        [=, this](CancellationToken token) { return CountToTarget(isForceShowDamageRate, type, token); },
        GetCancellationToken());
}

Task<> UIPartsCombo::CountToTarget(bool isForceShowDamageRate, ComboEvalulationType type,
                                   CancellationToken token) {
    {
        ++_countingUpCounter;
        // Lowers the counter when the block is left, which is before the wait for a hide;
        // IsCountingUp() is thus false once the target is reached.
        const auto counted = OnRelease([this] { --_countingUpCounter; });
        ShowTotalDamage();
        // Has to follow ShowTotalDamage(), since showing a total clears the request to hide it.
        _uiPartsTotalDamage->Hide();
        co_await GetAppTask().FastWaitWhile([this] { return _uiPartsTotalDamage->IsDisplayed(); }, token);
        while (_currentComboCount != _targetComboCount) {
            Step(isForceShowDamageRate, type);
            // Tries again each frame; Step() itself decides whether enough time has passed for the
            // next count.
            if (_currentComboCount != _targetComboCount) co_await wait::Yield(LoopTiming::Update, token);
        }
    }
    co_await GetAppTask().FastWaitUntil([this] { return _kickHide; }, token);
    // Starts a task of its own, so that HideAfterDelay() can cancel the counting without stopping
    // itself.
    StartHide();
}

void UIPartsCombo::Step(bool isForceShowDamageRate, ComboEvalulationType type) {
    const float now = TimeEx::GameTime();
    // The time that the present count must have stood. From 9 to 10 it is 0.1 seconds, from 10 to
    // 11 it is RainbowComboTime; the first step has no wait, as _lastStep is empty.
    const float interval = _currentComboCount == RainbowCount ? RainbowComboTime.Get() : 0.1f;
    if (_lastStep && now - *_lastStep < interval) return;
    _lastStep = now;
    // A target below the present count is reached in one step: from 7 with a target of 3, the next
    // count is 3.
    _currentComboCount = std::min(_currentComboCount + 1, _targetComboCount);
    SetTextMode(_currentComboCount >= RainbowCount ? TextMode::Rainbow : TextMode::Normal);
    const bool wasDisplayed = std::exchange(_isDisplayed, true);
    _rootAnimator->Play(_currentComboCount == RainbowCount ? "10Combo" : wasDisplayed ? "Count" : "In", 0);
    // A badge comes in only when the grade changes; None leaves the present one in place.
    if (type != ComboEvalulationType::None && type != _currentEvalulationType) {
        ChangeActive(type);
        _evalulationAnims.at(static_cast<size_t>(type))->SetTrigger("In");
        _currentEvalulationType = type;
    }
    const auto count = std::to_string(_currentComboCount);
    _comboNum->SetText(count);
    _comboNumRainbow->SetText(count);
    // Counts passed on the way show no rate, only the target does.
    if (_currentComboCount == _targetComboCount) ShowDamageRate(isForceShowDamageRate);
}

// Once for the highest count; it can't change any more.
void UIPartsCombo::ShowDamageRate(bool isForced) {
    constexpr int maxCombo = 999;
    const auto text = GameConfigParam::GetDamageRateText(_targetComboCount);
    // Force repeats a text that is already shown, but it gets past neither an empty text nor the
    // highest count.
    if (_isShowMaxComboCount || text.empty() || (text == _currentDamageRateText && !isForced)) return;
    _damageText->SetText(text);
    _damageAnimator->SetTrigger("In");
    _currentDamageRateText = text;
    _isShowMaxComboCount = _targetComboCount >= maxCombo;
}

void UIPartsCombo::ShowTotalDamage() {
    // Takes the total out as it shows it, so each stored total appears once.
    if (const auto total = std::exchange(_totalDamage, std::nullopt)) _uiPartsTotalDamage->Show(*total);
}

void UIPartsCombo::SetTextMode(TextMode mode) {
    const bool isRainbow = mode == TextMode::Rainbow;
    _comboNum->GetSceneObject()->SetActive(!isRainbow);
    _comboText->SetActive(!isRainbow);
    _comboNumRainbow->GetSceneObject()->SetActive(isRainbow);
    _comboTextRainbow->SetActive(isRainbow);
}
void UIPartsCombo::ChangeActive(ComboEvalulationType type) {
    for (int i = 0; i < static_cast<int>(_evalulationAnims.size()); ++i)
        _evalulationAnims[i]->GetSceneObject()->SetActive(i == static_cast<int>(type));
}

// While the fight stands still, somebody else has the picture.
void UIPartsCombo::OnUpdate() {
    // Made transparent rather than inactive, because an inactive object would get no update to
    // bring it back.
    GetSceneObject()->GetOrAddComponent<CanvasGroup>()->SetAlpha(TimeEx::GameTimeRate() > 0 ? 1 : 0);
}

// Its end

void UIPartsCombo::Hide(float delaySec) {
    // Without a combo on display a stored total stays where it is, and the next CountUp() shows
    // it.
    if (!_isDisplayed) return;
    _delaySec = std::max(delaySec, 0.0f);
    // A delay only leaves word for CountToTarget(), which hides after its last step; without one
    // the hide begins at once, even in the middle of the count.
    delaySec > 0 ? void(_kickHide = true) : StartHide();
}
void UIPartsCombo::StartHide() {
    AsyncFlow::CancellableTaskRun(
        _hideCanceller, [this](CancellationToken token) { return HideAfterDelay(token); },
        GetCancellationToken());
}

Task<> UIPartsCombo::HideAfterDelay(CancellationToken token) {
    // Nothing has been reset yet during the delay, so a CountUp() in this time carries the same
    // count on.
    if (_delaySec > 0) co_await GetAppTask().DelaySecond(_delaySec, token);
    _countCanceller.Cancel();
    ChangeActive(ComboEvalulationType::None);
    constexpr auto out = platform::NameHash("Out");
    _rootAnimator->Play(out, 0);
    _currentDamageRateText.clear();
    _isDisplayed = _kickHide = _isShowMaxComboCount = false;
    _currentComboCount = _targetComboCount = 0;
    _lastStep.reset();
    _currentEvalulationType = ComboEvalulationType::None;
    if (!_totalDamage) co_return;
    // The total waits until "Out" has ended. If a CountUp() cancels this wait, the total is still
    // stored and CountToTarget() takes it up.
    co_await GetAppTask().WaitUntil(
        [this] { return ui::AnimationUtility::CheckAnimatorPlayEnd(_rootAnimator, out); }, token);
    ShowTotalDamage();
}

}  // namespace game::screens
