/*
 * Fades effects in and out on request. Play puts a request on a stack, FollowNewest picks the
 * target from it, and ChangeStrength moves the rate there frame by frame. The volumes multiply
 * that rate into the strength that drawing reads.
 */
#include "ui/effects/Volumes.h"

#include <algorithm>

#include "framework/core/TimeEx.h"
#include "platform/template/Template.h"

namespace game::ui {

namespace {

const ComponentType<BlurVolume> s_blur;
const ComponentType<DoFVolume> s_depthOfField;
const ComponentType<RadialBlurVolume> s_radialBlur;
const ComponentType<SimplePostEffectsVolume> s_simple;
const ComponentType<UIBlurVolume> s_uiBlur;
const ComponentType<UIRadialBlurVolume> s_uiRadialBlur;

}  // namespace

AutoReleaseHandle BaseVolume::Play(float time) {
    if (!_requests) {
        _requests = std::make_shared<AutoReleaseStackProvider<StrengthParam>>(
            AutoValidationAdapter(this), nullptr, nullptr,
            [this](const StrengthParam&, auto& requests) { FollowNewest(requests); });
    }
    return _requests->CreateAutoRelease({1, time});
}

void BaseVolume::FollowNewest(const AutoReleaseStackProvider<StrengthParam>& requests) {
    StrengthParam target;
    // With no request left the default applies: down to 0 in DefaultChangeTime.
    if (!requests.TryGetFirstValue(target)) target = {};
    AsyncFlow::CancellableTaskRun(_change, [this, target](CancellationToken token) {
        return ChangeStrength(target.Value, target.ChangeTime, std::move(token));
    });
}

Task<> BaseVolume::ChangeStrength(float value, float changeTime, CancellationToken cancellationToken) {
    // A change without duration ends here, so the division by changeTime below never meets 0.
    if (changeTime <= 0) _strengthRate = value;
    if (_strengthRate == value) co_return;
    // Whatever ends the change, its target is reached, unless a newer change has another one by now.
    const auto end = OnRelease([this, value, cancellationToken] {
        if (!cancellationToken.IsCancellationRequested()) _strengthRate = value;
    });
    const float start = _strengthRate;
    float elapsed = 0;
    while (elapsed < changeTime) {
        // At speed 1, 0.025 of 0.1 seconds takes a rate from 0 to 0.25; at speed 2 it reaches 0.5.
        elapsed = std::min(elapsed + TimeEx::ClampUnscaledDeltaTime() * _speed, changeTime);
        _strengthRate = start + (value - start) * std::clamp(elapsed / changeTime, 0.0f, 1.0f);
        co_await GetAppTask().Yield(cancellationToken);
    }
}

float RadialBlurVolume::GetStrength() const {
    // A strength of 0 switches the effect off even with an override. Otherwise 0.3 with an
    // override of 0.8 at rate 0.5 gives 0.4.
    return strength <= 0 ? 0 : StrengthRate() * (OWStrength >= 0 ? OWStrength : strength.Get());
}

Ptr<Material> SimplePostEffectsVolume::GetMaterial() const {
    if (materials.empty()) return nullptr;
    // Out-of-range types take the nearest entry: 5 of two materials picks index 1.
    return materials[size_t(std::clamp<int>(type, 0, int(materials.size()) - 1))];
}

}  // namespace game::ui
