/*
 * Finds the area at a point and divides it into a centre, the middle third both ways, and eight
 * directions around it. The answer is Unknown where there is no area or it has no size.
 */
#include "world/map/WorldMapAreaDirectionGetter.h"

#include <array>
#include <cmath>
#include <numbers>

#include "world/map/WorldMapAreaController.h"

namespace game::world {

using Direction = data::EnumWorldMapDirection;

Direction WorldMapAreaDirectionGetter::GetDirection(const Vector3& point) {
    const auto area = WorldMapUtility::GetController<WorldMapAreaController>(point.x, point.z);
    if (!area) return Direction::Unknown;
    const auto box = area->Bounds();
    const auto size = box.Size();
    if (size.x <= 0 || size.z <= 0) return Direction::Unknown;

    // The area counts in whole steps, from the west and from the north.
    const float minX = box.Min().x, maxX = minX + std::ceil(size.x) - 1;
    const float maxZ = box.Max().z, minZ = maxZ - std::ceil(size.z) + 1;
    // A box from 0 to 150 in x counts from 0 to 149, so its centre lies between 49.67 and 99.33.
    const float thirdX = (maxX - minX) / 3, thirdZ = (maxZ - minZ) / 3;
    if (minX + thirdX < point.x && point.x < maxX - thirdX && minZ + thirdZ < point.z &&
        point.z < maxZ - thirdZ)
        return Direction::Centre;

    // Counter-clockwise from the east, the way atan2 counts; the index below relies on this order.
    constexpr std::array c_directions{Direction::East,      Direction::NorthEast, Direction::North,
                                      Direction::NorthWest, Direction::West,      Direction::SouthWest,
                                      Direction::South,     Direction::SouthEast};
    constexpr float c_part = std::numbers::pi_v<float> / 4;
    const float angle = std::atan2(point.z - (minZ + maxZ) / 2, point.x - (minX + maxX) / 2);
    // Adding a half rounds to the nearest direction. Minus 45 degrees gives -1, which becomes 7,
    // SouthEast; 180 and -180 degrees give 4 and -4, both West.
    const int part = static_cast<int>(std::floor(angle / c_part + 0.5f));
    return c_directions[static_cast<size_t>((part + 8) % 8)];
}

}  // namespace game::world
