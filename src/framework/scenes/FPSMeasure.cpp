/*
 * Works out the frame rate about every half second and keeps the processor time of the last ten
 * frames for a report. OnStarted takes the first reading of both clocks, on which the differences
 * in OnUpdate depend.
 */
#include "framework/scenes/FPSMeasure.h"

#include <ctime>
#include <numeric>

#include "platform/scene/EngineScene.h"
#include "platform/task/Time.h"
#include "platform/text/Format.h"

namespace game {

namespace {

// What the main thread has worked until now, in milliseconds.
double WorkedTime() {
    // This clock stands still while the thread sleeps or waits, so idle time between frames isn't
    // counted.
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

}  // namespace

void FPSMeasure::OnCreated() { EngineScene::KeepAcrossLoads(*GetSceneObject()); }

void FPSMeasure::OnStarted() {
    _prevTime = Time::SinceStart();
    _prevCpuTime = WorkedTime();
}

void FPSMeasure::OnUpdate() {
    const double worked = WorkedTime();
    _frameTimings[_nextTiming++ % _frameTimings.size()] = worked - std::exchange(_prevCpuTime, worked);

    ++_frameCount;
    const double passed = Time::SinceStart() - _prevTime;
    if (passed < 0.5) return;
    // 30 frames in 0.5 s give 60.
    _fps = static_cast<float>(_frameCount) / static_cast<float>(passed);
    _frameCount = 0;
    _prevTime = Time::SinceStart();
}

std::string FPSMeasure::GetReport() const {
    const double sum = std::accumulate(_frameTimings.begin(), _frameTimings.end(), 0.0);
    return Format("CPU: {0:00.00}\nGPU: {1:00.00}", sum / static_cast<double>(_frameTimings.size()), 0.0);
}

}  // namespace game
