#pragma once

#include "platform/physics/Collider.h"
#include "platform/template/Serialized.h"
#include "world/map/WorldMapUtility.h"

namespace game::world {

// What grows and lives in a region.
class BiomeController final : public BaseWorldMapObjectController<BiomeController> {
public:
    std::string ID() const override;
    static std::string GetBiomeName(const Vector3& position);  // the default one outside all regions

private:
    Serialized<std::string> _id{"_id"};
};

// A part of an area with dungeons of its own level.
class SectionController final : public BaseWorldMapObjectController<SectionController> {
public:
    std::string ID() const override;
    static std::string GetDefaultSectionId();
    static std::string GetDefaultSectionId(const std::string& areaId);

private:
    Serialized<std::string> _id{"_id"};
};

}  // namespace game::world
