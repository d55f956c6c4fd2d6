#pragma once

#include "platform/math/Vector3.h"

namespace game::world {

struct WorldMapVisibilityChecker {
    // Near enough to what the camera looks at to be seen. Heights don't count.
    static bool IsInVisibleRange(const platform::Vector3& position, const platform::Vector3& center) {
        const float x = position.x - center.x, z = position.z - center.z;
        return x >= -50 && x <= 50 && z >= -60 && z <= 90;
    }
};

}  // namespace game::world
