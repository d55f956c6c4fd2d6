#pragma once

#include <cstdint>
#include <vector>

#include "platform/card/CardShape.h"
#include "platform/math/Bounds.h"
#include "platform/math/Vector2.h"
#include "platform/math/Vector3.h"

namespace platform {

// Triangles with the directions that their corners face. Seen from outside, corners go round with the clock.
struct SolidShape {
    std::vector<Vector3> points;
    std::vector<Vector3> normals;
    std::vector<uint32_t> triangles;
    bool isTwoSided = false;
    bool isShining = false;  // in its own colour, whatever the light
    bool isMottled = false;  // lighter and darker from place to place
    bool isBall = false;     // one unit wide: drawn without triangles, except from nearby
    float radius = 0;        // of all points around the origin; 0 is unknown, and so is the box
    Bounds box;
    // A soft spot on the ground, one by one, has no triangles: above 0 it is the sharpness of its border. The
    // core is the share of its width without one.
    float sharpness = 0, core = 0;
    // The same with fewer triangles, for where it is small in the picture.
    const SolidShape* coarse = nullptr;
    float coarseBelow = 45;    // pixels across
    bool isForNearby = false;  // and the coarse one also where a unit takes less than fifty pixels
    mutable CardShape onCard;

    // Made once. One unit wide unless said otherwise, around the origin.
    static const SolidShape& Box();
    static const SolidShape& Sphere();
    static const SolidShape& Capsule();      // two units high
    static const SolidShape& Cylinder();     // two units high
    static const SolidShape& Cone();         // one unit high
    static const SolidShape& Plane();        // ten by ten, on the ground
    static const SolidShape& Disc();         // on the ground
    static const SolidShape& Quad();         // upright, seen from behind the z axis
    static const SolidShape& Block();        // a box with rounded edges
    static const SolidShape& Ground();       // flat and mottled, one by one
    static const SolidShape& Shade();        // a round spot that fades to its border
    static const SolidShape& Patch();        // a round spot with a narrow border, to paint the ground
    static const SolidShape& SquarePatch();  // the same with corners

    // From a lathe: distances from the axis and heights, from the top to the bottom. Edges sharper than 50
    // degrees stay edges.
    static SolidShape Turned(const std::vector<Vector2>& profile, int sides);
    // A board of that outline, seen from the front, one unit thick. Every corner must be seen from the
    // middle. Its edges can be rounded off so far.
    static SolidShape Sawn(const std::vector<Vector2>& outline, float rounding = 0);
    // A line whose soft corners, up to 50 degrees, have become curves: for shapes that are seen from nearby.
    static std::vector<Vector2> Curved(const std::vector<Vector2>& line, bool isClosed);

    // Free triangles, three points each, with flat faces.
    static SolidShape FromTriangles(const std::vector<Vector3>& points);
};

}  // namespace platform
