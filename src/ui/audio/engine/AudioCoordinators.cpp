/*
 * Reads and writes mixer parameters by name, and remembers mute flags by channel. A parameter is
 * named after its group plus the coordinator's suffix, such as MasterVolume. After Dispose,
 * setters log an error and change nothing, while getters log it and answer 1 or, for mutes, true.
 */
#include "ui/audio/engine/AudioCoordinators.h"

#include <algorithm>

#include "platform/task/Waits.h"

namespace game::ui {

static constexpr AudioChannel c_channels[] = {AudioChannel::BGM, AudioChannel::SE, AudioChannel::Voice};

float AudioMixerParameter::Get() const {
    if (Refuses()) return 1;
    // A parameter without a value counts as 0 in mixer units, which for volume reads as (0 + 80) /
    // 100 = 0.8.
    return FromMixer(_audioMixer->GetFloat(std::string(MasterAudioChannelName) + _suffix).value_or(0));
}
void AudioMixerParameter::Set(float value) {
    if (!Refuses()) _audioMixer->SetFloat(std::string(MasterAudioChannelName) + _suffix, ToMixer(value));
}

float AudioMixerParameter::Get(AudioChannel channel) const {
    if (Refuses()) return 1;
    const auto groups = _audioMixer->FindMatchingGroups(EnumText(channel));
    if (groups.empty())
        throw InvalidOperationException("The mixer has no group for " + std::string(EnumText(channel)));
    // The mean is taken before conversion, for volume in decibels: groups at -20 and 0 give -10,
    // read as 0.7.
    float sum = 0;
    for (const auto& group : groups) sum += _audioMixer->GetFloat(group->Name() + _suffix).value_or(0);
    return FromMixer(sum / static_cast<float>(groups.size()));
}
void AudioMixerParameter::Set(AudioChannel channel, float value) {
    if (Refuses()) return;
    // Without a matching group this does nothing, whereas Get throws.
    for (const auto& group : _audioMixer->FindMatchingGroups(EnumText(channel)))
        _audioMixer->SetFloat(group->Name() + _suffix, ToMixer(value));
}

Task<> AudioMixerParameter::Reset(CancellationToken token) {
    if (Refuses()) co_return;
    _audioMixer->ClearFloat(std::string(MasterAudioChannelName) + _suffix);
    for (const auto channel : c_channels) {
        for (const auto& group : _audioMixer->FindMatchingGroups(EnumText(channel)))
            _audioMixer->ClearFloat(group->Name() + _suffix);
    }
    co_await wait::Yield(LoopTiming::Update, token);
}

void AudioMuteCoordinator::Mute(bool mute) {
    if (!Refuses()) std::ranges::fill(_mutes, mute);
}
void AudioMuteCoordinator::Mute(AudioChannel channel, bool mute) {
    // The channel's number is the index, so channels must be numbered from 0 to 2.
    if (!Refuses()) _mutes[static_cast<int>(channel)] = mute;
}
bool AudioMuteCoordinator::IsMute(AudioChannel channel) const {
    return Refuses() || _mutes[static_cast<int>(channel)].value_or(false);
}
bool AudioMuteCoordinator::IsMute() const {
    if (Refuses()) return true;
    // With BGM mute and the others never set the answer is true; with nothing set it is false.
    const bool isAnySet = std::ranges::any_of(_mutes, [](const auto& mute) { return mute.has_value(); });
    return isAnySet && std::ranges::all_of(_mutes, [](const auto& mute) { return mute.value_or(true); });
}

}  // namespace game::ui
