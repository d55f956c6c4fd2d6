#include "platform/task/FrameLoop.h"

#include <time.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <thread>
#include <tuple>
#include <vector>

#include "platform/log/Log.h"
#include "platform/task/CompletionSource.h"
#include "platform/thread/MainThread.h"
#include "platform/thread/ThreadPool.h"

namespace platform {

float Time::s_delta = 0;
float Time::s_unscaledDelta = 0;
float Time::s_fixedDelta = 0.02f;
float Time::s_maximumDelta = 1.0f / 3;
float Time::s_scale = 1;
int64_t Time::s_frameCount = 0;
int Time::s_targetFrameRate = -1;

namespace {

double s_virtualSeconds = 0;
bool s_isVirtual = false;

double MachineSeconds() {
    timespec now;
    clock_gettime(CLOCK_BOOTTIME, &now);  // counts the machine's sleep
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}
const double s_startSeconds = MachineSeconds();

constexpr int c_points = static_cast<int>(LoopTiming::EndOfFrame) + 1;

struct LoopStep {
    int id;
    int order;
    FrameLoop::Step run;
    bool removed = false;
};

struct LoopPoint {
    std::vector<std::coroutine_handle<>> running;
    std::vector<std::shared_ptr<LoopStep>> steps;
};
std::array<LoopPoint, c_points> s_points;
int s_lastStepId = 0;
float s_fixedRest = 0;

void RunStep(const LoopStep& step) {
    try {
        step.run();
    } catch (...) {
        Log::Exception(std::current_exception());
    }
}

}  // namespace

void Time::SetScale(float scale) { s_scale = std::max(scale, 0.0f); }

double Time::SinceStart() { return s_isVirtual ? s_virtualSeconds : MachineSeconds() - s_startSeconds; }

void Time::UseVirtualTime(bool isVirtual) {
    if (isVirtual && !s_isVirtual) s_virtualSeconds = SinceStart();
    s_isVirtual = isVirtual;
}

bool Time::IsVirtual() { return s_isVirtual; }

bool FrameLoop::s_ending = false;
std::vector<std::coroutine_handle<>> FrameLoop::s_waiting[c_points];

int FrameLoop::AddStep(LoopTiming timing, int order, Step step) {
    auto& steps = s_points[static_cast<int>(timing)].steps;
    const auto place = std::upper_bound(steps.begin(), steps.end(), order,
                                        [](int value, const auto& other) { return value < other->order; });
    steps.insert(place, std::make_shared<LoopStep>(LoopStep{++s_lastStepId, order, std::move(step)}));
    return s_lastStepId;
}

void FrameLoop::RemoveStep(int id) {
    for (auto& point : s_points) {
        std::erase_if(point.steps, [id](const auto& step) {
            if (step->id != id) return false;
            step->removed = true;
            return true;
        });
    }
}

void FrameLoop::RunPoint(LoopTiming timing) {
    auto& point = s_points[static_cast<int>(timing)];
    point.running.swap(s_waiting[static_cast<int>(timing)]);
    const auto* waiting = point.running.data();
    const auto count = point.running.size();
    for (size_t i = 0; i < count; ++i) {
        if (i + 8 < count) __builtin_prefetch(waiting[i + 8].address());  // frames lie far apart
        waiting[i].resume();
    }
    point.running.clear();

    if (point.steps.empty()) return;
    // A step may add and remove steps; what it changes counts from the next frame on, but for removals.
    static thread_local std::vector<std::shared_ptr<LoopStep>> s_spare;
    auto steps = std::move(s_spare);
    steps.assign(point.steps.begin(), point.steps.end());
    for (const auto& step : steps) {
        if (!step->removed) RunStep(*step);
    }
    steps.clear();
    s_spare = std::move(steps);
}

void FrameLoop::RunFrame(float realDelta) {
    Time::s_unscaledDelta = realDelta;
    Time::s_delta = std::min(realDelta, Time::s_maximumDelta) * Time::s_scale;
    ++Time::s_frameCount;
    if (s_isVirtual) s_virtualSeconds += realDelta;

    RunPostedCalls();
    for (int point = 0; point < c_points; ++point) {
        const auto timing = static_cast<LoopTiming>(point);
        if (timing != LoopTiming::FixedUpdate) {
            RunPoint(timing);
            continue;
        }
        s_fixedRest += Time::s_delta;
        const auto ofFrame = std::pair(Time::s_delta, Time::s_unscaledDelta);
        while (s_fixedRest >= Time::s_fixedDelta && Time::s_fixedDelta > 0) {
            s_fixedRest -= Time::s_fixedDelta;
            Time::s_delta = Time::s_unscaledDelta = Time::s_fixedDelta;  // the clock shows the step's length
            RunPoint(LoopTiming::FixedUpdate);
            RunPoint(LoopTiming::FixedUpdateEnd);
        }
        std::tie(Time::s_delta, Time::s_unscaledDelta) = ofFrame;
        ++point;
    }
    DeliverLogEntries();
}

void FrameLoop::RunFrames(int count, float realDelta) {
    for (int i = 0; i < count; ++i) RunFrame(realDelta);
}

void FrameLoop::EndAllWaits() {
    s_ending = true;
    for (int round = 0; round < 1000; ++round) {
        const bool isComputing = ThreadPool::IsBusy();  // what comes back from there is waited for as well
        RunPostedCalls();
        bool any = false;
        for (auto& point : s_waiting) {
            const auto waiting = std::exchange(point, {});
            any |= !waiting.empty();
            for (const auto handle : waiting) handle.resume();
        }
        if (any || detail::SourceLink::CancelAwaited()) continue;
        if (!isComputing) break;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    s_ending = false;
}

void YieldAwaiter::ThrowEnded() { throw OperationCanceledException("The frame loop has ended."); }

}  // namespace platform
