#pragma once

#include "assets/loader/ResourceContent.h"
#include "framework/async/Cancellation.h"
#include "platform/record/Enum.h"
#include "platform/template/Serialized.h"

namespace platform {
class Canvas;
class Image;
class Label;
class Sprite;
class Timeline;
}  // namespace platform

namespace game::ui {

class ExButton;

// What the tutorial sets free, one after the other.
ENUM(TutorialFunctionReleaseType, Formation, Gacha, Training, ExplorerTraining);

struct TutorialFunctionReleaseResourceGetter {  // empty texts for anything else
    static std::string GetImagePath(TutorialFunctionReleaseType type);
    static std::string GetFunctionName(TutorialFunctionReleaseType type);
};

// Announces over the whole screen that something can be used from now on, and waits for a tap.
class UILayoutTutorialFunctionRelease final : public CancellationComponent {
public:
    static Task<Ptr<UILayoutTutorialFunctionRelease>> Create(std::string imagePath, std::string functionName,
                                                             Ptr<Canvas> canvas,
                                                             CancellationToken cancellationToken);
    Task<> SetUp(std::string imagePath, std::string functionName, CancellationToken cancellationToken);
    Task<> Appear(CancellationToken cancellationToken);
    Task<> Disappear(CancellationToken cancellationToken);

    std::function<void()> OnTap;  // the back key counts as a tap

private:
    Serialized<Image> _functionIcon{"functionIcon"};
    Serialized<Label> _functionNameText{"functionNameText"};
    Serialized<ExButton> _tapArea{"tapArea"};
    Serialized<Timeline> _appearTimeline{"appearTimeline"};
    Serialized<Timeline> _disappearTimeline{"disappearTimeline"};
    assets::ResourceContentRef<Sprite> _icon;  // loaded as long as it is seen
};

}  // namespace game::ui
