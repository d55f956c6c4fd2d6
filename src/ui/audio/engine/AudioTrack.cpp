/*
 * Drives one sound source through the life of a track: start, loop, pause, fade and stop. State
 * changes go through SetState, which also tells OnStateChanged; only Dispose resets the state
 * silently. Once a frame ScheduleProcess compares the source's position with the last one in _time
 * to notice a loop or the end. Fades run beside this as tasks, ended by cancellation sources for
 * the track's life, the current play and the fade before a stop.
 */
#include "ui/audio/engine/AudioTrack.h"

#include <algorithm>

#include "platform/task/Waits.h"

namespace game::ui {

// The field is emptied before Cancel runs, so whatever the cancellation sets off already finds it
// empty. An empty source is skipped, which makes repeated calls harmless.
static void CancelAndForget(CancellationTokenSource& source) {
    const auto old = std::exchange(source, CancellationTokenSource(nullptr));
    if (old) old.Cancel();
}

// Each step is worked out from the start volume, not from the last step, so errors don't add up:
// from 0.8 to 0 over 1 s, 0.25 s gives 0.6. A duration of 0 skips the loop and sets the target at
// once.
Task<> Fader::VolumeFade(CancellationToken token, Ptr<AudioSource> source, float duration,
                         float targetVolume) {
    const float startVolume = source->Volume();
    for (float elapsed = 0; elapsed < duration;) {
        elapsed += Time::UnscaledDelta();
        // The source may have gone during the wait of the last round.
        if (!source) co_return;
        source->SetVolume(startVolume +
                          (targetVolume - startVolume) * std::clamp(elapsed / duration, 0.0f, 1.0f));
        co_await wait::Yield(LoopTiming::Update, token);
    }
    if (source) source->SetVolume(targetVolume);
}

AudioTrack::AudioTrack(Ptr<AudioTrackInfo> info, Ptr<AudioSource> source, int channelIndex)
    : EndingAudioPart("AudioTrack"),
      _audioTrackInfo(std::move(info)),
      _audioSource(std::move(source)),
      _channelIndex(channelIndex) {
    _audioSource->SetClip(_audioTrackInfo->AudioClip);
    _audioSource->SetPitch(_audioTrackInfo->Pitch);
    _audioSource->SetVolume(_audioTrackInfo->Volume);
}

bool AudioTrack::HasEnded() const {
    return _audioTrackState == AudioTrackState::Stopped || _audioTrackState == AudioTrackState::Finished;
}

// An idle track with a silent source counts as finished too, so a new track has to be played
// before the coordinator's next step or it is removed. A paused one is kept by its state, whatever
// its source says.
bool AudioTrack::IsFinished() const {
    if (_audioTrackState == AudioTrackState::Playing || _audioTrackState == AudioTrackState::Paused)
        return false;
    return HasEnded() || !_audioSource || !_audioSource->IsPlaying();
}

void AudioTrack::SetState(AudioTrackState state) {
    _audioTrackState = state;
    // The callback is copied first, because a listener may dispose of this track, and that clears
    // OnStateChanged while it is still running.
    if (const auto told = OnStateChanged) told(_audioTrackInfo, state, _channelIndex);
}

void AudioTrack::Play() {
    if (Refuses()) return;
    const auto& info = *_audioTrackInfo;
    _audioSource->SetVolume(info.GetRandomVolume());
    _audioSource->SetPitch(info.GetRandomPitch());
    _audioSource->SetPriority(info.Priority);
    // A fade before a stop is linked to the old play; left running, it would stop the new one.
    CancelAndForget(_playCancellationTokenSource);
    _playCancellationTokenSource = CancellationTokenSource();

    // The source jumps by itself, exact to the sample.
    const bool hasIntro = info.LoopType == AudioTrackLoopType::LoopWithIntro;
    _audioSource->SetLooping(info.LoopType != AudioTrackLoopType::None);
    _audioSource->SetLoopRange(hasIntro ? info.LoopStartTime : 0, hasIntro ? info.LoopEndTime : 0);
    // With the time of an earlier play left here, the first step would see the position go
    // backwards and report a loop.
    _time = 0;
    _audioSource->Stop();
    _audioSource->SetTime(0);
    _audioSource->Play();
    SetState(AudioTrackState::Playing);
}

void AudioTrack::CancelStop() { CancelAndForget(_stopCancellationTokenSource); }

void AudioTrack::Stop(bool shouldStopImmediately) {
    if (Refuses()) return;
    if (!shouldStopImmediately) {
        // A second soft stop starts the fade again from the volume reached so far, instead of
        // running two fades at once.
        CancelStop();
        if (_audioTrackInfo->IsStopFadeOut && !HasEnded()) {
            _stopCancellationTokenSource = CancellationTokenSource();
            // Both a new play and CancelStop can end this fade.
            const auto linked = CancellationTokenSource::Linked(
                {_playCancellationTokenSource.Token(), _stopCancellationTokenSource.Token()});
            FadeOutAndStop(linked.Token()).Forget();
            return;
        }
    }
    _audioSource->Stop();
    SetState(AudioTrackState::Stopped);
}

// The state stays Playing during the fade, so ScheduleProcess goes on looping the track or
// finishes it.
Task<> AudioTrack::FadeOutAndStop(CancellationToken token) {
    // A cancelled fade must not stop the source, as the track is then meant to go on.
    if (co_await wait::IgnoringCancellation(Fade(token, _audioTrackInfo->StopFadeOutDuration, 0))) co_return;
    if (_audioSource) _audioSource->Stop();
    SetState(AudioTrackState::Stopped);
}

void AudioTrack::Pause() {
    if (Refuses() || HasEnded()) return;
    // Otherwise the fade would run on and stop the paused track.
    CancelStop();
    _audioSource->Pause();
    SetState(AudioTrackState::Paused);
}

void AudioTrack::UnPause() {
    if (Refuses() || HasEnded()) return;
    _audioSource->UnPause();
    SetState(AudioTrackState::Playing);
}

void AudioTrack::ScheduleProcess() {
    if (Refuses() || !IsPlaying()) return;
    const auto& info = *_audioTrackInfo;
    const float before = _time, length = info.ClipLength();
    // A source that fell silent by itself counts as being at the end of its clip.
    _time = _audioSource->IsPlaying() ? _audioSource->Time() : length;

    if (info.LoopType == AudioTrackLoopType::None) {
        if (_time < length) return;
        _audioSource->Stop();
        return SetState(AudioTrackState::Finished);
    }
    const bool hasIntro = info.LoopType == AudioTrackLoopType::LoopWithIntro;
    const bool hasReachedEnd = _time >= (hasIntro ? info.LoopEndTime : length);
    // In a loop from 4 s to 10 s, going from 9.98 to 4.01 is a jump back and counts as a loop,
    // while 5.00 to 5.02 is plain progress and returns here.
    if (!hasReachedEnd && _time >= before) return;
    SetState(AudioTrackState::Looped);
    if (hasReachedEnd) {  // a source that did not jump by itself
        _audioSource->Stop();
        _audioSource->SetTime(hasIntro ? info.LoopStartTime : 0);
        _audioSource->Play();
        // Without this, _time would still hold the end, and the next frame would report the same
        // loop again.
        _time = _audioSource->Time();
    }
    // Looped must not stay, since only a Playing track is stepped in the next frame.
    SetState(AudioTrackState::Playing);
}

Task<> AudioTrack::Fade(CancellationToken token, float duration, float targetVolume) {
    // Linked to the track's life, so that Dispose ends every fade.
    const auto linked = CancellationTokenSource::Linked({token, _cancellationTokenSource.Token()});
    co_await Fader::VolumeFade(linked.Token(), _audioSource, duration, targetVolume);
}
Task<> AudioTrack::FadeIn(CancellationToken token, float duration) {
    if (Refuses()) return {};
    const auto linked = CancellationTokenSource::Linked({token, _stopCancellationTokenSource.Token()});
    // The target is drawn anew and can differ from the volume that Play set.
    return Fade(linked.Token(), duration, _audioTrackInfo->GetRandomVolume());
}
Task<> AudioTrack::FadeOut(CancellationToken token, float duration) {
    if (Refuses()) return {};
    const auto linked = CancellationTokenSource::Linked({token, _stopCancellationTokenSource.Token()});
    return Fade(linked.Token(), duration, 0);
}

// One that has been stopped, or whose source has come to its end, goes on to its own end.
void AudioTrack::ReadSource() {
    if (Refuses() || !(IsPlaying() || _audioTrackState == AudioTrackState::Paused)) return;
    // A silent source leaves the state as it is, but listeners are told of it again.
    SetState(_audioSource->IsPlaying() ? AudioTrackState::Playing : _audioTrackState);
}

void AudioTrack::Dispose() {
    if (!End()) return;
    if (_audioSource) _audioSource->Stop();
    // Set directly, so that no listener hears of it.
    _audioTrackState = AudioTrackState::Idle;
    _cancellationTokenSource.Cancel();
    CancelAndForget(_playCancellationTokenSource);
    CancelStop();
    OnStateChanged = nullptr;
}

}  // namespace game::ui
