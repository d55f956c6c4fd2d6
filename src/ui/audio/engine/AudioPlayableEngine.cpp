/*
 * Turns requests by channel and lane into tracks, one-shots, fades and mixer changes. OnCreated
 * builds the coordinators around one mixer, one container of sources and one mute table, so it
 * must have run before the calls that use them. A play request looks up its lane's source and
 * hands it to the track coordinator or, for unrestricted one-shots, to the one-shot coordinator.
 * OnUpdate then drives both, and both report state changes to one callback.
 */
#include "ui/audio/engine/AudioPlayableEngine.h"

#include "platform/audio/AudioOutput.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "ui/audio/engine/AudioTrackCoordinator.h"
#include "ui/audio/engine/AudioUnrestrictedOneShot.h"

namespace game::ui {

static const ComponentType<AudioPlayableEngine> s_audioPlayableEngine;

static void RequireInfo(const Ptr<AudioTrackInfo>& info) {
    if (!info) throw ArgumentNullException("audioTrackInfo");
}

// OnCreated decides by the mixer alone whether these groups are kept: when it is null, MakeGroups
// replaces them.
void AudioPlayableEngine::SetGroups(Ref<AudioMixer> audioMixer, std::vector<AudioGroup> audioGroups) {
    _audioMixer = std::move(audioMixer);
    _audioGroups = std::move(audioGroups);
}

// Voice gets no lane here, so Play and PlayOneShot only log a warning for it and PlayWithCrossFade
// throws. Each lane has a single alternative, so its next one is the same again: (0 + 1) % 1 = 0.
void AudioPlayableEngine::MakeGroups() {
    _audioMixer = New<AudioMixer>();
    const auto lane = [&](AudioChannel channel, const char* name) -> AudioChannelSourceSettings {
        const auto original = SceneObject::CreateInactive(name, GetSceneObject());
        return {{{original->AddComponent<AudioSource>(),
                  _audioMixer->FindMatchingGroups(EnumText(channel)).front()}}};
    };
    _audioGroups = {{AudioChannel::BGM, {lane(AudioChannel::BGM, "Music")}},
                    {AudioChannel::SE, {lane(AudioChannel::SE, "Effect"), lane(AudioChannel::SE, "Jingle")}}};
}

void AudioPlayableEngine::OnCreated() {
    if (!_audioMixer) MakeGroups();
    // New sources are copied from these, so their output group is set before anything can play.
    for (const auto& group : _audioGroups) {
        for (const auto& settings : group.GetAudioSourceSettings())
            settings.AudioSource->SetOutputGroup(settings.AudioMixerGroup);
        // A channel must have one group, since lookups go by channel alone; emplace would
        // otherwise drop the second without a word.
        if (!_audioGroupReferenceTable.emplace(group.AudioChannel, &group).second)
            throw ArgumentException("Two audio groups for " + std::string(EnumText(group.AudioChannel)));
    }
    _audioVolumeCoordinator = New<AudioVolumeCoordinator>(_audioMixer);
    _audioPitchCoordinator = New<AudioPitchCoordinator>(_audioMixer);
    _audioMuteCoordinator = New<AudioMuteCoordinator>();
    // The container and the mute table have to exist before the two coordinators that share them.
    _audioTrackAudioSourceContainer = New<AudioTrackAudioSourceContainer>(
        SceneObject::Create("ActiveAudioSourceContainer", GetSceneObject()),
        PriorityAudioSourceDefaultCacheCapacity, PriorityAudioSourceCacheMax);
    _audioTrackCoordinator =
        New<AudioTrackCoordinator>(_audioTrackAudioSourceContainer, _audioMuteCoordinator);
    _audioUnrestrictedOneShotCoordinator = New<AudioUnrestrictedOneShotCoordinator>(
        _audioTrackAudioSourceContainer, _audioMuteCoordinator, _audioPitchCoordinator);

    // The callback is looked up at each change, so one that is set later still gets the news. The
    // local copy keeps it alive if it replaces or clears itself while it runs.
    const auto relay = [this](const Ptr<AudioTrackInfo>& info, AudioTrackState state, int channelIndex) {
        if (const auto told = _onStateChanged) told(info, state, channelIndex);
    };
    _audioTrackCoordinator->OnStateChanged = relay;
    _audioUnrestrictedOneShotCoordinator->OnStateChanged = relay;
}

// The users of the source container and the mute table end before those do. The null checks cover
// a start that broke off, as when OnCreated throws for a doubled channel. The callback goes last,
// so changes reported while the coordinators end can still reach it.
void AudioPlayableEngine::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    if (_audioUnrestrictedOneShotCoordinator) _audioUnrestrictedOneShotCoordinator->Dispose();
    if (_audioTrackCoordinator) _audioTrackCoordinator->Dispose();
    if (_audioVolumeCoordinator) _audioVolumeCoordinator->Dispose();
    if (_audioPitchCoordinator) _audioPitchCoordinator->Dispose();
    if (_audioMuteCoordinator) _audioMuteCoordinator->Dispose();
    if (_audioTrackAudioSourceContainer) _audioTrackAudioSourceContainer->Dispose();
    _audioGroupReferenceTable.clear();
    _onStateChanged = nullptr;
}

void AudioPlayableEngine::OnUpdate() {
    // One-shots are timed by unscaled time, so they keep their pace when the game is slowed or
    // halted.
    _audioUnrestrictedOneShotCoordinator->ScheduleProcess(Time::UnscaledDelta());
    _audioTrackCoordinator->ScheduleProcess();
}
void AudioPlayableEngine::OnApplicationPaused(bool paused) {
    _audioTrackCoordinator->HandleApplicationPause(paused);
}
void AudioPlayableEngine::OnApplicationFocused(bool focused) {
    _audioTrackCoordinator->HandleApplicationFocus(focused);
}

int AudioPlayableEngine::BusySourceCount() const { return _audioTrackAudioSourceContainer->RentedCount(); }

const AudioChannelSourceSettings* AudioPlayableEngine::FindLane(AudioChannel channel,
                                                                int channelIndex) const {
    const auto group = _audioGroupReferenceTable.find(channel);
    if (group == _audioGroupReferenceTable.end()) return nullptr;
    // An unknown channel gives null, but a lane that the group does not have makes at throw
    // std::out_of_range.
    return &group->second->AudioChannelSourceSettings.at(channelIndex);
}

void AudioPlayableEngine::Start(const Ptr<AudioTrackInfo>& info, const AudioSourceSettings& settings,
                                int channelIndex) {
    const auto track = _audioTrackCoordinator->CreateAudioTrack(info, settings.AudioSource, channelIndex);
    if (track) track->Play();
}

void AudioPlayableEngine::Play(Ptr<AudioTrackInfo> audioTrackInfo, int channelIndex) {
    RequireInfo(audioTrackInfo);
    const auto channel = audioTrackInfo->Channel;
    const auto* lane = FindLane(channel, channelIndex);
    if (!lane) {
        return ApplicationLog::LogWarning("AudioPlayableEngine",
                                          "Play " + std::string(EnumText(channel)) + " is not found");
    }
    // Music gives way within its lane: the old track is stopped before the new one is made. For
    // other channels nothing is stopped here.
    if (channel == AudioChannel::BGM) _audioTrackCoordinator->Stop(channel, channelIndex, true);
    Start(audioTrackInfo, lane->CurrentAudioSourceSettings(), channelIndex);
}

void AudioPlayableEngine::PlayOneShot(Ptr<AudioTrackInfo> audioTrackInfo, int channelIndex) {
    RequireInfo(audioTrackInfo);
    const auto& info = *audioTrackInfo;
    const auto* lane = FindLane(info.Channel, channelIndex);
    const std::string channelName(EnumText(info.Channel));
    if (!lane) {
        return ApplicationLog::LogWarning("AudioPlayableEngine",
                                          "PlayOneShot " + channelName + " is not found");
    }
    const auto& settings = lane->CurrentAudioSourceSettings();
    // Recent takes the same way as an ordinary track, though without the stop that Play does for
    // music. Unrestricted shots bypass the track coordinator, and any other type is logged with
    // its number and not played.
    if (info.OneShotType == AudioOneShotType::Recent) {
        Start(audioTrackInfo, settings, channelIndex);
    } else if (info.OneShotType == AudioOneShotType::Unrestricted) {
        const auto shot = _audioUnrestrictedOneShotCoordinator->CreateAudioOneShot(
            audioTrackInfo, settings.AudioSource, channelIndex);
        if (shot) shot->Play();
    } else {
        ApplicationLog::LogWarning("AudioPlayableEngine",
                                   "PlayOneShot " + channelName + " " + info.name + " " +
                                       std::to_string(static_cast<int>(info.OneShotType)) + " is not found");
    }
}

// Fades the lane's first track out while the new one fades in, both over the same duration. If
// that track is not playing, or there is none, the new one starts at once without a fade. When the
// fades fail or are cancelled, the new track is stopped, the old one gets its volume back and the
// failure goes on to the caller. Unlike Play, a missing group is an exception.
Task<> AudioPlayableEngine::PlayWithCrossFade(CancellationToken cancellationToken,
                                              Ptr<AudioTrackInfo> audioTrackInfo, float duration,
                                              int channelIndex) {
    RequireInfo(audioTrackInfo);
    const auto channel = audioTrackInfo->Channel;
    const auto* lane = FindLane(channel, channelIndex);
    if (!lane) throw InvalidOperationException("No audio group for " + std::string(EnumText(channel)));
    const auto playing = _audioTrackCoordinator->FindAllAudioTrackByAudioChannel(channel, channelIndex);
    if (playing.empty() || !playing.front()->IsPlaying()) {
        Start(audioTrackInfo, lane->CurrentAudioSourceSettings(), channelIndex);
        co_return;
    }

    // A track that was stopped in the meantime is not touched any more: its source may play another one.
    const auto coordinator = Ptr<AudioTrackCoordinator>(_audioTrackCoordinator);
    // Asked again after the wait, because the engine, the coordinator or the track may have gone
    // while the fades ran.
    const auto isThere = [&](const Ptr<AudioTrack>& track) {
        return coordinator && IsAlive() && coordinator->IsActiveAudioTrack(track);
    };
    const Ptr<AudioTrack> outgoing = playing.front();
    outgoing->SetVolume(outgoing->Info()->GetRandomVolume());
    // Noted before the fade-out changes it, for the way back after a failure.
    const float volume = outgoing->Volume();
    // The new track takes the lane's next alternative, but the lane's index stays. With two
    // alternatives and index 0, this uses number 1 and a later Play uses number 0 again.
    const auto incoming =
        coordinator->CreateAudioTrack(audioTrackInfo, lane->NextAudioSourceSettings().AudioSource,
                                      channelIndex);  // may have dropped the old one
    incoming->Play();
    incoming->SetVolume(0);

    const auto token = LinkedToken(cancellationToken);
    std::vector<Task<>> fades{incoming->FadeIn(token, duration)};
    if (isThere(outgoing)) fades.push_back(outgoing->FadeOut(token, duration));
    // Outcome hands the failure back instead of throwing it, so the steps below can restore the
    // tracks before it is rethrown.
    const auto failure = co_await wait::Outcome(wait::All(std::move(fades)));
    if (!failure) {
        if (isThere(outgoing)) outgoing->Stop(true);
        co_return;
    }
    if (isThere(incoming)) incoming->Stop(true);
    if (isThere(outgoing)) outgoing->SetVolume(volume);
    std::rethrow_exception(failure);
}

// Begins a fade for each track now in the lane and joins them in one task. This is no coroutine,
// so the tracks are picked at the call and not when the task is awaited; one that starts later is
// left out.
Task<> AudioPlayableEngine::Fade(CancellationToken token, AudioChannel channel, float duration,
                                 int channelIndex, bool isIn) {
    std::vector<Task<>> fades;
    for (const auto& track : _audioTrackCoordinator->FindAllAudioTrackByAudioChannel(channel, channelIndex))
        fades.push_back(isIn ? track->FadeIn(token, duration) : track->FadeOut(token, duration));
    return wait::All(std::move(fades));
}
Task<> AudioPlayableEngine::FadeIn(CancellationToken cancellationToken, AudioChannel audioChannel,
                                   float duration, int channelIndex) {
    return Fade(LinkedToken(cancellationToken), audioChannel, duration, channelIndex, true);
}
Task<> AudioPlayableEngine::FadeOut(CancellationToken cancellationToken, AudioChannel audioChannel,
                                    float duration, int channelIndex) {
    return Fade(LinkedToken(cancellationToken), audioChannel, duration, channelIndex, false);
}
Task<> AudioPlayableEngine::ResetVolume(CancellationToken cancellationToken) {
    return _audioVolumeCoordinator->Reset(LinkedToken(cancellationToken));
}
void AudioPlayableEngine::Reset() { AudioOutput::Reset(); }

void AudioPlayableEngine::Stop(AudioChannel audioChannel, int channelIndex) {
    _audioTrackCoordinator->Stop(audioChannel, channelIndex);
}
void AudioPlayableEngine::Stop(AudioChannel audioChannel, const std::string& trackName, int channelIndex) {
    _audioTrackCoordinator->Stop(audioChannel, trackName, channelIndex, false);
}
AudioTrackState AudioPlayableEngine::GetAudioTrackState(AudioChannel audioChannel,
                                                        const std::string& trackName,
                                                        int channelIndex) const {
    return _audioTrackCoordinator->GetAudioTrackState(audioChannel, trackName, channelIndex);
}
void AudioPlayableEngine::Pause(AudioChannel audioChannel, int channelIndex) {
    _audioTrackCoordinator->Pause(audioChannel, channelIndex);
}
void AudioPlayableEngine::UnPause(AudioChannel audioChannel, int channelIndex) {
    _audioTrackCoordinator->UnPause(audioChannel, channelIndex);
}
// This sets the channel's mixer groups and not its tracks, so it also holds for tracks that start
// later and is independent of their fades.
void AudioPlayableEngine::SetVolume(AudioChannel audioChannel, float volume) {
    _audioVolumeCoordinator->Set(audioChannel, volume);
}
float AudioPlayableEngine::GetVolume(AudioChannel audioChannel) const {
    return _audioVolumeCoordinator->Get(audioChannel);
}
void AudioPlayableEngine::SetVolume(float volume) { _audioVolumeCoordinator->Set(volume); }
float AudioPlayableEngine::GetVolume() const { return _audioVolumeCoordinator->Get(); }
// The lane is ignored: mixer groups are found by channel, so its lanes share one pitch.
void AudioPlayableEngine::SetPitch(AudioChannel audioChannel, float pitch, int) {
    _audioPitchCoordinator->Set(audioChannel, pitch);
}
float AudioPlayableEngine::GetPitch(AudioChannel audioChannel, int) const {
    return _audioPitchCoordinator->Get(audioChannel);
}
bool AudioPlayableEngine::IsMute(AudioChannel audioChannel) const {
    return _audioMuteCoordinator->IsMute(audioChannel);
}
// The table serves sources that come later, and the two coordinators change those already in use.
// Leaving one out would let the two disagree.
void AudioPlayableEngine::Mute(bool mute) {
    _audioMuteCoordinator->Mute(mute);
    _audioTrackCoordinator->Mute(mute);
    _audioUnrestrictedOneShotCoordinator->Mute(mute);
}
// This overrides a general mute for one channel: after Mute(true) and Mute(BGM, false), IsMute is
// false for BGM and still true for SE.
void AudioPlayableEngine::Mute(AudioChannel audioChannel, bool mute) {
    _audioMuteCoordinator->Mute(audioChannel, mute);
    _audioTrackCoordinator->Mute(audioChannel, mute);
    _audioUnrestrictedOneShotCoordinator->Mute(audioChannel, mute);
}

}  // namespace game::ui
