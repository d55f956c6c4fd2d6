/*
 * Offers one entry to the game's audio, addressed by channel and by a lane within it, which is 0
 * unless the caller says otherwise. The component owns its coordinators from creation to
 * destruction and passes most calls straight on to them. Its update, pause and focus events reach
 * them too, so playback depends on the component being updated.
 */
#pragma once

#include <map>

#include "framework/async/Cancellation.h"
#include "platform/object/Implements.h"
#include "ui/audio/engine/AudioGroup.h"
#include "ui/audio/engine/IAudioPlayableEngine.h"

namespace game::ui {

// Names are enough for the members held by Ref below; code that calls into these types needs their
// full definitions.
class AudioMuteCoordinator;
class AudioPitchCoordinator;
class AudioTrackAudioSourceContainer;
class AudioTrackCoordinator;
class AudioUnrestrictedOneShotCoordinator;
class AudioVolumeCoordinator;

class AudioPlayableEngine final : public CancellationComponent, public Implements<IAudioPlayableEngine> {
public:
    // Both limits go to the one source container that tracks and unrestricted one-shots share, so
    // a change affects both kinds of playback.
    static constexpr int PriorityAudioSourceDefaultCacheCapacity = 5;
    static constexpr int PriorityAudioSourceCacheMax = 10;

    // Before its object is active. Without it, there is a lane for music,
    // and one each for effects and jingles.
    void SetGroups(Ref<AudioMixer> audioMixer, std::vector<AudioGroup> audioGroups);
    // Counts the sources rented from the shared container, whichever coordinator took them.
    int BusySourceCount() const;

    // There is room for one callback, so a new one replaces the last. It is dropped when the
    // component is destroyed.
    void SetOnStateChanged(AudioStateCallback callback) override { _onStateChanged = std::move(callback); }
    // Throws for a null info; a channel without a group only leaves a warning in the log.
    void Play(Ptr<AudioTrackInfo> audioTrackInfo, int channelIndex = 0) override;
    // The task ends once both fades have, and fails if either does.
    Task<> PlayWithCrossFade(CancellationToken cancellationToken, Ptr<AudioTrackInfo> audioTrackInfo,
                             float duration, int channelIndex = 0) override;
    void PlayOneShot(Ptr<AudioTrackInfo> audioTrackInfo, int channelIndex = 0) override;
    void UnPause(AudioChannel audioChannel, int channelIndex = 0) override;
    void Pause(AudioChannel audioChannel, int channelIndex = 0) override;
    void Stop(AudioChannel audioChannel, int channelIndex = 0) override;
    void Stop(AudioChannel audioChannel, const std::string& trackName, int channelIndex = 0) override;
    AudioTrackState GetAudioTrackState(AudioChannel audioChannel, const std::string& trackName,
                                       int channelIndex = 0) const override;
    void SetVolume(AudioChannel audioChannel, float volume) override;
    float GetVolume(AudioChannel audioChannel) const override;
    void SetVolume(float volume) override;
    float GetVolume() const override;
    void Mute(bool mute) override;
    void Mute(AudioChannel audioChannel, bool mute) override;
    bool IsMute(AudioChannel audioChannel) const override;
    void SetPitch(AudioChannel audioChannel, float pitch, int channelIndex = 0) override;
    float GetPitch(AudioChannel audioChannel, int channelIndex = 0) const override;
    Task<> FadeIn(CancellationToken cancellationToken, AudioChannel audioChannel, float duration,
                  int channelIndex = 0) override;
    Task<> FadeOut(CancellationToken cancellationToken, AudioChannel audioChannel, float duration,
                   int channelIndex = 0) override;
    // Returns the master and the channels to the mixer's own volumes. Mutes and the volumes of
    // single tracks stay as they are.
    Task<> ResetVolume(CancellationToken cancellationToken) override;
    void Reset() override;

protected:
    void OnCreated() override;
    void OnUpdate() override;
    void OnApplicationPaused(bool paused) override;
    void OnApplicationFocused(bool focused) override;
    void OnDestroyed() override;

private:
    void MakeGroups();
    // None: no group.
    const AudioChannelSourceSettings* FindLane(AudioChannel channel, int channelIndex) const;
    void Start(const Ptr<AudioTrackInfo>& info, const AudioSourceSettings& settings, int channelIndex);
    Task<> Fade(CancellationToken token, AudioChannel channel, float duration, int channelIndex, bool isIn);

    Ref<AudioMixer> _audioMixer;
    std::vector<AudioGroup> _audioGroups;
    // Points into _audioGroups, so that list must not be replaced or resized once OnCreated has
    // filled this table.
    std::map<AudioChannel, const AudioGroup*> _audioGroupReferenceTable;
    Ref<AudioVolumeCoordinator> _audioVolumeCoordinator;
    Ref<AudioPitchCoordinator> _audioPitchCoordinator;
    Ref<AudioMuteCoordinator> _audioMuteCoordinator;
    Ref<AudioTrackAudioSourceContainer> _audioTrackAudioSourceContainer;
    Ref<AudioTrackCoordinator> _audioTrackCoordinator;
    Ref<AudioUnrestrictedOneShotCoordinator> _audioUnrestrictedOneShotCoordinator;
    AudioStateCallback _onStateChanged;
};

}  // namespace game::ui
