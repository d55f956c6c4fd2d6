/*
 * Plays a clip's pictures into a texture and its sound through the jingle player. Play makes a
 * texture of the clip's size and draws the start; OnUpdate then adds the time passed and draws
 * again, until Draw finds the end and stops. The texture keeps its last picture.
 */
#include "screens/story/VideoPlayer.h"

#include "platform/draw/Painter.h"
#include "platform/draw/Sprite.h"
#include "platform/record/Records.h"
#include "platform/task/Time.h"
#include "platform/template/Template.h"
#include "ui/audio/AudioPlayers.h"

namespace game::screens {

RECORDS(VideoFrame, VideoClip)
static const DataAssetKind<VideoClip> s_videoClip;
static const ComponentType<VideoPlayer> s_videoPlayer;

VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::Play(Ref<VideoClip> clip) {
    // Comes before _clip changes, since Stop looks there for the sound to end.
    Stop();
    _clip = std::move(clip);
    _time = 0;
    _isPlaying = true;
    _texture =
        New<RenderTexture>(static_cast<int>(_clip->size.x), static_cast<int>(_clip->size.y), _clip->name);
    if (_sound && !_clip->sound.empty()) _sound->PlayJingle(_clip->sound);
    Draw();
}
void VideoPlayer::Stop() {
    // Returns before _clip is touched, so stopping twice or before the first Play does nothing.
    if (!std::exchange(_isPlaying, false)) return;
    if (_sound && !_clip->sound.empty()) _sound->StopJingle();
}
void VideoPlayer::OnUpdate() {
    if (!_isPlaying) return;
    _time += Time::Delta();
    Draw();
}

void VideoPlayer::Draw() {
    Painter painter(*_texture);
    float start = 0;
    for (const auto& frame : _clip->frames) {
        const float age = _time - start;
        const bool isFirst = start == 0;
        start += frame.seconds;
        // A picture stays for the blend after its own time. With 2 seconds and a blend of 0.5, at
        // 2.25 the first is still drawn and the second lies over it at half strength.
        if (age < 0 || age >= frame.seconds + _clip->blend) continue;
        const float way = age / (frame.seconds + _clip->blend);
        const auto between = [way](float from, float to) { return Maths::Lerp(from, to, way); };
        const Rect seen{between(frame.from.x, frame.to.x), between(frame.from.y, frame.to.y),
                        between(frame.from.width, frame.to.width),
                        between(frame.from.height, frame.to.height)};
        const float alpha = isFirst || _clip->blend <= 0 ? 1 : Maths::Clamp01(age / _clip->blend);
        // The part seen counts from below, the drawn one from above: y 0.1 and height 0.3 give
        // 0.6.
        if (frame.picture)
            painter.DrawTexture(*frame.picture->GetTexture(), Rect::From({}, _clip->size),
                                {seen.x, 1 - seen.y - seen.height, seen.width, seen.height},
                                Color::White.WithAlpha(alpha));
    }
    // By now start is the sum of all seconds, so a clip without frames stops at once.
    if (_time >= start) Stop();
}

}  // namespace game::screens
