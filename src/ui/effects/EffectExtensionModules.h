#pragma once

#include <functional>

#include "framework/math/Ranges.h"
#include "ui/effects/EffectController.h"
#include "ui/effects/EffectPlayInfo.h"

// What changes the place, the turn or the size of an effect before it is applied.
namespace game::ui {

struct ExtensionModuleArgument {
    const IEffectControlModule& ControlModule;
    const data::KVExParam* ExParam_Inner = nullptr;  // of the table
    const data::KVExParam* ExParam_Outer = nullptr;  // of the game, which count first
    int64_t ExParam_UpdateCounter = 0;
};

// A value that parameters may replace. They are looked at again only when the game has changed some.
template <class T>
class ExtensionModuleParamUpdater {
public:
    const T& UpdateAndGet(const ExtensionModuleArgument& argument, const T& initial,
                          const std::function<T(const ExtensionModuleArgument&, T)>& read) {
        if (_updateCounter == -1) _value = initial;
        if (std::exchange(_updateCounter, argument.ExParam_UpdateCounter) != argument.ExParam_UpdateCounter)
            _value = read(argument, _value);
        return _value;
    }

private:
    int64_t _updateCounter = -1;
    T _value{};
};

struct EffectExtensionModule_Base : DataAsset {
    std::string ParamId;  // of the parameters that the game sets

    virtual Vector3 Execute_Setup(const Vector3& vector, const ExtensionModuleArgument& argument) {
        return vector;
    }
    virtual Vector3 Execute_Update(const Vector3& vector, const ExtensionModuleArgument& argument) {
        return vector;
    }
    virtual Ref<EffectExtensionModule_Base> Copy() const = 0;  // each effect has its own
};

ENUM(RandomType, None, X, Y, Z, InsideUnitCircle, InsideUnitSphere, Rotation, RotationUniform);

// Drawn once, when the effect is made.
struct EffectExtensionModule_RandomVector final : EffectExtensionModule_Base {
    RandomType Type = RandomType::None;
    game::MinMax MinMax;
    Vector3 Multiply = Vector3::One;
    FIELDS(EffectExtensionModule_RandomVector, ParamId, Type, MinMax, Multiply)

    Vector3 Execute_Setup(const Vector3& vector, const ExtensionModuleArgument& argument) override;
    Ref<EffectExtensionModule_Base> Copy() const override;

private:
    ExtensionModuleParamUpdater<game::MinMax> _pu_MinMax;
    ExtensionModuleParamUpdater<Vector3> _pu_Multiply;
};

ENUM(InterpolationType, None, Linear, Lerp, Slerp, FixedStart, FixedEnd);
ENUM(CalculationType, None, Add, Multiply, FixedLeft, FixedRight);

struct EffectExtensionModuleHelper {
    static Vector3 Interpolation(InterpolationType type, const Vector3& start, const Vector3& end,
                                 float rate);
    static Vector3 Calculation(CalculationType type, const Vector3& left, const Vector3& right);
};

// Goes from a start to an end while the effect plays.
struct EffectExtensionModule_UpdateVector final : EffectExtensionModule_Base {
    ui::InterpolationType InterpolationType = ui::InterpolationType::None;
    ui::CalculationType CalculationType = ui::CalculationType::None;
    PlayTimeType TimeType = PlayTimeType::None;
    float Time = 0;  // seconds
    Vector3 Start, End;
    FIELDS(EffectExtensionModule_UpdateVector, ParamId, InterpolationType, CalculationType, TimeType, Time,
           Start, End)

    Vector3 Execute_Setup(const Vector3& vector, const ExtensionModuleArgument& argument) override {
        return UpdateParam(0, vector, argument);
    }
    Vector3 Execute_Update(const Vector3& vector, const ExtensionModuleArgument& argument) override;
    Ref<EffectExtensionModule_Base> Copy() const override;

private:
    Vector3 UpdateParam(float rate, const Vector3& vector, const ExtensionModuleArgument& argument);

    ExtensionModuleParamUpdater<float> _pu_Time;
    ExtensionModuleParamUpdater<Vector3> _pu_Start, _pu_End;
};

}  // namespace game::ui
