/*
 * Spaces the turns of a loop: Wait sleeps for what the work has left of the frame time, then
 * closes the cycle, which records its length, sleep included, and makes its end the start of the
 * next.
 */
#include "battle/flow/FrameController.h"

#include <algorithm>
#include <cmath>

#include "platform/task/Waits.h"

namespace game::battle {

using Milliseconds = std::chrono::duration<double, std::milli>;

// Starting one frame in the past makes the first wait about zero: at 50 fps the frame is 20 ms and
// counts as used up.
FrameController::FrameController(int targetFps)
    : _targetFrameTime(1.0f / static_cast<float>(targetFps) * 1000),
      _lastFrameTime(Clock::now() -
                     std::chrono::duration_cast<Clock::duration>(Milliseconds(_targetFrameTime))) {}

double FrameController::Elapsed(Clock::time_point now) const {
    return Milliseconds(now - _lastFrameTime).count();
}

// At 50 fps, 5 ms of work leave 15 to wait, and 30 ms leave 0. The upper bound matters when the
// system clock is set back and the elapsed time turns negative.
float FrameController::CalcWaitTime() const {
    return std::clamp(_targetFrameTime - static_cast<float>(Elapsed(Clock::now())), 0.0f, _targetFrameTime);
}

void FrameController::CalcDeltaTime() {
    const auto now = Clock::now();
    _deltaTime = Elapsed(now);
    _lastFrameTime = now;
}

platform::Task<> FrameController::Wait(bool ignoreTimeScale, platform::CancellationToken token) {
    co_await platform::wait::Seconds(CalcWaitTime() / 1000, ignoreTimeScale, platform::LoopTiming::Update,
                                     token);
    CalcDeltaTime();
}

}  // namespace game::battle
