#pragma once

#include "data/records/WorldMapPlaces.h"
#include "framework/Platform.h"
#include "platform/object/Implements.h"

namespace game::world {

class WorldMapAreaList;

// Answers for the map wherever the game asks what lies at a place.
class WorldMapPlaces final : public Object, public Implements<data::IWorldMapPlaces> {
public:
    explicit WorldMapPlaces(Ptr<WorldMapAreaList> worldMapAreaList);
    ~WorldMapPlaces() override;

    std::string GetBiomeName(const Vector3& position) const override;
    std::string GetSectionId(const Vector3& position) const override;
    std::string GetGroundTag(const Vector3& position, float radius) const override;
    std::string UpdateCurrentWorldMapArea(const Vector3& position) override;

private:
    Ptr<WorldMapAreaList> _worldMapAreaList;
};

}  // namespace game::world
