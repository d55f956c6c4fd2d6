/*
 * Lets callers read and set four volumes, a master and one each for voice, music and effects,
 * without knowing what stores or applies them.
 */
#pragma once

namespace game::ui {

// From 0 to 1.
struct IAudioVolumeControl {
    virtual ~IAudioVolumeControl() = default;
    virtual float MasterVolume() const = 0;
    virtual float VoiceVolume() const = 0;
    virtual float BgmVolume() const = 0;
    virtual float SeVolume() const = 0;
    virtual void SetMasterVolume(float volume) = 0;  // of music and effects
    virtual void SetVoiceVolume(float volume) = 0;
    virtual void SetBgmVolume(float volume) = 0;
    virtual void SetSeVolume(float volume) = 0;
};

}  // namespace game::ui
