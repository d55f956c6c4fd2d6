#pragma once

#include <map>

#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"
#include "script/story/StoryPresenters.h"

namespace platform {
class Image;
}
namespace game::script {
class StoryTime;
}

namespace game::screens {

class AdvResourcesAssetSource;

// One picture, wherever it is shown. Of two motions of one kind the later one counts.
class ImageContainer final : public Implements<Component, script::IImageContainer> {
public:
    void SetSprite(Ref<Sprite> sprite);  // in its own size
    void SetTime(Ptr<script::StoryTime> time);

    Vector2 Position() const { return _position; }  // in the stage's coordinates
    void SetPosition(Vector2 position);
    void SetAlpha(float alpha);
    Task<bool> ChangeAlpha(float alpha, float duration);  // true at the end
    Task<bool> ChangePosition(Vector2 position, float duration);

protected:
    void OnDestroyed() override;

private:
    Serialized<Image> _image{"image"};
    Vector2 _position;
};

// The pictures that lie over a story's actors.
class ImagePresenter final : public Implements<Component, script::IImagePresenter> {
public:
    void Inject(Ptr<AdvResourcesAssetSource> assetSource, Ptr<script::StoryTime> time);

    void RegisterNewImage(const std::string& id, const std::string& src) override;
    void RegisterNewImage(const std::string& id, Ref<Sprite> image,
                          std::function<void()> completion) override;
    // Where it is seen elsewhere, it fades away while it appears at the new place.
    Task<> ShowImage(std::string id, Vector2 coord, float duration) override;
    Task<> HideImage(std::string id, float duration) override;
    Task<> MoveImage(std::string id, Vector2 coord, float duration) override;
    Ptr<script::IImageContainer> GetImageContainer(const std::string& id) override { return Find(id); }

private:
    Ptr<ImageContainer> Find(const std::string& id) const;  // one that isn't known throws
    static Task<> Leave(Ptr<ImageContainer> copy, float duration);

    Serialized<ImageContainer> _imageContainerTemplate{"imageContainerTemplate"};
    Ptr<AdvResourcesAssetSource> _assetSource;
    Ptr<script::StoryTime> _time;
    std::map<std::string, Ptr<ImageContainer>> _imageContainers;
};

}  // namespace game::screens
