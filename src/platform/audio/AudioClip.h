#pragma once

#include <atomic>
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

    // A long sound is still read while it plays. Values that aren't known yet belong to the reader.
    struct Reading {
        int64_t count;
        std::atomic<int64_t> known{0};
    };
    std::shared_ptr<Reading> reading;

    int64_t Count() const { return reading ? reading->count : int64_t(values.size()) / channels; }
    int64_t Known() const { return reading ? reading->known.load(std::memory_order_acquire) : Count(); }
    double Seconds() const { return double(Count()) / rate; }
};

// A sound that sources can play.
class AudioClip final : public Object {
public:
    explicit AudioClip(AudioSamples samples, std::string name = {})
        : AudioClip(std::make_shared<const AudioSamples>(std::move(samples)), std::move(name)) {}
    AudioClip(std::shared_ptr<const AudioSamples> samples, std::string name)
        : name(std::move(name)), _samples(std::move(samples)) {}

    // WAV, OGG and whatever else the sound library reads. What can't be read gives a warning and a second of
    // silence.
    static Ref<AudioClip> FromFile(const std::string& path);
    static Ref<AudioClip> FromBytes(std::span<const uint8_t> file, std::string name);
    // The same, but a long one is there at once and read by a worker, so that no frame waits for it.
    static Ref<AudioClip> FromContent(std::span<const uint8_t> file, std::string name);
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
