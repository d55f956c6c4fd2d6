/*
 * Turns the parameters of one shake into an offset for each frame. SetShake stores them and sets
 * the clock to 0; Update works out the offset for the present time and only then advances the
 * clock, so a shake begins exactly at time 0. The power is first scaled by the fade and by an
 * optional easing, then it shapes a random point or a regular swing.
 */
#include "ui/effects/CameraShakeModule.h"

#include <algorithm>
#include <cmath>

#include "framework/core/TimeEx.h"
#include "platform/math/Random.h"

namespace game::ui {

namespace {

// To the length and back, for ever.
float PingPong(float value, float length) {
    // Floor also brings negative values into one round trip. With length 2, a value of 7 gives
    // turn 3 and so 1, on the way back.
    const float turn = std::clamp(value - std::floor(value / (2 * length)) * 2 * length, 0.0f, 2 * length);
    return length - std::abs(turn - length);
}

}  // namespace

bool CameraShakeModule::SetShake(const CameraShakeParam& shakeParam, bool force) {
    if (!shakeParam.IsValid() || !IsEnable()) return false;
    // Force skips this comparison only; an invalid shake or a disabled module is still refused
    // above.
    if (!force && IsActive() && !_shakeParam.IsOverwrite(shakeParam)) return false;
    _shakeParam = shakeParam;
    _elapsedTime = 0;
    return true;
}

void CameraShakeModule::Switch(bool& isOn, bool enable) {
    isOn = enable;
    if (enable) return;
    // The shake is dropped, not paused: switching on again doesn't resume it.
    _shakeParam = CameraShakeParam::Empty;
    _elapsedTime = 0;
}

float CameraShakeModule::NormalizedElapsedTime() const {
    return _shakeParam.Time > 0 ? _elapsedTime / _shakeParam.Time : 0;
}

void CameraShakeModule::Update() {
    if (!IsEnable()) return;
    _offset = Vector3::Zero;
    if (!IsActive()) return;
    if (_shakeParam.Power.SqrMagnitude() > 0) _offset = ShapedOffset();
    _elapsedTime += TimeEx::GameClampUnscaledDeltaTime();
}

Vector3 CameraShakeModule::ShapedOffset() const {
    Vector3 power = _shakeParam.Power * FadeRate();
    const auto& fade = _shakeParam.FadeTimeEasingParam;
    // LoopTime has to be above 0 because PingPong divides by it.
    const bool fadesWithEasing =
        (int(_shakeParam.Flags) & int(CameraShakeFlag::FadeWithEasing)) != 0 && fade && fade->LoopTime > 0;
    if (fadesWithEasing) {
        const float time = PingPong(_elapsedTime + fade->LoopOffsetTime, fade->LoopTime);
        power = power * MathUtility::Easing(time, fade->LoopTime, fade->Type);
    }
    switch (_shakeParam.Type) {
        case CameraShakeType::OnUnitSphere:
            return Vector3::Scale(Random::OnUnitSphere(), power);
        case CameraShakeType::InsideUnitSphere:
            return Vector3::Scale(Random::InsideUnitSphere(), power);
        case CameraShakeType::TimeEasing:
            return power * Swing();
        case CameraShakeType::None:
            break;
    }
    return Vector3::Zero;
}

float CameraShakeModule::FadeRate() const {
    const float time = NormalizedElapsedTime();
    const bool fadesOut = int(_shakeParam.Flags) & int(CameraShakeFlag::FadeOutPower);
    const bool fadesIn = int(_shakeParam.Flags) & int(CameraShakeFlag::FadeInPower);
    // Up in the first half and down in the second: at 0.75 of the time PingPong gets 1.5 and gives
    // 0.5.
    if (fadesOut && fadesIn) return PingPong(2 * time, 1);
    if (fadesOut) return 1 - std::clamp(time, 0.0f, 1.0f);
    return fadesIn ? std::clamp(time, 0.0f, 1.0f) : 1;
}

float CameraShakeModule::Swing() const {
    const auto& easing = _shakeParam.TimeEasingParam;
    if (!easing || easing->LoopTime <= 0) return 0;
    const float length = easing->LoopTime;
    // Half a length ahead, so that without an offset a linear easing starts at 0.5 and the swing
    // at 0, not at -1.
    const float time = PingPong(_elapsedTime + easing->LoopOffsetTime + length / 2, length);
    return 2 * MathUtility::Easing(time, length, easing->Type) - 1;
}

}  // namespace game::ui
