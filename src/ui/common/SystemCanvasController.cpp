/*
 * Empties the system canvas by destroying the direct children of its scene object.
 */
#include "ui/common/SystemCanvasController.h"

#include "ui/viewkit/RZUICanvas.h"

namespace game::ui {

void SystemCanvasController::ClearCanvas() {
    const auto children = _systemCanvas->GetSceneObject()->Children();
    for (const auto& child : children) Destroy(child);
}

}  // namespace game::ui
