#pragma once

#include "platform/math/Vector3.h"

namespace platform {

struct Ray {
    Vector3 origin;
    Vector3 direction = Vector3::Forward;  // of length 1, so that distances count in units

    Vector3 GetPoint(float distance) const { return origin + direction * distance; }
};

}  // namespace platform
