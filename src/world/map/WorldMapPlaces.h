#pragma once

#include "data/records/WorldMapPlaces.h"
#include "framework/Platform.h"
#include "platform/object/Implements.h"
#include "remote/worldmap/ActionLogMapper.h"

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

// The same for whoever asks for sections alone.
class WorldMapSectionFinder final : public Object, public Implements<remote::IWorldMapSectionFinder> {
public:
    std::string FindSectionId(float x, float z) override;
};

}  // namespace game::world
