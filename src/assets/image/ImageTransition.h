#pragma once

#include "framework/Platform.h"
#include "platform/task/Cancellation.h"
#include "platform/task/Task.h"
#include "platform/ui/Graphic.h"

namespace game::assets {

// How a picture comes into view.
enum class ImageTransitionStrategy {
    None,
    Default,  // when it is there
    Disable,
    DisableAndFade,             // hidden meanwhile, then faded in
    DisableAndFadeIfNotLoaded,  // at once when it is in memory
    LoadingIndicator,           // an indicator stands for it meanwhile
};
enum class ImageVisibilityAction { None, Hide, Show };

struct ImageTransitionBehavior {
    ImageVisibilityAction VisibilityAction = ImageVisibilityAction::None;
    bool IsFadeIn = false;
    bool IsLoadingIndicator = false;
    bool operator==(const ImageTransitionBehavior&) const = default;
};

// Shows a loader's picture as its strategy wants it. Every preparation ends the fade before it.
class ImageTransition {
public:
    static ImageTransitionBehavior GetBehavior(ImageTransitionStrategy strategy, bool isLoaded);

    void PrepareTransition(Ptr<Graphic> image, ImageTransitionStrategy strategy, bool isLoaded);
    void StartTransition();
    void Stop() { _fade.Cancel(); }

private:
    static Task<> ShowWithFadeIn(Ptr<Graphic> image, CancellationToken token);

    Ptr<Graphic> _image;
    ImageTransitionBehavior _behavior;
    CancellationTokenSource _fade;
};

}  // namespace game::assets
