#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Quaternion.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"
#include "platform/record/Enum.h"

namespace platform {
template <class T>
class Sequence;
}

namespace game {

ENUM(EasingType, None = 0, EaseInSine = 1, EaseOutSine = 2, EaseInOutSine = 3, EaseInQuad = 4,
     EaseOutQuad = 5, EaseInOutQuad = 6, EaseInCubic = 7, EaseOutCubic = 8, EaseInOutCubic = 9,
     EaseInQuart = 10, EaseOutQuart = 11, EaseInOutQuart = 12, EaseOutCirc = 13);

class MathUtility {
public:
    // The eased share of the elapsed time; times outside the span extrapolate the curve.
    static float Easing(float t, float totalTime, EasingType type);
    static float Easing(float from, float to, float t, float totalTime, EasingType type) {
        return from + (to - from) * Easing(t, totalTime, type);
    }

    // To whole numbers without losing one to rounding noise: 2.9999998 gives 3, 2.0000002 rounded up gives 2.
    static int SafeFloatToInt(float val);
    static int SafeDoubleToInt(double val);
    static int SafeCeilFloat(float val);
    static int SafeCeilDouble(double val);
    // Of the text, or of the value if it is no number.
    static int SafeCeilString(std::string_view str, double val);

    static int GetBitIndex(uint64_t x);         // of the lowest set bit; -1 for none
    static int GetBitIndexDelete(uint64_t& x);  // clears it as well

    // Neighbours of 1 and the distances to them.
    static constexpr float MachineEpsilon_Float1 = 0x1p-23f;
    static constexpr float MachineEpsilon_Float1_0 = 1 + 0x1p-23f;
    static constexpr float MachineEpsilon_FloatM1 = 0x1p-24f;
    static constexpr float MachineEpsilon_Float0_9 = 1 - 0x1p-24f;
    static constexpr double MachineEpsilon_Double1 = 0x1p-52;
    static constexpr double MachineEpsilon_Double1_0 = 1 + 0x1p-52;
    static constexpr double MachineEpsilon_DoubleM1 = 0x1p-53;
    static constexpr double MachineEpsilon_Double0_9 = 1 - 0x1p-53;

    // The smallest halving of the value that still changes it when added or taken away, and the outcome.
    template <class T>
    struct MachineEpsilon {
        T Epsilon = 0;
        T Value = 0;
    };
    template <class T>
    static MachineEpsilon<T> CalcMachineEpsilon(T value, bool minus = false) {
        MachineEpsilon<T> found{value, value};
        for (T half = value / 2; value != 0; half /= 2) {
            const T neighbour = minus ? value - half : value + half;
            if (!(neighbour < value || neighbour > value)) break;  // also for what is no number
            found = {half, neighbour};
        }
        return found;
    }

    // A critically damped spring; without a time step it takes the game clock's.
    static Vector3 CustomSmoothDamp(const Vector3& current, const Vector3& target, Vector3& refVelocity,
                                    float speedTime, std::optional<float> maxSpeed = std::nullopt,
                                    std::optional<float> deltaTime = std::nullopt);

    static Vector2 GetCirclePosition(float angle, float radius) {
        return GetCirclePosition(angle, radius, radius);
    }
    static Vector2 GetCirclePosition(float angle, float radiusX, float radiusY);
    static bool isApproximate(const Quaternion& q1, const Quaternion& q2, float precision = 0.0000004f);
    static bool isNearEqual(const Quaternion& q1, const Quaternion& q2);

    // Rearranges the indices into the next order; false after the last, descending one.
    static bool NextPermutation(std::vector<int>& indices);
    // All orders of 0 to count - 1, one after the other in the same list.
    static platform::Sequence<std::vector<int>> EnumeratePermutationIndex(int count);

    // From a normalised view position to the 640 x 960 base screen, whose top left is the origin.
    static Vector3 ConvertWorldToBaseScreenPos(const Vector3& pos, float screenWidth, float screenHeight);
};

}  // namespace game
