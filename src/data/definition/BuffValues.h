#pragma once

#include <cmath>
#include <limits>
#include <optional>

#include "data/definition/BuffDefinitions.h"
#include "data/definition/BuffIds.h"
#include "data/definition/MultiValue.h"

namespace game::data {

// What a buff holds and what its statements and the fold of an effect type compute with.
struct BuffValue {
    double Value_Double0 = 0;

    static const BuffValue Zero, One;

    BuffValue& AddValue(BuffValue v) { return Set(Value_Double0 + v.Value_Double0); }
    BuffValue& SubValue(BuffValue v) { return Set(Value_Double0 - v.Value_Double0); }
    BuffValue& MultiplyValue(BuffValue v) { return Set(Value_Double0 * v.Value_Double0); }
    // By 0 both give 0.
    BuffValue& DivideValue(BuffValue v) {
        return Set(v.Value_Double0 == 0 ? 0 : Value_Double0 / v.Value_Double0);
    }
    BuffValue& ModValue(BuffValue v) {
        return Set(v.Value_Double0 == 0 ? 0 : std::fmod(Value_Double0, v.Value_Double0));
    }
    BuffValue& LimitZero() { return Set(Value_Double0 < 0 ? 0 : Value_Double0); }

    bool IfGreater(BuffValue v) const { return Value_Double0 > v.Value_Double0; }
    bool IfLess(BuffValue v) const { return Value_Double0 < v.Value_Double0; }
    bool IfEqual(BuffValue v) const { return Value_Double0 == v.Value_Double0; }
    bool operator==(const BuffValue&) const = default;

private:
    BuffValue& Set(double value) {
        Value_Double0 = value;
        return *this;
    }
};
inline constexpr BuffValue BuffValue::Zero{0}, BuffValue::One{1};
using RawBuffValue = BuffValue;

// The floor and the ceiling of a buffed value. Unless a caller says otherwise it never drops below zero.
struct BuffValueLimit {
    std::optional<MultiValue> Min;
    std::optional<MultiValue> Max;

    static BuffValueLimit Default() { return {MultiValue::Zero, {}}; }
    static BuffValueLimit NoLimit() { return {}; }
    static BuffValueLimit Create(const MultiValue& min, const MultiValue& max) { return {min, max}; }
    static BuffValueLimit Create_Min(const MultiValue& min) { return {min, {}}; }
    static BuffValueLimit Create_Max(const MultiValue& max) { return {{}, max}; }
};

// Which quantity a buff changes, in which way, and for how long.
class BuffEffectData {
public:
    BuffEffectData() = default;
    BuffEffectData(BuffEffectType effectType, data::EffectReflectType effectReflectType, float effectTime) {
        Set(effectType, effectReflectType, effectTime);
    }
    // What is empty or absent stays as it was.
    void Set(BuffEffectType effectType, std::optional<data::EffectReflectType> effectReflectType = {},
             std::optional<float> effectTime = {});

    BuffEffectType EffectType() const { return _effectType; }
    data::EffectReflectType EffectReflectType() const { return _effectReflectType; }

    // In seconds of the gameplay clock since the buff began. Below 0 it never ends, at 0 it acts once.
    float EffectTime() const { return _effectTime; }
    float OriginalEffectTime() const { return _originalEffectTime; }
    bool IsPassive() const { return _effectTime < 0; }
    bool IsInstant() const { return _effectTime == 0; }
    bool IsSpecialTime() const { return _effectTime <= 0; }

    // Changes timed buffs only, which stay timed: one that is shortened too far ends with the next tick.
    float AddEffectTime(float time, bool setOriginal = false);
    void SetEffectTime(float time, bool setOriginal = false, bool ignoreSpecialTime = false);

private:
    BuffEffectType _effectType;
    data::EffectReflectType _effectReflectType = data::EffectReflectType::None;
    float _effectTime = 0;
    float _originalEffectTime = 0;
};

}  // namespace game::data
