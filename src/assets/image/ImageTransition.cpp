/*
 * Hides or shows a picture for the time of its load and brings it into view afterwards.
 * PrepareTransition keeps the image and the behavior of the strategy, and StartTransition uses
 * both, so it has to come second. The fade runs on its own as a coroutine, which the shared _fade
 * source can end.
 */
#include "assets/image/ImageTransition.h"

#include <algorithm>

#include "platform/task/Waits.h"

namespace game::assets {

namespace {

constexpr float c_transitionDuration = 0.02f;  // seconds

}  // namespace

ImageTransitionBehavior ImageTransition::GetBehavior(ImageTransitionStrategy strategy, bool isLoaded) {
    switch (strategy) {
        case ImageTransitionStrategy::None:
        case ImageTransitionStrategy::Default:
            break;
        case ImageTransitionStrategy::Disable:
        case ImageTransitionStrategy::DisableAndFade:
            return {ImageVisibilityAction::Hide, true, false};
        case ImageTransitionStrategy::DisableAndFadeIfNotLoaded:
            // Hidden in both cases, but an asset in memory comes back without a fade.
            return {ImageVisibilityAction::Hide, !isLoaded, false};
        case ImageTransitionStrategy::LoadingIndicator:
            return {ImageVisibilityAction::Show, false, true};
    }
    return {};
}

void ImageTransition::PrepareTransition(Ptr<Graphic> image, ImageTransitionStrategy strategy, bool isLoaded) {
    _image = std::move(image);
    _behavior = GetBehavior(strategy, isLoaded);
    if (_image && _behavior.VisibilityAction != ImageVisibilityAction::None) {
        _image->SetEnabled(_behavior.VisibilityAction == ImageVisibilityAction::Show);
    }
    _fade.Cancel();
    // A cancelled source stays cancelled, so the next fade needs a new one.
    _fade = CancellationTokenSource();
}

void ImageTransition::StartTransition() {
    if (!_image) return;
    _image->SetEnabled(true);
    if (!_image->GetSceneObject()->IsActiveInHierarchy()) return;
    if (_behavior.IsFadeIn) {
        ShowWithFadeIn(_image, _fade.Token()).Forget();
    } else {
        _image->SetAlpha(1);
    }
}

Task<> ImageTransition::ShowWithFadeIn(Ptr<Graphic> image, CancellationToken token) {
    // Caps what one slow frame adds. At a target of 60 a step is at most 0.0167 s, so the fade
    // takes at least two: alpha 0.83, then 1. At 30 or below the cap is 0.033 s and one frame can
    // finish it.
    const float longestStep = 1.0f / static_cast<float>(std::max(Time::TargetFrameRate(), 30));
    for (float elapsed = 0; elapsed < c_transitionDuration && image && !token.IsCancellationRequested();) {
        elapsed += std::clamp(Time::Delta(), 0.0f, longestStep);
        image->SetAlpha(std::clamp(elapsed / c_transitionDuration, 0.0f, 1.0f));
        co_await wait::Yield(LoopTiming::Update, token);
    }
}

}  // namespace game::assets
