/*
 * Turns positions on the sea into cells and back, and gives the area to show and scattered places.
 */
#include "world/map/CloudCalculator.h"

#include "platform/math/Random.h"

namespace game::world {

// By default 1000 * 0.5 / 20 gives 25 cells on each side of the middle, so 50 in all. The halves
// must be declared before the full sizes, which are computed from them.
CloudCalculator::CloudCalculator(float width, float height, float cellSize)
    : WorldMapWidth(width),
      WorldMapHeight(height),
      WorldMapCellSize(cellSize),
      WorldMapCellHalfSize(cellSize * 0.5f),
      GridHalfWidth(static_cast<int>(width * 0.5f / cellSize)),
      GridHalfHeight(static_cast<int>(height * 0.5f / cellSize)),
      GridWidth(2 * GridHalfWidth),
      GridHeight(2 * GridHalfHeight),
      SheetSize(cellSize) {}

int CloudCalculator::ToWideHeightValue(float xz) const {
    // Without the shift -5 and 5 would share index 0. With it -5 gives -25 / 20 = -1.25, so -1.
    return Maths::ToInt((xz < 0 ? xz - WorldMapCellSize : xz) / WorldMapCellSize);
}

CloudGrid CloudCalculator::CalcCloudGrid(const Vector3& searchPos) const {
    return {ToCloudPos(ToWideHeightValue(searchPos.x), ToWideHeightValue(searchPos.z)),
            Vector3::One * WorldMapCellHalfSize};
}

Bounds CloudCalculator::CalcShowAreaBounds(const Vector3& currentPos) const {
    return Bounds::FromMinMax({currentPos.x - 50, 0, currentPos.z - 60},
                              {currentPos.x + 50, 10, currentPos.z + 90});
}

Vector3 CloudCalculator::CalcScatteringPos(Vector2 pos) const {
    const float half = WorldMapCellHalfSize;
    // With cells of 20, x lands within 5 of the point and z between 2.5 below and 5 above it.
    const float a = Random::Range(0.0f, half), b = Random::Range(0.0f, 0.75f * half);
    return {pos.x - 0.5f * half + a, 0, pos.y - 0.25f * half + b};
}

}  // namespace game::world
