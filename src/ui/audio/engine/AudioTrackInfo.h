#pragma once

#include "framework/Platform.h"
#include "platform/audio/AudioClip.h"
#include "platform/content/DataAsset.h"

namespace game::ui {

ENUM(AudioChannel, BGM, SE, Voice);
// Stopped and Finished tracks are gone by the next frame. Looped is only ever reported, with Playing after
// it.
ENUM(AudioTrackState, Idle, Playing, Paused, Stopped, Finished, Looped);
ENUM(AudioTrackLoopType, None, Loop, LoopWithIntro);
// A recent one cuts the oldest; unrestricted ones sound over each other.
ENUM(AudioOneShotType, Recent, Unrestricted);

// How a clip is played.
struct AudioTrackInfo final : DataAsset {
    static constexpr float MinVolume = 0, MaxVolume = 1;
    static constexpr float MinPitch = 0.1f, MaxPitch = 10;

    Ref<platform::AudioClip> AudioClip;
    AudioChannel Channel = AudioChannel::BGM;
    float Volume = 1;
    float VolumeRandomRange = 0;  // all of it: half above the volume and half below
    float Pitch = 1;
    float PitchRandomRange = 0;
    AudioTrackLoopType LoopType = AudioTrackLoopType::None;
    float LoopStartTime = 0;  // in seconds, of a loop with an intro
    float LoopEndTime = 1;
    bool IsVolumeAttenuation = false;  // further unrestricted ones are softer
    AudioOneShotType OneShotType = AudioOneShotType::Recent;
    bool IsLimit = false;
    int LimitCount = 0;  // at the same time; 1 without a limit of its own
    bool IsStopFadeOut = false;
    float StopFadeOutDuration = 0;
    int Priority = 128;
    FIELDS(AudioTrackInfo, AudioClip, Channel, Volume, VolumeRandomRange, Pitch, PitchRandomRange, LoopType,
           LoopStartTime, LoopEndTime, IsVolumeAttenuation, OneShotType, IsLimit, LimitCount, IsStopFadeOut,
           StopFadeOutDuration, Priority)

    std::string TrackName() const;  // by which tracks are found
    float ClipLength() const { return AudioClip ? AudioClip->Length() : 0; }
    int GetLimitCount() const { return IsLimit ? LimitCount : 1; }

    float GetRandomVolume() const;
    float GetRandomPitch() const;
    float GetRandomVolumeRange() const;
    float GetRandomPitchRange() const;
};

// Told of every change of a track on its channel's lane.
using AudioStateCallback =
    std::function<void(const Ptr<AudioTrackInfo>& info, AudioTrackState state, int channelIndex)>;

}  // namespace game::ui
