/*
 * Shows the backgrounds of a story and moves its camera. Registering a background only notes its
 * asset by id; the picture is fetched when it is shown, in a clone placed beside the template. The
 * latest one is held in _activeBg, which also decides where camera commands go: with a background,
 * motions play on the stage's rig; without one, on the world camera if there is one, and
 * MoveCamera does nothing. The fades and moves run on the story's time, so Inject has to come
 * first.
 */
#include "screens/story/ScenePresenter.h"

#include "platform/animation/Animator.h"
#include "platform/draw/Sprite.h"
#include "platform/log/Log.h"
#include "platform/record/Records.h"
#include "platform/task/Waits.h"
#include "platform/template/Template.h"
#include "platform/ui/Canvas.h"
#include "platform/ui/Image.h"
#include "screens/story/AdvResourcesAssetSource.h"
#include "script/story/StoryMotions.h"
#include "world/story/StoryScene.h"

namespace game::screens {

using script::Tweener;

RECORDS(NameAndVector2)
static const ComponentType<AspectRatioConstrantFitter> s_aspectRatioFitter;
static const ComponentType<ScenePresenter> s_scenePresenter;

void ScenePresenter::Inject(Ptr<AdvResourcesAssetSource> assetSource, Ptr<script::StoryTime> time,
                            Ptr<world::IWorldCameraPresenter> worldCamera) {
    _assetSource = std::move(assetSource);
    _time = time;
    _worldCamera = std::move(worldCamera);
    script::BindTo(_cameraRigAnimator, time);
    Tweener::Of(*this)->SetContextTime(std::move(time));
}

void AspectRatioConstrantFitter::Fit() {
    const auto rectangle = RectangleOf(*this), around = rectangle->ParentRectangle();
    // Setting the size below can bring OnResized and so this method again, which the flag cuts
    // short. A parent without height is left out because the ratio divides by it.
    if (_isApplying || !around || around->Height() <= 0) return;
    _isApplying = true;
    // In a parent of 2000 by 1000 the ratio is 2; with a maximum of 1.5 the width becomes 1500.
    // The minimum mustn't exceed the maximum, as std::clamp requires.
    const float ratio =
        std::clamp(around->Width() / around->Height(), _minAspectRatio.Get(), _maxAspectRatio.Get());
    // Both anchors lie at the middle in x and span the full height in y, so the size delta below
    // is the width itself in x, and 0 in y means as high as the parent.
    rectangle->SetAnchors({.5f, 0}, {.5f, 1});
    rectangle->SetAnchoredPosition({});
    rectangle->SetSizeDelta({around->Height() * ratio, 0});
    _isApplying = false;
}

// Places

Task<> ScenePresenter::ShowBackground(std::string id, float duration) {
    // Tested with contains first, because the index operator would add an empty entry for an
    // unknown id.
    const auto picture = _pictures.contains(id) ? _assetSource->GetPicture(_pictures[id]) : nullptr;
    if (!picture) {
        Log::Warning("unregistered id (" + id + ") was given in bg_show command.");
        co_return;
    }
    const auto place = Clone(*_bgTemplate->GetSceneObject(), _bgTemplate->GetSceneObject()->Parent());
    place->SetName("BG_" + id);
    const auto image = place->GetComponent<RawImage>();
    image->SetOwnTexture(picture->GetTexture());
    image->SetAlpha(0);
    place->SetActive(true);
    // Switched before the fade, so camera commands go to the stage as soon as the background
    // begins to appear.
    const auto former = std::exchange(_activeBg, image);
    // Begun before the wait below so that it runs alongside the picture's fade; its own end isn't
    // waited for.
    const auto foreground = FadeForeground(1, duration);
    // The former picture stays until the new one covers it fully, or what lies behind would show
    // through.
    if (co_await Fade(image, 1, duration) && former) Destroy(former->GetSceneObject());
}
Task<> ScenePresenter::HideBackground(float duration) {
    if (!std::exchange(_activeBg, nullptr)) co_return;
    std::vector<Task<>> leaving{wait::WithoutResult(FadeForeground(0, duration))};
    // Also those that the latest one hasn't covered yet.
    for (const auto& place : std::vector(_bgTemplate->GetSceneObject()->Parent()->Children())) {
        // Active children are faded and destroyed, so the template has to stay inactive to be
        // there for later clones.
        if (place->IsActiveSelf()) leaving.push_back(Leave(place->GetComponent<RawImage>(), duration));
    }
    co_await wait::All(std::move(leaving));
}
Task<> ScenePresenter::Leave(Ptr<RawImage> picture, float duration) {
    if (co_await Fade(picture, 0, duration)) Destroy(picture->GetSceneObject());
}
Task<bool> ScenePresenter::Fade(Ptr<RawImage> picture, float alpha, float duration) {
    // Each picture has its own tweener, so the fades of several backgrounds don't replace one
    // another.
    const auto tweener = Tweener::Of(*picture);
    tweener->SetContextTime(_time);
    return tweener->Change("alpha", picture->Alpha(), alpha, duration,
                           [picture](float value) { picture->SetAlpha(value); });
}
Task<bool> ScenePresenter::FadeForeground(float alpha, float duration) {
    return Tweener::Of(*this)->Change(
        "foreground", _foreground->Alpha(), alpha, duration,
        [group = Ptr<CanvasGroup>(_foreground)](float value) { group->SetAlpha(value); });
}

Vector2 ScenePresenter::GetCoordinateByName(const std::string& name) const {
    const auto& aliases = _coordinateAliases.Get();
    const auto found = std::ranges::find(aliases, name, &NameAndVector2::key);
    if (found != aliases.end()) return found->value;
    Log::Warning("undefined coordinate alias: " + name);
    return {};
}

// The camera

Ptr<Animator> ScenePresenter::CameraRigAnimator() {
    if (_activeBg || !_worldCamera) return _cameraRigAnimator;
    // Remembered so that StopCameraAnimation can still reach this animator after a background has
    // come.
    return _movingWorldCamera = _worldCamera->GetCameraMotionController();
}
Task<> ScenePresenter::PlayCameraAnimation(std::string animationName, bool oneshot) {
    return script::PlayStoryMotion(CameraRigAnimator(), std::move(animationName), oneshot);
}
// A place may have come or gone since it began.
Task<> ScenePresenter::StopCameraAnimation() {
    return wait::All(script::StopStoryMotion(_cameraRigAnimator),
                     script::StopStoryMotion(std::exchange(_movingWorldCamera, nullptr)));
}
void ScenePresenter::OnDestroyed() {
    // The animator belongs to the world camera, not to this component, so its motion has to be
    // told to stop when the story's stage goes.
    if (_movingWorldCamera) _movingWorldCamera->SetTrigger("stop");
}
Task<> ScenePresenter::MoveCamera(Vector2 coord, float duration) {
    if (!_activeBg) return {};
    // A camera sent to {100, 0} brings the rig to {-100, 0}.
    const Ptr<Rectangle> rig = _cameraTransform;
    // What is seen moves against the camera.
    return wait::WithoutResult(
        Tweener::Of(*this)->Change("position", rig->AnchoredPosition(), -coord, duration,
                                   [rig](Vector2 value) { rig->SetAnchoredPosition(value); }));
}

}  // namespace game::screens
