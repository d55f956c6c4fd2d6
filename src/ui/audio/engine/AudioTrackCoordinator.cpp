/*
 * Keeps tracks in groups by channel, name and index, and ties them to the pool of sources.
 * CreateAudioTrack makes room in the group, rents a source and files the new track, which the
 * caller then plays. ScheduleProcess steps the tracks, removes the finished ones so that their
 * sources can be lent again, and drops empty groups. Listeners may call back in here during a
 * state change, so loops work on copies or look places up by index.
 */
#include "ui/audio/engine/AudioTrackCoordinator.h"

#include <algorithm>

namespace game::ui {

AudioTrackCoordinator::~AudioTrackCoordinator() {
    if (!IsEnded()) Dispose();
}

template <class Wish>
std::vector<Ptr<AudioTrack>> AudioTrackCoordinator::Find(Wish isWanted) const {
    std::vector<Ptr<AudioTrack>> found;
    // After the end the list is empty, so callers that loop over it need no check of their own.
    if (Refuses()) return found;
    for (const auto& container : _activeAudioTrackContainers) {
        if (isWanted(container))
            found.insert(found.end(), container.AudioTracks.begin(), container.AudioTracks.end());
    }
    return found;
}

std::vector<Ptr<AudioTrack>> AudioTrackCoordinator::FindAllAudioTrackByAudioChannel(AudioChannel channel,
                                                                                    int channelIndex) const {
    return Find(
        [&](const auto& each) { return each.Channel == channel && each.ChannelIndex == channelIndex; });
}
std::vector<Ptr<AudioTrack>> AudioTrackCoordinator::FindAllAudioTrackByAudioChannel(
    AudioChannel channel) const {
    return Find([&](const auto& each) { return each.Channel == channel; });
}

// The place holds only until the groups change, so look it up again after anything that may tell a
// listener.
int AudioTrackCoordinator::IndexOf(AudioChannel channel, const std::string& trackName,
                                   int channelIndex) const {
    const auto& all = _activeAudioTrackContainers;
    const auto found = std::ranges::find_if(all, [&](const AudioTrackContainer& each) {
        return each.Channel == channel && each.ChannelIndex == channelIndex && each.TrackName == trackName;
    });
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

Ptr<AudioTrack> AudioTrackCoordinator::CreateAudioTrack(const Ptr<AudioTrackInfo>& info,
                                                        const Ptr<AudioSource>& original, int channelIndex) {
    if (Refuses()) return nullptr;
    const auto channel = info->Channel;
    const auto trackName = info->TrackName();
    const int known = IndexOf(channel, trackName, channelIndex);
    if (known >= 0) {
        const auto& tracks = _activeAudioTrackContainers[known].AudioTracks;
        // Without a limit of its own a description allows one track, so a new one replaces the
        // last. With a limit of 3 and three tracks, the oldest goes and the new one becomes the
        // third. The check for empty guards front() when the limit is 0.
        if (!tracks.empty() && static_cast<int>(tracks.size()) >= info->GetLimitCount()) {
            // A copy, since a listener told of the stop may change the list that tracks refers to.
            const auto oldest = tracks.front();
            oldest->Stop(true);
            // Done before renting, so that the source just given back can serve the new track.
            Remove(oldest);
        }
    }
    const auto source = _audioSourceContainer->RentOrCreate(original, channel, channelIndex);
    if (!source) return nullptr;
    // A reused source may still carry the mute setting of its last use.
    source->SetMuted(_audioMuteCoordinator->IsMute(channel));
    const auto track = New<AudioTrack>(info, source, channelIndex);
    track->OnStateChanged = OnStateChanged;

    // Whoever heard of the stop may have changed the list.
    int place = IndexOf(channel, trackName, channelIndex);
    if (place < 0) {
        place = static_cast<int>(_activeAudioTrackContainers.size());
        _activeAudioTrackContainers.push_back({channel, trackName, channelIndex, {}});
    }
    // Taken only now, because push_back above may move the groups and leave an older reference
    // dangling.
    auto& tracks = _activeAudioTrackContainers[place].AudioTracks;
    // The last number is the count before this track is added: the third one on index 0 ends in
    // "[0] (2)".
    source->GetSceneObject()->SetName(info->name + " [" + std::to_string(channelIndex) + "] (" +
                                      std::to_string(tracks.size()) + ")");
    tracks.push_back(track);
    return tracks.back();
}

// Once: by then its source may belong to another track.
void AudioTrackCoordinator::Remove(const Ref<AudioTrack>& track) {
    const auto& info = *track->Info();
    for (auto& container : _activeAudioTrackContainers) {
        // A track that was already removed is found in no group, so nothing is released for it.
        if (std::erase(container.AudioTracks, track) == 0) continue;
        // Must come before Release: it ends the fades, which would otherwise go on changing the
        // volume of a source lent to someone else.
        track->Dispose();
        _audioSourceContainer->Release(info.Channel, track->ChannelIndex(), track->Source());
        // A group left empty stays until the end of ScheduleProcess, so that the indexes of a
        // running loop don't shift.
        return;
    }
}

bool AudioTrackCoordinator::IsActiveAudioTrack(const Ptr<AudioTrack>& track) const {
    return track && std::ranges::any_of(_activeAudioTrackContainers, [&](const AudioTrackContainer& each) {
               return std::find(each.AudioTracks.begin(), each.AudioTracks.end(), track) !=
                      each.AudioTracks.end();
           });
}

// Whoever hears of a change may play and stop tracks, so places are looked up anew at every step.
void AudioTrackCoordinator::ScheduleProcess() {
    if (Refuses()) return;
    for (size_t i = 0; i < _activeAudioTrackContainers.size(); ++i) {
        for (size_t j = 0; j < _activeAudioTrackContainers[i].AudioTracks.size(); ++j) {
            // Held by a copy, as a listener may take the track out of its group during the step.
            const Ref<AudioTrack> track = _activeAudioTrackContainers[i].AudioTracks[j];
            track->ScheduleProcess();
            // Only noted here, since erasing at once would move the next track into place j and
            // skip it. Tracks stopped since the last frame are caught here too.
            if (track->IsFinished()) _ended.push_back(track);
        }
    }
    for (const auto& track : _ended) Remove(track);
    _ended.clear();
    // Safe for the indexes only now, when both loops are over.
    std::erase_if(_activeAudioTrackContainers, [](const auto& each) { return each.AudioTracks.empty(); });
}

void AudioTrackCoordinator::Pause(AudioChannel channel, int channelIndex) {
    for (const auto& track : FindAllAudioTrackByAudioChannel(channel, channelIndex)) track->Pause();
}
void AudioTrackCoordinator::UnPause(AudioChannel channel, int channelIndex) {
    for (const auto& track : FindAllAudioTrackByAudioChannel(channel, channelIndex)) track->UnPause();
}
void AudioTrackCoordinator::Stop(AudioChannel channel, int channelIndex, bool shouldStopImmediately) {
    for (const auto& track : FindAllAudioTrackByAudioChannel(channel, channelIndex))
        track->Stop(shouldStopImmediately);
}
void AudioTrackCoordinator::Stop(AudioChannel channel, const std::string& trackName, int channelIndex,
                                 bool shouldStopImmediately) {
    // At most one group matches, because CreateAudioTrack files tracks by the same three keys.
    const auto tracks = Find([&](const AudioTrackContainer& each) {
        return each.Channel == channel && each.ChannelIndex == channelIndex && each.TrackName == trackName;
    });
    for (const auto& track : tracks) track->Stop(shouldStopImmediately);
}

AudioTrackState AudioTrackCoordinator::GetAudioTrackState(AudioChannel channel, const std::string& trackName,
                                                          int channelIndex) const {
    if (Refuses()) return AudioTrackState::Idle;
    const int found = IndexOf(channel, trackName, channelIndex);
    // A group can be empty between a Remove and the next ScheduleProcess.
    if (found < 0 || _activeAudioTrackContainers[found].AudioTracks.empty()) return AudioTrackState::Idle;
    return _activeAudioTrackContainers[found].AudioTracks.front()->State();
}

void AudioTrackCoordinator::Mute(bool mute) {
    // Reaches only the tracks that exist now; later ones ask _audioMuteCoordinator when they are
    // created.
    for (const auto& track : Find([](const auto&) { return true; })) track->Source()->SetMuted(mute);
}
void AudioTrackCoordinator::Mute(AudioChannel channel, bool mute) {
    for (const auto& track : FindAllAudioTrackByAudioChannel(channel)) track->Source()->SetMuted(mute);
}

void AudioTrackCoordinator::HandleApplicationPause(bool pauseStatus) {
    for (const auto& track : Find([](const auto&) { return true; }))
        track->HandleApplicationPause(pauseStatus);
}
void AudioTrackCoordinator::HandleApplicationFocus(bool hasFocus) {
    for (const auto& track : Find([](const auto&) { return true; })) track->HandleApplicationFocus(hasFocus);
}

void AudioTrackCoordinator::Dispose() {
    if (!End()) return;
    // The groups are moved out first, so the member is already empty while the tracks are disposed
    // of.
    for (const auto& container : std::exchange(_activeAudioTrackContainers, {})) {
        for (const auto& track : container.AudioTracks) track->Dispose();
    }
    OnStateChanged = nullptr;
}

}  // namespace game::ui
