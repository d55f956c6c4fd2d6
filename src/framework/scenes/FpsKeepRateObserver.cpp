/*
 * Queues the frame rate records of scenes and logs them, oldest first, at the next tick. The queue
 * belongs to the source file and not to an observer, so scenes can record without having one at
 * hand, and Dispose clears the records of all.
 */
#include "framework/scenes/FpsKeepRateObserver.h"

#include <deque>

#include "framework/core/ObservabilityKit.h"

namespace game {

namespace {

struct FpsInfo {
    double averageFps;
    std::string contextScene;
    int64_t passedFrames;
    int64_t frameCount;
    double fpsKeepRate;
};
std::deque<FpsInfo> s_fpsInfoQueue;

}  // namespace

void FpsKeepRateObserver::RecordFpsKeepRate(double averageFps, const std::string& contextScene,
                                            int64_t passedFrames, int64_t frameCount, double fpsRate) {
    // A record without a scene name is dropped.
    if (!contextScene.empty())
        s_fpsInfoQueue.push_back({averageFps, contextScene, passedFrames, frameCount, fpsRate});
}

void FpsKeepRateObserver::Tick() {
    while (!s_fpsInfoQueue.empty()) {
        // Moved out before the logging, so the record has left the queue even if the logger
        // throws.
        const auto info = std::move(s_fpsInfoQueue.front());
        s_fpsInfoQueue.pop_front();
        ObservabilityKit::RecordLogger("FpsPerformance", {{"averageFps", info.averageFps},
                                                          {"contextScene", info.contextScene},
                                                          {"passedFrames", info.passedFrames},
                                                          {"frameCount", info.frameCount},
                                                          {"fpsRate", info.fpsKeepRate}});
    }
}

void FpsKeepRateObserver::Dispose() { s_fpsInfoQueue.clear(); }

}  // namespace game
