#pragma once

#include <memory>
#include <vector>

#include "platform/scene/Component.h"

namespace platform {

class AudioClip;
class AudioMixerGroup;
struct AudioVoice;

// Plays one clip, and single shots over it.
class AudioSource final : public Component {
public:
    ~AudioSource() override;

    Ptr<AudioClip> Clip() const { return _clip; }
    void SetClip(const Ref<AudioClip>& clip);         // stops the one before
    void SetOutputGroup(Ptr<AudioMixerGroup> group);  // holds from the next play on

    float Volume() const { return _volume; }
    void SetVolume(float volume);  // 0 to 1
    float Pitch() const { return _pitch; }
    void SetPitch(float pitch);
    int Priority() const { return _priority; }
    void SetPriority(int priority);  // 0 to 256, 0 is heard first
    bool IsMuted() const { return _isMuted; }
    void SetMuted(bool muted);
    bool IsLooping() const { return _isLooping; }
    void SetLooping(bool looping);
    // In seconds. A loop from 0 to 0 is the whole clip; one that ends after the clip never comes round.
    void SetLoopRange(float from, float to);
    bool PlaysOnStart() const { return _playsOnStart; }
    void SetPlaysOnStart(bool plays) { _playsOnStart = plays; }

    // Seconds into the clip. Set on a stopped source, it is where the next play begins.
    float Time() const;
    void SetTime(float seconds);

    bool IsPlaying() const;  // the clip or a single shot; not while paused
    void Play();
    void Stop();
    void Pause();
    void UnPause();
    void PlayOneShot(const Ref<AudioClip>& clip, float volumeScale = 1);

    void CopyState(const Component& original) override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    struct Shot {
        std::shared_ptr<AudioVoice> voice;
        float scale;
    };

    std::shared_ptr<AudioVoice> Begin(const AudioClip& clip, float volumeScale, double place);
    void Apply();  // the settings, to all that plays

    Ref<AudioClip> _clip;
    Ptr<AudioMixerGroup> _group;
    std::shared_ptr<AudioVoice> _voice;  // of the clip while it plays
    std::vector<Shot> _shots;
    float _volume = 1;
    float _pitch = 1;
    float _startTime = 0;
    float _loopFrom = 0;
    float _loopTo = 0;
    int _priority = 128;
    bool _isMuted = false;
    bool _isLooping = false;
    bool _isPaused = false;
    bool _playsOnStart = false;
};

}  // namespace platform
