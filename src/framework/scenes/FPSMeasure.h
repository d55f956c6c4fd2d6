#pragma once

#include <array>
#include <string>

#include "framework/Platform.h"
#include "platform/scene/Component.h"

namespace game {

// Shows developers how fast the game runs. Its object survives scene loads.
class FPSMeasure final : public Component {
public:
    float FPS() const { return _fps; }  // of the last half second; 0 until one has passed
    // Milliseconds of a frame, over the last ten: "CPU: 05.10\nGPU: 00.00".
    // All drawing is done by the processor.
    std::string GetReport() const;

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnUpdate() override;

private:
    int _frameCount = 0;
    double _prevTime = 0;
    double _prevCpuTime = 0;
    std::array<double, 10> _frameTimings{};
    size_t _nextTiming = 0;
    float _fps = 0;
};

}  // namespace game
