/*
 * Gives a running story its sounds, screen blurs and scene effects. Sources and effects are
 * registered under a name first, then played or looked up by it. Whatever lasts beyond a call is
 * held as a release handle, so ending it means dropping the handle, whether by a stop, by a
 * replacement or with its owner.
 */
#include "screens/worldmap/StoryServices.h"

#include "framework/async/AsyncFlow.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "ui/audio/IBgmPlayer.h"
#include "ui/audio/SystemSePlayer.h"
#include "ui/effects/EffectSequencePlayer.h"
#include "ui/effects/PostEffectControllers.h"
#include "ui/effects/UIBlur.h"

namespace game::screens {

static const ComponentType<RZEffectPresenter> s_effectPresenter;

// ---- sounds

using script::StorySound;

StoryAudioPlayer::StoryAudioPlayer(Ptr<ui::IBgmPlayer> bgmPlayer, Ptr<ui::ISystemSePlayer> sePlayer)
    : _bgmPlayer(std::move(bgmPlayer)), _sePlayer(std::move(sePlayer)) {}

Task<> StoryAudioPlayer::Play(StorySound kind, const std::string& id) {
    const auto found = _sources.find({kind, id});
    // An unknown pair of kind and id is no error: the story gets a finished task and goes on.
    if (found == _sources.end()) return {};
    if (kind == StorySound::Music && _bgmPlayer) {
        // Must come before PlayBgm, or the story's own music would be remembered as the former
        // one.
        KeepFormerMusic();
        _bgmPlayer->PlayBgm(found->second);
    }
    if (kind == StorySound::Surroundings && _sePlayer)
        AsyncFlow::Run(Surround(this, _sePlayer, found->second));
    // Music and surroundings return a finished task, so the script doesn't wait for them. An
    // effect's task lasts as long as its sound: one of 1.5 seconds holds up an awaiting script for
    // 1.5 seconds.
    return kind == StorySound::Effect && _sePlayer ? PlayEffect(_sePlayer, found->second) : Task<>();
}
Task<> StoryAudioPlayer::PlayEffect(Ptr<ui::ISystemSePlayer> sePlayer, std::string cue) {
    const auto sound = co_await sePlayer->PlaySe(std::move(cue));
    co_await wait::Seconds(sound->Length());
}

void StoryAudioPlayer::Stop(StorySound kind) {
    if (kind == StorySound::Music && _bgmPlayer) {
        KeepFormerMusic();
        _bgmPlayer->StopBgm();
    }
    // Dropping the handles disposes the sounds.
    if (kind == StorySound::Surroundings) _surroundings.clear();
}

void StoryAudioPlayer::KeepFormerMusic() {
    // The first change of music alone is recorded. If A plays before the story and the story plays
    // B and then C, the handle still brings back A.
    if (_formerMusic) return;
    _formerMusic = OnRelease([player = _bgmPlayer, bgm = _bgmPlayer->GetCurrentBgm()] {
        if (!player) return;
        if (bgm.empty())
            player->StopBgm();
        else
            player->PlayBgm(bgm);
    });
}

Task<> StoryAudioPlayer::Surround(Ptr<StoryAudioPlayer> self, Ptr<ui::ISystemSePlayer> sePlayer,
                                  std::string cue) {
    const auto handler = co_await sePlayer->PlaySe(std::move(cue));
    auto sound = OnRelease([handler] { handler->Dispose(); });
    // The player may be gone once the sound has started. Then the handle stays in this function
    // and is released at its end, so the sound doesn't outlast the story.
    if (self) self->_surroundings.push_back(std::move(sound));
}

// ---- effects

AutoReleaseHandle AdvUIPostEffectPlayer::Play(const std::string& path, bool isDisableGlobalVolume) {
    if (!_blur || (path != "@UIBlur" && path != "@UIRadialBlur")) return nullptr;
    auto blur = path == "@UIBlur" ? _blur->PlayUIBlur(true) : _blur->PlayRadialUIBlur(true);
    if (!isDisableGlobalVolume || !_locker) return blur;
    // One handle for both, so the blur and the lock are held and given up together.
    return std::make_shared<AutoReleaseObjectBinder>(
        std::vector<AutoReleaseHandle>{std::move(blur), _locker->Lock()});
}

void RZEffectPresenter::Register(const std::string& path, Ptr<SceneObject> obj) {
    // Destroys the object that had this path before, so the new one must be a different object.
    Unregister(path);
    _effects[path] = std::move(obj);
}
void RZEffectPresenter::Unregister(const std::string& path) {
    if (const auto effect = _effects.extract(path)) Destroy(effect.mapped());
}
void RZEffectPresenter::RegisterEffect(const std::string& path, AutoReleaseHandle disposable) {
    // A null handle is ignored and leaves the former one in place. Any other replaces it, which
    // releases the caller's hold on the former effect.
    if (disposable) _handles[path] = std::move(disposable);
}
Ptr<ui::EffectSequencePlayer> RZEffectPresenter::GetEffectSequencePlayer(const std::string& path) {
    const auto found = _effects.find(path);
    // The entry can outlive its object, so the pointer is tested as well as the path.
    return found == _effects.end() || !found->second
               ? nullptr
               : found->second->GetComponentInChildren<ui::EffectSequencePlayer>(true);
}

}  // namespace game::screens
