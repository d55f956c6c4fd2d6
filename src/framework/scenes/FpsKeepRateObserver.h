#pragma once

#include <string>

#include "framework/Platform.h"
#include "platform/container/Kernel.h"

namespace game {

// Sends how smoothly each scene ran, once a frame, to the monitoring service. The application's container
// drives it.
class FpsKeepRateObserver final : public Object, public Implements<ITickable, IDisposable> {
public:
    static void RecordFpsKeepRate(double averageFps, const std::string& contextScene, int64_t passedFrames,
                                  int64_t frameCount, double fpsRate);
    void Tick() override;
    void Dispose() override;  // what has not been sent is dropped
};

}  // namespace game
