/*
 * Runs the two gauges and the button for fever. UIPartsFever passes each new value to the fever
 * gauge, which climbs to it over several frames and reports every step; the step that reaches
 * c_full brings the button in, and a value below c_full sends it out. The tension gauge moves the
 * other way round: it jumps up, and glides down when a point is lost. Both draw through a material
 * of their own and take their pace from the game's time, and a new value cancels the glide before
 * it.
 */
#include "screens/hud/UIPartsFever.h"

#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/animation/Animator.h"
#include "platform/camera/Material.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "platform/ui/Label.h"
#include "ui/common/ElementColors.h"

namespace game::screens {

static const ComponentType<UIPartsFeverGauge> s_feverGauge;
static const ComponentType<UIPartsTensionGauge> s_tensionGauge;
static const ComponentType<UIPartsFeverButton> s_feverButton;
static const Template<UIPartsFever> s_fever{"Prefabs/UI/InGame/Battle/UI_Parts_Fever"};

static constexpr float c_full = GameConfigParam::Tension_GaugeLimit;

// Meters

Ptr<Material> GaugeMeter::GaugeMeterMaterial() {
    if (!_gaugeMeterMaterial) {
        const auto shared = _gaugeMeter->GetMaterial();
        // A copy, because the fill and colour set here would otherwise show on everything that
        // shares the material. It is made on first use and belongs to this meter, which destroys
        // it at its end.
        _gaugeMeterMaterial = shared ? shared->Copy() : New<Material>();
        _gaugeMeter->SetMaterial(_gaugeMeterMaterial);
    }
    return _gaugeMeterMaterial;
}
// The material takes a share, so half of c_full gives 0.5.
void GaugeMeter::Fill(float gaugeNum) { GaugeMeterMaterial()->SetFloat("_Gauge", gaugeNum / c_full); }
void GaugeMeter::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    if (_gaugeMeterMaterial) _gaugeMeterMaterial->Destroy();
}

// The share of a run that is over after one more frame.
static float NextShare(float share) {
    // With a velocity of 2 and a frame of 0.05 seconds, the share grows by 0.1; it stops at 1.
    return std::min(share + TimeEx::GameDeltaTime() * GaugeMeter::GaugeVelocity, 1.0f);
}
// Fast at first and slow at the end: half of the time gives 0.75 of the way, so a rise from 20 to
// 60 stands at 50 by then.
static float Ease(float share) { return MathUtility::Easing(share, 1, EasingType::EaseOutQuad); }

bool UIPartsFeverGauge::IsFull() const { return _currentGaugeNum >= c_full; }
void UIPartsFeverGauge::SetElementType(EnumElementType elementType) {
    GaugeMeterMaterial()->SetColor("_Color", ui::ElementColorTable::GetBrightColor(elementType));
}

void UIPartsFeverGauge::SetFeverGaugeNum(float gaugeNum, OnGaugeChanged onGaugeChanged) {
    if (gaugeNum == _currentGaugeNum) return;
    // A rise that still runs would write over the new value in the next frame.
    _tokenSource.Cancel();
    // A fall, or a rise no larger than GaugeEpsilon, is shown at once.
    if (gaugeNum - _currentGaugeNum <= GaugeEpsilon) return Apply(gaugeNum, onGaugeChanged);
    AsyncFlow::CancellableTaskRun(
        _tokenSource, [=, this](CancellationToken token) { return Rise(gaugeNum, onGaugeChanged, token); },
        GetCancellationToken());
}
Task<> UIPartsFeverGauge::Rise(float gaugeNum, OnGaugeChanged onGaugeChanged, CancellationToken token) {
    const float start = _currentGaugeNum;
    // When game time stands still the first share is 0, the loop is left out and the target is set
    // at once.
    for (float share = NextShare(0); share > 0 && share < 1; share = NextShare(share)) {
        Apply(start + Ease(share) * (gaugeNum - start), onGaugeChanged);
        co_await wait::Yield(LoopTiming::Update, token);
    }
    // Sets the exact target, so that a full gauge doesn't miss c_full by a rounding error.
    Apply(gaugeNum, onGaugeChanged);
}
void UIPartsFeverGauge::Apply(float gaugeNum, const OnGaugeChanged& onGaugeChanged) {
    Fill(gaugeNum);
    // Stored before the callback runs, so IsFull() already answers for the new value there.
    const float before = std::exchange(_currentGaugeNum, gaugeNum);
    if (onGaugeChanged) onGaugeChanged(before, gaugeNum);
}

void UIPartsTensionGauge::OnCreated() { GetSceneObject()->SetActive(false); }

void UIPartsTensionGauge::SetTensionGaugeNum(float gaugeNum, int gaugePoint) {
    if (gaugeNum == _currentGaugeNum) return;
    _tokenSource.Cancel();
    if (gaugePoint > _currentGaugePoint) _posTextAnim->SetTrigger("Up");
    // Plays an effect for each lost point, from the top down: a drop from 3 to 1 plays those at 2
    // and 1. Points without an effect are passed over.
    for (int lost = _currentGaugePoint - 1; lost >= std::max(gaugePoint, 0); --lost) {
        if (lost < static_cast<int>(_gaugeEffectAnims.size()) && _gaugeEffectAnims[lost])
            _gaugeEffectAnims[lost]->SetTrigger("On");
    }
    // The new value counts from now on; Fall() moves only the picture.
    const float before = std::exchange(_currentGaugeNum, gaugeNum);
    if (std::exchange(_currentGaugePoint, gaugePoint) > gaugePoint) {
        AsyncFlow::CancellableTaskRun(
            _tokenSource, [=, this](CancellationToken token) { return Fall(before, gaugeNum, token); },
            GetCancellationToken());
    } else {
        Fill(gaugeNum);
    }
    _gaugeText->SetText(std::to_string(gaugePoint));
}
Task<> UIPartsTensionGauge::Fall(float from, float to, CancellationToken token) {
    // Unlike Rise(), this waits through frames in which game time stands still. At a share of 1 it
    // draws the exact target and ends.
    for (float share = NextShare(0);; share = NextShare(share)) {
        Fill(from + Ease(share) * (to - from));
        if (share >= 1) co_return;
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

// The button

void UIPartsFeverButton::TapFromVirtualPad(PointerEvent& data) {
    if (!IsActiveAndEnabled() || !IsInteractable()) return;
    Click();
    // Follows the click at once, so that a tap from the pad doesn't leave the button pressed or
    // entered.
    OnPointerUp(data);
    OnPointerExit(data);
}
void UIPartsFeverButton::OnReleased() {
    // A pointer that is still over the button keeps it selected; otherwise the release is played.
    PlayAnim(NameHash(IsEntered() ? "Selected" : "UI_Btn_FeverRelease"));
}
void UIPartsFeverButton::ShowState(SelectionState state, bool) {
    if (!IsActiveAndEnabled()) return;
    if (state == SelectionState::Disabled) PlayAnim(NameHash("Disabled"));
    if (state == SelectionState::Normal || state == SelectionState::Highlighted) OnDefault();
}

// All of it

void UIPartsFever::Setup(EnumElementType leaderElementType) {
    _feverGauge->SetElementType(leaderElementType);
    _feverGauge->SetFeverGaugeNum(0);
    _gaugeMaxAnimator->Play("In", 0);
}

void UIPartsFever::SetFeverButtonClickAction(std::function<void()> onClick) {
    _tap.Dispose();
    _tap = _feverButton->Clicked().Subscribe(this, [this, onClick = std::move(onClick)] {
        // The button must have finished coming in; taps before its loop state are dropped.
        if (onClick && IsEndGaugeMaxAnimation()) onClick();
    });
    // Stays off until the gauge reports that it is full.
    SetUsable(false);
}
void UIPartsFever::SetUsable(bool isUsable) {
    _isUsable = isUsable;
    // The lock is kept apart from _isUsable, so a gauge that fills during a lock gives a usable
    // button as soon as the lock ends.
    _feverButton->SetInteractable(_isUsable && !_isLocked);
}
void UIPartsFever::SetLocked(bool isLocked) {
    _isLocked = isLocked;
    SetUsable(_isUsable);
}
bool UIPartsFever::IsEndGaugeMaxAnimation() const {
    return _gaugeMaxAnimator->CurrentState().shortNameHash == AnimationParam::AnimatorNash_UIFever_BtnLoop;
}

void UIPartsFever::SetTensionGaugeNum(float gaugeNum) {
    // Asked before the gauge gets the new value, while IsFull() still speaks of the old one.
    if (gaugeNum < c_full && _feverGauge->IsFull()) {
        _gaugeMaxAnimator->SetTrigger(AnimationParam::TriggerHash_UIFever_BtnOut);
        SetUsable(false);
    }
    _feverGauge->SetFeverGaugeNum(gaugeNum,
                                  [this](float before, float now) { OnFeverGaugeChanged(before, now); });
}
void UIPartsFever::OnFeverGaugeChanged(float before, float now) {
    // Called for every step of a rise, so steps that end short of c_full are passed over, and so
    // are falls.
    if (before >= now || now < c_full) return;
    _gaugeMaxAnimator->SetTrigger(AnimationParam::TriggerHash_UIFever_BtnIn);
    SetUsable(true);
}

}  // namespace game::screens
