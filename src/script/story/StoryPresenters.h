#pragma once

#include <functional>
#include <string>

#include "framework/Platform.h"
#include "platform/task/Task.h"

// Through which a story shows itself. A scene may lack any of these. Times are in seconds.
namespace game::script {

struct IMessagePresenter {
    virtual ~IMessagePresenter() = default;
    virtual void SetTokenName(const std::string& tokenName) = 0;  // who speaks
    virtual void AppendMessage(const std::string& message) = 0;
    virtual void ClearMessage() = 0;
    virtual bool IsTyping() const = 0;                           // not all letters are there yet
    virtual void AwaitClick(std::function<void()> clicked) = 0;  // the player sees it; none ends it
    virtual void SetMessageSpeedRate(float rate) = 0;

    virtual Task<> ShowMessage(float duration) = 0;
    virtual Task<> HideMessage(float duration) = 0;
    virtual void ChangeContext(int viewNumber) = 0;  // to another window
    // Begins a motion; one that is played once ends with it.
    virtual Task<> PlayAnimation(std::string name, bool oneshot) = 0;
    virtual Task<> StopAnimation() = 0;
};

enum class StorySound { Effect, Music, Surroundings, Voice };

// Sounds are played by the names under which they were registered; others are silent.
struct IAudioPlayer {
    virtual ~IAudioPlayer() = default;
    virtual void Register(StorySound kind, const std::string& id, const std::string& src) = 0;
    virtual void Play(StorySound kind, const std::string& id) = 0;
    virtual void Stop(StorySound kind) = 0;
};

// The camera.
struct IScenePresenter {
    virtual ~IScenePresenter() = default;
    virtual Task<> PlayCameraAnimation(std::string animationName, bool oneshot) = 0;
    virtual Task<> StopCameraAnimation() = 0;
};

}  // namespace game::script
