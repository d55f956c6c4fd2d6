#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/object/Object.h"

namespace game::world {

class BiomeController;
class LandmarkController;
class WorldMapAreaController;

// What a cell of the clouds hides of one area.
struct UnderCloudObject {
    Ptr<WorldMapAreaController> Area;
    std::vector<Ptr<BiomeController>> BiomeControllers;
    std::vector<Ptr<LandmarkController>> FixLandmarkControllers;
};

}  // namespace game::world
