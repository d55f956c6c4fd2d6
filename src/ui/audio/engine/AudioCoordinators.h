#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/audio/AudioMixer.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "ui/audio/engine/ApplicationLog.h"
#include "ui/audio/engine/AudioTrackInfo.h"

namespace game::ui {

// A parameter of the mixer's master and of each channel's groups.
class AudioMixerParameter : public Object, protected EndingAudioPart {
public:
    float Get() const;                      // the master's
    float Get(AudioChannel channel) const;  // the mean of the channel's groups, which there must be
    void Set(float value);
    void Set(AudioChannel channel, float value);
    Task<> Reset(CancellationToken token);  // to the mixer's own values
    void Dispose() { End(); }

protected:
    AudioMixerParameter(Ptr<AudioMixer> mixer, const char* tag, const char* suffix)
        : EndingAudioPart(tag), _audioMixer(std::move(mixer)), _suffix(suffix) {}

private:
    static constexpr const char* MasterAudioChannelName = "Master";

    virtual float ToMixer(float value) const { return value; }
    virtual float FromMixer(float value) const { return value; }

    Ptr<AudioMixer> _audioMixer;
    const char* _suffix;
};

// 0.8 is as loud as recorded, and each 0.1 is 10 dB.
class AudioVolumeCoordinator final : public AudioMixerParameter {
public:
    explicit AudioVolumeCoordinator(Ptr<AudioMixer> mixer)
        : AudioMixerParameter(std::move(mixer), "AudioVolumeCoordinator", "Volume") {}
    static float VolumeToDecibel(float volume) { return volume * 100 - 80; }
    static float DecibelToVolume(float decibels) { return (decibels + 80) / 100; }

private:
    float ToMixer(float volume) const override { return VolumeToDecibel(volume); }
    float FromMixer(float decibels) const override { return DecibelToVolume(decibels); }
};

class AudioPitchCoordinator final : public AudioMixerParameter {
public:
    explicit AudioPitchCoordinator(Ptr<AudioMixer> mixer)
        : AudioMixerParameter(std::move(mixer), "AudioPitchCoordinator", "Pitch") {}
};

// Remembers which channels are mute, for sources that come later.
class AudioMuteCoordinator final : public Object, private EndingAudioPart {
public:
    AudioMuteCoordinator() : EndingAudioPart("AudioMuteCoordinator") {}

    void Mute(bool mute);
    void Mute(AudioChannel channel, bool mute);
    bool IsMute(AudioChannel channel) const;
    bool IsMute() const;  // whether all are that were ever set
    void Dispose() { End(); }

private:
    std::optional<bool> _mutes[3];  // by channel
};

}  // namespace game::ui
