/*
 * Keeps a story's pictures by id, each in a container cloned from one template, and shows, moves
 * and hides them with timed changes. A picture has to be registered first, since the other calls
 * look its container up by id and throw when there is none. Registration sets the alpha to 0;
 * showing sets the place, activates the scene object and raises the alpha. Whether that object is
 * active tells shown from hidden. The containers' changes run on the story's time that Inject
 * hands over.
 */
#include "screens/story/ImagePresenter.h"

#include "framework/async/AsyncFlow.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Image.h"
#include "screens/story/AdvResourcesAssetSource.h"
#include "script/story/StoryMotions.h"

namespace game::screens {

using script::Tweener;

static const ComponentType<ImageContainer> s_imageContainer;
static const ComponentType<ImagePresenter> s_imagePresenter;

void ImageContainer::SetSprite(Ref<Sprite> sprite) {
    _image->SetSprite(std::move(sprite));
    _image->SetNativeSize();
}
void ImageContainer::SetTime(Ptr<script::StoryTime> time) {
    Tweener::Of(*this)->SetContextTime(std::move(time));
}
void ImageContainer::SetPosition(Vector2 position) {
    _position = position;
    // Here x runs from -1 to 1 with 0 in the middle, while y is already a share of the parent:
    // {0.5, 0.2} gives the anchors {0.75, 0.2}.
    const Vector2 share{position.x * .5f + .5f, position.y};
    RectangleOf(*this)->SetAnchors(share, share);
}
void ImageContainer::SetAlpha(float alpha) { _image->SetAlpha(alpha); }
Task<bool> ImageContainer::ChangeAlpha(float alpha, float duration) {
    // Starts from the present alpha, so a change that takes over from another goes on without a
    // jump.
    return Tweener::Of(*this)->Change("alpha", _image->Alpha(), alpha, duration,
                                      [this](float value) { SetAlpha(value); });
}
Task<bool> ImageContainer::ChangePosition(Vector2 position, float duration) {
    return Tweener::Of(*this)->Change("position", _position, position, duration,
                                      [this](Vector2 value) { SetPosition(value); });
}
void ImageContainer::OnDestroyed() {
    // The member is emptied before the call, so the action runs once at most.
    if (const auto action = std::exchange(OnDestroyAction, nullptr)) action();
}

void ImagePresenter::Inject(Ptr<AdvResourcesAssetSource> assetSource, Ptr<script::StoryTime> time) {
    _assetSource = std::move(assetSource);
    _time = std::move(time);
}
Ptr<ImageContainer> ImagePresenter::Find(const std::string& id) const {
    const auto found = _imageContainers.find(id);
    if (found == _imageContainers.end()) throw ArgumentException("There is no image " + id);
    return found->second;
}

void ImagePresenter::RegisterNewImage(const std::string& id, const std::string& src) {
    auto picture = _assetSource->GetPicture(src);
    if (!picture) throw ArgumentException("There is no picture " + src);
    RegisterNewImage(id, std::move(picture), nullptr);
}
void ImagePresenter::RegisterNewImage(const std::string& id, Ref<Sprite> image,
                                      std::function<void()> completion) {
    const auto place = Clone(*_imageContainerTemplate->GetSceneObject(), GetSceneObject());
    const auto container = place->GetComponent<ImageContainer>();
    container->EnsureCreated();
    container->SetSprite(std::move(image));
    container->SetTime(_time);
    container->SetAlpha(0);
    // Stored before the completion runs, so that the completion can already find the image by its
    // id.
    _imageContainers[id] = container;
    if (completion) completion();
}

Task<> ImagePresenter::ShowImage(std::string id, Vector2 coord, float duration) {
    const auto container = Find(id);
    const auto place = container->GetSceneObject();
    if (place->IsActiveSelf()) {
        if (container->Position() == coord) return {};
        // The clone has to be taken before the original's alpha and position change, because it
        // stands in for the picture as it was at the old place. It isn't put in the map, so later
        // calls by id reach only the original.
        const auto copy = Clone(*place, GetSceneObject())->GetComponent<ImageContainer>();
        copy->SetTime(_time);
        AsyncFlow::Run(Leave(copy, duration));
        container->SetAlpha(0);
    }
    container->SetPosition(coord);
    place->SetActive(true);
    return wait::WithoutResult(container->ChangeAlpha(1, duration));
}
Task<> ImagePresenter::Leave(Ptr<ImageContainer> copy, float duration) {
    if (co_await copy->ChangeAlpha(0, duration)) Destroy(copy->GetSceneObject());
}
Task<> ImagePresenter::HideImage(std::string id, float duration) {
    const auto container = Find(id);
    // If the picture is shown again during the fade, the later alpha change counts, this one
    // doesn't give true, and the object stays active.
    if (!container->GetSceneObject()->IsActiveSelf())
        Log::Warning("Already hidden. image id: " + id);
    else if (co_await container->ChangeAlpha(0, duration))
        container->GetSceneObject()->SetActive(false);
}
Task<> ImagePresenter::MoveImage(std::string id, Vector2 coord, float duration) {
    return wait::WithoutResult(Find(id)->ChangePosition(coord, duration));
}

}  // namespace game::screens
