#include "ui/tutorial/TutorialButtonController.h"

#include "platform/template/Template.h"
#include "ui/common/ScreenPlacement.h"
#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {

Ptr<SceneObject> TutorialButtonController::CloneOver(const SceneObject& original, const Ptr<Canvas>& canvas) {
    const auto target = canvas ? canvas : _systemCanvas->GetCanvas();
    const auto clone = Clone(original, target->GetSceneObject());
    const auto area = RectangleOf(*clone);
    const auto originalArea = original.GetComponent<Rectangle>();
    if (originalArea) area->SetSize(originalArea->Size());  // which may depend on what is around it
    ScreenPlacement::PlaceOver(*area, originalArea);
    return clone;
}

}  // namespace game::ui
