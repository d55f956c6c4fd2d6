/*
 * Finds where an area's first main dungeon stands: the area list gives the area, the area gives
 * the marker, and the marker's transform gives the position.
 */
#include "world/map/DungeonPositionTracker.h"

#include "world/manager/WorldMapAreaList.h"
#include "world/map/DungeonController.h"
#include "world/map/WorldMapAreaController.h"

namespace game::world {

DungeonPositionTracker::DungeonPositionTracker(Ptr<IWorldMapAreaListMediator> worldMapAreaListMediator)
    : _worldMapAreaListMediator(std::move(worldMapAreaListMediator)) {}

std::optional<Vector3> DungeonPositionTracker::GetAreaFirstMainDungeonPos(
    const std::string& worldMapAreaId) const {
    const auto area = _worldMapAreaListMediator->GetWorldMapArea(worldMapAreaId);
    const auto marker = area ? area->GetFirstMainDungeonController(true) : nullptr;
    // Empty if area or marker is missing, which keeps that apart from a position at the origin.
    return marker ? std::optional(marker->GetTransform()->Position()) : std::nullopt;
}

}  // namespace game::world
