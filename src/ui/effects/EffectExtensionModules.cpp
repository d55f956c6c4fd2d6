/*
 * Computes vectors for effects from configured values, single numbers of which can be overridden
 * by the parameters in the argument. Both Execute methods first bring their settings up to date
 * through the _pu_ members, handing over the configured value and a function that reads the
 * overrides. One then draws a random vector and scales it; the other interpolates by play time and
 * combines the outcome with the vector that came in.
 */
#include "ui/effects/EffectExtensionModules.h"

#include "data/definition/ExParamExtension.h"
#include "platform/math/Random.h"
#include "platform/record/Records.h"
#include "ui/effects/EffectControlModuleParam.h"

namespace game::ui {

RECORDS(EffectExtensionModuleInfo, DelayElement, BoneElement, VectorElement, SeInfo, SeListElement,
        AnimationElement, StopElement, BindOverrideInfo, BindInfo, EffectPlayInfo, EffectPlayInfoList,
        EffectPreloadInfo, EffectPreloadInfoList, EffectExtensionModule_RandomVector,
        EffectExtensionModule_UpdateVector)
[[maybe_unused]] static const Type& s_moduleType = DescribedType<EffectExtensionModule_Base>();
static const DataAssetKind<EffectPlayInfoList> s_playInfoList;
static const DataAssetKind<EffectPreloadInfoList> s_preloadInfoList;
static const DataAssetKind<EffectExtensionModule_RandomVector> s_randomVector;
static const DataAssetKind<EffectExtensionModule_UpdateVector> s_updateVector;

using Key = EffectConstants::ExParamKey;

// A key that isn't set keeps the value from before, so overrides can be partial: with only
// Multiply_Y set to 3, the factors (1, 1, 1) become (1, 3, 1).
static float Read(const ExtensionModuleArgument& argument, const char* key, float before) {
    return data::ExParamExtension::GetParam_Float(argument.ExParam_Inner, argument.ExParam_Outer, key)
        .value_or(before);
}
// Builds the reading function for three keys. It captures the bare pointers, so the strings must
// outlive it, as the constants of ExParamKey do.
static auto ReadVector(const char* x, const char* y, const char* z) {
    return [=](const ExtensionModuleArgument& argument, const Vector3& before) {
        return Vector3{Read(argument, x, before.x), Read(argument, y, before.y), Read(argument, z, before.z)};
    };
}

// X, Y and Z replace one component by a draw from the range and keep the other two. The circle,
// sphere and rotation types ignore both the range and the incoming vector. An unlisted type
// changes nothing.
static Vector3 Draw(RandomType type, Vector3 vector, const MinMax& range) {
    switch (type) {
        case RandomType::X:
            vector.x = Random::Range(range.Min, range.Max);
            return vector;
        case RandomType::Y:
            vector.y = Random::Range(range.Min, range.Max);
            return vector;
        case RandomType::Z:
            vector.z = Random::Range(range.Min, range.Max);
            return vector;
        case RandomType::InsideUnitCircle: {
            const Vector2 point = Random::InsideUnitCircle();
            return {point.x, point.y, 0};
        }
        case RandomType::InsideUnitSphere:
            return Random::InsideUnitSphere();
        case RandomType::Rotation:
        case RandomType::RotationUniform:
            // Angles for the three axes, not a direction; both rotation types draw in the same
            // way.
            return Random::Rotation().EulerAngles();
        default:
            return vector;
    }
}

Vector3 EffectExtensionModule_RandomVector::Execute_Setup(const Vector3& vector,
                                                          const ExtensionModuleArgument& argument) {
    const auto& range =
        _pu_MinMax.UpdateAndGet(argument, MinMax, [](const auto& from, const game::MinMax& before) {
            return game::MinMax{Read(from, Key::Min, before.Min), Read(from, Key::Max, before.Max)};
        });
    const auto& factors = _pu_Multiply.UpdateAndGet(
        argument, Multiply, ReadVector(Key::Multiply_X, Key::Multiply_Y, Key::Multiply_Z));
    // The factors apply to all components, also to those not drawn: (2, 5, 2) with type Y, a draw
    // of 4 and factors (1, 3, 1) gives (2, 12, 2).
    return Vector3::Scale(Draw(Type, vector, range), factors);
}
Ref<EffectExtensionModule_Base> EffectExtensionModule_RandomVector::Copy() const { return CopyOf(*this); }

Vector3 EffectExtensionModuleHelper::Interpolation(InterpolationType type, const Vector3& start,
                                                   const Vector3& end, float rate) {
    switch (type) {
        case InterpolationType::Linear:
            // Not held between start and end: from 0 to 10, a rate of 1.5 gives 15.
            return start + (end - start) * rate;
        case InterpolationType::Lerp:
            return Vector3::Lerp(start, end, rate);
        case InterpolationType::Slerp:
            return Vector3::Slerp(start, end, rate);
        case InterpolationType::FixedStart:
            return start;
        case InterpolationType::FixedEnd:
            return end;
        default:
            return {};
    }
}
Vector3 EffectExtensionModuleHelper::Calculation(CalculationType type, const Vector3& left,
                                                 const Vector3& right) {
    switch (type) {
        case CalculationType::Add:
            return left + right;
        case CalculationType::Multiply:
            return Vector3::Scale(left, right);
        case CalculationType::FixedLeft:
            return left;
        case CalculationType::FixedRight:
            return right;
        default:
            return {};
    }
}

Vector3 EffectExtensionModule_UpdateVector::Execute_Update(const Vector3& vector,
                                                           const ExtensionModuleArgument& argument) {
    const float duration = _pu_Time.UpdateAndGet(
        argument, Time, [](const auto& from, float before) { return Read(from, Key::Time, before); });
    // The rate isn't capped: 3 seconds of play with a duration of 2 give 1.5. Without a duration
    // it is 1, which avoids the division and goes straight to the end value.
    const float rate = duration > 0 ? argument.ControlModule.GetPlayTime(TimeType) / duration : 1;
    return UpdateParam(rate, vector, argument);
}
Vector3 EffectExtensionModule_UpdateVector::UpdateParam(float rate, const Vector3& vector,
                                                        const ExtensionModuleArgument& argument) {
    const auto& start =
        _pu_Start.UpdateAndGet(argument, Start, ReadVector(Key::Start_X, Key::Start_Y, Key::Start_Z));
    const auto& end = _pu_End.UpdateAndGet(argument, End, ReadVector(Key::End_X, Key::End_Y, Key::End_Z));
    // The incoming vector is the left side and the interpolated one the right. So FixedRight
    // replaces the incoming vector, while FixedLeft passes it on untouched.
    return EffectExtensionModuleHelper::Calculation(
        CalculationType, vector,
        EffectExtensionModuleHelper::Interpolation(InterpolationType, start, end, rate));
}
// Copies the concrete type, so that a caller who holds only the base loses no settings.
Ref<EffectExtensionModule_Base> EffectExtensionModule_UpdateVector::Copy() const { return CopyOf(*this); }

}  // namespace game::ui
