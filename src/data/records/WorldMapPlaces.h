#pragma once

#include <string>

#include "platform/math/Vector3.h"

namespace game::data {

// What lies where on the world map. The map offers it while it is loaded (ServiceLocator).
struct IWorldMapPlaces {
    virtual ~IWorldMapPlaces() = default;
    // The default one outside all regions.
    virtual std::string GetBiomeName(const platform::Vector3& position) const = 0;
    // Empty outside all regions.
    virtual std::string GetSectionId(const platform::Vector3& position) const = 0;
    virtual std::string GetGroundTag(const platform::Vector3& position, float radius) const = 0;
    // The area of the place becomes the current one; where there is none, that one stays. Gives its id.
    virtual std::string UpdateCurrentWorldMapArea(const platform::Vector3& position) = 0;
};

}  // namespace game::data
