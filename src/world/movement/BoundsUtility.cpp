/*
 * Computes with axis-aligned boxes through their min and max corners. Clip and CutOutBounds both
 * build on IntersectBounds, and the random place in several boxes first picks a box by its volume,
 * then a point inside it.
 */
#include "world/movement/BoundsUtility.h"

#include "platform/math/Random.h"

namespace game::world {

bool BoundsUtility::IntersectBounds(const Bounds& self, const Bounds& target, Bounds& intersect) {
    // Written before target is read, so intersect must not be the same object as target.
    intersect = self;
    const Vector3 min = Vector3::Max(self.Min(), target.Min()), max = Vector3::Min(self.Max(), target.Max());
    // The volume alone can't tell: two negative sides multiply to a positive, as -1 * -1 * 1 = 1.
    if (min.x > max.x || min.y > max.y || min.z > max.z) return false;
    intersect = Bounds::FromMinMax(min, max);
    return Volume(intersect) > 0;
}

Bounds BoundsUtility::Clip(const Bounds& self, const Bounds& clip) {
    Bounds shared;
    return IntersectBounds(self, clip, shared) ? shared : Bounds{self.center, {}};
}

// The y is the middle, not the floor: y 0 with height 2 reaches from -1 to 1.
Bounds BoundsUtility::ToSetYAndHeight(const Bounds& self, float y, float height) {
    return {{self.center.x, y, self.center.z}, {self.extents.x, height / 2, self.extents.z}};
}

std::vector<Bounds> BoundsUtility::CutOutBounds(const Bounds& self, const Bounds& target) {
    Bounds shared;
    if (!IntersectBounds(self, target, shared)) return {self};
    std::vector<Bounds> left;
    Vector3 min = self.Min(), max = self.Max();
    const Vector3 sharedMin = shared.Min(), sharedMax = shared.Max();
    // Each cut shrinks the rest to the shared range on that axis, so the pieces never overlap.
    // Taking 1..2 out of a cube 0..3 leaves two of 9, two of 3 and two of 1: 26 of 27.
    for (int axis = 0; axis < 3; ++axis) {
        if (sharedMin[axis] > min[axis]) {
            Vector3 end = max;
            end[axis] = sharedMin[axis];
            left.push_back(Bounds::FromMinMax(min, end));
            min[axis] = sharedMin[axis];
        }
        if (max[axis] > sharedMax[axis]) {
            Vector3 start = min;
            start[axis] = sharedMax[axis];
            left.push_back(Bounds::FromMinMax(start, max));
            max[axis] = sharedMax[axis];
        }
    }
    // Empty when target covers the whole box.
    return left;
}

float BoundsUtility::Volume(const Bounds& self) {
    const Vector3 size = self.Size();
    return size.x * size.y * size.z;
}
float BoundsUtility::Volume(std::span<const Bounds> boxes) {
    float volume = 0;
    for (const auto& box : boxes) volume += Volume(box);
    return volume;
}

Vector3 BoundsUtility::Random(const Bounds& self) {
    const Vector3 min = self.Min(), max = self.Max();
    const float x = platform::Random::Range(min.x, max.x), y = platform::Random::Range(min.y, max.y);
    return {x, y, platform::Random::Range(min.z, max.z)};
}

Vector3 BoundsUtility::Random(std::span<const Bounds> boxes) {
    if (boxes.empty()) return Vector3::Zero;
    // With volumes 1 and 3, a draw of 2.5 passes the first box and lands in the second with 1.5
    // left.
    float rest = platform::Random::Range(0.0f, Volume(boxes));
    for (const auto& box : boxes) {
        const float volume = Volume(box);
        if (volume == 0) continue;
        if (rest < volume) return Random(box);
        rest -= volume;
    }
    // Reached when the draw equals the total, when rounding leaves a remainder, or when all boxes
    // are flat.
    return Random(boxes.back());
}

}  // namespace game::world
