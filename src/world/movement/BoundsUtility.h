#pragma once

#include <span>
#include <vector>

#include "framework/Platform.h"
#include "platform/math/Bounds.h"

namespace game::world {

// Boxes along the axes: what they share, what is left of them, and random places inside.
struct BoundsUtility {
    // False also for boxes that only touch;
    // apart from each other, they leave the first one as the intersection.
    static bool IntersectBounds(const Bounds& self, const Bounds& target, Bounds& intersect);
    // A point in its middle when they share nothing.
    static Bounds Clip(const Bounds& self, const Bounds& clip);
    static Bounds ToSetYAndHeight(const Bounds& self, float y = 0, float height = 1);
    // What is left of a box without another: at most six boxes,
    // first those at the ends of x, then of y and z.
    static std::vector<Bounds> CutOutBounds(const Bounds& self, const Bounds& target);

    static float Volume(const Bounds& self);
    static float Volume(std::span<const Bounds> boxes);
    static Vector3 Random(const Bounds& self);
    static Vector3 Random(std::span<const Bounds> boxes);  // a large box is chosen more often
};

}  // namespace game::world
