#include "platform/audio/AudioSource.h"

#include <algorithm>

#include "platform/audio/AudioClip.h"
#include "platform/audio/AudioMixer.h"
#include "platform/audio/AudioOutput.h"
#include "platform/log/Log.h"
#include "platform/template/Template.h"

namespace platform {

static const ComponentType<AudioSource> s_audioSourceType;

AudioSource::~AudioSource() { Stop(); }

void AudioSource::SetClip(const Ref<AudioClip>& clip) {
    if (clip == _clip) return;
    if (_voice) _voice->isEnded = true;
    _voice = nullptr;
    _startTime = 0;
    _clip = clip;
}

void AudioSource::SetOutputGroup(Ptr<AudioMixerGroup> group) { _group = std::move(group); }

void AudioSource::SetVolume(float volume) {
    _volume = std::clamp(volume, 0.0f, 1.0f);
    Apply();
}
void AudioSource::SetPitch(float pitch) {
    _pitch = pitch;
    Apply();
}
void AudioSource::SetPriority(int priority) {
    _priority = std::clamp(priority, 0, 256);
    Apply();
}
void AudioSource::SetMuted(bool muted) {
    _isMuted = muted;
    Apply();
}
void AudioSource::SetLooping(bool looping) {
    _isLooping = looping;
    Apply();
}

void AudioSource::SetLoopRange(float from, float to) {
    _loopFrom = from;
    _loopTo = to;
    Apply();
}

void AudioSource::Apply() {
    const auto apply = [&](AudioVoice& voice, float scale) {
        voice.volume = _isMuted ? 0 : _volume * scale;
        voice.pitch = _pitch;
        voice.priority = _priority;
        voice.isPaused = _isPaused;
    };
    if (_voice) {
        apply(*_voice, 1);
        _voice->loopFrom = double(_loopFrom) * _voice->samples->rate;
        _voice->loopTo = double(_loopTo) * _voice->samples->rate;
        _voice->isLooping = _isLooping;
    }
    std::erase_if(_shots, [](const Shot& shot) { return shot.voice->isEnded.load(); });
    for (const auto& [voice, scale] : _shots) apply(*voice, scale);
}

float AudioSource::Time() const {
    if (!_voice) return _startTime;
    return float(_voice->place / _voice->samples->rate);
}

void AudioSource::SetTime(float seconds) {
    const float end = _clip ? _clip->Length() : 0;
    seconds = std::clamp(seconds, 0.0f, end);
    if (_voice && !_voice->isEnded) {
        _voice->place = double(seconds) * _voice->samples->rate;
    } else {
        _voice = nullptr;
        _startTime = seconds;
    }
}

bool AudioSource::IsPlaying() const {
    if (_isPaused) return false;
    if (_voice && !_voice->isEnded) return true;
    return std::ranges::any_of(_shots, [](const Shot& shot) { return !shot.voice->isEnded; });
}

std::shared_ptr<AudioVoice> AudioSource::Begin(const AudioClip& clip, float volumeScale, double place) {
    auto voice = std::make_shared<AudioVoice>();
    voice->samples = clip.Samples();
    if (_group) voice->group = _group->Level();
    voice->place = place;
    voice->volume = _isMuted ? 0 : _volume * volumeScale;
    voice->pitch = _pitch;
    voice->priority = _priority;
    AudioOutput::Play(voice);
    return voice;
}

void AudioSource::Play() {
    if (!IsActiveAndEnabled()) return Log::Warning("The audio source " + Name() + " is off and can't play.");
    if (_voice) _voice->isEnded = true;
    _voice = nullptr;
    _isPaused = false;
    if (_clip) {
        _voice = Begin(*_clip, 1, double(_startTime) * _clip->Samples()->rate);
    }
    _startTime = 0;
    Apply();
}

void AudioSource::Stop() {
    if (_voice) _voice->isEnded = true;
    for (const auto& shot : _shots) shot.voice->isEnded = true;
    _voice = nullptr;
    _shots.clear();
    _startTime = 0;
    _isPaused = false;
}

void AudioSource::Pause() {
    if (!IsPlaying()) return;
    _isPaused = true;
    Apply();
}

void AudioSource::UnPause() {
    _isPaused = false;
    Apply();
}

void AudioSource::PlayOneShot(const Ref<AudioClip>& clip, float volumeScale) {
    if (!clip) return Log::Warning("The audio source " + Name() + " was told to play no clip.");
    if (!IsActiveAndEnabled()) return Log::Warning("The audio source " + Name() + " is off and can't play.");
    _shots.push_back({Begin(*clip, volumeScale, 0), volumeScale});
    Apply();
}

void AudioSource::CopyState(const Component& original) {
    const auto& source = static_cast<const AudioSource&>(original);
    _clip = source._clip;
    _group = source._group;
    _volume = source._volume;
    _pitch = source._pitch;
    _priority = source._priority;
    _isMuted = source._isMuted;
    _isLooping = source._isLooping;
    _loopFrom = source._loopFrom;
    _loopTo = source._loopTo;
    _playsOnStart = source._playsOnStart;
}

void AudioSource::OnEnabled() {
    if (_playsOnStart) Play();
}
void AudioSource::OnDisabled() { Stop(); }

}  // namespace platform
