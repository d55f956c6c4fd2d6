#pragma once

#include <functional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Color.h"
#include "platform/math/Vector2.h"
#include "platform/task/Task.h"
#include "script/story/MessageMarkup.h"

namespace platform {
class Sprite;
}

// Through which a story shows itself. A scene may lack any of these. Times are in seconds of the story's
// clock, and each task ends with its motion. Coordinates on the stage run from -1 to 1 across it and from 0
// to 1 up.
namespace game::script {

struct IMessagePresenter {
    virtual ~IMessagePresenter() = default;
    virtual void SetTokenName(const std::string& tokenName) = 0;          // who speaks
    virtual MessageChunks AppendMessage(const std::string& message) = 0;  // what came of its markup
    virtual void ClearMessage() = 0;
    virtual bool IsTyping() const = 0;                           // not all letters are there yet
    virtual void AwaitClick(std::function<void()> clicked) = 0;  // the player sees it; none ends it
    virtual void SetMessageSpeedRate(float rate) = 0;
    virtual void SetFont(const MessageChunkFontData& font) = 0;  // of texts that come from now on
    virtual void ResetFont() = 0;

    virtual Task<> ShowMessage(float duration) = 0;
    virtual Task<> HideMessage(float duration) = 0;
    virtual bool ChangeContext(int viewNumber) = 0;  // false for the window that is in use already
    // Begins a motion; one that is played once ends with it.
    virtual Task<> PlayAnimation(std::string name, bool oneshot) = 0;
    virtual Task<> StopAnimation() = 0;
};

enum class StorySound { Effect, Music, Surroundings, Voice };

// Sounds are played by the names under which they were registered; others are silent.
struct IAudioPlayer {
    virtual ~IAudioPlayer() = default;
    virtual void Register(StorySound kind, const std::string& id, const std::string& src) = 0;
    virtual Task<> Play(StorySound kind, const std::string& id) = 0;  // ends with an effect, else at once
    virtual void Stop(StorySound kind) = 0;
};

// Who stands on the stage. Whoever isn't there is left alone, with a warning.
struct IActorPresenter {
    virtual ~IActorPresenter() = default;
    virtual void RegisterNewActor(const std::string& id, const std::string& src) = 0;
    virtual Task<> ShowActor(std::string id, Vector2 coord, float duration) = 0;
    virtual Task<> HideActor(std::string id, float duration) = 0;
    virtual Task<> MoveActor(std::string id, Vector2 coord, float duration) = 0;
    virtual Task<> RotateActor(std::string id, float rotation, float duration) = 0;  // in degrees
    virtual Task<> ScaleActor(std::string id, float scale, float duration) = 0;
    virtual Task<> PlayEmoIcon(std::string id, std::string emo, std::string pos, bool oneshot) = 0;
    virtual Task<> StopEmoIcon(std::string id) = 0;
    virtual Task<> PlayAnimation(std::string id, std::string animationName, bool oneshot) = 0;
    virtual Task<> StopAnimation(std::string id) = 0;
    virtual void SetEffect(const std::string& id, const std::string& effectName) = 0;
    virtual void SetFace(const std::string& id, const std::string& face) = 0;
    virtual void SetFocus(const std::vector<std::string>& ids) = 0;  // the others stand in the shade
    virtual void HighlightAll() = 0;
};

// The place behind the actors, and the camera.
struct IScenePresenter {
    virtual ~IScenePresenter() = default;
    virtual void RegisterNewBackground(const std::string& id, const std::string& src) = 0;
    virtual Task<> ShowBackground(std::string id, float duration) = 0;
    virtual Task<> HideBackground(float duration) = 0;
    virtual Vector2 GetCoordinateByName(const std::string& name) const = 0;
    virtual Task<> PlayCameraAnimation(std::string animationName, bool oneshot) = 0;
    virtual Task<> StopCameraAnimation() = 0;
    virtual Task<> MoveCamera(Vector2 coord, float duration) = 0;
};

// The pictures that lie over a story.
struct IImageContainer {
    virtual ~IImageContainer() = default;
    std::function<void()> OnDestroyAction;
};
struct IImagePresenter {
    virtual ~IImagePresenter() = default;
    // Hidden until it is shown.
    virtual void RegisterNewImage(const std::string& id, const std::string& src) = 0;
    virtual void RegisterNewImage(const std::string& id, Ref<Sprite> image,
                                  std::function<void()> completion) = 0;
    virtual Task<> ShowImage(std::string id, Vector2 coord, float duration) = 0;
    virtual Task<> HideImage(std::string id, float duration) = 0;
    virtual Task<> MoveImage(std::string id, Vector2 coord, float duration) = 0;
    virtual Ptr<IImageContainer> GetImageContainer(const std::string& id) = 0;
};

// Covers what lies below: the layer "graphics" is the stage without its words, any other is all of the
// screen.
struct IScreenEffectPresenter {
    virtual ~IScreenEffectPresenter() = default;
    virtual Task<> Mask(std::string layer, Color color, float duration) = 0;
    virtual Task<> Unmask(std::string layer, float duration) = 0;
};

struct SelectOption {
    std::string displayText, targetLabel;
};
struct ISelectionPresenter {
    virtual ~ISelectionPresenter() = default;
    virtual void AddOption(SelectOption option) = 0;
    virtual Task<SelectOption> ShowOptions() = 0;  // what the player chooses of all that were added
};

struct IVideoPresenter {
    virtual ~IVideoPresenter() = default;
    virtual void AddVideoSource(const std::string& id, const std::string& src) = 0;
    virtual Task<> Play(std::string id) = 0;  // to its end
    virtual Task<> Stop() = 0;
};

}  // namespace game::script
