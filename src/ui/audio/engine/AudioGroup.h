#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/audio/AudioMixer.h"
#include "platform/audio/AudioSource.h"
#include "ui/audio/engine/AudioTrackInfo.h"

namespace game::ui {

// What sources are copied from, and where they sound.
struct AudioSourceSettings {
    Ptr<platform::AudioSource> AudioSource;
    Ptr<platform::AudioMixerGroup> AudioMixerGroup;
};

// The alternatives of one lane of a channel; there is always one.
struct AudioChannelSourceSettings {
    std::vector<AudioSourceSettings> AudioSourceSettings;
    int CurrentAudioSettingsIndex = 0;

    const ui::AudioSourceSettings& CurrentAudioSourceSettings() const {
        return AudioSourceSettings.at(CurrentAudioSettingsIndex);
    }
    int NextCurrentAudioSettingsIndex() const {
        return (CurrentAudioSettingsIndex + 1) % static_cast<int>(AudioSourceSettings.size());
    }
    const ui::AudioSourceSettings& NextAudioSourceSettings() const {
        return AudioSourceSettings.at(NextCurrentAudioSettingsIndex());
    }
    int ShiftAudioSettingsIndex() { return CurrentAudioSettingsIndex = NextCurrentAudioSettingsIndex(); }
};

// A channel with its lanes.
struct AudioGroup {
    ui::AudioChannel AudioChannel = ui::AudioChannel::BGM;
    std::vector<AudioChannelSourceSettings> AudioChannelSourceSettings;

    std::vector<AudioSourceSettings> GetAudioSourceSettings() const;  // those with a source to copy
    std::vector<AudioSourceSettings> GetAudioSourceSettings(int channelIndex) const;
};

}  // namespace game::ui
