#pragma once

#include "framework/Platform.h"
#include "platform/content/DataAsset.h"
#include "platform/math/Rect.h"
#include "platform/math/Stored.h"
#include "platform/scene/Component.h"

namespace platform {
class RenderTexture;
class Sprite;
}  // namespace platform
namespace game::ui {
struct IJinglePlayer;
}

namespace game::screens {

// A picture of a film, over which the camera may move: parts of it, from 0 to 1 from its lower left.
struct VideoFrame {
    Ref<Sprite> picture;
    float seconds = 2;
    Rect from{0, 0, 1, 1}, to{0, 0, 1, 1};
    FIELDS(VideoFrame, picture, seconds, from, to)
};

// A film: its pictures, which run into each other, and its sound.
struct VideoClip final : DataAsset {
    Vector2 size{1080, 608};  // in pixels
    std::vector<VideoFrame> frames;
    float blend = 0.5f;  // for how many seconds two pictures are seen together
    std::string sound;   // address of a piece that plays once
    FIELDS(VideoClip, size, frames, blend, sound)
};

// Plays a film into a texture.
class VideoPlayer final : public Component {
public:
    ~VideoPlayer() override;
    void SetSound(Ptr<ui::IJinglePlayer> sound) { _sound = std::move(sound); }

    void Play(Ref<VideoClip> clip);
    void Stop();
    bool IsPlaying() const { return _isPlaying; }
    Ptr<RenderTexture> GetTexture() const { return _texture; }

protected:
    void OnUpdate() override;
    void OnDisabled() override { Stop(); }

private:
    void Draw();

    Ref<VideoClip> _clip;
    Ref<RenderTexture> _texture;
    Ptr<ui::IJinglePlayer> _sound;
    float _time = 0;
    bool _isPlaying = false;
};

}  // namespace game::screens
