#pragma once

#include "framework/async/Cancellation.h"
#include "platform/template/Serialized.h"
#include "ui/widgets/PictureSlot.h"

namespace platform {
class Image;
class Label;
}  // namespace platform

namespace game::ui {

// What the picture book tells of somebody: a few words, where it lives, and where it was found.
class UIPictureBookVignetteDetail final : public CancellationComponent {
public:
    void Setup(std::string_view flavorText, std::string_view habitText, std::string_view discoveredAreaText,
               const std::string& habitIconId);
    void SetHabit(std::string_view habitText, const std::string& habitIconId,
                  std::string_view discoveredAreaText);
    void SetDiscoveredAreaText(std::string_view text);
    void SetCapturedAreaIcon(const std::string& iconId);  // hidden until it has come
    void Dispose();

    // Sizes that follow their content are right at once, from the outermost around the start to the
    // innermost.
    static void ForceLayoutFromContentSizeFitter(const Ptr<SceneObject>& start);

protected:
    void OnDestroyed() override;

private:
    Task<> LoadAreaIcon(std::string iconId);

    Serialized<Label> _characterFlavorText{"characterFlavorText"};
    Serialized<Label> _characterHabit{"characterHabit"};
    Serialized<Label> _characterDiscoveredAreaText{"characterDiscoveredAreaText"};
    Serialized<Image> _areaIcon{"areaIcon"};
    PictureSlot _picture;
};

}  // namespace game::ui
