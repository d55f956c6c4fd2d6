/*
 * Declares three services that a story's script and scene reach through interfaces: sounds, blurs
 * over the screen, and effects placed in the scene. They share no state with one another. What
 * they have started is tied to release handles, kept either in the service or by the caller.
 */
#pragma once

#include <map>

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/scene/Component.h"
#include "script/story/StoryPresenters.h"
#include "world/story/StoryScene.h"

namespace game::ui {
struct IBgmPlayer;
struct IPlaybackSeHandler;
struct ISystemSePlayer;
struct IUIBlur;
struct IUIPostProcessSourceLocker;
}  // namespace game::ui

namespace game::screens {

// The sounds of one story. At its end its surroundings are silent, and the music from before plays again. The
// game has no voices.
class StoryAudioPlayer final : public Object, public Implements<script::IAudioPlayer> {
public:
    StoryAudioPlayer(Ptr<ui::IBgmPlayer> bgmPlayer, Ptr<ui::ISystemSePlayer> sePlayer);

    // Starts nothing. A second source for the same kind and id replaces the first, and is heard
    // from the next Play on.
    void Register(script::StorySound kind, const std::string& id, const std::string& src) override {
        _sources[{kind, id}] = src;
    }
    Task<> Play(script::StorySound kind, const std::string& id) override;
    void Stop(script::StorySound kind) override;

private:
    void KeepFormerMusic();
    // Static, with parameters by value: the coroutine keeps its own copies across a wait and
    // doesn't rely on the player still being there.
    static Task<> PlayEffect(Ptr<ui::ISystemSePlayer> sePlayer, std::string cue);
    static Task<> Surround(Ptr<StoryAudioPlayer> self, Ptr<ui::ISystemSePlayer> sePlayer, std::string cue);

    Ptr<ui::IBgmPlayer> _bgmPlayer;
    Ptr<ui::ISystemSePlayer> _sePlayer;
    std::map<std::pair<script::StorySound, std::string>, std::string> _sources;
    // Null until the story first changes the music. Releasing it restores what played before.
    AutoReleaseHandle _formerMusic;
    std::vector<AutoReleaseHandle> _surroundings;
};

// "@UIBlur" and "@UIRadialBlur".
class AdvUIPostEffectPlayer final : public Object, public Implements<world::IUIPostEffectPlayer> {
public:
    AdvUIPostEffectPlayer(Ptr<ui::IUIBlur> blur, Ptr<ui::IUIPostProcessSourceLocker> locker)
        : _blur(std::move(blur)), _locker(std::move(locker)) {}
    // The blur lasts as long as the returned handle, so the caller has to keep it. Null means that
    // nothing was started.
    AutoReleaseHandle Play(const std::string& path, bool isDisableGlobalVolume) override;

private:
    Ptr<ui::IUIBlur> _blur;
    Ptr<ui::IUIPostProcessSourceLocker> _locker;
};

// Effects lie below its object, and end with it.
class RZEffectPresenter final : public Component, public Implements<world::IRZEffectPresenter> {
public:
    Ptr<SceneObject> Root() const override { return GetSceneObject(); }
    void Register(const std::string& path, Ptr<SceneObject> obj) override;
    void Unregister(const std::string& path) override;
    void RegisterEffect(const std::string& path, AutoReleaseHandle disposable) override;
    void UnregisterEffect(const std::string& path) override { _handles.erase(path); }
    Ptr<ui::EffectSequencePlayer> GetEffectSequencePlayer(const std::string& path) override;

protected:
    // The handles know nothing of the scene's hierarchy, so they are dropped here. The objects in
    // the other map need no such step.
    void OnDestroyed() override { _handles.clear(); }

private:
    // Separate from the handles below: one path may stand in both maps, and removing it from one
    // leaves the other as it was.
    std::map<std::string, Ptr<SceneObject>> _effects;
    std::map<std::string, AutoReleaseHandle> _handles;
};

}  // namespace game::screens
