#pragma once

#include <map>

#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "script/story/StoryPresenters.h"

namespace platform {
class RawImage;
}

namespace game::screens {

class AdvResourcesAssetSource;
struct VideoClip;
class VideoPlayer;

// Shows films over a story, as high as the screen. They run in real time.
class VideoPresenter final : public Implements<Component, script::IVideoPresenter> {
public:
    void Inject(Ptr<AdvResourcesAssetSource> assetSource) { _assetSource = std::move(assetSource); }
    Ptr<VideoPlayer> Player() const { return _videoPlayer; }

    void AddVideoSource(const std::string& id, const std::string& src) override { _videos[id] = src; }
    Task<> Play(std::string id) override;
    Task<> Stop() override;

    static Vector2 VerticalFitSize(Vector2 canvas, Vector2 video);  // in its own proportions

private:
    Task<> TweenColor(Color destination, float duration);

    Serialized<VideoPlayer> _videoPlayer{"videoPlayer"};
    Serialized<RawImage> _image{"image"};
    Serialized<Color> _inactiveColor{"inactiveColor"};
    Ptr<AdvResourcesAssetSource> _assetSource;
    std::map<std::string, std::string> _videos;  // the assets by id
    std::string _current;                        // that is seen; empty without one
};

}  // namespace game::screens
