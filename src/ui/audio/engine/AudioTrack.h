#pragma once

#include "framework/Platform.h"
#include "platform/audio/AudioSource.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "ui/audio/engine/ApplicationLog.h"
#include "ui/audio/engine/AudioTrackInfo.h"

namespace game::ui {

struct Fader {
    // Changes a source's volume evenly, in real time.
    static Task<> VolumeFade(CancellationToken token, Ptr<AudioSource> source, float duration,
                             float targetVolume);
};

// One description playing on one source. It looks at its source once a frame: there are no callbacks for the
// end of a sound.
class AudioTrack final : public Object, private EndingAudioPart {
public:
    AudioTrack(Ptr<AudioTrackInfo> info, Ptr<AudioSource> source, int channelIndex);

    const Ptr<AudioTrackInfo>& Info() const { return _audioTrackInfo; }
    const Ptr<AudioSource>& Source() const { return _audioSource; }
    int ChannelIndex() const { return _channelIndex; }
    AudioTrackState State() const { return _audioTrackState; }
    float Time() const { return _time; }  // seconds, as of the last step
    float Volume() const { return _audioSource->Volume(); }
    void SetVolume(float volume) { _audioSource->SetVolume(volume); }
    bool IsPlaying() const { return _audioTrackState == AudioTrackState::Playing; }
    bool IsFinished() const;  // and can go

    void Play();
    void Stop(bool shouldStopImmediately = false);  // fades out first when its description says so
    void Pause();
    void UnPause();
    void ScheduleProcess();  // once a frame

    // Change the volume only: what has faded out plays on unheard.
    Task<> FadeIn(CancellationToken token, float duration);
    Task<> FadeOut(CancellationToken token, float duration);

    void HandleApplicationPause(bool pauseStatus) { ReadSource(); }
    void HandleApplicationFocus(bool hasFocus) { ReadSource(); }
    void Dispose();

    AudioStateCallback OnStateChanged;

private:
    bool HasEnded() const;  // stopped or finished: only a new play brings it back
    void SetState(AudioTrackState state);
    void ReadSource();
    void CancelStop();
    Task<> Fade(CancellationToken token, float duration, float targetVolume);
    Task<> FadeOutAndStop(CancellationToken token);

    Ptr<AudioTrackInfo> _audioTrackInfo;
    Ptr<AudioSource> _audioSource;
    int _channelIndex;
    AudioTrackState _audioTrackState = AudioTrackState::Idle;
    float _time = 0;
    CancellationTokenSource _cancellationTokenSource;  // of its life
    CancellationTokenSource _playCancellationTokenSource{nullptr};
    CancellationTokenSource _stopCancellationTokenSource{nullptr};  // of the fade before the stop
};

}  // namespace game::ui
