#pragma once

#include <cstdint>
#include <vector>

#include "platform/math/Vector3.h"

namespace platform {

// Triangles with the directions that their corners face. Seen from outside, corners go round with the clock.
struct SolidShape {
    std::vector<Vector3> points;
    std::vector<Vector3> normals;
    std::vector<uint32_t> triangles;
    bool isTwoSided = false;
    bool isShining = false;  // in its own colour, whatever the light
    const SolidShape* coarse =
        nullptr;  // the same with fewer triangles, for where it is small in the picture

    // Made once. One unit wide unless said otherwise, around the origin.
    static const SolidShape& Box();
    static const SolidShape& Sphere();
    static const SolidShape& Capsule();   // two units high
    static const SolidShape& Cylinder();  // two units high
    static const SolidShape& Cone();      // one unit high
    static const SolidShape& Plane();     // ten by ten, on the ground
    static const SolidShape& Disc();      // on the ground
    static const SolidShape& Quad();      // upright, seen from behind the z axis

    // Free triangles, three points each, with flat faces.
    static SolidShape FromTriangles(const std::vector<Vector3>& points);
};

}  // namespace platform
