#pragma once

#include "data/rows/PictureBookRows.h"
#include "platform/math/Vector3.h"

namespace game::world {

struct WorldMapAreaDirectionGetter {
    // In which part of its area a place lies.
    static data::EnumWorldMapDirection GetDirection(const platform::Vector3& point);
};

}  // namespace game::world
