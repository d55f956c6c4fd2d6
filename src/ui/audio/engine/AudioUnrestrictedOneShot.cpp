/*
 * Plays one-shots over each other on one shared source per lane and lowers their volumes as more
 * sound together. Each clip has a stock of voices, and a reduction stock is shared by all clips.
 * CreateAudioOneShot takes a voice, and a reduction slot if one is left, and returns a shot that
 * the caller plays. ScheduleProcess counts the voices down and puts both back when their time is
 * up.
 */
#include "ui/audio/engine/AudioUnrestrictedOneShot.h"

#include <algorithm>
#include <cmath>

namespace game::ui {

AudioUnrestrictedOneShotAudioClipData::AudioUnrestrictedOneShotAudioClipData(
    ui::AudioChannel audioChannel, std::string name, int maxPolyphony, float audioTrackInfoVolume,
    float initialVolume, bool isVolumeAttenuation)
    : Name(std::move(name)),
      AudioChannel(audioChannel),
      MaxPolyphony(maxPolyphony),
      Volume(audioTrackInfoVolume),
      Attenuation(GetAttenuated(maxPolyphony, initialVolume)) {
    float volume = Volume;
    // With attenuation on, a Volume of 0.8 and a factor of 0.5, the voices get 0.8, 0.4, 0.2 and
    // so on; with it off, all get 0.8.
    for (int i = 0; i < MaxPolyphony; ++i) {
        OneShotStockDataList[i] = {i, volume};
        if (isVolumeAttenuation) volume *= Attenuation;
    }
}

// Finds the factor p for which 1 + p + ... + p^(n-1) equals 1 / initialVolume, so that n voices
// starting at initialVolume add up to 1. For two voices and 0.625, p is 0.6: 0.625 + 0.375 = 1.
float AudioUnrestrictedOneShotAudioClipData::GetAttenuated(int maxNum, float initialVolume) {
    if (maxNum <= 1) return 1;  // there is nothing to weigh
    const float n = static_cast<float>(maxNum);
    // The closed form of that sum divides by 1 - p, so it can't be evaluated at p = 1.
    const auto f = [=](float p) { return (1 - std::pow(p, n)) / (1 - p) - 1 / initialVolume; };
    const auto derivative = [=](float p) {
        return (1 - std::pow(p, n)) / ((1 - p) * (1 - p)) - n * std::pow(p, n - 1) / (1 - p);
    };
    return NewtonMethod(f, derivative, 0.9f, 100);
}

// Follows the slope to the zero of f. For two voices and 0.625, f(0.9) is 0.3 and the slope 1, so
// the next guess is 0.6, where f is 0. If maxLoop runs out first, the last guess is returned; the
// slope must not be 0 at any guess.
float AudioUnrestrictedOneShotAudioClipData::NewtonMethod(const std::function<float(float)>& f,
                                                          const std::function<float(float)>& derivative,
                                                          float initX, int maxLoop) {
    float x = initX;
    for (int i = 0; i < maxLoop; ++i) {
        const float y = f(x);
        if (std::abs(y) < 0.0001f) break;
        x -= y / derivative(x);
    }
    return x;
}

void AudioUnrestrictedOneShot::Play() const {
    const float volume = UnrestrictedOneShotData.Volume;
    // The random part shrinks with the voice: at 0.4 of a description's 0.8, a draw of 0.1 becomes
    // 0.05. CreateAudioOneShot has already refused a description volume of 0, which would divide
    // by zero here.
    const float spread = volume / AudioTrackInfo->Volume * AudioTrackInfo->GetRandomVolumeRange();
    float scale = volume + spread;
    if (scale < 0.1f) {
        scale = 0.1f;
    } else if (scale > volume) {
        scale = volume;
    }
    AudioSource->SetPriority(AudioTrackInfo->Priority);
    AudioSource->PlayOneShot(AudioTrackInfo->AudioClip, scale);
    if (OnStateChanged) OnStateChanged(AudioTrackInfo, AudioTrackState::Playing, ChannelIndex);
}

AudioUnrestrictedOneShotCoordinator::AudioUnrestrictedOneShotCoordinator(
    Ptr<AudioTrackAudioSourceContainer> audioSourceContainer, Ptr<AudioMuteCoordinator> audioMuteCoordinator,
    Ptr<AudioPitchCoordinator> audioPitchCoordinator)
    : EndingAudioPart("AudioUnrestrictedOneShotCoordinator"),
      _audioSourceContainer(std::move(audioSourceContainer)),
      _audioMuteCoordinator(std::move(audioMuteCoordinator)),
      _audioPitchCoordinator(std::move(audioPitchCoordinator)) {
    CreateAttenuationList();
}
AudioUnrestrictedOneShotCoordinator::~AudioUnrestrictedOneShotCoordinator() = default;

// Falls evenly from 1 at slot 0. If the lowest factor were 0.5 with 10 slots, slot 5 would give
// 0.75. The lowest factor itself is left for voices that get no slot.
static float ReductionFactor(int slot) {
    using Coordinator = AudioUnrestrictedOneShotCoordinator;
    return 1 - (1 - Coordinator::MaxVolumeReductionFactor) * static_cast<float>(slot) /
                   Coordinator::MaxSimultaneousReductions;
}

void AudioUnrestrictedOneShotCoordinator::CreateAttenuationList() {
    _volumeReductionStock.clear();
    for (int i = 0; i < MaxSimultaneousReductions; ++i) _volumeReductionStock[i] = ReductionFactor(i);
}

AudioUnrestrictedOneShotAudioClipData& AudioUnrestrictedOneShotCoordinator::GetOrCreate(
    const AudioTrackInfo& info) {
    // Found by name alone, so the limit, volume and attenuation of the first description seen
    // under a name stay in force until Dispose.
    const auto known =
        std::ranges::find(_audioClipData, info.name, &AudioUnrestrictedOneShotAudioClipData::Name);
    if (known != _audioClipData.end()) return *known;
    return _audioClipData.emplace_back(info.Channel, info.name,
                                       info.IsLimit ? info.LimitCount : OneShotMaxPolyphony, info.Volume,
                                       OneShotInitialVolume, info.IsVolumeAttenuation);
}

std::optional<AudioUnrestrictedOneShot> AudioUnrestrictedOneShotCoordinator::CreateAudioOneShot(
    const Ptr<AudioTrackInfo>& info, const Ptr<AudioSource>& original, int channelIndex) {
    if (Refuses() || info->Volume <= 0 || !info->AudioClip) return std::nullopt;
    auto& source = _audioSourcePool[{info->Channel, channelIndex}];
    // Rented once per lane and kept until Dispose, since all shots of the lane share it.
    if (!source) {
        source = _audioSourceContainer->RentOrCreate(original, info->Channel, channelIndex);
        if (!source) return std::nullopt;
        source->GetSceneObject()->SetName("oneshot_" + std::string(EnumText(info->Channel)) + "(" +
                                          std::to_string(channelIndex) + ")");
    }
    // Set for every shot, as the channel may have been muted since the last one.
    source->SetMuted(_audioMuteCoordinator->IsMute(info->Channel));
    // The voice counts as sounding from here on, whether or not the caller goes on to play the
    // shot.
    const auto voice = ProcessAndRegisterOneShotData(*info);
    if (!voice) return std::nullopt;
    return AudioUnrestrictedOneShot{info, source, *voice, channelIndex, OnStateChanged};
}

std::optional<AudioUnrestrictedOneShotData>
AudioUnrestrictedOneShotCoordinator::ProcessAndRegisterOneShotData(const AudioTrackInfo& info) {
    auto& data = GetOrCreate(info);
    // With every voice in use the new shot is dropped, and the older ones are left to play out.
    if (data.OneShotStockDataList.empty()) return std::nullopt;
    auto& voice = data.OneShotPlayingDataList.emplace_back(data.OneShotStockDataList.begin()->second);
    data.OneShotStockDataList.erase(data.OneShotStockDataList.begin());
    // Serves as the time left, which ScheduleProcess counts down.
    voice.CurrentTime = info.ClipLength();
    voice.AttenuationIndex = AudioUnrestrictedOneShotData::OutOfReductionStockIndex;

    float factor = MaxVolumeReductionFactor;
    if (!_volumeReductionStock.empty()) {
        const auto slot = _volumeReductionStock.begin();
        voice.AttenuationIndex = slot->first;
        factor = slot->second;
        _volumeReductionStock.erase(slot);
    }
    // The reduced volume goes only into the returned copy. The registered voice keeps its full
    // volume, so it returns to the stock unchanged.
    return AudioUnrestrictedOneShotData{voice.Index, voice.Volume * factor, voice.CurrentTime};
}

void AudioUnrestrictedOneShotCoordinator::ScheduleProcess(float deltaTime) {
    if (Refuses()) return;
    for (auto& data : _audioClipData) {
        if (data.OneShotPlayingDataList.empty()) continue;
        // A higher pitch plays the clip faster: at pitch 2, a frame of 0.02 s takes 0.04 s off the
        // time left.
        const float passed = _audioPitchCoordinator->Get(data.AudioChannel) * deltaTime;
        std::erase_if(data.OneShotPlayingDataList, [&](AudioUnrestrictedOneShotData& voice) {
            voice.CurrentTime -= passed;
            if (voice.CurrentTime > 0) return false;
            // Goes back under its own index, so each index keeps its volume.
            data.OneShotStockDataList[voice.Index] = voice;
            if (voice.AttenuationIndex >= 0)
                _volumeReductionStock[voice.AttenuationIndex] = ReductionFactor(voice.AttenuationIndex);
            return true;
        });
    }
}

void AudioUnrestrictedOneShotCoordinator::Mute(bool mute) {
    if (Refuses()) return;
    // Covers the sources rented so far; a lane opened later gets its setting in
    // CreateAudioOneShot.
    for (const auto& [lane, source] : _audioSourcePool) source->SetMuted(mute);
}
void AudioUnrestrictedOneShotCoordinator::Mute(AudioChannel channel, bool mute) {
    if (Refuses()) return;
    for (const auto& [lane, source] : _audioSourcePool) {
        if (lane.first == channel) source->SetMuted(mute);
    }
}

void AudioUnrestrictedOneShotCoordinator::Dispose() {
    if (!End()) return;
    // The container must not have ended yet, or Release only warns and doesn't take the sources
    // back.
    for (const auto& [lane, source] : std::exchange(_audioSourcePool, {}))
        _audioSourceContainer->Release(lane.first, lane.second, source);
    _volumeReductionStock.clear();
    _audioClipData.clear();
}

}  // namespace game::ui
