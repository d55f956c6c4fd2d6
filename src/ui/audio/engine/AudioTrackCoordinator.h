#pragma once

#include "ui/audio/engine/AudioCoordinators.h"
#include "ui/audio/engine/AudioTrack.h"
#include "ui/audio/engine/AudioTrackAudioSourceContainer.h"

namespace game::ui {

// The tracks of one name on one lane, oldest first.
struct AudioTrackContainer {
    AudioChannel Channel;
    std::string TrackName;
    int ChannelIndex;
    std::vector<Ref<AudioTrack>> AudioTracks;
};

// Owns all playing tracks. A description has so many at a time; one more drops its oldest.
class AudioTrackCoordinator final : public Object, private EndingAudioPart {
public:
    AudioTrackCoordinator(Ptr<AudioTrackAudioSourceContainer> audioSourceContainer,
                          Ptr<AudioMuteCoordinator> audioMuteCoordinator)
        : EndingAudioPart("AudioTrackCoordinator"),
          _audioSourceContainer(std::move(audioSourceContainer)),
          _audioMuteCoordinator(std::move(audioMuteCoordinator)) {}
    ~AudioTrackCoordinator() override;

    // Doesn't play yet. None after the end.
    Ptr<AudioTrack> CreateAudioTrack(const Ptr<AudioTrackInfo>& info, const Ptr<AudioSource>& original,
                                     int channelIndex);
    bool IsActiveAudioTrack(const Ptr<AudioTrack>& track) const;
    void ScheduleProcess();  // once a frame: what has ended gives its source back

    void Pause(AudioChannel channel, int channelIndex);
    void UnPause(AudioChannel channel, int channelIndex);
    void Stop(AudioChannel channel, int channelIndex, bool shouldStopImmediately = false);
    void Stop(AudioChannel channel, const std::string& trackName, int channelIndex,
              bool shouldStopImmediately);
    // Of the oldest one; Idle when there is none.
    AudioTrackState GetAudioTrackState(AudioChannel channel, const std::string& trackName,
                                       int channelIndex = 0) const;
    void Mute(bool mute);
    void Mute(AudioChannel channel, bool mute);
    std::vector<Ptr<AudioTrack>> FindAllAudioTrackByAudioChannel(AudioChannel channel,
                                                                 int channelIndex) const;
    std::vector<Ptr<AudioTrack>> FindAllAudioTrackByAudioChannel(AudioChannel channel) const;

    void HandleApplicationPause(bool pauseStatus);
    void HandleApplicationFocus(bool hasFocus);
    void Dispose();

    AudioStateCallback OnStateChanged;  // for every track made from now on

private:
    template <class Wish>
    std::vector<Ptr<AudioTrack>> Find(Wish isWanted) const;
    int IndexOf(AudioChannel channel, const std::string& trackName, int channelIndex) const;  // -1 for none
    void Remove(const Ref<AudioTrack>& track);

    std::vector<AudioTrackContainer> _activeAudioTrackContainers;  // never an empty one between frames
    std::vector<Ref<AudioTrack>> _ended;                           // kept for its memory
    Ptr<AudioTrackAudioSourceContainer> _audioSourceContainer;
    Ptr<AudioMuteCoordinator> _audioMuteCoordinator;
};

}  // namespace game::ui
