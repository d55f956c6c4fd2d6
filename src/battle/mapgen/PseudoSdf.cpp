/*
 * Stores marked cells as run lengths in +x, so that fitting a piece takes one comparison for each
 * of its rows of cells instead of one per cell. Both constructors write plain marks of 0 or 1,
 * which Calculate turns into runs. Assign later shortens the runs of an area as pieces take its
 * cells.
 */
#include "battle/mapgen/PseudoSdf.h"

#include <algorithm>

#include "data/mapgen/FloorPiece.h"

namespace game::battle {

PseudoSdfHitCache::PseudoSdfHitCache(const FloorPiece& piece)
    : _size(piece.Size), _runs(size_t(_size.x) * _size.y) {
    for (int x = 0; x < _size.x; ++x) {
        for (int y = 0; y < _size.y; ++y)
            _runs[x * _size.y + y] = piece.GetFlags(x, y) == PieceFlag::Hit ? 1 : 0;
    }
    Calculate();
}

PseudoSdfHitCache::PseudoSdfHitCache(Vector2Int size, const std::vector<Vector2Int>& positions)
    : _size(size), _runs(size_t(_size.x) * _size.y) {
    for (const auto cell : positions) _runs[cell.x * _size.y + cell.y] = 1;
    Calculate();
}

void PseudoSdfHitCache::Calculate() {
    for (int y = 0; y < _size.y; ++y) {
        int run = 0;
        // Goes from right to left, so the cell at x - 1 still holds its plain mark when a row's
        // start is looked for. Marks 1 1 0 1 become 2 1 0 1, with rows of length 2 at x = 0 and 1
        // at x = 3.
        for (int x = _size.x - 1; x >= 0; --x) {
            int& cell = _runs[x * _size.y + y];
            cell = run = cell > 0 ? run + 1 : 0;
            if (run == 0) continue;
            ++_areaSize;
            if (x == 0 || RunAt(x - 1, y) == 0) _rows.push_back({x, y, run});
        }
    }
}

bool PseudoSdfHitCache::IsAssignable(int offsetX, int offsetY, const PseudoSdfHitCache& piece) const {
    // Only the far edges are checked; offsets must not be negative.
    if (_size.x < offsetX + piece._size.x || _size.y < offsetY + piece._size.y) return false;
    return std::all_of(piece._rows.begin(), piece._rows.end(),
                       [&](const Run& row) { return RunAt(offsetX + row.x, offsetY + row.y) >= row.length; });
}

void PseudoSdfHitCache::Assign(int offsetX, int offsetY, const PseudoSdfHitCache& piece) {
    for (const auto& row : piece._rows) {
        const int y = offsetY + row.y, first = offsetX + row.x;
        for (int x = first; x < first + row.length; ++x) _runs[x * _size.y + y] = 0;
        // Cells before the taken ones now end at them: taking x = 2 and 3 from 5 4 3 2 1 leaves 2
        // 1 0 0 1. AreaSize() keeps the count from construction.
        for (int x = first - 1; x >= 0 && RunAt(x, y) > 0; --x) _runs[x * _size.y + y] = first - x;
    }
}

std::vector<RectInt> SplitNormalArea(const RectInt& area, int maxYLengthPerArea) {
    if (maxYLengthPerArea <= 0 || maxYLengthPerArea >= area.height) return {area};
    std::vector<RectInt> bands;
    for (int y = 0; y < area.height; y += maxYLengthPerArea) {
        // A height of 10 cut by 4 gives bands of 4, 4 and 2.
        bands.push_back({area.x, area.y + y, area.width, std::min(maxYLengthPerArea, area.height - y)});
    }
    return bands;
}

}  // namespace game::battle
