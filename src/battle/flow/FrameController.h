#pragma once

#include <chrono>

#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"

namespace game::battle {

// Paces a loop by the wall clock: each cycle takes at least one frame time.
class FrameController {
public:
    using Clock = std::chrono::system_clock;

    explicit FrameController(int targetFps);

    platform::Task<> WaitNextFrame(platform::CancellationToken token = {}) { return Wait(false, token); }
    platform::Task<> UnscaledWaitNextFrame(platform::CancellationToken token = {}) {
        return Wait(true, token);
    }
    float CalcWaitTime() const;                      // milliseconds until the cycle may end
    void CalcDeltaTime();                            // ends the cycle
    double DeltaTime() const { return _deltaTime; }  // milliseconds, of the last cycle

private:
    platform::Task<> Wait(bool ignoreTimeScale, platform::CancellationToken token);
    double Elapsed(Clock::time_point now) const;

    float _targetFrameTime;  // milliseconds
    Clock::time_point _lastFrameTime;
    double _deltaTime = 0;
};

}  // namespace game::battle
