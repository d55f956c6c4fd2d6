#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "ui/audio/engine/AudioCoordinators.h"
#include "ui/audio/engine/AudioTrackAudioSourceContainer.h"

namespace game::ui {

// One voice of a description, free or sounding.
struct AudioUnrestrictedOneShotData {
    static constexpr int OutOfReductionStockIndex = -1;

    int Index = 0;
    float Volume = 0;
    float CurrentTime = 0;                            // seconds until it is free
    int AttenuationIndex = OutOfReductionStockIndex;  // the reduction slot that it holds
};

// The voices of a description. Its values are those of its first one-shot.
struct AudioUnrestrictedOneShotAudioClipData {
    AudioUnrestrictedOneShotAudioClipData(AudioChannel audioChannel, std::string name, int maxPolyphony,
                                          float audioTrackInfoVolume, float initialVolume,
                                          bool isVolumeAttenuation);

    // The factor from voice to voice with which all of them together weigh 1 / initialVolume.
    static float GetAttenuated(int maxNum, float initialVolume);
    static float NewtonMethod(const std::function<float(float)>& f,
                              const std::function<float(float)>& derivative, float initX, int maxLoop);

    std::string Name;
    ui::AudioChannel AudioChannel;
    int MaxPolyphony;
    float Volume;
    float Attenuation;
    std::vector<AudioUnrestrictedOneShotData> OneShotPlayingDataList;
    std::map<int, AudioUnrestrictedOneShotData> OneShotStockDataList;  // free ones, the lowest index first
};

// One play over whatever the source already plays.
struct AudioUnrestrictedOneShot {
    Ptr<ui::AudioTrackInfo> AudioTrackInfo;
    Ptr<platform::AudioSource> AudioSource;
    AudioUnrestrictedOneShotData UnrestrictedOneShotData;
    int ChannelIndex;
    AudioStateCallback OnStateChanged;

    void Play() const;
};

// Sounds that may overlap. The more of them there are, the softer each further one; nobody tells when they
// end, so their time is counted.
class AudioUnrestrictedOneShotCoordinator final : public Object, private EndingAudioPart {
public:
    static constexpr float MaxVolumeReductionFactor = 0.4f;
    static constexpr int MaxSimultaneousReductions = 50;
    static constexpr int OneShotMaxPolyphony = 10;  // of a description without a limit of its own
    static constexpr float OneShotInitialVolume = 0.6f;

    AudioUnrestrictedOneShotCoordinator(Ptr<AudioTrackAudioSourceContainer> audioSourceContainer,
                                        Ptr<AudioMuteCoordinator> audioMuteCoordinator,
                                        Ptr<AudioPitchCoordinator> audioPitchCoordinator);
    ~AudioUnrestrictedOneShotCoordinator() override;

    // None when all voices of the description sound.
    std::optional<AudioUnrestrictedOneShot> CreateAudioOneShot(const Ptr<AudioTrackInfo>& info,
                                                               const Ptr<AudioSource>& original,
                                                               int channelIndex);
    std::optional<AudioUnrestrictedOneShotData> ProcessAndRegisterOneShotData(const AudioTrackInfo& info);
    void Mute(bool mute);
    void Mute(AudioChannel channel, bool mute);
    void ScheduleProcess(float deltaTime);
    void Dispose();

    AudioStateCallback OnStateChanged;

private:
    void CreateAttenuationList();
    AudioUnrestrictedOneShotAudioClipData& GetOrCreate(const AudioTrackInfo& info);

    std::vector<AudioUnrestrictedOneShotAudioClipData> _audioClipData;
    std::map<int, float> _volumeReductionStock;                                 // factors of the free slots
    std::map<std::pair<AudioChannel, int>, Ptr<AudioSource>> _audioSourcePool;  // one for each lane
    Ptr<AudioTrackAudioSourceContainer> _audioSourceContainer;
    Ptr<AudioMuteCoordinator> _audioMuteCoordinator;
    Ptr<AudioPitchCoordinator> _audioPitchCoordinator;
};

}  // namespace game::ui
