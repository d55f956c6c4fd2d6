#pragma once

#include <string>

namespace game::ui {

struct IAudioInitializer {
    virtual ~IAudioInitializer() = default;
    virtual void Init(float bgmVolDef, float seVolDef, float voiceVolDef) = 0;  // the player's settings
};

// Short pieces that play once, over the music. Their names are asset paths.
struct IJinglePlayer {
    virtual ~IJinglePlayer() = default;
    virtual void PlayJingle(const std::string& jingle) = 0;
    virtual void StopJingle() = 0;
};

// The game has no voices: only their volume is kept.
struct IVoicePlayer {
    virtual ~IVoicePlayer() = default;
    virtual void PlayVoice(const std::string& cueSheet, const std::string& cue) = 0;
    virtual void StopVoice() = 0;
    virtual void SetVoiceVolume(float volume) = 0;
};

}  // namespace game::ui
