#pragma once

#include <vector>

#include "battle/mapgen/MapGenTypes.h"
#include "platform/math/Rect.h"

namespace game::data::mapgen {
struct FloorPiece;
}

// Finds out quickly where pieces fit among free cells.
namespace game::battle {

// Marked cells: the covered ones of a piece, or the free ones of an area.
class PseudoSdfHitCache {
public:
    explicit PseudoSdfHitCache(const FloorPiece& piece);
    PseudoSdfHitCache(Vector2Int size, const std::vector<Vector2Int>& positions);

    int Width() const { return _size.x; }
    int Height() const { return _size.y; }
    int AreaSize() const { return _areaSize; }  // marked cells
    int RunAt(int x, int y) const { return _runs[x * _size.y + y]; }

    bool IsAssignable(int offsetX, int offsetY, const PseudoSdfHitCache& piece) const;
    void Assign(int offsetX, int offsetY, const PseudoSdfHitCache& piece);  // its cells are free no longer

    bool IsSame(const PseudoSdfHitCache& other) const { return _size == other._size && _runs == other._runs; }

private:
    void Calculate();

    // A piece as rows of cells that follow each other, so that one comparison tells of a whole row.
    struct Run {
        int x, y, length;
    };

    Vector2Int _size;
    // For each cell, column by column: how many marked ones follow in +x, with itself.
    std::vector<int> _runs;
    std::vector<Run> _rows;
    int _areaSize = 0;
};

// Cuts an area along y into bands of a length, the last one with what is left; a length of 0 doesn't cut.
std::vector<RectInt> SplitNormalArea(const RectInt& area, int maxYLengthPerArea);

}  // namespace game::battle
