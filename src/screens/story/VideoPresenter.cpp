#include "screens/story/VideoPresenter.h"

#include "platform/draw/Texture.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "screens/story/AdvResourcesAssetSource.h"
#include "screens/story/VideoPlayer.h"
#include "script/story/StoryMotions.h"

namespace game::screens {

constexpr float c_fadeSeconds = 1;

static const ComponentType<VideoPresenter> s_videoPresenter;

Vector2 VideoPresenter::VerticalFitSize(Vector2 canvas, Vector2 video) {
    return {video.x * canvas.y / video.y, canvas.y};
}

Task<> VideoPresenter::Play(std::string id) {
    const auto clip = _videos.contains(id) ? _assetSource->GetFilm(_videos[id]) : nullptr;
    if (!clip) {
        Log::Warning("[video_play error]not registered id: " + id);
        co_return;
    }
    _current = id;
    _image->GetSceneObject()->SetActive(true);
    _image->SetColor(_inactiveColor);
    _image->GetRectangle()->SetSize(VerticalFitSize(RectangleOf(*this)->Size(), clip->size));
    _videoPlayer->Play(clip);
    _image->SetTexture(_videoPlayer->GetTexture());
    co_await TweenColor(Color::White, c_fadeSeconds);
    while (_videoPlayer && _videoPlayer->IsPlaying()) co_await wait::Yield();
    if (_image) _image->SetColor(Color::Black);
}

Task<> VideoPresenter::Stop() {
    if (std::exchange(_current, {}).empty()) co_return;
    co_await TweenColor(_inactiveColor, c_fadeSeconds);
    if (!_image) co_return;
    _image->SetTexture(nullptr);
    _image->GetSceneObject()->SetActive(false);
    _videoPlayer->Stop();
}

Task<> VideoPresenter::TweenColor(Color destination, float duration) {
    return wait::WithoutResult(script::Tweener::Of(*this)->Tween(
        "color", _image->GetColor(), destination, duration,
        [image = Ptr<RawImage>(_image)](const Color& color) { image->SetColor(color); }));
}

}  // namespace game::screens
