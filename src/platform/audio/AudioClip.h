#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "platform/object/Object.h"

namespace platform {

// Recorded sound: the values of one moment lie together, a left and a right one or one for both.
struct AudioSamples {
    std::vector<int16_t> values;
    int channels = 1;
    int rate = 48000;

    int64_t Count() const { return int64_t(values.size()) / channels; }
    double Seconds() const { return double(Count()) / rate; }
};

// A sound that sources can play.
class AudioClip final : public Object {
public:
    explicit AudioClip(AudioSamples samples, std::string name = {});

    // WAV, OGG and whatever else the sound library reads. What can't be read gives a warning and a second of
    // silence.
    static Ref<AudioClip> FromFile(const std::string& path);
    static Ref<AudioClip> FromBytes(std::span<const uint8_t> file, std::string name);
    // A soft tone that fades out, for sounds without a recording.
    static Ref<AudioClip> Tone(float frequency, float seconds, std::string name = {});

    float Length() const { return float(_samples->Seconds()); }
    const std::shared_ptr<const AudioSamples>& Samples() const { return _samples; }
    std::vector<uint8_t> ToWav() const;

    std::string name;

private:
    std::shared_ptr<const AudioSamples> _samples;
};

}  // namespace platform
