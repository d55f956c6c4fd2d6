/*
 * Covers a share of a band's free cells with randomly drawn pieces. Add groups the pieces by the
 * cells they cover; Fill then keeps, for each such shape, the places where it still fits. Every
 * round draws a shape, a piece of it and a place, reports them to the caller and takes the cells
 * out of the band. The lists of places are then brought up to date against that changed band.
 */
#include "battle/mapgen/PieceScatter.h"

#include <algorithm>

#include "battle/mapgen/Environment.h"

namespace game::battle {

namespace {

// Where a shape fits into a band, kept up to date while cells are taken.
class FittingPlaces {
public:
    FittingPlaces(const PseudoSdfHitCache& band, const PseudoSdfHitCache& shape)
        : _shape(&shape),
          _height(band.Height()),
          _fits(size_t(band.Width()) * band.Height()),
          _columns(band.Width()) {
        // Tests every cell as the piece's corner once; later rounds just strike places out, since
        // cells are never freed again.
        for (int x = 0; x < band.Width(); ++x) {
            for (int y = 0; y < band.Height(); ++y) {
                if (!band.IsAssignable(x, y, shape)) continue;
                _fits[x * _height + y] = 1;
                ++_columns[x];
                ++_count;
            }
        }
    }

    int Count() const { return _count; }

    // Counted column by column.
    Vector2Int At(int index) const {
        // With 2, 0 and 3 places in the columns, index 3 passes column 0 (leaving 1) and column 1
        // (still 1), and gives the second place of column 2. The index must be below Count(), or
        // the loops run past the end.
        int x = 0;
        while (index >= _columns[x]) index -= _columns[x++];
        for (int y = 0;; ++y) {
            if (_fits[x * _height + y] && index-- == 0) return {x, y};
        }
    }

    // Only places whose cells reach into the taken ones can be lost.
    void Update(const PseudoSdfHitCache& band, Vector2Int taken, const PseudoSdfHitCache& takenShape) {
        // A shape 3 wide reaches a cell taken at x = 5 from x = 3 at the earliest, hence 5 - 3 +
        // 1.
        const int firstX = std::max(0, taken.x - _shape->Width() + 1);
        const int firstY = std::max(0, taken.y - _shape->Height() + 1);
        for (int x = firstX; x < taken.x + takenShape.Width(); ++x) {
            for (int y = firstY; y < taken.y + takenShape.Height(); ++y) {
                auto& fits = _fits[x * _height + y];
                if (!fits || band.IsAssignable(x, y, *_shape)) continue;
                fits = 0;
                --_columns[x];
                --_count;
            }
        }
    }

private:
    const PseudoSdfHitCache* _shape;
    int _height;
    std::vector<char> _fits;
    std::vector<int> _columns;  // how many in each
    int _count = 0;
};

}  // namespace

void PieceScatter::Add(const FloorPiece& piece, int index) {
    PseudoSdfHitCache cells(piece);
    if (cells.AreaSize() == 0) return;  // it would never cover anything
    const auto known = std::find_if(_shapes.begin(), _shapes.end(),
                                    [&](const Shape& shape) { return shape.cells.IsSame(cells); });
    if (known == _shapes.end()) {
        _shapes.push_back({std::move(cells), {index}});
    } else {
        known->pieces.push_back(index);
    }
}

bool PieceScatter::Fill(Vector2Int bandSize, const std::vector<Vector2Int>& availablePositions, float rate,
                        Environment& environment, const Install& install) const {
    PseudoSdfHitCache band(bandSize, availablePositions);
    // Halves go to the even number: 25 cells at a rate of 0.5 give 12. The minimum keeps a rate
    // above 1 from asking for more cells than there are.
    int remainArea =
        std::min(ToInt(RoundHalfToEven(static_cast<float>(band.AreaSize()) * rate)), band.AreaSize());
    if (remainArea <= 0) return true;

    std::vector<FittingPlaces> places;
    // The places point into _shapes, which stays unchanged during the call.
    for (const auto& shape : _shapes) places.emplace_back(band, shape.cells);
    std::vector<int> fitting;
    while (remainArea > 0) {
        fitting.clear();
        for (size_t i = 0; i < _shapes.size(); ++i) {
            // A shape larger than the rest is left out, so the share is never exceeded; with 3
            // cells to go and only shapes of 4, Fill returns false.
            if (_shapes[i].cells.AreaSize() <= remainArea && places[i].Count() > 0)
                fitting.push_back(static_cast<int>(i));
        }
        if (fitting.empty()) return false;

        // Shapes have equal chances, however many pieces share them.
        const int drawn = fitting[environment.GetRandom(static_cast<int>(fitting.size()))];
        const auto& [cells, pieces] = _shapes[drawn];
        const int piece = pieces[environment.GetRandom(static_cast<int>(pieces.size()))];
        const auto position = places[drawn].At(environment.GetRandom(places[drawn].Count()));
        install(piece, position);
        band.Assign(position.x, position.y, cells);
        // Needs the band after Assign, or the lost places would still seem to fit.
        for (auto& each : places) each.Update(band, position, cells);
        // Falls by at least 1, because Add keeps no shape without cells; that ends the loop.
        remainArea -= cells.AreaSize();
    }
    return true;
}

}  // namespace game::battle
