/*
 * Lists the sources that can be copied, for one lane or, lane after lane, for the whole channel;
 * an unknown lane gives an empty list.
 */
#include "ui/audio/engine/AudioGroup.h"

namespace game::ui {

std::vector<AudioSourceSettings> AudioGroup::GetAudioSourceSettings() const {
    std::vector<AudioSourceSettings> all;
    for (int i = 0; i < static_cast<int>(AudioChannelSourceSettings.size()); ++i) {
        const auto lane = GetAudioSourceSettings(i);
        all.insert(all.end(), lane.begin(), lane.end());
    }
    return all;
}

std::vector<AudioSourceSettings> AudioGroup::GetAudioSourceSettings(int channelIndex) const {
    if (channelIndex < 0 || channelIndex >= static_cast<int>(AudioChannelSourceSettings.size())) return {};
    // This is a copy, so dropping entries without a source does not shift the lane's own list,
    // which its current index points into.
    auto usable = AudioChannelSourceSettings[channelIndex].AudioSourceSettings;
    std::erase_if(usable, [](const ui::AudioSourceSettings& settings) { return !settings.AudioSource; });
    return usable;
}

}  // namespace game::ui
