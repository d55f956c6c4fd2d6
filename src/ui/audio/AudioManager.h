#pragma once

#include <memory>

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/audio/AudioPlayers.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/audio/engine/IAudioPlayableEngine.h"

namespace game::ui {

class AudioPlayableEngine;
class LoadedCueSheets;
struct LoadedCueSheet;
struct CueSheet;

// Plays music, jingles and the sounds of the screens by the names of their cues. No failure reaches a caller:
// the game goes on without the sound.
class AudioManager final : public CancellationComponent,
                           public Implements<IAudioInitializer, IBgmPlayer, ISystemSePlayer, IJinglePlayer,
                                             IVoicePlayer, IAudioVolumeControl> {
public:
    // Lanes of the engine's channels.
    static constexpr int BgmChannel = 0;
    static constexpr int SeChannel = 0;
    static constexpr int JingleChannel = 1;

    AudioManager();
    ~AudioManager() override;

    // For code that no container fills; without a manager it plays nothing.
    static Ptr<ISystemSePlayer> SePlayer();
    static uint64_t DecryptKey();  // of the settings; 0 without one

    void Init(float bgmVolDef, float seVolDef, float voiceVolDef) override;

    AutoReleaseHandle DisposablePlayBgm(const std::string& bgm) override;
    AutoReleaseHandle DisposableStopBgm() override;
    void PlayBgm(const std::string& bgm, bool resetBgmScale = true, bool isForcePlay = false) override;
    void StopBgm() override;
    std::string GetCurrentBgm() const override { return _nextBgm.empty() ? _bgmCueSheetName : _nextBgm; }
    void PlayJingle(const std::string& jingle) override;
    void StopJingle() override;

    using ISystemSePlayer::PlaySe;
    Task<PlaybackSeHandlerRef> PlaySe(std::string cueName, SystemSePlayOption option = {}) override;
    void StopSe() override;  // those that loop begin again

    void PlayVoice(const std::string&, const std::string&) override {}
    void StopVoice() override {}

    float MasterVolume() const override { return _masterVol; }
    float VoiceVolume() const override { return _voiceVol; }
    float BgmVolume() const override { return _bgmVol; }
    float SeVolume() const override { return _seVol; }
    void SetMasterVolume(float volume) override;
    void SetVoiceVolume(float volume) override { _voiceVol = volume; }
    void SetBgmVolume(float volume) override;
    void SetSeVolume(float volume) override;
    void SetBgmVolumeScale(float rate) override;
    void ResetBgmVolumeScale() override { SetBgmVolumeScale(1); }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;
    void OnDestroyed() override;

private:
    class PlaybackSEHandlerForAudioEngine;
    using Tracks = std::vector<Ptr<AudioTrackInfo>>;

    AutoReleaseHandle ReturnToBgm();  // the current one
    Task<> RequestBgm(std::string bgm, bool resetBgmScale);
    Task<> RequestJingle(std::string jingle);
    // The sheet of an address that ends in the cue's name. None when there is no such sheet.
    Task<LoadedCueSheet*> FindSheet(std::string kind, std::string address, CancellationToken token);
    Task<> LoadSeCueSheet();
    Task<PlaybackSeHandlerRef> RequestSe(std::string cueName, SystemSePlayOption option);
    void PlayOnce(const Ptr<AudioTrackInfo>& track);  // in a frame
    CancellationToken Renew(CancellationTokenSource& source);

    Serialized<AudioPlayableEngine> _audioPlayableEngine{"audioPlayableEngine"};
    Serialized<std::string> _seCueSheetAddress{"seCueSheetAddress", "Audio/SE/system_se"};
    Ptr<IAudioPlayableEngine> _playableEngine;
    std::vector<std::shared_ptr<PlaybackSEHandlerForAudioEngine>> _loopSEList;
    Tracks _begun;  // in the frame _begunAt
    int64_t _begunAt = 0;
    std::unique_ptr<LoadedCueSheets> _loadedCueSheets;
    std::string _bgmCueSheetName;  // of what plays now
    std::string _nextBgm;          // while it loads
    bool _isLoadingSeCueSheets = false;
    // As a new player's settings have them, which may be kept before Init() was called.
    float _masterVol = 1, _voiceVol = 1, _bgmVol = 0.5f, _seVol = 0.5f;
    float _bgmVolRate = 1;
    CancellationTokenSource _bgmTokenSource{nullptr}, _jingleTokenSource{nullptr};

    static Ptr<AudioManager> s_instance;
};

}  // namespace game::ui
