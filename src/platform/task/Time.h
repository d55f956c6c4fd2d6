#pragma once

#include <cstdint>

namespace platform {

// The clock of the frame loop. Deltas are those of the current frame, in seconds.
class Time {
public:
    static float Delta() { return s_delta; }                  // follows the scale, never above MaximumDelta
    static float UnscaledDelta() { return s_unscaledDelta; }  // raw
    static float FixedDelta() { return s_fixedDelta; }
    static float MaximumDelta() { return s_maximumDelta; }
    static int64_t FrameCount() { return s_frameCount; }

    static float Scale() { return s_scale; }
    static void SetScale(float scale);

    // Real seconds since the start, through pauses and the machine's sleep. In virtual time, the sum of the
    // frames.
    static double SinceStart();
    static void UseVirtualTime(bool isVirtual);
    static bool IsVirtual();

    static int TargetFrameRate() { return s_targetFrameRate; }  // -1 = as the display has it
    static void SetTargetFrameRate(int rate) { s_targetFrameRate = rate; }

private:
    friend class FrameLoop;
    static float s_delta, s_unscaledDelta, s_fixedDelta, s_maximumDelta, s_scale;
    static int64_t s_frameCount;
    static int s_targetFrameRate;
};

}  // namespace platform
