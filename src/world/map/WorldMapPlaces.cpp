/*
 * Answers questions about a map position by passing them on to the biome, section, character and
 * area code. WorldMapPlaces registers itself as the data::IWorldMapPlaces service when built and
 * withdraws when destroyed, so it has to live as long as others ask through the locator.
 */
#include "world/map/WorldMapPlaces.h"

#include "framework/core/ServiceLocator.h"
#include "world/manager/WorldMapAreaList.h"
#include "world/map/WorldMapAreaController.h"
#include "world/map/WorldMapCharacterController.h"

namespace game::world {

WorldMapPlaces::WorldMapPlaces(Ptr<WorldMapAreaList> worldMapAreaList)
    : _worldMapAreaList(std::move(worldMapAreaList)) {
    ServiceLocator<data::IWorldMapPlaces>::Bind(this);
}
WorldMapPlaces::~WorldMapPlaces() { ServiceLocator<data::IWorldMapPlaces>::Unbind(this); }

std::string WorldMapPlaces::GetBiomeName(const Vector3& position) const {
    return BiomeController::GetBiomeName(position);
}
std::string WorldMapPlaces::GetSectionId(const Vector3& position) const {
    return SectionController::GetID(position);
}
std::string WorldMapPlaces::GetGroundTag(const Vector3& position, float radius) const {
    return WorldMapCharacterController::GetGroundTag(position, radius);
}
// Not a mere question like those above: it has the area list update its current area. No area
// gives an empty string.
std::string WorldMapPlaces::UpdateCurrentWorldMapArea(const Vector3& position) {
    const auto area = _worldMapAreaList->UpdateCurrentWorldMapArea(position);
    return area ? area->WorldMapAreaId() : "";
}

std::string WorldMapSectionFinder::FindSectionId(float x, float z) { return SectionController::GetID(x, z); }

}  // namespace game::world
