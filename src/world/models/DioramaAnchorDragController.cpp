/*
 * Fits the box that is hit during a drag to a character or an ornament, and widens it on request.
 */
#include "world/models/DioramaAnchorDragController.h"

#include "framework/settings/GameConfigParam.h"
#include "platform/physics/Collider.h"
#include "platform/template/Template.h"

namespace game::world {

static const ComponentType<DioramaAnchorDragController> s_dioramaAnchorDragController;

void DioramaAnchorDragController::SetBounds(DioramaPlacementType type, bool expand) {
    // Other types leave the box as it was.
    if (!Collider || (type != DioramaPlacementType::Character && type != DioramaPlacementType::Ornament))
        return;
    const auto& bounds = type == DioramaPlacementType::Character ? FormationParam::CharacterDragAnchorSize
                                                                 : FormationParam::OrnamentDragAnchorSize;
    Collider->SetCenter(bounds.center);
    // Starts from the fixed size, so repeated calls don't add up. The default of 1, 0, 1 adds half
    // a unit on each side in x and z.
    Collider->SetSize(bounds.Size() + (expand ? _expandDeltaSize.Get() : Vector3::Zero));
}

}  // namespace game::world
