#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>

#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioMixer.h"

namespace platform {

// One sound that plays. The main thread sets it, the sound thread moves it on.
struct AudioVoice {
    std::shared_ptr<const AudioSamples> samples;
    std::shared_ptr<const AudioLevel> group;  // none plays as it is
    std::atomic<double> place{0};             // in moments from the start
    std::atomic<float> volume{1};
    std::atomic<float> pitch{1};
    std::atomic<int> priority{128};  // 0 is heard first when too many play
    std::atomic<bool> isLooping{false};
    std::atomic<double> loopFrom{0};  // the loop jumps from its end to here, exact to the moment
    std::atomic<double> loopTo{0};    // 0 is the end of the sound; a loop that ends after it never jumps
    std::atomic<bool> isPaused{false};
    std::atomic<bool> isEnded{false};  // at its end, or told to end

    // The sound thread's: loudness at the end of the last piece, so that changes don't click. -1: not begun.
    float heard = -1;
};

// Mixes all voices for the sound device. Without a device they play silently, with the time of the frame
// loop.
class AudioOutput {
public:
    static constexpr int c_rate = 48000;
    static constexpr int c_maxHeard = 32;

    static bool OpenDevice();  // false without one
    static void CloseDevice();
    static bool HasDevice();
    static void Reset();                 // opens the device anew; voices go on
    static void SetHidden(bool hidden);  // a hidden game isn't heard; voices go on

    static void Play(std::shared_ptr<AudioVoice> voice);

    // What sounds next, left and right in turn, and moves on by it. A device must be closed.
    static void Render(std::span<float> values);
    // Takes what sounds in each frame, as long as there is no device.
    using Recorder = std::function<void(std::span<const float> values)>;
    static void Record(Recorder recorder);

private:
    static void AdvanceSilently();
};

}  // namespace platform
