#pragma once

#include <functional>
#include <memory>
#include <span>

#include "battle/mapgen/PseudoSdf.h"

namespace game::battle {

class Environment;

// Puts pieces at random on the free cells of a band, until a share of them is covered. What walls and roads
// have in common.
class PieceScatter {
public:
    // Pieces go by their place in the list; those of the same cells count as one shape, which is drawn first.
    template <class Piece>
    explicit PieceScatter(const std::vector<std::shared_ptr<const Piece>>& pieces) {
        for (int i = 0; i < static_cast<int>(pieces.size()); ++i) Add(*pieces[i], i);
    }

    using Install = std::function<void(int piece, Vector2Int position)>;

    // Positions count from the band's corner. False when nothing fits any more before the share is covered.
    bool Fill(Vector2Int bandSize, const std::vector<Vector2Int>& availablePositions, float rate,
              Environment& environment, const Install& install) const;

private:
    struct Shape {
        PseudoSdfHitCache cells;
        std::vector<int> pieces;
    };

    void Add(const FloorPiece& piece, int index);

    std::vector<Shape> _shapes;
};

}  // namespace game::battle
