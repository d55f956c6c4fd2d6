#pragma once

#include "framework/Platform.h"
#include "platform/math/Bounds.h"
#include "platform/object/Object.h"

namespace game::world {

// One cell of the clouds as a box.
struct CloudGrid {
    Vector3 Center;
    Vector3 HalfSize;
};

// Where the clouds' cells lie: squares side by side over the whole sea, which is centred on the origin. A
// cell has a column w along x and a row h along z, both counted from the middle.
class CloudCalculator final : public Object {
public:
    explicit CloudCalculator(float width = 1000, float height = 1000, float cellSize = 20);

    const float WorldMapWidth, WorldMapHeight;
    const float WorldMapCellSize, WorldMapCellHalfSize;
    const int GridHalfWidth, GridHalfHeight;  // in cells
    const int GridWidth, GridHeight;
    const float SheetSize;

    static constexpr float CloudHeight = 5;  // of all centres

    Vector3 CloudDefaultScale() const { return {WorldMapCellSize, 1, WorldMapCellSize}; }
    float ToWorldPosValue(int index) const { return WorldMapCellSize * float(index) + WorldMapCellHalfSize; }
    // The column of an x, or the row of a z. What lies beyond the sea has an index too.
    int ToWideHeightValue(float xz) const;
    Vector3 ToCloudPos(int wIndex, int hIndex) const {
        return {ToWorldPosValue(wIndex), CloudHeight, ToWorldPosValue(hIndex)};
    }
    Vector3 ToCloudPos(float posX, float posZ) const { return {posX, CloudHeight, posZ}; }
    CloudGrid CalcCloudGrid(const Vector3& searchPos) const;  // of the cell that the position is in

    // Around what the camera looks at: more of it lies behind than in front.
    Bounds CalcShowAreaBounds(const Vector3& currentPos) const;
    Vector3 CalcScatteringPos(Vector2 pos) const;  // a random place near a point (x, z), on the sea
};

}  // namespace game::world
