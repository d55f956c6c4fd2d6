/*
 * Holds the steps of the region lookup that don't depend on the type sought. CountHits casts the
 * ray whose hits GetController then takes from RaycastHelper's cache, and CanReplace decides
 * whether a hit beats the best one so far.
 */
#include "world/map/WorldMapUtility.h"

#include "data/rows/WorldMapRows.h"
#include "world/map/WorldMapAreaController.h"

namespace game::world {

Ptr<WorldMapAreaController> WorldMapAreaChildController::FindParent() const {
    return GetSceneObject()->GetComponentInParent<WorldMapAreaController>(true);
}

int WorldMapUtility::CountHits(float x, float z) {
    constexpr int c_layers = Layers::MaskOf(Layers::Default) | Layers::MaskOf(Layers::IgnoreRaycast) |
                             Layers::MaskOf(Layers::NavigationLink) | Layers::MaskOf(Layers::Navigation);
    return RaycastHelper::GetHitCountBetweenRay({x, RayY, z}, {x, 0, z}, 0, true, c_layers,
                                                QueryTriggerInteraction::Collide);
}

bool WorldMapUtility::CanReplace(const WorldMapAreaChildController& current,
                                 const WorldMapAreaChildController& candidate, float currentDistance,
                                 float candidateDistance) {
    const auto rowOf = [](const WorldMapAreaChildController& part) -> const data::WorldMapArea& {
        const auto area = part.FindParent();
        // Without an area above it, a part is compared by the empty row.
        return area ? area->MasterData() : data::WorldMapArea::Empty;
    };
    const auto &now = rowOf(current), &then = rowOf(candidate);
    // If just one of the two is secret and both have a type, the secret one wins at whatever
    // distance.
    if (now.IsSecret() != then.IsSecret() && now.AreaType && then.AreaType) return then.IsSecret();
    // With distances 144 and 100, a candidate numbered 3 replaces a current 2, but a candidate
    // numbered 1 doesn't.
    return currentDistance >= candidateDistance && now.AreaNo <= then.AreaNo;
}

}  // namespace game::world
