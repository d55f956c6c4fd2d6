/*
 * Changes what a buff affects and how long it lasts, guarding passive and instant times against
 * ordinary changes.
 */
#include "data/definition/BuffValues.h"

#include "data/definition/BuffConstants.h"

namespace game::data {

void BuffEffectData::Set(BuffEffectType effectType, std::optional<data::EffectReflectType> effectReflectType,
                         std::optional<float> effectTime) {
    if (!effectType.IsEmpty()) _effectType = effectType;
    if (effectReflectType) _effectReflectType = *effectReflectType;
    if (effectTime) _effectTime = _originalEffectTime = *effectTime;
}

float BuffEffectData::AddEffectTime(float time, bool setOriginal) {
    if (IsSpecialTime()) return _effectTime;
    // 3 seconds less 5 would be -2 and mean passive; the floor keeps the buff timed.
    _effectTime = std::max(_effectTime + time, BuffConstants::EffectTime_Min);
    if (setOriginal) _originalEffectTime = _effectTime;
    return _effectTime;
}

void BuffEffectData::SetEffectTime(float time, bool setOriginal, bool ignoreSpecialTime) {
    // Only ignoreSpecialTime lets a passive or instant buff get another time.
    if (IsSpecialTime() && !ignoreSpecialTime) return;
    _effectTime = time;
    if (setOriginal) _originalEffectTime = time;
}

}  // namespace game::data
