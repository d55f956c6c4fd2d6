/*
 * Turns cue names into tracks on the lanes of the audio engine. Music and jingle requests are
 * coroutines that find or load a cue sheet, draw its tracks and replace what their lane plays; a
 * newer request cancels the older one through its token source. Sound effects come from a single
 * sheet that is loaded on enabling, and they wait while that load runs. Effects that loop sit in a
 * list that the update walks through, starting a new pass when the last one has ended.
 */
#include "ui/audio/AudioManager.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "assets/loader/ResourceLoader.h"
#include "framework/settings/Credentials.h"
#include "platform/file/Path.h"
#include "platform/log/Log.h"
#include "platform/scene/EngineScene.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "ui/audio/HeardTaps.h"
#include "ui/audio/InValidSystemSePlayer.h"
#include "ui/audio/LoadedCueSheets.h"
#include "ui/audio/engine/AudioPlayableEngine.h"

namespace game::ui {

static const Template<AudioManager> s_audioManager{"Prefabs/Audio/AudioManager"};

Ptr<AudioManager> AudioManager::s_instance;

const PlaybackSeHandlerRef& EmptyPlaybackSeHandler::Shared() {
    static const PlaybackSeHandlerRef shared = std::make_shared<EmptyPlaybackSeHandler>();
    return shared;
}

// The game is as good without the sound. A tune that another one replaces before it has come is no fault.
static void Swallow(const std::exception_ptr& failure) {
    const auto text =
        "Audio系のためエラーを握りつぶしました。" + LogEntry{LogType::Exception, {}, {}, failure}.Text();
    IsCancellation(failure) ? Log::Info(text) : Log::Warning(text);
}
static Task<> Guard(Task<> work) {
    // The failure is taken as a value and logged, so callers can forget the task without losing an
    // exception.
    if (const auto failure = co_await wait::Outcome(std::move(work))) Swallow(failure);
}

// The engine's level for a share of the full volume: 0.8 for all of it, and 0.1 less for each tenth.
static float LevelOf(float share) {
    if (share < std::numeric_limits<float>::min()) return 0;
    // The scale is logarithmic: a share of 0.01 has the logarithm -2 and gives 0.6. Shares above 1
    // rise past 0.8 until the clamp stops them at 1.
    return std::clamp(static_cast<float>(std::log10(static_cast<double>(share)) * 0.1 + 0.8), 0.0f, 1.0f);
}

// One pass of a cue's tracks, and the passes after it while it loops.
class AudioManager::PlaybackSEHandlerForAudioEngine final
    : public IPlaybackSeHandler,
      public std::enable_shared_from_this<PlaybackSEHandlerForAudioEngine> {
public:
    PlaybackSEHandlerForAudioEngine(Tracks tracks, Ptr<CueSheet> cueSheet, std::string cueName,
                                    Ptr<AudioManager> owner)
        : _playTracks(std::move(tracks)),
          _cueSheet(std::move(cueSheet)),
          _cueName(std::move(cueName)),
          _owner(std::move(owner)) {}

    // The tracks of a pass sound together, so the longest one decides; a missing track counts as
    // 0.
    float Length() const override {
        float length = 0;
        for (const auto& track : _playTracks) length = std::max(length, track ? track->ClipLength() : 0);
        return length;
    }
    // Runs at every update and does nothing while one of the tracks is still busy. The tracks are
    // drawn again for each pass, so a random cue may sound different the next time.
    void LoopReplay() override {
        if (!_owner || !_owner->_playableEngine || !_cueSheet) return;
        auto& engine = *_owner->_playableEngine;
        const bool isPlaying = std::ranges::any_of(_playTracks, [&](const Ptr<AudioTrackInfo>& track) {
            const auto state = engine.GetAudioTrackState(AudioChannel::SE, track->TrackName(), SeChannel);
            return state != AudioTrackState::Finished && state != AudioTrackState::Idle;
        });
        if (isPlaying) return;
        // This must come before the tracks are replaced, because it stops them by the names of the
        // old ones.
        StopTracks();
        _playTracks = _cueSheet->GetPlayTracks(_cueName);
        for (const auto& track : _playTracks) engine.Play(track, SeChannel);
    }
    void EndLoop() override {
        // shared_from_this needs a handler that a shared_ptr owns, which is how RequestSe makes
        // it.
        if (_owner) std::erase(_owner->_loopSEList, shared_from_this());
    }
    void Dispose() override {
        if (!_owner || !_owner->_playableEngine) return;
        StopTracks();
        EndLoop();
    }

private:
    void StopTracks() {
        for (const auto& track : _playTracks) {
            if (track) _owner->_playableEngine->Stop(AudioChannel::SE, track->TrackName(), SeChannel);
            // Once forgotten here, the same track can begin again within this frame; PlayOnce
            // would otherwise skip it.
            std::erase(_owner->_begun, track);
        }
    }

    Tracks _playTracks;
    Ptr<CueSheet> _cueSheet;
    std::string _cueName;
    Ptr<AudioManager> _owner;
};

AudioManager::AudioManager() = default;
AudioManager::~AudioManager() = default;

Ptr<ISystemSePlayer> AudioManager::SePlayer() {
    // The search serves callers that come before OnCreated has set the instance. What it finds is
    // kept until that manager is destroyed.
    if (!s_instance) s_instance = FindFirst<AudioManager>();
    if (s_instance) return s_instance;
    static const auto* silent = new Ref<InValidSystemSePlayer>(New<InValidSystemSePlayer>());
    return *silent;
}

uint64_t AudioManager::DecryptKey() {
    const std::string text = Credentials::Sound_Parameter_Data();
    uint64_t key = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
    // The whole text must be a decimal number that fits into 64 bits. "12a" stops at the letter
    // and gives 0, and so does a number that overflows.
    return error == std::errc() && end == text.data() + text.size() ? key : 0;
}

void AudioManager::OnCreated() {
    s_instance = this;
    ServiceLocator<ISystemSePlayer>::Bind(this);
    _loadedCueSheets = std::make_unique<LoadedCueSheets>();
    _playableEngine = _audioPlayableEngine;
}
void AudioManager::OnEnabled() { Guard(LoadSeCueSheet()).Forget(); }
void AudioManager::OnDisabled() {
    for (auto* source : {&_bgmTokenSource, &_jingleTokenSource}) {
        // The source is swapped for an empty one before it is cancelled, so code that the
        // cancellation resumes doesn't meet the old one. Only requests under way end here; the
        // engine isn't told to stop what it plays.
        const auto old = std::exchange(*source, CancellationTokenSource(nullptr));
        if (old) old.Cancel();
    }
}
void AudioManager::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    ServiceLocator<ISystemSePlayer>::Unbind(this);
    // The loops go before the sheets from which they draw their tracks.
    _loopSEList.clear();
    _loadedCueSheets->Dispose();
    // Another manager may have taken the place already, and its entry must stay.
    if (s_instance == this) s_instance = nullptr;
}

void AudioManager::OnUpdate() {
    // The copy keeps the walk valid, and the handlers alive, if the list changes meanwhile. Each
    // failure is caught by itself, so one broken loop doesn't hold up the others.
    for (const auto& handler : std::vector(_loopSEList)) {
        try {
            handler->LoopReplay();
        } catch (...) {
            Swallow(std::current_exception());
        }
    }
}

void AudioManager::Init(float bgmVolDef, float seVolDef, float voiceVolDef) {
    SetVoiceVolume(voiceVolDef);
    SetBgmVolume(bgmVolDef);
    SetSeVolume(seVolDef);
}

void AudioManager::SetMasterVolume(float volume) {
    _masterVol = volume;
    // The master volume is a factor in both channel levels, so both have to be sent to the engine
    // again.
    SetBgmVolume(_bgmVol);
    SetSeVolume(_seVol);
}
void AudioManager::SetBgmVolume(float volume) {
    _bgmVol = volume;
    if (_playableEngine)
        _playableEngine->SetVolume(AudioChannel::BGM, LevelOf(_masterVol * _bgmVol * _bgmVolRate));
}
void AudioManager::SetSeVolume(float volume) {
    _seVol = volume;
    if (_playableEngine) _playableEngine->SetVolume(AudioChannel::SE, LevelOf(_masterVol * _seVol));
}
void AudioManager::SetBgmVolumeScale(float rate) {
    _bgmVolRate = rate;
    SetBgmVolume(_bgmVol);
}

AutoReleaseHandle AudioManager::ReturnToBgm() {
    // The tune is noted now and not on release, so this has to be called before the music is
    // changed. The handle may outlive the manager, hence the test.
    return OnRelease([self = Ptr<AudioManager>(this), before = GetCurrentBgm()] {
        if (self) self->PlayBgm(before);
    });
}
AutoReleaseHandle AudioManager::DisposablePlayBgm(const std::string& bgm) {
    auto back = ReturnToBgm();
    PlayBgm(bgm);
    return back;
}
AutoReleaseHandle AudioManager::DisposableStopBgm() {
    auto back = ReturnToBgm();
    StopBgm();
    return back;
}

void AudioManager::PlayBgm(const std::string& bgm, bool resetBgmScale, bool) {
    Guard(RequestBgm(bgm, resetBgmScale)).Forget();
}
void AudioManager::StopBgm() {
    if (_bgmTokenSource) _bgmTokenSource.Cancel();  // what still loads doesn't begin afterwards
    _nextBgm.clear();
    if (_playableEngine) _playableEngine->Stop(AudioChannel::BGM, BgmChannel);
    // With the name left in place, RequestBgm would take the same tune for one that still plays
    // and return early.
    _bgmCueSheetName.clear();
}
void AudioManager::PlayJingle(const std::string& jingle) { Guard(RequestJingle(jingle)).Forget(); }
void AudioManager::StopJingle() {
    if (_jingleTokenSource) _jingleTokenSource.Cancel();
    if (_playableEngine) _playableEngine->Stop(AudioChannel::SE, JingleChannel);
}
// Jingles use the same channel but another lane, so they go on. Clearing the list lets a stopped
// sound begin again in the same frame.
void AudioManager::StopSe() {
    if (_playableEngine) _playableEngine->Stop(AudioChannel::SE, SeChannel);
    _begun.clear();
}

CancellationToken AudioManager::Renew(CancellationTokenSource& source) {
    if (source) source.Cancel();
    // Linked to the component's own token, so a request ends with the component as well as with
    // the next request.
    source = CancellationTokenSource::Linked({GetCancellationToken()});
    return source.Token();
}

Task<LoadedCueSheet*> AudioManager::FindSheet(std::string kind, std::string address,
                                              CancellationToken token) {
    // A sheet that is already loaded is returned without a wait. A failed load gives null, while a
    // cancelled one throws and so leaves the whole request.
    if (auto* known = _loadedCueSheets->GetCueSheet(address)) co_return known;
    auto loaded = co_await assets::ResourceLoader::GetAsset<CueSheet>(address, token);
    token.ThrowIfCancellationRequested();
    if (!loaded) {
        Log::Warning(kind + " " + address + " cannot be loaded");
        co_return nullptr;
    }
    co_return &_loadedCueSheets->AddCueSheet(address, std::move(loaded));
}

// A long sound is read while it plays.
static bool CanBegin(const std::vector<Ptr<AudioTrackInfo>>& tracks) {
    // Some known samples in each track are enough to start; missing tracks don't hold the others
    // back.
    return std::ranges::all_of(
        tracks, [](const auto& track) { return !track || track->AudioClip->Samples()->Known() > 0; });
}

Task<> AudioManager::RequestBgm(std::string bgm, bool resetBgmScale) {
    // A name without a folder returns before Renew, so it doesn't disturb a tune that is still
    // loading.
    if (Path::Folder(bgm).empty()) co_return;
    const auto token = Renew(_bgmTokenSource);
    _nextBgm = bgm;
    const auto end = OnRelease([&] {
        // A cancelled request leaves the name alone, because by then it may belong to the newer
        // request.
        if (!token.IsCancellationRequested()) _nextBgm.clear();
    });
    const auto* sheet = co_await FindSheet("bgm", bgm, token);
    // The tune that already plays isn't started again, and its volume scale stays as it is.
    if (!sheet || sheet->CueSheetName == _bgmCueSheetName) co_return;
    const auto tracks = sheet->CueSheet->GetPlayTracks(std::string(Path::FileName(bgm)));
    // Until then the old music goes on.
    if (!CanBegin(tracks)) co_await wait::Until([&] { return CanBegin(tracks); }, LoopTiming::Update, token);
    // A cue without tracks leaves the old music and its name in place; only the scale is reset.
    if (_playableEngine && !tracks.empty()) {
        _playableEngine->Stop(AudioChannel::BGM, BgmChannel);
        _bgmCueSheetName = sheet->CueSheetName;
        for (const auto& track : tracks) _playableEngine->Play(track, BgmChannel);
    }
    if (resetBgmScale) ResetBgmVolumeScale();
}

Task<> AudioManager::RequestJingle(std::string jingle) {
    // The renewal comes first here, so even a name without a folder cancels a jingle that is still
    // loading.
    const auto token = Renew(_jingleTokenSource);
    if (Path::Folder(jingle).empty()) co_return;
    const auto* sheet = co_await FindSheet("jingle", jingle, token);
    if (!sheet) co_return;
    const auto tracks = sheet->CueSheet->GetPlayTracks(std::string(Path::FileName(jingle)));
    if (!_playableEngine || tracks.empty()) co_return;
    _playableEngine->Stop(AudioChannel::SE, JingleChannel);
    for (const auto& track : tracks) _playableEngine->Play(track, JingleChannel);
}

Task<> AudioManager::LoadSeCueSheet() {
    const std::string address = _seCueSheetAddress;
    if (address.empty()) co_return;
    _isLoadingSeCueSheets = true;
    // The flag has to fall on every way out, failure and cancellation included, because RequestSe
    // waits for it.
    const auto finish = OnRelease([this] { _isLoadingSeCueSheets = false; });
    auto loaded = co_await assets::ResourceLoader::GetAsset<CueSheet>(address, GetCancellationToken());
    if (!IsAlive()) co_return;
    if (!loaded) co_return Log::Warning("se CueSheet " + address + " cannot be loaded");
    _loadedCueSheets->AddCueSheet(address, std::move(loaded));
    Log::Info("[AudioManager] Loaded SE CueSheet " + address);
}

Task<PlaybackSeHandlerRef> AudioManager::PlaySe(std::string cueName, SystemSePlayOption option) {
    // Noted before the request can wait or fail, so that HeardTaps::Follow can tell that a tap's
    // action asked for a sound of its own.
    HeardTaps::NoteSound();
    const auto request = RequestSe(std::move(cueName), option);
    // The outcome is awaited first, so GetResult is reached only after a success. Callers get a
    // usable handler either way.
    if (const auto failure = co_await wait::Outcome(wait::WithoutResult(request))) {
        Swallow(failure);
        co_return EmptyPlaybackSeHandler::Shared();
    }
    co_return request.GetResult();
}

// A button and what it does may ask for the same sound, and two may fall at the same moment: that would only
// be twice as loud.
void AudioManager::PlayOnce(const Ptr<AudioTrackInfo>& track) {
    // The first call in a new frame empties the list: with 41 stored and frame 42 running it is
    // cleared and 42 is stored, and a second call in frame 42 keeps it.
    if (std::exchange(_begunAt, Time::FrameCount()) != Time::FrameCount()) _begun.clear();
    if (std::ranges::find(_begun, track) != _begun.end()) return;
    _begun.push_back(track);
    _playableEngine->Play(track, SeChannel);
}

Task<PlaybackSeHandlerRef> AudioManager::RequestSe(std::string cueName, SystemSePlayOption option) {
    if (_isLoadingSeCueSheets) {
        co_await wait::While([this] { return _isLoadingSeCueSheets; }, LoopTiming::Update,
                             GetCancellationToken());
    }
    auto* sheet = _loadedCueSheets->GetCueSheet(_seCueSheetAddress);
    // A missing sheet or engine counts as a cue without tracks, which ends in the empty handler
    // below.
    const auto tracks = sheet && _playableEngine ? sheet->CueSheet->GetPlayTracks(cueName) : Tracks();
    if (tracks.empty()) co_return EmptyPlaybackSeHandler::Shared();
    for (const auto& track : tracks) PlayOnce(track);
    const auto handler =
        std::make_shared<PlaybackSEHandlerForAudioEngine>(tracks, sheet->CueSheet, cueName, this);
    // Only handlers in this list are replayed by OnUpdate; without the override the cue sounds for
    // one pass.
    if (option.OverrideLoopSetting && option.OverrideLoop) _loopSEList.push_back(handler);
    co_return handler;
}

}  // namespace game::ui
