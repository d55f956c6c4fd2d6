/*
 * Runs the fill of a gauge from one HP value to another in eased steps, and builds on that a
 * card's gauge with a second one behind it. A change passes IsChanged, sets or empties one gauge
 * at once and sends the other through ProgressHpGauge, which starts RunHpGauge. Both gauges share
 * one token source and one _oldHP, so a new change cuts the run before it, whichever gauge that
 * moved.
 */
#include "screens/hud/HpGauges.h"

#include "framework/core/TimeEx.h"
#include "framework/math/MathUtility.h"
#include "framework/settings/GameConfigParam.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"

namespace game::screens {

static const ComponentType<UIPartsHpGauge> s_hpGauge;

struct HpGaugeRun {
    Ptr<Image> gauge;
    int64_t from, to, totalHP;
    float seconds, velocity;
};

static Task<> RunHpGauge(HpGaugeRun run, CancellationToken token) {
    for (float elapsed = 0;;) {
        // Velocity speeds up the clock, not the distance: with 1 second and velocity 5 the run
        // takes 0.2 seconds. The cap makes it end exactly on the target.
        elapsed = std::min(elapsed + TimeEx::ClampUnscaledDeltaTime() * run.velocity, run.seconds);
        const float share = MathUtility::Easing(elapsed, run.seconds, EasingType::EaseInOutQuad);
        const float hp = share * static_cast<float>(run.to - run.from) + static_cast<float>(run.from);
        if (run.gauge) run.gauge->SetFillAmount(InGameUIHpGaugeHelper::Rate(hp, run.totalHP));
        if (elapsed >= run.seconds) co_return;
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

void InGameUIHpGaugeHelper::ProgressHpGauge(Ptr<Image> hpGauge, const CancellationToken& token,
                                            const AsyncFlow::CancellableTaskTokenSource& tokenSource,
                                            std::optional<int64_t>& oldHP, int64_t hp, int64_t totalHP,
                                            float animationTime, float velocity) {
    // The slot takes the target at once. A change that comes midway therefore starts from the last
    // target, not from what the gauge shows.
    const auto before = std::exchange(oldHP, hp);
    if (before == hp) return;
    // An empty slot differs from any value, so the first call gets here and runs from hp to hp,
    // which just draws it.
    const HpGaugeRun run{std::move(hpGauge), before.value_or(hp), hp, totalHP, animationTime, velocity};
    AsyncFlow::CancellableTaskRun(
        tokenSource, [run](CancellationToken latest) { return RunHpGauge(run, latest); }, token);
}

// A card's

static void Fill(const Ptr<Image>& gauge, int64_t hp, int64_t maxHP) {
    if (gauge) gauge->SetFillAmount(InGameUIHpGaugeHelper::Rate(static_cast<float>(hp), maxHP));
}

void UIPartsHpGauge::SetupHpGauge(int64_t hp, int64_t maxHP) {
    _oldHP = hp;
    SetHPGaugeRate(hp, maxHP);
    SetHPGaugeDamageRate(hp, maxHP);
}
void UIPartsHpGauge::SetHPGaugeRate(int64_t hp, int64_t maxHP) { Fill(_hpGauge, hp, maxHP); }
void UIPartsHpGauge::SetHPGaugeDamageRate(int64_t hp, int64_t maxHP) { Fill(_hpGaugeDamage, hp, maxHP); }
void UIPartsHpGauge::SetHpGaugeColor(const Color32& color) { _hpGauge->SetColor(color); }
void UIPartsHpGauge::SetHPGaugeRateImmediately(int64_t hp, int64_t maxHP) {
    // A run under way would overwrite the new fill in its next step.
    StopProgress();
    SetHPGaugeRate(hp, maxHP);
    SetHPGaugeDamageRate(hp, maxHP);
}

bool UIPartsHpGauge::IsChanged(int64_t hp) {
    // Guarantees a value in _oldHP for those who read it afterwards. The first value isn't drawn
    // here; SetupHpGauge does that.
    if (!_oldHP) _oldHP = hp;
    return _oldHP != hp;
}
void UIPartsHpGauge::Progress(const Ptr<Image>& gauge, int64_t hp, int64_t maxHP) {
    InGameUIHpGaugeHelper::ProgressHpGauge(gauge, GetCancellationToken(), _hpGauge_TokenSource, _oldHP, hp,
                                           maxHP);
}

void UIPartsHpGauge::ProgressHpGaugeWithDamage(int64_t hp, int64_t maxHP) {
    if (!IsChanged(hp)) return;
    // Read before Progress, which overwrites _oldHP. From 60 to 90 of 100 the rear gauge jumps to
    // 0.9 and the front one climbs from 0.6.
    const bool isHealed = *_oldHP < hp;
    Fill(isHealed ? _hpGaugeDamage : _hpGauge, hp, maxHP);
    if (_hpGaugeDamage) _hpGaugeDamage->SetColor(isHealed ? UIParam::HealColor : UIParam::DamageColor);
    Progress(isHealed ? _hpGauge : _hpGaugeDamage, hp, maxHP);
}
void UIPartsHpGauge::ProgressHpGauge(int64_t hp, int64_t maxHP) {
    if (!IsChanged(hp)) return;
    // Empties the rear gauge, so the front one moves alone in both directions.
    SetHPGaugeDamageRate(0, maxHP);
    Progress(_hpGauge, hp, maxHP);
}

}  // namespace game::screens
