#pragma once

#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "ui/audio/engine/AudioTrackInfo.h"

namespace game::ui {

// Plays tracks on three channels, each with lanes of its own. The track names are those of the descriptions.
struct IAudioPlayableEngine {
    virtual ~IAudioPlayableEngine() = default;
    virtual void SetOnStateChanged(AudioStateCallback callback) = 0;

    // Music ends the music of its lane at once.
    virtual void Play(Ptr<AudioTrackInfo> audioTrackInfo, int channelIndex = 0) = 0;
    // A cancelled one leaves the old track as it was.
    virtual Task<> PlayWithCrossFade(CancellationToken cancellationToken, Ptr<AudioTrackInfo> audioTrackInfo,
                                     float duration, int channelIndex = 0) = 0;
    virtual void PlayOneShot(Ptr<AudioTrackInfo> audioTrackInfo, int channelIndex = 0) = 0;

    virtual void UnPause(AudioChannel audioChannel, int channelIndex = 0) = 0;
    virtual void Pause(AudioChannel audioChannel, int channelIndex = 0) = 0;
    virtual void Stop(AudioChannel audioChannel, int channelIndex = 0) = 0;
    virtual void Stop(AudioChannel audioChannel, const std::string& trackName, int channelIndex = 0) = 0;
    virtual AudioTrackState GetAudioTrackState(AudioChannel audioChannel, const std::string& trackName,
                                               int channelIndex = 0) const = 0;

    // 0.8 is as loud as recorded, and each 0.1 is 10 dB. Without a channel, of all together.
    virtual void SetVolume(AudioChannel audioChannel, float volume) = 0;
    virtual float GetVolume(AudioChannel audioChannel) const = 0;
    virtual void SetVolume(float volume) = 0;
    virtual float GetVolume() const = 0;
    virtual void Mute(bool mute) = 0;
    virtual void Mute(AudioChannel audioChannel, bool mute) = 0;
    virtual bool IsMute(AudioChannel audioChannel) const = 0;
    // Of all its lanes.
    virtual void SetPitch(AudioChannel audioChannel, float pitch, int channelIndex = 0) = 0;
    virtual float GetPitch(AudioChannel audioChannel, int channelIndex = 0) const = 0;

    virtual Task<> FadeIn(CancellationToken cancellationToken, AudioChannel audioChannel, float duration,
                          int channelIndex = 0) = 0;
    virtual Task<> FadeOut(CancellationToken cancellationToken, AudioChannel audioChannel, float duration,
                           int channelIndex = 0) = 0;  // the tracks play on unheard
    virtual Task<> ResetVolume(CancellationToken cancellationToken) = 0;
    virtual void Reset() = 0;  // the sound device
};

}  // namespace game::ui
