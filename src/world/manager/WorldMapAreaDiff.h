#pragma once

#include <string>
#include <vector>

namespace game::world {

// Areas that have come or gone.
struct WorldMapAreaDiff {
    std::vector<std::string> AdditionalAreaIds, RemoveAreaIds;
    bool IsDiff() const { return !AdditionalAreaIds.empty() || !RemoveAreaIds.empty(); }
};

}  // namespace game::world
